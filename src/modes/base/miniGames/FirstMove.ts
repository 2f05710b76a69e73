import { chain } from '../../../core/effects/chain';
import type { XY } from '../../../core/random/MathUtils';
import { Component, type Container, type DisplayObject, Ease, storage, TouchEvent, Tween } from '../../../engine';
import { ownKey } from '../../../ui/entries/questions';
import type { HubGame } from '../../investGame/games';

/** Distance in px between the path of the hand and the sentence. */
const ABOVE = 110;
const keyOf = (game: HubGame): string => ownKey(`FirstMove${game}`);

export interface FirstMove extends FirstMoveSkin {}
/** A hand that draws the first move of a game, with one sentence. It disappears when the player touches the screen. */
export class FirstMove extends Component {
  private static readonly known = new Set<string>();

  /** Whether the player does not know this game yet. Fast enough for every frame. */
  static isDue(game: HubGame): boolean {
    const key = keyOf(game);
    if (!FirstMove.known.has(key) && storage.getItem(key)) FirstMove.known.add(key);
    return !FirstMove.known.has(key);
  }

  /** Draws a line between two points of the stage. `wordsY` is the place of the sentence, by default above the line. */
  static show(window: Container, game: HubGame, from: XY, to: XY, words: string, wordsY?: number): void {
    storage.setItem(keyOf(game), '1');
    const hint = window.addChild(new FirstMove());
    hint.touchEnabled = hint.touchChildren = false;
    Object.assign(hint, { left: 0, right: 0, top: 0, bottom: 0 });
    hint.validateNow();
    hint.draw(hint.globalToLocal(from.x, from.y), hint.globalToLocal(to.x, to.y));
    hint.wordsLab.text = words;
    hint.wordsGr.y = wordsY ?? Math.min(from.y, to.y) - ABOVE;
    window.addEventListener(TouchEvent.BEGIN, hint.end, hint, true);
  }

  private draw(from: XY, to: XY): void {
    const [start, end] = [from, to].map(({ x, y }) => ({ x, y }));
    const motion = [
      [0, { ...start, alpha: 0 }],
      [6, { alpha: 1 }],
      [20, end, Ease.sineInOut],
      [8],
      [6, { alpha: 0 }],
      [8],
    ] as const;
    chain(this.handImg, motion, true);
  }

  private end(): void {
    this.parent?.removeEventListener(TouchEvent.BEGIN, this.end, this, true);
    this.removeFromParent();
  }

  override onExit(): void {
    super.onExit();
    Tween.removeTweens(this.handImg);
  }
}

/** Lets a hand point at its place again and again. */
export function pointWith(hand: DisplayObject): void {
  const motion = [
    [0, { x: 0, y: 0 }],
    [12, { x: 14, y: 16 }, Ease.sineInOut],
    [12, { x: 0, y: 0 }, Ease.sineInOut],
  ] as const;
  chain(hand, motion, true);
}

/** Shows how to walk in a game with a joystick. */
export function teachToWalk(window: Container, game: HubGame, words: string): void {
  const [from, to] = [
    { x: 0.4, y: 0.76 },
    { x: 0.62, y: 0.68 },
  ].map(({ x, y }) => window.localToGlobal(window.width * x, window.height * y));
  FirstMove.show(window, game, from, to, words);
}
