/*
 * Shows the ranking with its gaps filled, and the daily and weekly rank rewards in a tabbed popup.
 * Opening the ranking asks the model for new data, and `draw` runs when the message for the reply
 * arrives. It merges the maps from the server with the player himself and with robots for ranks
 * that are missing there. The reward pages get functions, so own rank and rows are read when a
 * page calls them.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import type { Fighter } from '../../ui/people/SettlementPlayerIcon';
import { type RankEntry, rewardRows } from '../../ui/ranks/rows';
import { type SystemPage, TabPopup } from '../../ui/window/SystemWindow';
import { DAILY, placeRewardPage, WEEKLY } from '../base/PlaceRewardPage';

const TITLE = 30036507; // 天梯排行
const PODIUM = 3;
const model = () => GameModules.TopCombatModel;

/** Holder of a rank without a player. */
const robotAt = (rank: number): Fighter & RankEntry =>
  GameModules.FashionModel.CreateTopCombatRobotShowInfo(model().getRankRobotId(rank)) as never;

export interface TopCombatRankView extends TopCombatRankViewSkin {}
/** Ranking from the first rank. */
export class TopCombatRankView extends BaseEuiView {
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
  }

  protected override OnOpen(): void {
    this.commonWin.Title = text(TITLE);
    // OnOpen does not draw by itself: the board is filled when the reply to the request below
    // sends this message.
    this.observe(MessageDef.TOP_COMBAT_RANK_VIEW_UPDATE, this.draw);
    model().sendUpdateRankInfo();
  }

  private draw(): void {
    const ranking = model().getRankInfo();
    if (!ranking) return;
    const { count, rank: ownRank, rankMap, topMap } = ranking;
    // The ranks start at 1, so a count of 3 gives 1, 2, 3.
    const places = Array.from({ length: count }, (_, i) => i + 1);
    // The server may leave out the player. The board shows his current data.
    const own = { dbid: GameModules.ActorModel.actorID } as Fighter & RankEntry;
    // If rank 7 is missing from a map, the player appears there when his rank in the reply is 7,
    // and otherwise the robot for rank 7.
    const unlisted = (rank: number) => (rank === ownRank ? own : robotAt(rank));
    // The rank passed here comes from getSlefRank and falls back to initialRank, unlike the rank
    // in the reply, which only fills gaps.
    this.board.show(
      {
        rank: model().getSlefRank(),
        ranklist: places.map((rank) => rankMap[rank] ?? unlisted(rank)),
        toplist: places.slice(0, PODIUM).map((rank) => topMap[rank] ?? unlisted(rank)),
      },
      { scoreOf: () => undefined },
    );
  }
}

/** Players without a rank get no reward. */
const ownRank = (): number => Math.max(0, model().getChallengeInfo()?.rank ?? 0);

/**
 * Uses the ownRank function above, which turns −1 or missing challenge info into 0, and not the
 * fallback to initialRank.
 */
export const TopCombatRankRewardDayPanel = placeRewardPage(DAILY, () => ({
  rank: ownRank(),
  rows: rewardRows(GameModules.Config.TopCombatDayRankRewardConfig),
}));
export const TopCombatRankRewardWeekPanel = placeRewardPage(WEEKLY, () => ({
  rank: ownRank(),
  rows: rewardRows(GameModules.Config.TopCombatWeeklyRankRewardConfig),
}));

/** Daily and weekly rewards for ranks. */
export class TopCombatRankRewardWin extends TabPopup {
  protected override pages = (): SystemPage[] => [
    { page: TopCombatRankRewardDayPanel, type: 1 },
    { page: TopCombatRankRewardWeekPanel, type: 2 },
  ];
}
