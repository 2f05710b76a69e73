/*
 * Shows one entity as a skeleton animation or a single picture and attaches effects to it.
 * InitShow decides between the two, and the methods for animation, position and loading then
 * branch on which of them exists. Effects of buffs run from AddVFX through AttachVFXSpines to
 * createEffSpine and stay registered by key and slot until they end, are replaced or are removed.
 * Release stops timers and tweens and must be the last call.
 */
import { chain, type Movement, scale } from '../../../core/effects/chain';
import { GameModules } from '../../../core/modules/GameModules';
import { TimerManager } from '../../../core/timers/TimerManager';
import { Container, type DisplayObject, Ease, Event, type Group, Image, Point, Tween } from '../../../engine';
import { type SkeletonAnimation, SpineHelper } from '../../../ui/spine';
import type { Model, Point as Place } from '../battle/show';
import type { DoubleTowerBaseEntity } from '../battle/units/DoubleTowerBaseEntity';
import { DoubleTowerConst } from '../constants';
import type { ShowRow } from '../tables';
import type { DoubleTowerFloatLabelMgr } from './labels';

/**
 * Two unrelated values: the first is a type of a configuration row, the second a type of position.
 */
const [SPINE, LAND] = [1, 2];
/**
 * Values of an effect's part. AROUND is split into one effect in front and one behind, and ON_TOP
 * is passed on as layer 4, the front layer shared by the models.
 */
const [IN_FRONT, AROUND, BEHIND, ON_TOP] = [0, 1, 2, 3];
const RED = 0xff8d8d;
/**
 * Milliseconds of one frame at 30 frames per second, about 33.3.
 */
const FRAME = 1000 / 30;

/** Data shared by the models of a battle. Models in other windows have none. */
export interface Surroundings {
  labels: DoubleTowerFloatLabelMgr;
  /** Layer for effects in front of all models. */
  front: Group;
}

/** Idle animation of figures that consist of a single picture. */
const BREATH: readonly Movement[] = [
  [3, { scaleX: 0.98, scaleY: 1.04 }, Ease.cubicOut],
  [2, { scaleX: 1.07, scaleY: 0.91 }],
  [3, { scaleX: 1.09, scaleY: 0.89 }, Ease.cubicOut],
  [2, scale(1), Ease.cubicOut],
];

/** Displays an entity as an animation or picture, with effects in front of and behind it. */
export class DoubleTowerBaseModel extends Container implements Model {
  EntityId = -1;
  /** Scale of floating texts, and their start position. */
  LabelScale = 1;
  CenterPos: Place = { x: 0, y: 0 };
  protected modelScale = 1;
  protected posType = LAND;
  protected spineShow: SkeletonAnimation | null = null;
  protected imageShow: Image | null = null;
  protected readonly behindSpineGr = new Container();
  protected readonly modelGroup = new Container();
  protected readonly frontSpineGr = new Container();
  /**
   * Effects by key and then by slot. A slot holds a list because an effect around the figure
   * consists of two animations.
   */
  private readonly buffVFXDict = new Map<number, Map<number, SkeletonAnimation[]>>();
  /**
   * Names of unique effects that are playing now. A name leaves the set when its effect is done.
   */
  private readonly vfxUniqueDict = new Set<string>();

  constructor(
    protected readonly modelDir: number,
    protected readonly around?: Surroundings,
    protected readonly entity?: DoubleTowerBaseEntity,
  ) {
    super();
    // The order of adding is the order of drawing: effects behind, the figure, effects in front.
    for (const part of [this.behindSpineGr, this.modelGroup, this.frontSpineGr]) this.addChild(part);
  }

  get ModelScale(): number {
    return this.modelScale;
  }

  InitShow(row: ShowRow, posType: number, size: number): void {
    this.modelGroup.removeChildren();
    this.posType = posType;
    this.modelScale = size;
    if (row.type === SPINE) this.InitSpine(row, size);
    else this.InitImage(row, size);
  }

  InitSpine({ res }: ShowRow, size: number): void {
    this.spineShow = SpineHelper.createAsyncSpine(res);
    // A missing resource leaves the model without a figure but usable, since the other methods
    // check for it.
    if (this.spineShow) this.modelGroup.addChild(this.spineShow);
    else console.warn(`${res}资源不存在`);
    this.modelGroup.scaleX = this.modelGroup.scaleY = size;
  }

  /** Places the lower edge of the picture at the origin. */
  InitImage({ res }: ShowRow, size: number): void {
    const image = new Image();
    this.imageShow = image;
    // The listener is attached before the source, so a picture that is available at once is not
    // missed.
    image.once(Event.COMPLETE, () => this.imageLoaded(image), this);
    image.source = res;
    this.modelGroup.addChild(image);
    this.modelGroup.scaleX = this.modelGroup.scaleY = size;
  }

