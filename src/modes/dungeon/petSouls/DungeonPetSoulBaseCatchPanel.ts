/*
 * Plays out a gourd throw in a catching window, from the tap on the button to the animated result.
 * A tap sets `isThrown` and hands the request to the subclass through `throwGourd`;
 * `playCatchAnim` ends that wait and lines up the steps swallow, gauge, result and perhaps flight
 * in one `AsyncQueue`. A step must call its `next`, or the queue stands still. `outcome` holds
 * what has to follow the animation, so that leaving early can still run it. Closing drops the
 * queue, and late callbacks compare the queue they remember with `animQueue` to notice this.
 */
import { type BattleEntityData, EntityType } from '../../../battle/entity/BattleEntityData';
import { GetEntityData } from '../../../battle/entity/figures';
import { MapEntity } from '../../../battle/entity/MapEntity';
import { MapEntityStatus } from '../../../battle/entity/MapEntityStatus';
import type { Raid } from '../../../battle/raid/Raid';
import { dispatch, MessageCenter } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { chain, scale } from '../../../core/effects/chain';
import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { text, tip } from '../../../core/text/words';
import { TimerManager } from '../../../core/timers/TimerManager';
import { AsyncQueue } from '../../../core/util/AsyncQueue';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { type DisplayObject, Ease, type Group, Tween } from '../../../engine';
import type { PetSoulRow } from '../../../growth/petSouls/rules';
import { glow, playOnce, type SkeletonAnimation, SpineHelper } from '../../../ui/spine';
import { QualityUtil } from '../../../ui/values/QualityUtil';
import { openWindow } from '../../../ui/windows';
import type { GourdCard } from './DungeonPetSoulCatchItem';
import { DungeonConst } from './gourds';
import { SoulState } from './rules';

const BUSY = 30037033; // 正在收服，请稍候
const [WHIRL, LIGHT] = ['sp_ui_shouhun_xs', 'sp_ui_shouhun_djglow'];
/** Position of the gourd's opening relative to the soul. */
const GOURD = { x: -228, y: -241 };
/**
 * The soul's resting place in its group. `swallow` moves it to `GOURD` and puts it back here once
 * it is hidden, so `burst` only has to scale it up again.
 */
const HOME = { x: 0, y: 0 };
const SOUL_SIZE = 2.4;
const GOURDS_PAGE = 2;
/** The pack that is offered when the player has few gourds. */
const PACK = 19;
const [SOULS, FULL, CARD_FRAMES] = [19, 100, 2];
const [AFRAID, RUNS, FAR] = [20, 101, 500];

/**
 * Merges with the class below, so the parts of the skin named in the constructor can be used as
 * typed members.
 */
export interface DungeonPetSoulBaseCatchPanel extends DungeonPetSouBaseCatchPanelSkin {}
/** Base of windows for catching a soul with gourds. */
export abstract class DungeonPetSoulBaseCatchPanel extends BaseEuiView {
  static override IS_FULL = true;

  /** Items whose changes affect the button for crafting the selected gourd. */
  private idListenList: number[] = [];
  /** Whether the player skips the animation. Static, since each soul opens a new window. */
  private static isJump = false;
  /** A throw is waiting for the server's reply. */
  protected isThrown = false;
  /**
   * Created by the first throw and reused by later ones. It becomes undefined on closing, which is
   * how `burst` and `fed` recognise that they must not go on.
   */
  private animQueue: AsyncQueue | undefined;
  /** Continuation after the current animation. */
  private outcome: (() => void) | undefined;
  /**
   * Replaced for each throw. Stays null if no figure could be created, so calls on it are optional
   * and no queue step may wait for it alone.
   */
  private gourdSpine: SkeletonAnimation | null = null;
  private gourdLightSpine: SkeletonAnimation | null = null;
  private resultWorldTipSpine: SkeletonAnimation | null = null;
  protected rightMapentity: MapEntity | undefined;

