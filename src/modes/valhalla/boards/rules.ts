import type { Stack } from '../../../ui/rows';
import type { Attributes } from '../../../ui/values/attributes';

// Boards of nodes in whose shade the heroes' strength flows. Links are placed on them; what the links join is awake.

/** One board that the player has. Board k is the k-th that he got. */
export interface Formation {
  id: number;
  /** Node → the link that lies on it. */
  nodeMap: Record<number, number>;
  /** Decides which skills its skill nodes carry. */
  element: number;
  /** By echo: what of it was used today. */
  echoEffect: number[];
}

/** What a washing has brought besides the plain share: its number in the table, and the values that were drawn for it. */
export interface KnotEntry {
  id: number;
  /** Buff → its drawn value, first in a list. */
  param: Record<number, number[]>;
}

/** How much of its link a node lets through. */
export interface Knot {
  /** The board. */
  mapId: number;
  /** The node. */
  id: number;
  quality: number;
  /** In ten-thousandths of what the link gives. */
  add: number;
  /** Whether the extra share of its quality comes on top. */
  extra: boolean;
  /** It is not washed while this holds. */
  lock: boolean;
  entries: KnotEntry[];
}

/** An errand that heroes are sent on. */
export interface Task {
  pos: number;
  id: number;
  /** Kinds of heroes; nobody has been sent yet while it is empty. */
  members: number[];
  /** In ms; 0 before it begins. */
  finishTime: number;
  /** Known when it is claimed. */
  success: boolean;
  claimed: boolean;
}

export interface BoardsInfo {
  formation: Formation[];
  knot: Knot[];
  /** Results of a washing that wait for a decision, one a board at most. */
  knotWash: Knot[];
  /** Links that the player has, with those that are placed. */
  connect: Stack[];
  tasks: Task[];
}

export enum Node {
  Start = 1,
  Skill = 2,
  Normal = 3,
  Punish = 4,
  /** Joins nodes that are no neighbours. */
  Path = 99,
}

export interface NodeRow {
  id: number;
  mapId: number;
  type: Node;
  x: number;
  y: number;
  /** Direction → the node next to it there. */
  shapeC: Record<number, number[] | undefined>;
  /** Direction → the nodes that it leads to, at the far ends of path nodes too. */
  shapeS: Record<number, number[] | undefined>;
  insertOrder?: number;
  /** Added to the level of every link on the board while the node is awake. */
  punishLevel?: number;
}

/** What an entry does. */
export enum Buff {
  /** Raises something by a fixed share: what, how much. */
  Fixed = 1,
  /** The same with a drawn share: what, the least, the most. */
  Drawn = 2,
  /** Counts for an echo: which, how much. */
  Echo = 3,
  /** Strengthens what follows it when the board has its element: which, by how much. */
  Element = 4,
}

/** What a share of a knot raises. Any other key is one attribute alone. */
export enum Share {
  All = -1,
  Base = -2,
  Extra = -3,
}

/** Echoes that do more than be counted. */
export enum Echo {
  /** Once a day a washing of the board is free. */
  FreeWash = 2,
  /** Another errand each day. */
  Task = 3,
  /** Skills of the board need less. */
  SkillLevel = 4,
}

type Rows<Row> = Record<number | string, Row | undefined>;

export interface LinkRow {
  id: number;
  shape: number;
  level: number;
  /** What several of it become; 0 at the top. */
  nextlevelId: number;
}

export interface LinkLevelRow {
  level: number;
  baseAttrs: Attributes;
  extraAttrs: Attributes;
  /** The order of the extra attributes. */
  extraAttrsC: number[];
  /** So many copies become one of the next level, */
  costs: number;
  /** and so much of the extra material goes into it. */
  extraCosts: number;
  /** For another shape, and for the wished one. */
  exchangeOnce: Stack[];
  exchangeSpecify: Stack[];
}

export interface WashRow {
  quality: number;
  /** In ten-thousandths, like all shares and chances here. */
  extraRate: number;
  /** Chance that the extra share comes. */
  extraP: number;
  /** Share → weight, the lowest first. */
  hitWeight: [value: number, weight: number][];
  /** So many entries → weight. */
  attachP: { id: number; weight: number }[];
  washCosts: Stack[];
  /** Shares that washing by itself can stop at. */
  stopPercent: number[];
  /** What a knot of this quality becomes. */
  qualityWeight: [quality: number, weight: number][];
}

