/*
 * Shows two outfits that share a skill, each at its own star level, and below which levels of the
 * common skill they have reached. Everything is worked out once on opening: the partner comes from
 * the first variant of the given suit, and the lower of the two star levels decides what counts as
 * reached.
 */
import { records } from '../../core/config/rows';
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { parseMarkup } from '../../engine';
import { variantRow, variantsOf } from '../looks/suits';

interface PairLevel {
  level: number;
  desc: string;
  isReached: boolean;
}

export interface DisguiseSuitPairItem extends DisguiseSuitPairItemSkin {}
/** Combined skills of two outfits at a star level. */
export class DisguiseSuitPairItem extends ItemRenderer<PairLevel> {
  protected override dataChanged(): void {
    const { level, desc, isReached } = this.data;
    this.currentState = isReached ? 'reached' : 'ahead';
    // The list only needs one entry per star, so level 3 becomes [0, 1, 2].
    this.starList.updateData(Array.from({ length: level }, (_, i) => i));
    this.descLab.textFlow = parseMarkup(desc);
  }
}

export interface DisguiseSuitPairView extends DisguiseSuitPairViewSkin {}
/** A pair of suits with a common skill, and the progress of both. */
export class DisguiseSuitPairView extends BaseEuiView {
  protected override OnOpen(suit: number): void {
    const { FashionModel: looks } = GameModules;
    const partner = variantRow(suit, 0)?.cpDressId ?? 0;
    const levels = [suit, partner].map((id) => looks.getFashionStarLevel(id));
    [this.ownSuit, this.otherSuit].forEach((cell, i) => {
      // A negative star level means that the suit is not owned. Its cell then shows variant 0 and
      // is marked as locked.
      const [id, dyeing] = [[suit, partner][i], Math.max(0, levels[i])];
      cell.data = { id, dyeing, isSelect: false, isUse: false, isUnlock: levels[i] >= 0 };
    });
    // With star levels 3 and 1 the result is 1, so levels 0 and 1 are reached. If one suit is
    // missing, the minimum is negative and no level is.
    const reached = Math.min(...levels);
    this.list.updateData(
      records(variantsOf(suit)).map(({ level = 0, cpSkillDesc = 0 }) => ({
        level,
        desc: text(cpSkillDesc),
        isReached: level <= reached,
      })),
    );
  }
}
