/*
 * Replays dungeon fights whose outcome comes from the server and turns the results into windows,
 * tips and counters. A fight enters through showDungeonFight, which completes the record, starts
 * the replay by fight type and reports its end through the model. The result arrives separately in
 * showDungeonResult, which writes new values into the shared DungeonInfo before an end function
 * reads them. Boss settlements take another path: settleBoss puts the kill on the model and opens
 * the window through afterFight, and tellKept fetches one that was stored in the meantime.
 * Automatic boss fights form a loop, since closing a boss result leads back to challengeBoss.
 */
import { EntityType } from '../../battle/entity/BattleEntityData';
import { dressRobot } from '../../battle/fight/courses';
import { FightType } from '../../battle/fight/fightKinds';
import { GameMap } from '../../battle/map/GameMap';
import type { FightRecord, ShowInfo } from '../../battle/record/types';
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { text, tip } from '../../core/text/words';
import { GameServer } from '../../net/clock/GameServer';
import { afterFight } from '../../ui/interruptions';
import { isPlayer } from '../../ui/people/look';
import { GetRewardView } from '../../ui/popups/rewards/GetRewardView';
import { type RewardEntry, type RewardInfo, rewardList } from '../../ui/popups/rewards/rewardList';
import { ownRow } from '../../ui/ranks/rows';
import type { Stack } from '../../ui/rows';
import { isOpen, openWindow, windowOf } from '../../ui/windows';
import type { TilePlayer } from '../base/PlayerTile';
import type { DungeonRaidModel } from './DungeonRaidModel';
import {
  type BossSettlement,
  Daily,
  type DungeonFight,
  type DungeonInfo,
  type DungeonPerson,
  type DungeonResult,
  Recover,
} from './messages';
import { dungeonScene } from './scene';
import { Find } from './things';

/** A result. `isLate`: the player lost his connection during the fight and has returned. */
export type ShownResult = DungeonResult & { isLate: boolean };

/** A reward in a result window. `param` is true for doubled ones. */
export type Paid = Stack & { param?: boolean };

/**
 * Position of the boss in a record. Positions above zero belong to the attacker, negative ones to
 * the defender, so this is the first place on the defender's side.
 */
const BOSS = -1;
const CLOSES_AFTER = 3;
const PROGRESS = 30036835; // {0} {1}
const BOSS_GONE = 30036870; // 妖王已经离开
const AUTO_ENDED = 30036961; // 已停止连续讨伐
const { DUNGEON_BOSS_FIGHT_UPDATE, DUNGEON_INFO_UPDATE, DUNGEON_PK_UPDATE, DUNGEON_START_FIGHT } = MessageDef;

/**
 * Marks copies, so the reward objects inside the result keep their state. A missing list gives an
 * empty one.
 */
const again = (rewards: readonly Stack[] = []): Paid[] => rewards.map((reward) => ({ ...reward, param: true }));

/** The player in the format of fight windows. */
export function ownPerson(): DungeonPerson {
  // Missing icon data leaves level and avatar fields undefined instead of throwing, and a missing
  // name becomes an empty string.
  const { name = '', playerIconData } = ownRow().rankItemData;
  const { lv: level, avatar, avatarurl: avatarUrl, frame: avatarFrame } = playerIconData ?? {};
  return { dbid: GameModules.ActorModel.actorID, name, level, avatar, avatarUrl, avatarFrame };
}

/**
 * Adds the player's id and data to the leading entity of each side. Position 1 gets the attacker
 * and -1 the defender, while 2 or -2 is skipped by the check on the absolute value.
 */
function nameSides({ entitys }: FightRecord, { attacker, defender, attackerInfo, defenderInfo }: DungeonFight): void {
  for (const entity of entitys) {
    const [dbid, playerInfo] = entity.pos > 0 ? [attacker, attackerInfo] : [defender, defenderInfo];
    if (Math.abs(entity.pos) !== 1 || !isPlayer(dbid)) continue;
    // Without player data just the id is written. Spreading conditionally keeps an undefined
    // playerInfo from replacing one that showInfo already has.
    if (entity.showInfo) Object.assign(entity.showInfo, { dbid, ...(playerInfo && { playerInfo }) });
  }
}

/** Results that may still be open when the player is attacked. */
const RESULTS = [
  'BattleSettlementView',
  'ShareSettlementView',
  'DungeonPKSettlementView',
  'DungeonWantedSettlementView',
  'DungeonBossSettlementView',
] as const;

