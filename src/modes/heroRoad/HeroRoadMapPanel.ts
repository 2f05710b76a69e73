/*
 * Lets the player lead a hero across a scrolling map by tapping, and resolves what he meets. A tap
 * becomes a target, the search turns it into grid cells, and these become the pixel path that
 * `step` walks point by point. Things in reach of a point end the walk and are either fought or
 * picked up. A fight is a chain of timed waits, during which `isBusy` blocks taps and walking.
 * `things` holds what can still be met and has to change together with the entities on screen.
 */
import { GameModules } from '../../core/modules/GameModules';
import type { XY } from '../../core/random/MathUtils';
import { say } from '../../core/text/say';
import { text, tip } from '../../core/text/words';
import { CommonUtils } from '../../core/util/CommonUtils';
import { Label, resources, type TouchEvent, Tween } from '../../engine';
import { playOnce, SpineHelper } from '../../ui/spine';
import { pointWith } from '../base/miniGames/FirstMove';
import { HubGameView } from '../base/miniGames/HubGameView';
import { HubGame } from '../investGame/games';
import { HeroRoadMapEntity, MOVE_SPEED, type PlayingPlayerEntity } from './entities';
import { AStar, gridToPixel, pixelToGrid, readGridRow } from './grid';
import { inReach, meet, RoadThing, type Thing } from './road';

const CHAPTER = 30020263; // 第{0}关
const [HIT, GROW] = ['sp_hw_baodian_1', 'sp_ui_road_shengji'];
/** Duration of an attack, and delay before the result, in ms. */
const [BLOW, REST] = [420, 500];
/** Share of the distance that the view moves per step. */
const FOLLOW = 0.12;
/** Distance of the default start from the lower edge in px. */
const BOTTOM = 200;
/** Maximum distance in px between a tap and the road. */
const BESIDE = 60;
/** Chapter with the introductory guide. */
const TAUGHT = 1;

type Fighter = HeroRoadMapEntity | PlayingPlayerEntity;

export interface HeroRoadMapPanel extends HeroRoadMapPanelSkin {}
/** A road over islands. In each fight the side with more HP wins and gains the HP of the other. */
export class HeroRoadMapPanel extends HubGameView {
  protected readonly game = HubGame.HeroRoad;
  /**
   * `FOLLOW` applies once per step, so another step length would also change how fast the view
   * catches up.
   */
  protected override readonly stepMs = 1000 / 60;
  private things: HeroRoadMapEntity[] = [];
  private search!: AStar;
  /**
   * Points still ahead in px, the next one first. Empty means that the hero is not walking.
   */
  private path: XY[] = [];
  private size = { width: 0, height: 0 };
  /**
   * Set from a meeting until its result is settled. It stays set after a defeat or a win over the
   * boss, until a revival or a new `begin`.
   */
  private isBusy = false;
  /**
   * While set, `step` does not pull the view back to the hero. The next walk clears it.
   */
  private hasDragged = false;
  private lastY = 0;

  protected override initUI(): void {
    // A running fight may already have decided the game.
    this._AddClick(this.returnBtn, () => this.isBusy || this.askToLeave(() => 0));
    this.touchGr.SetTouchEvent(
      ({ stageY }) => {
        this.lastY = stageY;
      },
      ({ stageY }) => {
        this.hasDragged = true;
        this.scrollTo(this.world.y + stageY - this.lastY);
        this.lastY = stageY;
      },
      (event, isTap) => isTap && this.tapped(event),
    );
  }

  private get map() {
    const { HeroRoadLevelConfig, HeroRoadMapConfig } = GameModules.Config;
    return HeroRoadMapConfig![HeroRoadLevelConfig?.[this.chapter]?.mapId ?? 1]!;
  }

  /** Where the hero begins, by default at the bottom in the middle. */
  private get start(): XY {
    // The default depends on `size`, so `begin` has to set that first. A map of 720 by 1600 px
    // gives the point (360, 1400).
    return this.map.start ?? { x: this.size.width / 2, y: this.size.height - BOTTOM };
  }

