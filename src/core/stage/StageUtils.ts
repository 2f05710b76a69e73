/*
 * Gives the game one place to reach the root view and to set frame rate and touch handling on the
 * engine's stage. The first instance creates the interface layer and adds it to the root view, and
 * later instances share it.
 */
import { Group, type Stage } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { ShowAllRootView } from '../../launcher/screen/ShowAllRootView';
import { BaseClass } from '../modules/BaseClass';

/** The stage, its size, and the layer that contains the user interface. */
export class StageUtils extends BaseClass {
  private static uiStage: Group | undefined;

  static get WIDTH(): number {
    // The minimum width from AppInfo, whereas GetWidth returns the current width of the root view.
    return AppInfo.minWidth;
  }

  static get HEIGHT(): number {
    return AppInfo.minHeight;
  }

  constructor() {
    super();
    if (StageUtils.uiStage) return;
    const group = new Group();
    group.percentWidth = group.percentHeight = 100;
    StageUtils.uiStage = group;
    this.GetStage().addChild(group);
  }

  /** The game's root view. */
  GetStage(): ShowAllRootView {
    return ShowAllRootView.getInstance();
  }

  GetUIStage(): Group {
    return StageUtils.uiStage!;
  }

  GetWidth(): number {
    return this.GetStage().width;
  }

  GetHeight(): number {
    return this.GetStage().height;
  }

  private get stage(): Stage | null {
    return this.GetStage().stage;
  }

  SetFrameRate(rate: number): void {
    // Without a stage the value is dropped, not kept for later.
    if (this.stage) this.stage.frameRate = rate;
  }

  SetMaxTouches(count: number): void {
    if (this.stage) this.stage.touches.limit = count;
  }

  setTouchChildren(on: boolean): void {
    if (this.stage) this.stage.touchChildren = on;
  }
}
