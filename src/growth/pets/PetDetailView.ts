/*
 * Shows one pet and handles its upgrades, reset, lock, sharing and soul. The window stores just
 * the uid; the `pet` getter asks `PetModel` again on each access, so no old copy is used after an
 * update. Messages observed in `OnOpen` lead to `refresh`, which redraws everything and ends with
 * `showSoul`, or to `showSoul` alone. `nextCost` supplies the price for the display, the red
 * points and the upgrade request, which keeps the three in agreement.
 */
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { System } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { text, tip } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { Util } from '../../core/util/Util';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { type DisplayObject, parseMarkup } from '../../engine';
import { RequestId } from '../../net/protocol/messages';
import { UserWarn } from '../../ui/popups/warn/UserWarn';
import { SkillInfoShowPanel } from '../../ui/skills';
import { playOnce } from '../../ui/spine';
import { repeatUpgrade } from '../../ui/touch';
import { classOf, openWindow, showWayTo } from '../../ui/windows';
import { effectOf, giftsOf, linesOf, skillText } from './describe';
import { PetRefreshView } from './PetRefresh';
import { FRUIT, growthCost, levelsOfStep, type Pet, qualityOf, rowOf, spentOn } from './rules';

const TITLE = 30032319; // 灵宠
const LOCKED = 30032323; // 灵宠已上锁
const NOTHING_SPENT = 30032324; // 灵宠还没有升过级
const HOLD_IT = 30032326; // 按住按钮可连续升级
const RETURNED = 30030613; // 重置
const FIRST_LINE = 30032320; // 灵宠将回到1级
const SECOND_LINE = 30032321; // 喂下的朱灵果全部退还
const FROM_LEVEL = 30032325; // 灵宠{0}级
const BREAK = 28099002; // 突破
const BREAK_TEXT = 28099003; // 灵宠全部属性提高{0}%
/** Text ids for the reduced attributes of the second and third pet. */
const SHARES: Record<number, number> = { [-2]: 30032301, [-3]: 30032302 }; // 副宠之位：主人获得其一半属性 / 三宠之位：主人获得其三成属性
const REPEAT = 150;
const HINT_AFTER = 3;
const SHARED_PET = 4;
const SHARE = 'ShareSelectionView';

/**
 * A function, so the tables are looked up at each use and not when the module loads.
 */
const tables = () => GameModules.Config;

/** The price of a pet's next level; undefined if there is none. */
function nextCost(pet: Pet | null): { id: number; count: number } | undefined {
  // The 0 is just a filler for a missing pet, which the next condition turns into undefined. A pet
  // whose level equals the maximum has no price either.
  const quality = pet ? qualityOf(tables(), pet) : 0;
  return pet && pet.level < GameModules.PetModel.getPetLevelMax(quality)
    ? growthCost(tables(), quality, pet.level)
    : undefined;
}

export interface PetDetailView extends PetDetailViewSkin {}
/** Details and upgrades of a pet. */
export class PetDetailView extends BaseEuiView {
  private _petUId = -1;
  /**
   * Separate clicks since the last hint or the last held press.
   */
  private _clickTimes = 0;

  /** Whether the equipped pet in a slot can be upgraded or could carry a better soul. */
  static checkEquipPetRedPoint(place: number): boolean {
    const { PetModel: model, ItemModel: items } = GameModules;
    // Souls matter for place 0 only. The class is found by name, and if it is not available the
    // check counts as false and the upgrade is examined.
    if (!place && classOf<{ checkPetRedPoint(): boolean }>('PetSoulSwitchView')?.checkPetRedPoint()) return true;
    const cost = model.isShowUpgradeRed ? nextCost(model.getPetDataByUid(model.getPetEquips()[place])) : undefined;
    return !!cost && items.checkItemEnough(cost.id, cost.count, false);
  }

