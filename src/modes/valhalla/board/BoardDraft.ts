import { GameModules } from '../../../core/modules/GameModules';
import { TimerManager } from '../../../core/timers/TimerManager';
import { changesBetween } from '../boards/placing';
import type { Formation } from '../boards/rules';

export type NodeMap = Formation['nodeMap'];
/** Node → its new link; `undefined` removes it. */
export type Move = Record<number, number | undefined>;

/** Retry delay in ms while another request is pending. */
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
 * Moves a link from the bag or a node to another node or, without a target, back into the bag. A link on the target node moves to the old
 * node, if there is one.
 */
export function moveOf(nodeMap: NodeMap, link: number, from: number | undefined, to: number | undefined): Move {
  if (from === to) return {};
  return { ...(from !== undefined && { [from]: to && nodeMap[to] }), ...(to !== undefined && { [to]: link }) };
}

/** The player's changes to a board. They are visible immediately and sent one after another. Refused ones are undone. */
export class BoardDraft {
  /** Changes that the server has not confirmed yet. */
  private moves: Move[] = [];
  private isSending = false;

  constructor(
    private readonly formation: number,
    private readonly changed: () => void,
  ) {}

  private get agreed(): NodeMap {
    return GameModules.ValhallaFormationModel.getFormationNodeInfo(this.formation);
  }

  get nodeMap(): NodeMap {
    return this.moves.reduce(moved, this.agreed);
  }

  /** Whether changes are unconfirmed. */
  get isBusy(): boolean {
    return this.moves.length > 0;
  }

  put(move: Move): void {
    if (!Object.keys(move).length) return;
    this.moves.push(move);
    this.changed();
    this.send();
  }

  private send(): void {
    const { formation, agreed, nodeMap, moves } = this;
    if (!moves.length || this.isSending) return;
    const { nodes, items } = changesBetween(agreed, nodeMap);
    if (!nodes.length) {
      this.settle(moves.length);
      return;
    }
    const count = moves.length;
    this.isSending = GameModules.ValhallaFormationModel.sendFormationSet(
      formation,
      nodes,
      items,
      () => this.settle(count),
      () => this.settle(),
    );
    if (!this.isSending) TimerManager.ins().doTimer(BUSY, 1, this.send, this);
  }

  /** Removes `count` finished changes; after a refusal all of them. */
  private settle(count = this.moves.length): void {
    this.isSending = false;
    this.moves.splice(0, count);
    this.changed();
    this.send();
  }
}
