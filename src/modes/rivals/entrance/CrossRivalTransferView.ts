/*
 * Shows a small picture of a camp's map on which the player marks a destination, then sends him
 * there or hands the place to a callback. Positions exist in two scales: marks and taps are in px
 * of the picture, the server and the walkability check use px of the map, and RATIO converts
 * between them. OnOpen resets the state, loads the map and requests its objects, in that order,
 * since the marks are made from the barriers found in between. Replies are kept per line, so
 * switching lines can show known data at once. A frame timer updates the wait, the player's own
 * point and the closing zoom.
 */
import { EntityType } from '../../../battle/entity/BattleEntityData';
import { GameMap } from '../../../battle/map/GameMap';
import { type MapPoint, Team } from '../../../battle/overview/BaseMiniMap';
import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import type { XY } from '../../../core/random/MathUtils';
import { text, tip } from '../../../core/text/words';
import { TimerManager } from '../../../core/timers/TimerManager';
import { setGray } from '../../../core/ui/looks';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { Ease, type TouchEvent } from '../../../engine';
import { GameServer } from '../../../net/clock/GameServer';
import { closeWindow } from '../../../ui/entries/questions';
import { openWindow } from '../../../ui/windows';
import { Cross_Rival_MapId, CrossRivalCampConfig } from '../camps';
import { isFightStage, RivalPlace, RivalStage } from '../constants';
import type { CrossRivalMainView } from '../hud/CrossRivalMainView';
import { scene } from '../hud/scene';
import type { MapOverview } from '../messages';
import { type Barrier, barriersOf, isWalkable, type Land } from '../scene/ways';
import { crowdPicture, lineName } from './CrossRivalTransferAreaView';
import { CrossRivalTransferItemInfo } from './CrossRivalTransferItemInfo';

/** Scale of the picture compared with the map. */
const RATIO = 0.1072;
/**
 * Id of the player's own point. The other points count down from -1, so the two do not meet in
 * practice.
 */
const SELF = -99_999;
/**
 * In ms: how long a line's data stays valid, the interval between updates of the player counts, and the minimum time between two transfers.
 */
const [PICTURE_HOLDS, LINES_EVERY, PAUSE] = [3000, 60_000, 10_000];
/** Height in px of the lower edge of the map, where the chat would cover the player. */
const HIDDEN = 300;
/** Duration in ms of the zoom into the map. */
const ZOOM = 1000;
const [OWN, OTHER, ENEMY] = ['map_point_own', 'map_point_player', 'map_point_enemy'];

enum Words {
  NoPoint = 30104053, // 请先在图上选择落点
  Blocked = 30104062, // 这里无法落脚
  FlagLater = 30104066, // 激战期开放
  Wait = 30104068, // {0}秒后可再次传送
  TooSoon = 30104075, // 传送还在冷却
  CannotMove = 30104078, // 现在无法移动
}

const event = () => GameModules.CrossRivalModel;
const now = (): number => GameServer.serverTimeMilli;
/**
 * Cores and flags may have equal ids, so the type is part of the key.
 */
const markKey = ({ type, id }: Barrier): string => `${type}.${id}`;

export interface CrossRivalTransferView extends CrossRivalTransferViewSkin {}
/** Overview of a camp's map, on which the player chooses a destination. */
export class CrossRivalTransferView extends BaseEuiView {
  static override VIEW_POP_ANIMATION_SHOW = false;
  static readonly MAP_MARK_SELF_ID = SELF;
  /** Scale of the small map beside the scene. */
  static readonly MAP_SCALE = 0.1073;
  /** Time in ms from which the next transfer is allowed. */
  static get NEXT_TRANSFER_TIME(): number {
    // Kept in the model, so the wait continues after this window has closed.
    return event().nextTransferTime;
  }
  static set NEXT_TRANSFER_TIME(time: number) {
    event().nextTransferTime = time;
  }
  /** Camp → time of the last request for its player counts. */
  static readonly REQUEST_LINE_TIME = new Map<number, number>();

