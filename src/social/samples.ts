import { GameModules } from '../core/modules/GameModules';
import { LayerManager } from '../core/view/LayerManager';
import type { Samples } from '../core/view/samples';

const [WORLD, NOTICES] = [0, 2];

export const samples: Samples = {
  ShareSelectionView: () => [() => {}, true],
  ShareSettlementView: () => [true, [], {}],
  MailContentPanel: () => [GameModules.MailModel.mailData[0]],
  ChatPanel: () => [[{ type: WORLD }, { type: NOTICES }]],
  ChatMsgSettingPanel: () => [GameModules.ChatModel.getReadable(WORLD)[0], LayerManager.UI_Popup, WORLD],
};
