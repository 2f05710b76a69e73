import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { text } from '../../core/text/words';
import { BaseView } from '../../core/view/BaseView';
import { type RankShowItem, RankShowType } from '../../ui/people/RankShowItem';
import { RankRewardPage } from '../../ui/ranks';
import { type RankEntry, rewardRows } from '../../ui/ranks/rows';
import { type PageClass, type SystemPage, TabPopup } from '../../ui/window';
import { fishWeight } from '../base/fishWeight';
import { ActivityVortexFishData } from './ActivityVortexFishData';
import type { FishKingRanking } from './messages';
import { Step, VortexFishActivityType } from './rows';

const BOTTLES = 30035932; // 人气榜
const REWARDS = 30020036; // 奖励
const KINGS = () => say('鱼王榜');
const HEAVIEST = 30035884; // 按钓到的最重的一条鱼王排名
const APPLAUSE = 30035931; // 按你的瓶子收到的赞排名
const [WEAPON, BARE] = [1, -1];
/** Fashion types hidden on the podium, since they overlap the rod. */
const IN_THE_WAY = [5, 16, 17];
/** Scale and y offset of the fish by place. */
const SIZES = [
  { fishScale: 0.8, fishY: 14 },
  { fishScale: 0.7, fishY: 10 },
  { fishScale: 0.55, fishY: 20 },
];

const hasBottles = (): boolean =>
  ActivityVortexFishData.getActivityData()?.getConfig()?.type === VortexFishActivityType.DriftBottle;

/** Score label: a plain number of likes, or a weight given in 1/10000 jin. */
export const scoreText = (score: number, isBottle: boolean): string => (isBottle ? String(score) : fishWeight(score));

type Leader = FishKingRanking['toplist'][number];

export interface FishKingRankPanel extends FishKingRankPanelSkin {}
/** Ranking by the heaviest fish king caught, or by likes for the player's bottles. */
export class FishKingRankPanel extends BaseView {
  protected override OnOpen(): void {
    const data = ActivityVortexFishData.getActivityData();
    this.observe(MessageDef.FISHKING_RANK_UPDATE, this.update);
    if (!data) return;
    GameModules.ActivityModel.sendActivityOperate(data.id, Step.Ranking, 0, 0);
    this.descLab.text = text(hasBottles() ? APPLAUSE : HEAVIEST);
    this.board.scoreTitle = hasBottles() ? say('获赞') : say('重量');
    this.update({});
  }

  /** Removes weapon, pet and artifact from the shown figure. */
  parseData(leader: Leader): Leader {
    const { fashionMap = {}, equipMap = {} } = leader as { fashionMap?: object; equipMap?: object };
    return Object.assign(leader, {
      fashionMap: { ...fashionMap, ...Object.fromEntries(IN_THE_WAY.map((part) => [part, 0])) },
      equipMap: { ...equipMap, [WEAPON]: BARE },
      artifactId: 0,
      petId: 0,
    });
  }

  update(ranking: Partial<FishKingRanking>): void {
    const data = ActivityVortexFishData.getActivityData();
    if (!data) return;
    const isBottle = hasBottles();
    const { toplist = [] } = ranking;
    const scoreOf = ({ score = 0 }: Partial<RankEntry>): string => scoreText(score, isBottle);
    const fill = (place: RankShowItem, i: number): void => this.showKing(place, toplist[i], i);
    this.board.show(ranking, {
      scoreOf,
      ...(!isBottle && toplist.length && { podium: { type: RankShowType.FishKing, fill } }),
    });
  }

  /** Shows a player with his rod and fish. The user's own entry shows current data instead of the stored ones. */
  private showKing(place: RankShowItem, leader: Leader | undefined, i: number): void {
    if (!leader) return;
    const { FashionModel, FishingModel, ActorModel } = GameModules;
    const isOwn = leader.dbid === ActorModel.actorID;
    const now = isOwn && {
      ...FashionModel.GetShowServerData(),
      robId: FishingModel.fishInfo.rodId,
      raftId: FishingModel.fishInfo.raftId,
    };
    const shown = this.parseData({ ...leader, ...now });
    place.setFishKing({ robId: 0, ...shown, ...SIZES[i] }, FishingModel.getCurFishKingRes());
  }
}

export class FishKingRewardPanel extends RankRewardPage {
  static override NAME = REWARDS;

  protected override rows = () => rewardRows(ActivityVortexFishData.getActivityData()?.getRankConfig());
}

export enum FishKingRankTabType {
  Rank = 1,
  Reward = 2,
}

/** Ranking and its rewards. The first argument is a `FishKingRankTabType`. */
export class FishKingRankMainWin extends TabPopup {
  static override openCheck = (): boolean => !!ActivityVortexFishData.getActivityData();

  protected override OnOpen(wanted?: FishKingRankTabType | PageClass): void {
    super.OnOpen(typeof wanted === 'number' ? wanted - 1 : wanted);
  }

  protected override OnResume(wanted?: FishKingRankTabType | PageClass): void {
    super.OnResume(typeof wanted === 'number' ? wanted - 1 : wanted);
  }

  protected pages(): SystemPage[] {
    return [{ page: FishKingRankPanel, name: hasBottles() ? BOTTLES : KINGS }, { page: FishKingRewardPanel }];
  }
}
