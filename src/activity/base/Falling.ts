import { Component, Image, Tween } from '../../engine';

const FLAKES = 22;
/** Shortest and longest falling time in ms. */
const [FASTEST, SLOWEST] = [5000, 11_000];

/** Falling snowflakes or other seasonal pictures. Animated only while visible. */
export class Falling extends Component {
  private picture = 'snow_flake';
  private flakes: Image[] = [];

  constructor() {
    super();
    this.touchEnabled = this.touchChildren = false;
  }

  set flake(picture: string) {
    this.picture = picture;
    for (const flake of this.flakes) flake.source = picture;
  }

  override onEnter(): void {
    super.onEnter();
    if (!this.flakes.length)
      this.flakes = Array.from({ length: FLAKES }, () => {
        const flake = new Image(this.picture);
        flake.setScale(0.35 + 0.65 * Math.random());
        return this.addChild(flake);
      });
    for (const flake of this.flakes) this.drop(flake, Math.random());
  }

  override onExit(): void {
    super.onExit();
    for (const flake of this.flakes) Tween.removeTweens(flake);
  }

  /** Lets a snowflake fall from the given height to the ground, then repeatedly from the top. */
  private drop(flake: Image, from = 0): void {
    const height = this.height || 1080;
    const x = Math.random() * (this.width || 688);
    flake.x = x;
    flake.y = from * height - (from ? 0 : 30);
    flake.alpha = 0.5 + 0.5 * Math.random();
    const time = (FASTEST + Math.random() * (SLOWEST - FASTEST)) * (1 - from);
    Tween.get(flake, { override: true })
      .to({ x: x + 60 * (Math.random() - 0.5), y: height, rotation: 180 }, time)
      .call(() => this.drop(flake));
  }
}
