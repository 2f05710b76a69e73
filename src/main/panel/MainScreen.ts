import { MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameConst } from '../../core/constants/GameConst';
import { GameModules } from '../../core/modules/GameModules';
import { type Instance, registry } from '../../core/modules/registry';
import { UIUtils } from '../../core/ui/UIUtils';
import { CommonUtils } from '../../core/util/CommonUtils';
import { Util } from '../../core/util/Util';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { LayerManager, TapEffectLayer } from '../../core/view/LayerManager';
import { type DisplayObject, Ease, frame, type Point, Tween } from '../../engine';
import type { Equip } from '../../role/equip/EquipModel';
import { isOpen, openWindow } from '../../ui/neighbours';
import type { BoxLayer } from '../box';
import { dots, entries, ruleOf } from './entries';
import { farmTip, guildTip, showTip } from './entryTips';
import { flyEquip } from './equipFlight';

const [DIAMONDS, GOLD, EXPERIENCE, KEY, BOX_LEVEL, ARENA_TICKET] = [1, 2, 3, 4, 6, 10];
const LEVEL = 30020021;
const SHORT_FROM = 1e6;
const MAIN_SOUNDS = 1;
const FRAME = GameConst.SEC_MILLI_PER_FRAME;
/** So far the map goes on below the sheet. */
const OVERLAP = 52;
/** On a short screen with many entries there is no place for the small map. */
const ROOM_FOR_MAP = 680;

type Parts = Pick<MainPanelSkin, keyof MainPanelSkin & keyof MainPanelNewSkin>;
export interface MainScreen extends Parts {}
/** What both layouts of the main screen have in common: the map, the player, the chest, and the ways to everything else. */
export abstract class MainScreen extends BaseEuiView {
  static override LAYER_LEVEL = LayerManager.UI_Main;
  static override IS_FULL = true;
  static override VIEW_POP_ANIMATION_SHOW = false;

  protected readonly tips = [farmTip, guildTip];
  /** Entry → its rule, and what its red dot stands for. */
  protected readonly entryRules: Record<string, string> = entries;
  protected readonly redDots = dots;
  protected readonly flightPace: number = 1;
  private realmShakes = false;

  // ---- entries

  /** Where entries lie that are no members of the screen itself. */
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

