import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { CommonUtils } from '../../../core/util/CommonUtils';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { BaseView } from '../../../core/view/BaseView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { LayerManager } from '../../../core/view/LayerManager';
import { ArrayCollection } from '../../../engine';
import { GameServer } from '../../../net/clock/GameServer';
import { CostType } from '../../../ui/currency/CostItem';
import { openWindow } from '../../../ui/neighbours';
import { CountDownLabel } from '../../../ui/progress/CountDownLabel';
import { QualityUtil } from '../../../ui/values/QualityUtil';
import { TabView } from '../../../ui/window/TabView';
import { boxTables } from '../BoxLayerModel';

const [JADE, GOLD, SPEED_UP] = [1, 2, 6];
const MOST_ROWS = 9;
const SKIPPED = 300;
const SKIP_TITLE = 30020126;

/** How many talismans end a wait. */
const neededSkips = (end: number): number => Math.max(0, Math.ceil((end - GameServer.serverTime) / SKIPPED));

export interface BoxLevelUpSkipView extends BoxLevelUpSkipViewSkin {}
/** How many talismans the player spends on a wait. */
export class BoxLevelUpSkipView extends BaseEuiView {
  static override LAYER_LEVEL = LayerManager.UI_Popup;
  private _finishTime = 0;
  private _closeCall: ((count: number) => void) | undefined;

  protected override OnOpen(end: number, spend: (count: number) => void): void {
    this.commonWin.OnAdded(this);
    this.commonWin.Title = Util.ConvertLanguageToText(SKIP_TITLE);
    this._finishTime = end;
    this._closeCall = spend;
    this.numInput.data = { initNum: this.most, minNum: 0, maxNum: this.most };
    this.numInput.setNumChangeEvent(() => this.showTime());
    this._AddClick(this.btnOK, () => {
      const count = this.numInput.nowNum;
      this.CloseSelf();
      if (count > 0) this._closeCall?.(count);
    });
    this.AddTimer(1000, 0, () => {
      this.numInput.maxNum = this.most;
    });
    this.showTime();
  }

  private get most(): number {
    return Math.min(neededSkips(this._finishTime), GameModules.ItemModel.GetItemCount(SPEED_UP));
  }

  private showTime(): void {
    this.costItemIcon.data = { costType: CostType.Prop, costId: SPEED_UP, costCount: this.numInput.nowNum };
    this.labSkipTime.text = `加速 ${Util.changTimeShow(this.numInput.nowNum * SKIPPED)}`;
  }
}

interface Chance {
  quality: number;
  now: number;
  next: number | undefined;
}

const percent = (share: number): string => `${(share * 100).toFixed(2)}%`;

export interface BoxLevelUpItem extends BoxLevelUpItemSkin {}
/** How likely a quality is, now and at the next level. */
export class BoxLevelUpItem extends ItemRenderer<Chance> {
  protected override dataChanged(): void {
    const { quality, now, next } = this.data;
    this.labName.text = QualityUtil.getQualityName(quality);
    QualityUtil.SetQualityShowBG(this.imgBg, quality);
    this.labLeftVal.text = percent(now);
    this.labRightVal.text = next === undefined ? '—' : percent(next);
    this.currentState = next !== undefined && next > now ? 'better' : 'same';
  }
}

/** What both pages share: paying step by step, and waiting for the end. */
abstract class GrowthPage extends BaseView {
  declare groupBuyExp: BoxLevelPanelSkin['groupBuyExp'];
  declare groupBoxLevelUp: BoxLevelPanelSkin['groupBoxLevelUp'];
  declare progressBarExp: BoxLevelPanelSkin['progressBarExp'];
  declare btnBuyExp: BoxLevelPanelSkin['btnBuyExp'];
  declare costItem: BoxLevelPanelSkin['costItem'];
  declare durationLab: BoxLevelPanelSkin['durationLab'];
  declare btnSkip: BoxLevelPanelSkin['btnSkip'];
  declare costItemSkip: BoxLevelPanelSkin['costItemSkip'];

  protected abstract readonly currency: number;
  /** Steps that are paid, what each costs, and when the growth ends. */
  protected abstract get growth(): { paid: number; costs: readonly number[]; end: number; last: boolean };
  protected abstract buy(): void;
  protected abstract skip(count: number): void;
  protected abstract updateUI(): void;

  protected override OnOpen(): void {
    this._AddClick(this.btnBuyExp, () => {
      const { paid, costs } = this.growth;
      if (paid < costs.length && GameModules.ItemModel.checkItemEnough(this.currency, costs[paid], true)) this.buy();
    });
    this._AddClick(this.btnSkip, () => {
      if (!GameModules.ItemModel.checkItemEnough(SPEED_UP, 1, true)) return;
      openWindow('BoxLevelUpSkipView', this.growth.end, (count: number) => this.skip(count));
    });
    for (const event of [MessageDef.BOX_INFO_UPDATE, `ITEM_UPDATE${this.currency}`, `ITEM_UPDATE${SPEED_UP}`])
      this.observe(event, this.refresh);
    this.refresh();
  }

