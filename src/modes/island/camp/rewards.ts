/*
 * Fills the reward pages of the island war: a tabbed window with camp goals and packs, a window
 * with rewards for the player's credit, and the ore shop. The pages keep no copy of the numbers;
 * their draw methods read `IslandModel`, the config tables and the item or purchase counts anew,
 * and bus events trigger another draw. The static red-dot checks read the same sources, so they
 * need no open window. The shop's static `isShowRed` flag is the exception: it is kept here and
 * outlives a single opening.
 */
import { dispatch } from '../../../core/bus/MessageCenter';
import { records } from '../../../core/config/rows';
import { GameModules } from '../../../core/modules/GameModules';
import { text, tip } from '../../../core/text/words';
import { UIUtils } from '../../../core/ui/UIUtils';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { BaseView } from '../../../core/view/BaseView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { frame } from '../../../engine';
import { ShopTab } from '../../../shop/shop/rows';
import { RankItem } from '../../../ui/popups/cells/RankItem';
import { RewardState } from '../../../ui/progress/MilestoneBar';
import { type TrackStep, waysOf } from '../../../ui/progress/TrackRow';
import { isOwn, ownRow } from '../../../ui/ranks/rows';
import { CommonExchangeShopPanel, canExchange, exchangesOf, PackCell, type ShopEntry } from '../../../ui/shop';
import { hasFreePack, type PackRow, packRows } from '../../../ui/shop/packs';
import { type SystemPage, TabPopup } from '../../../ui/window';
import { IslandItem, IslandPlayerState, Stage } from '../constants';
import { IslandMessageDef } from '../IslandMessageDef';
import type { IslandTables } from '../tables';
import { Words } from '../words';
import { isEntranceShown } from './looks';

const TASK_HELP = 118;
/** Visible height of the list in px. */
const VIEW = 700;

// ---- shared tasks of the camp

type Cooperation = NonNullable<IslandTables['IslandCooperationConfig'][number]>;

/**
 * Merges with the class of the same name, so the parts that the skin defines, such as `bar` and
 * `itemIcon`, are typed as its members without being declared again.
 */
export interface IslandTaskItem extends IslandTaskItemSkin {}
/** A goal for the number of packs that the whole camp buys. The reward is sent by mail. */
export class IslandTaskItem extends ItemRenderer<Cooperation> {
  protected override dataChanged(): void {
    const { id, counts, rewards } = this.data;
    const { cooperationCount } = GameModules.IslandModel;
    // `rewards` may be a single reward or a list. Wrapping and flattening handles both, and the
    // icon shows just the first entry.
    [this.itemIcon.data] = [rewards].flat();
    this.bar.maximum = counts;
    // The count can exceed the goal, so it is capped: 120 packs towards a goal of 100 show as 100
    // of 100.
    this.bar.value = Math.min(cooperationCount, counts);
    this.currentState = GameModules.IslandModel.checkUnlockCooperationReward(id) ? 'done' : 'locked';
  }
}

export interface IslandTaskPanel extends IslandTaskPanelSkin {}
export class IslandTaskPanel extends BaseView {
  static override NAME = Words.CooperationTab;

  protected override OnOpen(): void {
    this.draw();
    this.observe(IslandMessageDef.ISLAND_COOPERATION_COUNT_UPDATE, this.draw);
    this.observe(IslandMessageDef.ISLAND_COOPERATION_RECORD_UPDATE, this.draw);
  }

  private draw(): void {
    const model = GameModules.IslandModel;
    // As a number, the flag sorts open goals (0) before reached ones (1). The sort is stable, so
    // goals within either group keep their order.
    const isReached = ({ id }: Cooperation): number => Number(model.checkUnlockCooperationReward(id));
    this.countLabel.text = text(Words.CooperationCount, model.cooperationCount);
    this.list.updateData(
      records(GameModules.Config.IslandCooperationConfig).sort((a, b) => isReached(a) - isReached(b)),
    );
  }
}

const bought = (shopId: number): number => GameModules.RechargeModel.getBuyCount(shopId);
/**
 * Builds the rows anew on each call, so limits and purchase counts are current. An id without a
 * row in `ShopConfig` yields an empty array, which `flatMap` drops.
 */