  protected imageLoaded(image: Image): void {
    // The size is known only after loading. A picture of 80 by 120 gets its anchor at 40 and 120,
    // the middle of its lower edge.
    image.anchorOffsetX = image.width / 2;
    image.anchorOffsetY = image.height;
  }

  LoadEnsure(done: () => void): void {
    // Checks the animation again after the wait, because Release may have cleared it meanwhile. A
    // picture does not wait at all.
    if (this.spineShow) void this.spineShow.loadEnsure().then(() => this.spineShow && done());
    else done();
  }

  HurtRed(): void {
    this.modelGroup.tint = RED;
    // Two frames are about 67 ms. The timer belongs to this model, so Release also cancels it.
    TimerManager.ins().doTimer(2 * FRAME, 1, this.endRed, this);
  }
  private endRed(): void {
    this.modelGroup.tint = 0xffffff;
  }

  /** Position of a bone in the coordinate system of an object. */
  GetBonePosInNode(bone: string, node: DisplayObject | null = this.parent): Place {
    if (!node) return { x: this.x, y: this.y };
    // If the bone has no position, the model's own one serves instead.
    if (this.spineShow) return SpineHelper.getBonePosInNode(this.spineShow, bone, node) ?? { x: this.x, y: this.y };
    const height = this.imageShow?.height ?? 0;
    // A picture has no bones, so heights replace them: above the upper edge for p_o, the feet for
    // p_s, the middle for other names. At a height of 120 the middle is 60, and the scale of the
    // group is applied by the conversion below.
    const up = bone === 'p_o' ? height + DoubleTowerConst.HpBarOffset : bone === 'p_s' ? 0 : height / 2;
    const at = this.modelGroup.localToGlobal(0, -up);
    return node.globalToLocal(at.x, at.y, new Point());
  }

  GetHitPoint(node?: DisplayObject): Place {
    return this.GetBonePosInNode('center', node);
  }
  GetBottomPoint(node?: DisplayObject): Place {
    return this.GetBonePosInNode('p_s', node);
  }

  ChangeBar(_hp: number, _maxHp: number, _time: number): void {}
  OnMove(_distance: number): void {}

  SetAnimation(track: number, name: string, loop = false, speed?: number): unknown {
    if (this.spineShow) {
      // Without a speed the animation keeps the one that was set before.
      if (speed) this.spineShow.setTimeScale(speed);
      return this.spineShow.setAnimation(track, name, loop);
    }
    if (this.imageShow) this.playImage(this.imageShow, name);
    return undefined;
  }

  protected playImage(image: Image, name: string): void {
    // Dying fades the picture out within 20 frames, about 667 ms, and replaces the breathing.
    // Other names, including moving and attacking, all lead to the breathing.
    if (name === 'die') Tween.get(image, { override: true }).to({ alpha: 0 }, 20 * FRAME, Ease.cubicIn);
    else chain(image, BREATH, true);
  }

  SetIdleAnimation(): void {
    this.SetAnimation(0, 'm_stand_1', true);
  }
  SetMoveAnimation(): void {
    this.SetAnimation(0, 'm_move_1', true);
  }
  SetAttackAnimation(speed: number): void {
    this.SetAnimation(0, 'm_attack_1_a', false, speed);
  }
  SetDieAnimation(_direction = 1): void {
    this.SetAnimation(0, 'die');
  }
  SetAnimTimeScale(speed: number): void {
    this.spineShow?.setTimeScale(speed);
  }

  ShowFloatLabel(text: string, kind: number, _x?: number): void {
    const { x, y } = this.CenterPos;
    this.around?.labels.ShowFloatLabel(text, kind, this.LabelScale, this.x + x, this.y + y, 1);
  }

  // Effects of buffs

  AddVFX(key: number, effect: number | undefined, slot: number): void {
    if (!effect) return;
    // Clears the slot first, so applying the same buff again replaces its effect instead of adding
    // a second one.
    this.RemoveVFX(key, slot);
    const spines = this.AttachVFXSpines(effect, () => this.RemoveVFX(key, slot));
    if (!spines.length) return;
    const slots = this.buffVFXDict.get(key) ?? new Map<number, SkeletonAnimation[]>();
    // The inner set returns its map, so a new key and its slot are stored in one step.
    this.buffVFXDict.set(key, slots.set(slot, spines));
  }

