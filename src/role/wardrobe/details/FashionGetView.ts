/*
 * Announces a new outfit, outfit colour or single piece: it dresses the figure, lists the gains
 * and offers to wear it at once. The second argument of `OnOpen()` decides the path, since −1
 * leads to `showItem()` and any other value to `showColor()`. Both store nothing but what
 * `OnOpen()` set, so the wear button later repeats the same distinction from `suitId` and
 * `dyeingId`. The stage must exist before either path runs, because both dress it.
 */
import { GameConst } from '../../../core/constants/GameConst';
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { parseMarkup } from '../../../engine';
import { playIn, ShowDataKey } from '../../../ui/spine';
import { QualityUtil } from '../../../ui/values/QualityUtil';
import { firstVariant, isCompleteSuit, isLinkageSuit, suitRow, variantRow } from '../../looks/suits';
import { wearRow } from '../../looks/tables';
import { AvatarStage } from '../AvatarStage';
import { attributeEntries } from '../entries';
import { startingRow } from '../suitCells';
import { colorGains, type Gains, suitGains } from './gains';

/**
 * Marks the absence of a colour. It can't be 0, as 0 is a colour of its own in `variantRow()` and
 * `colorGains()`.
 */
const ITEM = -1;
const BODY = 303;
const NOBODY = -1;

export interface FashionGetView extends FashionGetViewSkin {}
/** Presents new fashion on the player's figure, with a button to wear it. */
export class FashionGetView extends BaseEuiView {
  private suitId = -1;
  /** Colour of an outfit; −1 for a single piece. */
  private dyeingId = 0;
  private stageOf: AvatarStage | undefined;

  protected override initUI(): void {
    this._AddClick(this.cancelBtn, this.CloseSelf);
    this._AddClick(this.wearBtn, this.onClickEquip);
  }

  protected override OnOpen(id: number, dyeing = ITEM): void {
    this.suitId = id;
    this.dyeingId = dyeing;
    for (const light of [this.titleSp, this.lightSp]) playIn(light);
    this.stageOf = new AvatarStage(this.roleGroup);
    if (dyeing === ITEM) this.showItem();
    else this.showColor();
  }

  protected override OnClose(): void {
    this.stageOf?.close();
  }

  private get item() {
    return GameModules.Config.AssetsConfig?.[this.suitId];
  }

  private showItem(): void {
    const { item, suitId: id } = this;
    // Only colours bring stars, so the group is hidden and also taken out of the layout, where it
    // would otherwise leave a gap.
    this.scoreGroup.visible = this.scoreGroup.includeInLayout = false;
    if (!item) return;
    this.showName(text(item.name), item.quality);
    if (suitRow(id)) {
      this.wearSuit(firstVariant(id));
      // The common skill of a pair is only shown if the player owns both suits.
      this.showGains({ ...suitGains(id), skillId: (isLinkageSuit(id) ? variantRow(id) : suitRow(id))?.skillId });
    } else {
      this.wearPiece();
      this.showGains({ attrs: wearRow(id)?.attrs });
    }
  }

  /**
   * The starting outfit takes its colours from `startingRow()`, other outfits from their variants.
   * The label's quality is that of the body item in the outfit, or 1 if that item has no row.
   */
  private showColor(): void {
    const { FashionModel: looks } = GameModules;
    const { suitId: id, dyeingId: dyeing } = this;
    const isStart = id === GameConst.INITIAL_ROLE_SUIT;
    const row = isStart ? startingRow(dyeing) : variantRow(id, dyeing);
    const body = looks.CreateSuitFashionData(id, dyeing)[BODY];
    // Paired outfits keep the outfit's name for every level; others prefer the name of the colour
    // and fall back to the outfit's.
    const name = (isLinkageSuit(id) ? suitRow(id)?.name : row?.name) ?? suitRow(id)?.name ?? 0;
    this.showName(text(name), GameModules.Config.AssetsConfig?.[body]?.quality ?? 1);
    this.wearSuit(dyeing);
    this.showGains(colorGains(id, dyeing));
    // Passing 0 for paired outfits makes the totals before and after equal, which leaves no rows
    // and hides the group.
    this.showScore(isLinkageSuit(id) ? 0 : (variantRow(id, dyeing)?.star ?? 0));
  }

