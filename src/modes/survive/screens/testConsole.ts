/*
 * Runs a typed line as a command on the current battle. The first word picks the command and the
 * next two become its numbers; an unknown name does nothing.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { say } from '../../../core/text/say';
import { tip } from '../../../core/text/words';
import { SurviveBattleManager } from '../SurviveBattleManager';

type Command = (id: number, count: number | undefined) => void;

/** Commands for testers, such as "skill 116 3". They work on the running battle. */
const commands: Record<string, Command> = {
  skill(id, level = 1) {
    if (!id) tip(say('技能id必须为大于0的数字'));
    else if (!GameModules.Config.SurviveSkillConfig?.[id]) tip(say('技能id不存在'));
    else layer().getPlayer()?.addSkill(id, level);
  },
  enemy(id, count = 1) {
    if (!id) tip(say('敌人id必须为大于0的数字'));
    else if (!GameModules.Config.SurviveMonsterConfig?.[id]) tip(say('怪物id不存在'));
    else layer().createEnemyWithRandomPosition(id, count);
  },
  killall: () => SurviveBattleManager.ins().killAllEnemy(),
  speed(factor) {
    // Keeps whole factors from 1 up: 2.7 becomes 2, while 0 or a missing number gives 1.
    SurviveBattleManager.ins().speed = Math.max(1, Math.floor(factor || 1));
  },
  super() {
    layer().getPlayer()!.isSuper = true;
  },
};

const layer = () => SurviveBattleManager.ins().entityLayer;

export function runTestCommand(line: string, close: () => void): void {
  const [name, ...words] = line.trim().split(/\s+/);
  // A missing word stays undefined, so default parameters apply; a word that is no number becomes
  // NaN, which the `!id` checks reject.
  const [id, count] = words.map(Number);
  if (name === 'lvup') {
    SurviveBattleManager.ins().grantLevels(id || 1);
    close();
    layer().getPlayer()?.tryLevelUp();
  } else if (Object.hasOwn(commands, name)) commands[name](id, count);
}
