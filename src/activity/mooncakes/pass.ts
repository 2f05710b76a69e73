import { say } from '../../core/text/say';
import { passWindows } from '../base/passes';
import { PassRewardType } from '../base/passes/rules';
import { ActivityMooncakeMakeData } from './ActivityMooncakeMakeData';
import { MOONCAKES } from './rules';

const activity = () => ActivityMooncakeMakeData.getActivityData();

/** Describes how each side makes guessing easier, in addition to its rewards. */
function noteOf(side: PassRewardType): string {
  const { redressTimes, quickUnlockTimes } = activity()!.getConfig();
  return side === PassRewardType.Top
    ? say('还可直接揭秘{0}次配方', quickUnlockTimes)
    : say('还可返还{0}次失败的材料', redressTimes);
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
