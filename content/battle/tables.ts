import { fromLevel, System, untilLevel, words } from '../kit';
import { TO_BOX } from '../tasks/guides';
import { SkillEffectConfig } from './buffs';
import { chapterTables } from './chapters';
import { creatureSkills, EffectConfig } from './skills';

/** Chapters, and the appearance of skills. */
export const tables = {
  ...chapterTables,
  SkillConfig: creatureSkills,
  EffectConfig,
  SkillEffectConfig,
  ConstConfig: {
    /** Shows how many fires are active. */
    skillStackShows: [8],
    /** The probability in 1/10000 that a dying player flies out of the picture. */
    hitFlyAnimRate: 6000,
    /** Minimum level for sending logs of fights, and maximum number per day. The parameter `battleLogUpload` must allow it. */
    fightLogLevel: 5,
    fightLogUpload: 5,
  },
  /** Suggestions after a defeat. The window has room for four. */
  BeStrongConfig: {
    1: { id: 1, res: 'entry_chest', desc: words('多开宝箱'), jump: TO_BOX },
    2: { id: 2, res: 'entry_bag', desc: words('整理行囊'), jump: 5, conditions: untilLevel(9) },
    3: { id: 3, res: 'entry_boss', desc: words('召唤妖王'), jump: 16, system: System.SummonBoss },
    4: { id: 4, res: 'entry_scroll', desc: words('参悟武学'), jump: 64_001, conditions: fromLevel(10) },
    5: { id: 5, res: 'entry_fate', desc: words('点亮天赋'), jump: 506, system: System.Fate },
  },
};
