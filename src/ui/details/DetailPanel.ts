import { GameModules } from '../../core/modules/GameModules';
import { type Class, registry } from '../../core/modules/registry';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { text } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { ArrayCollection, type DisplayObject, type List, parseMarkup, TouchEvent } from '../../engine';
import { ShowTotalAttrItem } from '../popups';
import type { AttrItemData } from '../popups/cells/AttrItem';
import { SkillItem } from '../skills/SkillItem';
import { showStanding } from '../spine';
import type { Attributes } from '../values/attributes';
import { QualityUtil } from '../values/QualityUtil';

/** How large a figure stands there. */
const FIGURE = 1.4;

/** Entries of a list. A system that is there shows them in cells of its own. */
interface Cells<Data> {
  cell?: string;
  entries: Data[];
}

/** One of several things that the player uses at once; without an id the place is empty. */
export interface SlotData {
  id?: number;
  quality?: number;
  /** Stands in the corner of the picture. */
  level?: string;
  /** Written below; otherwise the name of the item. */
  name?: string;
  scale?: number;
  alpha?: number;
  tap?: () => void;
}

/** What a panel tells. What is absent takes no room. */
export interface Detail {
  title: string;
  /** Its figure or picture, its name in the colour of its quality, a mark beside it such as the element, and a word below. */
  figure?: number;
  /** What the figure does, where that is not the usual rest. */
  action?: string;
  scale?: number;
  picture?: string;
  name?: string;
  quality?: number;
  mark?: string;
  note?: string;
  /** What it is good for, in small cells. */
  tags?: Cells<unknown>;
  slots?: Cells<SlotData>;
  /** A skill in words. */
  skill?: { name: string; desc: string };
  skills?: Cells<object>;
  attrs?: AttrItemData[];
  /** A second group with attributes of its own. */
  more?: { title: string; skills?: Cells<object>; attrs: AttrItemData[] };
  /** Something of its own, in place of attributes or below them. */
  part?: DisplayObject;
}

export const itemName = (id: number): string => text(GameModules.Config.AssetsConfig?.[id]?.name ?? 0);

/** Everything of a map, in the order of the ids. */
export const attrLines = (values: Attributes | undefined): AttrItemData[] =>
  Object.entries(values ?? {}).map(([id, val]) => ({ id: Number(id), val, isLight: true, size: 20 }));

const cellClass = (name: string | undefined, usual: Class): Class =>
  name && registry.has(name) ? (registry.get(name) as Class) : usual;

function fill(list: List, { cell, entries }: Cells<unknown> = { entries: [] }, usual: Class): void {
  Util.setIncludeInLayoutVisible(list, entries.length > 0);
  list.itemRenderer = cellClass(cell, usual) as never;
  list.dataProvider = new ArrayCollection(entries);
}

export interface DetailSlotItem extends DetailSlotItemSkin {}
export class DetailSlotItem extends ItemRenderer<SlotData> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.iconGroup.addEventListener(TouchEvent.TAP, () => this.data?.tap?.());
  }

  protected override dataChanged(): void {
    const { id = 0, level = '', scale = 1, alpha = 1, quality = QualityUtil.getItemQualityById(id), name } = this.data;
    this.iconGroup.scaleX = this.iconGroup.scaleY = scale;
    this.iconGroup.alpha = alpha;
    this.frame.source = id > 0 ? QualityUtil.getItemQualityFrameBg(quality) : 'common_frame_0';
    this.icon.source = id > 0 ? ResDataPath.GetImgByID(id) : '';
    this.levelLab.text = id > 0 ? level : '';
    this.nameLab.text = name ?? (id > 0 ? itemName(id) : '');
    QualityUtil.setLabelQualityStyle(this.nameLab, quality || 1);
  }
}

export interface DetailPanel extends DetailPanelSkin {}
/** Reads one record out: what another player has, what somebody has shown in the chat, an entry of a hand-book. */
export abstract class DetailPanel<Record extends unknown[] = unknown[]> extends BaseEuiView {
  protected record!: Record;

  /** Nothing closes the panel: there is no such system. */
  protected abstract describe(...record: Record): Detail | undefined;

  protected override OnOpen(...record: Record): void {
    this.OnResume(...record);
  }

  protected override OnResume(...record: Record): void {
    this.record = record;
    this.show();
  }

  protected show(): void {
    const detail = this.describe(...this.record);
    if (!detail) {
      this.CloseSelf();
      return;
    }
    const { title, figure, scale = FIGURE, picture = '', name = '', quality = 1, mark = '', note = '' } = detail;
    const { action, tags, slots, skill, skills, attrs = [], more, part } = detail;
    this.commonWin.Title = title;
    Util.setIncludeInLayoutVisible(this.subjectGroup, !!name);
    showStanding(this.figure, figure, action);
    this.figure.scaleX = this.figure.scaleY = scale;
    this.picture.source = picture;
    this.nameLab.text = name;
    QualityUtil.setLabelQualityStyle(this.nameLab, quality);
    this.markImg.source = mark;
    Util.setIncludeInLayoutVisible(this.markImg, !!mark);
    this.noteLab.text = note;
    Util.setIncludeInLayoutVisible(this.noteLab, !!note);
    this.qualityImg.source = ResDataPath.GetQualityIconBg(quality);
    fill(this.tagList, tags, DetailSlotItem);
    fill(this.slotList, slots, DetailSlotItem);
    Util.setIncludeInLayoutVisible(this.skillGroup, !!skill);
    this.skillNameLab.text = skill?.name ?? '';
    this.skillDescLab.textFlow = parseMarkup(skill?.desc ?? '');
    fill(this.skillList, skills, SkillItem);
    Util.setIncludeInLayoutVisible(this.skillsGroup, !!skills?.entries.length);
    this.attrList.dataProvider = new ArrayCollection(ShowTotalAttrItem.ToItemList(attrs, 'other'));
    Util.setIncludeInLayoutVisible(this.noneLab, !attrs.length && !part);
    this.partGroup.removeChildren();
    if (part) this.partGroup.addChild(part);
    Util.setIncludeInLayoutVisible(this.partGroup, !!part);
    Util.setIncludeInLayoutVisible(this.moreGroup, !!more);
    this.moreLab.text = more?.title ?? '';
    fill(this.moreSkillList, more?.skills, SkillItem);
    this.moreList.dataProvider = new ArrayCollection(ShowTotalAttrItem.ToItemList(more?.attrs ?? [], 'other'));
  }
}
