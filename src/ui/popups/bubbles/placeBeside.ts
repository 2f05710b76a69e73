import { UIUtils } from '../../../core/ui/UIUtils';
import type { DisplayObject } from '../../../engine';

/** What stays free between a panel and the sides of the screen. */
const EDGE = 12;

/** Puts a panel beside the control that it explains, or in the middle where there is none. */
export function placeBeside(node: DisplayObject | null | undefined, panel: DisplayObject, below = false): void {
  UIUtils.setPopupTipsPos(node ?? null, panel, below);
  const room = Math.max(0, (panel.parent!.width - panel.width) / 2 - EDGE);
  panel.horizontalCenter = Math.max(-room, Math.min(room, panel.horizontalCenter));
}
