const decoder = new TextDecoder('utf-8', { ignoreBOM: true });
const encoder = new TextEncoder();

/** Invalid bytes are decoded as U+FFFD. */
export const decodeUtf8 = (bytes: Uint8Array): string => decoder.decode(bytes);

/** An incomplete surrogate pair is encoded as U+FFFD. */
export const encodeUtf8 = (text: string): Uint8Array<ArrayBuffer> => encoder.encode(text);

/** Encodes a text into `target`, which must have three bytes of space for each UTF-16 unit. Returns the number of written bytes. */
export function encodeUtf8Into(text: string, target: Uint8Array, start: number): number {
  const native = (): number => encoder.encodeInto(text, target.subarray(start)).written;
  // For short texts, calling the native encoder takes longer than encoding them here.
  if (text.length > 24) return native();
  let at = start;
  for (let i = 0; i < text.length; i++) {
    const code = text.charCodeAt(i);
    if (code < 0x80) target[at++] = code;
    else if (code < 0x800) {
      target[at++] = 0xc0 | (code >> 6);
      target[at++] = 0x80 | (code & 0x3f);
    } else if (code >= 0xd800 && code < 0xe000) return native();
    else {
      target[at++] = 0xe0 | (code >> 12);
      target[at++] = 0x80 | ((code >> 6) & 0x3f);
      target[at++] = 0x80 | (code & 0x3f);
    }
  }
  return at - start;
}
