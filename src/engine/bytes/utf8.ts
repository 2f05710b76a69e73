const decoder = new TextDecoder('utf-8', { ignoreBOM: true });
const encoder = new TextEncoder();

/** Bytes that are no UTF-8 become U+FFFD. */
export const decodeUtf8 = (bytes: Uint8Array): string => decoder.decode(bytes);

/** Half a surrogate pair becomes U+FFFD. */
export const encodeUtf8 = (text: string): Uint8Array<ArrayBuffer> => encoder.encode(text);

/** Writes a text into a place that has room for three bytes a letter; answers how many it took. */
export function encodeUtf8Into(text: string, target: Uint8Array, at: number): number {
  if (text.length > 64) return encoder.encodeInto(text, target.subarray(at)).written;
  for (let i = 0; i < text.length; i++) {
    const code = text.charCodeAt(i);
    if (code > 127) return encoder.encodeInto(text, target.subarray(at)).written;
    target[at + i] = code;
  }
  return text.length;
}
