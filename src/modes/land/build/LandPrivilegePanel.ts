/*
 * Lets the player choose what the privilege card does automatically on the farm, and start or stop
 * it. The boxes write straight into the autoConfig of a model that both classes look up in the
 * registry, and each change switches the automation off through run(). That function also sends
 * LAND_CARD_UPDATE, which makes the open panel draw itself again from the same settings. The
 * settings are recorded on opening, on starting and on closing, and closing also sends them on.
 */
import { MessageCenter } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { records } from '../../../core/config/rows';
import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import { RedTrees } from '../../../core/red/trees';
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { tip } from '../../../core/text/words';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { Card } from '../../../shop/shop/rows';
import { CountDownLabel } from '../../../ui/progress';
import { openWindow } from '../../../ui/windows';

const NOTHING_CHOSEN = 30031981; // 请至少选择一种要偷的作物
const NOTHING_TO_DO = 30031982; // 请至少选择一项托管
/**
 * Looked up at each use instead of at import, when the model may not be registered yet.
 */
const automation = () => registry.get('OpenBoxAutoSettingModel')!;

/** Any changed setting ends the automatic actions until the player starts them again. */
function run(isOn: boolean): void {
  // The switch has to come before the message, because the panel answers it at once by reading
  // isLandCardAuto.
  GameModules.LandModel.switchAutomation(isOn);
  MessageCenter.ins().dispatchImmediate(MessageDef.LAND_CARD_UPDATE);
}

export interface LandPrivilegeFilterItem extends LandPrivilegeFilterItemSkin {}
/** A crop that the mice may steal automatically. */
export class LandPrivilegeFilterItem extends ItemRenderer<number> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    // The listener reads this.data when the box changes, so it stays right when the row is given
    // another crop.
    this.box.addEventListener(
      'change',
      () => {
        // The second argument is the reverse of the box: true takes the crop out of the filter.
        // The filter therefore holds the crops that may be stolen, as dataChanged shows.
        automation().updateStealFilter(this.data, !this.box.selected);
        run(false);
      },
      this,
    );
  }

  protected override dataChanged(): void {
    this.box.label = ResDataPath.GetItemNameById(this.data);
    this.box.selected = automation().autoConfig.land_steal_filter.includes(this.data);
  }
}

/**
 * Connects each box of the skin with its key in autoConfig. initUI and draw both loop over this
 * table, so a new entry needs just a box of that name in the skin.
 */
const switches = {
  stealBox: 'land_auto_steal',
  cookBox: 'land_auto_cook',
  guildBox: 'land_not_steal_guild_member',
} as const;
type Switch = keyof typeof switches;

export interface LandPrivilegePanel extends LandPrivilegePanelSkin {}
/** Settings for the automatic actions of the privilege card. */
export class LandPrivilegePanel extends BaseEuiView {
  protected override initUI(): void {
    for (const name of Object.keys(switches) as Switch[])
      this._AddChange(this[name], () => {
        // The setting must be stored before run(), whose message makes draw() set the boxes from
        // autoConfig. The other way round, the tap would be undone.
        automation().autoConfig[switches[name]] = this[name].selected;
        run(false);
      });
    this._AddClick(this.startBtn, this.start);
    this._AddClick(this.stopBtn, () => run(false));
    this._AddClick(this.buyBtn, () => openWindow('SuperGiftMainView', registry.get('LandCard')));
  }

  /** The button leads to the card's daily reward. */
  protected override initRedTarget(): void {
    this.bindRedNode(RedTrees.FarmRedTree, 'FarmLandCard', this.buyBtn);
  }

  protected override OnOpen(): void {
    this.popAniTarget = this.commonWin;
    automation().updateRecord();
    this.observe(MessageDef.LAND_CARD_UPDATE, this.draw);
    // A purchase or renewal can change the expiry time that draw() shows.
    this.observe(MessageDef.Recharge_Info_Update, this.draw);
    this.draw();
  }

  private draw(): void {
    const { autoConfig } = automation();
    for (const name of Object.keys(switches) as Switch[]) this[name].selected = autoConfig[switches[name]];
    this.list.updateData(records(GameModules.Config.PlantConfig).map(({ id }) => id));
    const { isLandCardAuto: isOn } = GameModules.LandModel;
    // Exactly one of the two buttons is shown, and the hidden one takes up no room.
    this.startBtn.visible = this.startBtn.includeInLayout = !isOn;
    this.stopBtn.visible = this.stopBtn.includeInLayout = isOn;
    const end = GameModules.RechargeModel.getMonthCardExpireTime(Card.Land);
    // Without a running card the callback is removed, so that a countdown set by an earlier draw
    // cannot close the window.
    this.time.SetCallbackFunc(end > 0 ? this.expire : null, this);
    if (end > 0) this.time.SetEndMilliTime(end, CountDownLabel.TIMETEXT_TYPE_DDHH_HHMMSS);
  }

  private expire(): void {
    // The flag is set directly and not through run(false), so LAND_CARD_UPDATE is not sent for a
    // window that is about to close.
    GameModules.LandModel.isLandCardAuto = false;
    MessageCenter.ins().dispatchImmediate(MessageDef.MOUTH_CARD_UPDATE);
    this.CloseSelf();
  }

  private start(): void {
    const { land_auto_steal: steals, land_auto_cook: cooks, land_steal_filter: crops } = automation().autoConfig;
    // An empty filter matters just for stealing, so cooking alone may start without a chosen crop.
    // The guild box is a restriction and no action, so on its own it leads to the second tip.
    if (steals && !crops.length) tip(NOTHING_CHOSEN);
    else if (!steals && !cooks) tip(NOTHING_TO_DO);
    else {
      run(true);
      automation().updateRecord();
      this.CloseSelf();
    }
  }

  protected override OnClose(): void {
    // The boxes themselves do not record anything, so this also covers changes made without
    // pressing start. The record is updated before it is sent.
    automation().updateRecord();
    GameModules.LandModel.sendAutoStealRecord();
  }
}
