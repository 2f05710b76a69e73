import type { Container } from './Container';
import type { DisplayObject } from './DisplayObject';
import type { Sized } from './Sized';

/** Kinds of layout work for an object, as bit flags. */
export enum Dirty {
  None = 0,
  Properties = 1,
  Size = 2,
  Arrange = 4,
  /** An object inside this one needs layout work. */
  Below = 8,
}

/** Limit for layouts that keep invalidating themselves and would block the page. */
const MOST_ROUNDS = 20;

/**
 * Lays out all marked objects: first applies the setters' values (parents first), then measures (children first), then arranges (parents
 * first). Repeats this until no object is marked.
 */
export function validate(root: Sized): void {
  for (let round = 0; root.dirty && round < MOST_ROUNDS; round++) {
    commit(root);
    measure(root);
    arrange(root);
  }
}

const childrenOf = (object: Sized): readonly DisplayObject[] | undefined => (object as Container).children;

/** Hidden objects are skipped, unless they take up space in a layout. */
const counts = (child: DisplayObject): boolean =>
  child.dirty !== 0 && (child.visible || (child.includeInLayout && child.parent!.sizesFollowChildren));

function commit(object: Sized): void {
  if (object.dirty & Dirty.Properties) {
    object.dirty &= ~Dirty.Properties;
    object.commitProperties();
  }
  if (!(object.dirty & Dirty.Below)) return;
  const children = childrenOf(object);
  if (children) for (let i = 0; i < children.length; i++) if (counts(children[i])) commit(children[i]);
}

function measure(object: Sized): void {
  if (object.dirty & Dirty.Below) {
    const children = childrenOf(object);
    if (children) for (let i = 0; i < children.length; i++) if (counts(children[i])) measure(children[i]);
  }
  if (!(object.dirty & Dirty.Size)) return;
  object.dirty &= ~Dirty.Size;
  const { measuredWidth, measuredHeight } = object;
  object.measure();
  object.measuredWidth = Math.min(Math.max(object.measuredWidth, object.minWidth), object.maxWidth);
  object.measuredHeight = Math.min(Math.max(object.measuredHeight, object.minHeight), object.maxHeight);
  if (object.measuredWidth === measuredWidth && object.measuredHeight === measuredHeight) return;
  object.invalidateDisplayList();
  object.parent?.childResized(object);
}

function arrange(object: Sized): void {
  if (object.dirty & Dirty.Arrange) {
    object.dirty &= ~Dirty.Arrange;
    object.updateDisplayList(object.width, object.height);
  }
  if (!(object.dirty & Dirty.Below)) return;
  object.dirty &= ~Dirty.Below;
  const children = childrenOf(object);
  if (!children) return;
  for (let i = 0; i < children.length; i++) {
    const child = children[i];
    if (child.dirty && child.visible) arrange(child);
    if (child.dirty && child.visible) object.dirty |= Dirty.Below;
  }
}
