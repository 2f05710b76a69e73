/*
 * Shows the player's stage with its attributes, tasks and experience, and leads through the
 * breakthrough to the next one. The path runs from prepare over the choice of items to
 * breakThrough, which sends the request; showOutcome then plays the scene and opens the result,
 * and endScene brings back the normal view. The static isPlayAni links these steps: while it is
 * true, refresh does nothing. Each way out has to pass through endScene or OnClose, which clear
 * the flag and end the held-back interruptions.
 */
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { DisplayUtils } from '../../core/effects/DisplayUtils';
import { Item } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { RedTrees, treeWith } from '../../core/red/trees';
import { text, tip } from '../../core/text/words';
import { TimerManager } from '../../core/timers/TimerManager';
import { UIUtils } from '../../core/ui/UIUtils';
import { Util } from '../../core/util/Util';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { type DisplayObject, Ease, Tween } from '../../engine';
import { Interruptions } from '../../ui/interruptions';
import { UserWarn } from '../../ui/popups/warn/UserWarn';
import type { Stack } from '../../ui/rows';
import { RoleShowSpine, ShowDataKey } from '../../ui/spine';
import { openWindow, showWayTo } from '../../ui/windows';
import type { AttrStep } from '../formation/rules';
import { checkTaskComplete, currentStage, rateOf, stageRow } from './breakthrough';
import { playTribulation, prepareTribulation } from './tribulation';

const STAGE_SOURCE = 5;
const NOT_READY = 30031209; // 修为、等级或任务还没有达成
const ASK = 30032735; // 本次突破的成功率为{0}%，突破之后便要面对天劫，确定要突破吗？
const ASK_QUIET = 30032734; // 本次突破的成功率为{0}%，确定要突破吗？
const ASK_TITLE = 30032726; // 提示
const ASK_MORE = 30032779; // 突破失败会损失少量修为
const SURE = 10_000;
const PAUSE = 500;
const SIT = 'm_stand_2';
const SOUNDS = 12;
/** Vertical position of the figure at rest, and its offset from the centre during the breakthrough, in px. */
const [REST, ARENA] = [420, 130];

export interface RealmView extends RealmViewSkin {}
/** The player's stage, and the breakthrough to the next one. */
export class RealmView extends BaseEuiView {
  static override IS_FULL = true;
  static override BLOCK_POPUPPACKAGE = true;
  static override WAITS_FOR_PICTURES = true;
  /** True during the animation of the breakthrough. The main screen then plays no sounds. */
  static isPlayAni = false;
  static checkTaskComplete = checkTaskComplete;
  /**
   * The red point uses the same test as the button, so it appears exactly when a breakthrough can
   * be started.
   */
  static checkRealmRedPoint = checkTaskComplete;

  private role: RoleShowSpine | undefined;
  /** Rewards and news wait for the result of a breakthrough, and the window stays open during a reconnection. */
  private readonly interruptions = new Interruptions(this);

  protected override initUI(): void {
    this._AddClick(this.returnBtn, this.CloseSelf);
    this._AddClick(this.breakthroughBtn, this.prepare);
    this._AddClick(this.talentBtn, () => openWindow('FateNewTalentPanel'));
    this._AddClick(this.kungfuBtn, () => openWindow('RoleMainWin'));
    this._AddClick(this.routeBtn, () => openWindow('RealmRouteView'));
    UIUtils.setIncludeInLayoutVisible(this.rebornBtn, false);
  }

  protected override OnOpen(): void {
    // Has to be cleared before the refresh below, which returns at once while the flag is true.
    RealmView.isPlayAni = false;
    this.clearScene();
    GameModules.SoundManager?.LoadEffectAsyncWithSceneId(SOUNDS);
    // Experience and tasks both decide whether the breakthrough is possible, so a change of either
    // redraws the window.
    this.observe(`${MessageDef.ITEM_UPDATE}${Item.Experience}`, this.refresh);
    this.observe(MessageDef.Game_Task_Update, this.refresh);
    this.observe(MessageDef.CHANGE_IDLE_MAP_ROLE_SHOW, this.showRole);
    this.showRole();
    this.showParts(true);
    this.refresh();
  }

  protected override initRedTarget(): void {
    const { RealmRedTree: tree } = RedTrees;
    this.bindRedNode(tree, 'FateTalentTab', this.talentBtn);
    this.bindRedNode(treeWith('Kungfu'), 'Kungfu', this.kungfuBtn);
    this.bindRedNode(tree, 'RealmBtn', this.breakthroughBtn);
    this.bindRedNode(tree, 'RebornSim', this.rebornBtn);
  }

