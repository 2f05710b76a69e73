import { Container, type DisplayObject, Label, type Stage, TextInput } from '../../src/engine';
import { areaOf, targetsIn } from './swipes';

/** Minimum sizes in px of the stage, which is 720 px wide. On a phone of 360 px width, they are half as large. */
const LEAST_LETTERS = 20;
const LEAST_TARGET = 72;
/** Minimum size in px for buttons and other controls without controls inside. Rows of them have no space for 72 px. */
const LEAST_BUTTON = 48;
/** Windows with smaller texts. */
const FREE_SIZES = [
  'BattleWin', // Words grow while they fly up.
  'CrossRivalMainView', // The map is seen from afar at first, and comes closer.
  'WidgetGallery', // Developer tool that shows extreme values.
];
/** Lines, icons and names in a text that are close together. A tap on them only explains them. Page dots repeat the arrows beside them. */
const EXPLAINED = /Attr|attrItem|TinyTalent|Buff|PopupPackageDotItem|ChatInfoCell\.playerName/;
/** Tolerance in px for rounding. */
const SLACK = 0.6;
/** Accuracy in px with which touch areas are measured. */
const STEP = 4;

/** Scale of an object on the stage. */
export function scaleOf(part: DisplayObject): number {
  const [from, to] = [part.localToGlobal(0, 0), part.localToGlobal(0, 1)];
  return Math.hypot(to.x - from.x, to.y - from.y);
}

/** All visible labels with a text. */
export function labelsIn(part: DisplayObject): Label[] {
  if (!part.visible || !part.scaleX || part.alpha < 0.05 || (part instanceof Container && part.covered)) return [];
  if (part instanceof Label) return part.text.trim() ? [part] : [];
  return part instanceof Container ? part.children.flatMap(labelsIn) : [];
}

function smallTexts(view: DisplayObject, labelOf: (part: DisplayObject) => string): string[] {
  return labelsIn(view).flatMap((label) => {
    const size = label.size * scaleOf(label);
    return size < LEAST_LETTERS - SLACK
      ? [`${labelOf(label)} "${label.text}" has letters of ${size.toFixed(1)} px`]
      : [];
  });
}

/** Length of the area that takes touches for a component, through its middle. Stops when it is long enough. */
function reachOf(part: DisplayObject, { touches }: Stage, size: number, right: number, down: number): number {
  if (size >= LEAST_TARGET) return size;
  const { x, y } = part.localToGlobal(part.width / 2, part.height / 2);
  const isInside = (step: number): boolean => {
    for (let at: DisplayObject | null = touches.tappedAt(x + right * step, y + down * step); at; at = at.parent)
      if (at === part) return true;
    return false;
  };
  // Something may lie on the middle, such as a control of its own.
  if (!isInside(0)) return LEAST_TARGET;
  let [from, to] = [-size / 2, size / 2];
  while (to - from < LEAST_TARGET && isInside(to + STEP)) to += STEP;
  while (to - from < LEAST_TARGET && isInside(from - STEP)) from -= STEP;
  return to - from;
}

/** Controls that a finger misses easily. What counts is the area that reacts, which is often larger than the component. */
function smallTargets(view: DisplayObject, stage: Stage, labelOf: (part: DisplayObject) => string): string[] {
  return targetsIn(view).flatMap((part) => {
    const scale = scaleOf(part);
    const [width, height] = [part.width * scale, part.height * scale];
    if (!part.answersTaps || Math.min(width, height) >= LEAST_TARGET) return [];
    const isInText = part instanceof Label || part instanceof TextInput || EXPLAINED.test(labelOf(part));
    const { x, y } = part.localToGlobal(part.width / 2, part.height / 2);
    const area = areaOf(part, stage);
    const isAtEdge =
      x - width / 2 < area.x || y - height / 2 < area.y || x + width / 2 > area.right || y + height / 2 > area.bottom;
    if (isInText || isAtEdge) return [];
    const reach = [reachOf(part, stage, width, 1, 0), reachOf(part, stage, height, 0, 1)].map(Math.round);
    const least = part instanceof Container && !part.touchChildren ? LEAST_BUTTON : LEAST_TARGET;
    return Math.min(...reach) < least - STEP ? [`${labelOf(part)} takes touches on only ${reach.join(' × ')} px`] : [];
  });
}

/** Finds texts and controls that are too small for a phone of 360 px width. */
export const findSmall = (
  window: string,
  view: DisplayObject,
  stage: Stage,
  labelOf: (part: DisplayObject) => string,
): string[] =>
  FREE_SIZES.includes(window) ? [] : [...smallTexts(view, labelOf), ...smallTargets(view, stage, labelOf)];
