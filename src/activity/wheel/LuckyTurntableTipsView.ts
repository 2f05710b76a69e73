import { text } from '../../core/text/words';
import { TableView } from '../../ui/popups/TableView';
import { ActivityLuckytableData } from './ActivityLuckytableData';
import { money } from './money';

const TITLE = 30033878; // 转动次数
const PAID = 30033879; // 累计充值
const SPINS = 30033880; // 得到次数
/** Quality colour of reached rows. */
const GREEN = 2;

/** Table of payments and the spins they give. */
export class LuckyTurntableTipsView extends TableView {
  protected override OnOpen(): void {
    const data = ActivityLuckytableData.getActivityData();
    const rows = (data?.getTimesConfigArray() ?? []).map(({ value, times }) => ({
      cells: [money(value), times],
      quality: data!.score >= value ? GREEN : 0,
    }));
    super.OnOpen({ title: TITLE, heads: [text(PAID), text(SPINS)], rows });
    if (!data) this.CloseSelf();
  }
}
