/*
 * Shows the thief on one plot with the time left, and offers to fight him, to ask the guild for
 * help or to drive him away. OnOpen stores the plot, and the `block` getter looks it up in
 * LandModel on each access, so clicks and updates work with the present robber and not with the
 * one from the opening. The panel closes itself once an update finds no robber or `finishTime`
 * reached.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { System } from '../../../core/ids';
import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import { say } from '../../../core/text/say';
import { text } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { Help } from '../../../guild/support/rules';
import { AppInfo } from '../../../launcher/app/AppInfo';
import { Card } from '../../../shop/shop/rows';
import { CountDownLabel } from '../../../ui/progress';
import { openWindow } from '../../../ui/windows';
import { now } from '../model/LandState';
import { cropOf, type LandBlock } from '../rules';

const TITLE = 30031930; // 有贼！

export interface LandStealingDetailPanel extends LandStealingDetailPanelSkin {}
/** Details of a running theft, with the options of the owner. */
export class LandStealingDetailPanel extends BaseEuiView {
  private plot = 0;

  private get model() {
    return GameModules.LandModel;
  }
  private get block(): LandBlock | undefined {
    return this.model.getCurLandBlockInfo(this.plot);
  }

  protected override initUI(): void {
    // Builds a click handler around an action. The robber is read at the click, so the action is
    // skipped if he has gone in the meantime, while the panel still closes if `closes` is set.
    const robbed =
      (act: (robber: NonNullable<LandBlock['robber']>) => void, closes = true) =>
      () => {
        const robber = this.block?.robber;
        if (robber) act(robber);
        if (closes) this.CloseSelf();
      };
    this._AddClick(
      this.fightBtn,
      robbed((robber) => this.model.sendFightRobber(this.plot, robber)),
    );
    // The panel stays open after the request, so that `showHelp` can replace the button with the
    // label when the guild record arrives.
    this._AddClick(
      this.helpBtn,
      robbed(({ dbid }) => this.model.sendFightAssist(this.plot, dbid), false),
    );
    this._AddClick(this.driveBtn, () => {
      // `robbed` only returns a handler, hence the extra pair of brackets that runs it at once.
      // Without the card the offer opens instead, and this panel stays open behind it.
      if (GameModules.RechargeModel?.checkMonthCard(Card.Land))
        robbed(({ dbid }) => this.model.sendDriveAway(this.plot, dbid))();
      else openWindow('SuperGiftMainView', registry.get('LandCard'));
    });
  }

  protected override OnOpen(plot: number): void {
    this.popAniTarget = this.commonWin;
    this.commonWin.Title = text(TITLE);
    this.plot = plot;
    const { block } = this;
    // Everything below relies on a robber, so a plot without one closes the panel before anything
    // is drawn or observed.
    if (!block?.robber) {
      this.CloseSelf();
      return;
    }
    const { robber, finishTime, ratSkin = 0 } = block;
    this.head.data = { id: robber.avatar, url: robber.avatarUrl };
    this.nameLab.text = robber.name;
    this.mouseImg.source = GameModules.Config.PlantThiefConfig?.[ratSkin]?.picture ?? '';
    this.time.SetEndMilliTime(finishTime, CountDownLabel.TIMETEXT_TYPE_DDHH_HHMMSS);
    this.driveLab.text = say('今日剩余{0}次', this.model.getPlantDriveAwayCnt());
    const isOwn = this.model.checkIsSelfLand();
    Util.setIncludeInLayoutVisible(this.ownGr, isOwn);
    this.presetBtn.setSystem(System.Farm);
    Util.setIncludeInLayoutVisible(this.driveGr, !AppInfo.ckState);
    this.showHelp();
    this.update();
    this.observe(MessageDef.Land_Global_Time_Update, this.update);
    this.observe(MessageDef.Land_Block_Update, this.update);
    this.observe(MessageDef.Guild_Add_Record, this.showHelp);
  }

  private showHelp(): void {
    const { AllianceModel: guild } = GameModules;
    Util.setIncludeInLayoutVisible(this.helpGr, !!guild?.isHaveAlliance());
    const hasAsked = !!guild?.checkHaveAllianceAssist?.(Help.Robber, this.plot);
    this.askedLab.visible = hasAsked;
    this.helpBtn.visible = !hasAsked;
  }

  private update(): void {
    const { block } = this;
    if (!block?.robber || now() >= block.finishTime) {
      this.CloseSelf();
      return;
    }
    // `stealTime` is in seconds, but `now()` and `finishTime` are in milliseconds. A missing crop
    // row counts as one second, which keeps the divisor below defined.
    const whole = (cropOf(GameModules.Config, block)?.stealTime ?? 1) * 1000;
    // The start is counted back from `finishTime`. With a `stealTime` of 600 and 150 seconds left,
    // 450000 of 600000 ms have passed, so the bar stands at 75.
    this.bar.value = Math.floor((100 * (now() - (block.finishTime - whole))) / whole);
  }
}
