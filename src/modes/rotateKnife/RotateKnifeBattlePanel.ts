/*
 * Displays an `Arena` and passes the player's input to it. At the beginning, the tables become a
 * new arena whose events start effects, sounds or the end of the game. Each step then copies the
 * direction of the rocker into the arena, lets the arena compute its rules, and draws the
 * resulting state. Drawing keeps no state of its own except for the reused views. The world is
 * shifted so that the player stays in the centre of the screen.
 */
import { GameModules } from '../../core/modules/GameModules';
import type { XY } from '../../core/random/MathUtils';
import { say } from '../../core/text/say';
import { text } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { type Button, Component, type Container, Ease, Image, Tween } from '../../engine';
import { playOnce, SpineHelper } from '../../ui/spine';
import { FirstMove, teachToWalk } from '../base/miniGames/FirstMove';
import { HubGameView } from '../base/miniGames/HubGameView';
import { HubGame } from '../investGame/games';
import { Arena, type Fighter, type Gate, HALF } from './arena';

const [CHAPTER, QUIT] = [30020263, 30100002]; // 第{0}关 / 现在离开就算失败，确定要离开吗？
const HELP_ADVERT = 19;
const [TAKE, CLASH] = ['sp_ui_xuanzhuandaofeng_sq', 'sp_ui_xuanzhuandaofeng_bd'];
/** Distance in px between the pointer and the centre of the screen. */
const POINTER = 290;
/** Size in px of the largest object, so that nothing appears or disappears at the edge of the screen. */
const MARGIN = 90;
/** Vertical offset of the auras from the player's centre in px. */
const AURA = 40;
/** Width in px of the visible ground outside of the walls. */
const EDGE = 60;

export interface RotateKnifeFighter extends RotateKnifeFighterSkin {}
/** A fighter with the number of his knives. */
export class RotateKnifeFighter extends Component {
  show({ x, y, body, knives, direction }: Fighter): void {
    this.x = x;
    this.y = y;
    // This runs for every visible fighter at each drawing, so picture and text are assigned only
    // when they differ.
    if (this.bodyImg.source !== body.res) this.bodyImg.source = body.res;
    // An almost vertical direction keeps the last facing, so the figure does not flip back and
    // forth. For example, 0.05 changes nothing, while -0.6 mirrors the picture.
    if (Math.abs(direction.x) > 0.1) this.bodyImg.scaleX = Math.sign(direction.x);
    const count = String(knives.length);
    if (this.countLab.text !== count) this.countLab.text = count;
  }
}

export interface RotateKnifeFind extends RotateKnifeFindSkin {}
/** Knives that lie on the ground. */
export class RotateKnifeFind extends Component {
  show({ x, y, count }: XY & { count: number }): void {
    this.x = x;
    this.y = y;
    this.countLab.text = count > 1 ? `+${count}` : '';
  }
}

/** Adjusts the number of displayed objects to a list, and reuses them. */
function sync<Item, View extends Component | Image>(
  group: Container,
  items: readonly Item[],
  make: () => View,
  show: (view: View, item: Item) => void,
): void {
  // Views are added but never removed, so a group grows to the highest number of items seen so
  // far. View i shows item i, which may be another object at the next drawing. `show` must
  // therefore set everything that differs between items.
  while (group.children.length < items.length) group.addChild(make());
  for (const [i, view] of (group.children as View[]).entries()) {
    view.visible = i < items.length;
    if (view.visible) show(view, items[i]);
  }
}

/**
 * Returns a factory, which `sync` calls only when a view is missing. The anchor in the middle
 * makes position and rotation refer to the centre, as the arena does.
 */
const picture = (source: string, width: number, height: number) => (): Image =>
  Object.assign(new Image(), { source, width, height, anchorOffsetX: width / 2, anchorOffsetY: height / 2 });

/** Values of a monster whose table row lacks these columns. */
const BODY = { moveSpeed: 200, attackRadius: 150, patrolRadius: 500 };
const [HERO, ENEMY] = ['knife_hero_1', 'knife_foe_1'];

export interface RotateKnifeBattlePanel extends RotateKnifeBattlePanelSkin {}
/** An arena of fighters surrounded by rotating knives. */
export class RotateKnifeBattlePanel extends HubGameView {
  protected readonly game = HubGame.RotateKnife;
  protected override readonly stepMs = 1000 / 60;
  private arena!: Arena;

