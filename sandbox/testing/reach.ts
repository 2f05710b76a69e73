import { Button, Component, Container, type DisplayObject, type Stage, TouchEvent } from '../../src/engine';
import { above, isInView, targetsIn } from './swipes';

/** Share of the screen's width and height from which a part counts as a background, which may be covered. */
const BACKGROUND = 0.6;

/** Things that walk on a map, so that they can be below any control for a while. */
const WALKING = /Entity\b/;

/** Records whether a tap on the centre of each control has ever reached it, in all states of all windows. */
export class Reach {
  private readonly reached = new Set<string>();
  /** Control → what covered it. */
  private readonly covered = new Map<string, string>();

  constructor(
    private readonly stage: Stage,
    private readonly labelOf: (part: DisplayObject) => string,
  ) {}

  /** Checks all visible controls of a window. Returns whether all of them have been reached at least once. */
  look(view: Container): boolean {
    // A touch finds all parts laid out.
    this.stage.validateNow();
    let isAllReached = true;
    for (const part of targetsIn(view)) {
      if (part.width > BACKGROUND * this.stage.width && part.height > BACKGROUND * this.stage.height) continue;
      const label = this.labelOf(part);
      if (WALKING.test(label)) continue;
      if (this.reached.has(label) || !isInView(part, this.stage)) continue;
      const { x, y } = part.localToGlobal(part.width / 2, part.height / 2);
      const hit = this.stage.touches.tappedAt(x, y);
      if (hit === part || (part instanceof Container && part.contains(hit))) this.reached.add(label);
      else if (view.contains(hit)) {
        this.covered.set(label, this.labelOf(hit));
        isAllReached = false;
      }
    }
    return isAllReached;
  }

  faults(): string[] {
    return [...this.covered].flatMap(([label, cover]) =>
      this.reached.has(label) ? [] : [`${label} is always covered by ${cover}`],
    );
  }
}

/** Events by which a button, or a list, switch or cell around it, notices a tap. */
const NOTICED = [TouchEvent.TAP, TouchEvent.BEGIN, 'change', 'itemTap'];

/** Coloured buttons in a window whose taps nothing notices. */
export function findIdleButtons(view: Container, labelOf: (part: DisplayObject) => string): string[] {
  // Every button listens to touches itself, to look pressed.
  const plain = new Button();
  const notices = (part: DisplayObject): boolean =>
    NOTICED.some((event) => part.countListeners(event) > (part instanceof Button ? plain.countListeners(event) : 0));
  return targetsIn(view)
    .filter((part) => part instanceof Button && part.enabled && !part.filters?.length)
    .filter((part) => ![part, ...above(part)].some((at) => view.contains(at) && at !== view && notices(at)))
    .map((part) => `${labelOf(part)} does nothing`);
}

/** Parts whose taps something else takes: blocks of a mine, and covered blocks of a treasure hunt. */
const PASSIVE = /^(MineMainBaseBlock\.touchGr|SearchTreasureBlock\.tintGr)$/;

/**
 * Groups, pictures and texts that listen to taps but receive none, because their layout lacks `touchEnabled`. Also finds parts that are hidden
 * now. Components take touches unless a layout forbids it.
 */
export function findDeafParts(view: Container, labelOf: (part: DisplayObject) => string): string[] {
  const takesTouches = (part: DisplayObject): boolean =>
    part.touchEnabled || (part instanceof Container && part.touchChildren && part.children.some(takesTouches));
  const inside = (part: DisplayObject): DisplayObject[] =>
    part instanceof Container ? part.children.flatMap((child) => [child, ...inside(child)]) : [];
  return inside(view)
    .filter((part) => !(part instanceof Component) && part.countListeners(TouchEvent.TAP) > 0 && !takesTouches(part))
    .map(labelOf)
    .filter((label) => !PASSIVE.test(label))
    .map((label) => `${label} listens to taps but takes no touch`);
}
