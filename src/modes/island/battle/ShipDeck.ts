import { chain, scale } from '../../../core/effects/chain';
import { FlyIconAnimHelper } from '../../../core/effects/FlyIconAnimHelper';
import { GameModules } from '../../../core/modules/GameModules';
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { Component, type DisplayObject, Ease, frame, Tween } from '../../../engine';

/** Speed of the waves in px per s. */
const SPEED = 20;
const FLIGHT = 400;

/** Number of soldiers per row, and the distances between them in px. */
const [COLUMNS, ACROSS, DOWN] = [12, 40, 30];

/** Scales an object up and down. */
const bounce = (target: DisplayObject): Tween =>
  chain(target, [
    [0, scale(0.63)],
    [4, scale(1.39), Ease.sineInOut],
    [4, scale(0.81), Ease.sineInOut],
    [5, scale(1), Ease.sineInOut],
  ]);

/** A soldier on the ship. */
export class IslandTroopItem extends Component {}

export interface ShipDeck extends IslandBarracksPanelSkin {}
/** A ship on the sea. The number of soldiers on it shows the troops in the barracks. */
export abstract class ShipDeck extends BaseEuiView {
  static override IS_FULL = true;
  static readonly MAX_TROOP_COUNT = 72;

  /** The next update shows soldiers leaving the ship. */
  protected _isReplenish = false;
  protected _isAnim = false;

  constructor() {
    super();
    this.skinName = 'IslandBarracksPanelSkin';
  }

  abstract updateUI(): void;

  protected sail(): void {
    frame.start(this.onUpdate, this);
  }

  protected override OnClose(): void {
    frame.stop(this.onUpdate, this);
  }

  // ---- the crew

  /** Updates the number of soldiers. They only leave when the army is refilled. */
  async updateTroop(reserve: number, most: number): Promise<void> {
    const { MAX_TROOP_COUNT: full } = ShipDeck;
    const wanted = most > 0 ? Math.max(0, Math.min(full, Math.floor((reserve / most) * full))) : 0;
    const difference = wanted - this.troopsGr.numChildren;
    if (!this._isReplenish) {
      for (let i = 0; i < difference; i++) this.addTroop();
      return;
    }
    this._isReplenish = false;
    this._isAnim = true;
    GameModules.SoundManager?.PlayEffect('effect_wdbh_blzm_mp3');
    await this.playFlyAnim(difference);
    bounce(this.troopItem).call(() => {
      this._isAnim = false;
    });
  }

  private addTroop(): void {
    const index = this.troopsGr.numChildren;
    const row = Math.floor(index / COLUMNS);
    const troop = new IslandTroopItem();
    troop.x = (index % COLUMNS) * ACROSS + (row % 2) * (ACROSS / 2);
    troop.y = row * DOWN;
    this.troopsGr.addChild(troop);
  }

  /** Shows soldiers who move to the army: at least one, even if the number on the ship does not change. */
  async playFlyAnim(difference: number): Promise<void> {
    const { troopsGr, spineLayer, troopItem } = this;
    const crew = troopsGr.children.slice().reverse();
    const target = FlyIconAnimHelper.getNodePos(troopItem, true, spineLayer);
    const flights = Array.from({ length: Math.max(-difference, 1) }, (_, i) => {
      const from = FlyIconAnimHelper.getNodePos(crew[i] ?? troopsGr, false, spineLayer);
      const runner = difference < 0 && crew[i] ? crew[i] : new IslandTroopItem();
      spineLayer.addChild(runner);
      Object.assign(runner, from);
      return new Promise<void>((landed) => {
        Tween.get(runner)
          .to({ ...target, ...scale(0.8) }, FLIGHT)
          .call(() => {
            runner.removeFromParent();
            landed();
          });
      });
    });
    await Promise.all(flights);
  }

  supplyBoxFlyAnim(source: DisplayObject, count: number, box: number): void {
    if (count <= 0) return;
    const { trunkTroopGr } = this;
    const icon = {
      iconName: ResDataPath.GetImgByID(box),
      num: count,
      stack: Math.min(count, 10),
      width: 80,
      height: 80,
    };
    FlyIconAnimHelper.onePosToOtherPos(source, FlyIconAnimHelper.getNodePos(trunkTroopGr), icon, () => {
      GameModules.SoundManager?.PlayEffect('effect_landGrowup_mp3');
      bounce(trunkTroopGr);
    });
    this.updateUI();
  }

  // ---- the sea

  /** Moves the two pictures of the sea in turn. */
  onUpdate(): void {
    const way = (SPEED * frame.step) / 1000;
    const { imgBg1, imgBg2 } = this;
    for (const [image, other] of [
      [imgBg1, imgBg2],
      [imgBg2, imgBg1],
    ]) {
      image.x -= way;
      if (image.x + image.width <= 0) image.x = other.x + other.width;
    }
  }
}
