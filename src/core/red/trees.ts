import { type AddedRedDot, featureWith, joined } from '../modules/feature';
import { type RedNode, treeTexts } from './treeTexts';

export enum RedNodeType {
  normalNode = 1,
  /** Stands for a group of tabs that can be folded away; it passes red on only while it is. */
  retractNode = 2,
}

/** One red dot, as it is defined. */
export interface RedTreeNodeData {
  /** The name of the tree, at its root. */
  key?: string;
  id: string;
  childs?: Record<number, RedTreeNodeData>;
  redCheckFun?: () => boolean;
  nodeType?: RedNodeType;
  redNeedCheckFun?: () => boolean;
}

const known = new Map<string, RedTreeNodeData>();

/** Reads "parent (child, child)" into definitions. */
function parse(text: string): RedTreeNodeData {
  const words = text.match(/\w+\*?|[(),=]/g)!;
  let at = 0;
  const node = (): RedTreeNodeData => {
    const word = words[at++];
    const id = word.replace('*', '');
    const made: RedTreeNodeData = { id };
    if (word.endsWith('*')) made.nodeType = RedNodeType.retractNode;
    if (words[at] === '(') {
      at++;
      if (words[at] === '=') {
        at += 2;
        made.childs = known.get(id)?.childs;
        return made;
      }
      made.childs = {};
      for (let i = 1; words[at] !== ')'; i++) {
        if (words[at] === ',') at++;
        made.childs[i] = node();
      }
      at++;
    }
    if (!known.has(id)) known.set(id, made);
    return made;
  };
  return node();
}

type TreeName = keyof typeof treeTexts;

/** All trees of red dots, in the order in which they are set up. */
export const RedTrees = Object.fromEntries(
  Object.entries(treeTexts).map(([key, text]) => [key, { ...parse(text), key }]),
) as Record<TreeName, RedTreeNodeData>;

const holds = (tree: RedTreeNodeData, node: string): boolean =>
  tree.id === node || Object.values(tree.childs ?? {}).some((child) => holds(child, node));

/** Where a feature has placed a dot of its own. */
const placeOf = (node: string): string | undefined => {
  const red = featureWith('red', node)?.red as Record<string, Partial<AddedRedDot>> | undefined;
  return red?.[node].below;
};

/** What lies directly below a node: what the tree's text says, and then the dots that features have added there. */
export function nodesBelow({ id, childs = {} }: RedTreeNodeData): RedTreeNodeData[] {
  const order = Object.keys(childs).map(Number);
  const added = joined('red').filter(([node]) => placeOf(node) === id);
  return [...order.sort((a, b) => a - b).map((place) => childs[place]), ...added.map(([node]) => ({ id: node }))];
}

/** The first tree that a node grows on. */
export function treeWith(node: RedNode): RedTreeNodeData {
  const place = placeOf(node);
  return place ? treeWith(place as RedNode) : Object.values(RedTrees).find((tree) => holds(tree, node))!;
}
