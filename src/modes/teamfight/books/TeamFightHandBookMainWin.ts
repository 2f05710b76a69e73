/*
 * Two tab pages of a handbook, one listing races and the other equipment, are filled from the
 * config tables when they open. Each page turns table keys into small data objects holding only an
 * id, and its list rows look up names, pictures and descriptions themselves. Nothing is stored or
 * sent to the server, and missing tables lead to empty lists or texts.
 */
import { records } from '../../../core/config/rows';
import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import { text } from '../../../core/text/words';
import { BaseView } from '../../../core/view/BaseView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { parseMarkup } from '../../../engine';
import { QualityUtil } from '../../../ui/values/QualityUtil';
import { type SystemPage, TabPopup } from '../../../ui/window';
import { TeamFightEquipItemType } from '../run/rules';

const PEOPLES = 30094028; // 种族
const THINGS = 30094027; // 法器

export interface TeamFightHandBookRaceItem extends TeamFightHandBookRaceItemSkin {}
/** Bonuses of a race when several of its members fight together. */
export class TeamFightHandBookRaceItem extends ItemRenderer<{ race: number }> {
  protected override dataChanged(): void {
    if (!this.data) return;
    const { TeamFightRaceConfig, TeamFightRaceEchoConfig } = GameModules.Config;
    const { race } = this.data;
    const row = TeamFightRaceConfig?.[race];
    // List rows can be reused, so a missing row must overwrite the old picture with an empty
    // source.
    this.raceImg.source = row?.icon ?? '';
    this.nameLab.text = text(row?.name ?? 0);
    // Each echo row contributes one line; they are joined first so that the markup is parsed once.
    const lines = records(TeamFightRaceEchoConfig?.[race]).map(({ handleText }) => text(handleText));
    this.descLab.textFlow = parseMarkup(lines.join('\n'));
  }
}

export interface TeamFightHandBookRacePanel extends TeamFightHandBookRacePanelSkin {}
export class TeamFightHandBookRacePanel extends BaseView {
  static override NAME = PEOPLES;

  protected override OnOpen(): void {
    const races = Object.keys(GameModules.Config.TeamFightRaceConfig ?? {});
    this.list.updateData(races.map((race) => ({ race: Number(race) })));
  }
}

export interface TeamFightHandBookEquipItem extends TeamFightHandBookEquipItemSkin {}
/** Row of equipment with its effect. */
export class TeamFightHandBookEquipItem extends ItemRenderer<{ id: number }> {
  protected override dataChanged(): void {
    if (!this.data) return;
    const { id } = this.data;
    const { AssetsConfig, TeamFightEquipConfig } = GameModules.Config;
    // The cell shows level 1, the same level from which the skill below is read.
    this.equipCell.data = { id, type: TeamFightEquipItemType.equip, level: 1 };
    const { name = 0, quality = 1 } = AssetsConfig?.[id] ?? {};
    this.nameLab.textFlow = parseMarkup(QualityUtil.getQualityFlowStr(text(name), quality, true));
    // Only the first skill is described. A missing level 1 row gives undefined, but an existing
    // row must have a skill array.
    const skill = TeamFightEquipConfig?.[id]?.[1]?.skill[0];
    // The text comes from a class looked up by name at run time; without it the description stays
    // empty.
    this.descLab.textFlow = parseMarkup(
      skill ? (registry.get('TeamFightHeroInfoPanel')?.GetHandBookSkillDesc(skill, 1) ?? '') : '',
    );
  }
}

export interface TeamFightHandBookEquipPanel extends TeamFightHandBookEquipPanelSkin {}
export class TeamFightHandBookEquipPanel extends BaseView {
  static override NAME = THINGS;

  protected override OnOpen(): void {
    const things = Object.entries(GameModules.Config.TeamFightEquipConfig ?? {});
    // Only a weight of exactly 0 at level 1 hides equipment; an entry without a level 1 row is
    // kept.
    const offered = things.filter(([, levels]) => levels?.[1]?.weight !== 0);
    this.list.updateData(offered.map(([id]) => ({ id: Number(id) })));
  }
}

/** Reference of the mode: races of elves, and equipment. */
export class TeamFightHandBookMainWin extends TabPopup {
  protected override pages(): SystemPage[] {
    return [{ page: TeamFightHandBookRacePanel }, { page: TeamFightHandBookEquipPanel }];
  }
}
