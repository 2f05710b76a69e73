import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { TimerManager } from '../../core/timers/TimerManager';
import { UIUtils } from '../../core/ui/UIUtils';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { Component, type List } from '../../engine';
import { CostType } from '../../ui/currency';
import type { Stack } from '../../ui/rows';
import { QualityUtil } from '../../ui/values/QualityUtil';
import { classOf, openWindow } from '../../ui/windows';
import { eventWindow } from '../base/eventWindow';
import { onBar } from '../base/milestones';
import { type LightRun, runLight } from '../base/runLight';
import { type ActivityPagodaData, LOOKED } from './ActivityPagodaData';
import { type LayerRow, ONCE, PAGODA, Step, TEN, TICKET } from './rows';

const LAYER = 30033798; // 第{0}层
const TIMES = 30033799; // {0}次
const [HEAD, FRAME] = [102, 103];
/** The number of boxes on each floor, and the quality of their frames. */
const BOXES = [3, 3, 2, 2, 1];
const FRAMES = [2, 3, 4, 5, 7];
const [WHITE, GREY] = [0xffffff, 0x7a7a7a];
/** Duration of the light's steps in ms: initial value, reduction per step, and minimum. */
const [SLOW, FASTER, FAST] = [200, 10, 50];
/** Time in ms in which a second tap is ignored, since it belongs to a double tap. */
const HURRY = 400;

/** Shows prices of draws, with a red dot if they are affordable. */
export const showCosts = (list: List, costs: readonly Stack[]): void =>
  list.updateData(
    costs.map(({ id, count }) => ({ costType: CostType.Prop, costId: id, costCount: count, isShowBg: true })),
  );

export const costsFor = (data: ActivityPagodaData, draws: number): Stack[] =>
  draws === TEN ? data.getTenCostItems() : [data.getOnceCostItem()].flatMap((cost) => cost ?? []);

/** Whether the player can pay. Shows a message if not. */
export function canPay(data: ActivityPagodaData, draws: number): boolean {
  const costs = costsFor(data, draws);
  return costs.length > 0 && GameModules.ItemModel.checkItemsEnough(costs);
}

export interface PagodaBoxCell extends PagodaBoxCellSkin {}
export class PagodaBoxCell extends ItemRenderer<{ layer: number }> {
  protected override dataChanged(): void {
    const { layer } = this.data;
    this.frameImg.source = QualityUtil.getItemQualityFrameBg(FRAMES[layer - 1]);
    this.boxImg.source = `pagoda_box_${layer}`;
    this.light(false);
  }

  light(isLit: boolean): void {
    this.selectImg.visible = isLit;
  }
}

export interface PagodaLevelItem extends PagodaLevelItemSkin {}
/** A layer with its boxes. A tap shows their content. */
export class PagodaLevelItem extends Component {
  private layer: LayerRow | undefined;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.layerGroup.addClickEvent(() => {
      if (this.layer) openWindow('PagodaLayerRewardInfoPanel', this.layer.index);
    });
  }

  get boxes(): PagodaBoxCell[] {
    return this.boxList.children as PagodaBoxCell[];
  }

  show(layer: LayerRow, isCurrent: boolean, hasShade: boolean): void {
    this.layer = layer;
    const { index } = layer;
    this.currentState = `layer${index}`;
    this.layerImg.source = `pagoda_layer_${index}`;
    this.layerLab.text = text(LAYER, index);
    this.bg.visible = this.playerGr.visible = isCurrent;
    this.lightImgL.source = this.lightImgR.source = isCurrent ? 'dbt_bm_dl01' : 'dbt_bm_dl02';
    this.boxList.updateData(Array.from({ length: BOXES[index - 1] ?? 1 }, () => ({ layer: index })));
    this.boxList.tint = isCurrent || !hasShade ? WHITE : GREY;
    if (!isCurrent) return;
    const { FashionModel } = GameModules;
    this.playerIcon.data = {
      avatar: FashionModel.GetCurFashionSkin(HEAD),
      frame: FashionModel.GetCurFashionSkin(FRAME),
    };
  }
}

/**
 * Creates the path of a light over the boxes, once or several times. It stops at a random box, because the server sends the reward
 * afterwards.
 */
export function lightsOver<Box>(boxes: readonly Box[], random = Math.random): LightRun<Box | null>['lights'] {
  const rounds = 1 + Math.floor(random() * 3);
  const steps = Math.max(1, boxes.length * rounds + Math.floor(random() * (boxes.length + 1)));
  return Array.from({ length: steps }, (_, i) => {
    const box = boxes[i % boxes.length];
    if (i === steps - 1) return [[box, SLOW] as const];
    const half = Math.max(SLOW - FASTER * i, FAST) / 2;
    return [[box, half] as const, [null, half] as const];
  }).flat();
}

