import { rankNames as towerRanks } from '../doubleTower/ladder/ranks';

export const TEXT = 91_700_000;

export interface Mode {
  mode: number;
  name: string;
  totals: string[];
  best: string;
  /** Names of the results, from 1: the best one is a rank. */
  ranks?: readonly string[];
}

/** The modes with honours. */
export const modes: Mode[] = [
  { mode: 301, name: '闯关', totals: ['挑战次数', '胜利次数'], best: '最远关卡' },
  { mode: 302, name: '演武场', totals: ['出战次数', '胜利次数'], best: '最高名次' },
  { mode: 313, name: '双塔争锋', totals: ['出战次数', '胜利次数'], best: '最高段位', ranks: towerRanks },
];

/** Collectible archives. */
export const archives: (readonly [id: number, name: string])[] = [
  [105001, '时装套装'],
  [105002, '羽翼与坐骑'],
  [105003, '称号'],
  [105004, '头像框'],
  [105005, '聊天气泡'],
  [105006, '名片背景'],
];
