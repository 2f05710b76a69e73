/*
 * Shows a running battle as animated figures without changing it. Two maps tie each monster and
 * shot to its figure. Monsters come and go through born and died, while update finds new and
 * finished shots by comparing its map with the battle's set. Since positions are read from the
 * battle in update, it must run in every frame, and clear ends the display.
 */
import { ColorMatrixFilter, type Container, Ease, Group, Label, Tween } from '../../../engine';
import { SkeletonAnimation } from '../../../ui/spine';
import type { Battle, Monster, Shot } from '../battle';
import { CITY } from '../geometry';

const [WHITE, COLD] = [0xffffff, 0x68deff];
/** Shows everything in white. */
const flash = new ColorMatrixFilter([0, 0, 0, 0, 255, 0, 0, 0, 0, 255, 0, 0, 0, 0, 255, 0, 0, 0, 1, 0]);
/**
 * Five frames at 60 per second, about 83 ms.
 */
const FLASH = 5 * (1000 / 60);
const [RISE, RISE_TIME] = [56, 620];
const FEET = 26;
/** Height of the archers on the towers above their cell. */
const TOWER = 95;

/**
 * Shots from above the lower edge of the city start 95 pixels higher, at the archer. Others start
 * at their own y.
 */
const startOf = ({ from: { y } }: Shot): number => (y < CITY.bottom ? y - TOWER : y);

const spine = (res: string, clip = 'a_1'): SkeletonAnimation => {
  const figure = new SkeletonAnimation();
  figure.res = res;
  figure.posesPerSecond = 30;
  figure.setAnimation(0, clip, true);
  return figure;
};

/** Draws the monsters and bullets of a battle. */
export class BattleLayer {
  private readonly monsters = new Map<Monster, SkeletonAnimation>();
  private readonly shots = new Map<Shot, SkeletonAnimation>();

  constructor(
    private readonly battle: Battle,
    private readonly monsterGroup: Container,
    private readonly bulletGroup: Container,
    private readonly floatTextGroup: Container,
  ) {
    // Monsters that exist before this layer does would otherwise never get a figure.
    for (const monster of battle.monsters.values()) this.born(monster);
  }

  born(monster: Monster): void {
    const figure = spine(monster.res, 'move');
    figure.y = monster.y + FEET;
    this.monsters.set(monster, figure);
    this.monsterGroup.addChild(figure);
  }

  /**
   * Leaves the map first, so update no longer moves the figure during its 160 ms of fading.
   */
  died(monster: Monster): void {
    const figure = this.monsters.get(monster);
    this.monsters.delete(monster);
    if (figure)
      Tween.get(figure)
        .to({ alpha: 0, scaleX: 1.4, scaleY: 0.2 }, 160, Ease.quadIn)
        .call(() => figure.removeFromParent());
  }

  hurt(monster: Monster, damage: number): void {
    this.float(monster, String(damage), monster.isBoss ? 40 : 30);
    const figure = this.monsters.get(monster);
    if (!figure) return;
    figure.filters = [flash];
    // A new hit replaces the running tween, so quick hits prolong the white instead of ending it
    // early.
    Tween.get(figure, { override: true })
      .wait(FLASH)
      .call(() => (figure.filters = []));
  }

  private float({ x, y }: Monster, text: string, size: number): void {
    const label = Object.assign(new Label(), {
      text,
      size,
      textColor: 0xfff0a8,
      stroke: 3,
      strokeColor: 0x7d2f26,
      bold: true,
    });
    // Spreads the numbers sideways by the monster's y, so they overlap less. For y = 100, 700 % 24
    // is 4, which puts the label at x - 14.
    const holder = Object.assign(new Group(), { x: x - 18 + ((y * 7) % 24), y: y - 50, touchEnabled: false });
    holder.addChild(label);
    this.floatTextGroup.addChild(holder);
    Tween.get(holder)
      .to({ y: holder.y - RISE }, RISE_TIME, Ease.quadOut)
      .call(() => holder.removeFromParent());
    // Runs beside the rise: the label stays opaque for 372 ms and fades during the last 248.
    Tween.get(holder)
      .wait(RISE_TIME * 0.6)
      .to({ alpha: 0 }, RISE_TIME * 0.4);
  }

  /** Moves everything to its place. Call it in every frame. */
  update(speed: number): void {
    // Monsters further down the screen are drawn over those behind them.
    const sorted = [...this.monsters].sort(([a], [b]) => a.y - b.y);
    for (const [i, [monster, figure]] of sorted.entries()) {
      figure.x = monster.x;
      figure.y = monster.y + FEET;
      figure.zIndex = i;
      figure.tint = monster.speed < monster.baseSpeed ? COLD : WHITE;
      figure.setTimeScale(speed);
    }
    this.monsterGroup.sortChildren();
    for (const shot of this.battle.shots) if (!this.shots.has(shot)) this.launch(shot);
    for (const [shot, figure] of this.shots) {
      // Share of the way covered, at most 1: 0.2 s flown of 0.8 gives 0.25. The lower bound avoids
      // dividing by a time of 0.
      const share = Math.min(1, shot.flown / Math.max(shot.time, 0.001));
      figure.x = shot.from.x + (shot.to.x - shot.from.x) * share;
      const top = startOf(shot);
      figure.y = top + (shot.to.y - top) * share;
      // A shot that has left the battle is placed once more and then removed.
      if (this.battle.shots.has(shot)) continue;
      this.shots.delete(shot);
      figure.removeFromParent();
    }
  }

  private launch(shot: Shot): void {
    const { bullet, from, to } = shot;
    // The angle uses the raised start, like the path in update. A shot straight down gets 90 - 90
    // = 0 degrees.
    const top = startOf(shot);
    const figure = spine(bullet.spine);
    figure.scaleX = figure.scaleY = bullet.initSize;
    // The figures of bullets point down.
    if (bullet.isChange) figure.rotation = (Math.atan2(to.y - top, to.x - from.x) * 180) / Math.PI - 90;
    this.shots.set(shot, figure);
    this.bulletGroup.addChild(figure);
  }

  clear(): void {
    for (const figure of [...this.monsters.values(), ...this.shots.values()]) {
      Tween.removeTweens(figure);
      figure.removeFromParent();
    }
    this.monsters.clear();
    this.shots.clear();
    for (const text of [...this.floatTextGroup.children]) Tween.removeTweens(text);
    this.floatTextGroup.removeChildren();
  }
}
