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
 * Cuts a node off outside a rectangle of its own space. It costs no drawing of its own, as a mask does. The rectangle lies
 * upright on the screen: of a turned one the box around it shows.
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
  /** None where the clip ends. */
  clip?: Clip;
  node: Node;
}

/** Turns clips into the graphics card's own limits. Each render target has limits of its own. */
class ClipPipe {
  static readonly extension = { type: [ExtensionType.WebGLPipes], name: 'clip' } as const;
  /** Pixels that may be drawn on, counted from the bottom left. */
  private readonly limits = new Map<object, Rectangle[]>();

  constructor(private readonly renderer: WebGLRenderer) {
    const { adaptor } = renderer.renderTarget;
    const start = adaptor.startRenderPass;
    // A target is cleared when drawing on it starts, and the limits of another one must not hold then.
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

  /** Follows the same way to the screen that the vertices of a picture take. */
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