  protected override begin(): void {
    const { map } = this;
    const { width = this.touchGr.width, height = this.touchGr.height, things = [], hp = 1 } = map;
    this.size = { width, height };
    this.search = new AStar((GameModules.Config.HeroRoadGridConfig?.[map.mapGridId]?.rows ?? []).map(readGridRow));
    this.checkMapRes(map.mapResId);
    this.mapImg.source = map.mapResId;
    this.titleLabel.text = text(CHAPTER, this.chapter);
    this.things = things.map((thing) => this.add(thing));
    this.role.begin(this.start, hp);
    this.entityGr.addChild(this.role);
    this.entityGr.sortChildren();
    this.path = [];
    this.isBusy = this.hasDragged = false;
    // The view has no size yet.
    this.validateNow();
    // Jumps straight to the hero, whereas `step` later approaches him gradually.
    this.scrollTo(this.wantedY);
    // Removes a guide left from an earlier start before a new one may appear.
    this.closeGuide();
    if (this.chapter === TAUGHT) this.showGuide();
  }

  protected override OnClose(): void {
    super.OnClose();
    this.role.dispose();
    this.entityGr.removeChildren();
    this.vfxGr.removeChildren();
    this.lineShape.graphics.clear();
  }

  /** Tells developers about a missing picture. */
  private checkMapRes(name: string): void {
    if (!resources.has(`${name}_png`)) console.warn(`地图资源${name}不存在`);
  }

  /**
   * Only puts the entity on screen. The caller must also enter it in `things`, or the hero walks
   * past it.
   */
  private add(thing: Thing): HeroRoadMapEntity {
    const entity = new HeroRoadMapEntity();
    this.entityGr.addChild(entity);
    entity.show(thing);
    return entity;
  }

  // ---- view

  private get wantedY(): number {
    // Keeps the hero 62% down the window, which leaves more of the road above him in view.
    return this.touchGr.height * 0.62 - this.role.y;
  }

  private scrollTo(y: number): void {
    // A map that is smaller than a tall screen stands at its bottom.
    const lowest = this.touchGr.height - this.size.height;
    // With a window of 1000 px, a map of 1600 px can move between -600 and 0. For a map of 800 px
    // both limits are 200, so it cannot scroll.
    this.world.y = Math.max(lowest, Math.min(Math.max(0, lowest), y));
    this.world.x = (this.width - this.size.width) / 2;
  }

  // ---- guide

  /** Points to the nearest reachable enemy that the hero can defeat. */
  private showGuide(): void {
    const { hp } = this.role;
    const others = this.things.map(({ thing }) => thing);
    const ways = this.things.flatMap((entity) => {
      const { thing } = entity;
      if (thing.type !== RoadThing.Enemy || thing.hp > hp) return [];
      const way = this.wayTo(thing);
      // A walk ends at the first point with something in reach, so a way past any other thing
      // would not lead to this enemy.
      const isFree = way?.every(({ x, y }) => inReach(others, gridToPixel(x, y)).every((one) => one === thing));
      return isFree ? [{ entity, length: way!.length }] : [];
    });
    // Compares the number of grid cells on the way, not the straight distance.
    const [first] = ways.sort((a, b) => a.length - b.length);
    if (!first) return;
    const { x, y } = first.entity;
    this.guideGr.visible = true;
    this.guideGr.setPosition({ x, y: y - 20 });
    pointWith(this.handImg);
  }

  /** Closes the guide after the player's tap. */
  private closeGuide(): void {
    this.guideGr.visible = false;
    // Hiding the hand would not end its animation.
    Tween.removeTweens(this.handImg);
  }

  // ---- walking

