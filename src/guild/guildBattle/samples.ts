import { GameModules } from '../../core/modules/GameModules';
import type { Samples } from '../../core/view/samples';
import { inGuild } from '../alliance/samples';
import { Phase } from './rules';

const said = (): Promise<void> => new Promise((resolve) => setTimeout(resolve, 450));

/** Makes sure that the player's guild is in a battle. Earlier taps may have changed this. */
async function inBattle(): Promise<void> {
  if (!GameModules.AllianceModel.isHaveAlliance()) {
    GameModules.SendGM('guild Clouds');
    await said();
  }
  if (GameModules.AllianceModel.isCanChallenge()) return;
  GameModules.SendGM('guildBattle 2');
  await said();
}

const openInBattle = async (): Promise<[]> => {
  await inBattle();
  return [];
};

/** Makes sure that the player's guild has just fought a battle. */
async function afterBattle(): Promise<[]> {
  await inGuild();
  if (GameModules.AllianceModel.guildBattleInfo.status !== Phase.Settlement) {
    GameModules.SendGM(`guildBattle ${Phase.Settlement}`);
    await said();
  }
  return [];
}

export const samples: Samples = {
  AllianceGuildBattlePanel: openInBattle,
  GuildBattleCompMainWin: openInBattle,
  GuildBattleLogWin: async () => {
    await inBattle();
    // The first attacks follow soon. While the window opens, they would change its height.
    await said();
    return [];
  },
  GuildBattleBattleRecordWin: afterBattle,
  GuildBattleGuildRankWin: afterBattle,
  GuildBattleHeroInfoWin: async () => {
    await inBattle();
    const [serverData] = GameModules.AllianceModel.guildBattleInfo.enemyGuild?.playerList ?? [];
    return [serverData && { serverData, isSelf: false, isPlayAnim: true }];
  },
  GuildBattleSettlementPanel: () => [true, [{ id: 1, count: 20 }], null, { star: 2 }],
};
