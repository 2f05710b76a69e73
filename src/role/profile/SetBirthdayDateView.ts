/*
 * Lets the player enter a birthday by month and day, and shows it once it is set. The fields hold
 * the choice on screen: OnOpen fills them from SettingModel, the two drop-downs change them, and
 * refresh draws them. Nothing reaches the server before save, which sends the date and closes the
 * window.
 */
import { System } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import type { Button } from '../../engine';
import { openDropDown } from '../../ui/popups/lists/dropDown';
import { PopupScrollList } from '../../ui/popups/lists/PopupList';

const SYSTEM = System.Birthday;
const SET = 30031575; // 我的生日
const ASK = 30031573; // 设置生日
const MONTH = 30031577; // 月
const DAY = 30031578; // 日
/** February has its leap day: the year is not asked for. */
const DAYS = [31, 29, 31, 30, 31, 30, 31, 31, 30, 31, 30, 31];

const settings = () => GameModules.SettingModel;

export interface SetBirthdayDateView extends SetBirthdayDateViewSkin {}
/** Birthday of the player, which he can set once and change once. */
export class SetBirthdayDateView extends BaseEuiView {
  /**
   * Decides between the two faces of the window: the date as text if true, the choice if false.
   */
  private _haveDate = false;
  private _month = 1;
  private _day = 1;

  /**
   * Lit while the system is unlocked and no birthday is set yet.
   */
  static checkShowRedPoint = (): boolean =>
    GameModules.UnlockSystem.isSystemUnlock(SYSTEM) && !settings().isBirthdaySet();

  protected override initUI(): void {
    this._AddClick(this.btnConfirm, this.CloseSelf);
    // By what it does, btnCancel saves the choice, while btnConfirm only closes the window.
    this._AddClick(this.btnCancel, this.save);
    this._AddClick(this.btnRevise, () => {
      if (settings().isBirthdayChanged()) return;
      // Just reopens the choice on screen; closing the window without saving leaves the stored
      // birthday as it is.
      this._haveDate = false;
      this.refresh();
    });
    this._AddClick(this.monthBtn, () =>
      this.offer(this.monthBtn, DAYS.length, MONTH, this._month, (month) => {
        this._month = month;
        // Keeps the day within the new month: 31 January turns into 29 February when the month
        // changes to 2.
        this._day = Math.min(this._day, DAYS[month - 1]);
      }),
    );
    this._AddClick(this.dayBtn, () =>
      this.offer(this.dayBtn, DAYS[this._month - 1], DAY, this._day, (day) => {
        this._day = day;
      }),
    );
  }

  protected override OnOpen(): void {
    const model = settings();
    this._haveDate = model.isBirthdaySet();
    // A month or day of 0 counts as not set and starts at 1, because the list index and DAYS need
    // values from 1.
    this._month = model.getBirthMonth() || 1;
    this._day = model.getBirthDay() || 1;
    this.refresh();
  }

  /**
   * Values start at 1 but list indexes at 0: with day 5 set, entry 4 is selected, and tapping
   * entry 6 stores 7.
   */
  private offer(button: Button, count: number, unit: number, now: number, choose: (value: number) => void): void {
    openDropDown(button, {
      list: new PopupScrollList(),
      host: this,
      entries: Array.from({ length: count }, (_, i) => ({ str: `${i + 1}${text(unit)}`, width: 160, textSize: 22 })),
      selected: now - 1,
      choose: (index) => {
        // Store first, then draw, since refresh reads the fields.
        choose(index + 1);
        this.refresh();
      },
    });
  }

  private refresh(): void {
    this.commonWin.Title = text(this._haveDate ? SET : ASK);
    this.choiceGroup.visible = !this._haveDate;
    this.dateGroup.visible = this._haveDate;
    this.monthBtn.label = String(this._month);
    this.dayBtn.label = String(this._day);
    this.dateLab.text = `${this._month} ${text(MONTH)} ${this._day} ${text(DAY)}`;
    UIUtils.setIncludeInLayoutVisible(this.btnRevise, !settings().isBirthdayChanged());
  }

  private save(): void {
    // Sends only from the open choice, and not after the one change has been used up.
    if (settings().isBirthdayChanged() || this._haveDate) return;
    settings().sendChangeBirth(this._month, this._day);
    this.CloseSelf();
  }
}
