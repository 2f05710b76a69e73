import { HEIGHT, WIDTH } from '../../content/rivals/places';
import { MapEntityStatus } from '../../src/battle/entity/MapEntityStatus';
import { records } from '../../src/core/config/rows';
import type { XY } from '../../src/core/random/MathUtils';
import {
  boxId,
  CrossRivalBoxStatus,
  FULL_HP,
  type RivalKind,
  RivalPlace,
  ROBOT_IDS,
  WALK_SPEED,
} from '../../src/modes/rivals/constants';
import type { BoxInfo, CoreDefender, FlagAttack, MapNews, RobotInfo } from '../../src/modes/rivals/messages';
import { barriersOf, type Land, Ways } from '../../src/modes/rivals/scene/ways';
import type { RivalLine } from '../../src/social/chat/messages';
import { type Person, peopleOf } from '../bots/people';
import type { WorldContext } from '../core/Context';
import type { Server } from '../core/Server';
import { FIRST_HEAD } from '../looks';
import { baseOf, CAMPS, linesIn, type Moment, momentAt } from './event';

/** Action of a bot after its arrival. */
export type Goal =
  { kind: 'box' | 'core' | 'robot' | 'defender'; id: number } | { kind: 'person'; id: string } | { kind: 'flag' };

/** A player or bot on a map. */
export interface Fighter {
  id: string;
  camp: number;
  isBot: boolean;
  name: string;
  level: number;
  power: number;
  avatar: number;
  kungfuId: number;
  field?: Field;
  /** Path from start to end, start time of the walk in ms, and speed in px per second. */
  way: XY[];
  since: number;
  speed: number;
  /** Distance in px by which his client may still correct his position, at the time `driftAt` in ms. */
  drift?: number;
  driftAt?: number;
  hp: number;
  status: MapEntityStatus;
  targetId: string;
  /** Victories in a row. */
  streak: number;
  /** Time in ms of the respawn, and end of the protection from attacks. */
  reborn: number;
  protect: number;
  /** Time in ms until which bots do not attack him. */
  calm: number;
  explode: number;
  /** Time in ms until which he is invisible to others. */
  hidden: number;
  /** Time in ms of a bot's next decision. It also decides on arrival. */
  nextAt: number;
  goal?: Goal;
  /** Time in ms of the last damage. */
  hurtAt: number;
  /** Time in ms at which a bot changes the map. */
  leavesAt: number;
}

export interface Core {
  id: number;
  hp: number;
  score: number;
  rebornTime: number;
  defenders: (CoreDefender & { reborn: number })[];
  attackers: Map<string, FlagAttack>;
  /** Damage by attacker, which decides who gets the score. */
  damage: Map<string, number>;
}

export interface Robot extends RobotInfo {
  reborn: number;
}

/** A decided fight while its animation is shown. */
export interface Duel {
  kind: RivalKind;
  attacker: Fighter;
  /** The opponent: another person, a robot, or a defender of `core`. */
  target: Fighter | Robot | Core['defenders'][number];
  core?: Core;
  /** Box that the attacker wins. */
  box?: number;
  isWon: boolean;
  /** Remaining HP after the fight. */
  left: [attacker: number, target: number];
  until: number;
}

/** A line (parallel map) of a camp. */
export interface Field {
  camp: number;
  line: number;
  fighters: Map<string, Fighter>;
  boxes: Map<number, BoxInfo & { grows: number }>;
  cores: Map<number, Core>;
  robots: Map<number, Robot>;
  /** Attackers of the camp's flag. */
  attackers: Map<string, FlagAttack>;
  damage: Map<string, number>;
  news: MapNews;
  /** Players who have not yet received the paths of the others. */
  newcomers: Set<string>;
  duels: Set<Duel>;
}

export interface Camp {
  camp: number;
  score: number;
  flag: number;
  flagHp: number;
  flagReborn: number;
}

/** Stored state of the event. */
export interface Saved {
  matchId: number;
  camps: Record<number, Camp>;
  scores: Record<string, number>;
  kills: Record<string, number>;
  chats: RivalLine[];
  /** Whether the rewards for the final ranks were sent. */
  isPaid: boolean;
  /** Time in ms up to which scores were counted. */
  tickedAt: number;
}

