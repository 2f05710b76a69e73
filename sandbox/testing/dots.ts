import { GameModules } from '../../src/core/modules/GameModules';
import { nodesBelow, type RedTreeNodeData, RedTrees, treeWith } from '../../src/core/red/trees';
import type { RedNode } from '../../src/core/red/treeTexts';
import { type DisplayObject, frame } from '../../src/engine';
import type { EntryClass } from '../../src/ui/entries/entry';
import { classOf } from '../../src/ui/entries/questions';

// Red dots as a test sees them.

const namesBelow = (node: RedTreeNodeData): string[] => [node.id, ...nodesBelow(node).flatMap(namesBelow)];
let known: [tree: RedTreeNodeData, name: string][] = [];

/** All dots, also those that features add. Collected on first use, when all features are registered. */
function allDots(): typeof known {
  if (!known.length)
    known = Object.values(RedTrees).flatMap((tree) =>
      namesBelow(tree).map((name): [typeof tree, string] => [tree, name]),
    );
  return known;
}

/** Names of all nodes that are red now. */
export const litDots = (): string[] =>
  allDots().flatMap(([tree, name]) =>
    GameModules.RedManager.getKeyRedStatu(tree, name) ? [`${tree.id} ${name}`] : [],
  );

/** Names of the red nodes without a red node below them: the reasons why all others are red. */
export const litLeaves = (): string[] => {
  const leavesOf = (tree: RedTreeNodeData, node: RedTreeNodeData): string[] => {
    if (!GameModules.RedManager.getKeyRedStatu(tree, node.id)) return [];
    const below = nodesBelow(node).flatMap((child) => leavesOf(tree, child));
    return below.length ? below : [node.id];
  };
  return [...new Set(Object.values(RedTrees).flatMap((tree) => leavesOf(tree, tree)))];
};

/** Names of the nodes from a tree's root to a dot. */
const waysTo = (dot: string, node: RedTreeNodeData): string[][] =>
  node.id === dot ? [[dot]] : nodesBelow(node).flatMap((child) => waysTo(dot, child).map((way) => [node.id, ...way]));

/** The buttons that show a dot in the open windows, the nearest to its reason first. */
export function buttonsTo(dot: string): DisplayObject[] {
  const steps = Object.values(RedTrees).flatMap((tree) =>
    waysTo(dot, tree).flatMap((way) => way.toReversed().map((name, distance) => ({ tree, name, distance }))),
  );
  const nearest = steps.sort((one, other) => one.distance - other.distance);
  return nearest.flatMap(({ tree, name }) => GameModules.RedManager.buttonsOf(tree, name));
}

/** Red dots that change when all checks run again. */
export function staleDots(): string[] {
  // The last replies may have arrived after the last frame.
  frame.advance(40, 20);
  const before = litDots();
  GameModules.RedManager.updateAllTree();
  const now = litDots();
  return [...before.filter((name) => !now.includes(name)), ...now.filter((name) => !before.includes(name))];
}

/** Entries with the names of their rule and their red dot. */
interface Entry {
  rule: string;
  red: string;
}

/** Red dots whose entry is hidden, so that the player cannot find out why the button above them is red. */
export const dotsWithoutEntry = (entries: readonly Entry[]): string[] =>
  entries.flatMap(({ rule, red }) => {
    const isLit = !!red && GameModules.RedManager.getKeyRedStatu(treeWith(red as RedNode), red);
    const isShown = (classOf(rule as never) as unknown as EntryClass | undefined)?.checkShowIcon();
    return isLit && !isShown ? [`${red} without ${rule}`] : [];
  });
