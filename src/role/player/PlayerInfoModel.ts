import { MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { BaseSystem } from '../../core/modules/BaseSystem';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { UserInfo } from '../../core/session/UserInfo';
import { Util } from '../../core/util/Util';
import { guard, storage } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { platform } from '../../launcher/host/platform';
import { TTReport } from '../../launcher/host/TTReport';
import { GameServer } from '../../net/clock/GameServer';
import { PushId, RequestId } from '../../net/protocol/messages';

/** What the server tells of the player when he enters: his own facts, and a part for every system. */
export interface PlayerInfo {
  name: string;
  level: number;
  createTime: number;
  avatar: number;
  changeName: number;
  [part: string]: unknown;
}

interface LevelMessage {
  level: number;
  exp: number;
}

// biome-ignore lint/suspicious/noExplicitAny: models of features that may not be built yet
type Models = Record<string, any>;
const models = GameModules as unknown as Models;

/** Part of the record → the model that owns it, in the order in which they must hear of it. */
const OWNERS: readonly [part: string, model: string, operation?: string][] = [
  ['equipInfo', 'EquipModel'],
  ['raidInfo', 'RaidInfoModel'],
  ['roleInfo', 'RoleModel'],
  ['swordInfo', 'MountModel'],
  ['', 'SettingModel', 'InitData'],
  ['taskInfo', 'TaskModel'],
  ['formationInfo', 'FormationModel'],
  ['shopInfo', 'ShopModel'],
  ['rechargeInfo', 'RechargeModel'],
  ['guildInfo', 'AllianceModel'],
  ['petInfo', 'PetModel'],
  ['activityInfo', 'TaskModel', 'initActivityData'],
  ['alchemyInfo', 'AlchemyModel'],
  ['rechargeInfo', 'AdModel'],
  ['systemUnlockInfo', 'UnlockSystem'],
  ['fashionInfo', 'FashionModel'],
  ['other_attr_info', 'ItemModel', 'initOtherAttrRecords'],
  ['artifactInfo', 'ArtifactModel'],
  ['spiritInfo', 'SpiritModel'],
  ['fishInfo', 'FishingModel'],
];

const EXPERIENCE = 3;
const LOGINS_TOLD = 10;
const ITEM_UPDATE = 'ITEM_UPDATE';

/** The player's record. It opens the game when it comes, and every system learns its part from here. */
export class PlayerInfoModel extends BaseSystem {
  playerInfo: PlayerInfo | undefined;
  isConnected = true;
  /** While set, levels wait: a window shows the old one to its end. */
  private frozen = false;
  private cacheLevelMsg: LevelMessage[] = [];

  constructor() {
    super();
    this.regNetMsg(PushId.playerInfo, this.onPlayerInfo);
    this.regNetMsg(PushId.playerLevel, this.updatePlayerLevel);
    this.regNetMsg(PushId.playerDay, this.updatePlayerDay);
  }

  onPlayerInfo(info: PlayerInfo): void {
    this.playerInfo = info;
    this.isConnected = true;
    models.AdModel?.checkRequest();
    for (const [part, model, operation = 'initData'] of OWNERS)
      if (!part || info[part]) guard(() => models[model]?.[operation]?.(info[part]));
    models.ShopModel?.initCheckTriggerData?.();
    models.TemporaryRecordsModel?.initData();
    if (info.boxInfo) models.BoxLayerModel?.setBoxInofo(info.boxInfo);
    registry.get('OpenBoxAutoSettingModel')?.Init();
    GameModules.RedManager?.initTree();
    MessageCenter.ins().dispatch(MessageDef.ATTR_CHANGE);
    MessageCenter.ins().dispatch(MessageDef.ON_LOGIN_INFO_UPDATE);
    this.countLogin(info);
    Util.initGameFrameRate();
    registry.get('MainEx')?.Instance?.ShowGame();
  }

  private countLogin({ name, level }: PlayerInfo): void {
    const key = `${UserInfo.UserID + UserInfo.ServerID}login_times`;
    const count = Number.parseInt(storage.getItem(key) ?? '0', 10) + 1;
    if (count > LOGINS_TOLD) return;
    storage.setItem(key, String(count));
    if (count === LOGINS_TOLD) this.tellHost('login_10_times', { userName: name, userLevel: level });
  }

  private tellHost(eventName: string, more: object): void {
    const { ActorModel: actor } = models;
    platform.onGameEvent('EVENT_CUSTOM', {
      eventName,
      serverId: String(UserInfo.ServerID),
      serverName: UserInfo.ServerName,
      userRoleId: actor?.actorID,
      time: actor?.mCreateTime,
      ...more,
    });
  }

  // ---- levels

  set isFreezeLevelInfo(frozen: boolean) {
    this.frozen = frozen;
    if (frozen) return;
    const waiting = this.cacheLevelMsg;
    this.cacheLevelMsg = [];
    for (const message of waiting) this.updatePlayerLevel(message);
  }

  get isFreezeLevelInfo(): boolean {
    return this.frozen;
  }

  updatePlayerLevel(message: LevelMessage): void {
    if (this.frozen) {
      this.cacheLevelMsg.push(message);
      return;
    }
    const info = this.playerInfo;
    if (!info) return;
    const risen = message.level !== info.level;
    info.level = message.level;
    models.ItemModel?.SetItemCount(EXPERIENCE, message.exp);
    if (!risen) return;
    MessageCenter.ins().dispatch(`${ITEM_UPDATE}99`);
    MessageCenter.ins().dispatch(MessageDef.PLAYER_LEVEL_UPDATE);
    MessageCenter.ins().dispatch(MessageDef.PLAY_LEVEL_UP_EFFECT);
    platform.onGameEvent('EVENT_LEVEL_UP', {
      type: AppInfo.FirstName,
      userRoleId: models.ActorModel?.actorID,
      userName: info.name,
      userLevel: info.level,
      serverId: String(UserInfo.ServerID),
      serverName: UserInfo.ServerName,
      time: GameServer.serverTimeMilli,
    });
    if (info.level === 15) this.tellHost('level_achieved', { userName: info.name, userLevel: 15 });
    TTReport.getInstance().report('update_level', {
      level: info.level,
      item_type: 0,
      item_id: models.ActorModel?.actorID,
    });
    GameModules.UnlockSystem?.sendConditionSystems(3);
  }

  getPlayerExp(): { exp: number; maxExp: number } {
    const exp: number = models.ItemModel?.GetItemCount(EXPERIENCE) ?? 0;
    const levels = (GameModules.Config as { RoleLevelConfig?: Record<number, { exp: number }> }).RoleLevelConfig;
    return { exp, maxExp: levels?.[this.playerInfo?.level ?? 1]?.exp ?? exp };
  }

  // ---- days and requests

  updatePlayerDay(message: Record<string, unknown>): void {
    models.ItemModel?.SetItemUseRecord?.(message.useRecords);
    models.RechargeModel?.setBuyCount?.(message.records);
    models.BoxLayerModel?.setSummonFreeCount(message.summonFreeCount);
    MessageCenter.ins().dispatch(MessageDef.SUMMON_MAP_BOSS_VIEW_UPDATE);
    MessageCenter.ins().dispatch(MessageDef.PLAYER_DAY_UPDATE);
  }

  getPlayerIconData(): object {
    const { fashion = {} } = models.FashionModel ?? {};
    const { level: lv, avatar } = this.playerInfo ?? { level: 1, avatar: 0 };
    return { lv, avatar, playerId: models.ActorModel?.actorID, ...fashion };
  }

  /** Claims something that there is once. */
  sendItemReward(id: number, done?: () => void, flag?: unknown): void {
    this.Rpc(RequestId.itemReward, { id, flag }, () => done?.());
  }

  sendGetPlayerDetail(playerId: string, done: (detail: object) => void): void {
    this.Rpc(RequestId.playerDetail, { playerId }, done);
  }

  sendGetPlayerDetailCross(playerId: string, serverId: number, done: (detail: object) => void): void {
    this.Rpc(RequestId.playerDetailCross, { playerId, serverId }, done);
  }
}
