import type { ByteArray } from '../../engine/bytes/ByteArray';

const decoder = new TextDecoder('utf-8', { ignoreBOM: true, fatal: true });

/** Reads texts that are each preceded by their length in bytes. */
export function readTexts(bytes: ByteArray, count: number): string[] {
  const texts: string[] = [];
  while (texts.length < count) {
    readShortTexts(bytes, count - texts.length, texts);
    if (texts.length < count) texts.push(bytes.readSizedText());
  }
  return texts;
}

/**
 * Calling the decoder takes longer than decoding a short text. So all texts up to the next long one are decoded together, including the
 * length bytes between them, which are valid characters below 128.
 */
function readShortTexts(bytes: ByteArray, most: number, texts: string[]): void {
  const start = bytes.position;
  const data = bytes.bytes.subarray(start);
  let end = 0;
  let count = 0;
  for (; count < most && data[end] < 128; count++) end += data[end] + 1;
  bytes.position = start + end;

  const letters = decode(data.subarray(0, end));
  if (letters === undefined) {
    bytes.position = start;
    for (; count > 0; count--) texts.push(bytes.readSizedText());
    return;
  }
  const plain = letters.length === end;
  for (let at = 0, from = 1; at < end; ) {
    const next = at + data[at] + 1;
    const to = from + (plain ? data[at] : lettersIn(data, at + 1, next));
    texts.push(letters.slice(from, to));
    at = next;
    from = to + 1;
  }
}

function decode(utf8: Uint8Array): string | undefined {
  try {
    return decoder.decode(utf8);
  } catch {
    return undefined;
  }
}

function lettersIn(utf8: Uint8Array, from: number, to: number): number {
  let count = to - from;
  for (let i = from; i < to; i++) {
    const byte = utf8[i];
    if (byte >= 0xf0) count++;
    else if (byte > 127 && byte < 0xc0) count--;
  }
  return count;
}
