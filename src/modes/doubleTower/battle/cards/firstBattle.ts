import { records } from '../../../../core/config/rows';
import { System } from '../../../../core/ids';
import { GameModules } from '../../../../core/modules/GameModules';
import { NORMAL_BATTLE } from '../../constants';
import type { Battle } from '../step';
import { upgradeCost } from './actions';

/** Ids of the tutorials of the first battle: about cards, and about the use of coins. */
const [CARDS, COINS] = [1034, 1035];

/** Whether the player has finished a battle before, also on another device. */
const hasFought = (): boolean =>
  records(GameModules.Config.GloryTotalConfig).some(
    ({ funcType, gloryID }) =>
      funcType === System.DoubleTower && !!GameModules.GloryModel?.getTotalGloryById(gloryID)?.record,
  );

/** Runs the tutorials of the first battle, if the tables contain them. */
export class FirstBattle {
  /** Stored at the start, because the prepared cards are needed even after the end of the tutorials. */
  private readonly isFirst: boolean;

  constructor(private readonly battle: Battle) {
    this.isFirst = this.IsNeedGuideBattle();
  }

  private isDue(guide: number): boolean {
    return !!GameModules.Config.GuideConfig?.[guide] && !!GameModules.GuideUtil?.checkLocalGuide(guide);
  }

  IsNeedGuideBattle(): boolean {
    return this.battle.setup.type === NORMAL_BATTLE && !hasFought() && (this.isDue(CARDS) || this.isDue(COINS));
  }

  /** Prepared cards, by the number of refreshes so far. */
  offerOf(refreshes: number): readonly number[] | undefined {
    const offers = this.battle.tables.DoubleTowerBaseConfig?.firstBattleRefresh ?? [];
    return this.isFirst ? offers[refreshes] : undefined;
  }

  /** While the tutorial points at the first cards, the player cannot buy anything. */
  isFirstGuideLimit(): boolean {
    return GameModules.GuideUtil?.GuideId === CARDS;
  }

  /** Whether the hand points at the first cards. They are free, so the player can always go on. */
  get isPointing(): boolean {
    return this.isFirstGuideLimit() && GameModules.GuideUtil.RunningStep !== null;
  }

  /** At the highest level of the ship there is nothing to build. */
  isEnoughBuildAndRefresh(): boolean {
    const { data, rewards } = this.battle;
    const price = upgradeCost(this.battle, 1);
    return price !== undefined && rewards.MyCoin >= price + data.GetHeroRefreshCostNum(1);
  }

  /** Called when new cards are shown. */
  CheckFirstBattleGuide(): void {
    if (this.IsNeedGuideBattle() && this.isDue(CARDS)) GameModules.GuideUtil?.Start(CARDS);
  }

  /** Called when the number of coins changes. */
  UpdateGuide(): void {
    if (!this.IsNeedGuideBattle() || this.isDue(CARDS) || GameModules.GuideUtil?.isDuringGuide()) return;
    if (this.isEnoughBuildAndRefresh()) GameModules.GuideUtil?.Start(COINS);
  }
}
