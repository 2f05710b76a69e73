import { type Rows, records } from '../../core/config/rows';
import { Item } from '../../core/ids';
import type { Stack } from '../../ui/rows';
import { type Attributes, addAttributes } from '../../ui/values/attributes';

/** Upgrades, shared by all wings. */
export interface FormationInfo {
  grade: number;
  /** Level within the grade. */
  level: number;
  /** Experience within the level. */
  exp: number;
  equippedId: number;
  owns: number[];
  /** Level by enchantment. */
  enchant: number[];
}

export interface GradeRow {
  /** Number of levels in the grade. */
  level: number;
  exp: number;
  levelUpCost: Stack;
  gradeUpCost: Stack;
  levelUpAttrs: Attributes;
  /** Attributes of the grade itself. */
  attrs?: Attributes;
}

export interface EnchantRow {
  attributeParam: number;
  upgradeCost: Stack[];
  /** Success rate in 1/10000. */
  probability: number;
}

export interface FormationRow {
  id: number;
  name: number;
  shopItemId: number;
  appearId: number;
  spAttrs: Attributes;
  /** Increase of the special attributes per grade. */
  spAttrGrades: Attributes;
}

export interface FormationTables {
  FormationGradeConfig?: Rows<GradeRow>;
  FormationBaseConfig?: { formationBasicAttribute: Attributes; formationEnchantType: number[] };
  FormationEnchantConfig?: Rows<EnchantRow>;
  FormationConfig?: Rows<FormationRow>;
}

/** The current and the next value of an attribute; −1 if there is none. */
export interface AttrStep {
  id: number;
  val: number;
  val2: number;
}

export const gradeRow = (tables: FormationTables, grade: number) => tables.FormationGradeConfig?.[grade];

type Progress = Pick<FormationInfo, 'grade' | 'level' | 'exp'>;

/** Whether the grade has reached its maximum level. */
export function isFull(tables: FormationTables, { grade, level, exp }: Progress): boolean {
  const row = gradeRow(tables, grade);
  return !!row && level >= row.level && exp >= row.exp;
}

/** Whether the wings can neither reach another level nor another grade. */
export const isPerfect = (tables: FormationTables, wings: Progress): boolean =>
  isFull(tables, wings) && !gradeRow(tables, wings.grade + 1);

/** Whether the wings have used all that they can of a material. */
export function isSated(tables: FormationTables, info: FormationInfo, item: number): boolean {
  const grades = records(tables.FormationGradeConfig);
  const isForGrades = grades.some(({ levelUpCost, gradeUpCost }) => item === levelUpCost.id || item === gradeUpCost.id);
  const isTop = !gradeRow(tables, info.grade + 1);
  const feeds = gradeRow(tables, info.grade)?.levelUpCost.id === item;
  if (isForGrades) return isTop && (!feeds || isFull(tables, info));
  // Enchantments also cost gold, which has other uses.
  if (item !== Item.WingScroll) return false;
  const slots = tables.FormationBaseConfig?.formationEnchantType ?? [];
  return slots.every((_, slot) => !tables.FormationEnchantConfig?.[(info.enchant[slot] ?? 0) + 1]);
}

export function baseAttributes(tables: FormationTables, info: FormationInfo): AttrStep[] {
  const gains: Attributes = {};
  for (let grade = 1; grade <= info.grade; grade++) {
    const row = gradeRow(tables, grade);
    if (row) addAttributes(gains, row.levelUpAttrs, grade < info.grade ? row.level : info.level - 1);
  }
  const row = gradeRow(tables, info.grade);
  const grows = !!gradeRow(tables, info.grade + 1) || (row?.level ?? 0) > info.level;
  return Object.entries(tables.FormationBaseConfig?.formationBasicAttribute ?? {}).map(([id, base]) => {
    const val = base + (gains[id] ?? 0);
    return { id: Number(id), val, val2: grows ? val + (row?.levelUpAttrs[id] ?? 0) : -1 };
  });
}

export function gradeAttributes(tables: FormationTables, { grade }: FormationInfo): AttrStep[] {
  const next = gradeRow(tables, grade + 1)?.attrs;
  return Object.entries(gradeRow(tables, grade)?.attrs ?? {}).map(([id, val]) => ({
    id: Number(id),
    val,
    val2: next ? (next[id] ?? val) : -1,
  }));
}

/** Special attribute of certain wings. */
export function specialAttribute(
  tables: FormationTables,
  formation: number,
  { grade }: FormationInfo,
): AttrStep | undefined {
  const row = tables.FormationConfig?.[formation];
  const [id, value] = Object.entries(row?.spAttrs ?? {}).find(([, value]) => value !== 0) ?? [];
  if (!row || !id || value === undefined) return undefined;
  const perGrade = row.spAttrGrades[id] ?? 0;
  const val2 = gradeRow(tables, grade + 1) ? value + perGrade * grade : -1;
  return { id: Number(id), val: value + perGrade * (grade - 1), val2 };
}

/** Total attributes of the player's wings. */
export function formationAttributes(tables: FormationTables, info: FormationInfo): Attributes {
  const sum: Attributes = {};
  const special = specialAttribute(tables, info.equippedId, info);
  const steps = [...baseAttributes(tables, info), ...gradeAttributes(tables, info), ...(special ? [special] : [])];
  for (const { id, val } of steps) addAttributes(sum, { [id]: val });
  tables.FormationBaseConfig?.formationEnchantType.forEach((id, slot) => {
    const row = tables.FormationEnchantConfig?.[info.enchant[slot] ?? 0];
    if (row) addAttributes(sum, { [id]: row.attributeParam });
  });
  return sum;
}
