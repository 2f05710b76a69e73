import { type Rows, records } from '../../../core/config/rows';
import type { RedNode } from '../../../core/red/treeTexts';
import type { Stack } from '../../../ui/rows';
import { pagesByType, type SystemPage, TabPopup } from '../../../ui/window';
import { type RankRewards, RankRewardsCell, RankRewardsPage } from './RankRewardsPage';
import type { ScoreRanks } from './scoreRanks';

/** Tabs of the window. */
export enum RankRewardsType {
  First = 1,
  Season = 2,
}

const FIRST_REWARDS = 30036341; // 段位奖励
const SEASON_REWARDS = 30036342; // 赛季奖励

interface Look {
  /** Name of the tab types in error messages. */
  types: string;
  ranks: ScoreRanks;
  /** Events after which the pages are drawn again. */
  events: readonly string[];
  /** Red dot of the tab with the rewards for reaching a rank. */
  red: RedNode;
  first(): RankRewards[];
  season(): Rows<{ id: number; rewards: readonly Stack[] }> | undefined;
}

/** Creates the window with the rewards for reaching ranks and for the season. It opens on a tab type or page. */
export function rankRewardWindows({ types, ranks, events, red, first, season }: Look) {
  const tabs = pagesByType(types);

  class Cell extends RankRewardsCell {
    protected readonly ranks = ranks;
  }

  abstract class Page extends RankRewardsPage {
    protected readonly ranks = ranks;
    protected readonly cell = Cell;
    protected readonly events = events;
  }

  class First extends Page {
    static override NAME = FIRST_REWARDS;
    protected rows = first;
  }

  /** The highest rank is listed first. */
  class Season extends Page {
    static override NAME = SEASON_REWARDS;
    protected rows = (): RankRewards[] =>
      records(season())
        .map(({ id, rewards }) => ({ rank: id, rewards }))
        .sort((a, b) => b.rank - a.rank);
  }

  class Win extends TabPopup {
    static Type = tabs.Type;
    static createDataByType = tabs.createDataByType;

    protected override pages = (): SystemPage[] =>
      tabs.pages([{ type: RankRewardsType.First, red }, { type: RankRewardsType.Season }]);
  }

  tabs.Type(RankRewardsType.First)(First);
  tabs.Type(RankRewardsType.Season)(Season);
  return { Cell, Page, First, Season, Win };
}
