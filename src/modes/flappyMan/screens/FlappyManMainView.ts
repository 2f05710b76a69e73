/*
 * Draws the flight and feeds it with frames and touches, while the controller owns the rules and
 * the state. Each frame first checks for covering windows, then advances the controller in small
 * steps, and finally places the rider, pillars and props from its data. Events from the controller
 * update score and health, hide collected props and break pillars. OnOpen registers the view with
 * the controller, and OnClose saves and leaves the flight if the view is still registered.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import type { XY } from '../../../core/random/MathUtils';
import { text } from '../../../core/text/words';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { Component, frame, Label, Shape, type TouchEvent, Tween } from '../../../engine';
import { Interruptions } from '../../../ui/interruptions';
import { type SkeletonAnimation, SpineHelper } from '../../../ui/spine';
import { ShowDataKey } from '../../../ui/spine/avatarParts';
import { openWindow } from '../../../ui/windows';
import { GameScoreAddItem } from '../../base/miniGames/GameScoreAddItem';
import { cornersOf } from '../../base/shapes';
import { FlappyManGameController, Phase } from '../FlappyManGameController';
import { FlappyManMountType } from '../mounts';
import { PIPE_OFFSET_X, pieceOf } from '../rules';

/** Maximum distance in px from the rider at which pipes and props have views. */
const SHOW_PIPE_RANGE = 1000;
/**
 * Longest step of the flight in milliseconds, about 16.7.
 */
const STEP = 1000 / 60;
const SOUNDS = 5241;
const [LEVEL, HELP, HURT_EMOJI] = [30080141, 121, 15]; // 第{0}关
/** Speed of the background in px/s. */
const DRIFT = 50;
/**
 * Vertical offsets of the shaken world in px. The last one is 0, so that the world ends at rest.
 */
const SHAKES = [25, -15, 15, -20, 10, -5, 3, 0];
/**
 * Period in milliseconds in which the rider's transparency swings once.
 */
const FLASH = 500;
const PILLARS = ['yjcf_bm_column_1', 'yjcf_bm_column_2'];
const BREAKS = ['sp_yujianchengfeng_column_blue', 'sp_yujianchengfeng_column_red'];

const play = (name: string): void => void GameModules.SoundManager?.PlayEffect(name);

export interface FlappyManPipeView extends FlappyManPipeViewSkin {}
/** A pair of pillars with a gap. */
export class FlappyManPipeView extends Component {
  pipeIdx = -1;
  /** Label with details for testers. */
  private note: Label | undefined;

  /**
   * The position is the middle of the gap, and each pillar moves away from it by half of dis. With
   * dis = 450 they stand at -795 and 795.
   */
  show({ x, y, type, dis }: { x: number; y: number; type: number; dis: number }): void {
    this.setPosition({ x, y });
    this.pipeUp.source = this.pipeDown.source = PILLARS[type];
    this.pipeUp.y = -570 - dis / 2;
    this.pipeDown.y = 570 + dis / 2;
  }

  Init(index: number): void {
    const game = FlappyManGameController.ins();
    const pipe = pieceOf(GameModules.Config, game.data.level).piece[index];
    this.pipeIdx = index;
    this.show({ ...pipe, x: pipe.x + PIPE_OFFSET_X });
    // Views are reused, so visibility is set in both directions. A pillar broken earlier stays
    // away when its pipe comes into range again.
    this.pipeUp.visible = !game.data.brokenUpPipeIndex.includes(index);
    this.pipeDown.visible = !game.data.brokenDownPipeIndex.includes(index);
    if (FlappyManGameController.TestMode) this.describe(pipe);
  }

  private describe({ x, y }: { x: number; y: number }): void {
    // Created at the first use and kept, since the view shows many pipes in turn.
    this.note ??= this.addChild(Object.assign(new Label(), { size: 50, textColor: 0xff0000 }));
    this.note.text = `${this.y}\n${y}\n${this.pipeIdx}-${x + PIPE_OFFSET_X}`;
  }

  /**
   * Changes only the height; x stays as Init has set it. The height follows from the rider's
   * distance, so it needs no clock of its own.
   */
  updatePos(riderX: number, speed: number): void {
    this.y = FlappyManGameController.ins().GetMovePipePosY(riderX, speed, this.pipeIdx);
  }
}

export interface FlappyManCollectionView extends FlappyManCollectionViewSkin {}
export class FlappyManCollectionView extends Component {
  show({ x, y, type }: { x: number; y: number; type: number }): void {
    this.setPosition({ x, y });
    this.img.source = GameModules.Config.FlappyManPropConfig?.[type]?.res ?? null;
    this.img.visible = true;
  }

