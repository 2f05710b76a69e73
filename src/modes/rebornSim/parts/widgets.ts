/*
 * Draws the parts that several reborn windows share: attribute chart, element levels, portrait
 * with name and realm, and talent cells with their detail window. The panels take an AttrMap or a
 * whole life, cut it into small values and hand these to their cells, which redraw in dataChanged.
 * Names, levels and colours come from the helpers in attributes.ts and the config tables, so
 * nothing is stored here but the current chart.
 */
import { GameConst } from '../../../core/constants/GameConst';
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { Component } from '../../../engine';
import { Radar, RadarBGType, RadarData } from '../../../ui/charts';
import type { AttrMap } from '../messages';
import type { Life } from '../RebornSimRoundData';
import { ELEMENTS, mainAttributes } from '../rules';
import { raceIcons } from '../texts';
import { type AttrValue, attrName, showLevel, signed, tintOf, valuesOf } from './attributes';
import { showCharacter } from './figure';

/**
 * The six axes correspond to the six cells item0 to item5 that RebornSimAttrPanel fills.
 */
const [RADIUS, AXES, NAME_WIDTH, RINGS] = [75, 6, 72, 5];
/** Level at which a value reaches the edge of the chart. */
const FULL = 3;

/**
 * The interface merges with the class of the same name, which gives the class the types of its
 * skin parts without declaring fields for them. The other components here do the same.
 */
export interface RebornSimAttrPanelItem extends RebornSimAttrPanelItemSkin {}
export class RebornSimAttrPanelItem extends ItemRenderer<AttrValue> {
  protected override dataChanged(): void {
    if (!this.data) return;
    this.labName.text = attrName(this.data.type) + this.data.val;
    showLevel(this.labQua, this.imgQuaBg, this.data);
  }
}

export interface RebornSimAttrPanel extends RebornSimAttrPanelSkin {}
/** Chart of the main attributes, with values and levels. */
export class RebornSimAttrPanel extends Component {
  private radar: Radar | undefined;

  /**
   * Takes the first number of the duration of level FULL as the maximum of an axis, or 0 if the
   * attribute has no such level.
   */
  GetMaxVal = (id: number): number => GameModules.Config.RebornSimAttrLevelConfig?.[id]?.[FULL]?.duration[0] ?? 0;

  SetData(attr: AttrMap): void {
    const values = valuesOf(mainAttributes(GameModules.Config), attr);
    // Each call builds a new chart, so the old one has to go first, or the charts would pile up in
    // the group.
    this.radar?.removeFromParent();
    this.radar = this.groupRadar.addChild(new Radar());
    const background = { type: RadarBGType.None, res: 'reborn_bm_fengwo', wireCount: RINGS };
    this.radar.init(background, RADIUS, AXES, NAME_WIDTH);
    const data = values.map(({ type, val }) => {
      const most = this.GetMaxVal(type);
      // A value beyond the maximum is drawn at the edge: with a maximum of 40, 55 becomes 40 and
      // 25 stays 25. The cells below still show the real value.
      return new RadarData('', Math.min(val, most), most);
    });
    this.radar.createRadarRenderWithData(0x52a09e, 0.8, 2, 0x8eeedb, 0.8, 0x3b6b86, data);
    const items = [this.item0, this.item1, this.item2, this.item3, this.item4, this.item5];
    // If there are fewer main attributes than cells, the remaining cells are left as they are.
    for (const [i, item] of items.entries()) if (values[i]) item.data = values[i];
  }
}

export interface RebornSimElementItem extends RebornSimElementItemSkin {}
export class RebornSimElementItem extends ItemRenderer<AttrValue> {
  protected override dataChanged(): void {
    if (!this.data) return;
    this.imgElementIcon.source = GameConst.RebronSimElementIconRes[this.data.type];
    this.labName.text = attrName(this.data.type);
    showLevel(this.labLevel, this.imgLvBg, this.data);
  }
}

