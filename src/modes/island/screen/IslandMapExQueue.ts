/*
 * Draws the panel that slides up for a selected building: its description, the buttons to march
 * and fight, and the heads of the people inside. The owner calls open for the first building and
 * resume for further ones; both set `cell`, whose uid decides which events and which details of
 * the war apply. From open to close the panel listens on MessageCenter: changes of the player's
 * state redraw the buttons, new building details redraw the queues. close removes listeners and
 * timers, then runs the callback given to open, in which the owner can start closeAnim.
 */
import { MessageCenter } from '../../../core/bus/MessageCenter';
import { type Events, MessageDef } from '../../../core/bus/MessageDef';
import { chain } from '../../../core/effects/chain';
import { GameModules } from '../../../core/modules/GameModules';
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { StringUtils } from '../../../core/text/StringUtils';
import { say } from '../../../core/text/say';
import { TextFlowUtils } from '../../../core/text/TextFlowUtils';
import { text, tip } from '../../../core/text/words';
import { TimerManager } from '../../../core/timers/TimerManager';
import { UIUtils } from '../../../core/ui/UIUtils';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { Component, Ease, Event, type TouchEvent } from '../../../engine';
import { GameServer } from '../../../net/clock/GameServer';
import { isPlayer } from '../../../ui/people/look';
import { showPlayerCross } from '../../../ui/people/PlayerIcon';
import { CountDownLabel } from '../../../ui/progress/CountDownLabel';
import { openWindow } from '../../../ui/windows';
import { BuildingType, IslandFollowStatus, IslandItem, Stage, IslandPlayerState as State } from '../constants';
import { IslandConst } from '../IslandConst';
import { IslandMessageDef } from '../IslandMessageDef';
import type { IslandBuildingCell } from '../map/IslandBuildingCell';
import { Interaction } from '../map/IslandBuildingUI';
import type { BattleSide, BuildingDetail } from '../messages';
import { askSpeedUp } from '../war/askSpeedUp';
import type { War } from '../war/War';
import { Words } from '../words';

const HELP = 115;
/** Index of the tab with fights in the battle window. */
const DUELS = 2;
const CHAT = [{ type: 1001 }, { type: 1002 }, { type: 2 }];
const { ISLAND_MAP_QUEUE_COUNT: HEADS, MonsterHead } = IslandConst;
/** Maximum number of displayed heads of fighting players. They are shown in pairs. */
const FIGHTERS = 4;
/** Remaining time in ms below which a fight is only counted, but its players are not shown. */
const ENDS = 1000;
const [OWN, OTHERS] = [0x9cff9c, 0xf33232];
/** Distance to the lower edge in px: while hidden, while open, and at the start of the closing animation. */
const [HIDDEN, OPEN, CLOSING] = [-580, -40, 40];
const PRODUCE = 0xec6e12;
/** Size in px of the building's picture. */
const ICON = 180;

export interface IslandHead {
  avatar: number;
  camp: number;
  level?: number;
  dbid?: string;
  serverId?: number;
}

export interface IslandCampCommanderCellNotName extends IslandCampCommanderCellNotNameSkin {}
/** A player's head in a frame with the colour of his camp. */
export class IslandCampCommanderCellNotName extends ItemRenderer<IslandHead> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.addClickEvent((event: TouchEvent) => {
      // The row around a player opens another window.
      if (isPlayer(this.data?.dbid)) event.stopPropagation();
      this.inspect();
    });
  }

  protected inspect(): void {
    showPlayerCross(this.data?.dbid, this.data?.serverId);
  }

  /**
   * The frame pictures are numbered by the camp's colour, not by the camp itself.
   */
  protected frameOf = (camp: number): number => GameModules.IslandModel.getColorCamp(camp);

  protected override dataChanged(): void {
    const { avatar = 0, camp = 0, level = 0 } = this.data ?? {};
    this.head.data = { id: avatar };
    // Camp 0 means that there is no camp to show, so the frame disappears.
    this.frameImg.visible = camp > 0;
    if (camp > 0) this.frameImg.source = `wdbh_zjm_bm_tx${this.frameOf(camp)}_png`;
    this.levelLabel.text = level ? String(level) : '';
  }
}