  protected override initUI(): void {
    this._AddClick(this.returnBtn, () => this.askToLeave(() => 0, text(QUIT)));
    this._AddClick(this.speedBtn, () => this.help(this.speedBtn, () => this.arena.speedUp()));
    this._AddClick(this.superBtn, () => this.help(this.superBtn, () => this.arena.strengthen()));
    // The origin of the arena is its centre. With HALF = 1900 and EDGE = 60, the ground begins at
    // -1960 and is 3920 px wide.
    Object.assign(this.ground, {
      x: -HALF - EDGE,
      y: -HALF - EDGE,
      width: 2 * (HALF + EDGE),
      height: 2 * (HALF + EDGE),
    });
  }

  protected override begin(): void {
    const {
      RotateKnifeBaseConfig,
      RotateKnifeLevelConfig: levels,
      RotateKnifeMonsterConfig: bodies,
    } = GameModules.Config;
    // A chapter without its own row uses the first level, but the arena still receives the real
    // chapter to choose the player's body.
    const level = levels?.[this.chapter] ?? levels![1]!;
    // In the row function, later spreads win: the default values and the picture apply only where
    // the table row has no such column.
    this.arena = new Arena(
      RotateKnifeBaseConfig!,
      level,
      (id) => ({ ...BODY, res: level.monsters.includes(id) ? ENEMY : HERO, ...bodies![id]! }),
      this.chapter,
      Math.random,
      {
        // The position is relative to `auraGr`, which moves with the player, so this effect
        // follows him. The effects of the other events stay where they began.
        taken: () => this.flash(TAKE, { x: 0, y: AURA }, this.auraGr),
        clashed: (at) => this.flash(CLASH, at),
        killed: (enemy) => this.burst(enemy),
        // The arena sends this after it has moved the player, so the effect appears at the gate of
        // arrival.
        jumped: () => this.flash(TAKE, this.arena.player),
        over: (isWon) => this.over(isWon),
      },
    );
    this.titleLab.text = text(CHAPTER, this.chapter);
    for (const button of [this.speedBtn, this.superBtn]) enable(button, true);
    this.rocker.isForbidden = false;
    this.draw();
  }

  protected override OnClose(): void {
    super.OnClose();
    this.effectGr.removeChildren();
    this.auraGr.removeChildren();
  }

  protected step(ms: number): void {
    if (FirstMove.isDue(this.game)) teachToWalk(this, this.game, say('拖动行走，捡起飞刀：刀比对手多，才能打败他'));
    // The direction is set before the step and the drawing follows it, so the picture already
    // shows the result of the current input.
    this.arena.player.direction = this.rocker.getMoveDirection();
    this.arena.step(ms);
    this.draw();
  }

  // ---- display

  private draw(): void {
    const { player, enemies, finds, gates, left } = this.arena;
    const isSeen = ({ x, y }: XY): boolean =>
      Math.abs(x - player.x) < this.width / 2 + MARGIN && Math.abs(y - player.y) < this.height / 2 + MARGIN;
    // The player must stay first: the transparency set below for child 0 is meant for him.
    const fighters = [player, ...enemies.filter(isSeen)];
    this.world.x = this.width / 2 - player.x;
    this.world.y = this.height / 2 - player.y;
    // Gates are not filtered by visibility. Closed ones are faint, and each drawing turns them by
    // 2 degrees, which makes 120 degrees per second at 60 steps.
    sync<Gate, Image>(this.gateGr, gates, picture('knife_gate', 120, 120), (view, { x, y, isOpen }) => {
      Object.assign(view, { x, y, alpha: isOpen ? 1 : 0.35 });
      view.rotation += 2;
    });
    sync(
      this.findGr,
      finds.filter(isSeen),
      () => new RotateKnifeFind(),
      (view, find) => view.show(find),
    );
    sync(
      this.fighterGr,
      fighters,
      () => new RotateKnifeFighter(),
      (view, fighter) => view.show(fighter),
    );
    sync(this.ownKnifeGr, player.knives, picture('knife_own', 28, 72), placeKnife);
    // The knives are filtered one by one instead of by owner, so those of an enemy just beyond the
    // margin still appear.
    sync(
      this.knifeGr,
      enemies.flatMap(({ knives }) => knives).filter(isSeen),
      picture('knife_their', 28, 72),
      placeKnife,
    );
    this.fighterGr.children[0].alpha = left.untouchable ? 0.55 : 1;
    Object.assign(this.speedEff, { visible: left.speed > 0, x: player.x, y: player.y + AURA });
    Object.assign(this.superEff, { visible: left.super > 0, x: player.x, y: player.y + AURA });
    this.auraGr.setPosition(player);
    this.enemyLab.text = say('还剩{0}人', enemies.length);
    // More than one fighter means that an enemy is in view. The empty list then hides the pointer.
    this.point(fighters.length > 1 ? [] : enemies);
  }

