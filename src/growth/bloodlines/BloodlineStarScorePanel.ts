/*
 * Explains the star score of one bloodline: its current and next tier, the stars it has, and what
 * each star is worth. The panel keeps the uid from opening and reads the bloodline again at each
 * update, so the chances follow its current luck. Each row of the score table becomes the data of
 * one cell.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { records } from '../../core/config/rows';
import { GameModules } from '../../core/modules/GameModules';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { text } from '../../core/text/words';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { starChances } from './rules';

const TITLE = 30036613; // 血脉

export interface BloodlineStarScoreCell extends BloodlineStarScoreCellSkin {}
/** A star with its points and its current probability. */
export class BloodlineStarScoreCell extends ItemRenderer<{ star: number; score: number; chance: number }> {
  protected override dataChanged(): void {
    const { star, score, chance } = this.data;
    this.starImg.source = ResDataPath.getBloodlineStarImg(star);
    this.scoreLab.text = String(score);
    // A chance of 0.0525 becomes 5.25%; a star with no chance at present gets an empty label
    // instead of 0.00%.
    this.chanceLab.text = chance ? `${(chance * 100).toFixed(2)}%` : '';
  }
}

export interface BloodlineStarScorePanel extends BloodlineStarScorePanelSkin {}
/** Explains how stars determine the tier. */
export class BloodlineStarScorePanel extends BaseEuiView {
  private uid = 0;

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
  }

  protected override OnOpen(uid = 0): void {
    this.uid = uid;
    this.commonWin.Title = text(TITLE);
    this.observe(MessageDef.BLOODLINE_INFO_UPDATE, this.refresh);
    this.refresh();
  }

  private refresh(): void {
    const { BloodlineModel: model, Config: tables } = GameModules;
    const bloodline = model.getBloodlineDataByUid(this.uid);
    if (!bloodline) return;
    const { tierLv, refineMaxLevel, refineList, starScore, nextScore, luck } = bloodline;
    this.leftTier.data = { tier: tierLv };
    // At the last tier there is no next one: the number is capped to a valid tier and the right
    // cell is hidden.
    this.rightTier.data = { tier: Math.min(tierLv + 1, refineMaxLevel) };
    this.rightTier.visible = tierLv < refineMaxLevel;
    Object.assign(this.starBar, { maximum: nextScore, value: Math.min(starScore, nextScore) });
    this.starList.show(refineList, refineMaxLevel);
    const chances = starChances(tables, luck);
    // The quality column of this table holds the star, which is also the key into the chances.
    const rows = records(tables.BloodlineRefineRangeConfig);
    this.scoreList.updateData(
      rows
        .filter(({ quality }) => quality <= model.MAX_QUELITY)
        .map(({ quality: star, score }) => ({ star, score, chance: chances[star] })),
    );
  }
}
