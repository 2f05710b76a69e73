/** A number, a text, true or false, a form by its index, or anything else. */
export type Kind = 'n' | 's' | 'b' | number | null;

/** A list, a map, or a record with its members. The kind of an optional member is in a list. */
export type Form = { l: Kind } | { m: Kind } | { o: Record<string, Kind | [Kind]> };

/** The forms of all messages by id, and of all tables by name. `tools/forms` takes them from the types of the game. */
export interface Forms {
  types: Form[];
  replies: Record<number, Kind>;
  /** Ids of the requests whose replies have a `result`. */
  coded: number[];
  pushes: Record<number, Kind>;
  /** Ids of the pushes that have a meaning without content. */
  blank: number[];
  tables: Record<string, Kind>;
}
