/*
 * Connects the mode to the rest of the game: menu entry, red point, jumps, guides and the course
 * of its fight. The red point and the main window both subtract the fights already made from the
 * daily number.
 */
import { EntityType } from '../../battle/entity/BattleEntityData';
import type { Course } from '../../battle/fight/courses';
import { FightType } from '../../battle/fight/fightKinds';
import { System } from '../../core/ids';
import { feature } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import { table } from '../../ui/entries/questions';
import { system } from '../../ui/entries/system';
import { rewardList } from '../../ui/popups/rewards/rewardList';
import { openWindow } from '../../ui/windows';

/**
 * May become negative if the daily number is missing or was lowered, so callers compare with 0
 * instead of testing for equality.
 */
export const fightsLeft = (): number =>
  (GameModules.Config.SwordParadiseBaseConfig?.dailyChallengeNum ?? 0) - GameModules.RaidInfoModel.getSwordCount();

const course: Course = ({ reply, record }) => {
  const { RaidInfoModel } = GameModules;
  // Adds up the damage at positive positions; the boss stands at -1. An entry of 300 at 1, 200 at
  // 2 and 50 at -1 gives 500.
  const damage = Object.entries(record.damage ?? {}).reduce(
    (sum, [pos, value]) => sum + (Number(pos) > 0 ? value : 0),
    0,
  );
  // Counted here, so the main window already shows the new number when it reopens.
  RaidInfoModel.setSwordCount(RaidInfoModel.getSwordCount() + 1);
  const boss = record.entitys.find(({ pos }) => pos === -1);
  if (boss) boss.type = EntityType.SwordParadiseBoss;
  // Closes the window during the fight and reopens it below the result.
  GameModules.ViewManager.closeAllPopUp();
  return () => {
    openWindow('SwordParadiseMainView');
    openWindow('BattleSettlementView', true, rewardList(reply.rewardInfo), { fightResult: record, damage });
  };
};

/**
 * Unlike fightsLeft, this also works while RaidInfoModel does not exist yet, and then counts no
 * fights as made.
 */
const getSwordParadiseLeftCount = (): number =>
  (table('SwordParadiseBaseConfig').dailyChallengeNum ?? 0) - (GameModules.RaidInfoModel?.getSwordCount?.() ?? 0);

export const SwordParadiseIconRule = system(
  {
    system: System.SwordParadise,
    window: 'SwordParadiseMainView',
    red: () => getSwordParadiseLeftCount() > 0,
  },
  { getSwordParadiseLeftCount },
);

export const swordParadise = feature({
  red: {
    RAID_1: SwordParadiseIconRule.checkShowRedPoint,
  },
  system: System.SwordParadise,
  jumps: { 403: ['SwordParadiseMainView'] },
  guides: { 403: ['SwordParadiseMainView'] },
  fights: {
    [FightType.SwordParadise]: {
      raid: 'SwordParadiseBossBattleRaid',
      background: 'battle_swordParadise',
      skip: 'skipBattleCondition',
      course,
    },
  },
});
