import { type GroupProgress, resources } from '../../engine';
import { BaseClass } from '../modules/BaseClass';

type Done = (this: unknown) => void;

/** Loads groups of resources, with one callback per group. A resource that fails counts as loaded. */
export class ResourceUtils extends BaseClass {
  private _groupIndex = 0;

  loadGroup(group: string, onComplete?: Done | null, onProgress?: GroupProgress | null, thisObj?: unknown): void {
    const progress: GroupProgress | undefined = onProgress ? (...args) => onProgress.apply(thisObj, args) : undefined;
    void resources.loadGroup(group, 0, progress).then(() => onComplete?.call(thisObj));
  }

  /** Defines a group from resources and other groups, and loads it. */
  loadGroups(
    group: string,
    names: readonly string[],
    onComplete?: Done | null,
    onProgress?: GroupProgress | null,
    thisObj?: unknown,
  ): void {
    const all = names.flatMap((name) => resources.config.groups[name] ?? [name]);
    resources.createGroup(group, all, true);
    this.loadGroup(group, onComplete, onProgress, thisObj);
  }

  /** Loads the resources that a window needs before it opens. */
  loadResource(
    names: readonly string[],
    groups: readonly string[],
    onComplete?: Done | null,
    onProgress?: GroupProgress | null,
    thisObj?: unknown,
  ): void {
    const group = `__view_${this._groupIndex++}`;
    const done = () => {
      delete resources.config.groups[group];
      onComplete?.call(thisObj);
    };
    this.loadGroups(group, [...names, ...groups], done, onProgress, thisObj);
  }
}