  constructor() {
    super();
    this.skinName = 'DungeonPetSouBaseCatchPanelSkin';
  }

  // ---- to override

  /** Requests a throw from the server. If it is refused, `isThrown` is reset. */
  protected abstract throwGourd(item: number, jump: boolean): void;

  // ---- window

  protected override initUI(): void {
    for (const part of [this.scuessAnimSpine, this.failAnimApine, this.barAnimGr, this.barSpine]) part.visible = false;
    for (const flame of this.fireGr.children) flame.visible = false;
    this.catchBar.setData(0, FULL);
    this.list.requireSelection = true;
    this.jumpCheckBox.selected = DungeonPetSoulBaseCatchPanel.isJump;
    this._AddChange(this.jumpCheckBox, () => {
      DungeonPetSoulBaseCatchPanel.isJump = this.jumpCheckBox.selected;
    });
    // The button depends on the selected card, so its update is put off with `doNext` instead of
    // running inside the tap handler.
    this._AddItemClick(this.list, () => TimerManager.ins().doNext(this.updateComposeButton, this));
    this._AddClick(this.useBtn, () => this.tryToCatch());
    this._AddClick(this.closeBtn, () => this.goAway());
    this._AddClick(this.groupCompose, () => openWindow('DungeonPetSoulComposeMainView', GOURDS_PAGE));
  }

  protected override initRuleIcons(): void {
    this.addIconRule(this.limitPackageBtn, registry.get('PetSoulLimitPackageIconRule')! as never);
  }

  /**
   * Stops what could still run after closing. Clearing `animQueue` makes pending callbacks of
   * `burst` and `fed` give up, and `outcome` is dropped without being run. The tweens of the soul
   * are removed while `rightMapentity` still refers to it, before it is disposed of.
   */
  protected override OnClose(): void {
    this.animQueue?.clear();
    this.animQueue = this.outcome = undefined;
    for (const part of [this.rightRoleGr, this.barAnimGr, ...this.fireGr.children, this.rightMapentity])
      if (part) Tween.removeTweens(part);
    this.catchBar.stopAnimation();
    this.gourdSpine = this.gourdLightSpine = null;
    this.rightMapentity?.Dispose();
    this.rightMapentity = undefined;
  }

  protected get isShowing(): boolean {
    return !!this.animQueue?.isProcessing;
  }

  /** Skips the animation and shows the result. */
  protected goAway(): void {
    // The continuation is read first because the field is reset before the call, which keeps it
    // from running twice. It has to run before `CloseSelf`, since `OnClose` discards it. Without
    // an animation in progress there is no outcome, and the window just closes.
    const { outcome } = this;
    this.animQueue?.clear();
    this.outcome = undefined;
    outcome?.();
    this.CloseSelf();
  }

  /** Returns whether a throw is in progress, and asks the player to wait. */
  protected isBusy(): boolean {
    // Covers both stages of a throw: `isThrown` while the reply is awaited, and the queue while
    // the result is shown. `playCatchAnim` passes from one to the other within a single call, so
    // no tap can slip in between.
    const isOut = this.isShowing || this.isThrown;
    if (isOut) tip(BUSY);
    return isOut;
  }

  private tryToCatch(): void {
    const { itemId } = this.card;
    if (this.isBusy()) return;
    if (GameModules.ItemModel.checkItemEnough(itemId, 1, true, 1, PACK, itemId)) {
      // Set before the request, so that a refusal reported within `throwGourd` itself can still
      // reset it. Set afterwards, the flag would stay on and block further throws.
      this.isThrown = true;
      this.throwGourd(itemId, this.jumpCheckBox.selected);
    }
  }

  // ---- gourds

  protected get card(): GourdCard {
    return this.list.selectedItem;
  }

