import type { AutoConfig } from '../../main/box/automation/autoConfig';
import { canStand, MineAStar, Way } from './paths';
import {
  AUTO,
  BOMB,
  type Cell,
  COLUMNS,
  ENERGY,
  type Grid,
  isOpen,
  type MineEvent,
  NEAR_TOP,
  ROCKET,
  WALK,
} from './rules';
import { EventKind, type MineBase, type MineTables } from './tables';

/** Indexes of the item bar. */
const [USE_ROCKET, USE_ENERGY, USE_BOMB] = [0, 1, 2];
/** Automatic digging does not challenge an opponent again after this number of defeats. */
const MOST_LOST = 3;

type Count = (item: number) => number;
type Settings = Pick<AutoConfig, Extract<keyof AutoConfig, `mine_${string}`>>;
/** Settings for the tools to use when there is too little energy. */
type Tools = Pick<Settings, 'mine_auto_use_item_58' | 'mine_auto_use_item_59'>;

/** State of the shaft, as input for automatic digging. */
export interface Shaft {
  grid: Grid;
  player: Cell;
  meter: number;
  /** The highest meter with known blocks. `levelTop` is that of the whole level. */
  top: number;
  levelTop: number;
  /** The exit of the level is visible. */
  finish: boolean;
}

/** The next action of automatic digging. */
export type Step =
  | { kind: 'dig'; itemId: number; target: Cell; path: Cell[] }
  | { kind: 'leave'; path: Cell[] }
  /** `lacksEnergy`: offer the player to buy energy. */
  | { kind: 'stop'; lacksEnergy?: true };

/** The next block to dig: one beside the free cells above the player, otherwise the first one above. */
export function targetIn({ grid, player, top }: Pick<Shaft, 'grid' | 'player' | 'top'>): Cell | undefined {
  const isBlock = (col: number, meter: number) => (grid[col]?.[meter] ?? 0) > 0;
  let next = player.meter + 1;
  while (next < top && !isBlock(player.col, next)) next++;
  if (next >= top) return undefined;
  const left = Array.from({ length: player.col }, (_, i) => player.col - 1 - i);
  const right = Array.from({ length: COLUMNS - 1 - player.col }, (_, i) => player.col + 1 + i);
  for (const col of [...left, ...right])
    for (const meter of [next - 1, next - 2]) if (isBlock(col, meter)) return { col, meter };
  return { col: player.col, meter: next };
}

/** Selects the tool: energy if there is enough, otherwise as set by the player. */
export function choice(count: Count, settings: Tools, base: MineBase, metersLeft: number): number {
  if (count(ENERGY) >= base.autoPowerCost) return USE_ENERGY;
  if (settings.mine_auto_use_item_59 && count(ROCKET) > 0 && base.rocketheight <= metersLeft) return USE_ROCKET;
  return settings.mine_auto_use_item_58 && count(BOMB) > 0 ? USE_BOMB : USE_ENERGY;
}

const forth = (path: readonly Cell[]): Cell[] => path.map(({ meter, col }) => ({ meter, col })).reverse();

/** The path from the player to the exit, one meter below the top. Empty if there is none. */
export function wayOut({ grid, player }: Pick<Shaft, 'grid' | 'player'>, top: number): Cell[] {
  for (let col = 0; col < COLUMNS; col++) {
    const path = MineAStar.getPath(player, { col, meter: top - 1 }, grid);
    if (path.length) return forth(path);
  }
  return [];
}

/** Without energy: moves up through free cells, or uses a bomb if the way is blocked. */
function bombStep({ grid, player: { col, meter } }: Shaft): Step {
  const path: Cell[] = [];
  for (let at = meter; canStand(grid, { meter: at, col }); at++) path.push({ meter: at, col });
  if (path.length > 2) return { kind: 'dig', itemId: WALK, target: path.at(-1)!, path };
  const first = meter + path.length;
  const at = [first + 2, first + 1, first].find((one) => grid[col][one] !== undefined);
  return at === undefined ? { kind: 'stop' } : { kind: 'dig', itemId: BOMB, target: { meter: at, col }, path: [] };
}

/** The next step of automatic digging. */
export function nextStep(shaft: Shaft, count: Count, settings: Tools, base: MineBase): Step {
  const target = targetIn(shaft);
  if (!target) {
    const isNear = shaft.levelTop <= shaft.meter + NEAR_TOP || shaft.finish;
    const path = isNear ? wayOut(shaft, shaft.levelTop) : [];
    return path.length ? { kind: 'leave', path } : { kind: 'stop' };
  }
  const tool = choice(count, settings, base, shaft.levelTop - shaft.meter);
  if (tool === USE_ROCKET) return { kind: 'dig', itemId: ROCKET, target, path: [] };
  if (tool === USE_BOMB) return bombStep(shaft);
  if (count(ENERGY) < base.autoPowerCost) return { kind: 'stop', lacksEnergy: true };
  const { type, path } = MineAStar.tryOffsetPath(shaft.player, target, shaft.grid);
  return type === Way.Steps || type === Way.Beside
    ? { kind: 'dig', itemId: AUTO, target, path: forth(path) }
    : { kind: 'stop' };
}

const [WITH_ENERGY, WITH_KEY] = [0, 1];
type Grade = 1 | 2 | 3;

/** The first box or fight that the settings allow and the player can pay, with the choice to send to the server. */
export function eventStep(
  events: readonly MineEvent[],
  lost: ReadonlyMap<number, number>,
  rows: MineTables['MineEventConfig'],
  count: Count,
  settings: Settings,
): { uid: number; choice: number } | undefined {
  const pays = (price?: { id: number; count: number }) => !!price && count(price.id) >= price.count;
  for (const { uid, id, useTime } of events) {
    const row = rows[id];
    if (!row || !isOpen(row, useTime)) continue;
    const [energy, key] = [row.energyUse?.[useTime], row.keyUse?.[useTime]];
    const grade = (id % 10) as Grade;
    if (row.type === EventKind.Box && settings.mine_auto_reward_box && settings[`mine_auto_reward_box_${grade}`]) {
      const way = settings[`mine_auto_reward_box_use_${grade}`];
      if (way > 1 && pays(key)) return { uid, choice: WITH_KEY };
      if (way !== 2 && pays(energy)) return { uid, choice: WITH_ENERGY };
    } else if (row.type === EventKind.Battle && settings.mine_auto_battle_event) {
      const isHopeless = (lost.get(uid) ?? 0) >= MOST_LOST;
      if (!isHopeless && useTime < settings.mine_auto_battle_round && pays(energy)) return { uid, choice: WITH_ENERGY };
    }
  }
  return undefined;
}
