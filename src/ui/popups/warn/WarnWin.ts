import { SeededRandom } from '../../../core/random/SeededRandom';
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { TextFlowUtils } from '../../../core/text/TextFlowUtils';
import { text, tip } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import type { Label, TouchEvent } from '../../../engine';

import type { CostItemData } from '../../currency';
import type { Message } from './UserWarn';
import { WarnWinLoginRecord } from './WarnWinLoginRecord';

/** An answer button's callback and caption. */
export interface Answer {
  func?: (() => void) | null;
  thisObj?: unknown;
}

export interface WarnOptions {
  btnColorSkin?: string;
  btnColor2Skin?: string;
  btnName?: string;
  btnName2?: string;
  title?: string;
  /** Whether closing the window counts as the second answer. */
  closeExecuteCallFun2?: boolean;
  align?: 'left' | 'center' | 'right';
  /** The player can edit and copy the message. */
  editable?: boolean;
  notClickMask?: boolean;
  bHideSureBtn?: boolean;
  itemId?: number;
  itemCount?: number;
  desc1?: string;
  desc2?: string;
  desc3?: string;
  labDesc4?: string;
  labDesc5?: string;
  costItemData?: CostItemData;
  allItemData?: CostItemData;
  /** Key under which "don't ask again" is stored. */
  warnWinType?: string;
}

export const run = (answer: Answer | null | undefined): void => answer?.func?.call(answer.thisObj);

const flowOf = (message: Message | null | undefined) =>
  typeof message === 'string' ? TextFlowUtils.generateTextFlow(message) : (message ?? []);

/** Sets a label and hides it if the message is empty. */
function say(label: Label, message: Message | null | undefined): void {
  label.textFlow = flowOf(message);
  Util.setIncludeInLayoutVisible(label, label.text !== '');
}

export interface WarnWin extends warnFrameSkin {}

interface Question {
  /** Identifies the question, so that repeating it does not add it twice. */
  id: string;
  put(): void;
}

/** The shared window for all questions. A new question is shown immediately; the previous one returns after it. */
export class WarnWin extends BaseEuiView {
  /** Open questions. The last one is visible. */
  private questions: Question[] = [];
  private shown: Question | undefined;
  private callBack: Answer | null | undefined;
  private calback2: Answer | null | undefined;
  private closeExecuteCallFun2 = true;
  private _randomNum = 0;
  /** Default captions of the buttons. */
  private labels: [sure: string, not: string] = ['', ''];

  constructor() {
    super();
    this.skinName = 'warnFrameSkin';
  }

  protected override initUI(): void {
    this.popAniTarget = this.commonwin;
    this.labels = [this.sureBtn.label, this.notBtn.label];
    this._AddClick(this.sureBtn, this.onTap);
    this._AddClick(this.notBtn, this.onTap);
  }

  /** Do nothing: `setWarnLabel` and its variants pass the questions. */
  protected override OnResume(): void {}

  protected override OnClose(): void {
    this.callBack = this.calback2 = null;
    this.questions = [];
  }

  ask(id: string, put: () => void): void {
    this.shown = { id, put };
    this.questions = [...this.questions.filter((question) => question.id !== id), this.shown];
    put();
  }

  /** Removes a question that no longer needs an answer. */
  takeBack(id: string): void {
    const isShown = this.questions.at(-1)?.id === id;
    this.questions = this.questions.filter((question) => question.id !== id);
    if (isShown) this.CloseSelf();
  }

  /** Remove the question first, since the callback may ask another one. */
  private answer(answer: Answer | null | undefined): void {
    this.questions.pop();
    run(answer);
  }

  /** Closes the window only after the last question. */
  override CloseSelf(): void {
    const next = this.questions.at(-1);
    if (!next) {
      super.CloseSelf();
      return;
    }
    next.put();
    // The player may tap twice, and the question that returns can be about a price.
    if (next !== this.shown) this.stage?.touches.changedByItself(this);
    this.shown = next;
  }

  setWarnLabel(
    message: Message,
    confirm?: Answer | null,
    cancel?: Answer | null,
    state = 'normal',
    options: WarnOptions | null = null,
  ): void {
    this.begin(state, confirm, cancel, options);
    say(this.warnLabel, message);
    if (options) {
      const { btnName2, align = 'center', notClickMask = false, editable } = options;
      if (btnName2) this.notBtn.label = btnName2;
      this.closeExecuteCallFun2 = options.closeExecuteCallFun2 ?? true;
      this.warnLabel.textAlign = align;
      if (editable) this.warnText.text = this.warnLabel.text;
      Util.setIncludeInLayoutVisible(this.warnText, !!editable);
      Util.setIncludeInLayoutVisible(this.warnLabel, !editable);
      this.commonwin.notClickMask = notClickMask;
      this.commonwin.closeTipLayer.visible = !notClickMask;
    }
    this.hideReturnBtn();
  }

  setshowCheckBox(
    key: string,
    message: Message,
    confirm?: Answer | null,
    cancel?: Answer | null,
    state = 'checkBox',
    options: WarnOptions | null = null,
  ): void {
    this.begin(state, confirm, cancel, options);
    this.remember(key);
    if (!options?.itemId) say(this.warnLabel, message);
    else {
      this.showCost(ResDataPath.GetItemIconById(options.itemId), options.itemCount ?? 1);
      this.sayWhatFor(options.desc2, options.labDesc4);
    }
    say(this.labDesc2, options?.desc3);
  }

