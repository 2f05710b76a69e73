/*
 * Fills one side of the comparison between two pieces. setData has to come first: it stores the
 * piece and resets the panel to a neutral view without a power figure. compareInfo then works on
 * the stored piece and adds the change of power and the rise or fall marks. Where there is nothing
 * to compare, setData alone is enough.
 */
import { GameConst } from '../../core/constants/GameConst';
import { GameModules } from '../../core/modules/GameModules';
import { Util } from '../../core/util/Util';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { Component } from '../../engine';
import { GameUtil } from '../../ui/values/GameUtil';
import { QualityUtil } from '../../ui/values/QualityUtil';
import { linesOf, nameOfPiece } from './EquipDataPanel';
import { type Equip, EquipModel } from './EquipModel';

interface BaseLine {
  id: number;
  value: number;
  /** Compared with the equipped piece. */
  state: 'normol' | 'rise' | 'fall';
}

/**
 * These four rows appear for every piece, with 0 for a missing attribute, so the two sides line up
 * row by row.
 */
const BASE_IDS = [1, 2, 3, 4];
const MOST_SPECIAL = 2;
const { MAX_BASE_ATTR_ID } = GameConst;

export interface EquipBaseAttrItem extends EquipBaseAttrItemSkin {}
/** Basic attribute. */
export class EquipBaseAttrItem extends ItemRenderer<BaseLine> {
  protected override dataChanged(): void {
    const { id, value, state } = this.data;
    this.nameLab.text = Util.parseAttrName(id);
    this.valueLab.text = GameUtil.formatAttrValue(id, value);
    this.currentState = state;
  }
}

export interface EquipReplaceInfoPanel extends EquipReplaceInfoPanelSkin {}
/** One side of the comparison of two pieces. */
export class EquipReplaceInfoPanel extends Component {
  private equip: Equip | undefined;

  setData(equip: Equip, isWorn: boolean): void {
    this.equip = equip;
    const quality = GameModules.Config.AssetsConfig?.[equip.id]?.quality ?? 1;
    this.nameLab.text = nameOfPiece(quality, equip.id);
    QualityUtil.setLabelQualityStyle(this.nameLab, QualityUtil.getQualityBg(quality));
    this.equipItem.setData(equip);
    this.currentState = isWorn ? 'worn' : 'rise';
    this.wornImg.visible = isWorn;
    this.bg.scaleX = isWorn ? 1 : -1;
    this.powerGroup.visible = false;
    this.showBase(() => 'normol');
    // Here the configured type must also differ from 1; an id without a config entry passes that
    // test.
    const special = linesOf(equip)
      .filter(({ id }) => GameModules.Config.AttrConfig?.[id]?.type !== 1 && id > MAX_BASE_ATTR_ID)
      .slice(0, MOST_SPECIAL);
    this.specialList.updateData(special);
    this.lineImg.visible = this.lineImg.includeInLayout = special.length > 0;
    this.specialList.visible = this.specialList.includeInLayout = special.length > 0;
  }

  private showBase(stateOf: (id: number, value: number) => BaseLine['state']): void {
    const lines = BASE_IDS.map((id): BaseLine => {
      const value = this.equip?.attrs[id] ?? 0;
      return { id, value, state: stateOf(id, value) };
    });
    this.baseList.updateData(lines);
  }

  /** Marks the differences from the equipped piece, and shows the change of the player's power. */
  compareInfo(worn: Equip | null | undefined): void {
    // Both figures are increases over an empty slot, so their difference is the effect of the
    // swap: 500 for the new piece and 380 for the worn one give 120. A missing piece counts as 0.
    const change = EquipModel.calPower(this.equip, true) - EquipModel.calPower(worn, true);
    this.powerGroup.visible = !worn || change !== 0;
    // A negative number brings its own sign, so only zero and gains need one here.
    this.powerLab.text = `${change < 0 ? '' : '+'}${change}`;
    this.currentState = change < 0 ? 'fall' : 'rise';
    if (!worn) return;
    this.showBase((id, value) => {
      const before = worn.attrs[id] ?? 0;
      if (value === before) return 'normol';
      return value > before ? 'rise' : 'fall';
    });
  }
}
