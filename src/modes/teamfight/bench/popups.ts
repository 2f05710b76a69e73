/*
 * Provides the windows around a test fight: choosing a hero or item, editing a side's equipment,
 * and reading batch results. Choices return through a callback, while equipment is edited in place
 * in the array given to the window. Fight records go from the result list to the statement window,
 * or their seed goes back to the bench for a replay.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import { say } from '../../../core/text/say';
import { text } from '../../../core/text/words';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { openWindow } from '../../../ui/windows';
import { type BattleRecord, Result } from '../fight/records';
import type { TeamFightBattleManager, TestRecord } from '../fight/TeamFightBattleManager';
import type { TestEquip } from '../fight/TeamFightDataManager';
import { inOrder } from '../fight/tables';
import { TeamFightStatementPanel } from '../run/TeamFightStatementPanel';

const [HEROES, THINGS, HIGHEST] = [1, 2, 3];

// ---- selection of heroes and equipment

interface Entry {
  id: number;
  icon: string;
  name: string;
}

export interface TeamFightTestHeroSelectItem extends TeamFightTestHeroSelectItemSkin {}
export class TeamFightTestHeroSelectItem extends ItemRenderer<Entry> {
  protected override dataChanged(): void {
    const { id, icon, name } = this.data;
    this.noneLab.visible = id <= 0;
    this.iconImg.source = icon;
    this.nameLab.text = name;
  }
}

export interface TeamFightTestHeroSelectPanel extends TeamFightTestHeroSelectPanelSkin {}
/** Selects a hero or an item for a test fight. */
export class TeamFightTestHeroSelectPanel extends BaseEuiView {
  private choose: ((id: number) => void) | undefined;

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this.commonWin.Title = say('妖灵选择');
    this._AddClick(this.confirmBtn, () => {
      // Needs a selected entry, which OnOpen provides by selecting the first one. The callback
      // runs before the window closes.
      this.choose?.((this.list.selectedItem as Entry).id);
      this.CloseSelf();
    });
  }

  protected override OnOpen(choose: (id: number) => void, kind = HEROES): void {
    this.choose = choose;
    const { TeamFightHeroConfig, TeamFightEquipConfig, AssetsConfig } = GameModules.Config;
    const heroes = (): Entry[] =>
      inOrder(TeamFightHeroConfig).map(([id, levels]) => ({
        id,
        icon: levels[1]?.iconRes2 ?? '',
        name: `${id} ${text(AssetsConfig?.[id]?.name ?? 0)}`,
      }));
    const things = (): Entry[] =>
      inOrder(TeamFightEquipConfig).map(([id, levels]) => ({ id, icon: levels[1]?.iconRes ?? '', name: String(id) }));
    // Heroes get an extra first entry with id 0, which empties a slot when confirmed. Equipment
    // has no such entry, since its own window can delete a row.
    this.list.updateData(kind === THINGS ? things() : [{ id: 0, icon: '', name: '' }, ...heroes()]);
    this.list.selectedIndex = 0;
  }
}

// ---- equipment of a side

export interface TeamFightTestEquipItem extends TeamFightTestEquipItemSkin {}
/** Equipment of a side. Tap it to replace it, or tap its level to raise it. */
export class TeamFightTestEquipItem extends ItemRenderer<TestEquip> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.thingGr.addClickEvent(() =>
      openWindow('TeamFightTestHeroSelectPanel', (id: number) => this.change({ id }), THINGS),
    );
    // Cycles through the levels: 1 becomes 2, 2 becomes 3, and 3 % 3 + 1 leads back to 1.
    this.lvBtn.addClickEvent(() => this.change({ lv: (this.data.lv % HIGHEST) + 1 }));
  }

  /** Changes the data of this side. */
  private change(change: Partial<TestEquip>): void {
    // Writes into the existing object, which is also the entry in the side's equipment array; a
    // copy would change the row but not the side. Assigning it to data again makes the row redraw.
    this.data = Object.assign(this.data, change);
  }

  protected override dataChanged(): void {
    const { id, lv } = this.data;
    this.noneLab.visible = id <= 0;
    // The id 0 of a new entry normally has no config, and the optional steps then give an empty
    // icon instead of an error.
    this.iconImg.source = GameModules.Config.TeamFightEquipConfig?.[id]?.[lv]?.iconRes ?? '';
    this.nameLab.text = id > 0 ? String(id) : '';
    this.lvBtn.label = say('{0}级', lv);
  }
}

