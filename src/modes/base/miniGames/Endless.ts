import { Image } from '../../../engine';

/** A repeating picture without borders. `show` moves it under the visible area, so it can scroll for any distance. */
export class Endless extends Image {
  /** Size in px of the picture that repeats. */
  tileWidth = 512;
  tileHeight = 512;

  constructor(source: string | null = null) {
    super(source);
    this.fillMode = 'repeat';
    this.touchEnabled = false;
  }

  /** Covers at least the given area of its parent. */
  show(left: number, top: number, width: number, height: number): void {
    const { tileWidth, tileHeight } = this;
    this.x = Math.floor(left / tileWidth) * tileWidth;
    this.y = Math.floor(top / tileHeight) * tileHeight;
    this.width = Math.ceil((left + width - this.x) / tileWidth) * tileWidth;
    this.height = Math.ceil((top + height - this.y) / tileHeight) * tileHeight;
  }
}
