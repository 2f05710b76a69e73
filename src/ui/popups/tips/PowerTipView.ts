import { GameModules } from '../../../core/modules/GameModules';
import { type Class, registry } from '../../../core/modules/registry';
import { Group } from '../../../engine';
import type { PowerCell } from './PowerCell';
import { PowerTipItem } from './PowerTipItem';

interface MainHelper {
  isNewMainPanel(): boolean;
  getView(): { powerCell: PowerCell } | null | undefined;
}

const main = (): MainHelper | undefined => registry.get('MainPanelHelper') as (Class & MainHelper) | undefined;

/** The combat power on the main screen, if no window covers it. */
const shownPower = (): PowerCell | undefined =>
  GameModules.ViewManager.currOpenNumByLayer() ? undefined : main()?.getView()?.powerCell;

/** Shows changes of combat power above the figure on the main screen. Changes in quick succession are added up. */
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
    this._group.horizontalCenter = 0;
    this.cell.horizontalCenter = 10;
    this.cell.verticalCenter = 65;
    this.addChild(this._group);
  }

  showPowerTip(before: number, now: number, presetName: string | null = null): void {
    if (main()?.isNewMainPanel()) this._group.bottom = 720;
    else this._group.y = GameModules.StageUtils.GetHeight() / 2;
    if (now === before) return;
    const { cell } = this;
    // Another preset has a power of its own. Changes that cancel each other out are shown one by one.
    const isNext = !!cell.parent && before === this.now && now !== this.before;
    this.now = now;
    if (isNext) cell.goOn(now, now - this.before, presetName);
    else {
      this.before = before;
      this._group.addChild(cell);
      cell.setData(now, now - before, 0, presetName);
      cell.cover(shownPower());
    }
  }
}
