import { DisplayUtils } from '../../../core/effects/DisplayUtils';
import { type DisplayObject, Ease, Event, type Group, Tween } from '../../../engine';

export interface ResultOptions {
  /** Whether a cell gets an impact animation that delays the next ones. */
  rare?(cell: DisplayObject, index: number): boolean;
  /** Delay of the first cell, and delay between cells, in ms. */
  first?: number;
  step?: number;
}

const BLOW = 600;
const size = (scale: number) => ({ scaleX: scale, scaleY: scale });

/**
 * Shows drawn results one by one. `done` runs exactly once: after the last one, when the player skips, or when the group leaves the stage.
 * Returns a function that skips the animation.
 */
export function playResults(
  group: Group,
  { rare = () => false, first = 100, step = 20 }: ResultOptions = {},
  done: () => void = () => {},
): () => void {
  const cells = [...group.children];
  group.validateNow();
  const { layout, explicitWidth, explicitHeight } = group;
  // Fix the cells' positions, so that each can grow from its centre. Without a layout, the group would measure as empty and be moved.
  Object.assign(group, { width: group.width, height: group.height });
  group.layout = null;
  for (const cell of cells) center(cell, 1);
  let running = true;
  const end = (): void => {
    if (!running) return;
    running = false;
    group.removeEventListener(Event.REMOVED_FROM_STAGE, end);
    for (const cell of cells) {
      Tween.removeTweens(cell);
      Object.assign(cell, size(1));
      center(cell, -1);
    }
    Object.assign(group, { layout, width: explicitWidth, height: explicitHeight });
    done();
  };
  group.addEventListener(Event.REMOVED_FROM_STAGE, end);
  let wait = first;
  let left = cells.length;
  const arrived = (): void => {
    if (--left === 0) end();
  };
  for (const [i, cell] of cells.entries()) {
    const tween = Tween.get(cell, { override: true }).set(size(0));
    if (rare(cell, i)) {
      tween
        .wait(wait + 200)
        .to(size(1.33), 50, Ease.circOut)
        .to(size(1.83), 100, Ease.circOut)
        .call(() => DisplayUtils.shakeIt(group, 13, 100, 2))
        .to(size(0.85), 100, Ease.circOut)
        .to(size(1.07), 75, Ease.circOut)
        .to(size(1), 100, Ease.circOut)
        .call(arrived);
      wait += BLOW;
    } else {
      tween.wait(wait).to(size(1.2), 300, Ease.sineOut).to(size(1), 130, Ease.sineIn).call(arrived);
      wait += step;
    }
  }
  if (!cells.length) end();
  return end;
}

function center(cell: DisplayObject, direction: 1 | -1): void {
  const [x, y] = [(cell.width / 2) * direction, (cell.height / 2) * direction];
  cell.anchorOffsetX += x;
  cell.anchorOffsetY += y;
  cell.x += x;
  cell.y += y;
}