/** Shows a fight calculated by the server. The rewards are given at the end. */
export function showDungeonFight(model: DungeonRaidModel, fight: DungeonFight): void {
  // Outside a dungeon scene the function ends before it closes a window, changes the record or
  // sends anything.
  const scene = dungeonScene();
  if (!scene) return;
  const { fightResult: record, defender, bloodlineOffset } = fight;
  for (const name of RESULTS) if (isOpen(name)) GameModules.ViewManager.close(windowOf(name)!);
  GameModules.ViewManager.uncover(windowOf(scene.hud)!);
  // The record is completed in place, so this and nameSides must come before the replay receives
  // it.
  record.bloodlineOffset = bloodlineOffset;
  nameSides(record, fight);
  // The map id is read when the replay ends, not when it starts.
  const finish = () => model.sendFinishFight(scene.mMapId);
  // Duels and robot fights leave the battle as soon as the replay ends and then report it.
  // Monster, player and boss fights only report here.
  const leave = () => {
    GameMap.onExitBattle();
    finish();
  };
  const play = (end: () => void) => void GameModules.RaidModel.doBattleAction(record, end);
  switch (record.type) {
    case FightType.DungeonMonster:
    case FightType.DungeonPlayer:
      play(finish);
      break;
    case FightType.DungeonBoss:
      // Sent as a pair: true before the replay and false in its end callback. The main panel hides
      // its boss ranking in between, so dropping the second message would leave the ranking
      // hidden.
      dispatch(DUNGEON_BOSS_FIGHT_UPDATE, true);
      // Changes the type before the replay starts, and just for the entity at -1; others in the
      // record keep theirs.
      for (const entity of record.entitys) if (entity.pos === BOSS) entity.type = EntityType.DungeonBoss;
      play(() => {
        dispatch(DUNGEON_BOSS_FIGHT_UPDATE, false);
        finish();
      });
      break;
    case FightType.DungeonDuel:
      play(leave);
      break;
    case FightType.DungeonRobot:
      // Works on the same record that is replayed next, so it has to run before play.
      dressRobot(
        { type: record.type, enemy: defender, reply: {}, record },
        (id) => GameModules.FashionModel.CreateDungeonRobotShowInfo(id) as ShowInfo | null,
      );
      play(leave);
      break;
    default:
      console.warn(`未知战斗类型：${record.type}`);
  }
  // Goes out once the replay has been requested, not when it is over; the callbacks above deal
  // with the end.
  dispatch(DUNGEON_START_FIGHT);
}

/** Shows a boss result that was kept back during the player's own fight. */
function tellKept(model: DungeonRaidModel): void {
  const settlement = model.dungeon_boss_settle;
  // Emptied before the settlement is handled, so a second call finds nothing and the same result
  // is not shown twice.
  model.dungeon_boss_settle = undefined;
  if (settlement) settleBoss(model, settlement);
}

/** Ends a fight without a result after a timeout, so that the player is not stuck. */
export function breakOff(model: DungeonRaidModel): void {
  // The battle is left first because a kept settlement opens its window through afterFight.
  GameMap.onExitBattle();
  tellKept(model);
}

/** The result can arrive while the player is still watching the fight. */
function aheadEndBattle(): void {
  // Does nothing if no battle raid exists, for example when the replay has already been closed.
  GameModules.RaidMgr.mBattleRaid?.FinishBattle();
}

/** Shows the result of a fight and its rewards. */
export function showDungeonResult(model: DungeonRaidModel, info: DungeonInfo, result: ShownResult): void {
  const { raidType, fightDailyReward, jailFreeTime = -1, fightRewards } = result;
  // Stored before the end function runs, because energy reads dailyFightReward from info for the
  // result window.
  if (fightDailyReward) info.dailyFightReward = fightDailyReward;
  // Zero is a valid time and is stored. A field that was not sent becomes -1 through the default
  // above and leaves the old time in place.
  if (jailFreeTime >= 0) info.jailFreeTime = jailFreeTime;
  // The entries are functions, so building the table has no effect; just the one picked by
  // raidType is run.
  const kinds: Partial<Record<FightType, () => void>> = {
    [FightType.DungeonBoss]: () => endBossFight(model, result),
    [FightType.DungeonMonster]: () => endMonsterFight(model, info, result),
    [FightType.DungeonPlayer]: () => endPlayerFight(model, info, result),
    [FightType.DungeonDuel]: () => endDuel(result),
    [FightType.DungeonRobot]: () => endRobotFight(model, info, result),
  };
  // A type without an entry still shows its rewards, in the general reward window.
  const end = kinds[raidType as FightType] ?? (() => GetRewardView.OpenWithItems(fightRewards));
  // Results other than the boss result first finish a replay that is still running, before their
  // window opens.
  if (raidType !== FightType.DungeonBoss) aheadEndBattle();
  end();
  // Comes last so that listeners, such as the main panel, redraw from the values and counters
  // changed above.
  dispatch(DUNGEON_INFO_UPDATE);
}

