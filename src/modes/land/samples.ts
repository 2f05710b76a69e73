/*
 * Supplies example data for opening the farm's windows without real play. An entry is a function
 * that returns the opening arguments, or an object that first plants a crop on plot 0 and empties
 * the plot at its end. The log sample writes its entries straight into the model.
 */
import { GameModules } from '../../core/modules/GameModules';
import type { Sample, Samples } from '../../core/view/samples';
import { GameServer } from '../../net/clock/GameServer';
import { type LandFightEntry, type LandFighter, LandLog, type LandLogEntry } from './messages';
import type { LandBlock } from './rules';

const HOUR = 3_600_000;
const robber = { dbid: '1', name: 'Ann', avatar: 0, avatarFrame: 0 };

const EMPTY: LandBlock = { index: 0, rewardId: 0, curCount: 0, finishTime: 0 };

/** For windows of a plot with a crop. */
const onPlot = (more?: Partial<LandBlock>): Sample => ({
  with() {
    const { LandModel: model } = GameModules;
    // One hour ahead, so the crop is still growing unless `more` adds a robber, which makes it
    // count as ripe.
    const finishTime = GameServer.serverTimeMilli + HOUR;
    model.updateLandBlockInfo(model.getCurDbid(), { index: 0, rewardId: 101, curCount: 8, finishTime, ...more });
    return [0];
  },
  end: () => GameModules.LandModel.updateLandBlockInfo(GameModules.LandModel.getCurDbid(), EMPTY),
});

const other: LandFighter = { dbid: '1', name: 'Maximilian Wolf', lv: 130, power: 12_340_000_000 };

/** Harvests, thefts and fights of the last days. */
function fillLogs(): unknown[] {
  const now = GameServer.serverTimeMilli;
  const me: LandFighter = { ...other, dbid: GameModules.ActorModel.actorID, lv: 60 };
  const logs = [LandLog.Harvest, LandLog.Stolen, LandLog.Loot].map(
    (type, i): LandLogEntry => ({
      ...{ type, rewardId: 101, blockId: 0, count: 8, playerinfo: other },
      time: Math.floor((now - 13 * (i + 1) * HOUR) / 1000),
    }),
  );
  const fights = [true, false].map(
    (isWin, i): LandFightEntry => ({ playerInfos: [me, other], time: now - 13 * (i + 1) * HOUR, isWin }),
  );
  Object.assign(GameModules.LandModel, { logs, fights });
  return [];
}

export const samples: Samples = {
  LandLogMainWin: fillLogs,
  LandPlantSelectPanel: () => [0],
  LandSpeedUpPanel: onPlot(),
  LandCropDetailPanel: onPlot(),
  LandStealingDetailPanel: onPlot({ robber, robCount: 1 }),
  // The outer array holds the arguments; the inner one is a single argument, a list of goods.
  LandStealSettlementPanel: () => [[{ id: 101, count: 6 }]],
  LandRobberBattleResultPanel: () => [1, robber],
  LandBuildLvupPanel: () => [2],
};