  /** What never shows goes before anything is made of it. */
  protected override skinApplied(): void {
    super.skinApplied();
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

  // ---- coming and going

  protected override initUI(): void {
    const { goldCurrencyItem, diamondCurrencyItem, TokenCurrencyItem } = this.currencyGroup;
    goldCurrencyItem.data = { itemId: GOLD };
    diamondCurrencyItem.data = { itemId: DIAMONDS };
    const token = GameModules.RechargeModel?.getTokenId();
    UIUtils.setIncludeInLayoutVisible(TokenCurrencyItem, !!token);
    if (token) TokenCurrencyItem.data = { itemId: token };
    const { emojiBtn } = this.services;
    this._AddClick(emojiBtn, () => openWindow('MainPopupEmojiPanel', emojiBtn));
    frame.afterRender(() => this.arrive(), this);
  }

  /** The screen is laid out and seen for the first time. */
  protected arrive(): void {
    this.divide();
    GameModules.CommonRaidModel.EnterNormapMap();
    MessageCenter.ins().dispatch(MessageDef.OPEN_MAIN_VIEW);
  }

  /** The map and the columns of entries take what the sheet leaves free. */
  private divide(): void {
    const { bottomGroup, lowerGroup, miniMap } = this;
    this.battleGroupParent.bottom = bottomGroup.height - OVERLAP;
    this.leftGroup.bottom = lowerGroup.height;
    UIUtils.setIncludeInLayoutVisible(miniMap, this.height - bottomGroup.height > ROOM_FOR_MAP);
    this.validateNow();
  }

  protected override OnOpen(): void {
    const on = (listener: () => void, ...events: string[]) => {
      for (const event of events) this.observe(event, listener);
      listener.call(this);
    };
    on(
      this.showLevel,
      `${MessageDef.ITEM_UPDATE}${EXPERIENCE}`,
      MessageDef.PLAYER_LEVEL_UPDATE,
      MessageDef.STAGE_UPDATE,
    );
    on(this.showRole, MessageDef.ROLE_INFO_UPDATE, MessageDef.EQUIP_FASHION_CHANGE);
    on(this.showPower, MessageDef.MAINPANEL_POWER_REFRESH);
    on(() => this.attrInfo.updateData(), MessageDef.ROLE_ATTR_UPDATE);
    on(this.showSummons, 'SUMMON_MAP_BOSS_VIEW_UPDATE');
    on(() => this.shakeRealm(!!registry.get('RealmView')?.checkRealmRedPoint()));
    for (const tip of this.tips) on(() => showTip(this.entry(tip.entry), tip), ...tip.events);
    this.observe(MessageDef.REALM_GO_THROUGHT, this.shakeRealm);
    this.observe(MessageDef.PLAY_FLY_EQUIP_ANIM, this.flyEquipIconAnim);
    this.observe(MessageDef.PLAY_LEVEL_UP_EFFECT, this.playLevelUp);
    this.taskLayer.init();
    this.AddTimer(1000, 0, this.passSecond);
    GameModules.GuideUtil?.taskGuideCheck();
    GameModules.SlapPicModel?.CheckPopupSlapPicView();
    GameModules.SoundManager.LoadEffectAsyncWithSceneId(MAIN_SOUNDS);
  }

  protected override OnResume(): void {
    GameModules.CommonRaidModel.EnterNormapMap();
  }

  /** A player who does nothing for long gets a screen that saves power. */
  private passSecond(elapsed = 1000): void {
    GameModules.GuideUtil?.timeGuideCheck();
    TapEffectLayer.idleTouchTime += elapsed;
    const { powerSavingTime = 0 } =
      (GameModules.Config as { ConstConfig?: { powerSavingTime?: number } }).ConstConfig ?? {};
    const isDue = powerSavingTime > 0 && TapEffectLayer.idleTouchTime >= powerSavingTime * 1000;
    if (isDue && Util.getPowerSavingSetting() > 0 && !isOpen('PowerSavingModePanel'))
      openWindow('PowerSavingModePanel');
  }

  // ---- the player

  protected showLevel(): void {
    const { exp, maxExp } = GameModules.PlayerInfoModel.getPlayerExp();
    const { playerInfo } = GameModules.PlayerInfoModel;
    const role = GameModules.RoleModel as Instance<'RoleModel'> & { getNameByStage?(stage: number): string };
    const level = Util.strformatByLangId(LEVEL, playerInfo?.level ?? 1);
    this.roleStageLabel.text = [level, role.getNameByStage?.(role.roleInfo?.stage ?? 1)].filter(Boolean).join('·');
    const bar = this.expProgressBar;
    const isShort = Math.max(exp, maxExp) >= SHORT_FROM;
    bar.maximum = maxExp;
    bar.isPlayNumAni = !isShort;
    bar.iValue = exp;
    if (isShort) bar.proLab!.text = `${CommonUtils.overLength(exp)}/${CommonUtils.overLength(maxExp)}`;
  }

  protected showRole(): void {
    this.playerNameLabel.text = GameModules.PlayerInfoModel.playerInfo?.name || '无名修士';
  }

  private showPower(): void {
    this.powerCell.powerLabel.text = CommonUtils.overLength(GameModules.RoleModel.calAllPower());
  }

  /** Bosses that wait, or how many boxes are still missing for the next one. */
  private showSummons(): void {
    const { summonCount = 0, summonExp = 0 } = GameModules.BoxLayerModel.getBoxInfo();
    const { mapBossCallCost = 0 } =
      (GameModules.Config as { ConstConfig?: { mapBossCallCost?: number } }).ConstConfig ?? {};
    this.chest.summonBossBtn.label = summonCount ? `妖王×${summonCount}` : `${summonExp}/${mapBossCallCost}`;
  }

  /** The way to the next realm jumps until it is taken. */
  private shakeRealm(isReady: boolean): void {
    const face = this.chest.goThroughBtn.face;
    if (!face?.stage || this.realmShakes === isReady) return;
    this.realmShakes = isReady;
    Tween.removeTweens(face);
    face.scaleX = face.scaleY = 1;
    if (!isReady) return;
    Tween.get(face, { loop: true })
      .to({ scaleX: 1.2, scaleY: 0.8 }, 5 * FRAME, Ease.sineInOut)
      .to({ scaleX: 0.8, scaleY: 1.2 }, 3 * FRAME, Ease.sineInOut)
      .to({ scaleX: 1.15, scaleY: 0.85 }, 4 * FRAME, Ease.sineInOut)
      .to({ scaleX: 1, scaleY: 1 }, 3 * FRAME, Ease.sineInOut)
      .wait(15 * FRAME);
  }

  private async playLevelUp(): Promise<void> {
    if (registry.get('RealmView')?.isPlayAni) return;
    GameModules.SoundManager.PlayEffect('common_levelup_2_mp3');
    const light = registry.get('SpineHelper')?.createAsyncSpine('sp_ui_shengji');
    if (!light) return;
    light.setPosition({ x: this.battleGroup.width / 2, y: this.battleGroup.height / 2 });
    this.battleGroup.addChild(light);
    await light.setAnimation(0, 'a_1', false).waitPlayEnd();
    light.removeFromParent();
  }

  // ---- for others

  /** Puts a piece of equipment where it belongs, or on the way to the plan that it was put on for. */
  flyEquipIconAnim(equip: Equip, from: Point, toPlan: boolean, done: () => void): void {
    const preset = this.services.btnPreset;
    const to = toPlan ? preset.localToGlobal(preset.width / 2, preset.height / 2) : this.slotOf(equip);
    if (to) flyEquip(equip, from, to, this.flyEquipGroup, done, this.flightPace);
    else done();
  }

  protected slotOf({ type }: Equip): Point | undefined {
    return this.equipPanel.getEquipItemPosByType(type);
  }

  /** Where the icon of an item flies that the player has got. */
  getFlyIconTarget(item: number): DisplayObject {
    const { goldCurrencyItem, diamondCurrencyItem } = this.currencyGroup;
    const targets: Record<number, DisplayObject | undefined> = {
      [GOLD]: goldCurrencyItem,
      [DIAMONDS]: diamondCurrencyItem,
      [EXPERIENCE]: this.expProgressBar,
      [KEY]: this.boxLayer.touchGroup1,
      [BOX_LEVEL]: this.boxLayer.boxLv,
      [ARENA_TICKET]: this.chest.raidBtn,
    };
    const target = targets[item];
    return target?.stage ? target : this.boxLayer.touchGroup1;
  }

  /** Number → what a guide can point at. */
  GetGuideTarget(): Record<number, DisplayObject | undefined> {
    const { boxLayer, services, chest } = this;
    return {
      1: boxLayer.touchGroup1,
      2: boxLayer.boxLv,
      3: boxLayer.autoBtn,
      4: this.taskLayer.taskGr,
      10: this.attrInfo.detailBtn,
      11: chest.goThroughBtn,
      15: services.activityBtn,
      16: chest.summonBossBtn,
      17: services.btnPreset,
      100: chest.guildBtn,
      200: chest.farmBtn,
      300: chest.arenaBtn,
      400: chest.raidBtn,
    };
  }

  /** The map alone, as large as the screen. */
  hideUI(): void {
    for (const part of [
      this.topGroup,
      this.leftGroup,
      this.rightGroup,
      this.bottomGroup,
      this.taskGroup,
      this.flyEquipGroup,
    ])
      part.visible = false;
    this.battleGroupParent.bottom = 0;
  }
}
