/*
 * Connects the touches of the player, the model and the animations of the mine. A touch picks a
 * tool and a cell, `dig` turns them into a request, and the result arrives in `onDug`, which puts
 * its animations into the queue that `tick` advances in each frame. The global mask keeps touches
 * away from the shaft while the window opens, while a result is played and during automatic
 * digging, when a tap on it ends the automation. Results count only while this panel is bound to
 * the model, from `enter` to `OnClose`.
 */
import { dispatch } from '../../../core/bus/MessageCenter';
import { System } from '../../../core/ids';
import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import { treeWith } from '../../../core/red/trees';
import { text, tip } from '../../../core/text/words';
import { holdScreen } from '../../../core/view/holdScreen';
import { Ease, frame, type TouchEvent, Tween } from '../../../engine';
import { AppInfo } from '../../../launcher/app/AppInfo';
import { platform } from '../../../launcher/host/platform';
import { settings } from '../../../launcher/settings';
import type { GuideTarget } from '../../../shop/guide/GuideViewTable';
import { Card } from '../../../shop/shop/rows';
import { askInTurn } from '../../../ui/popups/warn/questions';
import { playOnce } from '../../../ui/spine';
import { openWindow } from '../../../ui/windows';
import { wayOut } from '../automation';
import { MineModel, type MineScreen } from '../MineModel';
import { MineAStar, Way } from '../paths';
import { BOMB, type Cell, ENERGY, KEY, type MineBlock, NEAR_TOP, ORE, ROCKET, WALK } from '../rules';
import { actionsOf, CLIMB, type Dug, type Stage } from './digShow';
import {
  type MineAction,
  MineActionManager,
  MineFunctionAction,
  MineGlideAction,
  MineSequenceAction,
} from './MineActionManager';
import { MineMainActionItem } from './MineMainActionItem';
import type { MineMainBaseBlock } from './MineMainBaseBlock';
import { MinePlayer } from './MinePlayer';
import { ShaftView } from './ShaftView';

const TITLE = 30035213; // {0} 第{1}层
const METERS_LEFT = 30035201; // 距出口 {0} 米
const NO_WAY = 30035200; // 那里过不去
const NO_EXIT = 30035215; // 还没有通往出口的路
const EVENTS_OPEN = 30035216; // 还有奇遇没有处理，离开后它们会消失。要现在离开吗？
const CANCELLED = 30035300; // 已取消使用
const BOX_FULL = 30035229; // 宝箱已满
const BOX_COUNT = 30035223; // {0}/{1}

const { Base_Block_Size: CELL, Mine_Dig_Item_List: TOOLS } = MineModel;
const SOUNDS = 204;
/**
 * A position in `TOOLS`, not an item id. It has to match the place of the energy item there, since
 * only that tool shows the automatic button.
 */
const ENERGY_TOOL = 1;
const [HELP, PICTURES] = [10, 11];
/** Delay in ms between two automatic digs. */
const NEXT_DIG = 800;
/** Distance in px to the item bar at which a drag is cancelled. */
const BAR_EDGE = 40;
const FEED = 2;
/** Distance in px from the player to the lower edge of the guide's hint, which leaves the stones visible. */
const HINT = 194;

export interface MineMainPanel extends MineMainPanelSkin {}
/** The mine window. Sends taps and drags as digs, and plays the results as a queue of animations. */
export class MineMainPanel extends ShaftView implements MineScreen, Stage {
  static override IS_FULL = true;
  static override VIEW_POP_ANIMATION_SHOW = false;
  static readonly redPointEventList = [
    `ITEM_UPDATE${ENERGY}`,
    'Mine_Dig_Event_Update',
    'Mine_Info_Update',
    'Mine_AutoDig_Tip_State_Update',
  ];

  private readonly _itemList: MineMainActionItem[] = [];
  /**
   * The manager is a single shared instance, so actions left in it would outlive the window.
   * `OnClose` clears it.
   */
  private readonly queue = MineActionManager.ins();
  private _itemSelectIdx = -1;
  /**
   * The cell under the finger, kept from one touch event to the next and cleared when the touch
   * ends.
   */
  private _selectBlock: MineMainBaseBlock | null = null;
  private _isTouchMoved = false;
  private privilegeBoxAniShow = false;

