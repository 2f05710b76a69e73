import { BaseSystem } from '../../core/modules/BaseSystem';
import { GameModules } from '../../core/modules/GameModules';
import { isOpen } from '../../ui/windows';
import { NoticeView } from './NoticeView';

/** Plain words over everything else: some run by, others stand for a while. */
export class Notice extends BaseSystem {
  Notice(words: string): void {
    this.view?.ShowNotice(words);
  }

  StaticNotice(words: string): void {
    this.view?.ShowStaticNotice(words);
  }

  private get view(): NoticeView | undefined {
    const { ViewManager: views } = GameModules;
    if (!isOpen('NoticeView')) views.openEasy(NoticeView, []);
    return views.getView(NoticeView);
  }
}
