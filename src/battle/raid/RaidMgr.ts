import { MessageCenter } from '../../core/bus/MessageCenter';
import { BaseSystem } from '../../core/modules/BaseSystem';
import { GameModules } from '../../core/modules/GameModules';
import { type Instance, registry } from '../../core/modules/registry';
import { SystemSetting } from '../../core/util/SystemSetting';
import { type Container, frame } from '../../engine';
import type { BattleRaid } from '../fight/BattleRaid';
import type { FighterData } from '../fight/fighterData';
import { type FightType, kindOfFight } from '../fight/fightKinds';
import type { Raid } from './Raid';
import { type Scene, Slot } from './Slot';
import { chosenSpeed, LOCAL_SPEED_CONFIG } from './speeds';

/** Scene to enter, with the entry position. */
export interface GameMapData {
  fubenID: number;
  fbType: number;
  mapX: number;
  mapY: number;
}

export interface MapScene extends Raid {
  mMapId: number;
  mFbType: number;
  /** Id of the scene that supplies the background. */
  GetSceneId?(): number;
}

/** Kind of map → its class. Dungeons have a different one for each floor. */
const MAP_RAIDS: Record<number, string | Record<number, string>> = {
  1: 'IdleMapRaid',
  2: { 1: 'DungeonMapRaid', 2: 'DungeonSecondMapRaid' },
  3: 'TempleMapRaid',
  5: 'DungeonPetSoulMutlMapRaid',
};
const FLOORS = 10_000;

function mapRaidOf(fbType: number, mapId: number): string | undefined {
  const found = MAP_RAIDS[fbType];
  return typeof found === 'object' ? found[mapId % FLOORS] : found;
}

/** Updates all scenes in every frame: the map, the fight in front of it, the fishing area and the rivals' map. */
export class RaidMgr extends BaseSystem {
  private readonly map = new Slot<MapScene>();
  private readonly battle = new Slot<BattleRaid>();
  private readonly fish = new Slot<Instance<'FishMapRaid'>>();
  private readonly crossRival = new Slot<Instance<'CrossRivalMapRaid'>>();
  /** Scenes with their own windows. */
  private readonly separate = [this.fish, this.crossRival];
  private readonly slots: readonly Slot<Scene>[] = [this.map, this.battle, ...this.separate];
  /** Last selection in the fight editor. */
  readonly editorSclect = { heroIndex: 0, skillIndex: 0 };

  protected override Init(): void {
    frame.start(this.UpdateTime, this);
    MessageCenter.ins().addListener('RECONNET_SUCCESS', this.reconnectSuccess, this);
  }

  /** End the current fight: after a reconnection the server sends the player's position again. */
  private reconnectSuccess(): void {
    registry.get('GameMap')?.onExitBattle();
    for (const slot of this.separate) slot.clear();
  }

  UpdateTime(): undefined {
    for (const slot of this.slots) slot.step(frame.step);
  }

  /** Leaves a scene that is still active. From a map, the player returns to his home map. */
  leave(scene: Scene): void {
    if (this.map.latest === scene) GameModules.CommonRaidModel.EnterNormapMap();
    else this.slots.find(({ latest }) => latest === scene)?.clear();
  }

  // ---- maps

  get mMapRaid(): MapScene | undefined {
    return this.map.latest;
  }

  GetCurMapRaid(): MapScene | undefined {
    return this.map.latest;
  }

  GetSceneId(): number {
    return this.mMapRaid?.GetSceneId?.() ?? 0;
  }

  /** Makes the scene of a map; it runs from the next step on. */
  EnterNewMapRaid(data: GameMapData): MapScene {
    this.CrossRivalMapRaidClear();
    const GameMap = registry.get('GameMap');
    GameMap?.parser(data);
    const { fbType, fubenID } = data;
    const name = mapRaidOf(fbType, fubenID);
    if (!name) console.error(`GetMapRaid not def fbtype => ${fbType}, fbid => ${fubenID}`);
    const Scene = registry.get(name ?? 'MapRaid') ?? registry.get('MapRaid');
    const raid: MapScene = Object.assign(new Scene(), { mMapId: fubenID, mFbType: fbType });
    this.map.enter(raid);
    GameMap?.UpdateScene();
    raid.Init();
    return raid;
  }

  MapRaidClear(): void {
    this.map.clear();
  }

  OnMapClick(x: number, y: number): void {
    this.mMapRaid?.OnMapClick(x, y);
  }

  // ---- fights

  get mBattleRaid(): BattleRaid | undefined {
    return this.battle.latest;
  }

  /** Creates the scene of a fight for its kind. It starts with the next step. */
  EnterBattleRaid(fighters: readonly FighterData[], type: FightType): BattleRaid {
    this.ClearBattleRaid();
    const Scene = registry.get(kindOfFight(type).raid ?? 'BattleRaid') ?? registry.get('BattleRaid')!;
    const raid: BattleRaid = new Scene();
    raid.raidType = type;
    raid.SetBattleData(fighters);
    this.battle.enter(raid);
    return raid;
  }

  ClearBattleRaid(): void {
    this.battle.clear();
  }

  getSpeedIcon(): string {
    return chosenSpeed().icon;
  }

  /** Selects the next higher speed, or the lowest one after the highest. */
  setNextSpeed(): void {
    const settings = SystemSetting.settingData;
    settings.battleSpeed = LOCAL_SPEED_CONFIG[settings.battleSpeed + 1]?.id ?? 1;
    SystemSetting.updateData();
  }

  // ---- other scenes beside the map

  get mFishRaid(): Instance<'FishMapRaid'> | undefined {
    return this.fish.latest;
  }

  EnterFishMapRaid(mapId: number): Instance<'FishMapRaid'> {
    this.FishMapClear();
    const raid = Object.assign(new (registry.find('FishMapRaid')!)(), { mMapId: mapId, isNewEnter: true });
    raid.Init();
    this.fish.enter(raid);
    return raid;
  }

  FishMapClear(): void {
    this.fish.clear();
  }

  get mCrossRivalRaid(): Instance<'CrossRivalMapRaid'> | undefined {
    return this.crossRival.latest;
  }

  EnterCrossRivalMapRaid(mapId: number, layer: Container): Instance<'CrossRivalMapRaid'> {
    this.CrossRivalMapRaidClear();
    const raid = new (registry.find('CrossRivalMapRaid')!)();
    raid.Init(layer, mapId);
    this.crossRival.enter(raid);
    return raid;
  }

  CrossRivalMapRaidClear(): void {
    this.crossRival.clear();
  }
}
