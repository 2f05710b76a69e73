/*
 * Lets the player trade items for a lower guilt value and previews the result before anything is
 * sent. openCheck decides whether the window may open, OnOpen takes the item and its effect from
 * the config, and the number input then drives the preview. The item id and its effect are shared
 * state that the limit, the preview and the final request depend on, so they are set before the
 * input gets its range.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { text, tip } from '../../../core/text/words';
import { BaseEuiView } from '../../../core/view/BaseEuiView';

const TITLE = 30036902; // 洗去杀气
const PER_ITEM = 30036903; // 每一滴清心露洗去{0}点杀气
const IN_PRISON = 30036907; // 服刑期间用不上
const INNOCENT = 30036890; // 你心中没有杀气
const colourOf = (level: number): number => (level >= 3 ? 0xfe4646 : level === 2 ? 0xff7e00 : 0x0ba02b);

export interface DungeonPkValueWashPanel extends DungeonPkValueWashPanelSkin {}
/** Window in which the player reduces his guilt with items. */
export class DungeonPkValueWashPanel extends BaseEuiView {
  private _useItemId = 0;
  private _useItemParam = 0;

  static override openCheck(): boolean {
    const { DungeonRaidModel: model } = GameModules;
    // Prison is tested first, so a prisoner without guilt gets the prison message. Zero stands for
    // no refusal.
    const refusal = model.checkIsInJail() ? IN_PRISON : model.getPkVal() <= 0 ? INNOCENT : 0;
    if (refusal) tip(refusal);
    return !refusal;
  }

  protected override initUI(): void {
    this._AddClick(this.cancelBtn, this.CloseSelf);
    this._AddClick(this.useBtn, () => {
      GameModules.DungeonRaidModel.sendDungeonUseItem(this._useItemId, this.numInput.nowNum);
      this.CloseSelf();
    });
    this.numInput.setNumChangeEvent(() => this.preview());
  }

  protected override OnOpen(): void {
    // Only the first entry is used, and integer keys are enumerated in ascending order. Without an
    // entry the effect falls back to 1, which keeps the division in the limit valid.
    const [[id, washes] = ['0', 1]] = Object.entries(GameModules.Config.DungeonBaseConfig?.sinWash ?? {});
    this._useItemId = Number(id);
    this._useItemParam = washes;
    this.commonWin.Title = text(TITLE);
    this.ownList.updateData([{ itemId: this._useItemId }]);
    this.useTipLab.text = text(PER_ITEM, washes);
    this.observe(MessageDef.DUNGEON_PK_UPDATE, this.draw);
    this.numInput.data = { initNum: 1, minNum: 1, maxNum: this.most };
    this.draw();
  }

  protected override playerChanged(): void {
    this.draw();
  }

  /** Maximum number of items to use. */
  private get most(): number {
    const owned = GameModules.ItemModel.GetItemCount(this._useItemId);
    // Rounds up so that a remainder can be washed too: guilt 25 at 10 per item needs 3, or 2 if
    // only 2 are owned. The result never drops below the input's minimum of 1.
    return Math.max(1, Math.min(owned, Math.ceil(GameModules.DungeonRaidModel.getPkVal() / this._useItemParam)));
  }

  /** Keeps the number that the player has chosen, since guilt also decreases by itself. */
  private draw(): void {
    this.show(this.curLvLab, GameModules.DungeonRaidModel.getPkVal());
    this.numInput.maxNum = this.most;
    this.preview();
  }

  private preview(): void {
    const washed = this.numInput.nowNum * this._useItemParam;
    // The last item may wash more than is left: 3 items of 10 against guilt 25 show 0, not -5.
    this.show(this.newLvLab, Math.max(0, GameModules.DungeonRaidModel.getPkVal() - washed));
  }

  private show(label: { text: string; textColor: number }, value: number): void {
    const level = GameModules.DungeonRaidModel.getPkLvByVal(value);
    label.text = `${value} ${text(GameModules.Config.DungeonSinConfig?.[level]?.sinName ?? 0)}`;
    label.textColor = colourOf(level);
  }
}
