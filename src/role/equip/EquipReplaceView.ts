import { GameModules } from '../../core/modules/GameModules';
import { Util } from '../../core/util/Util';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { LayerManager } from '../../core/view/LayerManager';
import { ArrayCollection } from '../../engine';
import { tables } from '../../ui/neighbours';
import { GameUtil } from '../../ui/values/GameUtil';
import { QualityUtil } from '../../ui/values/QualityUtil';
import type { Equip } from './EquipModel';

interface Line {
  id: number;
  value: number;
  /** How much more than the other piece has. */
  change: number;
}

export interface EquipAttrLine extends EquipAttrLineSkin {}
export class EquipAttrLine extends ItemRenderer<Line> {
  protected override dataChanged(): void {
    const { id, value, change } = this.data;
    this.nameLab.text = Util.parseAttrName(id);
    this.valueLab.text = GameUtil.formatAttrValue(id, value);
    this.changeLab.text = change ? `${change > 0 ? '↑' : '↓'}${GameUtil.formatAttrValue(id, Math.abs(change))}` : '';
    this.currentState = change < 0 ? 'down' : 'up';
  }
}

export interface EquipCard extends EquipCardSkin {}
/** A piece with its values, and how they differ from the other one's. */
export class EquipCard extends ItemRenderer<{ caption: string; equip: Equip; other?: Equip }> {
  protected override dataChanged(): void {
    const { caption, equip, other } = this.data;
    this.captionLab.text = caption;
    const { EquipModel: model } = GameModules;
    this.itemIcon.data = { id: equip.id, blockClick: true };
    this.nameLab.text = Util.ConvertLanguageToText(tables().AssetsConfig?.[equip.id]?.name ?? 0);
    QualityUtil.setLabelQualityStyle(this.nameLab, equip.quailty);
    this.powerLab.text = `战力 ${model.calPower(equip)}`;
    const lines = Object.entries(equip.attrs).map(([id, value]) => ({
      id: Number(id),
      value,
      change: other ? value - (other.attrs[id] ?? 0) : 0,
    }));
    this.list.dataProvider = new ArrayCollection(lines);
  }
}

interface Answers {
  sell(equip: Equip): void;
  swap(equip: Equip): void;
}

export interface EquipReplaceView extends EquipReplaceViewSkin {}
/** Compares a new piece with the one that is worn: put it on, or sell it. */
export class EquipReplaceView extends BaseEuiView {
  static override LAYER_LEVEL = LayerManager.UI_Popup;
  private equip: Equip | undefined;
  private answers: Answers | undefined;

  protected override initUI(): void {
    this._AddClick(this.sellBtn, () => this.answer('sell'));
    this._AddClick(this.swapBtn, () => this.answer('swap'));
  }

  protected override OnOpen(equip: Equip, answers: Answers): void {
    const { EquipModel: model } = GameModules;
    const worn = model.getEquipByType(equip.type);
    this.equip = equip;
    this.answers = answers;
    this.commonWin.OnAdded(this);
    this.commonWin.Title = '发现新装备';
    if (worn) this.wornCard.data = { caption: '当前装备', equip: worn };
    this.newCard.data = { caption: '新装备', equip, other: worn };
  }

  protected override OnResume(equip: Equip, answers: Answers): void {
    this.OnOpen(equip, answers);
  }

  private answer(kind: keyof Answers): void {
    const { equip, answers } = this;
    this.CloseSelf();
    if (equip) answers?.[kind](equip);
  }
}
