/*
 * Displays the soldiers, summoned units, chariots and heroes of a battle on top of a shared base
 * model. Each class hooks into the base's loading and animation methods to place its extras, such
 * as HP bar, shield, star or seat arrow, at bones of the figure. Figures exist as animations or as
 * pictures, and pictures imitate attacks and deaths by changing the source or by tweens. Extras
 * that depend on a bone are placed only after loading. Release has to stop the tweens that a class
 * started on its own parts before the base cleans up.
 */
import { chain, type Movement, scale } from '../../../core/effects/chain';
import { GameModules } from '../../../core/modules/GameModules';
import { MathUtils } from '../../../core/random/MathUtils';
import { Bezier } from '../../../core/util/Bezier';
import { Ease, Group, Image, Label, ProgressBar, Shape, Tween } from '../../../engine';
import { playOnce, type SkeletonAnimation, SpineHelper } from '../../../ui/spine';
import { openWindow } from '../../../ui/windows';
import type { ChariotModel, HeroModel, Point, SoldierModel } from '../battle/show';
import { AIR, DoubleTowerConst, FIELD, LAND } from '../constants';
import type { ShowRow } from '../tables';
import { centred } from './bullets';
import { DoubleTowerBaseModel } from './DoubleTowerBaseModel';
import { shipFigure } from './shipFigure';

const FRAME = 1000 / 30;
/**
 * Halved like the durations in spring, so that both count in the same unit.
 */
const pause = (frames: number): Movement => [frames / 2];

/** Size in px of a picture for which the shadow has scale 1. */
const SHADOW_OF = 100;
/** Time in ms after a change until a soldier's HP bar is hidden. */
const HIDDEN_AFTER = 3000;

/** A soldier as a picture or animation, with an HP bar. */
export class DoubleTowerSoldierModel extends DoubleTowerBaseModel implements SoldierModel {
  protected readonly uiGroup = new Group();
  readonly state_bar = new ProgressBar();
  private readonly shieldLabel = new Label();
  private readonly shadow = centred('dt_soldier_shadow');
  private image = '';

  constructor(...[dir, around, entity]: ConstructorParameters<typeof DoubleTowerBaseModel>) {
    super(dir, around, entity);
    this.state_bar.skinName = 'DoubleTowerHpBarSkin';
    this.state_bar.x = -25;
    Object.assign(this.shieldLabel, { textColor: 0xffffff, size: 18, stroke: 2, strokeColor: 0x263142 });
    Object.assign(this.shieldLabel, { x: -10, y: -81, width: 20, textAlign: 'center', visible: false });
    this.uiGroup.addChild(this.state_bar);
    this.uiGroup.addChild(this.shieldLabel);
    this.addChild(this.uiGroup);
  }

  initUI(camp: number): void {
    this.state_bar.currentState = camp === 1 ? 'yellow' : 'blue';
    this.HideHpBar();
  }

  HideHpBar(): void {
    this.state_bar.visible = false;
  }

  private shieldSp: SkeletonAnimation | null = null;
  /** Shows a bubble with the remaining number of blocked hits. */
  UpdateTimesShieldLabel(count: number): void {
    this.shieldLabel.text = `${count}`;
    this.shieldLabel.visible = count > 0;
    // The bubble is created at the first positive count and afterwards only shown or hidden. If
    // creation fails, the next positive count tries again.
    if (count > 0 && !this.shieldSp) {
      this.shieldSp = SpineHelper.createAsyncSpine('sp_dt_times_shield');
      if (this.shieldSp) {
        this.shieldSp.y = -36 * this.modelScale;
        this.frontSpineGr.addChild(this.shieldSp);
        this.shieldSp.setAnimation(0, 'a_1_1', true);
      }
    }
    if (this.shieldSp) this.shieldSp.visible = count > 0;
  }

