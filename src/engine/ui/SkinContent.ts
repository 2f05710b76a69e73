import type { DisplayObject } from '../display/DisplayObject';
import { Component } from './Component';
import type { Group } from './Group';
import type { Layout } from './layout/Layout';
import { reportOnce, type SkinData, type SkinNode, type SkinValues, theme } from './theme';

type Members = Record<string, unknown>;

interface Switched {
  element: Members;
  values: NonNullable<SkinNode['inStates']>;
  /** What the element had before a state changed it. */
  before: Members;
}

/** What a component has from its skin: its elements, the parts among them that have names, and their looks by state. */
export class SkinContent {
  readonly parts = new Map<string, DisplayObject>();
  private readonly elements: DisplayObject[] = [];
  private readonly switched: Switched[] = [];
  private readonly before: Members = {};

  constructor(
    private readonly host: Component,
    readonly skin: SkinData,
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
    if (children)
      for (const node of children) this.elements.push(host.addChildAt(this.build(node), this.elements.length));
  }

  private build({ type, id, props, layout, children, inStates }: SkinNode): DisplayObject {
    const element = makeElement(type);
    const members = element as unknown as Members;
    for (const key in props) members[key] = props[key];
    if (layout) (element as Group).layout = makeLayout(layout);
    if (children) (element as Group).addSkinElements(children.map((child) => this.build(child)));
    if (id) {
      (this.host as unknown as Members)[id] = element;
      this.parts.set(id, element);
    }
    if (inStates) this.switched.push({ element: members, values: inStates, before: {} });
    return element;
  }

  /** Gives every element its values for a state, and back what another state had changed. */
  showState(name: string): void {
    const { states = [] } = this.skin;
    const state = states.includes(name) ? name : (states[0] ?? '');
    for (const { element, values, before } of this.switched) {
      const wanted: SkinValues = values[state] ?? {};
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
  }

  /** Takes all of it off the component again. */
  remove(): void {
    const own = this.host as unknown as Members;
    for (const [id, part] of this.parts) if (own[id] === part) delete own[id];
    for (const element of this.elements) if (element.parent === this.host) element.destroy();
    for (const { element, before } of this.switched) if (element === own) Object.assign(own, before);
    Object.assign(own, this.before);
  }
}

function makeLayout({ type, props }: NonNullable<SkinNode['layout']>): Layout | null {
  const Type = theme.layouts.get(type) ?? (theme.classes(type) as unknown as (new () => Layout) | undefined);
  return Type ? Object.assign(new Type(), props) : null;
}

/** Makes an element by its type's name. What has only a skin becomes a plain component with that skin. */
function makeElement(type: string): DisplayObject {
  const Type = theme.elements.get(type) ?? theme.classes(type);
  if (Type) return new Type();
  const stand = new Component();
  const skin = [type, `${type}Skin`].find((name) => theme.skins.has(name));
  if (skin) stand.skinName = skin;
  else reportOnce(`There is no component "${type}" yet`);
  return stand;
}
