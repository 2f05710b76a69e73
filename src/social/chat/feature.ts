import { Share, System } from '../../core/ids';
import { feature } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import { entry, unlocked } from '../../ui/entries';
import { openWindow } from '../../ui/windows';
import { fightKind } from './cards';
import { Tab } from './tabs';

declare module '../../core/modules/feature' {
  interface PlayerRecord {
    /** Ids of blocked players. */
    chatInfo: { blocked: string[] };
  }
}

/** The available tabs in order. */
export function openTabs(): { type: Tab }[] {
  const inGuild = unlocked(System.Guild) && GameModules.AllianceModel?.allianceInfo;
  const types = [unlocked(System.CrossServerChat) && Tab.AllWorlds, Tab.World, inGuild && Tab.Guild, Tab.Notices];
  return types.filter((type): type is Tab => typeof type === 'number').map((type) => ({ type }));
}

export const ChatIconRule = entry({ window: 'ChatPanel', tap: () => openWindow('ChatPanel', openTabs()) });

export const chat = feature({
  entries: { chatGroup: { rule: 'ChatIconRule' } },
  record: { chatInfo: (info) => GameModules.ChatModel.initData(info) },
  shares: { [Share.Fight]: fightKind },
});
