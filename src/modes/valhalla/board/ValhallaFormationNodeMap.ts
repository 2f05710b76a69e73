/*
 * Displays one board, with the lights beneath and the node cells above, and previews what moving a
 * link would change. Setting formationId creates the cells; show then fills them from a node map
 * and keeps the active nodes in now, the state with which previews are compared. offer and foresee
 * calculate with the result of a move without storing it, so the displayed map stays in force
 * until the next show. Cells receive no touches themselves; nodeAt finds the node for a stage
 * position instead.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { Container, Group, Rectangle } from '../../../engine';
import { cellAt, placeOfCell } from '../boards/cells';
import { awakeNodes, type Board, boardLevel, nodesInReach, nodesOf } from '../boards/graph';
import { type Knot, NONE, Node, type NodeRow, valuesOf } from '../boards/rules';
import { type Move, moved, type NodeMap } from './BoardDraft';
import { type Awake, areaOf, awakeOn, BoardLights, middleOf } from './BoardLights';
import { PanelState, type ValhallaFormationMovebleNode } from './ValhallaFormationNode';

const model = () => GameModules.ValhallaFormationModel;
const tables = () => GameModules.Config;
/** Delay between the effects of two nodes, and its maximum, in ms. */
const [NEXT, LATEST] = [70, 900];

export interface BoardView {
  nodeMap: NodeMap;
  state: PanelState;
  /** The board was just opened, so no effects are played. */
  isStill?: boolean;
}

/** A board with its nodes and connections, and a preview of changes. */
export class ValhallaFormationNodeMap extends Group {
  /**
   * Added before nodeGroup, so the connections are drawn beneath the nodes.
   */
  private readonly lights = this.addChild(new BoardLights());
  private readonly nodeGroup = this.addChild(new Container());
  readonly cells = new Map<number, ValhallaFormationMovebleNode>();
  private formation = 0;
  private now: Awake = { nodes: [], lines: new Map() };
  private nodeMap: NodeMap = {};
  private element = 0;
  private state = PanelState.Place;
  private selected = NONE;

  constructor() {
    super();
    this.nodeGroup.touchEnabled = this.nodeGroup.touchChildren = false;
  }

  get formationId(): number {
    return this.formation;
  }

  /** Changes the board and places its nodes. */
  set formationId(formation: number) {
    for (const cell of this.cells.values()) {
      // Cells go back to the model for reuse, so looping tweens and marks have to end first.
      // Otherwise they would reappear with the cell's next use.
      cell.rest();
      model().putNodeEntity(cell);
    }
    this.cells.clear();
    this.formation = formation;
    this.selected = NONE;
    // Forgets the active nodes of the previous board, whose ids would otherwise count as active
    // before the next show and suppress effects.
    this.now = { nodes: [], lines: new Map() };
    this.lights.build(tables(), formation);
    for (const row of this.rows) {
      const cell = model().getNodeEntity();
      this.nodeGroup.addChild(cell);
      Object.assign(cell, placeOfCell(row));
      this.cells.set(row.id, cell);
    }
  }

  private get rows(): NodeRow[] {
    return valuesOf(nodesOf(tables(), this.formation));
  }

  private get board(): Board {
    return { id: this.formation, nodeMap: this.nodeMap };
  }

  /** Area covered by the board. */
  get area(): Rectangle {
    const { x, y, width, height } = areaOf(tables(), this.formation);
    return new Rectangle(x, y, width, height);
  }

  show({ nodeMap, state, isStill = false }: BoardView): void {
    // Has to be read before now is replaced below, because the difference between the two decides
    // which nodes shine. The cells must exist by then, so formationId is set before show is
    // called.
    const before = new Set(this.now.nodes);
    this.nodeMap = nodeMap;
    this.state = state;
    // A negative element is treated as 0, both for the config lookup in drawNode and for the
    // lights.
    this.element = Math.max(0, model().getFormationElement(this.formation));
    this.now = awakeOn(tables(), this.board);
    const awake = new Set(this.now.nodes);
    for (const row of this.rows) this.drawNode(row, awake.has(row.id), isStill);
    this.lights.draw(this.now, this.element, undefined, isStill);
    this.markReach();
    if (isStill) return;
    // Effects follow the order of now.nodes: index 3 waits 210 ms, while index 13 would wait 910
    // and is held at 900. Nodes that were active already count in the index too, so they leave
    // pauses in the sequence.
    for (const [i, node] of this.now.nodes.entries())
      if (!before.has(node)) this.cells.get(node)?.playShineSpine(Math.min(LATEST, NEXT * i));
  }

