import { DisplayUtils } from '../../core/effects/DisplayUtils';
import { GameModules } from '../../core/modules/GameModules';
import { ObjectPool } from '../../core/pool/ObjectPool';
import { Util } from '../../core/util/Util';
import type { BattleEntityData } from '../entity/BattleEntityData';
import { Raid } from '../raid/Raid';
import { chosenSpeed, LOCAL_SPEED_CONFIG } from '../raid/speeds';
import type { Changes } from '../record/types';
import type { BattleView } from '../show/BattleView';
import type { BloodView } from '../show/BloodView';
import type { BattleWin } from './BattleWin';
import { EntityEffMgr } from './EntityEffMgr';
import type { BattleEventAction } from './events';
import type { Fighter } from './Fighter';

/** A fighter and the values with which it begins. */
export interface FighterData extends BattleEntityData {
  posIndex: number;
  values: Changes;
}

export interface Place {
  x: number;
  y: number;
}

/** Home of each position on the left side; the right side mirrors it. */
const HOMES: Record<number, Place> = { 1: { x: 200, y: 718 }, 10100: { x: 100, y: 798 }, 10700: { x: 200, y: 718 } };
const WIDTH = 720;
const LOAD_LIMIT = 4000;

/** What a kind of fight does differently. */
export interface FightKind {
  background?: string;
  /** Nothing keeps the map's own music. */
  music?: string;
  speedRow?: number;
  showsRounds?: boolean;
  /** From this round on the fight can be skipped. */
  skipFrom?: number;
}

/** Plays a recorded fight, turn by turn. */
export class BattleRaid extends Raid {
  readonly POS_CENTER: Place = { x: 360, y: 718 };
  kind: FightKind = {};
  view: BattleView | undefined;
  battleWin: BattleWin | undefined;
  effects!: EntityEffMgr;
  selfDamage = 0;
  enemyDamage = 0;
  round = 0;
  private fighters: FighterData[] = [];
  private turns: BattleEventAction[] = [];
  private turnIndex = -1;
  private waited = 0;
  private finish: (() => void) | undefined;
  /** Told when a round begins. */
  onRound: ((round: number) => void) | undefined;

  SetBattleData(fighters: FighterData[]): void {
    this.fighters = fighters;
  }

  TurnAll(turns: BattleEventAction[]): void {
    this.turns = turns;
  }

  /** Runs once, when the last turn is over or the player has skipped the rest. */
  SetFinishAction(finish: () => void): void {
    this.finish = finish;
  }

  override GetSpeed(): number {
    return (LOCAL_SPEED_CONFIG[this.kind.speedRow ?? 0] ?? chosenSpeed()).speed;
  }

  get blood(): BloodView | undefined {
    return this.view?.blood;
  }

  fighter(position: number): Fighter | undefined {
    return this.GetEntity(String(position)) as Fighter | undefined;
  }

  // ---- the field

  /** Draws into the view that the fight's window has made. */
  show(view: BattleView): void {
    this.view = view;
    this.effects = new EntityEffMgr(view.flyEffLayer, () => this.GetSpeed());
    for (const data of this.fighters) this.Create(data);
  }

  private Create(data: FighterData): Fighter {
    const home = HOMES[Math.abs(data.posIndex)] ?? HOMES[1];
    const place = { x: data.posIndex > 0 ? home.x : WIDTH - home.x, y: home.y };
    const fighter = ObjectPool.pop('Fighter');
    fighter.Init(this, { ...data, ...place, handle: String(data.posIndex), side: data.posIndex > 0 ? 1 : 2 });
    this.mEntityList.set(fighter.GetHandle(), fighter);
    fighter.unit.begin(data.values);
    fighter.LookPos(WIDTH - place.x);
    fighter.animationSpeed = this.GetSpeed();
    this.view?.add(fighter);
    return fighter;
  }

  /** Above the others for its blow. */
  raise(fighter: Fighter): void {
    const layer = this.view?.entityLayer;
    if (fighter.parent === layer) layer?.setChildIndex(fighter, layer.numChildren - 1);
  }

  shake(): void {
    if (this.view && Util.getCriShakeSetting()) DisplayUtils.shakeIt3(this.view, 1);
  }

  speedUpdate(): void {
    for (const entity of this.mEntityList.values()) entity.animationSpeed = this.GetSpeed();
  }

  // ---- the turns

  NewTurn(round: number): void {
    this.round = round;
    this.onRound?.(round);
  }

  damegeRecord(caster: number, change: number): void {
    if (caster > 0) this.selfDamage += change;
    else this.enemyDamage += change;
  }

  /** Whether a state is shown with a count. */
  stacks(kind: number): boolean {
    const { skillStackShows = [] } =
      (GameModules.Config as { ConstConfig?: { skillStackShows?: number[] } }).ConstConfig ?? {};
    return skillStackShows.includes(kind);
  }

  /** A figure that does not come in time fights unseen, and the fight goes on. */
  private isLoadEnd(elapsed: number): boolean {
    this.waited += elapsed;
    return this.waited > LOAD_LIMIT || [...this.mEntityList.values()].every((entity) => (entity as Fighter).isLoaded);
  }

  protected override Update(elapsed: number): void {
    if (!this.view) return;
    const time = elapsed * this.GetSpeed();
    for (const entity of this.mEntityList.values()) (entity as Fighter).unit.Update(time);
    this.view.sort(elapsed);
    if (this.turnIndex < 0) {
      if (this.isLoadEnd(elapsed)) this.turnIndex = 0;
      return;
    }
    const turn = this.turns[this.turnIndex];
    if (turn?.step(this, time)) this.turnIndex++;
    if (this.turnIndex >= this.turns.length) this.FinishBattle();
  }

  override FinishBattle(): void {
    const { finish } = this;
    this.finish = undefined;
    this.turnIndex = this.turns.length;
    finish?.();
  }

  override OnExit(): void {
    this.finish = undefined;
    this.turns = [];
    this.RemoveAllEntity();
    this.view?.Clear();
    this.view = undefined;
  }
}
