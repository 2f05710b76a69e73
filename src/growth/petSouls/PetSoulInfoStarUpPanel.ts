/*
 * Raises the stars of the current soul by spending materials, with a chance that grows with their
 * score. The page holds the selection, and the select window edits a copy of it and hands the
 * result back when it closes. Starting sends the selection through the model and locks the page
 * until the reply has come and its animation has ended or was skipped. The selection is emptied on
 * opening, on resuming and when the star update message arrives.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { records } from '../../core/config/rows';
import { GameModules } from '../../core/modules/GameModules';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { say } from '../../core/text/say';
import { text, tip } from '../../core/text/words';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { BaseView } from '../../core/view/BaseView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { Component, type DisplayObject, Ease, type ItemTapEvent, parseMarkup, Tween } from '../../engine';
import { whenFree } from '../../ui/interruptions';
import { GetRewardView } from '../../ui/popups/rewards/GetRewardView';
import { askInTurn } from '../../ui/popups/warn/questions';
import { playOnce, showStanding } from '../../ui/spine';
import { ItemWayView } from '../../ui/trade';
import { openWindow } from '../../ui/windows';
import { PetSoulConst } from './consts';
import { PetSoulInfoStarUpResultPanel } from './results';
import { type Materials, materialScore, type PetSoul, soulRow, starRowOf } from './rules';

enum Text {
  Name = 30108021, // 升星
  Same = 30108022, // 五行相同的灵材，效果提高50%
  Enough = 30108031, // 灵材已经足够
  Choose = 30108033, // 选择灵材
  TakeOut = 30108034, // 取下这份灵材？
  Nothing = 30108060, // 没有可用的灵材
}

const MATERIAL = 27002;
/** Colours of the number of a material. */
const [PLENTY, NONE_LEFT] = [0xffffff, 0xff6666];

const soulNow = (): PetSoul | null => {
  const { PetSoulModel: model } = GameModules;
  return model.getPetSoulData(model.petSoulId);
};

/** Probability in percent of reaching the next star with the selected materials. */
function chanceOf(items: Materials): number {
  const soul = soulNow();
  const require = (soul && starRowOf(GameModules.Config, soul)?.require) || 0;
  // A score of 50 with 200 required gives 25. Without a soul or a requirement the result is 0,
  // which also avoids dividing by zero.
  return soul && require > 0 ? (GameModules.PetSoulModel.getStartUpItemsScore(soul.id, items) / require) * 100 : 0;
}
/**
 * Rounds down to two decimals, so a chance is not shown too high. The small addend offsets
 * floating point: 0.29 * 100 is 28.999999999999996 and would otherwise read 0.28%.
 */
const written = (percent: number): string => `${Math.floor(percent * 100 + 1e-6) / 100}%`;

export interface PetSoulInfoStarUpFireItem extends PetSoulInfoStarUpFireItemSkin {}
/** A flame that burns if the chance is high enough. */
export class PetSoulInfoStarUpFireItem extends Component {
  private isLit: boolean | undefined;

  init(type: number, isLit: boolean): void {
    const scale = PetSoulConst.StarUpFireTypeScaleMap[type];
    // Nothing to do if the state is the same; restarting the loop at every refresh would make the
    // flame jump. The first call always passes, because the field is still undefined.
    if (this.isLit === isLit) return;
    this.isLit = isLit;
    this.fireImg.visible = isLit;
    // The loop has no end of its own, so it must be removed when the flame goes out.
    Tween.removeTweens(this.content);
    Object.assign(this.content, { scaleX: scale, scaleY: scale });
    if (isLit)
      Tween.get(this.content, { loop: true })
        .to({ scaleX: scale * 0.96, scaleY: scale * 1.06 }, 420, Ease.sineInOut)
        .to({ scaleX: scale, scaleY: scale }, 420, Ease.sineInOut);
  }
}

interface Slot {
  /**
   * 0 for an empty slot, which shows the add sign and no number.
   */
  id: number;
  count: number;
  isSameEle: boolean;
  isSelected: boolean;
}

export interface PetSoulInfoStarUpItem extends PetSoulInfoStarUpItemSkin {}
export class PetSoulInfoStarUpItem extends ItemRenderer<Slot> {
  protected override dataChanged(): void {
    const { id, count, isSameEle, isSelected } = this.data;
    const element = GameModules.Config.PetSoulUpgradeMaterialConfig?.[id]?.element ?? 0;
    this.tile.show({
      id,
      count: id ? count : '',
      element: ResDataPath.GetElementIcon(element),
      selected: isSelected,
      add: !id,
    });
    this.tile.countLab.textColor = count > 0 ? PLENTY : NONE_LEFT;
    this.sameImg.visible = isSameEle;
  }
}

export interface PetSoulInfoStarUpPanel extends PetSoulInfoStarUpPanelSkin {}
/** Uses materials to raise the stars. More materials increase the chance. */
export class PetSoulInfoStarUpPanel extends BaseView {
  static override NAME = Text.Name;
  private items: Materials = {};
  /** True until the reply arrived and its animation ended. */
  private isBusy = false;
  /** Skips the running animation. */
  private skip: (() => void) | undefined;

