/*
 * Feeds the mini map of the main screen and, while it is open, the big map with the same points
 * and the same path. begin takes the mini map from the main panel, so that panel has to exist by
 * then; update sends fresh points, and end unsubscribes. The big map announces itself through the
 * bus. The flag for a chosen path outlives the big map, so a reopened one shows the way again
 * until the player takes another action.
 */
import { EntityType } from '../../battle/entity/BattleEntityData';
import { GameMap } from '../../battle/map/GameMap';
import { type BaseMiniMap, type MapPoint, Team } from '../../battle/overview/BaseMiniMap';
import type { MiniMap } from '../../battle/overview/MiniMap';
import { MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { Util } from '../../core/util/Util';
import type { TouchEvent } from '../../engine';
import { openWindow } from '../../ui/windows';
import type { IdleMapRaid } from './IdleMapRaid';

const MINI_RATIO = 0.196;
const UNSEEN = [EntityType.Pet, EntityType.PetSoul, EntityType.ADBird];

/** The home ground in small: in the corner of the main screen, and in a window. */
export class SmallMaps {
  /** The one of the main screen. A new screen brings a new scene. */
  private _miniMap: MiniMap | undefined;
  private _bigMap: BaseMiniMap | undefined;
  /** The player walks to a place that he has chosen on the big map. */
  private _isFindingPath = false;

  constructor(private readonly raid: IdleMapRaid) {}

  private get all(): BaseMiniMap[] {
    return [this._miniMap, this._bigMap].filter((map) => map !== undefined);
  }

  begin(): void {
    const bus = MessageCenter.ins();
    bus.addListener(MessageDef.MAINPANEL_MAPVIEW_OPEN, this.getBigMap, this);
    bus.addListener(MessageDef.MAINPANEL_MAPVIEW_CLOSE, this.resetBigMap, this);
    bus.addListener(MessageDef.MAP_ROLE_TAKE_ACTION, this.StopMyMove, this);
    const { scene, MAX_WIDTH, MAX_HEIGHT } = GameMap;
    const open = () => void openWindow('MainPanelBigMapView');
    const panel = registry.get('MainPanelHelper')?.getView() as { miniMap?: MiniMap } | undefined;
    this._miniMap = panel?.miniMap;
    this._miniMap?.initMap(scene?.miniMap ?? '', MAX_WIDTH, MAX_HEIGHT, MINI_RATIO, open);
    this._miniMap?.setName(Util.ConvertLanguageToText(scene?.mapName ?? 0));
  }

  end(): void {
    MessageCenter.ins().removeAll(this);
    this.resetBigMap();
  }

  private getBigMap(map: BaseMiniMap): void {
    const { scene, MAX_WIDTH, MAX_HEIGHT } = GameMap;
    this._bigMap = map;
    map.initMap(scene?.bmMap ?? '', MAX_WIDTH, MAX_HEIGHT, map.width / MAX_WIDTH, (event) => this.onClickBigMap(event));
    // Fills the new map at once instead of leaving it empty until the next update.
    this.update();
    if (this._isFindingPath) this.drawPath(map);
  }

  private resetBigMap(): void {
    this._bigMap = undefined;
  }

  /** A tap on the big map sends the player there. */
  private onClickBigMap({ localX, localY }: TouchEvent): void {
    const ratio = this._bigMap?.ratio ?? 1;
    // The tap is in pixels of the picture, so it is divided by the ratio. A picture 600 wide for a
    // map of 2400 has the ratio 0.25, and a tap at 150 means 600 on the ground. A refused click
    // leaves the path that is drawn as it was.
    if (!this.raid.OnMapClick(localX / ratio, localY / ratio)) return;
    this._isFindingPath = true;
    for (const map of this.all) this.drawPath(map);
  }

  /** The rest of the player's way, in walking order. */
  private drawPath(map: BaseMiniMap): void {
    const role = this.raid.getMainRole();
    const team = this.raid.GetMyTeam();
    if (!role || !team) return;
    const turns = team.MAStar ?? (team.MLastNode ? [team.MLastNode] : []);
    // The stored turns begin at the goal, so [C, B, A] becomes A, B, C. The reversal works on the
    // new array from map, and the team's own path keeps its order.
    map.setFindingPath(role.hashCode, role, turns.map(({ X, Y }) => GameMap.CellToPos(X, Y)).reverse());
  }

  /** The player does something else. */
  private StopMyMove(): void {
    this._isFindingPath = false;
    for (const map of this.all) map.clearFindingPath();
  }

  update(): void {
    const points = this.getMapShowData();
    for (const map of this.all) map.update(points);
  }

  /** Everybody whom the small maps show. */
  private getMapShowData(): MapPoint[] {
    const { mEntityList, roleEnityType } = this.raid;
    const own = GameModules.ActorModel.actorID;
    return [...mEntityList.values()].flatMap((entity) => {
      const { handle, type } = entity.GetInfo();
      if (UNSEEN.includes(type) || (type === EntityType.Creeps && !entity.canAttacked)) return [];
      // The own handle is compared first, because the type alone does not tell the player from
      // others.
      const team = handle === own ? Team.Own : type === roleEnityType ? Team.Other : Team.Enemy;
      return [{ uid: entity.hashCode, team, type, pos: { x: entity.x, y: entity.y } }];
    });
  }
}
