import { GameModules } from '../../core/modules/GameModules';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { Util } from '../../core/util/Util';
import { ItemRenderer } from '../../core/view/ItemRenderer';

export interface PlayerNameData {
  /** The player's kung-fu type; 0: none. */
  job?: number;
  /** That of the player who looks. */
  myJob?: number;
  nameStr: string;
  /** On dark grounds the name has another colour. */
  nameColor?: number;
}

/** From this system on the advantage of a kung-fu over another is shown. */
const RELATIONS = 211;

export interface PlayerName extends PlayerNameSkin {}

/** A name with the kung-fu type, and whether that is weaker or stronger than one's own. */
export class PlayerName extends ItemRenderer<PlayerNameData> {
  protected override dataChanged(): void {
    const { job = 0, myJob, nameStr = '', nameColor } = this.data ?? {};
    this.nameLabel.text = nameStr;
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
