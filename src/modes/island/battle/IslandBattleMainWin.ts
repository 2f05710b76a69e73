/*
 * Shows who fights over a building, in a window with tabs for attackers, defenders and running
 * fights. The window hands its building id to the pages through argsFor, and each page draws the
 * detail stored in the war model on opening and on BUILDING_DETAIL_INFO. The two queue pages also
 * redraw on a timer and turn the detail into rows through a Siege object. The fights page keeps
 * one cell per pair of opponents and uses its timer only to remove finished ones.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { BaseView } from '../../../core/view/BaseView';
import { GameServer } from '../../../net/clock/GameServer';
import { type PageClass, TabPopup } from '../../../ui/window';
import { AltarEffectType, Stage } from '../constants';
import { withAltars } from '../fight';
import { IslandMessageDef } from '../IslandMessageDef';
import type { BattleInfo, BattleSide, BuildingDetail } from '../messages';
import type { War } from '../war/War';
import { Words } from '../words';
import { AFTERWARDS, IslandBattleQueueCell } from './IslandBattleQueueCell';
import { attackersOf, defendersOf, type QueueRow, type Siege } from './queues';

/** Time in ms between two updates, because marches arrive and fights end without a message. */
const REDRAW = 500;
/** Remaining time in ms below which a fight is no longer added. */
const ENDS = 1000;
/**
 * Position of the fights page in queues, counted from 0: attackers 0, defenders 1, fights 2.
 */
const DUELS = 2;

/** A page of the battle window. */
abstract class BattlePage extends BaseView {
  protected readonly war: War = GameModules.IslandModel;
  protected readonly redrawTime: number = REDRAW;
  protected _buildId = 0;

  protected override OnOpen(building = 0): void {
    this._buildId = building;
    this.observe(IslandMessageDef.BUILDING_DETAIL_INFO, this.UpdateContent);
    this.AddTimer(this.redrawTime, 0, this.redraw);
    this.UpdateContent();
  }

  /**
   * Draws nothing while the war model has no detail for the building; BUILDING_DETAIL_INFO leads
   * here again.
   */
  UpdateContent(): void {
    const detail = this.war.getBuildDataByUId(this._buildId);
    if (detail) this.draw(detail);
  }

  protected redraw(): void {
    this.UpdateContent();
  }

  protected abstract draw(detail: BuildingDetail): void;
}

export interface QueuePage extends IslandAtkQueuePanelSkin {}
export abstract class QueuePage extends BattlePage {
  protected abstract readonly cell: string;
  protected abstract rows(siege: Siege): QueueRow[];

  constructor() {
    super();
    this.skinName = 'IslandAtkQueuePanelSkin';
  }

  protected override OnOpen(building?: number): void {
    // Set before super.OnOpen, which already draws the first rows.
    this.list.itemRenderer = this.cell;
    super.OnOpen(building);
  }

  protected override draw(detail: BuildingDetail): void {
    const rows = this.rows(this.siege(detail));
    this.list.updateData(rows);
    this.emptyGr.visible = !rows.length;
  }

  /**
   * Gathers what the functions in queues need, so that they need no access to GameModules
   * themselves. A building without a config gives its monsters a base strength of 0.
   */
  protected siege(detail: BuildingDetail): Siege {
    const scene = GameModules.IslandSceneModel;
    const { monsterHp = 0 } = scene.getBuildingConfigDataByUid(detail.id) ?? {};
    const bonus = scene.getAltarEffectValueByCamp(
      AltarEffectType.AddMonsterMaxTroops,
      scene.getBuildingCamp(detail.id),
    );
    return {
      detail,
      marching: Object.values(scene.movePlayers),
      fullOf: ({ camp, maxTroops }) => GameModules.IslandModel.converMaxTroops(camp, maxTroops),
      monsterHp: withAltars(monsterHp, bonus),
    };
  }
}

export class IslandAtkQueuePanel extends QueuePage {
  protected readonly cell: string = 'IslandAtkQueueCell';
  protected rows = attackersOf;
}

export class IslandDefQueuePanel extends QueuePage {
  protected readonly cell: string = 'IslandDefQueueCell';
  /**
   * Reads war.camp at each call, because a third camp is judged relative to the player's own camp.
   * Attackers are found from the building's camp alone.
   */
  protected rows = (siege: Siege): QueueRow[] => defendersOf(siege, this.war.camp);

  protected override OnOpen(building?: number): void {
    super.OnOpen(building);
    this.observe(IslandMessageDef.BUILDING_CAMP_CHANGE, this.UpdateContent);
    this.observe(IslandMessageDef.LOSE_MYSELF_CAMP, this.UpdateContent);
    this.observe(IslandMessageDef.ALTAR_EFFECT_CHANGE, this.onBuffChanged);
  }

  /** The strength of the monsters depends on the buffs. */
  onBuffChanged(): void {
    GameModules.IslandModel.requestBuildDetail(this._buildId);
  }
}

const idOf = ({ monsterId, player }: BattleSide): string => String(monsterId || player?.dbid);
/**
 * A monster id other than 0 wins over a player id, and the left side comes first: player 'ann'
 * against monster 7 gives 'ann7', while swapped sides give another key.
 */
const keyOf = ({ left, right }: BattleInfo): string => idOf(left) + idOf(right);

