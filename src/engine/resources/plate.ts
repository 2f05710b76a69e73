import { makeCanvas } from '../display/canvas';
import { BitmapData, Texture } from '../display/Texture';

let made: Texture | undefined;

/** A plain rounded rectangle that stretches to any size. Shown instead of missing pictures. */
export function plate(): Texture {
  if (made) return made;
  const canvas = makeCanvas(32, 32);
  const context = canvas.getContext('2d')!;
  context.fillStyle = '#8a7f6a40';
  // Draws the round corners with curves, because older browsers lack `roundRect`.
  for (const [i, [x, y]] of [
    [22, 22],
    [10, 22],
    [10, 10],
    [22, 10],
  ].entries())
    context.arc(x, y, 10, (i * Math.PI) / 2, ((i + 1) * Math.PI) / 2);
  context.fill();
  made = new Texture(new BitmapData(canvas));
  made.scale9Grid = [12, 12, 8, 8];
  return made;
}
