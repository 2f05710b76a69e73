import { registry } from '../../../src/core/modules/registry';
import { BaseEuiView } from '../../../src/core/view/BaseEuiView';
import {
  Button,
  Container,
  type DisplayObject,
  Image,
  ItemRenderer,
  Label,
  Scroller,
  type Stage,
  TouchEvent,
} from '../../../src/engine';
import { GuideHand } from '../../../src/shop/guide/GuideHand';
import { type GuideTarget, placeOf } from '../../../src/shop/guide/GuideViewTable';
import { TipsItem } from '../../../src/ui/popups/tips/TipsItem';
import { areaOf } from '../swipes';

// What a player sees on the stage, and what he can touch there.

const WHITE = 0xffffff;
/** A red dot, or a reward that can be claimed. */
const DOT = /\w_dot|(^|\|)receive(\||$)/;
/** Maximum distance in px of a red dot from the corner of the button to which it belongs. */
const ON_CORNER = 40;

/** Texts inside a part. */
export function wordsOf(part: DisplayObject): string {
  if (!part.visible || part.alpha === 0) return '';
  if (part instanceof Label) return part.text;
  return part instanceof Container ? part.children.map(wordsOf).filter(Boolean).join(' ') : '';
}

/** Name of a part in its window or cell: "PetMainView.feedBtn". */
export function nameOf(part: DisplayObject): string {
  for (let at = part.parent; at; at = at.parent)
    // Buttons of the frame `mCommonWindowBg` can be children of the window.
    for (const owner of [at, at instanceof BaseEuiView && at.mCommonWindowBg]) {
      const name = Object.entries(owner || {}).find(([, value]) => value === part)?.[0];
      if (name && /^[a-z]/i.test(name)) return `${registry.nameOf(owner)}.${name}`;
    }
  return registry.nameOf(part);
}

/** The open windows, the frontmost last. Some only show something above the others and take no touches. */
export function windowsOn(part: DisplayObject): BaseEuiView[] {
  if (!part.visible || !(part instanceof Container)) return [];
  if (part instanceof BaseEuiView) return part.touchEnabled || part.touchChildren ? [part] : [];
  return part.children.flatMap(windowsOn);
}

/** The part itself. If it has no size of its own, such as a speech bubble, the largest part in it. */
function bodyOf(part: DisplayObject): DisplayObject {
  const sizeOf = ({ width, height }: DisplayObject) => width * height;
  return sizeOf(part) ? part : partsIn(part).sort((one, other) => sizeOf(other) - sizeOf(one))[0];
}

/** The middle of the visible area of a part, or undefined if it is out of sight. */
export function middleOf(whole: DisplayObject, stage: Stage): { x: number; y: number } | undefined {
  const part = bodyOf(whole);
  const area = areaOf(part, stage);
  // Figures stand on their origin.
  const body = part.contentBounds();
  const [from, to] = [part.localToGlobal(body.x, body.y), part.localToGlobal(body.right, body.bottom)];
  const [left, right] = [Math.max(area.x, Math.min(from.x, to.x)), Math.min(area.right, Math.max(from.x, to.x))];
  const [top, bottom] = [Math.max(area.y, Math.min(from.y, to.y)), Math.min(area.bottom, Math.max(from.y, to.y))];
  return right - left < 8 || bottom - top < 8 ? undefined : { x: (left + right) / 2, y: (top + bottom) / 2 };
}

/** All visible parts of a part. */
export const partsIn = (part: DisplayObject): DisplayObject[] =>
  part.visible ? [part, ...(part instanceof Container ? part.children.flatMap(partsIn) : [])] : [];

/** Whether a part reacts to taps, even if its layout has forgotten to let it take touches. */
const reacts = (part: DisplayObject): boolean =>
  part instanceof Button ||
  part.answersTaps ||
  (part instanceof ItemRenderer && part.countListeners(TouchEvent.BEGIN) > 0);

/** The control that a touch reaches. */
export function controlAt(stage: Stage, x: number, y: number): DisplayObject | null {
  let part: DisplayObject | null = stage.touches.tappedAt(x, y);
  while (part && !reacts(part)) part = part.parent;
  return part;
}

/** Everything in a part that a finger can hit. */
export function controlsIn(part: DisplayObject, stage: Stage): DisplayObject[] {
  if (!part.visible || (part instanceof Container && part.covered)) return [];
  const inner =
    part instanceof Container && part.touchChildren ? part.children.flatMap((one) => controlsIn(one, stage)) : [];
  if (!reacts(part)) return inner;
  const isBackground = part.width > 0.95 * stage.width && part.height > 0.8 * stage.height;
  const at = isBackground ? undefined : middleOf(part, stage);
  const hit = at && stage.touches.tappedAt(at.x, at.y);
  return hit && (hit === part || (part instanceof Container && part.contains(hit))) ? [part, ...inner] : inner;
}