export interface IslandMapExQueue extends IslandMapExQueueSkin {}
/** Panel of a building: players in it, fights and possible actions. */
export class IslandMapExQueue extends Component {
  /**
   * Read once when the panel is created, so the model must exist by then.
   */
  private readonly model = GameModules.IslandModel;
  /** The displayed war: the real one, or that of the tutorial. */
  protected readonly war: War = GameModules.IslandModel;
  /**
   * Opened from the three groups of heads and after a successful search for an opponent.
   */
  protected readonly battleWindow: 'IslandBattleMainWin' | 'IslandGuideBattleMainWin' = 'IslandBattleMainWin';
  /**
   * Set from open until close, and therefore also the mark by which isOpen answers.
   */
  private _closeCallback: (() => void) | null = null;
  private cell: IslandBuildingCell | null = null;
  /** The panel cannot be closed during an animation. */
  isMoving = false;

  /**
   * 0 until the first building is shown. close does not reset `cell`, so afterwards this is still
   * the last building.
   */
  protected get uid(): number {
    return this.cell?.uid ?? 0;
  }

  protected canClose = (): boolean => !this.isMoving;
  /** The camp that holds the building; undefined if it is not known. */
  protected campNow = (): number | undefined => GameModules.IslandSceneModel.getBuildingInfo(this.uid)?.camp;
  /**
   * A monsterIcon of 0 also falls back to the common head.
   */
  protected monsterHead = (): number => this.cell?.row.monsterIcon || MonsterHead.headId;
  /**
   * An empty path takes 0 seconds, which updateBtnInfoUI takes as no time to show.
   */
  protected marchTime = (path: number[]): number => (path.length ? GameModules.IslandSceneModel.getMoveTime(path) : 0);
  protected hasten = (): void => askSpeedUp(this.war);

  protected override childrenCreated(): void {
    super.childrenCreated();
    const { model } = this;
    // canClose guards only this button. A defeat, the end of the fighting stage or the capture of
    // a camp building calls close directly, even during an animation.
    this.closeBtn.addClickEvent(() => this.canClose() && this.close(), this);
    this.moveBtn.addClickEvent(() => this.war.requestMove(this.uid, true), this);
    this.battleBtn.addClickEvent(() => this.attack(), this);
    this.speedUpBtn.addClickEvent(() => this.hasten(), this);
    this.helpBtn.addClickEvent(() => model.sendBuildSupport(this.uid), this);
    this.helpTipBtn.addClickEvent(() => GameModules.UserTips.showHelpContent(HELP), this);
    this.chatEntrance.addClickEvent(() => this.chatEntrance.openChat(CHAT), this);
    // The position in this array is the tab of the battle window: 0 for attackers, 1 for
    // defenders, 2 for fights, the same as DUELS. The order must not change on its own.
    [this.atkGroup, this.defGroup, this.battleGroup].forEach((group, tab) => {
      group.addClickEvent(() => openWindow(this.battleWindow, tab, this.uid), this);
      UIUtils.SetClickEffect(group, group, 0.9);
    });
    this.autoCheckBox.addEventListener(Event.CHANGE, this.switchAuto, this);
    this.chatEntrance.setData(1001, 3, true, 2);
  }

  // ---- opening and closing

  /** Returns false from the start of the closing animation. */
  isOpen = (): boolean => this._closeCallback !== null;

  /**
   * Call this only while isOpen is false; an open panel changes its building through resume. The
   * listeners are added before resume sends its request, so the reply cannot be missed. The panel
   * starts below the edge because openAnim is a separate call.
   */
  open(cell: IslandBuildingCell, closed: () => void): void {
    this._closeCallback = closed;
    this.baseGroup.bottom = HIDDEN;
    this.hear();
    this.resume(cell);
  }

  /**
   * Draws what is already known at once and then requests the current details. They arrive as
   * BUILDING_DETAIL_INFO, which redraws the queues.
   */
  resume(cell: IslandBuildingCell): void {
    this.visible = true;
    this.cell = cell;
    this.updateUI();
    this.updateQueueList();
    this.requestQueue();
  }

