import { Bitmap, type Container, Rect, RenderTexture } from '../../engine';
import { GameModules } from '../modules/GameModules';
import { endDark } from './heldGround';
import { LayerManager } from './LayerManager';

/**
 * Shows a picture of the screen as it is now in a layer, for example until clouds have closed above it. Messages and touch effects are not
 * part of it, because they continue above it. The picture takes the touches, because something else may be below it now. Returns a function that
 * removes it.
 */
export function holdScreen(layer: Container, index = 0): () => void {
  if (!layer.stage?.renderer) return () => {};
  const { UI_Marquee, UI_Tips, UI_Tap_Effect } = LayerManager;
  // The shade between two windows belongs to the picture.
  const messages = UI_Marquee.children.filter((part) => !(part instanceof Rect));
  const above = [...messages, UI_Tips, UI_Tap_Effect].map((one) => ({ one, alpha: one.alpha }));
  for (const { one } of above) one.alpha = 0;
  const before = RenderTexture.of(layer.stage);
  for (const { one, alpha } of above) one.alpha = alpha;
  if (!before) return () => {};
  endDark();
  // Windows that are just closing would shrink in front of their own picture.
  for (const { children } of [LayerManager.UI_Main, LayerManager.UI_Main_Up, LayerManager.UI_Popup])
    for (const window of children) if (GameModules.ViewManager.isClosing(window)) window.visible = false;
  const picture = Object.assign(new Bitmap(before), layer.globalToLocal(0, 0), { touchEnabled: true });
  layer.addChildAt(picture, index);
  return () => {
    if (!picture.parent) return;
    picture.removeFromParent();
    before.dispose();
  };
}
