/*
 * Registers curios with the game's shared frameworks: the entry icon, the view of another player's
 * curios, red dots, an attribute source, and numbered targets for jumps and guides. Dots and
 * attributes are functions, so the views and the model compute them at call time, not while this
 * module loads.
 */
import { System } from '../../core/ids';
import { feature } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import { secondRow, system } from '../../ui/entries';
import { CuriosDecomposePanel } from './CuriosDecomposePanel';
import { CuriosPavilionView } from './CuriosPavilionView';
import { CuriosTaoBaoView } from './CuriosTaoBaoView';

export const CuriosIconRule = system({ system: System.Curios, window: 'CuriosMainWin', ...secondRow });

/**
 * `growth` refers to its rule by a string that equals the name of the exported constant above, so
 * rename both together.
 */
export const curios = feature({
  system: System.Curios,
  growth: { curIosBtn: { rule: 'CuriosIconRule', dot: 'Curios' } },
  others: {
    curIosBtn: {
      has: ({ curiosAttr }) => curiosAttr,
      window: 'OtherPlayerCuriosDetailPanel',
      // The spread gives the window its own top-level object, while nested data stays shared with
      // the other player's record.
      args: ({ curiosAttr }) => [{ ...curiosAttr }],
      missing: () => 30020313, // 对方还没有秘宝
    },
  },
  red: {
    MiBaoGe: () => CuriosPavilionView.checkRedPoint(),
    TaoBao: () => CuriosTaoBaoView.checkRedPoint(),
    CuriosDecompose: () => CuriosDecomposePanel.checkRedPoint(),
  },
  attributes: { 15: () => GameModules.CuriosModel.getAttrs() },
  jumps: {
    513: ['CuriosMainWin'],
    5131: ['CuriosMainWin', 'CuriosPavilionView'],
    5133: ['CuriosMainWin', 'CuriosTaoBaoView'],
  },
  guides: {
    513: ['CuriosMainWin'],
    5131: ['CuriosMainWin', 'CuriosPavilionView'],
    5133: ['CuriosMainWin', 'CuriosTaoBaoView'],
    5134: ['CuriosShopPanel'],
    5135: ['CuriosLevelUpMainWin'],
    5136: ['CuriosLevelUpMainWin', 'CuriosLevelUpView'],
    5137: ['CuriosLevelUpMainWin', 'CuriosLevelStarView'],
  },
});
