import type { Rows } from '../../../core/config/rows';
import type { Stack } from '../../../ui/rows';
import type { Attributes } from '../../../ui/values/attributes';

// Valhalla boards.
//
// A board consists of nodes in a hexagonal grid. The player places links on them. A link connects some of the six sides of its node; all
// nodes connected to the start node are active, and only active links count.
// A knot belongs to a node. It determines what share of its link's attributes the player gets, and can be washed, which draws a new share
// and new entries (special effects).
// An echo adds up the matching entries of all active knots on a board and gives a bonus for each step reached.

/** A board of the player. `id` is the order in which he unlocked them. */
export interface Formation {
  id: number;
  /** Node → link. */
  nodeMap: Record<number, number>;
  /** Determines the skills of its skill nodes. */
  element: number;
  /** By echo: amount used today. */
  echoEffect: number[];
}

/** Special effect of a knot: its table id and its randomly drawn values. */
export interface KnotEntry {
  id: number;
  /** Buff → drawn values. */
  param: Record<number, number[]>;
}

/** Determines what share of its link's attributes a node gives. */
export interface Knot {
  /** Board id. */
  mapId: number;
  /** Node id. */
  id: number;
  quality: number;
  /** Share of the link's attributes in 1/10000. */
  add: number;
  /** Whether the additional share of its quality is included. */
  extra: boolean;
  /** Prevents washing. */
  lock: boolean;
  entries: KnotEntry[];
}

/** An errand for heroes. */
export interface Task {
  pos: number;
  id: number;
  /** Hero kinds; empty before the start. */
  members: number[];
  /** End in ms; 0 before the start. */
  finishTime: number;
  /** Determined when the reward is claimed. */
  success: boolean;
  claimed: boolean;
}

export interface BoardsInfo {
  formation: Formation[];
  knot: Knot[];
  /** Unconfirmed results of washing, at most one for each board. */
  knotWash: Knot[];
  /** The player's links, including placed ones. */
  connect: Stack[];
  tasks: Task[];
}

export enum Node {
  Start = 1,
  Skill = 2,
  Normal = 3,
  Punish = 4,
  /** Connects nodes that are not neighbours. */
  Path = 99,
}

export interface NodeRow {
  id: number;
  mapId: number;
  type: Node;
  x: number;
  y: number;
  /** Direction → neighbouring nodes. */
  shapeC: Record<number, number[] | undefined>;
  /** Direction → reachable nodes, including those at the far ends of path nodes. */
  shapeS: Record<number, number[] | undefined>;
  insertOrder?: number;
  /** Added to the level of every link on the board while the node is awake. */
  punishLevel?: number;
}

/** Effect of an entry. */
export enum Buff {
  /** Raises an attribute by a fixed value. Parameters: attribute, value. */
  Fixed = 1,
  /** A randomly drawn rate: attribute, minimum, maximum. */
  Drawn = 2,
  /** Adds to an echo. Parameters: echo, amount. */
  Echo = 3,
  /** Strengthens the following values if the board has a certain element. Parameters: element, increase. */
  Element = 4,
}

/** Attributes affected by a rate. Other keys are single attribute ids. */
export enum Share {
  All = -1,
  Base = -2,
  Extra = -3,
}

/** Echoes with a special effect. */
export enum Echo {
  /** One free washing of the board per day. */
  FreeWash = 2,
  /** An additional errand per day. */
  Task = 3,
  /** Skills of the board need less. */
  SkillLevel = 4,
}

export interface LinkRow {
  id: number;
  shape: number;
  level: number;
  /** Result of merging; 0 at the highest level. */
  nextlevelId: number;
}

export interface LinkLevelRow {
  level: number;
  baseAttrs: Attributes;
  extraAttrs: Attributes;
  /** The order of the extra attributes. */
  extraAttrsC: number[];
  /** Number of copies merged into a link of the next level. */
  costs: number;
  /** Additional material for merging. */
  extraCosts: number;
  /** Price of a random other shape, and of a chosen one. */
  exchangeOnce: Stack[];
  exchangeSpecify: Stack[];
}

export interface WashRow {
  quality: number;
  /** In 1/10000, like all rates and probabilities here. */
  extraRate: number;
  /** The probability of the additional share. */
  extraP: number;
  /** Share → weight, in ascending order. */
  hitWeight: [value: number, weight: number][];
  /** Number of entries → weight. */
  attachP: { id: number; weight: number }[];
  washCosts: Stack[];
  /** The shares at which automatic washing can stop. */
  stopPercent: number[];
  /** Weights of the new quality when a knot of this quality is washed. */
  qualityWeight: [quality: number, weight: number][];
}

export interface HelperRow {
  id: number;
  /** The minimum and maximum quality of knots for which it can be used. */
  useQuality: [least: number, most: number];
  /** 0: never listed, 2: only while the player owns it. */
  showType: number;
  priority: number;
  /** Effect on the washing: minimum quality, guaranteed extra share, minimum number of entries. */
  keeps?: number;
  extra?: number;
  entries?: number;
}

export interface EntryRow {
  id: number;
  buff: number[];
  entryName: number;
  entryDesc: number;
  /** 0: the name is shown without numbers. */
  numShow: number;
  /** 1: appears only in the guaranteed places. */
  must: number;
  weight: number;
}

