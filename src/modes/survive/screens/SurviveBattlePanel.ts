/*
 * Runs the survivor battle in a window and connects the shared battle manager with the layers that
 * show it. `OnOpen` prepares the manager, the entities, the map and the progress bar, then starts
 * a run that hands its time to `step`, which cuts it into short pieces for `advance`. The
 * manager's `isPauseGame` is the common switch: the boss banner, the feed and the pause window set
 * it, and `step` does nothing while it is on.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import type { XY } from '../../../core/random/MathUtils';
import { say } from '../../../core/text/say';
import { tip } from '../../../core/text/words';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { Ease, Tween } from '../../../engine';
import { closeWindow } from '../../../ui/entries/questions';
import { openWindow } from '../../../ui/windows';
import { FirstMove, teachToWalk } from '../../base/miniGames/FirstMove';
import { HubRun } from '../../base/miniGames/HubRun';
import { HubGame } from '../../investGame/games';
import { SurviveBattleManager } from '../SurviveBattleManager';
import { SurviveObjectPool } from '../SurviveObjectPool';
import type { WaveRow } from '../tables';

const MUSIC = 10062;
/** Longest step in ms. In a longer one, fast projectiles would pass through enemies. */
const LONGEST_STEP = 40;

/**
 * Merges with the class of the same name, so the parts of the skin are typed members without being
 * declared there.
 */
export interface SurviveBattlePanel extends SurviveBattlePanelSkin {}
/** The survivor game: the field with the player, the waves' progress and the joystick. */
export class SurviveBattlePanel extends BaseEuiView {
  static override IS_FULL = true;
  static override VIEW_POP_ANIMATION_SHOW = false;
  static override BLOCK_POPUPPACKAGE = true;
  static override BLOCK_MARQUEE = true;

  private readonly battleManager = SurviveBattleManager.ins();
  private followPoint: XY = { x: 0, y: 0 };
  private run: HubRun | undefined;

  /**
   * A chapter without waves, or a missing SurviveModel, refuses the window and shows a tip
   * instead.
   */
  static override openCheck(chapter = 1): boolean {
    const canPlay = !!GameModules.SurviveModel?.getChapterCfgMap()[chapter]?.length;
    if (!canPlay) tip(() => say('这一关还没有开放'));
    return canPlay;
  }

  protected override initUI(): void {
    this._AddClick(this.pauseBtn, () => openWindow('SurviveBattlePausePanel'));
    for (const label of [this.debugEnemyCountLabel, this.debugBulletCountLabel, this.debugRewardCountLabel])
      label.visible = GameModules.SurviveModel.isTest;
    this.bossComingGr.visible = false;
  }

  protected override OnOpen(chapter = 1, feedEnd: (() => void) | null = null, isFeedFirstJoin = false): void {
    const manager = this.battleManager;
    this.observe(MessageDef.SURVIVE_BATTLE_PROGRESSBAR_UPDATE, this.onWave);
    this.observe(MessageDef.SURVIVE_BATTLE_PROGRESSBAR_BOSS_DEAD, (id: number) => this.progressBar.bossDead(id));
    this.observe(MessageDef.P2G_WX_DIRECT_AD_MASK_BREAK, this.wxFeedBreak);
    this.observe(MessageDef.TT_FEED_ENTER, this.wxFeedBreak);
    this.observe(MessageDef.TT_FEED_EXIT, this.exitFeedGame);
    manager.playSound(MUSIC);
    manager.init(this, chapter, 1);
    manager.feedGameEndFun = feedEnd;
    manager.isFeedFirstJoin = isFeedFirstJoin;
    // The player is fetched right after this call and used without a check, so the layer must have
    // created it by then. The joystick, the camera and the map all take this same player.
    this.entityLayer.init();
    const player = this.entityLayer.getPlayer()!;
    player.setRocker(this.rocker);
    this.followPoint = player.getEntityPosition();
    this.mapLayer.init(player, GameModules.Config.SurviveRepeatRewardConfig?.[chapter]?.map ?? '');
    // The first choice of a skill pauses the battle before its first step.
    this.atEachSize(() => this.onUpdate());
    this.updateScore();
    this.progressBar.init(chapter, 1);
    this.feedTipGr.visible = false;
    if (feedEnd && isFeedFirstJoin) this.showFeedTip();
    this.run = new HubRun({
      window: this,
      step: (ms) => this.step(ms),
      report: (score, failed) => GameModules.InvestGameModel.sendGameEnd(HubGame.Survive, chapter, score, failed),
    });
    this.run.start();
  }

