/*
 * Builds the icon that carries the player between home and event map. Whether he is on the event
 * map decides picture and label when drawn, and the destination when tapped.
 */
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { storage } from '../../engine';
import { entry } from '../../ui/entries/entry';
import { classOf, closeWindow, ownKey, table } from '../../ui/entries/questions';

// The icons of the main screen that belong to no activity or offer.

const SWITCHED = 'Is_Click_Change_Main_Panel';
const eventMap = (): number => table('ActivityBaseConfig').mapId ?? 0;
/**
 * Without a current raid this compares undefined with a number, so the player counts as not on the
 * event map.
 */
const isOnEventMap = (): boolean => GameModules.RaidMgr.mMapRaid?.mMapId === eventMap();

/** Switches between the home map and the event map. */
export const ChangeMainPanelIconRule = entry({
  shown: () => classOf('ActivityModel')?.isLinkage?.(),
  red: () => storage.getItem(ownKey(SWITCHED)) !== '1',
  ownRed: true,
  draw(rule) {
    const away = isOnEventMap();
    rule.setIcon(away ? 'main_icon_wayBack' : 'main_icon_wayGo');
    rule.tar.label = away ? say('返回') : say('奇境');
  },
  tap(rule) {
    // Read at the tap, so that a map change before the callback runs cannot reverse the journey.
    const back = isOnEventMap();
    GameModules.ViewManager.showCloud(() => {
      if (back) GameModules.CommonRaidModel.sendEnterCurIdleMap();
      else GameModules.CommonRaidModel.sendEnterDungeonMap(eventMap());
      closeWindow('PlayerInfoPanel');
    });
    storage.setItem(ownKey(SWITCHED), '1');
    rule?.update();
  },
});
