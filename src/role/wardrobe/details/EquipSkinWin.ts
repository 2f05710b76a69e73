/*
 * Lets the player pick an appearance from a list, previews it on the figure and passes the
 * confirmed one on. Opened with a number, it builds the options for that slot and confirming
 * requests the change; opened with a list, it hands the choice to the caller's function. Both ways
 * fill the same `options` and `confirm`. After that a tap only changes `selectId`, and `refresh()`
 * derives the list, labels, buttons and figure from it.
 */
import { GameConst } from '../../../core/constants/GameConst';
import { GameModules } from '../../../core/modules/GameModules';
import { say } from '../../../core/text/say';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import type { ItemTapEvent } from '../../../engine';
import { itemName } from '../../../ui/details';
import { ShowDataKey } from '../../../ui/spine';
import { wearRow } from '../../looks/tables';
import { AvatarStage } from '../AvatarStage';
import { equipmentLooks, stateOf, type WearState } from '../entries';

/** A selectable appearance; −1 is that of the equipment itself. */
export interface SkinOption {
  id: number;
  state: WearState;
  select: boolean;
  showRed?: boolean;
}

/** Texts of the special options. */
const NO_LOOK: Record<number, () => string> = { [-1]: () => say('本来的样子'), 0: () => say('不显示') };

type Choose = (option: SkinOption) => void;

const rank = ({ state }: SkinOption): number => (state === 'lock' ? 1 : 0);

export interface EquipSkinWin extends EquipSkinWinSkin {}
/** Selection of an appearance for a type of equipment, or among the caller's options. */
export class EquipSkinWin extends BaseEuiView {
  private showType = ShowDataKey.sword;
  private selectId = -1;
  private options: SkinOption[] = [];
  private confirm: Choose = () => {};
  private stageOf: AvatarStage | undefined;

  protected override initUI(): void {
    this._AddClick(this.confirmBtn, () => {
      // The lookup finds an option because `refresh()` shows this button only while the selected
      // option exists and is `normal`.
      this.confirm(this.options.find(({ id }) => id === this.selectId)!);
      this.CloseSelf();
    });
    this._AddItemClick(this.list, (event) => {
      this.selectId = (event as ItemTapEvent).item.id;
      this.refresh();
    });
  }

  protected override OnOpen(what: ShowDataKey | readonly SkinOption[], choose?: Choose): void {
    if (typeof what === 'number') this.offerEquipment(what);
    else {
      this.showType = ShowDataKey.sword;
      // Copies the array but not the options in it, so `refresh()` updates `select` on the
      // caller's own objects.
      this.options = [...what];
      this.confirm = choose!;
    }
    // With an empty list or no marked option the selection is −1. If the list has no −1 either,
    // the state stays undefined and the button is hidden.
    this.selectId = this.options.find(({ select }) => select)?.id ?? -1;
    this.stageOf = new AvatarStage(this.roleGroup);
    this.refresh();
  }

  protected override OnClose(): void {
    this.stageOf?.close();
  }

  private offerEquipment(showType: ShowDataKey): void {
    const { FashionModel: looks } = GameModules;
    const type = GameConst.ShowTypeToFashionType[ShowDataKey[showType]];
    const current = looks.getListedSkin(type);
    this.showType = showType;
    this.confirm = ({ id }) => looks.sendChangeFshion(id, type);
    this.options = [-1, ...equipmentLooks(showType)].map((id) => ({
      id,
      state: stateOf(id, type),
      select: id === current,
    }));
  }

  private refresh(): void {
    const { selectId, options } = this;
    for (const option of options) option.select = option.id === selectId;
    // Locked options go last, then ids ascend: 12 (lock), 30 (normal) and 20 (use) become 20, 30,
    // 12.
    const sorted = [...options].sort((a, b) => rank(a) - rank(b) || a.id - b.id);
    this.list.updateData(sorted);
    const state = options.find(({ id }) => id === selectId)?.state;
    this.lockLab.visible = selectId > 0 && state === 'lock';
    this.confirmBtn.visible = state === 'normal';
    this.useLab.visible = state === 'use';
    this.nameLab.text = selectId > 0 ? itemName(wearRow(selectId)?.itemId ?? selectId) : NO_LOOK[selectId]();
    this.showFigure();
  }

  private showFigure(): void {
    const { FashionModel: looks } = GameModules;
    const { selectId: id, showType } = this;
    const look = { ...looks.GetShowData() };
    const type = GameConst.ShowTypeToFashionType[ShowDataKey[showType]];
    const mount = GameModules.Config.SwordConfig?.[id]?.appearId;
    // Uses the picture for the player's gender, then the mount's own, then 0. The other branch
    // handles −1, which is truthy and restores the equipment's look, and 0, which leaves the slot
    // empty.
    if (id > 0) look[showType] = wearRow(id)?.appearIds[looks.GetShowData()[ShowDataKey.gender] ?? 0] ?? mount ?? 0;
    else look[showType] = id ? looks.FashionIdToShowId(looks.GetOriginalFashion(type), showType) : 0;
    this.stageOf!.dress(look);
  }
}
