import { ByteArray } from '../../engine/bytes/ByteArray';

/** The texts of a document, each written once and named by its place. */
export class BinJsonStringPool {
  readonly pool = new Map<string, number>();
  poolSize = 0;

  constructor(readonly buffer = new ByteArray()) {
    buffer.clear();
  }

  /** The text's place; a new text joins the pool. */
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