  /**
   * Builds a card for each gourd that can be used on a soul of this quality. Rows without a
   * matching look are left out. The look's `scale` is removed here because it sizes the gauge in
   * `updateGourdSpine`, not the card.
   */
  getListData(quality: number, playShowAnim = false): GourdCard[] {
    return Object.values(GameModules.Config.PetSoulCatchRateConfig?.[quality] ?? {}).flatMap((row, i) => {
      const look = DungeonConst.PetSoul_local_config[row?.catchQuality ?? 0];
      if (!row || !look) return [];
      const { nameColor: nameStrokeColor, scale: _size, ...shown } = look;
      // Cards appear one after another, two frames apart at 30 frames per second: the third card
      // (i = 2) waits 2 * 2 * 1000 / 30, about 133 ms. Rows left out above still count in `i`.
      const animWaitTime = (CARD_FRAMES * i * 1000) / 30;
      return {
        ...shown,
        quality: row.catchQuality,
        nameStrokeColor,
        rate: row.showRate ?? 0,
        animWaitTime,
        isPlayShowAnim: playShowAnim,
      };
    });
  }

  /** Shows the gourds and keeps the selected one. */
  protected showCards(quality: number, isFirst: boolean): void {
    // Read before `updateData` replaces the cards. The selection is kept by position, not by item,
    // and a missing selection (-1) becomes the first card.
    const chosen = Math.max(0, this.list.selectedIndex);
    this.list.updateData(this.getListData(quality, isFirst));
    this.list.selectedIndex = chosen;
    if (isFirst) this.openShowCardAnim();
    this.updateComposeButton();
  }

  /** The buttons appear after the cards. */
  private openShowCardAnim(): void {
    chain(this.useBtn, [[0, { alpha: 0 }], [16], [6, { alpha: 1 }]]);
  }

  /** Highlights the button if the selected gourd is missing but can be crafted. */
  updateComposeButton(): void {
    // Looks up the shop entries on the gourds' page that yield the selected item, then listens for
    // changes of their ingredients and products. An ingredient decides whether crafting is
    // possible, a product whether the gourd is still missing. Since the method is its own
    // listener, the button follows purchases and throws without further calls.
    const { PetSoulItemSynthesisTypeConfig, ShopConfig } = GameModules.Config;
    const { ItemModel } = GameModules;
    const { itemId } = this.card ?? {};
    const recipes = (PetSoulItemSynthesisTypeConfig?.[GOURDS_PAGE]?.goodsId ?? [])
      .flatMap((id) => ShopConfig?.[id] ?? [])
      .filter(({ rewards }) => rewards.some(({ id }) => id === itemId));
    // The recipes change with the selected gourd, so the listeners of the previous selection go
    // first. `idListenList` must therefore hold exactly the ids that were observed last.
    for (const id of this.idListenList)
      MessageCenter.ins().removeListener(`${MessageDef.ITEM_CHANGE}${id}`, this.updateComposeButton, this);
    this.idListenList = recipes.flatMap(({ cost, rewards }) => [...cost, ...rewards].map(({ id }) => id));
    for (const id of this.idListenList) this.observe(`${MessageDef.ITEM_CHANGE}${id}`, this.updateComposeButton);
    const isMissing = !ItemModel.checkItemEnough(itemId, 1, false);
    this.composeEffect.visible = isMissing && recipes.some((recipe) => ItemModel.CheckItemCanCompose(recipe));
  }

  // ---- figures

  protected initLeftModelSpine(): void {
    const { FashionModel } = GameModules;
    // The callback is set before the data, so it is already in place if the figure finishes
    // loading at once.
    this.leftRole.setLoadCallBack(() => this.leftRole.setAnimtion(0, 'm_stand_1', true));
    this.leftRole.setData(FashionModel.CreteShowDataByInfo(FashionModel.GetShowServerData()));
  }

