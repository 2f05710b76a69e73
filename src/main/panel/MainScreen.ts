import { GameMap } from '../../battle/map/GameMap';
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameConst } from '../../core/constants/GameConst';
import { Item } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { say } from '../../core/text/say';
import { text } from '../../core/text/words';
import { TimerManager } from '../../core/timers/TimerManager';
import { UIUtils } from '../../core/ui/UIUtils';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { preloadClouds } from '../../core/view/CloudTransition';
import { LayerManager } from '../../core/view/LayerManager';
import { type DisplayObject, Event, frame, type Point, Rect, TouchEvent } from '../../engine';
import type { Equip } from '../../role/equip/EquipModel';
import { isStageFull } from '../../role/realm/breakthrough';
import { afterGame } from '../../ui/interruptions';
import { ROLLS_AFTER } from '../../ui/popups/tips/PowerTipItem';
import { powerPlace } from '../../ui/popups/tips/powerPlace';
import { isOpen, openWindow } from '../../ui/windows';
import type { BoxLayer } from '../box';
import { preloadRaidMenu } from '../icons/raidMenu';
import { addScreenIcons, ruleOf, screenDots, screenRules } from './entries/entries';
import { type EntryTip, farmTip, guildTip, showTip } from './entries/entryTips';
import { whenUncovered } from './moments/cover';
import { flyEquip } from './moments/equipFlight';
import { claimAppReward } from './moments/hostGifts';
import { newLevel, playLevelUp } from './moments/levelUp';
import { countRest } from './moments/rest';

const BOX_LEVEL = 6;
const LEVEL = 30020021; // {0}级
const MAIN_SOUNDS = 1;
const HOME_MAP = 1;
const FRAMES_TO_PIECES = 10;
/** Time in ms after which the clouds and the pictures of the menu of challenges load. By then, the screen itself is complete. */
const MENU_LOADS = 5000;
const MAP_MARGIN = 24;
const MONEY_MARGIN = 20;

type Parts = Pick<MainPanelSkin, keyof MainPanelSkin & keyof MainPanelNewSkin>;
export interface MainScreen extends Parts {}
/** Base of both main screen layouts: map, player, chest and buttons to all features. */
export abstract class MainScreen extends BaseEuiView {
  static override LAYER_LEVEL = LayerManager.UI_Main;
  static override IS_FULL = true;
  static override VIEW_POP_ANIMATION_SHOW = false;

  protected readonly tips: readonly EntryTip[] = [farmTip, guildTip];
  /** Button → its rule, and its red dot. */
  protected readonly entryRules = screenRules();
  protected readonly redDots = screenDots();
  protected readonly flightPace: number = 1;
  /** The newest combat power. */
  private power = 0;
  /** A new level that the player has not seen yet. */
  private newLevel: { isHeard: boolean } | undefined;

  // ---- buttons

  /** Components that contain further buttons. */
  protected get holders(): DisplayObject[] {
    return [this.chest, this.boxLayer, this.services, this.leftGroup];
  }

  get boxLayer(): BoxLayer {
    return this.chest.boxLayer;
  }

  entry(name: string): DisplayObject | undefined {
    const holders = [this, ...this.holders] as unknown as Record<string, DisplayObject | undefined>[];
    return holders.find((holder) => holder[name])?.[name];
  }

  /** Removes buttons that never show, before their parts are created. */
  protected override skinApplied(): void {
    super.skinApplied();
    addScreenIcons(this.services);
    for (const [name, rule] of Object.entries(this.entryRules)) if (!ruleOf(rule)) this.entry(name)?.removeFromParent();
  }

  protected override initRuleIcons(): void {
    for (const [name, ruleName] of Object.entries(this.entryRules)) {
      const [button, rule] = [this.entry(name), ruleOf(ruleName)];
      if (button?.parent && rule) this.addIconRule(button, rule);
    }
  }

  protected override initRedTarget(): void {
    for (const [name, [tree, id]] of Object.entries(this.redDots)) {
      const button = this.entry(name);
      if (button?.parent) this.bindRedNode(tree, id, button);
    }
  }

  // ---- opening and closing

  protected override initUI(): void {
    const { emojiBtn } = this;
    this._AddClick(emojiBtn, () => openWindow('MainPopupEmojiPanel', emojiBtn));
    frame.afterRender(() => this.arrive(), this);
  }

  /** Called after the first layout. */
  protected arrive(): void {
    this.fitMap();
    GameModules.CommonRaidModel.EnterNormapMap();
    dispatch(MessageDef.OPEN_MAIN_VIEW);
  }

  /** Places the currencies above the mini map. Hides the mini map if there is not enough room. */
  private fitMap(): void {
    const { currencyGroup, rightGroup, services, miniMap, ground } = this;
    rightGroup.top = currencyGroup.top + currencyGroup.height + MONEY_MARGIN;
    const needed = rightGroup.top + miniMap.height + services.height + MAP_MARGIN;
    UIUtils.setIncludeInLayoutVisible(miniMap, needed < ground.height);
  }

