import { type Container as Node, type RenderGroup, updateRenderGroupTransforms } from 'pixi.js';

let asked = true;

/** Something looks different in a way that PixiJS does not note: the next frame is drawn. */
export function drawAgain(): void {
  asked = true;
}

/** Whether anything looks different from the last frame. A screen that stands still is left as it is, and costs nothing. */
export function needsDrawing(root: RenderGroup | null): boolean {
  const needed = asked || !root || hasChanged(root);
  asked = false;
  return needed;
}

/** PixiJS notes what it has to do for the next frame. */
export function hasChanged(group: RenderGroup): boolean {
  if (group.structureDidChange || group.childrenRenderablesToUpdate.index) return true;
  for (const depth in group.childrenToUpdate) if (group.childrenToUpdate[depth].index) return true;
  return group.renderGroupChildren.some(hasChanged);
}

/** What is covered, and hangs in no tree that is drawn. */
export const resting = new Set<Node>();

/** Lets go of these notes when there is nothing to draw on: the next picture is made from the beginning. */
export function forgetChanges(group: RenderGroup): void {
  updateRenderGroupTransforms(group);
  const notes = group.childrenRenderablesToUpdate;
  notes.list.length = notes.index = 0;
  group.structureDidChange = true;
  group.renderGroupChildren.forEach(forgetChanges);
}

/** The same for all that is covered, which may last for hours. */
export function forgetResting(): void {
  for (const { renderGroup } of resting) if (renderGroup) forgetChanges(renderGroup);
}

/**
 * Ends that a node is drawn apart, also one that has left the stage. PixiJS uses its notes for other nodes then: nothing inside
 * may go on writing into them.
 */
export function drawWithOthers(node: Node): void {
  node.renderGroup?.removeChildren(node.children);
  node.isRenderGroup = false;
}
