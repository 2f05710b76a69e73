import { GameModules } from '../../core/modules/GameModules';
import { storage } from '../../engine';
import { activity } from '../../ui/entries/activity';
import { entry } from '../../ui/entries/entry';
import { opens, ownKey } from '../../ui/entries/questions';
import { openWindow } from '../../ui/windows';

// What the game sells beside its shop.

const FIRST_DAYS = 3;
const inFirstDays = (): boolean => GameModules.GameServer.serverOpenDay <= FIRST_DAYS;

// ---- privilege cards: two stages of one activity

// ---- packs

export const SpecialOfferIconRule = activity({
  type: 18,
  window: 'SpecialOfferPackagePanel',
});
export const SpecialOffer2IconRule = SpecialOfferIconRule;

const WELFARE = 'WelfarePackagePanel';
const welfare = (): boolean => opens(WELFARE);
export const WelfarePackageIconRule = entry({ window: WELFARE, shown: welfare, ownRed: true });
export const WelfarePackageOnLeftIconRule = entry({ window: WELFARE, shown: () => welfare() && inFirstDays() });

// ---- gifts for fishers

// ---- the circle of those who have paid most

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

/** On the main screen the invitation stays for two days. */
function isVipNews(): boolean {
  const now = GameModules.GameServer.serverTime;
  const key = ownKey(FIRST_SHOWN);
  if (!storage.getItem(key)) storage.setItem(key, String(now));
  return now < Number(storage.getItem(key)) + TWO_DAYS;
}

export const SuperVipMainPanelIconRulets = entry({
  window: VIP,
  shown: () => opens(VIP) && isVipNews(),
  red: () => false,
});
