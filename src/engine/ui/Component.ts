import type { DisplayObject } from '../display/DisplayObject';
import { Group } from './Group';
import type { Layout } from './layouts';
import { reportOnce, type SkinData, type SkinNode, theme } from './theme';

type Members = Record<string, unknown>;

interface Switched {
  element: DisplayObject;
  states: NonNullable<SkinNode['states']>;
  /** What the element had before a state changed it. */
  base: Members;
}

/**
 * A group whose content comes from a skin. The skin's parts are members of the component under their ids. They are there as
 * soon as the component is on the stage; `childrenCreated` runs once after that.
 */
export class Component extends Group {
  #skin: string | undefined;
  #created = false;
  #state = '';
  #able = true;
  #parts: [string, DisplayObject][] = [];
  #skinElements: DisplayObject[] = [];
  #switched: Switched[] = [];
  #stateNames: readonly string[] = [];

  constructor() {
    super();
    this.touchEnabled = true;
  }

  /** Whether the parts of the skin have been made. */
  protected get hasParts(): boolean {
    return this.#created;
  }

  /** The skin of this component; by itself the one with the name of its class and "Skin". */
  get skinName(): string {
    if (this.#skin !== undefined) return this.#skin;
    const name = theme.nameOf(this);
    return name && theme.skins.has(`${name}Skin`) ? `${name}Skin` : '';
  }

  set skinName(value: string) {
    if (this.#skin === value) return;
    this.#skin = value;
    if (this.#created) this.rebuildSkin();
  }

  get currentState(): string {
    return this.#state;
  }

  /** Takes effect at once: parts that only this state shows can be used in the next line. */
  set currentState(value: string) {
    if (this.#state === value) return;
    this.#state = value;
    this.#applyState();
  }

  hasState(name: string): boolean {
    return this.#stateNames.includes(name);
  }

  get enabled(): boolean {
    return this.#able;
  }

  set enabled(value: boolean) {
    if (this.#able === value) return;
    this.#able = value;
    this.touchEnabled = this.touchChildren = value;
    this.invalidateState();
  }

  /** The state that the component is in by itself, such as "down"; without one `currentState` is the author's. */
  protected getCurrentState(): string {
    return this.#state;
  }

  protected invalidateState(): void {
    this.currentState = this.getCurrentState();
  }

  /** A part of the skin has come; it is a member already. */
  protected partAdded(_name: string, _part: DisplayObject): void {}

  protected partRemoved(_name: string, _part: DisplayObject): void {}

  /** Makes what the component consists of. */
  protected createChildren(): void {
    this.#buildSkin();
  }

  /** All parts are there and the component is on the stage. Runs once in its life. */
  protected childrenCreated(): void {}

  protected override attached(): void {
    theme.shown.add(this);
    if (this.#created) return;
    this.#created = true;
    this.createChildren();
    this.childrenCreated();
  }

  protected override detached(): void {
    theme.shown.delete(this);
  }

  /** Builds the skin anew: another one was set, or it was edited. */
  rebuildSkin(): void {
    for (const [name, part] of this.#parts) {
      this.partRemoved(name, part);
      delete (this as unknown as Members)[name];
    }
    for (const element of this.#skinElements) if (element.parent === this) element.destroy();
    this.#parts = [];
    this.#skinElements = [];
    this.#switched = [];
    this.#buildSkin();
    this.invalidateProperties();
  }

  #buildSkin(): void {
    const name = this.skinName;
    if (!name) return;
    const skin = theme.skins.get(name);
    if (!skin) {
      reportOnce(`There is no skin "${name}"`);
      return;
    }
    this.#applyOwn(skin);
    this.#stateNames = skin.states ?? [];
    for (const [index, node] of skin.children.entries()) {
      const element = this.#build(node);
      this.#skinElements.push(element);
      this.addChildAt(element, index);
    }
    this.#state ||= this.#stateNames[0] ?? '';
    this.#applyState();
    for (const [id, part] of this.#parts) this.partAdded(id, part);
    this.invalidateState();
  }

  #applyOwn({ props = {}, layout }: SkinData): void {
    const { width, height, ...rest } = props as { width?: number; height?: number };
    if (width !== undefined && Number.isNaN(this.explicitWidth) && !this.#stretches('left', 'right', 'percentWidth'))
      this.width = width;
    if (height !== undefined && Number.isNaN(this.explicitHeight) && !this.#stretches('top', 'bottom', 'percentHeight'))
      this.height = height;
    Object.assign(this, rest);
    if (layout) this.layout = makeLayout(layout);
  }

  #stretches(from: 'left' | 'top', to: 'right' | 'bottom', percent: 'percentWidth' | 'percentHeight'): boolean {
    return !Number.isNaN(this[percent]) || !Number.isNaN(this[from] + this[to]);
  }

  #build(node: SkinNode): DisplayObject {
    const element = makeElement(node.type);
    if (node.props) Object.assign(element, node.props);
    if (node.layout) (element as Group).layout = makeLayout(node.layout);
    if (node.children) for (const child of node.children) (element as Group).addChild(this.#build(child));
    if (node.id) {
      (this as unknown as Members)[node.id] = element;
      this.#parts.push([node.id, element]);
    }
    if (node.states) this.#switched.push({ element, states: node.states, base: {} });
    return element;
  }

  #applyState(): void {
    for (const { element, states, base } of this.#switched) {
      const members = element as unknown as Members;
      const wanted = states[this.#state] ?? {};
      for (const key of Object.keys(base)) {
        if (key in wanted) continue;
        members[key] = base[key];
        delete base[key];
      }
      for (const key of Object.keys(wanted)) {
        if (!(key in base)) base[key] = members[key];
        members[key] = wanted[key];
      }
    }
  }
}

export function makeLayout({ type, props }: NonNullable<SkinNode['layout']>): Layout {
  const Type = theme.layouts.get(type);
  if (!Type) throw new Error(`There is no layout "${type}"`);
  return Object.assign(new Type(), props) as unknown as Layout;
}

/** Makes an element of a skin by its type's name. What nobody has built yet is an empty component. */
function makeElement(type: string): DisplayObject {
  const Type = theme.elements.get(type) ?? theme.classes(type);
  if (Type) return new Type();
  const stand = new Component();
  const skin = theme.skins.has(type) ? type : `${type}Skin`;
  if (theme.skins.has(skin)) stand.skinName = skin;
  else reportOnce(`There is no component "${type}" yet`);
  return stand;
}
