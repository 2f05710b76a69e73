/*
 * Draws the figures of the road: enemies and items from their data, and the hero with the clothes
 * he has collected. An entity is filled by show, which must come before its hit test or scale is
 * used, since both read the stored thing. The hero is set up by begin, which builds a fresh
 * avatar. Actions requested before that avatar can play are remembered and started once it has
 * loaded.
 */
import { chain, scale } from '../../core/effects/chain';
import { GameModules } from '../../core/modules/GameModules';
import type { XY } from '../../core/random/MathUtils';
import { CommonUtils } from '../../core/util/CommonUtils';
import { Component, Ease } from '../../engine';
import { playOnce, RoleShowSpine, type ShowData, ShowDataKey } from '../../ui/spine';
import { RoadThing, type Thing } from './road';

/** Speed of the hero in px/ms. */
export const MOVE_SPEED = 0.5;
const [BOX, EGG] = ['heropath_icon_chest', 'icon_26'];
/** Side lengths of item pictures in px. */
const [SMALL, LARGE] = [80, 100];
/** Numbers of the first light animation behind equipment, and of the one behind other items. */
const [EQUIP_LIGHT, LIGHT] = [15, 13];
const HERO_SIZE = 0.5;
/**
 * The starting look. It is copied in begin and never changed, so each new game starts from the
 * same clothes.
 */
const HERO: ShowData = {
  [ShowDataKey.lian]: 30400,
  [ShowDataKey.wuqi]: 30401,
  [ShowDataKey.toukui]: 30402,
  [ShowDataKey.shenti]: 30403,
  [ShowDataKey.tui]: 30409,
};

export interface HeroRoadMapEntity extends HeroRoadMapEntitySkin {}
/** An enemy or an item on the road. */
export class HeroRoadMapEntity extends Component {
  thing!: Thing;

  /**
   * Only the parts for the given kind are made visible, so enemy and item share one component. The
   * zIndex equals y, so depth follows the position on the map.
   */
  show(thing: Thing): void {
    this.thing = thing;
    this.x = thing.x;
    this.y = this.zIndex = thing.y;
    const { type, res = '', scale: size = 1, hp, times, equip } = thing;
    const isEnemy = type === RoadThing.Enemy;
    this.figure.visible = isEnemy;
    this.itemImg.visible = this.glowSp.visible = !isEnemy;
    if (isEnemy) {
      // The negative scaleX mirrors the figure, which makes facing return -1.
      Object.assign(this.figure, { res, scaleX: -size, scaleY: size });
      this.figure.setAnimation(0, 'm_stand_1', true);
    } else if (type === RoadThing.Equip) {
      // Without a config row the picture stays empty and the light falls back to 15 + 1 = 16.
      const row = GameModules.Config.HeroRoadEquipConfig?.[equip!];
      this.showItem(row?.res ?? '', LARGE, EQUIP_LIGHT + (row?.equipID ?? 1));
    } else this.showItem(type === RoadThing.Box ? BOX : EGG, SMALL, LIGHT);
    // An enemy shows its plain HP, equipment its factor such as ×1.5, and other items their gain
    // such as +5.
    this.label.hpLab.text = isEnemy
      ? CommonUtils.overLength(hp)
      : times
        ? `×${times}`
        : `+${CommonUtils.overLength(hp)}`;
    this.label.bgImg.source = isEnemy ? 'heropath_bm_numBg_red' : 'heropath_bm_numBg_gold';
    // Items need their height set by showItem first: a side of 80 puts the label at -110, one of
    // 100 at -130.
    this.label.y = thing.isBoss ? -214 : isEnemy ? -96 : -this.itemImg.height - 30;
    // The bobbing ends at the y where it began, so the loop has no jump.
    if (!isEnemy)
      chain(
        this.itemImg,
        [
          [0, { y: -8 }],
          [24, { y: -18 }, Ease.sineInOut],
          [24, { y: -8 }, Ease.sineInOut],
        ],
        true,
      );
  }

  /**
   * The anchor is the middle of the bottom edge, so the picture stands on the entity's position.
   */
  private showItem(source: string, side: number, light: number): void {
    Object.assign(this.itemImg, {
      source,
      width: side,
      height: side,
      anchorOffsetX: side / 2,
      anchorOffsetY: side,
    });
    this.glowSp.setAnimation(0, `a_${light}`, true);
  }

  /** Scale and direction for effects on the entity. */
  get scale(): number {
    return this.thing.scale ?? 1;
  }

  get facing(): number {
    return Math.sign(this.figure.scaleX);
  }

