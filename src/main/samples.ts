/*
 * Maps view names to samples for them: a poster, an empty ground for the two main panels, and
 * popups tied to a named button of such a panel.
 */
import { beside, type Samples } from '../core/view/samples';
import { poster } from '../ui/popups/posters/sample';

const ground = { end: () => {} };

export const samples: Samples = {
  GooseSlapPicView: poster,
  MainPanel: ground,
  MainPanelNew: ground,
  MainActivityPopLayer: beside('MainPanel', 'services.activityBtn'),
  MainPanelNewEntrancePop: beside('MainPanelNew', 'yangchengBtn'),
  MainPopupEmojiPanel: beside('MainPanel', 'emojiBtn'),
  MainPopupMenuView: beside('MainPanel', 'chest.raidBtn'),
  BoxLevelUpSkipView: () => [1e6, () => {}],
};
