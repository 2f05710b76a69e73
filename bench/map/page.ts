// Runs inside the game's page: a map full of people, and the same people alone.
import { EntityType } from '../../src/battle/entity/BattleEntityData';
import type { MapEntity } from '../../src/battle/entity/MapEntity';
import { GameMap } from '../../src/battle/map/GameMap';
import type { MapRaid } from '../../src/battle/map/MapRaid';
import { GameModules } from '../../src/core/modules/GameModules';
import { type DisplayObject, frame, Group, type Stage } from '../../src/engine';
import { ShowRoles } from '../../src/modes/dungeon/map/Crowd';
import type { DungeonMapRaid } from '../../src/modes/dungeon/map/DungeonMapRaid';
import { RoleShowSpine, type ShowData, ShowDataKey, SpineHelper } from '../../src/ui/spine';

const STEP = 1000 / 60;
const SCALE = 0.5;

export type SceneName = 'map' | 'figures' | 'nothing';

const scenes: Record<SceneName, DisplayObject> = { map: new Group(), figures: new Group(), nothing: new Group() };
const raid = (): MapRaid => GameModules.RaidMgr.mMapRaid as unknown as MapRaid;
const somewhere = (range: number): number => (Math.random() - 0.5) * range;

/** A player's figure, or a creature's, that walks on the spot. */
function alone({ x, y, m_Info }: MapEntity): DisplayObject {
  const isUnderground = m_Info.type === EntityType.DungeonActor || m_Info.type === EntityType.DungeonRobot;
  // There everybody has a torch in his hand, which is a figure of its own.
  const look: ShowData | undefined = m_Info.roleShowData && {
    ...m_Info.roleShowData,
    ...(isUnderground && { [ShowDataKey.huoba]: 1 }),
  };
  const figure = look ? new RoleShowSpine() : SpineHelper.createAsyncSpine(m_Info.figure)!;
  const play = () =>
    figure instanceof RoleShowSpine
      ? figure.setAnimtion(0, 'm_move_1', true)
      : figure.setAnimation(0, 'm_move_1', true);
  if (figure instanceof RoleShowSpine) {
    figure.setLoadCallBack(play);
    figure.setData(look!);
  } else play();
  return Object.assign(figure, { x, y, scaleX: SCALE, scaleY: SCALE });
}

/** Fills the map, and puts the same figures on an empty stage. */
export async function prepare(mapId: number, players: number): Promise<string> {
  const stage = raid().getMainRole()!.stage as Stage;
  for (const child of stage.children) child.visible = false;
  for (const scene of Object.values(scenes)) {
    Object.assign(scene, { width: stage.stageWidth, height: stage.stageHeight });
    stage.addChild(scene);
  }
  stage.validateNow();
  GameMap.Init(scenes.map as Group);
  const before = raid();
  GameModules.CommonRaidModel.sendEnterDungeonMap(mapId);
  while (raid() === before) await new Promise((done) => setTimeout(done, 50));
  // A floor has a window of its own, which takes the map and stands before everything.
  await new Promise((done) => setTimeout(done, 3000));
  GameMap.moveTo(scenes.map as Group);
  for (const child of stage.children) child.visible = Object.values(scenes).includes(child);

  const { x, y } = raid().getMainRole()!;
  const others = [...raid().mEntityList.keys()].filter((id) => /^\w{24}$/.test(id));
  for (const id of others) if (id !== GameModules.ActorModel.actorID) raid().RemoveEntity(id);
  for (let i = 1; i < players; i++) {
    const showInfo = { kungfuId: 1 + (i % 4), subJob: i & 1, level: i, name: `路人${i}`, fashionMap: {} };
    raid().CreateRole({ id: `walker${i}`, x: x + somewhere(600), y: y + somewhere(900), showInfo });
  }
  await new Promise((done) => setTimeout(done, 4000));
  const shown = [...raid().mEntityList.values()].filter(({ visible }) => visible);
  for (const entity of shown) (scenes.figures as Group).addChild(alone(entity));
  const { x: left, y: top } = GameMap.GetMap();
  Object.assign(scenes.figures, { x: left, y: top });
  await new Promise((done) => setTimeout(done, 4000));
  // Software paints slowly, and that says nothing about the game.
  const { gl } = stage.renderer!;
  gl.drawElements = gl.drawArrays = () => {};
  return `${shown.length} figures, ${players} players among them`;
}

/** Lets a floor draw only those near the player. Answers how many others are whole in the very next frame. */
export function thinOut(): number {
  const floor = raid() as unknown as DungeonMapRaid;
  floor.crowd.SetShowRoleSetting(ShowRoles.Balanced);
  run('map', 1);
  const own = GameModules.ActorModel.actorID;
  return [...floor.mEntityList.values()].filter(
    ({ m_Info, m_Model }) =>
      m_Info.type === EntityType.DungeonActor && m_Info.handle !== own && !(m_Model as { isSimple?: boolean }).isSimple,
  ).length;
}

/** Plays so many frames of a scene. */
export function run(name: SceneName, frames: number): void {
  for (const [key, scene] of Object.entries(scenes)) scene.visible = key === name;
  const { RaidMgr } = GameModules;
  if (name === 'map') frame.start(RaidMgr.UpdateTime, RaidMgr);
  else frame.stop(RaidMgr.UpdateTime, RaidMgr);
  for (let i = 0; i < frames; i++) {
    if (name === 'map') walk();
    frame.advance(STEP, STEP);
  }
}

/** Nobody stands for long. */
function walk(): void {
  const role = raid().getMainRole()!;
  for (const [id, team] of raid().cTeam)
    if (id.startsWith('walker') && !team.isMoving)
      raid().OtherMoveTo(id, role.x + somewhere(600), role.y + somewhere(900));
}
