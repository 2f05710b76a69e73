/*
 * Turns the entities of a battle into models on layers and plays the effects that belong to no
 * single model. Models share one set of surroundings, the floating texts and the front layer,
 * which the constructor prepares. The battle calls the methods for models, sounds, coins and
 * gifts. Depth on the land and hero layers is correct only after sort has run for the current
 * positions.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { MathUtils } from '../../../core/random/MathUtils';
import { Bezier } from '../../../core/util/Bezier';
import { type Container, Ease, type Group, Point, Tween } from '../../../engine';
import { SpineHelper } from '../../../ui/spine';
import type { Gifts } from '../battle/cards/gifts';
import type { BattleShow, BulletModel, Point as Place } from '../battle/show';
import type { DoubleTowerChariotEntity } from '../battle/units/DoubleTowerChariotEntity';
import type { DoubleTowerHeroEntity } from '../battle/units/DoubleTowerHeroEntity';
import type { DoubleTowerSoldierEntity } from '../battle/units/DoubleTowerSoldierEntity';
import { AIR, type Camp, FRAMES } from '../constants';
import type { BulletRes, ShowRow } from '../tables';
import { centred, DoubleTowerEffBaseModel } from './bullets';
import type { Surroundings } from './DoubleTowerBaseModel';
import { DoubleTowerFloatLabelMgr } from './labels';
import {
  DoubleTowerChariotModel,
  DoubleTowerHeroModel,
  DoubleTowerSoldierModel,
  DoubleTowerSummonModel,
  showHero,
} from './models';

/** Layers of the scene, from back to front. All have the same coordinate system. */
export interface SceneLayers {
  chariots: Group;
  land: Group;
  heroes: Group;
  air: Group;
  front: Group;
  labels: Group;
  /** Also covers the controls. */
  animations: Group;
  /** Returns the display of the player's coins. */
  purse(): Container;
}

const COIN = 0.6;
/**
 * Milliseconds from the hit to the purse.
 */
const FLIGHT = 450;
/** Events of animations at the moment of a hit: full-screen effects, and each bolt of lightning. */
const HITS = ['e_hit', 'hit'];

/** Creates the models and effects of a battle. */
export class Scene implements BattleShow {
  readonly labels: DoubleTowerFloatLabelMgr;
  /** Balloons, coins and equipment above the controls. */
  gifts?: Gifts;
  private readonly around: Surroundings;

  constructor(private readonly layers: SceneLayers) {
    this.labels = new DoubleTowerFloatLabelMgr(layers.labels);
    this.around = { labels: this.labels, front: layers.front };
  }

  chariot(entity: DoubleTowerChariotEntity): DoubleTowerChariotModel {
    const model = new DoubleTowerChariotModel(entity.modelDir, this.around, entity);
    this.layers.chariots.addChild(model);
    return model;
  }

  hero(entity: DoubleTowerHeroEntity, row: ShowRow): DoubleTowerHeroModel {
    const model = new DoubleTowerHeroModel(entity.modelDir, this.around, entity);
    this.layers.heroes.addChild(model);
    // An odd seat, such as 3, is the front one of its level. Only sort uses this flag.
    model.isInFront = entity.getHeroData().sit % 2 === 1;
    // Position type 2 is the one for land, so effects of buffs start at the hero's feet.
    model.InitShow(row, 2, row.scale);
    // The star is read when the player taps, so the window shows the present one.
    model.onTap(() => showHero(entity.heroId, entity.getStar(), entity.GetCamp()));
    return model;
  }

  soldier(entity: DoubleTowerSoldierEntity, row: ShowRow): DoubleTowerSoldierModel {
    const Model = entity.IsSummon ? DoubleTowerSummonModel : DoubleTowerSoldierModel;
    const model = new Model(entity.modelDir, this.around, entity);
    this.layers[entity.moveType === AIR ? 'air' : 'land'].addChild(model);
    model.LabelScale = 0.5;
    model.CenterPos = { x: 0, y: -30 };
    // The scale is stored in percent: 80 shows the unit at 0.8 of its size.
    model.InitShow(row, entity.moveType, entity.Data.resScale / 100);
    model.initUI(entity.GetCamp());
    return model;
  }

  bullet({ showType, name, scale }: BulletRes, size: number, isUpsideDown: boolean): BulletModel {
    const model = new DoubleTowerEffBaseModel();
    if (isUpsideDown) model.scaleY = -1;
    model.InitModel(showType, name, scale * size);
    this.layers.front.addChild(model);
    return model;
  }

