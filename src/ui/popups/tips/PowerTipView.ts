import { GameModules } from '../../../core/modules/GameModules';
import { type Class, registry } from '../../../core/modules/registry';
import { frame, Group } from '../../../engine';
import { PowerTipItem } from './PowerTipItem';

const isNewMainPanel = (): boolean =>
  registry.has('MainPanelHelper') &&
  (registry.find('MainPanelHelper') as Class & { isNewMainPanel(): boolean }).isNewMainPanel();

/** Shows changes of combat power above the figure on the main screen. */
export class PowerTipView extends Group {
  /** Minimum time between two messages in ms. */
  static minDuration = 150;
  private _group = new Group();
  private _powerChangeTipsCellList: PowerTipItem[] = [];
  private _lastTime = Number.NEGATIVE_INFINITY;

  constructor() {
    super();
    this.percentWidth = this.percentHeight = 100;
    this._group.width = this._group.height = 0;
    this._group.horizontalCenter = 0;
    this.addChild(this._group);
  }

  showPowerTip(before: number, now: number, presetName: string | null = null): void {
    if (isNewMainPanel()) this._group.bottom = 720;
    else this._group.y = GameModules.StageUtils.GetHeight() / 2;
    if (now === before) return;
    const cell = this._powerChangeTipsCellList.pop() ?? new PowerTipItem();
    cell.horizontalCenter = 10;
    cell.verticalCenter = 65;
    // Use the frame clock, since the server time can jump back.
    const time = frame.now();
    const delay = Math.max(0, this._lastTime + PowerTipView.minDuration - time);
    this._lastTime = time + delay;
    cell.setData(now, now - before, delay, presetName);
    cell.setEndCallback(() => this._powerChangeTipsCellList.push(cell));
    this._group.addChild(cell);
  }
}
