import type { Container } from './Container';
import type { DisplayObject } from './DisplayObject';
import { wakeDrawing } from './drawQueue';
import { boxAround, Matrix, Rectangle } from './geometry';
import type { Placed } from './Placed';

/** So much of the view's size is drawn beyond each of its edges: a small movement then changes nothing. */
const MARGIN = 0.1;

const active = new Set<Culling>();
const box = new Rectangle();
const view = new Rectangle();
const back = new Matrix();

/** Before a frame is drawn: shows what has come into view, and leaves out what has gone. */
export function cullNow(): void {
  for (const culling of active) culling.update();
}

/** Knows which children of a large container are worth drawing. */
export class Culling {
  /** What was around the view when all children were last looked at. */
  readonly #drawn = new Rectangle();
  readonly #moved = new Set<Placed>();

  constructor(private readonly container: Container) {
    for (const child of container.children) child.overseer = this;
    if (container.present) this.start();
  }

  start(): void {
    this.#drawn.width = Number.NaN;
    active.add(this);
  }

  stop(): void {
    active.delete(this);
    this.#moved.clear();
  }

  /** From now on everything is drawn again. */
  end(): void {
    this.stop();
    for (const child of this.container.children) {
      child.overseer = undefined;
      child.culled = false;
    }
  }

  childMoved(child: Placed): void {
    this.#moved.add(child);
  }

  update(): void {
    const { container } = this;
    if (!container.visibleInHierarchy) return;
    const drawn = this.#drawn;
    viewOf(container);
    if (!drawn.covers(view)) {
      const across = view.width * MARGIN;
      const along = view.height * MARGIN;
      drawn.setTo(view.x - across, view.y - along, view.width + 2 * across, view.height + 2 * along);
      for (const child of container.children) this.#judge(child);
    } else for (const child of this.#moved) if (child.parent === container) this.#judge(child as DisplayObject);
    this.#moved.clear();
  }

  /** What has no size of its own is always drawn: nobody knows how far it reaches. */
  #judge(child: DisplayObject): void {
    const { width, height } = child.getBounds(this.container, box);
    const culled = (width > 0 || height > 0) && !box.intersects(this.#drawn);
    if (child.culled === culled) return;
    child.culled = culled;
    if (!culled) wakeDrawing();
  }
}

/** The part of a container's own space that can be seen, into `view`. */
function viewOf(container: Container): void {
  const { stageWidth, stageHeight } = container.stage!;
  view.setTo(0, 0, stageWidth, stageHeight);
  for (let c: Container | null = container; c; c = c.parent)
    if (c.scrollRect) view.cutTo(boxAround(c.worldMatrix, c.scrollRect, box));
  boxAround(back.setToInverse(container.worldMatrix), view, view);
}
