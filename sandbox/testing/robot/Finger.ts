import { type DisplayObject, type Scroller, TextInput } from '../../../src/engine';
import type { Playing } from '../playing';
import { areaOf } from '../swipes';
import { CODE, TYPED } from './names';
import { controlAt, middleOf, wordsOf } from './screen';
import type { Move } from './skills';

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

  /** Touches a control. If it is a text field, also replaces its text. */
  async use(part: DisplayObject, at: Place, seconds?: number): Promise<void> {
    await this.touch(at, seconds);
    if (!(part instanceof TextInput && part.focused)) return;
    // Dangerous actions ask the player to type a number that the dialog shows.
    const [, number] = /输入数字\s*(\d+)/.exec(wordsOf(this.playing.stage)) ?? [];
    part.text = '';
    part.insertText(number ?? (/码/.test(part.prompt) ? CODE : TYPED));
  }

  /** Moves in small steps, as maps follow the finger from frame to frame. */
  async swipe(from: Place, to: Place): Promise<void> {
    const { touches } = this.playing.stage;
    touches.begin(1, from.x, from.y);
    for (const share of [0.2, 0.4, 0.6, 0.8, 1]) {
      await this.playing.pass(0.1);
      touches.move(1, from.x + (to.x - from.x) * share, from.y + (to.y - from.y) * share);
    }
    touches.end(1, to.x, to.y);
  }

  /** Scrolls a list by most of its visible part, and waits until it stands still. */
  async scroll(list: Scroller, isBack: boolean): Promise<void> {
    const { stage, pass } = this.playing;
    const { x, y, width, height } = areaOf(list.viewport!.getChildAt(0)!, stage);
    const isDown = list.maxScrollV > list.maxScrollH;
    const at = (share: number): Place => ({
      x: x + width * (isDown ? 0.5 : share),
      y: y + height * (isDown ? share : 0.5),
    });
    const [from, to] = isBack ? [0.1, 0.9] : [0.9, 0.1];
    stage.touches.begin(1, at(from).x, at(from).y);
    for (const part of [0.2, 0.4, 0.6, 0.8, 1]) {
      await pass(0.1);
      const { x, y } = at(from + (to - from) * part);
      stage.touches.move(1, x, y);
    }
    stage.touches.end(1, at(to).x, at(to).y);
    // A touch on a moving list only stops it.
    do await pass(0.5);
    while (list.touchScrollH.playing || list.touchScrollV.playing);
  }

  /** Makes a move in a game, and waits for its effect. */
  async play({
    from,
    to = from,
    rests = 0.1,
    stays = 0.1,
    waits = stays > 0.1 ? 0 : rests + 0.2,
  }: Move): Promise<void> {
    const { touches } = this.playing.stage;
    if (from && to) {
      touches.begin(1, from.x, from.y);
      await this.playing.pass(rests);
      touches.move(1, to.x, to.y);
      await this.playing.pass(stays);
      touches.end(1, to.x, to.y);
    }
    await this.playing.pass(waits);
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

  /** The middle of a part, or any place on a map. If another control lies there, a place beside it. */
  placeOn(part: DisplayObject): Place {
    const { stage } = this.playing;
    const middle = middleOf(part, stage)!;
    const isMap = Math.min(part.width, part.height) >= MAP;
    // On a map, more often near its middle.
    const share = () => 0.1 + 0.8 * (isMap ? (Math.random() + Math.random()) / 2 : Math.random());
    const anywhere = (): Place => part.localToGlobal(part.width * share(), part.height * share());
    const places = isMap ? [anywhere()] : [middle, ...Array.from({ length: 8 }, anywhere)];
    return places.find(({ x, y }) => controlAt(stage, x, y) === part) ?? middle;
  }
}
