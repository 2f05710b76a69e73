import { MessageDef } from '../../../core/bus/MessageDef';
import { chain, type Movement } from '../../../core/effects/chain';
import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import { tip } from '../../../core/text/words';
import { UIUtils } from '../../../core/ui/UIUtils';
import { type DisplayObject, Ease, Group, Image, Tween } from '../../../engine';
import { GameServer } from '../../../net/clock/GameServer';
import { SkeletonAnimation } from '../../../ui/spine';
import { isOpen, openWindow } from '../../../ui/windows';
import { bestScene } from '../rules';
import { FishMainPanel } from './FishMainPanel';
import { Tide } from './Tide';

const SHELL = 119;
const GAMES = 'VortexFishActivityGameView';
const [EVENT, SCREEN] = [33, 'FishMainPanelSkin'];
const IS_OVER = 30033519; // 活动已结束

const squash = (frames: number, scaleX: number, scaleY: number): Movement => [
  frames,
  { scaleX, scaleY },
  Ease.sineInOut,
];
const BOUNCE: Movement[] = [squash(5, 1.2, 0.8), squash(3, 0.8, 1.2), squash(4, 1.15, 0.85), squash(3, 1, 1), [15]];

/** Base of the event scenes: adds the mini-game button and the event currency. */
abstract class EventWater extends FishMainPanel {
  private hasAskedToLeave = false;

  constructor() {
    super();
    this.skinName = SCREEN;
  }

  protected override initUI(): void {
    super.initUI();
    this.powerCurrency2.data = { itemId: SHELL };
    this._AddClick(this.activityBtnGr, () => openWindow(GAMES));
  }

  protected override OnOpen(): void {
    super.OnOpen();
    this.hasAskedToLeave = false;
    this.observe(MessageDef.FISH_START_ANIM_FISHING, () => {
      this.updateEvent();
      this.checkEventTryOpen();
    });
    this.observe(MessageDef.FISH_ACTIVITY_EVENT_END_UPDATE, this.updateEvent);
    // A new play is shown only at the end of the cast that granted it.
    this.observe(`${MessageDef.ACTIVITY_INFO_UPDATE_TYPE}${EVENT}`, () => {
      if (!this.model.isHaveVortexFishEvent()) this.updateEvent();
    });
    this.updateEvent();
    this.checkEventTryOpen();
    this.AddTimer(1000, 0, this.leaveWhenOver);
  }

  /**
   * After the end of the event, moves the player to an ordinary scene. Automatic fishing is not interrupted. If the server refuses, the player
   * stays until he leaves himself.
   */
  private leaveWhenOver(): void {
    const { model, raid } = this;
    if (this.hasAskedToLeave || raid?.fishMainView !== this) return;
    const isRunning = GameModules.ActivityModel.getActivityDataByType(EVENT).some(
      (event) => event?.getSceneMapId?.() === raid.mMapId && !event?.isClose && !event?.hasEnded(),
    );
    if (isRunning || model.isAutoFish || model.isCasting) return;
    const scene = bestScene(GameModules.Config, model.fishInfo.level, GameServer.serverOpenDay);
    if (!scene) return;
    this.hasAskedToLeave = true;
    model.sendChangeScene(scene, () => tip(IS_OVER));
  }

  protected override OnClose(): void {
    Tween.removeTweens(this.activityBtnGr);
    super.OnClose();
  }

  /** Shows the mini-game button while plays are left. */
  updateEvent(): void {
    const { activityEventGr: place, activityBtnGr: button } = this;
    const waits = this.model.isHaveVortexFishEvent() && registry.has(GAMES);
    if (waits === place.visible) return;
    UIUtils.setIncludeInLayoutVisible(place, waits);
    Tween.removeTweens(button);
    button.scaleX = button.scaleY = 1;
    if (waits) chain(button, BOUNCE, true);
  }

  /** Opens the mini games once after a cast has granted a play. */
  checkEventTryOpen(): void {
    if (this.event?.haveAddRecord && this.activityEventGr.visible && !isOpen(GAMES)) openWindow(GAMES);
  }

  protected get event() {
    return GameModules.ActivityModel?.getFirstAvailableActivityByType(EVENT);
  }

  /** Adds a component below the anglers. */
  protected putIntoWater<Part extends DisplayObject>(part: Part): Part {
    part.touchEnabled = false;
    return this.addChildAt(part, this.getChildIndex(this.touchGroup));
  }

  protected figure(file: string): SkeletonAnimation {
    return Object.assign(new SkeletonAnimation(), { res: file, horizontalCenter: 0 });
  }
}

/** Shows the tide as a circling school of fish. */
class VortexTide extends Tide {
  constructor(
    screen: VortexFishMainPanel,
    private readonly school: SkeletonAnimation,
  ) {
    super(screen);
  }

  protected override rise(): void {
    this.school.visible = true;
    this.school.play('a_1', 1).add('a_2', 0);
  }

