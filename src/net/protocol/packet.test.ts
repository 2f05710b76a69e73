/*
 * Checks the wire format in both directions. Fixed packets in hex are read by `unpack`, so a
 * change made to reader and writer alike still shows up here. Messages packed by `packAll` must
 * then come back equal, and the id lists are searched for duplicates.
 */
import { expect, test } from 'vitest';
import { HttpId, PushId, RequestId } from './messages';
import { type Message, packAll, unpack } from './packet';

const fromHex = (text: string): Uint8Array<ArrayBuffer> =>
  Uint8Array.from(Buffer.from(text.replaceAll(' ', ''), 'hex'));

test('reads packets of the operator’s server', () => {
  // Flags 6 are `NoPayload` and `Error` together: the error wins and its payload is read. Flags 3
  // also contain `NoPayload`, so nothing is unzipped. The first two bytes are ignored, hence
  // `ABCD`.
  const packets: [string, Message][] = [
    [
      'ABCD 0006 00000000 00000000 0002 02 0C73657276657252756E446179 0674696D654D53 1502 00 0603 01 091FD205 0300000194',
      { tag: 6, msgUid: 0, data: { serverRunDay: 3, timeMS: 1735700645123 } },
    ],
    ['0000 0384 00000007 00000006 0002 01 04636F6465 1501 00 0605', { tag: 900, msgUid: 7, err: { code: 5 } }],
    ['0000 0384 00000007 00000002', { tag: 900, msgUid: 7 }],
    ['0000 0384 00000007 00000003', { tag: 900, msgUid: 7 }],
  ];
  for (const [bytes, message] of packets) expect(unpack(fromHex(bytes))).toEqual([message]);
  // Six bytes end inside the uid.
  expect(() => unpack(fromHex('0000 0384 0000'))).toThrow();
  expect(() => unpack(fromHex('0000 0384 00000007 00000001 789C00'))).toThrow();
});

test('messages are read as they were written: single, batched, long, errors, and ids above 16 bits', () => {
  // 900 numbers exceed 512 bytes, so this payload is compressed.
  const long = Array.from({ length: 900 }, (_, i) => i * 7);
  const said: Message[][] = [
    [{ tag: 1202, msgUid: 0, data: { items: [] } }],
    [{ tag: 1200, msgUid: 9, data: long }],
    [{ tag: 1200, msgUid: 9, err: { code: 1 } }],
    [{ tag: 120100, msgUid: 0, data: {} }],
    [
      { tag: 1202, msgUid: 0, data: long },
      { tag: 1200, msgUid: 9, err: { code: 1 } },
    ],
  ];
  for (const messages of said) expect(unpack(packAll(messages))).toEqual(messages);
});

test('no two messages of one direction have the same id', () => {
  // Each list is checked alone.
  for (const numbers of [RequestId, PushId, HttpId].map((list) => Object.values(list)))
    expect(numbers.filter((id, i) => numbers.indexOf(id) !== i)).toEqual([]);
});
