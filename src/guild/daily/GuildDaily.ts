/*
 * Keeps the guild's daily points, the player's claimed milestones and the temple's blessing as the
 * server last sent them. Pushes replace these values and then dispatch an event, on which windows
 * read them again through the getters. Claiming goes from `getDueMilestones` to
 * `sendTaskReceiveReward`, whose reply updates the claimed list. Callers use the methods through
 * `AllianceModel`, where `GuildPart` offers them.
 */
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { PushId, RequestId } from '../../net/protocol/messages';
import { GetRewardView } from '../../ui/popups/rewards/GetRewardView';
import { openWindow } from '../../ui/windows';
import { GuildPart } from '../base/GuildPart';
import { type DailyTables, dueMilestones } from './rules';

declare module '../../core/config/rows' {
  interface TableColumns {
    'guild/daily': DailyTables;
  }
}

/** Daily points of the guild, and the blessing of the temple. */
export class GuildDaily extends GuildPart {
  private points = 0;
  private taken: readonly number[] = [];
  private buff = { id: 0, end: 0 };

  /**
   * `super()` offers the methods on `AllianceModel`, so that model has to exist by then. It takes
   * names from the prototype, which is why the fields, set only after `super()`, are not offered.
   */
  constructor() {
    super();
    this.regNetMsg(PushId.guildPoints, this.onActivationUpdate);
    this.regNetMsg(PushId.guildTempleBuff, this.onTempleBuff);
  }

  private onActivationUpdate({ points, taken }: { points: number; taken: number[] }): void {
    this.points = points;
    this.taken = taken;
    dispatch(MessageDef.Guild_Activation_Update);
  }

  private onTempleBuff(buff: { id: number; end: number }): void {
    this.buff = buff;
    dispatch(MessageDef.Guild_Temple_Buff_Update);
  }

  /** Today's points of all members. */
  getTaskPoint(): number {
    return this.points;
  }

  checkTaskRewardReceive(milestone: number): boolean {
    return this.taken.includes(milestone);
  }

  getDueMilestones(): number[] {
    return dueMilestones(GameModules.Config, this.points, this.taken);
  }

  sendTaskReceiveReward(points: readonly number[]): void {
    if (!points.length) return;
    // The reply brings the complete list of claimed milestones. It is stored before the event goes
    // out, so listeners already find nothing due for these.
    this.askOnce(RequestId.guildMilestones, { points }, {}, ({ taken, rewardInfo }) => {
      this.taken = taken;
      GetRewardView.Open(rewardInfo);
      dispatch(MessageDef.Guild_Daily_Reward_Update);
    });
  }

  /** 0 for none. */
  getTempleBuffId(): number {
    // The last blessing stays stored when the player leaves his guild, so membership is checked on
    // each call.
    return GameModules.AllianceModel.isHaveAlliance() ? this.buff.id : 0;
  }

  /** End of the blessing in ms. */
  getTempleBuffTime(): number {
    return this.buff.end;
  }

  /** Shows the effect of the blessing. There is only one kind. */
  showTempleBuff(): void {
    const { TempleFightGuildBuffConfig: buffs, SkillConfig: skills } = GameModules.Config;
    // Tables that are not loaded or a missing row lead to skill 0 or undefined, and without a
    // skill row no window opens.
    const skill = skills?.[buffs?.[1]?.skill ?? 0];
    if (skill) openWindow('AllianceTempleBuffSkillInfoPanel', [{ name: text(skill.skillName), des: text(skill.desc) }]);
  }
}
