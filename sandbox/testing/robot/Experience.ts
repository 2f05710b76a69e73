import { type Button, type DisplayObject, ItemRenderer, TextInput } from '../../../src/engine';
import { CONFIRMS, fits, SWITCHES, TAB } from './names';
import { hasDot, nameOf, wordsOf } from './screen';

/** What a player notices after a tap, from least to most. */
export enum Effect {
  None,
  /** A text, picture or message has changed. */
  Look,
  Window,
  /** The player's record has changed. */
  Gain,
}

interface Habit {
  taps: number;
  /** Number of taps on this day, and of those since the last one with an effect. */
  today: number;
  idle: number;
  /** Number of taps since the last one that paid, to which the game has only answered with a message, such as a refusal. */
  refused: number;
  best: Effect;
  last: Effect;
}

const FIRST: Habit = { taps: 0, today: 0, idle: 0, refused: 0, best: Effect.None, last: Effect.Gain };
/**
 * Number of taps without effect after which a control counts as dead: one on each of two days. The robot tries it twice more, but only if it
 * is in sight when the feature opens.
 */
const DEAD = 2;
/** Number of cards, tabs or cells of a kind that satisfies the player's curiosity on a day. */
const FEW = 5;

/** What a player chooses or enters before he confirms it: the cells of a list, text fields, and buttons that choose for him. */
export const isChoice = (part: DisplayObject): boolean =>
  part instanceof TextInput ||
  (part instanceof ItemRenderer && nameOf(part) !== TAB) ||
  wordsOf(part).startsWith('一键放入');
/** A chosen tab or cell may do nothing more. */
export const isChosen = (part: DisplayObject): boolean => part instanceof ItemRenderer && part.selected;
/** Whether a button has the golden look of the most important one in its window. */
export const isGolden = (part: DisplayObject): boolean => (part as Partial<Button>).skinName === 'PrimaryButtonSkin';

/** What the player has learned about the controls of a feature. The key of a control contains its window, name and caption. */
export class Experience {
  /** Controls whose last tap had no effect. */
  readonly silent = new Set<string>();
  private readonly habits = new Map<string, Habit>();

  of(key: string): Readonly<Habit> {
    return this.habits.get(key) ?? FIRST;
  }

  /**
   * `mayIdle`: the control may do nothing. `explains`: it leads to an explanation, which the player needs only once. `isTold`: a message has
   * appeared.
   */
  add(key: string, effect: Effect, { mayIdle = false, explains = false, isTold = false }): void {
    const { taps, today, idle, refused, best } = this.of(key);
    this.habits.set(key, {
      taps: taps + 1,
      today: today + (explains ? 2 : 1),
      idle: effect ? 0 : idle + 1,
      refused: effect === Effect.Gain ? 0 : refused + Number(isTold),
      best: Math.max(best, effect, mayIdle ? Effect.Look : Effect.None),
      last: effect,
    });
    if (effect || mayIdle) this.silent.delete(key);
    else this.silent.add(key);
  }

  /**
   * How much a player would like to touch a control. He prefers red dots, golden buttons, what is new, and what has paid. What only shows
   * something is tapped twice a day at most, and what explains something once. Of equal controls, such as the cells of a list, he taps any. He
   * gives up what is refused again and again.
   */
  worthOf(part: DisplayObject, key: string, likes?: RegExp): number {
    const { idle, today, refused, last } = this.of(key);
    const isLiked = fits(part, likes);
    const isMain = isLiked || CONFIRMS.test(nameOf(part)) || isGolden(part);
    const pays = last === Effect.Gain && !SWITCHES.test(nameOf(part));
    const used = isLiked ? this.tapsOfKind(key) : today;
    const cost = pays || isLiked ? used / 4 + refused : (hasDot(part) ? 1 : 3) * today;
    // Empty text fields come before the buttons that confirm them.
    const bonus =
      (hasDot(part) ? 3 : 0) + (part instanceof TextInput ? 4 : isMain ? 3 : 0) + (isLiked ? 6 : 0) + Math.random() / 5;
    return 4 + bonus - cost - 4 * (isChosen(part) ? 1 : idle);
  }

  /** Whether the player has never tapped a control, and today only few of its kind. */
  isNew(key: string): boolean {
    return !this.of(key).taps && this.tapsOfKind(key) < FEW;
  }

  /** Whether the player has tapped a control today, or several of its kind. */
  knowsToday(key: string): boolean {
    return this.of(key).today > 0 || this.tapsOfKind(key) > FEW;
  }

  /** Number of taps today on controls with the same name, such as the cards of a list. */
  private tapsOfKind(key: string): number {
    const kind = key.slice(0, key.indexOf('"'));
    return [...this.habits].reduce((sum, [one, { today }]) => sum + (one.startsWith(kind) ? today : 0), 0);
  }

  /** Controls that look usable, but no tap has ever had an effect. */
  get dead(): string[] {
    return [...this.habits].flatMap(([key, { taps, best }]) => (taps >= DEAD && !best ? key : []));
  }

  newDay(): void {
    for (const habit of this.habits.values()) habit.today = habit.idle = habit.refused = 0;
  }

  clear(): void {
    this.habits.clear();
    this.silent.clear();
  }
}
