/*
 * Shows the collection of pet kinds, one page per quality, and lets the player claim rewards for
 * kinds already obtained. Everything is worked out from PetConfig and PetModel: the selected tab
 * gives a quality, its rows fill the fixed places of the page, and a tap either claims or opens
 * the detail window. No result is kept between calls, so the view redraws when the model announces
 * a change.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { records } from '../../core/config/rows';
import { GameModules } from '../../core/modules/GameModules';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { say } from '../../core/text/say';
import { text } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { EntryPanel } from '../../ui/books';
import type { Detail } from '../../ui/details';
import type { Stack } from '../../ui/rows';
import { showStanding } from '../../ui/spine';
import { QualityUtil } from '../../ui/values/QualityUtil';
import { openWindow } from '../../ui/windows';
import { elementIconOf, LEVEL, linesOf, nameOf, skillOf } from './describe';
import { mainSkill, type PetRow, rowOf } from './rules';

const DETAIL = 30032315; // 灵宠详情
const OF_QUALITY = 30030033; // 级
const ALL = -1;
/** Element by position; food, which has none, is last. */
const SEQUENCE = [2, 4, 1, 3, 5, 0];
const [PLAIN, SHADOW] = [0xffffff, 0x4d5f58];

const rows = (): PetRow[] => records(GameModules.Config.PetConfig);

/** One-time reward for obtaining a kind. */
const giftOf = (id: number): Stack | undefined => {
  // Undefined covers a kind not obtained yet, one already rewarded and one whose row names no
  // reward, so callers test only the result.
  const { PetModel: model } = GameModules;
  return model.CheckPetUnlock(id) && !model.CheckPetRewarded(id)
    ? rowOf(GameModules.Config, { id })?.atlasReward
    : undefined;
};

/** Qualities from the highest on. */
const qualities = (): number[] => [...new Set(rows().map(({ quality }) => quality))].sort((a, b) => b - a);
const waitsIn = (quality: number): boolean => rows().some((row) => row.quality === quality && giftOf(row.id));

export interface PetHandbookTabBarItem extends PetHandbookTabBarItemSkin {}
/** Tab of a quality, with a red dot for claimable rewards. */
export class PetHandbookTabBarItem extends ItemRenderer<number> {
  protected override dataChanged(): void {
    this.iconImage.source = ResDataPath.GetQualityIconBg(this.data);
    this.redPoint.visible = waitsIn(this.data);
  }
}

interface Shown {
  id: number;
}

export interface PetHandbookNameItem extends PetHandbookNameItemSkin {}
/** A kind in the collection: animated if the player has had it, otherwise a silhouette. */
export class PetHandbookNameItem extends ItemRenderer<Shown> {
  protected override dataChanged(): void {
    const { id } = this.data;
    const row = rowOf(GameModules.Config, { id });
    const isKnown = GameModules.PetModel.CheckPetUnlock(id);
    const gift = giftOf(id);
    this.currentState = isKnown ? 'unlock' : 'lock';
    showStanding(this.spine, ResDataPath.GetSpineShow(row?.appearId));
    this.spine.tint = isKnown ? PLAIN : SHADOW;
    this.elementIcon.source = elementIconOf(row);
    Util.setIncludeInLayoutVisible(this.elementIcon, !!this.elementIcon.source);
    this.nameLabel.text = nameOf({ id });
    this.rewardGroup.visible = !!gift;
    // Items are reused when the page changes, so the picture and count of the previous kind are
    // cleared if there is no gift.
    this.imgIcon.source = gift ? ResDataPath.GetImgByID(gift.id) : '';
    this.labCount.text = String(gift?.count ?? '');
  }
}

export interface PetHandbookView extends PetHandbookViewSkin {}
/** Collection of all pets with a page per quality, and a reward for each first copy. */
export class PetHandbookView extends BaseEuiView {
  static override IS_FULL = true;

  static checkRedPoint = (): boolean => rows().some(({ id }) => giftOf(id));

  private get groups(): PetHandbookNameItem[] {
    return [this.petGroup0, this.petGroup1, this.petGroup2, this.petGroup3, this.petGroup4, this.petGroup5];
  }

  protected override initUI(): void {
    this._AddChange(this.tabBar, () => this.updateUI());
    // The id is read at the tap and not here, because updateUI gives a group another kind when the
    // page changes.
    for (const group of this.groups) this._AddClick(group, () => this.choose(group.data.id));
  }

  protected override OnOpen(): void {
    this.commonWin.Title = say('灵宠图鉴');
    for (const event of [MessageDef.Pet_Handbook_View_Update, MessageDef.PET_DATA_UPDATE])
      this.observe(event, () => this.updateUI());
    // updateUI looks up the quality by the selected index, so tabs and selection are set before it
    // runs.
    this.tabBar.updateData(qualities());
    this.tabBar.selectedIndex = 0;
    this.updateUI();
  }

  private get shown(): PetRow[] {
    // The index counts in the same descending order that filled the tabs: with qualities 1, 2 and
    // 3, index 0 is quality 3.
    const quality = qualities()[this.tabBar.selectedIndex];
    return rows().filter((row) => row.quality === quality);
  }

  private updateUI(): void {
    const { shown } = this;
    const known = shown.filter(({ id }) => GameModules.PetModel.CheckPetUnlock(id));
    // A quality exists only because some row has it, so a valid selection gives at least one row
    // and shown[0] can be read. Two known kinds of five end the label with "2/5".
    this.countLabel.text = `${QualityUtil.getQualityName(shown[0].quality)}${text(OF_QUALITY)} ${known.length}/${shown.length}`;
    for (const [place, group] of this.groups.entries()) {
      // Each place belongs to one element: place 0 looks for type 2, place 5 for type 0. The first
      // matching row is taken.
      const row = shown.find(({ type }) => type === SEQUENCE[place]);
      group.visible = !!row;
      if (row) group.data = { id: row.id };
    }
    // Claiming a reward leaves a tab's data, the quality number, as it was, so the dots are set
    // here on each redraw.
    for (const tab of this.tabBar.children as PetHandbookTabBarItem[]) tab.redPoint.visible = waitsIn(tab.data);
  }

  private choose(id: number): void {
    // A waiting reward takes precedence over the details, and the request carries ALL instead of
    // the tapped id. Kinds not obtained yet have no gift and open the detail window.
    if (giftOf(id)) GameModules.PetModel.sendAtlasReward(ALL);
    else
      openWindow(
        PetHandbookDetailView,
        id,
        this.shown.map((row) => row.id),
      );
  }
}

/** A kind of pet in its initial and its highest state. */
export class PetHandbookDetailView extends EntryPanel {
  protected override describeEntry(id: number, isHighest: boolean): Detail | undefined {
    const row = rowOf(GameModules.Config, { id });
    if (!row) return undefined;
    const most = GameModules.PetModel.getPetLevelMax(row.quality);
    // Without a maximum level, shows the level of the last improvement of the skill.
    const highest = Number.isFinite(most) ? most : (mainSkill(GameModules.Config, id, most)?.petLevel ?? 1);
    // Note, skill and attributes all use this one level, so they describe the same state of the
    // pet.
    const level = isHighest ? highest : 1;
    return {
      title: text(DETAIL),
      figure: ResDataPath.GetSpineShow(row.appearId),
      scale: 1,
      name: nameOf({ id }),
      quality: row.quality,
      mark: elementIconOf(row),
      note: text(LEVEL, level),
      skill: skillOf(id, level),
      attrs: linesOf({ id, level }),
    };
  }
}
