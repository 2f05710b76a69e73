import { text } from '../../../core/text/words';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import type { Stage } from '../../../engine';
import { keepReadable } from '../../../ui/readable';
import { type ScoreRanks, TOP_RANK } from './scoreRanks';

const CROWN = 30036338; // 第{0}

export interface RankBadge extends RankBadgeSkin {}
/** The badge of a rank. The best players also see their position on it. Set `ranks` before `data`. */
export class RankBadge extends ItemRenderer<{ rank: number | null; order?: number }> {
  ranks: ScoreRanks | undefined;

  override enterStage(stage: Stage): void {
    super.enterStage(stage);
    keepReadable(this, this.orderLabel);
  }

  protected override dataChanged(): void {
    const { rank, order = 0 } = this.data;
    this.kingGr.visible = rank === TOP_RANK && order > 0;
    if (this.kingGr.visible) this.orderLabel.text = text(CROWN, order);
    this.badge.source = this.ranks?.iconOf(rank) ?? '';
  }
}
