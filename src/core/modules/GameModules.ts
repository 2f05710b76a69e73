import { guard } from '../../engine';
import type { Features } from '../../features';
import { type GameGlobalConfigDef, GlobalConfig } from '../config/GlobalConfig';
import type { BaseSystem } from './BaseSystem';
import { type Class, registry } from './registry';

/**
 * Every model that there can be, in the order in which they are made. Constructors use models made before them, and an
 * event reaches its listeners in this order. What is not built yet is left out.
 */
const ORDER = `Notice MessageCenter GameServer ViewManager ViewManagerImpl StageUtils UserTips GuideUtil SoundManager
  RedManager CommonModel ItemModel ActorModel PlayerInfoModel UnlockSystem BoxLayerModel OpenBoxAutoSettingModel EquipModel
  TaskModel RaidInfoModel RoleModel EntityEffMgr MapEffMgr RaidMgr RaidModel CommonRaidModel DroppedItemModel ArenaModel
  CrossArenaModel FormationModel ShopModel RechargeModel MountModel AllianceModel MailModel JumpSystem ChatModel MarqueeModel
  FishingModel FishRoomModel TeamFightModel SettingModel LandModel PetModel AlchemyModel AdModel FashionModel SystemTipsModel
  MapEntityAction RecordModel ActivityModel RepeatRpcBlockModel ArtifactModel MineModel UIAminModel SpiritModel FateModel GemModel
  ClimbingTowerModel DoubleTowerModel ValhallaModel ValhallaFormationModel TemporaryRecordsModel TopCombatModel BloodlineModel
  CuriosModel DungeonRaidModel DungeonRaidSecondModel DungeonRaidPetSoulModel AuctionModel InviteModel FuliModel WXMomentsModel
  ShareModel QuestionnaireModel TempleModel SynthTowerModel SlapPicModel RebornSimModel BlockMasterModel InvestGameModel
  GoldenMinerModel ElfModel PresetModel TopArenaModel IslandModel IslandGuideModel IslandSceneModel CrossRivalModel
  CrossRivalRoomModel SurviveModel GloryModel HomelandModel SearchTreasureModel PetSoulModel HorseRaceModel IMModel`.split(
  /\s+/,
);

/** Taken as they are when somebody has used them before. */
const SHARED = new Set(['MessageCenter', 'ViewManager', 'UserTips']);

/** The one member that is not called like its class. */
const memberOf = (className: string): string => (className === 'UIAminModel' ? 'UIAnimModel' : className);

class ModuleRegistry {
  /** Every system that was ever made, in that order. */
  readonly AllModule: BaseSystem[] = [];
  /** The tables, each a member named after it. */
  Config: GameGlobalConfigDef = GlobalConfig.ins;

  /** Makes all models. Once a run. */
  initModule(): void {
    for (const name of ORDER) {
      if (!registry.has(name)) continue;
      const Model = registry.find(name) as Class & { ins(): object };
      guard(() => Object.assign(this, { [memberOf(name)]: SHARED.has(name) ? Model.ins() : new Model() }));
    }
  }

  InitConfig(): void {
    this.each((system) => system.InitConfig());
  }

  OnSocketClose(): void {
    this.each((system) => system.OnSocketClose());
  }

  OnDayTimer(): void {
    this.each((system) => system.OnDayTimer());
  }

  private each(tell: (system: BaseSystem) => void): void {
    for (const system of [...this.AllModule]) guard(() => tell(system));
  }

  /** Sends a line of the GM console to the server, which decides whether this account may. */
  SendGM(line: string): void {
    this.gm?.(line);
  }

  gm: ((line: string) => void) | undefined;
}

type Instances = { [K in keyof Features]: Features[K] extends Class<infer T> ? T : never };

/** Models are reached as members, such as `GameModules.ItemModel`. One that is not built yet is absent. */
export const GameModules = new ModuleRegistry() as ModuleRegistry &
  Instances & { UIAnimModel: Instances extends { UIAminModel: infer T } ? T : unknown };
