import { GameModules } from '../core/modules/GameModules';
import { type Samples, tapped } from '../core/view/samples';

const [WORLD, NOTICES] = [0, 2];

export const samples: Samples = {
  ShareSelectionView: () => [() => {}, true],
  ShareSettlementView: () => [true, [], {}],
  MailContentPanel: () => [GameModules.MailModel.mailData[0]],
  ChatPanel: () => [[{ type: WORLD }, { type: NOTICES }]],
  ChatMsgSettingPanel: () => [GameModules.ChatModel.getReadable(WORLD)[0], tapped(), WORLD],
};
