import { ByteArray } from '../../engine/bytes/ByteArray';
import { bin2json, json2bin } from '../../launcher/json';
import { deflate, inflate } from '../../launcher/zlib';

/**
 * Wire format of the game socket, big-endian:
 *
 *   0     2      4       8        12
 *   | 0   | tag  | uid   | flags  | payload: binary JSON …
 *   | u16 | u16  | u32   | u32    |
 *
 * `tag` is the message id; with tag 0 the payload is a list of messages. A reply has the `uid` of its request, a push has 0. For `flags` see
 * `PacketFlag`.
 */

/** A message. `msgUid` is the uid of the answered request, or 0 for a push. */
export interface Message {
  tag: number;
  msgUid: number;
  data?: unknown;
  err?: unknown;
}

export enum PacketFlag {
  Compressed = 1,
  NoPayload = 2,
  Error = 4,
}

const HEADER = 12;
const MOST_TAG = 0xffff;
/** Payloads longer than this number of bytes are compressed. */
const COMPRESS_FROM = 512;

/** Reads a packet. Tag 0 means that it contains a list of messages. Throws if the data is damaged. */
export function unpack(bytes: Uint8Array<ArrayBuffer>, unzip = inflate): Message[] {
  const header = new ByteArray(bytes);
  header.readUint16();
  const tag = header.readUint16();
  const msgUid = header.readUint32();
  const flags = header.readUint32();
  const isError = (flags & PacketFlag.Error) !== 0;
  const message: Message = { tag, msgUid };
  if (isError || !(flags & PacketFlag.NoPayload)) {
    const payload = bytes.subarray(HEADER);
    const value = bin2json(flags & PacketFlag.Compressed ? unzip(payload) : payload);
    if (isError) message.err = value;
    else message.data = value;
  }
  if (tag) return [message];
  return Array.isArray(message.data) ? message.data.filter((part) => typeof part === 'object' && part) : [];
}

/** Packs one message. Without data, it has no payload. */
export function pack(tag: number, msgUid: number, data?: unknown, flags = 0): Uint8Array<ArrayBuffer> {
  const out = new ByteArray();
  const empty = data === undefined;
  let payload = empty ? new Uint8Array() : json2bin(data);
  let bits = flags | (empty ? PacketFlag.NoPayload : 0);
  if (payload.length > COMPRESS_FROM) {
    payload = deflate(payload);
    bits |= PacketFlag.Compressed;
  }
  out.writeUint16(0);
  out.writeUint16(tag);
  out.writeUint32(msgUid);
  out.writeUint32(bits);
  out.writeBytes(payload);
  return out.bytes;
}

/** Packs several messages of the server into one packet. Ids above 65535 are only possible in such a list. */
export function packAll(messages: readonly Message[]): Uint8Array<ArrayBuffer> {
  const [{ tag, msgUid, data, err }] = messages;
  if (messages.length > 1 || tag > MOST_TAG) return pack(0, 0, messages);
  return err === undefined ? pack(tag, msgUid, data) : pack(tag, msgUid, err, PacketFlag.Error);
}
