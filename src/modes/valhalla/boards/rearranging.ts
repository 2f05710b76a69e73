import { type AttributeRule, type Attributes, powerOfAttributes } from '../../../ui/values/attributes';
import { DIRECTIONS, opposite } from './cells';
import { nodesOf } from './graph';
import { effectsOf } from './knots';
import { levelRow, linkRow, placedLinks, punished, sidesOf } from './links';
import {
  type BoardsInfo,
  type BoardTables,
  type Formation,
  knotOf,
  Node,
  type NodeRow,
  RATE,
  Share,
  START,
  valuesOf,
} from './rules';
import { helpOfSkill } from './strength';

export type PlacingTables = BoardTables & { AttrConfig?: Record<number | string, AttributeRule | undefined> };

const NOTHING = -1;
const ALL_SIDES = 63;
/** Minimum improvement factor for a rearrangement. */
const WORTH_IT = 1.03;
/** Power value of a skill that strengthens heroes. */
const FOR_HEROES = 2000;
/** Maximum number of evaluated boards, so that the search takes less than a frame. */
const MOST_LOOKS = 5000;
const SHUFFLED = 5;

/** Random numbers with a fixed seed, so that a repeated search gives the same result. */
function luck(): () => number {
  let seed = 1;
  return () => {
    seed = (seed * 16_807) % 2_147_483_647;
    return seed / 2_147_483_647;
  };
}

interface Kind {
  id: number;
  count: number;
  shape: number;
  /** Connected sides as a bit mask. */
  sides: number;
  /** Level and value by the board's level reduction. */
  levels: number[];
  worth: number[];
}

/** A board as plain numbers, for comparing thousands of arrangements quickly. Nodes and kinds of links are represented by indices. */
class Draft {
  private readonly rows: NodeRow[];
  /** Six neighbours per node. */
  private readonly beside: Int16Array;
  /** Nodes for links, and the rates of their knots. */
  private readonly normal: number[];
  private readonly share: number[];
  /** For each skill node: the required level and the value of each step. */
  private readonly skills: { from: number; worth: number }[][];
  /** Sorted by strength, best first. */
  private readonly kinds: Kind[];
  /** Indices of `kinds` by shape. */
  private readonly shapes: number[][];
  /** Current level reduction. The player may have accepted it on purpose. */
  private readonly punish: number;
  /** Node → kind, and number of free links of each kind. */
  private placed: Int16Array;
  private free: Int16Array;
  private looks = 0;
  private readonly seen: Int32Array;
  private readonly queue: Int16Array;

  constructor(tables: PlacingTables, info: BoardsInfo, board: Formation) {
    const power = (attributes: Attributes): number => powerOfAttributes(attributes, tables.AttrConfig);
    this.rows = valuesOf(nodesOf(tables, board.id)).sort((a, b) => Number(b.id === START) - Number(a.id === START));
    const at = new Map(this.rows.map(({ id }, i) => [id, i]));
    this.beside = Int16Array.from(
      this.rows.flatMap(({ shapeC }) => DIRECTIONS.map((side) => at.get(shapeC[side]?.[0] ?? 0) ?? NOTHING)),
    );
    this.normal = this.rows.flatMap(({ type }, i) => (type === Node.Normal ? [i] : []));
    this.share = this.rows.map(({ id }) => {
      const knot = knotOf(info.knot, board.id, id);
      return knot ? (effectsOf(tables, knot, board.element).shares[Share.All] ?? 0) / RATE : 0;
    });
    const groups = tables.ValhallaFormationConfig?.[board.id]?.[board.element]?.skillGroup ?? {};
    this.skills = this.rows.map(({ id }) =>
      valuesOf(tables.ValhallaFormationSkillConfig?.[groups[id]]).map((row) => {
        const { attributes, heroes } = helpOfSkill(tables, row);
        const levels = Object.values(heroes).reduce((sum, more) => sum + more, 0);
        return { from: row.activeLevel, worth: power(attributes) + FOR_HEROES * levels };
      }),
    );
    const most = this.rows.reduce((sum, { punishLevel = 0 }) => sum - punishLevel, 0);
    this.kinds = info.connect
      .flatMap(({ id, count }): Kind[] => {
        const row = linkRow(tables, id);
        if (!row) return [];
        const levels = Array.from({ length: most + 1 }, (_, less) => punished(row.level, -less));
        const worth = levels.map((level) => {
          const { baseAttrs, extraAttrs } = levelRow(tables, level, row.shape) ?? {};
          // If attributes have no value, compare the levels.
          return level / RATE + power({ ...extraAttrs, ...baseAttrs });
        });
        const sides = sidesOf(tables, row.shape).reduce((bits, side) => bits | (1 << side), 0);
        return [{ id, count, shape: row.shape, sides, levels, worth }];
      })
      .sort((a, b) => b.worth[0] - a.worth[0]);
    this.shapes = [...new Set(this.kinds.map(({ shape }) => shape))].map((shape) =>
      this.kinds.flatMap((kind, i) => (kind.shape === shape ? i : [])),
    );
    const kindOf = new Map(this.kinds.map(({ id }, i) => [id, i]));
    this.placed = Int16Array.from(this.rows, ({ id }) => kindOf.get(board.nodeMap[id]) ?? NOTHING);
    const used = placedLinks({ formation: [...info.formation.filter(({ id }) => id !== board.id), board] });
    this.free = Int16Array.from(this.kinds, ({ id, count }) => count - (used.get(id) ?? 0));
    this.seen = new Int32Array(this.rows.length);
    this.queue = new Int16Array(this.rows.length);
    this.punish = most;
    this.punish = this.look().punish;
  }

