import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { BaseSystem } from '../../../core/modules/BaseSystem';
import { GameModules } from '../../../core/modules/GameModules';
import type { WindowClass } from '../../../core/view/BaseEuiView';
import { holdScreen } from '../../../core/view/holdScreen';
import { LayerManager } from '../../../core/view/LayerManager';
import { whenShown } from '../../../core/view/whenShown';
import { GameServer } from '../../../net/clock/GameServer';
import { PushId, type PushOf, RequestId } from '../../../net/protocol/messages';
import { windowOf } from '../../../ui/windows';
import type { Angler, SeenCast } from '../messages';
import type { WaterScreen } from '../scene/FishMapRaid';

type SceneEntry = PushOf<typeof PushId.fishMap>;

const MOUNT = 5;
/** Event scene → its window. */
const EVENT_SCREENS: Readonly<Record<number, string>> = {
  101: 'VortexFishMainPanel',
  201: 'FishSeasonMainPanel',
  301: 'FishSpringMainPanel',
  401: 'FishSummerMainPanel',
  501: 'FishAutumnMainPanel',
};

/** The current fishing scene with its players and their actions. */
export class FishRoomModel extends BaseSystem {
  /** Last scene data from the server; `time` is the start of the tide cycle in s. */
  roomInfo: SceneEntry | null = null;

  constructor() {
    super();
    this.regNetMsg(PushId.fishMap, this.sc_fish_map_enter);
    this.regNetMsg(PushId.fishMapCame, this.sc_fish_map_other_enter);
    this.regNetMsg(PushId.fishMapLeft, this.sc_fish_map_leave);
    this.regNetMsg(PushId.fishMapEmoji, ({ id, index }) => this.raid?.playerEmoji(id, index));
    this.regNetMsg(PushId.fishMapCast, this.sc_fish_map_other_start);
    this.regNetMsg(PushId.fishMapRod, ({ id, rodId }) => this.raid?.switchRod(id, rodId));
    this.regNetMsg(PushId.fishMapBait, ({ id, food }) => this.raid?.switchBait(id, food));
    this.regNetMsg(PushId.fishMapRaft, ({ id, raftId }) => this.raid?.switchRaft(id, raftId));
  }

  private get raid() {
    return GameModules.RaidMgr.mFishRaid;
  }

  /** The window of a scene. */
  getFishWin(scene: number): WindowClass {
    const event = GameModules.Config.FishSceneConfig?.[scene]?.isActivity ? EVENT_SCREENS[scene] : undefined;
    return (event && windowOf(event)) || windowOf('FishMainPanel')!;
  }

  /** True while the fishing screen is open. */
  isInFishRoom(): boolean {
    return !!this.raid?.fishMainView;
  }

  /** Removes the mount from an angler's appearance. */
  parseRoleData(angler: Angler): Angler {
    angler.fashionMap = { ...angler.fashionMap, [MOUNT]: 0 };
    return angler;
  }

  sendEmoji(index: number): void {
    const { scene } = GameModules.FishingModel.fishInfo;
    this.Rpc(RequestId.fishMapEmoji, { mapId: scene, id: GameModules.ActorModel.actorID, index });
  }

  // ---- entering a scene

  private sc_fish_map_enter(entry: SceneEntry): void {
    const fishing = GameModules.FishingModel;
    const views = GameModules.ViewManager;
    if (fishing.hasLeft) return;
    this.roomInfo = entry;
    if (fishing.isAutoFish) fishing.stopAutoFish(false);
    // The clouds close over the screen as it was.
    const uncover = holdScreen(LayerManager.UI_Marquee);
    const former = this.raid?.fishMainView;
    // Detach the old screen first, so that closing it does not leave the scene.
    this.raid?.backExit();
    fishing.fishInfo.scene = entry.mapId;
    // A cast from the scene before ends at the server's time.
    fishing.fishInfo.nextFishTime = fishing.fishInfo.fishResult.time;

    const raid = GameModules.RaidMgr.EnterFishMapRaid(entry.mapId);
    // A catch or a reward that the player has not closed yet stays above the new screen.
    const view = views.replace(former, this.getFishWin(entry.mapId)) as WaterScreen | null;
    raid.show(view);
    if (view) view.alpha = 0;
    const arrive = (): void => {
      uncover();
      if (view) view.alpha = 1;
      raid.setSelfAlpha(1);
      raid.entityPlayEnterAnim(raid.getMyEntity());
      GameModules.GuideUtil?.continueGuide();
      views.hideCloud();
      dispatch(MessageDef.FISH_CLOUD_END);
    };
    views.showCloud(() => (view ? whenShown(view.sceneBg, arrive) : arrive()));
    raid.CreateRoleList(
      [...entry.players, this.ownAngler(entry.pos)].map((angler) => this.parseRoleData({ ...angler })),
    );
    const entered = fishing.changeSceneCallBack;
    fishing.changeSceneCallBack = null;
    entered?.();
  }

  /** The player's own data as the other clients see it. */
  ownAngler(pos: number): Angler {
    const { rodId, raftId, food } = GameModules.FishingModel.fishInfo;
    return { ...GameModules.FashionModel.GetShowServerData(), pos, rodId, raftId, food } as unknown as Angler;
  }

  // ---- other players

  private sc_fish_map_other_enter({ mapId, mapPlayer }: { mapId: number; mapPlayer: Angler }): void {
    if (this.raid?.mMapId === mapId) this.raid.PlayerEnter(this.parseRoleData({ ...mapPlayer }));
  }

  private sc_fish_map_leave({ mapId, id }: { mapId: number; id: string }): void {
    if (this.raid?.mMapId === mapId) this.raid.PlayerLevel(id);
  }

  private sc_fish_map_other_start(cast: SeenCast): void {
    const seen = { ...cast, itemIds: cast.itemIds ?? [], isMe: false, isSpeed: false };
    this.raid?.startFishing(seen, null, GameServer.serverTimeMilli);
  }
}
