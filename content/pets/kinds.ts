import { ELEMENTS } from './skills';

/** Two of the seventh quality become one of the ninth. */
export const QUALITIES = [1, 2, 3, 4, 5, 6, 7, 9];

/** By quality: a pet of gold, wood, water, fire and earth. */
const names: Record<number, string[]> = {
  1: ['铜铃犬', '青叶兔', '露珠龟', '火绒狐', '泥丸猪'],
  2: ['银爪豹', '藤角鹿', '碧波獭', '赤尾狐', '石背獾'],
  3: ['金睛虎', '灵芝兔', '沧浪龟', '流焰狼', '墨竹熊'],
  4: ['裂甲虎', '千年鹿', '寒潭玄龟', '焚云狐', '镇岳熊'],
  5: ['白虹剑虎', '扶桑神鹿', '沧溟鲸龟', '朱霞天狐', '撼地山君'],
  6: ['庚金白虎', '建木灵鹿', '北冥玄武', '九曜火凤', '后土麒麟'],
  7: ['太白神虎', '青帝苍鹿', '归墟玄武', '涅槃凤凰', '载物麒麟'],
  9: ['昊天金虎', '长生青龙', '沧海真武', '焚天朱雀', '混元麒麟'],
};

/** Made to be eaten: by quality. */
const food: Record<number, string> = { 2: '灵果团子', 4: '蜜露团子', 6: '仙桃团子' };

export interface Kind {
  id: number;
  quality: number;
  /** Its element, from 1 on; 0 for food. */
  type: number;
  name: string;
  says: string;
}

const FIRST = 25_000;

export const kinds: Kind[] = [
  ...QUALITIES.flatMap((quality) =>
    names[quality].map((name, i) => ({
      id: FIRST + quality * 10 + i + 1,
      quality,
      type: i + 1,
      name,
      says: `${ELEMENTS[i]}系灵宠，随主人一同出战`,
    })),
  ),
  ...Object.entries(food).map(([quality, name]) => ({
    id: FIRST + Number(quality) * 10,
    quality: Number(quality),
    type: 0,
    name,
    says: '喂给其他灵宠，可令其等级大增',
  })),
];