  /** Whether a tap at this point hits the entity. */
  holds({ x, y }: XY): boolean {
    // The box reaches mostly upwards from the feet. An ordinary entity at (200, 300) is hit for x
    // between 155 and 245 and y between 190 and 324, borders excluded.
    const [wide, high] = this.thing.isBoss ? [150, 200] : [90, 110];
    return Math.abs(x - this.x) < wide / 2 && y < this.y + 24 && y > this.y - high;
  }

  /**
   * Each share is 3 % of the size: 10 gives the peak of 1.3, -5 the dip to 0.85, before the scale
   * settles at 1.
   */
  pulse(): void {
    const by = (share: number) => scale(1 + 0.03 * share);
    chain(this.content, [
      [0, { alpha: 0.5, ...scale(1) }],
      [1.5, { alpha: 1, ...by(5) }, Ease.quadOut],
      [0.5, by(8)],
      [3.5, by(10), Ease.quadOut],
      [2.5, by(-5)],
      [2.5, scale(1)],
    ]);
  }

  /**
   * Resolves when the attack track is disposed. The standing animation is not resumed here; that
   * takes a call of stand.
   */
  async strike(): Promise<void> {
    await this.figure.setAnimation(0, 'm_attack_1_a').waitTrackDispose();
  }

  stand(): void {
    this.figure.setAnimation(0, 'm_stand_1', true);
  }

  /**
   * The label goes at once, but the entity stays in its parent until the animation is over.
   */
  async die(): Promise<void> {
    this.label.visible = false;
    await playOnce(this.figure, 'die');
    this.removeFromParent();
  }
}

export interface PlayingPlayerEntity extends PlayingPlayerEntitySkin {}
/** The hero. His clothes change with his equipment. */
export class PlayingPlayerEntity extends Component {
  readonly scale = HERO_SIZE;
  private avatar: RoleShowSpine | undefined;
  private look: ShowData = {};
  private action = '';
  private _hp = 0;

  get hp(): number {
    return this._hp;
  }

  /**
   * Only a gain makes the label pop; a loss or an equal value just changes the text.
   */
  set hp(value: number) {
    const hasGrown = value > this._hp;
    this._hp = value;
    this.label.hpLab.text = CommonUtils.overLength(value);
    if (hasGrown)
      chain(this.label, [
        [3, scale(1.4), Ease.cubicOut],
        [5, scale(1), Ease.sineInOut],
      ]);
  }

  /**
   * The old avatar is disposed of first, which also clears the remembered action.
   */
  begin(at: XY, hp: number): void {
    this.dispose();
    this.look = { ...HERO };
    this.avatar = new RoleShowSpine();
    Object.assign(this.avatar, { scaleX: HERO_SIZE, scaleY: HERO_SIZE });
    // Set before the data, so that the callback is in place when loading starts.
    this.avatar.setLoadCallBack(() => this.play(this.action || 'm_stand_1'));
    this.avatar.setData(this.look);
    this.figureGr.addChild(this.avatar);
    this.label.bgImg.source = 'heropath_bm_numBg_green';
    // Setting the field first makes the setter see no growth, so the label is filled without
    // popping.
    this._hp = hp;
    this.hp = hp;
    this.standAt(at);
  }

  standAt({ x, y }: XY): void {
    Object.assign(this, { x, y, zIndex: y });
    this.play('m_stand_1');
  }

  /**
   * The action is stored even if the avatar cannot play yet. The load callback then starts it,
   * looping whatever was asked for here.
   */
  play(action: string, loops = true): void {
    this.action = action;
    if (this.avatar?.canPlayAnim) this.avatar.setAnimtion(0, action, loops);
  }

  /**
   * Differences of up to 1 px keep the direction, so arriving at a target does not flip him. The
   * figure looks left at scaleX 1, hence the minus sign in facing.
   */
  face(x: number): void {
    if (Math.abs(x - this.x) > 1) this.figureGr.scaleX = x < this.x ? 1 : -1;
  }

  get facing(): number {
    return -Math.sign(this.figureGr.scaleX);
  }

  /**
   * Equipment leads to its spineID, and that to the piece with the slot and the skin. The new
   * piece replaces the one in the same slot and leaves the others on. An unknown id only warns and
   * keeps the look.
   */
  wear(equip: number): void {
    const { HeroRoadEquipConfig, HeroRoadSpineConfig } = GameModules.Config;
    const piece = HeroRoadSpineConfig?.[HeroRoadEquipConfig?.[equip]?.spineID ?? 0];
    if (!piece) {
      console.warn(`HeroRoadSpineConfig: ${equip}`);
      return;
    }
    this.look = { ...this.look, [piece.equipID]: piece.spineID };
    this.avatar?.setData(this.look);
  }

  dispose(): void {
    this.avatar?.Dispose();
    this.avatar?.removeFromParent();
    this.avatar = undefined;
    this.action = '';
  }
}
