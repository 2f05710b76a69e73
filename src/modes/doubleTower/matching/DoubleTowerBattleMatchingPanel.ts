/*
 * Shows the search for an opponent and sends the request that fits the kind of battle. Opening
 * stores the battle type and optional `uid`, subscribes to the start message and only then starts
 * matching, so that the answer finds a listener. That message leads to the versus window, while a
 * failed request or a cancelled search returns to the main panel. The looping drum sound is held
 * by its handle and ends when an opponent is found or the window closes.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import type { Label } from '../../../engine';
import { isOpen, openWindow } from '../../../ui/windows';
import { MatchingWindow } from '../../base/matching/MatchingWindow';
import { NORMAL_BATTLE, RANKED_BATTLE } from '../constants';

const [DRUM, FOUND] = ['effect_dt_matching_mp3', 'effect_dt_mached_mp3'];

export interface DoubleTowerBattleMatchingPanel extends DoubleTowerBattleMatchingPanelSkin {}
/** Searches for an opponent, or challenges the one with this id. */
export class DoubleTowerBattleMatchingPanel extends MatchingWindow {
  private battleType = NORMAL_BATTLE;
  private uid: string | undefined;
  /**
   * Handle of the looping sound; 0 means that none is playing.
   */
  private drum = 0;

  protected rules = () => GameModules.Config.DoubleTowerBaseConfig;
  protected timeLabel = (): Label => this.timeLab;
  protected tipLabel = (): Label => this.tipsLab;

  protected override OnOpen(battleType: number = NORMAL_BATTLE, uid?: string): void {
    const { DoubleTowerModel: model, SoundManager } = GameModules;
    this.battleType = battleType;
    this.uid = uid;
    // Must come before `bgSource` is read; the versus window later reads the same field and so
    // continues with this picture.
    model.updateRandomBgSource();
    this.bgImg.source = model.bgSource;
    this.observe(MessageDef.DOUBLETOWER_GETGAMESTARTRSP, this.matched);
    this.startMatching();
    this.tambourSp.play('a_1');
    this.drum = SoundManager?.PlayLoopEffect(DRUM) ?? 0;
  }

  protected override found(): void {
    this.tambourSp.play('a_2', 1);
    this.stopDrum();
    GameModules.SoundManager?.PlayEffect(FOUND);
  }

  /**
   * Can run twice, after `found` and again in `OnClose`: the handle is reset to 0, so the second
   * call stops nothing.
   */
  private stopDrum(): void {
    if (this.drum) GameModules.SoundManager?.StopLoopEffect(this.drum);
    this.drum = 0;
  }

  protected override cancel(): void {
    this.CloseSelf();
    // A revenge begins in windows that lie above the main panel.
    GameModules.ViewManager.jump(() => openWindow('DoubleTowerMainPanel'));
  }

  protected send(): void {
    const { DoubleTowerModel: model } = GameModules;
    model.isDuelBattle = false;
    const index = model.GetBattleTeamId();
    // After a refusal or timeout, the player can leave and try again.
    const failed = (): void => {
      // A late failure must not pull the player to the main panel once this window is gone.
      if (this.isShow()) this.cancel();
    };
    if (this.battleType !== RANKED_BATTLE) {
      model.sendDoubleTowerBattle(index, failed);
      return;
    }
    if (this.uid && isOpen('DoubleTowerStartRankBattlePanel')) model.multipleChallengeData?.setMultipleTo(1);
    // A challenge by `uid` is sent with 1 even if the player had selected 5; a random search sends
    // the selected 5, or 1 without multiplier data.
    const multiple = this.uid ? 1 : (model.multipleChallengeData?.multiple ?? 1);
    model.sendDoubleTowerRankBattle(index, multiple, this.uid, failed);
  }

  private matched(): void {
    openWindow('DoubleTowerBattleMatchedPanel');
    this.CloseSelf();
  }

  protected override OnClose(): void {
    super.OnClose();
    this.stopDrum();
  }
}
