import { GameModules } from '../../../core/modules/GameModules';
import { TimerManager } from '../../../core/timers/TimerManager';
import { changesBetween } from '../boards/placing';
import { type Formation, NONE } from '../boards/rules';

export type NodeMap = Formation['nodeMap'];
/** What lies on nodes after a move; nothing is `undefined`. */
export type Move = Record<number, number | undefined>;

/** Something else is being sent; then it is tried again, in ms. */
const BUSY = 200;

/** A board after links were moved. */
export function moved(nodeMap: NodeMap, move: Move): NodeMap {
  const next = { ...nodeMap };
  for (const [node, link] of Object.entries(move)) {
    if (link === undefined) delete next[Number(node)];
    else next[Number(node)] = link;
  }
  return next;
}

/**
 * A link goes from the bag or another node to a node, or with no goal back into the bag. What it meets there takes its old
 * place, where it has one.
 */
export function moveOf(nodeMap: NodeMap, link: number, from: number | undefined, to: number | undefined): Move {
  if (from === to) return {};
  return { ...(from !== undefined && { [from]: to && nodeMap[to] }), ...(to !== undefined && { [to]: link }) };
}

/**
 * What the player has laid on a board. It shows at once; the server hears of one change after the other, and what it refuses
 * is taken back.
 */
export class BoardDraft {
  private wanted: NodeMap | undefined;
  private isSending = false;

  constructor(
    private readonly formation: number,
    private readonly changed: () => void,
  ) {}

  get nodeMap(): NodeMap {
    return this.wanted ?? GameModules.ValhallaFormationModel.getFormationNodeInfo(this.formation);
  }

  put(move: Move): void {
    if (!Object.keys(move).length) return;
    this.wanted = moved(this.nodeMap, move);
    this.changed();
    this.send();
  }

  private send(): void {
    const { wanted, formation } = this;
    if (!wanted || this.isSending) return;
    const model = GameModules.ValhallaFormationModel;
    const before = model.getFormationNodeInfo(formation);
    const { nodes, items } = changesBetween(before, wanted);
    const freed = Object.keys(before).flatMap((node) => (wanted[Number(node)] === undefined ? Number(node) : []));
    if (!nodes.length && !freed.length) {
      this.settle();
      return;
    }
    const answered = (): void => {
      this.isSending = false;
      if (this.wanted === wanted) this.settle();
      else this.send();
    };
    const failed = (): void => {
      this.isSending = false;
      this.settle();
    };
    const links = [...freed.map(() => NONE), ...items];
    this.isSending = model.sendFormationSet(formation, [...freed, ...nodes], links, answered, failed);
    if (!this.isSending) TimerManager.ins().doTimer(BUSY, 1, this.send, this);
  }

  private settle(): void {
    if (!this.wanted) return;
    this.wanted = undefined;
    this.changed();
  }
}
