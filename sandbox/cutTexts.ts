import { Button, type DisplayObject, type Label, Rectangle, Scroller, type Stage } from '../src/engine';
import { labelsIn, scaleOf } from './readability';
import { above, areaOf } from './swipes';

/** Tolerance in px: lines are slightly larger than their letters. */
const [BESIDE, ABOVE] = [6, 8];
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

/** Finds texts that are cut off, wider than their button, or covered by other texts. */
export function findCutTexts(view: DisplayObject, stage: Stage, labelOf: LabelOf): string[] {
  const texts = labelsIn(view).flatMap((label) => {
    const parents = [...above(label)];
    const name = labelOf(label);
    if (parents.some(({ mask }) => mask) || FREE.some((part) => name.startsWith(part))) return [];
    const letters = lettersOf(label);
    const seen = overlap(letters, areaOf(label, stage));
    return seen.width > 0 && seen.height > 0 ? [{ what: `${name} "${label.text}"`, letters, seen, parents }] : [];
  });
  return texts.flatMap(({ what, letters, seen, parents }, i) => {
    const found: string[] = [];
    const scrollers = parents.filter((part) => part instanceof Scroller);
    const isCutBeside = letters.width - seen.width > BESIDE && !scrollers.some(({ canScrollH }) => canScrollH);
    const isCutAbove = letters.height - seen.height > ABOVE && !scrollers.some(({ canScrollV }) => canScrollV);
    if (isCutBeside || isCutAbove) found.push(`${what} is cut off`);
    const button = parents.find((part) => part instanceof Button);
    if (button && letters.width > button.width * scaleOf(button) + 2 * BESIDE)
      found.push(`${what} is wider than its button`);
    for (const other of texts.slice(i + 1)) {
      const both = overlap(seen, other.seen);
      if (both.width > BESIDE && both.height > ABOVE) found.push(`${what} is covered by ${other.what}`);
    }
    return found;
  });
}
