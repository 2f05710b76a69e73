/*
 * Draws one errand as a list row and turns taps on its buttons into windows or requests. Each new
 * data object runs through dataChanged, which derives the state from the server clock, fills the
 * parts and leaves the time label to showTime. Claiming and refreshing change nothing in the row
 * themselves: they send a request through the model, and the result appears when the row gets new
 * data. When a running errand's countdown ends, the row sends a message so that the list can be
 * rebuilt.
 */
import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { DateUtils } from '../../../core/dates/DateUtils';
import { GameModules } from '../../../core/modules/GameModules';
import { say } from '../../../core/text/say';
import { text } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { askInTurn } from '../../../ui/popups/warn/questions';
import { CountDownLabel } from '../../../ui/progress';
import { percent } from '../../../ui/values/percent';
import { openWindow } from '../../../ui/windows';
import { RATE, type Task } from '../boards/rules';
import { isDone, stateOf, TaskState } from './choosing';

const REFRESH = 30036125; // 刷新委托
const SURE = 30036126; // 要换一份新的委托吗？
const RARE = 30036127; // 这份委托星级很高，确定要刷新吗？
/** Minimum number of stars that requires a second confirmation. */
const MANY_STARS = 4;
/**
 * Names of the skin states, assigned to `currentState`. The Record type makes a TaskState without
 * a name a compile error.
 */
const STATES: Record<TaskState, string> = {
  [TaskState.Waiting]: 'waiting',
  [TaskState.Running]: 'running',
  [TaskState.Finished]: 'finished',
  [TaskState.Claimed]: 'claimed',
};
/** Text colours for a sufficient and an insufficient probability. */
const [LIKELY, UNLIKELY] = [
  { textColor: 0xffe050, strokeColor: 0x822800 },
  { textColor: 0xececec, strokeColor: 0x313131 },
];

const model = () => GameModules.ValhallaFormationModel;
/**
 * Server time in milliseconds, the same unit as `finishTime`, so the state does not depend on the
 * device clock.
 */
const now = (): number => GameModules.GameServer.serverTimeMilli;

/**
 * What the list passes to a row. `successRate` counts only while `task.rate` is undefined.
 */
export interface ErrandData {
  /** `rate` is the current probability during the selection. */
  task: Task & { rate?: number };
  canRefresh: boolean;
  canDispatch: boolean;
  successRate: number;
}

export interface ValhallaFormationMakeItem extends ValhallaFormationMakeItemSkin {}
/** An errand with its rewards, state and available actions. */
export class ValhallaFormationMakeItem extends ItemRenderer<ErrandData> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    const onTap = (button: typeof this.btnDispatch, act: () => void) => button.addClickEvent(act);
    // The position is read at the tap, not when the button is wired, because the row may show
    // another errand by then.
    onTap(this.btnDispatch, () => openWindow('ValhallaFormationDispatchView', this.data.task.pos));
    onTap(this.btnReceive, () => this.claim());
    onTap(this.btnRefresh, () => this.refresh());
  }

  protected override dataChanged(): void {
    const { task, canRefresh, canDispatch, successRate } = this.data;
    const { ValhallaFormationTaskConfig, ValhallaFormationBaseConfig: base } = GameModules.Config;
    const row = ValhallaFormationTaskConfig?.[task.id];
    if (!row || !base) return;
    const state = stateOf(task, now());
    const isOpen = state === TaskState.Waiting || state === TaskState.Running;
    // An open errand has no result yet, so it shows the rewards for success as a prospect.
    const isSuccess = isOpen || task.success;
    // A `task.rate` of 0 is a valid probability and must not fall back to `successRate`, hence
    // `??`.
    const rate = task.rate ?? successRate;
    this.currentState = STATES[state];
    this.nameLab.text = text(row.name);
    this.stars.star = row.star;
    const show = state === TaskState.Finished ? 1 : 0;
    this.rewardList.updateData((isSuccess ? row.successRewards : row.failRewards).map((item) => ({ ...item, show })));
    // Contributions are added without a limit: a base of 4000 with heroes of 4500 and 2500 gives
    // 11000, so the display is capped at RATE.
    this.rateLab.text = percent(Math.min(rate, RATE));
    Object.assign(this.rateLab, rate >= base.minTaskSuccess ? LIKELY : UNLIKELY);
    this.outcomeLab.text = isOpen ? '' : task.success ? say('派遣成功') : say('派遣失败');
    // Positions start at 0: with a `dailyTaskNum` of 5, positions 0 to 4 are ordinary and 5 is the
    // first marked as extra.
    const parts: [typeof this.btnDispatch | typeof this.imgComplete | typeof this.imgExtra, boolean][] = [
      [this.btnDispatch, canDispatch],
      [this.btnRefresh, canRefresh],
      [this.btnReceive, state === TaskState.Finished],
      [this.imgComplete, state === TaskState.Claimed],
      [this.imgExtra, task.pos >= base.dailyTaskNum],
      [this.timeImg, isOpen],
    ];
    // Parts are set whether shown or hidden, since the row may still carry the buttons of its
    // previous data.
    for (const [part, isShown] of parts) Util.setIncludeInLayoutVisible(part, isShown);
    Util.setIncludeInLayoutVisible(this.labDispatching, state === TaskState.Running);
    Util.setIncludeInLayoutVisible(this.outcomeLab, !isOpen);
    Util.setIncludeInLayoutVisible(this.timeLab, isOpen);
    this.showTime(state, row.time);
  }

  private showTime(state: TaskState, seconds: number): void {
    // A countdown from earlier data could otherwise go on and overwrite the text of an errand that
    // is not running.
    this.timeLab.Stop();
    if (state === TaskState.Running) {
      this.timeLab.SetCallbackFunc(() => dispatch(MessageDef.VALHALLA_FORMATION_TASK_UPDATE));
      this.timeLab.SetEndMilliTime(this.data.task.finishTime, CountDownLabel.TIMETEXT_TYPE_HHMMSS);
    } else this.timeLab.text = DateUtils.format_1(seconds * DateUtils.MS_PER_SECOND);
  }

  /** Claims all finished errands. */
  private claim(): void {
    const done = model()
      .getTaskList()
      .filter((task) => isDone(task, now()));
    if (done.length) model().sendTaskClaim(done.map(({ pos }) => pos));
  }

  private refresh(): void {
    // Taken before the questions, so that the answer can be compared with the errand the player
    // was asked about.
    const { pos, id } = this.data.task;
    const { ValhallaFormationTaskConfig: rows, ValhallaFormationBaseConfig: base } = GameModules.Config;
    const costs = base?.taskRefreshCosts ?? [];
    if (!GameModules.ItemModel.checkItemsEnough(costs)) return;
    const [cost] = costs;
    const price = { itemId: cost?.id, itemCount: cost?.count, labDesc4: '' };
    const options = { title: text(REFRESH), ...price, desc2: text(SURE) };
    // An errand with three stars yields `false` in the first place and leaves one question; with
    // four stars the warning about its rarity comes first.
    askInTurn(
      [
        (rows?.[id]?.star ?? 0) >= MANY_STARS && { text: text(RARE), key: 'ValhallaFormationTaskRefreshStar' },
        { text: text(REFRESH), key: 'ValhallaFormationTaskRefresh', options },
      ],
      () => {
        // The errand may have changed before the player answered.
        if (model().getTaskDataByPos(pos)?.id === id) model().sendTaskRefresh(pos);
      },
    );
  }
}
