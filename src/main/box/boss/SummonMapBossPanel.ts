import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { LayerManager } from '../../../core/view/LayerManager';
import { CostType } from '../../../ui/currency/CostItem';
import type { SkeletonAnimation } from '../../../ui/spine';
import { QualityUtil } from '../../../ui/values/QualityUtil';
import { OpenBoxAutoSettingModel as automation } from '../automation/OpenBoxAutoSettingModel';
import { boxTables } from '../BoxLayerModel';
import { LoopState } from '../BoxLoop';

const KEY = 4;
const NO_SUMMONS = 30020169;
const BUSY = 30032737;

const text = (id: number): string => Util.ConvertLanguageToText(id);

export interface SummonMapBossPanel extends SummonMapBossPanelSkin {}
/** Calls a boss that the opened boxes have attracted. */
export class SummonMapBossPanel extends BaseEuiView {
  static override LAYER_LEVEL = LayerManager.UI_Popup;
  private boss: SkeletonAnimation | undefined;

  protected override initUI(): void {
    this._AddClick(this.btnSummon, this.onClickSummonBoss);
    const figure = GameModules.BoxLayerModel.row?.mapBossShow;
    this.boss = (figure && registry.get('SpineHelper')?.createAsyncSpine(figure)) || undefined;
    if (!this.boss) return;
    this.boss.scaleX = this.boss.scaleY = 0.7;
    this.spBoss.addChild(this.boss);
    this.boss.setAnimation(0, 'm_stand_1', true);
  }

  protected override OnOpen(): void {
    this.commonWin.OnAdded(this);
    this.commonWin.Title = '召唤妖王';
    this.observe('SUMMON_MAP_BOSS_VIEW_UPDATE', this.refresh);
    this.refresh();
  }

  private get summons(): { stored: number; free: number } {
    const { summonCount = 0, summonFreeCount = 0 } = GameModules.BoxLayerModel.getBoxInfo();
    return {
      stored: summonCount,
      free: Math.max(0, GameModules.BoxLayerModel.getMaxSummonFreeCount() - summonFreeCount),
    };
  }

  private refresh(): void {
    const { BoxLayerModel: model } = GameModules;
    const { mapBossCallCost = 1, mapBossMaxNum = 0 } = boxTables().ConstConfig ?? {};
    const { stored, free } = this.summons;
    this.labDesc.text = `有机会得到${QualityUtil.getQualityName(model.row?.mapBossDropQuality ?? 1)}装备`;
    this.progressBar.maximum = mapBossCallCost;
    this.progressBar.value = model.getBoxInfo().summonExp ?? 0;
    this.labStoreCount.text = `已积攒 ${stored}/${mapBossMaxNum} 次`;
    this.labFreeCount.text = `今日免费 ${free} 次`;
    this.costItem.data = { costType: CostType.Prop, costId: KEY, costCount: model.row?.mapBossSummonCost };
    this.btnSummon.enabled = stored + free > 0;
  }

  private onClickSummonBoss(): void {
    const { BoxLayerModel: model, EquipModel: equips, ItemModel: items, UserTips } = GameModules;
    const { stored, free } = this.summons;
    const waiting = !automation.isOpen && (equips.openEquipList.length > 0 || model.isOpen);
    if (!items.checkItemEnough(KEY, model.row?.mapBossSummonCost ?? 0, true)) return;
    if (!stored && !free) UserTips?.showTipsByLangId(NO_SUMMONS);
    else if (waiting || model.isInState(LoopState.SummonBoss)) UserTips?.showTipsByLangId(BUSY);
    else {
      if (automation.isOpen) automation.isOpen = false;
      model.sendSummonBoss();
      this.CloseSelf();
    }
  }
}

export interface BossCommingView extends BossCommingViewSkin {}
/** The boss says a word before the fight, which begins with a tap. */
export class BossCommingView extends BaseEuiView {
  static override LAYER_LEVEL = LayerManager.UI_Popup;
  private callback: (() => void) | undefined;

  protected override OnOpen(callback?: () => void): void {
    const { mapBossShout: lines = [] } =
      (GameModules.Config as { ConstConfig?: { mapBossShout?: number[] } }).ConstConfig ?? {};
    this.callback = callback;
    this.descLabel.text = text(lines[Math.floor(Math.random() * lines.length)] ?? 0);
    this._AddClick(this.clickMask, () => this.CloseSelf());
  }

  protected override OnResume(callback?: () => void): void {
    this.callback?.();
    this.callback = callback;
  }

  protected override OnClose(): void {
    const { callback } = this;
    this.callback = undefined;
    callback?.();
  }
}
