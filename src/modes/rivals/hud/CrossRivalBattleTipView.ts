/*
 * Floats short battle messages up over the map and fades them out. The static entry drops a
 * message unless the map window is present and uncovered; otherwise it opens or reuses this view
 * and passes type and values on. The view takes an item from its pool or builds one, and starts it
 * with a delay that depends on the previous call. After its fade the item removes itself and
 * reports back, which refills the pool and closes the view once no item is left.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import { text } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { LayerManager } from '../../../core/view/LayerManager';
import { Component, Ease, Group, Tween } from '../../../engine';
import { GameServer } from '../../../net/clock/GameServer';

/** Minimum time in ms between two tips. */
const GAP = 150;
/** Distance in px from the lower edge of the screen, where the new main panel is in use. */
const ABOVE_PANEL = 720;

/**
 * Describes the look of one type of tip. Arrow and sign can only be switched off, so leaving them
 * out shows them; sign has no effect where crit is set.
 */
interface Look {
  /** Index of background and icon. */
  picture: number;
  text: number;
  arrow?: false;
  sign?: false;
  /** Index of the value that says whether the hit was critical. The first value is then a share. */
  crit?: number;
}

const LOOKS: Readonly<Record<number, Look | undefined>> = {
  1: { picture: 1, text: 30104023 }, // 采得{0}，积分+{1}
  2: { picture: 2, text: 30104024, arrow: false, crit: 2 }, // 阵眼受创{0}%，积分+{1}
  3: { picture: 2, text: 30104077, arrow: false, crit: 1 }, // 本源受创{0}%
  4: { picture: 3, text: 30104025 }, // 击破{0}仙域的阵眼，积分+{1}
  5: { picture: 3, text: 30104026, sign: false }, // 助攻{0}仙域的阵眼，积分+{1}
  6: { picture: 5, text: 30104027, arrow: false }, // {0}夺走了{1}的本源，共{2}
  7: { picture: 4, text: 30104028 }, // 击败{0}，积分+{1}
  8: { picture: 4, text: 30104029, sign: false }, // 助攻击败{0}，积分+{1}
  9: { picture: 4, text: 30104030, arrow: false }, // 击退{0}，守土有功
  10: { picture: 4, text: 30104031, arrow: false }, // 击退{0}
};

const show = Util.setIncludeInLayoutVisible;

export interface CrossRivalBattleTipItem extends CrossRivalBattleTipItemSkin {}
export class CrossRivalBattleTipItem extends Component {
  private ended: ((item: CrossRivalBattleTipItem) => void) | undefined;

  /**
   * Puts a pooled item back to its starting state, because its last run left it transparent, 100
   * px higher and perhaps with parts hidden.
   */
  initUI(): void {
    for (const part of [this.imgFlag, this.imgArrow, this.isCrit]) show(part, true);
    this.baseGroup.alpha = 1;
    this.baseGroup.y = 0;
  }

  setEndCallback(ended: (item: CrossRivalBattleTipItem) => void): void {
    this.ended = ended;
  }

  setData(delay = 0, type = 0, values: readonly unknown[] = []): void {
    const look = LOOKS[type];
    // An unknown type ends at once by the normal route, so the item still returns to the pool.
    if (!look) {
      this.close();
      return;
    }
    const { picture, crit, arrow, sign } = look;
    const isCrit = crit !== undefined && Number(values[crit] ?? 0) === 1;
    this.imgBg.source = `xyzf_js_bm_pzdi_0${picture}`;
    this.imgFlag.source = `xyzf_js_icon_0${picture}`;
    const [first, ...rest] = values;
    // Shares arrive in hundredths of a percent: 1234 becomes 12.34. For other types, the first
    // value goes into the text unchanged.
    this.labDesc.text = text(look.text, crit === undefined ? first : (Number(first ?? 0) / 100).toFixed(2), ...rest);
    show(this.isCrit, isCrit);
    show(this.imgArrow, arrow !== false);
    show(this.imgFlag, crit === undefined ? sign !== false : isCrit);
    this.playAnim(delay);
  }

  /**
   * Runs two tweens side by side: the rise takes 800 ms, while the fade starts 150 ms later and
   * lasts 1400 ms, so an undelayed item closes after 1550 ms. With a delay, the item stays
   * invisible until its turn.
   */
  playAnim(delay: number): void {
    const { baseGroup } = this;
    Tween.removeTweens(baseGroup);
    baseGroup.alpha = delay ? 0 : 1;
    Tween.get(baseGroup).wait(delay).set({ y: 0, alpha: 1 }).to({ y: -100 }, 800);
    Tween.get(baseGroup)
      .wait(delay + GAP)
      .to({ alpha: 0 }, 1400, Ease.cubicIn)
      .call(() => this.close());
  }

  close(): void {
    Tween.removeTweens(this.baseGroup);
    // The callback is taken out first, so a second close cannot put the item into the pool twice.
    // It runs after the removal because it counts the remaining children.
    const { ended } = this;
    this.ended = undefined;
    this.removeFromParent();
    ended?.(this);
  }
}

/** Shows gained scores and events of the map as floating texts. */
export class CrossRivalBattleTipView extends BaseEuiView {
  static override LAYER_LEVEL = LayerManager.UI_Tips;
  static override VIEW_POP_ANIMATION_SHOW = false;
  readonly minDuration = GAP;
  private readonly _group = new Group();
  private readonly _tipsCellList: CrossRivalBattleTipItem[] = [];
  private _lastTime = 0;

  /** Does nothing while other windows cover the map, or after the player has left it for a while. */
  static showCollectBoxTip(type: number, values: readonly unknown[]): void {
    const { ViewManager } = GameModules;
    const map = ViewManager.getView(registry.get('CrossRivalMainView') as never);
    if (!map?.parent || ViewManager.isCovered(map)) return;
    const isOpen = ViewManager.isShow(CrossRivalBattleTipView);
    const view = isOpen ? ViewManager.getView(CrossRivalBattleTipView) : ViewManager.open(CrossRivalBattleTipView);
    view?.showBattleTip(type, values);
  }

  protected override initUI(): void {
    this.touchEnabled = this.touchChildren = false;
    this._group.width = this._group.height = 0;
    this.addChild(this._group);
  }

  showBattleTip(type: number, values: readonly unknown[]): void {
    const { StageUtils } = GameModules;
    const now = GameServer.serverTimeMilli;
    this._group.x = StageUtils.GetWidth() / 2;
    const height = StageUtils.GetHeight();
    this._group.y = registry.get('MainPanelHelper')?.isNewMainPanel() ? height - ABOVE_PANEL : height / 2;
    const cell = this._tipsCellList.pop() ?? new CrossRivalBattleTipItem();
    cell.horizontalCenter = 10;
    cell.verticalCenter = 65;
    // A call 40 ms after the previous one waits 150 - 40 = 110 ms; from 150 ms on there is no
    // wait.
    const delay = Math.max(0, GAP - (now - this._lastTime));
    this._lastTime = now;
    this._group.addChild(cell);
    cell.initUI();
    // Must be set before setData, which closes an item of unknown type immediately.
    cell.setEndCallback((free) => {
      this._tipsCellList.push(free);
      if (!this._group.numChildren) this.CloseSelf();
    });
    cell.setData(delay, type, values);
  }
}
