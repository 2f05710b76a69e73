/*
 * Contains the windows around the pagoda's main panel: results of a draw, contents of a layer,
 * rules and ticket packs. Those built on eventWindow receive the activity data in draw, which
 * refreshes what depends on it, while OnOpen takes the arguments of the caller. Results run from
 * listDrawn through byLayer into one PagodaRewardItem per layer. Drawing again goes through the
 * same cost helpers as the main panel, so prices and the check before paying agree.
 */
import { GameModules } from '../../core/modules/GameModules';
import { TextFlowUtils } from '../../core/text/TextFlowUtils';
import { text } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { showInColumns } from '../../ui/columns';
import type { RewardInfo } from '../../ui/popups/rewards/rewardList';
import type { Stack } from '../../ui/rows';
import { eventWindow, Guard } from '../base/eventWindow';
import type { ActivityPagodaData } from './ActivityPagodaData';
import { canPay, costsFor, showCosts } from './PagodaMainPanel';
import { ONCE, PAGODA, Step, TEN, TICKET } from './rows';
import type { Chance } from './rules';

const LAYER = 30033798; // 第{0}层
const DRAWN = 30033800; // 开启 {0} 只宝箱，现在站在第 {1} 层
const POOL = 30033810; // 第{0}层宝箱
const HELP = 30020094; // 玩法说明
const SHOP = 30033820; // 登塔礼包
const RULES = [30033815, 30033816, 30033817, 30033818, 30033819]; // 每根登塔签开启所在层的一只宝箱。塔签不够时，可以用灵玉补足。 / 每开一只宝箱，有30%的机会登上一层，也有20%的机会回到第1层。开过顶层宝箱… / 越往上，宝箱里的奖励越好。点击各层，可以查看其中的奖励与概率。 / 标有数量的奖励拿完后不再出现，其余奖励的概率随之提高。 / 开启的次数越多，得到的登塔奖励越多。活动结束时，没领的奖励会由邮件寄出，剩余的…
const WHITE = 0xffffff;
/** Colours from the lowest layer up. */
const LAYER_COLORS = [8171398, 8952020, 11506139, 11776607, 13456493];
const [GREY, RED, INK] = [8026746, 16711680, 0x2f2a24];
const COLUMNS = 5;

// ---- drawn rewards

interface Group {
  layer: number;
  rewards: Stack[];
}

/** Sorts rewards by floor, the highest first. The order within a floor is kept. */
export function byLayer(drawn: readonly Stack[], layerOf: (one: Stack) => number): Group[] {
  const groups = new Map<number, Stack[]>();
  for (const one of drawn) {
    const layer = layerOf(one);
    // Appends to the layer's group, which keeps the order of drawing within it.
    groups.set(layer, [...(groups.get(layer) ?? []), one]);
  }
  // Rewards from layers 2, 3, 2 and -1 become the groups 3, 2 and -1, so rewards without a real
  // layer come last.
  return [...groups].map(([layer, rewards]) => ({ layer, rewards })).sort((a, b) => b.layer - a.layer);
}

/**
 * Merges with the class of the same name and types the parts of the skin, such as itemIcon. It has
 * no effect at run time, so the parts must exist in the skin.
 */
export interface PagodaRewardItemIcon extends PagodaRewardItemIconSkin {}
export class PagodaRewardItemIcon extends ItemRenderer<Stack> {
  protected override dataChanged(): void {
    const { id, count } = this.data;
    this.itemIcon.data = { id, count };
    this.nameLab.text = text(GameModules.Config.AssetsConfig?.[id]?.name ?? 0);
  }
}

export interface PagodaRewardItem extends PagodaRewardItemSkin {}
/** Rewards from one layer. */
export class PagodaRewardItem extends ItemRenderer<Group> {
  protected override dataChanged(): void {
    const { layer, rewards } = this.data;
    // Layers count from 1 and the colours from 0. A layer outside the table, such as -1, gets
    // white and, if it is not positive, an empty label.
    this.colorRect.fillColor = LAYER_COLORS[layer - 1] ?? WHITE;
    this.layerLab.text = layer > 0 ? text(LAYER, layer) : '';
    this.rewardList.updateData([...rewards]);
  }
}

