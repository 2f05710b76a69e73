/*
 * Supplies what windows need to be opened with example data. Each entry of the map returns a list
 * of opening values, and the entries for windows that need a guild first wait until the player has
 * one.
 */
import { GameModules } from '../../core/modules/GameModules';
import type { Samples } from '../../core/view/samples';
import type { GuildDetail } from './messages';
import { Identity } from './rules';

const guild: GuildDetail = {
  summary: {
    id: 10_001,
    name: 'Clouds',
    icon: 0,
    level: 5,
    playercount: 1,
    totalPower: 1_234_567,
    serverId: 1,
    serverName: 'S1',
  },
  notice: 'Welcome',
  members: [
    {
      playerid: '000000000001000000000003',
      playername: 'Yunxiu',
      kungfuId: 1,
      level: 45,
      avatar: 0,
      power: 123_456,
      logouttime: 0,
      identity: Identity.Leader,
      weekdonate: 60,
    },
  ],
};

/** Creates a guild if necessary: some windows require one, and a previous tap may have left it. */
export async function inGuild(): Promise<[]> {
  if (!GameModules.AllianceModel.isHaveAlliance()) {
    GameModules.SendGM('guild Clouds');
    // The command gives no answer to wait for here, so a fixed pause of 450 ms leaves time for the
    // new guild to arrive.
    await new Promise((resolve) => setTimeout(resolve, 450));
  }
  // The guild windows take their data from the game's state, so the list is empty.
  return [];
}

export const samples: Samples = {
  AllianceEntrancePanel: inGuild,
  AllianceInfoView: inGuild,
  AllianceDonateView: inGuild,
  AllianceApplyForListView: inGuild,
  AllianceChangeFlagView: inGuild,
  // The empty function stands in for a callback, so confirming in the window has no effect outside
  // it.
  AllianceCreateView: () => [() => {}],
  AllianceRenameView: () => [() => {}],
  AllianceChangeNoticeView: () => ['Welcome', () => {}],
  AllianceNoticeView: () => ['Welcome'],
  AllianceOtherGuildInfo: () => [guild],
};
