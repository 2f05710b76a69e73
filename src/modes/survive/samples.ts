/*
 * Opens and closes the battle's windows as samples. The pause and revive windows need a battle, so
 * the battle panel opens first; `end` closes only that panel, whose `OnClose` closes the others.
 */
import type { Sample, Samples } from '../../core/view/samples';
import { closeWindow } from '../../ui/entries/questions';
import { openWindow } from '../../ui/windows';

const end = (): void => closeWindow('SurviveBattlePanel');
const battle: Sample = { start: () => openWindow('SurviveBattlePanel', 1), end };
/** Windows that belong to a running battle. */
const inBattle = (name: 'SurviveBattlePausePanel' | 'SurviveRevivePanel'): Sample => ({
  start() {
    openWindow('SurviveBattlePanel', 1);
    openWindow(name);
  },
  end,
});

export const samples: Samples = {
  SurviveBattlePanel: battle,
  SurviveSelectSkillPanel: battle,
  SurviveBattlePausePanel: inBattle('SurviveBattlePausePanel'),
  SurviveRevivePanel: inBattle('SurviveRevivePanel'),
};
