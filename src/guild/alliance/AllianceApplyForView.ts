/*
 * Offers a player a few guilds to join, and lets him search for one, apply to a single guild or to
 * the whole offer, or create his own. The window fetches the guilds through AllianceModel, keeps
 * its selection in a field and passes rows to the list. Whether an application is pending or
 * possible is asked of the model at each redraw. GUILD_APPLY_FOR ties the parts together: the rows
 * listen for it, and the window sends it when a waiting time ends or applications were checked.
 */
import { dispatch, MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { System } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { text, tip } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { GameServer } from '../../net/clock/GameServer';
import { CountDownLabel } from '../../ui/progress';
import { openWindow } from '../../ui/windows';
import type { GuildEntry } from './messages';
import { capacity } from './rules';

const PROMPT = 30030748; // 仙盟名字或编号
const LEVEL = 30020021; // {0}级
const ANY_LEVEL = 30030729; // 不限等级
const APPLIED = 30030817; // 已申请
const FULL = 30030818; // 已满员
const ALREADY = 30030745; // 已经申请过了，请等待回音
const TOO_WEAK = 30030796; // 等级不足，无法申请
const NO_ROOM = 30030799; // 仙盟人数已满
const [GREEN, RED] = [0x0ca538, 0xd64e4e];
/** Time in ms between two checks of the player's applications. */
const CHECK = 30_000;
/** Number of guilds offered at a time. */
const SHOWN = 5;

const isFull = ({ level, playercount }: GuildEntry): boolean => playercount >= capacity(GameModules.Config, level);

export interface AllianceApplyForCell extends AllianceApplyForCellSkin {}
/** Row of a guild that accepts members. */
export class AllianceApplyForCell extends ItemRenderer<GuildEntry> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.applyBtn.addClickEvent(this.apply, this);
    // The answer may come after the row has left the stage; the details are then not opened.
    this.detailGroup.addClickEvent(() =>
      GameModules.AllianceModel.sendGuildDetail(
        this.data.id,
        (guild) => this.stage && openWindow('AllianceOtherGuildInfo', guild),
      ),
    );
  }

  override onEnter(): void {
    super.onEnter();
    // An application changes what a row shows but not its data, so the message redraws it with the
    // data it already has. The listener lives from onEnter to onExit.
    MessageCenter.ins().addListener(MessageDef.GUILD_APPLY_FOR, this.dataChanged, this);
  }

  override onExit(): void {
    super.onExit();
    MessageCenter.ins().removeAll(this);
  }

  protected override dataChanged(): void {
    if (!this.data) return;
    const { AllianceModel: model, Config } = GameModules;
    const { id, name, icon, level, playercount, needLevel, totalPower } = this.data;
    this.flagImg.source = model.getGuildIconById(icon);
    this.nameLab.text = name;
    this.levelLab.text = text(LEVEL, level);
    this.membersLab.text = `${playercount}/${capacity(Config, level)}`;
    this.needLab.text = needLevel ? text(LEVEL, needLevel) : text(ANY_LEVEL);
    this.powerCell.setValue(totalPower);
    const full = isFull(this.data);
    const applied = model.isApplyFor(id);
    // Button and state text exclude each other. A guild that is full and already applied to is
    // shown as full, in red.
    Util.setIncludeInLayoutVisible(this.applyBtn, !full && !applied);
    // The button stays visible but disabled while the model allows no application, for example
    // during a waiting time.
    this.applyBtn.enabled = model.isCanApplayFor();
    Util.setIncludeInLayoutVisible(this.stateLab, full || applied);
    this.stateLab.text = text(full ? FULL : APPLIED);
    this.stateLab.textColor = full ? RED : GREEN;
  }

  private apply(): void {
    const { AllianceModel: model, PlayerInfoModel } = GameModules;
    const { id, needLevel } = this.data;
    // The first matching obstacle decides the message. Missing player data counts as level 0,
    // which still passes a guild that requires level 0. When the model allows no application at
    // all, nothing is sent and no message appears.
    if (model.isApplyFor(id)) tip(ALREADY);
    else if (needLevel > (PlayerInfoModel.playerInfo?.level ?? 0)) tip(TOO_WEAK);
    else if (isFull(this.data)) tip(NO_ROOM);
    else if (model.isCanApplayFor()) model.sendApplayFor(id, () => this.dataChanged());
  }
}

export interface AllianceApplyForView extends AllianceApplyForViewSkin {}
/** For players without a guild: join or create one. */
export class AllianceApplyForView extends BaseEuiView {
  /** The offered guilds. A search temporarily replaces them. */
  private drawn: GuildEntry[] = [];

