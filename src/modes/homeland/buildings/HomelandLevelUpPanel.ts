import { MessageDef } from '../../../core/bus/MessageDef';
import { records } from '../../../core/config/rows';
import { System } from '../../../core/ids';
import { GameModules } from '../../../core/modules/GameModules';
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { text, tip } from '../../../core/text/words';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import type { DisplayObject } from '../../../engine';
import { openWindow } from '../../../ui/windows';
import { BuildingAttr, BuildingType } from '../HomelandConst';
import { buildingsOf } from './costs';
import type { BuildingCard } from './HomelandBuildingListItem';

const TITLE = 30107063; // 洞府等级
const PROSPERITY = 30107037; // 繁荣度
const BUILDING_LEVEL = 30107069; // {0}达到{1}级
const CAP = 30107065; // {0}等级上限
const NOT_PROSPEROUS = 30107067; // 繁荣度不足
const BUILDING_TOO_LOW = 30107066; // {0}等级不足
const [GREEN, RED] = [0x2f8f5a, 0xd0453a];

interface Condition {
  id: number;
  desc: string;
  isUnlock: boolean;
}

/** What the next level of the home needs: prosperity first, then buildings. */
function conditionsOf(level: number): Condition[] {
  const row = GameModules.Config.HomelandLevelConfig?.[level];
  const model = GameModules.HomelandModel;
  const [value, needed] = [model.getProsperityNum(), row?.exp ?? 0];
  return [
    { id: BuildingAttr.PROSPEROUS, desc: `${text(PROSPERITY)}(${value}/${needed})`, isUnlock: value >= needed },
    ...Object.entries(row?.conditions ?? {}).map(([key, least]) => {
      const id = Number(key);
      const own = Math.max(0, model.getBuildingLevel(id));
      const desc = `${text(BUILDING_LEVEL, ResDataPath.GetItemNameById(id), least)}(${own}/${least})`;
      return { id, desc, isUnlock: own >= least };
    }),
  ];
}

export interface HomelandLevelDescItem extends HomelandLevelDescItemSkin {}
export class HomelandLevelDescItem extends ItemRenderer<Condition> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.gotoBtn.addClickEvent(() => openWindow('HomelandBuildingDetailView', this.data.id));
  }

  protected override dataChanged(): void {
    const { id, desc, isUnlock } = this.data;
    this.descLab.text = desc;
    this.descLab.textColor = isUnlock ? GREEN : RED;
    this.gotoBtn.visible = id !== BuildingAttr.PROSPEROUS;
  }
}

/** Buildings that come with a level of the home. */
const unlockedAt = (level: number): BuildingCard[] =>
  records(GameModules.Config.HomelandBuildingConfig)
    .filter(({ isShow, homelandLevel }) => isShow !== 0 && homelandLevel === level)
    .sort((a, b) => b.qualityId - a.qualityId)
    .map(({ id }) => ({ id, lv: 0, star: -1 }));

const attributesOf = (level: number, next?: number) => {
  const rows = GameModules.Config.HomelandLevelConfig;
  return Object.entries(rows?.[next ?? level]?.attrs ?? {}).map(([id, value]) => ({
    id: Number(id),
    val: rows?.[level]?.attrs[id] ?? 0,
    ...(next && { val2: value }),
  }));
};

export interface HomelandLevelUpPanel extends HomelandLevelUpPanelSkin {}
/** The level of the home: what the next one brings, and what it needs. */
export class HomelandLevelUpPanel extends BaseEuiView {
  static checkShowRedPoint(): boolean {
    const model = GameModules.HomelandModel;
    const level = model.getHomelandLv();
    if (!GameModules.UnlockSystem.isSystemUnlock(System.Homeland) || !level || level >= model.getMaxHomelandLv())
      return false;
    return conditionsOf(level).every(({ isUnlock }) => isUnlock);
  }

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddClick(this.levelUpBtn, this.onClick);
    this._AddItemClick(this.cardList, ({ item }: { item: BuildingCard }) =>
      openWindow('HomelandBuildingDetailView', item.id, null, true),
    );
    const { HOMELAND_LEVEL_UP, HOMELAND_BUILDING_INFO_UPDATE, HOMELAND_BUILDING_ACTIVATE } = MessageDef;
    for (const event of [HOMELAND_LEVEL_UP, HOMELAND_BUILDING_INFO_UPDATE, HOMELAND_BUILDING_ACTIVATE])
      this.observe(event, this.UpdateContent);
  }

  protected override OnOpen(): void {
    this.commonWin.Title = text(TITLE);
    this.UpdateContent();
  }

  GetGuideTarget(): Record<number, DisplayObject> {
    return { 1: this.levelUpBtn };
  }

  private UpdateContent(): void {
    const model = GameModules.HomelandModel;
    const level = model.getHomelandLv();
    const isTop = level >= model.getMaxHomelandLv();
    this.levelLab.text = String(level);
    this.nextGr.visible = !isTop;
    this.fullLab.visible = isTop;
    this.attrList.updateData(attributesOf(level, isTop ? undefined : level + 1));
    const cards = isTop ? [] : unlockedAt(level + 1);
    this.cardGr.visible = this.cardGr.includeInLayout = cards.length > 0;
    this.cardList.updateData(cards, true);
    this.descList.updateData(isTop ? [] : conditionsOf(level));
  }

  private onClick(): void {
    const missing = conditionsOf(GameModules.HomelandModel.getHomelandLv()).find(({ isUnlock }) => !isUnlock);
    if (!missing) GameModules.HomelandModel.sendHomelandLevelUp();
    else if (missing.id === BuildingAttr.PROSPEROUS) tip(NOT_PROSPEROUS);
    else tip(BUILDING_TOO_LOW, ResDataPath.GetItemNameById(missing.id));
  }
}

export interface HomelandLevelScuessPanel extends HomelandLevelScuessPanelSkin {}
/** The home has reached a level. */
export class HomelandLevelScuessPanel extends BaseEuiView {
  protected override initUI(): void {
    this.popAniTarget = this.contentGr;
    this._AddClick(this.bgRect, this.CloseSelf);
  }

  protected override OnOpen(level: number): void {
    const rows = GameModules.Config.HomelandLevelConfig;
    this.levelLab.text = String(level);
    const caps = buildingsOf(BuildingType.RESOURCE).map(({ id }) => ({
      id,
      val: 0,
      name: text(CAP, ResDataPath.GetItemNameById(id)),
      strVal: String(rows?.[level - 1]?.buildingLevelMax ?? 0),
      strVal2: String(rows?.[level]?.buildingLevelMax ?? 0),
    }));
    this.attrList.updateData([...attributesOf(level), ...caps]);
    const cards = unlockedAt(level);
    this.cardGr.visible = this.cardGr.includeInLayout = cards.length > 0;
    this.cardList.updateData(cards, true);
    GameModules.SoundManager?.PlayEffect('effect_realmWin_mp3');
  }
}

export interface HomelandNewAreaPanel extends HomelandNewAreaPanelSkin {}
/** The mist over a part of the island has gone. */
export class HomelandNewAreaPanel extends BaseEuiView {
  protected override initUI(): void {
    this.popAniTarget = this.contentGr;
    this._AddClick(this.bgRect, this.CloseSelf);
  }
}
