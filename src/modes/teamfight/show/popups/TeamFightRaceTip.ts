/*
 * Explains a race bonus: its steps with the number of heroes each needs, and the heroes that
 * belong to the race. The caller passes the level and the count, and the tables supply the rest.
 * The tip then places itself next to the anchor.
 */
import { records } from '../../../../core/config/rows';
import { GameModules } from '../../../../core/modules/GameModules';
import { text } from '../../../../core/text/words';
import { UIUtils } from '../../../../core/ui/UIUtils';
import { Util } from '../../../../core/util/Util';
import { BaseEuiView } from '../../../../core/view/BaseEuiView';
import { type DisplayObject, parseMarkup } from '../../../../engine';
import { inOrder } from '../../fight/tables';

const STEP = 30094046; // {0}
const REACHED = '#57d47d';

interface Member {
  id: number;
  race: readonly number[];
}

export interface TeamFightRaceTip extends TeamFightRaceTipSkin {}
/** Description of a race bonus. */
export class TeamFightRaceTip extends BaseEuiView {
  static override VIEW_POP_ANIMATION_SHOW = false;

  protected override initUI(): void {
    this._AddClick(this.bg, this.CloseSelf);
  }

  /** `level`: current level of the bonus, 0 for none. `heroes`: the player's heroes of this race. */
  protected override OnOpen(
    race: number,
    level = 0,
    anchor: DisplayObject | null = null,
    count = 0,
    heroes: readonly Member[] | null = null,
  ): void {
    const { TeamFightRaceConfig, TeamFightRaceEchoConfig, ElfConfig } = GameModules.Config;
    const row = TeamFightRaceConfig?.[race];
    if (!row) return;
    const steps = inOrder(TeamFightRaceEchoConfig?.[race]).map(([, step]) => step);
    const name = text(row.name);
    // Level 0 matches no step, so the heading names the requirement of the first one. With two
    // heroes and a first step of three it reads (2/3).
    const shown = steps.find((step) => step.level === level) ?? steps[0];
    const words = steps.map((step) => {
      const line = text(STEP, `(${count}/${step.needNum})`, name) + text(step.battleText);
      return step.level === level ? `<font color="${REACHED}">${line}</font>` : line;
    });
    this.icon.source = row.icon;
    this.nameLab.text = `${name}(${count}/${shown?.needNum ?? 0})`;
    this.nameLab.textColor = level ? 0x78f368 : 0xffffff;
    this.descLab.textFlow = parseMarkup(words.join('<br/><br/>'));

    const kinds = records(ElfConfig).filter(({ races }) => races.includes(race));
    const known = new Set(kinds.map(({ id }) => id));
    const icon = (id: number, isActive: boolean) => ({ id, star: 1, notShowName: true, notShowLevel: true, isActive });
    // Heroes that have the race by the tables come first, lit if the player has them. Those that
    // gained it in another way follow, and `known` prevents showing one twice.
    this.heroIconList.updateData(
      heroes
        ? [
            ...kinds.map(({ id }) =>
              icon(
                id,
                heroes.some((hero) => hero.id === id),
              ),
            ),
            ...heroes.filter((hero) => !known.has(hero.id) && hero.race.includes(race)).map(({ id }) => icon(id, true)),
          ]
        : [],
    );
    // Without a list the icons take up no space. An empty list still shows all heroes of the race,
    // unlit.
    Util.setIncludeInLayoutVisible(this.heroIconList, !!heroes);
    // The layout must be up to date before the position is set, as that depends on the panel's
    // size.
    this.validateNow();
    UIUtils.setPopupTipsPos(anchor, this.panel);
  }
}