  protected initRightModel(petSoulId: number): void {
    // The figure is created once per opening. Later calls return here, even with a different id,
    // until `OnClose` has cleared the field.
    if (this.rightMapentity) return;
    const entity = new MapEntity();
    const found = GetEntityData({ handler: String(petSoulId), type: EntityType.PetSoul, id: petSoulId });
    const data: BattleEntityData = { ...found, side: 1, scale: SOUL_SIZE };
    entity.Init(GameModules.RaidMgr.mMapRaid as Raid, data);
    entity.showName(false);
    // A point 10 to the left of the soul makes it face that way; `flee` turns it round with a
    // point 10 to the right.
    entity.LookPos(entity.x - 10);
    entity.setLoadEndFun(() => entity.ChangeStatus(MapEntityStatus.Stun));
    this.rightRoleGr.addChild(entity);
    this.rightMapentity = entity;
  }

  protected updatePetSoulIcon({ name, races, quality }: PetSoulRow): void {
    this.nameLab.text = text(name);
    QualityUtil.setLabelQualityStyle(this.nameLab, quality);
    this.elementImg.source = ResDataPath.GetElementIcon(races);
    this.qualityItem.source = ResDataPath.GetQualityIconBg(quality);
  }

  protected updateBar(value: number, max: number): void {
    // A maximum of 0 becomes 1, so the bar has a usable range and stays empty. Values above the
    // maximum are cut: 120 of 100 is shown as 100/100, with the label for full loyalty.
    this.bar.maximum = max || 1;
    this.bar.value = Math.min(value, max);
    this.bar.labelFunction = (shown, most) => `${Math.round(shown)}/${most}`;
    this.loyalLab.visible = max > 0 && value >= max;
  }

  // ---- throw animation

  private updateGourdSpine(): void {
    // Prepares hidden figures for the selected gourd; `showGourd` reveals them later. Must run
    // before the queue starts, because its steps read `gourdSpine`.
    const { res, lightAnim, quality } = this.card;
    const put = (group: Group, file: string): SkeletonAnimation | null => {
      group.removeChildren();
      const figure = SpineHelper.createAsyncSpine(file);
      if (!figure) return null;
      figure.visible = false;
      group.addChild(figure);
      return figure;
    };
    this.gourdSpine = put(this.gourdSpineGr, res);
    this.gourdLightSpine = put(this.gourdLightSpineGr, LIGHT);
    this.gourdLightSpine?.setAnimation(0, lightAnim, true);
    const size = DungeonConst.PetSoul_local_config[quality]?.scale ?? 1;
    // The shift cancels the scaling, so that the point (100, 100) of the gauge stays on the origin
    // of its parent: at a size of 0.5 it lies at 50, and the gauge is moved by -50.
    Object.assign(this.catchBar, { scaleX: size, scaleY: size, x: -FULL * size, y: -FULL * size });
  }

  private showGourd(isShown: boolean): void {
    this.gourdSpineGr.visible = true;
    for (const figure of [this.gourdSpine, this.gourdLightSpine]) if (figure) figure.visible = isShown;
  }

  /** Plays an effect and removes it at its end. */
  private playIn(group: Group, file: string): SkeletonAnimation | null {
    const effect = SpineHelper.createAsyncSpine(file);
    if (!effect) return null;
    group.addChild(effect);
    void playOnce(effect).then(() => effect.removeFromParent());
    return effect;
  }

  private sound(name: string): void {
    GameModules.SoundManager?.PlayEffect(name);
  }

