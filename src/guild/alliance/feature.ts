/*
 * Connects the guild to the rest of the game: its button, red dots, shared chat messages, jumps
 * and the login record. The entries are callbacks that ask AllianceModel when they run, so they
 * follow the player's current membership. Button and jumps lead a player without a guild to the
 * list of guilds instead.
 */
import { Share, System } from '../../core/ids';
import { feature } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { escapeMarkup } from '../../engine';
import { system } from '../../ui/entries';
import { openWindow } from '../../ui/windows';
import { AllianceDonateView } from './AllianceDonateView';
import type { GuildRecordPart, SharedGuild } from './messages';
import { Right } from './rules';

declare module '../../core/modules/feature' {
  interface CommonRecord {
    guildInfo: GuildRecordPart;
  }
}

const NEWS = 30031332; // 诚邀同道加入仙盟
const INVITES = 30031333; // 仙盟「{0}」诚邀同道，点此看看

/** Opens the player's guild, or the list of guilds to join. */
const enter = (): void => {
  openWindow(GameModules.AllianceModel.isHaveAlliance() ? 'AllianceEntrancePanel' : 'AllianceApplyForView');
};

export const AllianceIconRule = system({ system: System.Guild, window: 'AllianceEntrancePanel', tap: enter });

export const alliance = feature({
  system: System.Guild,
  entries: { guildBtn: { rule: 'AllianceIconRule', dot: 'Guild' } },
  red: {
    // The right is checked first, so members who cannot handle applications get no dot for them.
    GuildApplyList: () =>
      GameModules.AllianceModel.isHaveAuthority(Right.Applications) &&
      GameModules.AllianceModel.getMemberApplylist().length > 0,
    GuildDonate: () => AllianceDonateView.isFree(),
  },
  shares: {
    [Share.Guild]: {
      news: NEWS,
      banner: 'chat_banner_xianmen',
      // Names are entered by players, so markup characters in them are escaped and appear as plain
      // text.
      describe: ({ name }: SharedGuild) => text(INVITES, escapeMarkup(name)),
      // A shared guild carries just its id and name, so the details are requested before the
      // window opens.
      open: ({ id }: SharedGuild) =>
        GameModules.AllianceModel.sendGuildDetail(id, (guild) => openWindow('AllianceOtherGuildInfo', guild)),
    },
  },
  jumps: {
    1010: enter,
    1011: () => (GameModules.AllianceModel.isHaveAlliance() ? openWindow('AllianceDonateView') : enter()),
  },
  record: { guildInfo: (info) => GameModules.AllianceModel.initData(info) },
});
