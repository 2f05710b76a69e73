import { Button, Container, type DisplayObject, Label, Rectangle, type Stage, TextInput } from '../src/engine';
import { areaOf, targetsIn } from './swipes';

/** Minimum sizes in px of the stage, which is 720 px wide. On a phone of 360 px width, they are half as large. */
export const LEAST_LETTERS = 20;
export const LEAST_TARGET = 72;
/** Tolerance in px for rounding. */
const SLACK = 0.6;
const STEP = 4;
/** Overlaps in px that are invisible, because letters do not fill their lines. */
const [BESIDE, ABOVE] = [4, 8];

/** Scale of an object on the stage. */
function scaleOf(part: DisplayObject): number {
  const [from, to] = [part.localToGlobal(0, 0), part.localToGlobal(0, 1)];
  return Math.hypot(to.x - from.x, to.y - from.y);
}

function onStage(part: DisplayObject, { x, y, width, height }: Rectangle): Rectangle {
  const [from, to] = [part.localToGlobal(x, y), part.localToGlobal(x + width, y + height)];
  return new Rectangle(
    Math.min(from.x, to.x),
    Math.min(from.y, to.y),
    Math.abs(to.x - from.x),
    Math.abs(to.y - from.y),
  );
}

/** All visible labels with a text. */
function labelsIn(part: DisplayObject): Label[] {
  if (!part.visible || !part.scaleX || part.alpha < 0.05) return [];
  if (part instanceof Label) return part.text.trim() ? [part] : [];
  return part instanceof Container ? part.children.flatMap(labelsIn) : [];
}

/** Areas of the lines of a text on the stage. */
const linesOf = (label: Label): Rectangle[] => label.boxesOf(0, label.text.length).map((line) => onStage(label, line));

export function smallTexts(view: DisplayObject, labelOf: (part: DisplayObject) => string): string[] {
  return labelsIn(view).flatMap((label) => {
    const size = label.size * scaleOf(label);
    return size < LEAST_LETTERS - SLACK
      ? [`${labelOf(label)} "${label.text}" has letters of ${size.toFixed(1)} px`]
      : [];
  });
}

const quote = (label: Label): string => `"${label.text.slice(0, 24)}"`;

/** Texts that leave the screen or their button, or that are clipped at the side. */
export function cutTexts(view: DisplayObject, stage: Stage): string[] {
  return labelsIn(view).flatMap((label) => {
    const area = areaOf(label, stage);
    const lines = linesOf(label);
    const found: string[] = [];
    const middle = lines.some(({ x, y, width, height }) => area.contains(x + width / 2, y + height / 2));
    if (middle && lines.some(({ x, right }) => x < area.x - BESIDE || right > area.right + BESIDE))
      found.push(`${quote(label)} is cut off at the side`);
    let at = label.parent;
    while (at && !(at instanceof Button)) at = at.parent;
    if (at) {
      const box = onStage(at, new Rectangle(0, 0, at.width, at.height));
      if (lines.some(({ x, right }) => x < box.x - BESIDE || right > box.right + BESIDE))
        found.push(`${quote(label)} is wider than its button`);
    }
    return found;
  });
}

/** Texts that cover each other. */
export function mixedTexts(view: DisplayObject, stage: Stage): string[] {
  const labels = labelsIn(view).map((label) => {
    const area = areaOf(label, stage);
    return { label, lines: linesOf(label).map((line) => line.cutTo(area)) };
  });
  const found: string[] = [];
  for (const [at, one] of labels.entries())
    for (const other of labels.slice(at + 1)) {
      const isMixed = one.lines.some((line) =>
        other.lines.some(
          (line2) =>
            Math.min(line.right, line2.right) - Math.max(line.x, line2.x) > BESIDE &&
            Math.min(line.bottom, line2.bottom) - Math.max(line.y, line2.y) > ABOVE,
        ),
      );
      if (isMixed) found.push(`${quote(one.label)} and ${quote(other.label)} cover each other`);
    }
  return found;
}

/** How far a touch beside the middle of a component still reaches it, in both directions together. */
function reachOf(part: DisplayObject, { touches }: Stage, x: number, y: number, right: number, down: number): number {
  const isInside = (target: DisplayObject | null): boolean => {
    for (let at = target; at; at = at.parent) if (at === part) return true;
    return false;
  };
  const far = (way: number): number => {
    for (let step = 0; step < LEAST_TARGET; step += STEP)
      if (!isInside(touches.tappedAt(x + right * way * step, y + down * way * step))) return step;
    return LEAST_TARGET;
  };
  return far(1) + far(-1);
}

/** Controls that a finger misses easily. What counts is the area that reacts, which is often larger than the component. */
export function smallTargets(view: DisplayObject, stage: Stage, labelOf: (part: DisplayObject) => string): string[] {
  return targetsIn(view).flatMap((part) => {
    const scale = scaleOf(part);
    const [width, height] = [part.width * scale, part.height * scale];
    const { x, y } = part.localToGlobal(part.width / 2, part.height / 2);
    const area = areaOf(part, stage);
    const isAtEdge =
      x - width / 2 < area.x || y - height / 2 < area.y || x + width / 2 > area.right || y + height / 2 > area.bottom;
    if (part instanceof TextInput || !part.answersTaps || isAtEdge || Math.min(width, height) >= LEAST_TARGET)
      return [];
    const reach = [reachOf(part, stage, x, y, 1, 0), reachOf(part, stage, x, y, 0, 1)];
    // Something may lie on the middle, such as a number of its own.
    const isSmall = reach[0] && Math.min(...reach) < LEAST_TARGET;
    return isSmall
      ? [
          `${labelOf(part)} (${Math.round(width)} × ${Math.round(height)}) takes touches on only ${reach.join(' × ')} px`,
        ]
      : [];
  });
}
