/*
 * Shows the players who want to join the guild, lets each be accepted or refused, and edits the
 * two conditions for joining: automatic admission and a minimum level. The window holds no copy of
 * this data. It draws from AllianceModel, once on opening and again when a guild message or the
 * answer to its own request arrives. A row sends its decision straight to the model and leaves the
 * list as it is until such a redraw.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { openDropDown } from '../../ui/popups/lists/dropDown';
import { PopupScrollList } from '../../ui/popups/lists/PopupList';
import type { Applicant } from './messages';
import { ApplyForLv } from './rules';

const TITLE = 30030726; // 入盟申请
const FROM_LEVEL = 30030728; // {0}级以上
const ANY_LEVEL = 30030729; // 不限等级

/**
 * A level of 0 stands for no limit, so it gets its own text in place of “level 0 and above”.
 */
const levelText = (level: number): string => (level ? text(FROM_LEVEL, level) : text(ANY_LEVEL));

export interface AllianceApplyForListCell extends AllianceApplyForListCellSkin {}
/** Row of an applicant. */
export class AllianceApplyForListCell extends ItemRenderer<Applicant> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.confirmBtn.addClickEvent(() => this.answer(1));
    this.cancelBtn.addClickEvent(() => this.answer(0));
  }

  protected override dataChanged(): void {
    if (!this.data) return;
    const { playerid, playername, kungfuId, level, avatar, avatarurl, avatarFrame, power } = this.data;
    this.playerName.data = { nameStr: playername, job: kungfuId };
    this.headItem.data = { playerId: playerid, lv: level, avatar, avatarurl, frame: avatarFrame };
    this.timeItem.data = { time: GameModules.AllianceModel.getLogoutTimeByID(playerid) };
    this.powerCell.setValue(power);
  }

  private answer(approve: 0 | 1): void {
    GameModules.AllianceModel.seedHandleApply(this.data.playerid, approve);
  }
}

export interface AllianceApplyForListView extends AllianceApplyForListViewSkin {}
/** Applicants, and the conditions for joining. */
export class AllianceApplyForListView extends BaseEuiView {
  static override NEEDS_GUILD = true;
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this.commonWin.Title = text(TITLE);
    this._AddClick(this.levelBtn, this.chooseLevel);
    this._AddClick(this.autoBox, this.changeAuto);
    for (const event of [MessageDef.GUILD_VIEW_UPDATE, MessageDef.GUILD_PLAYER_APPLY_FOR])
      this.observe(event, this.draw);
    // A change of the conditions redraws just these two controls and leaves the rows alone.
    this.observe(MessageDef.GUILD_APPLY_SET, this.showSettings);
  }

  protected override OnOpen(): void {
    this.draw();
    // The applicants already known are drawn first, and again with the answer. That may come after
    // the window was closed, hence the check.
    GameModules.AllianceModel.sendGetAddList(false, () => this.isShow() && this.draw());
  }

  private draw(): void {
    const applicants = GameModules.AllianceModel.getMemberApplylist();
    this.list.replaceRows(applicants, ({ playerid }) => playerid);
    Util.setIncludeInLayoutVisible(this.emptyGroup, !applicants.length);
    this.showSettings();
  }

  private showSettings(): void {
    const { AllianceModel: model } = GameModules;
    this.autoBox.selected = model.isAutoAdd();
    // The model keeps a position in ApplyForLv, not a level; chooseLevel makes the opposite
    // conversion.
    this.levelBtn.label = levelText(ApplyForLv[model.getApplyLvIndex()]);
  }

  private changeAuto(): void {
    // The box has already changed with the tap. Passing the same redraw for both callbacks sets it
    // back to the model's state, whichever of them is called.
    const show = (): void => this.showSettings();
    GameModules.AllianceModel.seedAutoAdd(this.autoBox.selected ? 1 : 0, show, show);
  }

  private chooseLevel(): void {
    openDropDown(this.levelBtn, {
      list: new PopupScrollList(),
      host: this,
      entries: ApplyForLv.map((level) => ({ str: levelText(level) })),
      selected: GameModules.AllianceModel.getApplyLvIndex(),
      choose: (index) => GameModules.AllianceModel.seedNeedLevel(ApplyForLv[index]),
      up: true,
    });
  }
}
