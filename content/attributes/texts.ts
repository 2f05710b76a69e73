/**
 * Gives the texts about equipment by id; the slot names count up from 30020104, so their order
 * matters.
 */
export const texts: Record<number, string> = {
  // Equipment slots.
  ...Object.fromEntries(
    ['武器', '头冠', '衣袍', '腰带', '护腕', '披风', '鞋履', '项链', '长裤', '戒指', '玉佩', '法印'].map((name, i) => [
      30_020_104 + i,
      name,
    ]),
  ),
  30020091: '更换外观',
  30020092: '选择外观',
  30032700: '该部位已穿戴装备',
  30032701: '该部位没有可替换的装备',
};
