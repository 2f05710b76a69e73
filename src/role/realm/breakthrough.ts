import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import type { StageRow } from '../attributes/tables';

export const stageRow = (stage: number): StageRow | undefined => GameModules.Config.RoleStageConfig?.[stage];
export const currentStage = (): number => GameModules.RoleModel.roleInfo?.stage ?? 1;

/** Whether the player has all experience of this stage, so that only a breakthrough leads to the next level. */
export function isStageFull(): boolean {
  const { PlayerInfoModel: player } = GameModules;
  const row = stageRow(currentStage());
  const { exp, maxExp } = player.getPlayerExp();
  return !!row?.taskGroup.length && (player.playerInfo?.level ?? 0) >= row.levelMax && exp >= maxExp;
}

/** Whether the player can attempt the breakthrough now. Also updates the red dots. */
export function checkTaskComplete(): boolean {
  const tasks = stageRow(currentStage())?.taskGroup ?? [];
  const isReady = isStageFull() && tasks.every((id) => GameModules.TaskModel.checkTaskWinById(id));
  dispatch(MessageDef.REALM_GO_THROUGHT, isReady);
  return isReady;
}

/** The chance of success in 1/10000: the basic chance, plus the bonuses from items and earlier failures. */
export function rateOf(props: readonly number[]): { base: number; props: number; failures: number; sum: number } {
  const row = stageRow(currentStage());
  const failed = GameModules.RoleModel.roleInfo?.stageFailedTime ?? 0;
  const base = row?.successRate ?? 0;
  const failures = failed * (row?.addSuccessRate ?? 0);
  const added = props.reduce((sum, id) => sum + GameModules.ItemModel.GetItemParamById(id), 0);
  return { base, props: added, failures, sum: base + added + failures };
}
