/*
 * Shows one hero of the running fight, found by his uid among the figures on the board. Opening or
 * resuming the panel fills in name, races, jobs and skills once, while a timer repeats the current
 * values. The hero is looked up anew at each access, so the panel holds no reference to a figure
 * that has been removed.
 */
import { GameModules } from '../../../../core/modules/GameModules';
import { ResDataPath } from '../../../../core/resources/ResDataPath';
import { text } from '../../../../core/text/words';
import { BaseEuiView } from '../../../../core/view/BaseEuiView';
import { percent } from '../../../../ui/values/percent';
import { QualityUtil } from '../../../../ui/values/QualityUtil';
import { TeamFightDataManager } from '../../fight/TeamFightDataManager';
import { inOrder } from '../../fight/tables';
import { TeamFightEntityManager } from '../figures/TeamFightEntityManager';
import type { TeamFightShowHero } from '../figures/TeamFightShowHero';
import { describeSkill } from './describeSkill';

const OTHER = '919191';
/**
 * Attributes of this type are fractions and are shown as percentages.
 */
const SHARE = 2;
const REFRESH = 500;

export interface TeamFightBattleHeroInfoPanel extends TeamFightBattleHeroInfoPanelSkin {}
/** Details of a hero during a fight: abilities and current values. */
export class TeamFightBattleHeroInfoPanel extends BaseEuiView {
  private uid = 0;

  protected override initUI(): void {
    this.popAniTarget = this.panel;
    // The races are shown next to his name instead.
    this.heroIcon.raceList.visible = false;
    this._AddClick(this.bg, this.CloseSelf);
  }

  protected override OnOpen(uid: number): void {
    // Added on opening and not on resuming, so a change to another hero does not start a second
    // timer.
    this.AddTimer(REFRESH, 0, this.showValues);
    this.OnResume(uid);
  }

  protected override OnResume(uid: number): void {
    // Has to come first, as the getter below searches with it.
    this.uid = uid;
    const { hero } = this;
    if (!hero) {
      this.CloseSelf();
      return;
    }
    const { id, starLv, lv } = hero;
    const { Config: tables } = GameModules;
    // Equipment can add races and jobs during the fight.
    const { race, job } = TeamFightDataManager.ins().getSetHeroDataWithoutSelf(uid) ?? {
      race: hero.race,
      job: tables.TeamFightHeroConfig?.[id]?.[lv]?.job ?? [],
    };
    // Without the condition in the tables the limit is infinite, and no hero counts as awake.
    const isAwake = starLv >= (tables.ElfBaseConfig?.awakeCond ?? Number.POSITIVE_INFINITY);
    this.heroIcon.data = { id, star: starLv, isAwake, notShowName: true };
    const item = tables.AssetsConfig?.[id];
    this.nameLab.text = text(item?.name ?? 0);
    QualityUtil.setLabelQualityStyle(this.nameLab, item?.quality ?? 1);
    this.starImg.source = `ylshop_bm_star_${lv}`;
    this.exIconList.updateData([
      ...race.map((one) => ResDataPath.GetTeamFightRaceIcon(one)),
      ...job.map((one) => ResDataPath.GetTeamFightJobIcon(one)),
    ]);
    // The list of skills comes from the row of level 1, while the hero's own level and stars go
    // into the descriptions. Skills without a row are left out.
    this.skillList.updateData(
      (tables.TeamFightHeroConfig?.[id]?.[1]?.skill ?? []).flatMap((skill) => {
        const row = tables.TeamFightDataShowConfig?.[skill];
        const desc = describeSkill(skill, lv, starLv, OTHER);
        return row ? [{ name: text(row.name), type: row.skillType, desc }] : [];
      }),
    );
    this.showValues();
  }

  private get hero(): TeamFightShowHero | undefined {
    return TeamFightEntityManager.ins().getHeroEntity(this.uid);
  }

  /** Updates the values while the fight continues. Defeated heroes keep their last values. */
  private showValues(): void {
    const { hero } = this;
    if (!hero) return;
    const values = inOrder(GameModules.Config.TeamFightAttributionConfig)
      .filter(([, { isShow }]) => isShow !== 0)
      .map(([id, { name, type }]) => {
        const value = hero.getAttrCurVal(id);
        return { name: `${text(name)}:  `, value: type === SHARE ? percent(value, 0, Math.floor) : String(value) };
      });
    // Puts two values in each row by starting one at every even index. Five values give the pairs
    // 0 and 1, 2 and 3, and 4 with an empty right side.
    const rows = values.flatMap((left, i) => {
      const right = values[i + 1];
      return i % 2
        ? []
        : [{ leftName: left.name, leftVal: left.value, rightName: right?.name, rightVal: right?.value }];
    });
    this.attrList.updateData(rows);
  }
}
