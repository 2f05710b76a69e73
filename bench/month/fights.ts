import { FightType } from '../../src/battle/fight/fightKinds';
import { records } from '../../src/core/config/rows';
import { System } from '../../src/core/ids';
import { robotAt } from '../../src/modes/base/rules';
import { HorseRaceCreateRoomType, HorseRaceRoomMode } from '../../src/modes/horseRace/consts';
import type { Gamer } from './Gamer';
import { playTeamFight } from './teamFight';

/** Duration of a fight on the screen, in seconds. */
const FIGHT = 20;
/** Duration of the three races of a match, in seconds. */
const RACES = 400;
const FIRST_RANKS = 12;
const SLOTS = [0, 1, 2, 3, 4, 5];

/** Fights and returns whether the player has won; undefined if the fight was refused. */
export function fight(me: Gamer, type: FightType, enemyid = '', index = 0): boolean | undefined {
  const request = type === FightType.TopArena ? 'topArenaFight' : 'startFight';
  const reply = me.ask(request, { type, enemyid, index }, FIGHT, `fight: ${FightType[type]}`);
  return reply && !!reply.fightResult?.win;
}

/** Challenges the weakest opponents that an arena offers. */
function fightInArena(me: Gamer, request: 'arenaOpponents' | 'crossArenaOpponents', type: FightType): void {
  me.repeat(10, () => {
    const offered = me.ask(request, {}, 0)?.challengelist ?? [];
    const weakest = offered.toSorted((a, b) => (a.power ?? 0) - (b.power ?? 0))[0];
    return weakest && fight(me, type, weakest.dbid, offered.indexOf(weakest)) !== undefined;
  });
}

/** Challenges the lowest rank that a ladder offers. */
function climbLadder(me: Gamer, ladder: 'TopCombat' | 'TopArena'): void {
  const { TopCombatConfig, TopArenaBaseConfig } = me.tables;
  const rules = records(me.tables[`${ladder}RobotRuleConfig`]);
  const { initialRobotId: robot } = (ladder === 'TopCombat' ? TopCombatConfig : TopArenaBaseConfig)!;
  const request = ladder === 'TopCombat' ? 'topCombatChallenges' : 'topArenaChallenges';
  me.repeat(10, () => {
    const { challengeList = [], infoMap = {} } = me.ask(request, {}, 0)?.challengeInfo ?? {};
    const rank: number | undefined = challengeList.at(-1);
    const enemy = rank && (infoMap[rank]?.dbid ?? String(robotAt(rank, rules, robot)));
    return enemy && fight(me, FightType[ladder], enemy, rank) !== undefined;
  });
}

/** Bets on the strongest participant in a room of the tournament. */
function betOnStrongest(me: Gamer): void {
  const { roomInfo } = me.ask('topArenaMatch', {}, 0) ?? {};
  const strongest = Object.values(roomInfo?.playerMap ?? {}).toSorted((a, b) => (b.power ?? 0) - (a.power ?? 0))[0];
  const count = me.tables.TopArenaBaseConfig!.guessMinBet;
  if (strongest) me.ask('topArenaGuess', { roomId: roomInfo!.roomId, playerId: strongest.dbid, count });
}

/** Fights in each mode until nothing more can be won today. */
export const fights: { [system in System]?: (me: Gamer) => void } = {
  [System.BoxTower](me) {
    const type = FightType.DemonBoss;
    me.repeat(10, () => fight(me, type) && me.ask('claimFightReward', { type }));
    me.ask('towerSweep', { stage: me.player.tower.stage }, 1, 'daily: tower sweep');
  },
  [System.SwordParadise]: (me) => me.repeat(5, () => fight(me, FightType.SwordParadise) !== undefined),
  [System.Arena]: (me) => fightInArena(me, 'arenaOpponents', FightType.Arena),
  [System.CrossArena]: (me) => fightInArena(me, 'crossArenaOpponents', FightType.CrossArena),
  [System.TopCombat](me) {
    climbLadder(me, 'TopCombat');
    for (let index = 1; index < FIRST_RANKS; index++) me.ask('topCombatFirstReward', { index });
  },
  [System.TopArena](me) {
    climbLadder(me, 'TopArena');
    me.ask('topArenaWorship');
    me.ask('topArenaPass');
    betOnStrongest(me);
  },
  [System.TeamFight]: playTeamFight,
  [System.HorseRace](me) {
    // Without a choice the player rides the first horse.
    const type = HorseRaceCreateRoomType.QUALIFYING;
    if (!me.ask('horseRaceCreate', { type, multi: 1, mode: HorseRaceRoomMode.NORMAL }, RACES, 'ranked horse race'))
      return;
    me.ask('horseRaceLeave');
    me.ask('horseRaceGradeReward');
  },
  [System.ClimbingTower](me) {
    me.repeat(60, () => {
      SLOTS.some((slot) => me.ask('towerSkill', { index: 0, slot }));
      return fight(me, FightType.Tower);
    });
  },
};
