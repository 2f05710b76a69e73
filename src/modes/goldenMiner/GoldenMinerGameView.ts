/*
 * Draws a level of the mining game and passes the player's taps to `GoldenMinerModel`, which holds
 * all rules and progress. Each frame first advances the model and then copies the rope, the items,
 * the clock and the seat from it. Single events such as a catch, a landed item or a changed score
 * come back as messages and start sounds and tweens. `mines` runs parallel to the model's
 * `mineDatas`, so an index means the same item in both.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { GameConst } from '../../core/constants/GameConst';
import { DateUtils } from '../../core/dates/DateUtils';
import { GameModules } from '../../core/modules/GameModules';
import { MathUtils, type XY } from '../../core/random/MathUtils';
import { text, tip } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { Ease, frame, ItemRenderer, Shape, Tween } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { Interruptions } from '../../ui/interruptions';
import { SpineHelper } from '../../ui/spine';
import { ShowDataKey } from '../../ui/spine/avatarParts';
import { GameScoreAddItem } from '../base/miniGames/GameScoreAddItem';
import { turned } from '../base/shapes';
import { GoldenMinerMineItem } from './GoldenMinerMineItem';
import { MINER_POS, mineOf } from './rules';
import { GoldenMinerPorpType as Prop, GoldenMinerMineItemType as Type } from './tables';

const [LEVEL, NO_BOMB, NO_USE, HELP, SOUNDS] = [30080141, 30080146, 30080147, 119, 5211]; // 第{0}关 / 没有爆竹了 / 钩住东西以后才能用爆竹
const [MISSED, SHOCKED] = [15, 20];
const EXPLOSION = 'sp_ui_haidimizang_bz';
/** Position of an emoji relative to the top of the player's head, in px. */
const BESIDE = { x: 84, y: 64 };
const [ENOUGH, MISSING] = [0x3eed35, 0xff5858];
const GOOSE_STAND = 'm_stand_back_1';
const COUNT_UP = 500;
/** Positions of the rope's knot and the basket, relative to the player's feet. */
const [KNOT, BASKET] = [
  { x: 20, y: -15 },
  { x: -95, y: -8 },
];

const play = (name: string): void => void GameModules.SoundManager?.PlayEffect(name);
const scale = (size: number) => ({ scaleX: size, scaleY: size });

type Held = { id: number; count: number };

export interface GoldenMinerBuffItem extends GoldenMinerBuffItemSkin {}
export class GoldenMinerBuffItem extends ItemRenderer<Held> {
  protected override dataChanged(): void {
    // An id without a row leaves the picture empty instead of failing.
    this.iconImg.source = GameModules.Config.GoldenMinerItemConfig?.[this.data.id]?.icon ?? null;
    this.countLab.text = String(this.data.count);
  }
}

export interface GoldenMinerBuffDescItem extends GoldenMinerBuffDescItemSkin {}
export class GoldenMinerBuffDescItem extends ItemRenderer<Held> {
  protected override dataChanged(): void {
    const { name, desc, icon } = GameModules.Config.GoldenMinerItemConfig![this.data.id]!;
    this.iconImg.source = icon;
    this.nameLab.text = `${text(name)} ×${this.data.count}`;
    this.descLab.text = text(desc);
  }
}

export interface GoldenMinerGameView extends GoldenMinerGameViewSkin {}
/** Screen of the game: the player sits on his sword above the sea and throws the hook. */
export class GoldenMinerGameView extends BaseEuiView {
  static override IS_FULL = true;
  static override VIEW_POP_ANIMATION_SHOW = false;
  static override BLOCK_POPUPPACKAGE = true;
  static override BLOCK_MARQUEE = true;
  static readonly MINER_POS = MINER_POS;

  private readonly model = GameModules.GoldenMinerModel;
  private readonly interruptions = new Interruptions(this);
  /**
   * Same order as `mineDatas`. A slot is undefined if the item was already gone on opening or is
   * flying into the basket; the frame loop skips such slots.
   */
  private mines: (GoldenMinerMineItem | undefined)[] = [];
  private isOpenDescPanel = false;
  private debug: Shape | undefined;

