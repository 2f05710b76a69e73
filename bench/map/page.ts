// Runs inside the game's page: a map full of characters, the main screen around the home map, and the skeletons alone.
import { EntityType } from '../../src/battle/entity/BattleEntityData';
import { GameMap } from '../../src/battle/map/GameMap';
import type { MapRaid } from '../../src/battle/map/MapRaid';
import { GameModules } from '../../src/core/modules/GameModules';
import { registry } from '../../src/core/modules/registry';
import { Refresher } from '../../src/core/red/Refresher';
import { BaseEuiView } from '../../src/core/view/BaseEuiView';
import { LayerManager } from '../../src/core/view/LayerManager';
import {
  AnimationState,
  AnimationStateData,
  Container,
  type DisplayObject,
  frame,
  Group,
  MeshAttachment,
  Physics,
  RegionAttachment,
  Skeleton,
  type Stage,
} from '../../src/engine';
import { ShowRoles } from '../../src/modes/dungeon/map/Crowd';
import type { DungeonMapRaid } from '../../src/modes/dungeon/map/DungeonMapRaid';
import { SkeletonAnimation } from '../../src/ui/spine';
import { work } from '../reference';

const STEP = 1000 / 60;
/** Factor by which an average phone is slower than this machine. */
const PHONE = 4;

/** A full-screen window without animation. */
class Cover extends BaseEuiView {
  static override IS_FULL = true;
}
registry.add({ Cover });

const raid = (): MapRaid => GameModules.RaidMgr.mMapRaid as unknown as MapRaid;
const somewhere = (range: number): number => (Math.random() - 0.5) * range;
const ground = new Group();
let stage: Stage;
/** Functions that update one skeleton of the map each, using only the runtime. */
const skeletons: (() => void)[] = [];

/** Scenes: `show` prepares one, `play` runs a frame. */
const scenes = {
  /** The map alone. */
  map: {
    show() {
      GameModules.ViewManager.close(Cover);
      hideOthers();
    },
    play,
  },
  /** The map and the main screen, covered by a window without animation. */
  covered: {
    show() {
      for (const other of others.splice(0)) other.visible = true;
      GameModules.ViewManager.open(Cover);
    },
    play,
  },
  runtime: {
    show: () => void (skeletons.length || watch(ground)),
    play() {
      for (const move of skeletons) move();
    },
  },
  reference: { show() {}, play: work },
};
export type SceneName = keyof typeof scenes;

/** Objects hidden in the scene with the map alone. */
const others: DisplayObject[] = [];

function hideOthers(): void {
  for (let shown: DisplayObject = ground; shown.parent; shown = shown.parent)
    for (const other of shown.parent.children)
      if (other !== shown && other.visible) {
        other.visible = false;
        others.push(other);
      }
}

/** Adds the skeletons of an object to those updated by the runtime alone. */
function watch(object: DisplayObject): void {
  if (object instanceof Container) object.children.forEach(watch);
  const played = object instanceof SkeletonAnimation && object.state.tracks[0]?.animation;
  if (!played || !object.visibleInHierarchy) return;
  const data = object.skeletonData!;
  const skeleton = new Skeleton(data);
  const state = new AnimationState(new AnimationStateData(data));
  state.setAnimation(0, data.findAnimation(played.name)!, true);
  const corners = new Float32Array(8192);
  skeletons.push(() => {
    state.update(STEP / 1000);
    state.apply(skeleton);
    skeleton.updateWorldTransform(Physics.update);
    for (const slot of skeleton.drawOrder.appliedPose) {
      const pose = slot.appliedPose;
      const part = pose.attachment;
      if (part instanceof MeshAttachment)
        part.computeWorldVertices(skeleton, slot, 0, part.worldVerticesLength, corners, 0, 2);
      else if (part instanceof RegionAttachment) part.computeWorldVertices(slot, part.getOffsets(pose), corners, 0, 2);
    }
  });
}

const pause = (ms: number): Promise<void> => new Promise((done) => setTimeout(done, ms));

async function enter(mapId: number): Promise<void> {
  Object.assign(ground, { width: stage.stageWidth, height: stage.stageHeight });
  LayerManager.UI_Main.addChild(ground);
  stage.validateNow();
  GameMap.Init(ground);
  const before = raid();
  GameModules.CommonRaidModel.sendEnterDungeonMap(mapId);
  while (raid() === before) await pause(50);
  // A dungeon floor has its own full-screen window, which contains the map and covers the main screen.
  await pause(3000);
  if (GameModules.ViewManager.haveFullScreenDialog()) stage.addChild(ground);
  GameMap.moveTo(ground);
  hideOthers();
}

/** Fills the map with players. */
export async function prepare(mapId: number, players: number): Promise<string> {
  stage = raid().getMainRole()!.stage as Stage;
  await enter(mapId);
  const { x, y } = raid().getMainRole()!;
  const others = [...raid().mEntityList.keys()].filter((id) => /^\w{24}$/.test(id));
  for (const id of others) if (id !== GameModules.ActorModel.actorID) raid().RemoveEntity(id);
  for (let i = 1; i < players; i++) {
    const showInfo = { kungfuId: 1 + (i % 4), subJob: i & 1, level: i, name: `路人${i}`, fashionMap: {} };
    raid().CreateRole({ id: `walker${i}`, x: x + somewhere(600), y: y + somewhere(900), showInfo });
  }
  await pause(8000);
  // This time limit per frame is measured with the clock, and a phone does less in the same time.
  Refresher.BUDGET /= PHONE;
  // From now on the benchmark runs the frames. Skip the drawing itself, which is slow with software rendering.
  globalThis.requestAnimationFrame = () => 0;
  for (const draw of ['drawElements', 'drawArrays', 'drawElementsInstanced'] as const)
    WebGL2RenderingContext.prototype[draw] = () => {};
  const shown = [...raid().mEntityList.values()].filter(({ visible }) => visible);
  return `${shown.length} figures, ${players} players among them`;
}

/** Limits the floor to the players nearby. Returns how many others are still fully drawn in the next frame. */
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

/** Shows a scene and waits until its transitions have ended. */
export function show(name: SceneName): void {
  scenes[name].show();
  if (scenes[name].play === play) for (let i = 0; i < 30; i++) play();
}

/** Runs a number of frames of the current scene. */
export function run(name: SceneName, frames: number): void {
  for (let i = 0; i < frames; i++) scenes[name].play();
}

/** Runs frames at normal speed. */
export async function playFor(seconds: number): Promise<void> {
  for (let left = seconds * 60; left > 0; left--) {
    play();
    await pause(STEP - 4);
  }
}

function play(): void {
  walk();
  frame.advance(STEP, STEP);
}

/** Keeps all characters walking. */
function walk(): void {
  const role = raid().getMainRole()!;
  for (const [id, team] of raid().cTeam)
    if (id.startsWith('walker') && !team.isMoving)
      raid().OtherMoveTo(id, role.x + somewhere(600), role.y + somewhere(900));
}
