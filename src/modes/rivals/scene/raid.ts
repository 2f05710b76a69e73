import type { XY } from '../../../core/random/MathUtils';
import type { PushId, PushOf } from '../../../net/protocol/messages';
import type { BoxInfo, CoreInfo, MapNews, MapPlayer, RobotInfo, RoomRecord } from '../messages';
import type { CrossRivalEntityData } from '../room/CrossRivalEntityData';

/** A box on the map. */
export interface RivalBox extends BoxInfo, XY {
  type: number;
  boxid: number;
  /** Remaining time in ms until it opens. */
  sulpTime: number;
}

export interface RivalCore extends CoreInfo, XY {
  /** In ms. */
  attTime: number;
  radius: number;
}

/** Functions of the scene that the room model uses. `CrossRivalMapRaid` implements them. */
export interface RivalRaid {
  CreateMyRoleMoveTeam(player: MapPlayer, effects: Record<number, number>): void;
  CreateRoleList(players: MapPlayer[], visible: readonly string[]): void;
  CreateRoleMoveTeam(player: MapPlayer): void;
  /** Shows the boxes, robots, cores and flag of the room. Called when the characters have been created. */
  showRoom?(room: RoomRecord): void;
  /** Calls `done` when the picture of the map is visible. */
  whenShown?(done: () => void): void;
  addRobotMapentity(robot: RobotInfo): void;
  RemoveTeamAndEntity(id: string): void;
  addExitMapEff(id: string): void;
  GetEntity(id: string): RivalFigure | undefined;
  GetMyTeam(): { GetInfo(): CrossRivalEntityData | undefined } | undefined;

  /** `nodes`: the path, with its end first. */
  OtherMoveTo(id: string, nodes: XY[]): void;
  flyTo(id: string, x: number, y: number, nodes: XY[]): void;
  updatePlayerStatus(change: { id: string; status: number; targetId: string; protectTime?: number }): void;
  updateEntityNoVisual(id: string): void;
  updatePlayerSpeedUp(id: string, factor: number): void;
  updatePlayerBloodPer(id: string, share: number, type: number): void;
  mapPlayerinfoUpdate(change: PushOf<typeof PushId.rivalPerson>): void;
  updateEntityExplode(id: string, charges: number): void;
  updateRebornTime(time: number): void;
  selfUseItem(kind: number, value: number): void;

  updateMapItem(news: MapNews): void;
  updateBoxInfo(box: RivalBox): void;
  addCoreLineEff(core: number, player: string, end: number, cycle: number): void;
  removeCoreLineEff(core: number, player: string, reason: number): void;
  addEssenceLineEff(player: string, end: number, cycle: number): void;
  removeEssenceLineEff(player: string, reason: number): void;
  /** Shows a gained score as a floating text. */
  showScore?(score: number): void;
  /** Continues an attack on a core or the flag that a fight has interrupted. */
  checkRecoverQinran(): void;
}

/** A character on the map. */
export interface RivalFigure {
  readonly m_Info: CrossRivalEntityData;
  UpdateInfo(): void;
  addEnterMapEff(): void;
}
