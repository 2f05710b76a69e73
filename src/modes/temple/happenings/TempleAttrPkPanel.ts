/*
 * Compares two fighters side by side. The panel keeps the data of both, fills their heads and
 * passes them to compared, which turns them into sorted rows; each cell then draws one row as two
 * bars with a common scale. Both fighters are needed: if one is missing, only the title is set.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { CommonUtils } from '../../../core/util/CommonUtils';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { GameUtil } from '../../../ui/values/GameUtil';
import type { PkData } from '../parts/TempleGuessPartData';

const [TITLE, POWER] = [30080162, 30020284]; // 实力对比 / 战力

interface Row {
  attrName: string;
  attrId: number;
  value0: number;
  value1: number;
  isPower: boolean;
  priority: number;
}

/** Power, followed by the left fighter's attributes that have a name. */
export function compared(
  { showInfo: left, attrMap = {} }: PkData,
  { showInfo: right, attrMap: other = {} }: PkData,
): Row[] {
  // Power is no configured attribute, so it gets the id -1. Its priority of -1 puts it before
  // attributes with a priority of 0 or more.
  const power: Row = {
    attrName: text(POWER),
    attrId: -1,
    value0: left?.power ?? 0,
    value1: right?.power ?? 0,
    isPower: true,
    priority: -1,
  };
  const rows = Object.keys(attrMap).flatMap((id): Row[] => {
    const row = GameModules.Config.AttrConfig?.[Number(id)];
    // An empty array makes flatMap drop the attribute. This affects ids without a config row and
    // those not marked for display.
    if (row?.ifShow !== 1) return [];
    // An attribute that the right fighter lacks counts as 0 for him.
    const [value0, value1] = [attrMap, other].map((values) => (values as Record<string, number>)[id] ?? 0);
    const priority = row.priority ?? 0;
    return [{ attrName: text(row.name), attrId: Number(id), value0, value1, isPower: false, priority }];
  });
  // The sort is stable, so attributes of equal priority keep the order of their ids.
  return [power, ...rows].sort((a, b) => a.priority - b.priority);
}

export interface TempleAttrPkCell extends TempleAttrPkCellSkin {}
/** An attribute of two fighters. */
export class TempleAttrPkCell extends ItemRenderer<Row> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    // The bars would otherwise write their own text, although separate labels show the values.
    for (const bar of [this.proBar0, this.proBar1]) bar.labelFunction = () => '';
  }

  protected override dataChanged(): void {
    const { attrName, attrId, value0, value1, isPower } = this.data;
    this.nameLab.text = attrName;
    // Power is formatted as a large number, while the format of an attribute depends on its id.
    const say = (value: number) =>
      isPower ? CommonUtils.overLengthPower(value) : GameUtil.formatAttrValue(attrId, value);
    const sides = [
      [this.proBar0, this.powerLab0, value0],
      [this.proBar1, this.powerLab1, value1],
    ] as const;
    for (const [bar, label, value] of sides) {
      // Both bars get the larger value as their maximum, which makes their lengths comparable.
      // With 300 and 200, the first is full and the second is filled to two thirds. The 1 keeps
      // the maximum above zero when both values are 0.
      bar.maximum = Math.max(value0, value1, 1);
      bar.value = value;
      label.text = say(value);
    }
  }
}

export interface TempleAttrPkPanel extends TempleAttrPkPanelSkin {}
/** Compares two fighters. */
export class TempleAttrPkPanel extends BaseEuiView {
  private _player0: PkData | undefined;
  private _player1: PkData | undefined;

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
  }

  protected override OnOpen(left?: PkData, right?: PkData): void {
    this._player0 = left;
    this._player1 = right;
    this.commonWin.Title = text(TITLE);
    this.updateViewUI();
  }

  private updateViewUI(): void {
    const { _player0: left, _player1: right } = this;
    // The window can be opened before the data of a fighter exist, as its parameters are optional.
    if (!left || !right) return;
    this.showSide(left, this.playerIcon0, this.nameLab0, this.titleItem0);
    this.showSide(right, this.playerIcon1, this.nameLab1, this.titleItem1);
    this.list.updateData(compared(left, right));
  }

  private showSide(
    { showInfo }: PkData,
    icon: TempleAttrPkPanel['playerIcon0'],
    name: TempleAttrPkPanel['nameLab0'],
    title: TempleAttrPkPanel['titleItem0'],
  ): void {
    const head = showInfo && (GameModules.FashionModel.GetShowInfoPlayerIconData(showInfo) as { title?: number });
    // The title has its own element, so the icon gets a copy without it. The original keeps its
    // title for the lines below.
    icon.data = { ...head, title: 0 };
    name.text = showInfo?.name ?? '';
    title.visible = (head?.title ?? 0) > 0;
    title.data = head?.title ?? 0;
  }
}
