/*
 * Presents the points of the warm-up event and the rewards they unlock. The data object supplies
 * the points, the step table and the claimed steps; draw turns these into states for the progress
 * bar, which triggers the claim through a callback. The checkbox is evaluated on closing, and the
 * record it leaves is consulted before the window opens by itself.
 */
import { eventWindow, Guard } from '../../../activity/base/eventWindow';
import { records } from '../../../core/config/rows';
import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import { say } from '../../../core/text/say';
import { text } from '../../../core/text/words';
import { LayerManager } from '../../../core/view/LayerManager';
import { parseMarkup } from '../../../engine';
import { rewardState } from '../../../ui/progress/MilestoneBar';
import type { ActivityDungeonSecondWarmUpData } from './ActivityDungeonSecondWarmUpData';
import { POINTS, WARM_UP } from './rules';

const HINT = 30034219; // 沉魂渊的入口即将开启。在地宫击败一只妖兽可得{0}点，积满即可领取入渊所需之物。
const ALL_REACHED = 30034222; // 准备已经齐全，沉魂渊见！
const HELP = 147;
const MUTED = 'DungeonSecondWarmUp';
const CLAIM = 0;

export interface DungeonSecondWarmUpView extends DungeonSecondWarmUpViewSkin {}
/** Event before the second floor opens: fights on the first floor give items needed there. */
export class DungeonSecondWarmUpView extends eventWindow<ActivityDungeonSecondWarmUpData>({
  type: WARM_UP,
  guard: Guard.Running,
}) {
  static override LAYER_LEVEL = LayerManager.UI_Popup;

  /** Whether it opens automatically on the main screen. */
  static checkCanPopUp(): boolean {
    return DungeonSecondWarmUpView.openCheck(false) && GameModules.TemporaryRecordsModel.checkSameDayRecord(MUTED);
  }

  protected override initUI(): void {
    this.mWindowHelpId = HELP;
    this._AddClick(this.btnJumpTo, this.onClickJumpTo);
  }

  protected draw(data: ActivityDungeonSecondWarmUpData): void {
    const { progress, recordList } = data;
    const steps = records(data.getRewardConfig()).map(({ point, taskMaterial }) => ({
      score: point,
      rewards: [taskMaterial],
      state: rewardState(point <= progress, recordList.includes(point)),
    }));
    // Relies on the last step having the highest points. With steps at 10 and 30, a progress of 30
    // switches to the final text, while 29 still shows the hint.
    const isFull = progress >= (steps.at(-1)?.score ?? 0);
    this.descLabel.textFlow = parseMarkup(isFull ? text(ALL_REACHED) : text(HINT, POINTS));
    this.pointLabel.text = say('已积累{0}点', progress);
    // The request carries only the operation and doesn't name a step.
    this.stepProgressBar.show(progress, steps, { isEven: true, claim: () => this.operate(CLAIM) });
  }

  protected override OnClose(): void {
    super.OnClose();
    // Uses the same key as checkCanPopUp, which ties the checkbox to the automatic opening.
    if (this.checkBox.selected) GameModules.TemporaryRecordsModel.setSameDayRecord(MUTED);
  }

  private onClickJumpTo(): void {
    this.CloseSelf();
    // The jump reuses the tap action of the dungeon's icon; if no such rule is registered, the
    // window just closes.
    registry.get('DungeonIconRule')?.tapExecute();
  }
}
