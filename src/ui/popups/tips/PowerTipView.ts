import { Group } from '../../../engine';
import { PowerTipItem } from './PowerTipItem';
import { powerPlace } from './powerPlace';
import type { Taken } from './TipsView';

/** Shows changes of combat power, each where it covers nothing important. Changes in quick succession are added up. */
export class PowerTipView extends Group {
  private _group = new Group();
  private readonly cell = new PowerTipItem();
  /** Combat power before the first and after the last of the changes that are shown now. */
  private before = 0;
  private now = 0;

  constructor() {
    super();
    this.percentWidth = this.percentHeight = 100;
    this._group.width = this._group.height = 0;
    this.cell.horizontalCenter = this.cell.bottom = 0;
    this.addChild(this._group);
  }

  /** The upper and lower edge of the visible message in px of its layer; undefined without one. */
  get taken(): Taken | undefined {
    const { y: bottom } = this._group;
    return this.cell.stage ? { top: bottom - this.cell.height, bottom } : undefined;
  }

  showPowerTip(before: number, now: number, presetName: string | null = null): void {
    if (now === before) return;
    const { cell } = this;
    const { x, y, isShort = false, question } = powerPlace(!!presetName);
    // Another preset has a power of its own. Changes that cancel each other out are shown one by one.
    const isNext = !!cell.parent && cell.isShort === isShort && before === this.now && now !== this.before;
    this.now = now;
    Object.assign(this._group, { x, y });
    if (isNext) cell.goOn(now, now - this.before, presetName);
    else {
      this.before = before;
      cell.isShort = isShort;
      this._group.addChild(cell);
      cell.setData(now, now - before, 0, presetName);
    }
    cell.question = question;
  }
}