  /**
   * The callback is cleared before it runs, so isOpen is already false inside it and a second
   * close calls nothing. It runs last, because the owner may make the panel visible again there
   * for the closing animation.
   */
  close(): void {
    const closed = this._closeCallback;
    this._closeCallback = null;
    this.visible = false;
    MessageCenter.ins().removeAll(this);
    TimerManager.ins().removeAll(this);
    closed?.();
  }

  /** `wait`: delay in frames. */
  openAnim(done: () => void, wait = 0): void {
    this.slide(HIDDEN, OPEN, done, wait);
  }

  closeAnim(done: () => void): void {
    this.slide(CLOSING, HIDDEN, done);
  }

  /**
   * The start position is set at once, so the panel also rests there during `wait`; the movement
   * itself takes 8 frames. isMoving is already false when `done` runs.
   */
  private slide(from: number, to: number, done: () => void, wait = 0): void {
    this.isMoving = true;
    this.baseGroup.bottom = from;
    chain(this.baseGroup, [[wait], [8, { bottom: to }, Ease.quadOut]]).call(() => {
      this.isMoving = false;
      done();
    });
  }

  /**
   * Everything is registered with the panel as its owner, which lets close remove all of it with
   * one call.
   */
  protected hear(): void {
    const Def = IslandMessageDef;
    const bus = MessageCenter.ins();
    bus.addListener(Def.MYSELF_DEFEATED, this.close, this);
    for (const event of [
      Def.MYSELF_MOVE_INFO_UPDATE,
      Def.MYSELF_BATTLE_END_TIME_UPDATE,
      Def.MYSELF_RESTORE_UPDATE,
      Def.MYSELF_ARRIVE_BUILDING,
      Def.AUTO_MODE_UPDATE,
      // The change may have opened or closed the path to this building.
      Def.BUILDING_CAMP_CHANGE,
    ])
      bus.addListener(event, this.updateBtnInfoUI, this);
    bus.addListener(Def.BUILDING_DETAIL_INFO, ({ id }) => id === this.uid && this.updateQueueList(), this);
    bus.addListener(
      Def.CAMP_LOSE,
      (camp) => {
        // Requested for whichever camp is out, since its players may have been in this building.
        // The buttons depend only on the player's own camp.
        this.requestQueue();
        if (camp === this.model.camp) this.updateBtnInfoUI();
      },
      this,
    );
    bus.addListener(Def.STAGE_INFO_UPDATE, () => this.model.stage !== Stage.Fight && this.close(), this);
    bus.addListener(Def.BUILDING_INFO_UPDATE, this.onBuildingInfo, this);
    bus.addListener(MessageDef.CHAT_UPDATE, () => this.chatEntrance.updateChatInfo(), this);
  }

  /**
   * Only a new holder matters here; without oldInfo the holder counts as new. A camp building
   * closes the panel, while other buildings are drawn again and their queues requested anew.
   */
  protected onBuildingInfo({ newInfo, oldInfo }: Events['ISLAND_BUILDING_INFO_UPDATE'][0]): void {
    if (newInfo.id !== this.uid || newInfo.camp === oldInfo?.camp) return;
    if (this.cell?.type === BuildingType.Camp) this.close();
    else {
      this.updateUI();
      this.requestQueue();
    }
  }

  requestQueue(): void {
    this.model.requestBuildDetail(this.uid);
  }

  // ---- the building

  /** Shows the picture from the map, because it depends on the round and the building's level. For an animation it is only a placeholder. */
  private showPicture(cell: IslandBuildingCell): void {
    const isAnimated = !!cell.row.spineRes?.length;
    this.buildIconImg.source = isAnimated ? cell.row.uiShowRes : cell.buildingImg.source;
    const [width, height] = isAnimated ? [ICON, ICON] : [cell.getWidth(), cell.getHeight()];
    // Scales the longer side to ICON and keeps the proportions: 240 × 120 gives a share of 0.75
    // and so 180 × 90. Smaller pictures are enlarged in the same way. The 1 prevents a division by
    // zero while the picture has no size.
    const share = ICON / Math.max(width, height, 1);
    Object.assign(this.buildIconImg, { width: share * width, height: share * height });
  }