  protected override OnClose(): void {
    // The figure is released here and created again by showRole on the next opening.
    this.role?.Dispose();
    this.role?.removeFromParent();
    this.role = undefined;
    // Apply the new attributes even if the player leaves during the animation.
    if (RealmView.isPlayAni) dispatch(MessageDef.ATTR_CHANGE, STAGE_SOURCE);
    RealmView.isPlayAni = false;
    // Also needed when the window closes in the middle of a breakthrough; otherwise rewards and
    // news would stay held back.
    this.interruptions.end();
  }

  private showRole(): void {
    // The figure is created once per opening; later calls, such as after a change of looks, only
    // give it new data.
    if (!this.role) {
      this.role = new RoleShowSpine();
      // Keep the companion visible when the camera zooms in.
      this.role.spiriteOffset.x = -190;
      this.roleGroup.addChild(this.role);
      this.role.setLoadCallBack(() => this.role?.setAnimtion(0, SIT, true));
    }
    // Sword 0 overrides the player's own entry, so the seated figure is shown without it.
    this.role.setData({ ...GameModules.FashionModel.GetShowData(), [ShowDataKey.sword]: 0 });
  }

  private refresh(): void {
    // The new stage is not shown before the end of the animation.
    if (RealmView.isPlayAni) return;
    const { RoleModel: role, PlayerInfoModel: player } = GameModules;
    const stage = currentStage();
    const [row, next] = [stageRow(stage), stageRow(stage + 1)];
    showWayTo(this.talentBtn, 'FateNewTalentPanel');
    if (!row) return;
    // The top is reached when the stage has no tasks or no stage follows it.
    const isTop = !row.taskGroup.length || !next;
    this.currentState = isTop ? 'top' : 'climb';
    this.stageLab.text = role.getNameByStage(stage);
    this.nextLab.text = isTop ? '' : role.getNameByStage(stage + 1);
    // Each line pairs the present value with that of the next stage. An attribute that the next
    // stage lacks repeats its present value, and at the top -1 stands in place of a next value.
    const attributes = Object.entries(row.attr).map(
      ([id, val]): AttrStep => ({ id: Number(id), val, val2: isTop ? -1 : (next.attr[id] ?? val) }),
    );
    this.attrList.updateData(attributes);
    // Nothing is left to climb, so the figure moves to the centre and the tasks, experience and
    // rewards are skipped.
    if (isTop) {
      Object.assign(this.ground, this.arena);
      return;
    }
    this.taskList.updateData(row.taskGroup.map((id) => ({ id })));
    const { exp, maxExp } = player.getPlayerExp();
    // Experience can exceed what the stage needs; the bar then stays full.
    this.expBar.setProgress(Math.min(exp, maxExp), maxExp);
    this.levelLab.text = `${player.playerInfo?.level ?? 1}/${text(30020021, row.levelMax)}`; // {0}级
    this.rewardList.updateData(next.rewards);
    // Grey only signals that something is missing. The button still takes taps, and prepare
    // answers them with a tip.
    Util.setGray(this.breakthroughBtn, !checkTaskComplete());
  }

  // ---- breakthrough

  private prepare(): void {
    if (!checkTaskComplete()) {
      // Points to what is missing: the experience bar swells and shrinks back while its flash
      // lights up briefly.
      Tween.get(this.expBar, { override: true })
        .to({ scaleX: 1.03, scaleY: 1.3 }, 200, Ease.sineOut)
        .to({ scaleX: 1, scaleY: 1 }, 200, Ease.sineIn);
      Tween.get(this.expFlash, { override: true }).to({ alpha: 0.3 }, 200).to({ alpha: 0 }, 200);
      tip(NOT_READY);
      return;
    }
    openWindow('RealmPropChoosePanel', (props: number[]) => {
      const { sum } = rateOf(props);
      const go = () => this.breakThrough(props);
      // At 10000, which is 100%, there is nothing to warn about, so the question is skipped.
      if (sum >= SURE) {
        go();
        return;
      }
      // The question mentions the tribulation only if the next stage has a `show` value.
      const question = stageRow(currentStage() + 1)?.show ? ASK : ASK_QUIET;
      const options = { title: text(ASK_TITLE), desc3: text(ASK_MORE) };
      // A sum of 6550 appears as 65.5 in the question.
      const words = text(question, sum / 100);
      UserWarn.ins().showCheckBox('RealmBreakthrough', words, { func: go }, null, 'checkBox', options);
    });
  }

  private showParts(shown: boolean): void {
    for (const part of [this.breakthroughBtn, this.infoGroup, this.rightGroup, this.returnBtn]) part.visible = shown;
  }

