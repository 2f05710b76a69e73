/*
 * Lets the player browse the three rankings of a season, with one page for the standings and one
 * for the rewards. The selected ranking is a static field of the window that both pages read, so
 * they stay in step without knowing each other. Turning changes this field and then dispatches a
 * message: the standings page hides its board and sends a request, while the reward page rebuilds
 * its rows from the tables.
 */
import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { say } from '../../../core/text/say';
import { Util } from '../../../core/util/Util';
import { BaseView } from '../../../core/view/BaseView';
import { CountDownLabel } from '../../../ui/progress/CountDownLabel';
import { RankRewardPage } from '../../../ui/ranks/RankRewardPage';
import { MEDALS, rewardRows } from '../../../ui/ranks/rows';
import { type SystemPage, TabPopup } from '../../../ui/window/SystemWindow';
import { Ranking, type SeasonRanking } from '../messages';
import type { TopArenaTables } from '../tables';

const MINUTE = 60_000;
/** Ranks below the last 64 all have the same medal. */
const [LAST_MEDAL, ALL] = [64, 512];
const arena = () => GameModules.TopArenaModel;
const match = () => GameModules.Config.TopArenaOpenConfig?.[arena().getCurMatchId()];

/**
 * The Record type demands an entry for each ranking. The score title is a function, so its text is
 * looked up when a ranking is shown and not when the module loads.
 */
const looks: Record<Ranking, { banner: string; table: keyof TopArenaTables; score(): string }> = {
  [Ranking.Hot]: {
    banner: 'phb_bm_renqibang',
    table: 'TopArenaHotRankRewardConfig',
    score: () => say('获得支持'),
  },
  [Ranking.Battle]: { banner: 'phb_bm_dianfengbang', table: 'TopArenaBattleRankRewardConfig', score: () => '' },
  [Ranking.Bet]: { banner: 'phb_bm_bolebang', table: 'TopArenaBetRankRewardConfig', score: () => say('竞猜所得') },
};

/** The ranking `steps` further, in a circle. */
export const rankingAfter = (type: Ranking, steps: number): Ranking => ((((type + steps - 1) % 3) + 3) % 3) + 1;

/** Medal for a number of won tournament fights. */
const medalFor = (wins: number): number => {
  // The comparison is strict: place 64 keeps its own medal, while 128 becomes 512.
  const place = arena().getRankByScore(wins);
  return place > LAST_MEDAL ? ALL : place;
};

/**
 * The skin's commonWin is left out, so its type comes from TabPopup.
 */
export interface TopArenaRankMainWin extends Omit<TopArenaRankMainWinSkin, 'commonWin'> {}
/** The three rankings of a season and their rewards. */
export class TopArenaRankMainWin extends TabPopup {
  /** Ranking selected on both pages. */
  static curRankType = Ranking.Battle;

  protected override pages(): SystemPage[] {
    return [{ page: TopArenaRankPanel }, { page: TopArenaRankRewardPanel }];
  }

  protected override OnOpen(index = 0): void {
    // The static field outlives the window, so each opening resets it. This comes before the base
    // class runs, so that a page opened there already reads the right ranking.
    TopArenaRankMainWin.curRankType = Ranking.Battle;
    super.OnOpen(index);
    // The name of the ranking replaces the title.
    this.commonWin.Title = '';
    this.AddClick(this.leftBtn, () => this.turn(-1));
    this.AddClick(this.rightBtn, () => this.turn(1));
    this.AddClick(this.banner0, () => this.turn(-1));
    this.AddClick(this.banner1, () => this.turn(1));
    this.updateEndTime();
    this.updateViewUI();
  }

  private turn(steps: number): void {
    // The selection has to change before the message goes out, because the listeners read it to
    // decide what to load.
    TopArenaRankMainWin.curRankType = rankingAfter(TopArenaRankMainWin.curRankType, steps);
    dispatch(MessageDef.TOP_ARENA_ROOM_RANK_TAG_UPDATE);
    this.updateViewUI();
  }

