/*
 * Shows a random banner with time and tip while the model is asked for an opponent. Once the match
 * is reported, it opens the panel that introduces both sides, which in turn closes this one.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import type { Label } from '../../../engine';
import { openWindow } from '../../../ui/windows';
import { MatchingWindow, randomEntry } from '../../base/matching/MatchingWindow';

const BANNERS = ['dffspp_bm_lh01', 'dffspp_bm_lh02', 'dffspp_bm_lh03', 'dffspp_bm_lh04', 'dffspp_bm_lh05'];

export interface TeamFightBattleMatchingPanel extends TeamFightBattleMatchingPanelSkin {}
/** Searches for the opponent of the next stage. */
export class TeamFightBattleMatchingPanel extends MatchingWindow {
  protected rules = () => GameModules.Config.TeamFightBaseConfig;
  protected timeLabel = (): Label => this.timeLab;
  protected tipLabel = (): Label => this.tipsLab;

  protected override OnOpen(_type?: number): void {
    // Observed before matching starts, so that the match cannot be missed.
    this.observe(MessageDef.TEAM_FIGHT_MATCHED, () => openWindow('TeamFightBattleMatchedPanel'));
    this.banner.source = randomEntry(BANNERS)!;
    this.startMatching();
    GameModules.SoundManager?.PlayEffect('effect_tf_match_mp3');
  }

  protected send(): void {
    // Requests the stage after those already won, as 1 for a stage of 0. The callback may come
    // when the panel is already closed, hence the check of isShow.
    const { TeamFightModel: model } = GameModules;
    // After a refusal or timeout, the player can leave and try again.
    if (model.roundInfo) model.sendStartBattle(model.roundInfo.stage + 1, () => this.isShow() && this.CloseSelf());
    else this.CloseSelf();
  }
}
