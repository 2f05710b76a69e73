/*
 * Draws polygons over a common set of axes, with a background and a name at the end of each axis.
 * `init` has to run first, since it computes the directions from which corners, grid and names get
 * their places. After that, polygons are added one by one, and the index returned for each is the
 * handle for later updates. An update moves corners at once or hands them to animations, which
 * `tick` advances frame by frame until none is left.
 */
import { frame, Group, Image, Shape } from '../../engine';
import { drawClosed, RadarEdge, type Spot } from './RadarEdge';
import { type RadarName, RadarNameItem } from './RadarNameItem';
import { RadarUpdateAnimationData } from './RadarUpdateAnimationData';

export enum RadarBGType {
  None = 0,
  Image = 1,
  /** Draws the grid lines. */
  Wire = 2,
}

/**
 * Without `alpha`, `wireCount` or colours, drawing uses 1, 1 and 0. An image background without
 * `res` draws nothing.
 */
export interface RadarBG {
  type: RadarBGType;
  res?: string;
  alpha?: number;
  wireCount?: number;
  outlineColor?: number;
  inlineColor?: number;
}

/** A value on one axis. */
export class RadarData {
  constructor(
    public name: RadarName,
    public value: number,
    public maxValue: number,
  ) {}

  /**
   * 30 of 120 gives 0.25. A maximum of 0 gives 0 instead of a division by zero. The ratio is not
   * limited, so a value above the maximum lies outside the outer ring.
   */
  getRatio(): number {
    return this.maxValue ? this.value / this.maxValue : 0;
  }

  updateData({ name, value, maxValue }: RadarData): void {
    Object.assign(this, { name, value, maxValue });
  }
}

/** Radar chart with one axis per property, centred on its origin. */
export class Radar extends Group {
  nameOffset = 5;
  nameMaxWidth = 70;
  updateAnimationDuration = 300;
  private radius = 0;
  private directions: Spot[] = [];
  /**
   * This list and the next two run in parallel, with one element per polygon. `nameItems` and
   * `nameData` have one element per axis instead.
   */
  private readonly radars: RadarEdge[] = [];
  private readonly radarDataList: RadarData[][] = [];
  private readonly radarVertexPoints: Spot[][] = [];
  private nameItems: RadarNameItem[] = [];
  private readonly nameData: { names: RadarName[]; colors: number[] }[] = [];
  private updateAnimationList: RadarUpdateAnimationData[] = [];

  /**
   * Can be called again for a new chart: it drops the old children, polygons and animations. A
   * `nameWidth` of 0 keeps the current maximum width.
   */
  init(background: RadarBG, radius: number, axes: number, nameWidth = 0): void {
    this.removeChildren();
    for (const list of [this.radars, this.radarDataList, this.radarVertexPoints, this.nameData]) list.length = 0;
    this.updateAnimationList = [];
    this.radius = radius;
    this.nameMaxWidth = nameWidth > 0 ? nameWidth : this.nameMaxWidth;
    // The first axis points up; the others follow clockwise.
    this.directions = Array.from({ length: axes }, (_, i) => {
      // Four axes give −90°, 0°, 90° and 180°. As y grows downwards, these point up, right, down
      // and left.
      const angle = (2 * Math.PI * i) / axes - Math.PI / 2;
      return { x: Math.cos(angle), y: Math.sin(angle) };
    });
    // Children added later are drawn on top, so the background has to come before the names and
    // the polygons.
    this.drawBackground(background);
    this.nameItems = this.directions.map(() => {
      this.nameData.push({ names: [], colors: [] });
      return this.addChild(new RadarNameItem());
    });
  }

  private at(axis: number, distance: number): Spot {
    const { x, y } = this.directions[axis];
    return { x: x * distance, y: y * distance };
  }

  private drawBackground({ type, res, alpha = 1, wireCount = 1, outlineColor = 0, inlineColor = 0 }: RadarBG): void {
    if (type === RadarBGType.Image && res) {
      const image = new Image(res);
      image.alpha = alpha;
      this.addChild(image);
      const centre = () => {
        image.x = -image.width / 2;
        image.y = -image.height / 2;
      };
      // The size may be unknown until the picture has loaded, so the image is centred now and once
      // more on completion.
      image.addEventListener('complete', centre);
      centre();
    } else if (type === RadarBGType.Wire) {
      const shape = new Shape();
      for (let ring = 1; ring <= wireCount; ring++) {
        shape.graphics.lineStyle(3, ring === wireCount ? outlineColor : inlineColor, alpha);
        // With radius 90 and three wires, the rings lie at 30, 60 and 90. Only the last one has
        // the outline colour.
        drawClosed(
          shape.graphics,
          this.directions.map((_, axis) => this.at(axis, (this.radius / wireCount) * ring)),
        );
      }
      this.addChild(shape);
    }
  }

