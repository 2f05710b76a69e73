import type { DisplayObject, Group } from '../../../engine';

/** Compares what stands on the ground: from behind to the front, then from left to right, then by age. */
export function compareByAxis(a: DisplayObject, b: DisplayObject): number {
  if (Math.abs(a.y - b.y) > 1) return a.y - b.y;
  if (Math.abs(a.x - b.x) > 1) return a.x - b.x;
  return a.hashCode - b.hashCode;
}

/** Gives the children of a layer this order. Only what has another place is moved. */
export function order(layer: Group, children: readonly DisplayObject[]): void {
  for (const [i, child] of children.entries()) if (layer.children[i] !== child) layer.setChildIndex(child, i);
}

/**
 * Puts people between the buildings, which are in order already. Only the people are moved, since each move of a child costs time in a home
 * with many buildings.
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
