/*
 * Changes the shape of a picked link, either to a random shape or to one chosen in a separate
 * window. Both buttons end in transform, which checks the price and sends the request. The reply
 * goes to showResult, which plays the animation, reveals the new link halfway and then opens the
 * reward window. The finish field holds the closure of the running animation, and comparing
 * against it keeps callbacks of an older animation from touching a newer one.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { tip } from '../../../core/text/words';
import { BaseView } from '../../../core/view/BaseView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { GetRewardView } from '../../../ui/popups/rewards/GetRewardView';
import type { RewardInfo } from '../../../ui/popups/rewards/rewardList';
import { playOnce } from '../../../ui/spine';
import { openWindow } from '../../../ui/windows';
import { linkData } from '../board/links';
import { LINK, NONE } from '../boards/rules';
import { changeRow } from './composing';
import { costsOf } from './ValhallaFormationComposePanel';

const NAME = 30036129; // 化形
const CHOOSE = 30036131; // 请先选择一枚阵纹
const WISH = 30036162; // 请先选择想要的走向
const SAME = 30036169; // 它已经是这个走向了
const UNFIT = 30036170; // 这个等级的阵纹不能化形
/** Animation event at which the new shape appears. */
const TURNED = 'e_hit';

const model = () => GameModules.ValhallaFormationModel;
const tables = () => GameModules.Config;

interface TransformItem {
  /** 0 for none. */
  id: number;
  /** Random result, shown as unknown. */
  isUnknow?: boolean;
}

export interface ValhallaFormationTransformItem extends ValhallaFormationTransformItemSkin {}
/** Link whose shape is changed, or its result. */
export class ValhallaFormationTransformItem extends ItemRenderer<TransformItem> {
  protected override dataChanged(): void {
    const { id, isUnknow = false } = this.data;
    this.linkItem.data = id ? linkData({ id, count: 0 }) : {};
    // A link hides both pictures. Without one, isUnknow decides which of the two is visible, so
    // they don't appear together.
    this.imgUnknow.visible = !id && isUnknow;
    this.imgEmpty.visible = !id && !isUnknow;
  }
}

export interface ValhallaFormationTransformPanel extends ValhallaFormationTransformPanelSkin {}
/** Changes the shape of a link, randomly or to a chosen one. */
export class ValhallaFormationTransformPanel extends BaseView {
  static override NAME = NAME;
  /**
   * Shape confirmed in the wish window. NONE means no wish, and opening the page resets it.
   */
  private wishShape = NONE;
  /** Finishes the running animation. */
  private finish: (() => void) | undefined;

  protected override childrenCreated(): void {
    super.childrenCreated();
    // Passing NONE as the shape asks for a random result.
    this._AddClick(this.btnTransform, () => this.transform(NONE));
    this._AddClick(this.btnTransformWish, this.transformWished);
    this._AddClick(this.groupWish, this.wish);
  }

  protected override OnOpen(): void {
    this.observe(MessageDef.VALHALLA_FORMATION_CONNECT_ITEM_UPDATE, this.linksChanged);
    this.observe(MessageDef.VALHALLA_FORMATION_INFO_UPDATE, this.linksChanged);
    this.wishShape = NONE;
    const { deformLevel = [] } = tables().ValhallaFormationBaseConfig ?? {};
    this.picker.begin({
      // Links can be changed at the levels listed in deformLevel. If the list is missing, the
      // empty default blocks every link.
      isBlocked: (id) => !deformLevel.includes(model().getConnectItemLevelById(id)),
      why: UNFIT,
      onlyForms: true,
      chosen: () => this.updateUI(),
    });
    this.updateUI();
  }

  private linksChanged(): void {
    this.picker.update();
    this.updateUI();
  }

