import type { ActivityRecord } from '../../src/activity/base/BaseActivityData';
import type { ActivityRow } from '../../src/activity/base/tables';
import type { RequestName } from '../../src/net/protocol/messages';
import type { Attributes } from '../../src/ui/values/attributes';
import type { Context } from '../core/Context';
import type { Purchase, Reply } from '../core/Feature';
import type { Stack } from '../items/counts';
import type { Offer } from './offers';
import type { Turn } from './schedule';

/** A player's progress in one run of an activity. Each kind of activity defines the meaning of the numbers. */
export interface Progress extends Required<Omit<ActivityRecord, 'id'>> {
  /** Entry → time of its last purchase. */
  boughtAt: Record<number, number>;
  /** The day on which the player joined the run. */
  firstDay?: number;
  /** The end time that the client knows. */
  toldEnd?: number;
  /** The end time for which `over` was called. */
  knownEnd?: number;
  /** Whether the reward for the player's rank was sent. */
  isPlaced?: boolean;
}

/** A running activity with the player's progress. */
export interface Run {
  context: Context;
  row: ActivityRow;
  turn: Turn;
  progress: Progress;
  /** Extra data for the next progress message, for windows that show more than a reward. */
  more?: object;
}

/** A kind of activity. Most kinds need only a few of these members. */
export interface Kind {
  /** The type number used in tables and by the client. */
  type: number;
  /** Start and end for a player, if they do not follow the calendar. */
  turn?(context: Context, row: ActivityRow): Turn | undefined;
  /** Initial progress of each run. */
  start?(run: Run): Partial<Progress>;
  /** Data for the client, if it differs from the stored progress. */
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
  /** Purchase limit of an entry, if it differs between players. */
  limitOf?(run: Run, offer: Offer): number;
  /** Additional goods of a purchase. */
  extras?(run: Run, shopId: number): readonly Stack[];
  /** Called after every purchase. Return true if it affected this activity. */
  bought?(run: Run, purchase: Purchase): boolean;
  /** Called after the player spent items. Return true if it affected this activity. */
  taken?(run: Run, items: readonly Stack[]): boolean;
  /** The player can still spend what he has on the day after the end. */
  staysOpen?: true;
  /** Additional finds in opened treasure boxes while the activity is open to the player. */
  finds?(run: Run, boxes: number): readonly Stack[];
  /** Called at the end of a day, before its tasks are removed. */
  dayOver?(run: Run): void;
  /** Called on each further day. */
  newDay?(run: Run): void;
  /** Called at every login, before the client receives the progress. */
  entered?(run: Run): void;
  /**
   * Called after every successful request of the player while the activity is open to him. Reads from the reply what he did. Return true if
   * it counted.
   */
  answered?(run: Run, name: RequestName, reply: Reply): boolean;
  /**
   * Time is up, while what the player has can still be spent for a day. Comes at the latest just before `ended`, and again if the activity
   * is extended after its end. So mark as claimed what you send.
   */
  over?(run: Run): void;
  /** Called when a run has ended for a player. If he is offline, this happens at his next login. */
  ended?(run: Run): void;
  /** Bonus to the player's attributes while the activity is open to him. */
  attributes?(run: Run): Attributes;
  /** Ids of the current tasks, in the activity's own task list. Those with an `updateCycle` of 1 reset every day. */
  tasks?(run: Run): readonly number[];
}

const kinds = new Map<number, Kind>();

export const kindOf = (type: number): Kind | undefined => kinds.get(type);

export function useKinds(all: Record<string, Kind>): void {
  for (const kind of Object.values(all)) kinds.set(kind.type, kind);
}
