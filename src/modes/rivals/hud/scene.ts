import { GameModules } from '../../../core/modules/GameModules';
import type { XY } from '../../../core/random/MathUtils';
import type { DisplayObject } from '../../../engine';
import type { CrossRivalEntityData } from '../room/CrossRivalEntityData';
import type { RivalRaid } from '../scene/raid';

/** A person of the scene, as the windows around it use him. */
export interface Person extends DisplayObject {
  m_Info: CrossRivalEntityData;
  /** Progress of what he is doing, such as opening a box. */
  barData?: Bar;
  isCanMove?(): boolean;
  addEnterMapEff?(): void;
}

export interface Bar {
  isShow: boolean;
  isAnim?: boolean;
  startTime: number;
  endTime: number;
  allTime: number;
  sulpTime: number;
}

/** What the windows around the map use of its scene. */
interface Scene extends RivalRaid {
  mEntityList: ReadonlyMap<string, Person>;
  /** The rest of the player's way, with its end first. */
  _findingPathAstar?: readonly XY[];
  getMainRole(): Person | undefined;
  MoveTo(order: number, x: number, y: number, stop: number, then: () => void): boolean;
  lookAtRole?(): void;
  hidePlayerFlag?: boolean;
  setPlayerFrameVisHide?(hidden?: boolean): void;
}

export const scene = (): Scene | undefined => GameModules.CrossRivalRoomModel.GetRaid() as unknown as Scene | undefined;