/** Today's energy from fights, and its maximum. */
const energy = ({ dailyFightReward }: DungeonInfo, isWon: boolean) =>
  isWon
    ? {
        curEnergy: dailyFightReward[Find.Crystal] ?? 0,
        maxEnergy: GameModules.Config.DungeonBaseConfig?.activeMaxPerDay,
      }
    : {};

/** Increases a daily counter. After a reconnection the server has already sent the new value. */
function count(model: DungeonRaidModel, { isLate }: ShownResult, kind: Daily): void {
  if (!isLate) model.addDailyRecords(kind, 1);
}

/** Rewards doubled by recovered attempts. */
function doubled(model: DungeonRaidModel, kind: Recover, { isLate, doubleRewards }: ShownResult): Paid[] {
  // One result uses up one recovered attempt, however many stacks were doubled: three doubled
  // rewards still subtract 1. A late result still returns its doubled rewards for display and
  // merely skips the subtraction.
  if (doubleRewards?.length && !isLate) model.addDailyRecoversRemain(kind, -1);
  return again(doubleRewards);
}

/**
 * Shows one tip per stack, for wins that get no result window. An id without a row in AssetsConfig
 * still gets its tip, with word 0 as name and no icon.
 */
function tellInPassing(rewards: readonly Stack[]): void {
  for (const { id, count } of rewards) {
    const { name = 0, icon = '' } = GameModules.Config.AssetsConfig?.[id] ?? {};
    GameModules.UserTips.showTips(`${text(name)} ×${count}`, icon);
  }
}

function endMonsterFight(model: DungeonRaidModel, info: DungeonInfo, result: ShownResult): void {
  const { isWin, fightRewards, normalResult } = result;
  const { DungeonTaskConfig, MonsterConfig, AppearanceConfig } = GameModules.Config;
  // The task sent with the result takes precedence over the player's own list. With neither a task
  // nor an index, the lookup at -1 gives undefined, and the steps below treat the fight as one
  // without a task.
  const task = normalResult?.task ?? model.getAllTask()[normalResult?.taskIndex ?? -1];
  const row = task && DungeonTaskConfig?.[task.id];
  const monster = row && MonsterConfig?.[row.target];
  // doubled also changes a counter, so it is called just for a win that belongs to a task. The new
  // array leaves fightRewards untouched.
  const rewards = [...fightRewards, ...(isWin && task ? doubled(model, Recover.Monsters, result) : [])];
  // On the second floor the defeated soul can be caught, so show no window there.
  if (!isWin || model.getCurFloor() !== 1) {
    // A defeat ends here on any floor, with no window and no tips. A win elsewhere than on floor 1
    // reports rewards and progress as tips, for example "3/5" for the third of five monsters.
    GameMap.onExitBattle();
    if (isWin) tellInPassing(rewards);
    if (isWin && monster) tip(PROGRESS, `${task.progress}/${row.num}`, text(monster.monsterName));
    return;
  }
  // Reached just by wins on floor 1. If the task has no row or its monster is unknown, taskInfo is
  // undefined and the window gets rewards and energy alone.
  openWindow('DungeonWantedSettlementView', {
    win: isWin,
    ...energy(info, true),
    listReward: rewards,
    taskInfo: row &&
      monster && {
        starNum: row.star,
        head: AppearanceConfig?.[monster.monsterShow]?.picture,
        name: text(PROGRESS, `${task.progress}/${row.num}`, text(monster.monsterName)),
        value: task.progress,
        maxValue: row.num,
      },
  });
}

