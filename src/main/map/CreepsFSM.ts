import { Act, type MapEntity } from '../../battle/entity/MapEntity';
import { showDamage } from '../../battle/idle/idleFight';
import { GameMap } from '../../battle/map/GameMap';
import type { MoveTeam } from '../../battle/map/MoveTeam';
import { GameModules } from '../../core/modules/GameModules';
import { Util } from '../../core/util/Util';
import { MapEntityFSM, MapFsmState } from './MapEntityFSM';

/** What a creature needs to know of the others. */
export interface Neighbours {
  attackable(): number;
  /** A player's figure near a creature. */
  playerNear(creep: MapEntity): MapEntity | undefined;
}

interface Place {
  x: number;
  y: number;
}

const WANDER = 50;
const TRIES = 6;
const REST = 3000;
const PATIENCE = 3000;
const STRIKE_EVERY = 1100;
const HIT_AFTER = 250;
const WOUND = 0xff8a70;
const HEALTH = 1;
const LETTER_TIME = 80;

const near = (a: MapEntity, b: MapEntity): number => Math.hypot(a.x - b.x, a.y - b.y);
const chance = (share: number): boolean => Math.random() < share;

/** A creature: it wanders around its birthplace, chats, fights back, falls, and is born again. */
export class CreepsFSM extends MapEntityFSM {
  static readonly interactRange = 100;
  private patience = REST;
  /** Who fights it. */
  private rival: MapEntity | undefined;
  private partner: MapEntity | undefined;
  private asked = false;

  protected readonly states = {
    [MapFsmState.Idle]: { enter: () => this.rest(), update: () => this.stateTimer > this.patience && this.wander() },
    [MapFsmState.Move]: { exit: () => this.moveTeam.StopMove() },
    [MapFsmState.Bron]: { enter: () => this.appear() },
    [MapFsmState.Dead]: {
      enter: () => this.fall(),
      update: () => this.stateTimer > this.patience && this.ChangeState(MapFsmState.Bron),
    },
    [MapFsmState.IdleFight]: {
      enter: () => this.face(this.rival),
      update: () => this.stateTimer > STRIKE_EVERY && this.ChangeState(MapFsmState.Attack),
    },
    [MapFsmState.Attack]: { enter: () => void this.strike() },
    [MapFsmState.Interact]: { enter: () => this.greet(), update: () => this.stateTimer > this.patience && this.chat() },
  };

  constructor(
    entity: MapEntity,
    moveTeam: MoveTeam,
    private readonly bronPos: Place,
    private readonly others: Neighbours,
  ) {
    super(entity, moveTeam);
    this.ChangeState(MapFsmState.Idle);
  }

  get alive(): boolean {
    return !this.isIn(MapFsmState.Dead, MapFsmState.Bron);
  }

  /** Somebody attacks it: it stays, looks at him and strikes back. */
  fight(rival: MapEntity): void {
    this.rival = rival;
    this.ChangeState(MapFsmState.IdleFight);
  }

  die(): void {
    this.ChangeState(MapFsmState.Dead);
  }

  /** A player near it shows a feeling or passes by. */
  NeedInterract(player: MapEntity, interval: number): void {
    if (!this.isIn(MapFsmState.Idle, MapFsmState.Move, MapFsmState.Interact)) return;
    this.partner = player;
    if (!this.isIn(MapFsmState.Interact)) this.ChangeState(MapFsmState.Interact);
    this.asked = true;
    this.stateTimer = 0;
    this.patience = interval;
  }

  /** Says a line; without force only when it is not speaking. */
  TriggerDialog(force = true): void {
    if (!force && this.entity.speaking) return;
    if (this.isIn(MapFsmState.Dead)) this.entity.ShowDialog('呜。。。', 1000);
    else if (this.isIn(MapFsmState.Idle, MapFsmState.Move, MapFsmState.Attack, MapFsmState.Interact)) {
      const { mapMonsterBubble: lines = [] } =
        (GameModules.Config as { ConstConfig?: { mapMonsterBubble?: number[] } }).ConstConfig ?? {};
      const text = Util.ConvertLanguageToText(lines[Math.floor(Math.random() * lines.length)] ?? 0);
      if (text) this.entity.ShowDialog(text, 1500 + LETTER_TIME * text.length);
    }
  }

  private face(other: MapEntity | undefined): void {
    this.entity.play(Act.Stand);
    if (other) this.entity.LookPos(other.x);
  }

  private rest(): void {
    this.entity.play(Act.Stand);
    this.patience = REST * Math.random();
    const player = chance(0.3) ? this.others.playerNear(this.entity) : undefined;
    if (player) this.NeedInterract(player, PATIENCE);
  }

  private wander(): void {
    const { x, y } = this.target();
    this.ChangeState(MapFsmState.Move);
    this.moveTeam.MoveTo(x, y, () => this.ChangeState(MapFsmState.Idle), true);
  }

  private target(): Place {
    const off = () => (Math.random() * 2 - 1) * WANDER;
    for (let i = 0; i < TRIES; i++) {
      const place = { x: this.bronPos.x + off(), y: this.bronPos.y + off() };
      const { X, Y } = GameMap.PosToCell(place.x, place.y);
      if (GameMap.checkWalkable(X, Y)) return place;
    }
    return this.bronPos;
  }

  private async strike(): Promise<void> {
    const { entity, rival } = this;
    this.face(rival);
    if (rival) {
      const own = rival.GetHandle() === GameModules.ActorModel.actorID;
      const health = own ? (GameModules.RoleModel.getAllAttr()[HEALTH] ?? 0) : 0;
      const damage = Math.floor(health * (0.05 * Math.random() + 0.1));
      setTimeout(() => {
        if (damage && this.isIn(MapFsmState.Attack)) showDamage(rival, { damage, crit: false }, WOUND);
      }, HIT_AFTER);
    }
    await entity.playOnce(Act.Attack);
    if (this.isIn(MapFsmState.Attack)) this.ChangeState(MapFsmState.IdleFight);
  }

  private fall(): void {
    const { entity } = this;
    const others = this.others.attackable();
    this.rival = undefined;
    this.patience = others >= 10 ? 10_000 : others > 5 ? 5000 : 3000;
    entity.canAttacked = false;
    entity.showHp(0, 1);
    if (chance(0.3)) this.TriggerDialog();
    void entity.playOnce(Act.Die).then(() => {
      if (this.isIn(MapFsmState.Dead)) entity.fade(0);
    });
  }

  private appear(): void {
    this.entity.setPosition(this.bronPos);
    this.entity.play(Act.Stand);
    this.entity.fade(1, () => {
      if (!this.isIn(MapFsmState.Bron)) return;
      this.entity.canAttacked = true;
      this.ChangeState(MapFsmState.Idle);
    });
  }

  private greet(): void {
    this.face(this.partner);
    this.entity.ShowDialog('· · ·');
  }

  private chat(): void {
    const { partner } = this;
    this.stateTimer = 0;
    this.patience = PATIENCE;
    if (!partner?.parent || near(partner, this.entity) > CreepsFSM.interactRange) {
      this.ChangeState(MapFsmState.Idle);
      return;
    }
    this.face(partner);
    if (this.asked) this.TriggerDialog();
    else if (chance(0.3)) this.ChangeState(MapFsmState.Idle);
    else if (chance(0.2) && !this.entity.speaking) this.entity.ShowDialog('· · ·');
    this.asked = false;
  }
}
