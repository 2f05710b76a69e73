/*
 * Draws a damage number that pops up on the top layer of the map, rises, fades out and removes
 * itself.
 */
import { say } from '../../core/text/say';
import { Ease, Label, Tween } from '../../engine';
import { GameMap } from '../map/GameMap';

const FRAME = 1000 / 30;

/** Shows a damage number at a character. */
export function showDamage(
  { x, y }: { x: number; y: number },
  damage: number,
  isCrit = false,
  color = isCrit ? 0xffd05a : 0xffffff,
): void {
  const label = new Label(isCrit ? say('暴击 {0}', damage) : String(damage));
  Object.assign(label, { size: isCrit ? 38 : 28, bold: true, stroke: 3, strokeColor: 0x5a1d14, wordWrap: false });
  label.textColor = color;
  // The anchor needs the final width and height, so the text is laid out after its style is set.
  label.validateNow();
  Object.assign(label, { x, y, anchorOffsetX: label.width / 2, anchorOffsetY: label.height / 2 });
  GameMap.GetMap().mMapEntityView.topLayer.addChild(label);
  const size = (scale: number) => ({ scaleX: scale, scaleY: scale });
  const tween = Tween.get(label).set(size(0.4));
  if (isCrit)
    tween
      .to({ ...size(1.5), y: y - 50 }, 3 * FRAME, Ease.cubicOut)
      .to(size(0.9), 2 * FRAME)
      .to(size(1), 3 * FRAME)
      .wait(7 * FRAME);
  else tween.to({ ...size(1.1), y: y - 44 }, 4 * FRAME, Ease.cubicOut).to(size(1), 7 * FRAME);
  // Both variants end with this fade. A critical number lasts 24 frames (800 ms), a normal one 20
  // (about 667 ms).
  tween.to({ y: y - 92, alpha: 0, ...size(0.8) }, 9 * FRAME).call(() => label.removeFromParent());
}
