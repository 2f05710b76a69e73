import { chain, scale } from '../../core/effects/chain';
import { colorTo } from '../../core/util/animations';
import { Component, Ease, Tween } from '../../engine';
import { playOnce } from '../../ui/spine';
import { type Monster, WIDTH } from './chain';
import type { Weapon, WeaponRow } from './weapons';

const [HURT, WHITE, RED] = [0xff8d8d, 0xffffff, 0xff7a6a];
const FLASH = 250;
/** Distance in px from the centre of a monster to its feet, and from its head to the top of its label. */
const [FEET, LABEL] = [38, 28];
/** Distance in px from the middle of a large boss to his back, where his label does not cover the face. */
const BACK = 28;
/** Share of the remaining distance that a pulled back monster moves per frame. */
const CATCH_UP = 0.28;

export interface ExorciseEquipItem extends ExorciseEquipItemSkin {}
/** A weapon on the board or in flight. */
export class ExorciseEquipItem extends Component {
  weapon!: Weapon;

  init(weapon: Weapon, { res }: WeaponRow): void {
    this.weapon = weapon;
    this.equipImg.source = res;
    this.follow();
  }

  follow(): void {
    const { x, y, direction } = this.weapon;
    this.x = x;
    this.y = y;
    this.rotation = (Math.atan2(direction.x, -direction.y) * 180) / Math.PI;
  }

  /** Animation after the board was filled. Each row starts a little later. */
  appear(): void {
    chain(this.equipImg, [[0, scale(0)], [1 + this.weapon.row], [6, scale(1), Ease.backOut]]);
  }

  /** Animation for a weapon that is blocked by others. */
  refuse(): void {
    Tween.removeTweens(this);
    this.follow();
    this.equipImg.tint = HURT;
    Tween.get(this.equipImg, { override: true }).wait(FLASH).set({ tint: WHITE });
    const shift = (): number => Math.random() * 10 - 5;
    const { x, y } = this.weapon;
    Tween.get(this)
      .to({ x: x + shift() }, 50)
      .to({ y: y + shift() }, 50)
      .to({ x, y }, 50);
  }
}

export interface ExorciseMonster extends ExorciseMonsterSkin {}
/** A monster on the track, with its remaining hit points. */
export class ExorciseMonster extends Component {
  monster!: Monster;
  private size = 0;

  init(monster: Monster): void {
    this.monster = monster;
    const { res, scale, isBoss } = monster.row;
    Object.assign(this.figure, { res, scaleX: scale, scaleY: scale });
    this.figure.setAnimation(0, 'm_move_1', true);
    this.hpText.textColor = isBoss ? RED : WHITE;
    this.size = WIDTH / 2;
    void this.figure.loadEnsure().then(
      ({ skeletonData }) => {
        this.size = skeletonData!.height * scale;
      },
      () => {},
    );
    this.hpText.text = String(monster.hp);
    this.x = monster.x;
    this.y = monster.y;
    this.placeLabel();
  }

  follow(): void {
    const { x, y, direction, row } = this.monster;
    this.x += (x - this.x) * CATCH_UP;
    this.y += (y - this.y) * CATCH_UP;
    this.zIndex = this.y;
    this.figure.scaleX = direction.x < -0.01 ? -row.scale : row.scale;
    this.placeLabel();
  }

  /** The label is above the head. On the vertical sections, the next monster stands there if this one is large, so its label is on the body. */
  private placeLabel(): void {
    const { direction } = this.monster;
    const isOnBody = this.size > WIDTH && Math.abs(direction.y) > Math.abs(direction.x);
    this.hpText.horizontalCenter = isOnBody ? -BACK : 0;
    this.hpText.y = FEET - (isOnBody ? this.size * 0.65 : this.size + LABEL);
  }

  hurt(): void {
    this.hpText.text = String(this.monster.hp);
    this.figure.tint = HURT;
    colorTo(this.figure, WHITE, FLASH);
  }

  async die(): Promise<void> {
    this.hpText.visible = false;
    await playOnce(this.figure, 'die');
    this.removeFromParent();
  }
}
