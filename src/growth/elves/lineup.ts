import { Compare, Measure } from '../../core/ids';
import { type ElfTables, PLACES } from './rules';

/** Unlock conditions of a line-up slot; undefined if it does not exist. */
export function placeConditions({ ElfFieldConfig }: ElfTables, place: number) {
  const row = ElfFieldConfig?.[place];
  return (
    row && [
      { type: Measure.Stage, value: row.stageLevel, cond: Compare.AtLeast },
      { type: Measure.ServerDay, value: row.openDay, cond: Compare.AtLeast },
    ]
  );
}

/** Puts an elf into a slot; −1 removes it. The previous elf moves to the other's old slot. */
export function moved(map: Readonly<Record<number, number>>, elf: number, place: number): Record<number, number> {
  const from = PLACES.find((each) => map[each] === elf);
  const next: Record<number, number> = { ...map };
  if (from) delete next[from];
  if (place < 0) return next;
  const other = map[place];
  if (from && other && other !== elf) next[from] = other;
  next[place] = elf;
  return next;
}

export const FIRST_PLAN = 1;
/** The rounds in which the slots act. */
export const roundsOf = ({ ElfBaseConfig }: ElfTables, plan: number): number[] =>
  ElfBaseConfig?.fightPlan[plan] ?? ElfBaseConfig?.fightPlan[FIRST_PLAN] ?? [];
