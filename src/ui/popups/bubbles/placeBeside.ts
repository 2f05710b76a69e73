import { UIUtils } from '../../../core/ui/UIUtils';
import type { DisplayObject } from '../../../engine';

/** Minimum distance in px between a panel and the edge of the screen. */
const EDGE = 12;

/** Places a panel next to a control, or in the centre without one. */
export function placeBeside(node: DisplayObject | null | undefined, panel: DisplayObject, below = false): void {
  UIUtils.setPopupTipsPos(node ?? null, panel, below);
  const room = Math.max(0, (panel.parent!.width - panel.width) / 2 - EDGE);
  panel.horizontalCenter = Math.max(-room, Math.min(room, panel.horizontalCenter));
}
