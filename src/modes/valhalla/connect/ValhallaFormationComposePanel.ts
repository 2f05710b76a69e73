/*
 * Lets the player pick a link, choose how many merges to make, and send the request. The selection
 * lives in the picker and the number in the number input; the panel keeps no copy of either and
 * looks up the table rows again whenever it needs them. A new selection or a change of links or
 * material runs updateBounds, which sets the allowed range and then calls updateUI. A change of
 * the number alone runs just updateUI, which fills the two cells and the cost list. The compose
 * button reads the same state once more and checks it before sending.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { say } from '../../../core/text/say';
import { tip } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { BaseView } from '../../../core/view/BaseView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import type { DisplayObject } from '../../../engine';
import { CostType } from '../../../ui/currency';
import { itemName } from '../../../ui/details';
import type { Stack } from '../../../ui/rows';
import { QualityUtil } from '../../../ui/values/QualityUtil';
import { openWindow } from '../../../ui/windows';
import { type LinkAttribute, ValhallaFormationInfoAttrItem } from '../board/info';
import { linkData } from '../board/links';
import { changeRow, nextOf, timesOf } from './composing';

const NAME = 30036128; // 合成
const CHOOSE = 30036131; // 请先选择一枚阵纹
const FEW = 30036136; // 阵纹数量不足
const TOP = 30036138; // 已是最高等级
const [SOURCE, RESULT] = [0xac8100, 0x17a742];
const [ENOUGH, MISSING] = [0x38e074, 0xf72c2c];
const WHITE = 0xffffff;

const model = () => GameModules.ValhallaFormationModel;
const tables = () => GameModules.Config;

/** Attributes of a link at its level, and the levels that unlock more. */
function attributesOf(id: number, valColor: number): LinkAttribute[] {
  // Takes the list at index 0 of the result. The default covers an undefined entry there, so such
  // a link still gets its extra attributes.
  const { 0: base = [] } = model().getConnectItemAttrsByIdAfterPunish(id, 0);
  return [
    ...base.map((attribute) => ({ id: attribute.id, val: attribute.value, valColor })),
    ...ValhallaFormationInfoAttrItem.CreateExtraAttrDataList(id, valColor),
  ];
}

/** Converts costs to cell data. Skips empty ones. */
export const costsOf = (costs: readonly Stack[]) =>
  costs
    .filter(({ count }) => count > 0)
    .map(({ id, count }) => ({ costType: CostType.Prop, costId: id, costCount: count }));

interface ComposeItem {
  /** 0 for no selection. */
  id: number;
  count: number;
  /** Only for consumed links. */
  needCount: number | null;
}

export interface ValhallaFormationComposeItem extends ValhallaFormationComposeItemSkin {}
/** Source or result of merging. */
export class ValhallaFormationComposeItem extends ItemRenderer<ComposeItem> {
  /**
   * Whether needCount is null decides the role of the cell, and with it the colours, the count
   * format and the hint. A source with count 7 and needCount 6 shows "7/6" in the ENOUGH colour;
   * with needCount 8 the same cell uses MISSING. A result shows the bare count in white. Without
   * an id, the texts are cleared and the hint appears instead.
   */
  protected override dataChanged(): void {
    const { id, count, needCount } = this.data;
    const isSource = needCount !== null;
    this.linkItem.data = id ? linkData({ id, count: 0 }) : {};
    this.nameLab.text = id ? itemName(id) : '';
    QualityUtil.setLabelQualityStyle(this.nameLab, QualityUtil.getItemQualityById(id));
    this.countLab.text = id ? (isSource ? `${count}/${needCount}` : String(count)) : '';
    this.countLab.textColor = isSource ? (count >= needCount ? ENOUGH : MISSING) : WHITE;
    this.attrList.updateData(id ? attributesOf(id, isSource ? SOURCE : RESULT) : []);
    this.emptyLab.text = id ? '' : isSource ? say('请在下方选择阵纹') : say('合成后提升一级');
  }
}

