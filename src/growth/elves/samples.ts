/*
 * Provides example opening arguments for the windows of this feature, keyed by window name. Each
 * entry is a function, so the config tables are read only when a sample is requested.
 */
import { GameModules } from '../../core/modules/GameModules';
import type { Samples } from '../../core/view/samples';
import type { SummonResult } from './results';
import { ELF, newElf, qualityOf } from './rules';

const [BEST, PLAIN] = [156_101, 156_203];
/**
 * Overrides only star and awakening; skill levels, weapon and current slot stay those of a new
 * elf.
 */
const elf = (id = BEST) => ({ ...newElf(GameModules.Config, id), star: 10, awake: 1 });

/**
 * Only a duplicate carries a replacement, as in real summon results.
 */
const called = (id: number, isNew: boolean): SummonResult => ({
  quality: qualityOf(GameModules.Config, id),
  type: ELF,
  item: { id, count: 1, isNew },
  ...(!isNew && { swapItem: { id: id + 1000, count: 10 } }),
});

export const samples: Samples = {
  ElfAllUpgradesShow: () => [
    [BEST, PLAIN].map((id) => ({ id, quality: 4, icon: '', lastLv: 3, curLv: 4, isEquip: id === BEST })),
  ],
  ElfFirstObtainingPanel: () => [BEST, true],
  ElfInfoMainView: () => [0, BEST],
  ElfPickHeroDetailPanel: () => [elf()],
  ElfSortSelectPanel: () => [undefined, [0, 1, 2].map((type) => ({ type, id: type }))],
  // One new elf and three duplicates; 203, for example, becomes id 156203.
  ElfSummonResultView: () => [[called(BEST, true), ...[203, 204, 304].map((id) => called(156_000 + id, false))]],
  ElfUpgradesResultView: () => [
    {
      id: BEST,
      awake: 1,
      startLv: 9,
      endLv: 10,
      skillList: {
        0: { groupId: 1, startLv: 0, endLv: 1, type: 2 },
        1: { groupId: 100, startLv: 0, endLv: 0, type: 1 },
      },
    },
  ],
  TeamFightHeroInfoPanel: () => [[BEST, PLAIN], 0],
};
