/*
 * Shows the war's rankings of camps and players, each with a podium, a list and the player's own
 * row. The base panel prepares the labels, clears the podium and starts the requests; each
 * subclass fetches its ranking and turns the reply into places and rows. A reply passes through
 * onRankInfo, which fills the podium, then the own row and finally the list.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { BaseView } from '../../../core/view/BaseView';
import { parseMarkup } from '../../../engine';
import { type RankShowItem, RankShowType } from '../../../ui/people/RankShowItem';
import { isOwn, ownRow, rankRows, shortScore } from '../../../ui/ranks/rows';
import { openWindow } from '../../../ui/windows';
import { IslandItem } from '../constants';
import { IslandUtil } from '../IslandUtil';
import type { IslandCampRank, IslandPlayerRank } from '../messages';
import { Words } from '../words';
import type { CampRow, PlayerRow } from './IslandRankItem';
import { IslandRankRewardPanel1, IslandRankRewardPanel2 } from './rewards';

const REFRESH = 60_000;

export interface IslandRankPanel extends IslandRankPanelSkin {}
/** A ranking of the war. It is updated every minute. */
export abstract class IslandRankPanel extends BaseView {
  static override NAME = 30033725; // 排行
  /**
   * Decides the column titles, the renderer of the list and the style of the podium, so it must be
   * set before OnOpen runs.
   */
  protected abstract readonly kind: RankShowType;

  protected override OnOpen(): void {
    const isCamps = this.kind === RankShowType.IslandCamp;
    this.labPlayer.text = text(isCamps ? Words.CampColumn : Words.PlayerColumn);
    this.labScore0.text = text(Words.CreditColumn);
    this.labScore1.text = text(Words.ScoreColumn);
    this.labScore0.visible = this.labScore1.visible = this.labTip0.visible = isCamps;
    this.labTip0.textFlow = parseMarkup(text(Words.ScoreRule));
    // These parts stay hidden until a reply tells what they should show.
    this.selfRankItem0.visible = this.selfRankItem1.visible = this.emptyGroup.visible = false;
    this.list.itemRenderer = isCamps ? 'IslandRankItem1' : 'IslandRankItem2';
    // An empty fill only resets the three places, so the podium has its ranks before the reply
    // arrives.
    this.showPlaces(() => {});
    this.AddClick(this.btnReward, this.onRewardBtn);
    this.AddTimer(REFRESH, 0, this.initData);
    // Requests the first ranking at once; the timer takes care of the later updates.
    this.initData();
  }

  protected abstract initData(): void;
  protected abstract onRewardBtn(): void;

  /** Clears the places on the podium and fills them. */
  protected showPlaces(fill: (place: RankShowItem, index: number) => void): void {
    for (const [i, place] of [this.first, this.second, this.third].entries()) {
      // The rank and kind are set before the place is filled. Index 0 becomes rank 1.
      place.setRank(i + 1, this.kind);
      fill(place, i);
    }
  }

  protected showRows(rows: readonly (CampRow | PlayerRow)[]): void {
    this.nullGr.visible = false;
    // Replies without entries show emptyGroup; nullGr is hidden after the first reply in either
    // case.
    this.emptyGroup.visible = !rows.length;
    this.list.updateData(rows);
  }
}

/** Camps by their score. */
export class IslandRankPanel1 extends IslandRankPanel {
  static override NAME = Words.CampRanking as number;
  protected readonly kind = RankShowType.IslandCamp;

  protected initData(): void {
    GameModules.IslandModel.sendIslandCampRank(({ campInfos }) => {
      // The reply may arrive after the panel was closed, and then its parts must not be touched.
      if (this.m_IsOpen) this.onRankInfo(campInfos);
    });
  }

  protected onRewardBtn(): void {
    openWindow('IslandRankRewardMain', IslandRankRewardPanel1);
  }

  private onRankInfo(camps: readonly IslandCampRank[]): void {
    const model = GameModules.IslandModel;
    this.showPlaces((place, i) => {
      // With fewer than three camps the remaining places get camp -1, which stands for an empty
      // place.
      const { camp, credit } = camps[i] ?? { camp: -1, credit: 0 };
      if (camp === -1) place.setIslandCamp(-1, 0, '', '');
      else place.setIslandCamp(camp, credit, model.getServerName(camp), IslandUtil.getFlagImgByCamp(camp));
    });
    const rowOf = (entry: IslandCampRank, rank: number): CampRow => {
      const { camp, score, credit } = entry;
      return { rank, isSelf: camp === model.camp, camp, score, credit, name: '', power: 0 };
    };
    // The rank is the position in the reply, which is not sorted here: the first entry gets 1.
    const rows = camps.map((entry, i) => rowOf(entry, i + 1));
    // If the player's camp is not in the list, its row is still shown, with rank 0, no score and
    // no credit.
    const own = rows.find(({ isSelf }) => isSelf) ?? rowOf({ camp: model.camp, score: 0, credit: 0 }, 0);
    this.selfRankItem0.data = own;
    this.selfRankItem0.visible = true;
    this.showRows(rows);
  }
}

/** Players by their credit. */
export class IslandRankPanel2 extends IslandRankPanel {
  static override NAME = Words.PlayerRanking as number;
  protected readonly kind = RankShowType.IslandPlayer;

  protected initData(): void {
    GameModules.IslandModel.sendIslandPlayerRank(({ topList, players }) => {
      if (this.m_IsOpen) this.onRankInfo(topList, players);
    });
  }

  protected onRewardBtn(): void {
    openWindow('IslandRankRewardMain', IslandRankRewardPanel2);
  }

  private onRankInfo(best: readonly IslandPlayerRank[], players: readonly IslandPlayerRank[]): void {
    this.showPlaces((place, i) => {
      // The appearance comes from `best`, but camp and credit come from `players` at the same
      // index. Both lists must therefore have the same order.
      const player = best[i];
      if (!player) {
        place.setIslandPlayer(null, -1, 0);
        return;
      }
      // For the player himself, the data of the FashionModel replaces equal fields of the ranking
      // entry. For others `now` is undefined, and spreading it adds nothing.
      const now = isOwn(player) ? GameModules.FashionModel?.GetShowServerData() : undefined;
      const { camp = 0, credit = 0 } = players[i] ?? {};
      place.setIslandPlayer({ ...player, ...now }, camp, credit);
      place.showScore(shortScore(credit), IslandItem.Credit);
    });
    // A player at index 4 gets rank 5. One who is not listed has index -1, which gives rank 0, and
    // his credit is then read from his item count.
    const index = players.findIndex(isOwn);
    const credit = players[index]?.credit ?? GameModules.ItemModel.GetItemCount(IslandItem.CreditCount);
    const { rankItemData } = ownRow(index + 1);
    const own: PlayerRow = { ...rankItemData, camp: GameModules.IslandModel.camp, credit };
    this.selfRankItem1.data = own;
    this.selfRankItem1.visible = true;
    this.showRows(
      rankRows(players).map((row, i): PlayerRow => {
        // Pairs each row with its entry by index, so rankRows must keep the order and number of
        // players.
        const { camp, credit } = players[i];
        return { ...row.rankItemData, camp, credit };
      }),
    );
  }
}
