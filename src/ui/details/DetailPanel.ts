import { GameModules } from '../../core/modules/GameModules';
import { type Class, registry } from '../../core/modules/registry';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { text } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { type DisplayObject, type List, parseMarkup, type TileLayout } from '../../engine';
import { ShowTotalAttrItem } from '../popups';
import type { AttrItemData } from '../popups/cells/AttrItem';
import type { SkillItemData } from '../skills/kinds';
import { SkillItem } from '../skills/SkillItem';
import { showSubject } from '../spine';
import type { Attributes } from '../values/attributes';
import { QualityUtil } from '../values/QualityUtil';

/** Scale of the figure. */
const FIGURE = 1.4;
/** Left edge of a skill's texts, with and without an icon. */
const [BESIDE_ICON, BESIDE_EDGE] = [114, 20];

/** Records for a list. Features can supply their own cell class. */
interface Cells<Data> {
  cell?: string;
  entries: Data[];
  /** Cells per row, if they are wide. */
  columns?: number;
}

/** One of several active objects, such as equipped pets. Without an id the slot is empty. */
export interface SlotData {
  id?: number;
  /** Default: the item's picture. */
  picture?: string;
  quality?: number;
  /** Text and picture in the corners, such as the level and the element. */
  level?: string;
  mark?: string;
  /** Text below; default: the item's name. */
  name?: string;
  scale?: number;
  alpha?: number;
  tap?: () => void;
}

/** Content of a details panel. Missing parts take no space. */
export interface Detail {
  title: string;
  /**
   * Appearance id or file of the figure, a component such as `mountFigure`, or a picture; the name in its quality colour; a small icon such as the
   * element; a line below.
   */
  figure?: number | string | DisplayObject;
  /** Animation of the figure, if not the idle one. */
  action?: string;
  scale?: number;
  /** Distance in px by which the figure stands lower. Wings are drawn far above their origin. */
  lower?: number;
  picture?: string;
  name?: string;
  quality?: number;
  mark?: string;
  note?: string;
  /** Small cells with keywords, such as the uses of an item. */
  tags?: Cells<unknown>;
  slots?: Cells<SlotData>;
  /** A skill with its name, its description and, if it has one, its icon. */
  skill?: { item?: SkillItemData; name: string; desc: string };
  skills?: Cells<object>;
  attrs?: AttrItemData[];
  /** A second group with its own attributes. */
  more?: { title: string; skills?: Cells<object>; attrs: AttrItemData[] };
  /** A custom component, shown instead of the attributes or below them. */
  part?: DisplayObject;
}

export const itemName = (id: number): string => text(GameModules.Config.AssetsConfig?.[id]?.name ?? 0);

/** Rows for all attributes of a map, sorted by id. */
export const attrLines = (values: Attributes | undefined): AttrItemData[] =>
  Object.entries(values ?? {}).map(([id, val]) => ({ id: Number(id), val, isLight: true, size: 20 }));

const cellClass = (name: string | undefined, usual: Class): Class =>
  name && registry.has(name) ? (registry.get(name) as Class) : usual;

function fill(list: List, { cell, entries }: Cells<unknown> = { entries: [] }, usual: Class): void {
  Util.setIncludeInLayoutVisible(list, entries.length > 0);
  list.itemRenderer = cellClass(cell, usual) as never;
  list.updateData(entries);
}

/** Slots per row. */
const COLUMNS = 5;
/** Size of the letters on the stage. */
const LEVEL_SIZE = 20;

export interface DetailSlotItem extends DetailSlotItemSkin {}
export class DetailSlotItem extends ItemRenderer<SlotData> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.iconGroup.addClickEvent(() => this.data?.tap?.());
  }

  protected override dataChanged(): void {
    const {
      id = 0,
      level = '',
      scale = 1,
      alpha = 1,
      quality = QualityUtil.getItemQualityById(id),
      name,
      picture,
      mark = '',
    } = this.data;
    this.iconGroup.scaleX = this.iconGroup.scaleY = scale;
    this.iconGroup.alpha = alpha;
    this.frame.source = id > 0 ? QualityUtil.getItemQualityFrameBg(quality) : 'common_frame_0';
    this.icon.source = id > 0 ? (picture ?? ResDataPath.GetImgByID(id)) : '';
    this.markImg.source = mark;
    this.levelLab.size = Math.ceil(LEVEL_SIZE / Math.min(1, scale));
    this.levelLab.text = id > 0 ? level : '';
    this.nameLab.text = name ?? (id > 0 ? itemName(id) : '');
    QualityUtil.setLabelQualityStyle(this.nameLab, quality || 1);
  }
}

export interface DetailPanel extends DetailPanelSkin {}
/** Read-only details of a record: something that another player owns, that was shared in the chat, or an entry of a collection book. */
export abstract class DetailPanel<Record extends unknown[] = unknown[]> extends BaseEuiView {
  protected record!: Record;

  /** Return undefined to close the panel, if there is nothing to show. */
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
    const {
      title,
      figure,
      scale = FIGURE,
      lower = 0,
      picture = '',
      name = '',
      quality = 1,
      mark = '',
      note = '',
    } = detail;
    const { action, tags, slots, skill, skills, attrs, more, part } = detail;
    this.commonWin.Title = title;
    Util.setIncludeInLayoutVisible(this.subjectGroup, !!name);
    Object.assign(showSubject(this.figure, figure, action), { scaleX: scale, scaleY: scale, y: lower });
    this.picture.source = picture;
    this.nameLab.text = name;
    QualityUtil.setLabelQualityStyle(this.nameLab, quality);
    this.markImg.source = mark;
    Util.setIncludeInLayoutVisible(this.markImg, !!mark);
    this.noteLab.text = note;
    Util.setIncludeInLayoutVisible(this.noteLab, !!note);
    this.qualityImg.source = ResDataPath.GetQualityIconBg(quality);
    fill(this.tagList, tags, DetailSlotItem);
    (this.slotList.layout as TileLayout).requestedColumnCount = slots?.columns ?? COLUMNS;
    fill(this.slotList, slots, DetailSlotItem);
    Util.setIncludeInLayoutVisible(this.skillGroup, !!skill);
    this.showPart('skillItem', !!skill?.item);
    if (skill?.item) this.skillItem.data = skill.item;
    this.skillNameLab.left = this.skillDescLab.left = skill?.item ? BESIDE_ICON : BESIDE_EDGE;
    this.skillNameLab.text = skill?.name ?? '';
    this.skillDescLab.textFlow = parseMarkup(skill?.desc ?? '');
    fill(this.skillList, skills, SkillItem);
    Util.setIncludeInLayoutVisible(this.skillsGroup, !!skills?.entries.length);
    this.attrList.updateData(ShowTotalAttrItem.ToItemList(attrs ?? [], 'other'), true);
    Util.setIncludeInLayoutVisible(this.noneLab, attrs?.length === 0 && !part);
    this.partGroup.removeChildren();
    if (part) this.partGroup.addChild(part);
    Util.setIncludeInLayoutVisible(this.partGroup, !!part);
    Util.setIncludeInLayoutVisible(this.moreGroup, !!more);
    this.moreLab.text = more?.title ?? '';
    fill(this.moreSkillList, more?.skills, SkillItem);
    this.moreList.updateData(ShowTotalAttrItem.ToItemList(more?.attrs ?? [], 'other'), true);
  }
}
