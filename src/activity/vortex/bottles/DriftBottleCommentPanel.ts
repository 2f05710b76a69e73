/*
 * Shows a caught bottle with its text and comments and handles liking, commenting and throwing
 * back. A click goes through inTurn, which queues the steps on one promise chain, and then
 * operate, which turns the callbacks of the request into a boolean. Only a true result changes
 * what is shown. The player's own new like and comment live in temporary fields that are added to
 * the bottle's data when drawing. On closing, the opener learns through its callback whether the
 * bottle was thrown back.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameConst } from '../../../core/constants/GameConst';
import { chain } from '../../../core/effects/chain';
import { GameModules } from '../../../core/modules/GameModules';
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { text, tip } from '../../../core/text/words';
import { UIUtils } from '../../../core/ui/UIUtils';
import { CommonUtils } from '../../../core/util/CommonUtils';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { Ease } from '../../../engine';
import { playOnce } from '../../../ui/spine';
import { GameUtil } from '../../../ui/values/GameUtil';
import { ActivityVortexFishData } from '../ActivityVortexFishData';
import type { Bottle } from '../messages';
import { PEARL, Step } from '../rows';

const PROMPT = 30035922; // 写点什么吧
const EMPTY = 30035925; // 先写点什么再留言吧
const [LIT, PLAIN] = [11_615_806, 8_154_453];
const SPARKS = 766.7;

export interface DriftBottleCommentItem extends DriftBottleCommentItemSkin {}
/** A comment. Shown as plain text, since players write it: markup is not parsed. */
export class DriftBottleCommentItem extends ItemRenderer<{ title: string; desc: string }> {
  protected override dataChanged(): void {
    this.titleLab.text = `${this.data.title}:`;
    this.descLab.text = this.data.desc;
  }
}

/**
 * Called when a bottle dialog closes. The argument is true after a successful throwing step and
 * false if the player just closed the dialog.
 */
export type BottleClosed = (isThrown: boolean) => void;

export interface DriftBottleCommentPanel extends DriftBottleCommentPanelSkin {}
/** A caught message. The player can like it, comment on it and throw it back. */
export class DriftBottleCommentPanel extends BaseEuiView {
  private _bottleData: Bottle | undefined;
  private _endCb: BottleClosed | undefined;
  /** Steps that have not been answered yet, including the check of the comment. */
  private readonly running = new Set<Step>();
  /**
   * End of the queue, to which the next step is chained. OnOpen does not reset it, so steps still
   * under way finish before new ones start.
   */
  private last = Promise.resolve();
  private _isThrow = false;
  /**
   * Like state at the last draw, or null before the first one. Only a change from false to true
   * plays the animation.
   */
  private _applaudState: boolean | null = null;
  /**
   * The comment accepted since opening. While it is not empty, it is listed after the stored ones
   * and the input stays hidden.
   */
  private _tempComment = '';
  /**
   * Likes given since opening, added to the bottle's score for display.
   */
  private _tempApplaud = 0;

  private get data(): ActivityVortexFishData | null {
    return ActivityVortexFishData.getActivityData();
  }

  protected override initUI(): void {
    this.popAniTarget = this.dialog;
    UIUtils.SetClickEffect(this.applaudGr, this.applaudGr);
    this._AddClick(this.applaudGr, this.applaud);
    this._AddClick(this.commentBtn, this.comment);
    this._AddClick(this.throwBtn, this.throwBack);
  }

  protected override OnOpen(bottle?: Bottle, closed?: BottleClosed): void {
    const { data } = this;
    // Stored before the check below, so that an early close still reports back to the opener.
    this._endCb = closed;
    this._bottleData = bottle;
    if (!bottle || !data) {
      this.CloseSelf();
      return;
    }
    this._isThrow = this.applaudSp.visible = false;
    this._applaudState = null;
    this._tempComment = '';
    this._tempApplaud = 0;
    // A bottle whose textId has a config row takes title and text from there; any other shows the
    // title and content it carries.
    const story = GameModules.Config.Activity33TextConfig?.[bottle.textId];
    this.titleLab.text = story ? text(story.npc) : bottle.title;
    this.descLab.text = story ? text(story.id) : bottle.content;
    const { bottleRewards: [least, most] = [0, 0], bottleCommentNum = 0 } = data.getBottleConfig() ?? {};
    this.throwRewardIcon.source = ResDataPath.GetImgByID(PEARL);
    this.throwRewardCntLab.text = `x${least}~${most}`;
    this.input.prompt = text(PROMPT);
    this.input.maxChars = bottleCommentNum;
    this.input.text = '';
    // Drawn while _applaudState is still null, so a like given earlier appears without the
    // animation.
    this.update();
    this.observe(MessageDef.VORTEX_ACTIVITY_DRIFT_BOTTLE_EXTRA_UPDATE, this.update);
  }

  protected override OnClose(): void {
    this._endCb?.(this._isThrow);
  }

  private update(): void {
    this.updateApplaud();
    this.updateComment();
  }

