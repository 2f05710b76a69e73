import type { Stack } from '../rows';
import type { NamedTileLook } from '../tiles';

/** What a hand-book is about. */
export interface Book<Entry> {
  entries: readonly Entry[];
  /** The group of an entry, such as its quality; the highest comes first. Without it there is only one. */
  group?(entry: Entry): number;
  /** What stands above a group. */
  title?(group: number): string;
  /** How an entry looks, where `cell` does not draw it in its own way. */
  look?(entry: Entry): NamedTileLook;
  /** What waits for the player there, once. */
  reward?(entry: Entry): Stack | undefined;
  claim?(entry: Entry): void;
  /** Where nothing waits, the book opens at the first entry of which this is true. */
  startsAt?(entry: Entry): boolean;
  /** A tap on any other entry; with all of its group, to leaf through. */
  open(entry: Entry, group: readonly Entry[]): void;
  /** The class of the entries: its data is the entry. */
  cell?: string;
  /** How many stand in a line, and how high that is. */
  columns?: number;
  height?: number;
  /** How far they stand apart. */
  gap?: number;
}

/** A line of a book: the first one of a group has its title. */
export interface BookRow<Entry> {
  title?: string;
  entries: readonly Entry[];
  /** All of the group. */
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

/** For the red dot: whether something waits in a book. */
export const bookWaits = <Entry>({ entries, reward }: Pick<Book<Entry>, 'entries' | 'reward'>): boolean =>
  !!reward && entries.some((entry) => reward(entry));
