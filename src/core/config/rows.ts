/**
 * Columns of the configuration tables. Each feature declares the columns that it reads, under its own name; a row's type combines the
 * declarations of all features.
 */
// biome-ignore lint/suspicious/noEmptyInterface: features add to it
export interface TableColumns {}

/** Records of a table by id. */
export type Rows<Row> = Record<number | string, Row | undefined>;

/** Records of a table in the order of their ids; an empty list if the table is missing. */
export const records = <Row>(table: Rows<Row> | undefined): Row[] => Object.values(table ?? {}) as Row[];

// Type helpers that process each member of a union separately.
type All<Part> = (Part extends unknown ? (part: Part) => void : never) extends (all: infer Every) => void
  ? Every
  : never;
type NameIn<Part> = Part extends unknown ? keyof Part : never;
type SaidIn<Part, Name> = Part extends unknown ? (Name extends keyof Part ? NonNullable<Part[Name]> : never) : never;
type RowOf<Table> = Table extends Readonly<Record<number, infer Row>> ? NonNullable<Row> : never;
type Joined<Table> = number extends keyof All<Table> ? Rows<Joined<RowOf<Table>>> : All<Table>;

type Declared = TableColumns[keyof TableColumns];

/** All tables by name. A table that was not loaded is undefined. */
export type Tables = { [Name in NameIn<Declared>]?: Joined<SaidIn<Declared, Name>> };

/** A record of a table with the columns declared by all features. */
export type RowIn<Name extends keyof Tables> = RowOf<NonNullable<Tables[Name]>>;
