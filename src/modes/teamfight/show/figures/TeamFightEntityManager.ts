/*
 * Hands out figures, effects and floating numbers for the board and takes them back for reuse. The
 * get methods take an object from an idle pool or create one, attach it to a parent and initialise
 * it; the put methods stop its tweens, detach it and return it to its pool. Fighting and placed
 * heroes share one map with one figure per uid. A dead hero moves from that map to a separate set,
 * which frees his uid and field while his figure is still visible. Figures from getShowHero are in
 * neither collection, so the caller has to keep them and return them with putShowHero.
 */
import { BaseClass } from '../../../../core/modules/BaseClass';
import { type Container, type DisplayObject, Tween } from '../../../../engine';
import { HeroState, type SetRecord } from '../../fight/records';
import type { EffectRow } from '../../fight/tables';
import { type FloatLabelType, TeamFightFloatLabel } from '../hud/TeamFightFloatLabel';
import { TeamFightEffect2 } from '../steps/TeamFightEffect2';
import { TeamFightReadyHero } from './TeamFightReadyHero';
import { TeamFightSetHero } from './TeamFightSetHero';
import { TeamFightShowHero } from './TeamFightShowHero';

function remove(object: DisplayObject): void {
  // A tween left running would go on changing the object after it has been reused.
  Tween.removeTweens(object);
  object.removeFromParent();
}

/** Manages all visible heroes, effects and numbers on the board, and reuses removed ones. */
export class TeamFightEntityManager extends BaseClass {
  /** Heroes on the board by uid. */
  readonly heroEntityMap = new Map<number, TeamFightShowHero>();
  /** Dead heroes whose figures are still visible. */
  private readonly fallen = new Set<TeamFightSetHero>();
  /**
   * Keyed by a running uid and not by the row's id, because the same effect can be visible several
   * times at once.
   */
  private readonly effects = new Map<number, TeamFightEffect2>();
  private readonly labels = new Set<TeamFightFloatLabel>();
  /**
   * Effects are pooled by row id, since each one is constructed for a particular id. The other
   * objects fit any data, because init fills them anew.
   */
  private idle = {
    set: [] as TeamFightSetHero[],
    ready: [] as TeamFightReadyHero[],
    show: [] as TeamFightShowHero[],
    effects: new Map<number, TeamFightEffect2[]>(),
    labels: [] as TeamFightFloatLabel[],
  };
  /**
   * The last uid given to an effect. Clearing does not reset it, so a later effect does not get
   * the uid of an earlier one.
   */
  private effectUid = 0;

  init(): void {
    this.deepClear();
  }

  /** Clears the lists. */
  clearData(): void {
    // This only forgets the objects and drops the pools. Figures still on the board stay there,
    // which is why deepClear detaches them first.
    this.heroEntityMap.clear();
    this.fallen.clear();
    this.effects.clear();
    this.labels.clear();
    this.idle = { set: [], ready: [], show: [], effects: new Map(), labels: [] };
  }

  /** Removes all objects from the board. */
  deepClear(): void {
    const { heroEntityMap, fallen, effects, labels } = this;
    for (const entity of [...heroEntityMap.values(), ...fallen, ...effects.values(), ...labels]) remove(entity);
    this.clearData();
  }

  // ---- heroes

  getHeroEntity(uid: number): TeamFightShowHero | undefined {
    return this.heroEntityMap.get(uid);
  }

  /** The fighting hero with this uid. */
  getFighter(uid: number): TeamFightSetHero | undefined {
    const hero = this.heroEntityMap.get(uid);
    // Placed heroes are in the same map, so a uid alone does not prove that its figure can fight.
    return hero instanceof TeamFightSetHero ? hero : undefined;
  }

  /**
   * Storing the same figure again changes nothing. A different figure with this uid is reported
   * and taken off the board, but not pooled.
   */
  setHeroEntity(hero: TeamFightShowHero): void {
    const before = this.heroEntityMap.get(hero.uid);
    if (before && before !== hero) {
      console.error(
        `可能错误覆盖卡牌实体，新卡牌uid->${hero.uid} id->${hero.id}；被覆盖卡牌uid->${before.uid} id->${before.id}`,
      );
      remove(before);
    }
    this.heroEntityMap.set(hero.uid, hero);
  }

  deleteHeroEntity(uid: number): void {
    this.heroEntityMap.delete(uid);
  }

  /** Removes a dead hero from the board's list. */
  bury(hero: TeamFightSetHero): void {
    // From here on, searches by uid, field or touch no longer find him. deepClear still reaches
    // him through the set of the fallen.
    this.deleteHeroEntity(hero.uid);
    this.fallen.add(hero);
  }

  putFallen(hero: TeamFightSetHero): void {
    // Set.delete returns true only for a member, so a second call does nothing and the figure
    // cannot enter the pool twice.
    if (this.fallen.delete(hero)) this.putSetHero(hero);
  }

