import { decodeUtf8, encodeUtf8, encodeUtf8Into } from './utf8';

/** Thrown when reading past the last byte, because the data is damaged or incomplete. */
export class EndOfDataError extends RangeError {
  constructor() {
    super('End of data');
  }
}

/** Reads and writes numbers, texts and raw bytes. Numbers are big-endian. The array grows when necessary. */
export class ByteArray {
  private data: Uint8Array<ArrayBuffer>;
  private at = 0;
  private end: number;

  /** Wraps existing bytes without copying them, or starts empty with space for `source` bytes. */
  constructor(source: Uint8Array<ArrayBuffer> | ArrayBuffer | number = 0) {
    this.data = source instanceof Uint8Array ? source : new Uint8Array(source as ArrayBuffer);
    this.end = typeof source === 'number' ? 0 : this.data.length;
  }

  get length(): number {
    return Math.max(this.at, this.end);
  }

  /** The position of the next read or write. */
  get position(): number {
    return this.at;
  }

  set position(value: number) {
    this.end = this.length;
    if (!(value >= 0 && value <= this.end)) throw new EndOfDataError();
    this.at = value;
  }

  get bytesLeft(): number {
    return this.length - this.at;
  }

  /** All written bytes. They share memory with this array until it grows. */
  get bytes(): Uint8Array<ArrayBuffer> {
    return this.data.subarray(0, this.length);
  }

  /** Empties the array but keeps its memory. */
  clear(): void {
    this.at = this.end = 0;
  }

  /** Moves the position forward by `count` bytes and returns where they start. */
  private take(count: number): number {
    const start = this.at;
    if (!(count >= 0 && count <= this.length - start)) throw new EndOfDataError();
    this.at = start + count;
    return start;
  }

  private room(count: number): number {
    const start = this.at;
    const needed = start + count;
    if (needed > this.data.length) {
      const larger = new Uint8Array(Math.max(needed, this.data.length * 2, 64));
      larger.set(this.data.subarray(0, this.length));
      this.data = larger;
    }
    return start;
  }

  readUint8(): number {
    if (this.at >= this.end) throw new EndOfDataError();
    return this.data[this.at++];
  }

  readInt8(): number {
    return (this.readUint8() << 24) >> 24;
  }

  readBoolean(): boolean {
    return this.readUint8() !== 0;
  }

  readUint16(): number {
    const start = this.take(2);
    return (this.data[start] << 8) | this.data[start + 1];
  }

  readInt16(): number {
    return (this.readUint16() << 16) >> 16;
  }

  readInt32(): number {
    const start = this.take(4);
    const { data } = this;
    return (data[start] << 24) | (data[start + 1] << 16) | (data[start + 2] << 8) | data[start + 3];
  }

  readUint32(): number {
    return this.readInt32() >>> 0;
  }

  /** Returns the next bytes. They share memory with this array. */
  readBytes(count = this.bytesLeft): Uint8Array<ArrayBuffer> {
    const start = this.take(count);
    return this.data.subarray(start, start + count);
  }

  /** Reads a UTF-8 text of the given length in bytes. */
  readText(byteLength: number): string {
    return byteLength ? decodeUtf8(this.readBytes(byteLength)) : '';
  }

  /** Reads a text that is preceded by its length in bytes. */
  readSizedText(): string {
    return this.readText(this.readAutoNumber(false));
  }

  /** Reads a whole number of variable length: seven bits per byte, the lowest first. For signed numbers, one more bit contains the sign. */
  readAutoNumber(signed: boolean): number {
    let byte = this.readUint8();
    if (byte < 0x40) return byte;
    const negative = signed && (byte & 0x40) !== 0;
    let value = byte & (signed ? 0x3f : 0x7f);
    for (let weight = signed ? 64 : 128; byte > 127; weight *= 128) {
      byte = this.readUint8();
      if (byte & 0x7f) value += (byte & 0x7f) * weight;
    }
    return negative && value ? -value : value;
  }

  writeUint8(value: number): void {
    const start = this.room(1);
    this.data[start] = value;
    this.at = start + 1;
  }

  writeBoolean(value: boolean): void {
    this.writeUint8(value ? 1 : 0);
  }

  writeUint16(value: number): void {
    const start = this.room(2);
    this.data[start] = value >> 8;
    this.data[start + 1] = value;
    this.at = start + 2;
  }

  writeInt16(value: number): void {
    this.writeUint16(value);
  }

  writeUint32(value: number): void {
    const start = this.room(4);
    const { data } = this;
    data[start] = value >>> 24;
    data[start + 1] = value >>> 16;
    data[start + 2] = value >>> 8;
    data[start + 3] = value;
    this.at = start + 4;
  }

  writeInt32(value: number): void {
    this.writeUint32(value);
  }

  writeBytes(bytes: Uint8Array): void {
    const start = this.room(bytes.length);
    this.data.set(bytes, start);
    this.at = start + bytes.length;
  }

  writeText(text: string): void {
    const start = this.room(text.length * 3);
    this.at = start + encodeUtf8Into(text, this.data, start);
  }

  writeSizedText(text: string): void {
    if (text.length * 3 < 128) {
      const start = this.room(text.length * 3 + 1);
      const size = encodeUtf8Into(text, this.data, start + 1);
      this.data[start] = size;
      this.at = start + 1 + size;
      return;
    }
    const bytes = encodeUtf8(text);
    this.writeAutoNumber(bytes.length, false);
    this.writeBytes(bytes);
  }

  writeAutoNumber(value: number, signed: boolean): void {
    if (!Number.isInteger(value)) throw new RangeError(`AutoNumber: ${value} is no whole number`);
    if (value < 0 && !signed) throw new RangeError(`AutoNumber传入负数${value}但是约定非负`);
    let rest = Math.abs(value);
    if (signed) {
      const low = (rest % 64) | (value < 0 ? 0x40 : 0);
      rest = Math.floor(rest / 64);
      this.writeUint8(rest ? low | 0x80 : low);
      if (!rest) return;
    }
    while (rest > 127) {
      this.writeUint8((rest % 128) | 0x80);
      rest = Math.floor(rest / 128);
    }
    this.writeUint8(rest);
  }
}
