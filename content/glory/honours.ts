/*
 * Holds the shared data for the honours: the game modes with their counters and best results, and
 * the collectible archives. tables.ts turns these lists into config rows and texts.ts into texts,
 * so an entry added here reaches both.
 */
import { System } from '../../src/core/ids';
import { rankNames as towerRanks } from '../doubleTower/ladder/ranks';
import { levelNames as raceLevels } from '../horseRace/levels';
import { danNames } from '../teamfight/run/dans';

/**
 * Added to a mode, honour or archive id to get the id of its text.
 */
export const TEXT = 91_700_000;

/**
 * The order of totals counts: entry i gets the honour id mode * 10 + i, and best gets mode * 10 +
 * 5. A sixth total would therefore take the id of best.
 */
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
  { mode: System.Chapters, name: '闯关', totals: ['挑战次数', '胜利次数'], best: '最远关卡' },
  { mode: System.Arena, name: '武道大会', totals: ['出战次数', '胜利次数'], best: '最高积分' },
  { mode: System.DoubleTower, name: '双塔争锋', totals: ['出战次数', '胜利次数'], best: '最高段位', ranks: towerRanks },
  { mode: System.TeamFight, name: '妖灵大战', totals: ['对战次数', '胜利次数'], best: '最高段位', ranks: danNames },
  { mode: System.HorseRace, name: '赛马', totals: ['排位场次', '夺冠次数'], best: '最高段位', ranks: raceLevels },
];

/** Collectible archives. */
export const archives: (readonly [id: number, name: string])[] = [
  [105001, '时装套装'],
  [105002, '羽翼与坐骑'],
  [105003, '称号'],
  [105004, '头像框'],
  [105005, '聊天气泡'],
  [105006, '名片背景'],
  [206001, '灵宠'],
  [327001, '宠魂'],
  [215001, '鱼类图鉴'],
  [215002, '航行日志'],
  [219001, '血脉'],
  [220001, '秘宝'],
  [222001, '妖灵'],
  [216001, '英灵'],
  [230001, '家园装饰'],
];
