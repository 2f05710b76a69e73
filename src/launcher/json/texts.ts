import { type ByteArray, EndOfDataError } from '../../engine/bytes/ByteArray';

const decoder = new TextDecoder('utf-8', { ignoreBOM: true, fatal: true });

/** Reads texts that each have their byte length before them. */
export function readTexts(bytes: ByteArray, count: number): string[] {
  const texts: string[] = [];
  while (texts.length < count) {
    readShortTexts(bytes, count, texts);
    if (texts.length < count) texts.push(bytes.readSizedText());
  }
  return texts;
}

/**
 * A call of the decoder costs more than a short text does, so it takes all of them up to the next long one at once,
 * together with the lengths between them, which are letters too while they are below 128.
 */
function readShortTexts(bytes: ByteArray, count: number, texts: string[]): void {
  const data = bytes.bytes.subarray(bytes.position);
  let end = 0;
  for (let left = count - texts.length; left > 0 && data[end] < 128; left--) end += data[end] + 1;
  if (end > data.length) throw new EndOfDataError();

  let letters: string;
  try {
    letters = decoder.decode(data.subarray(0, end));
  } catch {
    return; // Some text is damaged: it alone shall suffer.
  }
  const plain = letters.length === end;
  for (let at = 0, from = 1; at < end; ) {
    const next = at + data[at] + 1;
    const to = from + (plain ? data[at] : lettersIn(data, at + 1, next));
    texts.push(letters.slice(from, to));
    at = next;
    from = to + 1;
  }
  bytes.position += end;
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
