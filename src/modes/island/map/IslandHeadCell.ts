/*
 * Shows players as heads that glide between points by server time. A march is turned into a glide
 * with a start, an end and two points; onUpdate places the head by it, moves the arrows of the
 * route line and ends the glide on arrival. The marching troops are visible just as long as a
 * glide exists. The route line is not a child of the head, because it is added to a layer of its
 * own, so destory removes both.
 */
import { GameConst } from '../../../core/constants/GameConst';
import { follow } from '../../../core/effects/chain';
import { GameModules } from '../../../core/modules/GameModules';
import type { XY } from '../../../core/random/MathUtils';
import { Component, Ease, Tween } from '../../../engine';
import { GameServer } from '../../../net/clock/GameServer';
import { Relation } from '../constants';
import { IslandUtil } from '../IslandUtil';
import type { IslandPerson, MoveInfo } from '../messages';
import type { War } from '../war/War';
import { IslandHexTileCell } from './IslandHexTileCell';
import { IslandRouteLine } from './IslandRouteLine';

const { OUTER_RADIUS, INNER_RADIUS } = IslandHexTileCell;
const BOB = 10;

/**
 * Times are server milliseconds. The source is the place where the head stood when this glide
 * began, which after an acceleration is not the building of departure.
 */
interface Glide {
  startTime: number;
  endTime: number;
  srcPoint: XY;
  toPoint: XY;
}

export interface IslandTeamCell extends IslandTeamCellSkin {}
/** The troops below the head of a marching player. */
export class IslandTeamCell extends Component {
  playAnimation(): void {
    const { imgTeam } = this;
    // Both loops below are endless, so a second call would stack them. Stopping them leaves the
    // picture in mid-movement, hence the reset.
    Tween.removeTweens(imgTeam);
    Object.assign(imgTeam, { scaleY: 1, y: 0 });
    follow(Tween.get(imgTeam, { loop: true }), [
      [BOB, { scaleY: 1.03 }, Ease.sineInOut],
      [BOB, { scaleY: 1 }, Ease.sineIn],
      [BOB, { scaleY: 0.97 }, Ease.sineInOut],
      [BOB, { scaleY: 1 }, Ease.sineIn],
    ]);
    // Runs beside the scaling on the same picture. Both loops have four steps of equal length and
    // so stay in step.
    follow(Tween.get(imgTeam, { loop: true }), [
      [BOB, { y: -5 }, Ease.sineIn],
      [BOB, { y: -10 }, Ease.sineInOut],
      [BOB, { y: -5 }, Ease.sineIn],
      [BOB, { y: 0 }, Ease.sineInOut],
    ]);
  }
}

type Somebody = Pick<IslandPerson, 'dbid' | 'name' | 'avatar' | 'avatarUrl' | 'camp'>;

export interface IslandHeadCell extends IslandHeadCellSkin {}
/** A player on the island. His position is calculated from the server's time. */
export class IslandHeadCell extends Component {
  readonly routeLine: IslandRouteLine;
  private _moveInfo: Glide | null = null;

  constructor(
    readonly player: Somebody,
    readonly relation: Relation = GameModules.IslandSceneModel.getRelation(player),
  ) {
    super();
    this.makeParts();
    this.touchEnabled = this.touchChildren = false;
    this.routeLine = new IslandRouteLine(this.relation);
    this.head.data = { id: player.avatar, url: player.avatarUrl };
    this.nameLabel.text = player.name || GameConst.NAMELESS;
    this.imgIsGuide.visible = this.relation === Relation.Friend;
    this.showCamp();
    // No march is known yet, so this hides the troops and the route line.
    this.onMoveStart();
  }

  showCamp(): void {
    this.headFrameImg.source = `wdbh_zjm_bm_tx${GameModules.IslandModel.getColorCamp(this.player.camp)}_png`;
  }

  setPosByPlayerInfo(player: Pick<War, 'state' | 'building' | 'moveInfo'>): void {
    this.setPosition(IslandUtil.getPosByPlayerInfo(player, OUTER_RADIUS, INNER_RADIUS));
  }

  setTroops(troops: number): void {
    this.troopsLabel.text = troops > 0 ? String(troops) : '';
  }

  /** Continues from the current position, so that the head does not jump when the march is accelerated. */
  tryMove(move: MoveInfo | null | undefined): void {
    if (!move) return;
    const now = GameServer.serverTimeMilli;
    const isOnWay = !!this._moveInfo && this._moveInfo.endTime > now;
    // A head without a running glide, or with a march that is already over, is placed by the march
    // data. Otherwise it keeps its place.
    if (!isOnWay || move.arriveTime <= now)
      this.setPosition(IslandUtil.getPosByMovePlayerInfo(move, OUTER_RADIUS, INNER_RADIUS));
    this._moveInfo = null;
    const toPoint = IslandUtil.getBuildingPoint(move.toBuilding, OUTER_RADIUS, INNER_RADIUS);
    // Read after the possible correction above. If the arrival moves from 16000 to 12000 at time
    // 10000, the head covers the rest of the way from here in 2000 ms.
    const { x, y } = this;
    if (move.arriveTime > now)
      this._moveInfo = { startTime: now, endTime: move.arriveTime, srcPoint: { x, y }, toPoint };
    this.onMoveStart();
  }

  stopMove(): void {
    this._moveInfo = null;
    this.onMoveStart();
  }

  private onMoveStart(): void {
    const isMoving = !!this._moveInfo;
    // The line appears with the next onUpdate, which gives it its direction and length.
    this.routeLine.visible = false;
    this.team.visible = isMoving;
    if (isMoving) this.team.playAnimation();
    else Tween.removeTweens(this.team.imgTeam);
  }

  onUpdate(): void {
    const move = this._moveInfo;
    if (!move) return;
    IslandUtil.setObjPosByMoveInfo(this, move);
    this.routeLine.onHeadMoving(this, move.toPoint, Math.hypot(this.x - move.srcPoint.x, this.y - move.srcPoint.y));
    // Comes last, because onHeadMoving may have made the line visible again and stopMove hides it.
    if (move.endTime <= GameServer.serverTimeMilli) this.stopMove();
  }

  playScaleAnim(): void {
    IslandUtil.PlayScaleAnim(this);
  }

  destory(): void {
    // The loops are endless and would go on for a picture that is no longer shown.
    Tween.removeTweens(this.team.imgTeam);
    this.routeLine.removeFromParent();
    this.removeFromParent();
  }
}
