/*
 * Asks the player what to do with a new piece and passes the answer to callbacks supplied by the
 * opener. OnOpen stores the piece, the callbacks and the preset, and refresh compares the piece
 * with the one worn in that preset. After a replacement, EQUIP_REPLACE puts the old piece in its
 * place and the question is asked again; without a piece the window closes. The flag isOprate
 * links the decisions to OnClose, which stops automatic opening if the window closes while the
 * flag is still false.
 */
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { UIUtils } from '../../core/ui/UIUtils';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { LayerManager } from '../../core/view/LayerManager';
import { type DisplayObject, type Point, storage } from '../../engine';
import { openPlanList } from '../presets/planList';
import { type Equip, EquipModel } from './EquipModel';

type SaleCall = (equip: Equip, plan: number) => void;
type EquipCall = (equip: Equip, from: Point, plan: number) => void;

const SECOND_PLAN = 123;

export interface EquipReplaceView extends EquipReplaceViewSkin {}
/** Compares a new piece with the equipped one. The player equips or sells it. */
export class EquipReplaceView extends BaseEuiView {
  static override LAYER_LEVEL = LayerManager.UI_Main_Up;
  static override VIEW_POP_ANIMATION_SHOW = false;
  /**
   * The entry holds the text 'true' or 'false'. Anything except 'false', including a missing
   * entry, counts as on.
   */
  static readonly AUTO_SALE_KEY = 'EQUIP_REPLACE_AUTO_SALE';
  /**
   * Whether replaced pieces are sold automatically. On by default: otherwise beginners would have to decide twice about each better piece.
   */
  static isAutoSale = (): boolean => storage.getItem(EquipReplaceView.AUTO_SALE_KEY) !== 'false';

  private equip: Equip | null | undefined;
  private planId = 0;
  /** Whether the player has decided. */
  private isOprate = false;
  private saleCall: SaleCall | undefined;
  private replaceCall: EquipCall | undefined;
  private onlyEquipCall: EquipCall | undefined;

  protected override initUI(): void {
    this._AddClick(this.bg, this.goAway);
    this._AddClick(this.saleBtn, this.sell);
    this._AddClick(this.replaceBtn, this.replace);
    this._AddClick(this.planBtn, () =>
      openPlanList(this.planBtn, this, this.planId, (plan) => {
        this.planId = plan;
        this.refresh();
      }),
    );
    this._AddChange(this.autoSaleBox, () =>
      storage.setItem(EquipReplaceView.AUTO_SALE_KEY, String(this.autoSaleBox.selected)),
    );
  }

  protected override OnOpen(
    equip: Equip,
    saleCall: SaleCall,
    replaceCall: EquipCall,
    onlyEquipCall: EquipCall,
    isEmpty = false,
    plan = GameModules.PresetModel?.GetCurPlan() ?? 0,
  ): void {
    // The flag is reset because OnResume comes through here too, and a decision about the previous
    // piece must not count for this one.
    Object.assign(this, { equip, saleCall, replaceCall, onlyEquipCall, isOprate: false });
    this.planId = plan;
    this.currentState = isEmpty ? 'getNew' : 'replace';
    this.observe(MessageDef.EQUIP_REPLACE, this.showOther);
    this.observe(MessageDef.CLOSE_EQUIP_REPLACE_VIEW, this.goAway);
    this.observe(MessageDef.EQUIP_SALE_RESPONSE, this.sold);
    this.refresh();
  }

  protected override OnResume(...args: Parameters<EquipReplaceView['OnOpen']>): void {
    this.OnOpen(...args);
  }

  /**
   * Looked up anew at each access, so it follows changes of the piece, the chosen preset and the
   * equipment.
   */
  private get worn(): Equip | undefined {
    return this.equip ? GameModules.EquipModel.getMapEquipInfo(this.equip.type, this.planId) : undefined;
  }

  /** Whether the window asks about one of these pieces. */
  asksAbout(pieces: readonly Equip[]): boolean {
    return pieces.some(({ uid }) => uid === this.equip?.uid);
  }

  private refresh(): void {
    const { equip, worn, planId } = this;
    if (!equip) {
      this.CloseSelf();
      return;
    }
    // Equal power does not count as better: a piece worth 500 against a worn one worth 500 gives
    // the state 'worse'.
    const isBetter = !worn || EquipModel.calPower(equip, true) > EquipModel.calPower(worn, true);
    this.currentState = worn ? (isBetter ? 'replace' : 'worse') : 'getNew';
    this.planBtn.label = GameModules.PresetModel?.GetPlanName(planId) ?? '';
    UIUtils.setIncludeInLayoutVisible(this.planGroup, !!GameModules.UnlockSystem?.isSystemUnlock(SECOND_PLAN));
    // The order matters, since setData would wipe out the marks and the power figure that
    // compareInfo adds.
    this.newPanel.setData(equip, false);
    this.newPanel.compareInfo(worn);
    if (worn) this.wornPanel.setData(worn, true);
    this.autoSaleBox.selected = EquipReplaceView.isAutoSale();
  }

  // ---- decisions

  private sell(): void {
    // Set before the callback, so that OnClose already sees the decision if the callback leads to
    // closing.
    this.isOprate = true;
    if (this.equip) this.saleCall?.(this.equip, this.planId);
  }

  private replace(): void {
    const { equip, worn, planId } = this;
    if (!equip) return;
    this.isOprate = true;
    GameModules.SoundManager?.PlayEffect('effect_equip_mp3');
    const { equipItem } = this.newPanel;
    // Centre of the new piece's picture in global coordinates, where the flying animation can
    // start.
    const from = equipItem.localToGlobal(equipItem.width / 2, equipItem.height / 2);
    // The slot in the chosen preset decides, not the current preset: the same piece may replace
    // one in the first preset and fill an empty slot in the second.
    (worn ? this.replaceCall : this.onlyEquipCall)?.(equip, from, planId);
  }

  private goAway(): void {
    dispatch(MessageDef.SHOW_EQUIP_WAITING);
    this.CloseSelf();
  }

  /** Closes the question without an answer. Unlike closing it by hand, this does not end automatic opening. */
  takeBack(): void {
    // Sets only the flag; closing is a separate step, as in sold.
    this.isOprate = true;
  }

  /** Asks about the replaced piece. */
  private showOther(equip: Equip | undefined): void {
    this.equip = equip;
    this.refresh();
  }

  private sold(uids: readonly number[]): void {
    // Sales of other pieces leave the question open.
    if (!this.equip || !uids.includes(this.equip.uid)) return;
    this.takeBack();
    this.CloseSelf();
  }

  protected override OnClose(): void {
    const automation = registry.get('OpenBoxAutoSettingModel');
    // Automatic opening would otherwise go on although the player dismissed the question
    // unanswered.
    if (!this.isOprate && automation?.isOpen) automation.isOpen = false;
  }

  GetGuideTarget(): Record<number, DisplayObject | null> {
    // Step 1 has no target if the new piece is not better than the worn one.
    return { 1: this.currentState === 'worse' ? null : this.replaceBtn };
  }
}
