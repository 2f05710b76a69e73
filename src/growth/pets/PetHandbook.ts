import { MessageDef } from '../../core/bus/MessageDef';
import { records } from '../../core/config/rows';
import { GameModules } from '../../core/modules/GameModules';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { say } from '../../core/text/say';
import { text } from '../../core/text/words';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { type Book, bookWaits, EntryPanel, HandBook } from '../../ui/books';
import type { Detail } from '../../ui/details';
import type { Stack } from '../../ui/rows';
import { QualityUtil } from '../../ui/values/QualityUtil';
import { LEVEL, linesOf, nameOf, skillOf } from './describe';
import { isFood, levelMax, type PetRow, qualityOf, rowOf } from './rules';

const [TITLE, DETAIL, OF_QUALITY] = [30032314, 30032315, 30030033];
const ALL = -1;

const rows = (): PetRow[] => records(GameModules.Config.PetConfig);

/** What waits for whoever has had a kind for the first time. */
const giftOf = (id: number): Stack | undefined => {
  const { PetModel: model } = GameModules;
  return model.CheckPetUnlock(id) && !model.CheckPetRewarded(id)
    ? rowOf(GameModules.Config, { id })?.atlasReward
    : undefined;
};

export interface PetHandbookSlotItem extends PetHandbookSlotItemSkin {}
/** A kind in the hand-book; gray until he has had one. */
export class PetHandbookSlotItem extends ItemRenderer<number> {
  protected override dataChanged(): void {
    const { data: id } = this;
    const row = rowOf(GameModules.Config, { id });
    const isKnown = GameModules.PetModel.CheckPetUnlock(id);
    const gift = giftOf(id);
    this.tile.show({ id, element: row?.type ? ResDataPath.GetElementIcon(row.type) : '', gray: !isKnown });
    this.nameLab.text = nameOf({ id });
    QualityUtil.setLabelQualityStyle(this.nameLab, isKnown ? (row?.quality ?? 0) : 0);
    this.rewardGroup.visible = !!gift;
    this.imgIcon.source = gift ? ResDataPath.GetImgByID(gift.id) : '';
    this.labCount.text = String(gift?.count ?? '');
  }
}

/** All kinds of pets, with a gift for each one that he gets for the first time. */
const petBook = (): Book<number> => {
  const { PetModel: model } = GameModules;
  return {
    entries: rows().map(({ id }) => id),
    // Food stands by itself at the end.
    group: (id) => (isFood(GameModules.Config, { id }) ? 0 : qualityOf(GameModules.Config, { id })),
    title: (quality) => (quality ? QualityUtil.getQualityName(quality) + text(OF_QUALITY) : say('灵食')),
    cell: 'PetHandbookSlotItem',
    columns: 5,
    reward: giftOf,
    claim: () => model.sendAtlasReward(ALL),
    open: (id, all) => void GameModules.ViewManager.open(PetHandbookDetailView, id, all),
  };
};

export class PetHandbookView extends HandBook {
  static override NAME = TITLE;
  protected override events = [MessageDef.Pet_Handbook_View_Update, MessageDef.PET_DATA_UPDATE];
  protected override book = petBook;

  static checkRedPoint = (): boolean => bookWaits(petBook());
}

/** A kind of pet as it comes, and fully grown. */
export class PetHandbookDetailView extends EntryPanel {
  protected override describeEntry(id: number, isHighest: boolean): Detail | undefined {
    const row = rowOf(GameModules.Config, { id });
    if (!row) return undefined;
    const level = isHighest ? levelMax(GameModules.Config, row.quality) : 1;
    return {
      title: text(DETAIL),
      figure: row.appearId,
      scale: 1,
      name: nameOf({ id }),
      quality: row.quality,
      mark: row.type ? ResDataPath.GetElementIcon(row.type) : '',
      note: text(LEVEL, level),
      skill: skillOf(id, level),
      attrs: linesOf({ id, level }),
    };
  }
}
