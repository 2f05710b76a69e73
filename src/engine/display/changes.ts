import { type Container as Node, type RenderGroup, updateRenderGroupTransforms } from 'pixi.js';

let asked = true;

/** Requests drawing of the next frame, for changes that PixiJS does not detect. */
export function drawAgain(): void {
  asked = true;
}

/** Whether anything has changed since the last frame. Otherwise the frame is not drawn. */
export function needsDrawing(root: RenderGroup | null): boolean {
  const needed = asked || !root || hasChanged(root);
  asked = false;
  return needed;
}

/** Whether PixiJS has recorded changes for the next frame. */
export function hasChanged(group: RenderGroup): boolean {
  if (group.structureDidChange || group.childrenRenderablesToUpdate.index) return true;
  for (const depth in group.childrenToUpdate) if (group.childrenToUpdate[depth].index) return true;
  return group.renderGroupChildren.some(hasChanged);
}

/** Nodes of covered containers. They are not part of the drawn tree. */
export const resting = new Set<Node>();

/** Discards the changes recorded by PixiJS while nothing can be drawn. The next frame is then rebuilt completely. */
export function forgetChanges(group: RenderGroup): void {
  updateRenderGroupTransforms(group);
  const notes = group.childrenRenderablesToUpdate;
  notes.list.length = notes.index = 0;
  group.structureDidChange = true;
  group.renderGroupChildren.forEach(forgetChanges);
}

/** Discards the recorded changes of all covered containers, which may stay covered for hours. */
export function forgetResting(): void {
  for (const { renderGroup } of resting) if (renderGroup) forgetChanges(renderGroup);
}

/**
 * Turns a render group into an ordinary node again, even if it is off the stage. PixiJS reuses the data of a render group, so its children
 * must be removed from it first.
 */
export function drawWithOthers(node: Node): void {
  node.renderGroup?.removeChildren(node.children);
  node.isRenderGroup = false;
}
