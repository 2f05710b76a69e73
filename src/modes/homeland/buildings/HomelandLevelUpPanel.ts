/*
 * Runs the windows around the level of the home: the current level with its road and conditions,
 * the result after a level-up, and a plain window for a new area. The red point, the condition
 * list and the level-up button evaluate the conditions afresh from the model and the config
 * tables, so they use the same rules. A tap on the button either sends the request or names the
 * first unmet condition. The level window changes no level itself: it rebuilds its content when it
 * opens and when one of the observed homeland messages arrives. The result window gets the new
 * level as its opening argument and compares that row with the one before it.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { records } from '../../../core/config/rows';
import { System } from '../../../core/ids';
import { GameModules } from '../../../core/modules/GameModules';
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { text, tip } from '../../../core/text/words';
import { UIUtils } from '../../../core/ui/UIUtils';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { type DisplayObject, frame, parseMarkup } from '../../../engine';
import { playShowcase } from '../../../ui/popups/showcase/Showcase';
import { openWindow } from '../../../ui/windows';
import { BuildingAttr, BuildingType } from '../HomelandConst';
import { HomelandMessageDef } from '../HomelandMessageDef';
import { buildingsOf } from './costs';
import type { BuildingCard } from './HomelandBuildingListItem';
import { levelAttributes, roadLevels } from './road';

const TITLE = 30107063; // 家园等级
const PROSPERITY = 30107037; // 繁荣度
const BUILDING_LEVEL = 30107069; // {0}达到{1}级
const CAP = 30107065; // {0}等级上限
const NOT_PROSPEROUS = 30107067; // 繁荣度不足，激活更多建筑或为它们升星吧
const BUILDING_TOO_LOW = 30107066; // {0}等级不足
const HELP = 137;
const [GREEN, RED] = [0x2f8f5a, 0xd0453a];

interface Condition {
  /**
   * BuildingAttr.PROSPEROUS for the prosperity condition, otherwise the id of a building. The
   * click handlers tell the two kinds apart by this value, so it must not be the id of a building
   * in the conditions.
   */
  id: number;
  desc: string;
  isUnlock: boolean;
}