  private breakThrough(props: readonly number[]): void {
    // Set before the request goes out, so that updates arriving with the answer cannot reveal the
    // new stage early.
    RealmView.isPlayAni = true;
    this.interruptions.begin();
    this.showParts(false);
    const items = props.map((id): Stack => ({ id, count: 1 }));
    // Exactly one of two ways follows: an answer starts the scene, while a refusal or lost
    // connection goes straight to endScene, which counts as not won.
    GameModules.RoleModel.sendStageUpgrade(
      items,
      (before, won, rewards) => void this.showOutcome(before, won, rewards),
      // Restore the buttons after a refusal or lost connection.
      () => this.endScene(),
    );
  }

  private async showOutcome(before: number, won: boolean, rewards: { items?: Stack[] }): Promise<void> {
    const { strike, overlay, plain, life, role, night } = this;
    // A stage without a row or a `show` value gets 0, which means no storm.
    const show = stageRow(before)?.show ?? 0;
    // Handed to the scene as its reaction to a hit: a white-out that fades within 300 ms, and a
    // shake of the window.
    const onHit = () => {
      Tween.get(this.flash, { override: true }).set({ alpha: 1 }).to({ alpha: 0 }, 300);
      DisplayUtils.shakeIt2(this, 1);
    };
    const scene = { role, strike, overlay, plain, life, onHit };
    // Prepared before enterScene, because that makes the scene group visible as soon as the figure
    // arrives.
    prepareTribulation(scene, show);
    await this.enterScene(show > 0);
    await playTribulation(scene, show, won);
    // The sky clears only after a success; after a failure it stays dark until clearScene resets
    // it.
    if (won) Tween.get(night, { override: true }).to({ alpha: 0 }, PAUSE);
    TimerManager.ins().doTimer(
      PAUSE,
      1,
      () => {
        const { kungfuId, subJob } = GameModules.RoleModel;
        if (won) GameModules.SoundManager?.PlayEffect(`stage_role_${kungfuId}${subJob}_mp3`);
        // The result window ends the scene when it closes. If it does not open, that callback
        // would not come, so endScene is called directly; without it the buttons would stay
        // hidden.
        const shown = openWindow('RealmBreakthroughView', won, before, rewards, () => this.endScene(won));
        if (!shown) this.endScene(won);
      },
      this,
    );
  }

  /**
   * Calculated at each use, since it depends on the window's current height: a height of 1200
   * gives a top of 730.
   */
  private get arena() {
    return { top: this.height / 2 + ARENA, scaleX: 1.3, scaleY: 1.3 };
  }

  /** Moves the figure to the centre. Before a thunderstorm, the sky becomes dark. */
  private enterScene(isStorm: boolean): Promise<void> {
    const { ground, night } = this;
    Tween.get(night, { override: true }).to({ alpha: isStorm ? 1 : 0 }, PAUSE);
    // Resolves when the figure has arrived, so that showOutcome does not start the tribulation
    // during the move.
    return new Promise((arrived) => {
      Tween.get(ground, { override: true })
        .to(this.arena, PAUSE, Ease.sineOut)
        .call(() => {
          this.sceneGroup.visible = true;
          arrived();
        });
    });
  }

  private clearScene(): void {
    const { ground, night, flash } = this;
    // Running tweens must stop first, or they would go on changing the values that are reset
    // below.
    for (const part of [ground, night, flash]) Tween.removeTweens(part);
    Object.assign(ground, { top: REST, scaleX: 1, scaleY: 1 });
    night.alpha = flash.alpha = 0;
    this.sceneGroup.visible = false;
  }

  private endScene(won = false): void {
    // Announces the attributes now, because refresh and others were kept waiting during the
    // animation.
    dispatch(MessageDef.ATTR_CHANGE, STAGE_SOURCE);
    // Must come before the refresh below, which would otherwise return without showing the new
    // stage.
    RealmView.isPlayAni = false;
    this.interruptions.end();
    // The window may have been closed in the meantime; then only the flag and the interruptions
    // need settling, and the view is left alone.
    if (!this.isShow()) return;
    this.clearScene();
    this.showParts(true);
    this.refresh();
    // Returns the figure to its seated loop, whatever pose the scene left it in.
    this.role?.setAnimtion(0, SIT, true);
    if (won) GameModules.SoundManager?.PlayEffect('common_levelup_2_mp3');
  }

  GetGuideTarget(): Record<number, DisplayObject> {
    return { 1: this.breakthroughBtn, 2: this.talentBtn };
  }
}