  private drawNode(row: NodeRow, isActive: boolean, isStill: boolean): void {
    const { formation: formationId, state: panelState } = this;
    const group = tables().ValhallaFormationConfig?.[formationId]?.[this.element]?.skillGroup[row.id];
    const cell = this.cells.get(row.id)!;
    const skillLevel = group ? model().getSkillLevel(formationId, group) : 0;
    // Shows a message when a skill has reached a higher level.
    const { skillLevel: before = 0, isActive: wasActive } = cell.data ?? {};
    // Compares with the level from the cell's old data, which setData replaces below. An active
    // node going from level 2 to 3 shines here; one that has just become active is left to show.
    if (isActive && wasActive && before > 0 && skillLevel > before && !isStill) cell.playShineSpine();
    cell.setData({
      ...{ id: row.id, type: row.type, formationId, panelState, isActive },
      connectId: this.nodeMap[row.id] ?? NONE,
      skillGroupId: group,
      skillLevel,
      punishLevel: row.punishLevel,
      nodeData: row.type === Node.Normal ? model().getNodeData(formationId, row.id) : null,
    });
  }

  /** Marks the nodes that can be connected to the active ones. */
  private markReach(): void {
    // Outside Place the set is empty, so the loop removes the marks from all cells.
    const reach = new Set(this.state === PanelState.Place ? nodesInReach(tables(), this.board) : []);
    for (const [node, cell] of this.cells) cell.playConnectNodeAnim(reach.has(node));
  }

  get level(): number {
    return boardLevel(tables(), this.board);
  }

  // ---- preview of a change

  /** Highlights nodes where the given link would be active; without an argument, those where any link would be. */
  offer(moveTo?: (node: number) => Move): void {
    if (!moveTo) {
      this.markReach();
      return;
    }
    for (const { id, type } of this.rows) {
      // Tries the move on each normal node and checks whether that node itself would be active.
      // Cells that fail lose the mark that markReach gave them.
      const isGood = type === Node.Normal && awakeNodes(tables(), this.after(moveTo(id))).includes(id);
      this.cells.get(id)?.playConnectNodeAnim(isGood, true);
    }
  }

  private after(move: Move): Board {
    return { id: this.formation, nodeMap: moved(this.nodeMap, move) };
  }

  /** Shows which nodes a change would activate or deactivate. Returns the resulting level of the board. */
  foresee(move?: Move): number {
    // Without a move, board, next and will stay undefined. foretell then falls back to the present
    // state of each node, so a call without an argument ends the preview.
    const board = move && this.after(move);
    const next = board && awakeOn(tables(), board);
    this.lights.draw(this.now, this.element, next, true);
    const [is, will] = [new Set(this.now.nodes), next && new Set(next.nodes)];
    for (const [node, cell] of this.cells) cell.foretell(is.has(node), will?.has(node));
    return board ? boardLevel(tables(), board) : this.level;
  }

  // ---- nodes

  /** Node at a stage position. */
  nodeAt(stageX: number, stageY: number): NodeRow | undefined {
    const at = this.globalToLocal(stageX, stageY);
    const cell = cellAt(at.x, at.y);
    // Compares grid coordinates, not pixels. The result is undefined outside the cells and on a
    // cell without a node.
    return cell ? this.rows.find(({ x, y }) => x === cell.x && y === cell.y) : undefined;
  }

  cellOf(node: number): ValhallaFormationMovebleNode | undefined {
    return this.cells.get(node);
  }

  placeOf(node: number): { x: number; y: number } {
    const row = nodesOf(tables(), this.formation)[node];
    // The point is in the board's own coordinates, and an unknown node yields 0, 0.
    return row ? middleOf(row) : { x: 0, y: 0 };
  }

  firstOf(type: Node): NodeRow | undefined {
    return this.rows.find((row) => row.type === type);
  }

  /** −1 deselects. */
  select(node: number): void {
    // The old mark goes first. In the opposite order, selecting the same node again would leave it
    // unmarked.
    this.cells.get(this.selected)?.showSelectedState(false);
    this.selected = node;
    this.cells.get(node)?.showSelectedState(true);
  }

  /** A knot has changed. */
  setNodeData(knot: Knot): void {
    // Cells are keyed by node id alone, so a knot of another board has to be ruled out by its
    // mapId.
    const cell = knot.mapId === this.formation ? this.cells.get(knot.id) : undefined;
    // Copying the rest of the data keeps the link and the active state while the cell is redrawn.
    if (cell?.data) cell.setData({ ...cell.data, nodeData: knot });
  }
}
