/*
 * Drives the soul hunting ground: it summons souls with the chosen incense, lists those still free
 * and shows the state of the wishes. The soul model and the wood scene hold the data, and the
 * observers registered in `OnOpen` redraw the part that each message concerns. `summon` checks the
 * price and asks for confirmation before `send` passes the request on, and `_isSummoning` blocks
 * another one until `summonAllUpdate` or a refusal clears it. Whether the list is unfolded is
 * remembered in local storage.
 */
import { GameMap } from '../../../battle/map/GameMap';
import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { Item, System } from '../../../core/ids';
import { GameModules } from '../../../core/modules/GameModules';
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { UserInfo } from '../../../core/session/UserInfo';
import { text } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { LayerManager } from '../../../core/view/LayerManager';
import { type DisplayObject, Ease, type ItemTapEvent, storage, Tween } from '../../../engine';
import type { CatchReply, SummonedSoul } from '../../../growth/petSouls/messages';
import { foldOut } from '../../../ui/effects/foldOut';
import { askInTurn } from '../../../ui/popups/warn/questions';
import { CountDownLabel } from '../../../ui/progress';
import type { Stack } from '../../../ui/rows';
import { isOpen, openWindow } from '../../../ui/windows';
import { type SoulLook, soulLook } from './cells';
import { showUnseen } from './outcome';
import { SoulState } from './rules';
import { type Incense, woodScene } from './wood';

const [HELP, WISHES] = [154, 44];
/**
 * Login record set when the window opens; from then on `checkShowRedPoint` reports nothing for
 * that login.
 */
const READ = 'PetSoulSummonRead';
/** Default quality shown for an incense, and quality of souls that require a confirmation before they are dismissed. */
const [USUAL, BEST] = [3, 7];
const [ENOUGH, SHORT] = [0x2f8545, 0xc03131];
const [HINT_STAYS, SHRINKS] = [10_000, 200];

enum Words {
  PayInstead = 30108074, // 引魄香已用完，要直接花费灵玉引魄吗？
  SomeAreLeft = 30036997, // 林中还有宠魂没有收服，重新引魄后它们会离开。仍要继续吗？
  GoodAreLeft = 30036998, // 林中有不逊于这炷香的宠魂还没有收服。仍要继续吗？
  BestAreLeft = 30037035, // 林中有至尊宠魂还没有收服！真的要让它离开吗？
  NoWishes = 30108083, // 许愿后，更容易遇见想要的宠魂
  WishNow = 30108082, // 还没有许愿，来选一个吧
}

/** A soul in the list at the side. */
interface ListedSoul extends SoulLook {
  pos: number;
}

/**
 * The picture number follows from the item id: 258 gives `jp_yp_bm_xianglu1` and 260 gives 3. A
 * new incense needs an id that continues this row.
 */
const incense = (itemId: number, scale: number, name: string): Incense => ({
  itemId,
  scale,
  icon: `jp_yp_bm_xianglu${itemId - 257}`,
  name1: `jp_yp_txt_${name}ypgx1`,
  name2: `jp_yp_txt_${name}ypgx2`,
});

export interface DungeonPetSoulMutlMainPanel extends DungeonPetSoulMutlMainPanelSkin {}
/** Controls of the soul hunting ground: incense, summoned souls and exit. */
export class DungeonPetSoulMutlMainPanel extends BaseEuiView {
  static override LAYER_LEVEL = LayerManager.UI_Popup;
  static override IS_FULL = true;
  static override VIEW_POP_ANIMATION_SHOW = false;
  /**
   * Also the source of the rows in the selection window and of the items whose counts are observed
   * here.
   */
  static readonly local_config: Record<number, Incense> = {
    1: incense(258, 0.7, 'cj'),
    2: incense(259, 0.65, 'gj'),
    3: incense(260, 0.6, 'zj'),
  };

  /** A summon is in progress. */
  private _isSummoning = false;
  /** 1: the list is expanded. 0: not set yet. */
  private _turnIcon = 0;

  // ---- static checks

