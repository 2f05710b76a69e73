/*
 * Turns one parsed skin element into plain data for the engine, together with its parts, pictures
 * and the names of other skins it relies on. The compile method notes the states and the host
 * class first, then walks the elements recursively. Attribute texts become typed values by looking
 * up the property's type in the analysed classes. The walk adds to lists shared by the whole skin,
 * and problems go to the caller's fault list instead of being thrown. Names of other skins are
 * merely collected here, because the caller can check them once it has compiled the rest.
 */
import type { SkinData, SkinNode, SkinValue, SkinValues } from '../../src/engine';
import type { Classes, Kind } from './classes';
import type { Element } from './parse';

/** Named styles: component → style → properties. */
export type StyleSheet = Record<string, Record<string, SkinValues>>;

/** A part of a skin: its component or skin, and the skin that was set for it. */
export interface Part {
  type: string;
  /**
   * Taken from the skinName that applies outside of states; the generated interface intersects the
   * part's type with it.
   */
  skin?: string;
}

export interface CompiledSkin {
  name: string;
  file: string;
  line: number;
  data: SkinData;
  parts: Record<string, Part>;
  /**
   * May hold duplicates, since a picture is added each time an element uses it.
   */
  pictures: string[];
  /** Other skins that this one uses. */
  needs: { name: string; line: number }[];
}

/** Attributes that only the compiler uses. */
const OWN = new Set(['id', 'style', 'includeIn', 'excludeFrom', 'states', 'late']);

/** Sizes with "%" are relative to the parent. */
const PERCENT: Record<string, string> = { width: 'percentWidth', height: 'percentHeight' };

/**
 * Splits at spaces and commas and drops empty pieces: " up, down" gives ["up", "down"], and an
 * empty text gives an empty list.
 */
const words = (text: string): string[] => text.split(/[\s,]+/).filter(Boolean);

/** Compiles a <Skin>. Errors are collected, so that an author sees all of them at once. */
export class SkinCompiler {
  /**
   * Filled during the walk and handed out in the result without copying, so each skin needs a
   * compiler of its own.
   */
  private readonly parts: Record<string, Part> = {};
  private readonly pictures: string[] = [];
  private readonly needs: CompiledSkin['needs'] = [];
  private states: string[] = [];
  private host = 'Component';

  constructor(
    private readonly file: string,
    private readonly classes: Classes,
    private readonly styles: StyleSheet,
    private readonly colors: Record<string, number>,
    private readonly faults: string[],
  ) {}

  compile(root: Element): CompiledSkin {
    const { name = '', states = '', ...own } = root.attributes;
    if (root.name !== 'Skin') this.fault(root, `expected a <Skin>, not a <${root.name}>`);
    if (!name) this.fault(root, 'the skin has no name');
    // The states and the host must be set before the walk, which checks state names and part names
    // against them.
    this.states = words(states);
    this.host = this.hostOf(name);
    const { id: _id, type: _type, ...data } = this.element({ ...root, attributes: own }, this.host);
    // The root is compiled like any other element, so its size has to be renamed afterwards, also
    // in each state.
    data.props = sized(data.props);
    for (const state in data.inStates) data.inStates[state] = sized(data.inStates[state])!;
    if (!data.props) delete data.props;
    return {
      name,
      file: this.file,
      line: root.line,
      data: this.states.length ? { states: this.states, ...data } : data,
      parts: this.parts,
      pictures: this.pictures,
      needs: this.needs,
    };
  }

  /** Returns the class to which the skin belongs. The skin can set its properties. */
  private hostOf(name: string): string {
    const host = name.replace(/Skin$/, '');
    // "PetViewSkin" belongs to PetView if that class descends from Component. Otherwise the skin
    // can set just what a plain Component has.
    return this.classes.namesOf(host).includes('Component') ? host : 'Component';
  }

  private fault(element: Element, what: string): void {
    this.faults.push(`${this.file}:${element.line}: ${what}`);
  }

