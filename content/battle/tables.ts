import { SkillEffectConfig } from './buffs';
import { chapterTables } from './chapters';
import { creatureSkills, EffectConfig } from './skills';

const EMOJIS = 12;

/** The chapters, what skills look like, and the faces that players show on maps. */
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
  EmojiConfig: Object.fromEntries(
    Array.from({ length: EMOJIS }, (_, i) => [i + 1, { id: i + 1, icon: `emoji_${i + 1}`, group: 1, isSceneUse: 1 }]),
  ),
  EmojiGroupConfig: { 1: { id: 1, isLinkage: 0 } },
};
