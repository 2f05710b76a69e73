/*
 * Shows the boss, the rewards and the remaining fights of the day, and starts a fight. Opening the
 * window draws everything once, and later messages repeat the part they concern. The number of
 * fights left comes from fightsLeft, both for display and for the check before a fight.
 */
import { FightType } from '../../battle/fight/fightKinds';
import { MessageDef } from '../../core/bus/MessageDef';
import { System } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { text, tip } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { showStanding } from '../../ui/spine';
import { Deed, MULTIPLYING, showMultipliers } from '../../ui/values/multipliers';
import { openWindow } from '../../ui/windows';
import { fightsLeft } from './feature';

const LEFT = 30031600; // 今日剩余：
const NO_MORE = 30020058; // 今天的次数已经用完

/**
 * Merges with the class below, so the parts of the skin are known as typed fields without being
 * declared again.
 */
export interface SwordParadiseMainView extends SwordParadiseMainViewSkin {}
/** Fight against an invincible boss. Only the damage counts. */
export class SwordParadiseMainView extends BaseEuiView {
  /**
   * Just an explicit false suppresses the tip. Any other argument, also a missing one, shows it.
   */
  static override openCheck(showTip: unknown = true): boolean {
    return GameModules.UnlockSystem.isSystemUnlockTip(System.SwordParadise, showTip !== false);
  }

  protected override initUI(): void {
    this._AddClick(this.rankBtn, () => openWindow('SwordParadiseRewardWin'));
    this._AddClick(this.challengeBtn, this.challenge);
  }

  protected override OnOpen(): void {
    this.observe(MessageDef.SWORD_BOSS_UPDATE, this.draw);
    // Each kind of multiplier has its own message, made of the common name and the type.
    for (const type of MULTIPLYING)
      this.observe(`${MessageDef.ACTIVITY_INFO_UPDATE_TYPE}${type}`, this.showMultipliers);
    this.btnPreset.setSystem(System.SwordParadise);
    this.showMultipliers();
    this.draw();
  }

  private draw(): void {
    const { SwordParadiseBaseConfig: base, MonsterConfig } = GameModules.Config;
    const monster = MonsterConfig?.[base?.bossId ?? 0];
    // Without a matching monster, name and figure stay as they are, but rewards and count are
    // still updated.
    if (monster) {
      this.nameLabel.text = text(monster.monsterName);
      showStanding(this.figure, ResDataPath.GetSpineShow(monster.monsterShow));
    }
    const left = fightsLeft();
    this.list.updateData(base?.rewardShow ?? []);
    UIUtils.ShowRedPoint(this.challengeBtn, left > 0);
    UIUtils.setLeftTimesLabel(this.countLabel, left, base?.dailyChallengeNum, text(LEFT));
  }

  private showMultipliers(): void {
    // Calls the imported function, not this method, since there is no "this." in front.
    showMultipliers(Deed.SwordParadise, { back: this.backOldMutlCell, found: this.rewardFindBackMutlCell });
  }

  private challenge(): void {
    // The button can still be pressed at 0, so the count is checked again here.
    if (fightsLeft() <= 0) tip(NO_MORE);
    else GameModules.RaidInfoModel.sendStartFight(FightType.SwordParadise, '', 0);
  }
}
