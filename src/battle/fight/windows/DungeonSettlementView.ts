import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { showInColumns } from '../../../ui/columns';
import type { ItemIconData } from '../../../ui/items/ItemIcon';

/** A reward, and whether it was doubled. */
export type DoubledReward = Omit<ItemIconData, 'param'> & { param?: boolean | number };

/** Result of a dungeon fight. */
export interface DungeonSettlement {
  /** 1 won, 0 lost, 2 draw. */
  win?: number;
  /** `param` is true for doubled rewards. */
  listReward?: DoubledReward[];
  confirmCallBack?: () => void;
}

const RESULTS: Record<number, readonly [effect: string, picture: string] | undefined> = {
  0: ['sp_ui_zhandoushibai', 'chat_bm_vs2'],
  1: ['sp_ui_zhandoushengli', 'chat_bm_vs'],
  2: ['sp_ui_shengfuweifen', 'chat_bm_vs3'],
};
const COLUMNS = 5;

export interface DungeonItemIcon extends DungeonItemIconSkin {}
/** A reward that may have been doubled. */
export class DungeonItemIcon extends ItemRenderer<DoubledReward> {
  protected override dataChanged(): void {
    this.icon.data = this.data && { ...this.data, param: undefined };
    this.imgDouble.visible = this.data?.param === true;
  }
}

export interface DungeonSettlementView extends DungeonSettlementViewSkin {}
/** The result of a dungeon fight. Subclasses add details for each kind of fight. */
export class DungeonSettlementView<T extends DungeonSettlement = DungeonSettlement> extends BaseEuiView {
  static override VIEW_POP_ANIMATION_SHOW = false;
  protected confirmCallBack: (() => void) | undefined;

  protected override initUI(): void {
    this._AddClick(this.confirmBtn, this.onConfirmBtn);
  }

  protected override OnOpen(settlement: T): void {
    const { win = 1, listReward = [], confirmCallBack } = settlement;
    this.confirmCallBack = confirmCallBack;
    Util.setIncludeInLayoutVisible(this.groupReward, listReward.length > 0);
    showInColumns(this.listReward, listReward, COLUMNS);
    this.updateViewUI(settlement);
    this.showResult(win);
  }

  /** Override to show additional data. */
  protected updateViewUI(_settlement: T): void {}

  private showResult(win: number): void {
    const [effect, picture] = RESULTS[win] ?? RESULTS[1]!;
    this.imgVS.source = picture;
    this.spViewEff.res = effect;
    void this.spViewEff
      .setAnimation(0, 'a_1', false)
      .waitPlayEnd()
      .then(() => this.spViewEff.setAnimation(0, 'a_2', true));
  }

  private onConfirmBtn(): void {
    this.confirmCallBack?.();
    this.CloseSelf();
  }
}