const packs = (): PackRow[] =>
  packRows(
    (GameModules.Config.IslandBaseConfig?.islandBoxPack ?? []).flatMap((shopId) => {
      const row = GameModules.Config.ShopConfig?.[shopId];
      return row ? { shopId, limit: row.limit, limitType: row.limitType ?? 0 } : [];
    }),
    bought,
  );

export class IslandPackItem extends PackCell {
  protected override readonly shines = true;
}

export interface IslandPackPanel extends IslandPackPanelSkin {}
/** Offers packs for the war. */
export class IslandPackPanel extends BaseView {
  static override NAME = Words.PacksTab;

  static checkShowRedPoint(): boolean {
    // Passing false keeps the check silent: evaluating a red dot must not pop up a tip.
    return IslandTaskMainView.openCheck(false) && isEntranceShown() && hasFreePack(packs());
  }

  protected override OnOpen(): void {
    this.draw();
    const { ISLAND_COOPERATION_COUNT_UPDATE: count, ISLAND_COOPERATION_RECORD_UPDATE: record } = IslandMessageDef;
    for (const event of ['Recharge_Info_Update', 'Shop_Buy_Item', count, record]) this.observe(event, this.draw);
  }

  protected override playerChanged(): void {
    this.draw();
  }

  private draw(): void {
    this.list.replaceRows(packs(), ({ shopId }) => shopId);
  }
}

export class IslandTaskMainView extends TabPopup {
  /**
   * Allows the window during the fight stage as long as the player's camp is not lost. Only an
   * explicit `false` silences the tip; any other argument still explains the refusal. During the
   * fight a lost camp is the sole cause of refusal, so the stage alone picks the text.
   */
  static override openCheck(showTip: unknown = true): boolean {
    const { stage, state } = GameModules.IslandModel;
    const isOut = state === IslandPlayerState.LoseCamp;
    if (stage === Stage.Fight && !isOut) return true;
    if (showTip !== false) tip(stage === Stage.Fight ? Words.CampIsOut : Words.NotFighting);
    return false;
  }

  protected override OnOpen(...args: Parameters<TabPopup['OnOpen']>): void {
    super.OnOpen(...args);
    // The packs are sold only during the fights.
    this.observe(IslandMessageDef.STAGE_INFO_UPDATE, () => {
      // The stage is read again because this event does not imply that the fight is over; the shop
      // below sends it on closing as well.
      if (GameModules.IslandModel.stage !== Stage.Fight) this.CloseSelf();
    });
    this.observe(IslandMessageDef.LOSE_MYSELF_CAMP, this.CloseSelf);
  }

  protected override pages(): SystemPage[] {
    return [
      { page: IslandTaskPanel, help: TASK_HELP },
      { page: IslandPackPanel, red: 'IslandPack' },
    ];
  }
}

// ---- rewards for credit

const credit = (): number => GameModules.ItemModel.GetItemCount(IslandItem.CreditCount);

/** The player's rank among all players of the war. */
export class IslandScoreCell extends RankItem {}

export interface IslandScoreTaskPanel extends IslandScoreTaskPanelSkin {}
/** Rewards for the player's credit in a war. */
export class IslandScoreTaskPanel extends BaseEuiView {
  static checkShowRedPoint(): boolean {
    const model = GameModules.IslandModel;
    return (
      isEntranceShown() &&
      records(GameModules.Config.IslandTaskRewardConfig).some(
        ({ score }) => model.checkUnlockCreditReward(score) && !model.checkReceivedCreditReward(score),
      )
    );
  }

