/*
 * Edits the conditions at which automatic washing stops. There are two views of them: the stored
 * setting, which the controls write to and which may have been made for another soul, and the
 * version fitted to the current soul, which is what the window draws. Each change is written into
 * the model's object at once and followed by a full redraw. Pressing start only switches the
 * washing on and closes the window; the setting is saved on closing, with or without a start.
 */
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { text } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import type { Button } from '../../engine';
import { CommonDescPop } from '../../ui/popups/bubbles/CommonDescPop';
import { openDropDown } from '../../ui/popups/lists/dropDown';
import { PopupList } from '../../ui/popups/lists/PopupList';
import { soulRow, washRow } from './rules';
import { ALL_COUNTS, type AutoWashSetting, isOutOfReach, MAIN_COUNTS, MARK_TYPES, settingFor } from './stopping';
import { grades, marks, stopsWhen } from './stopText';

const TITLE = 30108160; // 自动洗练
const COUNT = 30034216; // {0}个
const ABOUT_SKILLS = 30108168; // 被动技能达到这个数量时停止，不论评分高低
export interface PetSoulAutoWashPanel extends PetSoulAutoWashPanelSkin {}
/** Targets of automatic washing. */
export class PetSoulAutoWashPanel extends BaseEuiView {
  private mostSkills = 1;
  private canAwaken = false;
  /** Numbers of attributes that the soul can fulfil: main ones, and all. */
  private mainCounts = MAIN_COUNTS;
  private allCounts = ALL_COUNTS;

  /**
   * Relies on `initAutoWashSetting` having run in `OnOpen`.
   */
  private get setting(): AutoWashSetting {
    return GameModules.PetSoulModel.autoWashSetting!;
  }

  /** The settings as they apply to this soul. */
  private get shown(): AutoWashSetting {
    return settingFor(GameModules.Config, GameModules.PetSoulModel.petSoulId, this.setting);
  }

  protected override initUI(): void {
    const { PetSoulModel: model } = GameModules;
    this.popAniTarget = this.commonWin;
    this._AddClick(this.startButton, () => {
      model.setAutoWashState(true);
      this.CloseSelf();
    });
    this._AddClick(this.skillCntHelpBtn, () =>
      CommonDescPop.show({ descText: text(ABOUT_SKILLS), bindNode: this.skillCntHelpBtn }),
    );
    const set = (change: Partial<AutoWashSetting>): void => {
      Object.assign(this.setting, change);
      this.updateUI();
    };
    // Reads the stored value, not the fitted one, so a tap toggles what is kept in the model.
    const flip = (key: 'highScore' | 'mark1' | 'mark2' | 'skill' | 'sp') => (this.setting[key] > 0 ? 0 : 1);
    this._AddClick(this.highScoreCheckBox, () => set({ highScore: flip('highScore') }));
    this._AddClick(this.andCheckBox, () => set({ operator: 1 }));
    this._AddClick(this.orCheckBox, () => set({ operator: 0 }));
    // Only one of the two conditions can be active.
    this._AddClick(this.markCheckBox, () => set({ mark1: flip('mark1'), mark2: 0 }));
    this._AddClick(this.markCheckBox2, () => set({ mark2: flip('mark2'), mark1: 0 }));
    this._AddClick(this.skillCheckBox, () => set({ skill: flip('skill') }));
    this._AddClick(this.spCheckBox, () => set({ sp: flip('sp') }));

    // The choices come as a function because the limits are set in `OnOpen`, after these handlers
    // are made; each tap reads the current ones. A shown value that is not among them selects the
    // first entry.
    const choose = (
      button: Button,
      key: keyof AutoWashSetting,
      choices: () => readonly number[],
      written: (choice: number) => string,
    ): void =>
      this._AddClick(button, () =>
        openDropDown(button, {
          list: new PopupList(),
          host: this,
          entries: choices().map((choice) => ({ str: written(choice) })),
          selected: Math.max(0, choices().indexOf(this.shown[key])),
          // The list reports a position, not a value. For the number of skills, position 1 in [1,
          // 2, 3] stores 2.
          choose: (index) => set({ [key]: choices()[index] }),
        }),
      );
    const count = (value: number): string => text(COUNT, value);
    // A grade is stored as its position among the grade names.
    choose(
      this.scoreCheckBox,
      'score',
      () => grades().map((_, i) => i),
      (grade) => grades()[grade],
    );
    choose(this.markCntCheckBox, 'markCnt1', () => this.mainCounts, count);
    choose(this.markCntCheckBox2, 'markCnt2', () => this.allCounts, count);
    choose(this.markTypeCheckBox, 'markType1', () => MARK_TYPES, marks);
    choose(this.markTypeCheckBox2, 'markType2', () => MARK_TYPES, marks);
    choose(this.skillCntCheckBox, 'skillCnt', () => Array.from({ length: this.mostSkills }, (_, i) => i + 1), count);
  }

