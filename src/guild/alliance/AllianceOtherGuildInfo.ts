/*
 * Shows the details of another guild and lets the player apply to it. OnOpen receives a
 * GuildDetail, keeps it in `guild` and fills the labels, the member list and the button from it.
 * The click handlers are registered earlier, in initUI, and read `guild` when tapped. `apply`
 * checks the waiting period and the free places again before it sends the request.
 */
import { MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { System } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { text, tip } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { openWindow } from '../../ui/windows';
import { canCopy } from './AllianceInfoView';
import { faceOf } from './AlliancePlayerListPanel';
import type { GuildDetail, Member } from './messages';
import { capacity } from './rules';

const TITLE = 30030710; // 仙盟信息
const LEVEL = 30020021; // {0}级
const FULL = 30030820; // 仙盟人数已满

export interface AllianceOtherPlayerCell extends AllianceOtherPlayerCellSkin {}
/** A member of another guild. */
export class AllianceOtherPlayerCell extends ItemRenderer<Member> {
  protected override dataChanged(): void {
    // The renderer can be told of a change while it has no data, and the lines below would then
    // fail.
    if (!this.data) return;
    this.playerName.data = { nameStr: this.data.playername, job: this.data.kungfuId };
    this.headItem.data = faceOf(this.data);
    this.powerCell.setValue(this.data.power);
  }
}

export interface AllianceOtherGuildInfo extends AllianceOtherGuildInfoSkin {}
/** Another guild, to which the player can apply. */
export class AllianceOtherGuildInfo extends BaseEuiView {
  private guild!: GuildDetail;

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this.commonWin.Title = text(TITLE);
    Util.setIncludeInLayoutVisible(this.copyBtn, canCopy());
    this._AddClick(this.copyBtn, () => void Util.copyToClipboard(String(this.guild.summary.id)));
    this._AddClick(this.noticeGroup, () => openWindow('AllianceNoticeView', this.guild.notice));
    this._AddClick(this.applyBtn, this.apply);
  }

  protected override OnOpen(guild?: GuildDetail): void {
    // There is nothing to show without a guild, so the window closes and `guild` stays as it was.
    if (!guild) {
      this.CloseSelf();
      return;
    }
    this.guild = guild;
    const { AllianceModel: model, Config, UnlockSystem } = GameModules;
    const { id, name, icon, level, playercount, totalPower } = guild.summary;
    this.nameLab.text = name;
    this.idLab.text = String(id);
    this.flagImg.source = model.getGuildIconById(icon);
    this.membersLab.text = `${playercount}/${capacity(Config, level)}`;
    this.levelLab.text = text(LEVEL, level);
    this.powerCell.setValue(totalPower);
    // With `||`, an empty notice also gets the placeholder, which `??` would not do.
    this.noticeLab.text = guild.notice || say('还没有公告');
    // Sorting works in place, so a copy keeps the order in `guild.members`. A lower identity comes
    // first, then higher power: identity 1 with power 10 stands before identity 2 with 900.
    this.list.updateData([...guild.members].sort((a, b) => a.identity - b.identity || b.power - a.power));
    const canApply = UnlockSystem.isSystemUnlock(System.Guild) && !model.isHaveAlliance();
    // The button disappears if the system is locked, the player has a guild, or an application to
    // this one is pending.
    Util.setIncludeInLayoutVisible(this.applyBtn, canApply && !model.isApplyFor(id));
    // Disabled for some time after leaving a guild.
    this.applyBtn.enabled = model.isCanApplayFor();
  }

  private apply(): void {
    const { AllianceModel: model, Config } = GameModules;
    const { summary, members } = this.guild;
    // The button got its state at opening, so the tap checks the current state again.
    if (!model.isCanApplayFor()) return;
    // Uses the members delivered at opening: with a capacity of 30, 29 members let the request
    // pass and 30 show the tip.
    if (members.length >= capacity(Config, summary.level)) {
      tip(FULL);
      return;
    }
    // The event and the hiding wait for the callback, so the button stays visible until then.
    model.sendApplayFor(summary.id, () => {
      MessageCenter.ins().dispatchImmediate(MessageDef.GUILD_APPLY_FOR);
      Util.setIncludeInLayoutVisible(this.applyBtn, false);
    });
  }
}