export interface HelperRow {
  id: number;
  /** The lowest and highest quality of a knot that it helps. */
  useQuality: [least: number, most: number];
  /** 0: never in the list, 2: only while the player has some. */
  showType: number;
  priority: number;
  /** What it does to the washing: the lowest quality that comes, an extra share for sure, so many entries at least. */
  keeps?: number;
  extra?: number;
  entries?: number;
}

export interface EntryRow {
  id: number;
  buff: number[];
  entryName: number;
  entryDesc: number;
  /** 0: its name comes without numbers. */
  numShow: number;
  /** 1: it comes in the first places, which are never empty of the others' kind. */
  must: number;
  weight: number;
}

export interface EchoRow {
  id: number;
  name: number;
  desc: number;
  /** So much makes a step, up to so much altogether. */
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
  /** Its place in the double tower, from 1 to 3. */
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
  /** So many entries of the first kind, and of the others. */
  entryShow: [must: number, others: number];
  initialKnot: [quality: number, add: number];
  /** Board → the level of all boards before it that opens it. */
  formationUnlock: Record<number, number>;
  formationName: Record<number, number>;
  /** Between two washings, in ms. */
  autoSpeed: number;
  /** Who has this can let the washing go on by itself. */
  openAutoNum: Stack;
  autoQuality: number[];
  taskRefreshCosts: Stack[];
  minTaskSuccess: number;
  dailyTaskNum: number;
  /** What a hero adds to the chance of an errand: by quality, and for each level. */
  taskQuality: Record<number, number>;
  taskLevel: number;
  /** Shapes that are filtered together, and what they are called. */
  filterType: Record<number, number[]>;
  filterTypeName: Record<number, number>;
  filterLevel: number[];
  filterLevelInitial: number;
  /** Levels whose shape can be changed. */
  deformLevel: number[];
  /** Levels at which another attribute joins. */
  extraAttrLevel: number[];
  /** From this quality on a knot can have the extra share. */
  extraQuality: number;
  /** The material that composing takes besides. */
  extraLevelItem: number;
  quickUpgradeLevel: [least: number, most: number];
  /** What lies ready when the boards open. */
  initialLinks: Stack[];
}

export interface BoardTables {
  /** By board and node. */
  ValhallaFormationKnotConfig?: Rows<Rows<NodeRow>>;
  ValhallaFormationConnectShapeConfig?: Rows<{ id: number; connect: number[]; dir: number }>;
  ValhallaFormationConnectItemConfig?: Rows<LinkRow>;
  /** By level, and by the kind of the shape. */
  ValhallaFormationConnectConfig?: Rows<Rows<LinkLevelRow>>;
  ValhallaFormationKnotWashConfig?: Rows<WashRow>;
  ValhallaFormationKnotWashPrivilegeConfig?: Rows<HelperRow>;
  ValhallaFormationKnotEntryConfig?: Rows<EntryRow>;
  ValhallaFormationEntryBuffConfig?: Rows<{ type: Buff; args: number[] }>;
  ValhallaFormationEntryEchoConfig?: Rows<EchoRow>;
  /** By board and element. */
  ValhallaFormationConfig?: Rows<Rows<{ type: number; skillGroup: Record<number, number>; introduce: number }>>;
  /** By group, and by the level of the board that it takes. */
  ValhallaFormationSkillConfig?: Rows<Rows<SkillRow>>;
  /** What skills do for heroes (2: so many levels more for an element), and in the double tower. */
  ValhallaFormationTBBuffConfig?: Rows<{ type: number; args: number[] }>;
  ValhallaFormationDTBuffConfig?: Rows<{ type: number; args: number[] }>;
  ValhallaFormationTaskConfig?: Rows<TaskRow>;
  ValhallaFormationBaseConfig?: BoardBaseRow;
}

/** The system that the boards are, the kind of item that links are, and the node where all begins. */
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
