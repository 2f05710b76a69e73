/*
 * Shows today's boss with the guild's progress, and lets the player cheer or fight. Boss and
 * reward preview come from the configuration and are set once on opening, while the changing
 * numbers are redrawn from AllianceModel after each of four events. Cheers and fights go out
 * through the model, so the panel keeps no state of its own.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { RedTrees } from '../../core/red/trees';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { say } from '../../core/text/say';
import { text } from '../../core/text/words';
import { CommonUtils } from '../../core/util/CommonUtils';
import { Util } from '../../core/util/Util';
import { BaseView } from '../../core/view/BaseView';
import { RequestId } from '../../net/protocol/messages';
import { askInTurn } from '../../ui/popups/warn/questions';
import { showStanding } from '../../ui/spine';
import { GameUtil } from '../../ui/values/GameUtil';
import { openWindow } from '../../ui/windows';
import { nextThreshold } from './rules';

const NAME = 30030402; // 挑战
const STILL = 30030766; // 再造成{0}伤害，全盟可得下一档奖励
const NOT_ALL_CHEER = 30030779; // 仙盟的助威还没有满，等满了再去伤害更高。现在就挑战吗？
const NOTICE = 30030086; // 提示
/** System whose preset is used in the hunt. */
const HUNTING = 309;
const short = CommonUtils.overLength;

/** Text of the attribute bonus from cheers. */
export const bonusText = (attributes: Record<number, number>, cheers: number): string =>
  Object.entries(attributes)
    .map(([id, value]) => `${Util.parseAttrName(Number(id))} +${GameUtil.formatAttrValue(id, value * cheers)}`)
    .join('');

export interface AllianceHuntingPanel extends AllianceHuntingPanelSkin {}
/** Today's boss: damage of the guild, cheers, and the player's remaining fights. */
export class AllianceHuntingPanel extends BaseView {
  static override NAME = NAME;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this._AddStep(this.cheerBtn, RequestId.guildHuntingAssist, () => GameModules.AllianceModel.sendHuntingAssist());
    this._AddClick(this.detailBtn, () => openWindow('AllianceHuntingAssistDetailPanel'));
    // The method is handed over without its object, which is fine as long as it does not use
    // `this`.
    this._AddClick(this.challengeBtn, this.challenge);
  }

  protected override OnOpen(): void {
    const { guildBossId = 0, guildRewardShow = [] } = GameModules.Config.GuildBaseConfig ?? {};
    const boss = GameModules.Config.MonsterConfig?.[guildBossId];
    // If the boss is not configured, figure and name stay as they are and the rest is still drawn.
    if (boss) {
      showStanding(this.figure, ResDataPath.GetSpineShow(boss.monsterShow));
      this.bossLab.text = text(boss.monsterName);
    }
    this.rewardList.updateData(guildRewardShow);
    this.presetBtn.setSystem(HUNTING);
    const { Guild_Boss_Info_Update, Guild_Hunting_Count_Update, GUILD_VIEW_UPDATE, GUILD_INFO_UPDATE } = MessageDef;
    for (const event of [Guild_Boss_Info_Update, Guild_Hunting_Count_Update, GUILD_VIEW_UPDATE, GUILD_INFO_UPDATE])
      this.observe(event, this.draw);
    this.draw();
  }

  protected override initRedTarget(): void {
    this.bindRedNode(RedTrees.GuildTree, 'GuildHuntingAssist', this.cheerBtn);
    this.bindRedNode(RedTrees.GuildTree, 'GuildHuntingChallenge', this.challengeBtn);
  }

  private draw(): void {
    const { AllianceModel: guild, Config } = GameModules;
    this.timeLab.SetEndMilliTime(guild.getAllianHuntingEndTime());
    this.showProgress();
    const cheers = guild.getHuntingAssistRecords().length;
    this.cheersLab.text = `${cheers}/${guild.getMostHuntingAssists()}`;
    // The bonus grows with the number of cheers: a value of 50 and 3 cheers give 150.
    this.bonusLab.text = bonusText(Config.GuildBaseConfig?.guildBossPlusAttrs ?? {}, cheers);
    const cheersLeft = Math.max(0, guild.getHuntingAssistsLeft());
    this.cheersLeftLab.text = say('今日还可助威{0}次', cheersLeft);
    // If the guild's cheers are complete, a tap says so.
    this.cheerBtn.enabled = cheersLeft > 0;
    const left = guild.getHuntingFightsLeft();
    this.leftLab.text = say('今日还可挑战{0}次', left);
    this.challengeBtn.enabled = left > 0;
  }

  private showProgress(): void {
    const { AllianceModel: guild } = GameModules;
    const list = guild.getGuildBossCfgList();
    const damage = guild.getHuntingDamage();
    // Undefined once no threshold is left. The bar then shows 1 of 1, which is full, and both
    // texts about the next threshold disappear.
    const next = nextThreshold(list, damage);
    this.bar.setProgress(next ? damage : 1, next?.damage ?? 1);
    this.barLab.text = next ? `${short(damage)}/${short(next.damage)}` : '';
    // The index of the next threshold equals the number of those before it: if it is the third of
    // five, the label says 2/5. This needs the very object from the list, since indexOf would give
    // -1 for a copy.
    this.countLab.text = `${next ? list.indexOf(next) : list.length}/${list.length}`;
    this.stillLab.visible = !!next;
    // All digits, so that dealing this damage reaches the threshold.
    if (next) this.stillLab.text = text(STILL, next.damage - damage);
  }

  private challenge(): void {
    const { AllianceModel: guild } = GameModules;
    // True while cheers are missing, even if there are some already. With complete cheers, the
    // entry in the list below is false instead of a question.
    const isAlone = guild.getHuntingAssistRecords().length < guild.getMostHuntingAssists();
    // Close all windows, since the fight is displayed below them.
    const giveWay = () => GameModules.ViewManager.closeAllPopUp();
    const question = { text: text(NOT_ALL_CHEER), options: { title: text(NOTICE) } };
    // The closing of the windows is passed on as a callback and not done here, so they stay open
    // while the player is still being asked.
    askInTurn([isAlone && question], () => guild.sendHuntingChallenge(giveWay));
  }
}
