import type { DisplayObject } from '../display/DisplayObject';
import { Component } from './Component';
import type { Group } from './Group';
import { BasicLayout } from './layout/BasicLayout';
import type { Layout } from './layout/Layout';
import { reportOnce, type SkinData, type SkinNode, type SkinValues, theme } from './theme';

type Members = Record<string, unknown>;

/** An element that is not created yet. */
interface Late {
  node: SkinNode;
  parent: Group;
  siblings: readonly SkinNode[];
}

interface Switched {
  element: Members;
  values: NonNullable<SkinNode['inStates']>;
  /** The original values of the element, before a state changed them. */
  before: Members;
}

/** The content that a component gets from its skin: elements, named parts and the appearance in each state. */
export class SkinContent {
  readonly parts = new Map<string, DisplayObject>();
  private readonly elements = new Map<SkinNode, DisplayObject>();
  /** By the ids of all parts inside. */
  private readonly late = new Map<string, Late>();
  private switched: Switched[] = [];
  private state = '';
  private readonly before: Members = {};

  constructor(
    private readonly host: Component,
    private skin: SkinData,
  ) {
    const { props, layout, children, inStates } = skin;
    const own = host as unknown as Members;
    for (const key in props) {
      this.before[key] = own[key];
      own[key] = props[key];
    }
    if (layout) {
      this.before.layout = host.layout;
      host.layout = makeLayout(layout);
    }
    if (inStates) this.switched.push({ element: own, values: inStates, before: {} });
    if (children) for (const [i, element] of this.buildAll(children, host).entries()) host.addChildAt(element, i);
  }

  private buildAll(nodes: readonly SkinNode[], parent: Group): DisplayObject[] {
    const now = nodes.some(({ late }) => late) ? nodes.filter(({ late }) => !late) : nodes;
    if (now !== nodes)
      for (const node of nodes)
        if (node.late) for (const id of idsOf([node])) this.late.set(id, { node, parent, siblings: nodes });
    return now.map((node) => this.build(node));
  }

  isLate(id: string): boolean {
    return this.late.has(id);
  }

  /** Creates the late element that contains a part. If the part is the element itself, it is hidden. Returns the new parts. */
  makeLate(id: string): string[] {
    const { node, parent, siblings } = this.late.get(id)!;
    const ids = idsOf([node]);
    for (const one of ids) this.late.delete(one);
    const known = this.switched.length;
    const element = this.build(node);
    for (const one of this.switched.slice(known)) this.switch(one);
    if (node.id) element.visible = false;
    const below = siblings.slice(0, siblings.indexOf(node)).findLast((other) => this.elements.has(other));
    parent.addChildAt(element, below ? parent.getChildIndex(this.elements.get(below)!) + 1 : 0);
    return ids;
  }

  private build(node: SkinNode): DisplayObject {
    const { type, id, props, layout, children, inStates } = node;
    const element = makeElement(type);
    const members = element as unknown as Members;
    for (const key in props) members[key] = props[key];
    if (layout) (element as Group).layout = makeLayout(layout);
    if (children) (element as Group).addSkinElements(this.buildAll(children, element as Group));
    this.elements.set(node, element);
    if (id) {
      (this.host as unknown as Members)[id] = element;
      this.parts.set(id, element);
    }
    if (inStates) this.switched.push({ element: members, values: inStates, before: {} });
    return element;
  }

  /** Applies a state: restores the values changed by the previous state, then sets those of the new one. */
  showState(name: string): void {
    const { states = [] } = this.skin;
    this.state = states.includes(name) ? name : (states[0] ?? '');
    for (const one of this.switched) this.switch(one);
  }

  private switch({ element, values, before }: Switched): void {
    const wanted: SkinValues = values[this.state] ?? {};
    for (const key in before) {
      if (key in wanted) continue;
      element[key] = before[key];
      delete before[key];
    }
    for (const key in wanted) {
      if (!(key in before)) before[key] = element[key];
      element[key] = wanted[key];
    }
  }

  /** Removes the content from the component. */
  remove(): void {
    const own = this.host as unknown as Members;
    for (const [id, part] of this.parts) if (own[id] === part) delete own[id];
    for (const element of this.elements.values()) if (element.parent === this.host) element.destroy();
    for (const { element, before } of this.switched) if (element === own) Object.assign(own, before);
    Object.assign(own, this.before);
  }

  /** Applies an edited skin. Elements that still exist are kept, with their listeners and any content set by the game. */
  edit(skin: SkinData): void {
    for (const { element, before } of this.switched) Object.assign(element, before);
    this.switched = [];
    for (const id of [...this.late.keys()]) if (this.late.has(id)) this.makeLate(id);
    this.merge(this.host, { type: 'Component', ...this.skin }, { type: 'Component', ...skin });
    this.skin = skin;
  }

  private merge(element: DisplayObject, was: SkinNode, now: SkinNode): void {
    const members = element as unknown as Members;
    for (const key in now.props) if (String(was.props?.[key]) !== String(now.props[key])) members[key] = now.props[key];
    const dropped = Object.keys(was.props ?? {}).filter((key) => !(key in (now.props ?? {})));
    const plain = dropped.length ? (makeElement(now.type) as unknown as Members) : {};
    for (const key of dropped) members[key] = plain[key];
    if (JSON.stringify(was.layout) !== JSON.stringify(now.layout))
      (element as Group).layout = now.layout ? makeLayout(now.layout) : new BasicLayout();
    if (now.inStates) this.switched.push({ element: members, values: now.inStates, before: {} });
    const rest = [...(was.children ?? [])];
    for (const [i, node] of (now.children ?? []).entries()) {
      const at = rest.findIndex(({ type, id }) => type === node.type && id === node.id);
      const child = at < 0 ? this.build(node) : this.elements.get(rest[at])!;
      if (at >= 0) this.merge(child, rest.splice(at, 1)[0], node);
      this.elements.set(node, child);
      if (at < 0 || child.parent === element) (element as Group).addChildAt(child, i);
    }
    for (const gone of rest) this.elements.get(gone)!.destroy();
  }
}

/** The ids of elements and of everything inside them. */
export const idsOf = (nodes: readonly SkinNode[] = []): string[] =>
  nodes.flatMap(({ id, children }) => (id ? [id, ...idsOf(children)] : idsOf(children)));

function makeLayout({ type, props }: NonNullable<SkinNode['layout']>): Layout | null {
  const Type = theme.layouts.get(type) ?? (theme.classes(type) as unknown as (new () => Layout) | undefined);
  if (!Type) reportOnce(`There is no layout "${type}" yet`);
  return Type ? Object.assign(new Type(), props) : null;
}

/** Creates an element by its type name. A name for which only a skin exists creates a plain component with that skin. */
function makeElement(type: string): DisplayObject {
  const Type = theme.elements.get(type) ?? theme.classes(type);
  if (Type) return new Type();
  const stand = new Component();
  const skin = [type, `${type}Skin`].find((name) => theme.skins.has(name));
  if (skin) stand.skinName = skin;
  else reportOnce(`There is no component "${type}" yet`);
  return stand;
}