  getHeroEntityByPos(col: number, row: number): TeamFightShowHero | undefined {
    for (const hero of this.heroEntityMap.values()) if (hero.pos.col === col && hero.pos.row === row) return hero;
    return undefined;
  }

  /** The hero at a stage position; the front one if several overlap. */
  heroAt(stageX: number, stageY: number): TeamFightShowHero | undefined {
    const there = [...this.heroEntityMap.values()].filter((hero) => hero.visible && hero.isAt(stageX, stageY));
    // A larger y is further down and so in front: of two heroes at y 300 and 420, the one at 420
    // is returned. Without a match, the result is undefined.
    return there.sort((a, b) => b.y - a.y)[0];
  }

  getHeroBeFocusTargetCount({ uid }: { uid: number }): number {
    let count = 0;
    // Buried heroes have left the map, so their last targets no longer count.
    for (const { focusTargetUid } of this.heroEntityMap.values()) if (focusTargetUid === uid) count++;
    return count;
  }

  private enter<Hero extends TeamFightShowHero>(hero: Hero, data: SetRecord, parent: Container): Hero {
    // The uid is read when the function is called, so it is the one that init assigns below, even
    // for a reused figure.
    hero.countFocus = () => this.getHeroBeFocusTargetCount(hero);
    parent.addChild(hero);
    hero.init(data);
    return hero;
  }

  getSetHero(data: SetRecord, parent: Container): TeamFightSetHero {
    const hero = this.enter(this.idle.set.pop() ?? new TeamFightSetHero(), data, parent);
    this.setHeroEntity(hero);
    return hero;
  }

  getReadyHero(data: SetRecord, parent: Container): TeamFightReadyHero {
    const hero = this.enter(this.idle.ready.pop() ?? new TeamFightReadyHero(), data, parent);
    hero.showContent(true);
    this.setHeroEntity(hero);
    return hero;
  }

  /** A hero without fight data, for example during a drag. */
  getShowHero(data: SetRecord, parent: Container): TeamFightShowHero {
    return this.enter(this.idle.show.pop() ?? new TeamFightShowHero(), data, parent);
  }

  putSetHero(hero: TeamFightSetHero): void {
    remove(hero);
    // After a burial, the uid may already belong to another figure, whose entry must stay.
    if (this.heroEntityMap.get(hero.uid) === hero) this.deleteHeroEntity(hero.uid);
    this.idle.set.push(hero);
  }

  putReadyHero(hero: TeamFightReadyHero): void {
    remove(hero);
    this.deleteHeroEntity(hero.uid);
    this.idle.ready.push(hero);
  }

  putShowHero(hero: TeamFightShowHero): void {
    remove(hero);
    this.idle.show.push(hero);
  }

  putHeroEntity(hero: TeamFightShowHero): void {
    // The state alone selects the pool, so a figure from getReadyHero needs a record with the
    // state Placed.
    if (hero.state === HeroState.Placed) this.putReadyHero(hero as TeamFightReadyHero);
    else this.putSetHero(hero as TeamFightSetHero);
  }

  putHeroEntityByUid(uid: number): void {
    const hero = this.heroEntityMap.get(uid);
    if (hero) this.putHeroEntity(hero);
  }

  putAllHeroEntity(): void {
    // Loops over a copy, because each return deletes an entry from the map.
    for (const hero of [...this.heroEntityMap.values()]) this.putHeroEntity(hero);
  }

  // ---- effects

  getEffect(row: EffectRow, parent: Container): TeamFightEffect2 {
    const effect = this.idle.effects.get(row.id)?.pop() ?? new TeamFightEffect2(row.id);
    parent.addChild(effect);
    effect.init(row, ++this.effectUid);
    this.effects.set(effect.uid, effect);
    return effect;
  }

  /** Returns an effect to the pool, once. */
  putEffect(effect: TeamFightEffect2): void {
    if (!this.effects.delete(effect.uid)) return;
    remove(effect);
    const idle = this.idle.effects.get(effect.effectId);
    if (idle) idle.push(effect);
    else this.idle.effects.set(effect.effectId, [effect]);
  }

  putAllEffectEntity(): void {
    for (const effect of [...this.effects.values()]) this.putEffect(effect);
  }

  // ---- numbers

  getLabel(
    text: string,
    type: FloatLabelType,
    params: number[],
    x: number,
    y: number,
    parent: Container,
  ): TeamFightFloatLabel {
    const label = this.idle.labels.pop() ?? new TeamFightFloatLabel();
    parent.addChild(label);
    this.labels.add(label);
    return label.init(text, type, params, x, y);
  }

  putLabel(label: TeamFightFloatLabel): void {
    // A label returned twice would be in the pool twice and could later be handed out for two
    // numbers at once.
    if (!this.labels.delete(label)) return;
    remove(label);
    this.idle.labels.push(label);
  }
}
