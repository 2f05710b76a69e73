import { vi } from 'vitest';
import { DAY, startOfDay } from '../../../src/core/dates/days';
import { Item } from '../../../src/core/ids';
import { registry } from '../../../src/core/modules/registry';
import { UserInfo } from '../../../src/core/session/UserInfo';
import { LayerManager } from '../../../src/core/view/LayerManager';
import { type Button, type DisplayObject, RadioButton, TextInput } from '../../../src/engine';
import { AppInfo } from '../../../src/launcher/app/AppInfo';
import { correctClock } from '../../../src/net/clock/afterSleep';
import { SocketClient } from '../../../src/net/socket/SocketClient';
import type { Playing } from '../playing';
import { Effect, Experience, isChoice, isChosen, isGolden } from './Experience';
import type { Feature } from './Feature';
import { Finger, type Place } from './Finger';
import * as names from './names';
import { fits, MAIN } from './names';
import {
  controlsIn,
  hasDot,
  isGrey,
  longListsIn,
  lookOf,
  middleOf,
  nameOf,
  newsAge,
  pointedIn,
  windowsOn,
  wordsOf,
} from './screen';
import { type Skill, skills } from './skills';

/** Longest time in seconds until a place opens, and of a fight. */
const [LOADING, LONGEST_FIGHT] = [10, 300];
/** Members of the player's record that change by themselves. */
const RESTLESS = new Set(['lastSeen', 'online', 'onlineTime', 'power', 'restoring', 'seen', 'time']);
/** Worth of the control at which the hand of a tutorial points, and of what usually comes next. */
const [HAND, NEXT] = [20, 10];
/** Number of taps in a row without effect after which the player is stuck. */
const STUCK = 8;
/** Worth of the hidden part of a list: less than what is new, more than what is known. Number of looks at it per day. */
const [CURIOSITY, LOOKS] = [2.5, 8];
/** Number of times in a row that the player waits 5 s for something to do before he rests until the evening, and then until the morning. */
const WAITS = 6;
const [MORNING, EVENING] = [10, 21];
const HOUR = DAY / 24;
/** Number of taps in a row that only show something, after which the player leaves a window above the feature's own. */
const PATIENCE = 5;
/** Time in seconds after which the player looks whether something automatic goes on, and how likely he then does something else. */
const [ROUND, ENOUGH] = [20, 0.05];
/** Number of taps that pay until the player holds the button instead, and for how many seconds. */
const [HOLDS, HOLD] = [4, 2];
/** Share of games that the player leaves instead of touching the field once more. */
const QUITS = 0.03;
/** Share of drags, in features with cards, and of touches beside the buttons, in features with a field. */
const [DRAGS, FREE] = [0.3, 0.5];
/** How often the player continues a game that he understands, and for how many seconds. */
const [PLAYS, TURN] = [0.95, 4];

class Missing extends Error {}

/** Plays like a person: it looks at the screen and touches it. It calls no model and no window. */
export class Robot {
  /** Names of all windows that were open after a tap. */
  readonly seen = new Set<string>();
  /** Members of the player's record that are logged each evening. */
  shown: readonly string[] = [];
  private readonly faults = new Set<string>();
  private readonly experience = new Experience();
  private readonly finger: Finger;
  /** Number of taps in a row without effect, and of those that have not changed the player's record. */
  private quiet = 0;
  private idling = 0;
  private waits = 0;
  /** What usually comes next: a choice, if the game has asked for one, and after the choice the golden button. */
  private isNext = (_part: DisplayObject): boolean => false;
  /** Window and list → number of times that the player has scrolled it today. */
  private readonly scrolls = new Map<string, number>();

  /** The window in which something goes on by itself. */
  private watched: string | undefined;
  /** Time in seconds after taps on the map of the feature's window. */
  private walk = 0;
  /** The window to which the feature's path has led. After joining a guild, for example, it is another one. */
  private home = MAIN;

  constructor(
    private readonly playing: Playing,
    private readonly log: (line: string) => void,
  ) {
    this.finger = new Finger(playing);
  }

  private get windows(): string[] {
    return windowsOn(this.playing.stage).map((one) => registry.nameOf(one).replace('MainPanelNew', MAIN));
  }

  private get front(): DisplayObject {
    return windowsOn(this.playing.stage).at(-1) ?? this.playing.stage;
  }