  // ---- frames

  private step(ms: number): void {
    const manager = this.battleManager;
    if (manager.isPauseGame) return;
    // The player chooses his first skill before he can walk.
    if (FirstMove.isDue(HubGame.Survive)) teachToWalk(this, HubGame.Survive, say('按住屏幕拖动，就能行走'));
    // On a slow device, a frame takes several steps. A choice or the end of the battle stops them.
    const steps = Math.ceil(ms / LONGEST_STEP);
    // A frame of 100 ms gives three steps of about 33 ms, each then multiplied by `manager.speed`.
    // The run and the pause are checked again before each step, because a step itself can end or
    // pause the battle.
    for (let step = 0; step < steps && this.run?.isRunning && !manager.isPauseGame; step++)
      this.advance((ms / steps) * manager.speed);
  }

  private advance(ms: number): void {
    this.battleManager.onUpdate(ms);
    this.mapLayer.onUpdate();
    // The entity layer receives the offset that `showGr` has before this step's camera update,
    // since `onUpdate` moves it only afterwards.
    this.entityLayer.onUpdate(ms, this.showGr.x, this.showGr.y);
    this.onUpdate();
    this.progressBar.onUpdate(ms);
  }

  /** Keeps the player in the middle of the screen. */
  private onUpdate(): void {
    const { entityLayer, followPoint } = this;
    const player = entityLayer.getPlayer()!;
    // Moves the field against the player. With a width of 640 and `player.x` at 1000, `showGr.x`
    // becomes 320 - 1000 = -680, so that point of the field appears at 320. Vertically, the player
    // stays at the height of `followPoint.y`.
    this.showGr.setPosition({ x: this.width / 2 - player.x, y: followPoint.y - player.y });
    if (!GameModules.SurviveModel.isTest) return;
    this.debugEnemyCountLabel.text = say('敌人数量：{0}', entityLayer.GetCurrentEnemyCount());
    this.debugBulletCountLabel.text = say('子弹数量：{0}', entityLayer.GetCurrentBulletCount());
    this.debugRewardCountLabel.text = say('拾取道具数量：{0}', entityLayer.GetCurrentRewardCount());
  }

  private onWave(row: WaveRow): void {
    this.progressBar.nextWave(row);
    if (!row.isBoss) return;
    const { bossComingGr, battleManager } = this;
    // The battle stands still while the banner grows, waits and shrinks, 150 + 1200 + 50 = 1400 ms
    // in all. The callback at the end of the tween lifts the pause again, so the tween must not
    // depend on `step`.
    battleManager.isPauseGame = bossComingGr.visible = true;
    Tween.get(bossComingGr, { override: true })
      .set({ scaleX: 0, scaleY: 0 })
      .to({ scaleX: 1, scaleY: 1 }, 150, Ease.cubicIn)
      .wait(1200)
      .to({ scaleX: 0, scaleY: 0 }, 50, Ease.cubicIn)
      .call(() => {
        battleManager.isPauseGame = bossComingGr.visible = false;
      });
  }

  updateScore(): void {
    this.scoreLab.text = String(this.battleManager.score);
  }

  report(score: number): void {
    this.run?.end(score);
  }

  // ---- in a host's feed

  private showFeedTip(): void {
    this.feedTipGr.visible = true;
  }
  /** The player has opened the game from the feed. */
  private wxFeedBreak(): void {
    this.feedTipGr.visible = false;
    this.battleManager.isPauseGame = false;
  }
  private exitFeedGame(): void {
    this.showFeedTip();
    this.battleManager.isPauseGame = true;
  }

  protected override OnClose(): void {
    this.run?.close();
    // A banner tween that outlived the window would still switch `isPauseGame` in the manager,
    // which other windows and the next battle share.
    Tween.removeTweens(this.bossComingGr);
    for (const window of ['SurviveSelectSkillPanel', 'SurviveBattlePausePanel', 'SurviveRevivePanel'] as const)
      closeWindow(window);
    this.entityLayer.clear();
    this.battleManager.reset();
    SurviveObjectPool.ins().clear();
  }
}
