import type { Container } from './Container';
import type { DisplayObject } from './DisplayObject';
import { wakeDrawing } from './drawQueue';
import { boxAround, Matrix, Rectangle } from './geometry';
import type { Placed } from './Placed';

/** Children are drawn up to this share of the view size beyond each edge, so that small movements need no update. */
const MARGIN = 0.1;

const active = new Set<Culling>();
const box = new Rectangle();
const view = new Rectangle();
const back = new Matrix();

/** Updates the visible children of all culled containers. Called before each frame is drawn. */
export function cullNow(): void {
  for (const culling of active) culling.update();
}

/** Determines which children of a large container are visible and must be drawn. */
export class Culling {
  /** The area that was drawn when all children were last checked. */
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

  /** Stops culling and draws all children again. */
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
    if (container.unseen) return;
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

  /** Children without a size are always drawn, because their extent is unknown. */
  #judge(child: DisplayObject): void {
    const { width, height } = child.getBounds(this.container, box);
    const culled = (width > 0 || height > 0) && !box.intersects(this.#drawn);
    if (child.culled === culled) return;
    child.culled = culled;
    if (!culled) wakeDrawing();
  }
}

/** Stores the visible area of a container in `view`, in the container's coordinates. */
function viewOf(container: Container): void {
  const { stageWidth, stageHeight } = container.stage!;
  view.setTo(0, 0, stageWidth, stageHeight);
  for (let c: Container | null = container; c; c = c.parent)
    if (c.scrollRect) view.cutTo(boxAround(c.worldMatrix, c.scrollRect, box));
  boxAround(back.setToInverse(container.worldMatrix), view, view);
}
