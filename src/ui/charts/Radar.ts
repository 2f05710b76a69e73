import { Ease, frame, Group, HorizontalLayout, Image, Label, Shape, type TextRun } from '../../engine';

export enum RadarBGType {
  None = 0,
  Image = 1,
  /** Rings of lines. */
  Wire = 2,
}

export interface RadarBG {
  type: RadarBGType;
  res?: string;
  alpha?: number;
  wireCount?: number;
  outlineColor?: number;
  inlineColor?: number;
}

type Name = string | readonly TextRun[];
interface Spot {
  x: number;
  y: number;
}

/** One value on one axis. */
export class RadarData {
  constructor(
    public name: Name,
    public value: number,
    public maxValue: number,
  ) {}

  getRatio(): number {
    return this.maxValue ? this.value / this.maxValue : 0;
  }

  updateData({ name, value, maxValue }: RadarData): void {
    Object.assign(this, { name, value, maxValue });
  }
}

/** The names at the end of an axis, one for each polygon, in its colour. */
export class RadarNameItem extends Group {
  textSize = 18;
  textBold = true;

  constructor() {
    super();
    const layout = new HorizontalLayout();
    layout.horizontalAlign = 'center';
    layout.verticalAlign = 'middle';
    this.layout = layout;
  }

  updateData({
    names,
    colors,
    maxWidth,
  }: {
    names: readonly Name[];
    colors: readonly number[];
    maxWidth: number;
  }): void {
    this.removeChildren();
    for (const [i, name] of names.entries()) {
      const label = new Label();
      label.size = this.textSize;
      label.bold = this.textBold;
      label.textColor = colors[i];
      label.wordWrap = false;
      if (typeof name === 'string') label.text = name;
      else label.textFlow = name;
      label.scaleMaxWidth = maxWidth;
      this.addChild(label);
    }
    this.validateNow();
  }
}

/** A filled polygon. It is drawn at most once a frame, however many corners move. */
export class RadarEdge extends Shape {
  radarPoints: Spot[] = [];
  private stale = false;

  constructor(
    readonly radius: number,
    private readonly line: { color: number; alpha: number; thickness: number },
    private readonly fill: { color: number; alpha: number },
  ) {
    super();
  }

  initRadarPoints(points: Spot[]): void {
    this.radarPoints = points;
    this.refreshRadar();
  }

  updatePoints(axes: readonly number[], points: readonly Spot[]): void {
    for (const [i, axis] of axes.entries())
      if (axis < this.radarPoints.length) Object.assign(this.radarPoints[axis], points[i]);
    this.refreshRadar();
  }

  refreshRadar(): void {
    if (this.stale) return;
    this.stale = true;
    frame.afterRender(() => this.drawRadar());
  }

  drawRadar(): void {
    if (!this.stale) return;
    this.stale = false;
    const { line, fill, graphics } = this;
    graphics.clear();
    graphics.beginFill(fill.color, fill.alpha);
    graphics.lineStyle(line.thickness, line.color, line.alpha);
    drawClosed(graphics, this.radarPoints);
    graphics.endFill();
  }
}

function drawClosed(graphics: Shape['graphics'], points: readonly Spot[]): void {
  const [first, ...rest] = points;
  graphics.moveTo(first.x, first.y);
  for (const { x, y } of [...rest, first]) graphics.lineTo(x, y);
}

interface Movement {
  radar: number;
  axis: number;
  from: Spot;
  to: Spot;
  time: number;
}

/** A chart with an axis for each quality of something. Everything lies around its origin. */
export class Radar extends Group {
  nameOffset = 5;
  nameMaxWidth = 70;
  updateAnimationDuration = 300;
  private radius = 0;
  private directions: Spot[] = [];
  private readonly radars: RadarEdge[] = [];
  private readonly values: RadarData[][] = [];
  private readonly corners: Spot[][] = [];
  private nameItems: RadarNameItem[] = [];
  private readonly names: { names: Name[]; colors: number[] }[] = [];
  private movements: Movement[] = [];
  private lastTS = 0;