  private campId = 0;
  private line = 0;
  private isEntrance = false;
  /**
   * Set when a place for a revival is chosen. It then receives the destination instead of the
   * server, the wait does not apply and the line cannot be changed.
   */
  private transferCallback: ((x: number, y: number) => void) | undefined;
  private isPlayTransferAnim = false;
  /**
   * Undefined until initMap has found the map's tables; until then, taps are ignored.
   */
  private land: Land | undefined;
  private readonly marks = new Map<string, CrossRivalTransferItemInfo>();
  /** Line → its data and the time of the request. */
  private readonly pictures = new Map<number, { asked: number; reply?: MapOverview }>();
  /**
   * The points last drawn, so that updateUI can redraw without new ones and updateSelfMark can
   * move the player's own.
   */
  private points: MapPoint[] = [];
  /** The chosen destination, in px of the picture. */
  private marked: XY | undefined;
  /** Time in ms since the zoom into the map began; -1 without one. */
  private zoomTime = -1;
  /**
   * Set only once the zoom is under way. OnClose takes it as the sign that the scene must be
   * restored.
   */
  private mainView: CrossRivalMainView | undefined;

  protected override initUI(): void {
    this._AddClick(this.goBtn, this.onClickGoTo);
    this._AddClick(this.lineBtn, this.onClickSelectLine);
    this._AddClick(this.mapTouch, this.onTapMap);
  }

  protected override OnOpen(
    campId: number,
    line = 0,
    isEntrance = false,
    transferCallback?: ((x: number, y: number) => void) | null,
    isPlayTransferAnim = false,
  ): void {
    Object.assign(this, { campId, line, isEntrance, isPlayTransferAnim });
    this.transferCallback = transferCallback ?? undefined;
    this.observe(MessageDef.CROSS_RIVAL_INFO_UPDATE, () => {
      if (!isFightStage(event().getCrossRivalStage())) this.CloseSelf();
    });
    this.observe(MessageDef.CROSS_RIVAL_MAP_SETTLE_UPDATE, () => {
      // At the entrance, the settlement belongs to the previous map, so this window stays open.
      if (!this.isEntrance || this.transferCallback) this.CloseSelf();
    });
    // A player who has revived in the meantime no longer needs a place for his revival.
    this.observe(MessageDef.CROSS_RIVAL_REBORN_TIME_UPDATE, () => {
      if (this.transferCallback && !GameModules.CrossRivalRoomModel.getRebornTime()) this.CloseSelf();
    });
    // Needs campId for the title, so the arguments are stored before it.
    this.reset();
    this.initMap();
    this.requestMapInfo();
    this.countLines();
    TimerManager.ins().doFrame(1, 0, this.onUpdate, this);
  }

  protected override OnResume(...args: Parameters<CrossRivalTransferView['OnOpen']>): void {
    // Without arguments the window simply continues. With new ones it is closed and opened again,
    // and its observers are removed, as OnOpen would otherwise register them twice.
    if (!args.length) return;
    this.OnClose();
    this.removeObserve();
    this.OnOpen(...args);
  }

  protected override OnClose(): void {
    TimerManager.ins().removeAll(this);
    if (this.mainView) {
      // The zoom has hidden its controls.
      this.mainView.setMapScale(1);
      dispatch(MessageDef.CROSS_RIVAL_MAIN_VIEW_PLAY_ANIM);
    }
    closeWindow('CrossRivalTransferAreaView');
    this.transferCallback = undefined;
    this.mainView = undefined;
    this.clearMarks();
    this.map.clear();
  }

  private reset(): void {
    this.marked = undefined;
    this.marker.visible = false;
    this.points = [];
    this.pictures.clear();
    this.clearMarks();
    this.zoomTime = -1;
    this.buttonGroup.visible = true;
    this.hintLab.text = text(Words.NoPoint);
    // The zoom leaves the parts transparent and the map enlarged, so a reopened window has to undo
    // both.
    for (const part of [this.map, this.labelGroup, this.marker, this.commonWin]) part.alpha = 1;
    Object.assign(this.mapGroup, { horizontalCenter: 0, verticalCenter: 0, scaleX: 1, scaleY: 1 });
    this.commonWin.Title = event().getCrossRivalCampName(event().getCrossRivalCampIndex(this.campId));
  }

  private initMap(): void {
    const { Config } = GameModules;
    const index = event().getCrossRivalCampIndex(this.campId);
    // A camp without a scene of its own uses the common map.
    const row = Config.SceneConfig?.[CrossRivalCampConfig[index]?.sceneId ?? Cross_Rival_MapId];
    const file = row && GameMap.GetMapConfig(row.mapfilename);
    if (!row || !file) return;
    // All in px of the map, not of the picture. The barriers depend on the stage at the time of
    // opening.
    this.land = {
      width: file.width,
      height: file.height,
      moveRadius: Config.CrossRivalBaseConfig?.moveRadius ?? 0,
      barriers: barriersOf(Config, event().getCrossRivalStage()),
    };
    this.map.initMap(row.bmMap ?? '', file.width, file.height, RATIO);
    // A map 10,000 px wide becomes a picture of 1072 px. The zoom later needs this size to find
    // the middle.
    Object.assign(this.mapGroup, { width: file.width * RATIO, height: file.height * RATIO });
  }

