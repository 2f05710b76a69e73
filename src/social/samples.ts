/*
 * Supplies arguments with which the windows of this folder can be opened as samples. They are
 * functions, so game data such as the first mail is read when a sample is requested, not when the
 * module loads.
 */
import { GameModules } from '../core/modules/GameModules';
import { beside, type Samples } from '../core/view/samples';
import { openWindow } from '../ui/windows';

const [WORLD, NOTICES] = [0, 2];
const channels = [{ type: WORLD }, { type: NOTICES }];

export const samples: Samples = {
  // The second argument makes the guild cell visible.
  ShareSelectionView: () => [() => {}, true],
  ShareSettlementView: () => [true, [], {}],
  MailContentPanel: () => [GameModules.MailModel.mailData[0]],
  ChatPanel: () => [channels],
  ChatMsgSettingPanel: beside('ChatPanel', 'chatList.children.0.itemGroup.children.0', () =>
    openWindow('ChatPanel', channels),
  ),
};
