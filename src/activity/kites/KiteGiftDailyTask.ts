/*
 * Lists the day's tasks with the wind each one gives and claims them together. `OnOpen` hands the
 * task list two callbacks, one for the rewards to show and one for claiming. A claim goes through
 * the task model, and its reply decides between flying icons and a tip that today's wind is full.
 * `draw` only renews the daily amount.
 */
import { FlyIconAnimHelper } from '../../core/effects/FlyIconAnimHelper';
import { GameModules } from '../../core/modules/GameModules';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { say } from '../../core/text/say';
import { text, tip } from '../../core/text/words';
import { parseMarkup } from '../../engine';
import { itemName } from '../../ui/details';
import { eventWindow } from '../base/eventWindow';
import { ActivityKiteGiftData } from './ActivityKiteGiftData';
import { KITES, WIND } from './rules';

const TITLE = 30033850; // 攒风力
const TODAY = 30033851; // 今日风力 {1}/{2}
const GREEN = '#488c56';
const ICONS = 10;

export interface KiteGiftDailyTask extends KiteGiftDailyTaskSkin {}
/** Today's tasks that give wind. */
export class KiteGiftDailyTask extends eventWindow<ActivityKiteGiftData>({ type: KITES }) {
  static checkShowRedPoint = (): boolean => !!ActivityKiteGiftData.getRunning()?.tasksWait();

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
  }

  protected override OnOpen(): void {
    super.OnOpen();
    this.commonWin.Title = text(TITLE);
    const { activity } = this;
    if (!activity) return;
    // Wind per task id. The empty fallback lets tasks without an entry show a count of 0 instead
    // of failing.
    const scores = GameModules.Config.Activity26ScoreConfig?.[activity.id] ?? {};
    this.tasks.show(activity.taskType, {
      rewardsOf: (id) => [{ id: WIND, count: scores[id]?.score ?? 0 }],
      claim: () => this.claim(),
    });
  }

  protected draw(data: ActivityKiteGiftData): void {
    // The colour fills position 0 of the text, so the two amounts land on {1} and {2}.
    this.todayLab.textFlow = parseMarkup(text(TODAY, GREEN, data.getCurDailyScore(), data.dailyMost));
  }

  private claim(): void {
    const { activity } = this;
    if (!activity) return;
    // The new wind may arrive before the reply.
    const wasFull = activity.getCurDailyScore() >= activity.dailyMost;
    // `wasFull` is fixed before sending. With 40 of 60 and a claim worth 20, a check in the
    // callback could already see 60 and show the tip instead of the animation. An empty `ids`
    // means that nothing was claimed, so neither appears.
    GameModules.TaskModel.sendAllTaskRewardByActivityId(activity.id, (ids) => ids.length && this.flyWind(wasFull));
  }

  private flyWind(wasFull: boolean): void {
    // The reply comes later than the tap, and the window may have been closed by then.
    if (!this.m_IsOpen) return;
    if (wasFull) {
      tip(say('今天的{0}已经攒满', itemName(WIND)));
      return;
    }
    GameModules.SoundManager?.PlayEffect('effect_getRewards_mp3');
    const request = { iconName: ResDataPath.GetImgByID(WIND), num: 0, stack: ICONS };
    FlyIconAnimHelper.onePosToOtherPos(this.flyStartPos, this.windImg, request);
  }
}
