import { MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { type RuntimeKind, system } from '../../engine';
import type { CommonWindowBg } from '../../ui/window';

export const on = (...hosts: RuntimeKind[]): boolean => hosts.includes(system.runtime);
export const level = (): number => GameModules.PlayerInfoModel?.playerInfo?.level ?? 0;

/** Tells the red dots that the player has looked. */
export function markSeen(record: string): void {
  GameModules.TemporaryRecordsModel?.setLoginRecord(record, true);
  MessageCenter.ins().dispatch(MessageDef.RED_POINT_UPDATE);
}

/** A window about an entrance of the host. It follows how the player came in, and the items that count his rewards. */
export abstract class HostWindow extends BaseEuiView {
  declare commonWin: CommonWindowBg;
  protected readonly items: readonly number[] = [];

  protected override OnOpen(): void {
    this.observe(MessageDef.SCENE_CODE_UPDATE, this.refresh);
    for (const item of this.items) this.observe(MessageDef.ITEM_UPDATE + item, this.refresh);
    this.refresh();
  }

  protected abstract refresh(): void;
}