  private refresh(): void {
    const { paid, costs, end, last } = this.growth;
    const growing = end > GameServer.serverTime;
    this.groupBuyExp.visible = !growing && !last;
    this.groupBoxLevelUp.visible = growing && !last;
    this.progressBarExp.maximum = costs.length;
    this.progressBarExp.value = paid;
    if (paid < costs.length)
      this.costItem.data = { costType: CostType.Prop, costId: this.currency, costCount: costs[paid] };
    if (growing) {
      this.durationLab.SetEndTime(end, CountDownLabel.TIMETEXT_TYPE_HHMMSS);
      this.costItemSkip.data = { costType: CostType.Prop, costId: SPEED_UP, costCount: neededSkips(end) };
    }
    this.updateUI();
  }
}

export interface BoxLevelPanel extends BoxLevelPanelSkin {}
/** A higher level holds better things. */
export class BoxLevelPanel extends GrowthPage {
  static override NAME = '宝箱等级';
  protected readonly currency = GOLD;

  protected get growth() {
    const { level, exp, upgradeFinishTime = 0 } = GameModules.BoxLayerModel.getBoxInfo();
    const rows = boxTables().BoxConfig;
    return { paid: exp, costs: rows?.[level]?.levelUpCost ?? [], end: upgradeFinishTime, last: !rows?.[level + 1] };
  }

  protected buy(): void {
    GameModules.BoxLayerModel.requestBoxUpGrade();
  }

  protected skip(count: number): void {
    GameModules.BoxLayerModel.sendBoxSkip(count);
  }

  protected updateUI(): void {
    const level = GameModules.BoxLayerModel.getBoxLevel();
    const [row, next] = [boxTables().BoxConfig?.[level], boxTables().BoxConfig?.[level + 1]];
    this.labCurLevel.text = `${level} 级`;
    this.labNextLevel.text = next ? `${next.id} 级` : '已满级';
    const weights = row?.equipQualityWeight ?? [];
    const first = weights.findIndex((weight) => weight > 0);
    const total = (list: readonly number[]): number => list.reduce((sum, weight) => sum + weight, 0) || 1;
    const chances = weights.slice(first, first + MOST_ROWS).map((weight, i) => ({
      quality: first + i + 1,
      now: weight / total(weights),
      next: next && next.equipQualityWeight[first + i] / total(next.equipQualityWeight),
    }));
    this.list.dataProvider = new ArrayCollection(chances);
  }
}

export interface BoxStagePanel extends BoxStagePanelSkin {}
/** A higher stage opens more boxes at once. */
export class BoxStagePanel extends GrowthPage {
  static override NAME = '宝箱阶段';
  protected readonly currency = JADE;

  protected get growth() {
    const { tier = 1, tierExp = 0, tierUpTime = 0 } = GameModules.BoxLayerModel.getBoxInfo();
    const rows = boxTables().BoxTierConfig;
    return { paid: tierExp, costs: rows?.[tier]?.tierUpCost ?? [], end: tierUpTime, last: !rows?.[tier + 1] };
  }

  protected buy(): void {
    GameModules.BoxLayerModel.sendBoxTierUp();
  }

  protected skip(count: number): void {
    GameModules.BoxLayerModel.sendBoxSkip(count, true);
  }

  protected updateUI(): void {
    const { tier = 1 } = GameModules.BoxLayerModel.getBoxInfo();
    const [row, next] = [boxTables().BoxTierConfig?.[tier], boxTables().BoxTierConfig?.[tier + 1]];
    this.labLeftStage.text = `第 ${tier} 阶`;
    this.labLeftCount.text = `×${CommonUtils.overLength(row?.count ?? 1)}`;
    this.groupRightStage.visible = this.groupArrow.visible = !!next;
    this.imgMaxStage.visible = !next;
    if (!next) return;
    this.labRightStage.text = `第 ${next.id} 阶`;
    this.labRightCount.text = `×${CommonUtils.overLength(next.count)}`;
  }
}

export interface BoxLevelUpView extends BoxLevelUpViewSkin {}
/** How the treasure box grows. */
export class BoxLevelUpView extends BaseEuiView {
  static override LAYER_LEVEL = LayerManager.UI_Popup;

  protected override OnOpen(page = 0): void {
    this.commonWin.SetTabView([BoxLevelPanel, BoxStagePanel].map((type) => TabView.CreateTabViewData(type)));
    this.commonWin.OnAdded(this, page);
    this.commonWin.currencyItemList?.updateData([{ itemId: JADE }, { itemId: GOLD }]);
  }

  protected override OnResume(page = 0): void {
    this.commonWin.SetTabIndex(page);
  }
}
