/*
 * Builds sample arguments for six curio windows and panels, with a new array per call from three
 * shared item ids.
 */
import type { Samples } from '../../core/view/samples';

const [DRUM, LANTERN, INKSTONE] = [130_301, 130_305, 130_501];

export const samples: Samples = {
  CuriosLevelUpMainWin: () => [[DRUM, LANTERN, INKSTONE], LANTERN],
  CuriosInfoMainWin: () => [INKSTONE],
  CuriosResonanceInfoPanel: () => [9],
  CuriosShopPanel: () => [1],
  CuriosShowChancePanel: () => [1],
  CuriosNewCardPanel: () => [{ id: LANTERN, count: 1 }],
};
