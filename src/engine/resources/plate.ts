import { makeCanvas } from '../display/canvas';
import { BitmapData, Texture } from '../display/Texture';

let made: Texture | undefined;

/** A plain plate that stretches to any size, for pictures that cannot be had. */
export function plate(): Texture {
  if (made) return made;
  const canvas = makeCanvas(32, 32);
  const context = canvas.getContext('2d')!;
  context.fillStyle = '#8a7f6a40';
  // Corners by hand: older browsers lack `roundRect`, and this runs before anything is shown.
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
