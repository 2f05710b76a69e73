/*
 * Answers questions about the boards: which ones the player owns, which nodes are empty, open or
 * connected, and what attributes and skills they add. Methods take a board from the shared `info`
 * and pass it with the config tables to the functions in `./graph`, `./knots` and `./strength`, so
 * results are worked out afresh and not stored. A board that is not owned is handed to the graph
 * functions as an empty one. The class also holds the board window and lends out its pooled cells,
 * which have to be given back through putNodeEntity.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { type Instance, registry } from '../../../core/modules/registry';
import { ObjectPool } from '../../../core/pool/ObjectPool';
import { tip } from '../../../core/text/words';
import { type Group, Image } from '../../../engine';
import { GrowthModel } from '../../../growth/base/GrowthModel';
import type { Attributes } from '../../../ui/values/attributes';
import { cellAt, cellOfId, idOfCell, opposite, placeOfCell } from './cells';
import {
  awakeNodes,
  type Board,
  boardLevel,
  emptyNodes,
  isOpenTo,
  linesOf,
  nodesInReach,
  nodesOf,
  punishOf,
} from './graph';
import * as knots from './knots';
import { BOARDS, type BoardsInfo, type Formation, formationOf, NONE, Node, type NodeRow } from './rules';
import { boardAttributes, boardSkills, heroSkillLevels, reachedLevels, skillsOfBoard } from './strength';

const CLOSED = 30036184; // 灵阵尚未开启
/**
 * Pool key of a board cell, and how many cells are prepared ahead.
 */
const [CELL, CELLS] = ['ValhallaFormationMovebleNode', 30];
const tables = () => GameModules.Config;

/** The boards with their nodes, and what they add to the player's strength. */
export abstract class FormationNodes extends GrowthModel {
  /**
   * Null at first, so readers need a fallback: an empty map, NONE, 0 or null.
   */
  protected info: BoardsInfo | null = null;
  protected panel: Instance<'ValhallaFormationMainView'> | null = null;

  // ---- the boards

  isUnlockFormation(showTip = false): boolean {
    // Needs the system unlock and at least one board in the data. With the system unlocked but no
    // boards received, the answer is still false.
    const isOpen = GameModules.UnlockSystem.isSystemUnlock(BOARDS) && !!this.info?.formation.length;
    if (!isOpen && showTip) tip(CLOSED);
    return isOpen;
  }

  getFormationInfo(formation: number): Formation | null {
    return formationOf(this.info, formation) ?? null;
  }

  /**
   * There is no separate flag: a board is unlocked when it is present in the data.
   */
  isFormationUnlock = (formation: number): boolean => !!this.getFormationInfo(formation);
  isFormationLock = (formation: number): boolean => !this.isFormationUnlock(formation);
  /**
   * For a board that is not owned this is a new empty object at each call, so writing to it would
   * be lost.
   */
  getFormationNodeInfo = (formation: number): Record<number, number> => this.getFormationInfo(formation)?.nodeMap ?? {};
  getFormationElement = (formation: number): number => this.getFormationInfo(formation)?.element ?? NONE;

  /**
   * Comes from the config and not from the player's data, so it also describes boards that are not
   * owned.
   */
  getFormationConnectConfig(formation: number): Record<number, NodeRow> {
    return nodesOf(tables(), formation) as Record<number, NodeRow>;
  }

  /** A board that the player does not own yet is shown empty. */
  protected boardOf(id: number): Board {
    return { id, nodeMap: this.getFormationNodeInfo(id) };
  }

  // ---- nodes

  isNodeHasDir(formation: number, node: number, direction: number): boolean {
    return isOpenTo(tables(), this.boardOf(formation), node, direction);
  }

  /** Whether a node can be entered from this direction. */
  isNodeActive(formation: number, node: number, direction: number): boolean {
    // Moving right out of a neighbour, one meets the left side of this node, so the side to test
    // is the opposite of the direction given.
    return this.isNodeHasDir(formation, node, opposite(direction));
  }

  /**
   * NONE stands both for an empty node and for a board that is not owned.
   */
  getNodeConnectId = (formation: number, node: number): number => this.getFormationNodeInfo(formation)[node] ?? NONE;

  /**
   * Looks for a config row of type Normal at this cell; other types don't take links. It doesn't
   * check whether the node is already filled or the board is owned.
   */
  isNodeCanPlace(formation: number, x: number, y: number): boolean {
    return Object.values(this.getFormationConnectConfig(formation)).some(
      (row) => row.type === Node.Normal && row.x === x && row.y === y,
    );
  }

