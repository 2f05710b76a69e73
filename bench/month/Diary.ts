import { stageNumber } from '../../content/battle/chapters';
import { TaskKind } from '../../content/tasks/kinds';
import { BUSY } from '../../sandbox/core/Game';
import { powerOf } from '../../sandbox/core/strength';
import { litLeaves } from '../../sandbox/testing/dots';
import type { Playing } from '../../sandbox/testing/playing';
import { dayOfEvent } from '../../src/core/dates/days';
import { Item } from '../../src/core/ids';
import { GameModules } from '../../src/core/modules/GameModules';
import { text } from '../../src/core/text/words';
import { TaskStatus, TaskType } from '../../src/shop/tasks/rules';
import { itemName } from '../../src/ui/details';

/** Tasks that need time, because the player must become stronger. */
const GOALS: readonly TaskKind[] = [TaskKind.Level, TaskKind.Power, TaskKind.PassLevel, TaskKind.BoxLevel];
/** Number of days with a visit that a task of the story may take, a goal and any other. */
const [MOST_DAYS_FOR_GOAL, MOST_DAYS] = [6, 3];
/** Number of days without a new level, and with the same red dot, that count as a standstill. */
const [STANDSTILL, STUCK_DOT] = [6, 6];
const WEEK = 7;
/** Number of rows in the lists at the end. */
const MOST_ROWS = 12;

interface Chapter {
  task: number;
  begun: number;
  ended?: number;
}

/** Writes down how the player gets on, and finds what has stopped him. */
export class Diary {
  private readonly start: number;
  private readonly story: Chapter[] = [];
  /** Errors → the first day. */
  private readonly errors = new Map<string, number>();
  /** What was short → the days. */
  private readonly shortages = new Map<string, Set<number>>();
  /** Red dots that have never been off since this day. */
  private readonly dots = new Map<string, number>();
  /** Red dots that the player has followed in vain → what the game has refused. */
  private readonly vainDots = new Map<string, string>();
  /** Items in the bag at the end of each week. */
  private readonly stocks: Record<number, number>[] = [];
  private systems = 0;
  private boxes = 0;
  private level = { reached: 0, day: 1 };

  constructor(
    private readonly playing: Playing,
    private readonly every: number,
    private readonly write: (line: string) => void,
  ) {
    this.start = playing.server.now();
  }

  private get day(): number {
    return dayOfEvent(this.start, this.playing.server.now());
  }

  private get task() {
    return this.playing.me.tasks[TaskType.Main]?.find(({ status }) => status !== TaskStatus.Rewarded);
  }

  /** Must be called often, with the messages on the screen. */
  note(messages: string): void {
    const { story, task, day, shortages, dots } = this;
    const last = story.at(-1);
    if (last?.task !== task?.id) {
      if (last) last.ended ??= day;
      if (task) story.push({ task: task.id, begun: day });
    }
    const { level } = this.playing.me;
    if (level > this.level.reached) this.level = { reached: level, day };
    for (const [, what] of messages.matchAll(/(\S+)不足/g))
      shortages.set(what, (shortages.get(what) ?? new Set()).add(day));
    if (messages.includes(BUSY)) this.fail(BUSY);
    const lit = litLeaves();
    for (const dot of dots.keys()) if (!lit.includes(dot)) dots.delete(dot);
    for (const dot of lit) if (!dots.has(dot)) dots.set(dot, day);
  }

  get lastingDots(): string[] {
    return [...this.dots].flatMap(([dot, since]) => (this.day - since >= STUCK_DOT ? dot : []));
  }

  /** The player has followed a red dot, but it stays and nothing on its way has paid. */
  explainDot(dot: string, refusals: string): void {
    this.vainDots.set(dot, refusals);
  }

  fail(error: string): void {
    if (this.errors.has(error)) return;
    this.errors.set(error, this.day);
    this.write(`  ${error}`);
  }

