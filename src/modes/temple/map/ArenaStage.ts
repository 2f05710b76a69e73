/*
 * Keeps the figures on the square's stage in step with the arena and guess data, and opens the
 * matching window when one of them is touched. begin registers for the messages and draws the
 * present state once; from then on each message runs one of three update methods. These compare
 * handles with what already stands there, so running them again adds no second figure. A touch
 * goes through watch, which stops the player, hides the button and zooms until the window reports
 * that it is closed. end drops the listeners and both button references.
 */
import { EntityType } from '../../../battle/entity/BattleEntityData';
import { GetEntityData } from '../../../battle/entity/figures';
import type { MapEntity } from '../../../battle/entity/MapEntity';
import type { MapEntityStatus } from '../../../battle/entity/MapEntityStatus';
import { GameMap } from '../../../battle/map/GameMap';
import { petData } from '../../../battle/map/pets';
import { roleData } from '../../../battle/map/roles';
import { dispatch, MessageCenter } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import type { XY } from '../../../core/random/MathUtils';
import { say } from '../../../core/text/say';
import { tip } from '../../../core/text/words';
import { Button, Tween } from '../../../engine';
import type { ShowInfo } from '../../../role/looks/showInfo';
import { openWindow } from '../../../ui/windows';
import { TemplePart } from '../messages';
import { partOf } from '../parts/lookup';
import type { TempleArenaPartData } from '../parts/TempleArenaPartData';
import type { PkData, TempleGuessPartData } from '../parts/TempleGuessPartData';
import type { TempleMapRaid } from './TempleMapRaid';

const CHEERS = 103;
const ASIDE = 150;
const PET_PLACE = { x: 110, y: -60 };
/** View position and zoom. The view is below the fighters, because the window covers the lower part of the screen. */
const [LOOK, ZOOM] = [{ x: 100, y: 200 }, 1.2];
/** Position and scale of a challenger relative to the champion, who is larger. */
const CHALLENGE_PLACE = { x: -26, y: 6, scaleX: 0.62, scaleY: 0.62 };
const FADES = 600;
const [BET, RESULT, CHALLENGE] = ['zjm_bm_yuce', 'zjm_bm_ckjg', 'zjm_bm_gl'];

const arenaPart = () => partOf<TempleArenaPartData>(TemplePart.Arena);
const guessPart = () => partOf<TempleGuessPartData>(TemplePart.Guess);
const place = (): XY => GameModules.Config.TempleBaseConfig?.fightPosition ?? { x: 0, y: 0 };
const button = (icon: string): Button => Object.assign(new Button(), { skinName: 'BtnWithIconSkin', icon });

/** Shows the stage of the square: the arena's champion, and the two fighters of the current bet. */
export class ArenaStage {
  private leiZhuUid = '';
  /**
   * Its length is also used to cut the player's id out of a handle: 'leizhu_42' without the first
   * 7 characters is '42'.
   */
  private readonly leiZhuPre = 'leizhu_';
  private readonly guessNpcPreKey = 'Guess_Npc_Pre_';
  /** Handles of the fighters on the left and on the right. */
  private fighters: [left: string, right: string] = ['', ''];
  private guessBtn: Button | null = null;
  private challengeBtn: Button | null = null;

  constructor(private readonly scene: TempleMapRaid) {}

  begin(): void {
    const bus = MessageCenter.ins();
    bus.addListener(MessageDef.TEMPLE_GUESS_STATUS_UPDATE, this.UpdateGuessShow, this);
    bus.addListener(MessageDef.TEMPLE_GUESS_STATUS_LOCAL_UPDATE, this.UpdateGuessShow, this);
    bus.addListener(MessageDef.TEMPLE_ARENA_STATUS_UPDATE, this.updateLeiZhuShow, this);
    bus.addListener(MessageDef.TEMPLE_ARENA_LEIZHU_UPDATE, this.playerChangeleiZhuAnim, this);
    bus.addListener(MessageDef.TEMPLE_ARENA_OWNER_CHANGE_UPDATE, this.playerChangeleiZhuAnim, this);
    // The listeners react to later changes, so what is known already has to be drawn here.
    this.updateLeiZhuShow();
    this.UpdateGuessShow();
  }

  end(): void {
    MessageCenter.ins().removeAll(this);
    this.guessBtn?.removeFromParent();
    this.guessBtn = this.challengeBtn = null;
  }

