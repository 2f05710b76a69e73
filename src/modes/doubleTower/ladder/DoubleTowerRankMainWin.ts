import { MessageDef } from '../../../core/bus/MessageDef';
import { records } from '../../../core/config/rows';
import { GameModules } from '../../../core/modules/GameModules';
import { say } from '../../../core/text/say';
import { RankRewardPage } from '../../../ui/ranks';
import { type SystemPage, TabPopup } from '../../../ui/window';
import { openWindow } from '../../../ui/windows';
import { type TopRanking, TopRankPage, TopRankRow } from '../../base/ranks/TopRankPage';
import { showProfile } from './DoubleTowerPlayerInfoPanel';
import { doubleTowerRanks } from './ranks';

const REWARDS = 30020036; // 奖励
/** Places with a row of their own. */
const MEDALS = 3;

/** Row of the ranking. A tap on the avatar shows the player, one on the badge his line-up. */
export class DoubleTowerRankItem extends TopRankRow {
  protected readonly ranks = doubleTowerRanks;
  protected showPlayer = showProfile;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.rankIcon.addClickEvent(() => {
      const id = this.data?.rankItemData.playerIconData?.playerId ?? '';
      const { outbound, formationSkill } = GameModules.DoubleTowerModel.getPlayerRankData(id) ?? {};
      if (outbound?.length)
        openWindow('DoubleTowerHeroCardListView', this.rankIcon, outbound, undefined, formationSkill);
    });
  }
}

export class DoubleTowerRankPanel extends TopRankPage {
  static override NAME = () => say('排行');
  protected readonly ranks = doubleTowerRanks;
  protected readonly row = DoubleTowerRankItem;
  protected showPlayer = showProfile;

  protected override OnOpen(): void {
    this.observe(MessageDef.DOUBLETOWER_UPDATE_TOP_RANK, this.show);
    this.show();
    GameModules.DoubleTowerModel.updateTopRank();
  }

  protected ranking(): TopRanking {
    const { DoubleTowerModel: model, ActorModel } = GameModules;
    return {
      order: model.getPlayerRankData(ActorModel.actorID) ? model.myOrder : 0,
      entries: model.topRanklist.map((entry) => ({ ...entry, score: entry.point })),
    };
  }
}

/** Rewards for positions in the ranking at the end of the season. */
export class DoubleTowerRankRewardPanel extends RankRewardPage {
  static override NAME = REWARDS;

  protected override rows = () =>
    records(GameModules.Config.DoubleTowerOrderRewardsConfig).map(({ rankMin, rankMax, rewards }) => ({
      from: rankMin,
      text: rankMin <= MEDALS ? '' : rankMax ? `${rankMin}~${rankMax}` : `${rankMin}+`,
      rewardList: rewards,
    }));
}

/** Ranking and its rewards. */
export class DoubleTowerRankMainWin extends TabPopup {
  protected override pages(): SystemPage[] {
    return [{ page: DoubleTowerRankPanel }, { page: DoubleTowerRankRewardPanel }];
  }
}
