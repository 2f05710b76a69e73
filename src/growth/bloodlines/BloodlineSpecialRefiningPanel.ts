/*
 * Lets the player choose one attribute of a bloodline and pay to refine it again. The uid is
 * passed on opening and stays fixed, while the bloodline itself is read anew for each refresh and
 * each attempt. A tap changes the chosen index and redraws the list; the button checks choice,
 * lock and price in that order, then asks before sending.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { TextFlowUtils } from '../../core/text/TextFlowUtils';
import { text, tip } from '../../core/text/words';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import type { ItemTapEvent } from '../../engine';
import { askCostOnceADay } from '../../ui/popups/warn/questions';
import { Place, placesOf } from './BloodlineRefiningItem';

const EXPLAINED = 30036759; // 选择一条属性重新淬炼，必得|C:0x7a5a1e&T:宝级|以上
const SURE = 30036760; // 以太初血珀重炼所选的属性？
const LOCKED = 30036761; // 上锁的属性不能重炼
const NONE = -1;

export interface BloodlineSpecialRefiningPanel extends BloodlineSpecialRefiningPanelSkin {}
/** Refines a single attribute again. */
export class BloodlineSpecialRefiningPanel extends BaseEuiView {
  static override VIEW_POP_ANIMATION_SHOW = false;
  private uid = 0;
  /**
   * Index into the filtered places, or NONE. It is also the index that is sent.
   */
  private chosen = NONE;

  protected override initUI(): void {
    this._AddClick(this.backBtn, this.CloseSelf);
    this._AddClick(this.refineBtn, this.refine);
    this._AddItemClick(this.list, ({ itemIndex }: ItemTapEvent) => {
      // A second tap on the chosen row clears the choice.
      this.chosen = itemIndex === this.chosen ? NONE : itemIndex;
      this.refresh();
    });
  }

  protected override OnOpen(uid = 0): void {
    const cost = GameModules.Config.BloodlineBaseConfig?.specialRefine;
    if (!cost) {
      this.CloseSelf();
      return;
    }
    this.uid = uid;
    this.chosen = NONE;
    this.costItem.setPropData(cost);
    this.descLab.textFlow = TextFlowUtils.generateTextFlow(text(EXPLAINED));
    this.observe(MessageDef.BLOODLINE_REFINING_LOCK_UPDATE, () => this.refresh());
    this.observe(MessageDef.BLOODLINE_INFO_UPDATE, () => this.refresh());
    this.refresh();
  }

  private get places() {
    const bloodline = GameModules.BloodlineModel.getBloodlineDataByUid(this.uid);
    return bloodline ? placesOf(bloodline).filter(({ type }) => type !== Place.Closed) : [];
  }

  private refresh(): void {
    // Without a choice no row is dimmed. With row 1 of 3 chosen, rows 0 and 2 are.
    const { chosen } = this;
    this.list.updateData(
      this.places.map((place, i) => ({
        ...place,
        chosen: i === chosen,
        dimmed: chosen !== NONE && i !== chosen,
      })),
    );
  }

  private refine(): void {
    // Copied before the question is asked, so the request concerns the attribute that was chosen
    // at the tap.
    const { uid, chosen } = this;
    const cost = GameModules.Config.BloodlineBaseConfig?.specialRefine;
    // NONE is -1, which finds nothing in the array and so leads to the tip.
    const place = this.places[chosen];
    if (!cost) return;
    if (!place) tip(say('请先选择要重炼的一项'));
    else if (place.attrInfo?.lock) tip(LOCKED);
    else if (GameModules.ItemModel.checkItemEnough(cost.id, cost.count))
      askCostOnceADay('BloodlineSpecialRefine', text(SURE), [cost], () => {
        GameModules.BloodlineModel.sendSpecialRefining(uid, chosen);
        this.CloseSelf();
      });
  }
}
