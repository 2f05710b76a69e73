import type { SetInfo } from '../equip/EquipModel';

declare module '../../net/protocol/messages' {
  interface Requests {
    changeMainPlan(fields: { index: number }): { index: number; setInfo?: Required<SetInfo> };
    /** Sets the preset for a game mode. */
    changeBattlePlan(fields: { presetId: number; plan: number }): object;
    /** Renames the active preset. */
    planRename(fields: { name: string }): { plan: number; name: string };
  }
}