  static override openCheck(showTip: unknown = true): boolean {
    // Only an explicit `false` suppresses the tip, so callers may pass any other argument.
    return GameModules.UnlockSystem.isSystemUnlockTip(System.PetSouls, showTip !== false);
  }

  static checkShowRedPoint(): boolean {
    const { UnlockSystem, TemporaryRecordsModel, PetSoulModel, ItemModel } = GameModules;
    // The dot is for players who have the system but have not opened this window since logging in.
    if (!UnlockSystem.isSystemUnlock(System.PetSouls) || TemporaryRecordsModel.checkLoginRecord(READ)) return false;
    const incenses = Object.values(DungeonPetSoulMutlMainPanel.local_config);
    // Shown if a summoned soul is still uncaught or at least one kind of incense is owned.
    return PetSoulModel.havePetSoulNotCatchPetSoul() || incenses.some(({ itemId }) => ItemModel.GetItemCount(itemId));
  }

  GetGuideTarget(): Record<number, DisplayObject> {
    return { 1: this.useBtn, 2: this.changeBtn };
  }

  // ---- window

  protected override initUI(): void {
    this._AddClick(this.useBtn, () => this.summon());
    this._AddClick(this.closeBtn, () => GameModules.ViewManager.showCloud(() => this.CloseSelf()));
    this._AddClick(this.helpBtn, () => GameModules.UserTips.showHelpContent(HELP));
    this._AddClick(this.btnWish, () => openWindow('DungeonPetSoulWishPanel'));
    this._AddClick(this.changeBtn, () => openWindow('DungeonPetSoulChangePanel'));
    this._AddClick(this.leftClickGr, () => {
      // Goes through the setter, so the new state is stored before the list moves.
      this.turnIcon = this.turnIcon === 1 ? 0 : 1;
      this.updateTurIcon(true);
    });
    this._AddItemClick(this.petSoulList, ({ item }: ItemTapEvent) => {
      // Tapping a soul only announces its position and id; whoever handles the message leads the
      // player there.
      const { pos, petSoulId } = item as ListedSoul;
      dispatch(MessageDef.PET_SOUL_SUMMON_FIND_PATH, pos, petSoulId);
    });
    this.diamondCurrencyItem.data = { itemId: Item.Jade };
  }

  protected override OnOpen(): void {
    GameMap.moveTo(this.battleGroup);
    for (const { itemId } of Object.values(DungeonPetSoulMutlMainPanel.local_config))
      this.observe(`${MessageDef.ITEM_CHANGE}${itemId}`, this.updateContent);
    // Jade can replace missing incense, so its amount affects the colour of the price.
    this.observe(`${MessageDef.ITEM_CHANGE}${Item.Jade}`, this.updateUseItem);
    this.observe(`${MessageDef.PRIVILEGE_UPDATE}${WISHES}`, this.updateWishBtn);
    this.observe(MessageDef.PET_SOUL_WISH_UPDATE, this.updateWishBtn);
    this.observe(MessageDef.PET_SOUL_SUMMON_CATCH_UPDATE, this.onCatch);
    this.observe(MessageDef.PET_SOUL_SUMMON_UPDATE, this.summonAllUpdate);
    this.observe(MessageDef.PET_SOUL_SUMMON_TIME_OUT, this.updateContent);
    this.observe(MessageDef.PET_SOUL_SUMMON_USE_ITEM_UPDATE, this.updateUseItem);
    this.updateContent();
    GameModules.TemporaryRecordsModel.setLoginRecord(READ, true);
    this.updateWishBtn();
  }

  /** If the player closed the catch window early, show the result here. */
  private onCatch(reply: CatchReply): void {
    // The list is redrawn for every reply, since a caught or fled soul has to disappear from it
    // even while the catch window is open.
    this.updateContent();
    this.updateWishBtn();
    if (!isOpen('DungeonPetSoulMultiCatchPanel')) showUnseen(reply);
  }

  // ---- summoning

  private get incense(): number {
    // 0 stands for no scene or no incense chosen; `summon` and `updateUseItem` then do nothing.
    return woodScene()?.useItemId ?? 0;
  }

