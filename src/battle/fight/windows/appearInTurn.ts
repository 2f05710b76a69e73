import { type DisplayObject, Ease, frame, type List, Tween } from '../../../engine';

const FRAME = 1000 / 30;
const APART = 100;

const to = (scale: number) => ({ scaleX: scale, scaleY: scale });

function spring(cell: DisplayObject, after: number): void {
  Tween.get(cell, { override: true })
    .set({ ...to(0.13), alpha: 0 })
    .wait(after)
    .set({ alpha: 1 })
    .to(to(1.08), 4 * FRAME, Ease.quadInOut)
    .to(to(1.13), 3 * FRAME)
    .to(to(0.89), 3 * FRAME, Ease.quadInOut)
    .to(to(1), 6 * FRAME, Ease.quadInOut);
}

/** Shows the cells of a list one after another. `after` is the delay of the first one. */
export function appearInTurn(list: List, after: number): void {
  Object.assign(list, { visible: false, width: Number.NaN, height: Number.NaN });
  frame.afterRender(() => {
    list.visible = true;
    // Fix the size of the list, so that growing items do not move the others.
    Object.assign(list, { width: list.width, height: list.height });
    for (const [i, cell] of list.children.entries()) {
      cell.anchorOffsetX = cell.width / 2;
      cell.anchorOffsetY = cell.height / 2;
      cell.x += cell.anchorOffsetX;
      cell.y += cell.anchorOffsetY;
      spring(cell, after + i * APART);
    }
  }, list);
}
