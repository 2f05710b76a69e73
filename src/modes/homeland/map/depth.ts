import type { DisplayObject, Group } from '../../../engine';

/** Drawing order: from back to front, then from left to right, then by creation. */
export function compareByAxis(a: DisplayObject, b: DisplayObject): number {
  if (Math.abs(a.y - b.y) > 1) return a.y - b.y;
  if (Math.abs(a.x - b.x) > 1) return a.x - b.x;
  return a.hashCode - b.hashCode;
}

/** Sorts the children of a layer. Moves only those whose index changes. */
export function order(layer: Group, children: readonly DisplayObject[]): void {
  for (const [i, child] of children.entries()) if (layer.children[i] !== child) layer.setChildIndex(child, i);
}

/**
 * Inserts the characters between the buildings, which are already sorted. Only characters are moved, because moving a child is slow in a
 * home with many buildings.
 */
export function mergeWalkers(layer: Group, isBuilding: (child: DisplayObject) => boolean): void {
  const walkers = layer.children.filter((child) => !isBuilding(child));
  if (!walkers.length) return;
  const sorted = layer.children.filter(isBuilding);
  for (const walker of walkers) {
    const place = sorted.findIndex((other) => walker.y < other.y || (walker.y === other.y && walker.x > other.x));
    sorted.splice(place < 0 ? sorted.length : place, 0, walker);
  }
  if (sorted.every((child, i) => layer.children[i] === child)) return;
  const moved = sorted.flatMap((child, i) => (isBuilding(child) ? [] : [{ child, i }]));
  for (const { child } of moved) layer.setChildIndex(child, layer.numChildren - 1);
  for (const { child, i } of moved) layer.setChildIndex(child, i);
}
