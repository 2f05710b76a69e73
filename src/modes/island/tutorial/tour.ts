import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import type { WindowClass } from '../../../core/view/BaseEuiView';
import { IslandConst } from '../IslandConst';
import type { MovePlayer } from '../messages';
import { cellId } from '../territory';
import { Step } from './steps';

/** Buildings of the tutorial: start of the player, the building to capture, and start of the opponent. */
export const [START, TARGET, ROBOT_HOME] = [cellId(2, 3), cellId(3, 5), cellId(5, 7)];

const { SceneGuideId: TOUR } = IslandConst;

/** Whether the tutorial is at this step or waiting after it. */
export const isAtStep = (step: number): boolean => !!GameModules.GuideUtil?.isAtStep(TOUR, step);

/** Continues after a step, even if the player has not completed it. */
export function passStep(step: number): void {
  const guide = GameModules.GuideUtil;
  if (!isAtStep(step)) return;
  guide.doNextGuide(TOUR, step);
  guide.continueGuide();
}

/** Continues at this step. */
export function skipTo(step: number): void {
  const guide = GameModules.GuideUtil;
  if (guide?.GuideId !== TOUR) return;
  guide.doNextGuide(TOUR, step - 1);
  guide.continueGuide();
}

/** Opens the battle window again if the player has closed it without attacking. */
export function reopenQueue(): void {
  if (GameModules.GuideUtil?.checkIsInOrderGuide(TOUR, Step.Attack, true)) skipTo(Step.OpenQueue);
}

/** Ends the tutorial when the map closes. Closing the map is its last step. */
export function endTour(): void {
  const guide = GameModules.GuideUtil;
  guide?.OnTargetTap(TOUR, Step.Leave);
  if (guide?.GuideId === TOUR) guide.HideGuideHand();
}

/** Functions of the tutorial's map that its war needs. */
export interface GuideMap {
  readonly movePlayers: Readonly<Record<string, MovePlayer>>;
  /** Shows a march. For the player's own march, the map then calls `updateMove`. */
  onMovePlayerInfoRequest(message: { movePlayer: MovePlayer }): void;
  setMapViewportPos(x: number, y: number): void;
  removeHead(dbid: string): void;
  /** The panel of a building. */
  readonly queueWin: { isOpen(): boolean };
}

/** Undefined while the map is closed. */
export function guideMap(): GuideMap | undefined {
  const type = registry.get('IslandGuideMapPanel') as WindowClass | undefined;
  if (!type || !GameModules.ViewManager?.isShow(type)) return undefined;
  return GameModules.ViewManager.getView(type) as unknown as GuideMap | undefined;
}
