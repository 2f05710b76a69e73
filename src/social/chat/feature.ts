import { Share } from '../../core/ids';
import { feature } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import { fightKind } from './cards';

declare module '../../core/modules/feature' {
  interface PlayerRecord {
    /** Whom he does not want to hear. */
    chatInfo: { blocked: string[] };
  }
}

export const chat = feature({
  record: { chatInfo: (info) => GameModules.ChatModel.initData(info) },
  shares: { [Share.Fight]: fightKind },
});
