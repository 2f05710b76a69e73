import {
  Button,
  Container,
  type DisplayObject,
  ItemTapEvent,
  List,
  Rectangle,
  Scroller,
  type Stage,
  TouchEvent,
} from '../src/engine';

const SWIPES = 25;
/** Length of a swipe in px, and how many moves of the finger it has. */
const [LENGTH, MOVES] = [300, 6];
const FINGER = 9;
/** Shares of its width and height at which a part is touched. */
const SPOTS = [0.1, 0.3, 0.5, 0.7, 0.9];

type Pass = (seconds: number) => Promise<void>;

/** All that can be tapped, also what lies outside the screen. */
function targetsIn(part: DisplayObject): DisplayObject[] {
  if (!part.visible || (part instanceof Container && !part.touchChildren)) return [];
  const isTarget = part.touchEnabled && part.width > 0 && part.height > 0;
  const isCell = part.parent instanceof List && part.parent.hasEventListener(ItemTapEvent.ITEM_TAP);
  const reacts = part instanceof Button || part.hasEventListener(TouchEvent.TAP) || isCell;
  const inner = part instanceof Container ? part.children.flatMap(targetsIn) : [];
  return isTarget && reacts ? [part, ...inner] : inner;
}

const middleOf = (part: DisplayObject) => part.localToGlobal(part.width / 2, part.height / 2);

function* above(part: DisplayObject): Generator<Container> {
  for (let at = part.parent; at; at = at.parent) yield at;
}

/** The part of the screen in which something shows, as its ancestors clip it. */
function areaOf(part: DisplayObject, stage: Stage): Rectangle {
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

const isInView = (part: DisplayObject, stage: Stage): boolean => {
  const { x, y } = middleOf(part);
  return areaOf(part, stage).contains(x, y);
};

const scrollerOf = (part: DisplayObject): Scroller | undefined =>
  [...above(part)].find((at): at is Scroller => at instanceof Scroller && (at.maxScrollH > 0 || at.maxScrollV > 0));

/** Swipes like a finger until the part shows, or nothing moves any more. */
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

/** What lies over a part that shows, so that a finger gets to it nowhere. */
function coverOf(part: DisplayObject, stage: Stage): DisplayObject | undefined {
  let cover: DisplayObject | undefined;
  for (const across of SPOTS)
    for (const down of SPOTS) {
      const { x, y } = part.localToGlobal(part.width * across, part.height * down);
      const hit = stage.hitTest(x, y);
      if (
        !hit ||
        hit === part ||
        [...above(hit)].includes(part as Container) ||
        [...above(part)].includes(hit as Container)
      )
        return undefined;
      cover = hit;
    }
  return cover;
}

/** What lies between the two ends of a scroller shows on the way. */
function endsOf(parts: readonly DisplayObject[]): Map<Scroller, DisplayObject> {
  const ends = new Map<Scroller, DisplayObject>();
  for (const part of parts) {
    const scroller = scrollerOf(part);
    if (scroller) ends.set(scroller, part);
  }
  return ends;
}

/** Looks for everything that a player could tap but not reach: off the screen, clipped away for good, or covered. */
export async function findOutOfReach(
  view: DisplayObject,
  stage: Stage,
  pass: Pass,
  labelOf: (part: DisplayObject) => string,
): Promise<string[]> {
  // What is as large as the screen is the ground of a window.
  const targets = () =>
    targetsIn(view).filter(({ width, height }) => width < stage.width || height < 0.8 * stage.height);
  const isOff = (part: DisplayObject): boolean => !isInView(part, stage);
  const isFaulty = (part: DisplayObject): boolean => (isOff(part) ? !scrollerOf(part) : !!coverOf(part, stage));
  // Some of it may still be on its way.
  for (let waits = 0; waits < 8 && targets().some(isFaulty); waits++) await pass(0.5);
  const found = targets()
    .filter(isFaulty)
    .map((part) => {
      const cover = isOff(part) ? undefined : coverOf(part, stage);
      return `${labelOf(part)} ${cover ? `is covered by ${labelOf(cover)}` : 'lies out of sight'}`;
    });
  for (const [scroller, part] of endsOf(targets().filter(isOff)))
    if (!(await bringIntoView(part, scroller, stage, pass)))
      found.push(`${labelOf(part)} cannot be scrolled into view`);
  return [...new Set(found)];
}
