import { GameModules } from '../../../core/modules/GameModules';
import { type Class, registry } from '../../../core/modules/registry';
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { LayerManager } from '../../../core/view/LayerManager';
import { ArrayCollection, type List, parseMarkup, TouchEvent } from '../../../engine';
import { tables } from '../../../ui/neighbours';
import { ShowTotalAttrItem } from '../../../ui/popups';
import type { AttrItemData } from '../../../ui/popups/cells/AttrItem';
import { SkillItem } from '../../../ui/skills/SkillItem';
import { appearanceOf } from '../../../ui/spine/avatarParts';
import type { Attributes } from '../../../ui/values/attributes';
import { QualityUtil } from '../../../ui/values/QualityUtil';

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

/** What a panel tells of another player's system. */
export interface Detail {
  title: string;
  /** What he uses: its figure, and its name in the colour of its quality. */
  figure?: number;
  name?: string;
  quality?: number;
  slots?: Cells<SlotData>;
  /** A skill in words. */
  skill?: { name: string; desc: string };
  skills?: Cells<object>;
  attrs?: AttrItemData[];
  /** A second group with attributes of its own. */
  more?: { title: string; skills?: Cells<object>; attrs: AttrItemData[] };
}

export const text = (id: number, ...values: unknown[]): string => Util.strformatByLangId(id, ...values);

export const itemName = (id: number): string => text(tables().AssetsConfig?.[id]?.name ?? 0);

/** Everything of a map, in the order of the ids. */
export const attrLines = (values: Attributes | undefined): AttrItemData[] =>
  Object.entries(values ?? {}).map(([id, val]) => ({ id: Number(id), val, isLight: true, size: 20 }));

const cellClass = (name: string | undefined, usual: Class): Class =>
  name && registry.has(name) ? (registry.get(name) as Class) : usual;

function fill(list: List, { cell, entries }: Cells<object> = { entries: [] }, usual: Class): void {
  Util.setIncludeInLayoutVisible(list, entries.length > 0);
  list.itemRenderer = cellClass(cell, usual) as never;
  list.dataProvider = new ArrayCollection(entries);
}

export interface OtherPlayerSlotItem extends OtherPlayerSlotItemSkin {}
export class OtherPlayerSlotItem extends ItemRenderer<SlotData> {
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

export interface DetailPanel extends OtherPlayerDetailSkin {}
/** Reads one growth system of another player out. */
export abstract class DetailPanel<Record extends unknown[] = unknown[]> extends BaseEuiView {
  static override LAYER_LEVEL = LayerManager.UI_Popup;
  protected record!: Record;

  constructor() {
    super();
    this.skinName = 'OtherPlayerDetailSkin';
  }

  /** Nothing closes the panel: there is no such system. */
  protected abstract describe(...record: Record): Detail | undefined;

  protected override OnOpen(...record: Record): void {
    this.commonWin.OnAdded(this);
    this.record = record;
    this.show();
  }

  protected show(): void {
    const detail = this.describe(...this.record);
    if (!detail) {
      this.CloseSelf();
      return;
    }
    const { title, figure, name = '', quality = 1, slots, skill, skills, attrs = [], more } = detail;
    this.commonWin.Title = title;
    Util.setIncludeInLayoutVisible(this.subjectGroup, !!name);
    this.figure.res = appearanceOf(figure).appearance ?? '';
    if (figure) this.figure.setAnimation(0, 'm_stand_1', true);
    this.nameLab.text = name;
    QualityUtil.setLabelQualityStyle(this.nameLab, quality);
    this.qualityImg.source = ResDataPath.GetQualityIconBg(quality);
    fill(this.slotList, slots, OtherPlayerSlotItem);
    Util.setIncludeInLayoutVisible(this.skillGroup, !!skill);
    this.skillNameLab.text = skill?.name ?? '';
    this.skillDescLab.textFlow = parseMarkup(skill?.desc ?? '');
    fill(this.skillList, skills, SkillItem);
    this.attrList.dataProvider = new ArrayCollection(ShowTotalAttrItem.ToItemList(attrs, 'other'));
    Util.setIncludeInLayoutVisible(this.noneLab, !attrs.length);
    Util.setIncludeInLayoutVisible(this.moreGroup, !!more);
    this.moreLab.text = more?.title ?? '';
    fill(this.moreSkillList, more?.skills, SkillItem);
    this.moreList.dataProvider = new ArrayCollection(ShowTotalAttrItem.ToItemList(more?.attrs ?? [], 'other'));
  }
}

/** What the growth systems tell of another player's records. One that is not built yet is absent. */
interface Systems {
  PetModel: { addLevelPercent(value: number, level: number): number };
  PetSoulModel: { getSkillDataListByData(soul: object, own: boolean): object[] };
  MountModel: {
    GetMountSkillByData(mount: object): { id: number; level: number; star: number } | null;
    CreateMountAttrList(mount: object): AttrItemData[];
  };
  ArtifactModel: {
    checkArtifactSkillIsFit(artifact: object): boolean;
    getQuenchAttrByData(artifact: object): AttrItemData[];
    getArtifactAttrListByData(artifact: object, color: number, light: boolean, locked: boolean): AttrItemData[];
  };
  BloodlineModel: {
    parseBloodlineData(bloodline: object): object;
    getBloodlineSkillListInfoByIdAndTier(id: number, tier: number): object[];
  };
  GemModel: { getGemAttrList(): number[] };
  CuriosModel: { getCuriosAttrTypeList(): number[] };
}

export const systems = GameModules as unknown as Partial<Systems>;

type Rows<Row> = Record<number | string, Row | undefined>;

interface SystemTables {
  PetConfig: Rows<{ quality: number; attrs: Attributes; attrsUp: Attributes }>;
  PetBaseConfig: { fightAttrsRate: number[] };
  /** By pet and level of the skill. */
  PetSkillConfig: Rows<Rows<{ petLevel: number; level: number; skill: number; extraSkill?: number }>>;
  PetPassiveSkillConfig: Rows<{ quality: number; type: number }>;
  SpiritConfig: Rows<{ appearId: number }>;
  FormationConfig: Rows<{ appearId?: number }>;
  ArtifactConfig: Rows<{ quality: number; type: number }>;
  /** By group and level. */
  ArtifactElementSkillConfig: Rows<Rows<{ elementType: number; skillId: number }>>;
  BloodlineConfig: Rows<{ appearId: number }>;
  /** By quality and tier. */
  BloodlineGradeConfig: Rows<Rows<{ attrs: Attributes }>>;
  ElfBaseConfig: { fightPlan: Rows<number[]> };
  ValhallaBaseConfig: { skillCountLimit: number };
  ValhallaConfig: Rows<{ quality: number; type: number }>;
}

export const rows = (): Partial<SystemTables> => GameModules.Config as unknown as Partial<SystemTables>;
