/*
 * Presents the kinds of bloodlines as a collection with rewards. `bloodlineBook` describes
 * entries, groups, rewards and actions as data for the shared `HandBook`, while the icon and the
 * detail view each present one kind by its id. Ownership and claimed rewards come from
 * `BloodlineModel`, the rest from the config tables. The book and the icon both ask `giftOf`, so
 * they agree on which rewards are waiting.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { say } from '../../core/text/say';
import { text } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { type Book, bookWaits, EntryPanel, HandBook } from '../../ui/books';
import type { Detail } from '../../ui/details';
import type { Stack } from '../../ui/rows';
import { QualityUtil } from '../../ui/values/QualityUtil';
import { openWindow } from '../../ui/windows';
import { linesOf, nameOf, skillLooks, tierText } from './describe';
import { gradeAttributes, kindsOf, qualityOf, rowOf, slotsOf } from './rules';

const DETAIL = 30036639; // 血脉详情
const OF_QUALITY = 30030033; // 级

/** One-time reward for obtaining a kind. */
const giftOf = (id: number): Stack | undefined => {
  const { BloodlineModel: model } = GameModules;
  // A reward waits only between unlocking and claiming; before and after that the result is
  // undefined.
  const isWaiting = model.checkBloodlineUnlock(id) && !model.checkBloodlineRewarded(id);
  return isWaiting ? rowOf(GameModules.Config, { id })?.atlasReward : undefined;
};

export interface BloodlineHandBookIcon extends BloodlineHandBookIconSkin {}
/** A kind in the collection; grey if the player never had it. */
export class BloodlineHandBookIcon extends ItemRenderer<number> {
  protected override dataChanged(): void {
    const { data: id } = this;
    const isKnown = GameModules.BloodlineModel.checkBloodlineUnlock(id);
    const gift = giftOf(id);
    this.pictureImg.source = ResDataPath.getBloodlineHandBookImg(id);
    this.nameLab.text = nameOf({ id });
    // An unknown kind gets the style of quality 0 instead of its own.
    QualityUtil.setLabelQualityStyle(this.nameLab, isKnown ? qualityOf(GameModules.Config, { id }) : 0);
    Util.setGray(this.iconGroup, !isKnown);
    this.rewardGroup.visible = !!gift;
    this.rewardImg.source = gift ? ResDataPath.GetImgByID(gift.id) : '';
    this.rewardLab.text = String(gift?.count ?? '');
  }
}

/** Collection of all bloodlines, with a reward for each first copy. */
const bloodlineBook = (): Book<number> => ({
  entries: kindsOf(GameModules.Config).map(({ id }) => id),
  // Entries are plain ids, so the quality for the grouping is looked up in the tables each time.
  group: (id) => qualityOf(GameModules.Config, { id }),
  title: (quality) => QualityUtil.getQualityName(quality) + text(OF_QUALITY),
  cell: 'BloodlineHandBookIcon',
  columns: 5,
  height: 168,
  reward: giftOf,
  // Takes no id, because one request claims the rewards of all waiting kinds.
  claim: () => GameModules.BloodlineModel.sendPicReward(),
  open: (id, all) => void openWindow(BloodlineHandBookDetailView, id, all),
});

export class BloodlineHandBookView extends HandBook {
  static override NAME = () => say('血脉图鉴');
  /**
   * The model sends this message when a kind is unlocked, when rewards are claimed and when all
   * data is replaced, which are the changes that affect `giftOf`.
   */
  protected override events = [MessageDef.BLOODLINE_HANDBOOK_UPDATE];
  protected override book = bloodlineBook;

  /**
   * Builds its own book, so the check works without an open window.
   */
  static checkRedPoint = (): boolean => bookWaits(bloodlineBook());
}

/** Details of a kind at its first and its highest tier. */
export class BloodlineHandBookDetailView extends EntryPanel {
  protected override isHighest = true;

  protected override describeEntry(id: number, isHighest: boolean): Detail | undefined {
    const tables = GameModules.Config;
    const row = rowOf(tables, { id });
    // An id without a table row has no details to show.
    if (!row) return undefined;
    // The number of slots for the quality serves as the highest tier: a quality with 8 slots is
    // shown at tier 8, or at tier 0 for the first view. Skills, note and attributes below all use
    // this one value.
    const tier = isHighest ? slotsOf(tables, row.quality) : 0;
    return {
      title: text(DETAIL),
      figure: row.appearId,
      scale: 1,
      name: nameOf(row),
      quality: row.quality,
      mark: ResDataPath.GetElementIcon(row.type),
      note: tierText(tier),
      skills: { entries: skillLooks(id, tier) },
      attrs: linesOf(gradeAttributes(tables, row.quality, tier)),
    };
  }
}
