import { GameModules } from '../../../core/modules/GameModules';
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { text } from '../../../core/text/words';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import type { Stage } from '../../../engine';
import { keepReadable } from '../../../ui/readable';
import type { SkillInfoShowCellData } from '../../../ui/skills';
import { openWindow } from '../../../ui/windows';
import { type SkillRow, valuesOf } from '../boards/rules';

const SKILL_LEVEL = 30020264; // {0}级
const FIRST = 30036212; // 连通后生效
const NEEDS = 30032811; // 法阵总等级{0}级
const BOARD_LEVEL = 30036164; // 总等级：{0}

const model = () => GameModules.ValhallaFormationModel;
const rowsOf = (group: number | undefined): SkillRow[] =>
  valuesOf(GameModules.Config.ValhallaFormationSkillConfig?.[group ?? 0]);

/** Lines for each level of a skill, with the board level required. */
function levelLines(
  group: number | undefined,
  reduce: number,
  isReached: (needed: number) => boolean,
): SkillInfoShowCellData[] {
  return rowsOf(group).map(({ name, desc, activeLevel }, at) => {
    const needed = Math.max(0, activeLevel + reduce);
    return {
      name: text(name),
      lv: at + 1,
      tip: at ? text(NEEDS, needed) : text(FIRST),
      des: text(desc),
      state: isReached(needed) ? 'unlock' : 'lock',
    };
  });
}

export interface BoardSkillData {
  skillGroupId?: number;
  /** Number of reached levels; shown from 1. */
  skillLevel?: number;
  isShowName?: boolean;
  showElement?: boolean;
  /** Ignores taps, so that the component below receives them. */
  blockClick?: boolean;
  /** Board with the skill, its total level, and whether the node is active. */
  formationId?: number;
  totalLevel?: number;
  isActive?: boolean;
  /** Only for another player's board: `activeLevel` of the highest reached row in `ValhallaFormationSkillConfig`. */
  level?: number;
}

export interface ValhallaFormationSkillItem extends ValhallaFormationSkillItemSkin {}
/** A skill on a node of a board. */
export class ValhallaFormationSkillItem extends ItemRenderer<BoardSkillData> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.addClickEvent(this.tell, this);
  }

  override enterStage(stage: Stage): void {
    super.enterStage(stage);
    keepReadable(this, this.levelLab);
  }

  protected override dataChanged(): void {
    const { skillGroupId, level = -1, isShowName, showElement } = this.data ?? {};
    const rows = rowsOf(skillGroupId);
    const [row] = rows;
    const skillLevel = this.data?.skillLevel ?? rows.filter(({ activeLevel }) => activeLevel <= level).length;
    this.icon.source = row?.res ?? '';
    this.nameLab.text = row && isShowName ? text(row.name) : '';
    this.elementImg.source = row && showElement ? ResDataPath.GetElementIcon(row.element) : '';
    this.levelGroup.visible = skillLevel > 0;
    this.levelLab.text = text(SKILL_LEVEL, skillLevel);
  }

  protected override get ignoresTaps(): boolean {
    return !!this.data?.blockClick || !rowsOf(this.data?.skillGroupId).length;
  }

  private tell(): void {
    if (this.ignoresTaps) return;
    const { skillGroupId, isActive, totalLevel = 0, formationId, level } = this.data ?? {};
    const reduce = formationId ? model().getSkillLevelReduce(formationId) : 0;
    const isReached = (needed: number): boolean =>
      level === undefined ? !!isActive && totalLevel >= needed : level >= needed;
    openWindow('SkillInfoShowPanel', levelLines(skillGroupId, reduce, isReached));
  }
}

/** Opens the description of a skill node with all its levels. */
export function openSkillOf(formation: number, node: number): void {
  const element = model().getFormationElement(formation);
  const group = GameModules.Config.ValhallaFormationConfig?.[formation]?.[element]?.skillGroup[node];
  const total = model().getFormationTotalLevel(formation);
  const isActive = model().isNodeActiveById(formation, node);
  const lines = levelLines(group, model().getSkillLevelReduce(formation), (needed) => isActive && total >= needed);
  if (lines.length) openWindow('ValhallaFormationSkillInfoShowPanel', lines, total);
}

export interface ValhallaFormationSkillInfoShowPanel extends ValhallaFormationSkillInfoShowPanelSkin {}
/** The levels of a skill, with the board level required for each. */
export class ValhallaFormationSkillInfoShowPanel extends BaseEuiView {
  static override VIEW_POP_ANIMATION_SHOW = false;

  protected override OnOpen(lines: readonly SkillInfoShowCellData[], total: number): void {
    this.list.updateData([...lines]);
    this.labMaxLv.text = text(BOARD_LEVEL, total);
  }
}

/** The skills that a board has with an element. */
export function skillsWith(formation: number, element: number): BoardSkillData[] {
  const groups = GameModules.Config.ValhallaFormationConfig?.[formation]?.[element]?.skillGroup ?? {};
  const totalLevel = model().getFormationTotalLevel(formation);
  return Object.entries(groups).map(([node, skillGroupId]) => ({
    skillGroupId,
    isShowName: true,
    formationId: formation,
    totalLevel,
    isActive: model().isNodeActiveById(formation, Number(node)),
  }));
}
