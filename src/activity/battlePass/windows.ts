import { say } from '../../core/text/say';
import { Util } from '../../core/util/Util';
import { passWindows } from '../base/passes';
import { BATTLE_PASS } from './rules';
import type { WarOrderData } from './WarOrderData';

const FREE = 30033946; // 初心
const SUPER = 30033947; // 灵霄
const TOP = 30033948; // 九天
/** The position of the levels below the suit, or at the top without one. */
const [BELOW_SUIT, AT_TOP] = [488, 164];

const pass = passWindows({ type: BATTLE_PASS, title: () => say('云游战令'), names: [FREE, SUPER, TOP] });

export interface WarOrderMainView extends Omit<WarOrderMainViewSkin, 'commonWin'> {}
/** Season pass, with its outfit above the levels. */
export class WarOrderMainView extends pass.Main {
  protected override draw(data: WarOrderData): void {
    const { suit } = data;
    Util.setIncludeInLayoutVisible(this.suitGroup, !!suit);
    this.passGroup.top = suit ? BELOW_SUIT : AT_TOP;
    if (suit) {
      this.sceneImg.source = suit.theme === 1 ? 'scene_snow_png' : 'scene_palace_png';
      this.suit.show(suit);
    }
    super.draw(data);
  }
}
export const WarOrderBuyLvView = pass.Levels;
export const WarOrderRewardShowPanel = pass.Sale;
export const WarOrderTaskListPanel = pass.Tasks;
