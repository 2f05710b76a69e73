import { vi } from 'vitest';
import type { TaskKind } from '../../content/tasks/kinds';
import { buttonsTo, litLeaves } from '../../sandbox/testing/dots';
import type { Playing } from '../../sandbox/testing/playing';
import { Effect, isChosen, isGolden } from '../../sandbox/testing/robot/Experience';
import type { Feature } from '../../sandbox/testing/robot/Feature';
import * as names from '../../sandbox/testing/robot/names';
import { fits, MAIN } from '../../sandbox/testing/robot/names';
import { Robot } from '../../sandbox/testing/robot/Robot';
import { ways } from '../../sandbox/testing/robot/StoryPlayer';
import {
  controlsIn,
  dragIn,
  hasDot,
  isGrey,
  isInCell,
  lookOf,
  middleOf,
  nameOf,
  partsIn,
  pointedIn,
  wordsOf,
} from '../../sandbox/testing/robot/screen';
import { skills } from '../../sandbox/testing/robot/skills';
import { DAY } from '../../src/core/dates/days';
import { Item } from '../../src/core/ids';
import { GameModules } from '../../src/core/modules/GameModules';
import { registry } from '../../src/core/modules/registry';
import { LayerManager } from '../../src/core/view/LayerManager';
import { Container, type DisplayObject, RadioButton, ToggleButton } from '../../src/engine';
import { type Task, TaskStatus, TaskType } from '../../src/shop/tasks/rules';
import { TipsItem } from '../../src/ui/popups/tips/TipsItem';
import { Diary } from './Diary';

const MINUTE = 60_000;
/** What he touches again and again, and what he leaves alone. */
const HABITS: Partial<Feature> = {
  likes:
    /castBtn|FishRewardPanel\.(put|sell|replace)|LandBlockItem.*(plantBtn|harvestBtn)|LandPlantSelect.*plantBtn|\.skip\w*Box/,
  spares:
    /InvestGame|privilegeBtn|换区|设置|gmInput|充值|btnFashion|InviteView|powerSave|resetBtn|重置|更换|分解|shareBtn|取消|取下|停止|收起|touchGroup1|BoxLayer\w*\.autoBtn/,
};
const SKIPS = /skip/i;
/** Something that goes on by itself has this button, and its time in seconds until he looks again. */
const [STOP, ROUND] = [/^停止/, 20];
/** Worth of a control from which he taps it: in a window that he knows, and in a new one. */
const [USEFUL, CURIOUS] = [4.6, 3.6];
/** Captions of what he can take, and what they add to the worth of a control. */
const [CLAIMS, GIFT] = [/领取|收取|收获|免费|出笼/, 3];
/** Pictures that invite him to touch something: the arrow on what can be upgraded, and the mark above a field that can be watered. */
const INVITES = /arrow_up|garden_tip/;
/** Maximum number of taps per day on something that pays. */
const MOST_REPEATS = 10;
const [TASK, CHEST, AUTO] = [/^MainTaskLayer/, /touchGroup1/, /^BoxLayer\w*\.autoBtn/];
const ASCENT = /goThroughBtn/;
const REFUSED = /不足|请先|没有|未|已满|已经|开启$/;
const BUSY = /稍候|稍等|等一等/;
/** Message about a full row of pets, name of the pet window, names of its cells, and maximum number of merges at a time. */
const [NO_ROOM, PETS, PET, MOST_MERGED] = [/灵宠栏已满/, 'PetMainView', /^PetMainComposeItem/, 12];
/** The mine, its ground, which takes the touches for all stones, and what a stone looks like. */
const [MINE, GROUND, CELL, STONE] = ['MineMainPanel', 'MineMainPanel.touchGr', 'MineMainBaseBlock', 'mine_block_stone'];
/** Number of stones that he tries to break in a visit. */
const MOST_STONES = 20;
/** Number of taps that do not help after which he gives up a task for now, and number of times that he waits for a fight. */
const [PATIENCE, WAITS] = [8, 4];
/** Time in ms until he follows the same red dot again. */
const PAUSE = 4 * MINUTE;
/** Longest time in ms in which he follows a red dot on purpose. */
const ERRAND = 5 * MINUTE;
/** Time in ms until he tries a task again that he could not do, or opens boxes again after the last key. */
const LATER = 2 * MINUTE;
/** Goods that boxes bring and take while he does something else. */
const FLOWING: readonly number[] = [Item.BoxKey, Item.Gold, Item.Experience];

