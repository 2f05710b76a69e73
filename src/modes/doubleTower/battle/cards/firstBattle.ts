import { GameModules } from '../../../../core/modules/GameModules';
import { NORMAL_BATTLE } from '../../constants';
import type { Battle } from '../step';
import { upgradeCost } from './actions';

/** Guides of the first battle: about cards, and about what coins buy. */
const [CARDS, COINS] = [1034, 1035];

/** Leads through the first battle, if the tables have guides for it. */
export class FirstBattle {
  /** The guides end before the prepared cards do. */
  private readonly isFirst: boolean;

  constructor(private readonly battle: Battle) {
    this.isFirst = this.IsNeedGuideBattle();
  }

  private isDue(guide: number): boolean {
    return !!GameModules.Config.GuideConfig?.[guide] && !!GameModules.GuideUtil?.checkLocalGuide(guide);
  }

  IsNeedGuideBattle(): boolean {
    return this.battle.setup.type === NORMAL_BATTLE && (this.isDue(CARDS) || this.isDue(COINS));
  }

  /** Prepared cards, by the number of refreshes. */
  offerOf(refreshes: number): readonly number[] | undefined {
    const offers = this.battle.tables.DoubleTowerBaseConfig?.firstBattleRefresh ?? [];
    return this.isFirst ? offers[refreshes] : undefined;
  }

  /** Nothing else can be bought while the hand points at the first cards. */
  isFirstGuideLimit(): boolean {
    return GameModules.GuideUtil?.GuideId === CARDS;
  }

  isEnoughBuildAndRefresh(): boolean {
    const { data, rewards } = this.battle;
    return rewards.MyCoin >= (upgradeCost(this.battle, 1) ?? 0) + data.GetHeroRefreshCostNum(1);
  }

  /** After new cards. */
  CheckFirstBattleGuide(): void {
    if (this.IsNeedGuideBattle() && this.isDue(CARDS)) GameModules.GuideUtil?.Start(CARDS);
  }

  /** After each change of the coins. */
  UpdateGuide(): void {
    if (!this.IsNeedGuideBattle() || this.isDue(CARDS) || GameModules.GuideUtil?.isDuringGuide()) return;
    if (this.isEnoughBuildAndRefresh()) GameModules.GuideUtil?.Start(COINS);
  }
}