  protected override initUI(): void {
    this._AddClick(this.groupTap, () => this.model.throwHook());
    this._AddClick(this.btnClose, () => this.leave());
    this._AddClick(this.groupTNT, this.onClickBomb);
    UIUtils.SetClickEffect(this.groupTNT, this.groupTNT);
    this._AddClick(this.btnHelp, this.onClickHelp);
    this._AddClick(this.buffGr, this.onClickBuffDesc);
  }

  protected override OnOpen(): void {
    const { model } = this;
    // The screen is useless without a run, and the code below reads the run's data.
    if (!model.isPlaying) {
      this.CloseSelf();
      return;
    }
    this.interruptions.begin();
    this.observe(MessageDef.GOLDEN_MINER_GAME_UI_UPDATE, this.updateUI);
    this.observe(MessageDef.GOLDEN_MINER_ON_CATCH_ITEM, this.onCatchItem);
    this.observe(MessageDef.GOLDEN_MINER_ON_GET_ITEM, this.onGetItem);
    this.observe(MessageDef.APPLICATION_ON_PAUSE, () => model.pauseGame());
    const level = model.getCfgLv();
    this.mines = model.GetGameData().mineDatas.map(({ isVaild }, index) => {
      // In a resumed level, collected items get no figure, but they keep their slot so that the
      // later indexes still fit.
      if (!isVaild) return undefined;
      const item = this.groupMine.addChild(new GoldenMinerMineItem());
      item.setData(level, index);
      return item;
    });
    this.dress();
    this.groupBuffDesc.visible = this.isOpenDescPanel = false;
    this.yulouSpine.loopAnim = 'a_1';
    this.updateUI();
    // Runs until `OnClose` stops it with the same function and owner.
    frame.start(this.onUpdate, this);
    GameModules.SoundManager?.LoadEffectAsyncWithSceneId(SOUNDS);
  }

  /**
   * Read anew for each use, because the goose suit has its own standing animation.
   */
  private get stand(): string {
    const isGoose = GameModules.FashionModel.GetShowData()[ShowDataKey.suitId] === GameConst.GOOSE_SP_SUIT_ID;
    return isGoose ? GOOSE_STAND : 'm_stand_1';
  }

  private dress(): void {
    const none = { [ShowDataKey.sword]: 0, [ShowDataKey.wuqi]: 0, [ShowDataKey.spirit]: 0, [ShowDataKey.wing]: 0 };
    // The callback is set before the data, so that it is in place however quickly the figure
    // loads.
    this.roleSpine.setLoadCallBack(() => this.roleSpine.setAnimtion(0, this.stand, true));
    // `none` comes last so that its zeros replace the worn sword, weapon, spirit and wings.
    this.roleSpine.setData({ ...GameModules.FashionModel.GetShowData(), ...none });
  }

  // ---- frames

  private onUpdate(): void {
    const { model } = this;
    if (!model.isPlaying) return;
    // During an interruption only the level time stands still; the drawing below continues with
    // unchanged values.
    if (!this.interruptions.isPaused) model.LogicOnUpdate(frame.step);
    // The model has to move first, otherwise the rope and the items would be drawn one frame late.
    this.updateHookRop();
    this.updateMines();
    const left = Math.max(0, model.getTimeLlimit() - model.GetGameData().timer);
    // Rounds up to whole seconds: 200 ms left still shows one second, and zero appears only when
    // the time is really over.
    this.labTimer.text = DateUtils.format_3(Math.ceil(left / 1000) * 1000);
    this.updateSeat();
    if (model.testMode && AppInfo.testMode) this.updateDrawDebug();
  }

