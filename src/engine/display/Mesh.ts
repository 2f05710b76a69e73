import { Texture as PixelView } from 'pixi.js';
import { Rectangle } from './geometry';
import type { Texture } from './Texture';
import { Textured } from './Textured';
import { type Triangles, TrianglesNode } from './triangles';

/** A picture drawn on triangles. Moving the corners in every frame is cheap. */
export class Mesh extends Textured {
  declare node: TrianglesNode;
  /** Direct access for classes that write the triangles themselves. They must call `changed` afterwards. */
  readonly triangles: Triangles;
  readonly #box = new Rectangle();
  #boxKnown = false;

  constructor(texture: Texture | null = null) {
    const node = new TrianglesNode();
    super(node);
    this.triangles = node.triangles;
    if (texture) this.texture = texture;
  }

  refresh(): void {
    this.triangles.texture = this.texture?.pixels ?? PixelView.EMPTY;
    this.node.changed();
  }

  /** The x and y coordinates of all corners. */
  get vertices(): Float32Array {
    return this.triangles.positions.subarray(0, this.triangles.corners * 2);
  }

  /** Texture coordinates of the corners, from (0, 0) to (1, 1). */
  get uvs(): Float32Array {
    return this.triangles.uvs.subarray(0, this.triangles.corners * 2);
  }

  /** The three corner indices of each triangle. */
  get indices(): Uint16Array {
    return this.triangles.indices.subarray(0, this.triangles.joints);
  }

  setTriangles(vertices: ArrayLike<number>, uvs: ArrayLike<number>, indices: ArrayLike<number>): void {
    const { triangles } = this;
    triangles.clear();
    const at = triangles.addOnce(vertices.length / 2, uvs, indices, indices.length);
    triangles.positions.set(vertices, at);
    this.changed();
  }

  /** Must be called after the triangles were changed. */
  changed(): void {
    this.#boxKnown = false;
    this.node.changed();
  }

  override contentBounds(out = new Rectangle()): Rectangle {
    const box = this.#box;
    if (!this.#boxKnown) {
      this.#boxKnown = true;
      const { minX, minY, maxX, maxY } = this.node.bounds;
      if (this.triangles.corners) box.setTo(minX, minY, maxX - minX, maxY - minY);
      else box.setTo(0, 0, 0, 0);
    }
    return out.setTo(box.x, box.y, box.width, box.height);
  }

  protected override coversPoint(x: number, y: number): boolean {
    const { positions, indices, joints } = this.triangles;
    for (let i = 0; i < joints; i += 3) {
      const [a, b, c] = [indices[i] * 2, indices[i + 1] * 2, indices[i + 2] * 2];
      const [left, top] = [positions[c], positions[c + 1]];
      const [ax, ay, bx, by] = [
        positions[a] - left,
        positions[a + 1] - top,
        positions[b] - left,
        positions[b + 1] - top,
      ];
      // Barycentric coordinates of the point: its closeness to each corner, with a sum of 1.
      const toA = ((x - left) * by - (y - top) * bx) / (ax * by - ay * bx);
      const toB = ((y - top) * ax - (x - left) * ay) / (ax * by - ay * bx);
      if (toA >= 0 && toB >= 0 && toA + toB <= 1 && this.#isSeenAt(a, toA, b, toB, c)) return true;
    }
    return false;
  }

  /** Whether the texture has a visible pixel at a point between three corners. */
  #isSeenAt(a: number, toA: number, b: number, toB: number, c: number): boolean {
    const { uvs } = this.triangles;
    const { bitmapData, frame } = this.texture!;
    const between = (at: number) => uvs[a + at] * toA + uvs[b + at] * toB + uvs[c + at] * (1 - toA - toB);
    const { width = 0, height = 0 } = bitmapData ?? {};
    return this.texture!.isSeenAt(
      between(0) * width - frame.x + frame.offX,
      between(1) * height - frame.y + frame.offY,
    );
  }

  protected override get naturalWidth(): number {
    return this.contentBounds().width;
  }

  protected override get naturalHeight(): number {
    return this.contentBounds().height;
  }

  override measure(): void {
    this.measuredWidth = this.naturalWidth;
    this.measuredHeight = this.naturalHeight;
  }
}
