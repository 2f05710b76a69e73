import { type Container, Group, Tween } from '../../engine';

const TURNS = -900;
const ASIDE = 400;
const UP = 700;
const TIME = 1200;

/** Animation: a character spins off the screen. `height` is its height in px; `done` runs at the end. */
export function knockAway(who: Container, height: number, toLeft: boolean, speed: number, done: () => void): void {
  const { parent } = who;
  if (!parent) {
    done();
    return;
  }
  const middle = height / 2;
  const holder = new Group();
  holder.setPosition({ x: who.x, y: who.y - middle });
  parent.addChild(holder);
  holder.addChild(who);
  who.setPosition({ x: 0, y: middle });
  Tween.get(holder)
    .to({ rotation: TURNS, x: holder.x + (toLeft ? -ASIDE : ASIDE), y: holder.y - UP }, TIME / speed)
    .call(() => {
      holder.removeFromParent();
      done();
    });
}