  private addControls(): void {
    const { PetSoulModel: model } = GameModules;
    this._AddClick(this.starUpBtn, this.starUp);
    this._AddClick(this.stageGroup, () => this.skip?.());
    this._AddClick(this.oneKeyBtn, () => {
      // No new selection while an attempt is running.
      if (this.isBusy) return;
      this.choose(model.getOneKeyStarUpSelectItems(model.petSoulId));
      if (!Object.keys(this.items).length) tip(Text.Nothing);
    });
    this._AddClick(this.slotGroup, () => {
      if (!this.isBusy) openWindow(PetSoulInfoStarUpSelectPanel, this.items, (items) => this.choose(items));
    });
    this._AddClick(this.getBtn, () => openWindow(ItemWayView, MATERIAL));
  }

  protected override OnOpen(): void {
    this.addControls();
    this.observe(MessageDef.PET_SOUL_DATA_UPDATE, this.updateUI);
    // The used materials must not stay selected for the next attempt.
    this.observe(MessageDef.PET_SOUL_STAR_UPDATE, () => this.choose({}));
    this.tipLab.textFlow = parseMarkup(text(Text.Same));
    this.isBusy = false;
    this.resultSp.visible = false;
    this.OnResume();
  }

  protected override playerChanged(): void {
    // Changes of the player do not redraw the page during an attempt.
    if (!this.isBusy) this.updateUI();
  }

  protected override OnResume(): void {
    showStanding(this.figure, soulRow(GameModules.Config, GameModules.PetSoulModel.petSoulId)?.appearId);
    this.choose({});
  }

  private choose(items: Materials): void {
    this.items = items;
    this.updateUI();
  }

  private get fires(): PetSoulInfoStarUpFireItem[] {
    return [this.fireItem0, this.fireItem1, this.fireItem2, this.fireItem3];
  }

  private updateUI(): void {
    const { PetSoulModel: model, Config } = GameModules;
    const soul = soulNow();
    const row = soul && soulRow(Config, soul.id);
    if (!soul || !row) return;
    this.qualityImg.source = ResDataPath.GetQualityIconBg(row.quality);
    this.nameItem.init(row.name, row.races, soul.star);
    this.nameItem.nameLab.textColor = 0xffffff;
    const isTop = soul.star >= model.getPetSoulMaxStar(soul.id);
    this.buttonGroup.visible = this.rateLab.visible = !isTop;
    this.maxStarImg.visible = isTop;
    const percent = isTop ? 0 : chanceOf(this.items);
    this.rateLab.text = say('成功率 {0}', written(percent));
    // The steps are in hundredths of a percent and must ascend. With steps of 1000, 2000 and 3000,
    // a chance of 25% is 2500, the first step beyond it has index 2, and two flames burn. If no
    // step lies beyond, all count as lit.
    const steps = Config.PetSoulBaseConfig?.upgradeLightRule ?? [];
    const beyond = steps.findIndex((step) => step > percent * 100 + 1e-6);
    const lit = beyond < 0 ? steps.length : beyond;
    // Flames 0 and 1 get type 1, flames 2 and 3 type 2, which sets their scale.
    for (const [i, fire] of this.fires.entries()) fire.init(Math.floor(i / 2) + 1, i < lit);
    this.groundFire.visible = lit >= PetSoulConst.StarUpFireItemCount;
    this.list.updateData(model.getStarUpSelectDataList(soul.id, this.items));
  }

  private starUp(): void {
    const before = soulNow();
    if (!before || this.isBusy) return;
    const isSent = GameModules.PetSoulModel.cs_pet_soul_star_up(
      before.id,
      this.items,
      async ({ result, rewardInfo }) => {
        const isWon = result === 0;
        // If the page was left while the request was under way, there is no animation to wait for.
        if (this.m_IsOpen) await this.playResult(isWon);
        this.resultSp.visible = this.isBusy = false;
        if (isWon) whenFree(() => openWindow(PetSoulInfoStarUpResultPanel, before));
        if (rewardInfo) GetRewardView.Open(rewardInfo);
      },
      () => {
        this.isBusy = false;
      },
    );
    // If nothing was sent, the page stays usable at once. Otherwise the reply or the second
    // callback unlocks it.
    this.isBusy = isSent;
  }

  /** A tap skips the animation, and so does leaving the page. */
  private async playResult(isWon: boolean): Promise<void> {
    GameModules.SoundManager?.PlayEffect(isWon ? 'petSoul_star_success_mp3' : 'petSoul_star_fail_mp3');
    this.resultSp.res = isWon ? 'sp_ui_shengji_big' : 'sp_ui_shouhun_shibai';
    // Whichever ends first lets the attempt go on. Calling `skip` later does nothing, because a
    // promise settles only once.
    await Promise.race([playOnce(this.resultSp), new Promise<void>((skip) => (this.skip = skip))]);
  }

  protected override OnClose(): void {
    this.skip?.();
  }

  GetGuideTarget(): Record<number, DisplayObject> {
    return { 1: this.slotGroup, 2: this.starUpBtn };
  }
}

