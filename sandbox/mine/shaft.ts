import { canStand, isWay, MineAStar } from '../../src/modes/mine/paths';
import {
  AUTO,
  BELOW,
  BOMB,
  bombed,
  bottomOf,
  type Cell,
  COLUMNS,
  ENERGY,
  type Grid,
  gridOf,
  hitsOf,
  isStanding,
  laid,
  type MineBlock,
  type MineEvent,
  type MineLevel,
  ROCKET,
  topOf,
  WALK,
} from '../../src/modes/mine/rules';
import type { EventKind, MinePieceRow, MineTables } from '../../src/modes/mine/tables';
import { Refusal } from '../core/Feature';
import { pick } from '../core/pick';

export interface MineRecord extends MineLevel {
  /** The last `uid` that was used. */
  uid: number;
  /** Height in meters at which the next section is added. */
  next: number;
  /** Ids of the next sections. Negative ids are mirrored. */
  pieces: number[];
}

/** Height in meters at which the player starts, and of the first row with blocks. */
const [START, FIRST] = [5, 7];
const START_COLUMN = 3;
/** Height in meters above the player up to which the shaft is created. */
const AHEAD = 20;
/** Columns that a rocket clears, and the column in which it flies. */
const ROCKET_LANE = [2, 3, 4];
const ROCKET_COLUMN = 3;

type Luck = () => number;

function shuffled(list: readonly number[], random: Luck): number[] {
  const left = [...list];
  return list.map(() => left.splice(Math.floor(random() * left.length), 1)[0]);
}

/** Draws an event of a kind according to the weights. */
function eventOf(tables: MineTables, kind: EventKind, random: Luck): number {
  const rows = Object.values(tables.MineEventConfig).flatMap((row) => (row?.type === kind ? [row] : []));
  return pick(random, rows, ({ weight }) => weight)?.id ?? 0;
}

/** Creates the blocks of a section that starts at a certain height. */
function blocksOf(record: MineRecord, tables: MineTables, piece: MinePieceRow, isMirrored: boolean, random: Luck) {
  return piece.blocks.flatMap((row, up) =>
    row.flatMap((id, at): MineBlock[] => {
      if (!id) return [];
      const width = tables.MineBlockConfig[id]?.shape[0].length ?? 1;
      const kind = piece.events[up]?.[at] ?? 0;
      return [
        {
          uid: ++record.uid,
          id,
          status: 0,
          meter: record.next + up,
          col: isMirrored ? COLUMNS - at - width : at,
          digCount: 0,
          eventId: kind ? eventOf(tables, kind, random) : 0,
        },
      ];
    }),
  );
}

/** Adds sections until the shaft is high enough, and the exit on top of the last one. */
function build(record: MineRecord, tables: MineTables, random: Luck): MineBlock[] {
  const added: MineBlock[] = [];
  while (record.pieces.length && record.next <= record.meter + AHEAD) {
    const id = record.pieces.shift()!;
    const piece = tables.MinePieceConfig[Math.abs(id)];
    if (!piece) continue;
    added.push(...blocksOf(record, tables, piece, id < 0, random));
    record.next += piece.blocks.length;
  }
  if (!record.pieces.length && !record.finish) {
    record.finish = true;
    const { topMeter } = tables.MineLevelConfig[record.levelId]!;
    added.push({ uid: ++record.uid, id: 0, status: 1, meter: topMeter, col: 0, digCount: 0, eventId: 0 });
  }
  record.blocks.push(...added);
  return added;
}

export const newMine = (): MineRecord => ({
  levelId: 0,
  meter: START,
  cycle: 0,
  circleId: 0,
  boxCounter: 0,
  boxRewardCount: 0,
  events: [],
  playerMeter: START,
  playerCol: START_COLUMN,
  blocks: [],
  shopGoods: {},
  finish: false,
  uid: 0,
  next: FIRST,
  pieces: [],
});

/** Starts the next level. After the last one, the first level is repeated with another name. */
export function beginLevel(record: MineRecord, tables: MineTables, random: Luck): void {
  let level = tables.MineLevelConfig[record.levelId + 1];
  if (!level) {
    level = tables.MineLevelConfig[1]!;
    if (record.levelId) record.circleId = ++record.cycle;
  }
  const ids = Object.values(tables.MinePieceConfig).flatMap((piece) => (piece ? [piece.id] : []));
  Object.assign(record, {
    ...newMine(),
    levelId: level.id,
    cycle: record.cycle,
    circleId: record.circleId,
    boxCounter: record.boxCounter,
    boxRewardCount: record.boxRewardCount,
    uid: record.uid,
    pieces: Array.from({ length: level.deep }, () => shuffled(ids, random))
      .flat()
      .map((id) => (random() < 0.5 ? -id : id)),
  });
  build(record, tables, random);
}

/** Moves the player to a certain height of the level, for testing. */
export function lift(record: MineRecord, tables: MineTables, meter: number, random: Luck): void {
  const goal = Math.min(meter, tables.MineLevelConfig[record.levelId]!.topMeter - 1);
  Object.assign(record, { meter: goal, playerMeter: goal });
  build(record, tables, random);
  const isHere = (cell: Cell) => cell.col === record.playerCol && (cell.meter === goal || cell.meter === goal + 1);
  record.blocks = record.blocks.filter(
    (block) => !block.id || !laid(tables.MineBlockConfig[block.id]!.shape, block).some(isHere),
  );
}

