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

  get right(): number {
    return this.x + this.width;
  }

  get bottom(): number {
    return this.y + this.height;
  }

  contains(x: number, y: number): boolean {
    return x >= this.x && x < this.right && y >= this.y && y < this.bottom;
  }

  intersects(other: Rectangle): boolean {
    return other.x < this.right && other.right > this.x && other.y < this.bottom && other.bottom > this.y;
  }
}

/** An affine transform: x' = a·x + c·y + tx, y' = b·x + d·y + ty. */
export class Matrix {
  constructor(
    public a = 1,
    public b = 0,
    public c = 0,
    public d = 1,
    public tx = 0,
    public ty = 0,
  ) {}

  apply(x: number, y: number, out = new Point()): Point {
    return out.setTo(this.a * x + this.c * y + this.tx, this.b * x + this.d * y + this.ty);
  }

  applyInverse(x: number, y: number, out = new Point()): Point {
    const det = this.a * this.d - this.b * this.c;
    if (det === 0) return out.setTo(Number.NaN, Number.NaN);
    const dx = x - this.tx;
    const dy = y - this.ty;
    return out.setTo((this.d * dx - this.c * dy) / det, (this.a * dy - this.b * dx) / det);
  }

  /** Sets this to `outer` after `inner`: first the inner transform, then the outer. */
  setToProduct(outer: Matrix, inner: Matrix): this {
    const { a, b, c, d, tx, ty } = outer;
    const i = inner;
    this.a = a * i.a + c * i.b;
    this.b = b * i.a + d * i.b;
    this.c = a * i.c + c * i.d;
    this.d = b * i.c + d * i.d;
    this.tx = a * i.tx + c * i.ty + tx;
    this.ty = b * i.tx + d * i.ty + ty;
    return this;
  }
}
