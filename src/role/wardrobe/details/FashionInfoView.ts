/*
 * Describes an outfit or a single piece and shows it on a stage. `OnOpen()` stores the id, gender
 * and first level, and `refresh()` then picks the outfit or the piece layout by whether the id has
 * an outfit row. Two stages share `roleGroup`, but a given id uses only one of them: outfits go to
 * the avatar stage, pieces to the piece stage. Tapping a level changes `dyeing` and runs
 * `refresh()` again.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { type ItemTapEvent, parseMarkup } from '../../../engine';
import { QualityUtil } from '../../../ui/values/QualityUtil';
import type { ShowInfo } from '../../looks/showInfo';
import { firstVariant, isLinkageSuit, suitRow, variantRow, variantsOf } from '../../looks/suits';
import { wearRow } from '../../looks/tables';
import { AvatarStage } from '../AvatarStage';
import { attributeEntries, showBattle } from '../entries';
import type { DyeingEntry } from '../suitCells';
import { suitGains } from './gains';
import { PieceStage } from './PieceStage';

const SUIT = 30033782; // 套装详情
const PIECE = 30033318; // 外观详情
/**
 * Stands for the player's own gender. It is −1 because 0 is passed on to `getGenderSubJob()` like
 * other values.
 */
const OWN_GENDER = -1;

export interface FashionInfoView extends FashionInfoViewSkin {}
/** Appearance and effects of an outfit or piece. */
export class FashionInfoView extends BaseEuiView {
  private itemId = 0;
  private gender = OWN_GENDER;
  /** Level of an outfit with levels. */
  private dyeing = 0;
  private stageOf: AvatarStage | undefined;
  private piece: PieceStage | undefined;

  protected override initUI(): void {
    // Reads `look` at the time of the tap, so the fight uses the level selected then.
    this._AddClick(this.battleBtn, () => showBattle(this.look));
    this._AddItemClick(this.levelList, (event) => {
      this.dyeing = ((event as ItemTapEvent).item as DyeingEntry).dyeing;
      this.refresh();
    });
  }

  protected override OnOpen(id: number, gender = OWN_GENDER): void {
    Object.assign(this, { itemId: id, gender, dyeing: firstVariant(id) });
    this.stageOf = new AvatarStage(this.roleGroup);
    this.piece = new PieceStage(this.roleGroup);
    this.refresh();
  }

  protected override OnClose(): void {
    this.stageOf?.close();
    this.piece?.close();
  }

  private refresh(): void {
    const item = GameModules.Config.AssetsConfig?.[this.itemId];
    const isSuit = !!suitRow(this.itemId);
    this.currentState = isSuit ? 'suit' : 'fashion';
    this.commonWin.Title = text(isSuit ? SUIT : PIECE);
    this.nameLab.text = text(item?.name ?? suitRow(this.itemId)?.name ?? 0);
    QualityUtil.setLabelQualityStyle(this.nameLab, item?.quality ?? 1);
    if (isSuit) this.showSuit();
    else this.showPiece();
  }

  private showPiece(): void {
    const row = wearRow(this.itemId);
    const item = GameModules.Config.AssetsConfig?.[this.itemId];
    // Uses `||` so that an empty or zero text of the item also gives way to that of the piece; 0
    // is the last resort.
    this.descLab.textFlow = parseMarkup(text(item?.desc || row?.desc || 0));
    this.showAttributes(row?.attrs);
    // The shadow belongs to a figure, so it is hidden for pieces shown alone.
    this.shadow.visible = this.piece!.show(this.itemId);
  }

  /**
   * Attributes and the skill's name follow the selected level. For paired outfits the description
   * comes from the common skill of level 0, if it has one: with common skills 900 at level 0 and
   * 902 at level 2, level 2 shows the name of 902 and the text of 900.
   */
  private showSuit(): void {
    const { itemId: id, dyeing } = this;
    const { attrs, skillId = 0 } = suitGains(id, dyeing);
    this.descLab.textFlow = parseMarkup(text(suitRow(id)?.desc ?? suitRow(id)?.getDesc ?? 0));
    this.showAttributes(attrs);
    const skill = GameModules.Config.SkillConfig?.[skillId];
    const described =
      GameModules.Config.SkillConfig?.[(isLinkageSuit(id) && variantRow(id, 0)?.cpSkill) || skillId] ?? skill;
    this.skillGroup.visible = this.skillGroup.includeInLayout = !!skill;
    this.skillLab.text = text(skill?.skillName ?? 0);
    this.skillDescLab.textFlow = parseMarkup(text(described?.desc ?? 0));
    // Only paired outfits offer levels, and a single level gives no choice, so the list needs at
    // least two. The entries are marked as unlocked and not in use whatever the player owns.
    const levels = isLinkageSuit(id) ? Object.keys(variantsOf(id)).map(Number) : [];
    this.levelList.visible = this.levelList.includeInLayout = levels.length > 1;
    this.levelList.updateData(
      levels.map(
        (level): DyeingEntry => ({ id, dyeing: level, isSelect: level === dyeing, isUnlock: true, isUse: false }),
      ),
    );
    this.stageOf!.show(this.look);
  }

  private showAttributes(attrs: Record<number, number> | undefined): void {
    const attributes = attributeEntries(attrs);
    this.attrList.updateData(attributes);
    this.noAttrLab.visible = !attributes.length;
  }

  /**
   * Builds a new look on each read from the item, level and gender. The kung-fu type is the
   * player's own; only the variant depends on the gender.
   */
  private get look(): ShowInfo {
    const { FashionModel: looks, RoleModel: role } = GameModules;
    const variant = this.gender === OWN_GENDER ? role.subJob : looks.getGenderSubJob(role.kungfuId, this.gender);
    const info = looks.CreateEmptyShowInfo(role.kungfuId, variant);
    info.fashionMap = looks.CreateSuitFashionData(this.itemId, this.dyeing, role.kungfuId, variant);
    return info;
  }
}
