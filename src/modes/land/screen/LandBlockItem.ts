/*
 * Draws one plot of the farm and turns taps on it into windows or requests. `init` takes the
 * plot's data, resets the timers and shows the lock, an empty bed, a pause, a growing or ripe
 * crop, or a robbery. Countdown labels call `refresh`, which reads the plot from the model and
 * runs `init` again, while `onUpdate` only moves the bars in between. The last stage drawn decides
 * whether growth is animated, and a shared flag blocks taps during animations.
 */
import { chain } from '../../../core/effects/chain';
import { GameModules } from '../../../core/modules/GameModules';
import { text, tip } from '../../../core/text/words';
import { Component, type DisplayObject, Ease, Event, type Image, Tween } from '../../../engine';
import { CountDownLabel } from '../../../ui/progress';
import { playOnce } from '../../../ui/spine';
import { openWindow } from '../../../ui/windows';
import { now } from '../model/LandState';
import { type Crop, cropOf, FIRST_MAGIC, harvestOf, isMagic, isRipe, type LandBlock } from '../rules';
import { resultOf } from './results';

/** A plot of the shown farm. */
export interface BlockInfo extends LandBlock {
  isUnlock: boolean;
  ratSkin: number;
  oldRewardId: number;
}

/**
 * The order matters: stages are compared to detect growth, and a stage minus one is the index of
 * the crop's picture.
 */
enum Stage {
  Empty,
  Sprout,
  Growing,
  Ripe,
}

const LAND_LEVEL = 30031914; // 灵田{0}级可开垦
const LEAVE_SOME = 30031940; // 主人所剩不多，留一些吧
const ALL = 10_000;
const POP = 300;
/** Window and target number of the guide step that points at a plot, which may still be animated. */
const [FARM_WINDOW, FERTILISING] = [201, 2];

export const wobble = (image: Image): void => {
  const size = (x: number, y: number) => ({ scaleX: x, scaleY: y });
  chain(
    image,
    [
      [6, size(0.98, 1.04), Ease.cubicOut],
      [4, size(1.07, 0.91)],
      [6, size(1.09, 0.89), Ease.cubicOut],
      [4, size(1, 1), Ease.cubicOut],
    ],
    true,
  );
};

