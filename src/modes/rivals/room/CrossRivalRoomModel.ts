/*
 * Keeps the state of the player's stay on a rival map and links the server with the scene. Pushes
 * go to m_Raid while there is a scene; before that, many of them change the player records in
 * roomInfo from which the scene will be built, and map news wait in a buffer. Entering needs the
 * open main view, builds the raid, applies the waiting news and then drops the records. Leaving
 * clears the references before the scene is torn down, but keeps the count of victories. Actions
 * of the player are requests whose replies are applied to the scene that exists when they arrive.
 */
import { CrossRivalBattleRaid } from '../../../battle/fight/kinds/CrossRivalBattleRaid';
import { GameMap } from '../../../battle/map/GameMap';
import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { BaseSystem } from '../../../core/modules/BaseSystem';
import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import type { XY } from '../../../core/random/MathUtils';
import { text, tip } from '../../../core/text/words';
import { PopUpTurn } from '../../../core/view/PopPanelMgr';
import { GameServer } from '../../../net/clock/GameServer';
import { PushId, type PushOf, type ReplyOf, RequestId } from '../../../net/protocol/messages';
import type { PlayerDetail } from '../../../role/others/detail';
import { closeWindow } from '../../../ui/entries/questions';
import { unlessFight } from '../../../ui/interruptions';
import { openInTurn, openWindow } from '../../../ui/windows';
import { Cross_Rival_MapId, CrossRivalCampConfig } from '../camps';
import { boxIndex, boxType, CrossRivalBoxStatus, RivalEffect, RivalKind, RivalPlace, TIRED } from '../constants';
import { RivalProgress } from '../event/CrossRivalModel';
import type { CrossRivalMainView } from '../hud/CrossRivalMainView';
import type { BoxInfo, CoreInfo, MapNews, MapPlayer, RoomRecord } from '../messages';
import { type CrossRivalGameMap, CrossRivalHelp } from '../scene/CrossRivalGameMap';
import type { RivalBox, RivalCore, RivalRaid } from '../scene/raid';
import { type Barrier, barriersOf } from '../scene/ways';

export interface Room extends RoomRecord {
  campId: number;
  line: number;
  /** Id of the camp's map. */
  mapId: number;
  /**
   * Filled in on entry by comparing campId with the player's own camp. It decides whether a
   * victory counts as defence or brings score.
   */
  isInMyCamp: boolean;
}

/** Types of floating messages. */
export enum RivalTip {
  Box = 1,
  CoreDamage = 2,
  FlagDamage = 3,
  Core = 4,
  CoreAssist = 5,
  FlagRobbed = 6,
  Victory = 7,
  Assist = 8,
  /**
   * For a victory on the own map that brought rewards; without any, Defence is shown.
   */
  DefenceRewards = 9,
  Defence = 10,
}

/**
 * The view is looked up by this name and its class is imported only as a type, so this module does
 * not load it.
 */
const MAIN_VIEW = 'CrossRivalMainView';
/** Error messages for boxes, cores, the flag and fights, by result. */
const REFUSALS = { 1: 30104054, 2: 30104055, 3: 30104056, 4: 30104057, 5: 30104058 }; // 对方正在战斗 / 距离太远了 / 现在还不行 / 已经有人抢先一步 / 阵眼已经沉寂
/** Suffix of the names of robots and defenders. */
const SUFFIX: Readonly<Record<number, number>> = {
  [RivalKind.Robot]: 30104081, // 的游魂
  [RivalKind.Defender]: 30104080, // 守阵傀儡
};

/**
 * A function rather than a constant, so that the module is looked up at each call and not while
 * this file loads.
 */
const config = () => GameModules.Config;
const event = () => GameModules.CrossRivalModel;
const now = (): number => GameServer.serverTimeMilli;
const nameOf = (name: string, kind: number): string => name + (SUFFIX[kind] ? text(SUFFIX[kind]) : '');
const showTip = (kind: RivalTip, values: unknown[]): void =>
  registry.get('CrossRivalBattleTipView')?.showCollectBoxTip(kind, values);

