import { DAY, startOfDay } from '../../../src/core/dates/days';
import { Item } from '../../../src/core/ids';
import { UserInfo } from '../../../src/core/session/UserInfo';
import type { DisplayObject } from '../../../src/engine';
import { AppInfo } from '../../../src/launcher/app/AppInfo';
import { isLevelUpShown } from '../../../src/main/panel/moments/levelUp';
import { SocketClient } from '../../../src/net/socket/SocketClient';
import { chanceFrom } from '../../chance';
import { Effect, isGolden } from './Experience';
import type { Feature } from './Feature';
import * as names from './names';
import { fits, MAIN } from './names';
import { nameOf, pointedIn, wordsOf } from './screen';
import { type Skill, skills } from './skills';
import { Missing, Traveller } from './Traveller';

/** Number of taps in a row without effect after which the player is stuck. */
const STUCK = 8;
/** Worth of the hidden part of a list: less than what is new, more than what is known. */
const CURIOSITY = 2.5;
/** Number of times in a row that the player waits 5 s for something to do before he rests until the evening, and then until the morning. */
const WAITS = 6;
const [MORNING, EVENING] = [10, 21];
const HOUR = DAY / 24;
/** Number of taps in a row that only show something, after which the player leaves a window above the feature's own. */
const PATIENCE = 5;
/** Time in seconds after which the player looks whether something automatic goes on, and how likely he then does something else. */
const [ROUND, ENOUGH] = [20, 0.05];
/** Start of the chances of each feature, so that its taps do not depend on the features before. */
const SEED = 3;
/** How many times more taps the player has on the day on which he tries everything. */
const CURIOUS = 3;
/** How often he then makes the same choice, or taps the button that asks for it. */
const RETRIES = 4;
/** Share of games that the player leaves instead of touching the field once more. */
const QUITS = 0.03;
/** Share of drags, in features with cards, and of touches beside the buttons, in features with a field. */
const [DRAGS, FREE] = [0.3, 0.5];
/** How often the player continues a game that he understands, and for how many seconds. */
const [PLAYS, TURN] = [0.95, 4];

/** Plays the features of the game, day after day. */
export class Robot extends Traveller {
  /** Members of the player's record that are logged each evening. */
  shown: readonly string[] = [];
  private readonly faults = new Set<string>();
  /** The window in which something goes on by itself. */
  private watched: string | undefined;

  /**
   * Plays a feature for some days, with its windows open at midnight. `levels` is the number of levels gained each night. Then opens the feature
   * again and tries what did not work. Returns everything that would annoy a player.
   */
  async play(feature: Feature, days: number, taps: number, levels = 0): Promise<string[]> {
    Math.random = chanceFrom(SEED);
    const { level, path, supplies = [], daily = [], events = [], tokens, advert, hasDayOffer = false } = feature;
    const { idle, spares } = feature;
    const { playing } = this;
    UserInfo.exGameAds = advert;
    AppInfo.showZFBFirstRecharge = hasDayOffer;
    if (playing.me.level < level) await playing.gm(`level ${level}`);
    if (events.length) await playing.gm('event all off');
    for (const id of events) await playing.gm(`event ${id} on ${days}`);
    for (const line of supplies) await playing.gm(line);
    // The news of a new level follow its light.
    do await playing.pass(2);
    while (isLevelUpShown());
    this.log(`— ${path.join(' → ')}`);
    this.faults.clear();
    this.experience.clear();
    this.scrolls.clear();
    await this.goBackTo(MAIN);
    await this.enter(path);
    this.walk = feature.walk ?? 0;
    this.watched = undefined;
    try {
      for (let day = 1; day <= days; day++) {
        this.log(`· day ${day}`);
        if (day > 1) await this.sleep(MORNING);
        if (day > 1 && levels) await playing.gm(`level ${playing.me.level + levels}`);
        if (tokens) await playing.gm(`give ${Item.Token} ${tokens}`);
        for (const line of daily) await playing.gm(line);
        if (feature.logsIn) await this.logIn();
        // On the last day of a long stay, he leaves his habits and looks at everything else.
        this.isCurious = days > 2 && day === days;
        if (this.isCurious) await this.explore(feature, CURIOUS * taps);
        else await this.playDay(feature, taps);
        for (const member of this.shown) this.log(`${member}: ${this.record[member]}`);
        for (const id of events) this.log(`${id}: ${JSON.stringify(playing.me.activities[id])}`);
      }
      this.walk = 0;
      this.isCurious = false;
      await this.tryAgain(feature);
    } catch (error) {
      if (!(feature.ends && error instanceof Missing)) throw error;
    }
    if (events.length) await this.seeEnd(feature, taps);
    if (events.length && days > 2) await this.playNextRun(feature, taps);
    await this.goBackTo(MAIN);
    // On the last day, he has also tried what he spares.
    const mayIdle = (key: string) => idle?.test(key) || spares?.test(key);
    for (const key of this.experience.dead) if (!mayIdle(key)) this.faults.add(`${key} never does anything`);
    return [...this.faults];
  }

