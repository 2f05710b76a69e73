/** The shapes of all tables. The feature that reads a table declares its rows here. */
// biome-ignore lint/suspicious/noEmptyInterface: filled by the features
export interface GameGlobalConfigDef {}
