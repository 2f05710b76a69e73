/*
 * Two result windows of the land, each closed by a tap on the panel itself. The settlement panel
 * keeps a running list of loot, which OnOpen starts and OnResume extends while the window is still
 * in use. The battle panel shows the thief, the player and the outcome, and its closing also ends
 * the battle on the map.
 */
import { GameMap } from '../../../battle/map/GameMap';
import { GameConst } from '../../../core/constants/GameConst';
import { GameModules } from '../../../core/modules/GameModules';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { Tween } from '../../../engine';
import { mergeStacks, type Stack } from '../../../ui/rows';
import { playIn } from '../../../ui/spine';
import type { LandPlayer } from '../rules';

/**
 * Duration of the fade-in in milliseconds.
 */
const FADE = 400;
const [HEAD, FRAME] = [102, 103];

export interface LandStealSettlementPanel extends LandStealSettlementPanelSkin {}
/** Loot of the player's mice. */
export class LandStealSettlementPanel extends BaseEuiView {
  private loot: readonly Stack[] = [];

  protected override initUI(): void {
    this._AddClick(this, this.CloseSelf);
  }

  protected override OnOpen(rewards: readonly Stack[]): void {
    this.show(rewards);
    playIn(this.titleSp);
    this.mainGr.alpha = 0;
    Tween.get(this.mainGr).to({ alpha: 1 }, FADE);
  }

  /** Adds the loot of another mouse. */
  protected override OnResume(rewards: readonly Stack[]): void {
    // The merged list replaces `loot` in `show`, so a third mouse adds to the sum of the first
    // two.
    this.show(mergeStacks([...this.loot, ...rewards]));
  }

  private show(loot: readonly Stack[]): void {
    this.loot = loot;
    // The list gets a copy, because `loot` is readonly and the base for the next merge.
    this.list.updateData([...loot]);
  }
}

export interface LandRobberBattleResultPanel extends LandRobberBattleResultPanelSkin {}
/** Result of a fight against a thief. */
export class LandRobberBattleResultPanel extends BaseEuiView {
  protected override initUI(): void {
    this._AddClick(this, this.CloseSelf);
  }

  /** `isWon` is greater than 0 after a victory. */
  protected override OnOpen(isWon: number, robber: Omit<LandPlayer, 'dbid'>): void {
    const { FashionModel, PlayerInfoModel } = GameModules;
    // Both 0 and negative numbers count as a defeat, here and in the choice of the effect below.
    this.currentState = isWon > 0 ? 'win' : 'lose';
    this.robberHead.data = { avatar: robber.avatar, avatarurl: robber.avatarUrl, frame: robber.avatarFrame };
    this.robberLab.text = robber.name;
    this.selfHead.data = {
      avatar: FashionModel?.GetCurFashionSkin(HEAD),
      frame: FashionModel?.GetCurFashionSkin(FRAME),
    };
    this.selfLab.text = PlayerInfoModel?.playerInfo?.name || GameConst.NAMELESS;
    this.effectSp.res = isWon > 0 ? 'sp_ui_zhandoushengli' : 'sp_ui_zhandoushibai';
    playIn(this.effectSp);
  }

  protected override OnClose(): void {
    // Leaving the battle depends on this window being closed, not on the tap itself.
    GameMap.onExitBattle();
  }
}