/** Event on which bots comment in the chat. */
export type Happening =
  | { kind: 'core'; camp: number }
  | { kind: 'flag'; camp: number; by: number; count: number }
  | { kind: 'streak'; name: string; count: number };

/** The members of `Saved` are those of the stored record. All others are kept in memory only. */
export interface War extends Saved {
  events: Happening[];
  /** Parts of a point that earlier gains have left over, in ten-thousandths by player or bot. */
  leftovers: Map<string, number>;
  moment: Moment;
  fields: Field[];
  bots: Fighter[];
  ways: Ways;
  land: Land;
}

/** Minimum level of bots in the event. */
const LOWEST = 25;
const FIRST_FLAGS = 10;
const DEFENDERS = ['东守', '中守', '西守'];
/** Approximate power by level. Computing the exact power of all bots would take too long. */
const POWERS: [level: number, power: number][] = [
  [25, 55_000],
  [33, 130_000],
  [40, 210_000],
  [47, 293_000],
  [55, 385_000],
  [70, 510_000],
  [90, 630_000],
];

export function powerAt(level: number): number {
  const next = Math.max(
    1,
    POWERS.findIndex(([at]) => at >= level),
  );
  const [[l1, p1], [l2, p2]] = [POWERS[next - 1], POWERS[next]];
  return Math.round(p1 + ((p2 - p1) * (level - l1)) / (l2 - l1));
}

export const newFighter = (who: Pick<Fighter, 'id' | 'camp' | 'isBot' | 'name' | 'level' | 'power'>): Fighter => ({
  avatar: FIRST_HEAD,
  kungfuId: 1,
  way: [{ x: 0, y: 0 }],
  since: 0,
  speed: WALK_SPEED,
  hp: FULL_HP,
  status: MapEntityStatus.None,
  targetId: '',
  streak: 0,
  reborn: 0,
  protect: 0,
  calm: 0,
  explode: 0,
  hidden: 0,
  nextAt: 0,
  hurtAt: 0,
  leavesAt: 0,
  ...who,
});

const places = (context: WorldContext, type: RivalPlace): XY[] =>
  records(context.tables.CrossRivalPositionConfig?.[type]).map(({ position }) => position);

function newField(context: WorldContext, camp: number, line: number): Field {
  const boxes = [RivalPlace.Box, RivalPlace.LargeBox].flatMap((type) =>
    places(context, type).map((_, i) => newBox(context, boxId(type, i + 1))),
  );
  const people = peopleOf(context.server, context.server.worlds.get(context.worldId)!);
  const robots = places(context, RivalPlace.Robot).map((_, i): Robot => {
    const { name, level, head } = people[(i * 17 + camp * 5 + line) % people.length];
    const lv = Math.max(LOWEST, level);
    return { id: ROBOT_IDS + i + 1, name, avatar: FIRST_HEAD + head, lv, bloodPer: FULL_HP, targetId: '', reborn: 0 };
  });
  return {
    camp,
    line,
    fighters: new Map(),
    boxes: new Map(boxes.map((box) => [box.id, box])),
    cores: new Map(places(context, RivalPlace.Core).map((_, i) => [i + 1, newCore(context, i + 1)])),
    robots: new Map(robots.map((robot) => [robot.id, robot])),
    attackers: new Map(),
    damage: new Map(),
    news: {},
    newcomers: new Set(),
    duels: new Set(),
  };
}

export const newBox = ({ tables }: WorldContext, id: number): BoxInfo & { grows: number } => ({
  id,
  status: CrossRivalBoxStatus.can,
  playerId: '',
  time: 0,
  collectTime: 1000 * (tables.CrossRivalSceneItemConfig?.[Math.floor(id / 100)]?.attTime ?? 8),
  isHide: false,
  grows: 0,
});

