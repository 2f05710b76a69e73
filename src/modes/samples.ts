/*
 * Maps names of windows to recipes for showing them with made-up content. Many recipes are
 * functions that return a list of values for the window, and some of these first write into the
 * shared models in `GameModules`, so what one recipe leaves there is still present for the next.
 * Others are objects with steps such as `start` and `end`. The helpers before the table build the
 * seasons, heroes and logs that several recipes share.
 */
import { dispatch } from '../core/bus/MessageCenter';
import { MessageDef } from '../core/bus/MessageDef';
import { GameModules } from '../core/modules/GameModules';
import { TimerManager } from '../core/timers/TimerManager';
import { during, type Samples } from '../core/view/samples';
import { openWindow } from '../ui/windows';
import type { LadderLog } from './base/ladder';

const FLOOR = 20_001;
/** Simulates a season of the top arena in a certain stage, on any day. */
const season =
  (stage: number, which = -1) =>
  () => {
    // `which` counts as in `at`: the default -1 takes the last configured match and 0 the first.
    // Without a config the ids and the end time stay undefined, while stage and round are still
    // set.
    const match = Object.values(GameModules.Config.TopArenaOpenConfig ?? {}).at(which);
    const info = {
      stage,
      round: 1,
      step: 0,
      matchId: match?.id,
      season: match?.id,
      startTime: 1,
      endTime: match?.endTime,
    };
    // The model object itself stays the same, but `info` and `playerInfo` are replaced as a whole,
    // so the latest call decides the stage.
    Object.assign(GameModules.TopArenaModel, { info, playerInfo: { round: 1 } });
    return [];
  };
const reward = [{ id: 94, count: 30 }];
/**
 * Five ids from 126131 to 126531 in steps of 100, each five times. Just the first round of five
 * counts as new.
 */
const heroes = Array.from({ length: 25 }, (_, i) => ({ id: 126_131 + (i % 5) * 100, count: 1, isNew: i < 5 }));
/** Creates a hero if necessary, since earlier random taps may have dismantled all. */
const ownHero = () => {
  const own = GameModules.ValhallaModel.GetAllHero();
  // The hero is pushed into the returned array itself, so `own[0]` exists in either case.
  if (!own.length) own.push({ uid: 1, id: 126_171, level: 1, star: 0, lock: false, attrUpgrades: null });
  return [own[0].uid];
};
const rival = { dbid: '1', name: 'Ann', level: 18, kungfuId: 1 };

/** As wide as the longest names of players. */
const names = ['Wolfgang Amade', 'Ben', 'Maximilian Ott', 'Hildegard Wies', 'Eva'];
/** Players in the logs of past fights. */
const others = () =>
  names.map((name, i) => ({
    dbid: `00000000000100000000009${i}`,
    name,
    level: 118 - i,
    power: 12_345_678_901,
    avatar: 0,
    logtime: GameModules.GameServer.serverTime - 4000 * (i + 1),
  }));
/** Log of an arena: a victory, and defeats before and after a revenge. */
const arenaLog = (model: 'ArenaModel' | 'CrossArenaModel') => () => {
  const serverName = model === 'CrossArenaModel' ? 'Northern Lights 8' : undefined;
  const loglist = others().map((other, i) => ({
    ...other,
    serverName,
    uid: 900 + i,
    score: i ? -18 : 24,
    revenge: Math.max(0, i - 1),
  }));
  // The list goes through the model's own update method. Its five entries have the scores 24, -18,
  // -18, -18, -18 and the `revenge` values 0, 0, 1, 2, 3.
  GameModules[model].onArenaInfoUpdate({ loglist });
  return [];
};
/** Log of a ladder: attacks by and against the player. */
const ladderLog = (): LadderLog[] =>
  others().map((other, i) => ({
    ...other,
    win: i % 2,
    atk: i & 2 ? 1 : 0,
    rank: 12_345 + i,
    enemyRank: 12_045,
    rankChange: i < 4 ? 300 : 0,
  }));
/** Time in ms until the reply to a request has arrived. */
const REPLY = 400;
/**
 * In the five fights `win` runs 0, 1, 0, 1, 0 and `atk` 0, 0, 1, 1, 0, so the first four cover
 * every combination, and the fifth shows an unchanged rank. The message has to follow the
 * assignment, so that its listeners find the new log.
 */
function showAuditionLog(): void {
  Object.assign(GameModules.TopArenaModel, { logInfo: { loglist: ladderLog() } });
  dispatch(MessageDef.TOP_COMBAT_LOG_VIEW_UPDATE);
}

