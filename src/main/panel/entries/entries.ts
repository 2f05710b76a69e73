import type { RuleIconBase } from '../../../core/icons/RuleIconBase';
import { type EntryPlace, featureEntries } from '../../../core/modules/feature';
import { registry } from '../../../core/modules/registry';
import { type RedTreeNodeData, treeWith } from '../../../core/red/trees';
import { Button, type DisplayObject, type Group } from '../../../engine';

// Each feature registers the rule of its button.

type Rule = new (button: DisplayObject) => RuleIconBase;

/** Rule of a button; undefined if its feature has been removed, so that the button stays hidden. */
export function ruleOf(name: string): Rule | undefined {
  const rule = registry.get(name) as (Rule & { isBuilt?(): boolean }) | undefined;
  return rule?.isBuilt?.() === false ? undefined : rule;
}

type RulesByButton = Readonly<Record<string, string>>;
export type DotsByButton = Readonly<Record<string, readonly [tree: RedTreeNodeData, node: string]>>;

type ButtonProperty = 'entries' | 'screenIcons' | 'growth';

const placesOf = (properties: ButtonProperty[]): [string, EntryPlace][] =>
  properties.flatMap((property): [string, EntryPlace][] => featureEntries(property));

/** Button → the rule that determines its visibility and handles taps. */
const rulesOf = (...properties: ButtonProperty[]): RulesByButton =>
  Object.fromEntries(placesOf(properties).map(([button, { rule }]) => [button, rule]));

/** Button → its red dot. */
const dotsOf = (...properties: ButtonProperty[]): DotsByButton =>
  Object.fromEntries(
    placesOf(properties).flatMap(([button, { dot }]) => (dot ? [[button, [treeWith(dot), dot]]] : [])),
  );

export const screenRules = (): RulesByButton => rulesOf('entries', 'screenIcons');
export const screenDots = (): DotsByButton => dotsOf('entries', 'screenIcons');
export const roleRules = (): RulesByButton => rulesOf('growth');
export const roleDots = (): DotsByButton => dotsOf('growth');

/** Adds the buttons of features to a group. */
export function addScreenIcons(group: Group): void {
  for (const [name, { picture, label }] of featureEntries('screenIcons')) {
    const button = Object.assign(new Button(), { skinName: 'EntryButtonSkin', icon: picture, label: label() });
    Object.assign(group, { [name]: group.addChild(button) });
  }
}
