/*
 * Prepares what the player sees after elves have been upgraded. One view turns a single result
 * into showcase data, setting the attributes at the start level beside those at the end level. The
 * other takes a whole list of results and fills a list of cards, which then play their entrance.
 * Both only display what they are given and what the tables and the model supply; neither sends a
 * request.
 */
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { Showcase, type ShowcaseData } from '../../ui/popups/showcase/Showcase';
import { playIn } from '../../ui/spine';
import { figureOf, levelText, nameOf, STANDS, STANDS_AWAKE, skillLook } from './describe';
import type { RisenElf, StarUp } from './results';
import { rowOf, skillsIn } from './rules';

/** Shows the improved or awakened skills after an upgrade. */
export class ElfUpgradesResultView extends Showcase<[summary: StarUp]> {
  /**
   * Skill levels are indexes into the ids of a group, so level 2 picks the third id, and 0 stands
   * in when there is none. The attribute lines follow the end level: an attribute gained by the
   * upgrade starts from 0.
   */
  protected override describe({ id, awake, startLv, endLv, skillList }: StarUp): ShowcaseData | undefined {
    const { ElfModel: model, Config: tables } = GameModules;
    const row = rowOf(tables, id);
    if (!row) return undefined;
    const before = model.getElfCurAttr(id, startLv);
    return {
      title: endLv === tables.ElfBaseConfig?.awakeCond ? say('觉醒成功') : say('技能提升'),
      figure: figureOf(id),
      action: awake ? STANDS_AWAKE : STANDS,
      scale: 4,
      name: nameOf(id),
      quality: row.quality,
      note: `${levelText(startLv)} → ${levelText(endLv)}`,
      skills: Object.values(skillList).map(({ groupId: group, startLv: from, endLv: lv, type }) => ({
        ...skillLook({ id, awake }, { group, id: skillsIn(tables, id, group)[lv] ?? 0, lv, type }),
        isUpArrow0: lv > from,
      })),
      lines: Object.entries(model.getElfCurAttr(id, endLv)).map(([key, val2]) => ({
        id: Number(key),
        val: before[key] ?? 0,
        val2,
      })),
    };
  }
}

export interface ElfAllUpgradesShow extends ElfAllUpgradesShowSkin {}
/** Result of several upgrades at once. */
export class ElfAllUpgradesShow extends BaseEuiView {
  static override VIEW_POP_ANIMATION_SHOW = false;

  protected override initUI(): void {
    this._AddClick(this.bg, this.CloseSelf);
  }

  /**
   * The note replaces the name, for example 3→4 in level texts, and also keeps the cards of elves
   * in the line-up from being darkened.
   */
  protected override OnOpen(risen: readonly RisenElf[] = []): void {
    playIn(this.titleSp);
    this.list.updateData(
      risen.map(({ id, lastLv, curLv: star, isEquip: isEquiped }) => ({
        ...{ id, star, isEquiped, notShowLocation: true },
        note: `${levelText(lastLv)}→${levelText(star)}`,
      })),
    );
    // Applies the new data at once, because the entrance animation is prepared and started right
    // after it.
    this.validateNow();
    this.list.initStartAni(50, 15);
    this.list.playStartAni();
  }
}