/** Lists that continue beyond their visible part. */
export function longListsIn(part: DisplayObject): Scroller[] {
  if (!part.visible || !(part instanceof Container) || part.covered) return [];
  const inner = part.children.flatMap(longListsIn);
  return part instanceof Scroller && part.maxScrollV + part.maxScrollH > 1 ? [part, ...inner] : inner;
}

/** The hand of a tutorial, if no window covers it. */
function handIn(part: DisplayObject): GuideHand | undefined {
  const isHand = (one: DisplayObject): one is GuideHand => one instanceof GuideHand;
  const front = (one: DisplayObject): DisplayObject | undefined => {
    if (!one.visible || !(one instanceof Container)) return undefined;
    if (one instanceof BaseEuiView || isHand(one)) return one;
    return one.children.toReversed().map(front).find(Boolean);
  };
  const found = front(part);
  return found && isHand(found) ? found : undefined;
}

/** The control at which the hand of a tutorial points, or the tutorial's text, and where to touch it. */
export function pointedIn(stage: Stage): { part: DisplayObject; x: number; y: number } | undefined {
  const { handGroup, talkGroup } = handIn(stage) ?? {};
  if (talkGroup?.visible) return { part: talkGroup, x: stage.width / 2, y: stage.height / 2 };
  if (!handGroup?.visible) return undefined;
  const { x, y } = handGroup.localToGlobal(0, 0);
  const hit = stage.touches.tappedAt(x, y);
  return hit ? { part: controlAt(stage, x, y) ?? hit, x, y } : undefined;
}

/** From where to where the hand of a tutorial drags something. */
export function dragIn(stage: Stage): { from: { x: number; y: number }; to: { x: number; y: number } } | undefined {
  const hand = handIn(stage);
  const { target, dragTarget } = (hand ?? {}) as unknown as Record<'target' | 'dragTarget', GuideTarget | null>;
  if (!hand?.dragImg.visible || !target || !dragTarget) return undefined;
  const [from, to] = [target, dragTarget].map((place) => middleOf(placeOf(place).target, stage));
  return from && to && { from, to };
}

/** Whether a part belongs to a cell of a list, such as the button that refuses one applicant. */
export function isInCell({ parent }: DisplayObject): boolean {
  return !!parent && (parent instanceof ItemRenderer || isInCell(parent));
}

/** Whether a part looks as if it could not be used now. */
export const isGrey = ({ filters, tint }: DisplayObject & { tint?: number }): boolean =>
  !!filters?.length || (tint ?? WHITE) !== WHITE;

/** Whether a red dot lies on the upper right corner of a part, but beside it in the layout. */
function hasDotOnCorner(part: DisplayObject): boolean {
  const corner = part.localToGlobal(part.width, 0);
  const isNear = (dot: DisplayObject): boolean => {
    const { x, y } = dot.localToGlobal(dot.width / 2, dot.height / 2);
    return Math.hypot(x - corner.x, y - corner.y) < ON_CORNER;
  };
  return !!part.parent?.children.some((one) => one instanceof Image && DOT.test(lookOf(one)) && isNear(one));
}

/** Whether a red dot shows on a part, or it contains a reward that can be claimed. */
export const hasDot = (part: DisplayObject): boolean => DOT.test(lookOf(part)) || hasDotOnCorner(part);

/** Time in ms since the newest message appeared. */
export const newsAge = (part: DisplayObject): number =>
  part instanceof TipsItem
    ? part.age
    : Math.min(Number.POSITIVE_INFINITY, ...(part instanceof Container ? part.children.map(newsAge) : []));

/** Texts, pictures and states of a part, without running times. */
export function lookOf(part: DisplayObject): string {
  if (!part.visible || part.alpha === 0 || part.scaleX === 0) return '';
  const { source, text, selected, currentState, enabled } = part as DisplayObject & Partial<Record<string, unknown>>;
  const own = [source, text, selected && 'selected', currentState, enabled === false && 'off'];
  const inner = part instanceof Container ? part.children.map(lookOf) : [];
  return [...own.filter((one) => typeof one === 'string'), ...inner]
    .filter(Boolean)
    .join('|')
    .replace(/\d+(?=[:：秒分时])|[:：]\d+/g, '');
}