  /** Total value of the current board. Additional penalty nodes must stay inactive. */
  get worth(): number {
    const { worth, punish } = this.look();
    return punish > this.punish ? 0 : worth;
  }

  private look(): { worth: number; punish: number } {
    const { rows, beside, placed, kinds, seen, queue } = this;
    const look = ++this.looks;
    let [count, punish] = [1, 0];
    queue[0] = 0;
    seen[0] = look;
    for (let i = 0; i < count; i++) {
      const node = queue[i];
      const { type, punishLevel = 0 } = rows[node];
      if (type === Node.Punish) punish -= punishLevel;
      const open = type === Node.Normal ? kinds[placed[node]].sides : ALL_SIDES;
      for (const side of DIRECTIONS) {
        const next = beside[6 * node + side];
        if (next === NOTHING || seen[next] === look || !(open & (1 << side))) continue;
        if (rows[next].type === Node.Normal) {
          const kind = placed[next];
          if (kind === NOTHING || !(kinds[kind].sides & (1 << opposite(side)))) continue;
        }
        seen[next] = look;
        queue[count++] = next;
      }
    }
    return { worth: this.sum(count, punish), punish };
  }

  /** Calculates the value of the first `count` nodes in the queue. */
  private sum(count: number, punish: number): number {
    const { placed, kinds, queue, share, skills } = this;
    let [worth, level] = [0, 0];
    for (let i = 0; i < count; i++) {
      const kind = kinds[placed[queue[i]]];
      if (!kind) continue;
      worth += kind.worth[punish] * share[queue[i]];
      level += kind.levels[punish];
    }
    for (let i = 0; i < count; i++) {
      let reached = 0;
      for (const step of skills[queue[i]]) if (level >= step.from) reached = step.worth;
      worth += reached;
    }
    return worth;
  }

  /** The best free link of each shape. */
  private get best(): number[] {
    const { free } = this;
    return this.shapes.map((kinds) => kinds.find((kind) => free[kind] > 0) ?? NOTHING).filter((kind) => kind >= 0);
  }

  private put(node: number, kind: number): void {
    const before = this.placed[node];
    if (before !== NOTHING) this.free[before]++;
    if (kind !== NOTHING) this.free[kind]--;
    this.placed[node] = kind;
  }

  private swap(a: number, b: number): void {
    [this.placed[a], this.placed[b]] = [this.placed[b], this.placed[a]];
  }

  /** Improves the board by changing one or two nodes at a time, as long as possible. */
  private improve(): number {
    let worth = this.worth;
    const helps = (undo: () => void): boolean => {
      const next = this.worth;
      if (next > worth * (1 + 1 / RATE)) {
        worth = next;
        return true;
      }
      undo();
      return false;
    };
    let goesOn = true;
    while (goesOn) {
      goesOn = false;
      for (const node of this.normal) {
        for (const kind of this.best) {
          const before = this.placed[node];
          this.put(node, kind);
          goesOn = helps(() => this.put(node, before)) || goesOn;
        }
        for (const other of this.normal) {
          if (other <= node || this.placed[other] === this.placed[node]) continue;
          this.swap(node, other);
          goesOn = helps(() => this.swap(node, other)) || goesOn;
        }
      }
    }
    return worth;
  }

  /** When no single change helps, exchanges some random links and improves again. */
  search(): number {
    const random = luck();
    const any = (): number => this.normal[Math.floor(random() * this.normal.length)];
    let worth = this.improve();
    while (this.looks < MOST_LOOKS) {
      const before = { placed: this.placed.slice(), free: this.free.slice() };
      const { best } = this;
      for (let i = 0; i < SHUFFLED; i++) {
        const kind = best[Math.floor(random() * best.length)];
        if (kind !== undefined && this.free[kind] > 0 && random() < 0.5) this.put(any(), kind);
        else this.swap(any(), any());
      }
      const next = this.improve();
      if (next > worth) worth = next;
      else Object.assign(this, before);
    }
    return worth;
  }

  get nodeMap(): Formation['nodeMap'] {
    return Object.fromEntries(
      this.normal.flatMap((node) =>
        this.placed[node] === NOTHING ? [] : [[this.rows[node].id, this.kinds[this.placed[node]].id]],
      ),
    );
  }
}

/** Rearranges placed and free links so that more nodes are connected. Returns the old board if the gain is small. */
export function rearranged(tables: PlacingTables, info: BoardsInfo, board: Formation): Formation['nodeMap'] {
  const draft = new Draft(tables, info, board);
  const before = draft.worth;
  return draft.search() > before * WORTH_IT ? draft.nodeMap : board.nodeMap;
}