  /** Price paid if the incense is missing. */
  private priceOf(id: number): Stack | undefined {
    return GameModules.Config.PetSoulCallRateConfig?.[id]?.consume;
  }

  private summon(): void {
    const { incense: id } = this;
    if (this._isSummoning || !id) return;
    const { ItemModel, PetSoulModel, GameServer } = GameModules;
    const isOwned = ItemModel.GetItemCount(id) > 0;
    const price = this.priceOf(id);
    // Without incense, the summon goes on only if a price exists and the player can pay it.
    if (!isOwned && !(price && ItemModel.checkItemEnough(price.id, price.count))) return;
    const isRunning = PetSoulModel.getSummonEndTime() > GameServer.serverTimeMilli;
    // Souls from a summon whose time is over are gone anyway, so they raise no questions.
    const left = isRunning ? this.getPetSoulListData(PetSoulModel.getSummonInfoData()) : [];
    const quality = GameModules.Config.AssetsConfig?.[id]?.quality ?? USUAL;
    // With an incense of quality 4 and souls of quality 5 and 7 left, this holds for both 4 and
    // `BEST`, so all three questions about remaining souls are listed. A single soul of quality 3
    // leads to the first of them alone.
    const isThere = (least: number) => left.some((soul) => soul.quality >= least);
    askInTurn(
      [
        !isOwned && { key: 'PetSoulSummonTransTip', text: text(Words.PayInstead) },
        left.length > 0 && { key: 'PetSoulSummonNumTip', text: text(Words.SomeAreLeft) },
        isThere(quality) && { key: 'PetSoulSummonCurUseQualityTip', text: text(Words.GoodAreLeft) },
        isThere(BEST) && { key: 'PetSoulSummonHighQualityTip', text: text(Words.BestAreLeft) },
      ],
      () => this.send(id, isOwned ? 0 : 1),
    );
  }

  private send(id: number, trans: number): void {
    const release = () => {
      this._isSummoning = false;
    };
    // The flag takes the model's return value, so it blocks further summons only if the call
    // reports one under way. `release` is handed over to lift the block if no update follows.
    this._isSummoning = GameModules.PetSoulModel.cs_pet_soul_summon(id, trans, release);
  }

  private summonAllUpdate(): void {
    this._isSummoning = false;
    // A quick second tap must not dismiss souls that the player has not seen yet.
    this.stage?.touches.rowRemoved();
    this.updateContent();
    // A folded list is opened after a summon, and stored as open, so that the new souls are
    // visible.
    if (this.turnIcon !== 0) return;
    this.turnIcon = 1;
    this.updateTurIcon(true);
  }

  // ---- souls

  /** Souls not caught yet, best first. */
  getPetSoulListData(souls: readonly SummonedSoul[]): ListedSoul[] {
    // `soulLook` runs after the filter, so it receives only ids that have a configuration row.
    return souls
      .filter(({ state, id }) => state === SoulState.Free && GameModules.Config.PetSoulConfig?.[id])
      .map(({ id, pos }) => ({ ...soulLook(id), pos }))
      .sort((a, b) => b.quality - a.quality);
  }

  updateContent(): void {
    const model = GameModules.PetSoulModel;
    const souls = this.getPetSoulListData(model.getSummonInfoData());
    this.petSoulList.updateData(souls);
    const end = model.getSummonEndTime();
    // The model may still hold souls after the end time, so the list and the clock are shown only
    // while the time runs.
    const isRunning = end > GameModules.GameServer.serverTimeMilli;
    this.refreshTimeLabel.SetEndTime(Math.floor(end / 1000), CountDownLabel.TIMETEXT_TYPE_DDHH_HHMMSS);
    this.refreshTipsGr.visible = isRunning;
    this.leftContentGr.visible = isRunning && souls.length > 0;
    // Applied without animation, because this method runs on many messages and the list should not
    // move each time.
    this.updateTurIcon(false);
    this.updateUseItem();
  }

