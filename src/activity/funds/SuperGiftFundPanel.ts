/*
 * Shows the growth funds as tabs of one page, and offers the paid rewards of a fund in a second
 * window. Neither keeps a fund object: both find it again by its kind among the running, unlocked
 * funds whenever `activity` is read. A tap on a tab therefore only changes the chosen kind and
 * refreshes, and draw fills the tabs, tiers, price and tree from the fund found then.
 */
import { chain, scale } from '../../core/effects/chain';
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import type { ItemTapEvent } from '../../engine';
import { rewardState } from '../../ui/progress/MilestoneBar';
import { type TrackStep, waysOf } from '../../ui/progress/TrackRow';
import { openWindow } from '../../ui/windows';
import { eventPage, Guard } from '../base/eventWindow';
import { allOf, type Offer, offerWindow } from '../base/passes/OfferWindow';
import { Side } from '../privileges/rules';
import type { ActivityFundData } from './ActivityFundData';
import { fundName, fundSays, fundTitle } from './kinds';
import { FUND, FUND_KINDS, FundKind, type FundTier } from './rules';

const LEVEL = 30020021; // {0}级
const PLANTS = 30033625; // 点
const POINTS = 30033899; // {0}活跃
const BOSSES = 30034106; // {0}只
/**
 * Number of tree pictures, numbered from 0 to 3.
 */
const TREES = 4;

/**
 * Texts for the requirement of a tier. For chapters the number is an id, and an id without a
 * config row gives an empty text.
 */
const labels: Record<FundKind, (need: number) => string> = {
  [FundKind.Level]: (need) => text(LEVEL, need),
  [FundKind.BoxLevel]: (need) => text(LEVEL, need),
  [FundKind.Chapter]: (need) => GameModules.Config.LevelConfig?.[need]?.name ?? '',
  [FundKind.Plants]: (need) => need + text(PLANTS),
  [FundKind.DailyPoints]: (need) => text(POINTS, need),
  [FundKind.Bosses]: (need) => text(BOSSES, need),
};

interface Tab {
  type: FundKind;
  isSelect: boolean;
  isRed: boolean;
}

export interface SuperGiftFundTab extends SuperGiftFundTabSkin {}
export class SuperGiftFundTab extends ItemRenderer<Tab> {
  protected override dataChanged(): void {
    const { type, isSelect, isRed } = this.data;
    this.currentState = isSelect ? 'chosen' : 'normal';
    this.nameLab.text = fundName(type);
    UIUtils.ShowRedPoint(this, isRed);
  }
}

/** Running funds whose conditions the player meets, in tab order. */
const openFunds = (): ActivityFundData[] =>
  FUND_KINDS.flatMap((kind) => {
    // An empty array makes flatMap drop a fund that is missing or locked, while the others keep
    // their order.
    const fund: ActivityFundData | null = GameModules.ActivityModel.GetFundDataByType(kind);
    return fund?.CheckFundUnlock() ? [fund] : [];
  });