export interface IslandBattleQueuePanel extends IslandBattleQueuePanelSkin {}
/** List of the fights in the building. */
export class IslandBattleQueuePanel extends BattlePage {
  /**
   * Cells by the key from keyOf. Each of them is also a child of battleGroup, and drop removes it
   * from both.
   */
  private readonly _fightCellList = new Map<string, IslandBattleQueueCell>();
  /** Time in ms for which the result of a fight is shown. */
  protected readonly resultTime: number = AFTERWARDS;

  protected makeCell = (): IslandBattleQueueCell => new IslandBattleQueueCell();

  /**
   * The empty notice is updated after the drawing, and also without a detail. It depends on the
   * cells instead of battleInfos, since draw skips fights that are about to end.
   */
  override UpdateContent(): void {
    super.UpdateContent();
    this.emptyGr.visible = !this.battleGroup.numChildren;
  }

  protected override redraw(): void {
    this.updateBattleCellList();
  }

  /** Removes fights that have ended. */
  updateBattleCellList(): void {
    const now = GameServer.serverTimeMilli;
    // With an end at 10000 and a result time of 800, the cell goes at the first check from 10800
    // on.
    for (const cell of [...this._fightCellList.values()])
      if (cell.Data.endTime + this.resultTime <= now) this.drop(cell);
    this.emptyGr.visible = !this.battleGroup.numChildren;
  }

  protected override draw({ battleInfos }: BuildingDetail): void {
    const now = GameServer.serverTimeMilli;
    for (const battle of battleInfos) {
      // With an end at 10000, a fight is added up to 9000. This also keeps a finished fight that
      // is still in the detail from replacing its own result.
      if (now > battle.endTime - ENDS) continue;
      const key = keyOf(battle);
      const before = this._fightCellList.get(key);
      // A new detail can contain a fight that is already shown. Its cell stays, so that the sound
      // and the bars do not start again.
      if (before && before.Data.endTime > now) continue;
      // A cell with the same opponents exists, but shows their previous fight.
      if (before) this.drop(before);
      const cell = this.makeCell();
      this._fightCellList.set(key, cell);
      this.battleGroup.addChild(cell);
      cell.initCellInfo(key, battle, this._buildId);
    }
  }

  /**
   * Dispose stops the frame callback, then the cell leaves the display and the map. When draw
   * replaces a cell, this must run before the new one is stored under the same key, or the
   * deletion would hit the new cell.
   */
  private drop(cell: IslandBattleQueueCell): void {
    cell.Dispose();
    cell.removeFromParent();
    this._fightCellList.delete(cell.Handler);
  }

  protected override OnClose(): void {
    for (const cell of [...this._fightCellList.values()]) this.drop(cell);
  }
}

export interface BattleWindow extends Pick<IslandBattleMainWinSkin, 'buildLab'> {}
/** Battle window of a building, with tabs for attackers, defenders and fights. Opens with a tab and a building id. */
export abstract class BattleWindow extends TabPopup {
  protected abstract readonly war: War;
  protected building = 0;

  /** Pages for attackers, defenders and fights. */
  protected abstract readonly queues: readonly PageClass[];
  protected abstract nameOf(building: number): string;
  /** Whether the list scrolls to a new fight of the player. */
  protected abstract showsFights(): boolean;

  constructor() {
    super();
    this.skinName = 'IslandBattleMainWinSkin';
  }

  /**
   * Names go by position, so a subclass must list queues as attackers, defenders, fights.
   */
  protected override pages = () =>
    this.queues.map((page, i) => ({ page, name: [Words.Attackers, Words.Defenders, Words.Duels][i] }));

  protected override argsFor = (): readonly unknown[] => [this.building];

  protected override OnOpen(tab = 0, building = 0): void {
    const Def = IslandMessageDef;
    // Set before super.OnOpen, because argsFor hands it to the pages.
    this.building = building;
    super.OnOpen(tab);
    this.buildLab.text = this.nameOf(building);
    this.observe(Def.MYSELF_DEFEATED, this.CloseSelf);
    this.observe(Def.MYSELF_ENTER_BATTLE, () => {
      if (this.war.building === building && this.showsFights()) this.SetTableIndex(DUELS);
    });
    this.observe(Def.BUILDING_INFO_UPDATE, ({ newInfo, oldInfo }) => {
      // A missing oldInfo gives undefined, which differs from every camp number, so the window
      // closes then too.
      if (newInfo.id === building && newInfo.camp !== oldInfo?.camp) this.CloseSelf();
    });
  }
}

export class IslandBattleMainWin extends BattleWindow {
  protected readonly war = GameModules.IslandModel;
  protected readonly queues = [IslandAtkQueuePanel, IslandDefQueuePanel, IslandBattleQueuePanel];
  protected nameOf = (building: number): string => GameModules.IslandSceneModel.getBuildingUniqueNameByUid(building);
  /** In automatic mode there would be too many fights. */
  protected showsFights = (): boolean => !this.war.autoMode;

  protected override OnOpen(tab = 0, building = 0): void {
    super.OnOpen(tab, building);
    const { war } = this;
    if (!war.getBuildDataByUId(building)) war.requestBuildDetail(building);
    this.observe(IslandMessageDef.STAGE_INFO_UPDATE, () => {
      if (war.stage !== Stage.Fight) this.CloseSelf();
    });
  }
}
