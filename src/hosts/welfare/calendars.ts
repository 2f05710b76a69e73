import { DateUtils } from '../../core/dates/DateUtils';
import { GameModules } from '../../core/modules/GameModules';
import { afterReply, rowKey } from '../../core/records/PendingRequests';
import { RequestId } from '../../net/protocol/messages';
import type { Stack } from '../../ui/rows';

declare module '../../core/config/rows' {
  interface TableColumns {
    'hosts/welfare/calendars': {
      ConstConfig?: Rewards;
    };
  }
}

interface Rewards {
  desktopReward?: Stack[];
  myAppReward?: Stack[];
  tiktokPcReward?: Stack[];
  zfbPcLoginRewards?: Stack[];
  whoIsTheLuckyDog?: Stack[];
  tiktokDesktopReward?: Record<string, Stack[]>;
  zfbDesktopReward?: Record<string, Stack[]>;
}

/** The rewards for the entrances of the hosts. */
export const rewards = (): Rewards => GameModules.Config.ConstConfig ?? {};

export const countOf = (item: number): number => GameModules.ItemModel?.GetItemCount(item) ?? 0;

export enum SignInDayState {
  /** The day was not counted yet. */
  WaitLogin = 0,
  Recieve = 1,
  Finish = 2,
  /** The day was counted, but the reward can be claimed only after opening the game from the desktop. */
  GoToDesktop = 3,
}

/** A day in the calendar with its reward. */
export interface SignInDay {
  day: number;
  rewards: Stack[];
  state: SignInDayState;
}

/** Counts the days on which the player visits, with a reward for each. The server stores the counts as items. */
export class Calendar {
  constructor(
    private readonly table: 'tiktokDesktopReward' | 'zfbDesktopReward',
    private readonly items: { claimed: number; last: number; signed: number },
  ) {}

  private get days(): number[] {
    return Object.keys(rewards()[this.table] ?? {}).map(Number);
  }

  /** The state of each day. `ready` is the state of days whose reward was not claimed yet. */
  show(ready = SignInDayState.Recieve): SignInDay[] {
    const { WaitLogin, Finish } = SignInDayState;
    const stateOf = (day: number) => (day <= this.claimed ? Finish : day <= this.signed ? ready : WaitLogin);
    return this.days.map((day) => ({ day, rewards: rewards()[this.table]![day], state: stateOf(day) }));
  }

  /** Position of the first day without a claimed reward, from 1. */
  get next(): number {
    return this.days.findIndex((day) => day > this.claimed) + 1;
  }

  private get claimed(): number {
    return countOf(this.items.claimed);
  }

  private get signed(): number {
    return countOf(this.items.signed);
  }

  get length(): number {
    return Math.max(0, ...this.days);
  }

  get isOver(): boolean {
    return this.claimed >= this.length;
  }

  get hasReward(): boolean {
    return this.days.some((day) => this.isReady(day));
  }

  private isReady(day: number): boolean {
    return day > this.claimed && day <= this.signed;
  }

  /**
   * Claims a reward. The server gives that of the next day, so quick taps on several days wait for each other. `claiming` is called if the
   * tapped day can still be claimed then.
   */
  claim(tapped = this.days[this.next - 1], claiming?: () => void): void {
    const id = this.items.claimed;
    afterReply(rowKey(RequestId.itemReward, { id }), () => {
      if (!this.isReady(tapped)) return;
      claiming?.();
      GameModules.PlayerInfoModel.sendItemReward(id);
    });
  }

  /** The item with which today's visit is reported; undefined if it has been counted, or if all days are. */
  get dueReport(): number | undefined {
    const last = countOf(this.items.last);
    return this.signed >= this.length || (last && daysSince(last) < 1) ? undefined : this.items.signed;
  }
}

/** The number of days since a time, in whole days of the server. */
export function daysSince(time: number): number {
  const start = DateUtils.getGMT8TodayStartTime;
  return (start(GameModules.GameServer.serverTimeMilli) - start(time)) / DateUtils.MS_PER_DAY;
}

export const visits = new Calendar('tiktokDesktopReward', { claimed: -12, last: -13, signed: -14 });
export const desktopVisits = new Calendar('zfbDesktopReward', { claimed: -36, last: -37, signed: -38 });
