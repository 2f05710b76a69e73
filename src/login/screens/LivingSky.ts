import { Ease, Group, Image, Tween } from '../../engine';
import { ShowAllRootView } from '../../launcher/screen/ShowAllRootView';

const PETALS = 14;
const CRANES = [
  { y: 0.3, size: 1, crossing: 46_000 },
  { y: 0.35, size: 0.6, crossing: 61_000 },
];

/** Falling petals and flying cranes in front of the login background. */
export class LivingSky extends Group {
  override onEnter(): void {
    super.onEnter();
    this.touchEnabled = this.touchChildren = false;
    for (const { y, size, crossing } of CRANES) this.fly(this.put('start_crane_png'), y, size, crossing, Math.random());
    for (let i = 0; i < PETALS; i++) this.fall(this.put('start_petal_png'), Math.random());
  }

  /** The size of the sky: the width of the game and the height of the screen. */
  private get size(): { width: number; height: number } {
    return { width: ShowAllRootView.getInstance().width, height: this.stage!.stageHeight };
  }

  private put(picture: string): Image {
    return this.addChild(new Image(picture));
  }

  /** Moves a crane across the sky repeatedly. The first flight starts in the middle of the way. */
  private fly(crane: Image, y: number, size: number, crossing: number, way: number): void {
    const { width, height } = this.size;
    const top = y * height;
    Object.assign(crane, { x: width - way * (width + 170), y: top, scaleX: size, scaleY: size });
    Tween.get(crane)
      .to({ x: -170 }, crossing * (1 - way))
      .call(() => this.fly(crane, y, size, crossing, 0));
    Tween.get(crane, { loop: true })
      .to({ y: top + 14 }, 2600, Ease.sineInOut)
      .to({ y: top }, 2600, Ease.sineInOut);
  }

  private fall(petal: Image, way: number): void {
    const { width, height } = this.size;
    const size = 0.6 + Math.random() * 0.7;
    const time = 9000 + Math.random() * 7000;
    const x = Math.random() * (width + 160);
    const [from, to] = [way * height, height + 20];
    Object.assign(petal, { x, y: from, scaleX: size, scaleY: size, rotation: Math.random() * 360 });
    Tween.get(petal)
      .to({ x: x - 160 * (1 - way), y: to, rotation: petal.rotation + 300 }, time * (1 - way))
      .call(() => this.fall(petal, 0));
  }

  override onExit(): void {
    super.onExit();
    for (const child of [...this.children]) {
      Tween.removeTweens(child);
      child.removeFromParent();
    }
  }
}