  static override openCheck(isTold = true): boolean {
    return GameModules.UnlockSystem.isSystemUnlockTip(System.Guild, isTold);
  }

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this.searchInput.prompt = text(PROMPT);
    this._AddClick(this.refreshBtn, this.refresh);
    this._AddClick(this.searchBtn, this.search);
    this._AddClick(this.allBtn, this.applyToAll);
    this._AddClick(this.createBtn, this.create);
    this._AddClick(this.rankBtn, () => openWindow('AllianceRankView'));
  }

  protected override OnOpen(): void {
    Util.setIncludeInLayoutVisible(this.emptyGroup, false);
    this.showWait();
    this.refresh();
    // The server does not tell a player that his application was refused.
    const { AllianceModel: model } = GameModules;
    // The result goes through waited, so that both the waiting time and the buttons in the rows
    // follow the checked applications.
    this.AddTimer(CHECK, 0, () => model.refreshApplications(() => this.waited()));
  }

  private showWait(): void {
    // The model gives milliseconds, while the clock and the label here use seconds. Rounding up
    // keeps the wait from ending early: 10,500 ms becomes 11 s, not 10 s.
    const end = Math.ceil(GameModules.AllianceModel.getApplyTime() / 1000);
    const waits = GameServer.serverTime < end;
    Util.setIncludeInLayoutVisible(this.waitGroup, waits);
    this.allBtn.enabled = !waits;
    if (!waits) return;
    this.waitLab.SetEndTime(end, CountDownLabel.TIMETEXT_TYPE_DDHH_HHMMSS);
    // At the end of the countdown waited calls showWait again, which then hides the group and
    // enables the button for applying to all.
    this.waitLab.SetCallbackFunc(this.waited, this);
  }

  private waited(): void {
    this.showWait();
    dispatch(MessageDef.GUILD_APPLY_FOR);
  }

  private show(guilds: readonly GuildEntry[]): void {
    // The list gets a copy, so that nothing it does to its array can reach the kept offer.
    this.list.updateData([...guilds], true);
    Util.setIncludeInLayoutVisible(this.emptyGroup, !guilds.length);
  }

  private refresh(): void {
    this.searchInput.text = '';
    GameModules.AllianceModel.getApplyForList(true, (guilds) => {
      if (!this.isShow()) return;
      this.drawn = [];
      while (guilds.length && this.drawn.length < SHOWN) {
        // Each turn moves one guild from one array to the other, so the sum of both lengths stays
        // the same. With 8 guilds it is 8, above 5, and every pick is random; with 4 it is 4, and
        // all are taken in order. Removing the pick prevents duplicates but empties the given
        // array, so the callback needs one of its own.
        const at = guilds.length + this.drawn.length > SHOWN ? Math.floor(Math.random() * guilds.length) : 0;
        this.drawn.push(...guilds.splice(at, 1));
      }
      this.drawn.sort((a, b) => b.totalPower - a.totalPower);
      this.show(this.drawn);
    });
  }

  private search(): void {
    const wanted = this.searchInput.text.trim();
    // An empty search brings back the kept offer without a request.
    if (!wanted) {
      this.show(this.drawn);
      return;
    }
    const { AllianceModel: model } = GameModules;
    const show = (): void => {
      if (this.isShow()) this.show(model.searchGuild(wanted));
    };
    // Guilds already known are searched first. After a request the search runs once more,
    // whichever callback is called, and may then show the empty state.
    if (model.searchGuild(wanted).length) show();
    // The guild may be newer than the list.
    else model.getApplyForList(true, show, show);
  }

  private applyToAll(): void {
    const { AllianceModel: model } = GameModules;
    if (!model.isCanApplayFor()) return;
    const told = (): void => MessageCenter.ins().dispatchImmediate(MessageDef.GUILD_APPLY_FOR);
    // This array stays the same during the answers even if a refresh replaces the field, so the
    // refusals are compared with the number of guilds applied to.
    const { drawn } = this;
    let refusals = 0;
    const refused = (): void => {
      // The message appears when the last guild has refused too: for 5 guilds at the fifth
      // refusal. A single success keeps the count at 4 and the message away.
      if (++refusals === drawn.length) tip(say('这些仙盟暂时都不能申请'));
    };
    for (const { id } of drawn) model.sendApplayFor(id, told, refused);
  }

  private create(): void {
    // The name window hands over the name and its own closing function. Both windows stay open
    // until the model calls back.
    openWindow('AllianceCreateView', (name, close) =>
      GameModules.AllianceModel.sendAllianceCreate(name, () => {
        close();
        this.CloseSelf();
      }),
    );
  }
}