  updateUI(): void {
    const { cell, war } = this;
    if (!cell) return;
    const { longDesc } = cell.row;
    // Without an entry in IslandMineConfig, `produce` is undefined: the ore picture is left out
    // and the description is built without a number.
    const { produce } = GameModules.Config.IslandMineConfig?.[cell.id] ?? {};
    const camp = cell.getCamp();
    this.showPicture(cell);
    this.buildNameLab.text = text(cell.nameId);
    this.buildCampLab.text = war.getCampName(camp);
    this.buildCampLab.textColor = camp === war.camp ? OWN : OTHERS;
    const words = produce ? text(longDesc, StringUtils.addColor(String(produce), PRODUCE)) : text(longDesc);
    UIUtils.setIncludeInLayoutVisible(this.itemImg, !!produce);
    if (produce) this.itemImg.source = ResDataPath.GetImgByID(IslandItem.Ore);
    const isAltar = !!GameModules.Config.IslandAltarConfig?.[cell.id];
    UIUtils.setIncludeInLayoutVisible(this.buffIcon, isAltar);
    // A count of 1 keeps the icon coloured and without an "x" label, however many altars the camp
    // holds.
    if (isAltar) this.buffIcon.data = { id: cell.id, count: 1, showBuilding: false };
    this.descLabel.textFlow = TextFlowUtils.generateTextFlow(words);
    this.scoreLabel.textFlow = TextFlowUtils.generateTextFlow(text(Words.ScorePerMinute, cell.score));
    this.updateBtnInfoUI();
  }

  /**
   * Counts the seconds down to `time` and then calls updateBtnInfoUI, which draws the new state. A
   * time that has passed only hides the group and sets no callback, so the two methods cannot call
   * each other endlessly.
   */
  private countTo(time: number): void {
    this.timeGroup.visible = time > GameServer.serverTimeMilli;
    if (!this.timeGroup.visible) return;
    this.timeLabel.SetEndMilliTime(time, CountDownLabel.TIMETEXT_TYPE_ONLYSS);
    this.timeLabel.SetCallbackFunc(this.updateBtnInfoUI, this);
  }

  /**
   * Derives the buttons from three facts: whether the building is the target of the player's
   * march, whether he is in it, and whether his camp holds it. While the holder is unknown,
   * everything stays as it is. The countdown is stopped and hidden first, because at most one of
   * the branches at the end sets a time again.
   */
  updateBtnInfoUI(): void {
    const { war, uid } = this;
    const camp = this.campNow();
    if (camp === undefined) return;
    const { state, moveInfo, battleEndTime } = war;
    const isTarget = state === State.Move && moveInfo?.toBuilding === uid;
    // During a march the player is in no building, whatever war.building says.
    const isHere = state !== State.Move && war.building === uid;
    const isOwn = camp === war.camp;
    this.timeLabel.Stop();
    this.timeGroup.visible = false;
    this.autoCheckBox.selected = war.autoMode;
    this.speedUpBtn.visible = isTarget;
    this.battleBtn.visible = state === State.InQueue && isHere && !isOwn;
    // Hidden for the target of the present march and for the building in whose queue the player
    // stands. In other states it stays visible even for his own building.
    this.moveBtn.visible = !isTarget && !(isHere && state === State.InQueue);
    this.moveBtn.label = text(isOwn ? Words.Defend : Words.Attack);
    this.moveBtn.icon = `wdbh_zjm_btn_big_${isOwn ? 'fangshou' : 'jinggong'}_png`;
    // If the map shows no top layer for the building, the comparison is false and the building
    // counts as reachable.
    const isForbidden = !isHere && this.cell?.topLayerUI?.getInteractionBtnState() === Interaction.Forbidden;
    this.cantArriveGroup.visible = isForbidden;
    this.autoGroup.visible = !isForbidden;
    // After the fight, the player can march again.
    const rest = battleEndTime - GameServer.serverTimeMilli;
    // No event is needed for this moment: with 3000 ms left, a single timer redraws the panel
    // after 3 s.
    if (state === State.InQueue && rest > 0) TimerManager.ins().doTimer(rest, 1, this.updateUI, this);
    // The arrival comes first, then the end of the fight in a foreign building, and last the
    // duration of a march that has not begun. isTarget is true only if moveInfo exists.
    if (isTarget) this.countTo(moveInfo!.arriveTime);
    else if (isHere && !isOwn) this.countTo(battleEndTime);
    else if (!isHere && state === State.InQueue) {
      const path: number[] = [];
      // isCanMoveToBuilding also fills `path`, so it must run before marchTime reads it.
      this.timeGroup.visible = war.isCanMoveToBuilding(uid, false, path);
      const time = this.marchTime(path);
      if (time) this.timeLabel.text = `${time}s`;
    }
  }

