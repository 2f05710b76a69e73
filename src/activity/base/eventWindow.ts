import { eventText, MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { PendingRequests } from '../../core/records/PendingRequests';
import { tip as tell, tip, type Wording } from '../../core/text/words';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { BaseView } from '../../core/view/BaseView';
import { AppInfo } from '../../launcher/app/AppInfo';
import { CountDownLabel } from '../../ui/progress/CountDownLabel';
import type { CommonWindowBg } from '../../ui/window/CommonWindowBg';
import type { BaseActivityData } from './BaseActivityData';

/** Condition for opening an activity's window. */
export enum Guard {
  /** The activity can be used and has time left. False during an app store review. */
  Running,
  /** The activity can be used, even after its end. During an app store review only if payments are possible. */
  Selling,
  /** Like `Selling`, but only before the end. */
  SellingNow,
  /** The server has sent the activity. */
  Known,
  /** The activity can be used. Shows no message otherwise. */
  Quiet,
  /** Always, except in builds for app store reviews. */
  Always,
}

export interface EventLook {
  /** Type of the activity. */
  type: number;
  guard?: Guard;
  /** Message if the window cannot be opened. */
  tip?: Wording;
  /** Additional events after which the window is redrawn. */
  events?: readonly string[];
  /**
   * What happens at the end: the window closes, stays open until the server closes the activity, or stays open for one more day in which
   * points can be spent.
   */
  end?: 'close' | 'stay' | 'oneDayMore';
}

const NOT_RUNNING = 30033713; // 活动未开启
const IS_OVER = 30033519; // 活动已结束
const DAY = 86_400_000;
/** Key of the only request that `operate` allows at a time. */
const OPERATION = 0;

const isRunning = (data: BaseActivityData | null): boolean =>
  !!data?.checkActivityAvailable() && data.getActivityTimeRemaining() > 0;

const passes: Record<Guard, (data: BaseActivityData | null) => boolean> = {
  [Guard.Running]: isRunning,
  [Guard.SellingNow]: isRunning,
  [Guard.Selling]: (data) => !!data?.checkActivityAvailable(),
  [Guard.Known]: (data) => !!data,
  [Guard.Quiet]: (data) => !!data?.checkActivityAvailable(),
  [Guard.Always]: () => true,
};
/** Whether the window can open during an app store review. */
const inReview: Record<Guard, () => boolean> = {
  [Guard.Running]: () => false,
  [Guard.Selling]: () => !AppInfo.noInfull,
  [Guard.SellingNow]: () => !AppInfo.noInfull,
  [Guard.Known]: () => true,
  [Guard.Quiet]: () => true,
  [Guard.Always]: () => false,
};

function mayOpen(look: EventLook, showTip: unknown): boolean {
  const { type, guard = Guard.Running, tip = NOT_RUNNING, end = 'close' } = look;
  if (AppInfo.ckState && !inReview[guard]()) return false;
  const data: BaseActivityData | null = GameModules.ActivityModel.getFirstAvailableActivityByType(type);
  // The server still sends activities on the day after their end. Windows that close at the end must not open again then.
  if (!(end === 'close' && data?.hasEnded()) && passes[guard](data)) return true;
  if (showTip !== false && guard !== Guard.Quiet) tell(tip);
  return false;
}

/** Kind of activity → the end about which the player was told, because several windows can be open at that time. */
const knownEnds = new Map<number, number>();

function sayOver(type: number, end: number): void {
  if (knownEnds.get(type) === end) return;
  knownEnds.set(type, end);
  tip(IS_OVER);
}

/** Optional parts of the skin. */
interface Parts {
  commonWin?: CommonWindowBg;
  countDown?: CountDownLabel;
}

// biome-ignore lint/suspicious/noExplicitAny: the compiler wants it so of a class that extends a parameter
type Base = abstract new (...args: any[]) => BaseView;

/**
 * Creates the base class of an activity's window or page: `class KiteGiftMain extends eventView<ActivityKiteGiftData>()(SystemWindow, {
 * type: 26 })`. It checks whether the window may open, redraws it after each change, updates the `countDown` of the skin, and sends only
 * one request at a time.
 */
export function eventView<Data extends BaseActivityData>() {
  return <View extends Base>(Parent: View, look: EventLook) => {
    const events = (look.events ?? []).map(eventText);
    abstract class EventView extends Parent {
      private pending = new PendingRequests();
      private shownEnd = 0;
      private drawnId = 0;

      /** Also called with the window's arguments, so only `false` suppresses the message. */
      static openCheck(showTip: unknown = true): boolean {
        const { openCheck } = Parent as { openCheck?(showTip: unknown): boolean };
        return openCheck?.call(this, showTip) !== false && mayOpen(look, showTip);
      }

      /** The current activity. It may have restarted since the window opened. */
      get activity(): Data | null {
        return GameModules.ActivityModel.getFirstAvailableActivityByType(look.type);
      }

      protected override OnOpen(...args: unknown[]): void {
        super.OnOpen(...args);
        this.pending = new PendingRequests();
        this.shownEnd = this.drawnId = 0;
        // After a reconnection, all activities are replaced.
        const { ACTIVITY_INFO_UPDATE_TYPE: changed, ACTIVITY_INIT_DATA: all } = MessageDef;
        for (const event of new Set([changed + look.type, all, ...events])) this.observe(event, this.activityChanged);
        this.refresh();
      }

      protected override playerChanged(): void {
        super.playerChanged?.();
        this.activityChanged();
      }

      private activityChanged(): void {
        if (this.activity) this.refresh();
        else this.closeWhenOver();
      }

      /** Time at which the window closes. */
      private get lastMoment(): number {
        const end = this.activity?.getActivityEndTime() ?? 0;
        return look.end === 'oneDayMore' && end <= GameModules.GameServer.serverTimeMilli ? end + DAY : end;
      }

      private showTime(): void {
        const { countDown } = this as Parts;
        const { lastMoment: end, shownEnd } = this;
        if (!end) return;
        const left = end - GameModules.GameServer.serverTimeMilli;
        if (end !== shownEnd) {
          this.shownEnd = end;
          countDown?.SetCallbackFunc(() => this.timeIsUp());
          countDown?.SetEndMilliTime(end, CountDownLabel.TIMETEXT_TYPE_DDHH_HHMMSS);
          if (!countDown && left > 0) this.AddTimer(left, 1, () => this.timeIsUp());
        }
        // The server has ended the activity early, or the clock has jumped, for example after the device slept.
        if (shownEnd && left <= 0) this.closeWhenOver();
      }

      private timeIsUp(): void {
        if (this.lastMoment === this.shownEnd) this.closeWhenOver();
        this.refresh();
      }

      /** Without the activity, nothing in the window works any more, even if it stays open after the end. */
      private closeWhenOver(): void {
        if ((look.end === 'stay' && this.activity) || !(this instanceof BaseEuiView)) return;
        sayOver(look.type, this.shownEnd);
        this.CloseSelf();
      }

      refresh(): void {
        const { activity } = this;
        if (!activity) return;
        const { touches } = this.stage ?? {};
        // The next event of this kind has begun, with its own prices. Some windows also let the player choose one of several events.
        if (this.drawnId && this.drawnId !== activity.id && !touches?.expectsChange()) touches?.changedByItself(this);
        this.drawnId = activity.id;
        this.showTime();
        this.draw(activity);
      }

      protected abstract draw(data: Data): void;

      /**
       * Sends a request to the activity. Returns false if another one is pending or the activity is closed. `failed` runs after a refusal
       * or timeout.
       */
      protected operate(
        module: number,
        index = 0,
        param: number | null = 0,
        done?: () => void,
        failed?: () => void,
      ): boolean {
        const { activity, pending } = this;
        if (pending.has(OPERATION) || !activity?.checkActivityAvailable(true)) return false;
        pending.add(OPERATION);
        GameModules.ActivityModel.sendActivityOperate(
          activity.id,
          module,
          index,
          param,
          () => pending.finish(OPERATION, () => this.m_IsOpen && done?.()),
          () => {
            pending.drop(OPERATION);
            if (this.m_IsOpen) failed?.();
          },
        );
        return true;
      }

      /**
       * Runs `tap` now, or after the pending request of `operate`. For quick taps whose effect depends on the previous reply, such as the
       * next day of a sign-in: `tap` must check again whether it is possible.
       */
      protected afterReply(tap: () => void): void {
        this.pending.runAfter(OPERATION, () => this.m_IsOpen && tap.call(this));
      }

      /** Claims or buys one of several rows. The others can be claimed at the same time. */
      protected claimOne(module: number, index = 0, param = 0, done?: () => void): void {
        const { activity } = this;
        if (activity?.checkActivityAvailable(true))
          GameModules.ActivityModel.claimOne(activity.id, module, index, param, () => this.m_IsOpen && done?.());
      }
    }
    return EventView;
  };
}

abstract class SingleWindow extends BaseEuiView {}

/** A window of an activity, without tabs. */
export const eventWindow = <Data extends BaseActivityData>(look: EventLook) => eventView<Data>()(SingleWindow, look);
/** Creates the base class of an activity's page. */
export const eventPage = <Data extends BaseActivityData>(look: EventLook) =>
  eventView<Data>()(BaseView, { end: 'stay', ...look });
