/*
 * Previews one piece in a container. Clothes and footprints are put on a full figure, while other
 * types appear alone at a place and scale chosen by type. A weapon also follows the `center` bone
 * of an invisible skeleton, so it moves as if held. `show()` starts with `close()`, so pieces
 * replace each other; the owner must call `close()` at the end, which also stops the frame timer.
 */
import { GameConst } from '../../../core/constants/GameConst';
import { GameModules } from '../../../core/modules/GameModules';
import { TimerManager } from '../../../core/timers/TimerManager';
import type { Container, DisplayObject } from '../../../engine';
import { mountFigure, SkeletonAnimation, SpineHelper } from '../../../ui/spine';
import { wearRow } from '../../looks/tables';
import { AvatarStage } from '../AvatarStage';
import { FootPrints } from '../FootPrints';

const [WING, MOUNT, SPIRIT, FOOTPRINT, WEAPON] = [2, 5, 17, 105, 301];
/** Types that are shown on a figure. */
const CLOTHES = [302, 303, 309];
const FISTS = 3;
const { SP_SWORD_WEAPEN_APPEARANCE_ID, SP_SWORD_WEAPEN_APPEARANCE_ID_1 } = GameConst;
/** Swords that are held in the middle. */
const LONG_SWORDS: number[] = [SP_SWORD_WEAPEN_APPEARANCE_ID, SP_SWORD_WEAPEN_APPEARANCE_ID_1];
/** Vertical offset from the centre, and scale, by type. */
const PLACES: Record<number, readonly [y: number, scale: number]> = {
  [WING]: [138, 1.6],
  [MOUNT]: [-47, 1.6],
  [SPIRIT]: [44, 2.4],
};
/**
 * Place and scale for types not listed above. Weapons start with it too, until `follow()` first
 * moves them.
 */
const PLAIN = [159, 2.4] as const;
const WEAPON_SIZE = 2;

/** Shows a single piece with the movement that it has on a figure. */
export class PieceStage {
  private figure: DisplayObject | null = null;
  private hand: SkeletonAnimation | null = null;
  private wearer: AvatarStage | undefined;
  private prints: FootPrints | undefined;

  constructor(private readonly ground: Container) {}

  /** Returns whether the piece is shown on a figure. */
  show(id: number): boolean {
    this.close();
    const { type = 0, appearIds: [look] = [0] } = wearRow(id) ?? {};
    const isWorn = type === FOOTPRINT || CLOTHES.includes(type);
    if (isWorn) this.dress(id, type);
    else this.showAlone(type, look);
    return isWorn;
  }

  private dress(id: number, type: number): void {
    const info = GameModules.FashionModel.GetShowServerData();
    // Footprints need movement to appear, so the figure runs and `FootPrints` draws them; they are
    // not entered in the fashion map. Clothes are entered there by type and shown standing.
    const runs = type === FOOTPRINT;
    if (!runs) info.fashionMap![type] = id;
    this.wearer = new AvatarStage(this.ground);
    const role = this.wearer.show(info, runs ? 'm_move_1' : 'm_stand_1');
    if (!runs) return;
    role.scaleX = role.scaleY = 0.85;
    this.prints = new FootPrints(this.ground, role, () => id);
  }

  private showAlone(type: number, look: number): void {
    const row = GameModules.Config.AppearanceConfig?.[look];
    const figure = type === MOUNT ? mountFigure(look) : SpineHelper.createAsyncSpine(row?.appearance ?? '');
    // Without a figure nothing is added, and `close()` has nothing to detach.
    if (!figure) return;
    this.figure = figure;
    const [y, scale] = PLACES[type] ?? PLAIN;
    Object.assign(figure, { y, scaleX: scale, scaleY: scale });
    // `mountFigure()` can return an object that isn't a skeleton and has no animation to set.
    if (figure instanceof SkeletonAnimation) figure.setAnimation(0, 'm_stand_1', true);
    this.ground.addChild(figure);
    if (type === WEAPON) this.hold(look, row?.wuqiType === FISTS);
  }

  /** Attaches a weapon to the hand of an invisible figure. */
  private hold(look: number, isFist: boolean): void {
    this.hand = SpineHelper.createAsyncSpine('sp_bone_action');
    if (!this.hand) return;
    this.hand.visible = false;
    this.hand.x = 80;
    // The height depends on the grip: −50 for fists, 0 for long swords, −30 for the rest.
    this.hand.y = isFist ? -50 : LONG_SWORDS.includes(look) ? 0 : -30;
    this.hand.setAnimation(0, 'm_stand_1', true);
    // The skeleton must share the weapon's container, as its bone is measured in the coordinates
    // of `ground`.
    this.ground.addChild(this.hand);
    TimerManager.ins().doFrame(1, 0, this.follow, this);
  }

  private follow(): void {
    const bone = this.hand && SpineHelper.getBoneNodeInfo(this.hand, 'center', this.ground);
    // Skips the frame while the bone can't be read; a later call tries again.
    if (!bone || !this.figure) return;
    // Rotation and vertical scale change sign between bone and display. A bone turned by 30 with
    // scale 1 and 1 gives the weapon rotation −30 and scales 2 and −2.
    const { pos, rotation, scaleX, scaleY } = bone;
    Object.assign(this.figure, {
      x: pos.x,
      y: pos.y,
      rotation: -rotation,
      scaleX: WEAPON_SIZE * scaleX,
      scaleY: -WEAPON_SIZE * scaleY,
    });
  }

  close(): void {
    // Needs the same function and object as `doFrame()` to find the timer.
    TimerManager.ins().remove(this.follow, this);
    for (const figure of [this.figure, this.hand]) figure?.removeFromParent();
    this.figure = this.hand = null;
    // The references are kept, so both objects can be closed more than once.
    this.wearer?.close();
    this.prints?.close();
  }
}
