/*
 * Shows the outfits with their colours or star levels, and lets the player preview, unlock and
 * wear them. The state is a suit id, a variant id and the gender of the preview; taps and events
 * change these and call `refresh`, which redraws all parts from them. A change of the player's
 * materials redraws only the buttons and the price, so the figure is not dressed again. The items
 * to show in the window's currency bar are sent out as an event.
 */
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameConst } from '../../core/constants/GameConst';
import { Item } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { text, tip } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { BaseView } from '../../core/view/BaseView';
import { type ItemTapEvent, parseMarkup } from '../../engine';
import { CostType } from '../../ui/currency/CostItem';
import { PopupTipsPanel } from '../../ui/popups/bubbles/PopupTipsPanel';
import { UserWarn } from '../../ui/popups/warn/UserWarn';
import { CountDownLabel } from '../../ui/progress';
import { openWindow } from '../../ui/windows';
import type { ShowInfo } from '../looks/showInfo';
import { isCompleteSuit, isLinkageSuit, type SuitId, suitRow, variantRow, variantsOf } from '../looks/suits';
import type { VariantRow } from '../looks/tables';
import { attributeEntries, showBattle } from './entries';
import { choosePlan, renamePlan } from './plans';
import { SuitFigure } from './SuitFigure';
import { type DyeingEntry, type SuitEntry, startingRow } from './suitCells';
import { suitCost } from './suitCosts';

const { INITIAL_ROLE_SUIT, COMMON_ROLE_SUIT, ESuitType, EMPTY_FASHION_ID } = GameConst;
const NO_SKILL = 30033323; // 没有套装技能
const NO_SKILL_CHANGING = 30033345; // 变换颜色后没有套装技能
const OTHER_GENDER = 30033340; // 此外观只适用于另一性别
const LEVEL_BUY = 30033337; // 升星
const COLOR_BUY = 30033328; // 解锁
const ASK_COLOR = 30033329; // 时装的新颜色
const NEEDS_SUIT = 30033338; // 请先获得这套时装
const NEEDS_LEVEL = 30033339; // 请先解锁上一星级
const NEEDS_COLOR = 30033331; // 请先获得这套时装
const GENERAL = 800;
const PAIR_SKILL = 30020302; // （双人技）
const WEAPON = 301;
const BATTLE_WEAPON = 28001;

const isChanging = (id: number): boolean => suitRow(id)?.isSuit === ESuitType.changeColor;

