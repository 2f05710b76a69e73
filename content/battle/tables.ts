import { words } from '../kit';
import { SkillEffectConfig } from './buffs';
import { chapterTables } from './chapters';
import { creatureSkills, EffectConfig } from './skills';

/** The chapters, and what skills look like. */
export const tables = {
  ...chapterTables,
  SkillConfig: creatureSkills,
  EffectConfig,
  SkillEffectConfig,
  ConstConfig: {
    /** Fires are counted. */
    skillStackShows: [8],
    /** So many of ten dying players fly out of the field. */
    hitFlyAnimRate: 6000,
  },
  /** What helps after a defeat. */
  BeStrongConfig: {
    1: { id: 1, res: 'entry_chest', desc: words('多开宝箱'), jump: 1 },
    2: { id: 2, res: 'entry_bag', desc: words('整理行囊'), jump: 5 },
    3: { id: 3, res: 'entry_boss', desc: words('召唤首领'), jump: 16 },
  },
};