  protected override OnOpen(): void {
    const on = (listener: () => void, ...events: string[]) => {
      for (const event of events) this.observe(event, listener);
      listener.call(this);
    };
    const { ITEM_UPDATE, PLAYER_LEVEL_UPDATE, STAGE_UPDATE, ROLE_INFO_UPDATE, EQUIP_FASHION_CHANGE } = MessageDef;
    on(this.showLevel, `${ITEM_UPDATE}${Item.Experience}`, PLAYER_LEVEL_UPDATE, STAGE_UPDATE);
    on(this.showRole, ROLE_INFO_UPDATE, EQUIP_FASHION_CHANGE);
    on(() => this.attrInfo.updateData(), MessageDef.ROLE_ATTR_UPDATE);
    for (const tip of this.tips) on(() => showTip(this.entry(tip.entry), tip), ...tip.events);
    GameModules.RoleModel.initPower();
    this.powerCell.setValue(GameModules.RoleModel.calAllPower());
    this.observe(MessageDef.MAINPANEL_POWER_REFRESH, (power) => {
      this.power = power;
      TimerManager.ins().doNext(this.powerChanged, this);
    });
    this.observe(MessageDef.PLAY_FLY_EQUIP_ANIM, this.flyEquipIconAnim);
    this.observe(MessageDef.SHOW_EQUIP_MATRIX, this.showEquipMatrix);
    newLevel.isWaiting = false;
    this.observe(MessageDef.PLAY_LEVEL_UP_EFFECT, () => {
      this.newLevel = { isHeard: this.isLevelUpHeard };
      newLevel.isWaiting = true;
      this.celebrate();
    });
    this.observe(MessageDef.ANY_VIEW_CLOSE, this.celebrate);
    this.observe(MessageDef.MAINPANEL_MAP_UPDATE, this.celebrate);
    this.taskLayer.init();
    this.AddTimer(1000, 0, this.passSecond);
    this.greet();
  }

  /** Shows the new level as soon as no window hides the player's figure. */
  private celebrate(): void {
    const { RaidMgr, ViewManager } = GameModules;
    if (!this.newLevel || ViewManager.currOpenNumByLayer()) return;
    // The window of another map closes before the home map has arrived.
    if ((RaidMgr.mMapRaid?.mFbType ?? HOME_MAP) !== HOME_MAP) return;
    const [cover] = LayerManager.UI_Loading.children;
    if (cover) {
      cover.once(Event.REMOVED_FROM_STAGE, () => frame.afterRender(() => this.m_IsOpen && this.celebrate(), this));
      return;
    }
    void playLevelUp(this.battleGroup, this.newLevel.isHeard);
    this.newLevel = undefined;
    newLevel.isWaiting = false;
  }

  /** A breakthrough has its own sound. */
  protected get isLevelUpHeard(): boolean {
    return !registry.get('RealmView')?.isPlayAni;
  }

  /** The number changes in the same picture in which the message about it appears. Both wait for the end of a game. */
  private powerChanged(): void {
    afterGame(this.showPower);
  }

  /** Rolls the number to the current combat power, or sets it if the player does not see it. */
  private readonly showPower = (): void => {
    const { power, powerCell } = this;
    if (!this.m_IsOpen || GameModules.RoleModel.isPowerHidden || power === powerCell.goal) return;
    if (powerPlace().isShort) powerCell.playAnim(power, undefined, ROLLS_AFTER);
    else powerCell.setValue(power);
  };

  /** Runs once when the player enters the main screen. */
  private greet(): void {
    const { BoxLayerModel, GuideUtil, SlapPicModel, SoundManager } = GameModules;
    TimerManager.ins().doFrame(FRAMES_TO_PIECES, 1, () => BoxLayerModel.initCheckOpenList(), this);
    BoxLayerModel.inNewbieFastOpen = registry.get('BoxLayerModel')!.CanNewbieFastOpen();
    GuideUtil?.taskGuideCheck();
    whenUncovered(() => this.m_IsOpen && SlapPicModel?.CheckPopupSlapPicView());
    SoundManager.LoadEffectAsyncWithSceneId(MAIN_SOUNDS);
    claimAppReward();
    this.AddTimer(MENU_LOADS, 1, preloadRaidMenu);
    this.AddTimer(MENU_LOADS, 1, preloadClouds);
  }

  /** After a reconnection during a game. If the game was entered on the square, its window returns there. */
  protected override OnResume(): void {
    if (!isOpen('TempleMainPanel')) GameModules.CommonRaidModel.EnterNormapMap();
  }

  private passSecond(elapsed = 1000): void {
    GameModules.GuideUtil?.timeGuideCheck();
    countRest(elapsed);
    this.fitMap();
  }