  static override openCheck(showTip: unknown = true): boolean {
    return GameModules.UnlockSystem.isSystemUnlockTip(System.Mine, showTip);
  }

  static checkShowRedPoint(): boolean {
    const { MineModel: mine, ItemModel: items, UnlockSystem: systems } = GameModules;
    if (!systems.isSystemUnlock(System.Mine)) return false;
    const most = mine.getMaxEnergy();
    // `most` has to be above 0, because a maximum of 0 would make the comparison true even without
    // any energy.
    return mine.isAutoFinish || MineMainPanel.canDeal() || (most > 0 && items.GetItemCount(ENERGY) >= most);
  }

  /** Whether the player has enough energy for something that he has found. */
  static canDeal(): boolean {
    const { MineModel: mine, ItemModel: items, Config } = GameModules;
    return mine.checkEnableEvents().some(({ id, useTime }) => {
      // Prices are listed by use: an event used twice is checked against entry 2. Without an entry
      // for the next use, it does not count.
      const price = Config.MineEventConfig?.[id]?.energyUse?.[useTime];
      return !!price && items.GetItemCount(price.id) >= price.count;
    });
  }

  protected override initRedTarget(): void {
    this.bindRedNode(treeWith('MineEvents'), 'MineEvents', this.eventBtnGr);
  }

  // ---- opening and closing

  /** Removes the picture of the screen below the closing clouds. */
  private uncover = (): void => {};

  protected override initUI(): void {
    this.player = new MinePlayer();
    this.playerGr.addChild(this.player);
    for (const [i, id] of TOOLS.entries()) {
      const item = new MineMainActionItem();
      this.itemGr.addChild(item);
      item.setData(id);
      item.SetTouchEvent(
        (event) => {
          this.changeSelectIdx(i);
          // No cell is picked yet, as the finger is still on the bar. Dragging on into the shaft
          // picks one in `onTouchMove`.
          this.onTouchBegin(event, false);
        },
        (event) => this.onTouchMove(event),
        (event) => this.onTouchEnd(event),
        5,
        1,
      );
      this._itemList.push(item);
    }
    this.touchGr.SetTouchEvent(
      (event) => this.onTouchBegin(event, true),
      (event) => this.onTouchMove(event),
      (event) => this.onTouchEnd(event),
      5,
      1,
    );
    const help = (id: number) => () => GameModules.UserTips.showHelpContent(id);
    this._AddClick(this.returnBtn, () => {
      if (!this.model.autoDelayCnt) this.CloseSelf();
    });
    this._AddClick(this.eventBtnGr, () => {
      if (this.model.checkEnableEvents().length) openWindow('MineEventMainPanel');
    });
    this._AddClick(this.privilegeBtn, () => openWindow('SuperGiftMainView', registry.get('MineCard')));
    this._AddClick(this.shopBtn, () => openWindow('MineShopPanel'));
    this._AddClick(this.artifactBtn, () => openWindow('ArtifactMainWin'));
    this._AddClick(this.helpBtn, help(HELP));
    this._AddClick(this.imgHelpBtn, help(PICTURES));
    this._AddClick(this.privilegeReceiveGr, this.claimBox);
    this._AddClick(this.globalMask, () => this.stopAutomation());
    this._AddClick(this.passRewardGr, this.leave);
  }

  protected override OnOpen(): void {
    GameModules.SoundManager?.playWindowBgm(this, 'bgm_mine_mp3');
    GameModules.SoundManager?.LoadEffectAsyncWithSceneId(SOUNDS);
    this.initEvent();
    frame.start(this.tick, this);
    this.setGlobalMaskState(true);
    // The clouds close over the screen as it was.
    this.uncover = holdScreen(this, this.getChildIndex(this.cloudSp));
    // Also removes the picture if the window closes before the clouds part, when `intro` no longer
    // gets to it.
    this.onceClosed(this.uncover);
    // Without a level, entering waits for the reply. The window may have been closed by then,
    // hence the check of `isShow`; a failed request closes it.
    if (this.model.hasLevel()) this.enter();
    else
      this.model.sendStartLevel(
        () => this.isShow() && this.enter(),
        () => this.CloseSelf(),
      );
  }

