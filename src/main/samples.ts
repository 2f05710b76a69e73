import { type Samples, tapped } from '../core/view/samples';
import { Point } from '../engine';
import { raidMenu } from './icons/raidMenu';

const ground = { end: () => {} };
const anchor = () => [tapped()];
const at = (x: number) => () => [new Point(x, 400)];

export const samples: Samples = {
  MainPanel: ground,
  MainPanelNew: ground,
  MainActivityPopLayer: at(540),
  MainPanelNewEntrancePop: anchor,
  MainPopupEmojiPanel: anchor,
  FishMainPopupEmojiPanel: { with: anchor, after: 'FishRoomModel' },
  HorseRacePopupEmojiPanel: { with: anchor, after: 'HorseRaceModel' },
  MainPopupMenuView: () => [raidMenu(), tapped()],
  BoxLevelUpSkipView: () => [1e6, () => {}],
};
