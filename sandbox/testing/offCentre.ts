import { Falling } from '../../src/activity/base/Falling';
import { Bitmap, Container, type DisplayObject, Rectangle, type Stage } from '../../src/engine';
import type { ShowAllRootView } from '../../src/launcher/screen/ShowAllRootView';
import { FirstMove } from '../../src/modes/base/miniGames/FirstMove';
import { areaOf } from './swipes';

/** Width and height of the stage on a phone and on a tablet. */
const PHONE = [720, 1280] as const;
export const TABLET = [960, 1280] as const;
/** Width in px from which a part should stay in the middle of a wide page. */
const LARGE = 330;
/** Tolerance in px for the difference between the margins at both sides. */
const EVEN = 40;
/** Height in px from which a picture counts as a scene, and its largest margin on a phone. */
const [HIGH, EDGE] = [300, 4];

type Areas = Map<DisplayObject, Rectangle>;

/** The visible width of a part, without empty space. */
function measure(part: DisplayObject, stage: Stage, areas: Areas): Rectangle | undefined {
  if (!part.visible || !part.alpha || !part.width || !part.height) return undefined;
  // Flakes fall anywhere, and a hand moves.
  if (part instanceof Falling || part instanceof FirstMove) return undefined;
  const inner = part instanceof Container ? part.children.flatMap((child) => measure(child, stage, areas) ?? []) : [];
  if (part instanceof Container && part.children.length && !inner.length) return undefined;
  const [from, to] = [part.localToGlobal(0, 0), part.localToGlobal(part.width, part.height)];
  const sides = inner.length ? inner.flatMap(({ x, right }) => [x, right]) : [from.x, to.x];
  const view = areaOf(part, stage);
  const x = Math.max(view.x, Math.min(...sides));
  const area = new Rectangle(x, from.y, Math.min(view.right, Math.max(...sides)) - x, Math.abs(to.y - from.y));
  areas.set(part, area);
  return area;
}

/** Gives the page another shape. */
export function resize(stage: Stage, width: number, height: number): void {
  (stage.screenAdapter as ShowAllRootView).setScreenParam({ maxWidth: width });
  stage.setScreenSize(width, height);
  stage.validateNow();
}

function areasOn(stage: Stage, view: DisplayObject, size: readonly [number, number]): Areas {
  resize(stage, ...size);
  const areas: Areas = new Map();
  measure(view, stage, areas);
  return areas;
}

/** Finds parts that are in the middle of a phone's screen, but at one side of a wide page, and scenes that do not fill a wide page. */
export function findOffCentre(view: DisplayObject, stage: Stage, labelOf: (part: DisplayObject) => string): string[] {
  const { stageWidth, stageHeight } = stage;
  const [wide, narrow] = [TABLET, PHONE].map((size) => areasOn(stage, view, size));
  resize(stage, stageWidth, stageHeight);
  const found = new Map<DisplayObject, string>();
  for (const [part, { x, right }] of wide) {
    const before = narrow.get(part);
    if (!before || before.width < LARGE) continue;
    const [left, rest] = [x, TABLET[0] - right];
    const wasEven = Math.abs(before.x - (PHONE[0] - before.right)) <= EVEN;
    if (wasEven && Math.abs(left - rest) > 2 * EVEN)
      found.set(part, `is not in the middle of a wide page: ${left}, ${rest}`);
    else if (part instanceof Bitmap && before.x < EDGE && before.height > HIGH && left > EVEN)
      found.set(part, `does not fill a wide page: ${left}`);
  }
  const parts = [...found.keys()];
  return parts
    .filter((part) => !parts.some((other) => other !== part && part instanceof Container && part.contains(other)))
    .map((part) => `${labelOf(part)} ${found.get(part)}`);
}
