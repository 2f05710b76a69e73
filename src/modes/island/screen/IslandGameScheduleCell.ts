/*
 * Shows round and floor of the war as one label, with the two texts joined by a dash. updateUI
 * reads the model only when it is called and listens to no events, so the owner must call it again
 * when the stage, round or floor changes.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { Component } from '../../../engine';
import { Stage } from '../constants';
import { Words } from '../words';

const HELP = 113;

export interface IslandGameScheduleCell extends IslandGameScheduleCellSkin {}
/** Round and floor of the war. */
export class IslandGameScheduleCell extends Component {
  static readonly RoundLandId: Readonly<Record<number, number>> = {
    1: Words.Round1,
    2: Words.Round2,
    3: Words.Round3,
  };
  static readonly FloorLandId: Readonly<Record<number, number>> = {
    1: Words.Floor1,
    2: Words.Floor2,
    3: Words.Floor3,
  };

  /**
   * A round outside 1 to 3 gives '', which callers treat as nothing to show. An unknown floor only
   * leaves the part after the dash empty.
   */
  static getScheduleStr(round: number, floor: number): string {
    const [place, part] = [IslandGameScheduleCell.RoundLandId[round], IslandGameScheduleCell.FloorLandId[floor]];
    return place ? `${text(place)}-${part ? text(part) : ''}` : '';
  }

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.helpBtn.addClickEvent(() => GameModules.UserTips.showHelpContent(HELP), this);
    this.updateUI();
  }

  updateUI(): void {
    const { stage, round, floor } = GameModules.IslandModel;
    const words = IslandGameScheduleCell.getScheduleStr(round, floor);
    this.visible = stage !== Stage.None && words !== '';
    this.scheduleLabel.text = words;
  }
}