export interface RebornSimElementPanel extends RebornSimElementPanelSkin {}
/** Levels of the five elements. */
export class RebornSimElementPanel extends Component {
  SetData(attr: AttrMap): void {
    const items = [this.item0, this.item1, this.item2, this.item3, this.item4];
    // The cells are matched by position, so ELEMENTS must not hold more than five ids; a sixth
    // would find no cell and throw.
    for (const [i, value] of valuesOf(ELEMENTS, attr).entries()) items[i].data = value;
  }
}

export interface RebornSimNameItem extends RebornSimNameItemSkin {}
export class RebornSimNameItem extends ItemRenderer<{ type: number; name: string }> {
  protected override dataChanged(): void {
    if (!this.data) return;
    this.imgElementIcon.source = raceIcons[this.data.type];
    this.labName.text = this.data.name;
  }
}

export interface RebornIconShowItem extends RebornIconShowItemSkin {}
/** A character with name and realm. */
export class RebornIconShowItem extends Component {
  setData(life: Life): void {
    this.roleShowSpine.mask = this.mapMask;
    showCharacter(this.roleShowSpine, life.chapter, life.gender, { action: 'm_stand_1' });
    this.nameItem.data = { type: life.race, name: life.nameStr ?? '' };
    const realm = GameModules.Config.RebornSimRealmConfig?.[life.stage];
    // Without a row for the stage, the label keeps its previous text.
    if (realm) this.stageLab.text = text(realm.name);
  }

  override onExit(): void {
    super.onExit();
    this.roleShowSpine.Dispose();
  }
}

/**
 * Looks up an id in both entry tables and drops the misses. The result has zero to two rows, with
 * the born entry before the found one, and callers rely on that order.
 */
const entriesOf = (id: number) => {
  const { RebornSimBornEntryConfig: born, RebornSimAdvEntryConfig: found } = GameModules.Config;
  return [born?.[id], found?.[id]].filter((row) => !!row);
};

export interface RebornSimTinyTalentItem extends RebornSimTinyTalentItemSkin {}
export class RebornSimTinyTalentItem extends ItemRenderer<number> {
  protected override dataChanged(): void {
    // If both tables know the id, the later row overwrites the first, so the found entry wins, as
    // it does for the title in RebornSimTalentDetailView. An unknown id leaves the cell unchanged.
    for (const { name, quality } of entriesOf(this.data)) {
      this.labName.text = text(name);
      this.imgBg.tint = tintOf(quality);
    }
  }
}

export interface RebornSimTalentAttrItem extends RebornSimTalentAttrItemSkin {}
export class RebornSimTalentAttrItem extends ItemRenderer<{ name: string; value: number }> {
  protected override dataChanged(): void {
    if (!this.data) return;
    this.nameLab.text = this.data.name;
    this.valueLab.text = signed(this.data.value);
  }
}

export interface RebornSimTalentDetailView extends RebornSimTalentDetailViewSkin {}
/** Details of a talent. */
export class RebornSimTalentDetailView extends BaseEuiView {
  protected override OnOpen(id: number): void {
    const rows = entriesOf(id);
    // The description comes from the first row that has one, while the title comes from the last
    // row.
    const described = rows.find(({ propertyDescribe }) => propertyDescribe > 0);
    this.commonWin.Title = text(rows.at(-1)?.name ?? 0);
    this.labDesc.text = described ? text(described.propertyDescribe) : '';
    // The line belongs to the description, so both are switched together.
    for (const part of [this.labDesc, this.imgLine]) Util.setIncludeInLayoutVisible(part, !!described);
    // Changes from both rows are listed one after another and not added up, so an attribute found
    // in both gets two lines.
    const changes = rows.flatMap(({ propertyChange }) => propertyChange);
    this.listAttr.updateData(changes.map(({ id: attr, count }) => ({ name: attrName(attr), value: count })));
  }
}
