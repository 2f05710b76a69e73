/*
 * Runs the sea of floating bottles, moving them on each frame, and plays the salvage and throw
 * animations. A salvage click sends the step; its result arrives as a message whose kind selects
 * the animation, in which the line reels in a bottle before a dialog or notice follows. During a
 * salvage maskGr serves as the lock against a second one, so each path has to end in free. An own
 * bottle takes a shorter way: its dialog reports the throw, and a temporary bottle is then
 * animated.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { tip } from '../../../core/text/words';
import { UIUtils } from '../../../core/ui/UIUtils';
import { CommonUtils } from '../../../core/util/CommonUtils';
import { frame, type Group } from '../../../engine';
import { playOnce, type SkeletonAnimation } from '../../../ui/spine';
import { openWindow } from '../../../ui/windows';
import { eventWindow } from '../../base/eventWindow';
import type { ActivityVortexFishData } from '../ActivityVortexFishData';
import { Catch } from '../messages';
import { BOTTLE, NET, Step, VORTEX } from '../rows';
import { DriftBottleEmptyPanel, DriftBottleEmptyPop } from './DriftBottleEmptyPanel';
import { Afloat, DriftBottleItem } from './DriftBottleItem';
import { DriftBottlePlayerEntity } from './DriftBottlePlayerEntity';

const HELP = 133;
const NOTHING = 30035929; // 网里什么也没有
const [LIT, GREY] = [16_777_215, 6_710_886];
const [CATCH_PACE, EMPTY_PACE] = [0.85, 0.75];
/** Reeling speed in px/s, and extra length of the line in px. */
const [REELS, LOOSE] = [300, 12];
/** Fashion type of mounts, which are hidden on a raft. */
const MOUNT = 5;

export interface DriftBottleMainPanel extends DriftBottleMainPanelSkin {}
/** The drift-bottle screen: the player salvages bottles and throws own ones. */
export class DriftBottleMainPanel extends eventWindow<ActivityVortexFishData>({ type: VORTEX }) {
  /**
   * Bottles found in the group on opening. The temporary one of playFakeThrow is not added, so it
   * neither drifts nor gets salvaged.
   */
  private _itemList: DriftBottleItem[] = [];

  protected override initUI(): void {
    this.popAniTarget = this.dialog;
    for (const [group, tap] of [
      [this.salvageGr, this.salvage],
      [this.throwGr, this.throwOwn],
    ] as const) {
      UIUtils.SetClickEffect(group, group);
      this._AddClick(group, tap);
    }
    this._AddClick(this.helpBtn, () => GameModules.UserTips.showHelpContent(HELP));
    this._AddClick(this.rankBtn, () => openWindow('FishKingRankMainWin'));
  }

  protected override OnOpen(): void {
    super.OnOpen();
    const { FashionModel, FishingModel } = GameModules;
    const looks = FashionModel.GetShowServerData();
    const player = new DriftBottlePlayerEntity();
    // Removes the figure of an earlier opening, so that they do not pile up.
    this.roleGr.removeChildren();
    this.roleGr.addChild(player);
    // The change is made on a copy, which leaves the mount in the data of FashionModel untouched.
    const fashionMap = { ...(looks as { fashionMap?: object }).fashionMap, [MOUNT]: 0 };
    player.init(FashionModel.CreteShowDataByInfo({ ...looks, fashionMap } as never), FishingModel.fishInfo.raftId);

    this._itemList = this.itemGr.children.filter((child) => child instanceof DriftBottleItem);
    // Has to run before sort, because begin takes the depth from y and sort reads it.
    for (const bottle of this._itemList) this.float(bottle);
    this.sort();
    this.showCounts();
    // Hiding maskGr also releases a lock left over from an earlier opening.
    for (const part of [this.lineImg, this.maskGr, this.sucSp, this.throwSp]) part.visible = false;
    this.observe(`${MessageDef.ITEM_UPDATE}${BOTTLE}`, this.showCounts);
    this.observe(`${MessageDef.ITEM_UPDATE}${NET}`, this.showCounts);
    this.observe(MessageDef.VORTEX_BOTTLE_SALVAGED, this.salvaged);
    frame.start(this.drift, this);
  }

