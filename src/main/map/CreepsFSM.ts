/*
 * Drives one monster by a table of states whose enter, update and exit functions decide the next
 * step. Idle leads to a walk or a talk with a player, and both lead back to Idle. SetTarget()
 * starts the loop of IdleFight and Attack, which lasts as long as the opponent still targets this
 * monster; die() leads through Dead and Bron back to Idle. The states share stateTimer and
 * stateDuration, so rest(), chat() and fall() each set the wait that their own state's update
 * compares.
 */
import { Act, type MapEntity } from '../../battle/entity/MapEntity';
import { showDamage } from '../../battle/idle/damage';
import type { Foe } from '../../battle/idle/FightGround';
import { GameMap } from '../../battle/map/GameMap';
import { MapEntityFSM, MapFsmState } from '../../battle/map/MapEntityFSM';
import { MoveTeam } from '../../battle/map/teams/MoveTeam';
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { text } from '../../core/text/words';
import { CommonUtils } from '../../core/util/CommonUtils';

declare module '../../core/config/rows' {
  interface TableColumns {
    'main/map/CreepsFSM': {
      ConstConfig?: { mapMonsterBubble?: number[] };
    };
  }
}

/** Queries about other monsters. */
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
const PAUSE_MS = 3000;
const STRIKE_EVERY = 1100;
const REACH = 60;
const NEAR_ENOUGH = 10;
const WOUND = 0xff8a70;
const HEALTH = 1;
const LETTER_TIME = 80;
const THINKING = '· · ·';

const between = (a: MapEntity, b: MapEntity): number => Math.hypot(a.x - b.x, a.y - b.y);
const chance = (share: number): boolean => Math.random() < share;

/** State machine of a monster: wanders around its spawn point, chats, fights back, dies and respawns. */
export class CreepsFSM extends MapEntityFSM implements Foe {
  static readonly interactRange = 100;
  private stateDuration = REST;
  /** Handles of its opponent and of the monster it talks to. */
  private atkTarget = '';
  private interactTarget = '';
  /**
   * Set by NeedInterract(). If the partner is still near, the next chat() calls TriggerDialog()
   * without leaving it to chance, and clears this.
   */
  private asked = false;
  /** Time in ms between death and disappearance. */
  private fadesAt = 0;

  protected readonly states = {
    [MapFsmState.Idle]: {
      enter: () => this.rest(),
      update: () => this.stateTimer > this.stateDuration && this.wander(),
    },
    [MapFsmState.Move]: { exit: () => this.moveTeam.StopMove() },
    [MapFsmState.Bron]: { enter: () => this.appear() },
    [MapFsmState.Dead]: { enter: () => this.fall(), update: () => this.lie() },
    [MapFsmState.IdleFight]: {
      enter: () => this.comeNear(),
      update: () =>
        this.stateTimer > STRIKE_EVERY && this.ChangeState(this.rival ? MapFsmState.Attack : MapFsmState.Idle),
    },
    [MapFsmState.Attack]: {
      enter: () => void this.strike(),
      // Restoring the speed on exit also covers a strike cut short by death or a new target.
      exit: () => {
        this.entity.animationSpeed = 1;
      },
    },
    [MapFsmState.Interact]: {
      enter: () => this.greet(),
      update: () => this.stateTimer > this.stateDuration && this.chat(),
    },
  };

  constructor(
    entity: MapEntity,
    moveTeam: MoveTeam,
    private readonly bronPos: Place,
    private readonly others: Neighbours,
  ) {
    super(entity, moveTeam);
    // Needs the states table and the constructor's properties, which are set only after super()
    // returns.
    this.ChangeState(MapFsmState.Idle);
  }

  get alive(): boolean {
    return !this.isIn(MapFsmState.Dead, MapFsmState.Bron);
  }

  /** The fighter that attacks this monster, if he still targets it. */
  private get rival(): MapEntity | undefined {
    const rival = this.find(this.atkTarget);
    // The link must hold from both sides: once the opponent picks another target or can no longer
    // be found, this is undefined and the fight ends at the next check.
    return rival?.targetHandle === this.entity.GetHandle() ? rival : undefined;
  }

