import { type Samples, tapped } from '../core/view/samples';
import { Point } from '../engine';
import { raidMenu } from './icons/raidMenu';

const ground = { end: () => {} };
const anchor = () => [tapped()];
const at = () => [new Point(360, 400)];

export const samples: Samples = {
  MainPanel: ground,
  MainPanelNew: ground,
  MainActivityPopLayer: at,
  MainPanelNewEntrancePop: at,
  MainPopupEmojiPanel: anchor,
  FishMainPopupEmojiPanel: { with: anchor, after: 'FishRoomModel' },
  HorseRacePopupEmojiPanel: { with: anchor, after: 'HorseRaceModel' },
  MainPopupMenuView: () => [raidMenu(), tapped()],
  BoxLevelUpSkipView: () => [1e6, () => {}],
};
