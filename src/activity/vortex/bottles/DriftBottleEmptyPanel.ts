/*
 * Contains the dialog that sends a message in an empty bottle, and a bare notice. A throw needs
 * non-empty text, then a passed text check, then a successful Throw step. Only the success
 * callback of that step marks the bottle as thrown and closes the dialog, and OnClose reports the
 * mark to the opener.
 */
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { text, tip } from '../../../core/text/words';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { GameUtil } from '../../../ui/values/GameUtil';
import { ActivityVortexFishData } from '../ActivityVortexFishData';
import { PEARL, Step } from '../rows';
import type { BottleClosed } from './DriftBottleCommentPanel';

const PROMPT = 30035922; // 写点什么吧
const PICKED = 30035926; // 捞到一只空瓶，它归你了。写上几句话，让它继续漂流吧
const OWN = 30035927; // 写上几句话，不知谁会捞到它
const EMPTY = 30035928; // 先写点什么再扔吧

export interface DriftBottleEmptyPanel extends DriftBottleEmptyPanelSkin {}
/** Dialog for writing a message into an empty bottle. */
export class DriftBottleEmptyPanel extends BaseEuiView {
  private _endCb: BottleClosed | undefined;
  /**
   * Affects only the hint: true for a bottle picked from the sea, false for the player's own.
   */
  private _isPick = false;
  /**
   * Blocks further clicks while the text check is running.
   */
  private _isWait = false;
  private _isThrow = false;

  protected override initUI(): void {
    this.popAniTarget = this.dialog;
    this._AddClick(this.throwBtn, this.throwIt);
  }

  protected override OnOpen(closed?: BottleClosed, isPick = false): void {
    this._endCb = closed;
    this._isPick = isPick;
    this._isWait = this._isThrow = false;
    const rules = ActivityVortexFishData.getActivityData()?.getBottleConfig();
    if (!rules) {
      // OnClose then reports false, since the mark was reset above.
      this.CloseSelf();
      return;
    }
    // A range of [2, 5] is shown as x2~5.
    const [least, most] = rules.emptyBottleRewards;
    this.throwRewardIcon.source = ResDataPath.GetImgByID(PEARL);
    this.throwRewardCntLab.text = `x${least}~${most}`;
    this.tipLab.text = text(this._isPick ? PICKED : OWN);
    this.input.prompt = text(PROMPT);
    this.input.maxChars = rules.bottleWordsNum;
    this.input.text = '';
  }

  protected override OnClose(): void {
    this._endCb?.(this._isThrow);
  }

  private throwIt(): void {
    const words = this.input.text.trim();
    if (!words) {
      tip(EMPTY);
      return;
    }
    if (this._isWait) return;
    this._isWait = true;
    const passed = (): void => {
      // The check may end after the dialog was closed; the message is then not sent.
      if (!this.m_IsOpen) return;
      // After a refusal the text stays for editing.
      ActivityVortexFishData.getActivityData()?.sendOperate(Step.Throw, words, () => {
        // A reply after closing changes nothing, because OnClose has already reported the bottle
        // as not thrown.
        if (!this.m_IsOpen) return;
        this._isThrow = true;
        this.CloseSelf();
      });
    };
    // The lock is released after a pass, a refusal or an error alike, so the player can try again.
    void GameUtil.secCheck(words, 'public_chat', passed).finally(() => {
      this._isWait = false;
    });
  }
}

export interface DriftBottleEmptyPop extends DriftBottleEmptyPopSkin {}
/** Notice after a salvage without a catch. */
export class DriftBottleEmptyPop extends BaseEuiView {
  protected override initUI(): void {
    this.popAniTarget = this.dialog;
  }
}