  private showName(name: string, quality: number): void {
    this.nameLab.text = name;
    QualityUtil.setLabelQualityStyle(this.nameLab, quality);
  }

  private wearSuit(dyeing: number): void {
    const { FashionModel: looks, RoleModel: role } = GameModules;
    const info = looks.CreateEmptyShowInfo(role.kungfuId, role.subJob);
    info.fashionMap = looks.CreateSuitFashionData(this.suitId, dyeing, role.kungfuId, role.subJob);
    this.stageOf!.show(info);
  }

  /** Shows the player with the new piece. Removes an outfit that does not allow it. */
  private wearPiece(): void {
    const { FashionModel: looks, RoleModel: role } = GameModules;
    const row = wearRow(this.suitId);
    const part = GameConst.FashionTypeToShowType[row?.type ?? 0] as keyof typeof ShowDataKey | undefined;
    const { suitId, dyeing } = looks.GetCurSuitData();
    const isBanned = isCompleteSuit(suitId) && looks.getSuitBanTypes(suitId, dyeing).includes(row?.type ?? 0);
    // The current look is copied because the lines below overwrite slots in it.
    const look = isBanned ? looks.GetInitShowDataByKungfu(role.kungfuId, role.subJob) : { ...looks.GetShowData() };
    // Must come before the new piece is put on: the player's own `sword` look is dropped, but a
    // new piece for that very slot then replaces the −1.
    look[ShowDataKey.sword] = NOBODY;
    if (part) look[ShowDataKey[part]] = row!.appearIds[0];
    const figure = this.stageOf!.dress(look);
    // Mounted figures are higher, so they are scaled down.
    figure.scaleX = figure.scaleY = part === 'sword' ? 0.85 : 1;
  }

  private showGains({ attrs, skillId = 0 }: Gains): void {
    const skill = GameModules.Config.SkillConfig?.[skillId];
    // A missing skill, including the default id 0, hides the group and closes the gap in the
    // layout.
    this.skillGroup.visible = this.skillGroup.includeInLayout = !!skill;
    if (skill) {
      this.skillLab.text = text(skill.skillName);
      this.skillDescLab.textFlow = parseMarkup(text(skill.desc));
    }
    const attributes = attributeEntries(attrs);
    this.attrList.visible = this.attrList.includeInLayout = attributes.length > 0;
    this.attrList.updateData(attributes);
  }

  /** Shows the gain of stars, which are already included in the total. */
  private showScore(stars: number): void {
    const { FashionModel: looks } = GameModules;
    const [now, most] = [looks.GetSuitStars(), looks.GetSuitMaxStar()];
    // Stars are limited to the range of the table. With 12 stars, a maximum of 10 and a gain of 3,
    // the rows compared are 9 and 10.
    const attrsAt = (star: number) =>
      GameModules.Config.FashionColorAttrConfig?.[Math.max(0, Math.min(star, most))]?.attrs ?? {};
    const [before, after] = [attrsAt(now - stars), attrsAt(now)];
    // Starts from the new attributes and keeps those that differ. From {1: 50, 2: 5} to {1: 80, 2:
    // 5, 3: 10} the rows are 50 to 80 for attribute 1 and 0 to 10 for attribute 3.
    const rows = attributeEntries(after)
      .map(({ id, val = 0 }) => ({ id, before: before[id] ?? 0, after: val }))
      .filter((row) => row.before !== row.after);
    this.scoreGroup.visible = this.scoreGroup.includeInLayout = rows.length > 0;
    this.score.data = { star: now };
    this.scoreList.updateData(rows);
  }

  private onClickEquip(): void {
    const { FashionModel: looks } = GameModules;
    const { suitId: id, dyeingId, item } = this;
    // A colour needs no item row. Without a colour, a missing item leaves the window open; an
    // outfit is worn in its first variant, and a piece needs its type for the request.
    if (dyeingId !== ITEM) looks.sendChangeSuit(id, dyeingId);
    else if (!item) return;
    else if (suitRow(id)) looks.sendChangeSuit(id, firstVariant(id));
    else if (wearRow(id)) looks.sendChangeFshion(id, wearRow(id)!.type);
    this.CloseSelf();
  }
}
