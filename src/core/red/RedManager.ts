import type { DisplayObject } from '../../engine';
import type { EntryButton } from '../icons/RuleIconBase';
import { BaseClass } from '../modules/BaseClass';
import { UIUtils } from '../ui/UIUtils';
import { checkOf } from './checks';
import { attempt, Refresher } from './Refresher';
import { nodesBelow, RedNodeType, type RedTreeNodeData, RedTrees } from './trees';

interface RedNode {
  data: RedTreeNodeData;
  parent: RedNode | null;
  children: RedNode[];
  /** Last result of the node's own check. */
  own: boolean;
  red: boolean;
  buttons: Set<DisplayObject>;
  /** Runs the node's check again and updates its parents. */
  update(): void;
}

/** Shows red dots on buttons. A node is red if its own check or one of its children is. */
export class RedManager extends BaseClass {
  private readonly trees = new Map<RedTreeNodeData, Map<string, RedNode>>();

  /** Builds all trees and runs each check once. */
  initTree(): void {
    for (const tree of Object.values(RedTrees)) this.initOneTree(tree);
  }

  initOneTree(tree: RedTreeNodeData): void {
    const before = this.trees.get(tree);
    for (const node of before?.values() ?? []) Refresher.ins().remove(node);
    const nodes = new Map<string, RedNode>();
    this.trees.set(tree, nodes);
    const add = (defined: RedTreeNodeData, parent: RedNode | null): RedNode => {
      const data = { ...checkOf(defined.id), ...defined };
      // Keep the buttons and their current state when a tree is rebuilt.
      const { red = false, buttons = new Set<DisplayObject>() } = before?.get(data.id) ?? {};
      const update = (): void => {
        this.check(node);
        this.spread(node);
      };
      const node: RedNode = { data, parent, children: [], own: false, red, buttons, update };
      nodes.set(data.id, node);
      node.children = nodesBelow(data).map((child) => add(child, node));
      if (data.redCheckFun || data.redNeedCheckFun || data.isReachable) Refresher.ins().add(node);
      return node;
    };
    this.evaluate(add(tree, null));
  }

  updateAllTree(): void {
    for (const [tree, nodes] of this.trees) this.evaluate(nodes.get(tree.id)!);
  }

  /** Evaluates a node and its descendants, children first. */
  private evaluate(node: RedNode): void {
    for (const child of node.children) this.evaluate(child);
    this.check(node);
    this.settle(node);
  }

  private check(node: RedNode): void {
    node.own = false;
    attempt(node, () => {
      node.own = node.data.redCheckFun?.() ?? false;
    });
  }

  private settle(node: RedNode): boolean {
    const folded = node.data.nodeType !== RedNodeType.retractNode || !!node.data.redNeedCheckFun?.();
    const wanted = node.own || (folded && node.children.some((child) => child.red));
    const red = wanted && (node.data.isReachable?.() ?? true);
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

  /** Binds a button to a node, so that it shows the node's red dot. An unknown id shows none. */
  bindRedTreeNode(tree: RedTreeNodeData, id: number | string, button: DisplayObject): void {
    if (!this.trees.has(tree)) this.initOneTree(tree);
    const node = this.find(tree, id);
    node?.buttons.add(button);
    this.draw(button, node?.red ?? false);
  }

  unbindRedTreeNode(tree: RedTreeNodeData, id: number | string, button: DisplayObject): void {
    this.find(tree, id)?.buttons.delete(button);
  }

  /** The buttons bound to a node. */
  buttonsOf(tree: RedTreeNodeData, id: number | string): DisplayObject[] {
    return [...(this.find(tree, id)?.buttons ?? [])];
  }

  getKeyRedStatu(tree: RedTreeNodeData, id: number | string): boolean {
    return this.find(tree, id)?.red ?? false;
  }
}
