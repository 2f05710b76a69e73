import { GameModules } from '../../core/modules/GameModules';
import { tip } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { Component } from '../../engine';
import { GameServer } from '../../net/clock/GameServer';
import type { Stack } from '../../ui/rows';
import { CommonBuyItemPanel } from '../../ui/trade/CommonBuyItemPanel';
import type { ChallengeInfo, Ladder } from './ladder';
import { stepsOf, sweepsFor } from './rules';
import type { StairsItem, StairsPlace } from './StairsItem';

const TOO_SOON = 30031409; // 对手名单刚刚换过，请稍候再换
const LEADERS = [1, 2, 3];
/** The best ranks, for which the climbing animation is skipped. */
const PLAIN_RANKS = 9;

export interface LadderStairs extends LadderStairsSkin {}
/** The staircase of a ranking, with a button that requests other opponents for a price. The window calls it when something has changed. */
export class LadderStairs extends Component {
  private ladder!: Ladder;
  /** The lowest shown rank. Kept as long as the player's own rank stays the same. */
  private lowest = { own: 0, rank: 0 };

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.refreshBtn.addClickEvent(() => this.refresh());
    Util.setIncludeInLayoutVisible(this.endGroup, false);
  }

  begin(ladder: Ladder): void {
    this.ladder = ladder;
    this.stairs.from = ladder.from;
    this.redraw();
  }

  /** Updates the ranking. While the player climbs, the update is postponed. */
  redraw(scroll = false): void {
    if (!this.stairs.isClimbing) this.draw(scroll);
  }

  /**
   * Plays the climbing animation after a victory. For the best ranks, and if the ranking has changed completely, only updates the display.
   */
  async climb(rank: number): Promise<void> {
    if (rank <= PLAIN_RANKS || this.ladder.model().getSlefRank() !== rank) {
      this.redraw();
      return;
    }
    await this.stairs.climb(rank, () => this.draw(false, true));
    this.ladder.from = this.stairs.from;
  }

  private draw(scroll: boolean, arrives = false): void {
    const { ladder, stairs } = this;
    this.showRefresh();
    const info = ladder.model().getChallengeInfo();
    if (!info) return;
    const own = ladder.model().getSlefRank();
    if (this.lowest.own !== own) this.lowest = { own, rank: ladder.lowest(own) };
    const place = (rank: number): StairsPlace => this.placeOf(info, rank, own, arrives);
    stairs.show(LEADERS.map(place), stepsOf(info.challengeList, own, this.lowest.rank).map(place));
    if (scroll) stairs.scrollToSelf();
  }

  private placeOf({ infoMap, challengeList }: ChallengeInfo, rank: number, own: number, arrives: boolean): StairsPlace {
    const { ladder } = this;
    const isSelf = rank === own;
    const holder = infoMap[rank] ?? ladder.robot(ladder.model().getRankRobotId(rank)) ?? { dbid: '' };
    const cost = ladder.cost();
    const isSwept = ladder.isSwept(rank, own);
    return {
      rank,
      isSelf,
      player: isSelf ? GameModules.FashionModel.GetShowServerData() : holder,
      arrives: isSelf && arrives,
      isClosed: !ladder.isOpen(),
      ...(!isSelf && !isSwept && challengeList.includes(rank) && { fight: () => this.fight(holder.dbid, rank) }),
      ...(isSwept && cost && { sweep: (count) => this.sweep(count), sweeps: sweepsFor(this.held(cost), cost) }),
    };
  }

  private readonly held = ({ id }: Stack): number => GameModules.ItemModel.GetItemCount(id);

  /** Whether the player can afford `times` fights. Tells him the reason if not. */
  private canPay(times: number): boolean {
    const { ladder } = this;
    const cost = ladder.cost();
    if (!ladder.isOpen() || !cost) {
      tip(ladder.closed);
      return false;
    }
    const shop = ladder.shopOf?.(cost.id);
    const isEnough = GameModules.ItemModel.checkItemEnough(cost.id, cost.count * times, true, 1, 0, 0, !shop);
    if (!isEnough && shop) CommonBuyItemPanel.show(shop, cost.count);
    return isEnough;
  }

  private fight(enemy: string, rank: number): void {
    if (this.canPay(1)) this.ladder.fight(enemy, rank);
  }

  private sweep(times: number): void {
    if (this.canPay(times)) this.ladder.model().sendSweepReward(times);
  }

  /** Updates the sweep buttons after the player's tickets changed. Does not redraw the others, since a climbing animation may follow. */
  showSweeps(): void {
    const cost = this.ladder.cost();
    if (!cost || this.stairs.isClimbing) return;
    const sweeps = sweepsFor(this.held(cost), cost);
    for (const cell of this.stairs.cellsOf(({ sweep }) => !!sweep)) cell.data = { ...cell.data, sweeps };
  }

  // ---- new opponents

  private get waits(): boolean {
    return this.ladder.model().getChllengeRefreshTime() > GameServer.serverTime;
  }

  private showRefresh(): void {
    const { waits } = this;
    const cost = this.ladder.refreshCost();
    if (cost) this.refreshCost.setPropData(cost);
    Util.setIncludeInLayoutVisible(this.refreshCost, !!cost && !waits);
    Util.setIncludeInLayoutVisible(this.refreshLab, waits);
    if (!waits) return;
    this.refreshLab.SetCallbackFunc(this.showRefresh, this);
    this.refreshLab.SetEndTime(this.ladder.model().getChllengeRefreshTime());
  }

  private refresh(): void {
    const cost = this.ladder.refreshCost();
    if (this.waits) tip(TOO_SOON);
    else if (cost && GameModules.ItemModel.checkItemEnough(cost.id, cost.count))
      this.ladder.model().sendRefreshChallengeList();
  }

  /** The step above the player, for tutorials. */
  get nextFight(): StairsItem | undefined {
    const own = this.ladder.model().getSlefRank();
    const { challengeList = [] } = this.ladder.model().getChallengeInfo() ?? {};
    const next = Math.max(...challengeList.filter((rank) => rank < own));
    return this.stairs.cellOf(({ rank }) => rank === next);
  }
}