  sound(name: string): void {
    GameModules.SoundManager?.PlayEffect(`${name}_mp3`);
  }

  /** Moves a coin in a curve to the purse. */
  coin(from: Place): void {
    const { animations, front } = this.layers;
    const purse = this.layers.purse();
    const coin = centred('dt_coin');
    // Start and end come from different containers, so both are converted to the layer in which
    // the coin flies.
    const start = this.convert(front, from, animations);
    const end = this.convert(purse, { x: purse.width / 2, y: purse.height / 2 }, animations);
    const path = getCoinFlyBerzConfig(start, end);
    const flight = { way: 0 };
    // Writes the point of the curve directly into the coin's position.
    const move = (): void => void Bezier.PointOnQuadraticBezier(path, flight.way, coin);
    Object.assign(coin, { scaleX: COIN, scaleY: COIN });
    // Puts the coin at its start before it is added, so it does not flash at the origin.
    move();
    animations.addChild(coin);
    // Animates the share of the way and not the coin, as a plain tween of x and y could not follow
    // the curve.
    Tween.get(flight, { onChange: move, owner: this })
      .to({ way: 1 }, FLIGHT, Ease.quadIn)
      .call(() => {
        coin.removeFromParent();
        pulse(purse);
      });
  }

  effect(name: string, at: Place, camp: number, scale = 1): number[] {
    const spine = SpineHelper.createAsyncSpine(name);
    // Without the animation there are no hits, so the caller gets an empty list.
    if (!spine) return [];
    Object.assign(spine, { ...at, scaleX: scale, scaleY: camp === 2 ? -scale : scale });
    this.layers.front.addChild(spine);
    void spine
      .setAnimation(0, 'a_1')
      .waitTrackDispose()
      .then(() => spine.removeFromParent());
    // Converts the times of the hits from seconds to whole frames: at 30 frames per second, 0.4
    // seconds give 12. The list is ordered by event name first, so it need not ascend.
    return HITS.flatMap((event) => SpineHelper.eventTimes(name, 'a_1', event)).map((time) => Math.round(time * FRAMES));
  }

  balloon(camp: Camp): void {
    // Gifts are attached separately from the constructor. Until then this and the next two methods
    // do nothing.
    this.gifts?.balloon(camp);
  }
  coinBurst(camp: Camp): void {
    this.gifts?.coinBurst(camp);
  }
  equipment(camp: Camp, id: number): void {
    this.gifts?.equipment(camp, id);
  }

  /** Sorts the models: lower ones cover higher ones. Of two heroes on the same level, the one with the odd seat is in front. */
  sort(): void {
    // Flying units are left out, so their order stays that of their creation.
    for (const layer of [this.layers.land, this.layers.heroes]) {
      for (const child of layer.children)
        child.zIndex = Math.round(child.y) + (child instanceof DoubleTowerHeroModel && child.isInFront ? 0.5 : 0);
      layer.sortChildren();
    }
  }

  convert(from: Container, { x, y }: Place, to: Container): Place {
    const at = from.localToGlobal(x, y);
    return to.globalToLocal(at.x, at.y, new Point());
  }

  clear(): void {
    this.labels.clear();
  }
}

/** Curve of a coin: first a random distance to the left and up, then to its target. */
export function getCoinFlyBerzConfig(from: Place, to: Place): [Place, Place, Place] {
  // Gives a distance from 200 to 500 in steps of 10.
  const far = 10 * MathUtils.limitInteger(20, 50);
  // An angle from 0 to 6.3, about a full turn in radians. The absolute values below fold it into
  // the upper left quarter: angle 0 and a distance of 300 move the point 300 to the left and not
  // up.
  const angle = MathUtils.limitInteger(0, 63) / 10;
  const top = { x: from.x - Math.abs(Math.cos(angle)) * far, y: from.y - Math.abs(Math.sin(angle)) * far };
  return [from, top, to];
}

/** Scales the purse up and down when a coin arrives. */
export function pulse(target: Container): void {
  const size = (share: number) => ({ scaleX: share, scaleY: share });
  // Several coins can arrive in quick succession. Override stops the running pulse, and the reset
  // to 1 keeps its leftover size from showing. One pulse takes 467 ms.
  Tween.get(target, { override: true })
    .set(size(1))
    .to(size(0.9), 67)
    .to(size(1.21), 67)
    .to(size(1.3), 133)
    .to(size(0.9), 100)
    .to(size(1), 100);
}
