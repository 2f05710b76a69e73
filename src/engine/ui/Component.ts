import type { DisplayObject } from '../display/DisplayObject';
import type { Stage } from '../display/Stage';
import { Group } from './Group';
import { idsOf, SkinContent } from './SkinContent';
import { reportOnce, theme } from './theme';

/**
 * A group whose content is defined by a skin. Skin elements with an id are members of the component, in all states. They are created when
 * they are first used. `childrenCreated` is called once, when the component is on the stage and its content is complete.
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

  /** The name of the skin. By default, the class name followed by "Skin". */
  get skinName(): string {
    return this.#askedSkin ?? theme.ownSkin(this);
  }

  set skinName(value: string) {
    if (this.#askedSkin === value) return;
    this.#askedSkin = value;
    if (this.#made) this.#applySkin();
    else offerParts(this, value);
  }

  /** Whether `skinName` was set explicitly instead of using the skin of the class. */
  get skinNameExplicitlySet(): boolean {
    return this.#askedSkin !== undefined;
  }

  /** Whether the parts of the skin were created. */
  get hasParts(): boolean {
    return this.#made;
  }

  /** Creates the parts before the component is on the stage, if its skin is loaded. */
  makeParts(): void {
    if (!this.#made && theme.skins.has(this.skinName)) this.#make();
  }

  /** Whether a part exists already. Those that are `late` in the skin are created when they are first used. */
  hasPart(id: string): boolean {
    return this.#made && !this.#content?.isLate(id);
  }

  makeLatePart(id: string): void {
    if (!this.#content?.isLate(id)) return;
    for (const made of this.#content.makeLate(id)) this.partAdded(made, this.#content.parts.get(made)!);
  }

  /** Shows or hides a part, without creating a late one only to hide it. */
  showPart<Id extends string>(this: Component & { [id in Id]: DisplayObject }, id: Id, isShown: boolean): void {
    this.makeParts();
    if (isShown || this.hasPart(id)) this[id].visible = isShown;
  }

  #make(): void {
    if (this.#made) return;
    this.#made = true;
    this.createChildren();
  }

  /** Creates the content of the component. Called once. */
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

  /** Applies an edited skin to this component while it is shown. */
  skinEdited(): void {
    const skin = theme.skins.get(this.skinName);
    if (skin) this.#content?.edit(skin);
    this.#shownState = undefined;
    this.invalidateState();
  }

  /** Called when a part of the skin was added. It is already a member of the component. */
  protected partAdded(_name: string, _part: DisplayObject): void {}

  /** Called when the skin was replaced and this part was removed. */
  protected partRemoved(_name: string, _part: DisplayObject): void {}

  /** Called when a skin was applied to the component. */
  protected skinApplied(): void {}

  /** Called once, when the component is on the stage and its content is complete. */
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

  /** The width defined by the skin. A width set on the component or by its parent has priority. */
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
   * The state that is shown. A value that is set stays until it is set to an empty text; then the component chooses the state itself. If
   * the skin lacks the state, its first state is shown.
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

  /** Returns the state that results from the component itself, such as "down". */
  protected getCurrentState(): string {
    return '';
  }

  /** Shows the current state. */
  protected invalidateState(): void {
    const state = this.currentState;
    if (!this.#content || this.#shownState === state) return;
    this.#shownState = state;
    this.#content.showState(state);
  }

  /** Disabled components take no touches. Buttons also show the skin state "disabled". */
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

/** The skins whose parts are already defined as accessors, by class. */
const offered = new WeakMap<object, Set<string>>();

/**
 * Defines accessors for the parts of a skin, which create the parts when one is first used. So a component can be filled before it is
 * shown, and unused ones are never built.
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
        if (this.hasPart(id)) return undefined;
        this.makeParts();
        this.makeLatePart(id);
        return Object.getOwnPropertyDescriptor(this, id)?.value;
      },
      set(this: Component, value: unknown) {
        Object.defineProperty(this, id, { value, writable: true, enumerable: true, configurable: true });
      },
    });
  }
}
