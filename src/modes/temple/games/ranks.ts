/*
 * Shows the rankings of the mini games and their rewards in a window with two tabs. The chosen
 * game is kept in local storage, and both tabs read it from there, which is how they agree without
 * passing arguments. In the ranking tab, opening a page stores the game and requests its ranking;
 * the answer comes back later as an event and fills the board.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { UserInfo } from '../../../core/session/UserInfo';
import { say } from '../../../core/text/say';
import { text } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { BaseView } from '../../../core/view/BaseView';
import { storage } from '../../../engine';
import type { ReplyOf, RequestId } from '../../../net/protocol/messages';
import { Pages } from '../../../ui/lists/Pages';
import type { RankRewardRow } from '../../../ui/people/RankRewardItem';
import { RankRewardPage } from '../../../ui/ranks/RankRewardPage';
import { podiumOf, rewardRows } from '../../../ui/ranks/rows';
import { type SystemPage, TabPopup } from '../../../ui/window/SystemWindow';
import type { MiniGame } from '../messages';
import { TempleMiniGamePartData } from '../parts/TempleMiniGamePartData';

/**
 * The key contains the user and the server, so several accounts on one device keep separate
 * choices.
 */
const lastKey = (): string => `${UserInfo.UserID}${UserInfo.ServerID}Temple_Last_Rank_Game`;
const remember = (game: number): void => void storage.setItem(lastKey(), String(game));
/**
 * Gives -1 if nothing is stored. The callers then fall back to the first game.
 */
const lastGame = (): number => Number(storage.getItem(lastKey()) || -1);

export interface TempleGameRankPanel extends TempleGameRankPanelSkin {}
/** The ranking of a mini game. Arrows lead to the other games. */
export class TempleGameRankPanel extends BaseView {
  static override NAME = () => say('排行');
  private gameIds: MiniGame[] = [];
  private pages!: Pages<MiniGame>;

  protected override childrenCreated(): void {
    super.childrenCreated();
    // With one game per page, the page number equals the index in gameIds. The check in onRankInfo
    // relies on this.
    this.pages = new Pages<MiniGame>({
      left: this.leftBtn,
      right: this.rightBtn,
      size: 1,
      round: true,
      show: ([game]) => game && this.updateGameItemGroup(game),
    });
  }

  protected override OnOpen(): void {
    this.observe(MessageDef.TEMPLE_RANK_INFO, this.onRankInfo);
    this.observe(MessageDef.TEMPLE_STATUS_UPDATE, this.updateEndTime);
    // This event also announces a new ranking week.
    this.observe(MessageDef.TEMPLE_ENTER_UPRATE, () => {
      // A new week changes the end time and the ranking, so both are refreshed.
      this.updateEndTime();
      this.updateUI(lastGame());
    });
    this.updateEndTime();
    this.updateUI(lastGame());
  }

  private updateUI(game: number): void {
    this.gameIds = GameModules.TempleModel.getUnlockGames();
    const hasGames = this.gameIds.length > 0;
    Util.setIncludeInLayoutVisible(this.nullGr, !hasGames);
    Util.setIncludeInLayoutVisible(this.showGroup, hasGames);
    // The remembered game may not be among the unlocked ones; then the first one opens. The list
    // must be assigned before this call, because answers are compared with it.
    if (hasGames) this.pages.open(this.gameIds, this.gameIds.find((id) => id === game) ?? this.gameIds[0]);
  }

  private updateGameItemGroup(game: MiniGame): void {
    // Stored on each change of the page, so that the reward tab follows the arrows too.
    remember(game);
    this.gameLab.text = text(GameModules.Config.TempleGameRoomConfig?.[game]?.name ?? 0);
    // Empties the board until the answer arrives. Otherwise the ranks of the previous game would
    // stand under the new name.
    this.board.show({});
    GameModules.TempleModel.sendTempleRankInfo(game);
  }

  /** Ignore answers for other games than the displayed one. */
  private onRankInfo({ rank, score, rankList }: ReplyOf<typeof RequestId.templeRank>, game: MiniGame): void {
    // When the player turns pages quickly, an answer for the first game can arrive while the
    // second is displayed.
    if (game !== this.gameIds[this.pages.page]) return;
    this.board.show({ rank, score, ranklist: rankList, toplist: podiumOf(rankList) });
  }

  private updateEndTime(): void {
    const end = TempleMiniGamePartData.endTime() ?? 0;
    // A missing end time counts as 0 and hides the whole group.
    Util.setIncludeInLayoutVisible(this.endGroup, end > 0);
    this.endTimeLab.SetEndTime(end / 1000);
  }
}

/** Weekly rewards by rank. */
export class TempleGameRankRewardPanel extends RankRewardPage {
  static override NAME = () => say('奖励');

  protected override OnOpen(): void {
    super.OnOpen(this.rows());
  }

  protected override OnResume(): void {
    super.OnResume(this.rows());
  }

  protected override rows(): RankRewardRow[] {
    const games = GameModules.Config.TempleRankRewardConfig;
    // Without rewards for the remembered game, as with -1 before any choice, the rows of the first
    // configured game are shown.
    return rewardRows(games?.[lastGame()] ?? Object.values(games ?? {})[0]);
  }
}

/** Rankings of the mini games. Opens with the given game, or with the last one. */
export class TempleGameRankMainWin extends TabPopup {
  static override NAME = () => say('小游戏排行');
  protected override pages = (): SystemPage[] => [{ page: TempleGameRankPanel }, { page: TempleGameRankRewardPanel }];

  protected override OnOpen(game?: number): void {
    // As an argument of the page, it would replace the player's own choice after each change of the tab.
    if (game !== undefined) remember(game);
    super.OnOpen(0);
  }

  protected override OnResume(game?: number): void {
    if (game !== undefined) remember(game);
    // The ranking tab gets no arguments, since it reads the game stored just before.
    this.commonWin.setTabArguments(0, []);
    super.OnResume(0);
  }
}