/** The player's current map. Passes messages from the server to the scene, and sends the player's actions. */
export class CrossRivalRoomModel extends BaseSystem {
  /**
   * Can exist without m_Raid: before the scene is built, and after the connection closes, when
   * only the raid is dropped. Handlers that need both check both.
   */
  roomInfo: Room | undefined;
  m_Raid: RivalRaid | undefined;
  /** Median power of the characters on the map. Sizes relative to it keep heads small, even for a weak player. */
  usualPower = 0;
  /** Changes that arrive while the player enters a map, such as its herbs and robots. */
  private early: MapNews[] = [];
  /** Automatic attacks on cores and the flag continue, as the player has chosen. */
  goesOn = true;
  /** Victories of the current stay, while the player has left the scene. */
  private killsBefore = 0;

  constructor() {
    super();
    this.regNetMsg(PushId.rivalFinal, this.onCrossrivalSettle);
    this.regNetMsg(PushId.rivalEntered, this.sc_cross_rival_map_other_enter);
    this.regNetMsg(PushId.rivalLeft, this.sc_cross_rival_map_leave);
    this.regNetMsg(PushId.rivalMoved, this.sc_crossrival_map_move);
    this.regNetMsg(PushId.rivalFlew, this.sc_crossrival_map_fly);
    this.regNetMsg(PushId.rivalStatus, this.sc_crossrival_map_status);
    this.regNetMsg(PushId.rivalUnseen, this.sc_crossrival_map_novisual);
    this.regNetMsg(PushId.rivalSpeed, this.sc_crossrival_map_speedup);
    this.regNetMsg(PushId.rivalHp, this.sc_crossrival_map_bloodper);
    this.regNetMsg(PushId.rivalMapEnd, this.doCrossRivalMapSettle);
    this.regNetMsg(PushId.rivalCollected, this.doCrossRivalMapCollectItem);
    this.regNetMsg(PushId.rivalMapNews, this.sc_crossrival_map_info_update);
    this.regNetMsg(PushId.rivalSin, this.sc_crossrival_map_sin_level);
    this.regNetMsg(PushId.rivalPerson, this.sc_crossrival_map_playerinfo);
    this.regNetMsg(PushId.rivalCampBuff, this.sc_crossrival_camp_bufflevel);
    this.regNetMsg(PushId.rivalExplode, this.sc_crossrival_map_explode);
    this.regNetMsg(PushId.rivalFight, this.sc_crossrival_fight);
    this.regNetMsg(PushId.rivalFightEnd, this.sc_crossrival_fight_finish);
    this.regNetMsg(PushId.rivalReborn, this.sc_crossrival_reborn_time);
    this.regNetMsg(PushId.rivalAssist, this.doCrossrivalFightAssistScore);
    this.regNetMsg(PushId.rivalCoreScore, this.doCrossrivalCoreScore);
    this.regNetMsg(PushId.rivalCoreDamage, this.doCrossrivalCoreDamage);
    this.regNetMsg(PushId.rivalFlagRobbed, this.doCrossrivalFlagAttack);
    this.regNetMsg(PushId.rivalFlagDamage, this.doCrossrivalFlagDamage);
  }

  GetRaid = (): RivalRaid | undefined => this.m_Raid;
  getRebornTime = (): number => this.roomInfo?.reborntime ?? 0;
  getTurnScore = (): number => this.roomInfo?.score ?? 0;
  /**
   * A count of 0 in the room is kept, since ?? replaces only null and undefined; killsBefore steps
   * in when there is no room.
   */
  getTurnTotalKill = (): number => this.roomInfo?.totalKill ?? this.killsBefore;
  getTurnMutiKill = (): number => this.roomInfo?.mutiKill ?? 0;
  checkIsInMyCamp = (): boolean => this.roomInfo?.isInMyCamp ?? event().isSameCrossRival(event().getCrossRivalCamp());
  /**
   * Searches the records that wait for the scene. The list is emptied once the scene has taken
   * them over, so afterwards nobody is found here.
   */
  findPlayerById = (id: string): MapPlayer | undefined => this.roomInfo?.players.find((player) => player.id === id);

  isFullBlood(): boolean {
    const own = this.m_Raid?.GetMyTeam()?.GetInfo();
    return !!own && own.hp === own.maxHp;
  }

