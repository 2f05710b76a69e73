// Runs inside the game's page: a map full of people, the main screen around the home ground, and the runtime's skeletons alone.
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

const STEP = 1000 / 60;
/** How many times slower than this machine an ordinary phone is. */
const PHONE = 4;

/** Covers the whole screen and stands still. */
class Cover extends BaseEuiView {
  static override IS_FULL = true;
}
registry.add({ Cover });

const raid = (): MapRaid => GameModules.RaidMgr.mMapRaid as unknown as MapRaid;
const somewhere = (range: number): number => (Math.random() - 0.5) * range;
const ground = new Group();
let stage: Stage;
/** One frame of all skeletons on the map, by nothing but their runtime. */
const skeletons: (() => void)[] = [];

/** What happens before a scene, and in each of its frames. */
const scenes = {
  /** The map, and nothing else on the screen. */
  map: {
    show() {
      GameModules.ViewManager.close(Cover);
      hideOthers();
    },
    play,
  },
  /** The map and the main screen around it, below a window in which nothing moves. */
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
};
export type SceneName = keyof typeof scenes;

/** What is hidden so that the map is alone. */
const others: DisplayObject[] = [];

function hideOthers(): void {
  for (let shown: DisplayObject = ground; shown.parent; shown = shown.parent)
    for (const other of shown.parent.children)
      if (other !== shown && other.visible) {
        other.visible = false;
        others.push(other);
      }
}

/** Lets the runtime move and bend what a figure shows, too. */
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
  // A floor has a window of its own, which takes the map, stands before everything and covers the main screen.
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
  // This share of a frame is limited by the clock, and a phone does less in the same time.
  Refresher.BUDGET /= PHONE;
  // From now on frames come from here alone; and drawing them in software would take longer than everything else.
  globalThis.requestAnimationFrame = () => 0;
  for (const draw of ['drawElements', 'drawArrays', 'drawElementsInstanced'] as const)
    WebGL2RenderingContext.prototype[draw] = () => {};
  const shown = [...raid().mEntityList.values()].filter(({ visible }) => visible);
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

/** Brings a scene to the screen. What comes and goes with it has passed when this ends. */
export function show(name: SceneName): void {
  scenes[name].show();
  if (name !== 'runtime') for (let i = 0; i < 30; i++) play();
}

/** Plays so many frames of the scene that is shown. */
export function run(name: SceneName, frames: number): void {
  for (let i = 0; i < frames; i++) scenes[name].play();
}

/** Plays at the usual pace. */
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

/** Nobody stands for long. */
function walk(): void {
  const role = raid().getMainRole()!;
  for (const [id, team] of raid().cTeam)
    if (id.startsWith('walker') && !team.isMoving)
      raid().OtherMoveTo(id, role.x + somewhere(600), role.y + somewhere(900));
}
