/*
 * Provides the icon for a horse race among friends, which needs the WeChat runtime. A tap creates
 * a room and opens the friends' window, after leaving the present room if there is one.
 */
import { GameModules } from '../../core/modules/GameModules';
import { system as device } from '../../engine';
import { entry } from '../../ui/entries/entry';
import { closeWindow } from '../../ui/entries/questions';
import { isOpen, openWindow } from '../../ui/windows';
import { HorseRaceIconRule } from './modes';

// Icons that only some hosts have.

const runs = (runtime: typeof device.runtime): boolean => device.runtime === runtime;

// ---- a race among friends

const FRIENDS = 'HorseRaceFriendMatchView';
const [FRIENDLY, NO_STAKE, PLAIN_CARDS] = [0, 0, 0];

function createRoom(): void {
  GameModules.HorseRaceModel.sendHorseRaceCreateRoom(FRIENDLY, NO_STAKE, PLAIN_CARDS, () => openWindow(FRIENDS, true));
}

function inviteFriends(): void {
  const { HorseRaceModel, SoundManager } = GameModules;
  if (!HorseRaceModel.roomInfo) {
    createRoom();
    return;
  }
  // The new room is created in the callback, so leaving comes first. A window still open belongs
  // to the old room and is closed before createRoom opens it again.
  HorseRaceModel.sendHorseRaceLeaveRoom(() => {
    if (isOpen(FRIENDS)) {
      closeWindow(FRIENDS);
      SoundManager?.playMapBgm();
    }
    createRoom();
  });
}

export const HorseRaceIconRuleWX = entry({
  window: FRIENDS,
  // The runtime is tested first, so on other hosts the two later checks are not made.
  shown: () => runs('wechat') && GameModules.IMModel?.checkCanIMShare() && HorseRaceIconRule.checkShowIcon(),
  tap: inviteFriends,
});
