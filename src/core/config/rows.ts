/**
 * The columns of the tables, as the features that read them declare them. Each does so under its own name, for what it reads; where
 * several read one table, its rows have what all of them have declared.
 */
// biome-ignore lint/suspicious/noEmptyInterface: features add to it
export interface TableColumns {}

/** The records of a table, by their ids. */
export type Rows<Row> = Record<number | string, Row | undefined>;

/** The records of a table in the order of their ids; none while it is missing. */
export const records = <Row>(table: Rows<Row> | undefined): Row[] => Object.values(table ?? {}) as Row[];

// The helpers take each part of a union by itself.
type All<Part> = (Part extends unknown ? (part: Part) => void : never) extends (all: infer Every) => void
  ? Every
  : never;
type NameIn<Part> = Part extends unknown ? keyof Part : never;
type SaidIn<Part, Name> = Part extends unknown ? (Name extends keyof Part ? NonNullable<Part[Name]> : never) : never;
type RowOf<Table> = Table extends Readonly<Record<number, infer Row>> ? NonNullable<Row> : never;
type Joined<Table> = number extends keyof All<Table> ? Rows<Joined<RowOf<Table>>> : All<Table>;

type Declared = TableColumns[keyof TableColumns];

/** All tables, by name. One that nobody has brought is absent. */
export type Tables = { [Name in NameIn<Declared>]?: Joined<SaidIn<Declared, Name>> };

/** A record of a table, with all columns that anybody reads. */
export type RowIn<Name extends keyof Tables> = RowOf<NonNullable<Tables[Name]>>;
