import type { OthersView } from '../../role/others/systems';
import type { ShareKind } from '../../social/chat/kinds';
import type { Attributes } from '../../ui/values/attributes';
import type { RedNode } from '../red/treeTexts';
import type { ClassName } from './registry';

/** The player's record, as the server tells it when he enters. Each feature declares its part. */
// biome-ignore lint/suspicious/noEmptyInterface: features add to it
export interface PlayerRecord {}

/** Red dots that `core/red/treeTexts.ts` does not name. Each feature declares its own: `Regatta: 'new'`. */
// biome-ignore lint/suspicious/noEmptyInterface: features add to it
export interface RedDots {}

/** A window, and the page of it when that matters. */
export type WindowPlace = readonly [window: ClassName, ...page: ClassName[]];

/** A button that leads into a feature: the rule that shows it and answers a tap, and what its red dot stands for. */
export interface EntryPlace {
  rule: ClassName;
  dot?: RedNode;
}

/** A button that the feature adds, with its picture and caption. */
export interface AddedIcon extends EntryPlace {
  picture: string;
  label(): string;
}

/** The buttons of the main screen. */
export type ScreenButton =
  keyof MainOffersSkin | keyof MainServicesSkin | Exclude<keyof MainChestSkin, 'boxLayer'> | 'autoBtn' | 'chatGroup';
/** The buttons around the player's figure. */
export type RoleButton = Exclude<keyof RoleButtonGroupSkin, 'mainGr' | 'middleBottomBtnGroup' | 'arrowBtn'>;

/** Whether a red dot shows. It is asked again and again, so it must be quick. */
export type RedCheck = () => unknown;

/** A red dot that stands for more than its check. */
export interface RedDot {
  when?: RedCheck;
  /** For a group of tabs: whether it is folded, so that it shows the dots of what lies in it. */
  folded?: RedCheck;
}

/** A red dot from `RedDots`: it also says which dot shows that there is something behind it. */
export interface AddedRedDot extends RedDot {
  below: RedNode;
}

/** How a feature joins the game. */
export interface Feature {
  /** Its number in `SystemConfig`. While that is locked, none of its red dots shows. */
  system?: number;
  /** Its buttons on the main screen. */
  entries?: { readonly [button in ScreenButton]?: EntryPlace };
  /** Buttons that it adds to the main screen, by a name of their own. */
  screenIcons?: Readonly<Record<string, AddedIcon>>;
  /** Its icons among the activities, by the name of the button. One that the layer's skin has already gets this rule, picture and caption. */
  activityIcons?: Readonly<Record<string, AddedIcon>>;
  /** Its button around the player's figure. */
  growth?: { readonly [button in RoleButton]?: EntryPlace };
  /** How another player's shows on such a button. */
  others?: { readonly [button in RoleButton]?: OthersView };
  red?: { readonly [node in RedNode]?: node extends keyof RedDots ? AddedRedDot : RedCheck | RedDot };
  /** Takes its part of the player's record, whenever that comes. */
  record?: { readonly [Part in keyof PlayerRecord]?: (part: PlayerRecord[Part]) => void };
  /** What it adds to the player's attributes, by the number of the source. */
  attributes?: Readonly<Record<number, () => Attributes | null | undefined>>;
  /** Where jumps from tasks, items and texts lead, by their number. */
  jumps?: Readonly<Record<number, WindowPlace | ((...args: (number | undefined)[]) => void)>>;
  /** What of it players can show each other in the chat, by the number under which it is shared (`Share`). */
  shares?: Readonly<Record<number, ShareKind>>;
  /** The windows that guides point into, by their number. */
  guides?: Readonly<Record<number, WindowPlace>>;
}

const made = new WeakSet<object>();
const all = new Map<string, Feature>();
/** For each matter: key → the feature that speaks of it. Filled when somebody asks. */
const speakers = new Map<Matter, Map<string, Feature>>();

/** Says how a feature joins the game. Its `index.ts` exports the constant, which is all that is needed. */
export function feature(joins: Feature): Feature {
  made.add(joins);
  return joins;
}

/** Takes a feature in among all that the program collects. */
export function join(name: string, value: unknown): void {
  if (!made.has(value as object)) return;
  all.set(name, value as Feature);
  speakers.clear();
}

type Matter = Exclude<keyof Feature, 'system'>;
type Said<What extends Matter> = NonNullable<NonNullable<Feature[What]>[keyof NonNullable<Feature[What]>]>;

// Features are still coming in while the program loads: only functions may ask.

/** All that features say of one matter. */
export const joined = <What extends Matter>(what: What): [key: string, said: Said<What>][] =>
  [...all.values()].flatMap((one) => Object.entries(one[what] ?? {}) as [string, Said<What>][]);

/** The feature that speaks of one thing, such as a jump. */
export function featureWith(what: Matter, key: string | number): Feature | undefined {
  let known = speakers.get(what);
  if (!known) {
    known = new Map();
    for (const one of all.values())
      for (const each of Object.keys(one[what] ?? {})) if (!known.has(each)) known.set(each, one);
    speakers.set(what, known);
  }
  return known.get(String(key));
}