export interface EchoRow {
  id: number;
  name: number;
  desc: number;
  /** Amount per step, and maximum total amount. */
  trigger: number;
  maxTrigger: number;
}

export interface SkillRow {
  activeLevel: number;
  /** 1: it strengthens heroes' skills. */
  type: number;
  skillId: number[];
  name: number;
  desc: number;
  res: string;
  element: number;
  /** Tier in the double tower, from 1 to 3. */
  sourceTier: number;
}

export interface TaskRow {
  id: number;
  name: number;
  star: number;
  heroNum: number;
  conditions: { type?: number[]; quality?: number; level?: number };
  baseSuccess: number;
  /** In seconds. */
  time: number;
  successRewards: Stack[];
  failRewards: Stack[];
  weight: number;
}

export interface BoardBaseRow {
  /** Number of guaranteed entries, and of others. */
  entryShow: [must: number, others: number];
  initialKnot: [quality: number, add: number];
  /** Board → total level of all previous boards that unlocks it. */
  formationUnlock: Record<number, number>;
  formationName: Record<number, number>;
  /** Interval of automatic washing in ms. */
  autoSpeed: number;
  /** Item that enables automatic washing. */
  openAutoNum: Stack;
  autoQuality: number[];
  taskRefreshCosts: Stack[];
  minTaskSuccess: number;
  dailyTaskNum: number;
  /** A hero's contribution to an errand's success: by quality, and per level. */
  taskQuality?: Record<number, number>;
  taskLevel?: number;
  /** Groups of shapes in the filter, and their names. */
  filterType: Record<number, number[]>;
  filterTypeName: Record<number, number>;
  filterLevel: number[];
  filterLevelInitial: number;
  /** Levels whose shape can be changed. */
  deformLevel: number[];
  /** The levels at which another attribute is added. */
  extraAttrLevel: number[];
  /** Minimum quality for the extra share. */
  extraQuality: number;
  /** Additional material for merging. */
  extraLevelItem: number;
  quickUpgradeLevel: [least: number, most: number];
  /** Links that the player gets when the boards are unlocked. */
  initialLinks: Stack[];
}

export interface BoardTables {
  /** By board, then by node. */
  ValhallaFormationKnotConfig?: Rows<Rows<NodeRow>>;
  ValhallaFormationConnectShapeConfig?: Rows<{ id: number; connect: number[]; dir: number }>;
  ValhallaFormationConnectItemConfig?: Rows<LinkRow>;
  /** By level, then by kind of shape. */
  ValhallaFormationConnectConfig?: Rows<Rows<LinkLevelRow>>;
  ValhallaFormationKnotWashConfig?: Rows<WashRow>;
  ValhallaFormationKnotWashPrivilegeConfig?: Rows<HelperRow>;
  ValhallaFormationKnotEntryConfig?: Rows<EntryRow>;
  ValhallaFormationEntryBuffConfig?: Rows<{ type: Buff; args: number[] }>;
  ValhallaFormationEntryEchoConfig?: Rows<EchoRow>;
  /** By board, then by element. */
  ValhallaFormationConfig?: Rows<Rows<{ type: number; skillGroup: Record<number, number>; introduce: number }>>;
  /** By skill group, then by required board level. */
  ValhallaFormationSkillConfig?: Rows<Rows<SkillRow>>;
  /** Effects of skills on heroes (type 2: additional skill levels of an element) and in the double tower. */
  ValhallaFormationTBBuffConfig?: Rows<{ type: number; args: number[] }>;
  ValhallaFormationDTBuffConfig?: Rows<{ type: number; args: number[] }>;
  ValhallaFormationTaskConfig?: Rows<TaskRow>;
  ValhallaFormationBaseConfig?: BoardBaseRow;
}

/** The id of the boards' system, the item type of links and the id of the start node. */
export const [BOARDS, LINK, START] = [228, 38, 1];
export const NONE = -1;
export const RATE = 10_000;

export const valuesOf = <Row>(table: Record<number | string, Row | undefined> | undefined): Row[] =>
  Object.values(table ?? {}) as Row[];

export const formationOf = (info: Pick<BoardsInfo, 'formation'> | null, id: number): Formation | undefined =>
  info?.formation.find((formation) => formation.id === id);
export const knotOf = (knots: readonly Knot[] | undefined, formation: number, node: number): Knot | undefined =>
  knots?.find(({ mapId, id }) => mapId === formation && id === node);

/** A board as it is when it opens, and the knots of its nodes. */
export function newFormation(tables: BoardTables, id: number): { formation: Formation; knots: Knot[] } {
  const [element = 0] = Object.keys(tables.ValhallaFormationConfig?.[id] ?? {}).map(Number);
  return { formation: { id, nodeMap: {}, element, echoEffect: [] }, knots: newKnots(tables, id) };
}

export function newKnots(tables: BoardTables, mapId: number): Knot[] {
  const [quality, add] = tables.ValhallaFormationBaseConfig?.initialKnot ?? [1, RATE];
  return valuesOf(tables.ValhallaFormationKnotConfig?.[mapId])
    .filter(({ type }) => type === Node.Normal)
    .map(({ id }) => ({ mapId, id, quality, add, extra: false, lock: false, entries: [] }));
}
