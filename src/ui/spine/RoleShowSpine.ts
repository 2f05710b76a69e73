/*
 * Drives the separate skeletons of one player figure so that they act as a single character.
 * `setData` starts an asynchronous dressing; when it finishes, event handlers go onto the legs,
 * the attached groups are placed once, and the load callback runs. Actions start on the legs,
 * which decide the action name for the other parts, and events from the legs reach the registered
 * callbacks. While the figure is visible, a callback in the layout phase moves the attached groups
 * to their bones whenever the skeletons show a new pose. `Dispose` ends this until the next
 * `setData`.
 */
import type { EntityType } from '../../battle/entity/BattleEntityData';
import { type DisplayObject, frame, type Group, guard, Phase, Point } from '../../engine';
import { ShowPartType as Part, type ShowData, ShowDataKey } from './avatarParts';
import { DressedFigure } from './DressedFigure';
import type { SkeletonAnimation, SpineEventRecord } from './SkeletonAnimation';
import { type BoneNodeInfo, pointIn, SpineHelper } from './SpineHelper';
import type { Track } from './Track';

export enum StandType {
  STAND = 0,
  RIDE = 1,
}

type Callback = (() => void) | null | undefined;

const STAND_ACTION = 'm_stand_1';
const DUNGEON_ACTOR: EntityType.DungeonActor = 13;

/** Figure of a player with clothes, weapons and mount. All parts play the same action. */
export class RoleShowSpine extends DressedFigure {
  /** Whether the weapon's effect also plays the actions. */
  isPlayerWuqiEff = true;
  spiriteOffset = new Point(-224, -80);
  /**
   * False from `setData` until the parts are loaded. In this class it only decides whether
   * `setAnimtion` warns; the action is started either way.
   */
  canPlayAnim = true;
  /** Update interval in frames for weapons, and for everything else attached to bones. */
  UPDATE_INTERVAL_1 = 1;
  UPDATE_INTERVAL_2 = 1;
  #heroType: number | undefined;
  /**
   * True from `setData` to `Dispose`. It gates late load results, bone queries and the frame
   * callback.
   */
  #live = false;
  #frames = 0;
  #posesFollowed = 0;
  #onLoad: Callback;
  #onHit: Callback;
  #onAttack: Callback;
  #onHurt: Callback;

  get entityType(): StandType {
    return (this.showData[ShowDataKey.sword] ?? 0) > 0 ? StandType.RIDE : StandType.STAND;
  }

  getSeatBoneName(): string {
    return this.isMale ? 'seat' : 'seat_nv';
  }

  // ---- the look

