import { text } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { parseMarkup } from '../../engine';
import { showInColumns } from '../../ui/columns';
import type { Stack } from '../../ui/rows';

/** Group of possible rewards of a draw. */
export interface Pool {
  /** Text id of its name. */
  name?: number;
  /** Probability in 1/10000. */
  weight?: number;
  rewards: readonly Stack[];
  /** Additional text. */
  note?: string;
}

const TITLE = 30034019; // 奖池一览
const CHANCE = 30034009; // 概率 {0}%
const COLUMNS = 5;

export interface PoolRow extends PoolRowSkin {}
export class PoolRow extends ItemRenderer<Pool> {
  protected override dataChanged(): void {
    const { name = 0, weight, rewards, note = '' } = this.data;
    this.nameLab.textFlow = parseMarkup(text(name));
    this.chanceLab.textFlow = parseMarkup(weight === undefined ? '' : text(CHANCE, (weight / 100).toFixed(2)));
    this.noteLab.textFlow = parseMarkup(note);
    Util.setIncludeInLayoutVisible(this.noteLab, !!note);
    showInColumns(this.rewardList, rewards, COLUMNS);
  }
}

export interface PoolsView extends PoolsViewSkin {}
/** The reward pools with their probabilities, which are those used by the server. */
export class PoolsView extends BaseEuiView {
  protected override OnOpen(pools?: readonly Pool[], title = text(TITLE)): void {
    this.commonWin.Title = title;
    this.list.updateData(pools ?? this.pools());
  }

  /** Override to supply the groups. */
  protected pools(): readonly Pool[] {
    return [];
  }
}
