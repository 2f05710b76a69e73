/*
 * Keeps the selected role in memory and in storage, groups the wave and skill tables by chapter,
 * and builds skill descriptions from table texts and values. Role and groups are read on first use
 * and then kept, so later reads do not go back to storage or tables. The descriptions share one
 * rule: each upgrade has its own entry, and the last entry serves for further upgrades.
 */
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { records } from '../../core/config/rows';
import { BaseSystem } from '../../core/modules/BaseSystem';
import { GameModules } from '../../core/modules/GameModules';
import { text } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { storage } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import type { AttributeEntry, SurviveSkillRow, WaveRow } from './tables';

const FIRST_ROLE = 1;

/**
 * Rows keep their order within a group. The battle manager depends on this, as it takes the waves
 * of a chapter by their position.
 */
function grouped<Row>(rows: Row[], keyOf: (row: Row) => number): Record<number, Row[]> {
  const groups: Record<number, Row[]> = {};
  for (const row of rows) {
    groups[keyOf(row)] ??= [];
    groups[keyOf(row)].push(row);
  }
  return groups;
}

/** The player's role in the survivor game, and the texts of its skills. */
export class SurviveModel extends BaseSystem {
  readonly SurviveSelectRoleKey = 'SurviveSelectRoleKey';
  /**
   * Zero or less means that the stored role has not been read yet.
   */
  private _selectRoleId = 0;
  private chapters: Record<number, WaveRow[]> | undefined;
  private skills: Record<number, SurviveSkillRow[]> | undefined;

  private get roleKey(): string {
    return this.SurviveSelectRoleKey + Util.getUserSerialInfo();
  }

  /** The selected role. Role 1 if nothing valid is stored. */
  get selectRoleId(): number {
    if (this._selectRoleId <= 0) {
      const stored = Number.parseInt(storage.getItem(this.roleKey) ?? '', 10);
      // A missing entry parses to NaN, which finds no row and so leads to the first role, just as
      // an unknown id does.
      this._selectRoleId = GameModules.Config.SurviveRoleConfig?.[stored] ? stored : FIRST_ROLE;
    }
    return this._selectRoleId;
  }

  set selectRoleId(id: number) {
    this._selectRoleId = id;
    storage.setItem(this.roleKey, String(id));
    // Sent last, so that listeners already read the new role.
    dispatch(MessageDef.SURVIVE_SELECT_ROLE_UPDATE);
  }

  /** Shows counters and a console for testers. */
  get isTest(): boolean {
    return AppInfo.testMode;
  }

  /** Waves by chapter. */
  getChapterCfgMap(): Record<number, WaveRow[]> {
    // Callers receive the kept arrays themselves, so a change to them would affect later battles.
    this.chapters ??= grouped(records(GameModules.Config.SurviveChapterConfig), ({ sceneID }) => sceneID);
    return this.chapters;
  }

  /** Skills by the chapter that unlocks them. */
  getSkillCfgDt(): Record<number, SurviveSkillRow[]> {
    this.skills ??= grouped(records(GameModules.Config.SurviveSkillConfig), ({ openScene }) => openScene);
    return this.skills;
  }

  // ---- descriptions

  getSkillDesc(id: number): string {
    const { dec, upLvAttribute } = this.row(id);
    return text(dec, ...valuesOf(upLvAttribute[0]));
  }

  /** Describes the changes of the next upgrade. */
  getSkillLvUpDesc(id: number, level: number, factor = 1): string {
    const row = this.row(id);
    // With castType 1 the first level is the skill itself, so the upgrade from level 1 is step 0.
    // Other skills use step 0 at level 0.
    return stepText(row, row.castType === 1 ? level - 1 : level, factor);
  }

  /** Describes all effects of the skill at a level. */
  getSkillDescWithLv(id: number, level: number): string {
    const row = this.row(id);
    const upgrades = row.castType === 1 ? level - 1 : level;
    // The last entry is left out here because it can repeat. With three entries and five upgrades,
    // steps 0 and 1 are written singly and step 2 once with factor 3, so a value of 10 reads 30.
    const single = Math.min(upgrades, row.upLvAttribute.length - 1);
    let said = row.castType === 1 ? this.getSkillDesc(id) : '';
    for (let step = 0; step < single; step++) said += `${stepText(row, step)}；`;
    return upgrades > single ? said + stepText(row, row.upLvAttribute.length - 1, upgrades - single) : said;
  }

  private row(id: number): SurviveSkillRow {
    return GameModules.Config.SurviveSkillConfig![id]!;
  }
}

const valuesOf = (entries: readonly AttributeEntry[] = [], factor = 1): number[] =>
  entries.map(({ value }) => value * factor);

function stepText({ upLvAttribute: steps, upLvDec: texts }: SurviveSkillRow, step: number, factor = 1): string {
  // Text and values fall back to their last entry separately, so the two lists may differ in
  // length.
  return text(texts[step] ?? texts.at(-1)!, ...valuesOf(steps[step] ?? steps.at(-1), factor));
}