  /** Sets the attacker. The monster faces him and fights back. */
  SetTarget(attacker: string): void {
    this.atkTarget = attacker;
    this.ChangeState(MapFsmState.IdleFight);
  }

  /** Plays the hit reaction, except during its own attack. */
  OnHurt(): void {
    if (!this.isIn(MapFsmState.Idle, MapFsmState.Move, MapFsmState.IdleFight)) return;
    const { entity } = this;
    void entity.playOnce(Act.Hurt).then(() => {
      // Reads the state again because it may have changed during the animation. In Attack or Dead
      // nothing is played, so their own animation is not cut off.
      if (this.isIn(MapFsmState.Idle, MapFsmState.IdleFight)) entity.play(Act.Stand);
      else if (this.isIn(MapFsmState.Move)) entity.play(Act.Move);
    });
  }

  die(): void {
    this.ChangeState(MapFsmState.Dead);
  }

  /** Respawns immediately because a player opens its box early. */
  revive(): void {
    this.entity.setPosition(this.bronPos);
    this.entity.OnBron();
    this.ChangeState(MapFsmState.Idle);
  }

  // ---- without a fight

  /** A player near it shows a feeling or passes by. */
  NeedInterract(player: string, interval: number): void {
    if (!this.isIn(MapFsmState.Idle, MapFsmState.Move, MapFsmState.Interact)) return;
    this.interactTarget = player;
    if (!this.isIn(MapFsmState.Interact)) this.ChangeState(MapFsmState.Interact);
    this.asked = true;
    // A repeated call during a talk restarts the wait. Creeps.answer() passes 500, so the reply
    // comes after half a second; rest() passes 3000.
    this.stateTimer = 0;
    this.stateDuration = interval;
  }

  /** Shows a speech bubble. Without `force`, only if none is visible. */
  TriggerDialog(force = true): void {
    if (!force && this.entity.speaking) return;
    if (this.isIn(MapFsmState.Dead)) this.entity.ShowDialog(say('呜。。。'), 1000);
    else if (this.isIn(MapFsmState.Idle, MapFsmState.Move, MapFsmState.Attack, MapFsmState.Interact)) {
      const { mapMonsterBubble: lines = [] } = GameModules.Config.ConstConfig ?? {};
      const line = text(lines[Math.floor(Math.random() * lines.length)] ?? 0);
      // A line of 10 characters stays for 1500 + 80 * 10 = 2300 ms.
      if (line) this.entity.ShowDialog(line, 1500 + LETTER_TIME * line.length);
    }
  }

  private face(other: MapEntity | undefined): void {
    this.entity.play(Act.Stand);
    if (other) this.entity.LookPos(other.x);
  }

  private rest(): void {
    this.entity.play(Act.Stand);
    this.stateDuration = REST * Math.random();
    const player = chance(0.3) ? this.others.playerNear(this.entity) : undefined;
    // Comes last, because it switches to Interact and replaces the stateDuration set above.
    if (player) this.NeedInterract(player.GetHandle(), PAUSE_MS);
  }

  private wander(): void {
    this.walk(this.somewhere(), () => this.ChangeState(MapFsmState.Idle));
  }

  private walk({ x, y }: Place, arrived: () => void): void {
    this.ChangeState(MapFsmState.Move);
    this.moveTeam.MoveTo(MoveTeam.NONE_ORDER_2, x, y, 0, true, this.entity.m_Info.mSpeedBuff, false, arrived);
  }

  private somewhere(): Place {
    const off = () => (Math.random() * 2 - 1) * WANDER;
    // Each draw lies at most 50 px from the birthplace on either axis: a random 0.9 gives (1.8 -
    // 1) * 50 = 40. After six unwalkable cells the birthplace itself is returned unchecked.
    for (let i = 0; i < TRIES; i++) {
      const place = { x: this.bronPos.x + off(), y: this.bronPos.y + off() };
      const { X, Y } = GameMap.PosToCell(place.x, place.y);
      if (GameMap.checkWalkable(X, Y)) return place;
    }
    return this.bronPos;
  }