export interface TeamFightTestEquipPanel extends TeamFightTestEquipPanelSkin {}
/** Equipment of a side in a test fight. */
export class TeamFightTestEquipPanel extends BaseEuiView {
  private equips: TestEquip[] = [];

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddClick(this.addBtn, () => {
      this.equips.push({ id: 0, lv: 1 });
      this.show();
    });
    this._AddClick(this.deleteBtn, () => {
      // The index is -1 without a selection, and splice(-1, 1) would remove the last entry, hence
      // the check.
      if (this.list.selectedIndex >= 0) this.equips.splice(this.list.selectedIndex, 1);
      this.show();
    });
  }

  protected override OnOpen(equips: TestEquip[]): void {
    // Keeps the caller's array itself, so adding and deleting take effect for the side at once,
    // without a confirm step.
    this.equips = equips;
    this.show();
  }

  private show(): void {
    // Hands the list a new array on each call but with the same entry objects, so a changed length
    // is noticed and edits in a row still reach the side.
    this.list.updateData([...this.equips]);
  }
}

// ---- how trials went

type Trial = ReturnType<TeamFightBattleManager['testPhase']>;

/**
 * The order of these arguments is a contract with OnOpen of TeamFightTestStatementPanel, which
 * takes them apart by position.
 */
const showTrial = ({ result, selfRecordList, otherRecordList, selfEquipDataList, otherEquipDataList }: Trial): void =>
  void openWindow(
    'TeamFightTestStatementPanel',
    result,
    selfRecordList,
    otherRecordList,
    selfEquipDataList,
    otherEquipDataList,
  );

export interface TeamFightTestResultItem extends TeamFightTestResultItemSkin {}
/** Row of a test fight, with a button to watch it again. */
export class TeamFightTestResultItem extends ItemRenderer<Trial & { place: number }> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.infoBtn.addClickEvent(() => showTrial(this.data));
    this.replayBtn.addClickEvent(() => {
      const bench = registry.get('TeamFightTestBattlePanel');
      // Finds the bench by its registered name and does nothing if it is not registered or has no
      // view. The bench starts the fight itself from the seed.
      if (bench) GameModules.ViewManager.getView(bench)?.replay(this.data.seed);
    });
  }

  protected override dataChanged(): void {
    this.nameLab.text = say('第{0}场', this.data.place);
    // Every result other than a win gets the defeat image, in line with the count and the filter
    // of the result panel.
    this.resultImg.source = this.data.result === Result.Won ? 'shtj_bm_shengli' : 'shtj_bm_shibai';
  }
}

export interface TeamFightTestResultPanel extends TeamFightTestResultPanelSkin {}
/** Number of victories of each side. */
export class TeamFightTestResultPanel extends BaseEuiView {
  private trials: (Trial & { place: number })[] = [];

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    for (const box of [this.winBox, this.lostBox]) box.addEventListener('change', () => this.show());
  }

  protected override OnOpen(trials: readonly Trial[]): void {
    // Numbers the fights before filtering, so a row keeps its number when wins or losses are
    // hidden: the third fight stays 3.
    this.trials = trials.map((trial, i) => ({ ...trial, place: i + 1 }));
    const won = trials.filter(({ result }) => result === Result.Won).length;
    this.tipLab.text = say('模拟战斗{0}场', trials.length);
    // Whatever is not won counts as lost, so 63 wins in 100 fights read as 63 to 37.
    this.resultLab.text = say('{0}胜{1}败', won, trials.length - won);
    this.winBox.selected = this.lostBox.selected = true;
    this.show();
  }

  private show(): void {
    const { winBox, lostBox } = this;
    // Picks the check box that belongs to the trial's result and keeps the trial if that box is
    // ticked. With both boxes off the list is empty.
    this.list.updateData(this.trials.filter(({ result }) => (result === Result.Won ? winBox : lostBox).selected));
  }
}

/** Statistics of a test fight. */
export class TeamFightTestStatementPanel extends TeamFightStatementPanel {
  private equips: [own: readonly TestEquip[], enemy: readonly TestEquip[]] = [[], []];

  protected override showEquips(isSelf: boolean): void {
    // Index 0 holds the own equipment and 1 the enemy's, as OnOpen stored them.
    openWindow('TeamFightBattleEquipPanel', this.equips[isSelf ? 0 : 1]);
  }

  protected override OnOpen(...args: unknown[]): void {
    // The rest element collects the last two arguments into the pair that showEquips reads, own
    // side first.
    const [result, own, enemy, ...equips] = args as [
      Result,
      TestRecord[],
      TestRecord[],
      readonly TestEquip[],
      readonly TestEquip[],
    ];
    this.equips = equips;
    this.selfHead.data = this.otherHead.data = {};
    this.selfNameLab.text = say('我方');
    this.otherNameLab.text = say('敌方');
    const side = (records: readonly (BattleRecord & { id: number })[], isSelf: boolean) =>
      records.map((record) => ({ ...record, isSelf }));
    // Joins both sides into one list, so each record carries isSelf to show where it belongs.
    this.showRecords([...side(own, true), ...side(enemy, false)], result === Result.Won);
  }
}
