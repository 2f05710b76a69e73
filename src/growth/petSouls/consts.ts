/*
 * Holds the picture names, colours and numbers that the soul windows look up by quality, grade,
 * type or race. Two small builders fill the repetitive parts; the rest are plain tables. The score
 * styles join the looks below with the rates from the stopping rules, so both lists have to stay
 * in step.
 */
import { GRADE_RATES } from './stopping';

/**
 * Covers qualities 3 to 7; another quality yields undefined. Title pictures count from 1, so
 * quality 3 ends in 01 and quality 7 in 05.
 */
const byQuality = (make: (quality: number) => string): Record<number, string> =>
  Object.fromEntries([3, 4, 5, 6, 7].map((quality) => [quality, make(quality)]));
/**
 * Ordered from the lowest grade to the highest. The position links each row to GRADE_RATES and to
 * a quality: row 0 becomes quality 3, row 4 quality 7. A further row would also need a rate.
 */
const looks: readonly [textColor: number, strokeColor: number, icon: string][] = [
  [8182015, 10324, 'xmzjm_icon_xing03'],
  [14657023, 4136525, 'xmzjm_icon_xing04'],
  [16772991, 4929536, 'xmzjm_icon_xing05'],
  [16750138, 4987648, 'xmzjm_icon_xing06'],
  [16736095, 6034452, 'xmzjm_icon_xing07'],
];

/** Display constants of souls, for all their windows. */
export const PetSoulConst = {
  BgQualityResMap: byQuality((quality) => `jp_zjm_bm_kp_${quality}`),
  TitleQualityResMap: byQuality((quality) => `mbk_bm_pzbt0${quality - 2}`),
  CircleBgQualityResMap: byQuality((quality) => `jp_yp_bm_frame_${quality}`),
  SkillTypeResMap: {
    1: 'jingpo_bm_biaoqian_zhu',
    2: 'jingpo_bm_biaoqian_bei',
    3: 'jingpo_bm_biaoqian_sheng',
    4: 'jingpo_bm_biaoqian_yi',
  } as Record<number, string>,
  SpecialTypeResMap: {
    [-1]: 'jingpo_bm_biaoqian_wfyh',
    0: 'jingpo_bm_biaoqian_putong',
    1: 'jingpo_bm_biaoqian_yihua',
    2: 'jingpo_bm_biaoqian_sgyh',
  } as Record<number, string>,
  SpecialTypeSpResMap: { 1: 'sp_ui_shouhun_xlyh', 2: 'sp_ui_shouhun_xlsgyh' } as Record<number, string>,
  SpecialTypeMainOffsetMap: { 1: -10, 2: -22 } as Record<number, number>,
  PetSoulCatchStateToResultWorldTipType: {
    0: 'sp_ui_shouhun_zzsb',
    10: 'sp_ui_shouhun_zzcg',
    20: 'sp_ui_shouhun_hstt',
  } as Record<number, string>,
  DrugTypeInfoMap: { 1: { type: 1, lang: 30108016 }, 2: { type: 2, lang: 30108017 } } as Record<
    number,
    { type: number; lang: number }
  >,
  CriAttrId: 205,
  PetSoulAssignTypeList: [1, 2, 3, 4, 5],
  /** By race: system for which its souls gather. */
  PetSoulAssignData: {
    1: { sys: 311, attr: 1 },
    2: { sys: 303, attr: 2 },
    3: { sys: 215, attr: 3 },
    4: { sys: 304, attr: 4 },
    5: { sys: 230, attr: 5 },
  } as Record<number, { sys: number; attr: number }>,
  StarUpFireTypeScaleMap: { 1: 1, 2: 0.8 } as Record<number, number>,
  StarUpFireItemCount: 4,
  /** Pills are not available yet. */
  UpgradeSwitch: false as boolean,
  WashScoreStyleList: looks.map(([textColor, strokeColor, icon], i) => ({
    rate: GRADE_RATES[i],
    textColor,
    strokeColor,
    icon,
    quality: i + 3,
  })),
  WashAttrMarkTypeResMap: { 1: 'jingpo_bm_tishi', 2: 'jingpo_bm_jian', 3: 'jingpo_bm_tishi2' } as Record<
    number,
    string
  >,
};