  /** Starts a step when the previous ones have ended, so that a comment arrives before its bottle is thrown back. */
  private inTurn(step: Step, run: () => Promise<void>): void {
    // A second click on a step that is waiting or running is dropped, while different steps queue
    // up. Comment, throw, throw thus sends one comment and then one return.
    if (this.running.has(step)) return;
    this.running.add(step);
    // An error must not stop the steps after it.
    this.last = this.last
      .then(run)
      .catch(console.error)
      .finally(() => this.running.delete(step));
  }

  /** Sends a step. Returns whether it succeeded and the bottle is still shown. */
  private operate(step: Step, content?: string): Promise<boolean> {
    return new Promise((resolve) => {
      // The inner function runs when the reply comes, so m_IsOpen is read at that time and not
      // when sending.
      const end = (isDone: boolean) => () => resolve(isDone && this.m_IsOpen);
      // A closed window, a missing activity or a refused request gives false at once. Without this
      // the promise would stay pending and block the queue behind it.
      if (!this.m_IsOpen || !this.data?.sendOperate(step, content, end(true), end(false))) resolve(false);
    });
  }

  // ---- likes

  private updateApplaud(): void {
    const { data, _bottleData: bottle } = this;
    if (!data || !bottle) return;
    const isDone = data.checkExtraApplaud();
    // Before the like the pictures are 'ui_ptlq_bm_dianzan01' and 'ui_ptlq_bm_dianzan01_2', after
    // it the same names with 02.
    const picture = `ui_ptlq_bm_dianzan0${isDone ? 2 : 1}`;
    this.applaudIocnBg.source = picture;
    this.applaudIocn.source = `${picture}_2`;
    this.applaudCntLab.strokeColor = isDone ? LIT : PLAIN;
    // Compares with the previous draw, so the new state may be stored only after this line.
    if (isDone && this._applaudState === false) this.playApplaud();
    this._applaudState = isDone;
    // With a score of 12 and one like given here, 13 is passed on for formatting.
    this.applaudCntLab.text = CommonUtils.overLength(bottle.score + this._tempApplaud);
    const { priseRewards: [reward] = [], bottlePriseDailyMax = 0 } = data.getBottleConfig() ?? {};
    // The reward is offered only while it can still be earned: one is configured, the like is not
    // given yet and the record is below the daily maximum. A missing maximum counts as 0 and hides
    // it.
    this.applaudRewardGr.visible = !!reward && !isDone && data.record < bottlePriseDailyMax;
    if (!reward) return;
    this.applaudRewardIcon.source = ResDataPath.GetImgByID(reward.id);
    this.applaudRewardCntLab.text = `x${reward.count}`;
  }

  private playApplaud(): void {
    // The last step of the chain returns to size 1 and rotation 0, so the icon can be animated
    // again from its normal pose.
    const move = (size: number, rotation: number) => ({ scaleX: size, scaleY: size, rotation });
    chain(this.applaudIocn, [
      [7, move(1.27, 25), Ease.sineInOut],
      [2, move(1.75, -9), Ease.sineInOut],
      [2, move(1.55, 25), Ease.sineInOut],
      [2, move(1.46, -3), Ease.sineInOut],
      [7, move(1, 0), Ease.sineInOut],
    ]);
    this.AddTimer(SPARKS, 1, () => void playOnce(this.applaudSp));
  }

  private applaud(): void {
    this.inTurn(Step.Applaud, async () => {
      if (!(await this.operate(Step.Applaud))) return;
      this._tempApplaud++;
      // The observed update may have drawn before the count was raised, so the number is drawn
      // again.
      this.updateApplaud();
    });
  }

  // ---- comments

  private updateComment(): void {
    const { data, _bottleData: bottle, _tempComment: own } = this;
    if (!data || !bottle) return;
    // Titles and contents are parallel lists matched by index; a title without content gets an
    // empty text.
    const rows = bottle.titles.map((title, i) => ({ title, desc: bottle.contents[i] ?? '' }));
    if (own) rows.push({ title: GameModules.PlayerInfoModel.playerInfo?.name || GameConst.NAMELESS, desc: own });
    this.commentList.updateData(rows);
    const isOpen = !data.checkExtraComment() && !own;
    Util.setIncludeInLayoutVisible(this.inputGr, isOpen);
  }

  private comment(): void {
    // Text made of spaces alone counts as empty.
    const words = this.input.text.trim();
    if (!words) {
      tip(EMPTY);
      return;
    }
    this.inTurn(Step.Comment, async () => {
      // Only the callback of the check sets this to true; the awaited promise just tells that the
      // check is over. After a refusal the input keeps its text.
      let isAllowed = false;
      await GameUtil.secCheck(words, 'public_chat', () => {
        isAllowed = true;
      });
      if (!isAllowed || !(await this.operate(Step.Comment, words))) return;
      this._tempComment = words;
      this.updateComment();
    });
  }

  private throwBack(): void {
    const { data } = this;
    if (!data) {
      this.CloseSelf();
      return;
    }
    this.inTurn(Step.Return, async () => {
      if (!(await this.operate(Step.Return))) return;
      // Must be set before closing, because OnClose passes it to the opener.
      this._isThrow = true;
      this.CloseSelf();
    });
  }
}