  private element(element: Element, type = element.name): SkinNode {
    const node: SkinNode = { type };
    const known = this.classes.fileOf(type, 'DisplayObject') !== undefined;
    // Not a fault yet: the type may be a skin from a file that is compiled later.
    if (!known) this.needs.push({ name: type, line: element.line });
    const props: SkinValues = {};
    const inStates: Record<string, SkinValues> = {};
    const { id, style, includeIn, excludeFrom, late } = element.attributes;
    if (id) node.id = id;
    if (late) node.late = true;
    // The style comes first, so that attributes written on the element override it.
    if (style) Object.assign(props, this.style(element, type, style));
    if (includeIn || excludeFrom) {
      // With includeIn="open" the element is hidden and takes no room by default, and the state
      // "open" reverses both. With excludeFrom it is the other way round. If both are given,
      // includeIn wins.
      const shown = !includeIn;
      Object.assign(props, { visible: shown, includeInLayout: shown });
      for (const state of words(includeIn || excludeFrom))
        Object.assign(this.inState(element, inStates, state), { visible: !shown, includeInLayout: !shown });
    }
    for (const [attribute, text] of Object.entries(element.attributes)) {
      // An attribute can be limited to a state: width.open="50%" sets percentWidth to 50 in the
      // state "open".
      const [written, state] = attribute.split('.');
      const property = /^(width|height)$/.test(written) && text.endsWith('%') ? PERCENT[written] : written;
      const target = state ? this.inState(element, inStates, state) : props;
      // Merged in the order of writing, so attributes of the same state override this style only
      // if they come after it.
      if (property === 'style' && state) Object.assign(target, this.style(element, type, text));
      if (OWN.has(property)) continue;
      // The class of an unknown type cannot be looked up, so its attributes are checked against
      // Component.
      const value = this.value(element, known ? type : 'Component', property, text);
      if (value !== undefined) target[property] = value;
    }
    if (Object.keys(props).length) node.props = props;
    if (Object.keys(inStates).length) node.inStates = inStates;
    if (id) this.part(element, id, { type, ...(props.skinName && { skin: String(props.skinName) }) });
    for (const values of [props, ...Object.values(inStates)]) this.remember(element, values);
    const children = element.children.filter((child) => child.name !== 'layout');
    const layout = element.children.find((child) => child.name === 'layout');
    if (layout) node.layout = this.layout(layout);
    // Children share the lists of this compiler, so ids must be unique in the whole skin and not
    // just among siblings.
    if (children.length) node.children = children.map((child) => this.element(child));
    if (node.children && known && !this.classes.namesOf(type).includes('Group'))
      this.fault(element, `a ${type} has no room for other elements`);
    return node;
  }

  private part(element: Element, id: string, part: Part): void {
    // The id becomes a member of a generated TypeScript interface, so it must be a valid
    // identifier.
    if (!/^[\p{L}_$][\p{L}\d_$]*$/u.test(id)) this.fault(element, `"${id}" cannot be the name of a part`);
    if (Object.hasOwn(this.parts, id)) this.fault(element, `two parts are called "${id}"`);
    // A field that the superclass merely declares is allowed, because the skin is meant to provide
    // it.
    if (this.classes.inherited(this.host, id) === 'member')
      this.fault(element, `a ${this.host} has another "${id}" already`);
    this.parts[id] = part;
  }

  private inState(element: Element, inStates: Record<string, SkinValues>, state: string): SkinValues {
    if (!this.states.includes(state)) this.fault(element, `the skin has no state "${state}"`);
    // The entry is created even for an unknown state, so the walk can go on and find further
    // faults.
    inStates[state] ??= {};
    return inStates[state];
  }

  private style(element: Element, type: string, names: string): SkinValues {
    // The nearest class comes first, and its style replaces one of the same name from a superclass
    // instead of being merged with it. Of several names, later ones override earlier ones.
    const sheets = this.classes.namesOf(type).map((name) => this.styles[name] ?? {});
    const props: SkinValues = {};
    for (const name of words(names)) {
      const sheet = sheets.find((known) => Object.hasOwn(known, name));
      if (sheet) Object.assign(props, sheet[name]);
      else this.fault(element, `there is no style "${name}" for a ${type}`);
    }
    return props;
  }