export const gridOfRecord = (record: MineRecord, tables: MineTables): Grid =>
  gridOf(tables.MineBlockConfig, record.blocks, bottomOf(record), topOf(tables.MineBlockConfig, record.blocks));

export interface DigRequest extends Cell {
  itemId: number;
  path: Cell[];
}

export interface Dug {
  /** Changed and new blocks. */
  blockMap: MineBlock[];
  events: MineEvent[];
  /** Removed blocks. */
  broken: MineBlock[];
  /** Number of used items. */
  item: number;
  cost: number;
}

/** Returns the last cell of a path. Refuses paths that do not start at the player or lead through blocks. */
function walked(record: MineRecord, grid: Grid, path: readonly Cell[]): Cell {
  const start = { meter: record.playerMeter, col: record.playerCol };
  if (!path.length || !isWay(grid, start, path)) throw new Refusal('无法到达该位置');
  return path.at(-1)!;
}

/** Hits a block, once or until it breaks. Returns the number of hits. */
function hit(tables: MineTables, block: MineBlock, isToTheEnd: boolean): number {
  const hits = hitsOf(tables.MineBlockConfig[block.id]!);
  const count = isToTheEnd ? hits - block.digCount : 1;
  block.digCount += count;
  if (block.digCount >= hits) block.status = 1;
  return count;
}

/** Returns the height in meters that the player reaches with a rocket. */
const rocketGoal = ({ meter, levelId }: MineRecord, { MineBaseConfig, MineLevelConfig }: MineTables): number =>
  Math.min(meter + MineBaseConfig.rocketheight, MineLevelConfig[levelId]!.topMeter - 1);

/** Digs once and returns the changes. The caller must charge the cost. If the request is refused, nothing changes. */
export function dig(record: MineRecord, tables: MineTables, request: DigRequest, random: Luck): Dug {
  const { itemId, meter, col } = request;
  const grid = gridOfRecord(record, tables);
  const byUid = new Map(record.blocks.map((block) => [block.uid, block]));
  const changed = new Set<MineBlock>();
  const breakAll = (uids: Iterable<number>): void => {
    for (const uid of uids) {
      const block = byUid.get(uid)!;
      hit(tables, block, true);
      changed.add(block);
    }
  };
  let [item, cost] = [itemId, itemId === WALK ? 0 : 1];
  let place: Cell = { meter: record.playerMeter, col: record.playerCol };
  if (itemId === BOMB) {
    const uids = bombed(grid, tables.MineBaseConfig, request);
    if (!uids.length || Math.abs(meter - record.meter) > AHEAD) throw new Refusal('这里没有可以炸开的石块');
    breakAll(uids);
  } else if (itemId === ROCKET) {
    const goal = rocketGoal(record, tables);
    if (goal <= record.meter) throw new Refusal('已经到顶了');
    place = { meter: goal, col: ROCKET_COLUMN };
    const isInLane = ({ meter: at, col: lane, value }: Cell & { value: number }) =>
      value !== 0 && ROCKET_LANE.includes(lane) && at >= record.playerMeter && at <= goal + 1;
    const inWay = record.blocks.filter(
      (block) => isStanding(block) && laid(tables.MineBlockConfig[block.id]!.shape, block).some(isInLane),
    );
    breakAll(inWay.map(({ uid }) => uid));
  } else {
    place = walked(record, grid, request.path);
    const uid = grid[col]?.[meter] ?? 0;
    if (itemId === ENERGY || itemId === AUTO) {
      const isNear =
        uid > 0 && MineAStar.placesFor(uid, grid).some((one) => one.col === place.col && one.meter === place.meter);
      if (!isNear) throw new Refusal('够不着这块石头');
      const block = byUid.get(uid)!;
      cost = hit(tables, block, itemId === AUTO);
      changed.add(block);
      item = ENERGY;
    } else if (itemId !== WALK) throw new Refusal('参数错误');
  }
  record.playerMeter = place.meter;
  record.playerCol = place.col;
  record.meter = Math.max(record.meter, place.meter);
  const added = build(record, tables, random);
  const broken = [...changed].filter((block) => !isStanding(block));
  const events = broken.flatMap(({ uid, eventId }) => (eventId ? [{ uid, id: eventId, useTime: 0 }] : []));
  record.events.push(...events);
  const blockMap = [...changed, ...added].map((block) => ({ ...block }));
  record.blocks = record.blocks.filter(
    (block) => (isStanding(block) || !block.id) && block.meter > Math.min(record.meter, record.playerMeter) - BELOW - 4,
  );
  return { blockMap, events, broken, item, cost };
}

/** Whether a path leads from the player to the exit. */
export function leaves(record: MineRecord, tables: MineTables, path: readonly Cell[]): boolean {
  const grid = gridOfRecord(record, tables);
  const end = walked(record, grid, path);
  return record.finish && canStand(grid, end) && end.meter === tables.MineLevelConfig[record.levelId]!.topMeter - 1;
}
