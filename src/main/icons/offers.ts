/*
 * Defines two icons that lead to the same window. One keeps its red dot until the first tap is
 * stored, the other has no dot and disappears two days after it was first due.
 */
import { GameModules } from '../../core/modules/GameModules';
import { storage } from '../../engine';
import { entry } from '../../ui/entries/entry';
import { opens, ownKey } from '../../ui/entries/questions';
import { openWindow } from '../../ui/windows';

const VIP = 'SuperVipPanel';
const TAPPED = 'Is_Click_Super_Vip';
const FIRST_SHOWN = 'SHOW_SUPER_VIP_TIME';
const TWO_DAYS = 172_800;

export const SuperVipIconRule = entry({
  window: VIP,
  shown: () => opens(VIP),
  red: () => storage.getItem(ownKey(TAPPED)) !== '1',
  ownRed: true,
  tap(rule) {
    storage.setItem(ownKey(TAPPED), '1');
    rule?.update();
    openWindow(VIP);
  },
});

/** The invitation is shown on the main screen for two days. */
function isVipNews(): boolean {
  const now = GameModules.GameServer.serverTime;
  const key = ownKey(FIRST_SHOWN);
  // Written only if absent, so the period never restarts. A first check at second 1000 shows the
  // icon up to second 173799.
  if (!storage.getItem(key)) storage.setItem(key, String(now));
  return now < Number(storage.getItem(key)) + TWO_DAYS;
}

export const SuperVipMainPanelIconRulets = entry({
  window: VIP,
  shown: () => opens(VIP) && isVipNews(),
  red: () => false,
});