  /** Plays a throw from opening the gourd to the result. `done` runs at the end. */
  protected playCatchAnim(
    state: number,
    entity: MapEntity | undefined,
    onRefresh: () => void,
    count: number,
    jump: boolean,
    done: () => void,
  ): void {
    // Lines up the steps first and starts the queue last. Normally these are swallow, gauge and
    // result; with `jump`, the first two are replaced by setting the gauge to its final value. A
    // soul that flees gets one more step.
    const isCaught = state === SoulState.Caught;
    this.animQueue ??= new AsyncQueue();
    const queue = this.animQueue;
    const step = (run: (next: () => void) => void): void => void queue.push((next) => run(() => next()));
    this.outcome = done;
    this.isThrown = false;
    this.updateGourdSpine();
    if (jump)
      step((next) => {
        this.list.touchChildren = false;
        // `keep` and `burst` also run after a skipped animation, and `burst` reads the lit flames
        // from the gauge. It therefore needs the final value here, such as 50 after a failed throw
        // with two flames.
        this.catchBar.setData(this.catchBar.getValueByCount(count, isCaught), FULL);
        next();
      });
    else {
      step((next) => this.swallow(next));
      step((next) => this.catchBar.playCatchAnimation2(isCaught, this.gourdSpine, count, next));
    }
    step((next) => {
      this.sayHow(state);
      if (isCaught) this.keep(next);
      else this.burst(onRefresh, next);
    });
    // Queued after the result, because the soul has to be out of the gourd again before it can
    // run.
    if (state === SoulState.Fled) step((next) => this.flee(entity, next));
    // Runs after the last step. `outcome` is cleared before `done`, so a later `goAway` does not
    // repeat it. The list, locked by the first step, can be used again from here.
    queue.setComplete(() => {
      this.catchBar.setData(0, FULL);
      this.list.touchChildren = true;
      this.outcome = undefined;
      done();
    });
    queue.play();
  }

  /** The soul is drawn into the gourd, and the gauge appears on it. */
  private swallow(next: () => void): void {
    // Runs two chains side by side: the soul shrinks into the gourd while the gauge waits for its
    // turn. The second one alone calls `next`. Visibility is set anew because the previous throw
    // may have left the soul or the gauge hidden.
    const { rightRoleGr: soul } = this;
    this.barAnimGr.visible = false;
    this.gourdLightSpineGr.visible = soul.visible = true;
    this.showGourd(true);
    this.list.touchChildren = false;
    this.gourdSpine?.setAnimation(0, 'a_1', false);
    // The effect removes itself at its end. If one from the previous throw is still there, no
    // second one is laid over it.
    if (!this.xishouguangSpineGr.children.length) this.playIn(this.xishouguangSpineGr, WHIRL);
    this.sound('petSoul_in_gourd_mp3');
    // Once shrunk, the soul is hidden and put back at its place in full size, ready for `burst`.
    chain(soul, [[19], [15, { ...GOURD, ...scale(0) }, Ease.cubicInOut]]).set({ ...HOME, ...scale(1), visible: false });
    // After its wait, the gauge pops up in 100 + 100 + 133 ms, slightly too large in between, and
    // rests for another 133 ms before the next step.
    chain(this.barAnimGr, [[50]])
      .set({ visible: true, alpha: 1, ...scale(0) })
      .to(scale(1), 100)
      .to(scale(1.1), 100)
      .to(scale(1), 133)
      .wait(133)
      .call(next);
  }

  /** Shows the result in large letters. */
  private sayHow(state: number): void {
    const banner = registry.get('PetSoulModel')?.Const.PetSoulCatchStateToResultWorldTipType[state];
    // The previous banner may still be playing when the next result arrives, so it is taken away
    // first. A state without a banner shows none.
    this.resultWorldTipSpine?.removeFromParent();
    this.resultWorldTipSpine = banner ? this.playIn(this.resultWorldTipSpineGr, banner) : null;
    dispatch(MessageDef.ATTR_CHANGE, SOULS);
  }

  /** Animation: the soul stays in the gourd. */
  private keep(next: () => void): void {
    // Needed after a skipped animation, where `swallow` has not hidden the soul. The queue goes on
    // after the pulse of the gauge and does not wait for the success effect or the gourd's own
    // animation.
    this.rightRoleGr.visible = false;
    chain(this.barAnimGr, [
      [1, scale(1.1)],
      [2, scale(1.2)],
      [2, scale(0.9)],
      [3, scale(1)],
    ]).call(next);
    void playOnce(this.scuessAnimSpine);
    this.sound('petSoul_catch_success_mp3');
    void this.gourdSpine
      ?.setAnimation(0, 'a_4', false)
      .waitPlayEnd()
      .then(() => this.showGourd(false));
  }