  private updateUI(): void {
    const { selectId: id } = this.picker;
    // Without a selection there is no row, and the empty defaults clear both cost lists.
    const { exchangeOnce = [], exchangeSpecify = [] } = changeRow(tables(), id) ?? {};
    this.leftItem.data = { id };
    // A redraw puts the result cell back to unknown. The real link is filled in by showResult once
    // the animation reaches TURNED.
    this.rightItem.data = { id: 0, isUnknow: true };
    this.costList.updateData(costsOf(exchangeOnce));
    this.wishCostList.updateData(costsOf(exchangeSpecify));
    // The wish is shown by the level 1 link of that shape, whatever the level of the selected
    // link. An id of 0 leaves the icon blank and shows wishEmpty.
    const wished = this.wishShape === NONE ? 0 : model().getConnectItemIdByShapeAndLevel(this.wishShape, 1);
    this.wishIcon.source = wished > 0 ? ResDataPath.GetImgByID(wished) : '';
    this.wishEmpty.visible = wished <= 0;
  }

  /**
   * The shape also selects the price: exchangeOnce for a random result and exchangeSpecify for a
   * chosen one. Nothing is sent if checkItemsEnough returns false.
   */
  private transform(shape: number): void {
    const { selectId: id } = this.picker;
    const row = changeRow(tables(), id);
    if (!row) tip(CHOOSE);
    else if (GameModules.ItemModel.checkItemsEnough(shape === NONE ? row.exchangeOnce : row.exchangeSpecify))
      // If the player has closed the page, show the result in a reward window.
      model().sendConnectTransform(id, shape, (reply) =>
        this.m_IsOpen ? this.showResult(reply) : GetRewardView.Open(reply.rewardInfo),
      );
  }

  /**
   * Checks for a link, then for a wish, then that the two differ, so a link of shape 13 with wish
   * 13 ends with SAME and costs nothing.
   */
  private transformWished(): void {
    const { selectId: id } = this.picker;
    if (!id) tip(CHOOSE);
    else if (this.wishShape === NONE) tip(WISH);
    else if (model().getConnectItemShapeById(id) === this.wishShape) tip(SAME);
    else this.transform(this.wishShape);
  }

  private wish(): void {
    // The callback runs when the player confirms. Confirming without a tapped shape passes NONE,
    // which clears an earlier wish.
    openWindow('ValhallaFormationTransformWishView', this.picker.selectId, (shape: number) => {
      this.wishShape = shape;
      this.updateUI();
    });
  }

  /** Plays the transformation and then shows the result. Closing the page or starting the next one skips the animation. */
  private showResult({ rewardInfo }: { rewardInfo: RewardInfo }): void {
    // Ends an animation that is still running, so its reward window opens before this reply takes
    // over the effects and the field.
    this.finish?.();
    // The reward may hold other items too, so this keeps entries of type LINK and takes the last
    // one.
    const link = rewardInfo.items?.filter(({ id }) => tables().AssetsConfig?.[id]?.type === LINK).at(-1);
    if (!link) {
      this.updateUI();
      return;
    }
    const finish = (): void => {
      // This closure can be called by the next reply, by closing the page and by the end of the
      // track. The first call clears the field, so later ones return here. Comparing with the
      // closure itself also stops an old track from ending a newer animation.
      if (this.finish !== finish) return;
      this.finish = undefined;
      this.spEff3.visible = false;
      GetRewardView.Open(rewardInfo);
      this.updateUI();
    };
    // Has to be set before the track callbacks run, because both compare the field with this
    // closure.
    this.finish = finish;
    void playOnce(this.spEff1, 'a_1');
    void playOnce(this.spEff2, 'a_2');
    const track = this.spEff3.setAnimation(0, 'a_3', false);
    this.spEff3.visible = true;
    void track.waitNamedEvent(TURNED).then(() => {
      // If the animation was skipped before this event, the cell already belongs to a later state
      // and must not be overwritten.
      if (this.finish === finish) this.rightItem.data = { id: link.id };
    });
    void track.waitTrackDispose().then(finish);
  }

  protected override OnClose(): void {
    // Closing during the animation opens the reward window at once, so the player still sees what
    // was gained.
    this.finish?.();
  }
}