/** Somebody who has never played the game, and knows only what the screen shows. */
export class Newcomer extends Robot {
  readonly diary: Diary;
  private end = 0;
  /** Windows that he has seen on an earlier visit. */
  private readonly known = new Set<string>();
  /** Red dots on the main screen → when he has followed them last. */
  private readonly followed = new Map<string, number>();
  /** Windows to which a red dot has led him. */
  private readonly promising = new Set<string>();
  /** What the game has told him after his last tap. */
  private news = '';
  /** The task that he has tried last, and when he tries it again. */
  private tried = { task: '', until: 0 };
  private boxesFrom = 0;
  /** Number of stones that he has tried to break in this visit. */
  private stones = 0;
  /** The red dot that he follows on purpose. */
  private aim = '';
  /** Number of taps with a reward since he follows `aim`. */
  private gains = 0;
  /** Refusals by the game since he tapped the last red dot. */
  private readonly refusals = new Set<string>();

  /** `every`: interval in days between two days of play. */
  constructor(playing: Playing, every: number, log: (line: string) => void, write: (line: string) => void) {
    super(playing, log);
    this.diary = new Diary(playing, every, write);
  }

  private get hasTime(): boolean {
    const isReached = this.aim && !litLeaves().includes(this.aim);
    return Date.now() < this.end && !isReached;
  }

  /** Plays for some minutes. */
  async visit(minutes: number): Promise<void> {
    this.end = Date.now() + minutes * MINUTE;
    this.boxesFrom = this.tried.until = this.stones = 0;
    while (this.hasTime) await this.attemptTo(() => this.goOn());
    for (const window of this.seen) this.known.add(window);
  }

  /** If something stops him, he enters the game anew. */
  private async attemptTo(play: () => Promise<void>): Promise<void> {
    try {
      await play();
    } catch (error) {
      this.diary.fail((error as Error).message.split('\n')[0]);
      await this.logIn();
    }
  }

  /** Stays offline until the next time that it is `hour` o'clock, or `days` − 1 days longer, and logs in again. */
  async stayAway(hour: number, days: number): Promise<void> {
    vi.setSystemTime(Date.now() + (days - 1) * DAY);
    await this.sleep(hour);
    await this.logIn();
  }

  /** At last, follows the red dots that have never been off, and writes down whether this helps. */
  async explainDots(): Promise<void> {
    for (const dot of this.diary.lastingDots) {
      this.aim = dot;
      this.end = Date.now() + ERRAND;
      this.gains = 0;
      this.refusals.clear();
      this.experience.newDay();
      const isVain = () => !this.gains && litLeaves().includes(dot);
      // News may come in between.
      for (let tries = 0; tries < 2 && isVain(); tries++) await this.attemptTo(() => this.followTo(dot));
      if (isVain()) this.diary.explainDot(dot, [...this.refusals].join(' '));
    }
  }

  /** Taps the buttons that lead to the reason of a red dot, and does what he can there. */
  private async followTo(dot: string): Promise<void> {
    await this.goBackTo(MAIN);
    // A hand may point at something else.
    await this.lookAround();
    const tapped = new Set<string>();
    const next = (): DisplayObject | undefined => {
      const parts = this.controls().filter((part) => !tapped.has(this.keyOf(part)));
      const holds = (one: DisplayObject, other: DisplayObject) => one instanceof Container && one.contains(other);
      const leads = (button: DisplayObject) =>
        parts.find((part) => part === button || holds(part, button) || holds(button, part));
      // The next button may be on another page.
      const page = parts.find((part) => part instanceof RadioButton && hasDot(part));
      return buttonsTo(dot).map(leads).find(Boolean) ?? page;
    };
    // Clouds may still hide the main screen.
    await this.waitFor(() => !!next());
    let below = [MAIN];
    for (let part = next(); part && litLeaves().includes(dot); part = next()) {
      const { windows } = this;
      tapped.add(this.keyOf(part));
      await this.tap(part);
      await this.playing.pass(2);
      // Places with a map open behind clouds.
      await this.waitFor(() => this.controls().length > 0);
      const front = this.windows.at(-1)!;
      if (front !== names.QUESTION && !windows.includes(front)) below = windows;
    }
    if (litLeaves().includes(dot)) await this.lookAround(false, below);
  }

