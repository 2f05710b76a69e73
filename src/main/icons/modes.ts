/*
 * Defines the icons of four seasonal modes, each with its own test for being shown. Three of them
 * share their tap handler with a second argument of the entry, so both routes make the same checks
 * before a window opens. Pictures and countdowns are worked out from config tables and server time
 * on each draw.
 */
import { DateUtils } from '../../core/dates/DateUtils';
import { GameModules } from '../../core/modules/GameModules';
import { tip } from '../../core/text/words';
import { entry } from '../../ui/entries/entry';
import { Type } from '../../ui/entries/popRules';
import { classOf, openBehindClouds, opens, table } from '../../ui/entries/questions';
import { openWindow } from '../../ui/windows';

// Modes that come for a season. Posters and jumps take the player there as their icons do.

const now = (): number => GameModules.GameServer.serverTimeMilli;

const CROSS_RIVAL = 'CrossRivalEntrancePanel';
const NOT_OPEN = 30104032;
/**
 * Checked again at the tap, since the icon may still be on screen when the activity has closed. A
 * missing model counts as closed and gives the tip.
 */
const toCrossRival = (): void => {
  if (GameModules.CrossRivalModel?.checkActivityIsOpen()) openBehindClouds(CROSS_RIVAL);
  else tip(NOT_OPEN);
};

/** The stages of a day in which rivals fight: picture, and the field that says when the stage ends. */
const RIVAL_STAGES: Record<number, [icon: string, end: 'firstStageEnd' | 'secondtStageEnd']> = {
  2: ['main_icon_xianyuzhengfeng2', 'firstStageEnd'],
  4: ['main_icon_xianyuzhengfeng1', 'secondtStageEnd'],
};

export const CrossRivalIconRule = entry(
  {
    window: CROSS_RIVAL,
    shown: () => opens(CROSS_RIVAL),
    red: () => false,
    draw(rule) {
      const season = table('CrossRivalOpenConfig')[GameModules.CrossRivalModel.getCrossRivalId()];
      if (!season) return;
      // Stages other than 2 and 4 get the plain picture. The fallback array has no second element,
      // so end is undefined and no countdown starts.
      const [icon, end] = RIVAL_STAGES[GameModules.CrossRivalModel.getCrossRivalStage()] ?? [
        'main_icon_xianyuzhengfeng',
      ];
      rule.setIcon(icon);
      // The table holds seconds since midnight, and midnight is taken in GMT+8. A value of 72000
      // thus counts down to 20:00 of that day.
      if (end) rule.countTo(DateUtils.getGMT8TodayStartTime(now()) + 1000 * season[end]);
    },
    tap: toCrossRival,
  },
  { TapExcute: toCrossRival },
);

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

const ISLAND = 'IslandMapPanel';
const [PREPARING, FIGHTING] = [0xfc4040, 0x18ff00];
const [FIGHT, OVER] = [2, 3];
const NO_CAMP = 2000012;
const toIsland = (): void => {
  // The empty object lets a missing model end in the tip instead of an exception. A stage or camp
  // of 0 ends there too.
  const { stage, camp } = GameModules.IslandModel ?? {};
  if (stage && camp) GameModules.IslandSceneModel.openIslandMapView();
  else tip(NO_CAMP);
};

export const IslandIconRule = entry(
  {
    window: ISLAND,
    shown: () => opens(ISLAND),
    red: () => false,
    draw(rule) {
      const { stage, endTime } = GameModules.IslandModel;
      if (stage === OVER) return;
      rule.countTo(endTime);
      // Green while the fight runs, red in any other stage that gets this far. OVER has already
      // returned above.
      if (rule.tar.timeLabel) rule.tar.timeLabel.textColor = stage === FIGHT ? FIGHTING : PREPARING;
    },
    tap: toIsland,
  },
  { TapExcute: toIsland },
);

/** The days in which players of an area exchange what the temple gave them. */
const exchange = () => table('TempleOpenConfig')[GameModules.RechargeModel?.getRechargeArea()];

export const TempleShopIconRule = Type()(
  entry({
    window: 'TempleShopPanel',
    shown() {
      const days = GameModules.TempleModel?.checkIsInGame() && exchange();
      // The start belongs to the period and the end does not: with 1000 and 2000, the icon shows
      // from 1000 to 1999.
      return days && days.exchangeStartTime <= now() && now() < days.exchangeEndTime;
    },
    red: () => false,
    draw: (rule) => rule.countTo(exchange()?.exchangeEndTime ?? 0),
  }),
);
