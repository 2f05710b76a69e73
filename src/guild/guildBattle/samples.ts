import { GameModules } from '../../core/modules/GameModules';
import type { Samples } from '../../core/view/samples';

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

export const samples: Samples = {
  AllianceGuildBattlePanel: openInBattle,
  GuildBattleCompMainWin: openInBattle,
  GuildBattleLogWin: openInBattle,
  GuildBattleHeroInfoWin: async () => {
    await inBattle();
    const [serverData] = GameModules.AllianceModel.guildBattleInfo.enemyGuild?.playerList ?? [];
    return [serverData && { serverData, isSelf: false, isPlayAnim: true }];
  },
  GuildBattleSettlementPanel: () => [true, [{ id: 1, count: 20 }], null, { star: 2 }],
};
