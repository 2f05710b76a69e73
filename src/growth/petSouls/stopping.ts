import {
  type AllTables,
  BEST_MARK,
  fullyGrown,
  markIn,
  type PetSoul,
  scoreOf,
  scoreRate,
  soulAttributes,
  soulRow,
  type WashResult,
  withResult,
} from './rules';

/** Targets of automatic washing. The window changes this object directly; it is read after every wash. */
export interface AutoWashSetting {
  /** The required grade of the score. The following conditions up to the second mark also need it. */
  score: number;
  /** The score must also exceed the current one. `operator` 1: in addition to the marks, 0: instead of them. */
  highScore: number;
  operator: number;
  /** Required number of marked main attributes: type 1 any mark, type 2 the best one. */
  mark1: number;
  markType1: number;
  markCnt1: number;
  /** Required number over all attributes. Only one of the two conditions can be active. */
  mark2: number;
  markType2: number;
  markCnt2: number;
  /** Each of these stops the washing regardless of the score: a number of passive skills, or the highest awakening. */
  skill: number;
  skillCnt: number;
  sp: number;
}

export const MARK_TYPES = [1, 2];
export const [MAIN_COUNTS, ALL_COUNTS] = [
  [1, 2, 3],
  [1, 2, 3, 4, 5],
];
const HIGHEST = 2;

export const freshSetting = (): AutoWashSetting => ({
  score: 2,
  highScore: 1,
  operator: 1,
  mark1: 0,
  markType1: 1,
  markCnt1: 1,
  mark2: 0,
  markType2: 1,
  markCnt2: 3,
  skill: 0,
  skillCnt: 3,
  sp: 1,
});

/** Minimum rates of the score grades. */
export const GRADE_RATES = [0, 6000, 8000, 10_000, 11_500];
export const gradeOf = (rate: number): number =>
  Math.max(
    0,
    GRADE_RATES.findLastIndex((from) => rate >= from),
  );

/** Whether only perfect values would bring a soul to this grade, so that washing would use up all materials. */
export const isOutOfReach = (tables: AllTables, soul: PetSoul, grade: number): boolean =>
  GRADE_RATES[grade] >= scoreRate(tables, fullyGrown(tables, soul));

/** The settings with numbers of attributes that this soul can reach. The stored numbers remain for other souls. */
export function settingFor(tables: AllTables, id: number, setting: AutoWashSetting): AutoWashSetting {
  const { mainAttr = [], maxAttr = {} } = soulRow(tables, id) ?? {};
  return {
    ...setting,
    markCnt1: Math.min(setting.markCnt1, mainAttr.length || 1),
    markCnt2: Math.min(setting.markCnt2, Object.keys(maxAttr).length || 1),
  };
}

/** Whether a result meets the targets. `kept` is the current soul. */
export function isWanted(tables: AllTables, wanted: AutoWashSetting, kept: PetSoul, result: WashResult): boolean {
  const setting = settingFor(tables, result.id, wanted);
  if (setting.skill > 0 && result.passive.length >= setting.skillCnt) return true;
  if (setting.sp > 0 && result.special >= HIGHEST) return true;
  const found = withResult(kept, result);
  if (gradeOf(scoreRate(tables, found)) < setting.score) return false;

  const all = soulAttributes(tables, found);
  const marked = (ids: readonly (number | string)[], type: number): number =>
    ids.filter((id) => {
      const mark = markIn(all, id);
      return type === 2 ? mark === BEST_MARK : mark > 0;
    }).length;
  const row = soulRow(tables, result.id);
  const hasMarks =
    (setting.mark1 <= 0 || marked(row?.mainAttr ?? [], setting.markType1) >= setting.markCnt1) &&
    (setting.mark2 <= 0 || marked(Object.keys(row?.maxAttr ?? {}), setting.markType2) >= setting.markCnt2);
  if (setting.highScore <= 0) return hasMarks;
  const isHigher = scoreOf(tables, found) > scoreOf(tables, kept);
  if (setting.operator === 1) return isHigher && hasMarks;
  return isHigher || ((setting.mark1 > 0 || setting.mark2 > 0) && hasMarks);
}

const FLAG = [0, 1];
/** Allowed values of each setting. */
const CHOICES: { [key in keyof AutoWashSetting]: readonly number[] } = {
  score: GRADE_RATES.map((_, grade) => grade),
  highScore: FLAG,
  operator: FLAG,
  mark1: FLAG,
  markType1: MARK_TYPES,
  markCnt1: MAIN_COUNTS,
  mark2: FLAG,
  markType2: MARK_TYPES,
  markCnt2: ALL_COUNTS,
  skill: FLAG,
  skillCnt: [1, 2, 3, 4, 5],
  sp: FLAG,
};

/** Parses the stored settings. Uses defaults for missing or invalid ones. */
export function readSetting(stored: string | null | undefined): AutoWashSetting {
  const fresh = freshSetting();
  try {
    const known: Partial<Record<string, unknown>> = { ...JSON.parse(stored || '{}') };
    for (const key of Object.keys(fresh) as (keyof AutoWashSetting)[]) {
      const value = known[key] as number;
      if (CHOICES[key].includes(value)) fresh[key] = value;
    }
  } catch {
    return fresh;
  }
  if (fresh.mark1) fresh.mark2 = 0;
  return fresh;
}
