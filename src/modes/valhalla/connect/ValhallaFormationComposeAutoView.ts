/*
 * Shows what merging up to a chosen level would yield and cost, and sends the request on
 * confirmation. The level is restored from local storage on opening, and the plan is computed from
 * the model's links and the extra item in the bag. Changes to either, or to the level, run
 * updateUI, which plans again and redraws gains and costs.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { UserInfo } from '../../../core/session/UserInfo';
import { say } from '../../../core/text/say';
import { text, tip } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { type DisplayObject, storage } from '../../../engine';
import { itemName } from '../../../ui/details';
import { openDropDown } from '../../../ui/popups/lists/dropDown';
import { PopupScrollList } from '../../../ui/popups/lists/PopupList';
import { linkData } from '../board/links';
import { NONE } from '../boards/rules';
import { type Composing, gainsOf, planComposing } from './composing';
import { costsOf } from './ValhallaFormationComposePanel';

const TITLE = 30036147; // 一键合成
const NOTHING = 30036152; // 没有阵纹能合成到这一级
const LEVEL = 30020021; // {0}级

const model = () => GameModules.ValhallaFormationModel;
const base = () => GameModules.Config.ValhallaFormationBaseConfig;

export interface ValhallaFormationComposeAutoView extends ValhallaFormationComposeAutoViewSkin {}
/** Merges all possible links up to a level. */
export class ValhallaFormationComposeAutoView extends BaseEuiView {
  private selectLv = 0;

  /**
   * Any argument except an explicit false lets the unlock check show its message. A missing model
   * counts as locked.
   */
  static override openCheck(showTip: unknown = true): boolean {
    return !!model()?.isUnlockFormation(showTip !== false);
  }

  /**
   * Includes user and server, so each character keeps its own level on a shared device.
   */
  static autoComposeLvLocalKey(): string {
    return `ValhallaFmtAutoComposeLv_${UserInfo.UserID}_${UserInfo.ServerID}`;
  }

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddClick(this.btnCancel, this.CloseSelf);
    this._AddClick(this.btnLevel, this.choose);
    this._AddClick(this.btnConfirm, this.compose);
  }

  protected override OnOpen(): void {
    this.commonWin.Title = text(TITLE);
    const { quickUpgradeLevel: [least, most] = [0, 0], extraLevelItem } = base() ?? {};
    const stored = Number(storage.getItem(ValhallaFormationComposeAutoView.autoComposeLvLocalKey()));
    // With a range of 3 to 10, a stored 7.9 becomes 7. Unreadable text turns into NaN, which fails
    // both comparisons and falls back to the lower of 10 and the cap.
    this.selectLv = stored >= least && stored <= most ? Math.floor(stored) : Math.min(most, this.cap);
    this.observe(MessageDef.VALHALLA_FORMATION_CONNECT_ITEM_UPDATE, this.updateUI);
    // The plan depends on the extra item too, whose updates arrive under a message name ending in
    // its id.
    this.observe(`${MessageDef.ITEM_UPDATE}${extraLevelItem}`, this.updateUI);
    this.updateUI();
  }

  /** Highest selectable level: one above the player's best. */
  private get cap(): number {
    const { filterLevelInitial = 0, filterLevel = [] } = base() ?? {};
    // With an initial level of 5 and a last filter level of 10, a best link of 7 gives 8, a best
    // of 2 gives 5, and a best of 10 stays at 10.
    return Math.min(filterLevel.at(-1) ?? 0, Math.max(filterLevelInitial, model().getSelfMaxConnectLv() + 1));
  }

  /**
   * Plans anew on every access, so callers read it once and use that result throughout.
   */
  private get plan(): Composing {
    const free = new Map(
      model()
        .getConnectDataList()
        .map(({ id, count }) => [id, count]),
    );
    const material = GameModules.ItemModel.GetItemCount(base()?.extraLevelItem ?? 0);
    return planComposing(GameModules.Config, this.selectLv, (id) => free.get(id) ?? 0, material);
  }

  private updateUI(): void {
    const { plan } = this;
    const gains = gainsOf(plan);
    const costs = costsOf([{ id: base()?.extraLevelItem ?? 0, count: plan.spent }]);
    this.btnLevel.label = text(LEVEL, this.selectLv);
    // Highest ids come first.
    this.gainList.updateData(gains.sort((a, b) => b.id - a.id).map(linkData));
    Util.setIncludeInLayoutVisible(this.gainScroller, gains.length > 0);
    Util.setIncludeInLayoutVisible(this.emptyLab, !gains.length);
    // A nonzero missing means the links would suffice and only the extra item is short.
    this.emptyLab.text = plan.missing
      ? say('阵纹已够，但{0}不足', itemName(base()?.extraLevelItem ?? 0))
      : say('没有阵纹能合成到这一级，派遣英灵可得到更多');
    this.costList.updateData(costs);
    Util.setIncludeInLayoutVisible(this.costList, costs.length > 0);
  }

  private choose(): void {
    const [least = 0, most = 0] = base()?.quickUpgradeLevel ?? [];
    // With least 3, most 10 and a cap of 6, this lists 3, 4, 5 and 6. A cap below least gives an
    // empty list.
    const levels = Array.from({ length: Math.min(most, this.cap) - least + 1 }, (_, i) => least + i);
    openDropDown(this.btnLevel, {
      list: new PopupScrollList(),
      host: this,
      up: true,
      entries: levels.map((level) => ({ str: text(LEVEL, level) })),
      selected: levels.indexOf(this.selectLv),
      choose: (index) => {
        // An index outside the list keeps the current level.
        this.selectLv = levels[index] ?? this.selectLv;
        storage.setItem(ValhallaFormationComposeAutoView.autoComposeLvLocalKey(), String(this.selectLv));
        this.updateUI();
      },
    });
  }

  /**
   * Plans again at the tap, so the decision rests on the current links and items. Without gains
   * nothing is sent: the missing amount of the extra item is checked first, and the message that
   * nothing can be merged follows only if that check passes.
   */
  private compose(): void {
    const { plan } = this;
    if (gainsOf(plan).length) {
      // Keep the window open if another merge is still pending.
      if (model().sendConnectUpgrade(NONE, NONE, this.selectLv)) this.CloseSelf();
    } else if (GameModules.ItemModel.checkItemEnough(base()?.extraLevelItem ?? 0, plan.missing)) {
      tip(NOTHING);
      model().triggerComposePackage();
    }
  }

  GetGuideTarget(): Record<number, DisplayObject> {
    return { 1: this.btnConfirm };
  }
}
