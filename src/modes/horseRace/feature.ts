/*
 * Connects the race to the rest of the game: its icons, red points, share invitation and jump
 * target. The general icon, its tap handler and the jump entry share one guarded way to open the
 * main view. The WeChat icon builds on the general icon's visibility and leads to a room for
 * friends instead.
 */
import { Share, System } from '../../core/ids';
import { feature } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import { system as device } from '../../engine';
import { entry } from '../../ui/entries/entry';
import { classOf, openBehindClouds, opens } from '../../ui/entries/questions';
import { invitation } from './lobby/invitation';
import { HorseRaceLevelRewardView } from './season/HorseRaceLevelRewardView';
import { HorseRacePackView } from './season/HorseRacePackView';
import { HorseRaceTaskView } from './season/HorseRaceTaskView';
import { HorseRaceVIPCardView } from './season/HorseRaceVIPCardView';

const HORSE_RACE = 'HorseRaceMainView';

const toHorseRace = (): void => {
  // Without a view class, or when its `openCheck` refuses, the tap does nothing.
  if (classOf(HORSE_RACE)?.openCheck()) openBehindClouds(HORSE_RACE);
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

function inviteFriends(): void {
  const { HorseRaceModel: race } = GameModules;
  // With a room present, creation is handed over as a callback to the leaving step, not started at
  // once.
  if (race.roomInfo) race.leaveForAnother(() => race.createForChat());
  else race.createForChat();
}

export const HorseRaceIconRuleWX = entry({
  window: 'HorseRaceFriendMatchView',
  shown: () =>
    device.runtime === 'wechat' && GameModules.IMModel?.checkCanIMShare() && HorseRaceIconRule.checkShowIcon(),
  tap: inviteFriends,
});

export const horseRace = feature({
  system: System.HorseRace,
  entrance: () => HorseRaceIconRule.tapExecute(),
  entries: { wxIMBtn: { rule: 'HorseRaceIconRuleWX' } },
  red: {
    // Each arrow defers the check, so the red point reflects the state at the time of the call.
    HorseRacePrivilege: () => HorseRaceVIPCardView.checkShowRedPoint(),
    HorseRaceLevelReward: () => HorseRaceLevelRewardView.checkShowRedPoint(),
    HorseRaceTask: () => HorseRaceTaskView.checkShowRedPoint(),
    HorseRacePack: () => HorseRacePackView.checkShowRedPoint(),
  },
  shares: { [Share.HorseRace]: invitation },
  jumps: { 414: toHorseRace },
});