  /** Boxes open by themselves. Meanwhile, the task comes first, and then the red dots. */
  private async goOn(): Promise<void> {
    await this.lookAround();
    await this.goBackTo(MAIN);
    // After a visit elsewhere, the map still opens.
    await this.playing.pass(1);
    const isTried = this.task === this.tried.task && Date.now() < this.tried.until;
    if (!isTried || this.isTaskDone) await this.followTask();
    else if (Date.now() > this.boxesFrom && !this.isOpening) await this.openBoxes();
    else if (!(await this.followDot())) await this.playing.pass(10);
  }

  // ---- the main screen

  private onScreen(name: RegExp): DisplayObject | undefined {
    return controlsIn(this.front, this.playing.stage).find((part) => name.test(nameOf(part)));
  }

  /** The words of the current task, without its progress. */
  private get task(): string {
    const strip = this.onScreen(TASK);
    return strip ? wordsOf(strip).replace(/（.*/s, '') : '';
  }

  /** How far he has counted. */
  private get progress(): Task | undefined {
    return this.playing.me.tasks[TaskType.Main]?.find(({ status }) => status !== TaskStatus.Rewarded);
  }

  private get isTaskDone(): boolean {
    return this.progress?.status === TaskStatus.Done;
  }

  /** Taps the task, and does what it has opened, as long as this helps. */
  private async followTask(): Promise<void> {
    for (let vain = 0; this.hasTime && vain < WAITS; ) {
      const strip = this.onScreen(TASK);
      if (!strip) break;
      this.tried.task = this.task;
      const before = wordsOf(strip);
      await this.tap(strip);
      // A hand may appear.
      if (this.windows.at(-1) === MAIN) await this.playing.pass(1, 10);
      if (/再点一下/.test(wordsOf(this.playing.stage))) await this.hurry();
      await this.lookAround(true);
      await this.goBackTo(MAIN);
      const hasHelped = this.isTaskDone || before !== wordsOf(this.onScreen(TASK) ?? strip);
      if (!hasHelped && !BUSY.test(this.news)) break;
      vain += Number(!hasHelped);
    }
    this.tried = { task: this.task, until: Date.now() + LATER };
  }

  /** Taps the chest, and once more before it opens. */
  private async hurry(): Promise<void> {
    for (let tries = 0; tries < WAITS && !this.isTaskDone; tries++) {
      await this.goBackTo(MAIN);
      if (this.isOpening) await this.tap(this.onScreen(AUTO)!);
      const chest = this.onScreen(CHEST);
      if (!chest) return;
      const place = this.finger.placeOn(chest);
      for (let taps = 0; taps < 2; taps++) await this.finger.play({ from: place, waits: 0.5 });
      await this.playing.pass(6);
      await this.lookAround();
    }
  }

  /** Follows a red dot on the main screen. Returns false if there is none that he has not just followed. */
  private async followDot(): Promise<boolean> {
    const last = (part: DisplayObject) => this.followed.get(this.keyOf(part)) ?? 0;
    const dots = this.controls(HABITS)
      .filter((part) => hasDot(part) && !TASK.test(nameOf(part)) && Date.now() - last(part) > PAUSE)
      .sort((one, other) => last(one) - last(other));
    // A bar says that he rises no further before the breakthrough.
    const next = dots.find((part) => ASCENT.test(nameOf(part))) ?? dots[0];
    if (!next) return false;
    this.followed.set(this.keyOf(next), Date.now());
    this.refusals.clear();
    await this.tap(next);
    await this.lookAround();
    if (NO_ROOM.test([...this.refusals].join())) await this.makeRoom();
    return true;
  }

