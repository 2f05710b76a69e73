/*
 * Lists the star bonuses near the player's total in a window. On opening, listedStars picks the
 * star levels configured up to a limit of whole stages, and each row carries the total along, so
 * that the level right after it is marked as next.
 */
import { GameConst } from '../../core/constants/GameConst';
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { BaseEuiView } from '../../core/view/BaseEuiView';

const TITLE = 30033327; // 时装评分
const { SUIT_STAGE_STAR_COUNT } = GameConst;

/** Star levels shown around the player's current one. */
export function listedStars(now: number): number[] {
  const { fashionColorGradeAdd = 1, fashionColorGradeMin = 1 } = GameModules.Config.FashionBaseConfig ?? {};
  // With 10 stars per stage, one added stage and a total of 23: ceil(2.3) + 1 = 4 stages, so
  // levels up to 40 are listed.
  const stages = Math.max(Math.ceil(now / SUIT_STAGE_STAR_COUNT) + fashionColorGradeAdd, fashionColorGradeMin);
  const stars = Object.keys(GameModules.Config.FashionColorAttrConfig ?? {}).map(Number);
  return stars.filter((star) => star > 0 && star <= stages * SUIT_STAGE_STAR_COUNT);
}

export interface DisguiseSuitScoreInfoView extends DisguiseSuitScoreInfoViewSkin {}
/** Bonuses for the total stars of all outfits. */
export class DisguiseSuitScoreInfoView extends BaseEuiView {
  protected override OnOpen(now: number): void {
    this.commonWin.Title = text(TITLE);
    const rows = listedStars(now).map((star) => ({ star, now, isNext: star === now + 1 }));
    this.list.updateData(rows);
    // Start one row above the current level.
    this.list.moveToIndex(Math.max(0, rows.findIndex(({ star }) => star === now) - 1));
  }
}
