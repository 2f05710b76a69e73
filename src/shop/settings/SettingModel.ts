import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { System } from '../../core/ids';
import { BaseSystem } from '../../core/modules/BaseSystem';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { tip } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { getSwitch } from '../../core/util/userSettings';
import { AppInfo } from '../../launcher/app/AppInfo';
import { LocalStorageUtil } from '../../launcher/app/LocalStorageUtil';
import { adSdk } from '../../net/account/adSdk';
import { PushId, RequestId } from '../../net/protocol/messages';
import type { Birthday } from './messages';
import { askConsent, getNoticeTypes, isWxPushShow } from './notices';
import { decodeRecord, SLOT } from './record';

/** Personal data in the player's record. */
export interface Personal {
  /** Undefined until the player has set it. */
  birthday?: Birthday;
  /** Hides the player's lucky finds from announcements. Undefined if he has no such right. */
  silence?: boolean;
}

type Done = () => void;

/** Reply codes of the server → messages, for gift codes and for reports. */
const CODE_ANSWERS: Record<number, number> = { 1: 30031503, 2: 30031504, 3: 30031505, 4: 30031524 }; // 没有这个兑换码 / 这个兑换码已经用过了 / 兑换码已经过期 / 同一批礼包只能领取一次
const REPORT_ANSWERS: Record<number, number> = { 0: 30031555, 1: 30031558, 2: 30031559 }; // 举报成功，感谢你的监督 / 你已经举报过该玩家 / 今天的举报次数已经用完
const REPORTED_ALREADY = 30031558; // 你已经举报过该玩家
/** The text id of the message for codes from streamers. */
const STREAMERS = 10055;
const BIRTHDAY_SYSTEM = System.Birthday;

/** Switches of the treasure box, and the one for blocked players. The keys are also those in the device's storage. */
export const BOX_MODES = ['isFastMode', 'isSeriesMode', 'isAutoOpenShowMatrix'] as const;
export const HIDE_BLOCKED = 'hideBlocked';

/** Personal settings: name, birthday, gift codes, reports and notifications. */
export class SettingModel extends BaseSystem {
  /** Hides messages of blocked players in the chat. */
  static IsHideBlockPlayer = true;
  static get isWxPushShow(): boolean {
    return isWxPushShow();
  }

  private noticeMap: Record<number, number> = {};
  private readonly reportIdList = new Set<string>();
  private personal: Personal = {};

  constructor() {
    super();
    this.regNetMsg(PushId.subscriptions, this.onSubscribeInfo);
  }

  InitData(): void {
    this.personal = GameModules.PlayerInfoModel.playerInfo?.personal ?? {};
  }

  /** On a device that has no own settings yet, applies those that the player has saved on another one. */
  adoptSaved(): void {
    const { powerSaving, criShake, newMainPanel } = decodeRecord(GameModules.UnlockSystem.getSetting(SLOT));
    const isOwn = (key: string) => !!LocalStorageUtil.getItem(Util.getUserSerialInfo() + key);
    if (powerSaving && !isOwn('powerSaving')) Util.setPowerSavingSetting(1);
    if (criShake && !isOwn('criShake')) Util.setCriShakeSetting(1);
    if (newMainPanel) registry.get('MainPanelHelper')?.preferNew();
    SettingModel.IsHideBlockPlayer = getSwitch(HIDE_BLOCKED, true);
    // After a reconnection, automatic opening goes on in its own mode.
    if (!registry.get('OpenBoxAutoSettingModel')?.isOpen)
      for (const mode of BOX_MODES) GameModules.BoxLayerModel[mode] = getSwitch(mode);
  }

  // ---- notices of the host

  getNoticeTypes = getNoticeTypes;

  getSwitchesByType(kind: number): number {
    return this.noticeMap[kind] ?? 0;
  }

  private onSubscribeInfo({ switches }: { switches: Record<number, number> }): void {
    this.noticeMap = switches;
    dispatch(MessageDef.SUBSCRIBE_SWITCH);
  }

  onSubscribeSwitchRequest(switches: Record<number, number>): void {
    this.Rpc(RequestId.subscribeSwitch, { switches });
  }

  /** Offers notifications at a suitable moment. Called by features. */
  onSubscribeRequest(kinds: readonly number[]): void {
    const wanted = kinds.filter((kind) => this.getSwitchesByType(kind) === 1);
    askConsent(wanted, (types) => this.Rpc(RequestId.subscriptions, { types }));
  }

  // ---- codes and reports

  sendActivityGiftCode(giftCode: string, done?: Done): void {
    this.askPerRow(RequestId.giftCode, { giftCode }, null, ({ result, rewardInfo, batchId }) => {
      if (result) tip(CODE_ANSWERS[result] ?? 0);
      else {
        registry.get('GetRewardView')?.Open(rewardInfo);
        if (batchId === STREAMERS)
          adSdk()?.customEvent?.('codeRedeemSuccess', GameModules.GameServer.serverTimeMilli, {
            code: giftCode,
            codeType: 'anchor_code',
            codeBatch: String(batchId),
          });
      }
      done?.();
    });
  }

  sendReport(playerId: string, type: number, done?: Done): void {
    if (this.reportIdList.has(playerId)) {
      tip(REPORTED_ALREADY);
      return;
    }
    this.askPerRow(RequestId.reportPlayer, { playerId, type }, null, (reply) => {
      if (!reply.result) this.reportIdList.add(reply.playerId);
      tip(REPORT_ANSWERS[reply.result] ?? 0);
      done?.();
    });
  }

  // ---- personal data

  sendRename(name: string, done?: Done): void {
    this.askPerRow(RequestId.rename, { name }, {}, (reply) => {
      const { playerInfo } = GameModules.PlayerInfoModel;
      if (playerInfo) Object.assign(playerInfo, { name: reply.name, changeName: playerInfo.changeName + 1 });
      dispatch(MessageDef.ROLE_INFO_UPDATE);
      dispatch(MessageDef.PLAYER_RENAME, reply.name);
      done?.();
    });
  }

  isBirthdaySet = (): boolean => !!this.personal.birthday;
  getBirthMonth = (): number => this.personal.birthday?.month ?? 0;
  getBirthDay = (): number => this.personal.birthday?.day ?? 0;
  isBirthdayChanged = (): boolean => !!this.personal.birthday?.changed;

  sendChangeBirth(month: number, day: number): void {
    this.Rpc(RequestId.changeBirth, { month, day }, ({ birthday }) => {
      this.personal.birthday = birthday;
      dispatch(`${MessageDef.RED_POINT_UPDATE}${BIRTHDAY_SYSTEM}`);
    });
  }

  // ---- silence

  silencePrivilegeOpenCheck = (): boolean => this.personal.silence !== undefined;

  get silencePrivilegeStatus(): boolean {
    return !!this.personal.silence;
  }

  sendSilencePrivilegeStatus(on: boolean): void {
    this.Rpc(RequestId.silencePrivilege, { on }, () => {
      this.personal.silence = on;
    });
  }

  /** Whether the device's power saving controls the frame rate. The operator can enable this from a certain level. */
  lowEnergyModeOpenCheck(): boolean {
    const { openLowPowerLv: from } = AppInfo.params;
    return from >= 0 && (GameModules.PlayerInfoModel?.playerInfo?.level ?? 0) >= from;
  }
}
