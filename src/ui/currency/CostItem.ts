/*
 * Renders one price as free, real money or an item, chosen by the cost type in its data. A data
 * change drops the message listeners, applies the style options and then fills in text and icon.
 * Item prices also listen for changes of their item and recolour the label. The colour for an
 * affordable price is stored apart from the label's current colour, so that the label can return
 * from the warning colour.
 */
import { MessageCenter } from '../../core/bus/MessageCenter';
import { GameConst } from '../../core/constants/GameConst';
import { GameModules } from '../../core/modules/GameModules';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { text } from '../../core/text/words';
import type { Label } from '../../engine';
import type { Stack } from '../rows';
import { brightness } from '../values/QualityUtil';
import { PayPriceItem } from './PayPriceItem';

export enum CostType {
  NONE = 0,
  /** An item or currency. */
  Prop = 1,
  /** Real money. */
  RMB = 2,
  FREE = 3,
}

/** A price and its display options. */
export interface CostItemData {
  costType: CostType;
  costId?: number;
  costCount?: number;
  labelColor?: number;
  labelStroke?: number;
  labelStokeColor?: number;
  freeLabelShow?(id: number, count: number): string;
  propLabelShow?(id: number, count: number): string;
  propLabelColor?(id: number, count: number): number;
  /** Keeps the colour even if the player cannot afford the price. */
  notChangeColor?: boolean;
  isShowBg?: boolean;
}

const WARNING = 13057080;
/** A lighter warning colour for dark backgrounds. Labels are white or cream there. */
const LIGHT_WARNING = 0xeda393;
const FREE = 30020093; // 免费

export interface CostItem extends CostItem1Skin {}
/** Shows a price, in red while the player cannot afford it. */
export class CostItem extends PayPriceItem<CostItemData> {
  warnColor = WARNING;
  /**
   * Undefined until a colour is set or the first data arrives; until then `initColor` reads the
   * label.
   */
  private normalColor: number | undefined;

  constructor() {
    super();
    this.skinName = 'CostItem1Skin';
  }

  // ---- style of the label, also set by skins

  private get label(): Label {
    return this.countLabel;
  }

  get initColor(): number {
    return this.normalColor ?? this.label.textColor;
  }

  set initColor(value: number) {
    this.normalColor = this.label.textColor = value;
  }

  get labelSize(): number {
    return this.label.size;
  }

  set labelSize(value: number) {
    this.label.size = value;
  }

  /**
   * Reads the colour now on the label, which can be the warning colour, whereas the setter changes
   * the normal colour.
   */
  get labelColor(): number {
    return this.label.textColor;
  }

  set labelColor(value: number | null) {
    // Null leaves the colour alone. Other values go through `initColor`, so they survive a change
    // to the warning colour and back.
    if (value !== null) this.initColor = value;
  }

  get labelStroke(): number {
    return this.label.stroke;
  }

  set labelStroke(value: number) {
    this.label.stroke = value;
  }

  get labelStokeColor(): number {
    return this.label.strokeColor;
  }

  set labelStokeColor(value: number) {
    this.label.strokeColor = value;
  }

  setIconScale(x: number, y: number): void {
    this.iconImage.scaleX = x;
    this.iconImage.scaleY = y;
  }

  setBgColor(tint: number): void {
    this.bg.tint = tint;
  }

  // ---- the price

  protected override attached(): void {
    super.attached();
    // Data can arrive before the item is on the stage. `follow` adds no listener then, so it has
    // to run again here.
    if (this.data?.costType === CostType.Prop) this.follow();
  }

  /** While on the stage, updates the colour when the player's items change. */
  private follow(): void {
    const { costId, notChangeColor } = this.data;
    if (notChangeColor) return;
    // The item id is part of the message name, so changes of other items do not trigger this. Off
    // the stage, the colour is still set once below.
    if (this.stage) MessageCenter.ins().addListener(`ITEM_UPDATE${costId}`, this.updateNumLabelColor, this);
    this.updateNumLabelColor();
  }

  setPropData({ id, count }: Stack): void {
    this.data = { costType: CostType.Prop, costId: id, costCount: count };
  }

  protected override dataChanged(): void {
    const { data } = this;
    // Comes before anything else because the old listener's message name holds the previous item
    // id, which is no longer known here. It also runs when the data was cleared.
    MessageCenter.ins().removeAll(this);
    if (!data) return;
    // Takes the label's colour once, before a warning colour can be written to it. Later runs keep
    // the stored value and so cannot mistake red for the normal colour.
    this.normalColor ??= this.label.textColor;
    // An option that is absent or 0 is skipped, so the label keeps the style it already has.
    if (data.labelStroke) this.labelStroke = data.labelStroke;
    if (data.labelStokeColor) this.labelStokeColor = data.labelStokeColor;
    if (data.labelColor) this.initColor = data.labelColor;
    const { costType, costId = 0, costCount = 0 } = data;
    if (costType === CostType.FREE) {
      this.showIcon(false);
      this.label.text = this.freeLabelShow(costId, costCount);
      this.label.textColor = this.initColor;
    } else if (costType === CostType.RMB) {
      this.setPrice(costCount);
      this.label.textColor = this.initColor;
    } else if (costType === CostType.Prop) this.showProp(costId, costCount);
    const item = GameModules.Config.AssetsConfig?.[costId];
    if (item) this.chipImg.visible = !!GameConst.PieceType[item.type];
    this.bg.visible = !!data.isShowBg;
  }

  /** "normal" shows the icon and the price, "onlyShowLabel" only the price. */
  setCurrentState(state: string): void {
    this.currentState = state;
    // A skin without this state gets its icon group switched directly. The call must go to
    // `super`, because this class's own `showIcon` leads back here and would recurse without end.
    if (!this.hasState(state)) super.showIcon(state !== 'onlyShowLabel');
  }

  override showIcon(shown: boolean): void {
    this.setCurrentState(shown ? 'normal' : 'onlyShowLabel');
  }

  private showProp(id: number, count: number): void {
    this.showIcon(true);
    this.label.text = this.propLabelShow(id, count);
    // Never the currency of another price beside this one.
    this.iconImage.replace(ResDataPath.GetImgByID(id));
    this.follow();
  }

  freeLabelShow(id: number, count: number): string {
    return this.data.freeLabelShow?.(id, count) ?? text(FREE);
  }

  propLabelShow(id: number, count: number): string {
    return this.data.propLabelShow?.(id, count) ?? String(count);
  }

  updateNumLabelColor(): void {
    const { costId, costCount = 0, propLabelColor } = this.data;
    // Without an item id, or while there is no item model, the price counts as not affordable.
    const enough = !!costId && !!GameModules.ItemModel?.checkItemEnough(costId, costCount, false);
    // The data's own colour function decides first; affordability matters only if it is absent or
    // returns nothing.
    this.label.textColor = propLabelColor?.(costId ?? 0, costCount) ?? (enough ? this.initColor : this.warning);
  }

  private get warning(): number {
    // Replaces only the default warning colour, and only if the normal colour is brighter than
    // 0.5. A `warnColor` set from elsewhere is used unchanged.
    return brightness(this.initColor) > 0.5 && this.warnColor === WARNING ? LIGHT_WARNING : this.warnColor;
  }
}

export class CostItem2 extends CostItem {
  constructor() {
    super();
    this.skinName = 'CostItem2Skin';
  }
}
