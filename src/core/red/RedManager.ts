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
  /** What the node's own check said last. */
  own: boolean;
  red: boolean;
  buttons: Set<DisplayObject>;
  /** Asks the node's check again, and tells the nodes above. */
  update(): void;
}

/** Shows a red dot on a button while something behind it wants attention. */
export class RedManager extends BaseClass {
  private readonly trees = new Map<RedTreeNodeData, Map<string, RedNode>>();

  /** Builds all trees and asks every node once. */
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
      // Buttons that are shown go on with what they show now.
      const { red = false, buttons = new Set<DisplayObject>() } = before?.get(data.id) ?? {};
      const update = (): void => {
        this.check(node);
        this.spread(node);
      };
      const node: RedNode = { data, parent, children: [], own: false, red, buttons, update };
      nodes.set(data.id, node);
      node.children = nodesBelow(data).map((child) => add(child, node));
      if (data.redCheckFun || data.redNeedCheckFun) Refresher.ins().add(node);
      return node;
    };
    this.evaluate(add(tree, null));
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
    attempt(node, () => {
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

  /** The buttons that show a dot now. */
  buttonsOf(tree: RedTreeNodeData, id: number | string): DisplayObject[] {
    return [...(this.find(tree, id)?.buttons ?? [])];
  }

  getKeyRedStatu(tree: RedTreeNodeData, id: number | string): boolean {
    return this.find(tree, id)?.red ?? false;
  }
}