export interface SuperGiftFundPanel extends SuperGiftFundPanelSkin {}
/** Growth funds, each with a tree that grows with the player's progress. */
export class SuperGiftFundPanel extends eventPage<ActivityFundData>({
  type: FUND,
  guard: Guard.Selling,
  events: ['Recharge_Info_Update', 'CHAPTER_INFO_UPDATE', 'BOX_LEVEL_UPDATE'],
}) {
  /**
   * Undefined until the first tap or draw; the first open fund is used until then.
   */
  private chosen: FundKind | undefined;
  /**
   * Number of the picture shown last. No picture has -1, so the first draw sets one in any case.
   */
  private tree = -1;

  static checkFundRed = (): boolean => openFunds().some((fund) => SuperGiftFundPanel.checkFundRewardCanRecevie(fund));
  static checkFundRewardCanRecevie = (fund: ActivityFundData | null): boolean =>
    !!fund?.CheckFundUnlock() && fund.checkReceive();

  override get activity(): ActivityFundData | null {
    const funds = openFunds();
    // If the chosen fund is no longer open, the page falls back to the first open one, and to null
    // if there is none.
    return funds.find(({ row }) => row?.type === this.chosen) ?? funds[0] ?? null;
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.tabList.addEventListener('itemTap', ({ item }: ItemTapEvent) => {
      this.chosen = (item as Tab).type;
      this.refresh();
    });
    // The fund is looked up at the time of the tap, so the payment belongs to the tab that is
    // chosen then.
    this.buyBtn.addClickEvent(() => GameModules.RechargeModel.sendRecharge(this.activity?.row?.rechargeId ?? 0));
  }

  protected override OnOpen(...args: unknown[]): void {
    super.OnOpen(...args);
    // The middle swing covers 5 degrees and takes twice as long as the outer ones with 2.5, which
    // keeps the speed even. It ends upright, so another round can follow without a jump.
    chain(
      this.treeImg,
      [
        [45, { rotation: 2.5 }],
        [90, { rotation: -2.5 }],
        [45, { rotation: 0 }],
      ],
      true,
    );
  }

  protected draw(data: ActivityFundData): void {
    const { row, tiers } = data;
    if (!row) return;
    // Keeps the kind that is really drawn. After a fallback the page then stays on this fund, even
    // if the earlier one opens again.
    this.chosen = row.type;
    this.tabList.updateData(
      openFunds().map((fund): Tab => {
        const type = fund.row!.type;
        return { type, isSelect: type === row.type, isRed: fund.checkReceive() };
      }),
    );
    this.bannerImg.source = row.banner;
    this.nameLab.text = fundTitle(row.type);
    this.descLab.text = fundSays(row.type);
    this.list.updateData(this.steps(data));
    // Scroll to the reached step; for the main quest to the current level.
    const reached = tiers.filter(({ param }) => param <= data.GetFundExp()).length;
    // The key changes with the tab and with the number of reached steps, such as when a new step
    // is reached. With three reached steps the list moves to index 2, with none to index 0.
    this.scrollOnce(this.list, `${row.type} ${reached}`, () => this.list.moveToIndex(Math.max(0, reached - 1)));
    this.buyBtn.setPriceById(row.rechargeId);
    this.currentState = data.IsFundActiveExtra() ? 'bought' : 'offered';
    // Counts only fulfilled tiers, unlike the scroll position: a player in chapter 12 is scrolled
    // to that tier, but it adds nothing to the tree until the chapter is passed. Without tiers the
    // divisor 1 prevents a division by zero.
    this.grow(tiers.filter(({ param }) => data.CheckFundRewardActive(param)).length / Math.max(1, tiers.length));
  }

  /** Shows the progress of the fund as a growing tree. */
  private grow(share: number): void {
    // Rounding up lets the first tier already change the tree. With ten tiers, one gives ceil(0.3)
    // = 1, and seven give ceil(2.1) = 3, the last picture.
    const tree = Math.min(TREES - 1, Math.ceil(share * (TREES - 1)));
    // Without this, each refresh would replay the growing animation for an unchanged tree.
    if (tree === this.tree) return;
    this.tree = tree;
    this.treeImg.source = `fund_tree_${tree}`;
    chain(this.treeGroup, [
      [0, scale(0.6)],
      [6, scale(1.1)],
      [5, scale(1)],
    ]);
  }

  private steps(data: ActivityFundData): TrackStep[] {
    const isBought = data.IsFundActiveExtra();
    const ways = waysOf(
      data.GetFundExp(),
      data.tiers.map(({ param }) => param),
    );
    return data.tiers.map(({ type, param, rewards, eRewards }: FundTier, i) => {
      const isReached = data.CheckFundRewardActive(param);
      // A bit mask with one bit for each side: 1 after the free side is claimed, 3 after both.
      const taken = data.getRecordsCount(param);
      return {
        label: labels[type]?.(param) ?? '',
        isReached,
        way: ways[i],
        sides: [
          { rewards, state: rewardState(isReached, !rewards.length || !!(taken & Side.Free)) },
          {
            rewards: eRewards,
            state: rewardState(isReached && isBought, !eRewards.length || !!(taken & Side.Paid)),
            isLocked: !isBought,
          },
        ],
        // The paid side of an unbought fund leads to the offer for this kind. Otherwise the claim
        // is sent without naming the tapped tier.
        tap: ({ isLocked }) => void (isLocked ? openWindow('FundBuyWin', true, type) : this.claimOne(0)),
      };
    });
  }
}

/** All rewards of a fund for buyers. */
export class FundBuyWin extends offerWindow<ActivityFundData>({ type: FUND, guard: Guard.Selling }) {
  private kind: FundKind | undefined;

  override get activity(): ActivityFundData | null {
    // No fallback to another fund here, since the player would then be offered a purchase he did
    // not ask for.
    return openFunds().find(({ row }) => row?.type === this.kind) ?? null;
  }

  protected override OnOpen(isWanted?: boolean, kind = openFunds()[0]?.row?.type): void {
    // Must come before the inherited OnOpen, so that `activity` finds the right fund as soon as it
    // is read.
    this.kind = kind;
    super.OnOpen(isWanted);
  }

  /**
   * Lists only the paid sides of all tiers, reached or not; the free sides are no part of the
   * purchase.
   */
  protected override offers(fund: ActivityFundData): Offer[] {
    if (!fund.row) return [];
    const rewards = allOf(fund.tiers.map(({ eRewards }) => eRewards));
    const isBought = fund.IsFundActiveExtra();
    return [{ name: fundTitle(fund.row.type), rewards, payId: fund.row.rechargeId, isBought }];
  }
}
