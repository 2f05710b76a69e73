import { passWindows } from '../base/passes';
import { BATTLE_PASS } from './rules';

const [TITLE, FREE, SUPER, TOP] = [30033945, 30033946, 30033947, 30033948];

const pass = passWindows({ type: BATTLE_PASS, title: TITLE, names: [FREE, SUPER, TOP] });

export const WarOrderMainView = pass.Main;
export const WarOrderBuyLvView = pass.Levels;
export const WarOrderRewardShowPanel = pass.Sale;
export const WarOrderTaskListPanel = pass.Tasks;