  /** The open window of the map. */
  get view(): CrossRivalMainView | undefined {
    const type = registry.get(MAIN_VIEW);
    return (type && GameModules.ViewManager.getView(type)) || undefined;
  }

  // ---- entering and leaving

  sc_cross_rival_map_enter(room: Room): void {
    room.mapId = CrossRivalCampConfig[event().getCrossRivalCampIndex(room.campId)]?.sceneId ?? Cross_Rival_MapId;
    room.isInMyCamp = room.campId === event().getCrossRivalCamp();
    const powers = room.players.map(({ power }) => power).sort((a, b) => a - b);
    // The middle of the sorted powers: 10, 40, 90 give index 1 and so 40, four values give the
    // upper of the two middle ones, and an empty map gives 0. It has to be set before characters
    // are created, because their head size reads it.
    this.usualPower = powers[Math.floor(powers.length / 2)] ?? 0;
    const { view } = this;
    // Without the window there is no mapLootGr to build the scene in. The player records and the
    // early news then stay untouched.
    if (!view) return;
    const raid: RivalRaid = GameModules.RaidMgr.EnterCrossRivalMapRaid(room.mapId, view.mapLootGr);
    this.m_Raid = raid;
    // Hands over the effect record of the event model itself, so that effects which items set
    // there later also show on the character.
    raid.CreateMyRoleMoveTeam(room.selfInfo, event().getItemBuffEffectData());
    raid.CreateRoleList(room.players, room.visiblePlayers);
    raid.showRoom?.(room);
    // The cores and the flag in `room` are newer. The news about them can belong to the previous map.
    for (const { collects, addWanders } of this.early.splice(0)) raid.updateMapItem({ collects, addWanders });
    // From here on the scene owns the characters. Changes no longer go to these records, and
    // note() finds nobody even if the raid is dropped later.
    room.players = [];
    dispatch(MessageDef.CROSS_RIVAL_MAP_UPDATE);
    dispatch(MessageDef.CROSS_RIVAL_BUFF_UPDATE);
  }

  /** Leaves the scene. The player may still stay on the map and return. */
  exitRoom(): void {
    // Must come before roomInfo is cleared, because the getter reads it. With 3 victories,
    // killsBefore becomes 3 and the next one counts as the fourth.
    this.killsBefore = this.getTurnTotalKill();
    this.roomInfo = undefined;
    this.m_Raid = undefined;
    // Without the scene, the end of the fight would be ignored.
    this.endFight();
    GameModules.RaidMgr.CrossRivalMapRaidClear();
    closeWindow(MAIN_VIEW);
  }

  private endFight(): void {
    // Leaves only a battle of this event; a battle of another kind goes on when the map closes.
    if (GameModules.RaidMgr.mBattleRaid instanceof CrossRivalBattleRaid) GameMap.onExitBattle();
  }

  ClearRaid(): void {
    this.m_Raid = undefined;
  }

  override OnSocketClose(): void {
    // roomInfo stays, so the getters still answer, while handlers of pushes behave as they do
    // without a scene.
    this.ClearRaid();
  }

  private sc_cross_rival_map_other_enter({ mapPlayer }: PushOf<typeof PushId.rivalEntered>): void {
    const { m_Raid: raid } = this;
    // The player's own character is created on entry, and a repeated arrival must not create it
    // again.
    if (!raid || mapPlayer.id === GameModules.ActorModel.actorID) return;
    raid.CreateRoleMoveTeam(mapPlayer);
    raid.GetEntity(mapPlayer.id)?.addEnterMapEff();
    this.showChange();
  }

  private sc_cross_rival_map_leave({ id }: PushOf<typeof PushId.rivalLeft>): void {
    const raid = this.m_Raid;
    if (!raid) return;
    if (id === GameModules.ActorModel.actorID) {
      this.exitRoom();
      GameMap.onExitBattle();
      return;
    }
    if (raid.GetEntity(id)) {
      raid.addExitMapEff(id);
      raid.RemoveTeamAndEntity(id);
    }
    this.showChange();
  }

  private showChange(change?: unknown): void {
    dispatch(MessageDef.MINI_MAP_UPDATE_LIST);
    dispatch(MessageDef.CROSS_RIVAL_FIND_PLAYER_UPDATE, change);
  }

