import { registry } from '../../../src/core/modules/registry';
import { LayerManager } from '../../../src/core/view/LayerManager';
import { type Button, type DisplayObject, TextInput } from '../../../src/engine';
import type { Playing } from '../playing';
import { Effect, Experience, isChoice, isChosen, isGolden } from './Experience';
import type { Feature } from './Feature';
import { Finger, type Place } from './Finger';
import * as names from './names';
import { fits, MAIN } from './names';
import { controlsIn, hasDot, isGrey, lookOf, middleOf, nameOf, newsAge, pointedIn, windowsOn, wordsOf } from './screen';

/** Members of the player's record that change by themselves. */
const RESTLESS = new Set(['lastSeen', 'online', 'onlineTime', 'power', 'restoring', 'seen', 'time']);
/** Worth of the control at which the hand of a tutorial points, and of what usually comes next. */
const [HAND, NEXT] = [20, 10];
/** Number of taps that pay until the player holds the button instead, and for how many seconds. */
const [HOLDS, HOLD] = [4, 2];

/** Looks at the screen, touches it like a person, and notices what this changes. It calls no model and no window. */
export abstract class Player {
  /** Names of all windows that were open after a tap. */
  readonly seen = new Set<string>();
  protected readonly experience = new Experience();
  protected readonly finger: Finger;
  /** Number of taps in a row without effect, and of those that have not changed the player's record. */
  protected quiet = 0;
  protected idling = 0;
  protected waits = 0;
  /** What usually comes next: a choice, if the game has asked for one, and after the choice the golden button. */
  protected isNext = (_part: DisplayObject): boolean => false;
  /** Time in seconds after taps on the map of the feature's window. */
  protected walk = 0;
  /** Whether he also tries what only explains something or leads elsewhere. */
  protected isCurious = false;
  /** The window to which the feature's path has led. After joining a guild, for example, it is another one. */
  protected home = MAIN;

  constructor(
    protected readonly playing: Playing,
    protected readonly log: (line: string) => void,
  ) {
    this.finger = new Finger(playing);
  }

  protected get windows(): string[] {
    return windowsOn(this.playing.stage).map((one) => registry.nameOf(one).replace('MainPanelNew', MAIN));
  }

  protected get front(): DisplayObject {
    return windowsOn(this.playing.stage).at(-1) ?? this.playing.stage;
  }

  protected controls(feature: Partial<Feature> = {}): DisplayObject[] {
    const { stage } = this.playing;
    stage.validateNow();
    const pointed = pointedIn(stage)?.part;
    const parts = controlsIn(this.front, stage).filter((part) => {
      if (part === pointed || (part as Partial<Button>).enabled === false) return false;
      // What has been typed stays as it is.
      if (part instanceof TextInput && part.text) return false;
      return fits(part, feature.likes) || !this.isSpared(part, feature);
    });
    // The hand may also point at something behind the buttons, such as water.
    return pointed ? [pointed, ...parts] : parts;
  }

  /** Whether he leaves a control alone. */
  protected isSpared(part: DisplayObject, { spares, tokens }: Partial<Feature>): boolean {
    return (
      fits(part, names.SPARED) ||
      fits(part, spares) ||
      (!this.isCurious && fits(part, names.ASIDES)) ||
      (!tokens && fits(part, names.REAL_MONEY))
    );
  }

  /** The control that a player would touch next, and whether the window contains one that he uses again and again. */
  protected best(feature: Partial<Feature>): { part: DisplayObject; worth: number; hasLiked: boolean } | undefined {
    const pointed = pointedIn(this.playing.stage)?.part;
    const parts = this.controls(feature);
    const hasLiked = parts.some((part) => fits(part, feature.likes));
    const rated = parts.map((part) => ({
      part,
      hasLiked,
      worth: this.worthOf(part, feature.likes) + (part === pointed ? HAND : this.isNext(part) ? NEXT : 0),
    }));
    return rated.sort((one, other) => other.worth - one.worth)[0];
  }

  /** How much he would like to touch a control. */
  protected worthOf(part: DisplayObject, likes?: RegExp): number {
    return this.experience.worthOf(part, this.keyOf(part), likes);
  }

  protected keyOf(part: DisplayObject): string {
    const words = wordsOf(part)
      .replace(/\d[\d.,:]*[万亿]?/g, '#')
      .replace(/\s+/g, ' ')
      .slice(0, 20);
    return `${this.windows.at(-1)}: ${nameOf(part)} "${words}"${isGrey(part) ? ' (grey)' : ''}`;
  }

  protected async tap(part: DisplayObject): Promise<Effect> {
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
  protected async drag(feature: Feature): Promise<boolean> {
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
  protected async attempt(key: string, touch: () => Promise<void>, mayIdle = false): Promise<Effect> {
    const { taps, last } = this.experience.of(key);
    const [before, began] = [this.sight(), Date.now()];
    let gains: string[] = [];
    const effectNow = (): Effect => {
      const now = this.sight();
      gains = Object.keys(now.record).filter((member) => now.record[member] !== before.record[member]);
      if (gains.length) return Effect.Gain;
      if (now.windows !== before.windows) return Effect.Window;
      return this.isTold(began) || now.look !== before.look ? Effect.Look : Effect.None;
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
    this.experience.add(key, effect, { mayIdle, explains, isTold: this.isRefused(began) });
    this.quiet = effect ? 0 : this.quiet + 1;
    this.waits = 0;
    this.idling = effect === Effect.Gain ? 0 : this.idling + 1;
    for (const window of this.windows) this.seen.add(window);
    const shown = [this.windows.slice(1), wordsOf(LayerManager.UI_Tips)].join(' ');
    this.log(`${key} → ${Effect[effect]} ${gains} ${shown}`);
    return effect;
  }

  /** Whether a message has appeared since this time. */
  private isTold(began: number): boolean {
    return newsAge(LayerManager.UI_Tips) < Date.now() - began;
  }

  /** Whether the game has refused a touch since this time. To most players, any message is a refusal. */
  protected isRefused(began: number): boolean {
    return this.isTold(began);
  }

  protected sight() {
    const hand = pointedIn(this.playing.stage) ? 'a hand' : '';
    return { look: lookOf(this.front) + hand, windows: `${this.windows}`, record: this.record };
  }

  /** The members of the player's record on the server. */
  protected get record(): Record<string, string> {
    const text = (value: unknown) => JSON.stringify(value, (member, one) => (RESTLESS.has(member) ? undefined : one));
    const members = Object.entries(this.playing.me).filter(([member]) => !RESTLESS.has(member));
    return Object.fromEntries(members.map(([member, value]) => [member, text(value)]));
  }
}
