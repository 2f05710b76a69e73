/*
 * Shows one of several views of the guild battle, chosen by the server's age and the battle's
 * phase. `draw` first hides the variable parts, then either explains why there is nothing to do or
 * passes to `showBattle` during battle and settlement. In the other phases it shows a message and
 * the season's best guilds. The state comes from `guildBattleInfo` of `AllianceModel` and is read
 * again on each update, so the panel stores nothing itself.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { System } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { text } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { AppInfo } from '../../launcher/app/AppInfo';
import { GameServer } from '../../net/clock/GameServer';
import { refuse } from '../../ui/entries/questions';
import { CountDownLabel } from '../../ui/progress/CountDownLabel';
import { openWindow } from '../../ui/windows';
import type { GuildBattleGuildShowCell } from './cards';
import { Phase } from './rules';

const HELP = 81;
const OPENS_ON = 30032612; // 开服第{0}天
const PREPARING = 30030846; // 各盟正在备战，子时开战
const SEASON_OVER = 30030840; // 本赛季已经落幕，明日开启新的赛季
const NOT_IN_BATTLE = 30030856; // 你的仙盟没有参加这场盟战
const NO_OPPONENT = 30030853; // 本场轮空，视为获胜
const TOO_LATE = 30030857; // 你入盟时战事已起，下一场再并肩作战
const FIGHT = 30030824; // 进入战场
const RESULT = 30020020; // 查看战果
const LEFT = 30030822; // 剩余进攻次数：

/**
 * Any phase other than the three named ones counts as the break between seasons.
 */
const phaseName = (phase: Phase): string => {
  if (phase === Phase.Preparation) return say('备战');
  if (phase === Phase.Battle) return say('交锋');
  return phase === Phase.Settlement ? say('结算') : say('休赛');
};

export interface AllianceGuildBattlePanel extends AllianceGuildBattlePanelSkin {}
/** State of the current guild battle and of the season, with buttons for both. */
export class AllianceGuildBattlePanel extends BaseEuiView {
  static override NEEDS_GUILD = true;
  static override IS_FULL = true;

  /**
   * A value of 0 for `guildBattle` in the app's parameters switches the feature off before
   * unlocking and membership are checked. `isTold` is passed on, so that a silent check stays
   * without a message.
   */
  static override openCheck(isTold = true): boolean {
    if (AppInfo.params.guildBattle === 0) return refuse(isTold);
    return (
      GameModules.UnlockSystem.isSystemUnlockTip(System.Guild, isTold) && GameModules.AllianceModel.isHaveAlliance()
    );
  }

  protected override initUI(): void {
    this.commonWin.Title = say('盟战');
    this._AddClick(this.battleBtn, () => openWindow('GuildBattleCompMainWin'));
    this._AddClick(this.recordBtn, () => openWindow('GuildBattleBattleRecordWin'));
    this._AddClick(this.rankBtn, () => openWindow('GuildBattleGuildRankWin'));
    this._AddClick(this.rewardBtn, () => openWindow('GuildBattleRewardMainWin'));
    this._AddClick(this.helpBtn, () => GameModules.UserTips.showHelpContent(HELP));
    this.observe(MessageDef.GUILD_Battle_UPDATE, this.draw);
  }

  protected override OnOpen(): void {
    this.draw();
  }

  private draw(): void {
    const { guildBattleInfo: info } = GameModules.AllianceModel;
    // Without the table the battle counts as open from day 1.
    const { serverDay = 1 } = GameModules.Config.GuildBattleConfig ?? {};
    // Each branch below only reveals what it needs. Without this reset, parts of an earlier phase
    // would remain, such as the battle button after the season's end.
    for (const part of [this.timeGroup, this.versusGroup, this.rankGroup, this.battleBtn, this.leftLab, this.tipGroup])
      Util.setIncludeInLayoutVisible(part, false);
    // With `serverDay` 8, day 7 still shows only the message and day 8 goes on. The return keeps
    // phase and countdown hidden.
    if (GameServer.serverOpenDay < serverDay) {
      this.tell(text(OPENS_ON, serverDay));
      return;
    }
    // An end time of 0 means there is nothing to count down to, so the phase label and timer are
    // not shown.
    Util.setIncludeInLayoutVisible(this.timeGroup, info.endTime > 0);
    this.phaseLab.text = phaseName(info.status);
    this.endTime.SetEndTime(info.endTime, CountDownLabel.TIMETEXT_TYPE_DDHH_HHMMSS);
    if (info.status === Phase.Battle || info.status === Phase.Settlement) this.showBattle();
    else {
      // Battle and settlement are handled above, so whatever is not preparation here is the break
      // after a season.
      this.tell(text(info.status === Phase.Preparation ? PREPARING : SEASON_OVER));
      this.updateRankInfo();
    }
  }

  private tell(words: string): void {
    this.tipLab.text = words;
    Util.setIncludeInLayoutVisible(this.tipGroup, true);
  }

  private showBattle(): void {
    const { status, myGuild, enemyGuild, battleGuildId, surplusAtkCount } = GameModules.AllianceModel.guildBattleInfo;
    if (myGuild) {
      Util.setIncludeInLayoutVisible(this.versusGroup, true);
      this.mySide.setData(myGuild);
      // Without an opponent the player's guild stands alone, and the previous enemy's data must
      // not stay visible.
      for (const part of [this.enemySide, this.versusImg]) part.visible = !!enemyGuild;
      if (enemyGuild) this.enemySide.setData(enemyGuild);
    }
    // The order matters: the first check ensures that `myGuild` exists when its id is read at the
    // end, and a guild without an opponent is told so before the player's own entry is judged. The
    // last case applies when `battleGuildId` differs from the guild he is in now. 0 means that he
    // may take part.
    const why = !myGuild
      ? NOT_IN_BATTLE
      : !enemyGuild
        ? NO_OPPONENT
        : battleGuildId !== myGuild.summary.id
          ? TOO_LATE
          : 0;
    // The message takes the place of the button and the attack count, which `draw` has already
    // hidden. The two sides stay visible above it if the guild is in the battle.
    if (why) {
      this.tell(text(why));
      return;
    }
    const isOn = status === Phase.Battle;
    this.battleBtn.label = text(isOn ? FIGHT : RESULT);
    this.leftLab.text = `${text(LEFT)}${surplusAtkCount}`;
    Util.setIncludeInLayoutVisible(this.battleBtn, true);
    // Remaining attacks matter only while the battle runs; in the settlement the same button leads
    // to the result instead.
    Util.setIncludeInLayoutVisible(this.leftLab, isOn);
  }

  /** Shows the best guilds of the season, if there are any. */
  private updateRankInfo(): void {
    const { curBattleRank } = GameModules.AllianceModel.guildBattleInfo;
    Util.setIncludeInLayoutVisible(this.rankGroup, curBattleRank.length > 0);
    // The cells stand in the order of the ranking. With two guilds listed, the third cell gets
    // none and is hidden, while the others receive the ranks 1 and 2.
    for (const [i, place] of ([this.first, this.second, this.third] as GuildBattleGuildShowCell[]).entries()) {
      const guild = curBattleRank[i];
      place.visible = !!guild;
      if (guild) place.setData(guild, i + 1);
    }
  }
}
