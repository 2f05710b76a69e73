import { vi } from 'vitest';
import { DAY, startOfDay } from '../../../src/core/dates/days';
import { type DisplayObject, RadioButton } from '../../../src/engine';
import { correctClock } from '../../../src/net/clock/afterSleep';
import type { Feature } from './Feature';
import * as names from './names';
import { fits, MAIN } from './names';
import { Player } from './Player';
import { controlsIn, isInCell, longListsIn, lookOf, middleOf, nameOf, pointedIn, wordsOf } from './screen';

/** Longest time in seconds until a place opens, and of a fight. */
const [LOADING, LONGEST_FIGHT] = [10, 300];
/** Number of looks at the hidden part of a list per day. */
const LOOKS = 8;
const HOUR = DAY / 24;
/** There is no button for the way. */
export class Missing extends Error {}

/** A player who finds the way to a window and back. */
export abstract class Traveller extends Player {
  /** Window and list → number of times that the player has scrolled it today. */
  protected readonly scrolls = new Map<string, number>();
  /** Windows through which the path has led. */
  protected way: readonly string[] = [];

  /** Whether an announcement has closed a window of the path. */
  private hasNews = false;

  /** Touches one caption, name or picture after the other. If news comes in between, begins again. */
  protected async enter(path: readonly string[]): Promise<void> {
    this.hasNews = false;
    try {
      await this.takeWay(path);
    } catch (error) {
      if (!this.hasNews) throw error;
      await this.goBackTo(MAIN);
      await this.takeWay(path);
    }
  }

  private async closeNews(): Promise<void> {
    for (let front = this.windows.at(-1)!; names.WELCOMES.test(front); front = this.windows.at(-1)!) {
      this.hasNews ||= front === names.NEWS;
      await this.leave();
    }
  }

  private async takeWay(path: readonly string[]): Promise<void> {
    let before: readonly string[] = [];
    const way = new Set([MAIN]);
    for (const caption of path) {
      const leads = (part: DisplayObject) =>
        wordsOf(part).startsWith(caption) ||
        nameOf(part).endsWith(`.${caption}`) ||
        lookOf(part).split('|').includes(caption);
      const find = () => controlsIn(this.front, this.playing.stage).find(leads);
      if (caption === path[0]) await this.clearWay(find);
      // The button may be on another page, or an announcement may lie above it.
      await this.waitFor(() => !!find(), 2);
      await this.closeNews();
      const pages = controlsIn(this.front, this.playing.stage).filter((part) => part instanceof RadioButton);
      for (let page = pages.pop(); page && !find(); page = pages.pop()) await this.tap(page);
      for (let looks = 0; looks < 2 * LOOKS && !find() && (await this.scroll()); looks++);
      if (!(await this.waitFor(() => !!find())))
        throw new Missing(`There is no "${caption}" in ${this.windows.at(-1)}`);
      const { front } = this;
      const part = find()!;
      before = this.windows;
      way.add(before.at(-1)!);
      await this.tap(part);
      if (nameOf(part) === names.TAB) continue;
      await this.waitFor(() => this.front !== front);
      // The window still opens, or another place opens behind clouds.
      await this.playing.pass(caption === path.at(-1) ? 3 : 1);
      await this.closeNews();
    }
    // An offer may lie above it, and the question about the last treasure below it.
    this.home = this.windows.find((one) => !before.includes(one) && one !== names.TREASURE) ?? this.windows.at(-1)!;
    this.way = [...way].filter((window) => window !== this.home);
    if (this.home === MAIN && path.length) throw new Error(`${path.join(' → ')} leads nowhere`);
  }

  /** Closes announcements above the main screen, does what the hand of a tutorial shows, and touches the map, which shows hidden buttons. */
  protected async clearWay(isClear: () => unknown): Promise<void> {
    for (let tries = 0; tries < 10 && !isClear(); tries++) {
      const part = pointedIn(this.playing.stage)?.part;
      if (part) await this.tap(part);
      await this.goBackTo(MAIN);
      if (!part && !isClear()) await this.finger.touch({ x: this.playing.stage.width / 2, y: 400 });
    }
  }

  /** Places with a map take a moment to load. */
  protected async waitFor(check: () => boolean, longest = LOADING): Promise<boolean> {
    for (let seconds = 0; seconds < longest && !check(); seconds++) await this.playing.pass(1);
    return check();
  }

