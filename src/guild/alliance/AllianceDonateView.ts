/*
 * Shows reward, experience and price of the player's next donation to the guild, and sends it if
 * he can pay. The model's donateCount drives everything: the row for the next donation is the one
 * numbered donateCount + 1. Sending does not redraw; the window waits for GUILD_DONATE_UPDATE and
 * then reads the new count.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { text } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { CostType } from '../../ui/currency';
import { forMembers } from '../base/members';

const TITLE = 30030734; // 仙盟捐献

export interface AllianceDonateView extends AllianceDonateViewSkin {}
/** Donation window: the guild gains experience and the player a reward. */
export class AllianceDonateView extends BaseEuiView {
  static override NEEDS_GUILD = true;
  static override openCheck = forMembers;

  private static get last(): number {
    // The highest row number in the table. The added 1 matters for an empty table, where Math.max
    // would otherwise give minus infinity.
    return Math.max(...Object.keys(GameModules.Config.GuildDonateConfig ?? {}).map(Number), 1);
  }

  /** Number of donations that are still possible today. */
  private static get left(): number {
    const { Config, AllianceModel } = GameModules;
    // The shorter of table and daily limit counts. With 5 rows, a limit of 3 and 2 donations made,
    // 1 is left. Without a configured limit none is possible.
    const most = Math.min(AllianceDonateView.last, Config.GuildBaseConfig?.guildDonate ?? 0);
    return Math.max(0, most - AllianceModel.alliancePlayerData.donateCount);
  }

  /** Whether the next donation costs nothing. */
  static isFree(): boolean {
    const { Config, AllianceModel } = GameModules;
    const next = Config.GuildDonateConfig?.[AllianceModel.alliancePlayerData.donateCount + 1];
    // A row without costs is not enough: the table may go on beyond the daily limit, so a donation
    // must also be left.
    return AllianceModel.isHaveAlliance() && !!next && !next.costs.length && AllianceDonateView.left > 0;
  }

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this.commonWin.Title = text(TITLE);
    this._AddClick(this.donateBtn, this.donate);
    this.observe(MessageDef.GUILD_DONATE_UPDATE, this.draw);
  }

  protected override OnOpen(): void {
    this.draw();
  }

  /** After the last donation of the day, keep the displayed price. */
  private draw(): void {
    const { Config, AllianceModel } = GameModules;
    const given = AllianceModel.alliancePlayerData.donateCount;
    const { last, left } = AllianceDonateView;
    this.leftLab.text = say('今日还可捐献{0}次', left);
    this.donateBtn.enabled = left > 0;
    // Capped at the last row: with 5 rows and 5 donations made, row 5 is drawn, since there is no
    // row 6.
    const row = Config.GuildDonateConfig?.[Math.min(given + 1, last)];
    if (!row) return;
    this.rewardList.updateData([...row.rewards]);
    Util.setIncludeInLayoutVisible(this.expLab, row.exp > 0);
    this.expLab.text = say('仙盟经验 +{0}', row.exp);
    Util.setIncludeInLayoutVisible(this.freeLab, !row.costs.length);
    this.costList.updateData(
      row.costs.map(({ id, count }) => ({ costType: CostType.Prop, costId: id, costCount: count })),
    );
  }

  private donate(): void {
    const { Config, AllianceModel, ItemModel } = GameModules;
    const { costs = [] } = Config.GuildDonateConfig?.[AllianceModel.alliancePlayerData.donateCount + 1] ?? {};
    if (ItemModel.checkItemsEnough(costs)) AllianceModel.sendDonate();
  }
}
