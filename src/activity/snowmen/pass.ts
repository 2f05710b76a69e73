/*
 * Configures the shared pass windows for this activity and exports the four results under the
 * names used here.
 */
import { say } from '../../core/text/say';
import { text } from '../../core/text/words';
import { passWindows } from '../base/passes';
import { PassRewardType } from '../base/passes/rules';
import { SNOWMEN } from './rows';

const FREE = 30034257; // 初雪
const SUPER = 30034258; // 凌霜
const TOP = 30034259; // 隆冬
const SUPER_NOTE = 30034255; // 解锁凌霜一列的全部奖励
const TOP_NOTE = 30034256; // 解锁隆冬一列的全部奖励，还可查看每个雪人的配方
const LEVELS = 30034260; // 战令等级

const pass = passWindows({
  type: SNOWMEN,
  // A function, so the title is looked up when needed rather than while the module loads.
  title: () => say('雪人战令'),
  names: [FREE, SUPER, TOP],
  // Any side other than Top gets the note for the middle column.
  noteOf: (side) => text(side === PassRewardType.Top ? TOP_NOTE : SUPER_NOTE),
  levelsName: LEVELS,
  offerStays: true,
});

export const SnowmanMakePassPanel = pass.Main;
export const SnowmanMakePassBuyLvPanel = pass.Levels;
export const SnowmanMakePassRechargePanel = pass.Sale;
export const SnowmanMakePassTaskPanel = pass.Tasks;
