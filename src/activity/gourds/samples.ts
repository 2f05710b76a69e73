/*
 * Supplies rule row 145 as the opening argument of the help window.
 */
import { GameModules } from '../../core/modules/GameModules';
import type { Samples } from '../../core/view/samples';

export const samples: Samples = {
  SysHelpContentFulu: () => [GameModules.Config.RuleConfig![145]],
};
