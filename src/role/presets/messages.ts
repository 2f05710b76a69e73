import type { SetInfo } from '../equip/EquipModel';

declare module '../../net/protocol/messages' {
  interface Requests {
    changeMainPlan(fields: { index: number }): { index: number; setInfo?: SetInfo };
    /** The plan with which a mode of the game fights. */
    changeBattlePlan(fields: { presetId: number; plan: number }): object;
    /** Names the plan that is worn. */
    planRename(fields: { name: string }): { plan: number; name: string };
  }
}
