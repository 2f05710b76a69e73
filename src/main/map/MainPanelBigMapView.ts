import { BigMapView } from '../../battle/overview/BigMapView';
import { text } from '../../core/text/words';
import { BIG_MAP_EVENTS } from './homeMaps';

const TITLE = 30020259; // 地图

/** Large map of the home ground. */
export class MainPanelBigMapView extends BigMapView {
  protected override readonly events = BIG_MAP_EVENTS;
  protected override title = () => text(TITLE);
}
