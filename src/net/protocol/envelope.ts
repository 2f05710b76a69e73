import { ByteArray } from '../../engine/bytes/ByteArray';
import { bin2json, json2bin } from '../../launcher/json';
import { deflate, inflate } from '../../launcher/zlib';

type Bytes = Uint8Array<ArrayBuffer>;

/** Packs a message to the account server: its id, the length of its fields, and the compressed fields. */
export function packMessage(id: number, fields: object): Bytes {
  const body = json2bin(fields);
  const out = new ByteArray();
  out.writeInt32(id);
  out.writeInt32(body.length);
  out.writeBytes(deflate(body));
  return out.bytes;
}

/** Reads a message. `unzip` receives the stated length of the fields. Throws if the data is damaged. */
export function unpackMessage(
  bytes: Bytes,
  unzip: (packed: Bytes, length: number) => Bytes,
): { id: number; fields: unknown } {
  const body = new ByteArray(bytes);
  const id = body.readInt32();
  const length = body.readInt32();
  return { id, fields: bin2json(unzip(body.readBytes(), length)) };
}

export const packReply = (reply: object): Bytes => deflate(json2bin(reply));

// biome-ignore lint/suspicious/noExplicitAny: each reply has its own fields
export const unpackReply = (bytes: Bytes): any => bin2json(inflate(bytes));
