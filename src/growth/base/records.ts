/** Lists of objects with unique ids. Also used by the local server. */
export interface OwnRecord {
  uid: number;
}

export const recordOf = <Data extends OwnRecord>(list: readonly Data[], uid: number): Data | undefined =>
  list.find((record) => record.uid === uid);

/** Replaces the record with the same uid, or adds it. Returns true for a new one. References to the old record stay unchanged. */
export function putRecord<Data extends OwnRecord>(list: Data[], record: Data): boolean {
  const at = list.findIndex(({ uid }) => uid === record.uid);
  if (at >= 0) list[at] = record;
  else list.push(record);
  return at < 0;
}

/** Removes and returns the records. */
export function dropRecords<Data extends OwnRecord>(list: Data[], uids: Iterable<number>): Data[] {
  const gone = new Set(uids);
  const dropped = list.filter(({ uid }) => gone.has(uid));
  if (dropped.length) list.splice(0, list.length, ...list.filter(({ uid }) => !gone.has(uid)));
  return dropped;
}