  initEvent(): void {
    this.observe('Mine_Dig_Block_Update', this.onDug);
    this.observe('Mine_Dig_Event_Update', () => {
      this.refreshEvents();
      this.refreshPrivilegeState();
    });
    this.observe('Mine_Level_Finish_Update', () => {
      this.initMap();
      this.showTitle();
    });
    this.observe('Recharge_Info_Update', this.showEnergy);
    for (const event of ['Shop_Buy_Item', 'PLAYER_DAY_UPDATE']) this.observe(event, this.refreshEvents);
    this.observe(`ITEM_UPDATE${ENERGY}`, this.showRestoring);
    for (const id of TOOLS) this.observe(`ITEM_UPDATE${id}`, () => this._itemList[TOOLS.indexOf(id)].refresh());
    this.observe('Mine_Claim_Box_Reward_Update', this.refreshPrivilegeState);
    // The end of automatic digging does not simply lift the mask, because a dig may still be
    // running. `freeTouches` decides.
    this.observe('Mine_AutoDig_Update', () => {
      this.resetTool();
      if (!this.model.getAutoDig()) this.freeTouches();
    });
  }

  private enter(): void {
    const { model } = this;
    // Binding comes first: `onDug` ignores results as long as the model has another panel or none.
    model.setPanel(this);
    this.player.wear();
    this.initMap();
    this.currencyItem_0.data = { itemId: ORE };
    this.currencyItem_1.data = { itemId: KEY };
    this.showEnergy();
    this.showRestoring();
    this.showTitle();
    this.refreshPrivilegeState();
    this.resetTool();
    for (const effect of [this.bombSp, this.rushSp, this.bombImg]) effect.visible = false;
    model.showCacheEventResults();
    // Opening the window counts as seeing the result of automatic digging. The flag is cleared
    // before the event, since `checkShowRedPoint` reads it and the event is in
    // `redPointEventList`.
    model.isAutoFinish = false;
    dispatch('Mine_AutoDig_Tip_State_Update', false);
    this.privilegeBtn.visible = !AppInfo.ckState;
    this.intro();
  }

  /** Opening animation: the clouds part. */
  private intro(): void {
    const { cloudSp: cloud } = this;
    // The content stays transparent while the held picture shows the old screen. At 700 ms, with
    // the clouds closed, both are swapped; at 1000 ms the clouds begin to part, and at 1700 ms
    // touches are allowed.
    this.allGr.alpha = 0;
    cloud.visible = true;
    cloud.setAnimation(0, 'a_1', false);
    GameModules.GuideUtil?.setEntering(this, true);
    const ended = (): void => {
      cloud.visible = false;
      GameModules.GuideUtil?.setEntering(this, false);
      // During automatic digging the mask stays, so that the next tap ends the automation instead
      // of digging.
      this.setGlobalMaskState(this.model.getAutoDig());
    };
    Tween.get(cloud, { override: true })
      .wait(700)
      .call(() => {
        this.uncover();
        this.allGr.alpha = 1;
        cloud.setAnimation(0, 'a_2', true);
      })
      .wait(300)
      .call(() => cloud.setAnimation(0, 'a_3', false))
      .wait(700)
      .call(ended);
  }

  protected override OnClose(): void {
    const { model, queue } = this;
    frame.stop(this.tick, this);
    GameModules.GuideUtil?.setEntering(this, false);
    // Another panel may have been bound in the meantime, and its binding must survive the closing
    // of this one.
    const isBound = model.getPanel() === this;
    if (isBound) model.setPanel(null);
    // Has to be read before `clear`, after which the queue looks finished in any case.
    const isCut = !queue.checkIsAllFin();
    queue.clear();
    model.autoDelayCnt = 0;
    const { afterFlight } = this;
    // Taken out of the field before it is called, so that it runs at most once, and only after all
    // cleaning up below.
    this.afterFlight = null;
    for (const moving of [this.tipLab, this.cloudSp, this.player, this.contentGr, ...this.shaking])
      Tween.removeTweens(moving);
    for (const icon of this.effGr.children) Tween.removeTweens(icon);
    this.shaking.clear();
    // Clearing the queue also drops the `afterDigBlock` that would have scheduled the next
    // automatic dig. If no callback takes over, the dig is scheduled here, so automatic digging
    // goes on with the window closed.
    if (afterFlight) afterFlight();
    else if (isCut && model.getAutoDig()) model.delayAutoDig(NEXT_DIG);
    if (AppInfo.params.ttFeed === 1) platform.tt_requestFeedSubscribe?.(FEED, settings.feedContents.mine);
  }