  protected override OnClose(): void {
    frame.stop(this.drift, this);
    // Cancels pending tweens and callbacks, so that none of them acts on the closed screen.
    for (const bottle of this._itemList) bottle.clear();
    // Closing during the reeling cancels the call in playPearlAni, so it is made up for here.
    this.activity?.showSalvaged();
  }

  protected draw(): void {}

  // ---- floating bottles

  private float(bottle: DriftBottleItem): void {
    bottle.sorts = () => this.sort();
    bottle.begin();
  }

  private drift(): void {
    for (const bottle of this._itemList) bottle.tick(frame.step);
  }

  private sort(): void {
    const { itemGr } = this;
    // Ascending depth puts a bottle at y 600 in front of one at y 400. A child without a depth
    // counts as 0 and goes behind them. The copy keeps the group's own list unchanged while
    // sorting.
    const inOrder = [...itemGr.children].sort(
      (a, b) => ((a as DriftBottleItem).depth ?? 0) - ((b as DriftBottleItem).depth ?? 0),
    );
    // Only children in the wrong place are moved. Going upwards from index 0 leaves the places
    // already settled as they are.
    for (const [i, child] of inOrder.entries()) if (itemGr.getChildIndex(child) !== i) itemGr.setChildIndex(child, i);
  }

  private showCounts(): void {
    const items = GameModules.ItemModel;
    const shown: [item: number, group: Group, label: { text: string }][] = [
      [NET, this.salvageGr, this.salvageCntLab],
      [BOTTLE, this.throwGr, this.bottleCntLab],
    ];
    for (const [item, group, label] of shown) {
      const count = items.GetItemCount(item);
      label.text = String(count);
      group.tint = count > 0 ? LIT : GREY;
    }
    const next = items.getTimeItemNextRestoreTime(NET);
    this.netTimerGr.visible = next > 0;
    // When the label calls back, the counts are read again and the next restore time is set.
    this.netTimeLabel.SetCallbackFunc(this.showCounts, this);
    // The time is divided by 1000 for the label, so 90000 becomes 90.
    if (next > 0) this.netTimeLabel.SetEndTime(next / 1000);
    else this.netTimeLabel.Stop();
  }

  // ---- salvage

  private salvage(): void {
    const data = this.activity;
    // A visible mask means that a salvage is still under way, so the click is dropped.
    if (!data || data.contentCheck() || this.maskGr.visible) return;
    // The result arrives before the reply. Without one, allow another try.
    const answered = (): void => {
      if (data.getSalvageCacheDataCacheData().kind === undefined) this.free();
    };
    if (!data.sendOperate(Step.Salvage, undefined, answered, this.free)) return;
    // Set only once the step has been accepted for sending; a refused one leaves the screen
    // usable.
    this.maskGr.visible = true;
    GameModules.SoundManager?.PlayEffect('hdmz_drop');
  }

  private salvaged(kind: Catch): void {
    // Raised here as well, so that the lock holds during the animation whatever state the mask was
    // in.
    this.maskGr.visible = true;
    if (kind === Catch.Message) this.playBottleAni();
    else if (kind === Catch.Empty) this.playEmptyBottleAni();
    else if (kind === Catch.Reward) this.playPearlAni();
    else this.playEmptyAni();
  }

  /** Casts the line at a random bottle and reels it in. `pace` scales the duration. */
  private commonAni(pace: number, caught: (bottle: DriftBottleItem) => void): void {
    // Bottles that are fading, bobbing or being thrown are passed over. If none is just drifting,
    // one is picked from the whole list, which must not be empty.
    const idle = this._itemList.filter(({ aniState }) => aniState === Afloat.Drifts);
    const from = idle.length ? idle : this._itemList;
    const target = from[Math.floor(Math.random() * from.length)];
    const { lineImg: line, maskGr } = this;
    // Copied because the steps below overwrite the bottle's position and need the fixed starting
    // point.
    const start = { x: target.x, y: target.y };
    // With the line at (100, 100) and the bottle at (400, 500) this is (300, 400), so the distance
    // is 500 and the line gets a width of 512.
    const way = { x: start.x - line.x, y: start.y - line.y };
    const distance = Math.hypot(way.x, way.y);
    line.rotation = CommonUtils.GetTrunAngle({ x: 1, y: 0 }, way);
    line.width = distance + LOOSE;
    line.visible = maskGr.visible = true;
    // For 500 px at pace 0.85 this takes about 1417 ms.
    target.reel(
      (distance / REELS) * 1000 * pace,
      (elapsed, total) => {
        // The divisor is longer than the animation, so the bottle stops short of the line's
        // origin. At pace 0.85 it covers about 87% of the way, at 0.75 it covers 80%.
        const done = Math.min(1, elapsed / (total * (2 - pace)));
        target.x = start.x - way.x * done;
        target.y = start.y - way.y * done;
        line.width = distance * (1 - done) + LOOSE;
      },
      () => {
        line.visible = false;
        caught(target);
      },
    );
  }