export interface ValhallaFormationComposePanel extends ValhallaFormationComposePanelSkin {}
/** Merges copies of a link into one of the next level. */
export class ValhallaFormationComposePanel extends BaseView {
  static override NAME = NAME;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this._AddClick(this.btnCompose, this.compose);
    this._AddClick(this.btnAutoCompose, () => openWindow('ValhallaFormationComposeAutoView'));
  }

  protected override OnOpen(): void {
    this.observe(MessageDef.VALHALLA_FORMATION_CONNECT_ITEM_UPDATE, this.linksChanged);
    this.observe(MessageDef.VALHALLA_FORMATION_INFO_UPDATE, this.linksChanged);
    // The material id is part of the message name, so this subscription follows the one item that
    // limits the number of merges.
    this.observe(`${MessageDef.ITEM_UPDATE}${this.material}`, this.updateBounds);
    // The range from 0 to 0 is a starting value. The updateBounds call at the end of OnOpen
    // replaces it with a range that starts at 1.
    this.numInput.data = { initNum: 0, minNum: 0, maxNum: 0, isHideTenBtn: true };
    this.numInput.setNumChangeEvent(() => this.updateUI());
    // A link without a next level can't be merged, so the picker blocks it and gives TOP as the
    // reason.
    this.picker.begin({
      isBlocked: (id) => !nextOf(tables(), id),
      why: TOP,
      chosen: () => this.updateBounds(),
    });
    this.updateBounds();
  }

  private get material(): number {
    return tables().ValhallaFormationBaseConfig?.extraLevelItem ?? 0;
  }

  private linksChanged(): void {
    // The picker has to be updated first, because updateBounds reads selectId and count from it.
    this.picker.update();
    this.updateBounds();
  }

  /** Updates the maximum number, which is at least 1. */
  private updateBounds(): void {
    const { selectId, count } = this.picker;
    const row = changeRow(tables(), selectId);
    // With 7 free copies, a price of 2 copies and no material needed, this gives 3, and one copy
    // would be left over. Without a selection there is no row and the result is 0.
    const most = row ? timesOf(row, count, GameModules.ItemModel.GetItemCount(this.material)) : 0;
    // The maximum stays at 1 even if no merge is affordable, so the cells can still show what one
    // merge needs and compose can say what is missing. It is raised before the minimum, because on
    // opening a minimum of 1 would otherwise exceed the maximum of 0.
    this.numInput.maxNum = Math.max(1, most);
    this.numInput.minNum = 1;
    this.updateUI();
  }

  /** Material needed for the selected number. */
  private get costs(): Stack[] {
    const row = changeRow(tables(), this.picker.selectId);
    // Without a row or without extraCosts the count is 0. The entry is still returned, so both
    // users of this getter filter out zero counts.
    return [{ id: this.material, count: (row?.extraCosts ?? 0) * this.numInput.nowNum }];
  }

  private updateUI(): void {
    const { selectId: id, count } = this.picker;
    const { nowNum } = this.numInput;
    const row = changeRow(tables(), id);
    const next = nextOf(tables(), id);
    // Without a selection needCount is 0, not null, so the left cell remains a source and shows
    // the hint to select a link.
    this.leftItem.data = { id, count, needCount: (row?.costs ?? 0) * nowNum };
    this.rightItem.data = { id: next?.id ?? 0, count: nowNum, needCount: null };
    const costs = costsOf(this.costs);
    this.costList.updateData(costs);
    Util.setIncludeInLayoutVisible(this.costList, costs.length > 0);
  }

  /**
   * Checks the selection, then the material, then the copies, and stops at the first failure. With
   * 3 copies, a price of 2 and a number of 2, the need is 4, so the player sees FEW and
   * triggerComposePackage runs instead of the request. The request carries the level of the
   * result, taken from the next link.
   */
  private compose(): void {
    const { selectId: id, count } = this.picker;
    const row = changeRow(tables(), id);
    const next = nextOf(tables(), id);
    const { nowNum } = this.numInput;
    if (!row || !next) tip(CHOOSE);
    else if (!GameModules.ItemModel.checkItemsEnough(this.costs.filter((cost) => cost.count > 0))) return;
    else if (count < row.costs * nowNum) {
      tip(FEW);
      model().triggerComposePackage();
    } else model().sendConnectUpgrade(id, nowNum, next.level);
  }

  GetGuideTarget(): Record<number, DisplayObject> {
    return { 1: this.btnAutoCompose };
  }
}
