/*
 * Fills a two-page guide with one entry per configured combination or effect card. Each page maps
 * its config rows to a common `Entry`, and the list renders these with example cards. The `type`
 * of an entry decides the path: 0 takes example numbers by id and arranges them as a combination,
 * any other value shows a single effect card.
 */
import { records } from '../../../core/config/rows';
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { BaseView } from '../../../core/view/BaseView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { parseMarkup } from '../../../engine';
import { type SystemPage, TabPopup } from '../../../ui/window/SystemWindow';
import { CardLayout } from './cardLayout';
import { HorseRaceCardItem } from './HorseRaceCardItem';

const COMBINATIONS = 20075002; // 牌型
const EFFECTS = 20075003; // 道具牌
const MULTIPLE = 30098027; // {0}倍
/** Example cards of each combination. */
const EXAMPLES: Readonly<Record<number, readonly number[]>> = {
  1: [8],
  2: [8, 8],
  3: [6, 6, 6],
  4: [6, 6, 6, 6],
  5: [3, 4, 5, 6],
  6: [3, 4, 5, 6, 7],
  7: [3, 4, 5, 6, 7, 8],
  8: [3, 4, 5, 6, 7, 8, 9],
  9: [3, 4, 5, 6, 7, 8, 9, 10],
  10: [7, 7, 8, 8],
  11: [7, 7, 8, 8, 9, 9],
  12: [6, 6, 7, 7, 8, 8, 9, 9],
  13: [7, 7, 7, 8, 8, 8],
  14: [7, 7, 7, 8, 8],
};
/**
 * Number printed on the example card of an effect.
 */
const PROP = 8;

interface Entry {
  id: number;
  name: number;
  desc: number;
  /** The effect of a card; 0 for a combination. */
  type: number;
  multiplier?: number;
}

export interface HorseRaceSingleCard extends HorseRaceSingleCardSkin {}
/** A combination or an effect with example cards. */
export class HorseRaceSingleCard extends ItemRenderer<Entry> {
  protected override dataChanged(): void {
    if (!this.data) return;
    const { id, name, desc, type, multiplier } = this.data;
    this.nameInfo.text = text(name);
    this.descInfo.textFlow = parseMarkup(text(desc));
    this.multiLab.text = multiplier ? text(MULTIPLE, multiplier) : '';
    // An id without examples gives an empty group, not an error.
    const numbers = type ? [PROP] : (EXAMPLES[id] ?? []);
    // The renderer can receive other data later, so the cards of the previous entry must go first.
    this.cardGr.removeChildren();
    const cards = numbers.map(() => {
      const card = new HorseRaceCardItem();
      // Fanned cards share one position and differ in rotation, which turns about this anchor.
      // With 52 px it lies at the middle of a card 104 px wide.
      Object.assign(card, { anchorOffsetX: 52, anchorOffsetY: 148, touchEnabled: false });
      return card;
    });
    for (const card of cards) this.cardGr.addChild(card);
    // Also sets the face of each card through `init`; these cards get no `data`, so nothing else
    // would fill them.
    CardLayout.layout(id, type, numbers, cards);
  }
}

abstract class CardPage extends BaseView {
  /**
   * `declare` adds the type alone. A real field could overwrite the list that the skin provides.
   */
  declare list: HorseRaceCardShowPanelSkin['list'];

  constructor() {
    super();
    this.skinName = 'HorseRaceCardShowPanelSkin';
  }

  protected abstract entries(): Entry[];

  protected override OnOpen(): void {
    this.list.updateData(this.entries());
  }
}

export class HorseRaceCardShowPanel extends CardPage {
  static override NAME = COMBINATIONS;
  /**
   * `type` stands after the spread so that it wins over a column of the same name in the row.
   */
  protected entries = (): Entry[] =>
    records(GameModules.Config.HorseRaceCardCombinationConfig).map((row) => ({ ...row, type: 0 }));
}

export class HorseRaceSpecialCardShowPanel extends CardPage {
  static override NAME = EFFECTS;
  /**
   * The row id doubles as the effect type, by which the card finds its icon.
   */
  protected entries = (): Entry[] =>
    records(GameModules.Config.HorseRacePropCardConfig).map((row) => ({ ...row, type: row.id }));
}

/** Explains all combinations and effect cards. */
export class HorseRaceCardShowMainView extends TabPopup {
  protected pages(): SystemPage[] {
    return [{ page: HorseRaceCardShowPanel }, { page: HorseRaceSpecialCardShowPanel }];
  }
}
