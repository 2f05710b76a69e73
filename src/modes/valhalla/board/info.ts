/*
 * Shows a link, a knot or both in one window, depending on which of the ids passed at opening are
 * above 0. The attributes of the link are reduced by the punish level of the board and followed by
 * the levels that unlock more; one cell class draws both kinds of row. The ids are kept for the
 * buttons, which start research or take the link off and then close the window.
 */
import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { parseMarkup } from '../../../engine';
import { itemName } from '../../../ui/details';
import { GameUtil } from '../../../ui/values/GameUtil';
import { QualityUtil } from '../../../ui/values/QualityUtil';
import type { LinkValue } from '../boards/links';
import { NONE, Node } from '../boards/rules';
import { linkData } from './links';
import { PanelState } from './ValhallaFormationNode';

const JOINS_AT = 30036106; // {0}级解锁
const PUNISHED = 30036192; // 煞点生效，阵纹等级{0}
const SMALL = 20;
const [GOLD, RED] = [0xac8200, 0xd23c2c];

const model = () => GameModules.ValhallaFormationModel;

export interface LinkAttribute {
  /** 0 for an attribute that is unlocked later. */
  id: number;
  /**
   * Unformatted; `valueOf` rounds or formats it for display.
   */
  val: number;
  valColor?: number;
  /**
   * Above 0 the row shows this level instead of a name and value; missing counts as 0.
   */
  unlockLv?: number;
}

/** Small values of single links are shown with one decimal, because the knots multiply them. */
const valueOf = (id: number, value: number): string =>
  value < SMALL && !GameModules.Config.AttrConfig?.[id]?.isRate
    ? String(Math.round(value * 10) / 10)
    : GameUtil.formatAttrValue(id, value);

export interface ValhallaFormationInfoAttrItem extends ValhallaFormationInfoAttrItemSkin {}
/** Attribute of a link, or the level that unlocks the next one. */
export class ValhallaFormationInfoAttrItem extends ItemRenderer<LinkAttribute> {
  /** Attributes unlocked by the link's level, and the levels of further ones. */
  static CreateExtraAttrDataList(id: number, color?: number): LinkAttribute[] {
    // Punish level 0 asks for the values without reduction. Index 1 holds the additional
    // attributes, index 0 the basic ones.
    return moreOf(id, model().getConnectItemAttrsByIdAfterPunish(id, 0)[1], color);
  }

  protected override dataChanged(): void {
    const { id, val, valColor = GOLD, unlockLv = 0 } = this.data;
    const isKnown = unlockLv <= 0;
    this.nameLab.text = isKnown ? Util.parseAttrName(id) : '';
    this.valueLab.text = isKnown ? `+${valueOf(id, val)}` : '';
    this.valueLab.textColor = valColor;
    this.unlockTipLab.text = isKnown ? '' : text(JOINS_AT, unlockLv);
  }
}

/**
 * Missing values give an empty list, and a missing colour ends up as `GOLD` in the cell.
 */
const inColor = (values: readonly LinkValue[] | undefined, valColor?: number): LinkAttribute[] =>
  (values ?? []).map(({ id, value }) => ({ id, val: value, valColor }));

function moreOf(link: number, values: readonly LinkValue[] | undefined, color?: number): LinkAttribute[] {
  const level = model().getConnectItemLevelById(link);
  // A level equal to the link's own is already unlocked. At level 10, the levels 5, 10 and 15
  // leave only 15.
  const later = (GameModules.Config.ValhallaFormationBaseConfig?.extraAttrLevel ?? []).filter((one) => one > level);
  return [...inColor(values, color), ...later.map((unlockLv) => ({ id: 0, val: 0, unlockLv }))];
}

export interface ValhallaFormationInfoShow extends ValhallaFormationInfoShowSkin {}
/** Details of a link, of the knot below it, or both. */
export class ValhallaFormationInfoShow extends BaseEuiView {
  /**
   * For all three ids, 0 means that there is none.
   */
  private link = 0;
  private formation = 0;
  private knot = 0;

  protected override initUI(): void {
    this._AddClick(this.gotoBtn, this.research);
    this._AddClick(this.btnPlace, this.takeOff);
  }

  protected override OnOpen(link = 0, formation = 0, node = 0): void {
    // All three are set at each opening, so nothing remains from the link or knot shown before.
    Object.assign(this, { link, formation, knot: node });
    Util.setIncludeInLayoutVisible(this.pointGroup, link > 0);
    Util.setIncludeInLayoutVisible(this.nodeGroup, node > 0);
    // Taking off needs both the link and the node that it sits on.
    Util.setIncludeInLayoutVisible(this.btnPlace, link > 0 && node > 0);
    this.gotoBtn.visible = !!model().getPanel();
    if (link > 0) this.showLink();
    if (node > 0) this.showKnot();
  }

  private showLink(): void {
    const { link, formation } = this;
    // Without a board there is nothing to reduce the level, so the link is shown at full strength.
    const punishLevel = formation ? model().getConnectItemPunishLevel(formation) : 0;
    const { 0: base, 1: more } = model().getConnectItemAttrsByIdAfterPunish(link, punishLevel);
    const color = punishLevel < 0 ? RED : undefined;
    // `linkData` gives the level of the link itself; the reduction is added here for the display.
    this.linkItem.data = { ...linkData({ id: link, count: 0 }), punishLevel };
    this.nameLab.text = itemName(link);
    QualityUtil.setLabelQualityStyle(this.nameLab, QualityUtil.getItemQualityById(link));
    this.labPunishLevel.text = punishLevel < 0 ? text(PUNISHED, punishLevel) : '';
    this.attrList.updateData([...inColor(base, color), ...moreOf(link, more, color)]);
  }

  private showKnot(): void {
    const { formation, knot: id } = this;
    const nodeData = model().getNodeData(formation, id);
    // The node is drawn in the research state, whatever state the panel is in.
    this.nodeCell.setData({ id, type: Node.Normal, panelState: PanelState.Research, nodeData });
    this.nodeName.textFlow = parseMarkup(model().getNodeName(formation, id));
    this.nodeAttrList.updateData(model().getNodeAttrsById(formation, id));
  }

  private research(): void {
    dispatch(MessageDef.VALHALLA_FORMATION_PANEL_STATE_UPDATE, PanelState.Research, this.knot);
    this.CloseSelf();
  }

  private takeOff(): void {
    const { formation, knot } = this;
    const panel = model().getPanel();
    // If the open panel shows this board, the removal goes through the panel. Otherwise, also
    // without a panel, a request puts `NONE` on the node; nodes and links are parallel arrays.
    if (panel?.getCurFormationId() === formation) panel.takeOff(knot);
    else model().sendFormationSet(formation, [knot], [NONE]);
    this.CloseSelf();
  }
}
