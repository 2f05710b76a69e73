import { BaseView } from '../../core/view/BaseView';
import type { RankRewardRow } from '../people/RankRewardItem';

export interface RankRewardPage extends RankRewardPageSkin {}
/** What the places of a ranking bring. It is opened with its rows, or says them itself. */
export class RankRewardPage extends BaseView {
  protected override OnOpen(rows?: readonly RankRewardRow[]): void {
    this.list.updateData(rows ?? this.rows(), true);
  }

  protected override OnResume(rows?: readonly RankRewardRow[]): void {
    this.list.updateData(rows ?? this.rows());
  }

  protected rows(): RankRewardRow[] {
    return [];
  }
}
