import {
  type Batch,
  type Batcher,
  type BLEND_MODES,
  type DefaultBatchableMeshElement,
  ExtensionType,
  extensions,
  type InstructionSet,
  Matrix,
  multiplyColors,
  Texture as PixelView,
  type Renderer,
  ViewContainer,
} from 'pixi.js';

const WHITE = 0xffffff;

/** Room that was needed once is kept, with some to spare for things that grow; always for whole corners and triangles. */
const roomFor = (needed: number, before: number, unit: number): number =>
  Math.ceil(Math.max(needed, before * 1.5) / unit) * unit;

/**
 * Corners and the triangles between them. Both may be other ones in every frame; the order of drawing is worked out anew
 * only when the room of before does not hold them.
 */
export class Triangles implements DefaultBatchableMeshElement {
  readonly batcherName = 'default';
  readonly topology = 'triangle-list';
  readonly packAsQuad = false;
  readonly indexOffset = 0;
  readonly attributeOffset = 0;
  readonly roundPixels = 0;
  texture = PixelView.EMPTY;
  positions = new Float32Array(0);
  uvs = new Float32Array(0);
  indices = new Uint16Array(0);
  corners = 0;
  joints = 0;
  /** The room that was given when the order of drawing was last worked out. */
  attributeSize = 0;
  indexSize = 0;
  /** Other corners are joined than the graphics card knows. */
  rejoined = false;
  _textureId = 0;
  _attributeStart = 0;
  _indexStart = 0;
  _batcher!: Batcher;
  _batch!: Batch;
  #jointsBefore = 0;
  /** Whose uvs lie here, one after the other, and how many of them are the same again since `clear`. */
  readonly #pieces: (ArrayLike<number> | undefined)[] = [];
  #piece = 0;
  #steady = true;

  /** Draws them in the place of their node, which then has a place and looks within it. */
  bundle: ViewContainer | undefined;
  #place: Matrix | undefined;

  constructor(readonly node: TrianglesNode) {}

  get color(): number {
    const { node, bundle } = this;
    if (node.globalDisplayStatus < 7) return 0;
    if (!bundle || (bundle.groupAlpha === 1 && bundle.groupColor === WHITE)) return node.groupColorAlpha;
    const alpha = node.groupAlpha * bundle.groupAlpha;
    return multiplyColors(node.groupColor, bundle.groupColor) + (((alpha * 255) | 0) << 24);
  }

  get blendMode(): BLEND_MODES {
    const { node, bundle } = this;
    return bundle && node.groupBlendMode === 'normal' ? bundle.groupBlendMode : node.groupBlendMode;
  }

  get transform(): Matrix {
    const { node, bundle } = this;
    if (!bundle) return node.groupTransform;
    this.#place ??= new Matrix();
    return this.#place.appendFrom(node.relativeGroupTransform, bundle.groupTransform);
  }

  clear(): void {
    this.corners = this.joints = this.#piece = 0;
    this.#steady = true;
  }

  /**
   * Adds corners and what joins them, and answers where in `positions` the corners are to be written. The lists must never
   * change: in most frames the same ones come again and need not be read.
   */
  add(uvs: ArrayLike<number>, joins: ArrayLike<number>): number {
    const at = this.corners * 2;
    const piece = this.#piece++;
    if (this.#steady && this.#pieces[piece] === uvs) {
      this.corners += uvs.length / 2;
      this.joints += joins.length;
    } else {
      this.#steady = false;
      this.#pieces[piece] = uvs;
      this.#append(uvs.length / 2, uvs, joins, joins.length);
    }
    return at;
  }

  /** The same for lists that hold other numbers the next time, of which the first ones count. */
  addOnce(corners: number, uvs: ArrayLike<number>, joins: ArrayLike<number>, count: number): number {
    const at = this.corners * 2;
    this.#steady = false;
    this.#pieces[this.#piece++] = undefined;
    this.#append(corners, uvs, joins, count);
    return at;
  }

