import { EntityType } from '../../battle/entity/BattleEntityData';
import type { MapEntity } from '../../battle/entity/MapEntity';
import { GameMap } from '../../battle/map/GameMap';
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { openWindow } from '../../ui/windows';
import { meetBird } from './adBirds';
import type { IdleMapRaid } from './IdleMapRaid';

const TAP_RADIUS = 60;
/** Distance in px from a player who is greeted. */
const BESIDE = 90;

/** Marks a position or character; without an argument removes the mark. */
const mark = (target?: string | { x: number; y: number }): void => dispatch(MessageDef.IDLE_MAP_MARK_UPDATE, target);

/** The topmost character at a position. */
function entityAt(raid: IdleMapRaid, x: number, y: number): MapEntity | undefined {
  const own = raid.getMainRole();
  const hit = (entity: MapEntity) => {
    const radius = entity.GetInfo().tapRadius ?? TAP_RADIUS;
    return entity !== own && Math.hypot(entity.x - x, entity.y - radius - y) < radius;
  };
  return [...raid.mEntityList.values()].filter(hit).sort((a, b) => b.y - a.y)[0];
}

function walk(raid: IdleMapRaid, x: number, y: number): void {
  if (!raid.OnMapMove(x, y, () => mark())) return;
  const goal = raid.GetMyTeam()?.endPathNode;
  if (goal) mark(GameMap.CellToPos(goal.X, goal.Y));
}

/** Walks to another player and shows his details. */
function meet(raid: IdleMapRaid, id: string): void {
  mark(id);
  if (!raid.approach(id, BESIDE, () => mark())) mark();
  GameModules.PlayerInfoModel.sendGetPlayerDetail(id, (detail) => {
    raid.UpdateEntityShow(id, GameModules.FashionModel.DetailInfoToShowInfo(detail as never));
    openWindow('OtherPlayerInfoPanel', detail);
  });
}

/** Handles a tap on the map: walk there, greet a player or start a fight. */
export function tapMap(raid: IdleMapRaid, x: number, y: number): void {
  const { loop } = GameModules.BoxLayerModel;
  loop.stopByHand();
  const tapped = entityAt(raid, x, y);
  const { type, handle = '' } = tapped?.GetInfo() ?? {};
  if (type === EntityType.Pet) return;
  if (type === EntityType.ADBird) meetBird(raid, handle);
  else if (tapped && type === raid.roleEnityType) meet(raid, handle);
  else if (type === EntityType.Creeps && tapped?.canAttacked) {
    mark(handle);
    loop.chooseTarget(handle);
    dispatch(MessageDef.ON_CLICK_OPEN_BOX);
  } else walk(raid, x, y);
}