  private tapped({ stageX, stageY }: TouchEvent): void {
    if (this.isBusy || !this.run.isRunning) return;
    const at = this.world.globalToLocal(stageX, stageY);
    // Where several things overlap, the one added last is chosen.
    const entity = this.things.findLast((one) => one.holds(at));
    entity?.pulse();
    if (entity?.thing.type === RoadThing.Enemy) this.closeGuide();
    // For a tapped thing the target is its own position, not the tapped point.
    this.walkTo(entity ?? at);
  }

  /**
   * Returns null if there is no road near the target or no way to it, and an empty list if there
   * is nothing to walk. `walkTo` and `showGuide` treat the two differently.
   */
  private wayTo(target: XY): XY[] | null {
    const goal = this.search.nearest(target, BESIDE);
    return goal && this.search.getPathByNode(pixelToGrid(this.role), goal);
  }

  private walkTo(target: XY): void {
    const way = this.wayTo(target);
    if (!way) {
      tip(say('该区域不可前往'));
      return;
    }
    // Without a new destination, the hero continues his walk.
    if (!way.length) return;
    // Replaces a walk in progress; the new way begins at the cell where the hero is now.
    this.path = way.map(({ x, y }) => gridToPixel(x, y));
    this.hasDragged = false;
    this.role.play('m_move_1');
  }

  protected step(ms: number): void {
    // Moves 12% of the remaining distance: from 100 px away by 12 px, then by 10.56 px. This comes
    // before the check for `isBusy`, so the view also follows during a fight.
    if (!this.hasDragged) this.scrollTo(this.world.y + (this.wantedY - this.world.y) * FOLLOW);
    if (this.isBusy || !this.path.length) return;
    this.drawLine();
    const { role } = this;
    const [next] = this.path;
    role.face(next.x);
    const way = Math.hypot(next.x - role.x, next.y - role.y);
    // With 12 px to go and 3 px per step the share is 0.25. The limit of 1 makes the hero land
    // exactly on the point instead of overshooting it.
    const share = Math.min(1, (MOVE_SPEED * ms) / (way || 1));
    role.x += (next.x - role.x) * share;
    role.y += (next.y - role.y) * share;
    // Figures further down the screen are drawn in front, so the order has to be renewed after
    // each move.
    role.zIndex = role.y;
    this.entityGr.sortChildren();
    // Meetings are checked at the points of the path, not between them.
    if (share < 1) return;
    this.path.shift();
    const met = inReach(
      this.things.map(({ thing }) => thing),
      role,
    );
    if (met.length) {
      // Drops the rest of the way, so after the meeting the hero waits for another tap.
      this.path = [];
      void this.meet(this.things.filter(({ thing }) => met.includes(thing)));
    } else if (!this.path.length) role.play('m_stand_1');
    if (!this.path.length) this.lineShape.graphics.clear();
  }

  private drawLine(): void {
    const pen = this.lineShape.graphics.clear();
    // The index counts from the next point, so the dots switch to the other points each time one
    // is reached.
    for (const [i, { x, y }] of this.path.entries())
      if (i % 2) pen.beginFill(0xfff6c8, 0.85).drawCircle(x, y, 5).endFill();
  }

  // ---- meeting

  private async meet(entities: HeroRoadMapEntity[]): Promise<void> {
    // Set before the first wait, so that neither the next step nor a tap can start a second
    // meeting.
    this.isBusy = true;
    const [first] = entities;
    this.role.face(first.x);
    // An enemy in first place is fought alone; whatever else is in reach stays on the map.
    if (first.thing.type === RoadThing.Enemy) await this.fight(first);
    else {
      this.role.play('m_stand_1');
      for (const entity of entities) this.take(entity);
      this.isBusy = false;
    }
  }

  private take(entity: HeroRoadMapEntity): void {
    const { thing } = entity;
    this.flash(GROW, this.role);
    if (thing.equip) this.role.wear(thing.equip);
    this.grow(meet(this.role.hp, thing));
    // Makes a new list without the entity; the loop in `meet` runs over its own list and is not
    // disturbed.
    this.things = this.things.filter((one) => one !== entity);
    entity.removeFromParent();
    GameModules.SoundManager?.PlayEffect('common_levelup_1_mp3');
  }

