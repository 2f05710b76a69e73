/*
 * Gives the general overview map the square's title and the same open and close events as
 * templeMaps.
 */
import { BigMapView } from '../../../battle/overview/BigMapView';
import { text } from '../../../core/text/words';
import { BIG_MAP_EVENTS } from '../map/maps';

const TITLE = 30080320; // 云上灯市

/** Overview map of the square. */
export class TempleBigMapView extends BigMapView {
  protected override readonly events = BIG_MAP_EVENTS;
  protected override title = () => text(TITLE);
}