  // ---- the lines

  private countLines(): void {
    const { campId } = this;
    const { REQUEST_LINE_TIME: asked } = CrossRivalTransferView;
    // The entrance asks each time, because the reply also chooses the line; elsewhere one request
    // per camp and interval is enough.
    const isDue = this.isEntrance || now() - (asked.get(campId) ?? 0) > LINES_EVERY;
    if (event().getCrossRivalStage() !== RivalStage.Cores || !isDue) return;
    // Noted before the reply arrives, so that reopening the window meanwhile does not ask again.
    asked.set(campId, now());
    event().sendGetMapPlayerCount(campId, ({ coreScore }) => {
      // The reply may come after the window has closed or has been opened for another camp.
      if (!this.m_IsOpen || this.campId !== campId) return;
      this.updateUI();
      // After a defeat, the player returns to his own line. Otherwise he may have chosen a line or a destination in the meantime.
      if (!this.isEntrance || this.transferCallback || this.marked) return;
      if (!coreScore || event().getCrossRivalLineCount() < 2) return;
      const scores = Array.from({ length: event().getCrossRivalLineCount() }, (_, i) => coreScore[i] ?? 0);
      this.showLine(scores.indexOf(Math.max(...scores)));
    });
  }

  private onClickSelectLine(): void {
    this.lineBtn.selected = true;
    // The button stays pressed until the list closes, whether or not a line was picked.
    const closed = (): void => {
      this.lineBtn.selected = false;
    };
    openWindow(
      'CrossRivalTransferAreaView',
      this.lineBtn,
      this.campId,
      this.line,
      (line: number) => this.showLine(line),
      closed,
    );
  }

  private showLine(line: number): void {
    // Picking the same line again keeps the chosen destination; a different line drops it.
    if (line === this.line) return;
    this.line = line;
    this.marked = undefined;
    this.marker.visible = false;
    this.clearMarks();
    this.requestMapInfo();
  }

  private clearMarks(): void {
    // Marks and their labels have different parents, so each has to be removed from its own.
    for (const mark of this.marks.values()) mark.removeFromParent();
    this.marks.clear();
    this.labelGroup.removeChildren();
  }

  // ---- objects on the map

  requestMapInfo(): void {
    const { line, campId } = this;
    const known = this.pictures.get(line);
    // Draws the last known reply first, even an old one, so the map is not empty while a new one
    // is on its way.
    this.updateUI(this.infoToMapData(known?.reply));
    // A line asked for at 10,000 ms is asked for again only after 13,000 ms. If its reply is still
    // pending, that reply will redraw the map.
    if (known && now() <= known.asked + PICTURE_HOLDS) return;
    // Stored before sending, to hold back further requests, and with the old reply, so that it can
    // still be shown.
    this.pictures.set(line, { asked: now(), reply: known?.reply });
    event().sendMapGetInfo(campId, line, undefined, (reply) => {
      if (!this.m_IsOpen || this.campId !== campId) return;
      // The reply is kept for its own line even if the player has switched since; only the shown
      // line is redrawn.
      this.pictures.set(line, { asked: this.pictures.get(line)?.asked ?? now(), reply });
      if (this.line === line) this.updateUI(this.infoToMapData(reply));
    });
  }

  /**
   * Besides returning the points, this creates or updates the marks of cores and flag. Without a
   * reply it does neither and returns an empty list.
   */
  infoToMapData(reply: MapOverview | undefined): MapPoint[] {
    if (!reply) return [];
    for (const barrier of this.land?.barriers ?? []) this.mark(barrier, reply);
    const isHome = this.campId === event().getCrossRivalCamp();
    const groups: [places: readonly XY[], isEnemy: boolean][] = [
      [reply.enemy ?? [], true],
      [reply.friend ?? [], false],
      [reply.wander ?? [], !isHome],
    ];
    const all = groups.flatMap(([places, isEnemy]) => places.map((pos) => ({ pos, isEnemy })));
    const points = all.map(
      ({ pos, isEnemy }, i): MapPoint => ({
        uid: -1 - i,
        team: isEnemy ? Team.Enemy : Team.Other,
        type: EntityType.Actor,
        pos,
        showIcon: isEnemy ? ENEMY : OTHER,
      }),
    );
    const own = this.ownPlace;
    // Added last and only if the player is on this map and line. onUpdate moves this point later.
    if (own) points.push({ uid: SELF, team: Team.Own, type: EntityType.Actor, pos: own, showIcon: OWN });
    return points;
  }