  /** Moves the rope and the basket with the sword, on which the player stands. */
  private updateSeat(): void {
    const { groupMiner, roleSpine, imgKnot, yulouGr } = this;
    const seat = SpineHelper.getBonePosInNode(this.spSward, 'seat', groupMiner);
    // Without the bone there is no reference point, so everything stays where it was.
    if (!seat) return;
    roleSpine.setPosition(seat);
    // The seat is measured inside `groupMiner`, but the knot and the basket are positioned from
    // outside it, so the position of the group is added.
    imgKnot.setPosition({ x: groupMiner.x + seat.x + KNOT.x, y: groupMiner.y + seat.y + KNOT.y });
    // The basket follows the sword only up and down; its x depends on the group alone.
    yulouGr.setPosition({ x: groupMiner.x + BASKET.x, y: groupMiner.y + seat.y + BASKET.y });
  }

  /**
   * Stretches the rope picture between the miner and the hook. The anchor is at half the height,
   * so the picture is placed at the midpoint and turned around it: a rope of 100 px has its anchor
   * at 50.
   */
  private updateHookRop(): void {
    const tip = this.model.getHookPos();
    const angle = this.model.getHookUseAng();
    const length = MathUtils.getDistance(MINER_POS.x, MINER_POS.y, tip.x, tip.y);
    const { imgLine, imgHook } = this;
    imgLine.height = length;
    imgLine.anchorOffsetY = length / 2;
    imgLine.setPosition({ x: (MINER_POS.x + tip.x) / 2, y: (MINER_POS.y + tip.y) / 2 });
    imgLine.rotation = imgHook.rotation = angle;
    imgHook.setPosition(tip);
  }

  private updateMines(): void {
    const { model } = this;
    const { mineDatas, catchIdx, catchOffset, timer } = model.GetGameData();
    for (const [index, item] of this.mines.entries()) {
      if (!item) continue;
      // An item destroyed on the hook disappears here at once, although the hook is still on its
      // way back.
      item.visible = mineDatas[index].isVaild;
      if (index === catchIdx) {
        const { x, y } = model.getHookPos();
        // `catchOffset` is the hook's position minus the item's at the moment of the catch.
        // Subtracting it keeps the item hanging exactly as it was touched.
        item.setPosition({ x: x - catchOffset.x, y: y - catchOffset.y });
      } else if (item.visible) {
        const { pos, dir, rotate } = model.getItemPos(index, timer);
        item.setPosition(pos);
        // The direction flips only the content, because `scaleX` of the item itself already holds
        // its size.
        item.groupContent.scaleX = dir;
        item.rotation = rotate;
      }
    }
  }

  /** Draws the path of the hook and the areas of the items for testers. */
  private updateDrawDebug(): void {
    const { model } = this;
    const { mineDatas, level, timer } = model.GetGameData();
    const { ropMaxLen } = GameModules.Config.GoldenMinerBaseConfig!;
    // One shape is created on first use, then cleared and redrawn in each frame.
    this.debug ??= this.groupMine.addChild(new Shape());
    const pen = this.debug.graphics.clear();
    const line = (points: readonly XY[], color: number, width: number): void => {
      pen.lineStyle(width, color).moveTo(points[0].x, points[0].y);
      for (const { x, y } of points.slice(1)) pen.lineTo(x, y);
    };
    const farthest = { x: MINER_POS.x, y: MINER_POS.y + ropMaxLen };
    // The green line shows how far the hook could reach in this direction, the red one where it is
    // now.
    line([MINER_POS, turned(farthest, MINER_POS, model.getHookUseAng())], 0x00ff00, 1);
    line([MINER_POS, model.getHookPos()], 0xff0000, 2);
    for (const [index, { isVaild }] of mineDatas.entries()) {
      if (!isVaild) continue;
      const { pos, rotate } = model.getItemPos(index, timer);
      const { width, height } = mineOf(GameModules.Config, level, index);
      const corners = model.getPolygon(pos, width, height, rotate);
      // The first corner is repeated at the end to close the outline.
      line([...corners, corners[0]], 0x00ff00, 1);
    }
  }

  // ---- display

