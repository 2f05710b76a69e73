import { BaseView } from '../../../core/view/BaseView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import type { RankShowItem } from '../../../ui/people/RankShowItem';
import { type RankEntry, type ScoreRow, shortScore } from '../../../ui/ranks/rows';
import { RankBadge } from './RankBadge';
import { type ScoreRanks, scoreToShow } from './scoreRanks';

const PODIUM = 3;

export interface TopRankRow extends TopRankRowSkin {}
/** Row of a ranking with the rank badge. A tap on the avatar shows the player. */
export abstract class TopRankRow extends ItemRenderer<ScoreRow> {
  protected abstract readonly ranks: ScoreRanks;
  protected abstract showPlayer(dbid: string | null | undefined): void;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.rankItem.playerIcon.addClickEvent(() => this.showPlayer(this.data?.rankItemData.playerIconData?.playerId));
  }

  protected override dataChanged(): void {
    if (!this.data) return;
    const { rankItemData } = this.data;
    const score = Number(this.data.score ?? 0);
    this.rankItem.data = rankItemData;
    this.numLabel.text = shortScore(scoreToShow(this.ranks, score));
    this.rankIcon.ranks = this.ranks;
    this.rankIcon.data = { rank: this.ranks.rankOf(score), order: rankItemData.rank };
  }
}

export interface TopRanking {
  /** The player's position; 0 for none. */
  order: number;
  entries: readonly (RankEntry & { score: number; show?: object })[];
}

export interface TopRankPage extends TopRankPageSkin {}
/** The best players of a mode with their rank badges. A tap shows the player's profile in this mode. */
export abstract class TopRankPage extends BaseView {
  protected abstract readonly ranks: ScoreRanks;
  protected abstract readonly row: new () => TopRankRow;
  protected abstract ranking(): TopRanking;
  protected abstract showPlayer(dbid: string | null | undefined): void;
  /** Badge on the player's own row below the list. */
  private readonly badge = new RankBadge();

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.board.list.itemRenderer = this.row;
    Object.assign(this.badge, { scaleX: 0.56, scaleY: 0.56, right: 92, verticalCenter: 0, ranks: this.ranks });
    this.board.selfItem.addChild(this.badge);
    for (const place of [this.board.first, this.board.second, this.board.third] as RankShowItem[])
      this._AddClick(place, () => this.showPlayer(place.getItemDbid));
  }

  protected show(): void {
    const { order, entries } = this.ranking();
    const score = this.ranks.ownScore();
    // Tapping the podium shows the profile in this mode, not the general one, because players can be from other servers.
    const toplist = entries.slice(0, PODIUM).map(({ show, ...entry }) => ({ ...entry, ...show, serverId: 0 }));
    this.board.show({ rank: order, ranklist: [...entries], toplist }, {}, scoreToShow(this.ranks, score));
    this.badge.data = { rank: this.ranks.rankOf(score), order };
  }
}