  #append(corners: number, uvs: ArrayLike<number>, joins: ArrayLike<number>, count: number): void {
    const { corners: first, joints } = this;
    this.#makeRoom(first + corners, joints + count);
    const { indices } = this;
    for (let i = 0, at = first * 2; i < corners * 2; i++) this.uvs[at + i] = uvs[i];
    for (let i = 0; i < count; i++) {
      const corner = first + joins[i];
      if (indices[joints + i] === corner) continue;
      indices[joints + i] = corner;
      this.rejoined = true;
    }
    this.corners = first + corners;
    this.joints = joints + count;
  }

  /** What was left over from before joins nothing any more. */
  finish(): void {
    if (this.#pieces.length !== this.#piece) this.#pieces.length = this.#piece;
    if (this.joints < this.#jointsBefore) {
      this.indices.fill(0, this.joints, this.#jointsBefore);
      this.rejoined = true;
    }
    this.#jointsBefore = this.joints;
  }

  #makeRoom(corners: number, joints: number): void {
    if (corners * 2 > this.positions.length) {
      const room = roomFor(corners * 2, this.positions.length, 2);
      const { positions, uvs } = this;
      this.positions = new Float32Array(room);
      this.uvs = new Float32Array(room);
      this.positions.set(positions);
      this.uvs.set(uvs);
    }
    if (joints > this.indices.length) {
      const { indices } = this;
      this.indices = new Uint16Array(roomFor(joints, indices.length, 3));
      this.indices.set(indices);
    }
  }
}

/** Shows triangles in PixiJS's own tree. */
export class TrianglesNode extends ViewContainer {
  override readonly renderPipeId: string = 'triangles';
  override readonly batched = true;
  readonly triangles = new Triangles(this);
  readonly parts: readonly Triangles[] = [this.triangles];

  constructor() {
    super({});
  }

  changed(): void {
    this.triangles.finish();
    this.onViewUpdate();
  }

  protected override updateBounds(): void {
    const { positions, corners } = this.triangles;
    this._bounds.clear();
    for (let i = 0; i < corners * 2; i += 2)
      this._bounds.addFrame(positions[i], positions[i + 1], positions[i], positions[i + 1]);
  }
}

interface Drawn {
  readonly parts: readonly Triangles[];
}

/** Whether the order of drawing must be worked out anew. */
const outgrown = (triangles: Triangles): boolean =>
  triangles.corners > triangles.attributeSize ||
  triangles.joints > triangles.indexSize ||
  !triangles._batcher.checkAndUpdateTexture(triangles, triangles.texture);

function update(triangles: Triangles): void {
  const batcher = triangles._batcher as Batcher & { vertexSize: number };
  if (triangles.rejoined) {
    triangles.rejoined = false;
    const first = triangles._attributeStart / batcher.vertexSize;
    batcher.packIndex(triangles, batcher.indexBuffer, triangles._indexStart, first);
    batcher.geometry.indexBuffer.update();
  }
  batcher.updateElement(triangles);
}

/** Puts triangles into the batches that all pictures are drawn with. */
class TrianglesPipe {
  static extension = { type: [ExtensionType.WebGLPipes], name: 'triangles' } as const;

  constructor(private readonly renderer: Renderer) {}

  addRenderable({ parts }: Drawn, instructions: InstructionSet): void {
    for (const triangles of parts) {
      triangles.attributeSize = Math.max(triangles.attributeSize, triangles.corners);
      triangles.indexSize = Math.max(triangles.indexSize, triangles.joints);
      triangles.rejoined = false;
      this.renderer.renderPipes.batch.addToBatch(triangles, instructions);
    }
  }

  validateRenderable({ parts }: Drawn): boolean {
    for (const triangles of parts) if (outgrown(triangles)) return true;
    return false;
  }

  updateRenderable({ parts }: Drawn): void {
    for (const triangles of parts) update(triangles);
  }

  destroy(): void {}
}

extensions.add(TrianglesPipe);