  /** Changes the look. Loads only the parts that differ. A figure that shows different people gets the id of each as `person`. */
  setData(look: ShowData, person?: unknown): void {
    this.canPlayAnim = false;
    this.groupAll.scaleX = -1;
    this.#live = true;
    void this.dress(look, person).then(() => this.#loaded());
  }

  #loaded(): void {
    if (!this.#live) return;
    this.canPlayAnim = true;
    const legs = this.tuiModel;
    // Type 1 reports the end of a play and type 5 a custom event. Handlers are read when an
    // animation starts, so they must be set before `#onLoad` runs, which may start one. Each type
    // holds one handler, so loading again replaces it.
    for (const type of [1, 5]) legs?.registerSpineEventHandler((event) => this.#heard(event), type);
    this.#watch();
    // Forced, so that the groups are in place before the load callback, whatever the update
    // intervals are.
    this.#follow(true);
    this.#placeSpirit();
    this.#onLoad?.();
  }

  #placeSpirit(): void {
    const spirit = this.spiritModel;
    if (!spirit) return;
    const seat = this.#seat()?.pos;
    spirit.x = this.spiriteOffset.x + (seat?.x ?? 0);
    spirit.y = this.spiriteOffset.y + (seat?.y ?? 0);
    spirit.scaleX = -1;
    spirit.setAnimation(0, STAND_ACTION, true);
  }

  // ---- actions

  /** Plays an action on all parts. Returns the track of the legs. */
  setAnimtion(track: number, name: string, loop = false, ended?: Callback): Track | undefined {
    if (!this.canPlayAnim) console.warn(`播放动画${name}时 spine 资源还未加载完成`);
    const legs = this.tuiModel;
    if (!legs) return undefined;
    const flying = `${name}_fj`;
    // The `_fj` variant needs both a mount and legs that have it: `m_stand_1` becomes
    // `m_stand_1_fj`, otherwise the plain name stays. Before the legs are loaded `hasAnimation` is
    // false, so the plain name is used.
    const action = this.entityType === StandType.RIDE && legs.hasAnimation(flying) ? flying : name;
    legs.setTimeScale(this.speed);
    const played = legs.setAnimation(track, action, loop);
    // A looping action never calls `ended`.
    if (!loop && ended) void played.waitPlayEnd().then(() => guard(ended));
    for (const [type, figure] of this.figures) if (type !== Part.kuzi) this.#join(type, figure, track, action, loop);
    return played;
  }

  setEntityAnimtion(track: number, name: string, loop = false, ended?: Callback): Track | undefined {
    return this.setAnimtion(track, name, loop, ended);
  }

  /**
   * Starts the action on one part if it can take part. The spirit keeps its own standing loop, and
   * parts still loading are skipped. Without the action, a weapon falls back to standing, its
   * effect is skipped silently, and any other part logs a warning and goes on with what it was
   * playing.
   */
  #join(type: Part, figure: SkeletonAnimation, track: number, action: string, loop: boolean): void {
    if (type === Part.spirit || !figure.loaded) return;
    const known = figure.hasAnimation(action);
    if (type === Part.wuqiEff && (!known || !this.isPlayerWuqiEff || this.#heroType === DUNGEON_ACTOR)) return;
    if (!known && type !== Part.wuqi) {
      console.warn(`type:${type}  spine名字：${figure.spineFileName} 没有动作名:${action}`);
      return;
    }
    figure.setTimeScale(this.speed);
    figure.setAnimation(track, known ? action : STAND_ACTION, loop);
  }

  /**
   * Attack and hurt callbacks run when the animation ends, while the hit callback runs at the
   * `e_gj` event inside it.
   */
  #heard({ type, animation, data }: SpineEventRecord): void {
    if (type === 5) {
      if (data?.name === 'e_gj') this.#onHit?.();
    } else if (animation.includes('attack_')) this.#onAttack?.();
    else if (animation === 'hurt') this.#onHurt?.();
  }

  /** Freezes all parts except the body in the first pose of an action. */
  stopAllLoopSpine(track: number, action: string): void {
    if (!this.shentiModel) return;
    for (const [type, figure] of this.figures) {
      if (type === Part.shenti || type === Part.spirit) continue;
      const played = figure.setAnimation(track, action, true);
      // Waits until the loop has started, so that the action's pose is there to freeze. `stopAll`
      // without `reset` clears the tracks but does not return the bones to the setup pose.
      void played.waitLoopStart().then(() => figure.stopAll());
    }
  }

  stopAll(): void {
    for (const [type, figure] of this.figures) if (type !== Part.spirit && type !== Part.wuqiEff) figure.stopAll();
  }

  /** Replaces the weapon and the torch by the shovel, or restores them. */
  enterDigStatu(digging: boolean): void {
    for (const type of [Part.shovel, Part.wuqi, Part.wuqiEff, Part.huoba]) {
      const figure = this.showPartMap[type];
      // With `digging` true the shovel gives true === true and is shown, while the weapon gives
      // false === true and is hidden. With false, both results swap.
      if (figure) figure.visible = (type === Part.shovel) === digging;
    }
  }

  setHeroType(type: number): void {
    this.#heroType = type;
  }

  setLoadCallBack(callback: Callback): void {
    // Runs only when a load finishes, so a callback set after that waits for the next `setData`.
    this.#onLoad = callback;
  }

  setHitCallBack(callback: Callback): void {
    this.#onHit = callback;
  }

  setAttackCallBack(callback: Callback): void {
    this.#onAttack = callback;
  }

  setHurtCallBack(callback: Callback): void {
    this.#onHurt = callback;
  }

  // ---- bones

  getBoneNodeInfo(figure: SkeletonAnimation, name: string, node: DisplayObject): BoneNodeInfo | null {
    return this.#live ? SpineHelper.getBoneNodeInfo(figure, name, node) : null;
  }

  /** Position of a bone, in the coordinates of another object or of this figure. */
  getSpineBonePos(name: string, node: DisplayObject | null = null): BoneNodeInfo {
    const action = this.getActionSpine();
    const space = node ?? action?.parent;
    const bone = action && space && this.getBoneNodeInfo(action, name, space);
    // Callers always get a usable result: a missing bone, or a figure that is not live, gives the
    // origin with no rotation and scale 1.
    if (!bone) return { pos: new Point(), rotation: 0, scaleX: 1, scaleY: 1 };
    const seat = this.#seat(node)?.pos;
    // The seat offset is added before scaling: bone x 10, seat x 5 and `scaleX` 2 give 30.
    // Rotation and the bone's own scale stay as they are.
    bone.pos.x = (bone.pos.x + (seat?.x ?? 0)) * this.scaleX;
    bone.pos.y = (bone.pos.y + (seat?.y ?? 0)) * this.scaleY;
    return bone;
  }

  #seat(node: DisplayObject | null = null): BoneNodeInfo | null {
    if (!this.swordSeat) return null;
    return this.getBoneNodeInfo(this.swordSeat, this.getSeatBoneName(), node ?? this.swordModelGroup);
  }