  protected override fall(): void {
    const { school } = this;
    const track = school.setAnimation(0, 'a_3');
    void track.waitPlayEnd().then(() => {
      school.visible = false;
    });
  }

  override stop(): void {
    super.stop();
    this.school.visible = false;
  }
}

/** Event scene with the vortex. */
export class VortexFishMainPanel extends EventWater {
  xuanwoSpine!: SkeletonAnimation;
  yuQunSpine!: SkeletonAnimation;

  protected override initUI(): void {
    super.initUI();
    this.xuanwoSpine = this.putIntoWater(this.figure('sp_ui_huodongyuchang_xuanwo'));
    this.yuQunSpine = this.putIntoWater(this.figure('sp_ui_huodongyuchang_yuqun'));
    for (const part of [this.xuanwoSpine, this.yuQunSpine]) part.verticalCenter = EYE;
    this.xuanwoSpine.setAnimation(0, 'a_1', true);
    this.yuQunSpine.visible = this.fishTideGr.visible = false;
    this.fishTideActivityGr.visible = true;
    this.tide = new VortexTide(this, this.yuQunSpine);
  }
}
/** y offset of the vortex in the background from the middle of the window. */
const EYE = -208;

const DRIFTERS = 7;
/** First y of the drifting objects, and the height of their area. */
const [FIRST_ROW, ROWS] = [-236, 420];
/** Distance in px beyond the screen at which objects turn back. */
const [LEAST, MOST] = [60, 260];
const whole = (least: number, most: number): number => least + Math.floor(Math.random() * (most - least + 1));

/** Seasonal event scene with drifting objects and an overlay animation. */
export class FishSeasonMainPanel extends EventWater {
  piaoliuwuGr!: Group;
  /** Picture of the drifting objects. */
  protected drifter = 'fishing_drift_ice';
  private direction: 1 | -1 = 1;

  getSpineRes(): string {
    return 'sp_ui_zhujiemian_xuehua';
  }

  protected override initUI(): void {
    super.initUI();
    this.piaoliuwuGr = this.putIntoWater(new Group());
    Object.assign(this.piaoliuwuGr, { horizontalCenter: 0, verticalCenter: 0, width: 0, height: 0 });
    const sky = this.figure(this.getSpineRes());
    Object.assign(sky, { verticalCenter: -300, touchEnabled: false });
    this.addChildAt(sky, this.getChildIndex(this.entityGr) + 1);
    sky.setAnimation(0, 'a_1', true);
  }

  protected override OnOpen(): void {
    super.OnOpen();
    this.initPiaoliuwu();
  }

  protected override OnClose(): void {
    for (const part of this.piaoliuwuGr.children) Tween.removeTweens(part);
    super.OnClose();
  }

  private initPiaoliuwu(): void {
    const { piaoliuwuGr: place } = this;
    place.removeChildren();
    for (let i = 0; i < DRIFTERS; i++) {
      const near = i / (DRIFTERS - 1);
      const size = 0.4 + 0.5 * near;
      const part = Object.assign(new Image(), {
        source: this.drifter,
        anchorOffsetX: 50,
        anchorOffsetY: 30,
        x: whole(-360, 360),
        y: FIRST_ROW + ROWS * near,
        scaleX: size,
        scaleY: size,
      });
      place.addChild(part);
    }
    this.startAnim(1);
  }

  private randomX(direction: 1 | -1): number {
    return direction * (360 + whole(LEAST, MOST));
  }

  /** Moves all objects to one side, then starts again in the other direction. */
  startAnim(direction: 1 | -1): void {
    this.direction = direction;
    let longest = 0;
    for (const part of this.piaoliuwuGr.children) {
      const target = this.randomX(direction);
      const time = (Math.abs(target - part.x) / whole(10, 25)) * 1000;
      const delay = whole(0, 100) > 50 ? whole(0, 2000) : 0;
      part.scaleX = Math.abs(part.scaleX) * (target > 0 ? -1 : 1);
      Tween.get(part, { override: true }).wait(delay).to({ x: target }, time);
      longest = Math.max(longest, delay + time);
    }
    this.RemoveTimer(this.turnBack);
    this.AddTimer(longest, 1, this.turnBack);
  }

  private turnBack(): void {
    this.startAnim(this.direction === 1 ? -1 : 1);
  }
}

export class FishSpringMainPanel extends FishSeasonMainPanel {
  protected override drifter = 'fishing_drift_lotus';

  override getSpineRes(): string {
    return 'sp_ui_zhujiemian_huaban';
  }
}

export class FishSummerMainPanel extends FishSeasonMainPanel {
  protected override drifter = 'fishing_drift_shell';

  override getSpineRes(): string {
    return 'sp_ui_zhujiemian_guangpian';
  }
}

export class FishAutumnMainPanel extends FishSeasonMainPanel {
  protected override drifter = 'fishing_drift_leaf';

  override getSpineRes(): string {
    return 'sp_ui_zhujiemian_luoye';
  }
}
