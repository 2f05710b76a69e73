/*
 * Compares the statistics of both sides after a fight. On opening, the panel joins the recorded
 * values with the heroes they belong to, finds the highest value of each kind, and hands every row
 * its own values together with these maxima. Rows are then split by side, and each item scales its
 * bars by itself. `showRecords` takes plain records and the outcome, so it doesn't depend on where
 * they come from.
 */
import { GameConst } from '../../../core/constants/GameConst';
import { GameModules } from '../../../core/modules/GameModules';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { type BattleRecord, Result } from '../fight/records';
import { TeamFightBattleManager } from '../fight/TeamFightBattleManager';
import { TeamFightDataManager } from '../fight/TeamFightDataManager';
import { TeamFightEquipItemType } from './rules';

/**
 * The order must match that of the bars in `dataChanged`, where they are paired by index.
 */
const KINDS = ['damage', 'restore', 'getDamage'] as const;

interface Row extends BattleRecord {
  id: number;
  /** Highest value of each statistic. */
  most: BattleRecord;
}

export interface TeamFightStatementItem extends TeamFightStatementItemSkin {}
/** Row with a hero's statistics, compared with the highest values. */
export class TeamFightStatementItem extends ItemRenderer<Row> {
  protected override dataChanged(): void {
    const { id, most } = this.data;
    this.content.visible = id > 0;
    // A row without a known hero has id 0; it keeps its place in the list but stays blank.
    if (id <= 0) return;
    this.card.data = { id, type: TeamFightEquipItemType.hero, level: 1, notShowJob: true };
    const bars = [this.damageBar, this.restoreBar, this.getDamageBar];
    for (const [i, kind] of KINDS.entries()) {
      const value = Math.floor(this.data[kind]);
      // The maximum is at least 1, so the bar has a range even if nobody scored. With a highest
      // value of 1200, a hero with 300 fills a quarter.
      bars[i].maximum = Math.max(1, most[kind]);
      bars[i].value = value;
      // Shows the value alone, without the maximum.
      bars[i].labelFunction = () => String(value);
    }
  }
}

export interface TeamFightStatementPanel extends TeamFightStatementPanelSkin {}
/** Statistics of the last fight. */
export class TeamFightStatementPanel extends BaseEuiView {
  protected override initUI(): void {
    this._AddClick(this.returnBtn, this.CloseSelf);
    this._AddClick(this.selfEquipBtn, () => this.showEquips(true));
    this._AddClick(this.otherEquipBtn, () => this.showEquips(false));
  }

  protected showEquips(isSelf: boolean): void {
    TeamFightBattleManager.ins().openEquipPanel(isSelf);
  }

  protected override OnOpen(): void {
    const { PlayerInfoModel: player, TeamFightModel: model } = GameModules;
    const data = TeamFightDataManager.ins();
    const records = [...data.battleRecordMap].map(([uid, record]) => {
      // A record whose hero isn't found gets id 0 and counts as the other side's.
      const hero = data.getSetHeroDataWithoutSelf(uid);
      return { ...record, id: hero?.id ?? 0, isSelf: !!hero?.isSelf };
    });
    this.showRecords(records, TeamFightBattleManager.ins().result === Result.Won);
    this.selfHead.data = player.getPlayerIconData();
    // An empty name is replaced as well, not only a missing one.
    this.selfNameLab.text = player.playerInfo?.name || GameConst.NAMELESS;
    const enemy = model.getEnemyInfo();
    // The lists and the player's own side are already filled by now, so they appear even without
    // an opponent.
    if (!enemy) return;
    const { name, level, title, avatar, avatarUrl: avatarurl, avatarFrame: frame } = enemy;
    this.otherHead.data = { lv: level, title, avatar, avatarurl, frame };
    this.otherNameLab.text = name;
  }

  protected showRecords(records: readonly (BattleRecord & { id: number; isSelf: boolean })[], hasWon: boolean): void {
    // The maxima span both sides, so bars of equal length mean equal values in either list. The 0
    // keeps the result finite when there are no records, as the maximum of nothing would be
    // -Infinity.
    const most = Object.fromEntries(
      KINDS.map((kind) => [kind, Math.max(0, ...records.map((record) => record[kind]))]),
    ) as unknown as BattleRecord;
    const rows = records.map((record) => ({ ...record, most }));
    this.selfList.updateData(rows.filter(({ isSelf }) => isSelf));
    this.otherList.updateData(rows.filter(({ isSelf }) => !isSelf));
    this.selfImg.source = hasWon ? 'shtj_bm_shengli_blue' : 'shtj_bm_shibai_blue';
    this.otherImg.source = hasWon ? 'shtj_bm_shibai_red' : 'shtj_bm_shengli_red';
  }
}