export interface DisguiseSuitPanel extends DisguiseSuitPanelSkin {}
/** Outfits with their colours. */
export class DisguiseSuitPanel extends BaseView {
  private selectId = INITIAL_ROLE_SUIT;
  /**
   * A colour for most suits, but the star level for linkage suits. There `dyeingId - 1` means the
   * level below.
   */
  private dyeingId = 0;
  /**
   * The gender of the preview, which the player can switch; it may differ from that of his role.
   */
  private isMale = true;
  private figure: SuitFigure | undefined;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this._AddItemClick(this.suitList, (event) => this.choose((event as ItemTapEvent).item.suitId));
    this._AddItemClick(this.dyeingList, (event) => {
      // The cell may belong to another suit, since colour-changing suits list their whole family
      // here, so both ids are taken over.
      const { id, dyeing } = (event as ItemTapEvent).item as DyeingEntry;
      this.choose(id, dyeing);
    });
    this._AddClick(this.wearBtn, () => GameModules.FashionModel.sendChangeSuit(this.selectId, this.dyeingId));
    this._AddClick(this.buyBtn, this.buy);
    this._AddClick(this.score, () => openWindow('DisguiseSuitScoreInfoView', this.stars));
    this._AddClick(this.genderBtn, () => {
      this.isMale = !this.isMale;
      this.refresh();
    });
    this._AddClick(this.pairImg, this.tellPairSkill);
    this._AddClick(this.pairUpBtn, () => openWindow('DisguiseSuitPairView', this.selectId));
    this._AddClick(this.battleBtn, this.showBattle);
    this._AddClick(this.planBtn, () => choosePlan(this.planBtn, this));
    this._AddClick(this.renameBtn, renamePlan);
    this._AddChange(this.soundBox, () => registry.get('IdleSPRoleFSM')?.setSoundEffSwitch?.(this.soundBox.selected));
  }

  protected override OnOpen(wanted?: SuitId): void {
    // A caller can ask for a certain suit; otherwise the worn one is selected.
    this.select(wanted ?? GameModules.FashionModel.GetCurSuitData());
    this.isMale = GameModules.RoleModel.getSelfSex() === 0;
    // Must exist before `refresh`, because `showFigure` uses it without a check.
    this.figure = new SuitFigure(this.roleGroup);
    const sounds = registry.get('IdleSPRoleFSM');
    sounds?.updateSoundEffSwitch();
    // The flag says that sound is off, so it is inverted. Without the registered object the box
    // ends up ticked.
    this.soundBox.selected = !sounds?.IsNotPlaySoundEff;
    for (const event of [MessageDef.EQUIP_FASHION_CHANGE, MessageDef.FASHION_UPDATE]) this.observe(event, this.refresh);
    // A changed plan moves the selection to the worn suit, whereas the two events above keep it
    // and only redraw.
    this.observe(MessageDef.FASHION_SET_UPDATE, this.showWorn);
    this.observe(MessageDef.FASHION_SUIT_PLAY_EFFECT, () => this.upEff.setAnimation(0, 'a_1', false));
    this.observe(MessageDef.DISGUIS_UPDATE_SUIT_DYEING, (dyeing) => this.choose(this.selectId, dyeing));
    this.refresh();
    // Needs the list filled by `refresh`, and is done only on opening, so that later taps do not
    // make the list jump.
    this.suitList.moveToIndex(this.suits.findIndex(({ isSelect }) => isSelect));
  }

  protected override OnClose(): void {
    this.figure?.close();
  }

  /** The price depends on the player's materials. */
  protected override playerChanged(): void {
    this.showDeeds();
  }

  private select({ suitId, dyeing }: SuitId): void {
    // An id of 0 or less means that no suit is worn. The initial clothes take its place, and the
    // given variant is dropped in favour of 0.
    this.selectId = suitId > 0 ? suitId : INITIAL_ROLE_SUIT;
    this.dyeingId = suitId > 0 ? dyeing : 0;
  }

  private showWorn(): void {
    this.select(GameModules.FashionModel.GetCurSuitData());
    this.refresh();
  }

  /** The ids of colours begin with any number. */
  private firstColorOf(suitId: number): number {
    // Takes the first visible variant in the model's order, or 0 if the suit has none.
    return GameModules.FashionModel.getAllSuit(false).find((suit) => suit.suitId === suitId)?.dyeing ?? 0;
  }

  /**
   * Without a variant, as after a tap on the suit list, the suit opens in its first visible
   * colour.
   */
  private choose(suitId: number, dyeing = this.firstColorOf(suitId)): void {
    this.selectId = suitId;
    this.dyeingId = dyeing;
    this.refresh();
  }

  private refresh(): void {
    this.suitList.updateData(this.suits);
    this.showColors();
    this.showFigure();
    this.showSkill();
    this.showPair();
    this.showDeeds();
    this.showPurse();
  }

  // ---- lists

  /** The item that dyes a suit. */
  private dyeOf(suitId: number): number {
    const colors = GameModules.FashionModel.getAllSuit(false).filter((suit) => suit.suitId === suitId);
    // Variants without a cost give 0 and are skipped: ids 0, 0, 51 lead to 51. The result 0 tells
    // `showPurse` that no item dyes this suit.
    return colors.map(({ dyeing }) => variantRow(suitId, dyeing)?.cost?.id ?? 0).find((id) => id > 0) ?? 0;
  }

  private get suits(): SuitEntry[] {
    const { FashionModel: looks } = GameModules;
    return looks.GetSuitList().map((suitId): SuitEntry => {
      // A colour-changing suit stands for its whole family here. It counts as unlocked, and it is
      // marked as selected whichever member is chosen.
      const changing = isChanging(suitId);
      return {
        suitId,
        dyeingItem: this.dyeOf(suitId),
        isUnlock: suitId === COMMON_ROLE_SUIT || changing || looks.IsSuitActive(suitId),
        isSelect: suitId === this.selectId || (changing && isChanging(this.selectId)),
        tagType: changing ? 2 : suitRow(suitId)?.tag === 1 ? 1 : 0,
        endTime: looks.getSuitDuration(suitId),
        isVip: !!suitRow(suitId)?.bg,
      };
    });
  }

  private get dyeings(): DyeingEntry[] {
    const { FashionModel: looks } = GameModules;
    const worn = looks.GetCurSuitData();
    const visible = looks.getAllSuit(false);
    // In this family each colour is a suit of its own, so the entries differ in their suit id
    // instead of their variant.
    if (isChanging(this.selectId)) {
      // The visible list has one entry per variant, so the set removes repeated suit ids before
      // they are sorted.
      const family = [...new Set(visible.map(({ suitId }) => suitId).filter(isChanging))].sort((a, b) => a - b);
      return family.map((id) => ({
        id,
        dyeing: this.firstColorOf(id),
        isSelect: id === this.selectId,
        isUnlock: Object.keys(variantsOf(id)).some((dyeing) => looks.IsSuitActive(id, Number(dyeing))),
        isUse: worn.suitId === id,
      }));
    }
    return visible
      .filter(({ suitId }) => suitId === this.selectId)
      .map(({ suitId: id, dyeing }) => ({
        id,
        dyeing,
        isSelect: dyeing === this.dyeingId,
        isUnlock: looks.IsSuitActive(id, dyeing),
        isUse: looks.IsSuitWorn(id, dyeing),
      }));
  }

  private showColors(): void {
    // Kept in a variable because the getter builds the entries anew each time.
    const { dyeings } = this;
    // A single colour needs no selection.
    const hasChoice = dyeings.length > 1;
    UIUtils.setIncludeInLayoutVisible(this.dyeingList, hasChoice);
    this.dyeingList.updateData(hasChoice ? dyeings : []);
    this.colorPanel.setData(this.selectId, this.dyeingId);
  }

  // ---- figure

  private get look(): ShowInfo {
    const { FashionModel: looks, RoleModel: role } = GameModules;
    // Follows the gender of the preview, with 0 for male as in the role data, so the look can be
    // of the other gender than the player.
    const variant = looks.getGenderSubJob(role.kungfuId, this.isMale ? 0 : 1);
    const info = looks.CreateEmptyShowInfo(role.kungfuId, variant);
    info.fashionMap = looks.CreateSuitFashionData(this.selectId, this.dyeingId, role.kungfuId, variant);
    return info;
  }

  private get stars(): number {
    const { FashionModel: looks } = GameModules;
    // Capped at the maximum: 37 stars with a maximum of 30 count as 30. The value also picks the
    // row of attributes in `showFigure`.
    return Math.min(looks.GetSuitStars(), looks.GetSuitMaxStar());
  }

  private showFigure(): void {
    const row = suitRow(this.selectId);
    const variant = variantRow(this.selectId, this.dyeingId);
    const { stars } = this;
    this.score.data = { star: stars };
    // With `||` an empty picture name also leads to the default ground.
    this.ground.source = row?.bg || 'poster_clouds_png';
    this.vipImg.visible = !!row?.bg;
    const isStart = this.selectId === INITIAL_ROLE_SUIT;
    // The initial clothes take their names from a row that depends on the role's kind, not from
    // the variant table.
    const named = isStart ? startingRow(this.dyeingId, -1, this.look.subJob) : variant;
    // Linkage suits use the name of the suit, since their variants are star levels and not
    // colours. The others use the name of the variant and fall back to that of the suit.
    this.nameLab.text = text((isLinkageSuit(this.selectId) ? row?.name : named?.name) ?? row?.name ?? 0);
    // Linkage suits get no stars in this row, so it disappears for them.
    const star = isLinkageSuit(this.selectId) ? 0 : (variant?.star ?? 0);
    this.starList.updateData(Array.from({ length: star }, (_, i) => i));
    this.genderBtn.visible = !isCompleteSuit(this.selectId);
    this.genderBtn.icon = this.isMale ? 'szth_btn_qh' : 'szth_btn_qh_nv';
    this.tagImg.source = this.tagOfName;
    UIUtils.setIncludeInLayoutVisible(this.soundImg, !!row?.sound);
    UIUtils.setIncludeInLayoutVisible(this.tagImg, !!this.tagOfName);
    UIUtils.setIncludeInLayoutVisible(this.starList, star > 0);
    this.backImg.source = row?.roleBg ?? '';
    const attributes = attributeEntries(GameModules.Config.FashionColorAttrConfig?.[stars]?.attrs);
    // Without an attribute row for this number of stars the whole group is hidden.
    this.scoreAttrGroup.visible = attributes.length > 0;
    this.scoreAttrList.updateData(attributes);
    // Given as a function, so that the figure can ask for the state of the box at the moment it
    // needs it.
    this.figure!.show(this.look, this.selectId, () => this.soundBox.selected);
  }

  /** Tag next to the outfit's name; none for the initial clothes. */
  private get tagOfName(): string {
    const { selectId, dyeingId } = this;
    // Only the undyed initial clothes go without a tag; in another colour they are treated like
    // the rest.
    if (selectId === INITIAL_ROLE_SUIT && !dyeingId) return '';
    if (isChanging(selectId)) return 'yr_bm_xuancaibq';
    return GameModules.FashionModel.CheckFashionIsDeying(selectId, dyeingId) ? 'yr_bm_ransebq' : 'yr_bm_shizhuangbq';
  }

  // ---- skills

  private get level(): VariantRow | undefined {
    // Undefined for suits without star levels. `showPair` and `tellPairSkill` then work with
    // zeros, and `showSkill` turns to the suit's own row.
    return isLinkageSuit(this.selectId) ? variantRow(this.selectId, this.dyeingId) : undefined;
  }

  /** Shows the common skill of a pair of suits. */
  private showPair(): void {
    const { cpSkill = 0, cpDressId = 0 } = this.level ?? {};
    const { FashionModel: looks } = GameModules;
    // Both a skill and a partner are needed; everything after this line may rely on them.
    this.pairGroup.visible = cpSkill > 0 && cpDressId > 0;
    if (!this.pairGroup.visible) return;
    this.pairImg.source = GameModules.Config.SkillConfig?.[cpSkill]?.icon ?? '';
    // Grey until both suits are owned.
    UIUtils.setGray(this.pairGroup, !looks.IsSuitActive(this.selectId) || !looks.IsSuitActive(cpDressId));
    // The list of levels is offered only if there is a variant 1.
    this.pairUpBtn.visible = !!variantRow(this.selectId, 1);
  }

  private tellPairSkill(): void {
    const { cpSkill = 0, cpSkillDesc = 0 } = this.level ?? {};
    const name = text(GameModules.Config.SkillConfig?.[cpSkill]?.skillName ?? 0) + text(PAIR_SKILL);
    openWindow(PopupTipsPanel, name, '', text(cpSkillDesc), this.pairImg);
  }

  private showSkill(): void {
    const { FashionModel: looks } = GameModules;
    const row = suitRow(this.selectId);
    const { level } = this;
    // The common skill follows the weaker of the partner's star level and the level being viewed.
    // Viewing level 3 with a partner at 1 gives 1, so the pair skill of variant 1 is shown. A suit
    // without a partner gets -1 and shows the plain skill of variant 0, as does one whose partner
    // has a negative star level.
    const partner = level?.cpDressId ? Math.min(looks.getFashionStarLevel(level.cpDressId), this.dyeingId) : -1;
    const levelSkill =
      partner < 0 ? variantRow(this.selectId, 0)?.skillId : variantRow(this.selectId, partner)?.cpSkill;
    const skill = GameModules.Config.SkillConfig?.[(level ? levelSkill : row?.skillId) ?? 0];
    this.skillLab.text = skill ? text(skill.skillName) : text(isChanging(this.selectId) ? NO_SKILL_CHANGING : NO_SKILL);
    this.skillDescLab.textFlow = parseMarkup(skill ? text(skill.desc) : '');
    // Attributes of the viewed star level come first, then those of the suit.
    this.attrList.updateData(attributeEntries(level?.attrs ?? row?.attrs));
  }

  // ---- actions

  private showDeeds(): void {
    const { FashionModel: looks, RoleModel: role } = GameModules;
    const { selectId, dyeingId } = this;
    const isOwned = looks.IsSuitActive(selectId, dyeingId);
    const isWorn = looks.IsSuitWorn(selectId, dyeingId);
    // Wearing needs the preview to show the player's own gender, so switching it hides both the
    // button and the mark for worn suits.
    const isSameGender = this.isMale === (role.getSelfSex() === 0);
    this.wearBtn.visible = isOwned && !isWorn && isSameGender;
    this.usedImg.visible = isWorn && isSameGender;
    // An owned variant has no price, which also hides the purchase button through `canBuy`.
    const cost = isOwned ? [] : suitCost(selectId, dyeingId);
    // Star levels are bought in order: level 3 is blocked while level 2 is missing. Level 1 is not
    // blocked here, since `buy` checks for the suit itself.
    const needsLevel = isLinkageSuit(selectId) && dyeingId > 1 && !looks.IsSuitActive(selectId, dyeingId - 1);
    const canBuy = cost.length > 0 && !needsLevel;
    this.buyGroup.visible = canBuy;
    this.buyBtn.label = text(isLinkageSuit(selectId) ? LEVEL_BUY : COLOR_BUY);
    this.costList.updateData(cost.map(({ id, count }) => ({ costType: CostType.Prop, costId: id, costCount: count })));
    const way = suitRow(selectId)?.getDesc;
    const isTold = isCompleteSuit(selectId) || isSameGender;
    // A missing lower level is the most urgent hint. After that comes the way to get the suit,
    // unless the preview shows the other gender of a suit that is not complete.
    const hint = needsLevel ? text(NEEDS_LEVEL) : isTold ? (way ? text(way) : '') : text(OTHER_GENDER);
    // The hint gives way to the purchase button, and is empty if the player owns the variant and
    // sees it in his own gender.
    this.hintLab.textFlow = parseMarkup(canBuy || (isOwned && isSameGender) ? '' : hint);
    const end = looks.getSuitDuration(selectId, dyeingId);
    // Only a positive end time gets a countdown.
    this.timeLab.visible = isOwned && end > 0;
    if (this.timeLab.visible) this.timeLab.SetEndTime(end, CountDownLabel.TIMETEXT_TYPE_DDHH_HHMMSS);
    this.planBtn.label = looks.getSetName();
  }

  private showPurse(): void {
    const { selectId, dyeingId } = this;
    const dye = this.dyeOf(selectId);
    // The materials for a level are stored with the level below it: level 3 reads variant 2, while
    // levels 0 and 1 both read variant 0.
    const levelUp = variantRow(selectId, Math.max(0, dyeingId - 1))?.consumes ?? [];
    // The suit's own dye goes first, then the materials of a linkage suit, and the common dye for
    // all others.
    const ids = dye ? [dye] : isLinkageSuit(selectId) ? [...levelUp.map(({ id }) => id), GENERAL] : [Item.Dye];
    // The set keeps an item from appearing twice if it is both a material and the general one.
    const items = [...new Set(ids)].map((itemId) => ({ itemId }));
    dispatch(MessageDef.DISGUIS_UPDATE_CURRENCYITEM, items);
  }

  private buy(): void {
    const { FashionModel: looks, ItemModel: items } = GameModules;
    const { selectId, dyeingId } = this;
    const cost = suitCost(selectId, dyeingId);
    if (isLinkageSuit(selectId)) {
      // The checks run from the suit to the level below and then to the materials, so the player
      // is told first about what he must get first. The request is sent only if all of them pass.
      if (dyeingId > 0 && !looks.IsSuitActive(selectId)) tip(NEEDS_SUIT);
      else if (dyeingId > 1 && !looks.IsSuitActive(selectId, dyeingId - 1)) tip(NEEDS_LEVEL);
      else if (items.checkItemsEnough(cost)) looks.sendDressStarUp(selectId, dyeingId);
      return;
    }
    // A colour beyond the first needs the suit in colour 0. The common suit is exempt, as are
    // colour-changing suits in the next condition.
    const isFirstMissing = dyeingId > 0 && selectId !== COMMON_ROLE_SUIT && !looks.IsSuitActive(selectId, 0);
    if (isFirstMissing && !isChanging(selectId)) {
      tip(NEEDS_COLOR);
      return;
    }
    // Only the first cost entry is charged and shown for a colour; without one nothing happens.
    const [price] = cost;
    if (!price || !items.checkItemEnough(price.id, price.count)) return;
    // Both ids were read before the dialog opens, so a selection that changes in the meantime does
    // not alter what is unlocked.
    const unlock = { func: () => looks.sendSuitColorUnlock(selectId, dyeingId) };
    const options = { itemId: price.id, itemCount: price.count };
    UserWarn.ins().showItemCost(text(ASK_COLOR), unlock, null, 'itemCost', options);
  }

  private showBattle(): void {
    // Stops the sound of the preview before the battle starts.
    this.figure?.stopSound();
    const info = this.look;
    const weapon = info.fashionMap![WEAPON];
    // A suit without a weapon, or with the id for an empty slot, gets a fixed one for the battle.
    if (!weapon || weapon === EMPTY_FASHION_ID) info.fashionMap![WEAPON] = BATTLE_WEAPON;
    showBattle(info);
  }
}
