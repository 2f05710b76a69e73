import { chain, FRAME, scale } from '../../../core/effects/chain';
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { Ease, type Image } from '../../../engine';
import { playIn, playOnce } from '../../../ui/spine';

const PLACE = 30099189; // {0}
/** Scale of the sparks around a star. */
const STAR = 0.6;

export interface LevelData {
  /** The level shown. Animations update it. */
  levelId: number;
  /** Rank in a ranking. Hidden below 1. */
  rankInfo: number;
  /** Shows rays behind the highest level. */
  needMaxSpine?: boolean;
}

const rowOf = (level: number) => GameModules.Config.HorseRaceRankConfig?.[level];
const { cubicOut } = Ease;

export interface HorseRaceLevelItem extends HorseRaceLevelItemSkin {}
/** The badge of a level with its stars. It can animate the change between two levels. */
export class HorseRaceLevelItem extends ItemRenderer<LevelData> {
  /** Id of the current animation. An older one stops when it changes. */
  private walk = 0;

  protected override dataChanged(): void {
    if (!this.data) return;
    this.walk++;
    const { levelId, rankInfo } = this.data;
    this.showLevel(levelId);
    this.rankLab.visible = rankInfo > 0;
    this.rankLab.text = text(PLACE, rankInfo > 999 ? '999+' : rankInfo);
  }

  private showLevel(level: number): void {
    const row = rowOf(level);
    if (!row) return;
    this.iconImg.source = row.icon;
    this.visibleStar(row.starShow);
    const shines = !!this.data?.needMaxSpine && !rowOf(level + 1);
    if (shines === this.maxSpine.visible) return;
    this.maxSpine.visible = shines;
    if (shines) playIn(this.maxSpine);
  }

  private get stars(): Image[] {
    return [this.star1, this.star2, this.star3];
  }

  /** Shows places for this number of stars. Levels without stars have none. */
  visibleStar(count: number): void {
    this.levelGp.visible = count > 0;
    for (const [i, star] of this.stars.entries()) star.visible = i < count;
  }

  /** Animates the change from one level to another step by step. */
  async doStarChange(from: number, to: number): Promise<void> {
    const walk = ++this.walk;
    const step = Math.sign(to - from);
    for (let level = from; level !== to && rowOf(level) && rowOf(level + step); level += step) {
      await (step > 0 ? this.getStar(level) : this.loseStar(level));
      if (walk !== this.walk || !this.stage) return;
      this.showLevel(level + step);
      if (this.data) this.data.levelId = level + step;
    }
  }

  private async getStar(level: number): Promise<void> {
    const [row, next] = [rowOf(level)!, rowOf(level + 1)!];
    if (row.icon !== next.icon) {
      this.visibleStar(0);
      await this.changeBadge(next.icon);
    }
    this.visibleStar(next.starShow);
    const star = this.stars[next.starShow - 1];
    if (!star) return;
    await this.animate(star, [
      [0, { ...scale(5), alpha: 0 }],
      [3, { ...scale(0.9), alpha: 1 }, cubicOut],
      [2, scale(1.15)],
      [2, scale(1)],
    ]);
    this.flash(this.levelGp.x + star.x, this.levelGp.y + star.y, STAR);
  }

  private async loseStar(level: number): Promise<void> {
    const [row, before] = [rowOf(level)!, rowOf(level - 1)!];
    const star = this.stars[row.starShow - 1];
    if (star) await this.animate(star, [[8, { ...scale(0.2), alpha: 0 }]]);
    this.visibleStar(row.starShow - 1);
    if (star) Object.assign(star, { ...scale(1), alpha: 1 });
    if (row.icon !== before.icon) await this.changeBadge(before.icon);
  }

  private async changeBadge(icon: string): Promise<void> {
    await this.animate(this.iconImg, [[4, scale(0.2)]]);
    this.iconImg.source = icon;
    this.flash(this.iconImg.x, this.iconImg.y, 1);
    await this.animate(this.iconImg, [
      [5, scale(1.25), cubicOut],
      [4, scale(1)],
    ]);
  }

  private flash(x: number, y: number, size: number): void {
    Object.assign(this.levelSpine, { x, y, ...scale(size) });
    void playOnce(this.levelSpine);
  }

  private animate(target: Image, movements: Parameters<typeof chain>[1]): Promise<void> {
    const frames = movements.reduce((sum, [count]) => sum + count, 0);
    return new Promise((resolve) => {
      chain(target, movements).call(resolve);
      // Continue after a timeout, because animations do not run off the stage.
      setTimeout(resolve, 2 * frames * FRAME + 400);
    });
  }
}
