import { MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { ArrayCollection } from '../../engine';
import { Showcase, type ShowcaseData } from '../../ui/popups/showcase/Showcase';
import { playIn } from '../../ui/spine';
import { highestSkills, levelText, nameOf, natureOf, STANDS, shareElf, skillLook } from './describe';
import type { RisenElf, StarUp } from './results';
import { rowOf, skillsIn } from './rules';

/** Somebody has come. What waits for that goes on when the player has seen it. */
export class ElfFirstObtainingPanel extends Showcase<[id: number, isFirst?: boolean, then?: () => void]> {
  private closed: (() => void) | undefined;

  protected override describe(id: number, isFirst = false, then?: () => void): ShowcaseData | undefined {
    this.closed = then;
    const row = rowOf(GameModules.Config, id);
    if (!row) return undefined;
    if (row.sound) GameModules.SoundManager?.PlayEffect(row.sound);
    const { ElfModel: model } = GameModules;
    return {
      title: isFirst ? say('初次相遇') : say('妖灵现身'),
      figure: row.appearId,
      scale: 4,
      name: nameOf(id),
      quality: row.quality,
      note: natureOf(id),
      skills: highestSkills(id),
      lines: Object.entries(model.getElfCurAttr(id, 1)).map(([key, val]) => ({ id: Number(key), val })),
      share: () => shareElf(id),
    };
  }

  /** It appears, shows what it can do, and stays. */
  protected override show(data: ShowcaseData): void {
    super.show(data);
    this.figure.play('admission', 1).add('m_attack_1', 1).add(STANDS, 0);
  }

  protected override OnClose(): void {
    super.OnClose();
    MessageCenter.ins().dispatchImmediate(MessageDef.ELF_SUMMON_PAUSE, false);
    this.closed?.();
  }
}

/** A star that has raised the skills of an elf, or has woken it. */
export class ElfUpgradesResultView extends Showcase<[summary: StarUp]> {
  protected override describe({ id, awake, startLv, endLv, skillList }: StarUp): ShowcaseData | undefined {
    const { ElfModel: model, Config: tables } = GameModules;
    const row = rowOf(tables, id);
    if (!row) return undefined;
    const before = model.getElfCurAttr(id, startLv);
    return {
      title: endLv === tables.ElfBaseConfig?.awakeCond ? say('觉醒成功') : say('技能提升'),
      figure: row.appearId,
      scale: 4,
      name: nameOf(id),
      quality: row.quality,
      note: levelText(endLv),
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
/** Several elves have risen together. */
export class ElfAllUpgradesShow extends BaseEuiView {
  static override VIEW_POP_ANIMATION_SHOW = false;

  protected override initUI(): void {
    this._AddClick(this.bg, this.CloseSelf);
  }

  protected override OnOpen(risen: readonly RisenElf[] = []): void {
    playIn(this.titleSp);
    this.list.dataProvider = new ArrayCollection(
      risen.map(({ id, curLv: star, isEquip: isEquiped }) => ({ id, star, isEquiped, note: levelText(star) })),
    );
    this.validateNow();
    this.list.initStartAni(50, 15);
  }
}
