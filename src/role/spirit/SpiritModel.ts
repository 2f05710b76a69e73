/*
 * Keeps the player's companion state and exchanges upgrades and switches with the server. The
 * state arrives through initData or a push, both of which replace the object, while replies change
 * it in place. Events then tell the windows and the map to redraw. Attributes are calculated from
 * the state on request, so no stored sum has to be kept up to date.
 */
import { dispatch, MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { GrowthModel } from '../../growth/base/GrowthModel';
import { PushId, RequestId } from '../../net/protocol/messages';
import type { Attributes } from '../../ui/values/attributes';
import { isSated, type SpiritInfo, type SpiritTables, spiritAttributes } from './rules';

declare module '../../core/config/rows' {
  interface TableColumns {
    'role/spirit': SpiritTables;
  }
}

const SLOT = 9;

/** The player's companion and its upgrades. */
export class SpiritModel extends GrowthModel {
  protected override readonly slot = SLOT;
  /**
   * Null until the first data arrives. The getters cover that case: GetCurSpirit returns -1,
   * isSated false and getAttrs an empty set.
   */
  private info: SpiritInfo | null = null;

  constructor() {
    super();
    this.regNetMsg(PushId.spirit, this.updateInfo);
  }

  initData(info: SpiritInfo): void {
    this.info = info;
  }

  private updateInfo(info: SpiritInfo): void {
    this.info = info;
    this.changed(MessageDef.SPIRIT_MAIN_VIEW_UPDATE);
    dispatch(MessageDef.CHANGE_IDLE_MAP_ROLE_SHOW);
  }

  GetInfo(): SpiritInfo | null {
    return this.info;
  }

  GetCurSpirit(): number {
    return this.info?.id ?? -1;
  }

  /** Companions are stored as items, so owning one means that it is unlocked. */
  IsUnlockSpirit(id: number): boolean {
    return GameModules.ItemModel.GetItemCount(id) > 0;
  }

  /** Whether the companions can use no more of a material. */
  isSated(item: number): boolean {
    return !!this.info && isSated(GameModules.Config, this.info, item);
  }

  GetAttrByInfo(info: SpiritInfo | null): Attributes {
    return info ? spiritAttributes(GameModules.Config, info) : {};
  }

  getAttrs(): Attributes {
    return this.GetAttrByInfo(this.info);
  }

  setEquippedUid(id: number): void {
    if (this.info) this.info.id = id;
    dispatch(MessageDef.CHANGE_IDLE_MAP_ROLE_SHOW);
    dispatch(MessageDef.SPIRIT_MAIN_VIEW_UPDATE);
  }

  /** Upgrades by one step or rank; with `upgradeAll` by as many steps as the player can pay. */
  SendUpgrade(upgradeAll: boolean): void {
    this.askOnce(RequestId.spiritUpgrade, { upgradeAll }, null, (reply) => {
      const { info } = this;
      // Takes the state at the time of the reply, as a push may have replaced it since the
      // request. Any result other than 0 leaves it unchanged.
      if (reply.result !== 0 || !info) return;
      const isBig = reply.rank !== info.rank || upgradeAll;
      // Has to run before the assignment below, since the window compares the old state with the
      // reply. A shallow copy is enough, because the assignment replaces attrs instead of changing
      // its values.
      MessageCenter.ins().dispatchImmediate(MessageDef.SPIRIT_MAIN_VIEW_PLAY_EFF, { ...info }, reply, isBig);
      Object.assign(info, { rank: reply.rank, attrs: reply.attrs });
      this.changed(MessageDef.SPIRIT_MAIN_VIEW_UPDATE);
    });
  }

  SendSwitch(id: number): void {
    this.ask(RequestId.spiritSwitch, { id }, null, (reply) => {
      // Goes by the id in the reply, not the requested one, and updates the state before the
      // preset and the attribute listeners hear of it.
      this.setEquippedUid(reply.id);
      GameModules.PresetModel?.SetPresetSpirit(reply.id);
      dispatch(MessageDef.ATTR_CHANGE, SLOT);
    });
  }
}