export interface LandBlockItem extends LandBlockItemSkin {}
/** A plot with its crop and a possible thief. */
export class LandBlockItem extends Component {
  info: BlockInfo | undefined;
  /** True during an animation. Taps are ignored then. */
  protected _isPlayingAni = false;
  /** True while `playUnlockAni` is running. It draws the plot at its end. */
  private isUnlocking = false;
  /** Growth stage that was displayed last; `noStage` at first. */
  protected _cropState = -1;
  /** A change from this stage is not animated. */
  protected readonly noStage: number = -1;
  /**
   * Nodes whose pop animation is still running, so that a redraw does not start it again.
   */
  private readonly popping = new Set<DisplayObject>();

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.stealRing.Init(-90, 270, true);
    // At most one of these is visible for a drawn crop. While it grows none is, so the crop's
    // picture does not catch taps.
    this.cropsItem.controls = [this.harvestBtn, this.stealBtn, this.banGr];
    const taps: [DisplayObject, (info: BlockInfo) => void][] = [
      [this.lockGr, (info) => this.tellLevel(info)],
      [this.plantBtn, ({ index }) => openWindow('LandPlantSelectPanel', index)],
      [this.harvestBtn, (info) => this.harvest(info)],
      [this.stealBtn, ({ index }) => openWindow('LandCropDetailPanel', index)],
      [this.stealingGr, (info) => this.showRobber(info)],
      [this.banGr, () => tip(LEAVE_SOME)],
    ];
    // Taps do nothing before the first `init`, as there is no plot to act on.
    for (const [target, act] of taps) target.addClickEvent(() => this.info && !this._isPlayingAni && act(this.info));
    this.growingGr.addClickEvent(() => {
      const isGuided = GameModules.GuideUtil?.isPointingAt(FARM_WINDOW, FERTILISING);
      if (this.info && (!this._isPlayingAni || isGuided)) openWindow('LandSpeedUpPanel', this.info.index);
    });
    this.addEventListener(Event.REMOVED_FROM_STAGE, () => Tween.removeTweens(this.robberImg), this);
  }

  private get isOwn(): boolean {
    return GameModules.LandModel.checkIsSelfLand();
  }

  private tellLevel({ index }: BlockInfo): void {
    const needed = this.levelNeeded(index);
    if (this.isOwn && needed !== undefined) tip(LAND_LEVEL, needed);
  }

  private levelNeeded(index: number): number | undefined {
    const { PlantBaseConfig: base } = GameModules.Config;
    return isMagic(index) ? base?.magicFieldCond[index - FIRST_MAGIC] : base?.fieldCondition[index];
  }

  private harvest({ index, robber }: BlockInfo): void {
    if (robber) openWindow('LandStealingDetailPanel', index);
    else {
      // The button goes at once, without waiting for an answer. The request harvests more than
      // this plot, so it needs no index.
      this.setNodeVisWithAni(this.harvestBtn, false);
      GameModules.LandModel.sendPlantHarvestAll();
    }
  }

  private showRobber({ index, robber }: BlockInfo): void {
    // Asks about the robber's id, not the farm's owner: the player's own mice open the crop's
    // details, those of others the robbery window.
    const isMine = GameModules.LandModel.checkIsSelfLand(robber?.dbid ?? '');
    openWindow(isMine ? 'LandCropDetailPanel' : 'LandStealingDetailPanel', index);
  }

  // ---- drawing

  init(info: BlockInfo): void {
    this.info = info;
    if (this.isUnlocking) {
      if (this.isOwn) return;
      // The plot of a neighbour hides the animation, which would then never end.
      this.lockSp.stop();
    }
    const { isUnlock, index, rewardId } = info;
    // Timers of the previous state go first, so that a countdown for an earlier crop cannot redraw
    // the new one.
    for (const label of [this.growTime, this.stealTime, this.cdTime]) {
      label.SetCallbackFunc(null);
      label.Stop();
    }
    this.lockGr.visible = !isUnlock;
    this.blockGr.visible = isUnlock;
    this.cdGr.visible = false;
    this.bedImg.alpha = isUnlock ? 1 : 0.75;
    this.showDecoration(isUnlock);
    if (!isUnlock) {
      this.lockLab.alpha = 1;
      this.lockLab.text = text(LAND_LEVEL, this.levelNeeded(index) ?? 0);
      this.lockSp.setAnimation(0, 'a_1', true);
      return;
    }
    const isPlanted = rewardId > 0;
    const crop = cropOf(GameModules.Config, info);
    // Without a row, the server knows a crop that the tables do not have.
    this.cropsItem.visible = isPlanted && !!crop;
    this.setNodeVisWithAni(this.plantBtn, !isPlanted && this.isOwn && !isMagic(index));
    if (!isPlanted || !crop) this.hideCrop();
    const stage = !isPlanted ? Stage.Empty : crop ? this.showCrop(info, crop) : undefined;
    // An unknown crop leaves the last stage as it was. On other farms the stage is forgotten, so
    // coming back to the own farm does not look like growth.
    if (stage !== undefined) this._cropState = this.isOwn ? stage : this.noStage;
  }

  protected showDecoration(_isUnlock: boolean): void {}

  private hideCrop(): void {
    const { growingGr, harvestBtn, stealingGr, stealBtn, banGr } = this;
    for (const part of [growingGr, harvestBtn, stealingGr, stealBtn, banGr]) part.visible = false;
    Tween.removeTweens(this.robberImg);
  }

  private showCrop(info: BlockInfo, crop: Crop): Stage {
    const { LandModel: model, Config } = GameModules;
    if (model.checkIsInCd(info)) {
      this.rest(info, crop);
      // A pause counts as empty, which for a magic plot equals `noStage`: its next crop appears
      // without the growth effect.
      return Stage.Empty;
    }
    const { robber, finishTime, oldRewardId, index } = info;
    const ripe = isRipe(info, now());
    this.growingGr.visible = !ripe;
    this.setNodeVisWithAni(this.harvestBtn, ripe && this.isOwn);
    let stage = Stage.Ripe;
    if (ripe) this.harvestBtn.label = `x${harvestOf(info, crop, model.getHarvestBonus())}`;
    else {
      // With a growth time of 600 s and 150 s left, the share is 1 - 150 / 600 = 0.75. This is
      // compared as 7500 with the sprout rate, and the bar shows 75.
      const share = 1 - (finishTime - now()) / (crop.growTime * 1000);
      stage = share * ALL > (Config.PlantBaseConfig?.sproutTimeRate ?? 0) ? Stage.Growing : Stage.Sprout;
      this.growBar.setProgress(Math.floor(100 * share), 100);
      this.countDown(this.growTime, finishTime);
    }
    // Needs a known earlier stage: on a normal plot, 0 to 1 and 1 to 2 are animated, but the first
    // drawing from -1 is not.
    const isGrown = this.isOwn && this._cropState > this.noStage && stage > this._cropState;
    if (isGrown) void this.playGrowupSp();
    const picture = (one: Crop | undefined): [string, number] => [
      one?.resources[stage - 1] ?? '',
      stage === Stage.Sprout ? 0.5 : 1,
    ];
    const old = oldRewardId > 0 ? cropOf(Config, { index, rewardId: oldRewardId }) : undefined;
    if (old) {
      const pause = resultOf(oldRewardId).image ? 800 : 500;
      // Shows the original crop first and swaps in the better one after the pause. Without
      // animation `init` calls back at once, so only the better crop is seen.
      this.cropsItem.init(...picture(old), isGrown, () => this.cropsItem.init(...picture(crop)), pause);
    } else this.cropsItem.init(...picture(crop), isGrown);
    const isStealable = ripe && !this.isOwn && !robber;
    const isSpared = model.checkStealBanRate(info);
    this.stealBtn.visible = isStealable && !isSpared;
    this.banGr.visible = isStealable && isSpared;
    this.showThief(info);
    return stage;
  }

  private showThief(info: BlockInfo): void {
    this.stealingGr.visible = !!info.robber;
    if (!info.robber) {
      Tween.removeTweens(this.robberImg);
      return;
    }
    const thieves = GameModules.Config.PlantThiefConfig;
    this.robberImg.source = (thieves?.[info.ratSkin] ?? thieves?.[0])?.picture ?? '';
    wobble(this.robberImg);
    this.countDown(this.stealTime, info.finishTime);
    this.drawRing();
  }

  /** Shows a magic plot during its pause. */
  private rest({ finishTime }: BlockInfo, crop: Crop): void {
    this.hideCrop();
    this.cropsItem.visible = false;
    this.cdGr.visible = true;
    // The finish time covers the pause and the growth after it. If it is 900 s away and the crop
    // grows for 600 s, the pause ends in 300 s.
    this.countDown(this.cdTime, finishTime - crop.growTime * 1000);
    this.drawRest();
  }

  private countDown(label: CountDownLabel, end: number): void {
    label.SetCallbackFunc(this.refresh, this);
    label.SetEndMilliTime(end, CountDownLabel.TIMETEXT_TYPE_DDHH_HHMMSS);
  }

  /** Redraws the plot. */
  refresh(): void {
    const { index } = this.info ?? {};
    const block = index !== undefined && GameModules.LandModel.getCurLandBlockInfo(index);
    // The model's block has no `isUnlock`, so that is kept from the old data. The two zeros drop a
    // former skin and luck result unless the block brings its own, so the swap of crops is not
    // shown again.
    if (block) this.init({ ...this.info!, ratSkin: 0, oldRewardId: 0, ...block });
  }

  /** Called every second. */
  onUpdate(_elapsed: number): void {
    const { info } = this;
    if (!info || info.rewardId <= 0 || info.finishTime <= 0) return;
    if (info.robber) this.drawRing();
    else if (this.cdGr.visible) this.drawRest();
    else if (this.growingGr.visible) this.drawGrowth();
  }

  private drawGrowth(): void {
    const { growTime = 1 } = cropOf(GameModules.Config, this.info!) ?? {};
    this.growBar.value = Math.floor(100 * (1 - (this.info!.finishTime - now()) / (growTime * 1000)));
  }

  private drawRing(): void {
    const whole = (cropOf(GameModules.Config, this.info!)?.stealTime ?? 1) * 1000;
    this.stealRing.value = 1 - (now() - (this.info!.finishTime - whole)) / whole;
  }

  private drawRest(): void {
    const { growTime = 0 } = cropOf(GameModules.Config, this.info!) ?? {};
    const whole = (GameModules.Config.PlantBaseConfig?.magicFieldCd ?? 1) * 1000;
    const left = this.info!.finishTime - now() - growTime * 1000;
    // With 30 s left of a pause of 120 s the bar shows 25. After the pause it keeps its value
    // until the next redraw.
    if (left > 0) this.cdBar.value = (100 * left) / whole;
  }

  // ---- animations

  /** Shows a button with an animation, or hides it. */
  setNodeVisWithAni(node: DisplayObject, isShown: boolean): void {
    if (isShown && this.popping.has(node)) return;
    const isNew = isShown && !node.visible;
    // Hiding a node in the middle of its pop must stop the tween and restore full size, or it
    // would stay small when shown next.
    Tween.removeTweens(node);
    this.popping.delete(node);
    node.scaleX = node.scaleY = 1;
    node.visible = isShown;
    // A node that was already visible is only reset to full size.
    if (!isNew) return;
    this.popping.add(node);
    node.scaleX = node.scaleY = 0.1;
    Tween.get(node)
      .to({ scaleX: 1, scaleY: 1 }, POP)
      .call(() => this.popping.delete(node));
  }

  /**
   * Must be paired with `afterAni`, which lets taps through again.
   */
  beforeAni(): void {
    this._isPlayingAni = true;
    this.setNodeVisWithAni(this.plantBtn, false);
  }

  afterAni(): void {
    this._isPlayingAni = false;
  }

  async playUnlockAni(done?: () => void): Promise<void> {
    this._isPlayingAni = this.isUnlocking = true;
    Tween.get(this.lockLab).to({ alpha: 0 }, 200);
    await this.lockSp.play('a_2', 1).waitTrackDispose();
    // Both flags are cleared before the callback, so an `init` called from it is no longer turned
    // away.
    this._isPlayingAni = this.isUnlocking = false;
    done?.();
  }

  private async playGrowupSp(): Promise<void> {
    this._isPlayingAni = true;
    GameModules.SoundManager?.PlayEffect('effect_landGrowup_mp3');
    // Not awaited: taps wait only for the other effect.
    void playOnce(this.barSp);
    if (await playOnce(this.growSp)) this._isPlayingAni = false;
  }
}

/** A magic plot. Its crops grow without seeds, with a pause after each harvest. */
export class LandBlockItem2 extends LandBlockItem {
  /**
   * Starting at 0 together with `noStage` keeps the change from empty to sprout quiet; from sprout
   * to growing, 1 to 2, is still animated.
   */
  protected override _cropState = 0;
  protected override readonly noStage = 0;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.bedImg.source = 'farm_plot_magic_png';
  }

  protected override showDecoration(isUnlock: boolean): void {
    this.sp.visible = isUnlock;
  }
}
