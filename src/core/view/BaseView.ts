import {
  Component,
  type DisplayObject,
  Ease,
  Event,
  Group,
  guard,
  ItemTapEvent,
  type Listener,
  TouchEvent,
  Tween,
} from '../../engine';
import { MessageCenter } from '../bus/MessageCenter';
import { type HeardOf, MessageDef } from '../bus/MessageDef';
import type { RuleIconBase } from '../icons/RuleIconBase';
import { GameModules } from '../modules/GameModules';
import { registry } from '../modules/registry';
import { afterTaps } from '../records/PendingRequests';
import type { RedTreeNodeData } from '../red/trees';
import { ResRefManager } from '../resources/ResRefManager';
import type { Wording } from '../text/words';
import { text } from '../text/words';
import { type Task, TimerManager } from '../timers/TimerManager';
import { Util } from '../util/Util';
import { EventListenerData } from './EventListenerData';
import { LayerManager } from './LayerManager';

// biome-ignore lint/suspicious/noExplicitAny: each window has its own arguments
type Arguments = any[];
type Title = Wording | undefined;
type Button = DisplayObject | null | undefined;

/** Changes of the player's items, day, cards and level. Prices, limits, numbers and buttons of any view may depend on them. */
const PLAYER_CHANGES = [
  MessageDef.BAG_UPDATE,
  MessageDef.PLAYER_DAY_UPDATE,
  MessageDef.MOUTH_CARD_UPDATE,
  MessageDef.PLAYER_LEVEL_UPDATE,
];

/** Static settings of a view class. */
export interface ViewClass {
  NAME?: Title;
  VIEW_FLASH_TURN?: boolean;
}

/** The window that contains a view. */
export interface ViewOwner extends DisplayObject {
  RefBaseView(view: BaseView): void;
  UnRefBaseView(view: BaseView): void;
}

/**
 * Base of every panel, page and window. Listeners, timers, events, red dots and icon rules that are bound while a view is open are removed
 * when it closes.
 */
export class BaseView extends Component {
  /** The title: id of an operator's text, or our own as `() => say('…')`. */
  static NAME: Title;
  static VIEW_FLASH_TURN = false;
  static readonly EMPTY: readonly never[] = [];

  /** Whether this page's tab shows a red dot. */
  static RedPointCheck(): boolean {
    return false;
  }

  static parseName(value: Title): string {
    if (!value) return '';
    if (typeof value === 'string') return value;
    if (typeof value === 'function') return value();
    if (typeof value === 'number') return text(value);
    console.warn('未定义的title名字类型：', value);
    return '';
  }

  /** True: the view releases its own skin. Null: depends on the window that contains it. */
  mIsAutoSkin: boolean | null = true;
  protected m_IsOpen = false;
  protected openMusic = 'Sound_iconopen_mp3';
  protected isPlayOpenMusic = false;
  protected redNodeDatas: { tree: RedTreeNodeData; id: number | string; btn: DisplayObject }[] = [];
  /** Listeners that are removed when the view is destroyed, and those removed when it closes. */
  private m_EventList: EventListenerData[] = [];
  private eventList: EventListenerData[] = [];
  private m_RefSkinName: string | null = null;
  private _ruleIconList = new Map<number, RuleIconBase>();
  private owner: ViewOwner | null = null;
  /** Lists → the progress to which `scrollOnce` has scrolled. */
  private readonly scrolledTo = new Map<DisplayObject, number | string>();

  constructor() {
    super();
    this.name = BaseView.parseName((this.constructor as ViewClass).NAME);
  }

  // ---- open and close

  /** If a hook throws an error, the view stays open, so that the player can close it. */
  DoOpen(args: readonly unknown[] | null = null): void {
    const given = [...(args ?? BaseView.EMPTY)];
    if (this.m_IsOpen) guard(() => this.OnResume(...given));
    else {
      this.m_IsOpen = true;
      if (this.isPlayOpenMusic) GameModules.SoundManager?.PlayEffect(this.openMusic);
      guard(() => this.OnOpen(...given));
      // `OnOpen` may have closed the view already. Binding anything now would never be undone.
      if (this.m_IsOpen) guard(() => this.opened());
      if (this.m_IsOpen) this.observePlayer();
      if (this.m_IsOpen) guard(() => this.initRuleIcons());
      if (this.m_IsOpen) guard(() => this.initRedTarget());
    }
    if (!GameModules.ViewManager?.isNeedFlash(this)) return;
    this.doMaskTween();
    GameModules.ViewManager.recordOpenView(this);
  }