  // ---- other characters. Without a scene, the data for its creation is changed instead.

  /** Changes the data of a character who is not displayed yet. */
  private note(id: string, change: Partial<MapPlayer>): void {
    // Changes the record in place, since it is the same object that CreateRoleList receives later.
    // Unknown ids are ignored.
    const player = this.findPlayerById(id);
    if (player) Object.assign(player, change);
  }

  private sc_crossrival_map_move({ id, nodes }: PushOf<typeof PushId.rivalMoved>): void {
    if (!this.m_Raid) return;
    // The message lists the way in the opposite order to the one the scene expects: C, B, A
    // becomes A, B, C. The copy keeps reverse from changing the message.
    this.m_Raid.OtherMoveTo(id, [...nodes].reverse());
    dispatch(MessageDef.MINI_MAP_UPDATE_LIST);
  }

  private sc_crossrival_map_fly(flight: PushOf<typeof PushId.rivalFlew>): void {
    const { id, x, y, nodes = [] } = flight;
    if (this.m_Raid) {
      this.m_Raid.flyTo(id, x, y, [...nodes].reverse());
      dispatch(MessageDef.CROSS_RIVAL_FIND_PLAYER_UPDATE, flight);
    } else this.note(id, { notHide: true, x, y });
  }

  private sc_crossrival_map_status(change: PushOf<typeof PushId.rivalStatus>): void {
    const { id, status, targetId } = change;
    if (this.m_Raid) {
      this.m_Raid.updatePlayerStatus(change);
      dispatch(MessageDef.CROSS_RIVAL_FIND_PLAYER_UPDATE);
    } else this.note(id, { status, targetId });
  }

  private sc_crossrival_map_novisual({ id }: PushOf<typeof PushId.rivalUnseen>): void {
    if (this.m_Raid) this.m_Raid.updateEntityNoVisual(id);
    else this.note(id, { notHide: false });
  }

  private sc_crossrival_map_speedup({ id, value }: PushOf<typeof PushId.rivalSpeed>): void {
    // The value is in ten-thousandths, so 2500 gives a factor of 1.25. Without a scene the raw
    // value is stored, because CreateEntityData does this conversion itself; converting in both
    // places would apply it twice.
    if (this.m_Raid) this.m_Raid.updatePlayerSpeedUp(id, 1 + value / 10_000);
    else this.note(id, { speedUp: value });
  }

  private sc_crossrival_map_bloodper({ id, bloodper, type }: PushOf<typeof PushId.rivalHp>): void {
    if (this.m_Raid) {
      this.m_Raid.updatePlayerBloodPer(id, bloodper, type);
      dispatch(MessageDef.CROSS_RIVAL_FIND_PLAYER_UPDATE);
    } else this.note(id, { bloodPer: bloodper });
  }

  private sc_crossrival_map_sin_level({ id, sinLv }: PushOf<typeof PushId.rivalSin>): void {
    const entity = this.m_Raid?.GetEntity(id);
    // Only a missing scene leads to the records; a scene without this character ignores the
    // change.
    if (!this.m_Raid) this.note(id, { sinLv });
    else if (entity) {
      entity.m_Info.sinLv = sinLv;
      entity.UpdateInfo();
      if (id === GameModules.ActorModel.actorID) dispatch(MessageDef.CROSS_RIVAL_SELF_INFO_UPDATE);
    }
  }

  private sc_crossrival_map_playerinfo(change: PushOf<typeof PushId.rivalPerson>): void {
    if (this.m_Raid) this.m_Raid.mapPlayerinfoUpdate(change);
    else this.note(change.id, change);
  }

  private sc_crossrival_map_explode({ id, explode }: PushOf<typeof PushId.rivalExplode>): void {
    this.m_Raid?.updateEntityExplode(id, explode);
  }

  private sc_crossrival_map_info_update(news: PushOf<typeof PushId.rivalMapNews>): void {
    // News are queued even if they can be shown at once, so that those already waiting are applied
    // first. While entering they stay in the queue for the new scene.
    this.early.push(news);
    if (!event().isEntering) this.showNews();
  }

