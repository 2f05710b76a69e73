import { EntityType } from '../../../battle/entity/BattleEntityData';
import type { MapEntity } from '../../../battle/entity/MapEntity';
import { MapRaid } from '../../../battle/map/MapRaid';
import type { MapPlayer } from '../../../battle/map/roles';
import { MoveTeam } from '../../../battle/map/teams/MoveTeam';
import { endTogether, keepWindowOf } from '../../../battle/raid/sceneWindows';
import { MessageCenter } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import type { XY } from '../../../core/random/MathUtils';
import { closeWindow } from '../../../ui/entries/questions';
import { openWindow, windowOf } from '../../../ui/windows';
import type { MiniGame } from '../messages';
import type { TempleMainPanel } from '../panel/TempleMainPanel';
import { TaskContent } from '../tables';
import { ArenaStage, mapForceBack } from './ArenaStage';
import { templeMaps } from './maps';
import { SquarePeople } from './SquarePeople';
import { SquareThings } from './SquareThings';

const STANDS = 102;
/** Speed bonus of players, in 1/10000. */
const FASTER = 5000;
/** Characters that are hidden when they are far away. */
const BACKGROUND = new Set([EntityType.TempleNpc, EntityType.TempleLeiZhuPet]);

/** Windows about the square, which close with it. */
const WINDOWS = [
  'TempleArenaPanel',
  'TempleGuessPanel',
  'TempleQaGameWin',
  'TempleFireworkPanel',
  'TempleFireworkFestivalCelebratePanel',
] as const;

const ownId = (): string => GameModules.ActorModel.actorID;

/** The temple square, a map shared by all players. */
export class TempleMapRaid extends MapRaid {
  override roleEnityType = EntityType.TempleActor;
  readonly maps = templeMaps(this);
  private readonly things = new SquareThings(this);
  private readonly people = new SquarePeople(this);
  private readonly stage = new ArenaStage(this);

  private get panel(): TempleMainPanel | undefined {
    const window = windowOf('TempleMainPanel');
    return (window && GameModules.ViewManager.getView(window)) as TempleMainPanel | undefined;
  }

  override Init(): void {
    super.Init();
    // After a reconnection during a game, the square is entered again in the same window.
    const before = this.panel?.scene;
    if (before) keepWindowOf(before);
  }

  override OnEnter(): void {
    super.OnEnter();
    const { panel } = this;
    // The player has left while the map was loading.
    if (!panel) {
      GameModules.RaidMgr.leave(this);
      return;
    }
    endTogether(this, panel);
    GameModules.SoundManager?.playWindowBgm(panel);
    MessageCenter.ins().addListener(MessageDef.TEMPLE_UPDATE_PLAYER_IN_GAME, this.updatePlayerUnSound, this);
    this.maps.begin();
    this.things.begin();
    this.people.begin();
    this.stage.begin();
    panel.ShowPanel(this);
  }

  override OnExit(): void {
    MessageCenter.ins().removeAll(this);
    this.maps.end();
    this.things.end();
    this.people.end();
    this.stage.end();
    for (const window of WINDOWS) closeWindow(window);
    mapForceBack();
    super.OnExit();
  }

  /** Mutes the other players while a mini game is open. The own player stops, so that nothing opens after the game. */
  private updatePlayerUnSound(isPlaying: boolean): void {
    if (isPlaying) this.StopMyMove();
    this.mapOtherSoundEff = !isPlaying;
    for (const { m_Info } of this.mEntityList.values()) m_Info.isPlaySoundEff = this.mapOtherSoundEff;
  }

  // ---- players

  protected override addPlayer(player: MapPlayer): MapEntity | undefined {
    const entity = super.addPlayer({ ...player, speedUp: FASTER });
    if (player.id !== ownId()) entity?.SetClick(true, () => this.lookAt(player.id));
    return entity;
  }

  /** On the square only champions have their pet. */
  protected override CreateFollowPet(): string {
    return '';
  }

  private lookAt(id: string): void {
    GameModules.PlayerInfoModel.sendGetPlayerDetail(id, (detail) => openWindow('OtherPlayerInfoPanel', detail));
  }

  // ---- walking

  /** Does nothing on arrival while a window lies above the square, because the player has opened it on the way. */
  override approach(...[target, stop, act, refusals]: Parameters<MapRaid['approach']>): boolean {
    const isSeen = () => !!this.panel && !GameModules.ViewManager.isCovered(this.panel);
    return super.approach(target, stop, () => isSeen() && act(), refusals);
  }

  StopMyMove(): void {
    this.GetMyTeam()?.StopMove();
    this.getMainRole()?.UpdateAction(STANDS, true);
    this.maps.clearPath();
  }

  override OnMapClick(x: number, y: number): boolean {
    GameModules.TempleModel._lastMoveTime = GameModules.GameServer.serverTime;
    this.maps.clearPath();
    return this.MoveOrder(MoveTeam.NONE_ORDER, x, y);
  }

  /** Sends every path of the player to the server, for the other players. */
  override MoveOrder(...order: Parameters<MapRaid['MoveOrder']>): boolean {
    const isWalking = super.MoveOrder(...order);
    const [, x, y] = order;
    if (isWalking) GameModules.CommonRaidModel._MapMove(this.mMapId, x, y, 1);
    return isWalking;
  }

  /** Moves the player to the entrance of a mini game. */
  templeTrack(game: MiniGame, arrived: () => void): void {
    const room = GameModules.Config.TempleGameRoomConfig?.[game];
    if (room && this.approach(room.guidePoint, 0, arrived)) this.maps.drawPath();
  }

  /** Moves the player to the place of a task. */
  trackTask(task: number): void {
    const content = GameModules.Config.TempleTaskConfig?.[task]?.content;
    if (!content) return;
    if (content === TaskContent.Gift) this.people.seekGift();
    else if (content === TaskContent.Quiz) this.people.seekQuestion();
    else if (content === TaskContent.Firework) this.things.seekFirework();
    else if (content === TaskContent.Arena) this.stage.seeChampion();
    else if (content === TaskContent.Bet) this.stage.seeGuess();
    else if (content >= TaskContent.Game) this.trackGame();
  }

  /** Moves the player to the entrance of the game played last. */
  private trackGame(): void {
    const { TempleModel: model } = GameModules;
    const games = model.getUnlockGames();
    const last = model.getLastGame();
    const game = games.find((id) => id === last) ?? games[0];
    if (game) this.templeTrack(game, () => model.enterMiniGame(game));
    else openWindow('TempleGameView');
  }

  protected override Update(elapsed: number): void {
    super.Update(elapsed);
    const role = this.getMainRole();
    if (!role) return;
    const isNear = ({ x, y }: XY): boolean =>
      Math.abs(x - role.x) <= this.syncWidth && Math.abs(y - role.y) <= this.syncHeight;
    for (const entity of this.mEntityList.values())
      if (BACKGROUND.has(entity.m_Info.type)) entity.visible = isNear(entity);
    this.things.update(isNear);
    this.maps.update();
  }
}
