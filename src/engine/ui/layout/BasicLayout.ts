/*
 * Measures a group by the space its children and their constraints need, and later places the
 * children in the size the group really got. Both passes skip elements that are not in the layout.
 * Unset constraints are NaN, which passes through the sums and selects the fallback.
 */
import type { DisplayObject } from '../../display/DisplayObject';
import type { Constraints } from '../../display/Sized';
import { Layout } from './Layout';
import { allot, leftOf, or, outerHeight, outerWidth, putX, putY, topOf, wantedHeight, wantedWidth } from './placing';

/** Places each child by its own constraints. Children without constraints are not moved. */
export class BasicLayout extends Layout {
  measure(): void {
    const group = this.target!;
    let width = 0;
    let height = 0;
    for (let i = 0; i < group.numElements; i++) {
      const child = group.getElementAt(i);
      if (!child?.includeInLayout) continue;
      const at = child.constraints;
      width = Math.max(width, wantedWidth(child) + taken(at?.left, at?.right, at?.horizontalCenter, leftOf(child)));
      height = Math.max(height, wantedHeight(child) + taken(at?.top, at?.bottom, at?.verticalCenter, topOf(child)));
    }
    group.measuredWidth = Math.ceil(width);
    group.measuredHeight = Math.ceil(height);
  }

  updateDisplayList(width: number, height: number): void {
    const group = this.target!;
    let right = 0;
    let bottom = 0;
    for (let i = 0; i < group.numElements; i++) {
      const child = group.getElementAt(i);
      if (!child?.includeInLayout) continue;
      if (child.constraints) place(child, child.constraints, width, height);
      // Read after placing, because the content size depends on the final bounds.
      right = Math.max(right, leftOf(child) + outerWidth(child));
      bottom = Math.max(bottom, topOf(child) + outerHeight(child));
    }
    group.setContentSize(Math.ceil(right), Math.ceil(bottom));
  }
}

/** The space that an element needs on one axis in addition to its size. */
function taken(before = Number.NaN, after = Number.NaN, center = Number.NaN, place = 0): number {
  // An offset from the centre needs room on both sides: a child 100 high with an offset of −30
  // needs 160.
  if (!Number.isNaN(center)) return Math.abs(center) * 2;
  return Number.isNaN(before) && Number.isNaN(after) ? place : or(before, 0) + or(after, 0);
}

function place(child: DisplayObject, at: Constraints, width: number, height: number): void {
  // The size must be set first, since the positions below use the outer size. With both edges set,
  // the child fills the space between them, otherwise a percentage applies.
  allot(
    child,
    or(width - at.left - at.right, (at.percentWidth * width) / 100),
    or(height - at.top - at.bottom, (at.percentHeight * height) / 100),
  );
  // The centre wins over left, and left over right. If none is set, x stays NaN and the child
  // keeps its position.
  const x = or(
    (width - outerWidth(child)) / 2 + at.horizontalCenter,
    or(at.left, width - outerWidth(child) - at.right),
  );
  const y = or(
    (height - outerHeight(child)) / 2 + at.verticalCenter,
    or(at.top, height - outerHeight(child) - at.bottom),
  );
  if (!Number.isNaN(x)) putX(child, x);
  if (!Number.isNaN(y)) putY(child, y);
}