  /** Merges pets, and then claims the letters again. */
  private async makeRoom(): Promise<void> {
    await this.goBackTo(MAIN);
    await this.enter(['灵宠']);
    for (let merged = 0, { twins } = this; twins && merged < MOST_MERGED; merged++, { twins } = this) {
      const [from, to] = twins.map((pet) => middleOf(pet, this.playing.stage)!);
      await this.finger.drag(from, to);
      // The game may ask whether he is sure, or present the new pet.
      await this.goBackTo(PETS);
    }
    await this.enter(['邮件', '全部领取']);
    await this.lookAround();
  }

  /** Pets in the row with the same colour, which can be merged. */
  private get twins(): DisplayObject[] | undefined {
    const isFree = (part: DisplayObject) =>
      fits(part, PET) && /normal/.test(lookOf(part)) && !/lock/.test(lookOf(part));
    const colourOf = (pet: DisplayObject) => partsIn(pet).find((part) => lookOf(part) === 'panel_white_png')?.tint;
    const pets = controlsIn(this.front, this.playing.stage).filter(isFree);
    return pets.map((pet) => pets.filter((one) => colourOf(one) === colourOf(pet))).find(({ length }) => length > 1);
  }

  private get isOpening(): boolean {
    const auto = this.onScreen(AUTO);
    return !!auto && wordsOf(auto) === '停止';
  }

  /** Starts the automatic opening of boxes, or opens one. */
  private async openBoxes(): Promise<void> {
    const button = this.onScreen(AUTO) ?? this.onScreen(CHEST);
    if (button) await this.tap(button);
    const start = this.onScreen(/startButton/);
    if (start) await this.tap(start);
    if (/不足/.test(this.news)) this.boxesFrom = Date.now() + LATER;
  }

  // ---- windows

  /** A red dot is a reason to try a button again that had no effect without it. */
  protected override keyOf(part: DisplayObject): string {
    return super.keyOf(part) + (hasDot(part) ? ' •' : '');
  }

  /** Buttons that usually only explain something or lead elsewhere are of interest if they have a red dot. */
  protected override isSpared(part: DisplayObject, feature: Partial<Feature>): boolean {
    const isButton = nameOf(part).includes('.');
    return isButton && hasDot(part) ? fits(part, feature.spares) : super.isSpared(part, feature);
  }

  /** Of a cell and its button with a red dot, he means the button. Of boxes to tick, he ticks those that skip something. */
  protected override controls(feature: Partial<Feature> = {}): DisplayObject[] {
    const parts = super.controls(feature);
    const dots = parts.filter(hasDot);
    const holdsOther = (part: DisplayObject) =>
      dots.some((dot) => dot !== part && part instanceof Container && part.contains(dot));
    const isBox = (part: DisplayObject) => part instanceof ToggleButton && /Box$/.test(nameOf(part));
    const isNeedless = (part: DisplayObject) =>
      isBox(part) && ((part as ToggleButton).selected || !SKIPS.test(nameOf(part)));
    return parts.filter((part) => !holdsOther(part) && !isNeedless(part));
  }

  /**
   * If a red dot has led him here, he repeats what pays. Of many similar things, such as the pictures of a book, he looks at some.
   */
  protected override worthOf(part: DisplayObject, likes?: RegExp): number {
    const isGift = (CLAIMS.test(wordsOf(part)) && !isGrey(part)) || INVITES.test(lookOf(part));
    const worth = super.worthOf(part, likes) + (isGift ? GIFT : 0);
    if (worth >= USEFUL) return worth;
    const key = this.keyOf(part);
    const { taps, last, best, refused, today } = this.experience.of(key);
    // When he follows a red dot, he also tries again what has paid earlier.
    const effect = this.aim && !today ? best : last;
    const pays = taps > 0 && effect === Effect.Gain && !refused && today < MOST_REPEATS && !fits(part, names.SWITCHES);
    if (pays && this.promising.has(this.windows.at(-1)!)) return USEFUL;
    return today || this.experience.isNew(key) ? worth : 0;
  }

