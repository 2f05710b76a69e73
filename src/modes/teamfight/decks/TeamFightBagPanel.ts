/*
 * The panel shows the chosen line-up above the player's elf collection and lets cards be dragged
 * between them. The model owns both the line-ups and the chosen deck number; the panel reads them
 * anew for each update and keeps only the filter itself. A drop ends in `exchange`, which checks
 * the change through `withFighter` and sends it to the model. The lists are not altered by the
 * drop but refilled when an observed message arrives.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { say } from '../../../core/text/say';
import { tip } from '../../../core/text/words';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { LayerManager } from '../../../core/view/LayerManager';
import type { DisplayObject, ItemTapEvent } from '../../../engine';
import { type ElfFilter, ElfSortSelectType, passes } from '../../../growth/elves/filter';
import { CardDrag, cellAt } from '../../../ui/touch';
import { openWindow } from '../../../ui/windows';
import { DECKS } from '../run/rules';
import {
  type TeamFightBagPanelElfHeroIcon,
  type TeamFightBagPanelHeroCell,
  TeamFightBagPanelStateType,
  TeamFightHeroIcon,
} from '../show/icons/TeamFightHeroIcon';
import { pricesOf, withFighter } from './decks';

const { lock, inBattle, normal } = TeamFightBagPanelStateType;
const TOO_MANY = 30094044; // 这个费用的妖灵已达上限，只能替换同费的妖灵
const { team, location, fee } = ElfSortSelectType;
/**
 * The tab position doubles as the deck id, so the order of these names matters. DECKS can shorten
 * the list but not extend it beyond three.
 */
const decks = (): string[] => [say('阵容一'), say('阵容二'), say('阵容三')].slice(0, DECKS);
type Card = TeamFightBagPanelHeroCell | TeamFightBagPanelElfHeroIcon;

export interface TeamFightBagPanelTipItem extends TeamFightBagPanelTipItemSkin {}
/** Number of heroes of a price in the line-up, and its maximum. */
export class TeamFightBagPanelTipItem extends ItemRenderer<ReturnType<typeof pricesOf>[number]> {
  protected override dataChanged(): void {
    const { cost, nowNum, maxNum } = this.data;
    this.costLab.text = String(cost);
    this.numLabel.text = `${nowNum}/${maxNum}`;
    // With a maximum of 3, a count of 4 is over, 3 is full and 2 is normal. Being over is possible
    // because a line-up may exceed a limit that was lowered later.
    this.currentState = nowNum > maxNum ? 'over' : nowNum === maxNum ? 'full' : 'normal';
  }
}

export interface TeamFightBagPanel extends TeamFightBagPanelSkin {}
/** Editor of the line-ups, whose elves are sold in the shop of a run. Drag cards between the line-up and the player's elves. */
export class TeamFightBagPanel extends BaseEuiView {
  static override IS_FULL = true;
  static override LAYER_LEVEL = LayerManager.UI_Popup;
  static override VIEW_POP_ANIMATION_SHOW = false;

  /**
   * The sort window receives this very array and its callback brings no values, so choices take
   * effect only if the array or its entries are changed in place.
   */
  private sortData: ElfFilter[] = [];

  GetGuideTarget(): Record<number, DisplayObject> {
    return { 1: this.closeBtn };
  }

  protected override initUI(): void {
    this._AddClick(this.closeBtn, this.CloseSelf);
    this._AddClick(this.illusBtn, () => openWindow('TeamFightHandBookMainWin'));
    this._AddClick(this.btnSort, this.onClickSort);
    this.tarbar.updateData(decks());
    this._AddItemClick(this.tarbar, ({ itemIndex }: ItemTapEvent) => this.tabClick(itemIndex));
    this.letDrag();
  }

  protected override OnOpen(): void {
    this.sortData = [team, location, fee].map((type) => ({ type, id: 0 }));
    this.observe(MessageDef.TEAMFIGHT_EXCHANGEBATTLEHEROID, this.updateList);
    this.observe(MessageDef.TEAMFIGHT_NEW_HERO_RED_UPDATE, this.updateList);
    this.observe(MessageDef.TEAMFIGHT_INFO_UPDATE, this.updateList);
    this.tarbar.selectedIndex = this.deck;
    this.updateList();
  }

  private get deck(): number {
    return GameModules.TeamFightModel.nowDeckId;
  }

  private get lineup(): readonly number[] {
    return GameModules.TeamFightModel.getBattleTeamHeros(this.deck) ?? [];
  }

  private tabClick(deck: number): void {
    GameModules.TeamFightModel.nowDeckId = deck;
    this.updateList();
  }

  private onClickSort(): void {
    // The filtered list may be much shorter, so scrolling returns to the top before it is
    // refilled.
    const picked = (): void => {
      this.haveHeroList.scrollH = 0;
      this.updateList();
    };
    this.btnSort.selected = true;
    openWindow('ElfSortSelectPanel', this.btnSort, this.sortData, picked, () => (this.btnSort.selected = false));
  }

