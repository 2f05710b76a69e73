import type { Stage } from '../display/Stage';
import { plate } from '../resources/plate';
import { Image } from '../ui/Image';
import { driveFrames } from './driveFrames';
import { listenToPage } from './listenToPage';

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
