import { makeCanvas } from '../display/canvas';
import type { Stage } from '../display/Stage';
import { BitmapData, Texture } from '../display/Texture';
import { Image } from '../ui/Image';
import { driveFrames } from './driveFrames';
import { listenToPage } from './listenToPage';

/** A plain plate that stretches to any size, for pictures that cannot be had. */
function plate(): Texture {
  const canvas = makeCanvas(32, 32);
  const context = canvas.getContext('2d')!;
  context.fillStyle = '#8a7f6a40';
  context.roundRect(0, 0, 32, 32, 10);
  context.fill();
  const texture = new Texture(new BitmapData(canvas));
  texture.scale9Grid = [12, 12, 8, 8];
  return texture;
}

/** Puts a stage on a page: it fills the canvas's parent, is drawn and takes touches. */
export async function startPage(stage: Stage, canvas: HTMLCanvasElement): Promise<void> {
  const fillParent = () => {
    const { clientWidth, clientHeight } = canvas.parentElement!;
    canvas.style.width = `${clientWidth}px`;
    canvas.style.height = `${clientHeight}px`;
    stage.setScreenSize(clientWidth, clientHeight);
  };
  fillParent();
  Image.missing ??= plate();
  await stage.show(canvas);
  fillParent();
  addEventListener('resize', fillParent);
  listenToPage(stage, canvas);
  driveFrames();
}