  // ---- display

  private updateList(): void {
    const { ElfModel: elves, Config: tables } = GameModules;
    // Ids without elf data are dropped here, so a card's position in the list can differ from its
    // index in the line-up. This is why drops are resolved by id.
    const own = this.lineup.flatMap((id) => elves.getElfDataById(id) ?? []);
    this.teamHeroList.updateData(own.map(({ id, star }) => ({ id, star, state: normal, isShowFee: true })));
    this.haveHeroList.updateData(this.getHaveListData());
    this.tipsList.updateData(pricesOf(tables, this.lineup));
    const all = Object.keys(tables.ElfConfig ?? {}).length;
    // The total counts the whole elf table and ignores the filter, so it can exceed the number of
    // cards listed.
    this.haveHeroCountLabel.text = `${elves.getInfo()?.elfData.length ?? 0}/${all}`;
  }

  /** Free elves first, then those in the line-up, then those not owned yet; best first within each. */
  private getHaveListData() {
    const { ElfModel: elves, Config: tables } = GameModules;
    // Returns one entry or none, for use with flatMap. An elf needs a row in both tables and must
    // pass the filter; the quality comes from the ElfConfig row.
    const card = (id: number, star: number, state: TeamFightBagPanelStateType) => {
      const row = tables.TeamFightHeroConfig?.[id] && tables.ElfConfig?.[id];
      return row && passes(tables, this.sortData, id)
        ? [{ id, star, state, quality: row.quality, isShowFee: true, notShowLevel: state === lock }]
        : [];
    };
    const { lineup } = this;
    const own = elves.getInfo()?.elfData ?? [];
    return [
      ...own.flatMap(({ id, star }) => card(id, star, lineup.includes(id) ? inBattle : normal)),
      ...elves.getLockElfIds().flatMap((id) => card(id, 0, lock)),
    ].sort((a, b) => b.state - a.state || b.quality - a.quality);
  }

  // ---- drag and drop

  private letDrag(): void {
    const places = cellAt(() => this.teamHeroList.children as TeamFightBagPanelHeroCell[]);
    const have = cellAt(() => this.haveHeroList.children as TeamFightBagPanelElfHeroIcon[]);
    // Cards already in the line-up or not owned are neither picked up nor accepted as targets.
    const free = (x: number, y: number): TeamFightBagPanelElfHeroIcon | undefined => {
      const cell = have(x, y);
      return cell?.data.state === normal ? cell : undefined;
    };
    // Shared by both drags below, so the previous mark is removed whichever of them set it.
    let marked: Card | undefined;
    const common = {
      copy: ({ data: { id, star } }: Card): DisplayObject => {
        const copy = new TeamFightHeroIcon();
        copy.data = { id, star, isShowFee: true, notShowName: true };
        return copy;
      },
      lift: (card: Card, isLifted: boolean): void => card.showContent(!isLifted),
      // The old mark goes before the new one is set, and leaving all places clears it. A card is
      // not marked as a target for itself.
      over: (place: Card | undefined, card: Card): void => {
        marked?.showSwapSelected(false);
        marked = place === card ? undefined : place;
        marked?.showSwapSelected(true);
      },
    };
    // From the collection to the line-up: the card under the pointer is the one replaced.
    new CardDrag<Card>(this, {
      ...common,
      cardAt: free,
      placeAt: places,
      scroller: this.scroller,
      drop: (_card, place, held) => place && this.exchange(place.data.id, held.id),
    });
    new CardDrag<Card>(this, {
      ...common,
      cardAt: places,
      // The line-up is tried first; only if no slot is hit does a free card of the collection
      // count as the target.
      placeAt: (x, y) => places(x, y) ?? free(x, y),
      drop: (_card, place, held) => {
        if (!place) return;
        const { id } = place.data;
        // The first argument of `exchange` must be in the line-up. On another slot, both are, and
        // they swap: dropping 31 on 11 turns [11, 12, 31] into [31, 12, 11]. On a free card, the
        // held one leaves, hence the reversed order.
        if (this.isOwnPlace(place)) this.exchange(id, held.id);
        else this.exchange(held.id, id);
      },
    });
  }

  private isOwnPlace(card: Card): boolean {
    return card.parent === this.teamHeroList;
  }

  /** Replaces an elf of the line-up. */
  private exchange(before: number, after: number): void {
    const { lineup } = this;
    const place = lineup.indexOf(before);
    // The line-up is read at the time of the drop, so the elf to replace may no longer be in it.
    // Dropping a card on itself sends nothing.
    if (place < 0 || before === after) return;
    const changed = withFighter(GameModules.Config, lineup, place, after);
    if (changed) GameModules.TeamFightModel.sendDeckIndex(this.deck, changed);
    else tip(TOO_MANY);
  }
}
