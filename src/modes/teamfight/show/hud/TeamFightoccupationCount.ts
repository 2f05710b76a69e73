/*
 * Shows how many heroes of a race a side has and whether that earns a bonus. echoOf picks the
 * bonus row for the count; dataChanged displays it, greys the cell without a bonus and stores the
 * level that a click passes on to the race description.
 */
import { GameModules } from '../../../../core/modules/GameModules';
import { Util } from '../../../../core/util/Util';
import { ItemRenderer } from '../../../../core/view/ItemRenderer';
import { openWindow } from '../../../../ui/windows';
import { TeamFightDataManager } from '../../fight/TeamFightDataManager';
import { inOrder } from '../../fight/tables';

export interface OccupationData {
  /** Race id. */
  occupation: number;
  count: number;
  isInBattle: boolean;
  isSelf: boolean;
}

/** Level of a race bonus, starting with 1, and number of heroes needed. `isActive`: there is a bonus. */
export function echoOf(race: number, count: number): { level: number; needNum: number; isActive: boolean } | undefined {
  // The last row that passes is the highest level only if rows come by rising needNum. With
  // thresholds 2 and 4, three heroes reach the row for 2; one hero gets that same row with
  // isActive false.
  const rows = inOrder(GameModules.Config.TeamFightRaceEchoConfig?.[race]).map(([, row]) => row);
  if (!rows.length) return undefined;
  const reached = rows.filter(({ needNum }) => needNum <= count).at(-1);
  const { level, needNum } = reached ?? rows[0];
  return { level, needNum, isActive: !!reached };
}

export interface TeamFightoccupationCount extends TeamFightoccupationCountSkin {}
/** Number of heroes of a race on a side. */
export class TeamFightoccupationCount extends ItemRenderer<OccupationData> {
  /** Level highlighted in the description; 0 for none. */
  _tipShowLevel = 0;

  protected override childrenCreated(): void {
    this.addClickEvent(() => {
      const { occupation, count } = this.data;
      openWindow('TeamFightRaceTip', occupation, this._tipShowLevel, this, count, this.heroes);
    });
  }

  /** The heroes of this side. */
  private get heroes(): { id: number; race: readonly number[] }[] {
    const { isInBattle, isSelf } = this.data;
    const fight = TeamFightDataManager.ins();
    if (isInBattle) return fight.getSetHeroDataList(isSelf);
    // Outside a battle the list comes from the prepared line-up; heroes without bag data drop out,
    // as an empty array adds nothing.
    return fight.readyRecordDataList.flatMap(({ uid }) => fight.getBagHeroData(uid) ?? []);
  }

  protected override dataChanged(): void {
    const { occupation, count } = this.data ?? {};
    const row = GameModules.Config.TeamFightRaceConfig?.[occupation];
    const echo = row && echoOf(occupation, count);
    // Without a race row or bonus rows the cell keeps its previous content.
    if (!echo) return;
    this.icon.source = row.icon;
    this.countLab.text = `(${count}/${echo.needNum})`;
    this._tipShowLevel = echo.isActive ? echo.level : 0;
    Util.setGray(this, !echo.isActive);
  }
}