  /** Shows the HP bar for a short time, if HP are missing. */
  override ChangeBar(hp: number, maxHp: number, time: number): void {
    const { state_bar: bar } = this;
    // The duration is set before the value, so that it already applies to this change.
    bar.slideDuration = time;
    bar.maximum = maxHp;
    bar.value = hp;
    // A time of 0 sets the values without revealing the bar, for example for initial HP.
    if (!time) return;
    // Replacing the running tween restarts the waiting time, so the bar stays visible while hits
    // keep coming.
    Tween.get(bar, { override: true })
      .set({ visible: true, alpha: 1 })
      .wait(HIDDEN_AFTER)
      .to({ alpha: 0 }, 200)
      .set({ visible: false });
  }

  override InitSpine(row: ShowRow, size: number): void {
    super.InitSpine(row, size);
    this.SetIdleAnimation();
    // A negative modelDir flips a flying figure vertically.
    if (this.spineShow && this.posType === AIR) this.spineShow.scaleY = this.modelDir;
    this.LoadEnsure(() => this.placeBar());
  }

  /** Soldiers who move up are seen from behind, those who move down from the front. */
  override InitImage(row: ShowRow, size: number): void {
    // Must be set before the base loads the picture, because playImage builds later frame names
    // from it. With res 'x' and a positive modelDir, the first picture is 'x_b_move_1'.
    this.image = `${row.res}_${this.modelDir > 0 ? 'b' : 'f'}`;
    if (this.posType === LAND) this.behindSpineGr.addChild(this.shadow);
    super.InitImage({ ...row, res: `${this.image}_move_1` }, size);
  }

  protected override imageLoaded(image: Image): void {
    super.imageLoaded(image);
    // The size is known only now. A picture 150 px wide gives the shadow a scaleX of 1.5.
    this.shadow.scaleX = image.width / SHADOW_OF;
    this.shadow.scaleY = image.height / SHADOW_OF;
    this.placeBar();
  }

  private placeBar(): void {
    // Centres the bar on the bone and so replaces the provisional x from the constructor. The
    // shield number sits 24 px higher.
    const { x, y } = this.GetBonePosInNode('p_o', this);
    this.state_bar.x = x - this.state_bar.width / 2;
    this.state_bar.y = y;
    this.shieldLabel.y = y - 24;
  }

  protected override playImage(image: Image, name: string): void {
    // Drops a pending change to 'attk_2'. Otherwise a movement that starts within 10 frames of an
    // attack would still get the attack picture.
    Tween.removeTweens(this);
    const show = (frame: string): void => {
      // Flying soldiers keep their first picture, and preloadBattle requests only 'move_1' for
      // them.
      if (this.posType === LAND && this.imageShow) image.source = `${this.image}_${frame}`;
    };
    show('move_1');
    if (name === 'm_attack_1_a') {
      show('attk_1');
      Tween.get(this)
        .wait(10 * FRAME)
        .call(() => show('attk_2'));
    }
    super.playImage(image, name);
    // Flying soldiers have no attack animation and move down instead.
    if (name === 'm_attack_1_a' && this.posType === AIR)
      chain(this.modelGroup, [
        [3, { y: 8 * this.modelDir }, Ease.quadOut],
        [4, { y: -22 * this.modelDir }, Ease.quadIn],
        [6, { y: 0 }, Ease.quadOut],
      ]);
  }

  override SetDieAnimation(direction = 1): void {
    this.uiGroup.visible = false;
    if (this.shieldSp) this.shieldSp.visible = false;
    super.SetDieAnimation(direction);
    if (!this.imageShow) return;
    // Soldiers without an animation fall over.
    Tween.get(this.modelGroup, { override: true }).to({ rotation: 70 * direction }, 10 * FRAME, Ease.quadIn);
    // The shadow was added to this group. It fades over 20 frames, twice as long as the fall.
    Tween.get(this.behindSpineGr).to({ alpha: 0 }, 20 * FRAME);
  }

  override Release(): void {
    Tween.removeTweens(this.state_bar);
    Tween.removeTweens(this.behindSpineGr);
    super.Release();
  }
}

const LIFE_WIDTH = 50;

