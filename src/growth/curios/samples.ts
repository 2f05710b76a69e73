import type { Samples } from '../../core/view/samples';

const [DRUM, LANTERN, INKSTONE] = [130_301, 130_305, 130_501];

export const samples: Samples = {
  CuriosLevelUpMainWin: () => [[DRUM, LANTERN, INKSTONE], LANTERN],
  CuriosInfoMainWin: () => [INKSTONE],
  CuriosResonanceInfoPanel: () => [9],
};