  DoClose(...args: unknown[]): void {
    if (!this.m_IsOpen) return;
    this.m_IsOpen = false;
    guard(() => this.OnClose(...args));
    for (const child of [...this.children]) if (child instanceof BaseView) child.DoClose();
    this.removeEvents();
    this.removeObserve();
    this.removeRuleIcons();
    this.unbindRedNodes();
    this.scrolledTo.clear();
    TimerManager.ins().removeAll(this);
  }

  /** Runs after `OnOpen`, even if that threw an error. */
  protected opened(): void {}
  protected OnOpen(..._args: Arguments): void {}
  /** Called when the view is already open and is opened again. A window without this method is closed and reopened for new arguments. */
  protected OnResume(..._args: Arguments): void {}
  /** Whether the view accepts new arguments while it is open. */
  canResume(): boolean {
    return this.OnResume !== BaseView.prototype.OnResume;
  }

  protected OnClose(..._args: Arguments): void {}
  protected OnDestroy(): void {}

  /**
   * Redraws the view. Called after each change of the player's items, cards or level, and on a new day. Selection and scroll position must
   * stay.
   */
  protected playerChanged?(): void;

  private observePlayer(): void {
    if (!this.playerChanged) return;
    const changed = (): void => this.playerChanged?.();
    for (const change of PLAYER_CHANGES) this.observe(change, changed);
  }

  /** Final clean-up. */
  destoryView(): void {
    guard(() => this.OnDestroy());
    TimerManager.ins().removeAll(this);
    for (const data of this.m_EventList) data.clean();
    this.m_EventList = [];
    this.UnrefSkin();
  }

  // ---- listeners until the view is destroyed

  protected _AddClick(target: Button, listener: Listener): void {
    this._AddEvent(TouchEvent.TAP, target, listener);
  }

  /**
   * Adds a button whose effect depends on the reply to the previous tap, such as an upgrade by one level. A quick tap before that reply counts
   * after it, if the button is still there and the player has touched nothing else, such as the next entry. `request` is the id of the request,
   * which `act` sends with `askOnce`.
   */
  protected _AddStep(button: DisplayObject, request: number, act: () => void): void {
    this._AddClick(button, () => afterTaps(button, request, () => act.call(this)));
  }

  protected _AddItemClick(list: Button, listener: Listener): void {
    this._AddEvent(ItemTapEvent.ITEM_TAP, list, listener);
  }

  protected _AddChange(target: Button, listener: Listener): void {
    this._AddEvent(Event.CHANGE, target, listener);
  }

  protected _AddEvent(type: string, target: Button, listener: Listener): void {
    this.listen(this.m_EventList, target, type, listener, this, false);
  }

  // ---- listeners until the view closes

  protected AddClick(target: Button, listener: Listener): void {
    this.AddEvent(TouchEvent.TAP, listener, this, target);
  }

  protected AddItemClick(list: Button, listener: Listener): void {
    this.AddEvent(ItemTapEvent.ITEM_TAP, listener, this, list);
  }

  protected AddChange(target: Button, listener: Listener): void {
    this.AddEvent(Event.CHANGE, listener, this, target);
  }

  protected AddEvent(type: string, listener: Listener, thisObj: unknown, target: Button, useCapture = false): void {
    this.listen(this.eventList, target, type, listener, thisObj, useCapture);
  }

  /** Adds a listener. A target keeps its first listener per event type; later ones are ignored. */
  private listen(
    list: EventListenerData[],
    target: Button,
    type: string,
    listener: Listener,
    thisObj: unknown,
    capture: boolean,
  ): void {
    if (!target) {
      console.log('没有给定目标控件', registry.nameOf(this));
      return;
    }
    if (list.some((data) => data.addObject === target && data.type === type)) return;
    list.push(new EventListenerData(target, type, listener, thisObj, capture));
  }

  protected removeEvents(): void {
    for (const data of this.eventList) data.clean();
    this.eventList = [];
  }

  // ---- timers and events of the bus

  /** Runs the task every `delay` ms. `repeatCount` 0 repeats until the view closes. */
  protected AddTimer(delay: number, repeatCount: number, task: Task): void {
    TimerManager.ins().doTimer(delay, repeatCount, task, this);
  }

  /** Runs the task immediately and then every second. */
  protected AddLoopTimer(_delay: number, task: () => void): void {
    task.call(this);
    this.AddTimer(1000, 0, task);
  }

