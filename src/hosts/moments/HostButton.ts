import type { BaseView } from '../../core/view/BaseView';
import { LayerManager } from '../../core/view/LayerManager';
import { type DisplayObject, resources, system } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { platform } from '../../launcher/host/platform';

interface Shown {
  show(): void;
  hide(): void;
}

/** Where a host finds a picture of the game. */
const addressOf = (picture: string): string =>
  system.runtime === 'alipay'
    ? `${AppInfo.RES_URL_PREFIX}resource/${resources.entry(picture)?.url ?? ''}`
    : `${picture}.png`;

/** A button that the host draws over the game, in the place of one of the game's own. */
export class HostButton {
  private readonly button: Shown | undefined;
  private isShown = true;

  constructor(place: DisplayObject, picture: string, more: { openlink?: string; hasRedDot?: boolean } = {}) {
    const { x: left, y: top } = place.localToGlobal();
    const { stageWidth, stageHeight } = place.stage!;
    const end = place.localToGlobal(place.width, place.height);
    const [width, height] = [end.x - left, end.y - top];
    const details = { left, top, width, height, stageWidth, stageHeight, btnImage: addressOf(picture), ...more };
    this.button = platform.createGameClubButton(details) as unknown as Shown | undefined;
  }

  get visible(): boolean {
    return this.isShown;
  }

  set visible(shown: boolean) {
    if (this.isShown === shown) return;
    this.isShown = shown;
    if (shown) this.button?.show();
    else this.button?.hide();
  }
}

/** Whether another window lies over the one that a view belongs to. The host's buttons would lie over that, too. */
export function isCovered(view: BaseView): boolean {
  const windows = LayerManager.UI_Popup.children;
  let own: DisplayObject | null = view;
  while (own && own.parent !== LayerManager.UI_Popup) own = own.parent;
  return !own || windows.at(-1) !== own;
}
