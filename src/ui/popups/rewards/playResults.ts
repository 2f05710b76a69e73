import { DisplayUtils } from '../../../core/effects/DisplayUtils';
import { type DisplayObject, Ease, Event, type Group, Tween } from '../../../engine';

export interface ResultOptions {
  /** Such a cell comes with a blow, and the next ones wait for it. */
  rare?(cell: DisplayObject, index: number): boolean;
  /** When the first one comes, and how long after it each next one, in ms. */
  first?: number;
  step?: number;
}

const BLOW = 600;
const size = (scale: number) => ({ scaleX: scale, scaleY: scale });

/**
 * What was drawn pops up one by one. `done` runs once: when the last has come, when somebody skips the rest, or when the group
 * leaves the screen, so nothing stays locked. Answers how to skip.
 */
export function playResults(
  group: Group,
  { rare = () => false, first = 100, step = 20 }: ResultOptions = {},
  done: () => void = () => {},
): () => void {
  const cells = [...group.children];
  group.validateNow();
  const { layout } = group;
  // Each one grows from its middle, and keeps its place meanwhile.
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
    group.layout = layout;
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
