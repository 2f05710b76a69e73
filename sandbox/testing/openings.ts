import type { BaseEuiView } from '../../src/core/view/BaseEuiView';
import { Container, type DisplayObject, Rect, type Stage } from '../../src/engine';

/** Tolerance in px. Some windows shake when they open. */
const SAME = 16;

/** The object that grows when a window opens. */
export const growingPart = (view: BaseEuiView): Container | undefined => {
  const { popAniTarget } = view as unknown as { popAniTarget?: DisplayObject };
  return popAniTarget instanceof Container && popAniTarget.stage ? popAniTarget : undefined;
};

/** The transparent areas that darken what lies below them. */
const shadesIn = (part: DisplayObject): Rect[] => {
  if (!part.visible) return [];
  if (part instanceof Rect) return part.fillAlpha < 1 ? [part] : [];
  return part instanceof Container ? part.children.flatMap(shadesIn) : [];
};

function covers(part: Rect, { stageWidth, stageHeight }: Stage): boolean {
  const { x, y, right, bottom } = part.getBounds(null);
  return x <= 0 && y <= 0 && right >= stageWidth && bottom >= stageHeight;
}

/** The size of an object, and its centre on the stage, which the animation does not move. */
function placeOf(part: Container): number[] {
  const { width, height } = part;
  const { x, y } = part.localToGlobal(width / 2, height / 2);
  return [width, height, x, y].map(Math.round);
}

/**
 * Called in the first frame of a window. The returned function, called after the opening animation, tells what has changed: the window's size or
 * place, or a dark ground that did not cover the screen at first.
 */
export function watchOpening(view: BaseEuiView, stage: Stage): () => string[] {
  const part = growingPart(view);
  const before = part && placeOf(part);
  const small = shadesIn(view).filter((shade) => !covers(shade, stage));
  return () => {
    if (!view.stage) return [];
    const now = part?.stage && placeOf(part);
    const isMoved = before && now && before.some((value, i) => Math.abs(value - now[i]) > SAME);
    return [
      ...(isMoved ? [`opens with the size and centre ${before}, and then has ${now}`] : []),
      ...(small.some((shade) => covers(shade, stage)) ? ['opens over a ground that does not cover the screen'] : []),
    ];
  };
}