  Set({ index, beCollected }: { index: number; beCollected: boolean }): void {
    const prop = pieceOf(GameModules.Config, FlappyManGameController.ins().data.level).prop[index];
    this.show({ ...prop, x: prop.x + PIPE_OFFSET_X });
    // Must follow show, which makes the image visible.
    this.img.visible = !beCollected;
  }
}

export interface FlappyManMainView extends FlappyManMainViewSkin {}
/** Screen of the flight with pillars, props, rider, score and health. */
export class FlappyManMainView extends BaseEuiView {
  static override IS_FULL = true;
  static override VIEW_POP_ANIMATION_SHOW = false;
  static override BLOCK_POPUPPACKAGE = true;

  private readonly game = FlappyManGameController.ins();
  private readonly interruptions = new Interruptions(this);
  /** A window covers the flight, which continues with a countdown. */
  private isCovered = false;
  /**
   * Views in range by index in the piece. A view is either in one of these maps or in an idle
   * list, from which it is taken again.
   */
  private readonly pipeViews = new Map<number, FlappyManPipeView>();
  private readonly propViews = new Map<number, FlappyManCollectionView>();
  private readonly idlePipes: FlappyManPipeView[] = [];
  private readonly idleProps: FlappyManCollectionView[] = [];
  /**
   * Distance in px that the background has moved by itself.
   */
  private drifted = 0;
  private stun: SkeletonAnimation | null = null;
  private debug: Shape | undefined;

  protected override initUI(): void {
    this._AddClick(this.backBtn, this.onClickBack);
    this._AddClick(this.btnHelp, this.onClickHelp);
    // Looked up at each touch, because the rider can be missing or have been replaced since the
    // view was built.
    const mount = () => this.game.bird?.mount;
    const isPlaying = (): boolean => this.game.gamePhase === Phase.Playing;
    this.touchGr.SetTouchEvent(
      ({ stageY }: TouchEvent) => mount()?.OnTouchBegin(stageY, isPlaying()),
      ({ stageY }: TouchEvent) => mount()?.OnTouchMove(stageY),
      () => mount()?.OnTouchEnd(),
      0,
      // Two thumbs can take turns. The other mounts follow one finger.
      mount()?.type === FlappyManMountType.TAP ? 2 : 1,
    );
  }

  protected override OnOpen(): void {
    const { game } = this;
    // Without a game there is nothing to show.
    if (!game.isPlaying || !game.bird) {
      this.CloseSelf();
      return;
    }
    GameModules.SoundManager?.LoadEffectAsyncWithSceneId(SOUNDS);
    this.interruptions.begin();
    // Registers this view; OnClose compares it to find out whether the flight still belongs to it.
    game.view = this;
    this.atEachSize(() => {
      // The ground lies at the lower edge of the view, so it has to follow each change of size.
      if (game.bird) game.bird.ground = this.height;
    });
    this.observe(MessageDef.FLAPPYMAN_GAME_UI_UPDATE, this.updateUI);
    this.observe(MessageDef.FLAPPYMAN_GAME_GET_PROP, this.GetProp);
    this.observe(MessageDef.FLAPPYMAN_GAME_BROKEN_PIPE, this.BrokenPipe);
    this.dress();
    this.bg.source = `yjcf_bg_${game.level.styleID}`;
    frame.start(this.onUpdate, this);
    // Fills the screen before the first frame arrives.
    this.updateWorld();
    this.updateUI();
  }

  private dress(): void {
    const { kungfuId, subJob } = GameModules.RoleModel;
    const { appearance } = GameModules.Config.FlappyManMountConfig![this.game.data.bird.mountId]!;
    const look = GameModules.FashionModel.GetInitShowDataByKungfu(kungfuId, subJob);
    // Set before the data, so that a load which finishes at once still starts the animation.
    this.roleSpine.setLoadCallBack(() => this.roleSpine.setAnimtion(0, 'm_stand_1', true));
    // The later entries win over the look of the role: the mount takes the place of the sword, and
    // wuqi is emptied.
    this.roleSpine.setData({ ...look, [ShowDataKey.sword]: appearance, [ShowDataKey.wuqi]: 0 });
    this.emojiBubble.Clear();
  }

  // ---- frames

  /** On slow devices, a frame takes several steps, so that the rider does not fly through a pillar. */
  private onUpdate(): void {
    const { game } = this;
    // Comes before the steps, so that a flight that has just been covered does not move on in this
    // frame.
    this.heedInterruptions();
    // A frame of 40 ms becomes steps of about 16.7, 16.7 and 6.7 ms. The phase is checked before
    // each one, because a step can end the flight or halt it.
    for (let left = frame.step; left > 0 && game.gamePhase === Phase.Playing; left -= STEP) {
      const step = Math.min(STEP, left);
      game.onUpdate(step);
      // The world moves left as the rider flies right: at 250 px/s about 4.2 px in a full step.
      game.data.mainGrPosHCenter -= (game.bird!.speed * step) / 1000;
      this.drifted += (DRIFT * step) / 1000;
    }
    // The steps above may have ended the game and removed the rider.
    if (game.bird) this.updateWorld();
  }

