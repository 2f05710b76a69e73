import { type DisplayObject, guard } from '../../engine';
import { MessageCenter } from '../bus/MessageCenter';
import type { EntryButton } from '../icons/RuleIconBase';
import { BaseClass } from '../modules/BaseClass';
import { TimerManager } from '../timers/TimerManager';
import { UIUtils } from '../ui/UIUtils';
import { nodesBelow, RedNodeType, type RedTreeNodeData, RedTrees } from './trees';

interface RedNode {
  data: RedTreeNodeData;
  parent: RedNode | null;
  children: RedNode[];
  /** What the node's own check said last. */
  own: boolean;
  red: boolean;
  buttons: Set<DisplayObject>;
}

/** Shows a red dot on a button while something behind it wants attention. */
export class RedManager extends BaseClass {
  private readonly trees = new Map<RedTreeNodeData, Map<string, RedNode>>();
  private readonly stale = new Set<RedNode>();

  /** Builds all trees and asks every node once. */
  initTree(): void {
    MessageCenter.ins().removeAll(this);
    this.stale.clear();
    for (const tree of Object.values(RedTrees)) this.initOneTree(tree);
  }

  initOneTree(tree: RedTreeNodeData): void {
    const before = this.trees.get(tree);
    const nodes = new Map<string, RedNode>();
    this.trees.set(tree, nodes);
    const add = (data: RedTreeNodeData, parent: RedNode | null): RedNode => {
      // Buttons that are shown go on with what they show now.
      const { red = false, buttons = new Set<DisplayObject>() } = before?.get(data.id) ?? {};
      const node: RedNode = { data, parent, children: [], own: false, red, buttons };
      nodes.set(data.id, node);
      node.children = nodesBelow(data).map((child) => add(child, node));
      for (const event of data.redEventListFun?.() ?? [])
        MessageCenter.ins().addListener(event, this.listenerOf(node), this);
      return node;
    };
    this.evaluate(add(tree, null));
  }

  /** Several events of one delivery check a node once. */
  private listenerOf(node: RedNode): () => void {
    return () => {
      if (!this.stale.size) TimerManager.ins().doFrame(0, 1, this.refresh, this);
      this.stale.add(node);
    };
  }

  private refresh(): void {
    const nodes = [...this.stale];
    this.stale.clear();
    for (const node of nodes) {
      this.check(node);
      this.spread(node);
    }
  }

  updateAllTree(): void {
    for (const [tree, nodes] of this.trees) this.evaluate(nodes.get(tree.id)!);
  }

  /** Asks a node and all below it, from the leaves up. */
  private evaluate(node: RedNode): void {
    for (const child of node.children) this.evaluate(child);
    this.check(node);
    this.settle(node);
  }

  private check(node: RedNode): void {
    node.own = false;
    guard(() => {
      node.own = node.data.redCheckFun?.() ?? false;
    });
  }

  private settle(node: RedNode): boolean {
    const folded = node.data.nodeType !== RedNodeType.retractNode || !!node.data.redNeedCheckFun?.();
    const red = node.own || (folded && node.children.some((child) => child.red));
    const changed = node.red !== red;
    node.red = red;
    if (changed) for (const button of node.buttons) this.draw(button, red);
    return changed;
  }

  private spread(node: RedNode): void {
    for (let at: RedNode | null = node; at; at = at.parent) if (!this.settle(at)) return;
  }

  private draw(button: DisplayObject, red: boolean): void {
    UIUtils.ShowRedPoint(button as EntryButton, red);
  }

  private find(tree: RedTreeNodeData, id: number | string): RedNode | undefined {
    return this.trees.get(tree)?.get(String(id));
  }

  /** The button follows the node from now on. A name that the tree does not know shows no dot. */
  bindRedTreeNode(tree: RedTreeNodeData, id: number | string, button: DisplayObject): void {
    if (!this.trees.has(tree)) this.initOneTree(tree);
    const node = this.find(tree, id);
    node?.buttons.add(button);
    this.draw(button, node?.red ?? false);
  }

  unbindRedTreeNode(tree: RedTreeNodeData, id: number | string, button: DisplayObject): void {
    this.find(tree, id)?.buttons.delete(button);
  }

  getKeyRedStatu(tree: RedTreeNodeData, id: number | string): boolean {
    return this.find(tree, id)?.red ?? false;
  }
}
