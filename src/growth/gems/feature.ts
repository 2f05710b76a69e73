/*
 * Ties gems into the shared parts of the game by handing two records to `system` and `feature`:
 * red dots, attributes, jumps, guides and the gem button on other players' pages. One icon rule
 * serves two systems: its label and its tap both ask `nowOpen` when they run, so they switch
 * together once gems are unlocked.
 */
import { System } from '../../core/ids';
import { feature } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { Button } from '../../engine';
import { system, unlocked } from '../../ui/entries';
import { openWindow } from '../../ui/windows';
import { FateGemShopPanel } from './FateGemShopPanel';

/** Talents are unlocked before gems. Until then, the button leads to the talents. */
const nowOpen = (): System => (unlocked(System.Gems) ? System.Gems : System.Fate);

export const FateIconRule = system({
  system: [System.Fate, System.Gems],
  window: 'FateGemPanel',
  draw({ tar }) {
    const name = GameModules.Config.SystemConfig?.[nowOpen()]?.name;
    // Without a configured name, or with a target that is no `Button`, the label stays as it was.
    if (name && tar instanceof Button) tar.label = text(name);
  },
  tap: () => openWindow(nowOpen() === System.Gems ? 'FateGemPanel' : 'FateNewTalentPanel'),
});

export const gems = feature({
  system: System.Gems,
  growth: { fateBtn: { rule: 'FateIconRule', dot: 'Fate' } },
  others: {
    fateBtn: {
      has: ({ gemAttr }) => gemAttr,
      window: 'OtherPlayerGemDetailPanel',
      // The copy is shallow: nested objects are still shared with `gemAttr`.
      args: ({ gemAttr }) => [{ ...gemAttr }],
      missing: () => 30035765, // 对方还没有宝石
    },
  },
  red: {
    FateGemShopBtn: () => FateGemShopPanel.checkShowRedPoint(),
  },
  attributes: { 10: () => GameModules.GemModel.getAttrs() },
  jumps: {
    509: ['FateGemPanel'],
    5091: ['FateGemComposeMainWin', 'FateGemComposePanel'],
    5092: ['FateGemAutoComposePanel'],
    5093: ['FateGemShopPanel'],
  },
  guides: {
    509: ['FateGemPanel'],
    5091: ['FateGemComposeMainWin', 'FateGemComposePanel'],
    5092: ['FateGemAutoComposePanel'],
    5093: ['FateGemShopPanel'],
  },
});
