/*
 * Shows the ranking chosen in `current.type` and, on a second page, its rewards. The model holds
 * the server's replies; they are turned into rows of one common shape, plus a row for the player
 * or his camp at the bottom. Two messages drive the redraw: one for new data and one for a switch
 * of the ranking. The request for a newly chosen ranking comes from the surrounding window, while
 * this page requests on opening and at intervals.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { UserInfo } from '../../../core/session/UserInfo';
import { text } from '../../../core/text/words';
import { TimerManager } from '../../../core/timers/TimerManager';
import { BaseView } from '../../../core/view/BaseView';
import { RankRewardPage } from '../../../ui/ranks';
import { isOwn, ownRow, rankRows, rewardRows } from '../../../ui/ranks/rows';
import type { RivalRankRow } from './CrossRivalRankItem';
import { current, RivalRank, rewardTable } from './types';

/**
 * One minute at 60 frames per second.
 */
const REFRESH_FRAMES = 3600;
/** Titles of the columns by ranking. */
const HEADS: Readonly<Record<RivalRank, readonly [name: number, score: number]>> = {
  [RivalRank.Camps]: [30104010, 30104013], // 仙域 / 阵营积分
  [RivalRank.Players]: [30020033, 30104014], // 玩家 / 个人积分
  [RivalRank.Defenders]: [30020033, 30104015], // 玩家 / 守土战绩
};

const event = () => GameModules.CrossRivalModel;

/** The server's ranking; undefined until it has arrived. */
function replyOf(type: RivalRank) {
  const { campRankInfo, playerRankInfo, playerDefRankInfo } = event();
  if (type === RivalRank.Camps) return campRankInfo;
  return type === RivalRank.Players ? playerRankInfo : playerDefRankInfo;
}

function campRows(): RivalRankRow[] {
  // Sorts a copy, since sorting works in place and the list belongs to the model. Camps with equal
  // scores keep the server's order and get successive ranks: scores 50, 80, 50 become 80, 50, 50
  // with ranks 1, 2, 3.
  const camps = [...(event().campRankInfo?.list ?? [])].sort((a, b) => b.score - a.score);
  return camps.map(({ camp, score, flag }, i) => ({
    rankItemData: { rank: i + 1, name: '', power: 0 },
    score,
    type: RivalRank.Camps,
    camp,
    flag,
  }));
}

function playerRows(type: RivalRank): RivalRankRow[] {
  const { playerRankInfo, playerDefRankInfo } = event();
  const list = (type === RivalRank.Players ? playerRankInfo : playerDefRankInfo)?.list ?? [];
  // Keeps the server's order. Score and camp are looked up by position, so `rankRows` has to
  // return one row per entry in the same order.
  return rankRows(list).map(({ rankItemData }, i) => ({
    rankItemData,
    score: list[i].score,
    type,
    camp: list[i].camp,
    flag: type === RivalRank.Players ? (event().getCampInfo(list[i].camp)?.flag ?? 0) : undefined,
  }));
}

/** The row of the player or his camp, for the bottom of the list. */
function ownOf(rows: readonly RivalRankRow[]): RivalRankRow {
  const { type } = current;
  const camp = event().getCrossRivalCamp();
  const { playerRankInfo, playerDefRankInfo } = event();
  const players = (type === RivalRank.Players ? playerRankInfo : playerDefRankInfo)?.list ?? [];
  // Player rows run parallel to the server's list, so the position found there also fits `rows`.
  // If the player is not ranked, the position is -1, the row is undefined, and the values below
  // come from the model instead.
  const own = type === RivalRank.Camps ? rows.find((row) => row.camp === camp) : rows[players.findIndex(isOwn)];
  const info = event().getCampInfo(camp);
  const scores = {
    [RivalRank.Camps]: info?.score ?? 0,
    [RivalRank.Players]: event().getScore(),
    [RivalRank.Defenders]: event().getDefKill(),
  };
  const { rankItemData } = ownRow(own?.rankItemData.rank);
  return {
    rankItemData: { ...rankItemData, serverId: own?.rankItemData.serverId ?? UserInfo.ServerID ?? 0 },
    score: own?.score ?? scores[type],
    type,
    camp,
    flag: type === RivalRank.Defenders ? undefined : (info?.flag ?? 0),
  };
}

export interface CrossRivalRankPanel extends CrossRivalRankPanelSkin {}
/** The ranking of camps, players or defenders. */
export class CrossRivalRankPanel extends BaseView {
  static override NAME = 30033725; // 排行

  protected override OnOpen(): void {
    // The arrow functions keep arguments of the message out of `isOther`. Both observers are in
    // place before the first request.
    this.observe(MessageDef.CROSS_RIVAL_RANK_INFO_UPDATE, () => this.onRankInfo());
    this.observe(MessageDef.CROSS_RIVAL_RANK_TAB_UPDATE, () => this.showType());
    this.showType();
    this.request();
    TimerManager.ins().doFrame(REFRESH_FRAMES, 0, this.request, this);
  }

  protected override OnClose(): void {
    TimerManager.ins().removeAll(this);
  }

  /**
   * Reads the type at the time of the call, so the repeated job follows a switch of the ranking.
   */
  private request(): void {
    event().sendRankInfo(current.type);
  }

  private showType(): void {
    const [name, score] = HEADS[current.type];
    this.nameHead.text = text(name);
    this.scoreHead.text = text(score);
    this.onRankInfo(true);
  }

  private onRankInfo(isOther = false): void {
    const rows = current.type === RivalRank.Camps ? campRows() : playerRows(current.type);
    this.list.updateData(rows, isOther);
    this.selfItem.data = ownOf(rows);
    // The notice for an empty list waits for the reply; until then, missing data does not count as
    // an empty ranking.
    this.emptyGroup.visible = !!replyOf(current.type) && !rows.length;
  }
}

/** Rewards by rank. */
export class CrossRivalRankRewardPanel extends RankRewardPage {
  static override NAME = 30020036; // 奖励

  /**
   * Builds the rows anew at each call, so the observer below gets the table as it stands after the
   * switch.
   */
  protected override rows = () => rewardRows(rewardTable());

  protected override OnOpen(): void {
    super.OnOpen();
    this.observe(MessageDef.CROSS_RIVAL_RANK_TAB_UPDATE, () => this.list.updateData(this.rows(), true));
  }
}
