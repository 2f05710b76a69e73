import { featureWith } from '../modules/feature';
import { GameModules } from '../modules/GameModules';
import type { RedTreeNodeData } from './trees';
import type { RedNode } from './treeTexts';

/**
 * The checks that the node's feature declares. Features register after the trees are built, so this is called when the player enters the
 * game.
 */
export function checkOf(node: string): Pick<RedTreeNodeData, 'redCheckFun' | 'redNeedCheckFun' | 'isReachable'> {
  const { system, red } = featureWith('red', node) ?? {};
  const said = red?.[node as RedNode];
  if (!said) return {};
  const { when, folded, icon } = typeof said === 'function' ? { when: said } : said;
  const isOpen = (): boolean => system === undefined || GameModules.UnlockSystem.isSystemUnlock(system);
  return {
    redCheckFun: when && (() => isOpen() && !!when()),
    redNeedCheckFun: folded && (() => !!folded()),
    isReachable: icon && (() => icon.checkShowIcon()),
  };
}
