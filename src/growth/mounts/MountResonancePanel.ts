/*
 * Lists the configured mount sets and shows the attributes and members of each. The window turns
 * the keys of SwordBondConfig into numbers, one row per key, and a row finds its own entry again
 * by that number. A set is active when the model's bond data contains its number. Tapping a mount
 * that the player has had opens its handbook page, with the ids of the whole set passed along.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import type { ItemTapEvent } from '../../engine';
import { ListWindow } from '../../ui/lists';
import { openWindow } from '../../ui/windows';
import type { MountCell } from './cells';
import { shareText } from './describe';
import { MountHandbookDetailView } from './MountHandbookDetailView';

const TITLE = 30030601; // 坐骑共鸣

export interface MountResonanceItem extends MountResonanceItemSkin {}
/** A set of mounts. Having owned all of them gives permanent attributes. */
export class MountResonanceItem extends ItemRenderer<number> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.memberList.addEventListener('itemTap', ({ item }: ItemTapEvent) => {
      const { state, mountData } = item as MountCell;
      const { bonds = [] } = GameModules.Config.SwordBondConfig?.[this.data] ?? {};
      // Members without a record in the model get the state "unknow" in dataChanged, so a tap on
      // them does nothing.
      if (state === 'normal') openWindow(MountHandbookDetailView, mountData!.id, bonds);
    });
  }

  protected override dataChanged(): void {
    const { MountModel: model } = GameModules;
    const row = GameModules.Config.SwordBondConfig?.[this.data];
    if (!row) return;
    this.currentState = model.getBondData().includes(this.data) ? 'active' : 'waiting';
    this.titleLab.text = text(row.name);
    const lines = Object.entries(row.addAttrs).map(([id, val]) => Util.parseAttrName(Number(id)) + shareText(val));
    this.attrLab.text = lines.join('  ');
    const stateOf = (id: number) => (model.isHaveById(id) ? 'normal' : 'unknow');
    this.memberList.updateData(row.bonds.map((id): MountCell => ({ state: stateOf(id), mountData: { id } })));
  }
}

export class MountResonancePanel extends ListWindow<[]> {
  protected override readonly look = {
    title: TITLE,
    cell: 'MountResonanceItem',
    // Object.keys returns strings, but the rows compare their data strictly with the bond numbers:
    // "3" would never match 3.
    rows: () => Object.keys(GameModules.Config.SwordBondConfig ?? {}).map(Number),
    events: [MessageDef.MOUNT_RESONANCE_PANEL_UPDATE],
  };
}
