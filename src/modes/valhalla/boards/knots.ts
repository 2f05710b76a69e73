import type { Attributes } from '../../../ui/values/attributes';
import { awakeNodes } from './graph';
import {
  type BoardsInfo,
  type BoardTables,
  Buff,
  Echo,
  type Formation,
  formationOf,
  type Knot,
  RATE,
  Share,
} from './rules';

/** Effects of a knot on a board with a certain element. */
export interface KnotEffects {
  /** Attribute or `Share` → rate of the link's value, in 1/10000. */
  shares: Attributes;
  /** Effects of each single entry. */
  entries: Attributes[];
  /** Echo → the amount that this entry adds to it. */
  echoes: Record<number, number>;
}

export const washRow = (tables: BoardTables, quality: number) => tables.ValhallaFormationKnotWashConfig?.[quality];

/** The share of the link's attributes, without bonuses. */
export const ownShare = (tables: BoardTables, { quality, add, extra }: Knot): number =>
  add + (extra ? (washRow(tables, quality)?.extraRate ?? 0) : 0);

export function effectsOf(tables: BoardTables, knot: Knot, element: number): KnotEffects {
  const effects: KnotEffects = { shares: {}, entries: [], echoes: {} };
  if (!washRow(tables, knot.quality)) return effects;
  effects.shares[Share.All] = ownShare(tables, knot);
  for (const { id, param } of knot.entries) {
    const entry = tables.ValhallaFormationKnotEntryConfig?.[id];
    if (!entry) continue;
    const own: Attributes = {};
    let strength = 1;
    const raise = (key: number, by: number): void => {
      own[key] = Math.floor(by * strength);
      effects.shares[key] = (effects.shares[key] ?? 0) + own[key];
    };
    for (const buff of entry.buff) {
      const { type, args = [] } = tables.ValhallaFormationEntryBuffConfig?.[buff] ?? {};
      const [what, much] = args;
      if (type === Buff.Fixed) raise(what, much);
      else if (type === Buff.Drawn && param[buff]) raise(what, param[buff][0]);
      else if (type === Buff.Echo) effects.echoes[what] = (effects.echoes[what] ?? 0) + much;
      else if (type === Buff.Element && what === element) strength += much / RATE;
    }
    effects.entries.push(own);
  }
  return effects;
}

// ---- echoes: sums of the entries on active nodes

export function echoesOf(
  tables: BoardTables,
  info: Pick<BoardsInfo, 'knot'>,
  board: Formation,
  awake: readonly number[] = awakeNodes(tables, board),
): Record<number, number> {
  const echoes: Record<number, number> = {};
  for (const knot of info.knot) {
    if (knot.mapId !== board.id || !knot.entries.length || !awake.includes(knot.id)) continue;
    for (const [id, much] of Object.entries(effectsOf(tables, knot, board.element).echoes))
      echoes[Number(id)] = (echoes[Number(id)] ?? 0) + much;
  }
  return echoes;
}

/** Number of steps that an echo reaches with an amount. */
export function stepsOf(tables: BoardTables, echo: number, amount: number): number {
  const row = tables.ValhallaFormationEntryEchoConfig?.[echo];
  return row ? Math.floor(Math.min(amount, row.maxTrigger) / row.trigger) : 0;
}

const stepsOn = (
  tables: BoardTables,
  info: Pick<BoardsInfo, 'knot'>,
  board: Formation,
  echo: Echo,
  awake?: readonly number[],
): number => stepsOf(tables, echo, echoesOf(tables, info, board, awake)[echo] ?? 0);

/** Whether the board gives a free washing per day. */
export const hasFreeWash = (tables: BoardTables, echoes: Readonly<Record<number, number>>): boolean =>
  stepsOf(tables, Echo.FreeWash, echoes[Echo.FreeWash] ?? 0) > 0;

export function isNextWashFree(tables: BoardTables, info: BoardsInfo, formation: number): boolean {
  const board = formationOf(info, formation);
  return !!board && !board.echoEffect[Echo.FreeWash] && hasFreeWash(tables, echoesOf(tables, info, board));
}

/** Reduction of the board level required for skills; 0 or negative. */
export const skillReduce = (
  tables: BoardTables,
  info: Pick<BoardsInfo, 'knot'>,
  board: Formation,
  awake?: readonly number[],
): number => 0 - stepsOn(tables, info, board, Echo.SkillLevel, awake);

/** Number of additional errands per day. */
export const moreTasks = (tables: BoardTables, info: BoardsInfo): number =>
  info.formation.reduce((sum, board) => sum + stepsOn(tables, info, board, Echo.Task), 0);

// ---- possible values of a quality

export function shareRange(tables: BoardTables, quality: number): number[] {
  const weights = washRow(tables, quality)?.hitWeight;
  return weights?.length ? [weights[0][0], weights[weights.length - 1][0]] : [];
}

export const mostEntries = (tables: BoardTables, quality: number): number =>
  Math.max(0, ...(washRow(tables, quality)?.attachP ?? []).filter(({ weight }) => weight > 0).map(({ id }) => id));

export const helps = (tables: BoardTables, item: number, { quality }: Pick<Knot, 'quality'>): boolean => {
  const [least, most] = tables.ValhallaFormationKnotWashPrivilegeConfig?.[item]?.useQuality ?? [];
  return least !== undefined && quality >= least && quality <= (most ?? least);
};
