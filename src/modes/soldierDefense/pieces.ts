/*
 * Draws the stones of the board, the walkers of the lane and the level entries of the heroes.
 * Stones get target cells and report through `done` when they arrive, which the game view needs to
 * continue. Walkers hold the lane's live record and read it again on `follow` and `flash`, so
 * `show` has to come first. Position and distance scale belong to the outer component, while
 * squash and entrance effects act on `content`, so neither overwrites the other.
 */
import { chain } from '../../core/effects/chain';
import { text } from '../../core/text/words';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { Component, Ease, Tween } from '../../engine';
import { playOnce } from '../../ui/spine';
import { type Cell, type Fall, isSame, placeOf } from './board';
import { scaleAt, type Walker } from './lane';

const LEVEL = 30020264; // {0}级
const [RED, ENEMY, HERO] = [0xff5a4a, 0xff8d7a, 0xb8f08a];
const [SPEED_UP, TREMBLE] = [300, 100];

const HEROES: Record<number, string> = { 1: '511', 2: '542', 3: '543', 4: '551' };
const ENEMIES: Record<number, string> = { 101: '101', 102: '102', 103: '501', 104: '502' };
/**
 * Types not listed as heroes are looked up as enemies, so the two key ranges must stay apart.
 */
const pictureOf = (type: number): string =>
  HEROES[type] ? `hlw_summon_${HEROES[type]}_b_move_1` : `hlw_soldier_${ENEMIES[type]}_f_move_1`;

const stretch = (scaleX: number, scaleY: number) => ({ scaleX, scaleY });
const whole = stretch(1, 1);

export interface SoldierDefenseStone extends SoldierDefenseStoneSkin {}
/** A stone on the board. Its movements end with a squash animation. */
export class SoldierDefenseStone extends Component {
  private type_ = 0;
  row = 0;
  col = 0;

  get type(): number {
    return this.type_;
  }

  set type(type: number) {
    this.type_ = type;
    this.img.source = `hlw_icon_${100 + type}`;
  }

  put(cell: Cell): void {
    // Row 2, column 4 gives x = 360 + 200 * 1.128 = 585.6 and y = 943.2. `rescale` needs this `y`
    // and sets a scale of about 0.957.
    Object.assign(this, cell, placeOf(cell));
    this.rescale();
  }

  /** Adapts the scale to the distance from the lane. */
  rescale(): void {
    this.scaleX = this.scaleY = scaleAt(this.y);
  }

  /** Moves to the cell of a neighbour. */
  swapTo(cell: Cell, done: () => void): void {
    const { x, y } = placeOf(cell);
    // Durations grow with the distance: 1 for the 100 px between columns in row 0, about 1.26 in
    // row 4.
    const way = Math.hypot(x - this.x, y - this.y) / 100;
    // Compares with the old row, so `row` and `col` must not change before the stones arrive; the
    // view sets them afterwards.
    const isInRow = cell.row === this.row;
    const [flat, tall] = isInRow
      ? [stretch(1.25, 0.91), stretch(0.87, 1.12)]
      : [stretch(0.91, 1.25), stretch(1.12, 0.87)];
    chain(this.content, [
      [3 * way, flat, Ease.quadIn],
      [3 * way, whole, Ease.sineOut],
      [3 * way, tall, Ease.sineOut],
      [4 * way, whole, Ease.sineOut],
    ]);
    chain(this, [
      [6 * way, { x, y }, Ease.sineOut],
      [3 * way, { y: y + 5 }, Ease.sineOut],
      [4 * way, { y }, Ease.sineOut],
    ]).call(done);
  }