/** Conditions of the next home level: prosperity, then buildings. */
function conditionsOf(level: number): Condition[] {
  // The row of a level holds what is needed to leave that level, so callers pass the level that
  // the home has now. Without a row, the needed prosperity is 0 and no building conditions are
  // added.
  const row = GameModules.Config.HomelandLevelConfig?.[level];
  const model = GameModules.HomelandModel;
  const [value, needed] = [model.getProsperityNum(), row?.exp ?? 0];
  return [
    { id: BuildingAttr.PROSPEROUS, desc: `${text(PROSPERITY)}(${value}/${needed})`, isUnlock: value >= needed },
    ...Object.entries(row?.conditions ?? {}).map(([key, least]) => {
      const id = Number(key);
      // A building that is not owned has a negative level. It is raised to 0, so that the text
      // reads (0/3) and not (-1/3).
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
    // Reads the data at the time of the tap, so the button follows the row even after the renderer
    // has been given another condition.
    this.gotoBtn.addClickEvent(() => {
      const { id } = this.data;
      // Decorations make the home prosperous.
      if (id === BuildingAttr.PROSPEROUS) openWindow('HomelandBuildingListMainView');
      else openWindow('HomelandBuildingDetailView', id);
    });
  }

  protected override dataChanged(): void {
    const { desc, isUnlock } = this.data;
    this.descLab.textColor = isUnlock ? GREEN : RED;
    this.descLab.textFlow = parseMarkup(desc);
  }
}

/** Buildings that are unlocked at a home level. */
const unlockedAt = (level: number): BuildingCard[] =>
  records(GameModules.Config.HomelandBuildingConfig)
    .filter(({ isShow, homelandLevel }) => isShow !== 0 && homelandLevel === level)
    .sort((a, b) => b.qualityId - a.qualityId)
    .map(({ id }) => ({ id, lv: 0, star: -1 }));

export interface HomelandLevelUpPanel extends HomelandLevelUpPanelSkin {}
/** The level of the home, with rewards and conditions of the next one. */
export class HomelandLevelUpPanel extends BaseEuiView {
  static checkShowRedPoint(): boolean {
    const model = GameModules.HomelandModel;
    const level = model.getHomelandLv();
    // Level 0 and the top level end here, so conditionsOf is asked only when there is a next level
    // to reach.
    if (!GameModules.UnlockSystem.isSystemUnlock(System.Homeland) || !level || level >= model.getMaxHomelandLv())
      return false;
    return conditionsOf(level).every(({ isUnlock }) => isUnlock);
  }

  override mWindowHelpId = HELP;
  /** The selected home level. */
  private curLevel = 0;

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddClick(this.levelUpBtn, this.onClick);
    const { HOMELAND_LEVEL_UP, HOMELAND_BUILDING_INFO_UPDATE, HOMELAND_BUILDING_ACTIVATE } = MessageDef;
    // A new home level, a changed building or an activated one can each alter what the window
    // shows, so each leads to a complete rebuild.
    for (const event of [HOMELAND_LEVEL_UP, HOMELAND_BUILDING_INFO_UPDATE, HOMELAND_BUILDING_ACTIVATE])
      this.observe(event, this.UpdateContent);
    // The map shows the building.
    this.observe(HomelandMessageDef.HOMELAND_JUMP_TO_SP_BUILDING_BY_ID, this.CloseSelf);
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
    this.curLevel = model.getHomelandLv();
    const isTop = this.curLevel >= model.getMaxHomelandLv();
    const levels = roadLevels();
    this.infoList.updateData(levels);
    // Only the number of entries counts here, as they are all undefined. There is one cell for two
    // levels, rounded up: 5 levels give 3 cells.
    this.loopList.updateData(Array.from({ length: Math.ceil(levels.length / 2) }));
    UIUtils.setIncludeInLayoutVisible(this.nextGr, !isTop);
    UIUtils.setIncludeInLayoutVisible(this.fullLab, isTop);
    // At the top level the list is emptied, because there is nothing left to fulfil.
    this.descList.updateData(isTop ? [] : conditionsOf(this.curLevel));
    // Scrolling waits until after a render, because showLevel reads the position and height of a
    // cell that the lists have only just been told to show. The place is searched by lv, since the
    // index in the road need not equal the level.
    this.scrollOnce(this.infoList, this.curLevel, () =>
      frame.afterRender(() => this.showLevel(levels.findIndex(({ lv }) => lv === this.curLevel)), this),
    );
  }

  /** Scrolls a level to the centre. */
  private showLevel(place: number): void {
    const cell = this.infoList.getElementAt(place);
    if (!cell) return;
    const seen = this.scroller.height;
    // Never below 0, so content that is shorter than the visible part stays at the top.
    const most = Math.max(0, this.roadGr.contentHeight - seen);
    // Puts the middle of the cell in the middle of the visible part, then keeps the result within
    // the scroll range. With y 900, height 100 and 600 visible, the wish is 900 - 250 = 650; if
    // the content is 1200 high, it becomes 600. A cell at y 100 would give -150, which becomes 0.
    this.roadGr.scrollV = Math.min(most, Math.max(0, cell.y + (cell.height - seen) / 2));
  }

  private onClick(): void {
    // conditionsOf puts prosperity first, so a lack of it is reported before any building that is
    // too low. Only one tip is shown, even if several conditions are unmet.
    const missing = conditionsOf(GameModules.HomelandModel.getHomelandLv()).find(({ isUnlock }) => !isUnlock);
    if (!missing) GameModules.HomelandModel.sendHomelandLevelUp();
    else if (missing.id === BuildingAttr.PROSPEROUS) tip(NOT_PROSPEROUS);
    else tip(BUILDING_TOO_LOW, ResDataPath.GetItemNameById(missing.id));
  }
}

export interface HomelandLevelScuessPanel extends HomelandLevelScuessPanelSkin {}
/** Shown when the home has reached a new level. */
export class HomelandLevelScuessPanel extends BaseEuiView {
  static override VIEW_POP_ANIMATION_SHOW = false;

  private cards: readonly number[] = [];

  protected override initUI(): void {
    this._AddClick(this.bgRect, this.CloseSelf);
    this._AddItemClick(this.cardList, this.openBuilding);
  }

  protected override OnOpen(level: number): void {
    const rows = GameModules.Config.HomelandLevelConfig;
    this.levelLab.text = String(level);
    this.attrList.updateData(levelAttributes(level));
    // Each production building shows its level cap before and after. For level 5, the old cap
    // comes from row 4 and the new one from row 5; a missing row counts as 0.
    this.capList.updateData(
      buildingsOf(BuildingType.RESOURCE).map(({ id }) => ({
        desc: text(CAP, ResDataPath.GetItemNameById(id)),
        lastNum: rows?.[level - 1]?.buildingLevelMax ?? 0,
        curNum: rows?.[level]?.buildingLevelMax ?? 0,
      })),
    );
    const cards = unlockedAt(level);
    // Kept in the order of the cards, so that openBuilding can hand the whole group to the detail
    // window along with the tapped building.
    this.cards = cards.map(({ id }) => id);
    UIUtils.setIncludeInLayoutVisible(this.cardGr, cards.length > 0);
    this.cardList.updateData(cards);
    playShowcase([this.titleSp], this.subjectGr, this.panelGr, this.cardGr);
    GameModules.SoundManager?.PlayEffect('effect_realmWin_mp3');
  }

  private openBuilding({ item }: { item: BuildingCard }): void {
    openWindow('HomelandBuildingDetailView', item.id, this.cards);
  }
}

export interface HomelandNewAreaPanel extends HomelandNewAreaPanelSkin {}
/** Shown when a new area of the island is unlocked. */
export class HomelandNewAreaPanel extends BaseEuiView {
  protected override initUI(): void {
    this.popAniTarget = this.contentGr;
    this._AddClick(this.bgRect, this.CloseSelf);
  }
}
