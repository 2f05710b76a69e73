/*
 * Shows the activity pass as a list of steps, each with a free side and a side for owners of the
 * pass, and offers the pass in a separate window. Both windows read the same
 * `ActivityActivationData`: `draw` turns its points, claims and purchase state into steps, and a
 * tap either claims or opens the offer.
 */
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { Util } from '../../core/util/Util';
import { rewardState } from '../../ui/progress/MilestoneBar';
import { firstStepOf, type TrackStep, waysOf } from '../../ui/progress/TrackRow';
import { openWindow } from '../../ui/windows';
import { eventPage, Guard } from '../base/eventWindow';
import { allOf, type Offer, offerWindow } from '../base/passes/OfferWindow';
import { ActivityActivationData } from './ActivityActivationData';
import { ACTIVATION } from './rules';

const TAB = 30033608; // 通行证

export interface ActivationPassPanel extends ActivationPassPanelSkin {}
/** Rewards for activity points over several days, with more for owners of the pass. */
export class ActivationPassPanel extends eventPage<ActivityActivationData>({
  type: ACTIVATION,
  guard: Guard.Quiet,
  events: ['Recharge_Info_Update'],
}) {
  static override NAME = TAB;

  static checkShowRedPoint = (): boolean => !!ActivityActivationData.getActivityData()?.checkHaveActivationReward();

  /** Whether to offer the pass: once a day, until the player has bought it. */
  static checkPop(): boolean {
    const data = ActivityActivationData.getActivityData();
    return !!data && !data.isBuy() && !ActivationPassBuyWin.isMuted();
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    // The recharge id is looked up at the tap, not when the button is created, because it depends
    // on the stage of the activity, which can change.
    this.buyBtn.addClickEvent(() =>
      GameModules.RechargeModel.sendRecharge(this.activity?.getTypeCfg()?.rechargeId ?? 0),
    );
    this.showBtn.addClickEvent(() => openWindow('ActivationPassBuyWin', true));
  }

  protected draw(data: ActivityActivationData): void {
    this.pointLab.text = String(data.getActivationPoint());
    const steps = this.steps(data);
    this.list.updateData(steps);
    // A purchase unlocks rewards of earlier steps. A claim must not move the list.
    const progress = `${data.isBuy()} ${steps.filter(({ isReached }) => isReached).length}`;
    // The list must have its new rows before it moves. With two steps reached, a purchase changes
    // the key from "false 2" to "true 2", while a claim leaves it the same.
    this.scrollOnce(this.list, progress, () => this.list.moveToIndex(firstStepOf(steps)));
    this.buyBtn.setPriceById(data.getTypeCfg()?.rechargeId ?? 0);
    Util.setIncludeInLayoutVisible(this.buyGroup, !data.isBuy());
  }

  /**
   * `getCfg` sorts the steps by points, and `ways` is built from the same order, so index `i`
   * matches in both. With 120 points, steps at 50 and 100 are reached and one at 150 is not. A
   * side without rewards counts as received, so it never looks claimable.
   */
  private steps(data: ActivityActivationData): TrackStep[] {
    const isBought = data.isBuy();
    const points = data.getActivationPoint();
    const cfg = data.getCfg();
    const ways = waysOf(
      points,
      cfg.map(({ param }) => param),
    );
    return cfg.map(({ param, rewards, eRewards }, i) => {
      const isReached = points >= param;
      const { received, eReceived } = data.checkActivationIsReceived(param);
      return {
        label: String(param),
        isReached,
        way: ways[i],
        sides: [
          { rewards, state: rewardState(isReached, received || !rewards.length) },
          {
            rewards: eRewards,
            state: rewardState(isReached && isBought, eReceived || !eRewards.length),
            isLocked: !isBought,
          },
        ],
        // The claim does not name the step that was tapped, so the argument is the same for each
        // row.
        tap: ({ isLocked }) => void (isLocked ? openWindow('ActivationPassBuyWin', true) : this.operate(0)),
      };
    });
  }
}

/** Total rewards of the pass. */
export class ActivationPassBuyWin extends offerWindow<ActivityActivationData>({ type: ACTIVATION }) {
  static override MUTE_KEY = 'ActivationPassRead';

  /**
   * Without a recharge id there is nothing to buy, so the list stays empty. The rewards are
   * gathered from all steps of the stage, including those not reached yet.
   */
  protected override offers(data: ActivityActivationData): Offer[] {
    const payId = data.getTypeCfg()?.rechargeId;
    if (!payId) return [];
    const rewards = allOf(data.getCfg().map(({ eRewards }) => eRewards));
    return [{ name: say('活跃通行证'), rewards, payId, isBought: data.isBuy() }];
  }
}
