/*
 * Converts the screen size to a stage size in game pixels, then places the game area and four
 * masks within it. `calculateStageSize` also stores the safe areas, and `fitPlayingArea` reads
 * them afterwards, so the calculation has to come first. New limits from `setScreenParam` are
 * passed on by setting the content size of the stage again.
 */
import { Event, frame, Group, Rect, type ScreenAdapter, type StageSize } from '../../engine';

export interface ScreenParam {
  minWidth: number;
  maxWidth: number;
  minHeight: number;
  maxHeight: number;
  /** In screen pixels. */
  screenTopSafe: number;
  screenBottomSafe: number;
}

const round = (value: number): number => Math.floor(value + 0.5);
/**
 * Raises odd whole numbers by one: 1559 becomes 1560.
 */
const even = (value: number): number => value + (value % 2);

/**
 * The root of the display tree. Calculates the stage size, keeps the game area within its size limits in the middle, covers the rest, and
 * keeps the notch and the home bar free.
 */
export class ShowAllRootView extends Group implements ScreenAdapter {
  private static current: ShowAllRootView | undefined;
  readonly screenParam: ScreenParam = {
    minWidth: 720,
    maxWidth: 720,
    minHeight: 1280,
    maxHeight: 1280,
    screenTopSafe: 0,
    screenBottomSafe: 0,
  };
  readonly upMask = new Rect();
  readonly downMask = new Rect();
  readonly leftMask = new Rect();
  readonly rightMask = new Rect();
  private topSafe = 0;
  private bottomSafe = 0;
  private resizedAt = 0;

  constructor() {
    super();
    // The latest root wins. Adapter layers read its safe areas when they are attached, so a root
    // must exist by then.
    ShowAllRootView.current = this;
  }

  static getInstance(): ShowAllRootView {
    return ShowAllRootView.current!;
  }

  /** Height of the upper safe area in game pixels. */
  get stageTopSafe(): number {
    return this.topSafe;
  }

  get stageBottomSafe(): number {
    return this.bottomSafe;
  }

  setScreenParam(param: Partial<ScreenParam>): void {
    const changed = Object.entries(param).some(([key, value]) => this.screenParam[key as keyof ScreenParam] !== value);
    if (!changed) return;
    Object.assign(this.screenParam, param);
    // Before the root is attached there is no stage. The values are then only stored, and take
    // effect in `attached`.
    this.stage?.setContentSize(this.stage.stageWidth, this.stage.stageHeight);
  }

  calculateStageSize(_scaleMode: string, screenWidth: number, screenHeight: number): StageSize {
    const { minWidth, minHeight } = this.screenParam;
    // In landscape orientation, the notch and the home bar are at the sides.
    const upright = screenHeight >= screenWidth;
    const [screenTopSafe, screenBottomSafe] = upright
      ? [this.screenParam.screenTopSafe, this.screenParam.screenBottomSafe]
      : [0, 0];
    // A maximum below the minimum is raised to it, so the ranges below are never reversed.
    const maxWidth = Math.max(minWidth, this.screenParam.maxWidth);
    const maxHeight = Math.max(minHeight, this.screenParam.maxHeight);
    const top = screenTopSafe / screenHeight;
    const bottom = screenBottomSafe / screenHeight;
    // The ratio of the free area, without the safe areas. They are added back to the height at the
    // end.
    const aspect = screenWidth / (screenHeight - screenTopSafe - screenBottomSafe);
    let width: number;
    let height: number;
    // Too wide: the width grows past its maximum, and the side masks cover the surplus. 2560 ×
    // 1600 with limits 960 and 1280 gives 1.6 × 1280 = 2048, which leaves 544 on each side.
    if (aspect >= maxWidth / minHeight) {
      height = minHeight;
      width = round(aspect * height);
    } else if (aspect <= minWidth / maxHeight) {
      width = minWidth;
      height = round(width / aspect);
    } else {
      height = Math.max(minHeight, Math.min(maxHeight, round(minWidth / aspect)));
      width = round(aspect * height);
    }
    // For a screen of 375 × 812 with safe areas of 44 and 34, a free height of 1409 becomes 1409 /
    // (1 - 78 / 812) ≈ 1559. The upper area is then 84 and the lower one 65.
    height = round(height / (1 - top - bottom));
    this.topSafe = round(height * top);
    this.bottomSafe = round(height * bottom);
    return {
      stageWidth: even(width),
      stageHeight: even(height),
      displayWidth: screenWidth,
      displayHeight: screenHeight,
    };
  }

  protected override attached(): void {
    super.attached();
    const stage = this.stage!;
    // Attached again to the same stage, the root must not add its masks a second time.
    if (stage.screenAdapter === this) return;
    stage.screenAdapter = this;
    stage.setContentSize(stage.stageWidth, stage.stageHeight);
    for (const mask of [this.upMask, this.downMask, this.leftMask, this.rightMask]) stage.addChild(mask);
    stage.addEventListener(Event.RESIZE, this.fitPlayingArea, this);
    // The listener was added after the size was set, so the first layout is started directly.
    this.fitPlayingArea();
  }

  private fitPlayingArea(): void {
    const { stageWidth, stageHeight } = this.stage!;
    const { maxWidth, maxHeight } = this.screenParam;
    const width = Math.min(stageWidth, maxWidth);
    // The maximum applies to the free height, so the safe areas are added to it.
    const height = Math.min(stageHeight, maxHeight + this.topSafe + this.bottomSafe);
    const x = (stageWidth - width) / 2;
    const y = (stageHeight - height) / 2;
    cover(this.upMask, 0, 0, stageWidth, y);
    cover(this.downMask, 0, y + height, stageWidth, y);
    cover(this.leftMask, 0, 0, x, stageHeight);
    cover(this.rightMask, x + width, 0, x, stageHeight);
    this.x = x;
    this.y = y + this.topSafe;
    this.width = width;
    this.height = height - this.topSafe - this.bottomSafe;
    this.logLater();
  }

  /** Writes only one log line for several resizes in a row. */
  private logLater(): void {
    this.resizedAt = frame.now();
    frame.start(this.logWhenQuiet, this);
  }

  private logWhenQuiet(now: number): undefined {
    // Each resize sets `resizedAt` again, so the line appears only after 300 ms without one, and
    // shows the final size.
    if (now - this.resizedAt < 300) return;
    frame.stop(this.logWhenQuiet, this);
    const { stage, width, height, topSafe, bottomSafe } = this;
    console.log(
      `stage[${stage?.stageWidth}, ${stage?.stageHeight}], main[${width}, ${height}], safeArea[${topSafe}, ${bottomSafe}]`,
    );
  }
}

function cover(mask: Rect, x: number, y: number, width: number, height: number): void {
  mask.x = x;
  mask.y = y;
  mask.width = width;
  mask.height = height;
}
