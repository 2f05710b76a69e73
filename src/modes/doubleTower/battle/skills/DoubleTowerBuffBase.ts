import type { BuffRow } from '../../tables';

/** What a buff knows. */
export class DoubleTowerBuffBaseData {
  constructor(readonly row: BuffRow) {}
  GetParam(): number | undefined {
    return this.row.param;
  }
}

/** One buff on one entity. */
export class DoubleTowerBuffBase {
  constructor(readonly Data: DoubleTowerBuffBaseData) {}
  /** Its value at the current layer. */
  GetAttrValueWithLayer(): number {
    return this.Data.row.attrValue ?? 0;
  }
}
