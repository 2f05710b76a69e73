/*
 * Shows an elf either as an ordinary detail page or with its team-fight values, and a button
 * switches between the two. Opening or resuming stores the arguments in fields, and describeEntry
 * later builds the detail from them. A missing star means a kind of elf, shown at star 1 or at its
 * highest star; a given star means a particular elf with its own skill levels. The fighter box is
 * created once and reused for each entry.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { say } from '../../../core/text/say';
import { Util } from '../../../core/util/Util';
import { Button } from '../../../engine';
import { EntryPanel } from '../../../ui/books';
import { attrLines, type Detail } from '../../../ui/details';
import { kindDetail, levelText, skillLook } from '../describe';
import { groupsOf, kindOfGroup, SkillKind } from '../rules';
import { ElfFighterBox } from './ElfFighterBox';
import { GetElfBattleAttrVal, GetElfBattleSkillDesc, GetHandBookSkillDesc, shownAttributes } from './texts';

type Levels = Record<number, number>;

/**
 * Details of an elf in team fights: `open(TeamFightHeroInfoPanel, ids, index)`. With a level, shows a fighter of a run; without it, kinds
 * at their lowest and highest level, with arrows for switching.
 */
export class TeamFightHeroInfoPanel extends EntryPanel {
  static GetElfBattleSkillDesc = GetElfBattleSkillDesc;
  static GetHandBookSkillDesc = GetHandBookSkillDesc;
  static GetElfBattleAttrVal = GetElfBattleAttrVal;

  private isBattleInfo = false;
  private heroLv: number | undefined;
  private elfStar: number | undefined;
  private skillLv: Levels = {};
  private readonly fighter = new ElfFighterBox();
  private readonly btnSwitch = new Button();

  protected override initUI(): void {
    super.initUI();
    Object.assign(this.btnSwitch, { skinName: 'PlainButtonSkin', width: 140, height: 60, right: 12, top: 12 });
    this.subjectGroup.addChild(this.btnSwitch);
    // The flag outlasts a change of entry, so the chosen side stays until the panel is opened or
    // resumed with new arguments.
    this._AddClick(this.btnSwitch, () => {
      this.isBattleInfo = !this.isBattleInfo;
      this.redraw();
    });
  }

  protected override OnOpen(...args: unknown[]): void {
    this.OnResume(...args);
  }

  protected override OnResume(...args: unknown[]): void {
    const [ids = [], index = 0, isBattleInfo = false, heroLv, elfStar, skillLv = {}] = args as [
      ids?: number[],
      index?: number,
      isBattleInfo?: boolean,
      heroLv?: number,
      elfStar?: number,
      skillLv?: Levels,
    ];
    // Set before the base class takes over, because describeEntry reads these fields. Omitted
    // arguments overwrite old ones with undefined, so no level or star remains from an earlier
    // elf.
    Object.assign(this, { isBattleInfo, heroLv, elfStar, skillLv });
    this.isHighest = false;
    // Compared with undefined, so a level of 0 still counts as given and turns the lowest and
    // highest views off.
    this.hasLevels = heroLv === undefined;
    super.OnResume(ids[index], ids);
  }

  protected override describeEntry(id: number, isHighest: boolean): Detail | undefined {
    const { ElfModel: model, Config: tables } = GameModules;
    const detail = kindDetail(id, isHighest && this.elfStar === undefined, say('妖灵详情'));
    if (!detail) return undefined;
    // The keys are the stars in the table. The leading 1 keeps the result at 1 for an elf without
    // rows, where Math.max would otherwise return -Infinity.
    const highest = Math.max(1, ...Object.keys(tables.ElfStarUpConfig?.[id] ?? {}).map(Number));
    const star = this.elfStar ?? (isHighest ? highest : 1);
    Util.setIncludeInLayoutVisible(this.btnSwitch, this.hasLevels && shownAttributes().length > 0);
    this.btnSwitch.label = this.isBattleInfo ? say('看属性') : say('看斗法');
    if (this.isBattleInfo) {
      this.fighter.show(id, this.heroLv ?? 0, star, this.elfStar === undefined);
      // The fighter box lists its own skills and attributes, so the ordinary ones are emptied to
      // avoid showing two sets.
      return { ...detail, note: levelText(star), skills: undefined, attrs: [], part: this.fighter };
    }
    if (this.elfStar === undefined) return detail;
    // The level of a group is used directly as an index into its ids: level 0 takes the first
    // skill, level 2 the third. A group without a stored level counts as level 0.
    const skills = groupsOf(tables, id).map(([group, ids]) => {
      const [type, lv] = [kindOfGroup(group), this.skillLv[group] ?? 0];
      // An awakened skill counts as awake once its group has an entry, even one of 0; without an
      // entry, awake is 0. Other kinds get 1.
      const awake = type === SkillKind.Awakened && this.skillLv[group] === undefined ? 0 : 1;
      return skillLook({ id, awake }, { group, id: ids[lv] ?? 0, lv, type });
    });
    return {
      ...detail,
      note: levelText(star),
      skills: { entries: skills },
      attrs: attrLines(model.getElfCurAttr(id, star)),
    };
  }
}
