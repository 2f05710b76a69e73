/*
 * Shows the season ranking and its rewards as two tabs of one popup. The ranking tab draws what
 * the model already holds, asks the server for news, and redraws when the reply is announced.
 * Scores become levels through the level table, and levels become places through `placesOf`, so a
 * displayed place can differ from the position in the list. The rewards come straight from a
 * config table.
 */
import { records } from '../../../core/config/rows';
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { BaseView } from '../../../core/view/BaseView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { RankShowType } from '../../../ui/people/RankShowItem';
import type { Fighter } from '../../../ui/people/SettlementPlayerIcon';
import { RankRewardPage } from '../../../ui/ranks';
import { isOwn, type ScoreRow } from '../../../ui/ranks/rows';
import { type SystemPage, TabPopup } from '../../../ui/window';
import { HorseRaceMessageDef } from '../events';
import type { Racer } from '../messages';
import { levelOf } from '../rules';
import { HorseRaceLevelItem } from './HorseRaceLevelItem';
import { placesOf } from './places';

const RANKING = 20075020; // 排行
const REWARDS = 20075021; // 奖励
const SCORE = 20075049; // {0}分

const levels = () => GameModules.Config.HorseRaceRankConfig;

export interface HorseRaceRankItem extends HorseRaceRankItemSkin {}
/** A player in the ranking, with the badge of his level. */
export class HorseRaceRankItem extends ItemRenderer<ScoreRow> {
  protected override dataChanged(): void {
    if (!this.data) return;
    const { rankItemData, score } = this.data;
    this.rankItem.data = rankItemData;
    this.scoreLab.text = text(SCORE, Number(score ?? 0));
    // A result of 0 from `levelOf` falls back to level 1, so the badge has a level to show.
    this.rankIcon.data = { levelId: levelOf(levels(), Number(score ?? 0)) || 1, rankInfo: -1 };
  }
}

export interface HorseRaceRankPanel extends HorseRaceRankPanelSkin {}
/** Ranking of the season. */
export class HorseRaceRankPanel extends BaseView {
  static override NAME = RANKING;
  /** Badge in the player's own row below the list. */
  private readonly badge = new HorseRaceLevelItem();

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.board.list.itemRenderer = HorseRaceRankItem;
    Object.assign(this.badge, { scaleX: 0.6, scaleY: 0.6, right: 92, verticalCenter: 0 });
    this.board.selfItem.addChild(this.badge);
  }

  protected override OnOpen(): void {
    // Observing comes before the request, so that the reply finds its listener. An earlier reply
    // is drawn at once in the meantime.
    this.observe(HorseRaceMessageDef.HORSE_RACE_ON_RECEIVE_RANK_INFO, this.updateUI);
    if (GameModules.HorseRaceModel.playersRankInfo) this.updateUI();
    GameModules.HorseRaceModel.sendGetPlayersRankInfo();
  }

  GetLevel = (score: number): number => levelOf(levels(), score);

  private updateUI(): void {
    const { players = [], topList = [], rank = 0, score = 0 } = GameModules.HorseRaceModel.playersRankInfo ?? {};
    const ranklist = players.map((player) => ({ ...player, score: Math.max(0, player.score) }));
    // The number of level rows serves as the top level, which fits only while the highest level
    // equals that count. With levels 9, 9, 7 and nine rows the places are 1, 1, 2.
    const places = placesOf(
      ranklist.map((player) => this.GetLevel(player.score)),
      records(levels()).length,
    );
    // An entry without `dbid` takes the player's own rank from the reply; others are looked up by
    // `dbid` in the list.
    const placeOf = (entry: Partial<Racer>): number =>
      entry.dbid ? places[ranklist.findIndex(({ dbid }) => dbid === entry.dbid)] : rank;
    const best = topList as Fighter[];
    this.board.show(
      { rank, ranklist, toplist: best },
      {
        placeOf,
        podium: {
          type: RankShowType.Player,
          fill(place, i) {
            const player = best[i];
            if (!player) return;
            // Takes the place at the same index of `players`, so `topList` has to follow the same
            // order. Without such a row the place is index + 1.
            place.setRank(places[i] ?? i + 1, RankShowType.Player);
            // For the player's own figure, the local fashion data overrides the fields of the
            // reply.
            const now = isOwn(player) && GameModules.FashionModel?.GetShowServerData();
            place.setPlayer(now ? { ...player, ...now } : player);
          },
        },
      },
      text(SCORE, Math.max(0, score)),
    );
    this.badge.data = { levelId: this.GetLevel(score) || 1, rankInfo: -1 };
  }
}

/** Rewards for the final ranks of a season. */
export class HorseRaceRankRewardPanel extends RankRewardPage {
  static override NAME = REWARDS;

  /**
   * The id of a reward row doubles as the first rank of its range.
   */
  protected override rows = () =>
    records(GameModules.Config.HorseRaceRankingRewardConfig).map(({ id, reward, rankRangeShow }) => ({
      from: id,
      text: rankRangeShow,
      rewardList: reward,
    }));
}

export class HorseRaceRankMainView extends TabPopup {
  protected override pages(): SystemPage[] {
    return [{ page: HorseRaceRankPanel }, { page: HorseRaceRankRewardPanel }];
  }
}
