import { Texture as PixelView } from 'pixi.js';
import { Rectangle } from './geometry';
import type { Texture } from './Texture';
import { Textured } from './Textured';
import { type Triangles, TrianglesNode } from './triangles';

/** A picture bent over triangles. Its corners may move in every frame at little cost. */
export class Mesh extends Textured {
  declare node: TrianglesNode;
  /** For those who write the triangles themselves and call `changed` then. */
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

  /** The corners, x and y of each. */
  get vertices(): Float32Array {
    return this.triangles.positions.subarray(0, this.triangles.corners * 2);
  }

  /** Where on the pixels each corner lies, from 0, 0 to 1, 1. */
  get uvs(): Float32Array {
    return this.triangles.uvs.subarray(0, this.triangles.corners * 2);
  }

  /** Three corners for each triangle. */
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

  /** After the triangles were written: shows them. */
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
