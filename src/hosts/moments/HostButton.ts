import type { BaseView } from '../../core/view/BaseView';
import { LayerManager } from '../../core/view/LayerManager';
import { type DisplayObject, frame, resources, system } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { platform } from '../../launcher/host/platform';

interface Shown {
  show(): void;
  hide(): void;
}

/** The address at which the host finds a picture of the game. */
const addressOf = (picture: string): string =>
  system.runtime === 'alipay'
    ? `${AppInfo.RES_URL_PREFIX}resource/${resources.entry(picture)?.url ?? ''}`
    : `${picture}.png`;

/** The page that the button opens in the host's community. */
interface Post {
  openlink: string;
  hasRedDot: boolean;
}

function make(place: DisplayObject, picture: string, more: Partial<Post>): Shown | undefined {
  const { x: left, y: top } = place.localToGlobal();
  const end = place.localToGlobal(place.width, place.height);
  const [width, height] = [end.x - left, end.y - top];
  const { stageWidth, stageHeight } = place.stage!;
  const details = { left, top, width, height, stageWidth, stageHeight, btnImage: addressOf(picture), ...more };
  return platform.createGameClubButton(details) as unknown as Shown | undefined;
}

/** A button that the host draws above the game, in place of a button of the game. */
export class HostButton {
  private button: Shown | undefined;
  private isShown = true;

  constructor(place: DisplayObject, picture: string, more: Partial<Post> = {}) {
    // Wait for the layout, which determines the position of the button.
    frame.afterRender(() => {
      if (!place.stage) return;
      this.button = make(place, picture, more);
      if (!this.isShown) this.button?.hide();
    });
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

/**
 * Whether another window covers the window of this view. The host's buttons must then be hidden, because they are drawn above everything.
 */
export function isCovered(view: BaseView): boolean {
  const windows = LayerManager.UI_Popup.children;
  let own: DisplayObject | null = view;
  while (own && own.parent !== LayerManager.UI_Popup) own = own.parent;
  return !own || windows.at(-1) !== own;
}