  // ---- buttons and information

  private showTitle(): void {
    const { model } = this;
    const names = GameModules.Config.MineBaseConfig?.nameLoop ?? [];
    // The names repeat: with four names, circle 5 uses the one at index 1.
    this.levelLab.text = text(TITLE, text(names[model.getCircleId() % names.length]), model.getLevelId());
    this.showDescription();
  }

  private showDescription(): void {
    const { model } = this;
    this.descLab.text = text(METERS_LEFT, model.getConfigMaxMeter() - model.getMeter());
    const isTool = this._itemSelectIdx !== ENERGY_TOOL;
    // Nothing to do if the hint already has the right state. Without this return, each call would
    // restart its blinking.
    if (this.tipLab.visible === isTool) return;
    this.tipLab.visible = isTool;
    Tween.removeTweens(this.tipLab);
    if (isTool) Tween.get(this.tipLab, { loop: true }).set({ alpha: 1 }).to({ alpha: 0.2 }, 800).to({ alpha: 1 }, 800);
  }

  private showEnergy(): void {
    this.currencyItem_2.data = { itemId: ENERGY, limit: this.model.getMaxEnergy() };
  }

  private showRestoring(): void {
    const end = GameModules.ItemModel.getTimeItemNextRestoreTime(ENERGY);
    this.itemTimerLab.visible = end > 0;
    if (end > 0) this.itemTimerLab.SetEndMilliTime(end);
  }

  override initMap(): void {
    super.initMap();
    this.refreshEvents();
  }

  private refreshEvents(): void {
    const isOpen = this.model.checkEnableEvents().length > 0;
    this.eventGr.visible = isOpen;
    this.setShakeAni(this.eventBtnGr, isOpen);
  }

  refreshPrivilegeState(): void {
    const { model, privilegeProgBar: bar } = this;
    const { triggerNum = 1, boxNum = 1 } = GameModules.Config.MineBaseConfig ?? {};
    const stored = model.getBoxRewardCount();
    // The function keeps the `stored` of this call, so it has to be replaced on each refresh.
    bar.labelFunction = (value, most) => (stored >= boxNum ? text(BOX_FULL) : text(BOX_COUNT, value, most));
    // With the store full, the bar is shown full whatever the counter says.
    bar.setProgress(stored >= boxNum ? triggerNum : model.getBoxCounter(), triggerNum);
    this.privilegeReceiveCntLab.text = String(stored);
    this.privilegeBoxAniShow = stored > 0;
    this.setShakeAni(this.privilegeReceiveGr, this.privilegeBoxAniShow, 30);
  }

  private claimBox(): void {
    if (GameModules.RechargeModel.checkMonthCard(Card.Mine)) this.model.sendClaimBoxReward();
    else openWindow('MinePrivilegeRewardPanel');
  }

  changeSelectIdx(index: number): void {
    this._itemSelectIdx = index;
    for (const [i, item] of this._itemList.entries()) item.setSelect(i === index);
    this.showDescription();
  }

  resetTool(): void {
    this.bombImg.visible = false;
    // Goes back to the tool that the model proposes, so a tool chosen by hand lasts only until the
    // next reset.
    this.changeSelectIdx(this.model.checkItemSelectIdx());
    this._itemList[ENERGY_TOOL].setAuto(this.model.getAutoDig());
  }

  setGlobalMaskState(isOn: boolean): void {
    this.globalMask.visible = isOn;
  }

  /** Stops automatic digging after a touch of the player. */
  private stopAutomation(): void {
    this.model.setAutoDig(false);
    this.freeTouches();
  }

  /** Lets the player dig again, at once or after the running dig or change of level. */
  private freeTouches(): void {
    const { model, queue } = this;
    // The mask stays if animations are queued, the model is busy or a delayed dig is pending. When
    // a dig is being played, `afterDigBlock` lifts it later.
    this.setGlobalMaskState(!queue.checkIsAllFin() || model.isBusy() || model.autoDelayCnt > 0);
  }

  // ---- frames

