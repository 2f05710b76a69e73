/*
 * Runs arena fights and settles what follows from them. `challenge` and `avenge` check the
 * request, take the price, and let `meet` or `meetRobot` fight and change the scores. They then
 * record the consequence, as new opponents, a rest or a settled revenge, before `replyOf` collects
 * the reply, which has to show the new state. `meet` can also be called directly with a bot as the
 * attacker, and then no price is taken.
 */
import type { FightRecord } from '../../src/battle/record/types';
import { System } from '../../src/core/ids';
import { type Arena, crossArena, ownArena, priceOf } from '../../src/modes/arena/arenas';
import { type ArenaLog, ArenaRefusal, Revenge } from '../../src/modes/arena/messages';
import { scoreChange, sectionOf } from '../../src/modes/base/rules';
import type { RankEntry } from '../../src/ui/ranks/rows';
import { anybody } from '../bots/people';
import type { Context } from '../core/Context';
import { type Fields, Refusal } from '../core/Feature';
import { text } from '../core/fields';
import type { Player } from '../core/records';
import { sideIn } from '../equip/plans';
import { fightBetween } from '../fights';
import { robotSide } from '../fights/contenders';
import { keepFight } from '../fights/kept';
import { honourDeeds, honourResult } from '../glory';
import { give, take } from '../items/counts';
import { entryOf } from '../ladders';
import { offer, opponentsOf } from './opponents';
import { rankingOf } from './ranking';
import { countFight, isOpenTo, ladderOf } from './state';

/** Number of fights in the log. Older ones cannot be avenged any more. */
const MOST_LOGS = 30;
/** Time in ms before an opponent who beat the player can be challenged again. */
const REST = 300_000;

/**
 * `scorechange` is the change for the attacker, while `enemyscore` is the other side's new total.
 */
interface Outcome {
  fightResult: FightRecord;
  scorechange: number;
  enemyscore: number;
}

/** Adds a fight to a player's log. If he was attacked and lost, he can take revenge. */
function note(context: Context, arena: Arena, other: Player, score: number, revenge?: Revenge): void {
  const { player, now } = context;
  const state = player.arenas[arena.name]!;
  const person: (RankEntry & Pick<ArenaLog, 'serverName'>) | undefined = entryOf(context, other.id);
  // Without an account no log is kept, so a bot that attacks or is attacked gets no entry.
  if (!player.account || !person) return;
  // Numbers only lost defences: with `newest` at 4, a change of -12 gives uid 5. Other entries get
  // 0, which `avenge` ignores.
  const uid = score < 0 && revenge === Revenge.Open ? ++state.newest : 0;
  const { dbid, name, level, kungfuId, avatar, avatarFrame, title, serverId, serverName } = person;
  // In the own arena this is `false`, and spreading `false` adds no fields.
  const home = arena === crossArena && { serverId, serverName };
  const shown = { dbid, name, level, kungfuId, avatar, avatarFrame, title, ...home };
  const loginfo: ArenaLog = { ...shown, uid, score, revenge: revenge ?? Revenge.Open, logtime: Math.floor(now / 1000) };
  state.log = [...state.log, loginfo].slice(-MOST_LOGS);
  context.push(arena.pushes.log, { loginfo });
}

/** Runs a fight and updates both scores, based on their current values. */
export function meet(context: Context, arena: Arena, other: Player, type: number, isRevenge = false): Outcome {
  const { player } = context;
  const theirs = context.of(other);
  const ladder = ladderOf(context, arena);
  const record = fightBetween(context, type, sideIn(context, arena.system), sideIn(theirs, arena.system, -1));
  const fightResult = player.account ? keepFight(context, record, player, other) : record;
  const won = record.win === 1;
  // Both scores are read before either is changed, since the change depends on the two together.
  const [own, before] = [ladder.of(player.id), ladder.of(other.id)];
  // `add` returns the new score, so the difference is what was really added, and the other side
  // gets exactly its opposite. If 1000 becomes 1016, an opponent at 1100 goes to 1084.
  const scorechange = ladder.add(player.id, scoreChange(own, before, won)) - own;
  const enemyscore = ladder.add(other.id, -scorechange);
  note(context, arena, other, scorechange);
  // `Revenge.Theirs` keeps a revenge from being avenged in turn, because `note` gives a uid only
  // to `Revenge.Open`.
  note(theirs, arena, player, enemyscore - before, isRevenge ? Revenge.Theirs : Revenge.Open);
  theirs.push(arena.pushes.change, { score: enemyscore });
  tellMoved(context, arena, { [player.id]: own + scorechange, [other.id]: enemyscore });
  return { fightResult, scorechange, enemyscore };
}

/** Sends the new scores to players who have these opponents in their list. */
function tellMoved(context: Context, arena: Arena, scores: Record<string, number>): void {
  for (const [dbid, score] of Object.entries(scores)) {
    // A player may have no state for this arena yet, and then sees nobody.
    const sees = ({ arenas }: Player): boolean => !!arenas[arena.name]?.offered.includes(dbid);
    const players = context.server.players.values().filter((one) => one.account && sees(one));
    context.tell(players, arena.pushes.player, { dbid, score });
  }
}