  endDay(): void {
    const { playing, day, task, story } = this;
    const { me } = playing;
    const count = (item: Item) => me.items[item] ?? 0;
    const { unlocked } = me.unlock;
    const fresh = unlocked.slice(this.systems).map((id) => text(GameModules.Config.SystemConfig?.[id]?.name ?? 0));
    this.systems = unlocked.length;
    if (day >= WEEK * (this.stocks.length + 1)) this.stocks.push({ ...me.items });
    const [keys, gold, jade] = [Item.BoxKey, Item.Gold, Item.Jade].map(count);
    const parts = [
      `day ${day}`,
      `level ${me.level} ${GameModules.RoleModel.getNameByStage(me.role.stage)}`,
      `power ${Math.round(powerOf(playing.context()))}`,
      `passed ${stageNumber(me.chapters.id - 1)}`,
      `${me.box.uid - this.boxes} boxes of level ${me.box.level}/${me.box.tier}`,
      `keys ${keys}, gold ${gold}, jade ${jade}`,
      task
        ? `task ${task.id} ${this.nameOf(task.id)} (${task.progress}), since day ${story.at(-1)!.begun}`
        : 'story done',
      fresh.length ? `new: ${fresh.join(' ')}` : '',
    ];
    this.boxes = me.box.uid;
    this.write(parts.filter(Boolean).join(' · '));
  }

  private nameOf(task: number): string {
    return text(GameModules.TaskModel.rowOf(task)?.textId ?? 0);
  }

  private daysOf({ begun, ended = this.day }: Chapter): number {
    return ended - begun;
  }

  /** Writes what took long, what was short and what piled up. Returns everything that has stopped the player. */
  finish(): string[] {
    const { write, story, shortages, dots, day } = this;
    const list = (title: string, lines: string[]) =>
      write(`\n${title}: ${lines.slice(0, MOST_ROWS).join(', ') || '–'}`);
    const slowest = story.toSorted((one, other) => this.daysOf(other) - this.daysOf(one));
    list(
      'Slowest tasks',
      slowest.map((one) => `${this.nameOf(one.task)} ${this.daysOf(one)} days`),
    );
    const short = [...shortages].sort(([, one], [, other]) => other.size - one.size);
    list(
      'Short',
      short.map(([what, { size }]) => `${what} on ${size} days`),
    );
    list('Only piles up', this.piles);
    list(
      'Red dots that have never been off, but pay',
      this.lastingDots.filter((dot) => !this.vainDots.has(dot)),
    );
    const isSlow = (one: Chapter) => {
      const kind = GameModules.TaskModel.rowOf(one.task)?.activeId ?? 0;
      return this.daysOf(one) > this.every * (GOALS.includes(kind) ? MOST_DAYS_FOR_GOAL : MOST_DAYS);
    };
    const isTop = !GameModules.Config.RoleLevelConfig?.[this.level.reached + 1];
    const faults = [
      ...[...this.errors].map(([error, since]) => `Day ${since}: ${error}`),
      ...story.filter(isSlow).map((one) => `The task "${this.nameOf(one.task)}" took ${this.daysOf(one)} days.`),
      ...(!isTop && day - this.level.day >= STANDSTILL ? [`No new level since day ${this.level.day}.`] : []),
      ...[...this.vainDots].map(
        ([dot, refusals]) => `No tap clears the red dot ${dot}, since day ${dots.get(dot)}: ${refusals}`,
      ),
    ];
    write(`\n${faults.join('\n') || 'Nothing stops the player.'}`);
    return faults;
  }

  /** Items of which the player had more at the end of each week. */
  private get piles(): string[] {
    const { stocks } = this;
    const counts = (id: string) => stocks.map((items) => items[Number(id)] ?? 0);
    const isGrowing = (id: string) => counts(id).every((count, week, all) => !week || count > all[week - 1]);
    return Object.keys(stocks.at(-1) ?? {})
      .filter(isGrowing)
      .toSorted((one, other) => counts(other).at(-1)! - counts(one).at(-1)!)
      .map((id) => `${itemName(Number(id))} ${counts(id).join('/')}`);
  }
}
