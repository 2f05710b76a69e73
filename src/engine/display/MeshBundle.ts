import { type Container as Node, updateRenderGroupTransforms, ViewContainer } from 'pixi.js';
import { drawWithOthers, hasChanged } from './changes';
import { type Triangles, TrianglesNode } from './triangles';

const present = new Set<MeshBundle>();

/** Updates all visible bundles. Called before each frame is drawn. */
export function bundleNow(): void {
  for (const bundle of present) if (!bundle.owner.unseen) bundle.gather();
}

/** Dummy render pipes that ignore notifications about the meshes, because the bundle draws them. */
const nobody = { triangles: { updateRenderable() {} } };

/**
 * Draws all meshes of a tree as one object. The tree itself is not part of the PixiJS scene: when the whole figure moves, PixiJS has to
 * update only one node.
 */
export class MeshBundle extends ViewContainer {
  override readonly renderPipeId: string = 'triangles';
  override readonly batched = true;
  parts: Triangles[] = [];

  constructor(
    private readonly tree: Node,
    readonly owner: { readonly unseen: boolean },
  ) {
    super({});
  }

  start(): void {
    this.tree.isRenderGroup = true;
    Object.assign(this.tree.renderGroup!.instructionSet, { renderPipes: nobody });
    present.add(this);
  }

  stop(): void {
    present.delete(this);
    drawWithOthers(this.tree);
  }

  gather(): void {
    const group = this.tree.renderGroup!;
    if (!hasChanged(group)) return;
    const isOther = group.structureDidChange;
    updateRenderGroupTransforms(group);
    const { list, index } = group.childrenRenderablesToUpdate;
    for (let i = 0; i < index; i++) list[i].didViewUpdate = false;
    group.childrenRenderablesToUpdate.index = 0;
    group.structureDidChange = false;
    if (isOther) this.#collect();
    this.onViewUpdate();
  }

  #collect(): void {
    const before = this.parts;
    const parts: Triangles[] = [];
    const add = (node: Node): void => {
      // Every animation pose shows other meshes. Hidden ones stay in the list and are drawn transparent.
      if (node instanceof TrianglesNode) parts.push(node.triangles);
      else if (node.globalDisplayStatus === 7) node.children.forEach(add);
    };
    this.tree.children.forEach(add);
    if (parts.length === before.length && parts.every((part, i) => part === before[i])) return;
    for (const part of before) part.bundle = undefined;
    for (const part of parts) part.bundle = this;
    this.parts = parts;
    if (this.parentRenderGroup) this.parentRenderGroup.structureDidChange = true;
  }

  protected override updateBounds(): void {
    this._bounds.clear();
    for (const { node } of this.parts) {
      const { minX, minY, maxX, maxY } = node.bounds;
      this._bounds.addFrame(minX, minY, maxX, maxY, node.relativeGroupTransform);
    }
  }
}
