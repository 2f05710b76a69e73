/*
 * Connects the rules of the street game to the screen. `Weapons` and `Chain` hold positions and
 * hit points, and the maps here tie their objects to display items. `begin` builds both models,
 * then each `step` advances them through `stepTrack`, moves the items and checks for an end. Taps
 * go to `Weapons.release`, while births, hits and deaths come back as events from `Chain`. Once a
 * result is known, `isDecided` stops the steps.
 */
import { records } from '../../core/config/rows';
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { text, tip } from '../../core/text/words';
import { type DisplayObject, Ease, type TouchEvent, Tween } from '../../engine';
import { TrailRenderer } from '../../ui/effects';
import { RoleShowSpine } from '../../ui/spine';
import { pointWith } from '../base/miniGames/FirstMove';
import { HubGameView } from '../base/miniGames/HubGameView';
import { HubGame } from '../investGame/games';
import type { Monster } from './chain';
import { ExorciseEquipItem, ExorciseMonster } from './pieces';
import { Chain, isInDanger, stepTrack, Weapons } from './rules';
import type { Weapon } from './weapons';

const [CHAPTER, BLOCKED] = [30020263, 30103312]; // 第{0}关 / 前面有别的兵器挡着
const STAND = 'm_stand_2';
const SIZE = 0.55;
/** Delay in ms between the last hit and the result, in which the last monsters fall. */
const FALL = 700;

export interface ExorciseMainView extends ExorciseMainViewSkin {}
/** Game in which the player sends weapons from a board along the street against approaching monsters. */
export class ExorciseMainView extends HubGameView {
  protected readonly game = HubGame.Exorcise;
  private weapons!: Weapons;
  private chain!: Chain;
  private readonly items = new Map<Weapon, ExorciseEquipItem>();
  /**
   * Keyed by the monster object. This still fits after a gap closes, because `Chain` swaps the
   * places of two monsters, not the objects.
   */
  private readonly figures = new Map<Monster, ExorciseMonster>();
  private readonly trails = new Map<Weapon, TrailRenderer>();
  private avatar: RoleShowSpine | undefined;
  private waited = 0;
  private isWarning = false;
  private isDecided = false;

  protected override initUI(): void {
    this._AddClick(this.returnBtn, () => this.isDecided || this.askToLeave(() => 0));
    this._AddClick(this.equipLayer, this.tapped);
  }

  protected override begin(): void {
    const config = GameModules.Config;
    // A chapter without a row or `mapId` uses level 1. A `mapId` without a level also falls back
    // to row 1, which must therefore exist.
    const { mapId = 1 } = config.ExorciseChapterConfig?.[this.chapter] ?? {};
    const level = config.ExorciseLevelConfig![mapId] ?? config.ExorciseLevelConfig![1]!;
    this.bg.source = level.mapRes;
    this.levelText.text = text(CHAPTER, this.chapter);
    const board = records(config.ExorciseMapConfig![1]).map(({ grids }) => grids);
    // A weapon's `id` is its position in this list plus one, and `showWeapons` looks up the row by
    // that id, so the table keys must match the positions.
    this.weapons = new Weapons(board, records(config.ExorciseWeaponConfig), Math.random);
    this.showWeapons();
    const events = {
      born: (monster: Monster) => this.born(monster),
      hurt: (monster: Monster) => this.figures.get(monster)?.hurt(),
      died: (monster: Monster) => this.died(monster),
    };
    // The constructor already adds the bosses and calls `born` for them, so that handler runs
    // before `this.chain` is assigned and must not use it.
    this.chain = new Chain(config.ExorciseEnemyConfig!, level.rewards, Math.random, events, level.strength);
    this.waited = 0;
    this.isWarning = this.isDecided = false;
    this.guideAnim.visible = false;
    this.showPlayer();
  }

  protected override OnClose(): void {
    super.OnClose();
    this.avatar?.Dispose();
    for (const layer of [this.equipLayer, this.monsterLayer, this.trailLayer, this.playerGr]) layer.removeChildren();
    for (const known of [this.items, this.figures, this.trails]) known.clear();
  }

  private showPlayer(): void {
    const { FashionModel } = GameModules;
    const avatar = new RoleShowSpine();
    Object.assign(avatar, { scaleX: SIZE, scaleY: SIZE });
    avatar.setLoadCallBack(() => avatar.setAnimtion(0, STAND, true));
    avatar.setData(FashionModel.CreteShowDataByInfo(FashionModel.GetShowServerData()));
    this.playerGr.addChild(avatar);
    this.avatar = avatar;
  }

  /** Shows the weapons after the board was filled. */
  private showWeapons(): void {
    for (const weapon of this.weapons.lying) {
      const item = new ExorciseEquipItem();
      this.equipLayer.addChild(item);
      item.init(weapon, GameModules.Config.ExorciseWeaponConfig![weapon.id]!);
      item.appear();
      this.items.set(weapon, item);
    }
  }

  // ---- a step