  // ---- the player

  protected showLevel(): void {
    const { PlayerInfoModel: player, RoleModel: role } = GameModules;
    const { exp, maxExp } = player.getPlayerExp();
    const level = text(LEVEL, player.playerInfo?.level ?? 1);
    this.roleStageLabel.text = `${level}·${role.getNameByStage(role.roleInfo?.stage ?? 1)}`;
    const note = isStageFull() ? say('修为已满，突破境界后继续升级') : undefined;
    this.expProgressBar.data = { value: exp, maxValue: maxExp, note };
  }

  protected showRole(): void {
    this.playerNameLabel.text = GameModules.PlayerInfoModel.playerInfo?.name || GameConst.NAMELESS;
  }

  // ---- called by other code

  /** Animates a piece of equipment to its slot, or to the preset in which it was equipped. */
  flyEquipIconAnim(equip: Equip, from: Point, toPlan: boolean, done: () => void): void {
    const preset = this.services.btnPreset;
    const to = toPlan ? preset.localToGlobal(preset.width / 2, preset.height / 2) : this.slotOf(equip);
    if (to) flyEquip(equip, from, to, this.flyEquipGroup, done, toPlan ? undefined : this.flightPace);
    else done();
  }

  /** Shows the equipment about which the player must decide. */
  showEquipMatrix(isAutoSale: boolean): void {
    this.equipMatrixLayer.ShowPanel(isAutoSale);
  }

  protected slotOf({ type }: Equip): Point | undefined {
    return this.equipPanel.getEquipItemPosByType(type);
  }

  /** Item → the target of its animation when the player gets it. */
  protected get flyTargets(): Record<number, DisplayObject | undefined> {
    const { goldCurrencyItem, diamondCurrencyItem } = this.currencyGroup;
    return {
      [Item.Gold]: goldCurrencyItem,
      [Item.Jade]: diamondCurrencyItem,
      [Item.Experience]: this.expProgressBar,
      [Item.BoxKey]: this.boxLayer.touchGroup1,
      [BOX_LEVEL]: this.boxLayer.boxLv,
      [Item.ArenaTicket]: this.chest.raidBtn,
    };
  }

  getFlyIconTarget(item: number): DisplayObject {
    const target = this.flyTargets[item];
    if (!target) console.warn('没有飞行目标的道具：', item);
    return target?.stage ? target : this.boxLayer.touchGroup1;
  }

  /** Number → component that a guide can point at. */
  GetGuideTarget(): Record<number, DisplayObject | undefined> {
    const { boxLayer, services, chest } = this;
    // While boxes open by themselves, the player needs no hand. The button would stop them.
    const isAutomatic = registry.get('OpenBoxAutoSettingModel')?.isOpen;
    return {
      1: isAutomatic ? undefined : boxLayer.touchGroup1,
      2: boxLayer.boxLv,
      3: isAutomatic ? undefined : boxLayer.autoBtn,
      4: this.taskLayer.taskGr,
      10: this.attrInfo.detailBtn,
      11: chest.goThroughBtn,
      15: services.activityBtn,
      16: chest.summonBossBtn,
      17: services.btnPreset,
      20: this.emojiBtn,
      100: chest.guildBtn,
      200: chest.farmBtn,
      300: chest.arenaBtn,
      400: chest.raidBtn,
    };
  }

  /** The parts that cover the map. */
  protected get covers(): DisplayObject[] {
    return [this.topGroup, this.leftGroup, this.rightGroup, this.taskGroup, this.flyEquipGroup];
  }

  /** The scale at which the map fills the whole screen. Some phones are higher than the map. */
  private get fullMapScale(): number {
    const notch = this.stage!.height - this.height;
    const height = GameMap.MAX_HEIGHT - notch;
    return height > 0 ? Math.max(1, this.height / height) : 1;
  }

  /** Hides everything except the map until the player touches the screen. */
  hideUI(): void {
    const { bottomGroup, battleGroupParent, battleGroup } = this;
    const hidden = this.covers.filter(({ visible }) => visible);
    const { bottom } = battleGroupParent;
    const show = (shown: boolean): void => {
      for (const part of hidden) part.visible = shown;
      UIUtils.setIncludeInLayoutVisible(bottomGroup, shown);
      battleGroupParent.bottom = shown ? bottom : 0;
      battleGroup.scaleX = battleGroup.scaleY = shown ? 1 : this.fullMapScale;
    };
    show(false);
    // Prevents that touch from reaching the map.
    const cover = Object.assign(new Rect(), { fillAlpha: 0, touchEnabled: true, left: 0, right: 0, top: 0, bottom: 0 });
    cover.once(TouchEvent.TAP, () => {
      cover.removeFromParent();
      show(true);
    });
    this.addChild(cover);
  }
}