  updateUseItem(): void {
    const { incense: id } = this;
    if (!id) return;
    const { ItemModel } = GameModules;
    this.useCurrencyItem.data = { itemId: id };
    const count = ItemModel.GetItemCount(id);
    const price = this.priceOf(id);
    // Owning 2 shows the incense with "2/1". With none left and a price configured, the picture
    // and the number switch to what is paid instead, red if the player has too little.
    if (count > 0 || !price) {
      this.useIconBtn.source = ResDataPath.GetImgByID(id);
      this.countLabel.text = `${count}/1`;
      this.countLabel.textColor = ENOUGH;
    } else {
      this.useIconBtn.source = ResDataPath.GetImgByID(price.id);
      this.countLabel.text = String(price.count);
      this.countLabel.textColor = ItemModel.GetItemCount(price.id) >= price.count ? ENOUGH : SHORT;
    }
    const look = Object.values(DungeonPetSoulMutlMainPanel.local_config).find(({ itemId }) => itemId === id);
    // An incense missing from `local_config` clears the picture and uses scale 1.
    this.useIconImg.source = look?.icon ?? '';
    this.useIconImg.scaleX = this.useIconImg.scaleY = look?.scale ?? 1;
  }

  // ---- collapsing the list

  private get turnKey(): string {
    // Separate for each user and server, so accounts on the same device keep their own setting.
    return `DungeonPetSoulMutlMainPanel_Turn_${UserInfo.UserID}_${UserInfo.ServerID}`;
  }

  /**
   * The field's 0 means folded as well as not loaded, so in both cases storage is read again. A
   * stored "0" is a non-empty string and is parsed to 0; with nothing stored, the setter saves 1
   * and the list starts unfolded.
   */
  get turnIcon(): number {
    if (this._turnIcon) return this._turnIcon;
    const stored = storage.getItem(this.turnKey);
    if (stored) this._turnIcon = Number.parseInt(stored, 10);
    else this.turnIcon = 1;
    return this._turnIcon;
  }

  set turnIcon(value: number) {
    this._turnIcon = value;
    storage.setItem(this.turnKey, String(value));
  }

  updateTurIcon(isAnimated: boolean): void {
    const isUnfolded = this.turnIcon === 1;
    // The arrow is mirrored to point the other way while the list is unfolded.
    this.leftTurnIcon.scaleX = isUnfolded ? -1 : 1;
    foldOut(this.highQualityGr, isUnfolded, isAnimated);
  }

  // ---- wishes

  updateWishBtn(): void {
    // Chooses between two hints. If no wish is allowed at all, the button stays visible and
    // `NoWishes` explains what wishing does. Otherwise the button needs a quality with wishes
    // available, and `WishNow` stays up while one of these has no soul chosen. For example, with
    // qualities 5 and 6, wishes only for 5 and none set, both the button and `WishNow` appear.
    const model = GameModules.PetSoulModel;
    const qualities = GameModules.Config.PetSoulBaseConfig?.privilegeQuality ?? [];
    const open = qualities.filter((quality) => model.getWishCount(quality) > 0);
    const mayWish = model.getWishCountMax() > 0;
    const isUnset = open.some((quality) => !model.getWishId(quality));
    const { tipGroup } = this;
    // An earlier call may have left a tween waiting, which would hide the hint shown now. Its
    // shrinking also leaves the scale at 0, so that is put back to 1.
    Tween.removeTweens(tipGroup);
    Object.assign(tipGroup, { scaleX: 1, scaleY: 1 });
    Util.setIncludeInLayoutVisible(this.btnWish, !mayWish || open.length > 0);
    tipGroup.visible = !mayWish || isUnset;
    this.labTip1.text = text(mayWish ? Words.WishNow : Words.NoWishes);
    // Only the hint for players without wishes goes away by itself, after 10 s and a shrink of 0.2
    // s; it returns at the next update.
    if (!mayWish)
      Tween.get(tipGroup)
        .wait(HINT_STAYS)
        .to({ scaleX: 0, scaleY: 0 }, SHRINKS, Ease.backInOut)
        .set({ visible: false });
  }
}