/** Whether a wanted player was defeated. */
function bounty(model: DungeonRaidModel, result: ShownResult, wanted: readonly Stack[]): Paid[] {
  // A victim without wanted rewards does not use up a daily bounty; otherwise the counter rises by
  // one, not by the number of stacks. The list starts with the ordinary rewards, followed by the
  // wanted ones and the doubled ones.
  if (wanted.length) count(model, result, Daily.Bounties);
  return [...result.fightRewards, ...wanted, ...doubled(model, Recover.Bounties, result)];
}

const bounties = (model: DungeonRaidModel) => ({
  wantedCount: model.getDailyRecords(Daily.Bounties),
  wantedLimit: model.getDailyRecordsLimit(Daily.Bounties),
});

/**
 * Serves defeats by players and robots, and wins over players who were not wanted. Callers must
 * update info.pkValue first, since it is shown as the current value.
 */
function showPk(info: DungeonInfo, result: ShownResult, RightInfo: TilePlayer | undefined, addSin: number): void {
  openWindow('DungeonPKSettlementView', {
    win: result.isWin,
    LeftInfo: ownPerson(),
    RightInfo,
    listReward: result.fightRewards,
    curSin: info.pkValue,
    attacker: result.attacker,
    addSin,
  });
}

function endPlayerFight(model: DungeonRaidModel, info: DungeonInfo, result: ShownResult): void {
  const { isWin, pvpResult } = result;
  // A new value of 0 is accepted, because just null or undefined falls back to the old one.
  info.pkValue = pvpResult?.pkValue ?? info.pkValue;
  dispatch(DUNGEON_PK_UPDATE);
  // Without the table the threshold is infinite, so no victim counts as wanted.
  const judge = GameModules.Config.DungeonBaseConfig?.sinJudge ?? Number.POSITIVE_INFINITY;
  // The threshold itself counts as wanted: with sinJudge at 200, a victim at 199 leads to the PK
  // window and one at 200 to the bounty window.
  if (!isWin || !pvpResult || pvpResult.enemySinId < judge) {
    showPk(info, result, pvpResult?.otherBaseInfo, pvpResult?.sinInc ?? 0);
    return;
  }
  // Must precede the call of bounties below, because it raises the counter that is shown there as
  // wantedCount.
  const listReward = bounty(model, result, pvpResult.wantedRewards);
  openWindow('DungeonWantedSettlementView', {
    win: isWin,
    ...energy(info, true),
    listReward,
    playerInfo: pvpResult.otherBaseInfo,
    ...bounties(model),
  });
}

/**
 * A duel changes neither info nor a daily counter, and its window receives no rewards and no sin.
 */
function endDuel({ raidType, isWin, attacker, duelResult }: ShownResult): void {
  openWindow('DungeonPKSettlementView', {
    battleType: raidType,
    win: isWin,
    LeftInfo: ownPerson(),
    RightInfo: duelResult?.otherBaseInfo,
    attacker,
  });
}

function endRobotFight(model: DungeonRaidModel, info: DungeonInfo, result: ShownResult): void {
  const { isWin, robotResult } = result;
  if (!robotResult) return;
  const { robotId, level, pkValue, sinInc, wantedRewards } = robotResult;
  // The order of the spreads matters: the empty dbid is a default that the show info may replace,
  // while the level from the result overrides the one in the show info. Missing show info adds
  // nothing.
  const playerInfo = { dbid: '', ...GameModules.FashionModel.CreateDungeonRobotShowInfo(robotId), level };
  info.pkValue = pkValue;
  dispatch(DUNGEON_PK_UPDATE);
  // Unlike a player, a robot is not measured against sinJudge, so a win over one goes straight to
  // the bounty window.
  if (!isWin) {
    showPk(info, result, playerInfo, sinInc);
    return;
  }
  const listReward = bounty(model, result, wantedRewards);
  openWindow('DungeonWantedSettlementView', {
    win: isWin,
    listReward,
    playerInfo,
    ...bounties(model),
    addSin: sinInc,
  });
}

// ---- floor boss