  init(background: RadarBG, radius: number, axes: number, nameWidth = 0): void {
    this.removeChildren();
    for (const list of [this.radars, this.values, this.corners, this.names]) list.length = 0;
    this.movements = [];
    this.radius = radius;
    this.nameMaxWidth = nameWidth > 0 ? nameWidth : this.nameMaxWidth;
    // The first axis points up, the others follow clockwise.
    this.directions = Array.from({ length: axes }, (_, i) => {
      const angle = (2 * Math.PI * i) / axes - Math.PI / 2;
      return { x: Math.cos(angle), y: Math.sin(angle) };
    });
    this.drawBackground(background);
    this.nameItems = this.directions.map(() => {
      this.names.push({ names: [], colors: [] });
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
      image.addEventListener('complete', centre);
      centre();
    } else if (type === RadarBGType.Wire) {
      const shape = new Shape();
      for (let ring = 1; ring <= wireCount; ring++) {
        shape.graphics.lineStyle(3, ring === wireCount ? outlineColor : inlineColor, alpha);
        drawClosed(
          shape.graphics,
          this.directions.map((_, axis) => this.at(axis, (this.radius / wireCount) * ring)),
        );
      }
      this.addChild(shape);
    }
  }

  /** Adds a polygon and answers its number. */
  createRadarRenderWithData(
    lineColor: number,
    lineAlpha: number,
    thickness: number,
    fillColor: number,
    fillAlpha: number,
    nameColor: number,
    data: readonly RadarData[],
  ): number | undefined {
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
    this.corners.push(corners);
    this.values.push([...data]);
    this.radars.push(edge);
    edge.initRadarPoints(corners);
    this.addChild(edge);
    for (const [axis, { name }] of data.entries()) {
      this.names[axis].names.unshift(name);
      this.names[axis].colors.unshift(nameColor);
      this.nameItems[axis].updateData({ ...this.names[axis], maxWidth: this.nameMaxWidth });
      this.placeName(axis);
    }
    return this.radars.length - 1;
  }

  createRadar = this.createRadarRenderWithData;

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

  updateRadarData(radar: number, axes: readonly number[], data: readonly RadarData[], atOnce = true): void {
    if (radar >= this.radars.length || axes.length !== data.length) return;
    const targets = axes.map((axis, i) => this.at(axis, this.radius * data[i].getRatio()));
    for (const [i, axis] of axes.entries()) this.values[radar][axis].updateData(data[i]);
    if (atOnce) {
      this.radars[radar].updatePoints(axes, targets);
      return;
    }
    if (!this.movements.length) {
      this.lastTS = frame.now();
      frame.start(this.tick, this);
    }
    for (const [i, axis] of axes.entries()) {
      this.movements = this.movements.filter((known) => known !== this.findUpdateAnimation(radar, axis));
      this.movements.push({ radar, axis, from: { ...this.corners[radar][axis] }, to: targets[i], time: 0 });
    }
  }

  findUpdateAnimation(radar: number, axis: number): Movement | null {
    return this.movements.find((known) => known.radar === radar && known.axis === axis) ?? null;
  }

  private tick(now: number): undefined {
    const elapsed = now - this.lastTS;
    this.lastTS = now;
    for (const movement of this.movements) {
      movement.time += elapsed;
      const { radar, axis, from, to, time } = movement;
      const p = Ease.backInOut(Math.min(1, time / this.updateAnimationDuration));
      this.radars[radar].updatePoints([axis], [{ x: from.x + (to.x - from.x) * p, y: from.y + (to.y - from.y) * p }]);
    }
    this.movements = this.movements.filter(({ time }) => time < this.updateAnimationDuration);
    if (!this.movements.length) frame.stop(this.tick, this);
  }
}
