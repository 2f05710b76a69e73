import {
  type Bounds,
  type Effect,
  ExtensionType,
  extensions,
  type Instruction,
  type InstructionSet,
  type Container as Node,
  type WebGLRenderer,
} from 'pixi.js';
import { boxAround, Matrix, Rectangle, type Transform } from './geometry';

const matrix = new Matrix();
const box = new Rectangle();

/**
 * Clips a node to a rectangle in its own coordinates. Unlike a mask, it needs no extra drawing. The clip is always parallel to the screen
 * edges: for a rotated node, the bounding box of the rectangle is used.
 */
export class Clip implements Effect {
  readonly pipe = 'clip';
  readonly priority = 0;
  readonly area = new Rectangle();

  constructor(private readonly node: Node) {
    node.addEffect(this);
  }

  addBounds(bounds: Bounds): void {
    this.#limit(bounds, this.node.worldTransform);
  }

  addLocalBounds(bounds: Bounds, root: Node): void {
    matrix.setTo(1, 0, 0, 1, 0, 0);
    for (let n: Node | null = this.node; n && n !== root; n = n.parent) matrix.setToProduct(n.localTransform, matrix);
    this.#limit(bounds, matrix);
  }

  #limit(bounds: Bounds, transform: Transform): void {
    boxAround(transform, this.area, box);
    bounds.minX = Math.max(bounds.minX, box.x);
    bounds.minY = Math.max(bounds.minY, box.y);
    bounds.maxX = Math.min(bounds.maxX, box.right);
    bounds.maxY = Math.min(bounds.maxY, box.bottom);
  }

  destroy(): void {
    if (!this.node.destroyed) this.node.removeEffect(this);
  }
}

interface ClipInstruction extends Instruction {
  /** Undefined at the end of a clip. */
  clip?: Clip;
  node: Node;
}

/** Applies clips with the scissor test of the graphics card. Each render target has its own clips. */
class ClipPipe {
  static readonly extension = { type: [ExtensionType.WebGLPipes], name: 'clip' } as const;
  /** The current clip rectangles of each render target, in device pixels from the bottom left corner. */
  private readonly limits = new Map<object, Rectangle[]>();

  constructor(private readonly renderer: WebGLRenderer) {
    const { adaptor } = renderer.renderTarget;
    const start = adaptor.startRenderPass;
    // Render targets are cleared before drawing, which must not be limited by the clip of another target.
    adaptor.startRenderPass = (...args) => {
      renderer.gl.disable(renderer.gl.SCISSOR_TEST);
      start.apply(adaptor, args);
      this.apply();
    };
    renderer.runners.prerender.add(this);
  }

  prerender(): void {
    this.limits.clear();
  }

  push(clip: Clip, node: Node, instructions: InstructionSet): void {
    this.renderer.renderPipes.batch.break(instructions);
    instructions.add({ renderPipeId: 'clip', canBundle: false, clip, node } as ClipInstruction);
  }

  pop(_clip: Clip, node: Node, instructions: InstructionSet): void {
    this.renderer.renderPipes.batch.break(instructions);
    instructions.add({ renderPipeId: 'clip', canBundle: false, node } as ClipInstruction);
  }

  execute({ clip, node }: ClipInstruction): void {
    const { renderTarget } = this.renderer.renderTarget;
    const boxes = this.limits.get(renderTarget) ?? [];
    this.limits.set(renderTarget, boxes);
    if (!clip) boxes.pop();
    else {
      const reach = this.pixelsOf(clip, node);
      boxes.push(boxes.length ? reach.cutTo(boxes.at(-1)!) : reach);
    }
    this.apply();
  }

  /** Converts the clip rectangle to device pixels in the same way as the vertices of a picture. */
  private pixelsOf(clip: Clip, node: Node): Rectangle {
    const { viewport, renderTarget, projectionMatrix } = this.renderer.renderTarget;
    const { uWorldTransformMatrix } = this.renderer.globalUniforms.uniformGroup.uniforms;
    matrix.setToProduct(uWorldTransformMatrix as Transform, node.groupTransform);
    boxAround(matrix.setToProduct(projectionMatrix, matrix), clip.area, box);
    const bottom = renderTarget.isRoot ? renderTarget.pixelHeight - viewport.height - viewport.y : viewport.y;
    const toX = (at: number) => viewport.x + Math.round(((at + 1) / 2) * viewport.width);
    const toY = (at: number) => bottom + Math.round(((at + 1) / 2) * viewport.height);
    const x = toX(box.x);
    const y = toY(box.y);
    return new Rectangle(x, y, toX(box.right) - x, toY(box.bottom) - y);
  }

  private apply(): void {
    const { gl } = this.renderer;
    const limit = this.limits.get(this.renderer.renderTarget.renderTarget)?.at(-1);
    if (!limit) {
      gl.disable(gl.SCISSOR_TEST);
      return;
    }
    gl.enable(gl.SCISSOR_TEST);
    gl.scissor(limit.x, limit.y, limit.width, limit.height);
  }

  destroy(): void {
    this.limits.clear();
  }
}

extensions.add(ClipPipe);