  private effect(effect: SkeletonAnimation, { x, y }: DriftBottleItem): void {
    Object.assign(effect, { x, y });
    void playOnce(effect);
  }

  /**
   * An arrow function, because it is handed on as a bare callback and must keep its this.
   */
  private readonly free = (): void => {
    this.maskGr.visible = false;
  };

  /** Reels in a bottle and opens its dialog. The bottle is then thrown, or returned if the dialog was just closed. */
  private open(show: (data: ActivityVortexFishData, closed: (isThrown: boolean) => void) => unknown): void {
    this.commonAni(CATCH_PACE, (bottle) => {
      this.effect(this.sucSp, bottle);
      bottle.playCaught(() => {
        const data = this.activity;
        // Common way out when no throw follows: the bottle goes back to the sea and the lock is
        // released.
        const back = (): void => {
          bottle.returnPool();
          this.free();
        };
        // The activity may have gone while the bottle was being reeled in.
        if (!data) {
          back();
          return;
        }
        GameModules.SoundManager?.PlayEffect('activity33_gain');
        const closed = (isThrown: boolean): void => {
          // If the screen was closed before the dialog, no new animation is started, as OnClose
          // has already cancelled the running ones.
          if (!this.m_IsOpen) return;
          if (!isThrown) {
            back();
            return;
          }
          GameModules.SoundManager?.PlayEffect('activity33_bung');
          // The lock lasts until the bottle has landed.
          bottle.playThrow(() => {
            this.free();
            this.effect(this.throwSp, bottle);
          });
        };
        // A falsy result is taken to mean that no dialog opened. Its callback would then not come,
        // so the bottle is returned right away.
        if (!show(data, closed)) back();
      });
    });
  }

  playBottleAni(): void {
    this.open((data, closed) => data.read(closed));
  }

  playEmptyBottleAni(): void {
    this.open((_data, closed) => openWindow(DriftBottleEmptyPanel, closed, true));
  }

  playPearlAni(): void {
    this.commonAni(EMPTY_PACE, (bottle) => {
      // No dialog is waited for here, so the lock ends with the bobbing.
      bottle.playEmpty(this.free);
      this.activity?.showSalvaged();
    });
  }

  playEmptyAni(): void {
    this.commonAni(EMPTY_PACE, (bottle) => {
      // The lock is released by the end of the bobbing, whether or not the notice is still open.
      bottle.playEmpty(this.free);
      tip(NOTHING);
      openWindow(DriftBottleEmptyPop);
    });
  }

  // ---- throwing an own bottle

  private throwOwn(): void {
    const data = this.activity;
    if (!data || data.contentCheck() || !GameModules.ItemModel.checkItemEnough(BOTTLE, 1)) return;
    openWindow(
      DriftBottleEmptyPanel,
      (isThrown: boolean) => {
        // A dialog closed without a throw needs no cleanup, since no bottle has been added yet.
        if (isThrown && this.m_IsOpen) this.playFakeThrow();
      },
      false,
    );
  }

  private playFakeThrow(): void {
    const bottle = new DriftBottleItem();
    Object.assign(bottle, { anchorOffsetX: 75, anchorOffsetY: 24 });
    this.itemGr.addChild(bottle);
    // Set before playThrow, which assigns the landing depth and calls this at once to put the
    // bottle in order.
    bottle.sorts = () => this.sort();
    GameModules.SoundManager?.PlayEffect('activity33_bung');
    bottle.playThrow(() => {
      // The effect takes its position from the bottle, which was needed only for the flight and is
      // then removed.
      this.effect(this.throwSp, bottle);
      bottle.removeFromParent();
    });
  }
}
