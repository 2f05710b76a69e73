import { frame, Group, Image } from '../../engine';

/** An endlessly scrolling strip, made of two copies of a picture. */
export class TwoSeriesControl extends Group {
  /** Speed in px per second. */
  endSpeed = 15;
  private readonly copies = [new Image(), new Image()] as const;
  private running = false;
  private change = { from: 0, to: 0, time: 0, passed: 0 };

  constructor(source = '') {
    super();
    // Hide what is outside the area.
    this.scrollEnabled = true;
    for (const copy of this.copies) {
      copy.verticalCenter = 0;
      // As wide as the strip, also on a wide page. One copy then always covers what the other one leaves free.
      copy.percentWidth = 100;
      this.addChild(copy);
    }
    this.source = source;
  }

  set source(name: string) {
    for (const copy of this.copies) copy.source = name;
  }

  playAnim(running: boolean): void {
    this.running = running;
  }

  /** Changes the speed gradually. */
  setTwoSpeed(from: number, to: number, time: number): void {
    this.change = { from, to, time, passed: 0 };
    this.endSpeed = to;
  }

  private get speed(): number {
    const { from, to, time, passed } = this.change;
    return from && passed < time ? from + ((to - from) * passed) / time : this.endSpeed;
  }

  protected override attached(): void {
    super.attached();
    frame.start(this.flow, this);
  }

  protected override detached(): void {
    super.detached();
    frame.stop(this.flow, this);
  }

  private flow(): void {
    const [first, second] = this.copies;
    const { width } = first;
    if (!this.running || !width) return;
    this.change.passed += frame.step;
    const way = (this.speed * frame.step) / 1000;
    if (first.x === second.x) first.x = -width;
    for (const copy of this.copies) copy.x += way;
    const [left, right] = first.x < second.x ? [first, second] : [second, first];
    if (left.x > 0) right.x = left.x - width;
  }
}
