/*
 * Passes announcements on to a single NoticeView, which is created when the first one arrives and
 * kept for all later ones.
 */
import { BaseSystem } from '../../core/modules/BaseSystem';
import { LayerManager } from '../../core/view/LayerManager';
import { NoticeView } from './NoticeView';

/** Announcements on top of everything: scrolling or fixed. */
export class Notice extends BaseSystem {
  private shown: NoticeView | undefined;

  /**
   * An ordinary method in spite of its name, since a class constructor is always called
   * `constructor`.
   */
  Notice(words: string): void {
    this.view.ShowNotice(words);
  }

  StaticNotice(words: string): void {
    this.view.ShowStaticNotice(words);
  }

  /**
   * Adds the view to the layer at every access, so it is attached whenever a text is passed on.
   */
  private get view(): NoticeView {
    this.shown ??= new NoticeView();
    LayerManager.UI_Tips.addChild(this.shown);
    return this.shown;
  }
}
