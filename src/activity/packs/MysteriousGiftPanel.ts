/*
 * Draws a winding road of gift stages and lets the player take the current one. `draw` finds each
 * stage's state by comparing its id with `getCurId()` and stores it at the place given by
 * `slotOf`; the cells show that place and call `take` on a tap. `take` starts a payment, claims at
 * once or shows an advert first. Nothing here advances the current id, which is read from the
 * activity data each time.
 */
import { GameModules } from '../../core/modules/GameModules';
import { UIUtils } from '../../core/ui/UIUtils';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { eventWindow, Guard } from '../base/eventWindow';
import { ActivityMysteriousGiftData } from './data';
import { MysteriousGiftCostType, STAGE_ADVERT, STAGES, type StageRow, slotOf } from './rules';

const HELP = 50;

enum MysteriousGiftCellState {
  Lock = 1,
  Recieve = 2,
  Finish = 3,
}

interface Stage {
  cfgDt: StageRow;
  state: MysteriousGiftCellState;
  isLast: boolean;
  take(): void;
}

const payIdOf = (shopId: number): number => GameModules.Config.ShopConfig?.[shopId]?.payId ?? 0;

/**
 * The keys are the values of `MysteriousGiftCellState` and the strings name states of the skin, so
 * a new state needs an entry here too.
 */
const STATES = { 1: 'lock', 2: 'receive', 3: 'finish' } as const;
/** Rotation of the path at each position in two rows, in degrees. */
const WAYS = [0, 90, 90, 180];

export interface MysteriousGiftCell extends MysteriousGiftCellSkin {}
export class MysteriousGiftCell extends ItemRenderer<Stage | null> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.buyBtn.addClickEvent(() => this.data?.take());
  }

  protected override dataChanged(): void {
    const { data } = this;
    // At the turns of the path a place can be empty.
    this.wholeGroup.visible = !!data;
    if (!data) return;
    const { cfgDt, state, isLast } = data;
    this.currentState = STATES[state];
    this.rewardList.updateData(cfgDt.rewards);
    this.arrowImg.visible = !isLast;
    // The path repeats every four places: index 6 is drawn like 2, with the arrow turned by 90
    // degrees at 140, 218, and index 7 like 3, turned by 180 at −16, 100.
    const place = this.itemIndex % 4;
    this.arrowImg.rotation = WAYS[place];
    const beside = place === 0 ? 296 : -16;
    Object.assign(this.arrowImg, place === 1 || place === 2 ? { x: 140, y: 218 } : { x: beside, y: 100 });
    if (cfgDt.type === MysteriousGiftCostType.AD) this.buyBtn.setAd();
    else if (cfgDt.type === MysteriousGiftCostType.Free) this.buyBtn.setFree();
    else this.buyBtn.setPriceById(payIdOf(cfgDt.shopId));
    const isFree = cfgDt.type === MysteriousGiftCostType.Free;
    // A current stage that costs money or an advert gets no dot.
    UIUtils.ShowRedPoint(this.buyBtn, state === MysteriousGiftCellState.Recieve && isFree);
  }
}

export interface MysteriousGiftPanel extends MysteriousGiftPanelSkin {}
/** A road of gifts: some are free, some cost an advert or money, and each opens the next. */
export class MysteriousGiftPanel extends eventWindow<ActivityMysteriousGiftData>({
  type: STAGES,
  guard: Guard.Quiet,
  events: ['Recharge_Info_Update'],
}) {
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this.mWindowHelpId = HELP;
  }

  protected override OnOpen(...args: unknown[]): void {
    super.OnOpen(...args);
    // The current id can exceed the number of stages. With 10 stages and id 11 the list moves to
    // stage 10, which takes the count as the highest id.
    if (this.activity) this.list.moveToIndex(slotOf(Math.min(this.activity.getCurId(), this.activity.stages.length)));
  }

  protected draw(data: ActivityMysteriousGiftData): void {
    const { stages } = data;
    const now = data.getCurId();
    const { Lock, Recieve, Finish } = MysteriousGiftCellState;
    // Reaches up to the highest slot in use, and places no stage fills stay null. Without stages
    // `Math.max` would give −Infinity, an invalid length, if the 0 were not there.
    const places = Array<Stage | null>(Math.max(0, ...stages.map(({ id }) => slotOf(id) + 1))).fill(null);
    for (const [i, cfgDt] of stages.entries()) {
      // With 3 as the current id, stage 2 is finished, 3 can be received and 4 is locked.
      const state = cfgDt.id === now ? Recieve : cfgDt.id > now ? Lock : Finish;
      places[slotOf(cfgDt.id)] = { cfgDt, state, isLast: i === stages.length - 1, take: () => this.take(cfgDt) };
    }
    this.list.updateData(places);
  }

  private take({ id, type, shopId }: StageRow): void {
    const { activity } = this;
    // Checked at the tap, because the current id may have moved on since the cell was drawn. A
    // missing activity gives undefined, which matches no stage.
    if (id !== activity?.getCurId()) return;
    const { RECIEVE } = ActivityMysteriousGiftData;
    // `payIdOf` gives 0 for an entry without a `payId`; the shop id itself is then used.
    if (type === MysteriousGiftCostType.Recharge) GameModules.RechargeModel.sendRecharge(payIdOf(shopId) || shopId);
    else if (type === MysteriousGiftCostType.Free) this.operate(RECIEVE);
    else {
      const { AdModel: adverts } = GameModules;
      // The window may be closed by then, because the connection was lost during the advert.
      const seen = (): void => {
        // Uses the activity held since the tap and asks again whether it is available, as time has
        // passed during the advert.
        if (activity.checkActivityAvailable(true))
          GameModules.ActivityModel.claimOne(activity.id, RECIEVE, 0, 0, () => adverts.countAd(STAGE_ADVERT));
      };
      adverts.showRewardAd(STAGE_ADVERT, seen, undefined, false, false);
    }
  }
}
