import { say } from '../../core/text/say';
import { passWindows } from '../base/passes';
import { PassRewardType } from '../base/passes/rules';
import { SNOWMEN } from './rows';

const FREE = 30034257; // 初雪
const SUPER = 30034258; // 凌霜
const TOP = 30034259; // 隆冬

const pass = passWindows({
  type: SNOWMEN,
  title: () => say('雪人战令'),
  names: [FREE, SUPER, TOP],
  noteOf: (side) => (side === PassRewardType.Top ? say('还可查看每个雪人的配方') : ''),
  offerStays: true,
});

export const SnowmanMakePassPanel = pass.Main;
export const SnowmanMakePassBuyLvPanel = pass.Levels;
export const SnowmanMakePassRechargePanel = pass.Sale;
export const SnowmanMakePassTaskPanel = pass.Tasks;
