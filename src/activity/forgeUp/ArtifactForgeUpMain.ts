/*
 * Provides the two windows of the forging event and the activity data they are bound to through
 * FORGE_UP. The main window only counts down and leads to the forge or to the table of bonuses.
 * The table takes its numbers from the activity data, which computes them from the config at each
 * read, so no bonus is stored here.
 */
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { say } from '../../core/text/say';
import { text } from '../../core/text/words';
import { TableView } from '../../ui/popups/TableView';
import { percent } from '../../ui/values/percent';
import { openWindow } from '../../ui/windows';
import { BaseActivityData } from '../base';
import { eventView, eventWindow } from '../base/eventWindow';
import { FORGE_UP, festivalLuck } from './rules';

const UNTIL = 30033959; // 剩余时间：{0}
const LEVEL = 30033964; // {0}星器魂
const TITLE = 30033966; // 锻造加成

/** A bonus for forging artifacts during the event. It needs none of the shared numbers. */
export class ActivityArtifactForgeUpData extends BaseActivityData {
  override activityType = FORGE_UP;

  /** By stars, in 1/10000. */
  get ArtifactForgeUpMap() {
    return festivalLuck(GameModules.Config);
  }
}
BaseActivityData.Type(FORGE_UP)(ActivityArtifactForgeUpData);

export interface ArtifactForgeUpMain extends ArtifactForgeUpMainSkin {}
export class ArtifactForgeUpMain extends eventWindow<ActivityArtifactForgeUpData>({ type: FORGE_UP }) {
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this.countDown.SetTextFormat(text(UNTIL));
    this._AddClick(this.helpBtn, () => openWindow('ArtifactForgeUpProbability'));
    this._AddClick(this.goBtn, () => openWindow('ArtifactMainWin', registry.get('ArtifactForgePanel')));
  }

  /**
   * Empty because nothing shown here depends on the activity data beyond what initUI sets up once.
   */
  protected draw(): void {}
}

const more = (up: number): string => `+${percent(up)}`;

/** Table of the increased probabilities by stars. */
export class ArtifactForgeUpProbability extends eventView<ActivityArtifactForgeUpData>()(TableView, {
  type: FORGE_UP,
}) {
  protected override OnOpen(): void {
    // Only the title is known at this point; draw supplies the heads and rows through OnResume.
    super.OnOpen({ title: TITLE, rows: [] });
  }

  protected draw({ ArtifactForgeUpMap: luck }: ActivityArtifactForgeUpData): void {
    // Whole-number keys come out in ascending order, so the rows are sorted by stars without a
    // sort.
    const rows = Object.entries(luck).map(([stars, { starUp, fitUp }]) => ({
      cells: [text(LEVEL, stars), more(starUp), more(fitUp)],
    }));
    this.OnResume({
      title: TITLE,
      heads: [say('当前星级'), say('升星几率'), say('契合几率')],
      rows,
    });
  }
}