  /** Points to the nearest enemy if none is visible. */
  private point(enemies: readonly XY[]): void {
    const { player } = this.arena;
    const ways = enemies.map(({ x, y }) => ({ x: x - player.x, y: y - player.y }));
    // `ways` is a new array, so sorting it does not change the order of the arena's enemies. An
    // empty list gives undefined.
    const way = ways.sort((a, b) => Math.hypot(a.x, a.y) - Math.hypot(b.x, b.y))[0];
    this.pointerImg.visible = !!way;
    if (!way) return;
    // Shortens the way to the radius of the pointer. For (600, 800) the length is 1000 and the
    // share 0.29, so the pointer is 174 px right of the centre and 232 px below it. The length
    // cannot be 0, since only enemies out of view are passed.
    const share = POINTER / Math.hypot(way.x, way.y);
    this.pointerImg.setPosition({ x: this.width / 2 + way.x * share, y: this.height / 2 + way.y * share });
    // With y growing downwards, this gives 0 degrees for an enemy straight above and 90 for one to
    // the right.
    this.pointerImg.rotation = (Math.atan2(way.x, -way.y) * 180) / Math.PI;
  }

  private flash(file: string, { x, y }: XY, group = this.effectGr): void {
    const effect = SpineHelper.createAsyncSpine(file);
    if (!effect) return;
    Object.assign(effect, { x, y, scaleX: 0.6, scaleY: 0.6 });
    group.addChild(effect);
    void playOnce(effect).then(() => effect.removeFromParent());
  }

  private burst({ x, y, body }: Fighter): void {
    this.flash(CLASH, { x, y });
    // The enemy has already left the arena and its view is free for another fighter, so a separate
    // picture plays the fall.
    const shade = picture(body.res, 88, 88)();
    Object.assign(shade, { x, y });
    this.effectGr.addChild(shade);
    Tween.get(shade)
      .to({ y: y - 90, rotation: 220, alpha: 0, scaleX: 0.4, scaleY: 0.4 }, 600, Ease.quadOut)
      .call(() => shade.removeFromParent());
    GameModules.SoundManager?.PlayEffect('effect_knife_kill_mp3');
  }

  // ---- props and end

  private help(button: Button, act: () => void): void {
    if (!this.run.isRunning) return;
    this.run.pause('advert');
    // Wraps both outcomes of the advert. The game resumes in either case, but the help is applied
    // only if the window is still open.
    const seen = (done?: () => void) => (): void => {
      this.run.resume('advert');
      if (this.m_IsOpen) done?.();
    };
    // The button is disabled only here, so it can be used again if the help was not granted.
    const granted = seen(() => {
      act();
      enable(button, false);
    });
    GameModules.AdModel.showRewardAd(HELP_ADVERT, granted, seen(), false);
  }

  protected override missing(): string {
    return say('还剩{0}个对手', this.arena.enemies.length);
  }

  private over(isWon: boolean): void {
    if (isWon) this.finish(1);
    else this.lose(() => this.arena.revive());
  }
}

function placeKnife(view: Image, { x, y, rotate }: XY & { rotate: number }): void {
  view.x = x;
  view.y = y;
  view.rotation = rotate;
}

/** Also greys the advert icon beside the button. */
function enable(button: Button, isEnabled: boolean): void {
  UIUtils.setGray(button.parent, !isEnabled);
  button.touchEnabled = isEnabled;
}
