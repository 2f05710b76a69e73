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

/** Puts people between the buildings, which are in order already. */
export function mergeWalkers(
  children: readonly DisplayObject[],
  isBuilding: (child: DisplayObject) => boolean,
): DisplayObject[] | null {
  const walkers = children.filter((child) => !isBuilding(child));
  if (!walkers.length) return null;
  const sorted = children.filter(isBuilding);
  for (const walker of walkers) {
    const place = sorted.findIndex((other) => walker.y < other.y || (walker.y === other.y && walker.x > other.x));
    if (place < 0) sorted.push(walker);
    else sorted.splice(place, 0, walker);
  }
  return sorted;
}
