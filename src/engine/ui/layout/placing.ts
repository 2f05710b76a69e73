import type { DisplayObject } from '../../display/DisplayObject';

/** The size of a child in its parent: its own size times its scale. */
export const outerWidth = (child: DisplayObject): number => child.width * Math.abs(child.scaleX);
export const outerHeight = (child: DisplayObject): number => child.height * Math.abs(child.scaleY);

/** The size of a child if the parent does not set one. The child's limits apply only to a measured size, not to an explicit one. */
export const wantedWidth = (child: DisplayObject): number =>
  or(child.explicitWidth, within(child.measuredWidth, child.minWidth, child.maxWidth)) * Math.abs(child.scaleX);
export const wantedHeight = (child: DisplayObject): number =>
  or(child.explicitHeight, within(child.measuredHeight, child.minHeight, child.maxHeight)) * Math.abs(child.scaleY);

/** The left edge of a child in the coordinates of its parent. */
export const leftOf = (child: DisplayObject): number =>
  child.x - child.anchorOffsetX * child.scaleX - (child.scaleX < 0 ? outerWidth(child) : 0);
export const topOf = (child: DisplayObject): number =>
  child.y - child.anchorOffsetY * child.scaleY - (child.scaleY < 0 ? outerHeight(child) : 0);

/** Moves the left edge of a child to a position, independent of its anchor and scale. */
export function putX(child: DisplayObject, left: number): void {
  child.x = left + child.anchorOffsetX * child.scaleX + (child.scaleX < 0 ? outerWidth(child) : 0);
}

export function putY(child: DisplayObject, top: number): void {
  child.y = top + child.anchorOffsetY * child.scaleY + (child.scaleY < 0 ? outerHeight(child) : 0);
}

/** Sets the size of a child in its parent. For NaN, the child chooses its size. */
export function allot(child: DisplayObject, width: number, height: number): void {
  child.setLayoutSize(
    within(width / (Math.abs(child.scaleX) || 1), child.minWidth, child.maxWidth),
    within(height / (Math.abs(child.scaleY) || 1), child.minHeight, child.maxHeight),
  );
}

export const or = (value: number, otherwise: number): number => (Number.isNaN(value) ? otherwise : value);

/** Limits a value to a range. NaN stays NaN. */
const within = (value: number, least: number, most: number): number => Math.max(least, 0, Math.min(most, value));
