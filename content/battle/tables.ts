import { chapterTables } from './chapters';

const EMOJIS = 12;

const blow = { delay: 5, animDelay: [0] };

/** Faces that players show on maps, the chapters, and what skills look like. */
export const tables = {
  ...chapterTables,
  SkillConfig: {
    1002: { id: 1002, effectId: 1002 },
    1003: { id: 1003, effectId: 1003, wordPic: '御剑诀' },
    2001: { id: 2001, effectId: 2001 },
    2002: { id: 2002, effectId: 2002, wordPic: '烈焰咆哮' },
  },
  /** A blow, a flying sword, a bite and a ball of fire. */
  EffectConfig: {
    1002: {
      1: {
        id: 1,
        atkType: 0,
        crit: false,
        atkAnim: 'm_attack_1_a',
        becastEff: { ...blow, files: ['sp_skill_hit_normal_1001'] },
      },
      2: {
        id: 2,
        atkType: 0,
        crit: true,
        atkAnim: 'm_attack_3_a',
        becastEff: { ...blow, files: ['sp_skill_hit_crit_1001'] },
      },
    },
    1003: {
      id: 3,
      atkType: 1,
      atkAnim: 'm_attack_2_a',
      waitTime: 6,
      becastEff: { ...blow, files: ['sp_skill_hit_crit_1001'] },
      flyImg: { file: 'sp_skill_fly_normal_1001', flyTime: 8 },
    },
    2001: { id: 4, atkType: 0, atkAnim: 'm_attack_1_a', becastEff: { ...blow, files: ['sp_skill_hit_normal_1001'] } },
    2002: {
      id: 5,
      atkType: 1,
      atkAnim: 'm_attack_1_a',
      waitTime: 6,
      becastEff: { ...blow, files: ['sp_skill_hit_crit_1001'] },
      flyImg: { file: 'sp_skill_fly_normal_1001', flyTime: 10 },
    },
  },
  SkillEffectConfig: {
    3001: { id: 3001, group: 1, type: 100, icon: 'item_fire', wordArt: '灼烧', lastEffs: ['sp_skill_buff_burn'] },
  },
  EmojiConfig: Object.fromEntries(
    Array.from({ length: EMOJIS }, (_, i) => [i + 1, { id: i + 1, icon: `emoji_${i + 1}`, group: 1, isSceneUse: 1 }]),
  ),
  EmojiGroupConfig: { 1: { id: 1, isLinkage: 0 } },
};