  private async playDay(feature: Feature, taps: number): Promise<void> {
    this.quiet = this.waits = 0;
    const now = this.playing.server.now();
    // The feature before may have taken until the evening.
    let isEvening = now >= startOfDay(now) + EVENING * HOUR;
    for (let tap = 0; tap < taps && this.quiet < STUCK; tap++) {
      if (this.waits === WAITS) {
        if (isEvening) break;
        isEvening = true;
        await this.sleep(EVENING);
        this.log('· evening');
      }
      await this.step(feature);
    }
    if (this.quiet >= STUCK) this.faults.add(`${feature.path.join(' → ')}: nothing happens any more`);
  }

  /**
   * Tries each control once, first in the front window and last what leaves it, and the cells of a list until he knows them. In the feature's
   * own windows, he also tries what he usually spares.
   */
  private async explore(feature: Feature, taps: number): Promise<void> {
    for (let tap = 0; tap < taps; tap++) {
      const front = this.windows.at(-1)!;
      const next = (names.QUESTIONS.test(front) && this.mainIn(feature)) || this.unknownIn(feature);
      if (this.way.includes(front)) await this.enter(feature.path);
      else if (feature.drags && Math.random() < DRAGS && (await this.drag(feature))) continue;
      else if (next) await this.tap(next);
      else if (names.FIGHTS.test(front)) await this.watchFight();
      else if (front !== this.home) await this.leave();
      else if (!(await this.scroll())) return;
    }
  }

  /** A control that he does not know yet, or that belongs to his last tap, such as the button after a choice. */
  private unknownIn(feature: Feature): DisplayObject | undefined {
    const parts = this.controls(feature.path.length ? { tokens: feature.tokens } : feature);
    const unknown = parts.filter((part) => !this.experience.knowsToday(this.keyOf(part)));
    const next =
      parts.find((part) => this.isNext(part) && this.experience.of(this.keyOf(part)).today < RETRIES) ??
      unknown.find((part) => !names.BACK.test(nameOf(part))) ??
      unknown[0];
    // Any row of a list will do.
    const alike = next ? parts.filter((part) => this.keyOf(part) === this.keyOf(next)) : [];
    return alike[Math.floor(Math.random() * alike.length)];
  }

  /** Lives through the end of an event with its window open. Then spends what is left, and reads the letters. */
  private async seeEnd(feature: Feature, taps: number): Promise<void> {
    await this.sleep(MORNING);
    const ways = [['邮件']];
    if (feature.lastDay) ways.unshift([feature.path[0], feature.lastDay]);
    for (const path of ways) {
      await this.goBackTo(MAIN);
      await this.enter(path);
      await this.playDay({ ...feature, path }, taps / 4);
    }
  }

  /** Plays the first day of the next run of an event. */
  private async playNextRun(feature: Feature, taps: number): Promise<void> {
    this.log('· the next run');
    for (const id of feature.events!) await this.playing.gm(`event ${id} on`);
    for (const line of feature.daily ?? []) await this.playing.gm(line);
    await this.playing.pass(3);
    await this.goBackTo(MAIN);
    await this.enter(feature.path);
    await this.playDay(feature, taps / 2);
  }

