import {
  Button,
  Component,
  Container,
  type DisplayObject,
  type Label,
  Rectangle,
  Scroller,
  type Stage,
} from '../../src/engine';
import { labelsIn, scaleOf } from './readability';
import { above, areaOf, isOnMap } from './swipes';

/** Tolerance in px: lines are slightly larger than their letters. */
const [BESIDE, ABOVE] = [6, 8];
/** Numbers, levels, ranks and names, which must stay in one line. */
const SHORT = /^\S{1,5}$/;
/** Texts that may be covered or leave the screen. */
const FREE = [
  'MapEntityTxt', // People and things on a map, which the player moves.
  'ChatMainShowItem', // Older messages leave the strip at its edge.
  'IslandBuildingUI', // Names on a map, which the player moves.
  'IslandSmallMap', // Names on a map, below its legend.
  'HorseRaceCardItem', // A fan of cards.
  'TeamFightHexTileCell', // Developer tool.
  'StairsItem', // The player climbs the stairs, below the title.
];

/** News above an icon, which takes the place of its caption. */
const isNews = (part: DisplayObject): boolean => part instanceof Component && part.skinName === 'EntryNewsSkin';

type LabelOf = (part: DisplayObject) => string;

/** The area of the letters on the stage. */
function lettersOf(label: Label): Rectangle {
  const lines = label.boxesOf(0, label.text.length);
  const from = label.localToGlobal(Math.min(...lines.map(({ x }) => x)), Math.min(...lines.map(({ y }) => y)));
  const to = label.localToGlobal(
    Math.max(...lines.map(({ right }) => right)),
    Math.max(...lines.map(({ bottom }) => bottom)),
  );
  return new Rectangle(from.x, from.y, to.x - from.x, to.y - from.y);
}

/** The common area of two rectangles. Its size is negative if they are apart. */
function overlap(one: Rectangle, other: Rectangle): Rectangle {
  const [x, y] = [Math.max(one.x, other.x), Math.max(one.y, other.y)];
  return new Rectangle(x, y, Math.min(one.right, other.right) - x, Math.min(one.bottom, other.bottom) - y);
}

/** All visible buttons, in the order in which they are drawn. */
function buttonsIn(part: DisplayObject): Button[] {
  if (!part.visible || !part.scaleX || part.alpha < 0.05) return [];
  if (part instanceof Button) return [part];
  return part instanceof Container ? part.children.flatMap(buttonsIn) : [];
}

/** Whether an object is drawn above another one. Neither contains the other. */
function isAbove(one: DisplayObject, other: DisplayObject): boolean {
  const ways = [one, other].map((part) => [part, ...above(part)].reverse());
  const fork = ways[0].findIndex((part, i) => part !== ways[1][i]);
  const parent = ways[0][fork - 1] as Container;
  return parent.getChildIndex(ways[0][fork]) > parent.getChildIndex(ways[1][fork]);
}

/** The button that covers a text, if any. */
function coverOf(label: Label, seen: Rectangle, buttons: readonly Button[], stage: Stage): Button | undefined {
  const parents = [...above(label)];
  return buttons.find((button) => {
    if (parents.includes(button)) return false;
    const { x, y } = button.localToGlobal(0, 0);
    const scale = scaleOf(button);
    const place = new Rectangle(x, y, button.width * scale, button.height * scale);
    const both = overlap(seen, overlap(place, areaOf(button, stage)));
    return both.width > BESIDE && both.height > ABOVE && isAbove(button, label);
  });
}

/** Finds texts that are cut off, broken, wider than their button, or covered by buttons or other texts. */
export function findCutTexts(view: DisplayObject, stage: Stage, labelOf: LabelOf): string[] {
  const buttons = buttonsIn(view);
  const texts = labelsIn(view).flatMap((label) => {
    const parents = [...above(label)];
    const name = labelOf(label);
    if (parents.some(({ mask }) => mask) || FREE.some((part) => name.startsWith(part))) return [];
    const letters = lettersOf(label);
    const seen = overlap(letters, areaOf(label, stage));
    return seen.width > 0 && seen.height > 0
      ? [{ what: `${name} "${label.text}"`, label, letters, seen, parents }]
      : [];
  });
  return texts.flatMap(({ what, label, letters, seen, parents }, i) => {
    const found: string[] = [];
    const scrollers = parents.filter((part) => part instanceof Scroller);
    const isCutBeside = letters.width - seen.width > BESIDE && !scrollers.some(({ canScrollH }) => canScrollH);
    const isCutAbove = letters.height - seen.height > ABOVE && !scrollers.some(({ canScrollV }) => canScrollV);
    if (isCutBeside || isCutAbove) found.push(`${what} is cut off`);
    const button = parents.find((part) => part instanceof Button);
    if (button && letters.width > button.width * scaleOf(button) + 2 * BESIDE)
      found.push(`${what} is wider than its button`);
    if (SHORT.test(label.text) && label.numLines > 1) found.push(`${what} is broken into ${label.numLines} lines`);
    const cover = isOnMap(label) ? undefined : coverOf(label, seen, buttons, stage);
    if (cover) found.push(`${what} is covered by ${labelOf(cover)}`);
    for (const other of texts.slice(i + 1)) {
      // The player moves the map below the buttons.
      if (isOnMap(label) !== isOnMap(other.label) || other.parents.some(isNews)) continue;
      const both = overlap(seen, other.seen);
      if (both.width > BESIDE && both.height > ABOVE) found.push(`${what} is covered by ${other.what}`);
    }
    return found;
  });
}
