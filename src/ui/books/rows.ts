import type { Stack } from '../rows';
import type { NamedTileLook } from '../tiles';

/** Content of a collection book. */
export interface Book<Entry> {
  entries: readonly Entry[];
  /** The group of an entry, such as its quality. Groups are shown from the highest to the lowest. Default: a single group. */
  group?(entry: Entry): number;
  /** Title above a group. */
  title?(group: number): string;
  /** Appearance of an entry, if `cell` has no drawing code of its own. */
  look?(entry: Entry): NamedTileLook;
  /** The one-time reward that the player can claim at this entry. */
  reward?(entry: Entry): Stack | undefined;
  claim?(entry: Entry): void;
  /** If no reward is claimable, the book scrolls to the first entry for which this returns true. */
  startsAt?(entry: Entry): boolean;
  /** Reaction to a tap on an entry without a reward. `group` lets the details switch between all entries of the group. */
  open(entry: Entry, group: readonly Entry[]): void;
  /** Cell class; its data is the entry. */
  cell?: string;
  /** Entries per row, and height of a row in px. */
  columns?: number;
  height?: number;
  /** Distance between entries in px. */
  gap?: number;
}

/** A row of a book. The first row of a group has the title. */
export interface BookRow<Entry> {
  title?: string;
  entries: readonly Entry[];
  /** All entries of the group. */
  group: readonly Entry[];
}

export const COLUMNS = 4;

export function bookRows<Entry>({ entries, group, title, columns = COLUMNS }: Book<Entry>): BookRow<Entry>[] {
  const groups = new Map<number, Entry[]>();
  for (const entry of entries) {
    const key = group?.(entry) ?? 0;
    const members = groups.get(key);
    if (members) members.push(entry);
    else groups.set(key, [entry]);
  }
  return [...groups]
    .sort(([a], [b]) => b - a)
    .flatMap(([key, members]) =>
      Array.from({ length: Math.ceil(members.length / columns) }, (_, i) => ({
        title: i ? undefined : title?.(key),
        entries: members.slice(i * columns, (i + 1) * columns),
        group: members,
      })),
    );
}

/** For red dots: whether a book has a claimable reward. */
export const bookWaits = <Entry>({ entries, reward }: Pick<Book<Entry>, 'entries' | 'reward'>): boolean =>
  !!reward && entries.some((entry) => reward(entry));