  /** Moves to its new cell, after the stones in front of it. */
  fallTo({ to, place }: Fall, done: () => void): void {
    const { x, y } = placeOf(to);
    Object.assign(this, to);
    // `place` staggers the column: the third stone waits 2 units and falls for 6. The squash
    // starts before the fall and ends 3 units after `done`.
    chain(this.content, [
      [place - 1],
      [3, stretch(0.91, 1.25), Ease.quadIn],
      [2 * place, whole, Ease.sineOut],
      [3, stretch(1.12, 0.87), Ease.sineOut],
      [4, whole, Ease.sineOut],
    ]);
    chain(this, [
      [place - 1],
      [2 * place, { x, y }, Ease.sineOut],
      [3, { y: y + 5 }, Ease.sineOut],
      [4, { y }, Ease.sineOut],
    ]).call(done);
  }

  jumpTo(cell: Cell, done: () => void): void {
    // Has to be read before the next line overwrites the old cell. A stone that stays still runs
    // its tween, because the view counts its `done` too.
    const isThere = isSame(this, cell);
    Object.assign(this, cell);
    Tween.get(this, { override: true })
      .to({ ...placeOf(cell) }, 500, isThere ? Ease.linear : Ease.sineInOut)
      .call(done);
  }
}

export interface SoldierDefenseHero extends SoldierDefenseHeroSkin {}
/** A hero or an enemy on the lane. */
export class SoldierDefenseHero extends Component {
  private walker: Walker | undefined;

  show(walker: Walker): void {
    this.walker = walker;
    const { isEnemy, type, size } = walker;
    this.img.source = pictureOf(type);
    this.levelLab.bottom = 80 * size;
    // Size 1 gives a label scale of 1.5, and size 1.5 gives 1.75, so the text grows less than the
    // figure.
    this.levelLab.scaleX = this.levelLab.scaleY = size / 2 + 1;
    this.levelLab.textColor = isEnemy ? ENEMY : HERO;
    this.levelLab.text = String(walker.level);
    this.shadow.scaleX = this.shadow.scaleY = size;
    this.follow();
    Tween.get(this.content).set(stretch(0, 0)).to(whole, SPEED_UP, Ease.backOut);
    void playOnce(this.riseEff);
    chain(
      this.img,
      [
        [3, stretch(0.98 * size, 1.04 * size)],
        [2, stretch(1.07 * size, 0.91 * size)],
        [3, stretch(1.09 * size, 0.89 * size)],
        [3, stretch(size, size)],
      ],
      true,
    );
  }

  /** Updates the position from the record. */
  follow(): void {
    const { x, y } = this.walker!;
    this.x = x;
    this.y = y;
    // Figures further down the screen are nearer and cover those behind them.
    this.zIndex = y;
    this.scaleX = this.scaleY = scaleAt(y);
  }

  /** Shows the new level after a hit. */
  flash(): void {
    const { level, isEnemy } = this.walker!;
    const own = isEnemy ? ENEMY : HERO;
    // A fight can leave a level below zero: 30 against 20 gives 10 and -10, shown as 10 and 0.
    this.levelLab.text = String(Math.max(0, level));
    const tween = Tween.get(this.levelLab, { override: true });
    for (const textColor of [RED, own, RED, own]) tween.set({ textColor }).wait(TREMBLE);
  }

  async die(): Promise<void> {
    this.levelLab.visible = this.img.visible = this.shadow.visible = false;
    Tween.removeTweens(this.img);
    // Gives 0.65 for a walker of size 1 and 0.975 for size 1.5.
    this.burstEff.scaleX = this.burstEff.scaleY = 0.5 * 1.3 * this.walker!.size;
    // The component must stay on the lane until the burst has ended, as the effect is part of it.
    await playOnce(this.burstEff);
    this.removeFromParent();
  }
}

export interface SoldierDefenseHeroLv extends SoldierDefenseHeroLvSkin {}
/** A kind of hero with its level. */
export class SoldierDefenseHeroLv extends ItemRenderer<{ id: number; lv: number }> {
  protected override dataChanged(): void {
    const { id, lv } = this.data;
    this.iconImg.source = `dt_summon_${HEROES[id]}_f_move_1`;
    this.levelLab.text = text(LEVEL, lv);
  }
}