  protected override OnOpen(): void {
    const { PetSoulModel: model, Config } = GameModules;
    this.commonWin.Title = text(TITLE);
    // Must run before the setting is read and limited further down.
    model.initAutoWashSetting();
    const soul = model.getPetSoulData(model.petSoulId);
    if (!soul) {
      this.CloseSelf();
      return;
    }
    // At least 1, so the list of skill numbers always has an entry.
    this.mostSkills = Math.max(1, washRow(Config, soul)?.skillCountShow ?? 1);
    this.canAwaken = model.getMaxSpecial(Config.PetSoulConfig?.[soul.id]?.quality ?? 0) > 0;
    const { mainAttr = [], maxAttr = {} } = soulRow(Config, soul.id) ?? {};
    // With two main attributes, a choice of 3 would be dropped. A soul without a config row leaves
    // no positive choices.
    this.mainCounts = MAIN_COUNTS.filter((count) => count <= mainAttr.length);
    this.allCounts = ALL_COUNTS.filter((count) => count <= Object.keys(maxAttr).length);
    // The settings may come from another soul. A number that this one cannot reach would use up all materials.
    this.setting.skillCnt = Math.min(this.setting.skillCnt, this.mostSkills);
    this.updateUI();
  }

  /**
   * Changes are kept even if the window is closed without starting.
   */
  protected override OnClose(): void {
    GameModules.PetSoulModel.saveAutoWashSetting();
  }

  private updateUI(): void {
    const setting = this.shown;
    this.scoreCheckBox.label = grades()[setting.score];
    this.highScoreCheckBox.selected = setting.highScore > 0;
    // Joining matters only with the score condition on, so neither box is marked without it. 1
    // joins with “and”, 0 with “or”.
    this.andCheckBox.selected = setting.highScore > 0 && setting.operator === 1;
    this.orCheckBox.selected = setting.highScore > 0 && setting.operator === 0;
    // Shown only when there are two conditions to join: the score and one of the two on
    // attributes.
    Util.setIncludeInLayoutVisible(this.joinGroup, setting.highScore > 0 && (setting.mark1 > 0 || setting.mark2 > 0));
    this.markCheckBox.selected = setting.mark1 > 0;
    this.markCheckBox2.selected = setting.mark2 > 0;
    this.markCntCheckBox.label = text(COUNT, setting.markCnt1);
    this.markCntCheckBox2.label = text(COUNT, setting.markCnt2);
    this.markTypeCheckBox.label = marks(setting.markType1);
    this.markTypeCheckBox2.label = marks(setting.markType2);
    this.skillCheckBox.selected = setting.skill > 0;
    this.skillCntCheckBox.label = text(COUNT, setting.skillCnt);
    this.spCheckBox.selected = setting.sp > 0;
    Util.setIncludeInLayoutVisible(this.spGroup, this.canAwaken);
    const { PetSoulModel: model, Config } = GameModules;
    const soul = model.getPetSoulData(model.petSoulId);
    const warning =
      soul && isOutOfReach(Config, soul, setting.score)
        ? say('这只宠魂的评分很难达到“{0}”，材料可能会用尽。', grades()[setting.score])
        : '';
    // The warning is empty when the wanted grade is within reach, and it does not block the start
    // button.
    this.summaryLab.text = stopsWhen(setting, this.canAwaken) + warning;
  }
}
