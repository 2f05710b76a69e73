/*
 * Registers the fate system with the module framework: its entrance window, red point check and
 * attribute source, plus the windows that the numbers 506 and 510 lead to.
 */
import { System } from '../../core/ids';
import { feature } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import { openWindow } from '../../ui/windows';
import { FateNewTalentPanel } from './FateNewTalentPanel';

export const fate = feature({
  system: System.Fate,
  entrance: () => openWindow('FateNewTalentPanel'),
  red: {
    FateTalentTab: () => FateNewTalentPanel.checkShowRedPoint(),
  },
  attributes: { 11: () => GameModules.FateModel.getAllAttrs() },
  jumps: { 506: ['FateMainWin'], 510: ['FateNewTalentPanel'] },
  guides: { 506: ['FateMainWin'], 510: ['FateNewTalentPanel'] },
});
