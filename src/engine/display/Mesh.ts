import { Texture as PixelView } from 'pixi.js';
import { DisplayObject } from './DisplayObject';
import { Rectangle } from './geometry';
import { type Texture, textureUse } from './Texture';
import { type Triangles, TrianglesNode } from './triangles';

/** A picture bent over triangles. Its corners may move in every frame at little cost. */
export class Mesh extends DisplayObject {
  declare node: TrianglesNode;
  /** For those who write the triangles themselves and call `changed` then. */
  readonly triangles: Triangles;
  #picture: Texture | null = null;
  readonly #box = new Rectangle();
  #boxKnown = false;

  constructor(texture: Texture | null = null) {
    const node = new TrianglesNode();
    super(node);
    this.triangles = node.triangles;
    if (texture) this.texture = texture;
  }

  get texture(): Texture | null {
    return this.#picture;
  }

  set texture(value: Texture | null) {
    const before = this.#picture;
    if (before === value) return;
    this.#picture = value;
    if (this.present) {
      if (value) textureUse.watcher?.shown(value);
      if (before) textureUse.watcher?.hidden(before);
    }
    this.refresh();
  }

  /** Draws the texture as it is now, also when its pixels have come back. */
  refresh(): void {
    this.triangles.texture = this.#picture?.pixels ?? PixelView.EMPTY;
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
    const at = triangles.add(vertices.length / 2, uvs, indices);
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

  protected override attached(): void {
    if (!this.#picture) return;
    if (this.#picture.bitmapData) textureUse.watcher?.shown(this.#picture);
    else this.restore();
  }

  /** Asks for pixels again that were freed while nobody showed them. */
  protected restore(): void {
    textureUse.watcher?.restore(this);
  }

  protected override detached(): void {
    if (this.#picture) textureUse.watcher?.hidden(this.#picture);
  }
}