  private heedInterruptions(): void {
    const { game, interruptions } = this;
    if (interruptions.isPaused) {
      // A flight that was already halted or is counting down is left alone, and isCovered stays
      // false. So closing the window starts a countdown here only if this method caused the halt.
      if (game.gamePhase !== Phase.Playing) return;
      game.halt();
      this.isCovered = true;
    } else if (this.isCovered) {
      this.isCovered = false;
      game.countDown();
    }
  }

  private updateWorld(): void {
    const { data, bird } = this.game;
    if (!bird) return;
    // World position of the left edge of the screen. If mainGrPosHCenter is -300, the world is
    // shifted by -300 and the edge lies at 300.
    const left = -data.mainGrPosHCenter;
    this.main.x = -left;
    // Adding left cancels the shift of the world, so only the slow drift remains visible. The
    // remainder keeps it within one tile: with a width of 600, a drift of 650 shows as 50.
    this.bg.x = left - (this.drifted % this.bg.tileWidth);
    const { birdView } = this;
    birdView.setPosition(bird);
    birdView.rotation = bird.rotation;
    birdView.scaleX = birdView.scaleY = bird.scale;
    const full = data.bird.beBlurry ? 0.7 : 1;
    // Swings between half and full opacity, that is from 0.5 to 1, or from 0.35 to 0.7 while the
    // rider is blurry.
    birdView.alpha = bird.isFlashing ? full * (0.75 + 0.25 * Math.cos((frame.now() / FLASH) * 2 * Math.PI)) : full;
    this.updatePipes();
    this.updateProps();
    if (FlappyManGameController.TestMode) this.drawDebug();
  }

  private updatePipes(): void {
    const { data, bird } = this.game;
    const { piece } = pieceOf(GameModules.Config, data.level);
    for (const [index, { x, type }] of piece.entries()) {
      // Table positions begin at PIPE_OFFSET_X. With the rider at 3000, pipes from 2000 to 4000
      // have views, which are 920 to 2920 in the table.
      const isNear = Math.abs(x + PIPE_OFFSET_X - bird!.x) <= SHOW_PIPE_RANGE;
      let view = this.pipeViews.get(index);
      if (isNear && !view) {
        view = this.idlePipes.pop() ?? new FlappyManPipeView();
        this.groupPipes.addChild(view);
        // Sets everything that depends on the index, so nothing of the pipe shown before remains.
        view.Init(index);
        this.pipeViews.set(index, view);
      } else if (!isNear && view) {
        this.pipeViews.delete(index);
        view.removeFromParent();
        this.idlePipes.push(view);
      }
      // Only pipes of type 1 move. This also runs right after Init, so a new view does not appear
      // at its table height first.
      if (isNear && type === 1) view!.updatePos(bird!.x, bird!.speed);
    }
  }

  private updateProps(): void {
    const { data, bird } = this.game;
    // Goes through the collections of the flight instead of the table, because they know what has
    // been collected.
    for (const entry of data.collections) {
      const { x } = pieceOf(GameModules.Config, data.level).prop[entry.index];
      const isNear = Math.abs(x + PIPE_OFFSET_X - bird!.x) <= SHOW_PIPE_RANGE;
      const view = this.propViews.get(entry.index);
      if (isNear && !view) {
        const shown = this.idleProps.pop() ?? new FlappyManCollectionView();
        this.groupProps.addChild(shown);
        shown.Set(entry);
        this.propViews.set(entry.index, shown);
      } else if (!isNear && view) {
        this.propViews.delete(entry.index);
        view.removeFromParent();
        this.idleProps.push(view);
      }
    }
  }

  /** Prepares the view for a new level. */
  Reset(): void {
    // The controller's data must already hold the new level, because updateWorld at the end
    // creates views from it.
    for (const view of this.pipeViews.values()) this.idlePipes.push(view);
    for (const view of this.propViews.values()) this.idleProps.push(view);
    this.pipeViews.clear();
    this.propViews.clear();
    // Also takes away score labels and breaking pillars that are still playing in this group.
    this.groupPipes.removeChildren();
    this.groupProps.removeChildren();
    this.updateWorld();
  }

  // ---- what happens

  showGain(points: number, { x, y }: XY): void {
    // Added to the world and not to the screen, so the label stays where the points were gained
    // while the rider flies on.
    const label = this.groupPipes.addChild(new GameScoreAddItem());
    label.setPosition({ x, y });
    label.data = { text: `+${points}` };
    label.PlayAnim();
  }

  showPain(): void {
    this.emojiBubble.ShowEmoji(HURT_EMOJI);
  }