  protected step(ms: number): void {
    if (this.isDecided) return;
    // A long frame counts as 1/30 s at most, so the game slows down instead of jumping. At 300
    // px/s a weapon then moves up to 10 px per step, which matches its arrival radius, so it does
    // not leap over its target.
    const { end, arrived } = stepTrack(this.weapons, this.chain, Math.min(ms, 1000 / 30) / 1000);
    const [first] = this.weapons.lying;
    // `Weapons.step` refills the board once it is empty, so if the first weapon has no item, all
    // lying ones are new.
    if (first && !this.items.has(first)) this.showWeapons();
    for (const weapon of this.weapons.flying) this.follow(weapon);
    for (const weapon of arrived) this.remove(weapon);
    for (const figure of this.figures.values()) figure.follow();
    // Must come after `follow`, which sets `zIndex` to the figure's y, so that monsters lower on
    // the screen cover those above.
    this.monsterLayer.sortChildren();
    if (end) this.decide(end === 'won');
    else {
      this.warn();
      this.guide(ms);
    }
  }

  protected override missing(): string {
    return say('还剩{0}个首领没有打败', this.chain.bosses);
  }

  private decide(isWon: boolean): void {
    this.isDecided = true;
    if (isWon) this.AddTimer(FALL, 1, () => this.finish(1));
    else
      this.lose(() => {
        // `repel` just marks monsters as dead: of ten living ordinary ones, the first six. The
        // next `step` then moves the front one back, so both lines must run before it.
        this.chain.repel();
        this.isDecided = false;
      });
  }

  private follow(weapon: Weapon): void {
    const item = this.items.get(weapon)!;
    item.follow();
    const trail = this.trails.get(weapon);
    // The item's position is relative to its layer and is converted to stage coordinates for the
    // trail. `item.follow` comes first, or the trail would lag a step behind.
    const { x, y } = item.parent!.localToGlobal(item.x, item.y);
    trail?.addPos(x, y);
    trail?.onUpdate();
  }

  private remove(weapon: Weapon): void {
    this.items.get(weapon)?.removeFromParent();
    this.trails.get(weapon)?.removeFromParent();
    this.items.delete(weapon);
    this.trails.delete(weapon);
  }

  private born(monster: Monster): void {
    const figure = new ExorciseMonster();
    this.monsterLayer.addChildAt(figure, 0);
    figure.init(monster);
    this.figures.set(monster, figure);
  }

  private died(monster: Monster): void {
    void this.figures.get(monster)?.die();
    // Removed at once, so later steps no longer move the figure. It leaves the layer by itself
    // after its animation.
    this.figures.delete(monster);
  }

  // ---- weapons

  private tapped({ stageX, stageY }: TouchEvent): void {
    if (!this.run.isRunning) return;
    const isHit = (item: DisplayObject): boolean => {
      // Local coordinates take the item's rotation into account. The check treats (0, 0) as the
      // middle: with a width of 50, x may be from -25 to 25.
      const { x, y } = item.globalToLocal(stageX, stageY);
      return Math.abs(x) <= item.width / 2 && Math.abs(y) <= item.height / 2;
    };
    const weapon = this.weapons.lying.find((one) => isHit(this.items.get(one)!));
    if (weapon) this.release(weapon);
  }

  private release(weapon: Weapon): void {
    const item = this.items.get(weapon)!;
    if (!this.weapons.release(weapon)) {
      item.refuse();
      tip(BLOCKED);
      return;
    }
    GameModules.SoundManager?.PlayEffect('effect_exorcise_throw_mp3');
    this.equipLayer.addChild(item);
    const trail = new TrailRenderer();
    const { width, height } = this.trailLayer;
    trail.init(width, height, 500, 500);
    const { tail } = GameModules.Config.ExorciseWeaponConfig![weapon.id]!;
    trail.color = [tail[0] / 255, tail[1] / 255, tail[2] / 255];
    this.trailLayer.addChild(trail);
    this.trails.set(weapon, trail);
    // A blocked tap returns earlier and does not restart the wait.
    this.waited = 0;
    this.guideAnim.visible = false;
  }

  /** After some time without a tap, points at a weapon that can leave the board. */
  private guide(ms: number): void {
    this.waited += ms;
    // `waitGuide` is in seconds: 5 means 5000 ms. If no weapon can leave, `waited` stays over the
    // limit and the search repeats on the next step.
    if (this.guideAnim.visible || this.waited < 1000 * GameModules.Config.ExorciseBaseConfig!.waitGuide) return;
    const weapon = this.weapons.suggestion();
    if (!weapon) return;
    Object.assign(this.guideAnim, { visible: true, x: weapon.x, y: weapon.y });
    pointWith(this.handImg);
  }

  private warn(): void {
    // A running flash is not restarted. If the danger lasts, a new one begins after its 700 ms.
    if (this.isWarning || !isInDanger(this.chain)) return;
    this.isWarning = true;
    for (const glow of [this.redEff0, this.redEff1])
      Tween.get(glow, { override: true })
        .to({ alpha: 0.5 }, 200, Ease.cubicOut)
        .to({ alpha: 0 }, 500, Ease.cubicIn)
        .call(() => {
          this.isWarning = false;
        });
  }
}
