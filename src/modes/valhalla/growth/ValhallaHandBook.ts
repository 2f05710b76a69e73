/*
 * Presents the collection of hero kinds, grouped by quality, and a detail window for a single
 * kind. heroBook describes entries, groups, rewards and clicks for the general HandBook, and the
 * red dot evaluates the same description without a window. A click opens the detail window, where
 * the player turns through heroes of the same quality and compares the lowest with the highest
 * level. Heroes with a fighter can also be switched to their tower defence values.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { say } from '../../../core/text/say';
import { text } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { Button } from '../../../engine';
import { type Book, bookWaits, EntryPanel, HandBook } from '../../../ui/books';
import { attrLines, type Detail } from '../../../ui/details';
import type { Stack } from '../../../ui/rows';
import { QualityUtil } from '../../../ui/values/QualityUtil';
import { openWindow } from '../../../ui/windows';
import { elementIcon, levelText } from '../heroes/cells';
import { LEGEND, levelLimit, NOBODY, qualityOf, rowOf } from '../heroes/rules';
import { skillOf } from './describe';
import { fighterOf, fighterValue, HeroFighterBox } from './HeroFighterBox';

const OF_QUALITY = 30030033; // 级
const DETAIL = 30036014; // 英灵详情
const ALL = -1;
const FIGURE = 0.6;

const model = () => GameModules.ValhallaModel;

/** One-time reward for obtaining a hero. */
const giftOf = (id: number): Stack | undefined =>
  model().CheckHeroUnlock(id) && !model().CheckHeroRewarded(id)
    ? rowOf(GameModules.Config, id)?.atlasReward
    : undefined;

export interface ValhallaHandBookHeroIcon extends ValhallaHandBookHeroIconSkin {}
/** A hero in the collection; grey if the player never had him. */
export class ValhallaHandBookHeroIcon extends ItemRenderer<number> {
  protected override dataChanged(): void {
    const { data: id } = this;
    // Undefined both before the hero is obtained and after the reward is claimed. In these cases
    // the reward is hidden and its image and count are emptied, so a reused cell keeps nothing of
    // its former hero.
    const gift = giftOf(id);
    this.heroIcon.data = { id };
    Util.setGray(this.heroIcon, !model().CheckHeroUnlock(id));
    this.specialGroup.visible = rowOf(GameModules.Config, id)?.special === 1;
    this.rewardGroup.visible = !!gift;
    this.rewardImg.source = gift ? ResDataPath.GetImgByID(gift.id) : '';
    this.rewardLab.text = String(gift?.count ?? '');
  }
}

/**
 * Built anew on each call, so the window and the red dot work with the current list of heroes.
 */
const heroBook = (): Book<number> => ({
  entries: model().GetValidListId(),
  group: (id) => qualityOf(GameModules.Config, id),
  title: (quality) =>
    QualityUtil.getQualityName(quality) + text(OF_QUALITY) + (quality === LEGEND ? say('（由至尊英灵进阶而成）') : ''),
  cell: 'ValhallaHandBookHeroIcon',
  ...{ columns: 5, height: 178, gap: 10 },
  reward: giftOf,
  // Claims with -1 in place of a hero id, so the request does not depend on the entry that was
  // clicked.
  claim: () => model().sendAtlasReward(ALL),
  open: (id) => void openWindow(ValhallaHandBookDetailView, id),
});

/** Collection of all heroes, with a reward for each first copy. */
export class ValhallaHandBookView extends HandBook {
  static override get NAME(): string {
    return say('英灵图鉴');
  }
  protected override events = [MessageDef.VALHALLA_HANDBOOK_UPDATE, MessageDef.VALHALLA_INFO_UPDATE];
  protected override book = heroBook;

  static checkRedPoint = (): boolean => bookWaits(heroBook());
}

/** Details of a hero kind at its lowest and highest level: `open(ValhallaHandBookDetailView, id)`. */
export class ValhallaHandBookDetailView extends EntryPanel {
  /**
   * Kept while the player turns the pages: a hero without a fighter appears as a card in between,
   * and the next one with a fighter shows the chosen side again.
   */
  private isShowCard = true;
  private readonly fighter = new HeroFighterBox();
  private readonly btnSwitch = new Button();

  protected override initUI(): void {
    super.initUI();
    Object.assign(this.btnSwitch, { skinName: 'PlainButtonSkin', width: 128, height: 58, right: 12, top: 12 });
    this.subjectGroup.addChild(this.btnSwitch);
    this._AddClick(this.btnSwitch, () => {
      this.isShowCard = !this.isShowCard;
      this.redraw();
    });
  }

  /**
   * Opening and resuming take the same path, so new arguments have the same effect on a window
   * that is already there.
   */
  protected override OnOpen(...args: unknown[]): void {
    this.OnResume(...args);
  }

  /** Shows a single hero, or all of his quality. */
  protected override OnResume(...args: unknown[]): void {
    // The defaults replace undefined but not null, which is why a null `isCard` is handled
    // separately below and also means the card side.
    const [id = NOBODY, isCard, isAlone = false] = args as [
      id?: number,
      isCard?: boolean | null,
      isAlone?: boolean | number,
    ];
    this.isShowCard = isCard ?? true;
    const quality = qualityOf(GameModules.Config, id);
    // Keeps the order of the collection, so the pages follow the same sequence as the list of
    // valid heroes.
    const others = model()
      .GetValidListId()
      .filter((one) => qualityOf(GameModules.Config, one) === quality);
    // Reset before super.OnResume, so a new visit starts at the lowest level and not in the state
    // in which the last one ended.
    this.isHighest = false;
    super.OnResume(id, isAlone ? [id] : others);
  }

  protected override describeEntry(id: number, isHighest: boolean): Detail | undefined {
    const { Config: tables } = GameModules;
    const row = rowOf(tables, id);
    if (!row) return undefined;
    // For a hero with 1 to 5 stars, the lowest form has 1 star and level 1; the highest has 5
    // stars and the level limit that belongs to 5 stars.
    const star = isHighest ? row.maxStar : row.minStar;
    const level = isHighest ? levelLimit(tables, row.quality, star) : 1;
    const isFighter = !!fighterOf(id);
    // Set on each description because the button is shared by the pages, and the next hero may
    // have no fighter. Its label names the side that a click leads to.
    this.btnSwitch.visible = isFighter;
    this.btnSwitch.label = this.isShowCard ? say('看斗法') : say('看英灵');
    const about = {
      title: text(DETAIL),
      figure: row.appearId,
      scale: FIGURE,
      name: text(row.name),
      quality: row.quality,
    };
    if (isFighter && !this.isShowCard) {
      this.fighter.show(id, (attribute) => fighterValue(attribute, id, level));
      return { ...about, note: levelText(level), part: this.fighter };
    }
    return {
      ...about,
      mark: elementIcon(id),
      note: `${text(tables.AssetsConfig?.[id]?.desc ?? 0)}\n${say('{0}星', star)} ${levelText(level)}`,
      skill: skillOf(id, star),
      attrs: attrLines(model().CreateCardMaxAttrMap(id, isHighest ? star : NOBODY)),
    };
  }
}
