import { feature } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import { system as device } from '../../engine';
import { entry } from '../../ui/entries/entry';
import { classOf, closeWindow, opens } from '../../ui/entries/questions';
import { isOpen, openWindow } from '../../ui/windows';

const HORSE_RACE = 'HorseRaceMainView';

const toHorseRace = (): void => {
  if (!classOf(HORSE_RACE)?.openCheck()) return;
  GameModules.ViewManager.showCloud(() => {
    openWindow(HORSE_RACE);
    GameModules.ViewManager.hideCloud();
  });
};

export const HorseRaceIconRule = entry(
  {
    window: HORSE_RACE,
    shown: () => opens(HORSE_RACE),
    red: () => false,
    tap: toHorseRace,
  },
  { TapExecute: toHorseRace },
);

const runs = (runtime: typeof device.runtime): boolean => device.runtime === runtime;

const [FRIENDLY, NO_STAKE, PLAIN_CARDS] = [0, 0, 0];
const FRIENDS = 'HorseRaceFriendMatchView';

function createRoom(): void {
  GameModules.HorseRaceModel.sendHorseRaceCreateRoom(FRIENDLY, NO_STAKE, PLAIN_CARDS, () => openWindow(FRIENDS, true));
}

function inviteFriends(): void {
  const { HorseRaceModel, SoundManager } = GameModules;
  if (!HorseRaceModel.roomInfo) {
    createRoom();
    return;
  }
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
  shown: () => runs('wechat') && GameModules.IMModel?.checkCanIMShare() && HorseRaceIconRule.checkShowIcon(),
  tap: inviteFriends,
});

export const horseRace = feature({
  entries: { wxIMBtn: { rule: 'HorseRaceIconRuleWX' } },
});