  /** Shows the changes that have arrived, on the current map if there is one. */
  showNews(): void {
    // The queue is emptied in either case: without a scene, the news are dropped here and not kept
    // for later.
    for (const news of this.early.splice(0)) this.m_Raid?.updateMapItem(news);
  }

  private sc_crossrival_camp_bufflevel({ buffLv }: PushOf<typeof PushId.rivalCampBuff>): void {
    if (!this.m_Raid || !this.roomInfo) return;
    this.roomInfo.campBuffLv = buffLv;
    dispatch(MessageDef.CROSS_RIVAL_BUFF_UPDATE);
  }

  private sc_crossrival_reborn_time({ rebornTime }: PushOf<typeof PushId.rivalReborn>): void {
    if (!this.m_Raid || !this.roomInfo) return;
    this.roomInfo.reborntime = rebornTime;
    this.m_Raid.updateRebornTime(rebornTime);
    dispatch(MessageDef.CROSS_RIVAL_REBORN_TIME_UPDATE);
  }

  // ---- score

  /** The score also grows while the player has left the map for a while and his figure fights on. */
  addRoomScore(more: number): void {
    if (!more) return;
    // Only the score of the stay needs a room; the tasks and the total of the event grow without
    // one too.
    if (this.roomInfo) this.roomInfo.score += more;
    event().checkTaskProgress(RivalProgress.Score, more);
    event().updateScore(more);
    this.m_Raid?.showScore?.(more);
    dispatch(MessageDef.CROSS_RIVAL_ROOM_SCORE_UPDATE);
  }

  /** Counts victories. One of them extends the stay on a rival map, also while the player has left the scene. */
  addRoomMutiKill(more: number): void {
    const kills = this.getTurnTotalKill() + more;
    if (this.roomInfo) this.roomInfo.totalKill = kills;
    else this.killsBefore = kills;
    const { extraStayTrigger = 0, extraStayTime = 0 } = config().CrossRivalBaseConfig ?? {};
    // Equality grants the extra time when the count reaches the trigger: with a trigger of 3, the
    // third victory extends the stay and the fourth does not. Without configuration the trigger is
    // 0, which a count after a victory cannot equal.
    if (more > 0 && kills === extraStayTrigger && !this.checkIsInMyCamp()) {
      event().addStayTime(extraStayTime);
      dispatch(MessageDef.CROSS_RIVAL_ROOM_STAY_TIME_UPDATE);
    }
    dispatch(MessageDef.CROSS_RIVAL_ROOM_MUTI_KILL_UPDATE);
  }

  private campName = (camp: number): string => event().getCrossRivalCampName(event().getCrossRivalCampIndex(camp));

  private doCrossRivalMapCollectItem({ type, score }: PushOf<typeof PushId.rivalCollected>): void {
    const name = config().CrossRivalSceneItemConfig?.[type]?.name;
    showTip(RivalTip.Box, [name ? text(name) : '', score]);
    this.addRoomScore(score);
  }

  private doCrossrivalFightAssistScore({ name, raidType, addScore }: PushOf<typeof PushId.rivalAssist>): void {
    showTip(RivalTip.Assist, [nameOf(name, raidType), addScore]);
    this.addRoomScore(addScore);
  }

  private doCrossrivalCoreScore({ assist, addScore }: PushOf<typeof PushId.rivalCoreScore>): void {
    // The tip names the camp whose map this is and so needs the room; the score is added even
    // without one.
    if (this.roomInfo)
      showTip(assist ? RivalTip.CoreAssist : RivalTip.Core, [this.campName(this.roomInfo.campId), addScore]);
    this.addRoomScore(addScore);
  }

  private doCrossrivalCoreDamage({ damage, addScore, isCrit }: PushOf<typeof PushId.rivalCoreDamage>): void {
    GameModules.SoundManager.PlayEffect(isCrit ? 'attack_artifact_douxiao_crit' : 'attack_artifact_douxiao');
    showTip(RivalTip.CoreDamage, [damage, addScore, isCrit]);
    this.addRoomScore(addScore);
  }