  /** Shows the selected ranking between the previous and the next one. */
  private updateViewUI(): void {
    // From ranking 1, a step of −1 gives −1 % 3 = −1 in rankingAfter; adding 3 before the second
    // remainder turns this into 2, and so into ranking 3. The banners then show 3, 2 and 1.
    for (const [banner, steps] of [
      [this.banner0, -1],
      [this.banner1, 1],
      [this.banner2, 0],
    ] as const)
      banner.source = looks[rankingAfter(TopArenaRankMainWin.curRankType, steps)].banner;
  }

  private updateEndTime(): void {
    // Without a season the time is 0, which counts as past, so the countdown is hidden.
    const { settleTime = 0 } = match() ?? {};
    const hide = (): void => Util.setIncludeInLayoutVisible(this.timeGroup, false);
    if (settleTime <= GameModules.GameServer.serverTimeMilli) {
      hide();
      return;
    }
    Util.setIncludeInLayoutVisible(this.timeGroup, true);
    this.timeLabel.SetEndMilliTime(settleTime, CountDownLabel.TIMETEXT_TYPE_DDHH_HHMMSS);
    this.timeLabel.SetCallbackFunc(hide, this);
  }
}

export interface TopArenaRankPanel extends TopArenaRankPanelSkin {}
/** Page with the ranking. */
export class TopArenaRankPanel extends BaseView {
  static override NAME = 30033725; // 排行

  protected override OnOpen(): void {
    this.observe(MessageDef.TOP_ARENA_ROOM_RANK_DATA_UPDATE, this.onRankInfo);
    this.observe(MessageDef.TOP_ARENA_ROOM_RANK_TAG_UPDATE, this.turn);
    // Bets change constantly.
    this.AddTimer(MINUTE, 0, () => {
      // The ranking is checked at each tick, since it can change while the timer runs. This calls
      // ask and not turn, so the board stays visible during the refresh.
      if (TopArenaRankMainWin.curRankType === Ranking.Hot) this.ask();
    });
    this.turn();
  }

  /** Hide the previous ranking until the reply arrives. */
  private turn(): void {
    this.board.visible = false;
    this.ask();
  }

  private ask(): void {
    // The answer does not come back here but as a message, which onRankInfo handles.
    arena().sendTopArenaRank(TopArenaRankMainWin.curRankType);
  }

  private onRankInfo({ type, rank, value, rankList }: SeasonRanking): void {
    // The player may have selected another ranking meanwhile.
    if (type !== TopArenaRankMainWin.curRankType) return;
    const isBattle = type === Ranking.Battle;
    // Only a reply for the selected ranking gets this far, so a late one cannot reveal the board
    // that turn has hidden.
    this.board.visible = true;
    this.board.scoreTitle = looks[type].score();
    this.board.show(
      { rank, value, ranklist: rankList },
      {
        // In the battle ranking the value is a number of wins: it yields the medal, and the score
        // stays empty. Elsewhere −1 is shown as dashes and a missing value as 0. Spreading false
        // adds nothing, so the other rankings get no placeOf.
        scoreOf: ({ value: score = 0 }) => (isBattle ? undefined : score === -1 ? ' --' : score),
        ...(isBattle && { placeOf: ({ value: wins = -1 }) => medalFor(wins), hasMedals: true }),
      },
    );
  }
}

export class TopArenaRankRewardPanel extends RankRewardPage {
  static override NAME = 30020036; // 奖励

  protected override OnOpen(): void {
    super.OnOpen();
    this.observe(MessageDef.TOP_ARENA_ROOM_RANK_TAG_UPDATE, () => this.list.updateData(this.rows(), true));
  }

  protected override rows() {
    const type = TopArenaRankMainWin.curRankType;
    // The three reward tables have the same row type, so the cast to one of them fits whichever
    // table is selected.
    const table = GameModules.Config[looks[type].table] as TopArenaTables['TopArenaHotRankRewardConfig'] | undefined;
    return rewardRows(table, { upTo: match()?.matchMode ?? 0, rankType: type === Ranking.Battle ? MEDALS : 0 });
  }
}