  /** Resolves after a delay, also while the game is paused. Never resolves after the window has closed. */
  private rest(ms: number): Promise<void> {
    return new Promise((done) => {
      this.AddTimer(ms, 1, () => done());
    });
  }

  private async fight(enemy: HeroRoadMapEntity): Promise<void> {
    const { role } = this;
    // The result is fixed before the animations start; zero means that the hero loses.
    const after = meet(role.hp, enemy.thing);
    role.play('m_attack_1_a', false);
    // Not awaited: the timers set the pace of the fight, whatever the length of the animation.
    void enemy.strike();
    await this.rest(BLOW);
    if (!after) {
      this.hit(enemy, role);
      role.play('die', false);
      await this.rest(REST);
      enemy.stand();
      // The enemy stays in `things` and has to be met again after a revival.
      this.beaten();
      return;
    }
    this.hit(role, enemy);
    GameModules.SoundManager?.PlayEffect('effect_heropath_hit_mp3');
    this.things = this.things.filter((one) => one !== enemy);
    void enemy.die();
    // The label flies for `REST` ms, the same time as the wait below, so the hero's HP rises as it
    // arrives.
    this.energy(enemy.thing.hp, enemy);
    await this.rest(REST);
    this.grow(after);
    // Drops lie where the enemy stood, whatever position they bring along. They are not taken at
    // once but on a later walk.
    for (const drop of enemy.thing.drops ?? []) this.things.push(this.add({ ...drop, x: enemy.x, y: enemy.y }));
    role.play('m_stand_1');
    if (enemy.thing.isBoss) {
      // `isBusy` stays set here, so the hero cannot set off again while the game ends.
      await this.rest(REST);
      this.finish(1);
    } else this.isBusy = false;
  }

  protected override missing(): string {
    return say('守关的首领还没有被打败');
  }

  private grow(hp: number): void {
    this.role.hp = hp;
  }

  /** Animates the enemy's HP towards the hero. */
  private energy(hp: number, { x, y }: XY): void {
    const label = Object.assign(new Label(), {
      text: `+${CommonUtils.overLength(hp)}`,
      size: 34,
      bold: true,
      textColor: 0xb8f08a,
      stroke: 3,
      strokeColor: 0x2a3a24,
    });
    this.vfxGr.addChild(label);
    Object.assign(label, { x: x - 30, y: y - 90 });
    Tween.get(label)
      .to({ x: this.role.x - 30, y: this.role.y - 130 }, REST)
      .call(() => label.removeFromParent());
  }

  /** Plays the attack effect with the scale of the attacker. */
  private hit({ scale }: Fighter, { x, y, facing }: Fighter): void {
    // The size comes from the attacker, but the facing of the one who is hit decides the
    // horizontal direction.
    this.flash(HIT, { x, y }, 'attack_1', { scaleX: scale * facing, scaleY: scale });
  }

  private flash(file: string, { x, y }: XY, clip = 'a_1', size = { scaleX: 0.6, scaleY: 0.6 }): void {
    const effect = SpineHelper.createAsyncSpine(file);
    if (!effect) return;
    Object.assign(effect, { x, y: y - 36, ...size });
    this.vfxGr.addChild(effect);
    // The effect removes itself after one run, so callers need not keep track of it.
    void playOnce(effect, clip).then(() => effect.removeFromParent());
  }

  /** After a revival the hero stands at the start and keeps his HP and equipment. */
  private beaten(): void {
    // The callback runs on a revival. Until then `isBusy` is still set from the fight, and the
    // path was already emptied when the meeting began.
    this.lose(() => {
      this.role.standAt(this.start);
      this.isBusy = this.hasDragged = false;
    });
  }
}
