/*
 * Lets the player trade a pet of high quality for a wished one, paying with another pet or with
 * items. The first tap in the list picks the pet to replace, the next one the material, and every
 * change goes through refresh, which rebuilds the page from PetModel. A replacement locks the
 * page, sends the request and, on the reply, plays an animation before unlocking and presenting
 * the result. While the mask is visible refresh does nothing, so unlocking has to come before any
 * redraw.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { text, tip } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { BaseEuiView, WindowHelpId } from '../../core/view/BaseEuiView';
import { type DisplayObject, Ease, type ItemTapEvent, parseMarkup, Tween } from '../../engine';
import { type CostItemData, CostType } from '../../ui/currency';
import { itemName } from '../../ui/details';
import { GetRewardView } from '../../ui/popups/rewards/GetRewardView';
import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import type { Stack } from '../../ui/rows';
import { playOnce } from '../../ui/spine';
import { QualityUtil } from '../../ui/values/QualityUtil';
import { openWindow } from '../../ui/windows';
import { type Wish, WishPanel } from '../base/WishPanel';
import { nameOf, skillText } from './describe';
import { isFood, type Pet, qualityOf, rowOf } from './rules';

const TITLE = 30032350; // 灵宠置换
const EXPLAINED = 30032340; // 至尊以上的灵宠，可以置换成同品质的心愿灵宠
const CHOOSE_MAIN = 30032351; // 请先选择要置换的灵宠
const CHOOSE_COST = 30032353; // 请选择作材料的灵宠
const NO_WISH = 30032345; // 请先选择心愿灵宠
const SAME = 30032346; // 它已经是你的心愿灵宠了
const LOCKED = 30032347; // 灵宠已上锁
const FIGHTS = 30032354; // 出战中的灵宠不能作材料
const WISHES = 30032349; // 心愿灵宠
const WISHED = 30032352; // 它已经是当前的心愿灵宠了
/** Better pets can be replaced. */
const FROM = 7;
/**
 * Kinds of payment sent with the request. For items the list of used pets is empty.
 */
const [BY_ITEMS, BY_PETS] = [1, 2];
/** Durations in ms: the old pet and the materials meet in the centre, the new pet appears and rises. */
const [MEETS, BURSTS, RISES] = [420, 260, 300];
const tables = () => GameModules.Config;

/** Selection of the desired pet for a replacement. */
export class PetReplacementWishPanel extends WishPanel {
  static override NAME = WISHES;

  protected override wish(quality: number): Wish {
    const { PetModel: model } = GameModules;
    // Food pets are left out, so the wish is a regular pet of the same quality.
    const rows = Object.values(tables().PetConfig ?? {}).filter(
      (row) => row!.quality === quality && !isFood(tables(), row!),
    );
    return {
      all: rows.map((row) => row!.id),
      current: model.getWishId(quality),
      look: (id) => ({ id, quality, name: nameOf({ id }) }),
      describe: (id) => skillText(id, Number.POSITIVE_INFINITY),
      // The reply stores the wish in the model and sends Pet_Wish_View_Update, on which the
      // replacement page redraws itself.
      send: (id) => model.sendPetSetWish(quality, id),
      same: WISHED,
    };
  }
}

/** Shows the owned and the required number. */
const priceOf = ({ id: costId, count: costCount }: Stack): CostItemData => ({
  ...{ costType: CostType.Prop, costId, costCount },
  // A function, so the owned number is read when the label is made and not when the price is
  // built.
  propLabelShow: () => `${GameModules.ItemModel.GetItemCount(costId)}／${costCount}`,
});

