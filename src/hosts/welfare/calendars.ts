import { DateUtils } from '../../core/dates/DateUtils';
import { GameModules } from '../../core/modules/GameModules';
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

/** What the entrances of the hosts are worth. */
export const rewards = (): Rewards => GameModules.Config.ConstConfig ?? {};

export const countOf = (item: number): number => GameModules.ItemModel?.GetItemCount(item) ?? 0;

export enum SignInDayState {
  /** Not signed yet. */
  WaitLogin = 0,
  Recieve = 1,
  Finish = 2,
  /** Signed, but the reward is for who comes from his desktop. */
  GoToDesktop = 3,
}

/** A day of a calendar and its reward. */
export interface SignInDay {
  day: number;
  rewards: Stack[];
  state: SignInDayState;
}

/** Days on which the player comes back are counted, and each has its reward. The server counts in items. */
export class Calendar {
  constructor(
    private readonly table: 'tiktokDesktopReward' | 'zfbDesktopReward',
    private readonly items: { claimed: number; last: number; signed: number },
  ) {}

  private get days(): number[] {
    return Object.keys(rewards()[this.table] ?? {}).map(Number);
  }

  /** What each day looks like; `ready` is a signed one whose reward waits. */
  show(ready = SignInDayState.Recieve): SignInDay[] {
    const { WaitLogin, Finish } = SignInDayState;
    const stateOf = (day: number) => (day <= this.claimed ? Finish : day <= this.signed ? ready : WaitLogin);
    return this.days.map((day) => ({ day, rewards: rewards()[this.table]![day], state: stateOf(day) }));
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
    return this.days.some((day) => day > this.claimed && day <= this.signed);
  }

  /** Takes the reward of the next day. */
  claim(): void {
    GameModules.PlayerInfoModel.sendItemReward(this.items.claimed);
  }

  /** Tells the server once a day that the player is here, until all days are full. */
  signIn(): void {
    const last = countOf(this.items.last);
    if (this.signed >= this.length || (last && daysSince(last) < 1)) return;
    GameModules.PlayerInfoModel.sendItemReward(this.items.signed, undefined, false);
  }
}

/** Whole days of the server's calendar. */
export function daysSince(time: number): number {
  const start = DateUtils.getGMT8TodayStartTime;
  return (start(GameModules.GameServer.serverTimeMilli) - start(time)) / DateUtils.MS_PER_DAY;
}

export const visits = new Calendar('tiktokDesktopReward', { claimed: -12, last: -13, signed: -14 });
export const desktopVisits = new Calendar('zfbDesktopReward', { claimed: -36, last: -37, signed: -38 });