  protected override initUI(): void {
    const { PetModel: model } = GameModules;
    this.popAniTarget = this.commonWin;
    this.currencyItem.data = { itemId: FRUIT };
    repeatUpgrade(this.upgradeBtn, RequestId.petUpgrade, REPEAT, (_button, isHeld) => this.press(isHeld));
    // A new touch starts counting from 0 again, so `levelsOfStep` begins with its first step
    // instead of continuing from the previous press.
    this._AddEvent('touchBegin', this.upgradeBtn, () => {
      model.nowUpgradeTimes = 0;
    });
    this._AddClick(this.resetBtn, this.reset);
    this._AddClick(this.resetBtn2, this.reset);
    this._AddClick(this.washBtn, () => openWindow(PetRefreshView, this._petUId));
    // Sends the opposite of the current state. The icon is not touched here; it follows when
    // `refresh` runs.
    this._AddClick(this.lockBtn, () => this.pet && model.sendLock(this._petUId, !this.pet.locked));
    this._AddClick(this.shareBtn, () =>
      openWindow(SHARE, (channel) => GameModules.ShareModel?.sendShareData(SHARED_PET, [this._petUId], channel)),
    );
    this._AddClick(this.groupPetSoul, () => openWindow('PetSoulSwitchView', this._petUId));
    this._AddClick(this.helpBtn, this.explainSkill);
    this._AddClick(this.petSoulHelpBtn, this.explainBreaks);
  }

  protected override OnOpen(uid: number): void {
    this.commonWin.Title = text(TITLE);
    this._petUId = uid;
    // The uid has to be stored before this, because the getter reads it. An unknown pet closes the
    // window before any message is observed.
    if (!this.pet) {
      this.CloseSelf();
      return;
    }
    for (const event of [MessageDef.PET_DATA_UPDATE, MessageDef.EQUIP_FASHION_CHANGE, MessageDef.PET_SOUL_SET])
      this.observe(event, () => this.refresh());
    // This message redraws the soul part alone, not the whole window.
    this.observe(MessageDef.PET_EQUIP_RED_UPDATE, () => this.showSoul());
    this.refresh();
  }

  protected override playerChanged(): void {
    this.refresh();
  }

  protected override OnResume(uid: number): void {
    this._petUId = uid;
    this.refresh();
  }

  private get pet(): Pet | null {
    return GameModules.PetModel.getPetDataByUid(this._petUId);
  }

  private refresh(): void {
    const { pet } = this;
    const row = rowOf(tables(), pet);
    // If the pet no longer exists, the window keeps its last content instead of failing on missing
    // data.
    if (!pet || !row) return;
    const show = Util.setIncludeInLayoutVisible;
    this.lockBtn.icon = pet.locked ? 'common_btn_suo_close' : 'common_btn_suo_open';
    this.petInfo.data = pet;
    this.attrList.updateData(linesOf(pet));
    // Slots are negative numbers: -2 and -3 have a note about their reduced share, any other slot,
    // such as -1 for the first pet, has none.
    this.attrDebuffLabel.text = pet.slot in SHARES ? text(SHARES[pet.slot]) : '';
    show(this.attrDebuffLabel, pet.slot in SHARES);
    this.descLabel.textFlow = parseMarkup(skillText(pet.id, pet.level));
    // The text is tested after parsing, and the parent is hidden so that no empty box remains.
    show(this.descLabel.parent!, !!this.descLabel.text);
    this.passiveSkillList.updateData(giftsOf(pet.passiveSkills));
    show(this.skillGroup, pet.passiveSkills.length > 0);
    const cost = nextCost(pet);
    show(this.upgradeGroup, !!cost);
    // A missing price alone does not prove the maximum: a level 1 pet without one shows neither
    // the upgrade group nor this icon.
    show(this.levelMaxIcon, !cost && pet.level > 1);
    if (cost) this.costItem.setPropData(cost);
    const { isShowUpgradeRed } = GameModules.PetModel;
    // Includes `!!cost`, so the next line reads `cost.id` only when there is a price.
    const isRed = !!cost && pet.slot === -1 && isShowUpgradeRed;
    UIUtils.ShowRedPoint(this.upgradeBtn, isRed && GameModules.ItemModel.checkItemEnough(cost.id, cost.count, false));
    const breaks = GameModules.PetModel.canBreakLimit(row.quality) && unlocked(System.PetSouls);
    show(this.petSoulGr, breaks);
    this.breakLabel.text = text(BREAK);
    showWayTo(this.shareBtn, SHARE);
    this.showSoul();
  }

  private showSoul(): void {
    const { PetSoulModel: souls } = GameModules;
    this.groupPetSoul.visible = !!souls && unlocked(System.PetSouls);
    if (!souls) return;
    // An id of 0 or less means no soul. That case and an id without a table row both end up with
    // the plain frame and no icon.
    const id: number = souls.getPetSoulIdByPetUid(this._petUId);
    const soul = id > 0 ? tables().PetSoulConfig?.[id] : undefined;
    this.imgPetSoulFrame.source = soul ? `jp_yp_bm_frame_${soul.quality}` : 'common_frame_0';
    this.imgPetSoulIcon.source = soul?.icon ?? '';
    const isFirst = this.pet?.slot === -1;
    this.soulRed.visible =
      isFirst && !!classOf<{ checkPetRedPoint(): boolean }>('PetSoulSwitchView')?.checkPetRedPoint();
  }

