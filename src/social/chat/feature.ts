import { Share, System } from '../../core/ids';
import { feature } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import { entry, unlocked } from '../../ui/entries';
import { openWindow } from '../../ui/windows';
import type { OpenTab } from './ChatPanel';
import { fightKind } from './cards';
import { Tab } from './tabs';

declare module '../../core/modules/feature' {
  interface CommonRecord {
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

/** The channel of all worlds, or of the own world while the other one is empty or locked. */
export function mainTab(): Tab {
  const isUsed = unlocked(System.CrossServerChat) && GameModules.ChatModel?.getFristChatInfo(Tab.AllWorlds).length;
  return isUsed ? Tab.AllWorlds : Tab.World;
}

/** Opens the chat where the player was mentioned, or on the channel `shown`. */
export function openChat(channels: readonly OpenTab[], shown: number | undefined): void {
  const mentioned = channels.find(({ type }) => GameModules.ChatModel.checkIsNotifiedByTabType(type));
  openWindow('ChatPanel', channels, (mentioned ?? channels.find(({ type }) => type === shown))?.type);
}

export const ChatIconRule = entry({ window: 'ChatPanel', tap: () => openChat(openTabs(), mainTab()) });

export const chat = feature({
  entries: { chatGroup: { rule: 'ChatIconRule' } },
  jumps: { 1016: () => openWindow('ChatPanel', openTabs(), Tab.Guild) },
  record: { chatInfo: (info) => GameModules.ChatModel.initData(info) },
  shares: { [Share.Fight]: fightKind },
});
