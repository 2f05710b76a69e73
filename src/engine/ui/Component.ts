import type { DisplayObject } from '../display/DisplayObject';
import type { Stage } from '../display/Stage';
import { Group } from './Group';
import { SkinContent } from './SkinContent';
import { reportOnce, type SkinNode, theme } from './theme';

/**
 * A group whose content comes from a skin. The skin's parts are members of the component under their ids: all of them, in
 * whatever state it is, and from the moment somebody asks for one. `childrenCreated` runs once, when the component has
 * come onto the stage and everything inside it is complete.
 */
export class Component extends Group {
  #askedSkin: string | undefined;
  #content: SkinContent | undefined;
  #made = false;
  #complete = false;
  #askedState = '';
  #shownState: string | undefined;
  #touchWhenEnabled: [own: boolean, children: boolean] | undefined;
  #skinWidth = Number.NaN;
  #skinHeight = Number.NaN;

  constructor() {
    super();
    this.touchEnabled = true;
    offerParts(this, theme.ownSkin(this));
  }

  // ---- skin

  /** The skin of this component; by itself the one called like its class and "Skin". */
  get skinName(): string {
    return this.#askedSkin ?? theme.ownSkin(this);
  }

  set skinName(value: string) {
    if (this.#askedSkin === value) return;
    this.#askedSkin = value;
    if (this.#made) this.#applySkin();
    else offerParts(this, value);
  }

  /** Whether somebody has chosen the skin, and it is not that of the class. */
  get skinNameExplicitlySet(): boolean {
    return this.#askedSkin !== undefined;
  }

  /** Whether the parts of the skin have been made. */
  get hasParts(): boolean {
    return this.#made;
  }

  /** Makes the parts before the component is on the stage, as far as it has a skin by now. */
  makeParts(): void {
    if (!this.#made && theme.skins.has(this.skinName)) this.#make();
  }

  #make(): void {
    if (this.#made) return;
    this.#made = true;
    this.createChildren();
  }

  /** Makes what the component consists of; runs once. */
  protected createChildren(): void {
    this.#applySkin();
  }

  #applySkin(): void {
    const { parts = new Map<string, DisplayObject>() } = this.#content ?? {};
    this.#content?.remove();
    for (const [name, part] of parts) this.partRemoved(name, part);
    const { skinName } = this;
    const skin = theme.skins.get(skinName);
    if (skinName && !skin) reportOnce(`There is no skin "${skinName}"`);
    this.#content = skin && new SkinContent(this, skin);
    this.#shownState = undefined;
    this.invalidateState();
    for (const [name, part] of this.#content?.parts ?? []) this.partAdded(name, part);
    this.skinApplied();
  }

  /** The skin was edited while somebody looks at this component. */
  skinEdited(): void {
    const skin = theme.skins.get(this.skinName);
    if (skin) this.#content?.edit(skin);
    this.#shownState = undefined;
    this.invalidateState();
  }

  /** A part of the skin has come; it is a member already. */
  protected partAdded(_name: string, _part: DisplayObject): void {}

  /** The skin was replaced by another one, and this part is no member any more. */
  protected partRemoved(_name: string, _part: DisplayObject): void {}

  /** The component has got its skin, the first one or another. */
  protected skinApplied(): void {}

  /** Everything is there, and the component is on the stage. Runs once in its life. */
  protected childrenCreated(): void {}

  override enterStage(stage: Stage): void {
    this.#make();
    super.enterStage(stage);
    if (this.#complete || !this.stage) return;
    this.#complete = true;
    this.childrenCreated();
  }

  override commitProperties(): void {
    super.commitProperties();
    this.makeParts();
  }

  /** The size that the skin gives; one that is set on the component, or that its parent gives it, goes before. */
  get skinWidth(): number {
    return this.#skinWidth;
  }

  set skinWidth(value: number) {
    this.#skinWidth = value;
    if (!Number.isNaN(value)) this.measuredWidth = value;
    this.resized();
  }

  get skinHeight(): number {
    return this.#skinHeight;
  }

  set skinHeight(value: number) {
    this.#skinHeight = value;
    if (!Number.isNaN(value)) this.measuredHeight = value;
    this.resized();
  }

  override measure(): void {
    const [width, height] = [this.#skinWidth, this.#skinHeight];
    if (Number.isNaN(width) || Number.isNaN(height)) super.measure();
    if (!Number.isNaN(width)) this.measuredWidth = width;
    if (!Number.isNaN(height)) this.measuredHeight = height;
  }

  // ---- state

  /**
   * The state whose looks are shown. Setting one takes effect at once and holds until an empty name gives the choice back
   * to the component. A name that the skin does not have looks like its first state.
   */
  get currentState(): string {
    return this.#askedState || this.getCurrentState() || (this.#states[0] ?? '');
  }

  set currentState(value: string) {
    this.#askedState = value ?? '';
    this.invalidateState();
  }

  get #states(): readonly string[] {
    return theme.skins.get(this.skinName)?.states ?? [];
  }

  hasState(name: string): boolean {
    return this.#states.includes(name);
  }

  /** The state that the component is in by itself, such as "down". */
  protected getCurrentState(): string {
    return '';
  }

  /** Shows the state that holds now. */
  protected invalidateState(): void {
    const state = this.currentState;
    if (!this.#content || this.#shownState === state) return;
    this.#shownState = state;
    this.#content.showState(state);
  }

  /** A component that is not enabled takes no touches, and shows it where its skin can. */
  get enabled(): boolean {
    return !this.#touchWhenEnabled;
  }

  set enabled(value: boolean) {
    if (this.enabled === value) return;
    const touch = this.#touchWhenEnabled ?? [false, false];
    this.#touchWhenEnabled = value ? undefined : [this.touchEnabled, this.touchChildren];
    [this.touchEnabled, this.touchChildren] = touch;
    this.invalidateState();
  }
}

/** Which skins' parts a class offers already. */
const offered = new WeakMap<object, Set<string>>();

/**
 * Lets the parts of a skin be asked for before they are made: the first question makes them. So a component can be filled
 * before it is shown, and none is built in vain.
 */
function offerParts(component: Component, skinName: string): void {
  const skin = theme.skins.get(skinName);
  if (!skin) return;
  const type = Object.getPrototypeOf(component);
  const known = offered.get(type) ?? new Set();
  if (known.has(skinName)) return;
  offered.set(type, known.add(skinName));
  for (const id of idsOf(skin.children)) {
    if (id in type) continue;
    Object.defineProperty(type, id, {
      configurable: true,
      get(this: Component) {
        if (this.hasParts) return undefined;
        this.makeParts();
        return Object.getOwnPropertyDescriptor(this, id)?.value;
      },
      set(this: Component, value: unknown) {
        Object.defineProperty(this, id, { value, writable: true, enumerable: true, configurable: true });
      },
    });
  }
}

const idsOf = (nodes: readonly SkinNode[] = []): string[] =>
  nodes.flatMap(({ id, children }) => (id ? [id, ...idsOf(children)] : idsOf(children)));
