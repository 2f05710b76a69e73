import { Event } from '../events';
import { frame, Phase } from '../frame';
import { Container } from './Container';
import { validate } from './layoutPass';

/** The root of all that is shown. Its size is in the game's own pixels, whatever the screen has. */
export class Stage extends Container {
  private w: number;
  private h: number;

  constructor(width = 720, height = 1280) {
    super();
    this.w = width;
    this.h = height;
    this.touchEnabled = true;
    this.stage = this;
    this.visibleInHierarchy = true;
    frame.start(this.layout, this, Phase.Layout);
  }

  get stageWidth(): number {
    return this.w;
  }

  get stageHeight(): number {
    return this.h;
  }

  override get width(): number {
    return this.w;
  }

  override get height(): number {
    return this.h;
  }

  setStageSize(width: number, height: number): void {
    if (this.w === width && this.h === height) return;
    this.w = width;
    this.h = height;
    this.dispatchEventWith(Event.RESIZE);
  }

  private layout(): undefined {
    validate(this);
  }
}
