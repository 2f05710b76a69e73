/*
 * Lets a tester set up both sides of a fight by hand or with random and bulk tools. The text in
 * the hero cells is the current state: handleListData parses it into two Side objects, a tool
 * changes those objects, and show writes them back to the lists. Equipment takes another path, as
 * arrays held here by reference and edited in place by the equipment window. init has to run
 * before the first read, because it fills both lists.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { say } from '../../../core/text/say';
import { tip } from '../../../core/text/words';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { type CheckBox, Component } from '../../../engine';
import { openWindow } from '../../../ui/windows';
import { TeamFightBattleManager } from '../fight/TeamFightBattleManager';
import type { TestEquip, TestHero } from '../fight/TeamFightDataManager';
import { inOrder } from '../fight/tables';
import { cellOf, copyFirstHero, copyParty, levelOf, quickLv, randomHero, randomHeroPos, type Side } from './sides';

const HEROES = 1;
const manager = () => TeamFightBattleManager.ins();

export interface TeamFightTestCell extends TeamFightTestCellSkin {}
/** Hero of a test fight. Level, stars, column and row can be edited below it. */
export class TeamFightTestCell extends ItemRenderer<TestHero> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    const choose = (): void =>
      void openWindow(
        'TeamFightTestHeroSelectPanel',
        (id: number) => {
          // Parses the label first, so that level, star or position edits typed since the last
          // update survive the change of hero. The chosen id comes last in the spread and replaces
          // the old one.
          this.data = { ...this.handleInfoLab(), id };
        },
        HEROES,
      );
    for (const part of [this.iconImg, this.noneLab]) part.addClickEvent(choose);
  }

  protected override dataChanged(): void {
    if (!this.data) return;
    const { id, lv, starLv, col, row } = this.data;
    // A free slot has id 0, so the lookup is skipped and the icon source becomes an empty string,
    // as it does for a hero without a config.
    this.iconImg.source = (id > 0 && manager().getHeroConfig(id, lv)?.iconRes2) || '';
    this.noneLab.visible = id <= 0;
    this.infoLab.text = [lv, starLv, col, row].join('-');
  }

  /** The edited values. */
  handleInfoLab(): TestHero {
    // The order has to match dataChanged: level, stars, column, row. "2-1-0-3" gives level 2, one
    // star, column 0 and row 3. A part that is not a number becomes 0, and a missing one stays
    // undefined; the next line brings both into range.
    const [lv, starLv, col, row] = this.infoLab.text.split('-').map((part) => Number.parseInt(part, 10) || 0);
    return { id: this.data.id, lv: levelOf(String(lv)), starLv: Math.max(1, starLv || 1), ...cellOf(col, row) };
  }
}

export interface TeamFightTestBattleLayer extends TeamFightTestBattleLayerSkin {}
/** Settings of a test fight: both sides, their equipment and the options. */
export class TeamFightTestBattleLayer extends Component {
  selfEquipDataList: TestEquip[] = [];
  otherEquipDataList: TestEquip[] = [];

  protected override childrenCreated(): void {
    super.childrenCreated();
    const { random } = manager();
    const heroes = (): number[] => inOrder(GameModules.Config.TeamFightHeroConfig).map(([id]) => id);
    // Each row binds a button to its two check boxes and its tool. Box 0 stands for the own side
    // and box 1 for the enemy, the same order as in the pair from handleListData.
    const tools: [button: { addClickEvent(then: () => void): void }, boxes: CheckBox[], tool: Tool][] = [
      [
        this.randomHeroBtn,
        [this.randomHeroCheck_0, this.randomHeroCheck_1],
        (side, isSelf) => randomHero(side, isSelf, heroes(), random),
      ],
      [
        this.randomPosBtn,
        [this.randomPosBtnCheck_0, this.randomPosBtnCheck_1],
        (side, isSelf) => randomHeroPos(side, isSelf, random),
      ],
      [this.copyFirstHeroBtn, [this.copyFirstHeroCheck_0, this.copyFirstHeroCheck_1], copyFirstHero],
      [this.quickLvBtn, [this.quickLvCheck_0, this.quickLvCheck_1], (side) => quickLv(side, this.quickLvText.text)],
    ];
    for (const [button, boxes, tool] of tools) button.addClickEvent(() => this.useTool(boxes, tool));
    this.copyPartyBtn.addClickEvent(() => this.copyParty());
    this.exDropdown.addEventListener('change', () => (this.exGr.visible = this.exDropdown.selected));
  }

  init(): void {
    this.selfEquipDataList = [];
    this.otherEquipDataList = [];
    for (const box of [
      this.randomHeroCheck_0,
      this.randomHeroCheck_1,
      this.randomPosBtnCheck_0,
      this.randomPosBtnCheck_1,
      this.copyFirstHeroCheck_0,
      this.copyPartyBtnCheck_0,
      this.quickLvCheck_0,
      this.quickLvCheck_1,
    ])
      box.selected = true;
    const { random } = manager();
    const ids = inOrder(GameModules.Config.TeamFightHeroConfig).map(([id]) => id);
    const sides: [Side, Side] = [
      { hero: [], equip: [] },
      { hero: [], equip: [] },
    ];
    // Both sides start without heroes, so randomHero has no positions to keep and draws the cells
    // as well. Index 0 is the own side.
    for (const [i, side] of sides.entries()) randomHero(side, i === 0, ids, random);
    this.show(sides);
    this.speedLab.text = String(manager().gameSpeed);
    this.hideExGr();
  }

  hideExGr(): void {
    // Sets the group's visibility together with the drop-down, so closing it from code does not
    // depend on a change event.
    this.exDropdown.selected = this.exGr.visible = false;
  }

  private useTool(boxes: readonly CheckBox[], tool: Tool): void {
    if (!boxes.some(({ selected }) => selected)) {
      tip(say('至少勾选一方'));
      return;
    }
    // Reads the cells before the tool runs, so typed values are its input and an unticked side is
    // shown again with its edits kept.
    const sides = this.handleListData();
    for (const [i, side] of sides.entries()) if (boxes[i].selected) tool(side, i === 0);
    this.show(sides);
  }

  private copyParty(): void {
    const sides = this.handleListData();
    copyParty(sides[0], sides[1], this.copyFirstHeroCheck_1.selected, this.copyPartyBtnCheck_0.selected);
    this.show(sides);
  }

  /** The edited values of both sides, including free slots. */
  handleListData(): [Side, Side] {
    const heroes = (list: typeof this.selfList): TestHero[] =>
      (list.children as TeamFightTestCell[]).map((cell) => cell.handleInfoLab());
    return [
      { hero: heroes(this.selfList), equip: this.selfEquipDataList },
      { hero: heroes(this.otherList), equip: this.otherEquipDataList },
    ];
  }

  show([own, enemy]: readonly [Side, Side]): void {
    this.selfList.updateData(own.hero);
    this.otherList.updateData(enemy.hero);
    // Brings the cells up to date at once. handleListData reads the list's children, so a call
    // right after show could otherwise meet old cells.
    this.selfList.validateNow();
    this.otherList.validateNow();
    this.selfEquipDataList = own.equip;
    this.otherEquipDataList = enemy.equip;
  }
}

/**
 * A tool returns nothing; it changes the given side, and useTool then shows that same object.
 */
type Tool = (side: Side, isSelf: boolean) => void;
