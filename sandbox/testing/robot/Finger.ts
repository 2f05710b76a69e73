import type { DisplayObject } from '../../../src/engine';
import type { Playing } from '../playing';
import { middleOf } from './screen';

export interface Place {
  x: number;
  y: number;
}

/** Minimum size of a part on which any place may matter, such as a map. */
const MAP = 300;

/** Touches the stage like the finger of a player. */
export class Finger {
  constructor(private readonly playing: Playing) {}

  async touch({ x, y }: Place, seconds = 0.1): Promise<void> {
    const { touches } = this.playing.stage;
    touches.begin(1, x, y);
    await this.playing.pass(seconds);
    touches.end(1, x, y);
    await this.playing.pass(0.9);
  }

  async swipe(from: Place, to: Place): Promise<void> {
    const { touches } = this.playing.stage;
    touches.begin(1, from.x, from.y);
    await this.playing.pass(0.2);
    touches.move(1, to.x, to.y);
    touches.end(1, to.x, to.y);
  }

  /** Lifts something, such as a card, and drops it elsewhere. */
  async drag(from: Place, to: Place): Promise<void> {
    const { touches } = this.playing.stage;
    touches.begin(1, from.x, from.y);
    await this.playing.pass(0.5);
    for (const share of [0.1, 0.5, 1]) {
      touches.move(1, from.x + (to.x - from.x) * share, from.y + (to.y - from.y) * share);
      await this.playing.pass(0.1);
    }
    touches.end(1, to.x, to.y);
    await this.playing.pass(0.9);
  }

  /** The middle of a part, or any place on a map. */
  placeOn(part: DisplayObject): Place {
    const { stage } = this.playing;
    const middle = middleOf(part, stage)!;
    if (Math.min(part.width, part.height) < MAP) return middle;
    const [x, y] = [part.width, part.height].map((size) => size * (0.1 + 0.8 * Math.random()));
    const place = part.localToGlobal(x, y);
    return stage.touches.tappedAt(place.x, place.y) === part ? place : middle;
  }
}
