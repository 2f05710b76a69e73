import { GameModules } from '../../../core/modules/GameModules';
import { RoleShowSpine, ShowDataKey } from '../../../ui/spine';

const SIZE = 0.4;
/** Duration in ms of an animation while the figure is still loading. */
const UNKNOWN = 500;
/** Maximum duration of a dig animation in ms. The next one interrupts it. */
const LONGEST = 700;

/** The player in the shaft, with a shovel. */
export class MinePlayer extends RoleShowSpine {
  static readonly DIG = 'dig';
  static readonly QUICK_DIG = 'm_attack_1_a';
  static readonly FLY = 'm_jump_2';

  private action: [name: string, loop: boolean] = ['m_stand_2', true];

  constructor() {
    super();
    this.touchEnabled = this.touchChildren = false;
    this.setFacing(1);
  }

  /** Updates the player's appearance. */
  wear(): void {
    const { FashionModel } = GameModules;
    this.action = [this.stand, true];
    this.setLoadCallBack(() => {
      this.enterDigStatu(true);
      this.act(...this.action);
    });
    const look = FashionModel?.CreteShowDataByInfo(FashionModel.GetShowServerData()) ?? {};
    // Hide mount and companion.
    this.setData({ ...look, [ShowDataKey.sword]: 0, [ShowDataKey.spirit]: 0, [ShowDataKey.shovel]: 1 });
  }

  /** 1: looks to the right, -1: to the left. */
  setFacing(side: number): void {
    this.scaleX = side * SIZE;
    this.scaleY = SIZE;
  }

  /** Whether the player wears a suit with its own dig animation. */
  get hasOwnBlow(): boolean {
    const suits = GameModules.Config.MineBaseConfig?.spFashionId ?? [];
    const shown = GameModules.FashionModel?.GetShowServerData() ?? {};
    return Object.values(shown).some((id) => suits.includes(Number(id)));
  }

  get stand(): string {
    return this.hasOwnBlow ? 'm_stand_1' : 'm_stand_2';
  }

  /** Plays an animation and returns its duration in ms. */
  act(name: string, loop = false): number {
    this.action = [name, loop];
    if (!this.canPlayAnim) return UNKNOWN;
    // Figures may have a special version of the animation with a shovel.
    const withShovel = `${name}_dig`;
    const clip = this.tuiModel?.hasAnimation(withShovel) ? withShovel : name;
    this.setAnimtion(0, clip, loop);
    return Math.min(LONGEST, 1000 * (this.tuiModel?.durationOf(clip) || UNKNOWN / 1000));
  }

  /** Switches the flying animation between two levels on or off. */
  setFlying(isOn: boolean): void {
    this.act(isOn ? MinePlayer.FLY : this.stand, true);
  }
}