  private tick(): void {
    this.onUpdate(frame.step);
  }

  onUpdate(dt: number): void {
    this.moveBackground();
    this.queue.onUpdate(dt);
    // Comes after the queue, which may have moved the player in this frame; otherwise the effect
    // would lag one frame behind.
    if (this.rushSp.visible) Object.assign(this.rushSp, { x: this.player.x, y: this.player.y });
  }

  // ---- touches

  private isOverBar({ stageY }: TouchEvent): boolean {
    // Stage y grows downwards, so the zone begins `BAR_EDGE` above the upper edge of the bar and
    // includes all below it.
    return stageY > this.bottomGr.localToGlobal(0, 0).y - BAR_EDGE;
  }

  private showMarker(): void {
    const view = this._selectBlock;
    const item = TOOLS[this._itemSelectIdx];
    // The rocket gets no marker, since its request does not depend on a marked area.
    this.bombImg.visible = !!view && item !== ROCKET;
    if (!view) return;
    const size = item === BOMB ? 5 * CELL : CELL;
    // Centres the marker on the cell. For the bomb, five cells wide, the corner lies two cells to
    // the left and two above; for one cell it is 0.
    const corner = (CELL - size) / 2;
    Object.assign(this.bombImg, { width: size, height: size, x: view.x + corner, y: view.y + corner });
  }

  onTouchBegin({ stageX, stageY }: TouchEvent, isOnShaft: boolean): void {
    this._isTouchMoved = false;
    this._selectBlock = isOnShaft ? (this.getBlockByPos(stageX, stageY) ?? null) : null;
    if (isOnShaft) this.showMarker();
  }

  onTouchMove(event: TouchEvent): void {
    this._isTouchMoved = true;
    this._selectBlock = this.getBlockByPos(event.stageX, event.stageY) ?? null;
    if (this.isOverBar(event)) this.bombImg.visible = false;
    else this.showMarker();
  }

  onTouchEnd(event: TouchEvent): void {
    // A drag released over the bar is cancelled, while a plain tap there keeps the tool just
    // chosen. Elsewhere, a cell more than `NEAR_TOP` below the player's meter is refused: at meter
    // 30, meter 23 can still be dug, but 22 only resets the tool.
    const view = this._selectBlock;
    this._selectBlock = null;
    if (this.isOverBar(event)) {
      this.bombImg.visible = false;
      if (!this._isTouchMoved) return;
      tip(CANCELLED);
      this.resetTool();
    } else if (!view || view.data.meter < this.model.getMeter() - NEAR_TOP) this.resetTool();
    else this.dig(view.data);
  }

  protected dig({ meter, col }: Cell): void {
    const { model } = this;
    const item = TOOLS[this._itemSelectIdx];
    // Any dig by hand ends automatic digging, even if no request follows because there is no way.
    model.setAutoDig(false);
    if (item === ROCKET || item === BOMB) {
      // Bombs and rockets need no path, so the target is sent without a check whether the player
      // can reach it.
      model.sendDigBlock(meter, col, item, []);
      return;
    }
    this.bombImg.visible = false;
    const target = { meter, col };
    const grid = model.getTestDataMap();
    const { type, path } = MineAStar.tryOffsetPath(model.getPlayerPos(), target, grid);
    // The search returns the path from its end to the start, but the request needs it in walking
    // order. The copies also drop the costs and parent links of the search nodes.
    const way = path.map((cell) => ({ meter: cell.meter, col: cell.col })).reverse();
    // Free cells, obstacles with negative values and cells outside the grid all count as empty, so
    // they can only be walked to.
    const isEmpty = !(grid[col]?.[meter] > 0);
    // `Way.Here` matches no branch and sends nothing. A walk names the last cell of the path
    // instead of the tapped one: if meter 6 is tapped under a ceiling at 7, the player can only
    // stand at 5 with his head in 6, and 5 is sent.
    if (type === Way.None) tip(NO_WAY);
    else if (type === Way.Beside) model.sendDigBlock(meter, col, ENERGY, way);
    else if (type === Way.Steps && isEmpty) model.sendDigBlock(way.at(-1)!.meter, way.at(-1)!.col, WALK, way);
    else if (type === Way.Steps) model.sendDigBlock(meter, col, ENERGY, way);
  }