type Chosen = (items: Materials) => void;

export interface PetSoulInfoStarUpSelectPanel extends PetSoulInfoStarUpSelectPanelSkin {}
/** Manual selection of the materials. Applied however the window is closed. */
export class PetSoulInfoStarUpSelectPanel extends BaseEuiView {
  private items: Materials = {};
  private selectId = 0;
  private done: Chosen | undefined;

  protected override initUI(): void {
    const { PetSoulModel: model } = GameModules;
    this.popAniTarget = this.commonWin;
    this._AddItemClick(this.materialList, ({ item }: ItemTapEvent) => this.takeOut((item as Slot).id));
    this._AddItemClick(this.selectList, ({ item }: ItemTapEvent) => {
      this.selectId = (item as Slot).id;
      this.refresh();
    });
    this._AddClick(this.oneKeyBtn, () => {
      this.items = model.getOneKeyStarUpSelectItems(model.petSoulId);
      if (!Object.keys(this.items).length) tip(Text.Nothing);
      this.refresh();
    });
    this._AddClick(this.addBtn, this.add);
  }

  protected override OnOpen(items: Materials = {}, done?: Chosen): void {
    this.commonWin.Title = text(Text.Choose);
    this.tipLab.textFlow = parseMarkup(text(Text.Same));
    // A copy, so the page keeps its selection unchanged until `done` is called.
    this.items = { ...items };
    this.done = done;
    this.selectId = this.rows[0]?.id ?? 0;
    this.refresh();
  }

  protected override playerChanged(): void {
    this.showItems();
    // Only the limit is adjusted here; `refresh` would also set the entered number back to 1.
    this.numInput.maxNum = Math.max(1, this.stillLeft(this.selectId));
  }

  protected override OnClose(): void {
    this.done?.(this.items);
    // Cleared after the call, so one opening hands over its result once.
    this.done = undefined;
  }

  private get rows() {
    return records(GameModules.Config.PetSoulUpgradeMaterialConfig)
      .map((row) => row!)
      .sort((a, b) => a.sort - b.sort);
  }

  private stillLeft(id: number): number {
    // Owned minus already selected: 10 owned and 4 selected leave 6.
    return GameModules.ItemModel.GetItemCount(id) - (this.items[id] ?? 0);
  }

  private refresh(): void {
    this.showItems();
    // The limit stays at 1 even if nothing is left; `add` then checks for the shortage itself.
    this.numInput.data = { initNum: 1, minNum: 1, maxNum: Math.max(1, this.stillLeft(this.selectId)) };
  }

  private showItems(): void {
    const { PetSoulModel: model, Config } = GameModules;
    const id = model.petSoulId;
    const race = soulRow(Config, id)?.races;
    this.rateLab.text = written(chanceOf(this.items));
    this.materialList.updateData(model.getStarUpSelectDataList(id, this.items));
    this.selectList.updateData(
      this.rows.map((row) => ({
        id: row.id,
        count: this.stillLeft(row.id),
        isSameEle: row.element === race,
        isSelected: row.id === this.selectId,
      })),
    );
  }

  private takeOut(id: number): void {
    // Empty slots have id 0 and hold nothing to take out.
    if (!id) return;
    askInTurn([{ key: 'PetSoulRemoveStarUpItem', text: text(Text.TakeOut) }], () => {
      // Removes the whole amount of this material, and builds a new object instead of changing the
      // old one.
      const { [id]: _out, ...rest } = this.items;
      this.items = rest;
      // The answer may come after the window has left the stage, when there is nothing to redraw.
      if (this.stage) this.refresh();
    });
  }

  private add(): void {
    const { Config, ItemModel } = GameModules;
    const soul = soulNow();
    const row = Config.PetSoulUpgradeMaterialConfig?.[this.selectId];
    if (!soul || !row) return;
    const missing =
      (starRowOf(Config, soul)?.require ?? 0) - GameModules.PetSoulModel.getStartUpItemsScore(soul.id, this.items);
    if (missing <= 0) {
      tip(Text.Enough);
      return;
    }
    const own = this.items[row.id] ?? 0;
    // Takes no more than needed. With 70 points missing and 30 per piece, 3 are enough (70 / 30
    // rounded up), so an entry of 5 adds 3.
    const count = Math.min(this.numInput.nowNum, Math.ceil(missing / materialScore(Config, soul.id, row)));
    // Selected pieces are not yet spent, so the owned number has to cover them as well as the new
    // ones.
    if (!ItemModel.checkItemEnough(row.id, count + own, true)) return;
    const isFull = Object.keys(this.items).length >= (Config.PetSoulBaseConfig?.maxUpgradeSlotCount ?? 0);
    // A full selection refuses only a new kind of material; a kind already in it can still grow.
    // Without a configured number of slots, no new kind fits.
    if (!own && isFull) return;
    this.items = { ...this.items, [row.id]: own + count };
    this.refresh();
  }

  GetGuideTarget(): Record<number, DisplayObject | undefined> {
    return { 1: this.oneKeyBtn, 2: this.commonWin.closeBtn };
  }
}