  setItemCost(
    message: Message,
    confirm?: Answer | null,
    cancel?: Answer | null,
    state = 'itemCost',
    options: WarnOptions | null = null,
  ): void {
    this.begin(state, confirm, cancel, options);
    this.sayWhatFor(message, state === 'itemCost2' ? '' : options?.labDesc4);
    if (!options) return;
    const { itemId, itemCount, costItemData, allItemData, desc1, desc2, labDesc5, warnWinType } = options;
    if (itemId) this.showCost(ResDataPath.GetImgByID(itemId), itemCount);
    say(this.labDesc1, desc1);
    say(this.labDesc2, desc2);
    say(this.labDesc5, labDesc5);
    if (costItemData) this.costItem.data = costItemData;
    Util.setIncludeInLayoutVisible(this.costItem, !!costItemData);
    if (state === 'itemCost3' && allItemData)
      this.currencyItem.data = { itemId: allItemData.costId ?? 0, isHideAddBtn: true };
    this.remember(warnWinType);
  }

  setInputText(
    confirm: Answer | null | undefined,
    message: Message,
    state = 'normal',
    options: WarnOptions | null = null,
  ): void {
    this.begin(state, confirm, null, options);
    say(this.warnLabel2, message);
    this._randomNum = SeededRandom.instance.nextVal(1000, 9999);
    this.labTip.textFlow = Util.generateTextFlowByLangId(30032795, this._randomNum); // 请输入数字 |C:0xa26f1d&T:{0}| 以确认
    this.input.text = '';
    this.remember(options?.warnWinType);
  }

  /** Resets everything that the previous question may have changed. */
  private begin(
    state: string,
    confirm: Answer | null | undefined,
    cancel: Answer | null | undefined,
    options: WarnOptions | null,
  ): void {
    this.callBack = confirm;
    this.calback2 = cancel;
    this.currentState = state;
    this.closeExecuteCallFun2 = true;
    this.commonwin.notClickMask = false;
    this.commonwin.closeTipLayer.visible = true;
    this.commonwin.Title = options?.title ?? text(30032726); // 提示
    this.sureBtn.skinName = options?.btnColorSkin ?? 'BtnYellow0Skin';
    this.notBtn.skinName = options?.btnColor2Skin ?? 'BtnWhite0Skin';
    this.sureBtn.label = options?.btnName ?? this.labels[0];
    this.notBtn.label = this.labels[1];
    this.setSureBtnVisible(!options?.bHideSureBtn);
    this.setNotBtnVisible(true);
    for (const label of [this.warnLabel, this.warnLabel2, this.itemCostDescLabel]) say(label, '');
    for (const label of [this.labDesc1, this.labDesc2, this.labDesc4, this.labDesc5]) say(label, '');
    Util.setIncludeInLayoutVisible(this.itemCostDescGroup, false);
    this.warnLabel.textAlign = 'center';
    Util.setIncludeInLayoutVisible(this.warnText, false);
    Util.setIncludeInLayoutVisible(this.itemCostGroup, false);
    Util.setIncludeInLayoutVisible(this.costItem, false);
    this.remember('');
    this.CommonDialogCloseCallFun();
  }

  private showCost(icon: string, count: number | undefined): void {
    Util.setIncludeInLayoutVisible(this.itemCostGroup, true);
    this.itemCostIcon.source = icon;
    this.itemCostCount.text = count === undefined ? '' : `x${count}`;
  }

  /** Shows a verb such as "Buy", followed by the item. */
  private sayWhatFor(message: Message | undefined, verb = text(30020080)): void {
    say(this.itemCostDescLabel, message);
    say(this.labDesc4, verb);
    Util.setIncludeInLayoutVisible(this.itemCostDescGroup, !!(this.itemCostDescLabel.text || verb));
  }

  /** Shows the "don't ask again" checkbox if the question has a key. */
  private remember(key: string | undefined): void {
    this.name = key ?? '';
    this.checkBox.selected = false;
    Util.setIncludeInLayoutVisible(this.checkBox, !!key);
  }

  /** Closing the window with the frame's button counts as the second answer. */
  CommonDialogCloseCallFun(): void {
    this.commonwin.mCallback = () => {
      this.answer(this.closeExecuteCallFun2 ? this.calback2 : null);
    };
  }

  /** Hides the second button of notices. A message whose confirmation does something is a question, except in the state "sure". */
  hideReturnBtn(): void {
    const isQuestion = this.currentState !== 'sure' && !!this.callBack?.func;
    this.setNotBtnVisible(isQuestion || !!this.calback2?.thisObj);
  }

  setSureBtnVisible(flag: boolean): void {
    Util.setIncludeInLayoutVisible(this.sureBtn, flag);
  }

  setNotBtnVisible(flag: boolean): void {
    Util.setIncludeInLayoutVisible(this.notBtn, flag);
  }

  protected onTap(event: TouchEvent): void {
    const { callBack, calback2 } = this;
    if (event.currentTarget === this.notBtn) this.answer(calback2);
    else {
      if (this.currentState === 'input' && this.input.text !== String(this._randomNum)) {
        tip(30032796); // 输入的数字不正确
        return;
      }
      if (this.name) WarnWinLoginRecord.ins().setWinHint(this.name, !this.checkBox.selected);
      this.answer(callBack);
    }
    this.CloseSelf();
  }
}