  /** The player's position, if he is on the shown map. */
  private get ownPlace(): XY | undefined {
    const isHere = event().isSameCrossRival(this.campId) && event().getCrossRivalLine() === this.line;
    // From the entrance the player is not shown, even if the model still names this map as his.
    const role = this.isEntrance || !isHere ? undefined : scene()?.getMainRole();
    return role && { x: role.x, y: role.y };
  }

  private mark(barrier: Barrier, { coreInfo, flagInfo }: MapOverview): void {
    const key = markKey(barrier);
    let mark = this.marks.get(key);
    // Marks are created once per barrier and then only get new data, until a change of line clears
    // them.
    if (!mark) {
      mark = new CrossRivalTransferItemInfo();
      mark.x = barrier.center.x * RATIO;
      mark.y = barrier.center.y * RATIO;
      this.marks.set(key, mark);
      this.map.mapTagGroup.addChild(mark);
      // The labels are placed in a separate group, so they need the mark's position as well.
      mark.labels.x = mark.x;
      mark.labels.y = mark.y;
      this.labelGroup.addChild(mark.labels);
    }
    if (barrier.type === RivalPlace.Flag) {
      // Before its stage, the flag shows a note in place of its numbers.
      if (event().getCrossRivalStage() === RivalStage.Flag)
        mark.setData({
          isCore: false,
          hp: flagInfo.hp,
          reward: 0,
          timer: flagInfo.rebornTime,
          coreReward: flagInfo.count,
        });
      else mark.setData({ isCore: false, hp: 0, reward: 0, timer: 0, desc: text(Words.FlagLater) });
      return;
    }
    const core = coreInfo.find(({ id }) => id === barrier.id);
    // A core missing from the reply gets zeros, which show it standing but without health or
    // reward.
    mark.setData({ isCore: true, hp: core?.hp ?? 0, reward: core?.score ?? 0, timer: core?.rebornTime ?? 0 });
  }

  /**
   * Without points it redraws the last ones, for instance when only the player counts have
   * changed.
   */
  updateUI(points?: MapPoint[]): void {
    if (points) this.points = points;
    const isChoice = event().getCrossRivalStage() === RivalStage.Cores && !this.transferCallback;
    const count = event().GetCampPlayerCount(this.campId)?.count?.[this.line] ?? 0;
    this.crowdImg.source = crowdPicture(count);
    this.lineBtn.label = lineName(this.line);
    Util.setIncludeInLayoutVisible(this.lineGroup, isChoice);
    this.map.update(this.points);
    const way = scene()?.GetMyTeam()?.way;
    const own = this.ownPlace;
    // The path is copied first because reverse changes an array in place, and this one belongs to
    // the walking player.
    if (own && way?.length) this.map.setFindingPath(SELF, own, [...way].reverse());
    this.showWait();
  }

  // ---- the player's choice

  private onTapMap({ stageX, stageY }: TouchEvent): void {
    if (this.zoomTime > 0 || !this.land) return;
    const { x, y: tapped } = this.marker.parent!.globalToLocal(stageX, stageY);
    // Taps near the lower edge are moved up rather than refused. On a map 6000 px high, the lowest
    // destination is 5700 px, which is 611.04 px in the picture.
    const y = Math.min(tapped, (this.land.height - HIDDEN) * RATIO);
    if (!isWalkable(this.land, Math.floor(x / RATIO), Math.floor(y / RATIO))) {
      tip(Words.Blocked);
      return;
    }
    this.marked = { x, y };
    Object.assign(this.marker, { x, y, visible: true });
  }

