import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';

const ROBOT = /^ArtifactForgeRobotIndex_([0-9]*)$/;
export const isRobot = (name: string): boolean => ROBOT.test(name);

/** Name of the player who forged an artifact. Names given by the operator are in a table. */
export function forgerOf(name: string | undefined): string {
  const robot = ROBOT.exec(name ?? '');
  return robot ? text(GameModules.Config.AuctionRobotConfig?.[Number(robot[1])]?.name ?? 0) : (name ?? '');
}