  private greet(): void {
    const partner = this.find(this.interactTarget);
    this.face(partner);
    this.entity.ShowDialog(THINKING);
    if (!partner) this.ChangeState(MapFsmState.Idle);
  }

  private chat(): void {
    const partner = this.find(this.interactTarget);
    this.stateTimer = 0;
    this.stateDuration = PAUSE_MS;
    if (!partner || between(partner, this.entity) > CreepsFSM.interactRange) {
      this.ChangeState(MapFsmState.Idle);
      return;
    }
    this.face(partner);
    // Without a request, 30 % of the turns end the talk, and a fifth of the others, 14 % in total,
    // show the thinking bubble if none is visible.
    if (this.asked) this.TriggerDialog();
    else if (chance(0.3)) {
      this.ChangeState(MapFsmState.Idle);
      return;
    } else if (chance(0.2) && !this.entity.speaking) this.entity.ShowDialog(THINKING);
    this.asked = false;
  }

  // ---- in a fight

  /** Walks into range of its opponent and attacks. */
  private comeNear(): void {
    const { entity, rival } = this;
    if (!rival) {
      this.ChangeState(MapFsmState.Idle);
      return;
    }
    const hook = entity.bone('p_atk');
    const reach = hook ? Math.abs(hook.x - entity.x) : REACH;
    // Within reach plus 10 px it stands and waits for the update of IdleFight, so a hook 45 px
    // away allows 55. From farther off it walks up and strikes on arrival without that wait.
    if (between(rival, entity) <= reach + NEAR_ENOUGH) this.face(rival);
    else this.walk(CommonUtils.GetLinePoint(rival, entity, reach), () => this.ChangeState(MapFsmState.Attack));
  }

  private async strike(): Promise<void> {
    const { entity, rival } = this;
    if (!rival) {
      this.ChangeState(MapFsmState.Idle);
      return;
    }
    entity.animationSpeed = 2;
    entity.LookPos(rival.x);
    const own = rival.GetHandle() === GameModules.ActorModel.actorID;
    // Only the user's own figure gets a number, 10 to 15 % of its health: 1000 and a random 0.5
    // give 1000 * 0.125 = 125. It is only displayed; nothing here lowers the health.
    const health = own ? (GameModules.RoleModel.getAllAttr()[HEALTH] ?? 0) : 0;
    const damage = Math.floor(health * (0.05 * Math.random() + 0.1));
    await entity.playOnce(Act.Attack, () => {
      if (damage) showDamage({ x: rival.x, y: rival.y - 90 }, -damage, false, WOUND);
    });
    // The monster may have died or met a new attacker while the animation ran; its newer state
    // must stand.
    if (this.isIn(MapFsmState.Attack)) this.ChangeState(MapFsmState.IdleFight);
  }

  private fall(): void {
    const { entity } = this;
    // Counted before canAttacked is cleared below, so this monster is included if it was still
    // free. A count of 7 gives 3 s until the fade and 5 s until Bron; exactly 5 gives 2 s and 3 s.
    const others = this.others.attackable();
    this.atkTarget = '';
    this.stateDuration = others >= 10 ? 10_000 : others > 5 ? 5000 : 3000;
    this.fadesAt = others > 5 ? 3000 : 2000;
    entity.canAttacked = false;
    entity.SetHpBarValue(0, 1);
    entity.clearBubbles();
    if (chance(0.3)) this.TriggerDialog();
    void entity.playOnce(Act.Die);
  }

  private lie(): void {
    if (this.stateTimer > this.fadesAt) {
      // Infinity keeps later updates from starting the fade again.
      this.fadesAt = Number.POSITIVE_INFINITY;
      this.entity.fade(0);
    }
    if (this.stateTimer > this.stateDuration) this.ChangeState(MapFsmState.Bron);
  }

  private appear(): void {
    this.entity.setPosition(this.bronPos);
    this.entity.play(Act.Stand);
    this.entity.fade(1, () => {
      // revive() may have moved it on to Idle during the fade; entering Idle again would break off
      // what it has begun since.
      if (!this.isIn(MapFsmState.Bron)) return;
      this.entity.canAttacked = true;
      this.ChangeState(MapFsmState.Idle);
    });
  }
}
