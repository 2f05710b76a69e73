/**
 * Plain mutable values for positions, areas and affine transforms. The setters return the object
 * itself, and the calculations finish reading their inputs before they write the result, so a
 * target may also be an input. Callers can pass an existing object as `out` to avoid creating a
 * new one. A rectangle stores only its position and size, and its right and bottom edges are
 * derived on each access.
 */
export class Point {
  constructor(
    public x = 0,
    public y = 0,
  ) {}

  setTo(x: number, y: number): this {
    this.x = x;
    this.y = y;
    return this;
  }
}

export class Rectangle {
  constructor(
    public x = 0,
    public y = 0,
    public width = 0,
    public height = 0,
  ) {}

  setTo(x: number, y: number, width: number, height: number): this {
    this.x = x;
    this.y = y;
    this.width = width;
    this.height = height;
    return this;
  }

  get right(): number {
    return this.x + this.width;
  }

  get bottom(): number {
    return this.y + this.height;
  }

  /** Reduces this rectangle to the intersection with another one. */
  cutTo(other: Rectangle): this {
    // All four edges are read before `setTo`, because `right` and `bottom` depend on the fields it
    // overwrites. Without overlap the size becomes 0, not negative: 0 to 10 cut to 20 to 30 gives
    // x = 20, width 0.
    const x = Math.max(this.x, other.x);
    const y = Math.max(this.y, other.y);
    const right = Math.min(this.right, other.right);
    const bottom = Math.min(this.bottom, other.bottom);
    return this.setTo(x, y, Math.max(0, right - x), Math.max(0, bottom - y));
  }

  /**
   * Shared edges are allowed, so a rectangle covers itself.
   */
  covers(other: Rectangle): boolean {
    return other.x >= this.x && other.y >= this.y && other.right <= this.right && other.bottom <= this.bottom;
  }

  /**
   * The right and bottom edges are outside, so a point on the border of two adjacent areas belongs
   * to only one of them.
   */
  contains(x: number, y: number): boolean {
    return x >= this.x && x < this.right && y >= this.y && y < this.bottom;
  }

  /**
   * Rectangles that merely touch do not intersect.
   */
  intersects(other: Rectangle): boolean {
    return other.x < this.right && other.right > this.x && other.y < this.bottom && other.bottom > this.y;
  }
}

/** x' = a·x + c·y + tx, y' = b·x + d·y + ty */
export interface Transform {
  a: number;
  b: number;
  c: number;
  d: number;
  tx: number;
  ty: number;
}

export class Matrix implements Transform {
  constructor(
    public a = 1,
    public b = 0,
    public c = 0,
    public d = 1,
    public tx = 0,
    public ty = 0,
  ) {}

  setTo(a: number, b: number, c: number, d: number, tx: number, ty: number): this {
    this.a = a;
    this.b = b;
    this.c = c;
    this.d = d;
    this.tx = tx;
    this.ty = ty;
    return this;
  }

  apply(x: number, y: number, out = new Point()): Point {
    return out.setTo(this.a * x + this.c * y + this.tx, this.b * x + this.d * y + this.ty);
  }

  applyInverse(x: number, y: number, out = new Point()): Point {
    // A determinant of 0 becomes NaN, so that both coordinates are NaN instead of possibly
    // infinite.
    const det = this.a * this.d - this.b * this.c || Number.NaN;
    const dx = x - this.tx;
    const dy = y - this.ty;
    return out.setTo((this.d * dx - this.c * dy) / det, (this.a * dy - this.b * dx) / det);
  }

  /** If the transform cannot be inverted, for example with a scale of 0, the values are NaN. */
  setToInverse({ a, b, c, d, tx, ty }: Transform): this {
    const det = a * d - b * c || Number.NaN;
    // The last two values undo the translation after scaling: a = 2, d = 4, tx = 6, ty = 8 without
    // skew gives tx = -24 / 8 = -3 and ty = -16 / 8 = -2.
    return this.setTo(d / det, -b / det, -c / det, a / det, (c * ty - d * tx) / det, (b * tx - a * ty) / det);
  }

  /** Sets this transform to the combination of `inner`, applied first, and `outer`. Both may be this transform itself. */
  setToProduct(outer: Transform, inner: Transform): this {
    const { a, b, c, d, tx, ty } = outer;
    const { a: ia, b: ib, c: ic, d: id, tx: x, ty: y } = inner;
    return this.setTo(
      a * ia + c * ib,
      b * ia + d * ib,
      a * ic + c * id,
      b * ic + d * id,
      a * x + c * y + tx,
      b * x + d * y + ty,
    );
  }
}

/** Returns the bounding box of a transformed rectangle. */
export function boxAround({ a, b, c, d, tx, ty }: Transform, area: Rectangle, out: Rectangle): Rectangle {
  // Begins at the transformed corner (x, y) and adds only the extents that point left or up. With
  // x = 0, width = 10, a = -2 and no skew or translation, the box goes from -20 to 0.
  const { x, y, width, height } = area;
  return out.setTo(
    a * x + c * y + tx + Math.min(0, a * width) + Math.min(0, c * height),
    b * x + d * y + ty + Math.min(0, b * width) + Math.min(0, d * height),
    Math.abs(a * width) + Math.abs(c * height),
    Math.abs(b * width) + Math.abs(d * height),
  );
}
