/** The duration of a WAV file in seconds; undefined for other files. */
export function wavSeconds(file: ArrayBuffer): number | undefined {
  const view = new DataView(file);
  const text = (at: number) => String.fromCharCode(...new Uint8Array(file, at, 4));
  // The length is checked first, because `text(8)` would throw on a shorter file.
  if (file.byteLength < 44 || text(0) !== 'RIFF' || text(8) !== 'WAVE') return undefined;
  let bytesPerSecond = 0;
  for (let at = 12; at + 8 <= file.byteLength; ) {
    const size = view.getUint32(at + 4, true);
    if (text(at) === 'fmt ') bytesPerSecond = view.getUint32(at + 16, true);
    if (text(at) === 'data') return size / bytesPerSecond;
    // Chunks start at even positions: one with 3 bytes of content takes 8 + 3 + 1 = 12.
    at += 8 + size + (size % 2);
  }
  return undefined;
}
