import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { DateUtils } from '../../core/dates/DateUtils';
import { GameModules } from '../../core/modules/GameModules';
import { tip } from '../../core/text/words';
import { PopUpTurn } from '../../core/view/PopPanelMgr';
import { GameServer } from '../../net/clock/GameServer';
import { PushId, RequestId } from '../../net/protocol/messages';
import type { GuildRecord } from '../../social/chat/messages';
import { afterFight } from '../../ui/interruptions';
import { openInTurn, openWindow } from '../../ui/windows';
import { GuildPart } from '../base/GuildPart';
import type { LandFight } from './messages';
import { type Assist, canHelp, Help, helpersOf, isOpen, placeOf } from './rules';

/** A help request of a member. */
export type Asked = GuildRecord & { assistData: Assist };

const HELPED = 30030873; // 已伸出援手
const TOO_LATE = 30030802; // 晚了一步，对方已不需要帮助

const isToday = (ms: number): boolean => DateUtils.isSameDay(ms, GameServer.serverTimeMilli);
const isRequest = (record: GuildRecord): record is Asked => !!record.assistData;
const me = (): string => GameModules.ActorModel?.actorID ?? '';

/** Help requests between guild members. */
export class GuildHelp extends GuildPart {
  /** Help requests with a pending reply. */
  private readonly underWay = new Set<GuildRecord['uid']>();

  constructor() {
    super();
    this.regNetMsg(PushId.guildAssistChange, this.onAssistUpdate);
    this.regNetMsg(PushId.guildLandFight, this.onLandAssistFight);
  }

  /** Requests expire at the end of the day. */
  override OnDayTimer(): void {
    dispatch(MessageDef.Guild_Assist_Update);
  }

  private asked(): Asked[] {
    return (GameModules.AllianceModel.getRecordDataList() ?? []).filter(isRequest);
  }

  private own(type: Help): Asked[] {
    return this.asked().filter(
      (one) => one.playerId === me() && one.assistData.type === type && !one.assistData.finish,
    );
  }

  // ---- queries

  /** Open requests; with the flag only those that the player can answer with a tap. */
  getEffectiveRecordDataList(isForOthers = false): readonly Asked[] {
    const open = this.asked().filter(
      ({ playerId, assistData }) =>
        GameModules.AllianceModel.getMemberInfoByID(playerId) && isOpen(assistData, isToday),
    );
    if (!isForOthers) return open;
    return open.filter(
      ({ playerId, assistData }) =>
        assistData.type !== Help.Robber && canHelp(playerId, assistData, me(), GameModules.Config),
    );
  }

  getAssistCount(assist: Assist): number {
    return helpersOf(assist).length;
  }

  checkIsAssist(assist: Assist): boolean {
    return helpersOf(assist).includes(me());
  }

  /** Whether the player has already asked for this kind of help. `place` is the building or plot. */
  checkHaveAllianceAssist(type: Help, place?: number): boolean {
    return this.own(type).some(({ assistData }) => {
      if (type === Help.Box) return isOpen(assistData, isToday);
      return type === Help.HomeBuilding || placeOf(assistData) === place;
    });
  }

  // ---- end of the player's own requests

  /** Closes the player's request when the supported work has progressed far enough. */
  checkAssistFinish(type: Help.Box, level: number): void;
  checkAssistFinish(type: Help.LandBuilding, levels: Record<number, number>, ends: Record<number, number>): void;
  checkAssistFinish(type: Help.HomeBuilding, buildings: readonly { id: number }[]): void;
  checkAssistFinish(type: Help, now: number | object, ends: Record<number, number> = {}): void {
    for (const { assistData } of this.own(type)) if (hasGrown(assistData, now, ends)) assistData.finish = true;
  }

  // ---- pushes

  private onAssistUpdate({ playerId, assist }: { playerId: string; assist: Assist }): void {
    for (const record of this.asked())
      if (record.playerId === playerId && !record.assistData.finish && record.assistData.type === assist.type)
        update(record, assist);
    dispatch(MessageDef.Guild_Assist_Update);
    // If the player was helped with his box, its waiting time is shorter.
    if (playerId === me() && assist.type === Help.Box && !assist.finish) GameModules.BoxLayerModel.sendUpgradeCheck();
  }

  /** The land has the window for it. */
  private onLandAssistFight({ isWon, robber }: LandFight): void {
    const result = isWon ? 1 : 0;
    if (GameModules.LandModel.getMainPanel())
      afterFight(() => openWindow('LandRobberBattleResultPanel', result, robber));
    else openInTurn(PopUpTurn.Result, 'LandRobberBattleResultPanel', result, robber);
  }

  // ---- helping

  /** Several requests can be sent in parallel, but each one only once. */
  sendAssistOther(playerId: string, type: Help, index: number, uid: GuildRecord['uid']): void {
    if (this.underWay.has(uid)) return;
    this.underWay.add(uid);
    const told = ({ result }: { result: 0 | 1 }): void => {
      this.underWay.delete(uid);
      tip(result ? TOO_LATE : HELPED);
      if (!result) return;
      const record = this.asked().find((one) => one.uid === uid);
      if (record) record.assistData.finish = true;
      dispatch(MessageDef.Guild_Assist_Update);
    };
    this.ask(RequestId.guildAssist, { playerId, type, index }, null, told, () => this.underWay.delete(uid));
  }

  sendOneKeyAssistOther(): void {
    if (!this.getEffectiveRecordDataList(true).length) return;
    this.askOnce(RequestId.guildAssistAll, {}, {}, ({ count }) => tip(count ? HELPED : TOO_LATE));
  }
}

/** Merges an update. A request for another box level or an earlier day is closed. */
function update(record: Asked, assist: Assist): void {
  const before = record.assistData;
  if (assist.type === Help.Box) {
    const { lv, time } = before.boxinfo ?? {};
    const isSame = assist.boxinfo?.lv === lv && time !== undefined;
    // Requests with time 0 do not expire.
    const isOver = isSame && time > 0 && !isToday(time);
    if (isOver) before.finish = true;
    else record.assistData = { ...assist, finish: assist.finish || !isSame };
    return;
  }
  if (placeOf(assist) !== placeOf(before)) return;
  const isHigher = assist.plantBuildInfo?.lv !== before.plantBuildInfo?.lv;
  record.assistData = { ...assist, finish: assist.finish || isHigher };
}

function hasGrown(assist: Assist, now: number | object, ends: Record<number, number>): boolean {
  const { type, boxinfo, plantBuildInfo } = assist;
  if (type === Help.Box) return (now as number) > (boxinfo?.lv ?? 0);
  if (!plantBuildInfo) return false;
  const { index, lv } = plantBuildInfo;
  if (type === Help.HomeBuilding) {
    const isNamed = (now as { id: number }[]).some(({ id }) => id === index);
    return isNamed && (GameModules.HomelandModel?.getBuildingLevel(index) ?? 0) > lv;
  }
  const level = (now as Record<number, number>)[index] ?? 0;
  return level > lv || (level === lv && GameServer.serverTimeMilli >= (ends[index] ?? 0));
}