  // ---- actions

  private attack(): void {
    const { war } = this;
    // An opponent is sought only in the building where the player is.
    if (war.building !== this.uid) return;
    // The defenders of the building are not loaded yet, so the model must select the opponent.
    war.requestAtkFirstEnemy(
      true,
      (found) => (found ? openWindow(this.battleWindow, DUELS, this.uid) : tip(say('现在没有可以进攻的对手'))),
      () => this.requestQueue(),
    );
  }

  /** Switches the automatic mode, for the building of the player or the target of his march. */
  protected switchAuto(): void {
    const { model } = this;
    // The tap has already switched the check box, so a refusal must switch it off again.
    const refuse = (why: number): void => {
      tip(why);
      this.autoCheckBox.selected = false;
    };
    const track = (building: number): void =>
      model.requestTrackBuilding(building, undefined, () => this.updateBtnInfoUI());
    // The order matters: automatic mode can still be ended after the camp is out, because autoMode
    // is tested before LoseCamp. Building 0 ends the tracking. Outside the fight and while
    // following, neither direction is possible.
    if (model.stage !== Stage.Fight) refuse(Words.NotFighting);
    else if (model.getFollowStatus() === IslandFollowStatus.Following) refuse(Words.FollowerNoAuto);
    else if (model.autoMode) track(0);
    else if (model.state === State.LoseCamp) refuse(Words.CampIsOutNoMarch);
    else track(model.state === State.Move ? model.moveInfo!.toBuilding : model.building);
  }

  // ---- players in the building

  updateQueueList(detail: BuildingDetail | undefined = this.war.getBuildDataByUId(this.uid)): void {
    // Without details all lists are empty and the counts show 0. People of the holder's camp
    // defend and all other players attack; monsters always count as defenders.
    const { camp = 0, players = {}, monsters = {}, battleInfos = [] } = detail ?? {};
    const monster: IslandHead = { avatar: this.monsterHead(), camp };
    const people = Object.values(players);
    const attackers: IslandHead[] = people.filter((player) => player.camp !== camp);
    const defenders: IslandHead[] = [
      ...people.filter((player) => player.camp === camp),
      ...Object.keys(monsters).map(() => monster),
    ];
    // A side without a player is a monster. For a player, the camp of the side replaces the one in
    // his own data.
    const headOf = (side: BattleSide): IslandHead => (side.player ? { ...side.player, camp: side.camp } : monster);
    const now = GameServer.serverTimeMilli;
    // At time 10 000 a fight that ends at 10 999 is left out and one that ends at 11 000 is shown.
    // Both heads of a fight stay next to each other, so the limit of four cuts only between pairs.
    const fighters = battleInfos
      .filter(({ endTime }) => endTime >= now + ENDS)
      .flatMap(({ left, right }) => [headOf(left), headOf(right)])
      .slice(0, FIGHTERS);
    this.atkheadList.updateData(attackers.slice(0, HEADS));
    // The label counts all attackers, while the list holds at most HEADS of them; the ellipsis
    // stands for the rest. The defenders below work the same way.
    this.atkCountLabel.text = String(attackers.length);
    this.atkEllipsisLabel.visible = attackers.length > HEADS;
    this.defheadList.updateData(defenders.slice(0, HEADS));
    this.defCountLabel.text = String(defenders.length);
    this.defEllipsisLabel.visible = defenders.length > HEADS;
    this.battleheadList.updateData(fighters);
    // Includes fights that are about to end and are no longer shown: three fights give 6, though
    // at most four heads appear.
    this.battleCountLabel.text = String(2 * battleInfos.length);
    // One picture for each displayed pair.
    this.battleImg_1.visible = fighters.length >= 2;
    this.battleImg_2.visible = fighters.length >= 4;
  }
}