  /**
   * These four are the functions of `./cells` themselves. They are given nothing from the model,
   * so they don't depend on `info`.
   */
  rectPointClickXY = cellAt;
  coordinateToUniqueId = idOfCell;
  uniqueIdToCoordinate = cellOfId;
  coordinateToScreenCoordinate = placeOfCell;
  getActiveNodeList = (formation: number): number[] => awakeNodes(tables(), this.boardOf(formation));
  /**
   * Works out the whole list of active nodes at each call. For many nodes, take getActiveNodeList
   * once and search in that.
   */
  isNodeActiveById = (formation: number, node: number): boolean => this.getActiveNodeList(formation).includes(node);
  /**
   * Same answer as isNodeActiveById: connected and active are one state here.
   */
  isNodeConnect = (formation: number, node: number): boolean => this.isNodeActiveById(formation, node);
  /** The empty nodes on which a link would be connected to the active ones. */
  getActiveNodeConnectNodeList = (formation: number): number[] => nodesInReach(tables(), this.boardOf(formation));
  /** Node → the directions of its connections. */
  getFormationNodeConnection = (formation: number): Map<number, Set<number>> =>
    linesOf(tables(), this.boardOf(formation));
  getConnectItemPunishLevel = (formation: number): number => punishOf(tables(), this.boardOf(formation));
  getFormationTotalLevel = (formation: number): number => boardLevel(tables(), this.boardOf(formation));

  isHasUnplacedNode(formation: number): boolean {
    // Ownership has to be tested too, since boardOf presents a board that is not owned as empty
    // and all its free nodes would count.
    return this.isFormationUnlock(formation) && emptyNodes(tables(), this.boardOf(formation)).length > 0;
  }

  // ---- board window and its cells

  setPanel(panel: Instance<'ValhallaFormationMainView'> | null): void {
    this.panel = panel;
  }

  getPanel(): Instance<'ValhallaFormationMainView'> | null {
    return this.panel;
  }

  /** Preloads cells and pictures before the player opens the boards. */
  protected preloadNode(): void {
    if (!registry.has(CELL)) return;
    // All cells are taken out before the first is put back. Taking and returning them one by one
    // could hand out the same cell 30 times and leave a single one in the pool.
    const cells = Array.from({ length: CELLS }, () => ObjectPool.pop(CELL));
    for (const cell of cells) ObjectPool.push(cell);
    // The background picture depends on the element of board 1, which is known only once the
    // player has boards.
    if (!this.isUnlockFormation()) return;
    for (const picture of [`hk_lz_bg${this.getFormationElement(1)}_png`, 'link_1_png'])
      Image.getAsset(picture, () => {});
  }

  /**
   * The caller owns the cell until it passes it to putNodeEntity; without a parent the cell is not
   * put on display.
   */
  getNodeEntity(parent?: Group): Instance<'ValhallaFormationMovebleNode'> {
    const cell = ObjectPool.pop(CELL);
    parent?.addChild(cell);
    return cell;
  }

  putNodeEntity(cell: Instance<'ValhallaFormationMovebleNode'>): void {
    // The next user gets this same object, so position settings of the last one must not stay on
    // it. NaN unsets a layout constraint in EUI.
    Object.assign(cell, { horizontalCenter: NaN, verticalCenter: NaN, anchorOffsetX: 0, anchorOffsetY: 0 });
    // Taken off display before it returns to the pool, or a cell still shown in one place could be
    // handed out for another.
    cell.parent?.removeChild(cell);
    ObjectPool.push(cell);
  }

  // ---- attributes and skills from the boards

  getAttrs = (): Attributes => boardAttributes(tables(), this.info);

  getSkillLevelReduce(formation: number): number {
    const board = this.getFormationInfo(formation);
    // `info!` holds because the board was just found in `info`. The same goes for the two methods
    // below that use it.
    return board ? knots.skillReduce(tables(), this.info!, board) : 0;
  }

  /**
   * The element is a parameter and isn't read from the board, so a caller can also ask about an
   * element that the board doesn't have at present.
   */
  getActiveSkillGroupListByFormation(formation: number, element: number): Record<number, number> {
    const board = this.getFormationInfo(formation);
    return board ? skillsOfBoard(tables(), this.info!, board, element) : {};
  }

  getActiveSkillGroupList = (): Record<number, number> => boardSkills(tables(), this.info);

  /**
   * The level is the number of levels reached: three entries from reachedLevels give 3, and a
   * board that is not owned gives 0.
   */
  getSkillLevel(formation: number, group: number): number {
    const board = this.getFormationInfo(formation);
    return board ? reachedLevels(tables(), this.info!, board, group).length : 0;
  }

  /** Element → additional skill levels of its heroes. */
  getValhallaExSkillLv = (): Record<number, number> => heroSkillLevels(tables(), this.info);
}