function endBossFight(model: DungeonRaidModel, result: ShownResult): void {
  const { fightRewards, bossResult } = result;
  // The counter stops at the daily limit: with a limit of 10 it goes from 9 to 10 and then stays
  // there, while further fights still show their result.
  if (model.getDailyRecords(Daily.BossFights) < model.getDailyRecordsLimit(Daily.BossFights))
    count(model, result, Daily.BossFights);
  // The window gets a minimal record without entities or events. Its win is 1 whether or not the
  // boss fell, since the fight is measured by the damage passed beside it.
  openWindow('BattleSettlementView', true, fightRewards, {
    fightResult: { type: FightType.DungeonBoss, win: 1, entitys: [], events: [] },
    damage: bossResult?.damage ?? 0,
    isAutoClose: model.autoChallengeBossFlag,
    closeCountDown: CLOSES_AFTER,
    // The flag is read again on closing, so switching automatic fights off while the result is
    // open stops the next one. Afterwards a settlement stored during the fight gets its turn.
    closeCallBack: () => {
      // Another player's attack may have closed the result.
      if (model.autoChallengeBossFlag) afterFight(() => challengeBoss(model));
      tellKept(model);
    },
  });
}

/** Shows each new bloodline separately. */
export function presentBloodlines({ bloodline = [] }: RewardInfo): void {
  // If the panel is not registered the loop runs over an empty list. Otherwise the bloodlines are
  // queued one by one in the order received.
  const type = windowOf('BloodlineObtainPanel');
  for (const one of type ? bloodline : []) GameModules.ViewManager.AddQueueOpen(type!, one);
}

/** Adds the trophy box of a defeated boss, and the player's kill. */
export function countKill(model: DungeonRaidModel, { rewardId, killReward }: BossSettlement): void {
  const boxes = model.raidInfo?.bossBoxes;
  // The first box of a kind starts from 0 and becomes 1. Without raid data the box is not counted,
  // but the kill below still is.
  if (boxes && rewardId) boxes[rewardId] = (boxes[rewardId] ?? 0) + 1;
  // Just a settlement with a kill reward raises the counter; for the others 0 is added.
  model.addDailyRecords(Daily.BossKills, killReward ? 1 : 0);
  dispatch(MessageDef.DUNGEON_BOSS_REWARD_VIEW_UPDATE);
}

/** Shows the result of a defeated boss to all participants. */
export function settleBoss(model: DungeonRaidModel, settlement: BossSettlement): void {
  const { killerName: name, killerRank, killerDamage: damage } = settlement;
  // Stored before the messages go out, so that listeners can already read the new kill from the
  // model. The window alone waits for the end of a fight.
  model.bossKill = { name, rank: killerRank, damage };
  dispatch(MessageDef.DUNGEON_LEADER_BOSS_INFO);
  dispatch(MessageDef.DUNGEON_BOSS_LAST_KILL, false, model.bossKill);
  afterFight(() => showSettlement(settlement));
}

function showSettlement({ bossId, killerName: name, rank, rewardId, rewardInfo }: BossSettlement): void {
  const { MonsterConfig, DungeonBossTrophyConfig } = GameModules.Config;
  const trophy = DungeonBossTrophyConfig?.[rewardId];
  // Without reward data the list stays undefined instead of empty, and no bloodlines are presented
  // below.
  const listReward: RewardEntry[] | undefined = rewardInfo && rewardList(rewardInfo);
  openWindow('DungeonBossSettlementView', {
    bossInfo: [text(MonsterConfig?.[bossId]?.monsterName ?? 0), String(rank), name],
    listReward,
    listReward1: trophy && [{ id: trophy.item, count: 1 }],
  });
  // Queued after the settlement window has been opened.
  if (rewardInfo) presentBloodlines(rewardInfo);
}

/** Fights against the boss repeatedly, until this is no longer possible. */
export function challengeBoss(model: DungeonRaidModel): void {
  // Checked again here because the call may have waited in afterFight while the player switched
  // the automatic fights off.
  if (!model.autoChallengeBossFlag) return;
  const scene = dungeonScene();
  const boss = model.getCurFloorInfo()?.bossInfo;
  // Turns the loop off before showing its tips. Called without words, it stops silently.
  const stop = (...words: number[]) => {
    model.SetAutoChallengeBoss(false);
    for (const word of words) tip(word);
  };
  // The order decides what the player is told: nothing without a scene, two tips if the boss is
  // missing or has no health left, one tip while he is waiting to revive. If none applies, the
  // next fight is requested, and its result continues the loop.
  if (!scene) stop();
  else if (!boss || boss.hp <= 0) stop(BOSS_GONE, AUTO_ENDED);
  else if (model._rebornTime > GameServer.serverTimeMilli) stop(AUTO_ENDED);
  else model.sendStartFight(FightType.DungeonBoss, scene.mMapId, String(boss.id));
}