  protected RemoveTimer(task: Task): void {
    TimerManager.ins().remove(task, this);
  }

  protected observe<Text extends string>(type: Text, listener: (...args: HeardOf<Text>) => void): void {
    MessageCenter.ins().addListener(type, listener, this);
  }

  protected removeObserve(): void {
    MessageCenter.ins().removeAll(this);
  }

  // ---- lists that show the player's progress

  /**
   * Scrolls to the player's progress when the view opens and whenever `progress` has changed. Other updates must not move the list, because
   * the player may be reading it.
   */
  protected scrollOnce(list: DisplayObject, progress: number | string, scroll: () => void): void {
    if (this.scrolledTo.get(list) === progress) return;
    this.scrolledTo.set(list, progress);
    scroll();
  }

  // ---- red dots and entry icons

  protected bindRedNode(tree: RedTreeNodeData, id: number | string, btn: DisplayObject): void {
    GameModules.RedManager?.bindRedTreeNode(tree, id, btn);
    this.redNodeDatas.push({ tree, id, btn });
  }

  protected unbindRedNodes(): void {
    for (const { tree, id, btn } of this.redNodeDatas) GameModules.RedManager?.unbindRedTreeNode(tree, id, btn);
    this.redNodeDatas = [];
  }

  /** Override to bind red dots. */
  protected initRedTarget(): void {}

  /** Override to set the rules of entry icons. */
  protected initRuleIcons(): void {}

  getRuleIconList(): Map<number, RuleIconBase> {
    return this._ruleIconList;
  }

  protected addIconRule<T extends RuleIconBase>(button: DisplayObject, Rule: new (button: DisplayObject) => T): T {
    const rule = new Rule(button);
    this._ruleIconList.set(button.hashCode, rule);
    this._AddClick(button, this.ruleIconOnTap);
    rule.initRedPoint();
    rule.addEvent();
    rule.update();
    return rule;
  }

  protected ruleIconOnTap(event: TouchEvent): void {
    this.getRuleIcon((event.currentTarget as DisplayObject).hashCode)?.tapExecute(event.target as DisplayObject);
  }

  getRuleIcon(hashCode: number): RuleIconBase | undefined {
    return this._ruleIconList.get(hashCode);
  }

  protected removeRuleIcons(): void {
    for (const rule of this._ruleIconList.values()) rule.removeEvent();
    this._ruleIconList = new Map();
  }

  // ---- reference count of the skin

  protected override skinApplied(): void {
    super.skinApplied();
    if (this.skinName === this.m_RefSkinName) return;
    this.UnrefSkin();
    this.m_RefSkinName = this.skinName;
    this.RefSkin();
  }

  protected RefSkin(): void {
    if (this.m_RefSkinName) ResRefManager.RefSkin(this.m_RefSkinName);
  }

  protected UnrefSkin(): void {
    if (this.m_RefSkinName) ResRefManager.UnrefSkin(this.m_RefSkinName);
    this.m_RefSkinName = null;
  }

  protected override detached(): void {
    super.detached();
    if (this.mIsAutoSkin) this.UnrefSkin();
  }

  CheckUnrefSkin(): void {
    if (!this.stage && this.mIsAutoSkin) this.UnrefSkin();
  }

  /** A view belongs to the window that contains it and is destroyed with it. */
  override onParentChanged(): void {
    const before = this.owner;
    this.owner = this.parent && Util.GetParentByType(this.parent, BaseView.windowClass);
    if (this.owner === before) return;
    before?.UnRefBaseView(this);
    this.owner?.RefBaseView(this);
  }

  /** Set by the module of the window class. Importing it here would be circular, since that class derives from this one. */
  static windowClass: abstract new () => ViewOwner = class extends Group {} as unknown as abstract new () => ViewOwner;

  /** Covers the layer briefly while the view appears. */
  protected doMaskTween(): void {
    const layer = LayerManager.GetTopLayer(this);
    const view = LayerManager.GetTopEuiView(this);
    if (!layer || !view) return;
    const mask = new Component();
    mask.skinName = 'BG2';
    mask.percentWidth = mask.percentHeight = 100;
    mask.alpha = 0;
    layer.addChild(mask);
    Tween.get(mask)
      .call(() => {
        view.visible = false;
      })
      .to({ alpha: 1 }, 500, Ease.linear)
      .call(() => {
        view.visible = true;
      })
      .wait(150)
      .to({ alpha: 0 }, 350)
      .call(() => mask.removeFromParent());
  }
}