  private updateUI(gain = 0): void {
    const { model } = this;
    const { level, prop, score } = model.GetGameData();
    this.labLevel.text = text(LEVEL, level);
    this.labTarScore.text = String(model.getTargetScore(level));
    this.labTNTCount.text = String(prop[Prop.bomb] ?? 0);
    this.listBuff.updateData(this.buffs());
    // The hidden list is left alone, since `onClickBuffDesc` fills it when the panel opens.
    if (this.isOpenDescPanel) this.listBuffDesc.updateData(this.buffs());
    // The score already contains the gain, so counting starts at `score - gain`.
    if (gain > 0) this.PlayAddScoreEff(score - gain, score);
    else this.showScore(score);
  }

  /**
   * Lists the owned items for both buff lists. Bombs are left out because they have their own
   * counter, and the ids become numbers again because object keys are strings.
   */
  private buffs(): Held[] {
    return Object.entries(this.model.GetGameData().prop).flatMap(([id, count]) =>
      Number(id) !== Prop.bomb && count > 0 ? [{ id: Number(id), count }] : [],
    );
  }

  private showScore(score: number): void {
    const { model } = this;
    this.labCurScore.text = String(score);
    this.labCurScore.textColor = score >= model.getTargetScore(model.GetGameData().level) ? ENOUGH : MISSING;
  }

  /** Counts the displayed score up to its new value, fast at first. */
  private PlayAddScoreEff(from: number, to: number): void {
    const label = this.labCurScore;
    // A new gain replaces a running count. The label may have been enlarged at that moment, so its
    // scale is reset first.
    const steps = Tween.get(label, { override: true }).set(scale(1));
    let [shown, before] = [from, 0];
    this.showScore(from);
    // Only 20 of 30 parts are used: they cover about 96 % of the way, and the last step below sets
    // the exact score. From 100 to 200, the first part is about 0.097 and shows 109.
    for (let k = 1; k <= 20; k++) {
      const part = Ease.cubicOut(k / 30);
      const value = from + Math.floor(part * (to - from + 1));
      // Small gains repeat the same number. Such a step is dropped and `before` stays, so its time
      // goes to the next visible step.
      if (value === shown) continue;
      // Half of the step is for growing, half for shrinking. A part of 0.097 gives about 48 ms, so
      // 24 ms each; a step never takes more than 100 ms.
      const half = Math.min((part - before) * COUNT_UP, 100) / 2;
      steps
        .to(scale(1.2), half)
        .call(() => this.showScore(value))
        .to(scale(1), half);
      [shown, before] = [value, part];
    }
    steps
      .call(() => this.showScore(to))
      .to(scale(1.5), 100)
      .wait(500)
      .to(scale(1), 100);
  }

  /**
   * Plays an animation once at a point in `groupMine` and then removes it, so that finished
   * explosions do not pile up.
   */
  private explode(animation: string, { x, y }: XY, size = 1): void {
    const blast = SpineHelper.createAsyncSpine(EXPLOSION);
    if (!blast) return;
    this.groupMine.addChild(blast);
    Object.assign(blast, { x, y, ...scale(size) });
    void blast
      .setAnimation(0, animation, false)
      .waitPlayEnd()
      .then(() => blast.removeFromParent());
  }

  private showEmoji(id: number): void {
    const figure = this.roleSpine.getActionSpine();
    // If the figure or its bone is missing, the bubble appears at its last position.
    const head = figure && SpineHelper.getBonePosInNode(figure, 'p_o', this.grouContent);
    // Above the head, the emoji would cover the score.
    if (head) this.emojiBubble.setPosition({ x: head.x + BESIDE.x, y: head.y + BESIDE.y });
    this.emojiBubble.ShowEmoji(id);
  }

  private onCatchItem(index: number): void {
    // The model sends a negative index when the rope has reached its full length without a catch.
    if (index < 0) {
      this.showEmoji(MISSED);
      return;
    }
    play('hdmz_hit');
    const { level, timer } = this.model.GetGameData();
    // Only bombs go on from here. The model has already removed the items in range, so what
    // follows is just picture and sound.
    if (mineOf(GameModules.Config, level, index).type !== Type.bomb) return;
    this.showEmoji(SHOCKED);
    play('hdmz_boom');
    this.explode('a_1', this.model.getItemPos(index, timer).pos);
  }

