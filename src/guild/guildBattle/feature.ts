/*
 * Registers the guild battle with the game: when its red dot shows and how its fights run. For a
 * fight, `course` first prepares a robot opponent and then returns the function that receives the
 * result. That function opens the settlement window, and closing it leads back to the line-ups
 * through goBack.
 */
import { dressRobot, sidesOf } from '../../battle/fight/courses';
import { FightType } from '../../battle/fight/fightKinds';
import type { ShowInfo } from '../../battle/record/types';
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { System } from '../../core/ids';
import { feature } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { TimerManager } from '../../core/timers/TimerManager';
import { opens } from '../../ui/entries';
import { isPlayer } from '../../ui/people/look';
import { openWindow } from '../../ui/windows';

/** After a fight, return to the line-ups if the player is still in the game. */
const goBack = () =>
  TimerManager.ins().doNext(() => {
    // Without the main panel on screen there is nothing to return to.
    if (!registry.get('MainPanelHelper')?.isShow()) return;
    // The player may have left his guild during the fight, or the battle may be over.
    if (openWindow('AllianceGuildBattlePanel') && GameModules.AllianceModel.guildBattleInfo.myGuild)
      openWindow('GuildBattleCompMainWin');
  }, GameModules.AllianceModel);

export const guildBattle = feature({
  system: System.Guild,
  red: {
    // Called without `showTip`, so checking the dot never brings up a tip.
    GuildBattle: () => opens('AllianceGuildBattlePanel') && GameModules.AllianceModel.isCanChallenge(),
  },
  fights: {
    [FightType.GuildBattle]: {
      background: 'battle_guildBattle',
      course: (fight) => {
        const { enemy, reply, record } = fight;
        const { AllianceModel, FashionModel } = GameModules;
        const make = (id: number) => FashionModel.CreateGuildRobotShowInfo(id) as ShowInfo | null;
        // The table id is the number at the start of the enemy's id: '12_3' would give 12, and an
        // id without leading digits 0.
        dressRobot(fight, make, AllianceModel.getRobotId(enemy));
        return (win) => {
          // `closeCallBack` stands after the spread so that nothing from sidesOf() can replace it.
          const options = { ...sidesOf(record, isPlayer(enemy)), closeCallBack: goBack };
          openWindow('GuildBattleSettlementPanel', win, reply.rewards, options, reply);
          // Sent once the result is open, so that whatever observes the battle draws its current
          // state.
          dispatch(MessageDef.GUILD_Battle_UPDATE);
        };
      },
    },
  },
});