export interface PetReplacementView extends PetReplacementViewSkin {}
/** Exchanges a pet of the highest quality for another one chosen by the player. */
export class PetReplacementView extends BaseEuiView {
  /**
   * 0 while no pet is chosen.
   */
  private _nowChooseMainUId = 0;
  /**
   * Holds at most one uid, as a new choice replaces the old one. It is an array because the
   * request takes a list.
   */
  private _nowChooseSubUIds: number[] = [];
  /** Skips the running animation. */
  private finish: (() => void) | undefined;

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    // The index is resolved against a newly computed list, so candidates must give the same order
    // that refresh last displayed.
    this._AddItemClick(this.list, ({ itemIndex }: ItemTapEvent) => this.choose(this.candidates[itemIndex]));
    // A tap on the chosen pet takes it back, together with the material.
    this._AddClick(this.composeItem, () => (this.main ? this.reset() : tip(CHOOSE_MAIN)));
    for (const button of [this.wishPetIconItem, this.btnWishSwitch]) this._AddClick(button, this.openWishes);
    // A material chosen for one way of paying means nothing for the other.
    this._AddChange(this.checkBox, () => {
      this._nowChooseSubUIds = [];
      this.refresh();
    });
    this._AddClick(this.replaceBtn, this.replace);
    // Between the request and the reply finish is unset, so a tap on the mask has no effect until
    // the animation runs.
    this._AddClick(this.maskGroup, () => this.finish?.());
  }

  protected override OnOpen(): void {
    this.commonWin.Title = text(TITLE);
    this.descLabel.textFlow = parseMarkup(text(EXPLAINED));
    this.observe(MessageDef.Pet_Wish_View_Update, () => this.refresh());
    this.observe(MessageDef.PET_DATA_UPDATE, () => this.refresh());
    this.observe(MessageDef.Pet_ReplaceMent_View_Update, this.show);
    // Hides the mask first, otherwise the refresh inside reset would return at once.
    this.lock(false);
    this.reset();
  }

  protected override OnClose(): void {
    // Ends a running animation, which resolves the promise that show waits for. The new pet and
    // the rewards are therefore still presented after closing.
    this.finish?.();
  }

  protected override playerChanged(): void {
    this.refresh();
  }

  private get main(): Pet | null {
    return GameModules.PetModel.getPetDataByUid(this._nowChooseMainUId);
  }

  private get wish(): number {
    const { main } = this;
    return main ? GameModules.PetModel.getWishId(qualityOf(tables(), main)) : 0;
  }

  /** Selectable pets: first the one to be replaced, then the materials. */
  private get candidates(): Pet[] {
    const { main } = this;
    const { PetModel: model } = GameModules;
    // With items as payment there is nothing left to pick once the main pet is chosen.
    if (main && this.checkBox.selected) return [];
    const wanted = rowOf(tables(), main)?.swapCost;
    // Empty slots come as −1, find no pet and drop out here. Equipped pets precede those on the
    // board.
    const all = [...model.getPetEquips(), ...model.getPetComposes()].flatMap((uid) => model.getPetDataByUid(uid) ?? []);
    // The pet to replace needs at least quality 7, so 7 and 8 pass and 6 doesn't. A material must
    // match exactly: if the main pet's row has swapCost 7, a pet of quality 8 isn't offered.
    const fits = (pet: Pet): boolean => {
      const quality = qualityOf(tables(), pet);
      return !isFood(tables(), pet) && pet !== main && (main ? quality === wanted : quality >= FROM);
    };
    // Locked pets go last but stay listed, so that a tap can explain why they are refused.
    return all.filter(fits).sort((a, b) => Number(a.locked) - Number(b.locked));
  }

  private reset(): void {
    this._nowChooseMainUId = 0;
    this._nowChooseSubUIds = [];
    this.checkBox.selected = false;
    this.refresh();
  }

  private refresh(): void {
    // Update after the animation.
    if (this.maskGroup.visible) return;
    const { main, wish, candidates } = this;
    // The pet may have been merged, locked or equipped meanwhile.
    const canPay = (uid: number) => candidates.some((pet) => pet.uid === uid && !pet.locked && pet.slot >= 0);
    // Has to run before the material is displayed and marked below. A chosen pet that was equipped
    // meanwhile has a negative slot and is dropped, and without a main pet no material is kept.
    this._nowChooseSubUIds = main ? this._nowChooseSubUIds.filter(canPay) : [];
    const isPaidWithItems = this.checkBox.selected;
    if (main) this.composeItem.data = main;
    else this.composeItem.setAdd();
    if (wish) this.wishPetIconItem.data = { id: wish };
    else this.wishPetIconItem.setAdd();
    this.btnWishSwitch.visible = wish > 0;
    Util.setIncludeInLayoutVisible(this.state2Group, !!main);
    const paid = GameModules.PetModel.getPetDataByUid(this._nowChooseSubUIds[0] ?? -1);
    if (paid) this.petIconItem.data = paid;
    else this.petIconItem.setAdd();
    this.petIconItem.visible = !isPaidWithItems;
    this.itemIcon.visible = isPaidWithItems;
    const cost = rowOf(tables(), main)?.swapCostItem;
    if (cost) this.swapCost.data = priceOf(cost);
    this.costLabel.text = !main
      ? say('选一只要置换的灵宠')
      : isPaidWithItems
        ? say('以{0}作为材料', itemName(cost?.id ?? 0))
        : say('选一只灵宠作为材料');
    // Copies the pets, so the two display flags don't end up in the model's records.
    this.list.updateData(
      candidates.map((pet) => ({ ...pet, isUse: pet.slot < 0, chosen: this._nowChooseSubUIds.includes(pet.uid) })),
    );
    this.nullGr.text = main
      ? say('需要另一只{0}的灵宠作为材料', QualityUtil.getQualityName(rowOf(tables(), main)?.swapCost ?? 0))
      : say('{0}以上的灵宠才可以置换', QualityUtil.getQualityName(FROM));
    // With items as payment the list is empty on purpose, so no hint about lacking pets appears.
    this.nullGr.visible = !candidates.length && !isPaidWithItems;
  }

  private choose(pet: Pet | undefined): void {
    // The index may lie beyond the current candidates.
    if (!pet) return;
    // The order of the cases matters: a lock rules out both roles, whereas an equipped pet may be
    // replaced but not used as material.
    if (pet.locked) tip(LOCKED);
    else if (!this.main) this._nowChooseMainUId = pet.uid;
    else if (pet.slot < 0) tip(FIGHTS);
    else this._nowChooseSubUIds = [pet.uid];
    this.refresh();
  }

  private openWishes(): void {
    const { main } = this;
    if (main) openWindow(PetReplacementWishPanel, qualityOf(tables(), main));
    else tip(CHOOSE_MAIN);
  }

  private replace(): void {
    const { main, wish, _nowChooseSubUIds: paid } = this;
    const { PetModel: model, ItemModel: items } = GameModules;
    const isPaidWithItems = this.checkBox.selected;
    const cost = rowOf(tables(), main)?.swapCostItem;
    // Reports the first missing choice in the order in which the player makes them. Only the item
    // check returns without a tip from here.
    if (!main) tip(CHOOSE_MAIN);
    else if (!wish) tip(NO_WISH);
    else if (!isPaidWithItems && !paid.length) tip(CHOOSE_COST);
    else if (isPaidWithItems && !(cost && items.checkItemEnough(cost.id, cost.count))) return;
    else if (wish === main.id) tip(SAME);
    else {
      // Must precede the request: if one of the pets is busy, sendPetSwap calls the failure
      // callback at once, and locking afterwards would leave the page blocked.
      this.lock(true);
      const type = isPaidWithItems ? BY_ITEMS : BY_PETS;
      // The callback covers only refusal or failure. After a success, show unlocks the page.
      model.sendPetSwap(type, main.uid, isPaidWithItems ? [] : paid, () => this.lock(false));
    }
  }

  /** Blocks the page from the request to the end of the animation. */
  private lock(isLocked: boolean): void {
    // Set before the refresh below, which reads this visibility as the sign of a running
    // replacement.
    this.maskGroup.visible = isLocked;
    this.replaceBtn.enabled = !isLocked;
    if (!isLocked && this.stage) this.refresh();
  }

  /**
   * Called directly from the model's reply handler. The PET_DATA_UPDATE that follows finds the
   * mask visible and is ignored, so the old pet stays on screen during the animation.
   */
  private async show({ data, rewardInfo }: { data: Pet; rewardInfo: RewardInfo }): Promise<void> {
    await this.play();
    this.lock(false);
    if (!rowOf(tables(), data)) return;
    // Clears the choice, since the materials are gone and the main pet has been exchanged.
    this.reset();
    GameModules.PetModel.introduce(data);
    GetRewardView.Open(rewardInfo);
  }

  /** Plays the replacement. A tap skips it. */
  private play(): Promise<void> {
    const { composeItem, wishPetIconItem, costGroup, midGroup, midSpine } = this;
    const parts = [composeItem, wishPetIconItem, costGroup];
    // Resting positions, taken before any tween moves the parts, for finish to restore.
    const places = parts.map(({ x, y }) => ({ x, y }));
    // Target in the coordinates of the part's own parent. At half scale a part is half as wide, so
    // a quarter of its width centres it: 120 wide shrinks to 60 and starts 30 left of the middle.
    const middle = (part: DisplayObject) => {
      const { x, y } = midGroup.localToGlobal(0, 0);
      const at = part.parent!.globalToLocal(x, y);
      return { x: at.x - part.width / 4, y: at.y - part.height / 4, scaleX: 0.5, scaleY: 0.5, alpha: 0 };
    };
    return new Promise((ended) => {
      // Common end for a tap, closing the window and the last tween. It unsets itself first and so
      // runs once per animation.
      this.finish = () => {
        this.finish = undefined;
        for (const [i, part] of parts.entries()) {
          // A tween left running would move the part again after it has been put back.
          Tween.removeTweens(part);
          Object.assign(part, places[i], { scaleX: 1, scaleY: 1, alpha: 1 });
        }
        ended();
      };
      for (const part of [composeItem, costGroup])
        Tween.get(part, { override: true }).to(middle(part), MEETS, Ease.sineIn);
      // Sets the pace of the whole animation: 420 ms until the others have met, 260 for the burst,
      // 150 up, 150 down and 260 of rest, 1240 in total. The effect at the centre is started but
      // not waited for.
      Tween.get(wishPetIconItem, { override: true })
        .wait(MEETS)
        .call(() => {
          GameModules.SoundManager?.PlayEffect('pet_gain_mp3');
          void playOnce(midSpine);
        })
        .wait(BURSTS)
        .to({ y: wishPetIconItem.y - 14 }, RISES / 2, Ease.sineOut)
        .to({ y: wishPetIconItem.y }, RISES / 2, Ease.sineIn)
        .wait(BURSTS)
        .call(() => this.finish?.());
    });
  }
}
// A plain call on the class, so it has to stand after the declaration.
WindowHelpId(95)(PetReplacementView);