export interface PagodaMainPanel extends PagodaMainPanelSkin {}
/** Main window. Each draw opens a box on the player's layer and moves him up or down. */
export class PagodaMainPanel extends eventWindow<ActivityPagodaData>({
  type: PAGODA,
  events: [`ITEM_UPDATE ${TICKET}`, 'ITEM_UPDATE 1', 'Recharge_Info_Update', `SAME_LOGIN_RECORD_UPDATE ${LOOKED}`],
}) {
  static override IS_FULL = true;
  static override VIEW_POP_ANIMATION_SHOW = false;
  /** True from the start of the animation until the reply arrives. */
  private isDrawing = false;
  private lightsSince = 0;
  private afterLights: (() => void) | undefined;

  protected override initUI(): void {
    this._AddClick(this.drawOnceBtn, () => this.beginDraw(ONCE));
    this._AddClick(this.drawTenBtn, () => this.beginDraw(TEN));
    this._AddClick(this.packageBtn, () => openWindow('PagodaShopView'));
    this._AddClick(this.helpBtn, () => openWindow('PagodaHelpPanel'));
    this._AddClick(this.maskLayer, this.skip);
  }

  private get levels(): PagodaLevelItem[] {
    return [this.levelItem_0, this.levelItem_1, this.levelItem_2, this.levelItem_3, this.levelItem_4];
  }

  protected override OnOpen(): void {
    this.isDrawing = false;
    this.stopLights();
    this.currencyList.updateData([{ itemId: TICKET, callBack: () => openWindow('PagodaShopView') }]);
    super.OnOpen();
  }

  protected override OnResume(): void {
    const Results = classOf('PagodaGetRewardPanel');
    if (Results) GameModules.ViewManager.close(Results as never);
  }

  /** Hides the red dot until the next login. */
  protected override OnClose(): void {
    this.stopLights();
    if (this.activity?.isShowRedPoint()) GameModules.TemporaryRecordsModel.setLoginRecord(LOOKED, true);
  }

  protected draw(data: ActivityPagodaData): void {
    const skin = data.getTypeConfig()?.skin ?? 1;
    this.currentState = `skin${skin}`;
    showCosts(this.onceCostList, costsFor(data, ONCE));
    showCosts(this.tenCostList, costsFor(data, TEN));
    UIUtils.ShowRedPoint(this.drawOnceBtn, data.isDrawWaiting(ONCE));
    UIUtils.ShowRedPoint(this.drawTenBtn, data.isDrawWaiting(TEN));
    UIUtils.ShowRedPoint(this.packageBtn, data.isShowPackRedPoint());
    // Keep the boxes while the light is moving.
    if (!this.afterLights)
      for (const [i, layer] of data.layers.entries())
        this.levels[i]?.show(layer, layer.index === data.record, skin === 1);
    this.countLab.text = String(data.score);
    const boxes = onBar(data.getBoxReward()).map((box) => ({ ...box, label: text(TIMES, box.score) }));
    this.boxes.show(data.score, boxes, {
      isEven: true,
      claim: ({ score }) => this.claimOne(Step.Claim, score),
    });
  }

  private beginDraw(draws: number): void {
    const { activity } = this;
    if (!activity || this.isDrawing || !canPay(activity, draws)) return;
    this.isDrawing = true;
    const release = (): void => {
      this.isDrawing = false;
    };
    this.playDrawAnim(activity.record, () => {
      if (!this.operate(Step.Draw, draws, 0, release, release)) release();
    });
  }

  private playDrawAnim(layer: number, done: () => void): void {
    const boxes = this.levels[layer - 1]?.boxes ?? [];
    if (!boxes.length) {
      done();
      return;
    }
    this.maskLayer.visible = true;
    this.lightsSince = GameModules.GameServer.serverTimeMilli;
    this.afterLights = done;
    const light = (box: PagodaBoxCell | null, isLit: boolean): void => box?.light(isLit);
    runLight({ lights: lightsOver(boxes), light, done: () => this.endLights() }, this.maskLayer);
  }

  /** Skips the animation and draws immediately. */
  private skip(): void {
    if (GameModules.GameServer.serverTimeMilli - this.lightsSince > HURRY) this.endLights();
  }

  private stopLights(): void {
    TimerManager.ins().removeAll(this.maskLayer);
    this.afterLights = undefined;
    this.maskLayer.visible = false;
  }

  private endLights(): void {
    const { afterLights } = this;
    this.stopLights();
    afterLights?.();
  }
}