  /**
   * Events after which the stage, the credit or the claims may differ. `OnOpen` uses the list for
   * redrawing too. With the counter's id of -28, the last entry reads `ITEM_CHANGE_-28`.
   */
  static redEventListFun = (): string[] => [
    IslandMessageDef.STAGE_INFO_UPDATE,
    IslandMessageDef.ISLAND_INFO_UPDATE,
    IslandMessageDef.ISLAND_CREDIT_REWARD_UPDATE,
    `ITEM_CHANGE_${IslandItem.CreditCount}`,
  ];

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
  }

  protected override OnOpen(): void {
    this.commonWin.Title = text(Words.CreditRewards);
    this.draw();
    // Place 0 stands in until the ranking arrives.
    this.showPlace(0);
    GameModules.IslandModel.sendIslandPlayerRank(({ players }) => {
      // The reply may come after the window was closed. `findIndex` returns -1 for a player
      // outside the ranking, which gives place 0 again; index 4 gives place 5.
      if (this.isShow()) this.showPlace(1 + players.findIndex(isOwn));
    });
    for (const event of IslandScoreTaskPanel.redEventListFun()) this.observe(event, this.draw);
    const { IslandTaskRewardConfig } = GameModules.Config;
    // Counts the thresholds within the current credit. This relies on rows in ascending order of
    // score: with 3 reached, the last reached row has index 2. With none reached, the list is not
    // scrolled.
    const reached = records(IslandTaskRewardConfig).filter(({ score }) => score <= credit()).length;
    if (reached) frame.afterRender(() => UIUtils.ScrollToIndex(this.list, reached - 1, VIEW), this);
  }

  protected override playerChanged(): void {
    this.draw();
  }

  private showPlace(place: number): void {
    this.ownPlace.data = ownRow(place).rankItemData;
  }

  private draw(): void {
    const model = GameModules.IslandModel;
    const rows = records(GameModules.Config.IslandTaskRewardConfig);
    // Holds one way per row in row order, so `ways[i]` below belongs to the row with the same
    // index.
    const ways = waysOf(
      credit(),
      rows.map(({ score }) => score),
    );
    // The icon belongs to item 183 while the amount comes from the counter with id -28, hence the
    // fixed count.
    this.currencyItem.data = {
      itemId: IslandItem.Credit,
      fixCount: credit(),
      isNotAutoRefresh: true,
      isHideAddBtn: true,
      notExcuseIconClick: true,
    };
    this.list.updateData(
      rows.map(({ score, reward }, i): TrackStep => {
        const isReached = model.checkUnlockCreditReward(score);
        const isTaken = model.checkReceivedCreditReward(score);
        // Taken is tested first, because a claimed reward that still counts as reached would
        // otherwise show as waiting.
        const state = isTaken ? RewardState.Taken : isReached ? RewardState.Waiting : RewardState.Locked;
        // One request claims all available rewards.
        const tap = (): void => model.sendIslandReceiveCreditRewards();
        return { label: `${score}`, isReached, way: ways[i], sides: [{ rewards: reward, state }], tap };
      }),
    );
  }
}

// ---- shop

const goods = (): ShopEntry[] => exchangesOf(ShopTab.Island);

export interface IslandShopView extends CommonExchangeShopPanelSkin {}
/** Shop in which players pay with the ore of the island. */
export class IslandShopView extends CommonExchangeShopPanel {
  /** True until the player opens the shop for the first time. */
  static isShowRed = true;

  static checkShowRedPoint(): boolean {
    return IslandShopView.isShowRed && isEntranceShown() && goods().some(canExchange);
  }

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
  }

  protected override initCurrencyItemList(): void {
    this.currencyItemList.updateData([{ itemId: IslandItem.Ore }]);
  }

  protected override initViewUI(): void {
    // Counts down to the end of the week in `IslandOpenConfig`, not to the end of the current war.
    // Without a row for `matchId`, the end time is 0.
    this.initCountDown(GameModules.Config.IslandOpenConfig?.[GameModules.IslandModel.matchId]?.endTime ?? 0);
  }

  override getShopCfgList(): ShopEntry[] {
    return goods();
  }

  protected override OnClose(): void {
    // The flag is cleared on closing, and only if the dot would be shown at that moment. A player
    // who leaves while nothing can be exchanged keeps the flag, so the dot can still appear later.
    if (!IslandShopView.checkShowRedPoint()) return;
    IslandShopView.isShowRed = false;
    // Sent after the flag has changed, so a listener that runs `checkShowRedPoint` now gets false.
    dispatch(IslandMessageDef.STAGE_INFO_UPDATE);
  }
}
