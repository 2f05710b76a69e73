import { GameModules } from '../../core/modules/GameModules';
import { Util } from '../../core/util/Util';
import { Component, type DisplayObject } from '../../engine';
import { type RankShowItem, RankShowType } from '../people/RankShowItem';
import type { Fighter } from '../people/SettlementPlayerIcon';
import {
  isOwn,
  MEDALS,
  ownRow,
  type RankEntry,
  type RankLook,
  rankRows,
  type Score,
  type ScoreRow,
  shortScore,
} from './rows';

/** A ranking in the server's format. The player's own score has the same field name as in the entries. */
export interface Ranking<Entry> {
  /** The player's rank; 0 for none. */
  rank?: number;
  /** Missing before the server has answered. */
  ranklist?: readonly Entry[];
  /** Full appearance data of the first players. */
  toplist?: readonly Fighter[];
}

export interface RankBoard extends RankBoardSkin {}
/** A complete ranking: podium, list, and the player's own row below. */
export class RankBoard extends Component {
  /** Column title of the scores; can be set in a skin. */
  get scoreTitle(): string {
    return this.scoreLab.text;
  }

  set scoreTitle(value: string) {
    this.scoreLab.text = value;
  }

  /** Uses a lower podium, for small windows. */
  get isSmall(): boolean {
    return this.currentState === 'small';
  }

  set isSmall(value: boolean) {
    this.currentState = value ? 'small' : 'roomy';
  }

  protected override partAdded(name: string, part: DisplayObject): void {
    super.partAdded(name, part);
    if (name === 'podium') Util.setIncludeInLayoutVisible(part, false);
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.emptyGroup.visible = false;
    this.selfItem.data = ownRow();
  }

  /** Shows a reply of the server. Keeps the scroll position. */
  show<Entry extends RankEntry>(
    ranking: Ranking<Entry> & Partial<NoInfer<Entry>>,
    look: RankLook<Entry> = {},
    ownScore?: Score,
  ): void {
    const { rank, ranklist = [], toplist = [] } = ranking;
    const scoreOf = look.scoreOf ?? (({ score }: Partial<Entry>) => score);
    const rows = rankRows(ranklist, look);
    this.list.updateData(rows);
    this.emptyGroup.visible = ranking.ranklist?.length === 0;
    Util.setIncludeInLayoutVisible(this.podiumRoom, !ranking.ranklist);
    const score = ownScore ?? scoreOf(ranking);
    const ownRank = look.placeOf ? look.placeOf(ranking) : rank;
    this.selfItem.data = ownRow(ownRank, score, look.icon, look.hasMedals ? MEDALS : 0);
    if (look.podium) this.fillPodium(ranklist.length, look.podium);
    else this.showPodium(toplist, rows);
  }

  private showPodium(best: readonly Fighter[], rows: readonly ScoreRow[]): void {
    const fill = (place: RankShowItem, i: number) => {
      const player = best[i];
      // Use the player's current appearance instead of the one saved in the ranking.
      const now = isOwn(player) && GameModules.FashionModel?.GetShowServerData();
      place.setPlayer(now ? { ...player, ...now } : player);
      const { score, icon } = rows[i] ?? {};
      if (icon && score !== undefined) place.showScore(shortScore(score), icon);
    };
    this.fillPodium(best.length, { type: RankShowType.Player, fill });
  }

  private fillPodium(count: number, { type, fill }: NonNullable<RankLook<never>['podium']>): void {
    if (!count && !this.hasPart('podium')) return;
    Util.setIncludeInLayoutVisible(this.podium, count > 0);
    const places = [this.first, this.second, this.third] as RankShowItem[];
    for (const [i, place] of places.entries()) {
      place.setRank(i + 1, type);
      if (i < count) fill(place, i);
    }
  }
}
