/*
 * Describes the elf collection to the generic book window and draws its cells. Whether a gift
 * waits is worked out in giftOf, which the cell and the book share. Claiming goes to ElfModel,
 * whose update event is the one the view names for its refresh.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { say } from '../../core/text/say';
import { text } from '../../core/text/words';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { type Book, bookWaits, HandBook } from '../../ui/books';
import { type Detail, DetailPanel } from '../../ui/details';
import type { Stack } from '../../ui/rows';
import { QualityUtil } from '../../ui/values/QualityUtil';
import { openWindow } from '../../ui/windows';
import { detailOf } from './describe';
import { TeamFightHeroInfoPanel } from './heroInfo/TeamFightHeroInfoPanel';
import { type Elf, qualityOf, rowOf } from './rules';

const OF_QUALITY = 30030033; // 级

/** One-time reward for obtaining an elf. */
const giftOf = (id: number): Stack | undefined => {
  const { ElfModel: model } = GameModules;
  // Owned, but not yet claimed. After a claim the same call gives undefined, which hides the
  // reward group of the cell.
  const isWaiting = model.CheckHeroUnlock(id) && !model.CheckHeroRewarded(id);
  return isWaiting ? rowOf(GameModules.Config, id)?.atlasReward : undefined;
};

export interface ElfHandBookHeroIcon extends ElfHandBookHeroIconSkin {}
/** An elf in the collection; grey if the player never had it. */
export class ElfHandBookHeroIcon extends ItemRenderer<number> {
  protected override dataChanged(): void {
    const { data: id } = this;
    const gift = giftOf(id);
    this.heroIcon.data = { id, notShowLocation: true };
    this.heroIcon.setGray(!GameModules.ElfModel.CheckHeroUnlock(id));
    this.groupReward.visible = !!gift;
    this.imgRewardIcon.source = gift ? ResDataPath.GetImgByID(gift.id) : '';
    this.labRewardCount.text = String(gift?.count ?? '');
  }
}

const elfBook = (): Book<number> => ({
  entries: GameModules.ElfModel.GetValidListId(),
  group: (id) => qualityOf(GameModules.Config, id),
  title: (quality) => QualityUtil.getQualityName(quality) + text(OF_QUALITY),
  cell: 'ElfHandBookHeroIcon',
  columns: 5,
  height: 180,
  gap: 8,
  reward: giftOf,
  // The request takes no id, so a click on one gift claims the others as well.
  claim: () => GameModules.ElfModel.sendHandbookReward(),
  // Passes a copy of the list and the position in it: id 7 in 3, 7, 9 gives index 1.
  open: (id, all) => void openWindow(TeamFightHeroInfoPanel, [...all], all.indexOf(id)),
});

/** Collection of all elves, with a reward for each first copy. */
export class ElfHandBookView extends HandBook {
  static override get NAME(): string {
    return say('妖灵图鉴');
  }
  protected override events = [MessageDef.ELF_PICK_PANEL_UPDATE];
  /**
   * The function itself is handed over, not its result, so a later call reads the current gifts.
   */
  protected override book = elfBook;

  static checkRedPoint = (): boolean => bookWaits(elfBook());
}

/** Details of an elf of any player. */
export class ElfPickHeroDetailPanel extends DetailPanel<[elf: Elf]> {
  protected override describe(elf: Elf): Detail | undefined {
    // Attributes follow from the id and star of the given elf, not from the player's own record.
    return detailOf(elf, GameModules.ElfModel.getElfCurAttr(elf.id, elf.star), say('妖灵详情'));
  }
}