  private doCrossrivalFlagAttack({ camp, flag }: PushOf<typeof PushId.rivalFlagRobbed>): void {
    showTip(RivalTip.FlagRobbed, [this.campName(camp), this.campName(event().getCrossRivalCamp()), flag]);
  }

  private doCrossrivalFlagDamage({ damage, isCrit }: PushOf<typeof PushId.rivalFlagDamage>): void {
    showTip(RivalTip.FlagDamage, [damage, isCrit]);
  }

  // ---- end of a stay

  private doCrossRivalMapSettle(settlement: PushOf<typeof PushId.rivalMapEnd>): void {
    event().clearFightInfo();
    // On the map the result opens at once. Otherwise it takes its turn among other windows, as the
    // player may be busy elsewhere.
    if (this.m_Raid) openWindow('CrossRivalSettlementView', settlement);
    else openInTurn(PopUpTurn.Result, 'CrossRivalSettlementView', settlement);
    event().nextTransferTime = 0;
    this.endFight();
    dispatch(MessageDef.CROSS_RIVAL_MAP_SETTLE_UPDATE);
    // Passes the score of the whole stay, unlike addRoomScore, which reports single gains.
    event().checkTaskProgress(RivalProgress.BestStay, settlement.score);
  }

  private onCrossrivalSettle({ camps }: PushOf<typeof PushId.rivalFinal>): void {
    event().showFinal(camps);
  }

  // ---- fights

  private sc_crossrival_fight({ fightInfo }: PushOf<typeof PushId.rivalFight>): void {
    if (!this.m_Raid) return;
    const { fightResult } = fightInfo;
    // The enum maps a known number back to its name, so an unknown kind gives undefined and starts
    // no battle. The server hears of the end through the callback, once the battle has been shown.
    if (RivalKind[fightResult.type]) GameModules.RaidModel.doBattleAction(fightResult, () => this.sendFinishFight());
    else console.warn(`未知战斗类型：${fightResult.type}`);
    dispatch(MessageDef.DUNGEON_START_FIGHT);
    dispatch(MessageDef.CROSS_RIVAL_FIND_PLAYER_UPDATE);
  }

  private sc_crossrival_fight_finish(end: PushOf<typeof PushId.rivalFightEnd>): void {
    if (this.m_Raid && RivalKind[end.raidType]) {
      GameMap.onExitBattle();
      this.m_Raid.checkRecoverQinran();
    }
    const own = this.m_Raid?.GetMyTeam()?.GetInfo();
    // A victory counts even without a scene, since score and victories can go on without one. A
    // defeat resets the sin level in the character's data, where GetCurEffectData looks for it.
    if (end.isWin) this.countVictory(end);
    else if (own) own.sinLv = 0;
    dispatch(MessageDef.DUNGEON_INFO_UPDATE);
    dispatch(MessageDef.CROSS_RIVAL_FIND_PLAYER_UPDATE);
  }

  private countVictory({
    enemyName,
    raidType,
    rewards,
    scoreInc,
    attacker,
  }: PushOf<typeof PushId.rivalFightEnd>): void {
    const name = nameOf(enemyName, raidType);
    event().checkTaskProgress(RivalProgress.Victories, 1);
    if (!attacker) event().updateDefKill(1);
    // On the own map a victory brings only a message here; score and the count towards a longer
    // stay are for rival maps.
    if (this.checkIsInMyCamp()) showTip(rewards.length ? RivalTip.DefenceRewards : RivalTip.Defence, [name]);
    else {
      showTip(RivalTip.Victory, [name, scoreInc]);
      this.addRoomScore(scoreInc);
      this.addRoomMutiKill(1);
    }
  }

  sendStartFight(raidType: number, targetId: string): void {
    this.askOnce(RequestId.rivalFight, { raidType, targetId }, REFUSALS);
  }

  sendFinishFight(): void {
    this.Rpc(RequestId.rivalFightEnd, {});
  }

  // ---- walking

  sendMove(pos: XY, dest: XY, nodes: XY[]): void {
    // Reduces points to x and y, so that other fields of the objects passed in do not end up in
    // the request.
    const point = ({ x, y }: XY): XY => ({ x, y });
    this.Rpc(RequestId.rivalMove, { pos: point(pos), dest: point(dest), nodes: nodes.map(point) });
  }

