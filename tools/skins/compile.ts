import type { SkinData, SkinNode } from '../../src/engine';
import { type Element, parseSkin, SkinError } from './parse';

type Value = NonNullable<SkinNode['props']>[string];

/** Named looks: component → style → the properties that it stands for. */
export type StyleSheet = Record<string, Record<string, Record<string, Value>>>;

export interface Vocabulary {
  /** Makes a component that skins can name, so that its properties can be read. */
  create(type: string): object | undefined;
  createLayout(type: string): object | undefined;
  styles: StyleSheet;
  colors: Record<string, number>;
}

export interface CompiledSkin {
  name: string;
  file: string;
  line: number;
  data: SkinData;
  /** Part → component */
  parts: Record<string, string>;
  /** Pictures and skins that this skin names. */
  pictures: string[];
  skins: { name: string; line: number }[];
}

const OWN = new Set(['id', 'style', 'includeIn', 'excludeFrom', 'name', 'states']);

/** Turns one skin file into what the running game reads. */
export class SkinCompiler {
  private parts: Record<string, string> = {};
  private states: string[] = [];
  private pictures: string[] = [];
  private skins: CompiledSkin['skins'] = [];

  constructor(
    private readonly file: string,
    private readonly words: Vocabulary,
  ) {}

  compile(text: string): CompiledSkin {
    const root = parseSkin(this.file, text);
    const { name, states } = root.attributes;
    if (root.name !== 'Skin') this.fail(root, `a skin file holds a <Skin>, not a <${root.name}>`);
    if (!name) this.fail(root, 'the skin has no name');
    this.states = states ? states.split(',').map((s) => s.trim()) : [];
    const { type: _, id: __, ...host } = this.element({ ...root, name: 'Component' });
    const data: SkinData = { children: host.children ?? [] };
    if (host.props) data.props = host.props;
    if (host.layout) data.layout = host.layout;
    if (this.states.length) data.states = this.states;
    return {
      name,
      file: this.file,
      line: root.line,
      data,
      parts: this.parts,
      pictures: this.pictures,
      skins: this.skins,
    };
  }

  private fail(element: Element, what: string): never {
    throw new SkinError(this.file, element.line, what);
  }

  private element(element: Element): SkinNode {
    const example = this.words.create(element.name);
    if (!example) this.fail(element, `there is no component "${element.name}"`);
    const { id, style, includeIn, excludeFrom } = element.attributes;
    const node: SkinNode = { type: element.name };
    const props: Record<string, Value> = {};
    const states: NonNullable<SkinNode['states']> = {};
    if (id) {
      if (Object.hasOwn(this.parts, id)) this.fail(element, `two parts are called "${id}"`);
      node.id = id;
      this.parts[id] = element.name;
    }
    if (style) Object.assign(props, this.style(element, style));
    for (const [attribute, text] of Object.entries(element.attributes)) {
      if (OWN.has(attribute)) continue;
      const [property, state] = attribute.split('.');
      const value = this.value(element, example, property, text);
      if (!state) props[property] = value;
      else {
        if (!this.states.includes(state)) this.fail(element, `the skin has no state "${state}"`);
        states[state] ??= {};
        states[state][property] = value;
      }
    }
    if (includeIn || excludeFrom) this.include(element, includeIn, excludeFrom, props, states);
    if (Object.keys(props).length) node.props = props;
    if (Object.keys(states).length) node.states = states;
    this.remember(element, props, states);
    for (const child of element.children) {
      if (child.name === 'layout') node.layout = this.layout(child);
      else {
        node.children ??= [];
        node.children.push(this.element(child));
      }
    }
    if (node.children && !('addChild' in example))
      this.fail(element, `a ${element.name} has no room for other elements`);
    return node;
  }

  private style(element: Element, names: string): Record<string, Value> {
    const known = this.words.styles[element.name] ?? {};
    const props: Record<string, Value> = {};
    for (const name of names.split(' ')) {
      if (!known[name]) this.fail(element, `there is no style "${name}" for a ${element.name}`);
      Object.assign(props, known[name]);
    }
    return props;
  }

  private include(
    element: Element,
    includeIn: string | undefined,
    excludeFrom: string | undefined,
    props: Record<string, Value>,
    states: NonNullable<SkinNode['states']>,
  ): void {
    const named = (includeIn ?? excludeFrom)!.split(',').map((s) => s.trim());
    for (const state of named) if (!this.states.includes(state)) this.fail(element, `the skin has no state "${state}"`);
    const shown = !includeIn;
    props.visible = props.includeInLayout = shown;
    for (const state of named) states[state] = { ...states[state], visible: !shown, includeInLayout: !shown };
  }

  /** Reads a text as the kind of value that the component's property has. */
  private value(element: Element, example: object, property: string, text: string): Value {
    if (!(property in example)) this.fail(element, `a ${element.name} has no "${property}"`);
    const present = (example as Record<string, unknown>)[property];
    if (/color$/i.test(property)) return this.color(element, text);
    if (typeof present === 'number') {
      const number = Number(text.replace(/%$/, ''));
      if (Number.isNaN(number)) this.fail(element, `"${property}" is a number, not "${text}"`);
      return number;
    }
    if (typeof present === 'boolean') {
      if (text !== 'true' && text !== 'false') this.fail(element, `"${property}" is true or false, not "${text}"`);
      return text === 'true';
    }
    if (/grid$/i.test(property)) return text.split(',').map(Number);
    return text;
  }

  private color(element: Element, text: string): number {
    if (Object.hasOwn(this.words.colors, text)) return this.words.colors[text];
    if (/^(#|0x)[0-9a-f]{6}$/i.test(text)) return Number.parseInt(text.replace(/^(#|0x)/i, ''), 16);
    return this.fail(element, `there is no colour "${text}"`);
  }

  private layout(element: Element): NonNullable<SkinNode['layout']> {
    const [inner] = element.children;
    const example = inner && this.words.createLayout(inner.name);
    if (!example) this.fail(element, inner ? `there is no layout "${inner.name}"` : 'the layout is empty');
    const props: Record<string, Value> = {};
    for (const [property, text] of Object.entries(inner.attributes))
      props[property] = this.value(inner, example, property, text);
    return { type: inner.name, props };
  }

  private remember(element: Element, props: Record<string, Value>, states: NonNullable<SkinNode['states']>): void {
    for (const values of [props, ...Object.values(states)]) {
      for (const key of ['source', 'icon']) if (typeof values[key] === 'string') this.pictures.push(values[key]);
      for (const key of ['skinName', 'itemRendererSkinName'])
        if (typeof values[key] === 'string') this.skins.push({ name: values[key], line: element.line });
    }
  }
}
