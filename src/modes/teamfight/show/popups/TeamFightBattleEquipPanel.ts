/*
 * Shows equipment with its name, level and effect, either as a list for a whole side or as a
 * single entry. Both windows feed their rows to the same item renderer, which looks up tables by
 * id and turns the marked-up description into styled text.
 */
import { GameModules } from '../../../../core/modules/GameModules';
import { say } from '../../../../core/text/say';
import { text } from '../../../../core/text/words';
import { ItemRenderer } from '../../../../core/view/ItemRenderer';
import { parseMarkup } from '../../../../engine';
import { listWindow } from '../../../../ui/lists';
import { QualityUtil } from '../../../../ui/values/QualityUtil';
import { TeamFightEquipItemType } from '../../run/rules';

interface Equip {
  id: number;
  lv: number;
}

const CURRENT = '#57d47d';

/** Effect of equipment at each level, with the current one highlighted. */
function describe(skill: number | undefined, level: number): string {
  // No skill is looked up as 0. Without a row the description stays empty.
  const row = GameModules.Config.TeamFightDataShowConfig?.[skill ?? 0];
  if (!row) return '';
  // Each placeholder becomes one string with its values for all levels. Values 7.5, 20 and 30 with
  // a positive rate give 7.5%/20%/30%, and level 2 colours the 20%, as levels count from 1.
  const values = row.PlHolder.map(({ params, rate }) =>
    params
      .map((param) => (rate > 0 ? `${param}%` : `${param}`))
      .map((words, i) => (i === level - 1 ? `<font color="${CURRENT}">${words}</font>` : words))
      .join('/'),
  );
  return text(row.text, ...values);
}

export interface TeamFightBattleEquipItem extends TeamFightBattleEquipItemSkin {}
/** Row of equipment with its effect. */
export class TeamFightBattleEquipItem extends ItemRenderer<Equip> {
  protected override dataChanged(): void {
    const { id, lv: level } = this.data;
    const { AssetsConfig, TeamFightEquipConfig } = GameModules.Config;
    const item = AssetsConfig?.[id];
    this.icon.data = { id, level, type: TeamFightEquipItemType.equip, isShowStage: true };
    this.nameLab.text = `${text(item?.name ?? 0)}+${level}`;
    QualityUtil.setLabelQualityStyle(this.nameLab, item?.quality ?? 1);
    // The skill comes from the row of level 1 whatever the item's level, because the description
    // covers all levels itself.
    this.descLab.textFlow = parseMarkup(describe(TeamFightEquipConfig?.[id]?.[1]?.skill[0], level));
  }
}

/** All equipment of a side. */
export const TeamFightBattleEquipPanel = listWindow<[equips: readonly Equip[]]>({
  title: 30094053, // 法器
  cell: 'TeamFightBattleEquipItem',
  rows: (equips = []) => equips,
  empty: () => say('还没有法器'),
});

/** Details of a single piece of equipment. */
export const TeamFightBattleEquipPanel2 = listWindow<[equip: Equip]>({
  title: 30094053, // 法器
  cell: 'TeamFightBattleEquipItem',
  rows: (equip) => [equip],
});
