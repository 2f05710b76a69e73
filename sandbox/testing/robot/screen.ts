import { registry } from '../../../src/core/modules/registry';
import { BaseEuiView } from '../../../src/core/view/BaseEuiView';
import { Button, Container, type DisplayObject, Image, Label, type Stage } from '../../../src/engine';
import { GuideHand } from '../../../src/shop/guide/GuideHand';
import { TipsItem } from '../../../src/ui/popups/tips/TipsItem';
import { areaOf } from '../swipes';

// What a player sees on the stage, and what he can touch there.

/** Texts inside a part. */
export function wordsOf(part: DisplayObject): string {
  if (!part.visible || part.alpha === 0) return '';
  if (part instanceof Label) return part.text;
  return part instanceof Container ? part.children.map(wordsOf).filter(Boolean).join(' ') : '';
}

/** Name of a part in its window or cell: "PetMainView.feedBtn". */
export function nameOf(part: DisplayObject): string {
  for (let at = part.parent; at; at = at.parent)
    // Some buttons of a window's frame lie in the window.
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

/** The middle of the visible area of a part, or undefined if it is out of sight. */
export function middleOf(part: DisplayObject, stage: Stage): { x: number; y: number } | undefined {
  const area = areaOf(part, stage);
  const [from, to] = [part.localToGlobal(0, 0), part.localToGlobal(part.width, part.height)];
  const [left, right] = [Math.max(area.x, Math.min(from.x, to.x)), Math.min(area.right, Math.max(from.x, to.x))];
  const [top, bottom] = [Math.max(area.y, Math.min(from.y, to.y)), Math.min(area.bottom, Math.max(from.y, to.y))];
  return right - left < 8 || bottom - top < 8 ? undefined : { x: (left + right) / 2, y: (top + bottom) / 2 };
}

/** Whether a part reacts to taps, even if its layout has forgotten to let it take touches. */
const reacts = (part: DisplayObject): boolean => part instanceof Button || part.answersTaps;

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

/** The hand of a tutorial lies between the windows. Those above it hide it. */
function handIn(part: DisplayObject): GuideHand | undefined {
  if (!part.visible || !(part instanceof Container) || part instanceof BaseEuiView) return undefined;
  if (part instanceof GuideHand) return part;
  for (const child of part.children) {
    const hand = handIn(child);
    if (hand) return hand;
  }
  return undefined;
}

/** The control at which the hand of a tutorial points. */
export function pointedIn(stage: Stage): DisplayObject | undefined {
  const hand = handIn(stage);
  const { children = [] } = hand?.parent ?? {};
  const isHidden = children.slice(children.indexOf(hand!) + 1).some((one) => windowsOn(one).length);
  if (!hand?.handGroup.visible || isHidden) return undefined;
  const { x, y } = hand.handGroup.localToGlobal(0, 0);
  let part: DisplayObject | null = stage.touches.tappedAt(x, y);
  while (part && !reacts(part)) part = part.parent;
  return part ?? undefined;
}

export const hasDot = (part: DisplayObject): boolean =>
  part instanceof Container &&
  part.children.some(
    (one) =>
      one.visible && ((one instanceof Image && /dot/.test(String(one.source))) || registry.nameOf(one) === 'RedPoint'),
  );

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
