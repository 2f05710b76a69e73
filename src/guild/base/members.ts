import { GameModules } from '../../core/modules/GameModules';
import { tip } from '../../core/text/words';

const NO_GUILD = 30032782; // 先加入一个仙盟吧

/** The `openCheck` function of windows for guild members. Shows a message to others unless `showTip` is false. */
export function forMembers(showTip: unknown = true): boolean {
  const isMember = GameModules.AllianceModel.isHaveAlliance();
  if (!isMember && showTip !== false) tip(NO_GUILD);
  return isMember;
}