  /** Watches something that goes on by itself. Returns whether it has brought anything. */
  private async letRun(): Promise<boolean> {
    const isRunning = this.controls().some((part) => STOP.test(wordsOf(part)));
    return isRunning && this.gainBy(() => this.playing.pass(ROUND));
  }

  /** Watches or plays for a moment. Returns whether this has brought anything. */
  private async gainBy(play: () => Promise<void>): Promise<boolean> {
    const { record } = this;
    await play();
    const now = this.record;
    const hasGained = Object.keys(now).some((member) => now[member] !== record[member]);
    this.gains += Number(hasGained);
    return hasGained;
  }

  /**
   * Does everything that looks useful in the open windows, and closes them until one of `below` is in front. `isAimed`: a task has opened
   * them.
   */
  private async lookAround(isAimed = false, below: readonly string[] = [MAIN]): Promise<void> {
    this.quiet = this.idling = 0;
    const vain = new Map<string, number>();
    let reached = this.progress?.progress;
    let loaded = '';
    for (let taps = 0; this.hasTime || taps < 5; taps++) {
      const front = this.windows.at(-1)!;
      const hand = pointedIn(this.playing.stage);
      const drag = dragIn(this.playing.stage);
      if (hand) await this.tap(hand.part);
      else if (drag) await this.finger.drag(drag.from, drag.to);
      else if (front === MAIN || below.includes(front)) return;
      else if (await this.decide(front)) continue;
      else if (skills[front]) await this.gainBy(() => this.playGame(skills[front]));
      else if (names.FIGHTS.test(front)) await this.gainBy(() => this.watchFight());
      else if (names.FIELDS.test(front)) await this.gainBy(() => this.playField(HABITS));
      else if (front === MINE && !(isAimed && this.isTaskDone) && (await this.dig())) continue;
      else {
        if (reached !== this.progress?.progress) vain.clear();
        reached = this.progress?.progress;
        const next = isAimed && !this.isTaskDone && this.nextFor(vain);
        if (!next && isAimed && !this.isTaskDone && loaded !== front) {
          // A place with a map still opens.
          loaded = front;
          await this.playing.pass(3, 4);
        } else if (!next && isAimed) await this.leave();
        else if (!next) await this.use(front);
        else {
          const key = this.keyOf(next);
          const cost = (await this.tap(next)) === Effect.Gain || BUSY.test(this.news) ? 0.5 : 1;
          vain.set(key, (vain.get(key) ?? 0) + cost);
        }
      }
    }
  }

  /** Touches one of the nearest stones in the mine. Returns whether he has broken it. */
  private async dig(): Promise<boolean> {
    const { stage, me } = this.playing;
    const stones = partsIn(this.front).filter((part) => registry.nameOf(part) === CELL && lookOf(part).includes(STONE));
    const ground = partsIn(this.front).find((part) => nameOf(part) === GROUND);
    const places = stones
      .flatMap((stone) => middleOf(stone, stage) ?? [])
      .filter(({ x, y }) => stage.touches.tappedAt(x, y) === ground);
    const near = places.sort((one, other) => other.y - one.y).slice(0, 6);
    const place = near[Math.floor(Math.random() * near.length)];
    if (!place || this.stones++ >= MOST_STONES) return false;
    const before = JSON.stringify(me.mine);
    await this.finger.touch(place);
    await this.playing.pass(1.5);
    return before !== JSON.stringify(me.mine);
  }