  private onClickGoTo(): void {
    const { marked, campId, line, transferCallback } = this;
    // The transfer has already been sent while the zoom runs, so a second tap must not send
    // another.
    if (this.zoomTime >= 0) return;
    if (!marked) {
      tip(Words.NoPoint);
      return;
    }
    // Back to px of the map: 500 in the picture becomes 4664.
    const [x, y] = [Math.floor(marked.x / RATIO), Math.floor(marked.y / RATIO)];
    if (transferCallback) {
      // Closing clears the field transferCallback, so the callback is called through the local
      // copy taken above.
      this.CloseSelf();
      transferCallback(x, y);
      return;
    }
    const model = event();
    if (model.nextTransferTime >= now()) {
      tip(Words.TooSoon);
      return;
    }
    // Only an explicit false refuses. Without a scene or a role, as may be the case at the
    // entrance, the transfer goes on.
    if (scene()?.getMainRole()?.isCanMove() === false) {
      tip(Words.CannotMove);
      return;
    }
    const isHere = model.isSameCrossRival(campId) && model.getCrossRivalLine() === line;
    const isHome = campId === model.getCrossRivalCamp();
    // On the same map and line the player just flies to the place; anything else enters the map.
    // From the entrance of his own camp he enters in any case, even if the model still has him
    // there.
    if (isHere && !(isHome && this.isEntrance)) GameModules.CrossRivalRoomModel.send_map_fly(x, y);
    else model.sendMapEnter(campId, line, 0, x, y);
    model.nextTransferTime = now() + PAUSE;
    // With the animation, the window stays open and updateMapScale closes it at the end of the
    // zoom.
    if (this.isPlayTransferAnim) this.startScaleAnim();
    else this.CloseSelf();
  }

  // ---- frames

  private onUpdate(): void {
    this.showWait();
    // The frame time is in seconds, the zoom counts in ms.
    this.updateMapScale(1000 * TimerManager.ins().getFrameTime());
    this.updateSelfMark();
  }

  private showWait(): void {
    this.hintLab.visible = !this.marker.visible;
    // A revival does not have to wait.
    const left = this.transferCallback ? -1 : event().nextTransferTime - now();
    this.waitLab.visible = left > 0;
    // Rounded up, so 2300 ms read as 3 s and the label does not show 0 while it is visible.
    this.waitLab.text = text(Words.Wait, Math.ceil(left / 1000));
    // Grey at exactly 0 too, matching onClickGoTo, which still refuses in that ms. The -1 of a
    // revival keeps the button enabled.
    setGray(this.goBtn, left >= 0);
  }

  private updateSelfMark(): void {
    const pos = this.ownPlace;
    const own = pos && this.points.find(({ uid }) => uid === SELF);
    if (!own) return;
    // Changes the stored point in place, so the others need not be built again.
    own.pos = pos;
    this.map.update(this.points);
  }

  private startScaleAnim(): void {
    // 0 is the start signal: from the next frame on, updateMapScale advances the time by itself.
    this.zoomTime = 0;
    this.buttonGroup.visible = false;
  }

  /** Zooms into the destination until the map has its full size. */
  private updateMapScale(ms: number): void {
    if (this.zoomTime === -1 || !this.marked) return;
    // The scene grows from the scale of the picture to its full size while the picture fades, so
    // that one passes into the other.
    if (this.mainView)
      this.mainView.setMapScale(Ease.cubicOut(Math.min(1, this.zoomTime / ZOOM)) * (1 - RATIO) + RATIO);
    this.zoomTime += ms;
    const { mapGroup, marked } = this;
    if (this.zoomTime <= ZOOM) {
      // Runs from 0 through 1 at 500 ms to 2 at 1000 ms, quickly at both ends and slowly in the
      // middle. With growth at about 4.16, the size goes from 1 through 5.16 to 9.33, which is 1 /
      // RATIO.
      const progress = (this.zoomTime / (ZOOM / 2) - 1) ** 3 + 1;
      const growth = (1 / RATIO - 1) / 2;
      const size = 1 + progress * growth;
      // The map's middle moves away from the destination by as much as the scaling pushes the
      // destination outwards, so the chosen place stays where it is on the screen.
      Object.assign(mapGroup, {
        horizontalCenter: -(marked.x - mapGroup.width / 2) * progress * growth,
        verticalCenter: -(marked.y - mapGroup.height / 2) * progress * growth,
        scaleX: size,
        scaleY: size,
      });
    }
    // Opaque for the first third, half transparent at 500 ms and invisible from the second third's
    // end.
    const alpha = Math.min(1, Math.max(0, 1 - (this.zoomTime - ZOOM / 3) / (ZOOM / 3)));
    for (const part of [this.map, this.labelGroup, this.marker, this.commonWin]) part.alpha = alpha;
    // The scene's view is fetched only once the picture has doubled, and again on later frames if
    // it is not there yet. Finding it also hides its controls, which OnClose brings back.
    if (!this.mainView && mapGroup.scaleX >= 2) {
      this.mainView = GameModules.CrossRivalRoomModel.view;
      this.mainView?.HideUI();
    }
    if (this.zoomTime <= ZOOM) return;
    // Ends the zoom before closing, so that goBtn and later frames do not take it for one still
    // running.
    this.zoomTime = -1;
    this.CloseSelf();
  }
}
