import { GameModules } from '../../core/modules/GameModules';
import { tip } from '../../core/text/words';

const NO_GUILD = 30032782;

/** The `openCheck` of windows that are there for members. Only `false` keeps it quiet. */
export function forMembers(showTip: unknown = true): boolean {
  const isMember = GameModules.AllianceModel.isHaveAlliance();
  if (!isMember && showTip !== false) tip(NO_GUILD);
  return isMember;
}
