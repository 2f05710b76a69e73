import type { RuleIconBase } from '../../../core/icons/RuleIconBase';
import { type EntryPlace, joined, type RoleButton, type ScreenButton } from '../../../core/modules/feature';
import { type ClassName, registry } from '../../../core/modules/registry';
import { type RedTreeNodeData, treeWith } from '../../../core/red/trees';
import type { RedNode } from '../../../core/red/treeTexts';
import { Button, type DisplayObject, type Group } from '../../../engine';

// A feature that is built says in its `feature.ts` which button is its own. What stands here is still to come, or no feature.

type Rules<Button extends string> = { readonly [button in Button]?: ClassName };
type Dots<Button extends string> = { readonly [button in Button]?: RedNode };

/** Button around the player's figure → the rule that decides whether it shows, and what a tap does. */
const ROLE_RULES: Rules<RoleButton> = {
  lockBtn1: 'MainLockIconRule',
  lockBtn2: 'MainLockIconRule',
};

/** The same for the other buttons of the main screen. */
const SCREEN_RULES: Rules<ScreenButton> = {
  btnSwitchMap: 'ChangeMainPanelIconRule',
};

type Rule = new (button: DisplayObject) => RuleIconBase;

/** The rule of an entry; nothing when what lies behind it is not built, so that it never shows. */
export function ruleOf(name: string): Rule | undefined {
  const rule = registry.get(name) as (Rule & { isBuilt?(): boolean }) | undefined;
  return rule?.isBuilt?.() === false ? undefined : rule;
}

/** Button → what its red dot stands for. */
const ROLE_DOTS: Dots<RoleButton> = {
  fateBtn: 'Fate',
};

type RulesByButton = Readonly<Record<string, string>>;
export type DotsByButton = Readonly<Record<string, readonly [tree: RedTreeNodeData, node: string]>>;

type Matter = 'entries' | 'screenIcons' | 'growth';

const rulesOf = (others: Rules<string>, ...matters: Matter[]): RulesByButton => ({
  ...(others as RulesByButton),
  ...Object.fromEntries(matters.flatMap((matter) => joined(matter).map(([button, { rule }]) => [button, rule]))),
});

const dotsOf = (others: Dots<string>, ...matters: Matter[]): DotsByButton => {
  const places = matters.flatMap((matter): [string, EntryPlace][] => joined(matter));
  const nodes = [...Object.entries(others), ...places.map(([button, { dot }]) => [button, dot] as const)];
  return Object.fromEntries(nodes.flatMap(([button, node]) => (node ? [[button, [treeWith(node), node]]] : [])));
};

export const screenRules = (): RulesByButton => rulesOf(SCREEN_RULES, 'entries', 'screenIcons');
export const screenDots = (): DotsByButton => dotsOf({}, 'entries', 'screenIcons');
export const roleRules = (): RulesByButton => rulesOf(ROLE_RULES, 'growth');
export const roleDots = (): DotsByButton => dotsOf(ROLE_DOTS, 'growth');

/** Lays the buttons that features add behind those of a group. */
export function addScreenIcons(group: Group): void {
  for (const [name, { picture, label }] of joined('screenIcons')) {
    const button = Object.assign(new Button(), { skinName: 'EntryButtonSkin', icon: picture, label: label() });
    Object.assign(group, { [name]: group.addChild(button) });
  }
}