  /** Leaves through the exit, if there is a path to it. */
  private leave(): void {
    const { model } = this;
    const path = wayOut({ grid: model.getTestDataMap(), player: model.getPlayerPos() }, model.getMaxMeter());
    // Both are needed: a free path to the top and the model's confirmation that the level is
    // finished.
    if (!path.length || !model.getFinish()) {
      tip(NO_EXIT);
      return;
    }
    askInTurn([model.checkEnableEvents().length > 0 && { text: text(EVENTS_OPEN) }], () => {
      this.setGlobalMaskState(true);
      // The animation is not awaited; the request below goes out at once.
      void playOnce(this.passBoxSp, 'a_2').then(() => {
        this.passBoxSp.visible = true;
        this.passBoxSp.setAnimation(0, 'a_3', true);
      });
      model.sendLevelFinish(path);
    });
  }

  // ---- results of a dig

  private onDug(reply: Dug['reply'], updated: MineBlock[], added: MineBlock[], request: Dug['request']): void {
    const { model, player, queue } = this;
    // Leaves the result alone if the model is bound to another panel or to none.
    if (model.getPanel() !== this) return;
    this.setGlobalMaskState(true);
    this.resetTool();
    this.refreshPrivilegeState();
    const sounds: Record<number, string> = { [BOMB]: 'effect_mine_boom_mp3', [ROCKET]: 'effect_mine_rocket_mp3' };
    const { itemId, path, col } = request;
    if (sounds[itemId]) GameModules.SoundManager?.PlayEffect(sounds[itemId]);
    // The last path cell outside the target's column tells from which side the player comes. For
    // target column 4 and path columns 2, 3 and 4, it is 3, so the facing is 1. A path within one
    // column leaves the facing as it is.
    const side = path.findLast((cell) => cell.col !== col);
    if (side) player.setFacing(side.col < col ? 1 : -1);
    const before = model.getPreMeter();
    // Meters climbed by this dig: from 12 to 15 gives 3. A lower meter in the reply gives 0 and no
    // scrolling.
    const gained = Math.max(0, reply.meter - before);
    const dug = actionsOf(this, { reply, updated, added, request }, before);
    // Entries of the list run at the same time. The sequence makes `afterDigBlock` wait for the
    // dig, but not for the scrolling; the queue starts its next group only when both have ended.
    const list: MineAction[] = [
      MineSequenceAction.create([dug, MineFunctionAction.create(() => this.afterDigBlock())]),
    ];
    if (gained) {
      // Starts at the offset that fits the old meter and moves by the climbed cells. With a base
      // meter of 0, a reply of 15 and a gain of 3, the shaft moves from 5 to 8 cells.
      const from = (reply.meter - gained - NEAR_TOP - this._baseMeter) * CELL;
      list.push(
        MineGlideAction.create(
          CLIMB * gained,
          (share) => {
            this.showGr.verticalCenter = from + share * gained * CELL;
          },
          Ease.sineInOut,
        ),
      );
    }
    queue.addActionList(list);
    // Needed after each addition, because the queue switches itself off once it finds nothing to
    // play.
    queue.enable();
  }

  showFound(): void {
    this.model.showCacheEventResults();
  }

  private afterDigBlock(): void {
    this.setGlobalMaskState(this.model.getAutoDig());
    this.rushSp.visible = false;
    this.stopShake(this.contentGr);
    this.refreshEvents();
    // The next automatic dig is scheduled only now, so digs do not pile up faster than they can be
    // shown.
    if (this.model.getAutoDig()) this.model.delayAutoDig(NEXT_DIG);
  }

  /** During automatic digging, there is nothing to point at. */
  GetGuideTarget(): Record<number, GuideTarget | undefined> {
    const { model } = this;
    if (model.getAutoDig()) return {};
    const next = model.getAutoDigPos();
    // There may be no next position, or no view for it at the moment. Entry 1 is then empty, while
    // the buttons remain available as targets.
    const stone = next && this.getBlockItem(next.meter, next.col)?.touchGr;
    return {
      1: stone && { target: stone, fixdY: this.player.localToGlobal(0, HINT).y },
      2: this.artifactBtn,
      3: this.imgHelpBtn,
      4: this.shopBtn,
    };
  }
}