export interface PagodaGetRewardPanel extends PagodaGetRewardPanelSkin {}
/** Rewards of the last draw, with a button for another draw without the animation. */
export class PagodaGetRewardPanel extends eventWindow<ActivityPagodaData>({
  type: PAGODA,
  guard: Guard.Known,
  end: 'stay',
  events: [`ITEM_UPDATE ${TICKET}`, 'ITEM_UPDATE 1'],
}) {
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddClick(this.drawOnceBtn, () => this.drawAgain(ONCE));
    this._AddClick(this.drawTenBtn, () => this.drawAgain(TEN));
  }

  protected override OnOpen(data: ActivityPagodaData, rewards: RewardInfo): void {
    super.OnOpen();
    this.Update(data, rewards);
  }

  /**
   * Receives the rewards of a further draw while the window is open, and fills it just as OnOpen
   * does.
   */
  protected override OnResume(data: ActivityPagodaData, rewards: RewardInfo): void {
    this.Update(data, rewards);
  }

  private Update(data: ActivityPagodaData, rewards: RewardInfo): void {
    // The filtered list serves both the number in the description and the groups below, so the two
    // match.
    const drawn = data.listDrawn(rewards);
    this.descLab.textFlow = TextFlowUtils.generateTextFlow(text(DRAWN, drawn.length, data.record));
    this.list.updateData(
      byLayer(drawn, (one) => data.getLayerByReward(one)),
      true,
    );
  }

  /**
   * Refreshes only prices and red dots, which change with the player's items. The rewards are set
   * by Update, so a redraw does not touch them.
   */
  protected draw(data: ActivityPagodaData): void {
    showCosts(this.onceCostList, costsFor(data, ONCE));
    showCosts(this.tenCostList, costsFor(data, TEN));
    const tickets = GameModules.ItemModel.GetItemCount(TICKET);
    // Only tickets light the dots, even if jade could pay. With 3 tickets, the single draw has a
    // dot and the draw of ten has none.
    UIUtils.ShowRedPoint(this.drawOnceBtn, tickets >= ONCE);
    UIUtils.ShowRedPoint(this.drawTenBtn, tickets >= TEN);
  }

  private drawAgain(draws: number): void {
    // The window can outlive the event, so the activity has to be checked before the costs.
    // Without enough to pay, no request is sent.
    if (this.activity && canPay(this.activity, draws)) this.operate(Step.Draw, draws);
  }
}

// ---- contents of a floor

export interface PagodaLayerRewardInfoCell extends PagodaLayerRewardInfoCellSkin {}
export class PagodaLayerRewardInfoCell extends ItemRenderer<Chance> {
  protected override dataChanged(): void {
    const { id, count, chance, limit, got } = this.data;
    // The same condition as in chancesOf, so a greyed prize also shows 0.00%. A limit of 0 means
    // no limit and never counts as used up.
    const isOut = limit > 0 && got >= limit;
    this.itemIcon.data = { id, count };
    // Sets the tint in both cases, because the same cell can receive another reward later.
    this.itemIcon.tint = isOut ? GREY : WHITE;
    this.chanceLab.text = `${chance.toFixed(2)}%`;
    this.limitLab.visible = limit > 0;
    // Shows what is left: a limit of 2 with 1 win gives "1/2". The lower bound prevents a negative
    // number.
    this.limitLab.text = `${Math.max(limit - got, 0)}/${limit}`;
    this.limitLab.textColor = isOut ? RED : INK;
  }
}

export interface PagodaLayerRewardInfoPanel extends PagodaLayerRewardInfoPanelSkin {}
/** Content of a layer's boxes, with the probabilities used by the server. */
export class PagodaLayerRewardInfoPanel extends eventWindow<ActivityPagodaData>({ type: PAGODA }) {
  private layer = 1;

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
  }

  protected override OnOpen(layer: number): void {
    // Stored before super.OnOpen(), so that any drawing started there already uses the requested
    // layer.
    this.layer = layer;
    this.commonWin.Title = text(POOL, layer);
    super.OnOpen();
  }

  protected draw(data: ActivityPagodaData): void {
    const { layers } = data;
    // Searches by the layer's own number, not by its position. An unknown layer leads to an empty
    // list.
    const layer = layers.find(({ index }) => index === this.layer);
    showInColumns(this.rewardList, layer ? data.getChances(layer) : [], COLUMNS);
    this.moveLab.text = data.describeMoves(this.layer);
  }
}

// ---- rules and sources of tickets

export interface PagodaHelpItem extends PagodaHelpItemSkin {}
export class PagodaHelpItem extends ItemRenderer<number> {
  protected override dataChanged(): void {
    // The index starts at 0, the printed steps at 1.
    this.stepLab.text = String(this.itemIndex + 1);
    this.descLab.textFlow = TextFlowUtils.generateTextFlow(text(this.data));
  }
}

export interface PagodaHelpPanel extends PagodaHelpPanelSkin {}
/**
 * Extends the plain view and not eventWindow, since the rules are fixed texts that need no
 * activity data.
 */
export class PagodaHelpPanel extends BaseEuiView {
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
  }

  protected override OnOpen(): void {
    this.commonWin.Title = text(HELP);
    // The order of the ids is the order of the numbered steps.
    this.list.updateData([...RULES]);
  }
}

export interface PagodaShopView extends PagodaShopViewSkin {}
/** Packs with tickets. */
export class PagodaShopView extends eventWindow<ActivityPagodaData>({
  type: PAGODA,
  events: ['Recharge_Info_Update', 'Shop_Buy_Item'],
}) {
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
  }

  protected override OnOpen(): void {
    this.commonWin.Title = text(SHOP);
    super.OnOpen();
  }

  protected draw(data: ActivityPagodaData): void {
    // Without a configured skin, the state is "skin1".
    this.currentState = `skin${data.getTypeConfig()?.skin ?? 1}`;
    // Rows are identified by shopId, not by their position in the list.
    this.list.replaceRows(data.packs, ({ shopId }) => shopId);
  }
}
