/*
 * Shows the loading background, version and legal notices, and holds the layers into which other
 * code puts its views. `childrenCreated` fills the skin's parts and calls `ShowLoadingImg`, which
 * starts the turning picture and the timer for the repair button. `HideLoadingImg` ends both, and
 * `onExit` calls it as well. The first background to finish loading closes the page's splash
 * screen.
 */
import { Component, type DisplayObject, Event, frame, storage, TouchEvent } from '../../engine';
import { AppInfo } from '../app/AppInfo';
import { platform } from '../host/platform';
import { PageTimerManager } from '../pageTools/PageTimerManager';

const REPAIR_AFTER = 7000;

export interface StartView extends StartViewSkin {}
/** The first screen, shown until the game opens its own. If loading takes too long, it offers a repair button. */
export class StartView extends Component {
  /** The period in which the background of a collaboration is shown. */
  linkageStartTime = 1774368000000;
  /**
   * Both ends of the period are inclusive and are compared with `Date.now()`, so they are in
   * milliseconds.
   */
  linkageEndTime = 1778601600000;
  /** Whether the collaboration background is also shown outside mainland China. */
  isAllLinkage = false;
  private ready = false;

  constructor(private readonly repair: () => Promise<void>) {
    super();
    this.skinName = 'StartViewSkin';
    this.percentWidth = this.percentHeight = 100;
  }

  static getVersionNum(): string {
    return `v${AppInfo.VersionNum}${AppInfo.nativeVersion ? `/${AppInfo.nativeVersion}` : ''}`;
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.verLabel.text = StartView.getVersionNum();
    this.adviceGroup.visible = AppInfo.inChina;
    // Without a number, the group also gives up its place in the layout.
    this.beianGroup.visible = this.beianGroup.includeInLayout = !!AppInfo.beianNumber;
    this.beianLabel.text = AppInfo.beianNumber;
    this.loadingBGImg.addEventListener(Event.COMPLETE, this.backgroundReady, this);
    // The source is set after the listener is added, so that a picture that completes at once is
    // not missed.
    this.loadingBGImg.source = this.background();
    this.updateBtn.visible = false;
    this.updateBtn.addEventListener(TouchEvent.TAP, this.startAgain, this);
    this.ShowLoadingImg();
  }

  private background(): string {
    const now = Date.now();
    const festive =
      now >= this.linkageStartTime && now <= this.linkageEndTime && (AppInfo.inChina || this.isAllLinkage);
    if (!festive) return 'login_bg_png';
    // During the period, the special picture is shown until `skipIntro` is stored as '1'. After
    // that, the app's own background is used if it has one.
    return storage.getItem('skipIntro') === '1' ? AppInfo.nativeBg || 'login_bg_png' : 'login_ld_bg_png';
  }

  /** Closes the page's splash screen when the background is loaded. */
  private backgroundReady(): void {
    // A later change of the source can complete again, but the splash screen is closed just once.
    if (this.ready) return;
    this.ready = true;
    frame.afterRender(() => platform.closeSplash());
  }

  private async startAgain(): Promise<void> {
    // The reload waits for the repair, which would otherwise be cut off.
    await this.repair();
    platform.reload();
  }

  ShowLoadingImg(): void {
    this.m_LoadingImg.visible = true;
    frame.start(this.turn, this);
    PageTimerManager.instance.start(this.offerRepair, this, REPAIR_AFTER, Number.NaN);
  }

  HideLoadingImg(): void {
    this.m_LoadingImg.visible = false;
    frame.stop(this.turn, this);
    PageTimerManager.instance.stop(this.offerRepair, this);
  }

  private turn(now: number): undefined {
    // One degree for every 2 units of `now`: 1000 gives 500 % 360 = 140.
    this.m_LoadingImg.rotation = Math.floor(now / 2) % 360;
  }

  private offerRepair(): void {
    this.updateBtn.visible = !AppInfo.ckState;
  }

  override onExit(): void {
    super.onExit();
    this.HideLoadingImg();
  }

  AddView(view: DisplayObject): void {
    this.viewGroup.addChild(view);
  }

  AddTopView(view: DisplayObject): void {
    this.topViewGroup.addChild(view);
  }

  /** Calls `visit` for each display object until it returns true. */
  ForeachView(visit: (view: DisplayObject) => unknown): void {
    // Iterates over a copy, so `visit` may remove views without others being skipped. Truthy
    // results other than `true` do not stop it.
    [...this.viewGroup.children].some((view) => visit(view) === true);
  }

  GetView(name: string): DisplayObject | undefined {
    return this.viewGroup.children.find((view) => view.name === name);
  }
}