  send_map_fly(x: number, y: number): void {
    this.ask(RequestId.rivalFly, { x, y }, {}, ({ time }) => {
      event().nextTransferTime = time;
    });
  }

  // ---- boxes, cores and the flag

  showBoxTip(result: number): void {
    const reason = REFUSALS[result as keyof typeof REFUSALS];
    if (reason) tip(reason);
  }

  /**
   * An arrow function, because it is passed on as a callback and still needs this. A reply without
   * box data changes nothing, and neither does one that arrives after the scene is gone.
   */
  private showBox = (reply: ReplyOf<typeof RequestId.rivalBoxOpen>): void => {
    if (reply.collect) this.m_Raid?.updateBoxInfo(this.parseBoxData(reply.collect));
  };

  sendBoxOpen(collectId: number): void {
    this.askOnce(RequestId.rivalBoxOpen, { collectId }, REFUSALS, this.showBox);
  }

  sendRobBox(collectId: number): void {
    this.askOnce(RequestId.rivalBoxRob, { collectId }, REFUSALS, this.showBox);
  }

  sendBoxCancel(collectId: number): void {
    this.askOnce(RequestId.rivalBoxCancel, { collectId }, null, this.showBox);
  }

  sendCoreAttack(core: number): void {
    // The line appears only with the reply, which brings its times. m_Raid is read at that moment,
    // so a scene that was left in the meantime gets no effect.
    this.askOnce(RequestId.rivalCoreAttack, { core }, REFUSALS, ({ time, atkTime }) =>
      this.m_Raid?.addCoreLineEff(core, GameModules.ActorModel.actorID, time, atkTime),
    );
  }

  sendCoreCancel(core: number): void {
    this.askOnce(RequestId.rivalCoreCancel, { core }, REFUSALS, () =>
      this.m_Raid?.removeCoreLineEff(core, GameModules.ActorModel.actorID, 0),
    );
  }

  sendEssenceOpen(): void {
    this.askOnce(RequestId.rivalFlagAttack, {}, REFUSALS, ({ time, atkTime }) =>
      this.m_Raid?.addEssenceLineEff(GameModules.ActorModel.actorID, time, atkTime),
    );
  }

  sendEssenceCancel(): void {
    this.askOnce(RequestId.rivalFlagCancel, {}, REFUSALS, () =>
      this.m_Raid?.removeEssenceLineEff(GameModules.ActorModel.actorID, 0),
    );
  }

  parseBoxData(box: BoxInfo): RivalBox {
    const [type, boxid] = [boxType(box.id), boxIndex(box.id)];
    const { x = 0, y = 0 } = config().CrossRivalPositionConfig?.[type]?.[boxid]?.position ?? {};
    // For an interrupted box, time is already the remaining duration; otherwise it is the moment
    // of the end. So 5000 stays 5000 in the first case, and an end 5000 ms from now also gives
    // 5000. The result is negative if that moment has passed.
    const sulpTime = box.status === CrossRivalBoxStatus.break ? box.time : box.time - now();
    return { ...box, type, boxid, x, y, sulpTime };
  }

  parseFormationData(core: CoreInfo): RivalCore {
    const { x = 0, y = 0 } = config().CrossRivalPositionConfig?.[RivalPlace.Core]?.[core.id]?.position ?? {};
    const { attTime = 0, prohibitRadius = 0 } = config().CrossRivalSceneItemConfig?.[RivalPlace.Core] ?? {};
    // The table gives attTime in seconds and the scene works in ms, so 3 becomes 3000.
    return { ...core, x, y, attTime: 1000 * attTime, radius: prohibitRadius };
  }

  // ---- details of others

  private get showDetail(): (player: PlayerDetail) => void {
    // Shared by the three requests below. An empty reply opens no window, and unlessFight wraps
    // the opening.
    return unlessFight((player) => {
      if (player) openWindow('OtherPlayerInfoPanel', player);
    });
  }

  sendDefenderDetail(id: number): void {
    this.askOnce(RequestId.rivalDefenderDetail, { id }, {}, this.showDetail);
  }

