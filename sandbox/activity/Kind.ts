import type { ActivityRecord } from '../../src/activity/base/BaseActivityData';
import type { ActivityRow } from '../../src/activity/base/tables';
import type { RequestName } from '../../src/net/protocol/messages';
import type { Attributes } from '../../src/ui/values/attributes';
import type { Context } from '../core/Context';
import type { Purchase, Reply } from '../core/Feature';
import type { Stack } from '../items';
import type { Offer } from './offers';
import type { Turn } from './schedule';

/** What the server keeps of a player in one turn of an activity. What the numbers count is up to the kind. */
export interface Progress extends Required<Omit<ActivityRecord, 'id'>> {
  /** When each entry was bought last. */
  boughtAt: Record<number, number>;
  /** The end of which the client knows. */
  toldEnd?: number;
  /** The end after which `over` has run. */
  knownEnd?: number;
}

/** An activity that runs, and how far the player is in it. */
export interface Run {
  context: Context;
  row: ActivityRow;
  turn: Turn;
  progress: Progress;
  /** What the next news of it carry besides, for kinds whose windows show more than a reward. */
  more?: object;
}

/** A kind of activity. Most need only a few of these. */
export interface Kind {
  /** The number that tables and client know. */
  type: number;
  /** When it runs for a player, where that is not for the calendar to say. */
  turn?(context: Context, row: ActivityRow): Turn | undefined;
  /** What a player begins each turn with. */
  start?(run: Run): Partial<Progress>;
  /** What the client is told, where that is not what is kept. */
  record?(run: Run): Partial<ActivityRecord>;
  /**
   * Handlers of the client's requests, by the number of the module. The player gets the items that a handler returns, and is shown
   * them; null means that nothing has changed. `content` is unchecked, for example the text of a message.
   */
  operate?: Record<
    number,
    (run: Run, index: number, param: number, content?: unknown) => readonly Stack[] | undefined | null
  >;
  /** Throws a refusal for what it sells, but not yet. */
  checkOffer?(run: Run, shopId: number): void;
  /** How often a player can buy an entry, where that is not the same for all. */
  limitOf?(run: Run, offer: Offer): number;
  /** What a purchase brings beside what its entry names. */
  extras?(run: Run, shopId: number): readonly Stack[];
  /** After any purchase. True when it meant something here. */
  bought?(run: Run, purchase: Purchase): boolean;
  /** After the player has paid with items. True when it meant something here. */
  taken?(run: Run, items: readonly Stack[]): boolean;
  /** What the player has can still be spent on the day after its end. */
  staysOpen?: true;
  /** What lies in so many boxes besides, while the player can take part. */
  finds?(run: Run, boxes: number): readonly Stack[];
  /** A day is over, and its tasks are about to go. */
  dayOver?(run: Run): void;
  newDay?(run: Run): void;
  /** After any request of the player, as long as he can take part. What was done is read from the reply. True when it counts. */
  answered?(run: Run, name: RequestName, reply: Reply): boolean;
  /** Time is up, while what the player has can still be spent for a day. Comes once in a turn, at the latest just before `ended`. */
  over?(run: Run): void;
  /** The turn is over for a player; he hears of it when he comes next. */
  ended?(run: Run): void;
  /** What it adds to the player's attributes, while he can take part. */
  attributes?(run: Run): Attributes;
  /** The tasks that run now, in a list of the activity's own. Those with an `updateCycle` of 1 begin anew every day. */
  tasks?(run: Run): readonly number[];
}

const kinds = new Map<number, Kind>();

export const kindOf = (type: number): Kind | undefined => kinds.get(type);

export function useKinds(all: Record<string, Kind>): void {
  for (const kind of Object.values(all)) kinds.set(kind.type, kind);
}
