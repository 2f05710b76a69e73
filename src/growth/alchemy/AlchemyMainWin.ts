/*
 * Combines the formula page and the festival page in one window. `isFestival` decides both whether
 * the second page is shown and whether the usual unlock check is skipped.
 */
import { Item, System } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { type SystemPage, SystemWindow } from '../../ui/window';
import { AlchemyFormulaSelectPanel } from './AlchemyFormulaSelectPanel';
import { ActivityAlchemyData } from './events/data';
import { AlchemyActivityPanel } from './events/pages';

const [HELP, ABOUT_FESTIVAL] = [82, 83];
/**
 * Without activity data the chain yields undefined, which is not `false`, so missing data counts
 * as no festival.
 */
const isFestival = (): boolean => ActivityAlchemyData.getActivityData()?.hasEnded() === false;

/** Alchemy window. During the festival it is open to everyone who can take part. */
export class AlchemyMainWin extends SystemWindow {
  static override openCheck(showTip: unknown = true): boolean {
    return isFestival() || GameModules.UnlockSystem.isSystemUnlockTip(System.Alchemy, showTip !== false);
  }

  protected override pages(): SystemPage[] {
    return [
      { page: AlchemyFormulaSelectPanel, system: System.Alchemy, items: [Item.Jade], help: HELP },
      { page: AlchemyActivityPanel, items: [Item.Jade], help: ABOUT_FESTIVAL, isShown: isFestival },
    ];
  }
}