export const samples: Samples = {
  TopArenaMainView: season(3),
  ArenaLogView: arenaLog('ArenaModel'),
  CrossArenaLogView: arenaLog('CrossArenaModel'),
  TopCombatLogView() {
    // Empties and refills the list in place. This relies on `getLogList` handing out the model's
    // own array, since changes to a copy would not reach the model.
    const log = GameModules.TopCombatModel.getLogList() as LadderLog[];
    log.splice(0, log.length, ...ladderLog());
    return [];
  },
  TopArenaLogView: {
    start() {
      // `season(1)` only builds the function, hence the second call. It runs before the window
      // opens, so the stage is already set by then.
      season(1)();
      openWindow('TopArenaLogView');
      // The server's reply, which arrives first, contains no fights.
      TimerManager.ins().doTimer(REPLY, 1, showAuditionLog, showAuditionLog);
    },
  },
  // The season's pass has started.
  TopArenaFundView: season(3, 0),
  TopArenaGuessMainWin: season(3),
  TopArenaPackView: season(3),
  TopArenaRankMainWin: season(3),
  TopArenaSupportPanel() {
    // Called for its effect on the model. Its empty list is dropped in favour of the values below.
    season(3)();
    const stakes = { odds: 2.5, supportRatio: 0.4, supportCount: 400, mySupport: 100, roomMaxSupport: 1000 };
    return [0, { playerInfo: rival, playerId: '1', ...stakes, isWin: false, isSelect: true }, 1];
  },
  TopArenaAdvanceView: () => [true, 64],
  TopArenaSettlementView: () => [{ ...rival, fashionMap: {} }],
  ArenaRankRewardWin: () => [
    undefined,
    12,
    [{ from: 1, rewardList: reward }],
    [{ from: 2, to: 9, rewardList: reward }],
  ],
  ClimbingTowerRank: () => [{ rank: 2, layer: 12, toplist: [], ranklist: [{ ...rival, layer: 30 }] }],
  ClimbingTowerReplaceSkillPanel: () => [() => {}],
  ClimbingTowerSkillSelectionMain() {
    GameModules.ClimbingTowerModel.updateTowerInfo({ offers: [1013, 1023, 1034], choices: 2 });
    return [];
  },
  // The first ten are the five new heroes followed by the same five ids as repeats.
  LimitValhallaRewardView: () => [heroes.slice(0, 10), false],
  ValhallaSummonResultView: () => [heroes, 1],
  ValhallaWishListPanel: () => [2],
  ValhallaFormationTransformWishView: () => [0, () => {}],
  ValhallaDetailView: ownHero,
  ValhallaDetailViewNew: ownHero,
  ValhallaOtherPlayerDetailView: { after: 'DoubleTowerModel', with: () => [126_171, 20, {}] },
  ValhallaResetView: ownHero,
  ValhallaHandBookDetailView: () => [126_171],
  ClimbingTowerSettlementPanel: () => [true, reward],
  DungeonMainPanel: {
    // Enters a dungeon map instead of supplying values for a window. `end` requests the idle map
    // again, so that later samples do not start in the dungeon.
    start: () => GameModules.CommonRaidModel.sendEnterDungeonMap(FLOOR),
    tap: 'btnFind',
    end: () => GameModules.CommonRaidModel.sendEnterCurIdleMap(),
  },
  DungeonSecondMainPanel: {
    start: () => GameModules.CommonRaidModel.sendEnterDungeonMap(FLOOR + 1),
    end: () => GameModules.CommonRaidModel.sendEnterCurIdleMap(),
  },
  DungeonSecondWarmUpView: during(5301),
  DungeonBossChallengeView: () => [FLOOR, '20191'],
  DungeonPkValueWashPanel: async () => {
    GameModules.SendGM('sin 200');
    return [];
  },
  DungeonPKSettlementView: () => [
    { win: 1, attacker: true, addSin: 50, curSin: 120, LeftInfo: rival, RightInfo: rival, listReward: reward },
  ],
  // The second reward is a copy of the first with `param` set, so both variants stand side by
  // side.
  DungeonWantedSettlementView: () => [
    {
      win: 1,
      curEnergy: 120,
      maxEnergy: 600,
      listReward: [...reward, { ...reward[0], param: true }],
      taskInfo: { starNum: 3, head: 'head_dungeon_1', name: '2/3', value: 2, maxValue: 3 },
    },
  ],
  DungeonBossSettlementView: () => [
    { win: 1, bossInfo: ['Wolf', '2', 'Ben'], listReward: reward, listReward1: [{ id: 9_610_201, count: 1 }] },
  ],
};
