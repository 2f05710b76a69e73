import { text } from '../../core/text/words';
import { passWindows } from '../base/passes';
import { PassRewardType } from '../base/passes/rules';
import { ActivityMooncakeMakeData } from './ActivityMooncakeMakeData';
import { MOONCAKES } from './rules';

const activity = () => ActivityMooncakeMakeData.getActivityData();

const SUPER_NOTE = 30034213; // 还可返还{1}次失败的材料
const TOP_NOTE = 30034214; // 还可直接揭秘{1}次配方

/** Describes how each side makes guessing easier, in addition to its rewards. `{0}` of the texts is a colour for markup. */
function noteOf(side: PassRewardType): string {
  const { look } = activity()!;
  const { redressTimes, quickUnlockTimes } = activity()!.getConfig();
  return side === PassRewardType.Top
    ? text(TOP_NOTE, look.passLabColor, quickUnlockTimes)
    : text(SUPER_NOTE, look.passLabColor, redressTimes);
}

const LEVELS = 30034215; // 礼签等级

const pass = passWindows({
  type: MOONCAKES,
  names: () => activity()?.look.passNameList ?? [],
  noteOf,
  levelsName: LEVELS,
  offerStays: true,
});

export interface MooncakeMakePassPanel extends MooncakeMakePassPanelSkin {}
/** The levels of the festival's pass, under its sky. */
export class MooncakeMakePassPanel extends pass.Main {
  protected override draw(data: ActivityMooncakeMakeData): void {
    const { skin } = data.getConfig();
    this.skyImg.source = `festival_sky_${skin}_png`;
    this.pieceImg.source = `${ActivityMooncakeMakeData.getIconRes(skin, 4, false, true)}_png`;
    super.draw(data);
  }
}

export const MooncakeMakePassBuyLvPanel = pass.Levels;
export const MooncakeMakePassRechargePanel = pass.Sale;
export const MooncakeMakePassTaskPanel = pass.Tasks;
