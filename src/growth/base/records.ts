/** What the player owns one by one. The local server keeps such lists too. */
export interface OwnRecord {
  uid: number;
}

export const recordOf = <Data extends OwnRecord>(list: readonly Data[], uid: number): Data | undefined =>
  list.find((record) => record.uid === uid);

/**
 * Takes the place of the record with the same uid, or joins the end. True for one that is new. Whoever holds the record from
 * before still sees how it was.
 */
export function putRecord<Data extends OwnRecord>(list: Data[], record: Data): boolean {
  const at = list.findIndex(({ uid }) => uid === record.uid);
  if (at >= 0) list[at] = record;
  else list.push(record);
  return at < 0;
}

/** Takes these out, and answers them. */
export function dropRecords<Data extends OwnRecord>(list: Data[], uids: Iterable<number>): Data[] {
  const gone = new Set(uids);
  const dropped = list.filter(({ uid }) => gone.has(uid));
  if (dropped.length) list.splice(0, list.length, ...list.filter(({ uid }) => !gone.has(uid)));
  return dropped;
}
