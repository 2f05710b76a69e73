import { chain, scale } from '../../core/effects/chain';
import { Ease, Group, Image, Tween } from '../../engine';
import { type ShowData, ShowDataKey } from '../../ui/spine';
import { isMale } from '../../ui/spine/avatarParts';
import { BattleRoleEntity } from './BattleEntity';
import { EntityType } from './BattleEntityData';

/** Both effects are drawn at this size. They avoid additive blending, which would break render batching at every player. */
const GLOW = { width: 384, height: 384, x: -232, y: -332, alpha: 0.7 };
const PICTURE = { width: 180, height: 250, x: -90, y: -240 };
const { sineIn, sineOut, sineInOut } = Ease;

/** Adds a torch to the look, and a shovel for digging. */
const equipped = (look: ShowData): ShowData => ({ ...look, [ShowDataKey.huoba]: 1, [ShowDataKey.shovel]: 1 });

/** A player in the dungeon, with the light of his torch. In crowds, distant players are drawn as static pictures. */
export class BattleDungeonRoleEntity extends BattleRoleEntity {
  private readonly glow = Object.assign(new Image('syt_bm_glow'), GLOW);
  private readonly picture = Object.assign(new Image(), PICTURE);
  private readonly simple = Object.assign(new Group(), { visible: false, layout: null });

  constructor(look: ShowData) {
    super(equipped(look));
    this.mHeroBody.setHeroType(EntityType.DungeonActor);
    this.picture.source = isMale(look) ? 'syt_icon_fjxr' : 'syt_icon_fjxr_nv';
    this.simple.addChild(this.picture);
    this.addChildAt(this.glow, 0);
    this.addChild(this.simple);
  }

  override ChangeBody(look: ShowData): void {
    super.ChangeBody(equipped(look));
  }

  override enterDigStatu(isDigging: boolean): void {
    this.mHeroBody.enterDigStatu(isDigging);
  }

  override ShowSimple(isSimple: boolean): void {
    if (this.isSimple === isSimple) return;
    this.isSimple = this.simple.visible = isSimple;
    this.mHeroBody.visible = this.glow.visible = !isSimple;
    Tween.removeTweens(this.simple);
    Object.assign(this.simple, scale(1));
    if (!isSimple) return;
    chain(
      this.simple,
      [
        [10, { scaleY: 1.03, y: -5 }, sineOut],
        [20, { scaleY: 0.97, y: 0 }, sineInOut],
        [10, { scaleY: 1 }, sineIn],
      ],
      true,
    );
  }

  override Dispose(): void {
    Tween.removeTweens(this.simple);
    super.Dispose();
  }
}
