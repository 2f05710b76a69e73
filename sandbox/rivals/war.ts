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
import { peopleOf } from '../bots';
import type { WorldContext } from '../core/Context';
import type { Server } from '../core/Server';
import { baseOf, CAMPS, linesIn, type Moment, momentAt } from './event';

/** What a person does when he has arrived. */
export type Goal =
  { kind: 'box' | 'core' | 'robot' | 'defender'; id: number } | { kind: 'person'; id: string } | { kind: 'flag' };

/** Somebody who takes part: a player or a bot. */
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
  /** His way from its start to its end, when he began it, and his speed in px per s. */
  way: XY[];
  since: number;
  speed: number;
  hp: number;
  status: MapEntityStatus;
  targetId: string;
  /** Victories in a row. */
  streak: number;
  /** When he lives again, and until when nobody can attack him. */
  reborn: number;
  protect: number;
  /** Until then, bots leave him alone. */
  calm: number;
  explode: number;
  /** Until then others do not see him. */
  hidden: number;
  /** A bot decides again at this time, or when he has arrived. */
  nextAt: number;
  goal?: Goal;
  /** Time of his last wound. */
  hurtAt: number;
  /** When a bot goes to another map. */
  leavesAt: number;
}

export interface Core {
  id: number;
  hp: number;
  score: number;
  rebornTime: number;
  defenders: (CoreDefender & { reborn: number })[];
  attackers: Map<string, FlagAttack>;
  /** Damage by attacker, for the score when it falls. */
  damage: Map<string, number>;
}

export interface Robot extends RobotInfo {
  reborn: number;
}

/** A fight that has been decided, while it is shown. */
export interface Duel {
  kind: RivalKind;
  attacker: Fighter;
  /** The opponent: another person, a robot, or a defender of `core`. */
  target: Fighter | Robot | Core['defenders'][number];
  core?: Core;
  /** The box that the attacker takes from his opponent. */
  box?: number;
  isWon: boolean;
  /** HP of both afterwards. */
  left: [attacker: number, target: number];
  until: number;
}

/** One line of a camp's map. */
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
  /** Players who must still learn who is on the way. */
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

/** What outlasts a restart of the server. */
export interface Saved {
  matchId: number;
  camps: Record<number, Camp>;
  scores: Record<string, number>;
  kills: Record<string, number>;
  chats: RivalLine[];
  /** Whether the rewards for the final ranks were sent. */
  isPaid: boolean;
  /** Until when the scores have been counted. */
  tickedAt: number;
}

/** What people talk about. */
export type Happening =
  | { kind: 'core'; camp: number }
  | { kind: 'flag'; camp: number; by: number; count: number }
  | { kind: 'streak'; name: string; count: number };

export interface War extends Saved {
  events: Happening[];
  moment: Moment;
  fields: Field[];
  bots: Fighter[];
  ways: Ways;
  land: Land;
  savedAt: number;
}

/** Only people who are strong enough take part. */
const LOWEST = 25;
const FIRST_FLAGS = 10;
const DEFENDERS = ['东守', '中守', '西守'];
const HEADS = 11_300;
/** Power by level, from samples. The exact power of a bot takes long to add up. */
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
  avatar: HEADS + 1,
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
    return { id: ROBOT_IDS + i + 1, name, avatar: HEADS + head, lv, bloodPer: FULL_HP, targetId: '', reborn: 0 };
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
    avatar: HEADS + 1 + ((id + i) % 8),
    level: 40 + 5 * i,
    bloodPer: FULL_HP,
    targetId: '',
    reborn: 0,
  })),
  attackers: new Map(),
  damage: new Map(),
});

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

function newWar(context: WorldContext): War {
  const { server, worldId } = context;
  const moment = momentAt(context);
  const saved = storeOf(server).get(String(worldId));
  const bots = peopleOf(server, server.worlds.get(worldId)!)
    .filter(({ level }) => level >= LOWEST)
    .map(({ id, name, level, head, kungfuId }, i) => ({
      ...newFighter({ id, name, level, power: powerAt(level), camp: CAMPS[i % CAMPS.length], isBot: true }),
      avatar: HEADS + head,
      kungfuId,
    }));
  const war: War = {
    ...(saved ? structuredClone(saved) : beginning(context, moment.matchId)),
    bots,
    moment,
    fields: [],
    ways: new Ways([]),
    land: { width: WIDTH, height: HEIGHT, moveRadius: 0, barriers: [] },
    events: [],
    savedAt: context.now,
  };
  layOut(context, war);
  return war;
}

/** Makes the maps of a stage anew. */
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
  const wars = known.get(context.server) ?? new Map<number, War>();
  known.set(context.server, wars);
  const war = wars.get(context.worldId) ?? newWar(context);
  wars.set(context.worldId, war);
  return war;
}

export function save({ server, worldId, now }: WorldContext, war: War): void {
  const { matchId, camps, scores, kills, chats, isPaid, tickedAt } = war;
  storeOf(server).add(String(worldId), structuredClone({ matchId, camps, scores, kills, chats, isPaid, tickedAt }));
  war.savedAt = now;
}

export const fieldOf = (war: War, camp: number, line: number): Field | undefined =>
  war.fields.find((field) => field.camp === camp && field.line === line);
