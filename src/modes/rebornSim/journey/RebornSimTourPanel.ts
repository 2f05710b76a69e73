/*
 * Shows the current life with its attributes, story and score, and drives it from one event to the
 * next. Messages about the life lead to a full redraw, which compares the attributes with those
 * drawn before and floats the differences. The waiting event opens only after these have gone, or
 * at once if nothing changed. Taps either carry out a plain event or open the window of one that
 * needs a decision. The attribute rows kept from the last redraw are the only copy of older
 * values.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { records } from '../../../core/config/rows';
import { GameModules } from '../../../core/modules/GameModules';
import { text, tip } from '../../../core/text/words';
import { TimerManager } from '../../../core/timers/TimerManager';
import { UIUtils } from '../../../core/ui/UIUtils';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { UserTips } from '../../../ui/popups/tips/UserTips';
import { UserWarn } from '../../../ui/popups/warn/UserWarn';
import { isOpen } from '../../../ui/windows';
import { RoundState } from '../messages';
import { attrName } from '../parts/attributes';
import { showCharacter } from '../parts/figure';
import { AttrType } from '../rules';
import { EventSort } from '../tables';
import { NO_WAY_BACK } from '../texts';
import type { AttrRow } from './items';
import { type StoryRow, storyOf } from './story';

const ADVERT = 14;
const HELP = 79;
const LATER = 30032715; // 稍后才能再看广告
/**
 * 32 frames at 30 per second, about 1067 ms. The floating values need the same time to grow and
 * fade, so a change here must be matched there.
 */
const TIPS = (32 * 1000) / 30;

export interface RebornSimTourPanel extends RebornSimTourPanelSkin {}
/** Shows a life as a list of events. */
export class RebornSimTourPanel extends BaseEuiView {
  private readonly manager = GameModules.RebornSimModel.RebornSimManager;
  /**
   * The rows last drawn. Empty until the first redraw, which is how that one shows no changes.
   */
  private attrRows: AttrRow[] = [];

  protected override initUI(): void {
    for (const button of [this.endGameBtn, this.tourBtn, this.endSingleGameBtn])
      UIUtils.SetClickEffect(button, button, 0.9);
    this._AddClick(this.tourBtn, this.goOn);
    for (const button of [this.notRebornBtn, this.endSingleGameBtn]) this._AddClick(button, this.end);
    // Ending a living character asks first, as it cannot be undone. The buttons for a dead or
    // finished life end it directly.
    this._AddClick(this.endGameBtn, () =>
      UserWarn.ins().showCheckBox(
        'Reborn_Ahead_Expel_Hero',
        text(NO_WAY_BACK),
        { func: this.end, thisObj: this },
        null,
        'checkBox',
      ),
    );
    this._AddClick(this.adRebornBtn, this.revive);
    for (const part of [this.elementPanel, this.attrList])
      this._AddClick(part, () => UserTips.ins().showHelpContent(HELP));
    this._AddClick(this.closeBtn, this.CloseSelf);
    this.attrChangeList.visible = false;
  }

  protected override OnOpen(): void {
    const life = this.manager.getRoundData();
    if (!life) {
      this.CloseSelf();
      return;
    }
    const { chapter, gender } = life;
    showCharacter(this.tourSingleRoleShowSpine, chapter, gender, { action: 'm_stand_2' });
    // Both figures are prepared at opening, and a redraw only switches which one is visible.
    showCharacter(this.endSingleRoleShowSpine, chapter, gender, { action: 'die', loop: false });
    this.observe(MessageDef.TEMPLE_REBORN_END_EVENT, this.UpdateContent);
    this.observe(MessageDef.REBORN_REBORN_AD_FEFRESH, this.UpdateContent);
    this.observe(MessageDef.REBORNSIM_INFO_UPDATE, this.UpdateContent);
    this.UpdateContent();
    this.playerChanged();
    // A new size changes the visible height, so the list has to be scrolled to its end again.
    this.atEachSize(() => this.showLast());
  }

  protected override playerChanged(): void {
    Util.setIncludeInLayoutVisible(this.adRebornBtn, !!GameModules.AdModel?.hasAdverts());
  }

  protected override OnClose(): void {
    // Drops a waiting hideTips, which would otherwise open an event window after the journey is
    // closed.
    TimerManager.ins().removeAll(this);
    this.tourSingleRoleShowSpine.Dispose();
    this.endSingleRoleShowSpine.Dispose();
  }