  private onGetItem(index: number, worth = -1, itemId = -1): void {
    const item = this.mines[index];
    if (!item) return;
    // Emptying the slot takes the item away from `updateMines`, which would otherwise hide it and
    // work against the tween.
    this.mines[index] = undefined;
    item.visible = true;
    // The basket lies in another container, so its position is converted through global
    // coordinates.
    const basket = this.groupMine.globalToLocal(...this.basketPoint());
    Tween.get(item, { override: true })
      .to({ x: basket.x, y: basket.y - 30, ...scale(0) }, 450)
      .call(() => {
        item.removeFromParent();
        play('hdmz_gain');
        void this.yulouSpine
          .setAnimation(0, 'a_2', false)
          .waitPlayEnd()
          .then(() => this.yulouSpine.setAnimation(0, 'a_1', true));
      });
    // Nothing was gained, so no floating text appears.
    if (worth <= 0 && itemId <= 0) return;
    const gain = this.grouContent.addChild(new GameScoreAddItem());
    gain.setPosition({ x: this.groupMiner.x + 50, y: this.groupMiner.y + 50 });
    const found = GameModules.Config.GoldenMinerItemConfig?.[itemId];
    // An item found in a bag shows its icon after the plus sign, everything else its points.
    gain.data = found ? { text: '+', imgRes: found.icon } : { text: `+${worth}` };
    gain.PlayAnim();
  }

  private basketPoint(): [x: number, y: number] {
    const { x, y } = this.yulouGr.localToGlobal(0, 0);
    return [x, y];
  }

  // ---- buttons

  private leave(): void {
    // `ExitGame` does not save, so without this line the play since the last periodic save would
    // be lost.
    this.model.SaveLocalGameData();
    this.model.ExitGame();
  }

  private onClickHelp(): void {
    const { model } = this;
    // A game that was already paused must stay paused when the help closes.
    const wasRunning = !model.isPause;
    model.isPause = true;
    GameModules.UserTips.showHelpContent(HELP, () => {
      if (wasRunning) model.isPause = false;
    });
  }

  private onClickBomb(): void {
    const { model } = this;
    // Read before the bomb is used, because the time of the bomb enters into the length of the
    // rope.
    const place = model.getHookPos();
    if (model.useBomb()) {
      play('hdmz_boom');
      this.roleSpine.setAnimtion(0, 'm_attack_1_a', false, () => this.roleSpine.setAnimtion(0, this.stand, true));
      this.explode('a_2', place, 0.5);
    } else tip((model.GetGameData().prop[Prop.bomb] ?? 0) > 0 ? NO_USE : NO_BOMB);
  }

  private onClickBuffDesc(): void {
    const { groupBuffDesc: group } = this;
    this.isOpenDescPanel = !this.isOpenDescPanel;
    const [from, to] = this.isOpenDescPanel ? [0, 1] : [1, 0];
    // A share of 0 gives scale 0.2 and full transparency, a share of 1 the normal size and full
    // opacity.
    const size = (share: number) => ({ ...scale(0.2 + 0.8 * share), alpha: share });
    if (this.isOpenDescPanel) this.listBuffDesc.updateData(this.buffs());
    // The panel has to be visible during both directions; after closing, the last step of the
    // tween hides it.
    group.visible = true;
    Tween.get(group, { override: true })
      .set(size(from))
      .to(size(to), 200, Ease.backInOut)
      .set({ visible: this.isOpenDescPanel });
  }

  protected override OnClose(): void {
    frame.stop(this.onUpdate, this);
    this.interruptions.end();
    // Items may still be flying to the basket; their callbacks would otherwise play sounds and
    // animations on a closed screen.
    for (const part of [this.labCurScore, this.groupBuffDesc, ...this.groupMine.children]) Tween.removeTweens(part);
    this.roleSpine.Dispose();
    // The model then finds out whether the game goes on in another window or has to be left.
    this.model.windowClosed();
  }
}
