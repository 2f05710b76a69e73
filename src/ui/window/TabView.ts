import { type Class, registry } from '../../core/modules/registry';
import type { Wording } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { BaseView } from '../../core/view/BaseView';
import { type Collection, CollectionEvent, type DisplayObject, Group, UIEvent } from '../../engine';

/** A tab: its caption and its view, which is created on first use. Other fields are copied to the view. */
export interface TabRecord {
  className?: string;
  name: Wording;
  notShow?: boolean;
  obj?: DisplayObject;
  icon?: string;
  /** Member of the tab view that stores the view. */
  id?: string;
  [field: string]: unknown;
}

const OWN_FIELDS = ['className', 'name', 'notShow', 'obj', 'icon', 'id'];

/** The pages of a window, created on first use. Also the data source of the tab bar. */
export class TabView extends Group implements Collection {
  childrenDatas: TabRecord[] = [];
  childrenList: TabRecord[] = [];
  private index = -1;

  /** Creates the record of a tab. The caption defaults to the title of the view class. */
  static CreateTabViewData(
    type: (abstract new () => BaseView) & { NAME?: Wording },
    options: Partial<TabRecord> | string = {},
    hidden = false,
  ): TabRecord {
    const more = typeof options === 'string' ? { name: options, notShow: hidden } : options;
    return { className: registry.nameOf(type), name: type.NAME ?? '', ...more };
  }

  get tabChildren(): readonly (TabRecord | DisplayObject)[] {
    return this.childrenDatas;
  }

  /** Accepts records or existing views. The records are not modified, so they can be reused. */
  set tabChildren(records: readonly (TabRecord | DisplayObject)[]) {
    for (const { obj } of this.childrenDatas) obj?.removeFromParent();
    this.index = -1;
    this.childrenDatas = records.map((record) =>
      isView(record) ? { name: '', notShow: false, obj: this.adopt(record, this.numChildren) } : { ...record },
    );
    this.listChanged();
  }

  private listChanged(): void {
    this.childrenList = [...this.childrenDatas];
    this.dispatchEvent(new CollectionEvent(CollectionEvent.COLLECTION_CHANGE, false, false, { kind: 'refresh' }));
  }

  // ---- data source of the tab bar

  get length(): number {
    return this.childrenList.length;
  }

  getItemAt(index: number): TabRecord {
    return this.childrenList[index];
  }

  getItemIndex(item: unknown): number {
    return this.childrenList.findIndex((record) => record === item || record.name === item);
  }

  UpdateTabShowState(index: number, shown: boolean): void {
    const record = this.childrenDatas[index];
    if (!record) return;
    record.notShow = !shown;
    this.listChanged();
  }

  // ---- the views

  get selectedIndex(): number {
    return this.index;
  }

  set selectedIndex(value: number) {
    if (this.index === value || !this.NewChild(value)) return;
    this.index = value;
    for (const [i, { obj }] of this.childrenDatas.entries()) Util.setIncludeInLayoutVisible(obj, i === value);
    this.dispatchEventWith(UIEvent.PROPERTY_CHANGE, false, 'selectedIndex');
  }

  /** Number of tabs, including those whose view was not created yet. */
  override get numElements(): number {
    return this.childrenDatas.length;
  }

  /** The view of a tab; undefined if it was not created yet. */
  override getElementAt(index: number): DisplayObject | undefined {
    return this.childrenDatas[index]?.obj;
  }

  GetElementCls(index: number): Class | null {
    const record = this.childrenDatas[index];
    if (record?.obj) return record.obj.constructor as Class;
    return (record?.className && registry.find(record.className)) || null;
  }

  /** Creates the view of a tab if necessary. Returns whether it exists. */
  NewChild(index: number): boolean {
    const record = this.childrenDatas[index];
    if (!record) return false;
    if (record.obj) return true;
    const type = record.className && registry.find(record.className);
    if (!type) return false;
    const view = new type() as DisplayObject & { isPlayOpenMusic?: boolean };
    record.className = undefined;
    const more = Object.entries(record).filter(([name, value]) => !OWN_FIELDS.includes(name) && value != null);
    Object.assign(view, Object.fromEntries(more));
    if (record.name) view.name = BaseView.parseName(record.name);
    if (record.id) Object.assign(this, { [record.id]: view });
    view.isPlayOpenMusic = false;
    const before = this.childrenDatas.slice(0, index).filter(({ obj }) => obj).length;
    record.obj = this.adopt(view, before);
    return true;
  }

  private adopt(view: DisplayObject, at: number): DisplayObject {
    this.initViewStyle(view);
    Util.setIncludeInLayoutVisible(view, false);
    return this.addChildAt(view, at);
  }

  initViewStyle(view: DisplayObject): void {
    view.percentWidth = view.percentHeight = 100;
  }
}

const isView = (record: TabRecord | DisplayObject): record is DisplayObject => 'hashCode' in record;