/** A summoned unit. A thin bar shows its remaining time. */
export class DoubleTowerSummonModel extends DoubleTowerSoldierModel {
  private readonly life = new Shape();

  createLifeProgress(): void {
    this.life.graphics.beginFill(0xa6f0ff).drawRect(0, 0, LIFE_WIDTH, 3).endFill();
    this.life.x = -LIFE_WIDTH / 2;
    this.uiGroup.addChild(this.life);
  }

  updateLifeTimeProgress(lived: number, total: number): void {
    // The bar is drawn at the first update, so units that never get one have no empty bar.
    if (!this.life.parent) this.createLifeProgress();
    // Read again at each update, because placeBar moves the HP bar once the figure is loaded.
    this.life.y = this.state_bar.y + 10;
    // After 15 of 60 the bar has scale 0.75 and shrinks towards its left end. The lower limit
    // prevents a negative scale, which would mirror it.
    this.life.scaleX = Math.max(1 - lived / total, 0);
  }

  /** Moves only the picture. The unit fights from the start. */
  flyFrom(start: Point): void {
    // The unit must already stand at its destination, as its own position is the end of the curve.
    const end = { x: this.x, y: this.y };
    const top = { x: (end.x + start.x) / 2, y: start.y - MathUtils.limitInteger(50, 100) };
    const flight = { way: 0 };
    const part = this.modelGroup;
    const move = (): void => {
      const at = Bezier.PointOnQuadraticBezier([start, top, end], flight.way, { x: 0, y: 0 });
      // The group's position is relative to the unit. From (100, 300) to (200, 500), it starts at
      // (-100, -200) and ends at (0, 0).
      part.x = at.x - end.x;
      part.y = at.y - end.y;
    };
    // Applied once before the tween, so that the picture does not appear at the destination first.
    move();
    Tween.get(flight, { onChange: move, owner: this }).to({ way: 1 }, 200);
  }
}

/** The chariot of a side. */
export class DoubleTowerChariotModel extends DoubleTowerBaseModel implements ChariotModel {
  private readonly arrow = new Group();
  private chariotLevel = 1;
  private marked?: number;

  constructor(...[dir, around, entity]: ConstructorParameters<typeof DoubleTowerBaseModel>) {
    super(dir, around, entity);
    const row = GameModules.Config.DoubleTowerShowConfig?.[DoubleTowerConst.ShipModelId];
    // The player's own ship is seen from behind.
    if (row) this.InitShow({ ...row, res: shipFigure(row.res, dir >= 0) }, LAND, DoubleTowerConst.ChariotScale);
    this.LabelScale = 0.75;
    this.CenterPos = { x: 0, y: -100 };
  }

  protected override get level(): number {
    return this.chariotLevel;
  }

  override ShowFloatLabel(text: string, kind: number, x = this.x + this.CenterPos.x): void {
    // A random sideways shift keeps numbers that appear together from covering each other.
    const aside = MathUtils.limitInteger(-40, 40);
    this.around?.labels.ShowFloatLabel(text, kind, this.LabelScale, x + aside, this.y + this.CenterPos.y - 50, 0.35);
  }

  /** Position of a seat in the scene. */
  GetSitWorldPos(seat: number, node = this.parent): Point {
    // Follows the seat's bone, so that the position includes the ship's animation. Without a bone
    // or a parent, the fixed offsets from FIELD apply. Seats count from 1, and an unknown seat
    // uses the first offset.
    const bone = this.spineShow?.boneAt(`seat_${seat}`);
    if (bone && node) return this.GetBonePosInNode(`seat_${seat}`, node);
    const { x, y } = FIELD.seats[seat - 1] ?? FIELD.seats[0];
    return { x: this.x + x, y: this.y + y };
  }

  SetStandAnimationByLv(level: number): void {
    this.showLevel('stand', level, true);
  }
  ShowUpgrade(level: number): void {
    this.showLevel('up', level);
  }
  SetDieAnimationByLv(level: number): void {
    this.showLevel('die', level);
  }
  private showLevel(name: string, level: number, loop = false): void {
    // Levels above the maximum reuse its clips. The level is stored before the animation starts.
    this.chariotLevel = Math.min(level, DoubleTowerConst.ChariotMaxLevel);
    this.SetAnimation(0, `${name}_${this.chariotLevel}`, loop);
  }