  /** Animation: the soul breaks free. Each lit flame on the gauge increases its loyalty. */
  private burst(onRefresh: () => void, next: () => void): void {
    // Plays the failure effect, lets the soul grow back and fades the gauge out, then sends the
    // lit flames to the loyalty bar. The queue is remembered here for the check after the effect.
    const { rightRoleGr: soul, animQueue } = this;
    this.sound('petSoul_catch_fail_mp3');
    void this.gourdSpine
      ?.setAnimation(0, 'a_3', false)
      .waitPlayEnd()
      .then(() => this.showGourd(false));
    void playOnce(this.failAnimApine).then(() => {
      // The window may have been closed meanwhile.
      if (!animQueue || this.animQueue !== animQueue) return;
      chain(soul, [[10]])
        .set({ visible: true, ...scale(0) })
        .to(scale(1), 500, Ease.cubicInOut);
      chain(this.barAnimGr, [[5, { alpha: 0 }]]).call(() => {
        // Must be read before `setData(0, FULL)` below, which puts the flames out.
        const lit = this.fireGr.children.map((_, i) => this.catchBar.isLit(i));
        // Flames light up in order, so the first one is lit if any is. It alone carries the
        // continuation: with two lit flames both fly, but `fed` runs once.
        for (const [i, isLit] of lit.entries()) this.feed(i, isLit, i ? undefined : () => this.fed(onRefresh, next));
        Object.assign(this.barAnimGr, { alpha: 1, visible: false });
        this.catchBar.setData(0, FULL);
        // Without a lit flame nothing arrives at the bar, so the queue is continued here and
        // `onRefresh` is not called.
        if (!lit[0]) next();
      });
    });
  }

  /** A flame flies to the loyalty bar. */
  private feed(index: number, isLit: boolean, arrived?: () => void): void {
    // An unlit flame is hidden and never calls `arrived`, so the caller has to continue by itself
    // in that case.
    const flame = this.fireGr.children[index];
    flame.visible = isLit;
    if (!isLit) return;
    // Flame, gauge and bar lie in different groups, so positions are converted to the stage and
    // from there into the group of the flying flames.
    const to = (part: DisplayObject, x = 0, y = 0) => {
      const { x: stageX, y: stageY } = part.localToGlobal(x, y);
      const place = this.fireGr.globalToLocal(stageX, stageY);
      return { x: place.x, y: place.y };
    };
    Tween.get(flame, { override: true })
      .set(to(this.catchBar.fireGr.children[index]))
      .to(to(this.bar, this.bar.width / 2, this.bar.height / 2), 1000, Ease.cubicInOut)
      .set({ visible: false })
      .call(() => arrived?.());
  }

  private fed(onRefresh: () => void, next: () => void): void {
    // Refreshes the loyalty only after the bar has glowed, and does nothing if the window was
    // closed during the glow.
    const { animQueue } = this;
    void glow(this.barSpine).then(() => {
      if (!animQueue || this.animQueue !== animQueue) return;
      onRefresh();
      next();
    });
  }

  /** Animation: the soul runs away. */
  private flee(entity: MapEntity | undefined, next: () => void): void {
    // Without a figure there is nothing to animate, but the queue still has to go on.
    if (!entity) {
      next();
      return;
    }
    entity.ShowEmoji(AFRAID);
    // Ends the stun that `initRightModel` gave the soul.
    entity.ChangeStatus(MapEntityStatus.None);
    // The soul hesitates for a second, turns round and runs to x = 500 in half a second. At the
    // end it is hidden and set back to x = 0.
    Tween.get(entity, { override: true })
      .wait(1000)
      .call(() => {
        entity.UpdateAction(RUNS, true);
        entity.LookPos(entity.x + 10);
      })
      .to({ x: FAR }, 500)
      .call(next)
      .set({ x: 0, visible: false });
  }
}
