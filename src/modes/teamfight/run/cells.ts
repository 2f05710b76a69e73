/*
 * Draws the small parts of a run: the rank badge, the lives and the flags of the stages. A flag
 * always takes its look from its data through `updateContent`, whether a list or a direct call
 * supplies it. Its two animations share one drop; the one for a won stage changes the data first
 * and redraws at the end, so the picture and the data agree.
 */
import { chain } from '../../../core/effects/chain';
import { Util } from '../../../core/util/Util';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { Ease } from '../../../engine';
import { RankBadge } from '../../base/ranks/RankBadge';
import { teamFightRanks } from './ranks';

/** The badge of a rank in the team fight. */
export class TeamFightRankIcon extends RankBadge {
  override ranks = teamFightRanks;
}

export interface TeamFightHpCell extends TeamFightHpCellSkin {}
/** A life of the run. */
export class TeamFightHpCell extends ItemRenderer<{ isLost: boolean }> {
  protected override dataChanged(): void {
    Util.setGray(this, this.data.isLost);
    this.alpha = this.data.isLost ? 0.6 : 1;
  }
}

export interface TeamFightFlag {
  isUnlock: boolean;
  isCurIndex: boolean;
  headInfo?: { name: string; avatar?: number };
}

/** Height of the drop in px, and durations of its phases in frames. */
const DROP = 200;
const [LONG, SHORT] = [2, 1];
const [CLOSED, OPEN] = ['dffs_bm_guanqia_1', 'dffs_bm_guanqia_2'];

export interface TeamFightFlagItem extends TeamFightFlagItemSkin {}
/** Flag of a stage, with the defeated opponent. */
export class TeamFightFlagItem extends ItemRenderer<TeamFightFlag> {
  setData(flag: TeamFightFlag): void {
    // Redraws at once, so the caller needn't wait for the list to report the change.
    this.data = flag;
    this.updateContent();
  }

  protected override dataChanged(): void {
    this.updateContent();
  }

  updateContent(): void {
    const { isUnlock, isCurIndex, headInfo } = this.data;
    this.iconImg.source = isUnlock ? OPEN : CLOSED;
    this.setMaskFlagVis(isCurIndex);
    // The second image is needed only while a won stage is animated; each redraw puts it away.
    this.animIconImg.visible = false;
    this.infoGr.visible = !!headInfo;
    this.noneImg.visible = !headInfo;
    // An undefeated stage has no opponent to show, and the hidden group keeps its old contents.
    if (!headInfo) return;
    this.headCell.data = { avatar: headInfo.avatar };
    this.nameLab.text = headInfo.name;
  }

  setMaskFlagVis(isShown: boolean): void {
    this.markSpine.visible = isShown;
    if (isShown) this.markSpine.play('a_1');
  }

  private drop(image: typeof this.iconImg, done: () => void): void {
    const size = (scaleX: number, scaleY: number) => ({ scaleX, scaleY });
    // The image is lifted first and then falls to 0: stretched to 0.6 by 1.2 on the way, squashed
    // to 1.1 by 0.8 on landing, then back to its true size. With the closing pause this takes 2 +
    // 1 + 2 + 2 + 1 = 8 frames.
    image.bottom = DROP;
    chain(image, [
      [LONG, { bottom: 0, ...size(0.6, 1.2) }, Ease.sineInOut],
      [SHORT, size(1.1, 0.8), Ease.cubicInOut],
      [LONG, size(0.9, 1.1), Ease.cubicInOut],
      [LONG, size(1, 1)],
      [SHORT],
    ]).call(done);
  }

  playEnterAnim(done: () => void): void {
    this.drop(this.iconImg, done);
  }

  /** Animation of a newly won stage. */
  playUpAnim(done: () => void): void {
    // Changed before the animation, so the redraw at its end picks the open flag.
    this.data.isUnlock = true;
    this.animIconImg.visible = true;
    // The second image falls while the old flag stays in place; the redraw then swaps the old one
    // and hides the falling one.
    this.drop(this.animIconImg, () => {
      this.updateContent();
      done();
    });
  }
}
