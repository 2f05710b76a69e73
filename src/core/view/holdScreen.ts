import { Bitmap, type Container, RenderTexture } from '../../engine';

/**
 * Shows a picture of the screen as it is now in a layer, for example until clouds have closed above it. Returns a function that removes it.
 */
export function holdScreen(layer: Container, index = 0): () => void {
  const before = layer.stage && RenderTexture.of(layer.stage);
  if (!before) return () => {};
  const picture = layer.addChildAt(Object.assign(new Bitmap(before), layer.globalToLocal(0, 0)), index);
  return () => {
    if (!picture.parent) return;
    picture.removeFromParent();
    before.dispose();
  };
}