  sendWandersDetail(id: number): void {
    this.askOnce(RequestId.rivalWandersDetail, { id }, {}, this.showDetail);
  }

  sendPlayerDetail(id: string): void {
    this.askOnce(RequestId.rivalPlayerDetail, { id }, {}, this.showDetail);
  }

  // ---- items and revival

  /** Revives the player at a point chosen on the transfer map (type 0), or where he fell (type 1). */
  sendCrossRivalMapRevive(type: number, x: number, y: number, done?: () => void): void {
    this.askOnce(RequestId.rivalRevive, { type, x, y }, {}, () => done?.());
  }

  sendUseItem(itemId: number): void {
    const done = (): void => dispatch(MessageDef.CROSS_RIVAL_USE_ITEM_UPDATE);
    const use = ({ effects, itemCD }: ReplyOf<typeof RequestId.rivalItem>): void => {
      const changes = Object.entries(effects).map(([kind, value]) => [Number(kind), value] as const);
      // The scene is told about the first effect only, while the loop below stores each of them.
      // An item without effects gives 0 and 0, so selfUseItem is still called.
      const [first = 0, value = 0] = changes[0] ?? [];
      event().setItemCd(itemId, itemCD);
      for (const [kind, end] of changes) event().setItemEffectTime(kind, end);
      this.m_Raid?.selfUseItem(first, value);
      dispatch(MessageDef.CROSS_RIVAL_BUFF_UPDATE);
      done();
    };
    // done is passed separately as well as being called by use, so the message to the views does
    // not depend on use alone.
    this.askPerRow(RequestId.rivalItem, { itemId }, {}, use, done);
  }

  /** All active effects: of the camp, of the sin level, and of items. */
  GetCurEffectData(): { effId: number; time: number }[] {
    const { CrossRivalBaseConfig: base, CrossRivalSinConfig, CrossRivalEffectConfig } = config();
    const isHome = event().isSameCrossRival(event().getCrossRivalCamp());
    const ofCamp = (isHome ? base?.presentEffectDef : base?.presentEffectAtt) ?? [];
    // Without a character the level is -1, for which the table is expected to have no row, so no
    // sin effects are added.
    const sin = this.m_Raid?.GetMyTeam()?.GetInfo()?.sinLv ?? -1;
    // An entry of the camp's table holds the effect second and its required level third. With a
    // camp level of 2, entries for levels 1 and 2 apply and one for level 3 does not; without a
    // room the level counts as 0.
    const lasting = [
      ...ofCamp.filter(([, , level]) => level <= (this.roomInfo?.campBuffLv ?? 0)).map(([, effect]) => effect ?? 0),
      ...(CrossRivalSinConfig?.[sin]?.effect ?? []),
    ];
    const items = Object.entries(event().getItemBuffEffectData()).flatMap(([key, value]) => {
      const kind = Number(key);
      if (kind === RivalEffect.Heal || value <= 0) return [];
      // Explode is listed for any positive value, because its value is not compared with the
      // clock. For the other kinds the value is the end time, and they stay until it has passed.
      if (kind === RivalEffect.Explode || value >= now()) return [{ effId: kind, time: value }];
      // Fury is followed by tiredness, counted from its end. If Fury ended at 100_000 and the
      // duration is 20, tiredness lasts until 120_000: at 110_000 it is listed with that end, and
      // from 120_000 on nothing is.
      const tired = value + 1000 * (CrossRivalEffectConfig?.[TIRED]?.duration ?? 0);
      return kind === RivalEffect.Fury && tired > now() ? [{ effId: TIRED, time: tired }] : [];
    });
    // Effects of the camp and the sin level have no end of their own, so they get time 0.
    return [...lasting.map((effId) => ({ effId, time: 0 })), ...items];
  }

  /** The map of a camp, with the blocked circles of this stage. */
  getGameMapData = (camp: number): CrossRivalGameMap =>
    CrossRivalHelp.createPathPart(
      CrossRivalCampConfig[event().getCrossRivalCampIndex(camp)]?.sceneId ?? Cross_Rival_MapId,
    );

  /** The circles that characters cannot enter in this stage. */
  getCurMoveBarrierData = (): Barrier[] => barriersOf(config(), event().getCrossRivalStage());
}