  /** Adds a character who does not move. */
  private add(handle: string, showInfo: ShowInfo, { x, y }: XY, side: number): MapEntity {
    const data = roleData({ id: handle, x, y, showInfo }, EntityType.TempleLeiZhuActorNpc);
    const entity = this.scene.CreateEntity({ ...data, side, isPlaySoundEff: this.scene.mapOtherSoundEff });
    // Side 1 is the left fighter and also the champion, side 2 the right fighter.
    entity.SetDir(side === 1 ? 1 : 5);
    const pet = petData(entity);
    if (!pet) return entity;
    const { handle: handler, id, figure } = pet.data;
    const looks = GetEntityData({ handler, type: EntityType.TempleLeiZhuPet, id });
    // The pet stands on the outer side: with x = 500 it gets 390 for side 1 and 610 otherwise.
    const petX = x + (side === 1 ? -PET_PLACE.x : PET_PLACE.x);
    this.scene.CreateEntity({ ...looks, figure, x: petX, y: y + PET_PLACE.y }).SetDir(side === 1 ? 1 : 5);
    // playerChangeleiZhuAnim finds the pet of a leaving champion through this handle.
    entity.m_Info.followPetHandle = handler;
    return entity;
  }

  /** Zooms in on the stage while a window about it is open. */
  private watch({ x, y }: XY, hidden: Button | null, open: (closed: () => void) => unknown): void {
    this.scene.StopMyMove();
    if (hidden) hidden.visible = false;
    const back = () => {
      mapForceBack();
      if (hidden) hidden.visible = true;
    };
    // A falsy result of open means that there is no window to wait for, so the view stays as it is
    // and the button comes back at once.
    if (open(back)) mapForcePoint({ x: x + LOOK.x, y: y + LOOK.y }, ZOOM);
    else if (hidden) hidden.visible = true;
  }

  // ---- the champion

  private updateLeiZhuShow(): void {
    if (GameModules.TempleModel.isArenaShow()) this.InitLastLeiZhuShow();
    else if (this.leiZhuUid) {
      this.scene.RemoveEntity(this.leiZhuUid);
      this.leiZhuUid = '';
    }
  }

  /** Position of the champion. During a bet fight he makes room for the fighters. */
  private get spot(): XY {
    const { x, y } = place();
    return { x, y: y - 60 };
  }

  private InitLastLeiZhuShow(): void {
    const look = arenaPart()?.getArenaShowInfo();
    if (!look) return;
    const handle = this.leiZhuPre + look.dbid;
    // The handle is stored before the check for an existing figure, because playerChangeleiZhuAnim
    // compares it afterwards to see whether the champion has changed.
    this.leiZhuUid = handle;
    if (this.scene.GetEntity(handle)) return;
    const champion = this.add(handle, look, this.spot, 1);
    dispatch(MessageDef.MINI_MAP_PLAYER_UPDATE_LIST);
    champion.setLoadEndFun(() => champion.UpdateAction(CHEERS, true));
    const btn = button(CHALLENGE);
    Object.assign(btn, CHALLENGE_PLACE);
    this.challengeBtn = btn;
    champion.mPart.addTaoFaBtn(btn);
    btn.addClickEvent(() => this.seeChampion());
    champion.SetClick(true, () => this.seeChampion());
  }

  seeChampion(): void {
    const champion = this.scene.GetEntity(this.leiZhuUid);
    if (champion) this.watch(champion, this.challengeBtn, (closed) => openWindow('TempleArenaPanel', closed));
    else tip(() => say('擂台还没有开放'));
  }

  /** Animates the change of the champion: the new one enters the stage and the old one leaves it. */
  private playerChangeleiZhuAnim(): void {
    const { playerId } = arenaPart()?.extra ?? {};
    const before = this.leiZhuUid;
    if (!playerId || playerId === before.slice(this.leiZhuPre.length)) return;
    const old = this.scene.GetEntity(before);
    this.InitLastLeiZhuShow();
    // InitLastLeiZhuShow may have overwritten leiZhuUid, which is why the old handle is kept in
    // before. If both are equal, no other champion was put on stage and the old one has to stay.
    if (!old || before === this.leiZhuUid) return;
    old.SetClick(false);
    old.mPart.hideTaoFaBtn();
    const pet = this.scene.GetEntity(old.m_Info.followPetHandle ?? '');
    if (pet) Tween.get(pet).to({ alpha: 0 }, FADES);
    // A handle depends on the player alone, so a returning champion would get the same one. The
    // comparison makes sure that just the figure that flew off is removed.
    old.flyAnim(true, () => this.scene.GetEntity(before) === old && this.scene.RemoveEntity(before));
  }

