import { ByteArray } from '../../engine/bytes/ByteArray';

/** The texts of a document. Each one is written once and referred to by its index. */
export class BinJsonStringPool {
  readonly pool = new Map<string, number>();
  poolSize = 0;

  constructor(readonly buffer = new ByteArray()) {
    buffer.clear();
  }

  /** Returns the index of a text, and adds it if it is new. */
  getIndex(text: string): number {
    let index = this.pool.get(text);
    if (index === undefined) {
      index = this.poolSize++;
      this.pool.set(text, index);
      this.writeString(text);
    }
    return index;
  }

  writeString(text: string): void {
    this.buffer.writeSizedText(text);
  }
}