/** The ranks of robots never change, but the result shows what one has lost to the player, or won. */
function meetRobot(context: Context, arena: Arena, id: string, type: number): Outcome {
  const robot = context.tables[arena.tables.robots]?.[id];
  const side = robot && robotSide(context, robot);
  // Refuse, which returns the ticket.
  if (!side) throw new Refusal({ result: ArenaRefusal.Gone });
  const ladder = ladderOf(context, arena);
  const fightResult = fightBetween(context, type, sideIn(context, arena.system), side);
  const own = ladder.of(context.player.id);
  const score = ladder.add(context.player.id, scoreChange(own, robot.score, fightResult.win === 1));
  // Only the player's score is stored. For a robot at 1200 and a gain of 14, the reply shows 1186,
  // but the next fight starts from 1200 again.
  return { fightResult, scorechange: score - own, enemyscore: robot.score - (score - own) };
}

/** Reply to a player who started a fight. */
function replyOf(context: Context, arena: Arena, enemyid: string, outcome: Outcome) {
  const { arenaScoreSection = [], arenaReward = [] } = context.tables[arena.tables.base] ?? {};
  const { rank, ranklist, toplist } = rankingOf(context, arena);
  const score = ladderOf(context, arena).of(context.player.id);
  // The reward is based on the rank before the fight, which the window has shown.
  const section = sectionOf(score - outcome.scorechange, arenaScoreSection, arenaReward.length);
  // A loss brings no reward, and neither does a section without an entry in the table.
  const rewards = outcome.fightResult.win === 1 ? (arenaReward[section] ?? []) : [];
  give(context, rewards);
  if (arena === ownArena) {
    honourDeeds(context, System.Arena, [1, outcome.fightResult.win]);
    // Counts the better of the scores before and after the fight: a fall from 1000 to 985 still
    // counts as 1000.
    honourResult(context, System.Arena, Math.max(score, score - outcome.scorechange));
  }
  const { challengelist } = opponentsOf(context, arena);
  return { ...outcome, enemyid, score, rank, rankList: ranklist, topList: toplist, challengelist, rewards };
}

function begin(context: Context, arena: Arena): void {
  if (!isOpenTo(context, arena)) throw new Refusal('暂未开放');
}

/**
 * Called after the checks that return a refusal, so those leave the tickets and the day's count as
 * they were.
 */
function pay(context: Context, arena: Arena): void {
  take(context, [priceOf(arena, context.tables)]);
  countFight(context, arena);
}

export function challenge(context: Context, arena: Arena, { enemyid }: Fields) {
  begin(context, arena);
  const { player, server, now } = context;
  const id = text(enemyid, 24);
  const state = player.arenas[arena.name]!;
  // Sends the current opponents along with the refusal, so that the client can replace an outdated
  // list.
  const refuse = (result: ArenaRefusal) => ({ result, ...opponentsOf(context, arena) });
  if (!state.offered.includes(id)) return refuse(ArenaRefusal.Gone);
  // An opponent without a rest gives `undefined > now`, which is false, so he passes.
  if (state.resting[id] > now) return refuse(ArenaRefusal.Resting);
  pay(context, arena);
  const other = anybody(server, id);
  const type = arena.fights.challenge;
  const outcome = other ? meet(context, arena, other, type) : meetRobot(context, arena, id, type);
  // A win replaces the whole list. A loss keeps it and only blocks this opponent for five minutes.
  if (outcome.fightResult.win === 1) offer(context, arena);
  else state.resting[id] = now + REST;
  return replyOf(context, arena, id, outcome);
}

/**
 * Here `enemyid` holds the uid of a log entry, not the id of a player.
 */
export function avenge(context: Context, arena: Arena, { enemyid }: Fields) {
  begin(context, arena);
  const { player, server } = context;
  const uid = text(enemyid, 24);
  const state = player.arenas[arena.name]!;
  // Entries with uid 0 are not unique and cannot be avenged, so a request for "0" must not find
  // one.
  const fight = state.log.find((one) => one.uid > 0 && String(one.uid) === uid);
  const other = fight && anybody(server, fight.dbid);
  // An unknown uid, an opponent who no longer exists and a revenge already taken get the same
  // answer, with the log for the client to take over.
  if (!fight || !other || fight.revenge !== Revenge.Open) return { result: ArenaRefusal.Settled, loglist: state.log };
  pay(context, arena);
  const outcome = meet(context, arena, other, arena.fights.revenge, true);
  // `meet` has put a new array into `state.log`, but with the same entry objects, so this still
  // changes the entry if it is in the log.
  fight.revenge = outcome.fightResult.win === 1 ? Revenge.Won : Revenge.Lost;
  return replyOf(context, arena, uid, outcome);
}
