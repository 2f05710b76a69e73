import { GameConst } from '../../core/constants/GameConst';
import { GameModules } from '../../core/modules/GameModules';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { Util } from '../../core/util/Util';
import { ItemRenderer } from '../../core/view/ItemRenderer';

export interface PlayerNameData {
  /** Kung-fu type of the player; 0 for none. */
  job?: number;
  /** Kung-fu type of the current user. */
  myJob?: number;
  nameStr: string;
  /** Colour of the name, for dark backgrounds. */
  nameColor?: number;
}

/** System that unlocks the marks for kung-fu advantages. */
const RELATIONS = 211;

export interface PlayerName extends PlayerNameSkin {}

/** A player's name with his kung-fu type, and a mark if it is stronger or weaker than the user's own. */
export class PlayerName extends ItemRenderer<PlayerNameData> {
  protected override dataChanged(): void {
    const { job = 0, myJob, nameStr, nameColor } = this.data ?? {};
    this.nameLabel.text = this.data ? nameStr || GameConst.NAMELESS : '';
    if (nameColor !== undefined) this.nameLabel.textColor = nameColor;
    Util.setIncludeInLayoutVisible(this.jobGroup, !!job);
    if (!job) return;
    this.jobImg.source = ResDataPath.GetKungfuTypeIcon(job);
    this.arrowImg.visible = !!myJob && GameModules.UnlockSystem.isSystemUnlock(RELATIONS);
    if (myJob) this.arrowImg.source = arrow(myJob, job);
  }
}

function arrow(mine: number, other: number): string {
  const beats = (a: number, b: number) => GameModules.Config.RoleKungFuConfig?.[a]?.inJob === b;
  if (beats(mine, other)) return 'common_bm_jtgreen02';
  return beats(other, mine) ? 'common_bm_jtred02' : '';
}
