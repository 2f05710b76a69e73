import type { RuleIconBase } from '../../../core/icons/RuleIconBase';
import { joined, type RoleButton, type ScreenButton } from '../../../core/modules/feature';
import { type ClassName, registry } from '../../../core/modules/registry';
import { type RedTreeNodeData, treeWith } from '../../../core/red/trees';
import type { RedNode } from '../../../core/red/treeTexts';
import type { DisplayObject } from '../../../engine';

// A feature that is built says in its `feature.ts` which button is its own. What stands here is still to come, or no feature.

type Rules<Button extends string> = { readonly [button in Button]?: ClassName };
type Dots<Button extends string> = { readonly [button in Button]?: RedNode };

/** Button around the player's figure → the rule that decides whether it shows, and what a tap does. */
const ROLE_RULES: Rules<RoleButton> = {
  fishBtn: 'FishIcon2Rule',
  lockBtn1: 'MainLockIconRule',
  lockBtn2: 'MainLockIconRule',
};

/** The same for the other buttons of the main screen. */
const SCREEN_RULES: Rules<ScreenButton> = {
  farmBtn: 'FarmIconRule',
  btnSwitchMap: 'ChangeMainPanelIconRule',
  groupInvestGame: 'InvestGameIconRule',
  wxIMBtn: 'HorseRaceIconRuleWX',
};

type Rule = new (button: DisplayObject) => RuleIconBase;
interface Answers {
  checkShowIcon?(): unknown;
  redEventListFun?(): readonly string[];
}

/** The rule of an entry; nothing when what lies behind it is not built, so that it never shows. */
export function ruleOf(name: string): Rule | undefined {
  const rule = registry.get(name) as (Rule & Answers) | undefined;
  const neverShows = rule?.checkShowIcon && !rule.checkShowIcon() && !rule.redEventListFun?.().length;
  return neverShows ? undefined : rule;
}

/** Button → what its red dot stands for. */
const ROLE_DOTS: Dots<RoleButton> = {
  fateBtn: 'Fate',
  fishBtn: 'fishIcon',
};

type RulesByButton = Readonly<Record<string, string>>;
export type DotsByButton = Readonly<Record<string, readonly [tree: RedTreeNodeData, node: string]>>;

const rulesOf = (matter: 'entries' | 'growth', others: Rules<string>): RulesByButton => ({
  ...(others as RulesByButton),
  ...Object.fromEntries(joined(matter).map(([button, { rule }]) => [button, rule])),
});

const dotsOf = (matter: 'entries' | 'growth', others: Dots<string>): DotsByButton => {
  const nodes = [...Object.entries(others), ...joined(matter).map(([button, { dot }]) => [button, dot] as const)];
  return Object.fromEntries(nodes.flatMap(([button, node]) => (node ? [[button, [treeWith(node), node]]] : [])));
};

export const screenRules = (): RulesByButton => rulesOf('entries', SCREEN_RULES);
export const screenDots = (): DotsByButton => dotsOf('entries', {});
export const roleRules = (): RulesByButton => rulesOf('growth', ROLE_RULES);
export const roleDots = (): DotsByButton => dotsOf('growth', ROLE_DOTS);