  UpdateContent(): void {
    const life = this.manager.getRoundData();
    if (!life) return;
    const rows = this.getAttrListData();
    // Must come before the old rows are replaced, or there would be no difference to show.
    this.updateAttrTip(this.attrRows, rows);
    this.attrRows = rows;
    this.attrList.updateData(rows);
    this.eventTourist.updateData(this.getEventListData());
    this.showLast();
    this.showItem.setData(life);
    this.elementPanel.SetData(life.attr);
    this.scoreLab.text = String(life.score ?? 0);
    const { roundState, adRevive } = life;
    const isLiving = roundState === RoundState.Living;
    const isDead = roundState === RoundState.Dead;
    this.tourBtn.visible = this.endGameBtn.visible = isLiving;
    this.tourSingleRoleShowSpine.visible = isLiving;
    this.endSingleRoleShowSpine.visible = !isLiving;
    // A dead character is offered a revival only while adRevive is not set. After that only the
    // single end button remains, which a life in the state Over shows too.
    this.rebornGr.visible = isDead && !adRevive;
    this.endSingleGameBtn.visible = (isDead && adRevive) || roundState === RoundState.Over;
    // While changes are floating, hideTips starts the event instead.
    if (!this.attrChangeList.visible) this.startEvent();
  }

  /** Opens the window of the waiting event. After a breakthrough, this happens when its result window closes. */
  private startEvent(): void {
    const life = this.manager.getRoundData();
    if (life?.roundState === RoundState.Living && !isOpen('RebornSimRealmMain'))
      this.manager.eventStart(life.currentEvent);
  }

  /** Scrolls to the newest event. */
  private showLast(): void {
    // The list has just received new rows, so the layout is brought up to date before its height
    // is read.
    this.validateNow();
    const { scroller, eventTourist } = this;
    // With 900 of content in a height of 600 it scrolls to 300; content of 400 fits and stays at
    // 0.
    eventTourist.scrollV = Math.max(0, eventTourist.contentHeight - scroller.height);
  }

  getAttrListData(): AttrRow[] {
    const attr = this.manager.GetCurAttr();
    return records(GameModules.Config.RebornSimAttrConfig)
      .filter(({ type }) => type === AttrType.Main || type === AttrType.Secondary)
      .map(({ id }) => {
        // An attribute the life does not have yet counts as 0 and still gets a row, so the rows
        // keep the same number and order at each redraw.
        const val = attr[id] ?? 0;
        return { attrName: attrName(id), type: id, val, lv: this.manager.AttrValToLv(id, val) };
      });
  }

  getEventListData(): StoryRow[] {
    const life = this.manager.getRoundData();
    return life ? storyOf(life) : [];
  }

  updateAttrTip(old: readonly AttrRow[], rows: readonly AttrRow[]): void {
    if (!old.length) return;
    // Old and new rows are matched by position, which works because both follow the config's
    // order. A rise from 12 to 15 gives a row with val 3, and unchanged attributes with 0 are
    // dropped.
    const changes = rows
      .map((row, i) => ({ ...row, val: row.val - (old[i]?.val ?? 0) }))
      .filter(({ val, type }) => val && GameModules.Config.RebornSimAttrConfig?.[type]);
    if (!changes.length) return;
    this.attrChangeList.visible = true;
    this.attrChangeList.alpha = 1;
    this.attrChangeList.updateData(changes);
    TimerManager.ins().doTimer(TIPS, 1, this.hideTips, this);
  }

  /** The window of the next event would cover the changes, so it waits for them. */
  private hideTips(): void {
    // A tap can call this before the time is up, so the timer is removed lest it start the event a
    // second time.
    TimerManager.ins().remove(this.hideTips, this);
    this.attrChangeList.visible = false;
    // The player may have opened another window meanwhile, such as the question whether to end the life.
    if (!GameModules.ViewManager.isCovered(this)) this.startEvent();
  }

  private goOn(): void {
    const event = this.manager.getRoundData()?.currentEvent ?? 0;
    const sort = GameModules.Config.RebornSimEventConfig?.[event]?.eventSort;
    // The window of the event still waits for the changes, or the player has closed it: a tap opens it.
    if (sort === EventSort.Choice || sort === EventSort.Breakthrough) this.hideTips();
    else this.manager.handleEvent(event);
  }

  private end(): void {
    GameModules.RebornSimModel.sendRoundEnd();
  }

  private revive(): void {
    const { AdModel, GameServer, RebornSimModel } = GameModules;
    // The next permitted time is compared with the server's clock in milliseconds, not with that
    // of the device. Only the advert's callback sends the revival.
    if (AdModel.getNextAdTIme(ADVERT) > GameServer.serverTimeMilli) tip(LATER);
    else AdModel.showRewardAd(ADVERT, () => RebornSimModel.sendRevive(true));
  }
}
