import { ELEMENTS } from '../pets/skills';

/** The qualities of souls, with their strength relative to the first. */
export const strengths: Record<number, number> = { 3: 1, 4: 1.6, 5: 2.4, 6: 3.6, 7: 5.2 };
export const QUALITIES = Object.keys(strengths).map(Number);

/** By quality: the souls of metal, wood, water, fire and earth. */
const names: Record<number, string[]> = {
  3: ['鸣金灵', '青萝灵', '听雨灵', '流萤灵', '磐石灵'],
  4: ['断岳灵', '幽篁灵', '碧潭灵', '赤焰灵', '玄岩灵'],
  5: ['裂空精魄', '扶摇精魄', '沧浪精魄', '焚天精魄', '镇山精魄'],
  6: ['太阿剑魄', '句芒木魄', '玄冥水魄', '祝融火魄', '后土灵魄'],
  7: ['西皇白帝', '东华青帝', '北溟玄帝', '南离炎帝', '中天黄帝'],
};

export interface SoulKind {
  id: number;
  quality: number;
  race: number;
  name: string;
  says: string;
}

const FIRST = 64_000;
export const soulId = (quality: number, race: number): number => FIRST + quality * 10 + race;

export const kinds: SoulKind[] = QUALITIES.flatMap((quality) =>
  names[quality].map((name, i) => ({
    id: soulId(quality, i + 1),
    quality,
    race: i + 1,
    name,
    says: `${ELEMENTS[i]}系宠魂，可附于${ELEMENTS[i]}系灵宠。已有的会化为洗魂露`,
  })),
);