  protected override playImage(image: Image, name: string): void {
    // A picture has no clips for each level, so 'die_3' becomes 'die' and standing or upgrading
    // changes nothing.
    if (name.startsWith('die')) super.playImage(image, 'die');
  }

  born(distance: number, end: () => void): void {
    // Remembers the final height before the ship is shifted by the distance from which it rises or
    // sinks into place.
    const { y } = this;
    this.y += distance;
    Tween.get(this, { override: true })
      .to({ y }, 500, Ease.sineOut)
      .wait(5 * FRAME)
      .call(end);
  }

  markSeat(seat: number | undefined): void {
    this.marked = seat;
    this.arrow.visible = seat !== undefined;
    if (seat === undefined) return;
    if (!this.arrow.numChildren) this.createArrow();
    // Draw the arrow above all heroes.
    this.around?.front.addChild(this.arrow);
    this.UpdateFlagFollowBone();
  }

  /** Moves the arrow together with the chariot. */
  UpdateFlagFollowBone(): void {
    if (this.marked === undefined) return;
    const { x, y } = this.GetSitWorldPos(this.marked);
    this.arrow.x = x;
    this.arrow.y = y - 34;
  }

  private createArrow(): void {
    // The image bobs inside the group, because UpdateFlagFollowBone keeps overwriting the position
    // of the group itself.
    const image = centred('doubleTower_bm_arrow');
    this.arrow.addChild(image);
    chain(
      image,
      [
        [0, { y: 0 }],
        [25, { y: 14 }, Ease.quadOut],
        [10, { y: 0 }, Ease.quadOut],
      ],
      true,
    );
  }

  /** Animations behind and in front of the ship. */
  private shields: SkeletonAnimation[] = [];
  showShield(value: number, level: number): void {
    if (value > 0 && !this.shields.length)
      for (const [name, parent] of [
        ['sp_dt_chiyou_shield_2', this.behindSpineGr],
        ['sp_dt_chiyou_shield_1', this.frontSpineGr],
      ] as const) {
        const shield = SpineHelper.createAsyncSpine(name);
        if (!shield) continue;
        // Adapt the round shield to the shape of the ship.
        Object.assign(shield, { y: -20, scaleY: 0.62 });
        parent.addChild(shield);
        this.shields.push(shield);
      }
    const clip = `t_${Math.min(level, DoubleTowerConst.ChariotMaxLevel)}_1`;
    for (const shield of this.shields) {
      shield.visible = value > 0;
      // Setting the same clip again would restart the loop at each change of the shield value, so
      // it is set only when the level brings another clip.
      if (shield.state.tracks[0]?.animation?.name !== clip) shield.setAnimation(0, clip, true);
    }
  }

  override Release(): void {
    // The arrow hangs in the shared front layer and its tween repeats, so neither would end with
    // the removal of the chariot.
    for (const image of this.arrow.children) Tween.removeTweens(image);
    this.arrow.removeFromParent();
    super.Release();
  }
}

/** Width of the area in which a hero receives taps, and its height if the animation's file does not contain one. */
const [TAPPED, TALL] = [180, 200];

/** A hero on a seat. */
export class DoubleTowerHeroModel extends DoubleTowerBaseModel implements HeroModel {
  /** Whether he covers his neighbour on the same level. */
  isInFront = false;
  private readonly starImg = new Image(DoubleTowerConst.DTHeroStarIcon[1]);
  private readonly upEffect = SpineHelper.createAsyncSpine('sp_ui_dt_sx');
  private readonly bornEffect = SpineHelper.createAsyncSpine('sp_ui_dt_ccyw');

