import type { OthersView } from '../../role/others/systems';
import type { ShareKind } from '../../social/chat/kinds';
import type { Attributes } from '../../ui/values/attributes';
import type { RedNode } from '../red/treeTexts';
import type { ClassName } from './registry';

/** The player's data that the server sends at login. Each feature declares its part. */
export interface PlayerRecord extends CommonRecord {}

/** Parts of `PlayerRecord` that every player has. If the server leaves them out, they are empty. */
// biome-ignore lint/suspicious/noEmptyInterface: features add to it
export interface CommonRecord {}

/** Red dots that are not in `core/red/treeTexts.ts`. Each feature declares its own: `Regatta: 'new'`. */
// biome-ignore lint/suspicious/noEmptyInterface: features add to it
export interface RedDots {}

/** A window, optionally with the page to open. */
export type WindowPlace = readonly [window: ClassName, ...page: ClassName[]];

/** A button that opens a feature: its rule controls visibility and taps, its red dot is optional. */
export interface EntryPlace {
  rule: ClassName;
  dot?: RedNode;
}

/** A button added by the feature, with picture and caption. */
export interface AddedIcon extends EntryPlace {
  picture: string;
  label(): string;
}

/** Existing buttons of the main screen. */
export type ScreenButton =
  keyof MainOffersSkin | keyof MainServicesSkin | Exclude<keyof MainChestSkin, 'boxLayer'> | 'autoBtn' | 'chatGroup';
/** Existing buttons around the player's figure. */
export type RoleButton = Exclude<keyof RoleButtonGroupSkin, 'mainGr' | 'middleBottomBtnGroup' | 'arrowBtn' | 'arrow'>;

/** Returns whether a red dot shows. Called very often, so it must be fast. */
export type RedCheck = () => unknown;

/** A red dot with more options than a check. */
export interface RedDot {
  when?: RedCheck;
  /** For a group of tabs: returns whether it is collapsed. Only a collapsed group shows the dots of its children. */
  folded?: RedCheck;
  /** The rule of the icon that leads there. While the icon is hidden, this dot and those below it are off. */
  icon?: { checkShowIcon(): boolean };
}

/** A red dot from `RedDots`. `below` names its parent in the tree. */
export interface AddedRedDot extends RedDot {
  below: RedNode;
}

/** Everything that a feature registers with the game. */
export interface Feature {
  /** Id in `SystemConfig`. While the system is locked, all red dots of the feature are off. */
  system?: number;
  /** Opens the main window of the system, if neither its icon nor its first jump does that. */
  entrance?: () => void;
  /** Rules for existing buttons of the main screen. */
  entries?: { readonly [button in ScreenButton]?: EntryPlace };
  /** New buttons on the main screen, by name. */
  screenIcons?: Readonly<Record<string, AddedIcon>>;
  /** Icons in the activity area, by button name. If the skin already has a button of this name, it gets the rule, picture and caption. */
  activityIcons?: Readonly<Record<string, AddedIcon>>;
  /** Rules for existing buttons around the player's figure. */
  growth?: { readonly [button in RoleButton]?: EntryPlace };
  /** What these buttons show in the profile of another player. */
  others?: { readonly [button in RoleButton]?: OthersView };
  red?: { readonly [node in RedNode]?: node extends keyof RedDots ? AddedRedDot : RedCheck | RedDot };
  /** Handlers for the feature's parts of the player's record, called at each login. */
  record?: { readonly [Part in keyof PlayerRecord]?: (part: PlayerRecord[Part]) => void };
  /** Contributions to the player's attributes, by source id. */
  attributes?: Readonly<Record<number, () => Attributes | null | undefined>>;
  /** Targets of jumps from tasks, items and texts, by jump id. */
  jumps?: Readonly<Record<number, WindowPlace | ((...args: (number | undefined)[]) => void)>>;
  /** Things that players can share in the chat, by share id (`Share`). */
  shares?: Readonly<Record<number, ShareKind>>;
  /** Windows used by tutorials, by guide id. */
  guides?: Readonly<Record<number, WindowPlace>>;
}

const made = new WeakSet<object>();
const all = new Map<string, Feature>();
/** Index for `featureWith`: property of `Feature` → key → feature. Filled on first use. */
const featuresByKey = new Map<EntryProperty, Map<string, Feature>>();

/** Registers a feature. It is enough to export the result from the feature's `index.ts`. */
export function feature(definition: Feature): Feature {
  made.add(definition);
  return definition;
}

/** Adds an exported value to the list of features if `feature` created it. The last registration decides the order. */
export function registerFeature(name: string, value: unknown): void {
  if (!made.has(value as object)) return;
  all.delete(name);
  all.set(name, value as Feature);
  featuresByKey.clear();
}

/** A property of `Feature` that contains entries, such as `jumps`. */
type EntryProperty = Exclude<keyof Feature, 'system'>;
type Entry<Property extends EntryProperty> = NonNullable<
  NonNullable<Feature[Property]>[keyof NonNullable<Feature[Property]>]
>;

// Call these only inside functions: while modules load, some features are not registered yet.

/** All entries that the features have under one property, such as `jumps`. */
export const featureEntries = <Property extends EntryProperty>(
  property: Property,
): [key: string, entry: Entry<Property>][] =>
  [...all.values()].flatMap((one) => Object.entries(one[property] ?? {}) as [string, Entry<Property>][]);

/** The feature that belongs to a system. */
export const featureOf = (system: number): Feature | undefined =>
  [...all.values()].find((one) => one.system === system);

/** The feature that has an entry for this key, such as a jump id. */
export function featureWith(property: EntryProperty, key: string | number): Feature | undefined {
  let known = featuresByKey.get(property);
  if (!known) {
    known = new Map();
    for (const one of all.values())
      for (const each of Object.keys(one[property] ?? {})) if (!known.has(each)) known.set(each, one);
    featuresByKey.set(property, known);
  }
  return known.get(String(key));
}
