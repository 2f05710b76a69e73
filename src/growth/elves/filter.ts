import type { ElfTables } from './rules';

/** Filters for elves: race, specialisation, and price in team fights. */
export enum ElfSortSelectType {
  team = 0,
  location = 1,
  fee = 2,
}

/** A row of filter options; 0 means all. The owner of the list stores the selection. */
export interface ElfFilter {
  type: ElfSortSelectType;
  id: number;
}

const { team, location, fee } = ElfSortSelectType;
const HIGHEST = { [team]: 5, [location]: 5, [fee]: 4 };

export const choicesOf = (type: ElfSortSelectType): number[] =>
  Array.from({ length: HIGHEST[type] + 1 }, (_, choice) => choice);

export function passes(tables: ElfTables, filters: readonly ElfFilter[], elf: number): boolean {
  const { races = [], jobs = [] } = tables.ElfConfig?.[elf] ?? {};
  const price = tables.TeamFightHeroConfig?.[elf]?.[1]?.cost ?? 0;
  const traits = { [team]: races, [location]: jobs, [fee]: [price] };
  return filters.every(({ type, id }) => !id || traits[type].includes(id));
}
