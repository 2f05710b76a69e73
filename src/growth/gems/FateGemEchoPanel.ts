import { records } from '../../core/config/rows';
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { GameUtil } from '../../ui/values/GameUtil';
import type { GemEchoRow } from './rules';

const TITLE = 30035629; // 共鸣
const STEP = 30035628; // 宝石共鸣{0}级（评分达到{1}）
/** Colours for future levels, reached levels and the next one. */
const COLORS = [0x9a8f7d, 0x286257, 0xa26f1d];
const [REACHED, NEXT] = [1, 2];
/** The height of a row with its gap. */
const ROW = 116;

interface EchoData {
  id: number;
  state: number;
}

/** The state of all levels at a score. The last reached one is marked as current, the following one as next. */
export function echoStates(rows: readonly Pick<GemEchoRow, 'count'>[], score: number): number[] {
  const reached = rows.findLastIndex(({ count }) => count <= score);
  return rows.map((_, i) => (reached < 0 ? 0 : i === reached ? REACHED : i === reached + 1 ? NEXT : 0));
}

export interface FateGemEchoItem extends FateGemEchoItemSkin {}
export class FateGemEchoItem extends ItemRenderer<EchoData> {
  protected override dataChanged(): void {
    const { id, state } = this.data;
    const row = GameModules.Config.GemEchoConfig?.[id];
    if (!row) return;
    this.descLab.text = text(STEP, row.level, row.count);
    this.attrLab.text = GameUtil.getAttrDesc(row.attributeType).replaceAll('\n', '　');
    this.countLab.text = `（${GameModules.GemModel.getPlacedTotalScore()}/${row.count}）`;
    this.activeImg.visible = state === REACHED;
    this.countLab.visible = state !== REACHED;
    for (const label of [this.descLab, this.attrLab, this.countLab]) label.textColor = COLORS[state];
  }
}

export interface FateGemEchoPanel extends FateGemEchoPanelSkin {}
/** Bonuses for the total score of the gems on the board. */
export class FateGemEchoPanel extends BaseEuiView {
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
  }

  protected override OnOpen(): void {
    this.commonWin.Title = text(TITLE);
    const rows = records(GameModules.Config.GemEchoConfig);
    const states = echoStates(rows, GameModules.GemModel.getPlacedTotalScore());
    this.list.updateData(rows.map(({ level }, i): EchoData => ({ id: level, state: states[i] })));
    const reached = states.indexOf(REACHED);
    // Keep the previous step visible.
    this.list.validateNow();
    const last = Math.max(0, this.list.contentHeight - this.list.height);
    this.list.scrollV = Math.min(last, Math.max(0, reached - 1) * ROW);
  }
}