  // ---- upgrades

  /** Upgrades the pet. Returns true to stop repeating, if it cannot be paid or the maximum is reached. */
  private press(isHeld: boolean): boolean {
    // Held presses reset the count, so the hint comes on the third separate click, then on the
    // sixth, and so on. The upgrade is sent in any case.
    this._clickTimes = isHeld ? 0 : this._clickTimes + 1;
    if (this._clickTimes === HINT_AFTER) {
      this._clickTimes = 0;
      tip(HOLD_IT);
    }
    // The meaning is reversed here: `sendUpgrade` returns true to go on, the button expects true
    // to stop.
    return !this.sendUpgrade();
  }

  private sendUpgrade(): boolean {
    const { pet } = this;
    const { PetModel: model, ItemModel: items } = GameModules;
    const cost = nextCost(pet);
    if (!pet || !cost || !items.checkItemEnough(cost.id, cost.count)) return false;
    // The request is capped at the levels that remain. With level 48 of 50 and a step of 5, it
    // asks for 2.
    const left = GameModules.PetModel.getPetLevelMax(qualityOf(tables(), pet)) - pet.level;
    if (model.sendUpgrade(pet.uid, Math.min(left, levelsOfStep(tables(), model.nowUpgradeTimes)))) {
      dispatch(MessageDef.PET_EQUIP_RED_UPDATE);
      void playOnce(this.compSpine);
    }
    // Also reached when the model reports that nothing was sent, so a held button keeps trying.
    // Only a missing pet, a missing price or too few items end the repetition.
    return true;
  }

  private reset(): void {
    const { pet } = this;
    const spent = pet && spentOn(tables(), pet);
    const { PetModel: model } = GameModules;
    if (!pet) return;
    // The lock is tested first, so a locked pet gets that tip even if nothing was spent on it. The
    // request itself is passed to the dialog as `func` and not sent here.
    if (pet.locked) tip(LOCKED);
    else if (!spent?.count) tip(NOTHING_SPENT);
    else
      UserWarn.ins().showItemCost('', { func: () => model.sendReset(pet.uid) }, null, 'itemCost2', {
        itemId: spent.id,
        itemCount: spent.count,
        title: text(RETURNED),
        desc1: text(FIRST_LINE),
        desc2: text(SECOND_LINE),
      });
  }

  // ---- explanations

  private explainSkill(): void {
    const { pet } = this;
    const steps = Object.values(tables().PetSkillConfig?.[pet?.id ?? 0] ?? {});
    // `flatMap` lets a step without a skill row disappear by returning an empty array.
    const lines = steps.flatMap((step) => {
      const skill = tables().SkillConfig?.[step!.skill];
      if (!skill || !pet) return [];
      return [
        {
          name: text(skill.skillName),
          lv: step!.level,
          tip: text(FROM_LEVEL, step!.petLevel),
          des: effectOf(step!),
          state: pet.level >= step!.petLevel ? ('unlock' as const) : ('lock' as const),
        },
      ];
    });
    // With no steps left, no window opens.
    if (lines.length) openWindow(SkillInfoShowPanel, lines);
  }

  private explainBreaks(): void {
    const steps = Object.values(tables().PetAttrImproveConfig ?? {});
    // `percent` is stored in hundredths of a percent: 500 is shown as 5%. The level is the
    // position in the table, starting at 1. Without a pet the level counts as 0, so steps above
    // that appear locked.
    const lines = steps.map((step, i) => ({
      name: text(BREAK),
      lv: i + 1,
      tip: text(FROM_LEVEL, step!.level),
      des: text(BREAK_TEXT, step!.percent / 100),
      state: (this.pet?.level ?? 0) >= step!.level ? ('unlock' as const) : ('lock' as const),
    }));
    openWindow(SkillInfoShowPanel, lines);
  }

  GetGuideTarget(): Record<number, DisplayObject> {
    return { 1: this.upgradeBtn, 2: this.groupPetSoul };
  }
}

/**
 * Can stand below the class because its methods call it only after the module has loaded.
 */
const unlocked = (system: number): boolean => GameModules.UnlockSystem.isSystemUnlock(system);
