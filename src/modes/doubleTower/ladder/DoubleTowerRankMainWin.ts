/*
 * Presents the ranking and the rewards by rank as two tabs of one window. The ranking tab draws
 * what the model already holds, asks for newer data and draws again when the update event arrives.
 * The reward tab needs no request, as it turns configuration rows into ranges that its cells print
 * as a badge or as text.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { records } from '../../../core/config/rows';
import { GameModules } from '../../../core/modules/GameModules';
import { say } from '../../../core/text/say';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import type { RankRewardRow } from '../../../ui/people/RankRewardItem';
import { RankRewardPage } from '../../../ui/ranks';
import { type SystemPage, TabPopup } from '../../../ui/window';
import { openWindow } from '../../../ui/windows';
import { TOP_RANK } from '../../base/ranks/scoreRanks';
import { type TopRanking, TopRankPage, TopRankRow } from '../../base/ranks/TopRankPage';
import { showProfile } from './DoubleTowerPlayerInfoPanel';
import { doubleTowerRanks } from './ranks';

const REWARDS = 30020036; // 奖励
/** Number of ranks with a separate row. */
const MEDALS = 3;

/** A row of the ranking. A tap on the portrait opens the player's details, a tap on the badge his line-up. */
export class DoubleTowerRankItem extends TopRankRow {
  protected readonly ranks = doubleTowerRanks;
  protected showPlayer = showProfile;

  protected override childrenCreated(): void {
    super.childrenCreated();
    // Looks the line-up up by player id at the moment of the tap, since the row itself holds only
    // display data. A row without a player, or a player without heroes, opens nothing.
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
    // Subscribes before the request at the end, so that the answer cannot be missed. In between, a
    // list that is already loaded is shown at once instead of leaving the page empty until the
    // answer comes.
    this.observe(MessageDef.DOUBLETOWER_UPDATE_TOP_RANK, this.show);
    const { DoubleTowerModel: model } = GameModules;
    if (model.topRanklist.length) this.show();
    model.updateTopRank();
  }

  protected ranking(): TopRanking {
    const { DoubleTowerModel: model, ActorModel } = GameModules;
    // Order 0 marks a player for whom the model has no rank data, so an order left in the model is
    // not shown for him. The entries are copies with the points repeated as score, which leaves
    // the model's list unchanged.
    return {
      order: model.getPlayerRankData(ActorModel.actorID) ? model.myOrder : 0,
      entries: model.topRanklist.map((entry) => ({ ...entry, score: entry.point })),
    };
  }
}

export interface DoubleTowerRankRewardItem extends DoubleTowerRankRewardItemSkin {}
/** Rewards for a range of ranks. The first three have the highest badge. */
export class DoubleTowerRankRewardItem extends ItemRenderer<RankRewardRow> {
  protected override dataChanged(): void {
    const { from, to, text, rewardList } = this.data;
    this.rewardList.updateData(rewardList);
    if (from <= 0) return;
    // Judges by the start of the range alone. Ranks 1 to 3 get the badge; from 4 on the label
    // takes its place, with a given text first, then a range such as "4~10", then the single
    // number.
    const hasMedal = from <= MEDALS;
    this.rankIcon.visible = hasMedal;
    this.orderLabel.visible = !hasMedal;
    if (hasMedal) this.rankIcon.data = { rank: TOP_RANK, order: from };
    else this.orderLabel.text = text || (to ? `${from}~${to}` : String(from));
  }
}

/** Rewards by rank at the end of the season. */
export class DoubleTowerRankRewardPanel extends RankRewardPage {
  static override NAME = REWARDS;

  protected override childrenCreated(): void {
    super.childrenCreated();
    // Set after the base class has built the list, so that this cell replaces whichever renderer
    // the page had before.
    this.list.itemRenderer = DoubleTowerRankRewardItem;
  }

  /**
   * A range of 4 to 10 keeps both ends and prints as "4~10". Equal ends such as 5 and 5 drop the
   * upper one and print as "5". A row without an upper end, or with 0 there, is open and brings
   * its own text, for example "101+".
   */
  protected override rows = () =>
    records(GameModules.Config.DoubleTowerOrderRewardsConfig).map(({ rankMin, rankMax, rewards }) => ({
      from: rankMin,
      to: rankMax === rankMin ? undefined : rankMax,
      text: rankMax ? undefined : `${rankMin}+`,
      rewardList: rewards,
    }));
}

/** Window with the ranking and its rewards. */
export class DoubleTowerRankMainWin extends TabPopup {
  protected override pages(): SystemPage[] {
    return [{ page: DoubleTowerRankPanel }, { page: DoubleTowerRankRewardPanel }];
  }
}
