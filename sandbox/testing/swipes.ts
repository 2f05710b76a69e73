import { GameMap } from '../../src/battle/map/GameMap';
import { TileScene } from '../../src/battle/map/tiles/TileScene';
import { Button, Container, type DisplayObject, Rectangle, Scroller, type Stage } from '../../src/engine';

const SWIPES = 25;
/** Length of a swipe in px, and number of touch moves in it. */
const [LENGTH, MOVES] = [300, 6];
const FINGER = 9;

type Pass = (seconds: number) => Promise<void>;

/** All components that react to taps, including those outside the screen. */
export function targetsIn(part: DisplayObject): DisplayObject[] {
  if (!part.visible || (part instanceof Container && part.covered)) return [];
  const reacts = part.touchEnabled && part.width > 0 && part.height > 0 && (part instanceof Button || part.answersTaps);
  const inner = part instanceof Container && part.touchChildren ? part.children.flatMap(targetsIn) : [];
  return reacts ? [part, ...inner] : inner;
}

const middleOf = (part: DisplayObject) => part.localToGlobal(part.width / 2, part.height / 2);

/** All ancestors of a component, the nearest first. */
export function* above(part: DisplayObject): Generator<Container> {
  for (let at = part.parent; at; at = at.parent) yield at;
}

/** The player walks to things on a map. */
export const isOnMap = (part: DisplayObject): boolean =>
  [...above(part)].some((at) => at === GameMap.m_Group || at instanceof TileScene);

/** The visible area of a component, considering the clipping of its ancestors. */
export function areaOf(part: DisplayObject, stage: Stage): Rectangle {
  let [left, top, right, bottom] = [0, 0, stage.width, stage.height];
  for (const at of above(part)) {
    const clip = at.scrollRect;
    if (!clip) continue;
    const [from, to] = [at.localToGlobal(clip.x, clip.y), at.localToGlobal(clip.x + clip.width, clip.y + clip.height)];
    left = Math.max(left, from.x);
    top = Math.max(top, from.y);
    right = Math.min(right, to.x);
    bottom = Math.min(bottom, to.y);
  }
  return new Rectangle(left, top, Math.max(0, right - left), Math.max(0, bottom - top));
}

/** Whether the centre of a component is on the screen and not clipped. */
export const isInView = (part: DisplayObject, stage: Stage): boolean => {
  const { x, y } = middleOf(part);
  return areaOf(part, stage).contains(x, y);
};

const scrollerOf = (part: DisplayObject): Scroller | undefined =>
  [...above(part)].find((at): at is Scroller => at instanceof Scroller && (at.maxScrollH > 0 || at.maxScrollV > 0));

/** Swipes until the component is visible or the scroller stops. */
async function bringIntoView(part: DisplayObject, scroller: Scroller, stage: Stage, pass: Pass): Promise<boolean> {
  for (let swipe = 0; swipe < SWIPES && part.stage; swipe++) {
    if (isInView(part, stage)) return true;
    const before = middleOf(part);
    const port = areaOf(scroller.viewport!.getChildAt(0) ?? part, stage);
    const from = { x: port.x + port.width / 2, y: port.y + port.height / 2 };
    const step = (to: number, at: number) => Math.max(-LENGTH, Math.min(LENGTH, to - at));
    const way = {
      x: scroller.maxScrollH > 0 ? step(from.x, before.x) : 0,
      y: scroller.maxScrollV > 0 ? step(from.y, before.y) : 0,
    };
    // A late answer may have opened another window above.
    if (!scroller.contains(stage.touches.tappedAt(from.x, from.y))) return true;
    stage.touches.begin(FINGER, from.x, from.y);
    for (let move = 1; move <= MOVES; move++) {
      stage.touches.move(FINGER, from.x + (way.x * move) / MOVES, from.y + (way.y * move) / MOVES);
      await pass(0.1);
    }
    stage.touches.end(FINGER, from.x + way.x, from.y + way.y);
    await pass(0.5);
    const after = middleOf(part);
    if (Math.hypot(after.x - before.x, after.y - before.y) < 1) break;
  }
  return !part.stage || isInView(part, stage);
}

/** For each scroller, its outermost component. Those in between appear on the way. */
function endsOf(parts: readonly DisplayObject[]): Map<Scroller, DisplayObject> {
  const ends = new Map<Scroller, DisplayObject>();
  for (const part of parts) {
    const scroller = scrollerOf(part);
    if (scroller) ends.set(scroller, part);
  }
  return ends;
}

/** Finds all controls that the player cannot bring into view: off the screen, or permanently clipped. */
export async function findOutOfReach(
  view: DisplayObject,
  stage: Stage,
  pass: Pass,
  labelOf: (part: DisplayObject) => string,
): Promise<string[]> {
  // A component as large as the screen is the background of a window.
  const targets = () =>
    targetsIn(view).filter((part) => (part.width < stage.width || part.height < 0.8 * stage.height) && !isOnMap(part));
  const isOff = (part: DisplayObject): boolean => !isInView(part, stage);
  const isLost = (part: DisplayObject): boolean => isOff(part) && !scrollerOf(part);
  // Wait for running animations.
  for (let waits = 0; waits < 8 && targets().some(isLost); waits++) await pass(0.5);
  const found = targets()
    .filter(isLost)
    .map((part) => `${labelOf(part)} lies out of sight`);
  for (const [scroller, part] of endsOf(targets().filter(isOff)))
    if (!(await bringIntoView(part, scroller, stage, pass)))
      found.push(`${labelOf(part)} cannot be scrolled into view`);
  return [...new Set(found)];
}
