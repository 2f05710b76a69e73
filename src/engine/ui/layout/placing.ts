import type { DisplayObject } from '../../display/DisplayObject';

/** The sizes that a child takes in its parent: its box times its scale. */
export const outerWidth = (child: DisplayObject): number => child.width * Math.abs(child.scaleX);
export const outerHeight = (child: DisplayObject): number => child.height * Math.abs(child.scaleY);

/** The sizes that a child wants before its parent gives it some. */
export const wantedWidth = (child: DisplayObject): number =>
  within(or(child.explicitWidth, child.measuredWidth), child.minWidth, child.maxWidth) * Math.abs(child.scaleX);
export const wantedHeight = (child: DisplayObject): number =>
  within(or(child.explicitHeight, child.measuredHeight), child.minHeight, child.maxHeight) * Math.abs(child.scaleY);

/** Where a child's box begins in its parent. */
export const leftOf = (child: DisplayObject): number =>
  child.x - child.anchorOffsetX * child.scaleX - (child.scaleX < 0 ? outerWidth(child) : 0);
export const topOf = (child: DisplayObject): number =>
  child.y - child.anchorOffsetY * child.scaleY - (child.scaleY < 0 ? outerHeight(child) : 0);

/** Puts a child's box at a distance, whatever its anchor and scale are. */
export function putX(child: DisplayObject, left: number): void {
  child.x = left + child.anchorOffsetX * child.scaleX + (child.scaleX < 0 ? outerWidth(child) : 0);
}

export function putY(child: DisplayObject, top: number): void {
  child.y = top + child.anchorOffsetY * child.scaleY + (child.scaleY < 0 ? outerHeight(child) : 0);
}

/** Gives a child the room that it takes in its parent; NaN leaves an axis as the child wants it. */
export function allot(child: DisplayObject, width: number, height: number): void {
  child.setLayoutSize(
    within(width / (Math.abs(child.scaleX) || 1), child.minWidth, child.maxWidth),
    within(height / (Math.abs(child.scaleY) || 1), child.minHeight, child.maxHeight),
  );
}

export const or = (value: number, otherwise: number): number => (Number.isNaN(value) ? otherwise : value);

/** NaN stays NaN. */
const within = (value: number, least: number, most: number): number => Math.max(least, 0, Math.min(most, value));