  constructor(...[dir, around, entity]: ConstructorParameters<typeof DoubleTowerBaseModel>) {
    super(dir, around, entity);
    Object.assign(this.starImg, { anchorOffsetX: 24, anchorOffsetY: 24, scaleX: 0.6, scaleY: 0.6 });
    this.frontSpineGr.addChild(this.starImg);
    if (this.upEffect) this.frontSpineGr.addChild(Object.assign(this.upEffect, { y: -22, visible: false }));
    if (this.bornEffect)
      this.frontSpineGr.addChild(
        Object.assign(this.bornEffect, { y: -38, visible: false, scaleX: 0.45, scaleY: 0.45 }),
      );
  }

  override InitSpine(row: ShowRow, size: number): void {
    super.InitSpine(row, size);
    this.LoadEnsure(() => {
      const { x, y } = this.GetBonePosInNode('p_s', this);
      Object.assign(this.starImg, { x, y });
      // Receives taps on the whole figure.
      const ground = new Shape();
      const { y: foot = 0, height = 0 } = this.spineShow?.skeletonData ?? {};
      // The file's y is the lower edge, counted upwards, while the display counts downwards. With
      // y = -10 and height 160, the area reaches from -150 to 10. A missing or zero height gives
      // 200 px.
      const tall = height || TALL;
      ground.graphics
        .beginFill(0, 0)
        .drawRect(-TAPPED / 2, -foot - tall, TAPPED, tall)
        .endFill();
      this.modelGroup.addChild(ground);
    });
    this.SetIdleAnimation();
  }

  onTap(call: () => void): void {
    this.touchEnabled = true;
    this.addEventListener('touchTap', call, this);
  }

  /** Plays the entrance with a splash of water. */
  PlayBornAnimation(): void {
    if (this.bornEffect) void playOnce(this.bornEffect);
    this.pop(0.2, [pause(5), ...this.spring([10, 1, 7], 1.25)]);
  }

  /** Plays the animation of a new star. */
  SetUpAnimation(): void {
    this.SetAnimation(0, 'm_stand_1');
    if (this.upEffect) void playOnce(this.upEffect);
    this.pop(0.5, this.spring([3, 1, 7], 1.3));
  }

  /**
   * Overshoots and settles at the model's own scale. With modelScale 1 and a peak of 1.25, the
   * scales are 1.1, 1.2, 1.25, 0.88 and 1.
   */
  private spring([first, second, third]: number[], most: number): Movement[] {
    const m = this.modelScale;
    return [
      [first / 2, { alpha: 1, ...scale(1.1 * m) }, Ease.sineOut],
      [second / 2, scale(1.2 * m)],
      [third / 2, scale(most * m), Ease.sineOut],
      [2.5, scale(0.88 * m), Ease.sineOut],
      [2.5, scale(m), Ease.sineOut],
    ];
  }

  private pop(from: number, movements: Movement[]): void {
    // The group starts invisible, so the movements must restore the alpha, as the first step of
    // spring does.
    Object.assign(this.modelGroup, { alpha: 0, ...scale(from * this.modelScale) });
    chain(this.modelGroup, movements);
  }

  SetHeroStar(star: number): void {
    // A star without an icon of its own falls back to the fourth icon.
    this.starImg.source = DoubleTowerConst.DTHeroStarIcon[star] ?? DoubleTowerConst.DTHeroStarIcon[4];
  }

  HideStarVisible(): void {
    this.starImg.visible = false;
  }

  /** The hero sinks together with the ship. */
  override SetDieAnimation(direction?: number): void {
    this.HideStarVisible();
    super.SetDieAnimation(direction);
    // Replaces a tween still running on the group, such as an entrance, which would otherwise
    // compete for alpha.
    Tween.get(this.modelGroup, { override: true }).to({ y: 70, alpha: 0 }, 1000, Ease.quadIn);
  }

  face(right: boolean): void {
    if (this.spineShow) this.spineShow.flipX = !right;
  }
}

/** Opens the details of a hero. */
export const showHero = (hero: number, star: number, camp: number): void =>
  void openWindow('DoubleTowerBattleHeroTipPanel', hero, star, camp, false);