  /** Looks at the hidden part of a list. First down to its end, then back. Returns whether there is one. */
  protected async scroll(): Promise<boolean> {
    const keyOf = (list: DisplayObject) => `${this.windows.at(-1)}: ${nameOf(list)}`;
    const looks = (list: DisplayObject) => this.scrolls.get(keyOf(list)) ?? 0;
    const [list] = longListsIn(this.front).sort((one, other) => looks(one) - looks(other));
    if (!list || looks(list) >= LOOKS) return false;
    const pages = Math.ceil(Math.max(list.maxScrollV / list.height, list.maxScrollH / list.width));
    await this.finger.scroll(list, Math.floor(looks(list) / pages) % 2 === 1);
    this.scrolls.set(keyOf(list), looks(list) + 1);
    return true;
  }

  /** Watches a fight until it can be skipped. */
  protected async watchFight(): Promise<void> {
    const fight = this.front;
    for (let seconds = 0; this.front === fight; seconds += 5) {
      if (seconds > LONGEST_FIGHT) throw new Error(`${this.windows.at(-1)} does not end`);
      const skip = this.controls().find((part) => /skip/.test(nameOf(part)));
      if (skip) await this.tap(skip);
      else await this.playing.pass(5);
    }
  }

  /** Touches a liked control, drags it, or touches the field or swipes there. Then the fight or game goes on for a moment. */
  protected async playField(feature?: Partial<Feature>): Promise<void> {
    const { stage, pass } = this.playing;
    const best = feature?.likes && this.best(feature)?.part;
    const liked = fits(best, feature?.likes) ? best : undefined;
    this.idling = 0;
    if (liked && Math.random() < 0.5) {
      await this.tap(liked);
      return;
    }
    const place = () => ({
      x: stage.width * (0.1 + 0.8 * Math.random()),
      y: stage.height * (0.3 + 0.5 * Math.random()),
    });
    const from = (liked && middleOf(liked, stage)) ?? place();
    await this.finger.swipe(from, Math.random() < 0.5 ? from : place());
    await pass(1, 5);
  }

  /** Closes the front window as a player would. */
  protected async leave(): Promise<void> {
    const { stage } = this.playing;
    const [before, words, count] = [this.windows.at(-1), wordsOf(this.front), this.windows.length];
    const isGone = () => this.windows.length < count || this.windows.at(-1) !== before;
    const buttons = (name: RegExp) => () => {
      const parts = controlsIn(this.front, stage).filter((one) => name.test(nameOf(one)) && !isInCell(one));
      return parts.slice(0, 3).map((part) => middleOf(part, stage)!);
    };
    const beside = () => [
      { x: 20, y: stage.height - 14 },
      { x: stage.width / 2, y: 10 },
    ];
    const ways =
      before === names.QUESTION ? [buttons(names.ONWARD)] : [buttons(names.BACK), beside, buttons(names.ONWARD)];
    for (let tries = 0; tries < 8; tries++) {
      // A tutorial may keep the window open until its last step is done.
      const pointed = tries ? pointedIn(stage) : undefined;
      if (pointed) return void (await this.tap(pointed.part));
      // The window may stay open until an option has been chosen.
      const choice = tries > 1 ? this.best({})?.part : undefined;
      if (choice) await this.tap(choice);
      if (isGone()) return;
      for (const way of ways) {
        const places = way();
        for (const place of places) {
          await this.finger.touch(place);
          if (isGone()) return;
        }
        // Only a part of the window may have closed, such as a panel at its edge.
        if (JSON.stringify(way()) !== JSON.stringify(places)) return;
      }
      // The screen that saves power has a handle.
      const [handle] = buttons(/\.handle$/)();
      if (handle) await this.finger.swipe(handle, { x: stage.width, y: handle.y });
      await this.playing.pass(3, 5);
      if (isGone()) return;
    }
    // Announcements follow each other in the same window.
    if (wordsOf(this.front) === words) throw new Error(`${before} cannot be closed`);
  }

  /** Closes windows until this one is in front. If it has been closed, too, the player takes the path to it again. */
  protected async goBackTo(window: string, path?: readonly string[]): Promise<void> {
    this.idling = 0;
    for (let tries = 0; tries < 120 && this.windows.at(-1) !== window; tries++) {
      const front = this.windows.at(-1)!;
      if (front === MAIN && path) return this.enter(path);
      else if (names.FIGHTS.test(front)) await this.watchFight();
      else if (names.FIELDS.test(front) && tries % 3) await this.playField();
      else await this.leave();
    }
    if (this.windows.at(-1) !== window) throw new Error(`${this.windows.at(-1)} cannot be closed`);
  }

  /** Lets the time pass until an hour, with all windows open. */
  protected async sleep(hour: number): Promise<void> {
    const now = this.playing.server.now();
    const time = startOfDay(now) + hour * HOUR;
    vi.setSystemTime(Date.now() + (time > now ? time : time + DAY) - now);
    // The device wakes up.
    void correctClock();
    this.waits = 0;
    await this.playing.pass(5);
    this.experience.newDay();
    this.scrolls.clear();
  }
}
