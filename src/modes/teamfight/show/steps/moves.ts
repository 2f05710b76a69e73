/*
 * Shows heroes changing fields by walking, dashing, being pushed or teleporting. For a path,
 * onInit() builds one tween with a leg per field, and its last callback sets the flag that
 * onUpdate() waits for. A teleport only deforms the figure at first and changes its position in
 * onFinish(). Both update the hero's logical position and pass the old and new fields to mark(),
 * so that the owners shown on the board follow the figures.
 */
import { Tween } from '../../../../engine';
import { MoveKind, type StepOf } from '../../fight/steps';
import { placeOf } from '../board/places';
import { TileOwner } from '../board/TeamFightHexTileCell';
import type { TeamFightShowHero } from '../figures/TeamFightShowHero';
import { soon } from '../pace';
import type { Ground } from './Ground';
import { ActionState, TeamFightBaseShowAction } from './TeamFightBaseShowAction';

type Cell = { col: number; row: number };

const [WALK, DASH, REPEL] = [250, 100, 200];
/** Maximum duration in ms of a movement. */
const TIMEOUT_MS = 10_000;

export const ownerOf = (hero: Pick<TeamFightShowHero, 'isSelf'> | undefined): TileOwner =>
  hero ? (hero.isSelf ? TileOwner.Own : TileOwner.Enemy) : TileOwner.Nobody;

/** Updates the owner of a field. */
function mark({ scene, heroes }: Ground, { col, row }: Cell, hero?: TeamFightShowHero): void {
  const tile = scene.mgr.getTile(col, row);
  // A hero found on the field takes precedence over the one passed in; with neither, as for an
  // empty field just left, it belongs to nobody.
  if (tile) tile.battleState = ownerOf(heroes.getHeroEntityByPos(col, row) ?? hero);
}

/** Moves a hero from field to field. */
abstract class WayAction extends TeamFightBaseShowAction {
  private hasArrived = false;

  constructor(
    protected readonly ground: Ground,
    private readonly uid: number,
    private readonly path: readonly Cell[],
    private readonly stepTime: number,
  ) {
    super();
  }

  /**
   * Hooks for the subclasses: begin() runs once before the tween, faces() before each leg and
   * end() after the last one.
   */
  protected begin(_hero: TeamFightShowHero): void {}
  protected faces(_hero: TeamFightShowHero, _x: number): void {}
  protected end(_hero: TeamFightShowHero): void {}

  protected override onInit(): void {
    const { ground, path } = this;
    const hero = ground.heroes.getHeroEntity(this.uid);
    if (!hero) return;
    this.begin(hero);
    // Copied by value, since hero.pos itself is overwritten below before the first leg runs.
    let before: Cell = { col: hero.pos.col, row: hero.pos.row };
    const last = path.at(-1);
    // Update the position immediately, so that other code uses the target position.
    if (last) Object.assign(hero.pos, { col: last.col, row: last.row });
    const tween = Tween.get(hero, { override: true });
    for (const cell of path) {
      // Kept per leg because the callbacks run later, when the loop has moved on. A path from A
      // over B to C gives the legs A to B and B to C.
      const [left, at] = [before, placeOf(cell)];
      tween
        .call(() => this.faces(hero, at.x))
        .to({ ...at }, soon(this.stepTime))
        .call(() => {
          hero.updateZIndex();
          mark(ground, cell, hero);
          mark(ground, left);
        });
      before = cell;
    }
    tween.call(() => {
      this.end(hero);
      this.hasArrived = true;
    });
  }

  protected override onUpdate(): ActionState {
    if (this.hasArrived) return ActionState.Finished;
    // Ends the wait if the last callback does not come, for example after another overriding tween
    // has replaced this one.
    return this._updateTime > TIMEOUT_MS ? ActionState.GivenUp : ActionState.Running;
  }
}

export class TeamFightMoveAction extends WayAction {
  constructor(
    ground: Ground,
    private readonly step: StepOf<'Move'>,
  ) {
    // The time is per field, not for the whole path: three fields take 750 walking and 300
    // dashing.
    super(ground, step.uid, step.path, step.type === MoveKind.Dash ? DASH : WALK);
  }

  protected override begin(hero: TeamFightShowHero): void {
    if (this.step.type === MoveKind.Dash) hero.playDashAni(this.step.params[0]);
  }

  protected override faces(hero: TeamFightShowHero, x: number): void {
    hero.checkMoveDir(x);
  }

  protected override end(hero: TeamFightShowHero): void {
    hero.playIdleAni();
  }
}

/** Pushes a hero away. He keeps facing the attacker. */
export class TeamFightRepelAction extends WayAction {
  constructor(ground: Ground, { hero, path }: StepOf<'Repel'>) {
    super(ground, hero.uid, path, REPEL);
  }
}

const BLINK = 260;

/** Teleports a hero. */
export class TeamFightFlashAction extends TeamFightBaseShowAction {
  constructor(
    private readonly ground: Ground,
    private readonly step: StepOf<'Flash'>,
  ) {
    super();
  }

  private get hero(): TeamFightShowHero | undefined {
    return this.ground.heroes.getHeroEntity(this.step.uid);
  }

  protected override onInit(): void {
    const { hero } = this;
    const { col, row } = this.step.cell;
    if (!hero) return;
    hero.playFlashAni(col, row);
    // The squeeze lasts 234 of the nominal 260, so the jump in onFinish() comes while the figure
    // is still narrow; the rest of the stretch runs on past the action.
    Tween.get(hero.spGr, { override: true })
      .to({ scaleX: 0.2, scaleY: 1.4 }, soon(BLINK * 0.9))
      .to({ scaleX: 1, scaleY: 1 }, soon(120));
  }

  protected override onUpdate(): ActionState {
    return this._updateTime < BLINK ? ActionState.Running : ActionState.Finished;
  }

  protected override onFinish(): void {
    const { hero, ground } = this;
    if (!hero) return;
    const before = { col: hero.pos.col, row: hero.pos.row };
    Object.assign(hero.pos, { col: this.step.cell.col, row: this.step.cell.row });
    hero.placeAt(placeOf(hero.pos));
    mark(ground, before);
    mark(ground, hero.pos, hero);
  }
}
