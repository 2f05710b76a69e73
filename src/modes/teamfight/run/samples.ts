/*
 * Prepares states and arguments for showing this mode's windows without playing a run. Each entry
 * of `samples` is a function that first puts the model or the fight data into a fitting state, if
 * the window needs that, and then returns the window's arguments. The shop windows share one fixed
 * run; the statistics window also gets a fight.
 */
import { GameModules } from '../../../core/modules/GameModules';
import type { Samples } from '../../../core/view/samples';
import { FightResult } from '../fight/records';
import { place } from '../fight/simulate';
import { TeamFightDataManager } from '../fight/TeamFightDataManager';
import type { RunData } from './rules';

const stack = (id: number, count: number) => ({ id, count });
const bonus = (count: number) => ({ items: [stack(170, count)] });

const [SPROUT, DEW, BLADE] = [156_103, 156_303, 159_001];
/**
 * One more SPROUT completes level 2: copiesAfter(1) is 2, and its exp is already 1.
 */
const run: RunData = {
  stage: 2,
  shopLevel: 3,
  shopExp: 5,
  shopItems: [{ id: SPROUT, type: 1 }, { id: BLADE, type: 2 }, null, { id: DEW, type: 1 }],
  shopLock: false,
  pack: { 1: [{ id: SPROUT, level: 1, exp: 1 }], 2: [{ id: BLADE, level: 1, exp: 0 }] },
  lifeCost: 1,
  win: 1,
  beaten: [],
  deck: [SPROUT, DEW],
  multiple: 1,
};
const inRun = (): [] => {
  // A clone, so that changes to the running state do not leak into the next sample.
  GameModules.TeamFightModel.roundInfo = structuredClone(run);
  return [];
};

/** Creates a sample fight of three against three, with statistics for each hero. */
function fought(): [] {
  const data = TeamFightDataManager.ins();
  data.clear();
  const ids = Object.keys(GameModules.Config.TeamFightHeroConfig ?? {}).map(Number);
  const team = (first: number) =>
    ids.slice(first, first + 3).map((id, row) => ({ id, level: 1, star: 1, coord: { col: 3, row } }));
  for (const isSelf of [true, false]) place(data.battle, { elves: team(isSelf ? 0 : 3) }, isSelf, () => data.globalUid);
  // Uids 1 to 6 cover both teams; restore runs 900, 1800, 0 and repeats, so the statistics include
  // a zero.
  for (let uid = 1; uid <= 2 * 3; uid++)
    Object.assign(data.battle.recordOf({ uid }), {
      damage: 13_250 / uid,
      restore: 900 * (uid % 3),
      getDamage: 2100 * uid,
    });
  return inRun();
}

export const samples: Samples = {
  // Avoid the confirmation that appears when leaving a running game.
  TeamFightEntranceMainPanel() {
    GameModules.TeamFightModel.roundInfo = null;
    return [];
  },
  TeamFightShopPanel: inRun,
  TeamFightShopLevelPanel: inRun,
  TeamFightStatementPanel: fought,
  // The extraReward keys 5, 6 and 7 are values of Extra.
  TeamFightOneSettlementView: () => [
    {
      roundData: { stage: 3, shopLevel: 3, shopExp: 6, win: 3 },
      fightResult: FightResult.AllAlive,
      rewardInfo: {
        items: [stack(170, 5), stack(2, 1200), stack(174, 2)],
        extraReward: { 5: bonus(1), 6: bonus(1), 7: bonus(2) },
      },
      addExp: 2,
      lastCoinNum: 23,
    },
  ],
  TeamFightAllSettlementView: () => [
    { rank: 40, record: { stage: 5, lifeCost: 3, score: 172, scoreChange: 22, logDate: 1 } },
  ],
};