  private value(element: Element, type: string, property: string, text: string): SkinValue | undefined {
    const kind = this.classes.kindOf(type, property);
    // Colours are numbers to the engine, so the property's name decides: textColor="#ff0000"
    // becomes 16711680.
    if (!kind) this.fault(element, `a ${type} has no "${property}" that a skin can set`);
    else if (kind === 'number' && /color$/i.test(property)) return this.color(element, text);
    else return this.read(element, property, kind, text);
    return undefined;
  }

  private read(element: Element, property: string, kind: Kind, text: string): SkinValue | undefined {
    // Reports the fault but does not stop, so an unsuitable value is still returned. It does no
    // harm, as compileSkins leaves out a skin with new faults.
    const wrong = (wanted: string) => this.fault(element, `"${property}" is ${wanted}, not "${text}"`);
    if (kind === 'string') return text;
    if (kind === 'boolean') {
      if (text !== 'true' && text !== 'false') wrong('true or false');
      return text === 'true';
    }
    if (kind === 'number') {
      const number = Number(property.startsWith('percent') ? text.replace('%', '') : text);
      // The empty text needs its own check, because Number('') is 0 and not NaN.
      if (!text.trim() || Number.isNaN(number)) wrong('a number');
      return number;
    }
    if (kind === 'numbers') {
      const numbers = words(text).map(Number);
      if (numbers.some(Number.isNaN)) wrong('a list of numbers');
      return numbers;
    }
    // What remains is a list of allowed words.
    if (!kind.includes(text)) wrong(`one of ${kind.join(', ')}`);
    return text;
  }

  private color(element: Element, text: string): number | undefined {
    if (Object.hasOwn(this.colors, text)) return this.colors[text];
    // Named colours go first; otherwise exactly six hex digits are required, so "#fff" is a fault.
    if (/^(#|0x)[0-9a-f]{6}$/i.test(text)) return Number.parseInt(text.replace(/^(#|0x)/i, ''), 16);
    this.fault(element, `there is no colour "${text}"`);
    return undefined;
  }

  private layout(element: Element): SkinNode['layout'] {
    // The first child names the layout class, and its attributes become the layout's properties.
    const [inner] = element.children;
    if (!inner || !this.classes.fileOf(inner.name, 'Layout')) {
      this.fault(element, inner ? `there is no layout "${inner.name}"` : 'the layout is empty');
      return undefined;
    }
    const props: SkinValues = {};
    for (const [property, text] of Object.entries(inner.attributes)) {
      const value = this.value(inner, inner.name, property, text);
      if (value !== undefined) props[property] = value;
    }
    return { type: inner.name, props };
  }

  private remember(element: Element, values: SkinValues): void {
    for (const [key, value] of Object.entries(values)) {
      if (typeof value !== 'string') continue;
      if (key === 'source' || key === 'icon' || value.endsWith('_png')) this.pictures.push(value);
      // Also matches longer names that end in skinName. The caller checks these names after
      // compiling the other skins.
      if (/skinName$/i.test(key)) this.needs.push({ name: value, line: element.line });
      // An item renderer must be a class; a skin of that name is not enough.
      if (key === 'itemRenderer' && !this.classes.fileOf(value, 'DisplayObject'))
        this.fault(element, `there is no component "${value}"`);
    }
  }
}

/** Converts the size of the skin, which only applies if the component has no other size. */
function sized(values: SkinValues | undefined): SkinValues | undefined {
  if (!values) return undefined;
  const names: Record<string, string> = { width: 'skinWidth', height: 'skinHeight' };
  // Other properties keep their names, percentWidth and percentHeight included: width 640 becomes
  // skinWidth 640.
  return Object.fromEntries(Object.entries(values).map(([key, value]) => [names[key] ?? key, value]));
}
