import { ELEMENTS } from './skills';

/** Two pets of the seventh quality can be merged into one of the ninth. */
export const QUALITIES = [1, 2, 3, 4, 5, 6, 7, 9];

/** By quality: the pets of metal, wood, water, fire and earth. */
const names: Record<number, string[]> = {
  1: ['铜斑小虎', '青芽小鹿', '露珠小龟', '火绒小狐', '泥丸小熊'],
  2: ['银爪虎', '藤角鹿', '碧波龟', '赤尾狐', '石背熊'],
  3: ['金睛虎', '灵芝鹿', '沧浪龟', '流焰狐', '墨竹熊'],
  4: ['裂甲虎', '千年鹿', '寒潭玄龟', '焚云狐', '镇岳熊'],
  5: ['白虹剑虎', '扶桑神鹿', '沧溟神龟', '朱霞天狐', '撼地熊君'],
  6: ['庚金白虎', '建木灵鹿', '北冥玄武', '九曜天狐', '后土神熊'],
  7: ['太白神虎', '青帝苍鹿', '归墟玄武', '涅槃神狐', '载物神熊'],
  9: ['昊天圣虎', '长生圣鹿', '沧海真武', '焚天圣狐', '混元圣熊'],
};

/** Pets that only serve as food for others, by quality. */
const food: Record<number, string> = { 2: '灵果团子', 4: '蜜露团子', 6: '仙桃团子' };

export interface Kind {
  id: number;
  quality: number;
  /** The element, starting at 1; 0 for food. */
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

/** Common pets, which fight for robots. */
export const companions = kinds.filter(({ quality, type }) => type && quality >= 2 && quality <= 4);