  /**
   * What he tries in a window that his task has opened: golden buttons, red dots, and what the task mentions. `vain` counts the taps since the
   * last progress.
   */
  private nextFor(vain: ReadonlyMap<string, number>): DisplayObject | undefined {
    const { task } = this.tried;
    const tries = [...vain.values()].reduce((sum, count) => sum + count, 0);
    if (tries > PATIENCE) return undefined;
    const meant = ways[GameModules.TaskModel.rowOf(this.progress?.id ?? 0)?.activeId as TaskKind] ?? [];
    const worthOf = (part: DisplayObject): number => {
      const mentions = [...wordsOf(part)].filter((sign) => /\p{L}/u.test(sign) && task.includes(sign)).length;
      const looks =
        (isGolden(part) || fits(part, HABITS.likes) || names.CONFIRMS.test(nameOf(part)) ? 4 : 0) +
        (hasDot(part) ? 3 : 0) +
        (this.isNext(part) ? 4 : 0) +
        (meant.some((name) => fits(part, name)) ? 5 : 0);
      // Of equal controls, such as the cells of a list, he taps any.
      return (
        1 +
        Math.random() / 2 +
        looks +
        Math.min(3, mentions) -
        3 * (isChosen(part) ? 2 : (vain.get(this.keyOf(part)) ?? 0))
      );
    };
    const rated = this.controls(HABITS).map((part) => ({ part, worth: worthOf(part) }));
    const [best] = rated.sort((one, other) => other.worth - one.worth);
    return best?.worth > 0 ? best.part : undefined;
  }

  /** Taps the most useful control, or closes the window. */
  private async use(front: string): Promise<void> {
    if (await this.letRun()) return;
    const best = this.best(HABITS);
    const isBored = (this.quiet > 3 || this.idling > 6) && !(best && hasDot(best.part));
    const isUseful = !!best && best.worth >= (this.known.has(front) ? USEFUL : CURIOUS);
    if (isUseful && !isBored) await this.tap(best.part);
    else if (isBored || !this.promising.has(front) || !(await this.scroll())) {
      this.quiet = this.idling = 0;
      await this.leave();
    }
  }

  private newsSince(began: number): string {
    const isNew = (one: DisplayObject) => one instanceof TipsItem && one.age < Date.now() - began;
    return partsIn(LayerManager.UI_Tips).filter(isNew).map(wordsOf).join(' ');
  }

  protected override isRefused(began: number): boolean {
    return REFUSED.test(this.newsSince(began));
  }

  /** Also reads the messages, and remembers what was refused. */
  protected override async tap(part: DisplayObject): Promise<Effect> {
    const [key, began, isLit] = [this.keyOf(part), Date.now(), hasDot(part)];
    const countEqual = () => this.controls(HABITS).filter((one) => this.keyOf(one) === key).length;
    const equal = isInCell(part) ? countEqual() : 0;
    const effect = await super.tap(part);
    if (isLit && effect >= Effect.Window) this.promising.add(this.windows.at(-1)!);
    this.news = this.newsSince(began);
    this.diary.note(this.news);
    if (BUSY.test(this.news)) await this.playing.pass(8);
    if (REFUSED.test(this.news)) {
      this.refusals.add(this.news);
      this.experience.add(key, Effect.Look, { isTold: true });
      return Effect.Look;
    }
    // The button of a row has done its work and is gone.
    const isDone = effect === Effect.Look && equal > 0 && countEqual() < equal;
    if (isDone) this.experience.add(key, Effect.Gain, {});
    if (isDone || effect === Effect.Gain) this.gains++;
    return isDone ? Effect.Gain : effect;
  }

  /** Without what changes meanwhile because of boxes, and what also grows with lost fights. */
  protected override get record(): Record<string, string> {
    const { activities, equip, tasks, glory, ...others } = super.record;
    const { me } = this.playing;
    const { level, exp, tier, tierExp, summonCount } = me.box;
    const items = Object.entries(me.items).filter(([id]) => !FLOWING.includes(Number(id)));
    return { ...others, box: `${[level, exp, tier, tierExp, summonCount]}`, items: `${items}` };
  }

  /** Wears the better one of two pieces, and sells the other. */
  private async decide(front: string): Promise<boolean> {
    let part: DisplayObject | undefined;
    if (front === names.TREASURE) part = [/replaceBtn/, /saleBtn/].map((name) => this.onScreen(name)).find(isMain);
    else if (front === 'EquipMatrixView') {
      const pieces = controlsIn(this.front, this.playing.stage).filter((one) => /^EquipMatrixItem/.test(nameOf(one)));
      part = pieces.find((one) => /\+\d/.test(wordsOf(one))) ?? this.onScreen(/saleAllBtn/);
    }
    if (part) await this.tap(part);
    return !!part;
  }
}

const isMain = (part?: DisplayObject): boolean => !!part && isGolden(part);
