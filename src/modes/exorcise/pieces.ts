import { chain, scale } from '../../core/effects/chain';
import { colorTo } from '../../core/util/animations';
import { Component, Ease, Tween } from '../../engine';
import { playOnce } from '../../ui/spine';
import { type Monster, WIDTH } from './chain';
import type { Weapon, WeaponRow } from './weapons';

const [HURT, WHITE, RED] = [0xff8d8d, 0xffffff, 0xff7a6a];
const FLASH = 250;
/** Vertical offset in px of the label from the centre of a monster and of a large boss. */
const [LABEL, BOSS_LABEL] = [-64, -112];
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

  init(monster: Monster): void {
    this.monster = monster;
    const { res, scale, isBoss } = monster.row;
    Object.assign(this.figure, { res, scaleX: scale, scaleY: scale });
    this.figure.setAnimation(0, 'm_move_1', true);
    this.hpText.textColor = isBoss ? RED : WHITE;
    this.hpText.y = LABEL;
    void this.figure.loadEnsure().then(
      ({ skeletonData }) => {
        // Above a small figure the higher label would lie on the next monster.
        if (skeletonData!.height * scale > WIDTH) this.hpText.y = BOSS_LABEL;
      },
      () => {},
    );
    this.hpText.text = String(monster.hp);
    this.x = monster.x;
    this.y = monster.y;
  }

  follow(): void {
    const { x, y, direction, row } = this.monster;
    this.x += (x - this.x) * CATCH_UP;
    this.y += (y - this.y) * CATCH_UP;
    this.zIndex = this.y;
    this.figure.scaleX = direction.x < -0.01 ? -row.scale : row.scale;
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