  showStun(): void {
    // Kept for the next stun. If there is no animation, the rider's own one below still plays.
    this.stun ??= SpineHelper.createAsyncSpine('sp_bf_last_stun');
    const { stun, birdView, roleSpine } = this;
    if (stun) {
      birdView.addChild(stun);
      Object.assign(stun, { x: 20, y: -90, scaleX: 0.5, scaleY: 0.5 });
      stun.setAnimation(0, 'a_1', true);
    }
    // Plays once; then the effect is removed and the rider returns to the endless standing
    // animation.
    roleSpine.setAnimtion(0, 'stun', false, () => {
      stun?.removeFromParent();
      roleSpine.setAnimtion(0, 'm_stand_1', true);
    });
  }

  private GetProp(index: number): void {
    const { type } = pieceOf(GameModules.Config, this.game.data.level).prop[index];
    play(type ? 'effect_temple_yjcf_prop_mp3' : 'effect_temple_yjcf_score_mp3');
    const view = this.propViews.get(index);
    // A prop without a view needs nothing here, since Set reads beCollected when a view is made.
    if (view) view.img.visible = false;
  }

  private BrokenPipe(index: number, isUpper: boolean): void {
    const view = this.pipeViews.get(index);
    // Out of range there is nothing to break on screen, and Init leaves out the broken pillar
    // later.
    if (!view) return;
    const image = isUpper ? view.pipeUp : view.pipeDown;
    image.visible = false;
    const { type } = pieceOf(GameModules.Config, this.game.data.level).piece[index];
    const ruin = SpineHelper.createAsyncSpine(BREAKS[type]);
    if (ruin) {
      this.groupPipes.addChild(ruin);
      // The pillar's position is relative to its pipe, so both heights are added to place the ruin
      // in the group. A negative scaleY mirrors it for the upper pillar.
      ruin.setPosition({ x: view.x, y: view.y + image.y });
      ruin.scaleY = isUpper ? -1 : 1;
      void ruin
        .setAnimation(0, 'a_2', false)
        .waitPlayEnd()
        .then(() => ruin.removeFromParent());
    }
    play('effect_temple_yjcf_crash_mp3');
    this.ShakeScreen();
  }

  private ShakeScreen(): void {
    // Replaces a shake that is still running and starts from 0, so that crashes in quick
    // succession do not add up. Only y is animated, because updateWorld sets x in each frame.
    const shake = Tween.get(this.main, { override: true }).set({ y: 0 });
    for (const y of SHAKES) shake.to({ y }, 1000 / 30);
  }

  private updateUI(): void {
    const { data } = this.game;
    this.score.text = String(data.score);
    // The title uses totalLevel, since level goes back after the last one.
    this.levelTitle.text = text(LEVEL, data.totalLevel);
    this.listHealth.updateData(
      Array.from({ length: Math.max(0, data.bird.health) }, () => ({ res: 'bwzg_icon_xing' })),
    );
  }

  /** Draws the collision shapes for testers. */
  private drawDebug(): void {
    const { bird } = this.game;
    this.debug ??= this.main.addChild(new Shape());
    const pen = this.debug.graphics.clear().lineStyle(1, 0x000000, 0.5);
    pen.drawCircle(bird!.x, bird!.y, 30);
    // Covers just the pipes that have views.
    const near = [...this.pipeViews.keys()].flatMap((index) => this.game.getPipeColliderData(index));
    for (const box of [...bird!.GetManCollider(), ...near]) {
      const corners = cornersOf(box);
      // Starting at the last corner closes the outline with the four lines that follow.
      pen.moveTo(corners[3].x, corners[3].y);
      for (const { x, y } of corners) pen.lineTo(x, y);
    }
  }

  // ---- buttons

  private onClickBack(): void {
    // Ignored during a countdown or a halt, so the pause window cannot open twice.
    if (this.game.gamePhase !== Phase.Playing) return;
    this.game.halt();
    openWindow('FlappyManPausePanelView');
  }

  private onClickHelp(): void {
    if (this.game.gamePhase > Phase.Playing) return;
    this.game.halt();
    // The flight goes on with a countdown once the help is closed.
    GameModules.UserTips.showHelpContent(HELP, () => this.game.countDown());
  }

  protected override OnClose(): void {
    // The frame handler goes first, so no frame can touch parts that are released below.
    frame.stop(this.onUpdate, this);
    this.interruptions.end();
    Tween.removeTweens(this.main);
    this.roleSpine.Dispose();
    const { game } = this;
    // Also true if OnOpen closed the view before registering it. Then there is no flight of this
    // view to save or leave.
    if (game.view !== this) return;
    // The window was closed by other code: the run remains saved.
    game.view = null;
    // Saved before ExitGame, while the run is still loaded.
    game.SaveLocalGameData();
    game.ExitGame();
  }
}
