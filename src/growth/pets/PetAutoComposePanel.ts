/*
 * Lets the player choose a quality limit and start automatic merging. The limit is kept in
 * `PetModel.autoComposeQuality` and not in the window, so the button, the list and the request
 * read the same value. Starting either hands the work over through a message at once or, with the
 * checkbox ticked, fills a progress bar and then sends the request. `cancel` restores the idle
 * state and also prepares the window on opening.
 */
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { text, tip } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { parseMarkup } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { CommonDescPop } from '../../ui/popups/bubbles/CommonDescPop';
import { openDropDown } from '../../ui/popups/lists/dropDown';
import { PopupList } from '../../ui/popups/lists/PopupList';
import { QualityUtil } from '../../ui/values/QualityUtil';
import { openWindow } from '../../ui/windows';
import { EGG, FREE_EGG } from './rules';

const SYSTEM = 229;
const TITLE = 30032355; // 自动合成
const EXPLAINED = 30032360; // 自动开启林间灵蛋与琉璃灵蛋，并将同品质的灵宠两两合成，直到没有可合成的为止。上…
const UP_TO = 30032362; // 材料品质不超过
const MORE = 30032363; // 先开蛋，再合成，最后把灵食团子合在一起；霞光灵蛋不会自动开启。
const DONE = 30032367; // 合成完毕
const NOTHING = 30032368; // 所选品质内，没有灵宠可以合成了
/** Up to these qualities pets can be merged by themselves. */
const QUALITIES = [4, 5];
/**
 * Used for both the bar and the timer, so that the bar is full when the request goes out.
 */
const TAKES = 5000;
const WHOLE = 100;

export interface PetAutoComposePanel extends PetAutoComposePanelSkin {}
/** Settings of automatic merging: maximum quality and animation. */
export class PetAutoComposePanel extends BaseEuiView {
  static override openCheck(): boolean {
    return GameModules.UnlockSystem.isSystemUnlock(SYSTEM);
  }

  /** Whether there are pets to merge or feed, or eggs to hatch. */
  static checkCanAutoCompose(): boolean {
    const { PetModel: model } = GameModules;
    return !!model.nextJoin || [FREE_EGG, EGG].some((egg) => model.canHatch(egg));
  }

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddClick(this.qualityBtn, this.choose);
    this._AddClick(this.infoBtn, () => openWindow(CommonDescPop, { descText: text(MORE), bindNode: this.infoBtn }));
    this._AddClick(this.confirmBtn, this.start);
    this._AddClick(this.cancelBtn, this.cancel);
  }

  protected override OnOpen(): void {
    this.commonWin.Title = text(TITLE);
    this.label1.textFlow = parseMarkup(text(EXPLAINED));
    this.label2.textFlow = parseMarkup(text(UP_TO));
    this.progressBar.maximum = WHOLE;
    this.progressBar.slideDuration = TAKES;
    this.progressBar.labelFunction = () => '';
    // `Number` also accepts the parameter as the string "1". A missing parameter gives NaN, which
    // hides the group.
    Util.setIncludeInLayoutVisible(this.skipGroup, Number(AppInfo.params.petAutoCompose) === 1);
    this.showQuality();
    this.cancel();
  }

  private showQuality(): void {
    const { autoComposeQuality: quality } = GameModules.PetModel;
    QualityUtil.showOnButton(this.qualityBtn, QualityUtil.getQualityName(quality), quality);
  }

  private choose(): void {
    const { PetModel: model } = GameModules;
    openDropDown(this.qualityBtn, {
      list: new PopupList(),
      host: this,
      entries: QUALITIES.map((quality) => ({ str: QualityUtil.getQualityName(quality) })),
      selected: QUALITIES.indexOf(model.autoComposeQuality),
      choose: (index) => {
        // An index outside the list, such as -1, keeps the current limit.
        model.autoComposeQuality = QUALITIES[index] ?? model.autoComposeQuality;
        this.showQuality();
      },
    });
  }

  private start(): void {
    // Without the checkbox, listeners of the message take over and the window closes. With it, the
    // check comes before the animation, so the bar does not run when there is nothing to do.
    if (!this.checkBox.selected) {
      dispatch(MessageDef.PET_AUTO_COMPOSE);
      this.CloseSelf();
    } else if (PetAutoComposePanel.checkCanAutoCompose()) {
      this.showProgress(true);
      this.progressBar.value = WHOLE;
      // The timer triggers the request, not the bar. It is registered with the method itself, so
      // `cancel` can remove it by the same reference.
      this.AddTimer(TAKES, 1, this.finish);
    } else tip(NOTHING);
  }

  private finish(): void {
    const { PetModel: model } = GameModules;
    // The limit is read now, not when the bar started. The tip waits for the callback, but the
    // window closes straight after the call.
    model.sendAutoCompose(model.autoComposeQuality, () => tip(DONE));
    this.CloseSelf();
  }

  private cancel(): void {
    // Must go along with resetting the bar: a timer left running would still send the request
    // after the player cancelled.
    this.RemoveTimer(this.finish);
    this.progressBar.setValueNow(0);
    this.showProgress(false);
  }

  private showProgress(isRunning: boolean): void {
    Util.setIncludeInLayoutVisible(this.startGroup, !isRunning);
    Util.setIncludeInLayoutVisible(this.progressGroup, isRunning);
  }
}
