import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { type RuntimeKind, system } from '../../engine';
import type { CommonWindowBg } from '../../ui/window';

export const on = (...hosts: RuntimeKind[]): boolean => hosts.includes(system.runtime);
export const level = (): number => GameModules.PlayerInfoModel?.playerInfo?.level ?? 0;

/** Stores that the player has seen a window, which hides its red dot. */
export function markSeen(record: string): void {
  GameModules.TemporaryRecordsModel?.setLoginRecord(record, true);
  dispatch(MessageDef.RED_POINT_UPDATE);
}

/**
 * Base class for windows about an entrance of the host. They are updated when the entrance used by the player or the items that count his
 * rewards change.
 */
export abstract class HostWindow extends BaseEuiView {
  declare commonWin: CommonWindowBg;
  protected readonly items: readonly number[] = [];

  protected override OnOpen(): void {
    this.observe(MessageDef.SCENE_CODE_UPDATE, this.refresh);
    for (const item of this.items) this.observe(`${MessageDef.ITEM_UPDATE}${item}`, this.refresh);
    this.refresh();
  }

  protected abstract refresh(): void;
}
