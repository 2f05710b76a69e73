import { ByteArray } from '../../engine/bytes/ByteArray';

/**
 * Splits a file into the packed bodies of its tables. Bodies are copies, so the file's memory can be freed. If the file is damaged,
 * `bodies` holds the tables before the damage.
 */
export function splitTables(
  file: ArrayBuffer | Uint8Array<ArrayBuffer>,
  bodies = new Map<string, Uint8Array>(),
): Map<string, Uint8Array> {
  const bytes = new ByteArray(file);
  while (bytes.bytesLeft) {
    const name = bytes.readText(bytes.readInt8());
    bodies.set(name, bytes.readBytes(bytes.readUint32()).slice());
  }
  return bodies;
}

/** Removes members that are null. Packers write null for columns that a row does not have. */
export function withoutNulls<Value>(value: Value): Value {
  if (typeof value !== 'object' || value === null) return value;
  const members = value as Record<string, unknown>;
  for (const name in members) {
    const member = members[name];
    if (member === null && !Array.isArray(value)) delete members[name];
    else if (typeof member === 'object') withoutNulls(member);
  }
  return value;
}
