/*
 * Takes one creature through standing, walking, fighting and lying dead with a single timer.
 * Update() adds up the elapsed time and compares it with patience, which ends a rest or a death,
 * while a walk ends through the callback given to MoveTo. Update() does not end a fight: a caller
 * has to use rest() or die().
 */
import { Act, type MapEntity } from '../../battle/entity/MapEntity';
import { GameMap } from '../../battle/map/GameMap';
import type { MoveTeam } from '../../battle/map/MoveTeam';

enum State {
  Idle,
  Move,
  Fight,
  Dead,
}

const WANDER = 50;
const REST = 3000;

/** A creature that wanders around its birthplace, falls, and is born again. */
export class Creep {
  private state = State.Idle;
  private timer = 0;
  private patience = REST * Math.random();

  constructor(
    readonly entity: MapEntity,
    private readonly team: MoveTeam,
    private readonly home: { x: number; y: number },
    private readonly countAlive: () => number,
  ) {}

  get alive(): boolean {
    return this.state !== State.Dead;
  }

  /** Somebody attacks it: it stays and looks at him. */
  fight(attacker: MapEntity): void {
    this.state = State.Fight;
    this.team.StopMove();
    this.entity.LookPos(attacker.x);
  }

  die(): void {
    this.state = State.Dead;
    this.timer = 0;
    this.entity.canAttacked = false;
    this.entity.showHp(0, 1);
    void this.entity.playOnce(Act.Die).then(() => {
      // The creature may be born again before the animation ends; fading it then would hide a
      // living one.
      if (this.state === State.Dead) this.entity.fade(0);
    });
    const others = this.countAlive();
    // The fewer are left, the sooner it returns: 12 alive give 10 s, 7 give 5 s, and exactly 5
    // give 3 s.
    this.patience = others >= 10 ? 10_000 : others > 5 ? 5000 : 3000;
  }

  private born(): void {
    this.entity.SetPos(this.home.x, this.home.y);
    this.entity.canAttacked = true;
    this.entity.fade(1);
    this.rest();
  }

  rest(): void {
    this.state = State.Idle;
    this.timer = 0;
    this.patience = REST * Math.random();
    this.entity.play(Act.Stand);
  }

  Update(elapsed: number): void {
    this.timer += elapsed;
    if (this.state === State.Dead && this.timer >= this.patience) this.born();
    else if (this.state === State.Idle && this.timer >= this.patience) this.wander();
  }

  private wander(): void {
    const off = () => (Math.random() * 2 - 1) * WANDER;
    let place = { x: this.home.x + off(), y: this.home.y + off() };
    const { X, Y } = GameMap.PosToCell(place.x, place.y);
    if (!GameMap.checkWalkable(X, Y)) place = this.home;
    // Set first: if MoveTo called back at once, setting it later would undo the Idle of rest().
    this.state = State.Move;
    this.team.MoveTo(place.x, place.y, () => this.rest(), true);
  }
}
