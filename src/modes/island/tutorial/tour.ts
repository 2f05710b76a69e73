import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import type { WindowClass } from '../../../core/view/BaseEuiView';
import { IslandConst } from '../IslandConst';
import type { MovePlayer } from '../messages';
import { cellId } from '../territory';
import { Step } from './steps';

/** Buildings of the tutorial: where the player starts, what he takes, and where his opponent starts. */
export const [START, TARGET, ROBOT_HOME] = [cellId(2, 3), cellId(3, 5), cellId(5, 7)];

const { SceneGuideId: TOUR } = IslandConst;

/** Whether the guide is at a step, or waits after it. */
export const isAtStep = (step: number): boolean => !!GameModules.GuideUtil?.isAtStep(TOUR, step);

/** Continues after a step, whether the player has followed it or not. */
export function passStep(step: number): void {
  const guide = GameModules.GuideUtil;
  if (!isAtStep(step)) return;
  guide.doNextGuide(TOUR, step);
  guide.continueGuide();
}

/** Continues at any step. */
export function skipTo(step: number): void {
  const guide = GameModules.GuideUtil;
  if (guide?.GuideId !== TOUR) return;
  guide.doNextGuide(TOUR, step - 1);
  guide.continueGuide();
}

/** Without an attack, a closed battle window has to be opened again. */
export function reopenQueue(): void {
  if (GameModules.GuideUtil?.checkIsInOrderGuide(TOUR, Step.Attack, true)) skipTo(Step.OpenQueue);
}

/** Ends the guide when the map closes. Leaving the map is its last step, which completes it. */
export function endTour(): void {
  const guide = GameModules.GuideUtil;
  guide?.OnTargetTap(TOUR, Step.Leave);
  if (guide?.GuideId === TOUR) guide.HideGuideHand();
}

/** The tutorial's map, as far as its war needs it. */
export interface GuideMap {
  readonly movePlayers: Readonly<Record<string, MovePlayer>>;
  /** Shows a march. That of the player goes back to `updateMove`. */
  onMovePlayerInfoRequest(message: { movePlayer: MovePlayer }): void;
  setMapViewportPos(x: number, y: number): void;
  /** The panel of a building. */
  readonly queueWin: { isOpen(): boolean };
}

/** Undefined while the map is closed. */
export function guideMap(): GuideMap | undefined {
  const type = registry.get('IslandGuideMapPanel') as WindowClass | undefined;
  if (!type || !GameModules.ViewManager?.isShow(type)) return undefined;
  return GameModules.ViewManager.getView(type) as unknown as GuideMap | undefined;
}