  // ---- bet fights

  private UpdateGuessShow(): void {
    if (GameModules.TempleModel.isGuessShow()) this.InitGuessNPCShow();
    else this.ClearGuessShow();
  }

  private InitGuessNPCShow(): void {
    const part = guessPart();
    if (!part?.extra) return;
    const { x, y } = place();
    // Later updates reuse the button and change its icon: state 1 shows the BET icon, any other
    // state the RESULT icon.
    this.guessBtn ??= this.createGuessBtn({ x, y: y + 30 });
    this.guessBtn.icon = part.state === 1 ? BET : RESULT;
    const { leftRobotId, rightRobotId, leftPkData, rightPkData } = part.extra;
    const [left, right] = part.getGuessBattleStatus();
    // With x = 500 the fighters stand at 350 and 650.
    this.showFighter(0, leftRobotId, leftPkData, { x: x - ASIDE, y }, left);
    this.showFighter(1, rightRobotId, rightPkData, { x: x + ASIDE, y }, right);
  }

  private createGuessBtn({ x, y }: XY): Button {
    const btn = button(BET);
    btn.setPosition({ x: x - 42, y: y - 12 });
    btn.addClickEvent(() => this.seeGuess());
    GameMap.GetMap().mMapEntityView.AddEntity(btn);
    return btn;
  }

  seeGuess(): void {
    // ClearGuessShow sets the button to null, so its presence tells whether there is a fight to
    // look at.
    if (!this.guessBtn) {
      tip(() => say('下一场比武还没有开始'));
      return;
    }
    this.watch(place(), this.guessBtn, (closed) => openWindow('TempleGuessPanel', closed));
  }

  private showFighter(
    side: 0 | 1,
    robot: number | null | undefined,
    pk: PkData | null | undefined,
    at: XY,
    status: MapEntityStatus,
  ): void {
    // An empty handle stands for no fighter, either because the robot id is missing or 0, or
    // because there are no looks for it. An unchanged handle keeps the figure and just renews the
    // status; a different one replaces it.
    const handle = robot && pk?.showInfo ? this.guessNpcPreKey + robot : '';
    if (this.fighters[side] !== handle) {
      if (this.fighters[side]) this.scene.RemoveEntity(this.fighters[side]);
      this.fighters[side] = handle;
      if (handle) this.add(handle, pk!.showInfo!, at, side + 1).SetClick(true, () => this.seeGuess());
    }
    const fighter = this.scene.GetEntity(handle);
    // The status is set after loading, and skipped if the fighter already has it.
    fighter?.setLoadEndFun(() => fighter.mNowStatus !== status && fighter.ChangeStatus(status));
  }

  private ClearGuessShow(): void {
    this.guessBtn?.removeFromParent();
    this.guessBtn = null;
    for (const handle of this.fighters) if (handle) this.scene.RemoveEntity(handle);
    // showFighter skips creation when a handle is unchanged, so a stale one here would keep the
    // same robot from coming back.
    this.fighters = ['', ''];
  }
}

/** Zooms in on a point of the map. */
export function mapForcePoint({ x, y }: XY, scale: number): void {
  const { m_Group: group, viewPortWidth, viewPortHeight } = GameMap;
  if (!group) return;
  const map = GameMap.GetMap();
  const [middleX, middleY] = [viewPortWidth / 2 - map.x, viewPortHeight / 2 - map.y];
  // The group's offset is the distance between the middle of the view and the point, enlarged by
  // the zoom. With a middle of 520, a point at 600 and a zoom of 1.2, x becomes (520 - 600) * 1.2
  // = -96.
  const end = { x: (middleX - x) * scale, y: (middleY - y) * scale, scaleX: scale, scaleY: scale };
  Tween.get(group, { override: true }).to(end, FADES);
}

export function mapForceBack(): void {
  if (GameMap.m_Group) Tween.get(GameMap.m_Group, { override: true }).to({ x: 0, y: 0, scaleX: 1, scaleY: 1 }, FADES);
}