  /**
   * Taps what had no effect once more, after a rest. What still has none is tapped after the feature has been opened again. An effect now means
   * that the open window was out of date.
   */
  private async tryAgain(feature: Feature): Promise<void> {
    const { path, idle } = feature;
    const { silent } = this.experience;
    for (const isNew of [false, true]) {
      if (!silent.size) return;
      await this.goBackTo(isNew ? MAIN : this.home, path);
      if (isNew) await this.enter(path);
      else await this.playing.pass(10, 4);
      for (const key of [...silent]) {
        const part = this.controls(feature).find((one) => this.keyOf(one) === key);
        if (!part || idle?.test(key)) continue;
        const effect = await this.tap(part);
        if (effect > Effect.Look && isNew) this.faults.add(`${key} works only after its window has been opened again`);
        // The animation of a result may block the next control.
        if (effect === Effect.Gain) await this.playing.pass(10, 4);
        await this.goBackTo(this.home, path);
      }
    }
  }

  /** Does what a player would do next. */
  private async step(feature: Feature): Promise<void> {
    const front = this.windows.at(-1)!;
    if (front === this.watched) return this.watch();
    const skill: Skill | undefined = skills[front];
    const isField = !!skill || !!feature.field?.test(front);
    if (skill && !pointedIn(this.playing.stage) && Math.random() < PLAYS) return this.playGame(skill);
    if (!skill && (names.FIELDS.test(front) || (isField && Math.random() < FREE))) return this.playField(feature);
    if (this.way.includes(front)) return this.enter(feature.path);
    if (feature.drags && Math.random() < DRAGS && (await this.drag(feature))) return;
    const best = this.best(feature);
    const isAway = front !== this.home;
    if (!isAway) this.idling = 0;
    const patience = PATIENCE * (best?.hasLiked ? 3 : 1);
    // A question needs an answer.
    const isBored = isAway && !isField && front !== names.QUESTION && this.idling > patience;
    // The player confirms what he has chosen or entered before he leaves.
    const confirm = isBored && this.idling === patience + 1 && best?.hasLiked && this.mainIn(feature);
    if (!isField && (best?.worth ?? 0) < CURIOSITY && (await this.scroll())) return;
    if (confirm) {
      // The next window may ask for details.
      if ((await this.tap(confirm)) === Effect.Window) this.idling = 0;
    } else if (best && best.worth > 0 && !isBored) {
      const isWatched = fits(best.part, feature.watches);
      await this.tap(best.part);
      if (isWatched) this.watched = this.windows.at(-1);
    } else if (names.FIGHTS.test(front)) await this.watchFight();
    else if (isField && !(isAway && Math.random() < QUITS)) await this.playField(feature);
    else if (isAway) await this.leave();
    else {
      // An open menu may cover everything.
      if (!best) await this.finger.touch({ x: 20, y: this.playing.stage.height - 14 });
      this.waits++;
      await this.playing.pass(5, 4);
    }
  }

  /** The golden button of a window. */
  private mainIn(feature: Feature): DisplayObject | undefined {
    return this.controls(feature).find(isGolden);
  }

  /** Watches something automatic for a moment. Plays on when nothing changes any more, or when he has seen enough. */
  private async watch(): Promise<void> {
    const { record } = this;
    await this.playing.pass(ROUND, 2);
    const now = this.record;
    const hasEnded = Object.keys(now).every((member) => now[member] === record[member]);
    if (hasEnded || Math.random() < ENOUGH) this.watched = undefined;
  }

  /** Plays a game that the player understands, for a moment or until something opens. */
  protected async playGame(skill: Skill): Promise<void> {
    const { front, windows } = this;
    const end = Date.now() + 1000 * TURN;
    while (Date.now() < end && this.front === front) {
      const next = skill(front);
      if (!next) return this.playField();
      await this.finger.play(next);
    }
    this.waits = this.quiet = 0;
    if (this.front === front) return;
    for (const window of this.windows) this.seen.add(window);
    this.log(`${windows.at(-1)}: a game → ${this.windows.slice(1)} ${wordsOf(this.front).slice(0, 60)}`);
  }

  /** The connection was lost, so the main screen opens again. */
  protected async logIn(): Promise<void> {
    // biome-ignore lint/complexity/useLiteralKeys: private
    SocketClient.ins()['giveUpLine']();
    await this.playing.pass(8);
    this.idling = 0;
  }
}