const newCore = (context: WorldContext, id: number): Core => ({
  id,
  hp: baseOf(context).initialCoreBlood,
  score: 60,
  rebornTime: 0,
  defenders: DEFENDERS.map((name, i) => ({
    name,
    avatar: FIRST_HEAD + 1 + ((id + i) % 8),
    level: 40 + 5 * i,
    bloodPer: FULL_HP,
    targetId: '',
    reborn: 0,
  })),
  attackers: new Map(),
  damage: new Map(),
});

const SAVED = ['matchId', 'camps', 'scores', 'kills', 'chats', 'isPaid', 'tickedAt'] as const;
const storeOf = (server: Server) => server.stores.of<Saved>('rivals');
const known = new WeakMap<Server, Map<number, War>>();

function beginning({ tables, now }: WorldContext, matchId: number): Saved {
  const tickedAt = tables.CrossRivalOpenConfig?.[matchId]?.startTime ?? now;
  const camps = CAMPS.map((camp): Camp => ({ camp, score: 0, flag: FIRST_FLAGS, flagHp: FULL_HP, flagReborn: 0 }));
  return {
    matchId,
    camps: Object.fromEntries(camps.map((one) => [one.camp, one])),
    scores: {},
    kills: {},
    chats: [],
    isPaid: false,
    tickedAt,
  };
}

/** Assigns bots to the camps in turn and back, sorted by level, so that the camps are equally strong. */
function campsFor(people: readonly Person[]): ReadonlyMap<string, number> {
  const turns = [...CAMPS, ...CAMPS.toReversed()];
  const byLevel = people.toSorted((a, b) => b.level - a.level);
  return new Map(byLevel.map(({ id }, i) => [id, turns[i % turns.length]]));
}

function newWar(context: WorldContext): War {
  const { server, worldId } = context;
  const moment = momentAt(context);
  const store = storeOf(server);
  if (!store.get(worldId)) store.add(worldId, beginning(context, moment.matchId));
  const people = peopleOf(server, server.worlds.get(worldId)!).filter(({ level }) => level >= LOWEST);
  const camps = campsFor(people);
  const bots = people.map(({ id, name, level, head, kungfuId }) => ({
    ...newFighter({ id, name, level, power: powerAt(level), camp: camps.get(id)!, isBot: true }),
    avatar: FIRST_HEAD + head,
    kungfuId,
  }));
  const war = {
    bots,
    moment,
    fields: [],
    ways: new Ways([]),
    land: { width: WIDTH, height: HEIGHT, moveRadius: 0, barriers: [] },
    events: [],
    leftovers: new Map(),
  } as Partial<War> as War;
  for (const member of SAVED)
    Object.defineProperty(war, member, {
      get: () => store.get(worldId)![member],
      set: (value: never) => {
        store.get(worldId)![member] = value;
      },
    });
  layOut(context, war);
  return war;
}

/** Creates the maps for a stage. */
export function layOut(context: WorldContext, war: War): void {
  const { stage } = war.moment;
  const barriers = barriersOf(context.tables, stage);
  war.ways = new Ways(barriers);
  war.land = { width: WIDTH, height: HEIGHT, moveRadius: baseOf(context).moveRadius, barriers };
  war.fields = CAMPS.flatMap((camp) =>
    Array.from({ length: linesIn(stage) }, (_, line) => newField(context, camp, line)),
  );
  for (const bot of war.bots) delete bot.field;
}

export function startAnew(context: WorldContext, war: War, matchId: number): void {
  Object.assign(war, beginning(context, matchId));
}

export function warOf(context: WorldContext): War {
  const { server, worldId } = context;
  const wars = known.get(server) ?? new Map<number, War>();
  known.set(server, wars);
  const store = storeOf(server);
  // The record is missing after the step that has created it was undone.
  const war = (store.get(worldId) && wars.get(worldId)) ?? newWar(context);
  wars.set(worldId, war);
  store.lend(worldId);
  return war;
}

/** Whether an event has begun whose final ranks are not rewarded yet. */
export function isUnpaid({ server, worldId }: WorldContext): boolean {
  const saved = storeOf(server).get(worldId);
  return !!saved?.matchId && !saved.isPaid;
}

export const fieldOf = (war: War, camp: number, line: number): Field | undefined =>
  war.fields.find((field) => field.camp === camp && field.line === line);
