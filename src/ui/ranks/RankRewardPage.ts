import { BaseView } from '../../core/view/BaseView';
import type { RankRewardRow } from '../people/RankRewardItem';

export interface RankRewardPage extends RankRewardPageSkin {}
/** Lists the rewards of a ranking. The rows are passed to `open`, or a derived class supplies them. */
export class RankRewardPage extends BaseView {
  protected override OnOpen(rows?: readonly RankRewardRow[]): void {
    this.list.updateData(rows ?? this.rows());
  }

  protected override OnResume(rows?: readonly RankRewardRow[]): void {
    this.list.updateData(rows ?? this.rows());
  }

  protected rows(): RankRewardRow[] {
    return [];
  }
}
