import { begunRuns, isOpen } from '../../sandbox/activity/runs';
import { powerOf } from '../../sandbox/core/strength';
import { Item } from '../../src/core/ids';
import { ACTIVITY_TASK_MARK, TaskStatus, TaskType } from '../../src/shop/tasks/rules';
import { type Gamer, HOUR, MINUTE } from './Gamer';
import { storyTask, textOf } from './tasks';

/** Hours that a task of the story may take if the player plays an hour a day. */
const MOST_HOURS = 36;
/** Number of days without a new level that counts as a standstill, if the player plays an hour a day. */
const STANDSTILL = 5;
/** Number of days in a row after which a reward counts as daily, or a missing daily reward as lost. */
const HABIT = 3;
const WEEK = 7;
/** Number of slowest story tasks, and of growing stocks, in the report. */
const SLOWEST = 8;
const MOST_STOCKS = 20;
/** Labels of requests and tasks that should succeed every day begin with this word. */
export const DAILY = 'daily: ';

/** Notes the player's progress, and finds what has stopped him. */
export class Diary {
  readonly days: object[] = [];
  /** Items in the bag at the end of each week. */
  private readonly stocks: Record<number, number>[] = [];
  private unlocked = 0;
  private readonly story: { task: number; begun: number; done: number }[] = [];
  private level = 0;
  private leveledOn = 1;

  /** How much longer everything may take than with an hour a day. */
  private readonly patience: number;

  constructor(
    private readonly me: Gamer,
    minutesADay: number,
  ) {
    this.patience = 60 / minutesADay;
  }

  /** Must be called often, because it notes when a task of the story begins and when a level is reached. */
  note = (): void => {
    const { me, story } = this;
    if (me.player.level > this.level) [this.level, this.leveledOn] = [me.player.level, me.day];
    const last = story.at(-1);
    const task = storyTask(me);
    if (last && !last.done && last.task !== task) last.done = me.now;
    if (task && last?.task !== task) story.push({ task, begun: me.now, done: 0 });
  };

  /** Adds a row to the table, for the time since the last one. */
  addRow(): void {
    const { me, story } = this;
    const { player } = me;
    for (const { id, type, status } of Object.values(player.tasks).flat()) {
      if (type === TaskType.Main || type >= ACTIVITY_TASK_MARK) continue;
      const label = `${type === TaskType.Daily ? DAILY : ''}task "${textOf(me, id)}"`;
      if (status === TaskStatus.Running) me.failed(label, 'not completed');
      else me.succeeded(label);
    }
    const last = story.at(-1);
    this.days.push({
      day: me.day,
      minutes: Math.round(me.played / MINUTE),
      level: player.level,
      power: powerOf(me.context),
      campaign: player.chapters.id - 1,
      box: player.box.level,
      keys: me.count(Item.BoxKey),
      gold: me.count(Item.Gold),
      jade: me.count(Item.Jade),
      'new systems': player.unlock.unlocked.length - this.unlocked,
      events: begunRuns(me.context).filter(isOpen).length,
      story: story.filter(({ done }) => done).length,
      task: last && !last.done ? textOf(me, last.task) : '',
    });
    me.played = 0;
    this.unlocked = player.unlock.unlocked.length;
    if (me.day % WEEK === 0) this.stocks.push({ ...player.items });
  }

  private get durations(): { task: string; day: number; hours: number; isOpen: boolean }[] {
    const { me, story } = this;
    return story.map(({ task, begun, done }) => ({
      task: textOf(me, task),
      day: me.dayOf(begun),
      hours: Math.round(((done || me.now) - begun) / HOUR),
      isOpen: !done,
    }));
  }

  /** The tasks of the story that took longest. */
  slowest(): object[] {
    return this.durations.toSorted((a, b) => b.hours - a.hours).slice(0, SLOWEST);
  }

  /** Items of which the player had more at the end of each week, with these numbers. The fastest growing come first. */
  piles(): Record<string, number[]> {
    const { me, stocks } = this;
    const piles = Object.keys(stocks.at(-1) ?? {}).flatMap((id) => {
      const counts = stocks.map((items) => items[Number(id)] ?? 0);
      const isGrowing = counts.every((count, week) => !week || count > counts[week - 1]);
      return isGrowing ? [{ name: me.nameOf(Number(id)), counts }] : [];
    });
    const growth = ({ counts }: { counts: number[] }) => counts.at(-1)! / (counts[0] + 1);
    const first = piles.toSorted((a, b) => growth(b) - growth(a)).slice(0, MOST_STOCKS);
    return Object.fromEntries(first.map(({ name, counts }) => [name, counts]));
  }

  /** Everything that stops the player, in words. */
  faults(): string[] {
    const { me } = this;
    const slow = this.durations
      .filter(({ hours }) => hours > MOST_HOURS * this.patience)
      .map(({ task, hours, isOpen }) => `The task "${task}" took ${hours} hours${isOpen ? ' so far' : ''}.`);
    const isTop = !me.tables.RoleLevelConfig?.[this.level + 1];
    const isStuck = !isTop && me.day - this.leveledOn >= STANDSTILL * this.patience;
    const lost = [...me.deeds].flatMap(([label, { days, refusal }]) => {
      const last = Math.max(...days);
      const isLost = label.startsWith(DAILY) && days.size >= HABIT && me.day - last >= HABIT * this.patience;
      return isLost ? [`${label} worked until day ${last}. Last refusal: ${refusal ?? 'none'}`] : [];
    });
    return [
      ...slow,
      ...(isStuck ? [`Level ${this.level} is the last one since day ${this.leveledOn}.`] : []),
      ...lost,
      ...[...me.errors].map(([request, day]) => `The server failed on day ${day}: ${request}`),
    ];
  }
}
