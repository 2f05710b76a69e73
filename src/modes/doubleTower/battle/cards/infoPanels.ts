/*
 * Fills two windows that explain what strengthens a side: the skills acting on its heroes, and its
 * formation skills by tier. The first takes its skills from the running battle and turns each into
 * a record that a list cell draws. The second reads skill levels from its caller or the model and
 * writes straight into fixed labels. Both use side 1 if none is given, and both show the same text
 * for something inactive.
 */
import { records } from '../../../../core/config/rows';
import { GameModules } from '../../../../core/modules/GameModules';
import { say } from '../../../../core/text/say';
import { text } from '../../../../core/text/words';
import { BaseEuiView } from '../../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../../core/view/ItemRenderer';
import { parseMarkup } from '../../../../engine';
import { itemName } from '../../../../ui/details';
import type { Camp } from '../../constants';
import { DoubleTowerBattleLayer } from '../layer/DoubleTowerBattleLayer';
import type { HeadBuff } from './DoubleTowerBattleHead';
import { getShowDatas } from './showDatas';

const INACTIVE = 30034013; // 未激活
const [GREY, WHITE] = [0x9c9c9c, 0xffffff];
/**
 * Each tier needs a label in the skin, from `tierLab_1` to `tierLab_3`.
 */
const TIERS = [1, 2, 3] as const;

interface BuffInfo {
  icon: string;
  name: string;
  desc: string;
  isActivate: boolean;
  /**
   * Takes precedence over `isActivate` in the state label, but does not affect the skin state.
   */
  isStolen?: boolean;
  isChosen: boolean;
}

export interface DoubleTowerBuffInfoCell extends DoubleTowerBuffInfoCellSkin {}
export class DoubleTowerBuffInfoCell extends ItemRenderer<BuffInfo> {
  protected override dataChanged(): void {
    const { icon, name, desc, isActivate, isStolen, isChosen } = this.data;
    this.currentState = isActivate ? 'on' : 'off';
    this.chosenImg.visible = isChosen;
    this.iconImg.source = icon;
    this.nameLab.text = name;
    this.descLab.textFlow = parseMarkup(desc);
    this.stateLab.text = isStolen ? say('借来的') : isActivate ? say('生效中') : text(INACTIVE);
  }
}

/** Name of a skill's owner, and its description. */
function describe(skill: number): Pick<BuffInfo, 'name' | 'desc'> {
  // A hero owns a skill as his main one or as either star passive, and the first match wins.
  const hero = records(GameModules.Config.DoubleTowerHeroConfig).find(
    ({ starPassiveSkill1, starPassiveSkill2, ...row }) =>
      [row.skill, starPassiveSkill1, starPassiveSkill2].includes(skill),
  );
  // Without an owner the cell still appears, with its icon and state but blank texts.
  if (!hero) return { name: '', desc: '' };
  const { starPassiveSkill1, starPassiveSkill2, passiveDesc, passiveDesc2, skillDesc } = hero;
  // Whatever is not one of the two passives must be the main skill, because the search matched one
  // of the three.
  const desc = skill === starPassiveSkill1 ? passiveDesc : skill === starPassiveSkill2 ? passiveDesc2 : skillDesc;
  return { name: itemName(hero.id), desc: text(desc) };
}

export interface DoubleTowerBuffInfoPanel extends DoubleTowerBuffInfoPanelSkin {}
/** The skills that affect a side's heroes. The tapped one is marked. */
export class DoubleTowerBuffInfoPanel extends BaseEuiView {
  protected override initUI(): void {
    this._AddClick(this.closeBtn, this.CloseSelf);
    this._AddClick(this.shadeRect, this.CloseSelf);
  }

  /**
   * Without a running battle the list is empty. Without a tapped buff no cell is marked, since no
   * id equals undefined.
   */
  protected override OnOpen(tapped?: HeadBuff, camp: Camp = 1): void {
    const battle = DoubleTowerBattleLayer.Instance?.battle;
    const skills = battle ? getShowDatas(battle, camp) : [];
    this.buffList.updateData(
      skills.map(
        ({ id, isActivate, isStolen }): BuffInfo => ({
          icon: GameModules.Config.DoubleTowerSkillConfig?.[id]?.skillIcon ?? '',
          isActivate,
          isStolen,
          isChosen: id === tapped?.skill,
          ...describe(id),
        }),
      ),
    );
  }
}

export interface DoubleTowerFormationInfoPanel extends DoubleTowerFormationInfoPanelSkin {}
/** The skills of a side's formation boards, one for each tier. */
export class DoubleTowerFormationInfoPanel extends BaseEuiView {
  protected override initUI(): void {
    this._AddClick(this.closeBtn, this.CloseSelf);
    this._AddClick(this.shadeRect, this.CloseSelf);
  }

  protected override OnOpen(camp: Camp = 1, skills?: Record<number, number>): void {
    this.updateList(camp, skills);
  }

  /**
   * Skills passed by the caller replace those of the model, for either side.
   */
  updateList(camp: Camp, own?: Record<number, number>): void {
    const { DoubleTowerModel: model, Config } = GameModules;
    const skills: Record<number, number> | undefined =
      own ?? (camp === 1 ? model.formationSkill : model.enemyInfo.formationSkill);
    for (const tier of TIERS) {
      const label = this[`tierLab_${tier}`];
      // Keys are skill groups and values are levels, so an entry 5: 2 reads level 2 of group 5.
      // Groups missing from the table give undefined and are skipped, and the first skill of the
      // tier is shown.
      const row = Object.entries(skills ?? {})
        .map(([group, level]) => Config.ValhallaFormationSkillConfig?.[Number(group)]?.[level])
        .find((skill) => skill?.sourceTier === tier);
      // Set in both cases, so a label that was grey turns white again when the list is updated
      // with a skill.
      label.textColor = row ? WHITE : GREY;
      if (row) label.textFlow = parseMarkup(text(row.desc));
      else label.text = text(INACTIVE);
    }
  }
}