  /** Updates everything attached to bones. Runs after the skeletons have moved and before the frame is drawn. */
  #follow(forced = false): void {
    const action = this.getActionSpine();
    // Counts calls, and `#onFrame` calls only for new poses. With an interval of 3, every third
    // new pose moves the groups, however many screen frames pass between.
    this.#frames++;
    if (!action?.parent) return;
    const space = action.parent;
    if ((forced || this.#frames % this.UPDATE_INTERVAL_1 === 0) && this.wuqiModel) {
      hang(action, this.wuqiBone, space, this.wuqiModelGroup);
      if (this.otherWuqiModel) hang(action, 'wuqi_4', space, this.otherWuqiModelGroup);
    }
    if (!forced && this.#frames % this.UPDATE_INTERVAL_2 !== 0) return;
    if (this.shovelModel) hang(action, 'wuqi_2', space, this.shovelModelGroup);
    if (this.huobaModel) hang(action, 'huoba_1', space, this.huobaModelGroup);
    if (this.equipEffFrontModel || this.equipEffBackModel)
      hang(action, 'center', space, this.equipEffFrontModelGroup, this.equipEffBackModelGroup);
    const { swordSeat, followUpdateGroup1: body, followUpdateGroup2: front, followUpdateGroup3: back } = this;
    // On a mount the groups follow the seat bone. Without one they must be reset to the origin, or
    // they would keep the last seat position after the mount is removed.
    if (swordSeat)
      hang(swordSeat, this.getSeatBoneName(), this.swordModelGroup, body, front, back, this.wingModelGroup);
    else for (const group of [body, front, back, this.wingModelGroup]) place(group, 0, 0, STANDING);
  }

  /** Updates attached parts only if the skeletons have a new pose. */
  #onFrame(): boolean {
    // The sum of both counters changes when either the body or the mount shows a new pose, so one
    // number is enough to compare.
    const poses = (this.getActionSpine()?.renderer.posesShown ?? 0) + (this.swordSeat?.renderer.posesShown ?? 0);
    if (poses !== this.#posesFollowed) this.#follow();
    this.#posesFollowed = poses;
    return false;
  }

  #watch(): void {
    // A hidden figure does no bone work. The callback is registered only while the figure is both
    // live and visible.
    if (this.#live && this.visibleInHierarchy) frame.start(this.#onFrame, this, Phase.Layout);
    else frame.stop(this.#onFrame, this, Phase.Layout);
  }

  override onVisibleInHierarchyChanged(): void {
    super.onVisibleInHierarchyChanged();
    this.#watch();
  }

  override onExit(): void {
    super.onExit();
    // `#live` and the callbacks stay set, unlike in `Dispose`, so `#watch` can resume the
    // following later.
    frame.stop(this.#onFrame, this, Phase.Layout);
  }

  /** Releases all parts. The figure can be reused with `setData`. */
  Dispose(): void {
    // Must be cleared before `#watch`, which would otherwise keep a visible figure registered. A
    // load still running then ends in `#loaded` without effect.
    this.#live = false;
    this.#watch();
    // After reuse with `setData`, the callbacks have to be set again.
    this.#onLoad = this.#onHit = this.#onAttack = this.#onHurt = null;
  }
}

const STANDING = { rotation: 0, scaleX: 1, scaleY: 1 };
/**
 * Scratch point shared by all calls of `hang`, which saves an allocation per bone. It is valid
 * only until the next call, so its values are copied into the groups at once.
 */
const at = new Point();

/** Moves groups to a bone's position. Does nothing if the bone is missing. */
function hang(figure: SkeletonAnimation, name: string, space: DisplayObject, ...groups: Group[]): void {
  const bone = figure.boneAt(name);
  if (!bone) return;
  // Only the position is converted into `space`; rotation and scale are taken from the bone
  // unchanged.
  pointIn(space, figure, bone.x, bone.y, at);
  for (const group of groups) place(group, at.x, at.y, bone);
}

function place(group: Group, x: number, y: number, { rotation, scaleX, scaleY }: typeof STANDING): void {
  group.x = x;
  group.y = y;
  // The sign is reversed: a bone rotation of 30 turns the group by -30.
  group.rotation = -rotation;
  group.scaleX = scaleX;
  group.scaleY = scaleY;
}