  /**
   * Plays a feature for some days, with its windows open at midnight. `levels` is the number of levels gained each night. Then opens the feature
   * again and tries what did not work. Returns everything that would annoy a player.
   */
  async play(feature: Feature, days: number, taps: number, levels = 0): Promise<string[]> {
    const { level, path, supplies = [], daily = [], events = [], tokens, advert, idle, hasDayOffer = false } = feature;
    const { playing } = this;
    UserInfo.exGameAds = advert;
    AppInfo.showZFBFirstRecharge = hasDayOffer;
    if (playing.me.level < level) await playing.gm(`level ${level}`);
    if (events.length) await playing.gm('event all off');
    for (const id of events) await playing.gm(`event ${id} on ${days}`);
    for (const line of supplies) await playing.gm(line);
    await playing.pass(1);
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
        await this.playDay(feature, taps);
        for (const member of this.shown) this.log(`${member}: ${this.record[member]}`);
        for (const id of events) this.log(`${id}: ${JSON.stringify(playing.me.activities[id])}`);
      }
      this.walk = 0;
      await this.tryAgain(feature);
    } catch (error) {
      if (!(feature.ends && error instanceof Missing)) throw error;
    }
    if (events.length) await this.seeEnd(feature, taps);
    if (events.length && days > 2) await this.playNextRun(feature, taps);
    await this.goBackTo(MAIN);
    for (const key of this.experience.dead) if (!idle?.test(key)) this.faults.add(`${key} never does anything`);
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

  private async enter(path: readonly string[]): Promise<void> {
    let before: readonly string[] = [];
    for (const caption of path) {
      const leads = (part: DisplayObject) =>
        wordsOf(part).startsWith(caption) ||
        nameOf(part).endsWith(`.${caption}`) ||
        lookOf(part).split('|').includes(caption);
      const find = () => controlsIn(this.front, this.playing.stage).find(leads);
      if (caption === path[0]) await this.clearWay(find);
      // The button may be on another page.
      await this.waitFor(() => !!find(), 2);
      const pages = controlsIn(this.front, this.playing.stage).filter((part) => part instanceof RadioButton);
      for (let page = pages.pop(); page && !find(); page = pages.pop()) await this.tap(page);
      for (let looks = 0; looks < 2 * LOOKS && !find() && (await this.scroll()); looks++);
      if (!(await this.waitFor(() => !!find())))
        throw new Missing(`There is no "${caption}" in ${this.windows.at(-1)}`);
      const { front } = this;
      const part = find()!;
      before = this.windows;
      await this.tap(part);
      if (nameOf(part) === names.TAB) continue;
      await this.waitFor(() => this.front !== front);
      // The window still opens, or another place opens behind clouds.
      await this.playing.pass(caption === path.at(-1) ? 3 : 1);
      while (names.WELCOMES.test(this.windows.at(-1)!)) await this.leave();
    }
    // An offer may lie above it, and the question about the last treasure below it.
    this.home = this.windows.find((one) => !before.includes(one) && one !== names.TREASURE) ?? this.windows.at(-1)!;
    if (this.home === MAIN && path.length) throw new Error(`${path.join(' → ')} leads nowhere`);
  }

  /** Closes announcements above the main screen, does what the hand of a tutorial shows, and touches the map, which shows hidden buttons. */
  private async clearWay(isClear: () => unknown): Promise<void> {
    for (let tries = 0; tries < 10 && !isClear(); tries++) {
      const part = pointedIn(this.playing.stage)?.part;
      if (part) await this.tap(part);
      await this.goBackTo(MAIN);
      if (!part && !isClear()) await this.finger.touch({ x: this.playing.stage.width / 2, y: 400 });
    }
  }

  /** Places with a map take a moment to load. */
  private async waitFor(check: () => boolean, longest = LOADING): Promise<boolean> {
    for (let seconds = 0; seconds < longest && !check(); seconds++) await this.playing.pass(1);
    return check();
  }

  private controls({ spares, likes, tokens }: Partial<Feature> = {}): DisplayObject[] {
    const { stage } = this.playing;
    stage.validateNow();
    const pointed = pointedIn(stage)?.part;
    const parts = controlsIn(this.front, stage).filter((part) => {
      if (part === pointed || (part as Partial<Button>).enabled === false) return false;
      // What has been typed stays as it is.
      if (part instanceof TextInput && part.text) return false;
      const isSpared = fits(part, names.SPARED) || fits(part, spares) || (!tokens && fits(part, names.REAL_MONEY));
      return fits(part, likes) || !isSpared;
    });
    // The hand may also point at something behind the buttons, such as water.
    return pointed ? [pointed, ...parts] : parts;
  }

  /** The control that a player would touch next, and whether the window contains one that he uses again and again. */
  private best(feature: Partial<Feature>): { part: DisplayObject; worth: number; hasLiked: boolean } | undefined {
    const pointed = pointedIn(this.playing.stage)?.part;
    const parts = this.controls(feature);
    const hasLiked = parts.some((part) => fits(part, feature.likes));
    const rated = parts.map((part) => ({
      part,
      hasLiked,
      worth:
        this.experience.worthOf(part, this.keyOf(part), feature.likes) +
        (part === pointed ? HAND : this.isNext(part) ? NEXT : 0),
    }));
    return rated.sort((one, other) => other.worth - one.worth)[0];
  }

  private keyOf(part: DisplayObject): string {
    const words = wordsOf(part)
      .replace(/\d[\d.,:]*[万亿]?/g, '#')
      .replace(/\s+/g, ' ')
      .slice(0, 20);
    return `${this.windows.at(-1)}: ${nameOf(part)} "${words}"${isGrey(part) ? ' (grey)' : ''}`;
  }

  /** Does what a player would do next. */
  private async step(feature: Feature): Promise<void> {
    const front = this.windows.at(-1)!;
    if (front === this.watched) return this.watch();
    const skill: Skill | undefined = skills[front];
    const isField = !!skill || !!feature.field?.test(front);
    if (skill && !pointedIn(this.playing.stage) && Math.random() < PLAYS) return this.playGame(skill);
    if (!skill && (names.FIELDS.test(front) || (isField && Math.random() < FREE))) return this.playField(feature);
    if (front === MAIN && front !== this.home) return this.enter(feature.path);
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

  /** Looks at the hidden part of a list. First down to its end, then back. Returns whether there is one. */
  private async scroll(): Promise<boolean> {
    const keyOf = (list: DisplayObject) => `${this.windows.at(-1)}: ${nameOf(list)}`;
    const looks = (list: DisplayObject) => this.scrolls.get(keyOf(list)) ?? 0;
    const [list] = longListsIn(this.front).sort((one, other) => looks(one) - looks(other));
    if (!list || looks(list) >= LOOKS) return false;
    const pages = Math.ceil(Math.max(list.maxScrollV / list.height, list.maxScrollH / list.width));
    await this.finger.scroll(list, Math.floor(looks(list) / pages) % 2 === 1);
    this.scrolls.set(keyOf(list), looks(list) + 1);
    return true;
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

  /** Watches a fight until it can be skipped. */
  private async watchFight(): Promise<void> {
    const fight = this.front;
    for (let seconds = 0; this.front === fight; seconds += 5) {
      if (seconds > LONGEST_FIGHT) throw new Error(`${this.windows.at(-1)} does not end`);
      const skip = this.controls().find((part) => /skip/.test(nameOf(part)));
      if (skip) await this.tap(skip);
      else await this.playing.pass(5);
    }
  }

  /** Plays a game that the player understands, for a moment or until something opens. */
  private async playGame(skill: Skill): Promise<void> {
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

  /** Touches a liked control, drags it, or touches the field or swipes there. Then the fight or game goes on for a moment. */
  private async playField(feature?: Feature): Promise<void> {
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

  private async tap(part: DisplayObject): Promise<Effect> {
    const key = this.keyOf(part);
    const hand = pointedIn(this.playing.stage);
    const { last, today } = this.experience.of(key);
    const isHeld = last === Effect.Gain && today % HOLDS === HOLDS - 1;
    if (part === hand?.part) this.log('The hand shows:');
    // A number can be at its limit, and a reward out of reach.
    const mayIdle = isChosen(part) || (names.LIMITED.test(nameOf(part)) && !hasDot(part));
    let at: Place = hand ?? { x: 0, y: 0 };
    const touch = (): Promise<void> => {
      // Before the second touch, the part may have moved or disappeared.
      if (part !== hand?.part && middleOf(part, this.playing.stage)) at = this.finger.placeOn(part);
      return this.finger.use(part, at, isHeld ? HOLD : undefined);
    };
    const effect = await this.attempt(key, touch, mayIdle);
    const isAsked = effect === Effect.Look && names.ASKS.test(wordsOf(LayerManager.UI_Tips));
    this.isNext = isChoice(part) && effect === Effect.Look ? isGolden : isAsked ? isChoice : () => false;
    return effect;
  }

  /** Drags a card to a place. Returns whether there are any. */
  private async drag(feature: Feature): Promise<boolean> {
    const any = (name: RegExp): DisplayObject | undefined => {
      const parts = this.controls(feature).filter((part) => fits(part, name));
      return parts[Math.floor(Math.random() * parts.length)];
    };
    const [from, to] = feature.drags!.map(any);
    if (!from || !to || from === to) return false;
    const start = middleOf(from, this.playing.stage)!;
    const end = to.localToGlobal(to.width * Math.random(), to.height * Math.random());
    const { quiet } = this;
    const key = `${this.windows.at(-1)}: ${nameOf(from)} on ${nameOf(to)}`;
    const effect = await this.attempt(key, () => this.finger.drag(start, end));
    // Many places take only some cards.
    if (!effect) this.quiet = quiet;
    return true;
  }

  /** Compares what the player sees before and after a touch. `mayIdle`: the touch may do nothing, such as on a chosen tab. */
  private async attempt(key: string, touch: () => Promise<void>, mayIdle = false): Promise<Effect> {
    const { taps, last } = this.experience.of(key);
    const [before, began] = [this.sight(), Date.now()];
    let gains: string[] = [];
    const isTold = () => newsAge(LayerManager.UI_Tips) < Date.now() - began;
    const effectNow = (): Effect => {
      const now = this.sight();
      gains = Object.keys(now.record).filter((member) => now.record[member] !== before.record[member]);
      if (gains.length) return Effect.Gain;
      if (now.windows !== before.windows) return Effect.Window;
      return isTold() || now.look !== before.look ? Effect.Look : Effect.None;
    };
    await touch();
    let effect = effectNow();
    if (this.walk && effect < Effect.Gain && this.windows.at(-1) === this.home && !names.FIGURE.test(key)) {
      await this.playing.pass(this.walk, 5);
      effect = Math.max(effect, effectNow());
    }
    if (!effect && !mayIdle) {
      // An animation may come before the effect, or may have blocked the touch.
      await this.playing.pass(4, 4);
      effect = effectNow();
      if (!effect && taps && last === Effect.Gain) {
        await touch();
        effect = effectNow();
      }
    }
    const explains = effect === Effect.Window && names.EXPLAINS.test(this.windows.at(-1)!);
    this.experience.add(key, effect, { mayIdle, explains, isTold: isTold() });
    this.quiet = effect ? 0 : this.quiet + 1;
    this.waits = 0;
    this.idling = effect === Effect.Gain ? 0 : this.idling + 1;
    for (const window of this.windows) this.seen.add(window);
    const shown = [this.windows.slice(1), wordsOf(LayerManager.UI_Tips)].join(' ');
    this.log(`${key} → ${Effect[effect]} ${gains} ${shown}`);
    return effect;
  }

  private sight() {
    const hand = pointedIn(this.playing.stage) ? 'a hand' : '';
    return { look: lookOf(this.front) + hand, windows: `${this.windows}`, record: this.record };
  }

  /** The members of the player's record on the server. */
  private get record(): Record<string, string> {
    const text = (value: unknown) => JSON.stringify(value, (member, one) => (RESTLESS.has(member) ? undefined : one));
    const members = Object.entries(this.playing.me).filter(([member]) => !RESTLESS.has(member));
    return Object.fromEntries(members.map(([member, value]) => [member, text(value)]));
  }

  /** Closes the front window as a player would. */
  private async leave(): Promise<void> {
    const { stage } = this.playing;
    const [before, words, count] = [this.windows.at(-1), wordsOf(this.front), this.windows.length];
    const isGone = () => this.windows.length < count || this.windows.at(-1) !== before;
    const buttons = (name: RegExp) => () => {
      const parts = controlsIn(this.front, stage).filter((one) => name.test(nameOf(one)));
      return parts.slice(0, 3).map((part) => middleOf(part, stage)!);
    };
    const beside = () => [
      { x: 20, y: stage.height - 14 },
      { x: stage.width / 2, y: 10 },
    ];
    const ways =
      before === names.QUESTION ? [buttons(names.ONWARD)] : [buttons(names.BACK), beside, buttons(names.ONWARD)];
    for (let tries = 0; tries < 8; tries++) {
      // Some tutorials end only with their last step.
      const pointed = tries ? pointedIn(stage) : undefined;
      if (pointed) return void (await this.tap(pointed.part));
      // Some windows only close when the player has chosen something.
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
  private async goBackTo(window: string, path?: readonly string[]): Promise<void> {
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

  /** The connection was lost, so the main screen opens again. */
  private async logIn(): Promise<void> {
    // biome-ignore lint/complexity/useLiteralKeys: private
    SocketClient.ins()['giveUpLine']();
    await this.playing.pass(8);
    this.idling = 0;
  }

  /** Lets the time pass until an hour, with all windows open. */
  private async sleep(hour: number): Promise<void> {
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