  /** Adds a polygon and returns its index. */
  createRadarRenderWithData(
    lineColor: number,
    lineAlpha: number,
    thickness: number,
    fillColor: number,
    fillAlpha: number,
    nameColor: number,
    data: readonly RadarData[],
  ): number | undefined {
    // A polygon needs exactly one value per axis. Otherwise nothing is added and the caller gets
    // no index.
    if (data.length !== this.directions.length) {
      console.log('数据量不正确');
      return undefined;
    }
    const edge = new RadarEdge(
      this.radius,
      { color: lineColor, alpha: lineAlpha, thickness },
      { color: fillColor, alpha: fillAlpha },
    );
    const corners = data.map((value, axis) => this.at(axis, this.radius * value.getRatio()));
    this.radarVertexPoints.push(corners);
    // Copies the array but not its elements, so a later update also changes the `RadarData`
    // objects that the caller passed.
    this.radarDataList.push([...data]);
    this.radars.push(edge);
    edge.initRadarPoints(corners);
    this.addChild(edge);
    for (const [axis, { name }] of data.entries()) {
      // The newest polygon's name comes first. Names and colours are put in front together, so
      // that they stay paired by index.
      this.nameData[axis].names.unshift(name);
      this.nameData[axis].colors.unshift(nameColor);
      this.nameItems[axis].updateData({ ...this.nameData[axis], maxWidth: this.nameMaxWidth });
      this.placeName(axis);
    }
    return this.radars.length - 1;
  }

  /**
   * A second name for the same method.
   */
  createRadar = this.createRadarRenderWithData;

  /**
   * Keeps names outside the chart: centred above the top axis, centred below the bottom one, and
   * otherwise to the right or left of the axis end. With five axes, `half` is 2.5, so 1 and 2 go
   * right, 3 and 4 go left, and none is at the bottom. It needs the item's size, so it runs after
   * the item got its text.
   */
  private placeName(axis: number): void {
    const item = this.nameItems[axis];
    const half = this.directions.length / 2;
    const { x, y } = this.at(axis, this.radius + this.nameOffset);
    if (axis === 0 || axis === half) {
      item.x = -item.width / 2;
      item.y = axis === 0 ? y - item.height : y;
    } else {
      item.x = axis < half ? x : x - item.width;
      item.y = y - item.height / 2;
    }
  }

  /**
   * Changes some corners of one polygon; `data[i]` belongs to `axes[i]`. With radius 100, a value
   * of 30 out of 60 moves the corner to distance 50. An index past the last polygon or lists of
   * different length change nothing.
   */
  updateRadarData(radar: number, axes: readonly number[], data: readonly RadarData[], atOnce = true): void {
    if (radar >= this.radars.length || axes.length !== data.length) return;
    const targets = axes.map((axis, i) => this.at(axis, this.radius * data[i].getRatio()));
    for (const [i, axis] of axes.entries()) this.radarDataList[radar][axis].updateData(data[i]);
    if (atOnce) {
      // Drops running animations of these corners, as their next tick would overwrite the new
      // positions. Other corners go on moving.
      this.updateAnimationList = this.updateAnimationList.filter(
        ({ radarIndex, dataIndex }) => radarIndex !== radar || !axes.includes(dataIndex),
      );
      this.radars[radar].updatePoints(axes, targets);
      return;
    }
    // An empty list means that no animation keeps the tick going. This has to be checked before
    // `animationOf` adds to the list.
    if (!this.updateAnimationList.length) {
      frame.start(this.tick, this);
    }
    for (const [i, axis] of axes.entries()) {
      const from = this.radarVertexPoints[radar][axis];
      this.animationOf(radar, axis).updateTarget(from, targets[i], this.updateAnimationDuration);
    }
  }

  /**
   * At most one animation per corner: a running one gets a new target, so that two never pull at
   * the same corner.
   */
  private animationOf(radar: number, axis: number): RadarUpdateAnimationData {
    const running = this.findUpdateAnimation(radar, axis);
    if (running) return running;
    const animation = new RadarUpdateAnimationData(radar, axis);
    this.updateAnimationList.push(animation);
    return animation;
  }

  findUpdateAnimation(radar: number, axis: number): RadarUpdateAnimationData | null {
    return (
      this.updateAnimationList.find(({ radarIndex, dataIndex }) => radarIndex === radar && dataIndex === axis) ?? null
    );
  }

  private tick(): undefined {
    for (const animation of this.updateAnimationList) {
      animation.update(frame.step);
      this.radars[animation.radarIndex].updatePoints([animation.dataIndex], [animation.current]);
    }
    // Finished animations leave only after their corner has been drawn, so the final position is
    // shown too.
    this.updateAnimationList = this.updateAnimationList.filter((animation) => !animation.checkFinish());
    if (!this.updateAnimationList.length) frame.stop(this.tick, this);
  }
}
