/*
 * Shows an elf's price, jobs, skills and attributes for team fights. The box's `show` reads the
 * tables, turns them into plain rows and passes these to three lists, whose item renderers draw
 * them. Descriptions and values arrive as markup with the colours already chosen, so the renderers
 * parse them instead of assigning plain text.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { Component, parseMarkup } from '../../../engine';
import { showRise } from '../../../ui/values/rise';
import { rowOf } from '../rules';
import { GetElfBattleAttrVal, GetElfBattleSkillDesc, OTHER, shownAttributes } from './texts';

const JOB = 300_940_505;
/** Colour for values of a kind. */
const OF_A_KIND = '#FFB848';

export interface TeamFightOccupationItem extends TeamFightOccupationItemSkin {}
/** Icon of a job. */
export class TeamFightOccupationItem extends ItemRenderer<{ type: number }> {
  protected override dataChanged(): void {
    this.icon.source = `yaoling_bm_career_${this.data.type}`;
    // Job names have consecutive text ids, so job 3 uses 300940508. A new job needs both a text at
    // its place and an icon with its number.
    this.nameLab.text = text(JOB + this.data.type);
  }
}

export interface TeamFightHeroInfoSkillItem extends TeamFightHeroInfoSkillItemSkin {}
/** A skill of the elf in team fights. */
export class TeamFightHeroInfoSkillItem extends ItemRenderer<{ name: string; type: number; desc: string }> {
  protected override dataChanged(): void {
    const { name, type, desc } = this.data;
    // Indexes start at 0, so the second, fourth and further even rows get the line.
    this.line.visible = this.itemIndex % 2 === 1;
    this.nameLab.text = name;
    this.descLab.textFlow = parseMarkup(desc);
    this.typeGroup.visible = type === 1;
  }
}

interface AttributePair {
  leftName: string;
  leftVal: string;
  rightName?: string;
  rightVal?: string;
  /** Highlights a changed side. */
  leftChange?: boolean;
  rightChange?: boolean;
}

export interface TeamFighInfoAttrItem extends TeamFighInfoAttrItemSkin {}
/** Two attributes in a row. */
export class TeamFighInfoAttrItem extends ItemRenderer<AttributePair> {
  protected override dataChanged(): void {
    // The last row has no right side when the number of attributes is odd. The empty defaults
    // clear both labels, so a reused renderer doesn't keep old text, and parseMarkup gets a
    // string.
    const { leftName, leftVal, rightName = '', rightVal = '', leftChange, rightChange } = this.data;
    this.ground.visible = this.itemIndex % 2 === 1;
    this.leftLab.text = leftName;
    this.leftValLab.textFlow = parseMarkup(leftVal);
    this.rightLab.text = rightName;
    this.rightValLab.textFlow = parseMarkup(rightVal);
    showRise(this.leftUpImg, leftChange);
    showRise(this.rightUpImg, rightChange);
  }
}

export interface ElfFighterBox extends ElfFighterBoxSkin {}
/** An elf's properties in team fights: price, skills and attributes at each level. */
export class ElfFighterBox extends Component {
  /** `level` 0: the elf is not in a run. `isKind`: shows a kind of elf instead of an owned one. */
  show(id: number, level: number, star: number, isKind: boolean): void {
    const { Config: tables } = GameModules;
    const levels = tables.TeamFightHeroConfig?.[id];
    // This colours the levels other than the current one. Level 0 matches no level, so all values
    // get the colour of a kind; a fighter at level 2 shows that level highlighted and the others
    // in grey.
    const color = isKind || !level ? OF_A_KIND : OTHER;
    // Level 0 falls back to the price of level 1, and an elf without a row shows 0.
    this.costLab.text = String(levels?.[level || 1]?.cost ?? 0);
    this.jobList.updateData((rowOf(tables, id)?.jobs ?? []).map((type) => ({ type })));
    // The skills are those of level 1 whatever the current level, since each description already
    // lists the values of all levels. A skill without a display row is left out.
    const skills = (levels?.[1]?.skill ?? []).flatMap((skill) => {
      const row = tables.TeamFightDataShowConfig?.[skill];
      const desc = GetElfBattleSkillDesc(skill, level, star, color);
      return row ? [{ name: text(row.name), type: row.skillType, desc }] : [];
    });
    this.skillList.updateData(skills);
    // An elf without skills hides the whole group, so no empty gap remains in the layout.
    Util.setIncludeInLayoutVisible(this.skillGroup, skills.length > 0);
    const values = shownAttributes().map(({ id: attribute, name }) => ({
      name: `${text(name)}:  `,
      value: GetElfBattleAttrVal(id, attribute, level, star, color),
    }));
    const rows: AttributePair[] = [];
    // Walks in steps of two, so five attributes give three rows. In the last one `right` is
    // undefined, hence the optional access.
    for (let i = 0; i < values.length; i += 2) {
      const [left, right] = [values[i], values[i + 1]];
      rows.push({ leftName: left.name, leftVal: left.value, rightName: right?.name, rightVal: right?.value });
    }
    this.attrList.updateData(rows);
  }
}
