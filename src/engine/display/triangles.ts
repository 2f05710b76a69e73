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

/** Calculates the size of a buffer: at least what is needed, with spare space if it grows, and a multiple of `unit`. */
const roomFor = (needed: number, before: number, unit: number): number =>
  Math.ceil(Math.max(needed, before * 1.5) / unit) * unit;

/**
 * Corners and the triangles between them. Both may change in every frame. PixiJS must rebuild its batches only if the reserved space is too
 * small.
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
  /** The space that was reserved when the batches were last built. */
  attributeSize = 0;
  indexSize = 0;
  /** True if the indices have changed since they were last uploaded to the graphics card. */
  rejoined = false;
  _textureId = 0;
  _attributeStart = 0;
  _indexStart = 0;
  _batcher!: Batcher;
  _batch!: Batch;
  #jointsBefore = 0;
  /**
   * The `uvs` arrays that were added one after another. While the same ones are added again after `clear`, `#steady` is true and nothing is
   * copied.
   */
  readonly #pieces: (ArrayLike<number> | undefined)[] = [];
  #piece = 0;
  #steady = true;

  /**
   * The bundle that draws these triangles in place of their node, if there is one. The node's transform and colour are then relative to it.
   */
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
   * Adds corners and triangles. Returns the index in `positions` at which the caller must write the corners. The content of the arrays must
   * never change, because the same arrays are not copied again in the next frame.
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

  /** Like `add`, but for reused arrays whose content changes. Only the first `count` indices are used. */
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

  /** Ends the list of triangles and clears the indices of the last frame that are no longer used. */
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

/** The PixiJS node that draws triangles. */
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

/** Whether PixiJS must rebuild its batches, because the reserved space or the texture no longer fits. */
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

/** Adds triangles to the same batches as ordinary pictures. */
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
