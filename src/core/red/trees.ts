import { type AddedRedDot, featureEntries, featureWith } from '../modules/feature';
import { type RedNode, treeTexts } from './treeTexts';

export enum RedNodeType {
  normalNode = 1,
  /** A collapsible group of tabs. It is red only while collapsed. */
  retractNode = 2,
}

/** Definition of a red dot. */
export interface RedTreeNodeData {
  /** Name of the tree; only on its root. */
  key?: string;
  id: string;
  childs?: Record<number, RedTreeNodeData>;
  redCheckFun?: () => boolean;
  nodeType?: RedNodeType;
  redNeedCheckFun?: () => boolean;
  /** Returns whether the player can get there. Otherwise the node and its children are not red. */
  isReachable?: () => boolean;
}

const known = new Map<string, RedTreeNodeData>();

/** Parses "parent (child, child)" into definitions. */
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

/** All red-dot trees, in the order in which they are built. */
export const RedTrees = Object.fromEntries(
  Object.entries(treeTexts).map(([key, text]) => [key, { ...parse(text), key }]),
) as Record<TreeName, RedTreeNodeData>;

const holds = (tree: RedTreeNodeData, node: string): boolean =>
  tree.id === node || Object.values(tree.childs ?? {}).some((child) => holds(child, node));

/** The parent of a node that a feature adds. */
const placeOf = (node: string): string | undefined => {
  const red = featureWith('red', node)?.red as Record<string, Partial<AddedRedDot>> | undefined;
  return red?.[node].below;
};

/** Direct children of a node: those of the tree's text, then those added by features. */
export function nodesBelow({ id, childs = {} }: RedTreeNodeData): RedTreeNodeData[] {
  const order = Object.keys(childs).map(Number);
  const added = featureEntries('red').filter(([node]) => placeOf(node) === id);
  return [...order.sort((a, b) => a - b).map((place) => childs[place]), ...added.map(([node]) => ({ id: node }))];
}

/** The first tree that contains the node. */
export function treeWith(node: RedNode): RedTreeNodeData {
  const place = placeOf(node);
  return place ? treeWith(place as RedNode) : Object.values(RedTrees).find((tree) => holds(tree, node))!;
}
