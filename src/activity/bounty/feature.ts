/*
 * Registers the icons of the jade event and of the rebate panel, together with their red dots.
 */
import { feature } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import { AppInfo } from '../../launcher/app/AppInfo';
import { activity } from '../../ui/entries/activity';
import { entry } from '../../ui/entries/entry';
import { Type } from '../../ui/entries/popRules';
import { BountyWelfarePanel } from './BountyWelfarePanel';

export const BountyWelfareIconRule = activity({ type: 12, window: 'BountyWelfarePanel' });

const pop = Type();

export const OldPlayerRewardIconRule = pop(
  entry({
    window: 'OldPlayerRewardPanel',
    // Needs both the switch and an unclaimed rebate. While `TaskModel` does not exist, the
    // comparison with undefined is false and the entry stays hidden.
    shown: () => AppInfo.params.rebateSwitch > 0 && GameModules.TaskModel?.getRebateValue() > 0,
    // Constant, because the entry is shown only while a rebate is waiting.
    red: () => true,
  }),
);

/** Rewards for spent jade. */
export const bounty = feature({
  red: {
    OldPlayerRewardBtn: OldPlayerRewardIconRule.checkShowRedPoint,

    BountyWelfare: BountyWelfarePanel.checkShowRedPoint,
  },
});