  AttachVFXSpines(effect: number, end: () => void): SkeletonAnimation[] {
    const row = GameModules.Config.DoubleTowerVFXConfig?.[effect];
    const { entity } = this;
    if (!row || !entity) return [];
    const isChariot = entity.GetType() === 1;
    if (isChariot && row.exceptShip) return [];
    // Chariots have an animation for each level, for example t_3_1 at level 3.
    const name = isChariot ? `t_${this.level}_1` : 'a_1_1';
    // Effects on land units start at the feet, those on chariots and other units at the hit point.
    const at = isChariot || this.posType !== LAND ? this.GetHitPoint() : this.GetBottomPoint();
    // A reversible effect is mirrored vertically for side 2: a scale of 0.8 becomes -0.8. Chariots
    // keep theirs upright.
    const up = row.reverse && entity.GetCamp() === 2 && !isChariot ? -row.scale : row.scale;
    const make = (spine: string, part: number) =>
      this.createEffSpine(spine, part === ON_TOP ? 4 : part, end, at, name, !!row.isLoop, row.scale, up);
    const spines =
      row.part === AROUND
        ? [make(`${row.spineName}_1`, IN_FRONT), make(`${row.spineName}_2`, BEHIND)]
        : [make(row.spineName, row.part)];
    // Drops effects that could not be created, so an empty list tells AddVFX to register nothing.
    return spines.filter((spine) => spine !== undefined);
  }

  /** Level of the chariot, which changes its effects. */
  protected get level(): number {
    return 1;
  }

  RemoveVFX(key: number, slot: number): void {
    const slots = this.buffVFXDict.get(key);
    for (const spine of slots?.get(slot) ?? []) spine.removeFromParent();
    slots?.delete(slot);
    // Removes the key with its last slot, so finished buffs leave no empty maps behind.
    if (slots && !slots.size) this.buffVFXDict.delete(key);
  }

  GetVFXSpines(key: number, slot: number): readonly SkeletonAnimation[] {
    return this.buffVFXDict.get(key)?.get(slot) ?? [];
  }

  SwitchVFX(key: number, slot: number, animation: string): void {
    for (const spine of this.GetVFXSpines(key, slot))
      if (spine.state.tracks[0]?.animation?.name !== animation) spine.setAnimation(0, animation, true);
  }

  createEffSpine(
    name: string,
    layer = IN_FRONT,
    end?: (spine: SkeletonAnimation) => void,
    at: Place = this.GetHitPoint(),
    animation = 'a_1',
    loop = false,
    scaleX = 1,
    scaleY = scaleX,
    unique = false,
  ): SkeletonAnimation | undefined {
    if (unique && this.vfxUniqueDict.has(name)) return undefined;
    // Values other than behind and 4 fall to the front group. The shared layer exists only with
    // surroundings.
    const parent = layer === BEHIND ? this.behindSpineGr : layer === 4 ? this.around?.front : this.frontSpineGr;
    // A model that is not displayed has no parent from which the position could be converted.
    if (!parent || !this.parent) return undefined;
    const spine = SpineHelper.createAsyncSpine(name);
    if (!spine) {
      console.warn(`spine文件${name}不存在`);
      return undefined;
    }
    // Reserved only once the animation exists, otherwise a missing file would block the name for
    // good.
    if (unique) this.vfxUniqueDict.add(name);
    // The position refers to the model's parent, while the effect may lie in another container
    // with its own scale.
    const from = this.parent!.localToGlobal(at.x, at.y);
    const to = parent.globalToLocal(from.x, from.y, new Point());
    Object.assign(spine, { x: to.x, y: to.y, scaleX, scaleY });
    parent.addChild(spine);
    // Runs at the end of the effect. With an end callback, removing the animation is left to that
    // callback.
    const done = (): void => {
      this.vfxUniqueDict.delete(name);
      if (end) end(spine);
      else spine.removeFromParent();
    };
    const track = spine.setAnimation(0, animation, loop);
    if (!loop) void track.waitPlayEnd().then(done);
    // A looping effect without the animation would never end.
    const check = (): void => {
      if (spine.hasAnimation(animation)) return;
      console.warn(`spine文件${name}的动画${animation}不存在`);
      if (loop) done();
    };
    // The animation's name can be checked only after loading. If loading fails, the check is
    // skipped without an unhandled rejection.
    void spine.loadEnsure().then(check, () => {});
    return spine;
  }

  Release(): void {
    TimerManager.ins().removeAll(this);
    Tween.removeTweens(this);
    Tween.removeTweens(this.modelGroup);
    if (this.imageShow) Tween.removeTweens(this.imageShow);
    // Clearing the animation also keeps a pending LoadEnsure from calling back.
    this.spineShow = this.imageShow = null;
    this.buffVFXDict.clear();
    this.removeFromParent();
  }
}
