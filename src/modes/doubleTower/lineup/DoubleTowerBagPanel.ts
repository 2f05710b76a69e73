/*
 * Lets the player edit the line-ups by drag and drop and choose the one for the defence. A drop
 * doesn't move cards in the lists: it asks the model for the change, and `refresh` redraws both
 * lists when one of the observed messages arrives. The model's current line-up number decides what
 * is shown and what is defended or shared. The drags are set up once, the selected job is reset at
 * each opening.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { Share } from '../../../core/ids';
import { GameModules } from '../../../core/modules/GameModules';
import { StringUtils } from '../../../core/text/StringUtils';
import { say } from '../../../core/text/say';
import { TextFlowUtils } from '../../../core/text/TextFlowUtils';
import { text } from '../../../core/text/words';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { LayerManager } from '../../../core/view/LayerManager';
import type { DisplayObject, ItemTapEvent } from '../../../engine';
import { CommonDescPop2 } from '../../../ui/popups/bubbles/CommonDescPop';
import { CardDrag, cellAt } from '../../../ui/touch';
import { openWindow, showWayTo } from '../../../ui/windows';
import { DoubleTowerBagHeroCell, DoubleTowerBagHeroCellStateType } from './cells';
import { bagCards, lineupCards } from './lists';
import { LINEUPS } from './rules';

const CHARIOT_HP = 30036359; // 战船生命
const HEROES_HP = 30036360; // 英灵加成
const BRIGHT = 0xcabb93;
const JOBS = [0, 1, 2, 3, 4, 5];

/** Names of the line-ups, for tabs. */
export const lineupNames = (): string[] => [say('阵容一'), say('阵容二'), say('阵容三')].slice(0, LINEUPS);

export interface DoubleTowerBagPanel extends DoubleTowerBagPanelSkin {}
/** Editor of the line-ups. The player drags cards between a line-up and the list of his heroes. */
export class DoubleTowerBagPanel extends BaseEuiView {
  static override IS_FULL = true;
  static override LAYER_LEVEL = LayerManager.UI_Popup;
  static override VIEW_POP_ANIMATION_SHOW = false;

  GetGuideTarget(): Record<number, DisplayObject> {
    return { 1: this.closeBtn };
  }

  protected override initUI(): void {
    this._AddClick(this.closeBtn, this.CloseSelf);
    this._AddClick(this.helpBtn, this.explainHp);
    this._AddClick(this.defenceBox, this.defend);
    this._AddClick(this.shareBtn, this.share);
    showWayTo(this.shareBtn, 'ShareSelectionView');
    this.teamBar.updateData(lineupNames());
    // Tabs count from 0 and line-ups from 1, so the second tab selects line-up 2.
    this._AddItemClick(this.teamBar, ({ itemIndex }: ItemTapEvent) =>
      GameModules.DoubleTowerModel.ChangeBattleTeamId(itemIndex + 1),
    );
    this.jobBar.updateData(JOBS);
    // Another job gives another list, which starts at its top. A refresh by message keeps the
    // scroll position instead.
    this._AddItemClick(this.jobBar, () => this.showOwned(true));
    this.letDrag();
  }

  protected override OnOpen(): void {
    // Has to precede `refresh`, which reads the selected job to fill the list of heroes.
    this.jobBar.selectedIndex = 0;
    this.observe(MessageDef.DOUBLETOWER_EXCHANGEBATTLEHEROID, this.refresh);
    this.observe(MessageDef.DOUBLETOWER_NEW_HERO_RED_UPDATE, this.refresh);
    this.observe(MessageDef.VALHALLA_DETAIL_UPDATE, this.refresh);
    this.refresh();
  }

  private refresh(): void {
    const { DoubleTowerModel: model, Config } = GameModules;
    const index = model.GetBattleTeamId();
    // The life shown is the basic value of the chariot plus the bonus of the heroes. `explainHp`
    // lists the same two parts.
    this.hpLab.text = String((Config.DoubleTowerBaseConfig?.CarBasicHP ?? 0) + model.GetAllHerosAddAttr(1));
    this.defenceBox.selected = model.getDefence() === index;
    this.teamBar.selectedIndex = index - 1;
    this.teamHeroList.updateData(lineupCards(model.GetBattleTeamHeros()));
    this.showOwned();
  }

  private showOwned(fromStart = false): void {
    // Without a selected tab the index finds no entry, and job 0 is used.
    const { cards, owned, all } = bagCards(JOBS[this.jobBar.selectedIndex] ?? 0);
    this.countLab.text = `${owned}/${all}`;
    this.haveHeroList.updateData(cards);
    if (!fromStart) return;
    // A list that is still rolling would move away from the start again.
    this.scroller.stopAnimation();
    this.haveHeroList.scrollH = 0;
  }

  private explainHp(): void {
    const { DoubleTowerModel: model, Config } = GameModules;
    const line = (name: number, value = 0): string => `${text(name)}：${StringUtils.addColor(String(value), BRIGHT)}`;
    const textFlow = TextFlowUtils.generateTextFlow(
      `${line(CHARIOT_HP, Config.DoubleTowerBaseConfig?.CarBasicHP)}\n${line(HEROES_HP, model.GetAllHerosAddAttr(1))}`,
    );
    CommonDescPop2.show({ bindNode: this.helpBtn, textFlow });
  }

  /** One line-up is always used for the defence, so the player can only select another one. */
  private defend(): void {
    const { DoubleTowerModel: model } = GameModules;
    // Restores the tick after a tap on the line-up that already defends. In that case no request
    // is sent.
    this.defenceBox.selected = true;
    if (model.getDefence() !== model.GetBattleTeamId()) model.sendSetDefenceRequest(model.GetBattleTeamId());
  }

  private share(): void {
    const { DoubleTowerModel: model, ShareModel } = GameModules;
    const index = model.GetBattleTeamId();
    // The line-up number is read before the window opens, so a later change of tabs doesn't alter
    // what is shared.
    openWindow('ShareSelectionView', (channel: number) => ShareModel?.sendShareData(Share.Lineup, [index], channel));
  }

  // ---- drag and drop

  private letDrag(): void {
    // The cells are looked up through functions, because each update of the lists can change their
    // children.
    const places = cellAt(() => this.teamHeroList.children as DoubleTowerBagHeroCell[]);
    const have = cellAt(() => this.haveHeroList.children as DoubleTowerBagHeroCell[]);
    const free = (x: number, y: number): DoubleTowerBagHeroCell | undefined => {
      const cell = have(x, y);
      // Cards in other states can neither be lifted from the list nor serve as a target there.
      return cell?.data.state === DoubleTowerBagHeroCellStateType.normal ? cell : undefined;
    };
    // Shared by both drags. Remembers the highlighted cell, so that the highlight can be taken
    // away when the card moves on.
    let marked: DoubleTowerBagHeroCell | undefined;
    const common = {
      // The copy follows the finger while the lifted cell stays in its list with its content
      // hidden.
      copy: ({ data }: DoubleTowerBagHeroCell): DisplayObject => Object.assign(new DoubleTowerBagHeroCell(), { data }),
      lift: (card: DoubleTowerBagHeroCell, isLifted: boolean): void => card.showContent(!isLifted),
      over: (place: DoubleTowerBagHeroCell | undefined, card: DoubleTowerBagHeroCell): void => {
        marked?.showSwapSelected(false);
        // A card above its own place marks nothing, as a drop there would change nothing.
        marked = place === card ? undefined : place;
        marked?.showSwapSelected(true);
      },
    };
    new CardDrag<DoubleTowerBagHeroCell>(this, {
      ...common,
      cardAt: free,
      placeAt: places,
      scroller: this.scroller,
      // Without a place under the card the drop has no effect.
      drop: (_card, place, { id }) => place && this.join(id, place),
    });
    // Drags out of the line-up. Empty places can't be lifted, but they can be targets. A place of
    // the line-up takes precedence over a card in the list.
    new CardDrag<DoubleTowerBagHeroCell>(this, {
      ...common,
      cardAt: (x, y) => {
        const card = places(x, y);
        return card?.data.id ? card : undefined;
      },
      placeAt: (x, y) => places(x, y) ?? free(x, y),
      drop: (_card, place, { id }) => place && this.leave(id, place),
    });
  }

  /** Moves a hero from the list into the line-up. */
  private join(hero: number, place: DoubleTowerBagHeroCell): void {
    const { DoubleTowerModel: model } = GameModules;
    // An empty place has no hero id, and `undefined` tells the model that nobody leaves.
    const outgoing = place.data.id || undefined;
    // A replaced hero passes on his position. On an empty place the newcomer goes to the end: with
    // four heroes he gets position 4, whichever empty place was hit.
    const position = outgoing ? model.GetBattleTeamHeros().indexOf(outgoing) : model.GetBattleTeamHeros().length;
    if (model.IsCanExchange(hero, position, true)) model.ExchangeBattleHero(hero, outgoing);
  }

  /** Called when a hero of the line-up was dropped on another place, or on a hero in the list. */
  private leave(hero: number, { data, parent }: DoubleTowerBagHeroCell): void {
    const { DoubleTowerModel: model } = GameModules;
    // The parent tells the two targets apart. For a card in the list, that hero comes in and the
    // dragged one goes out, so the check uses the position of the dragged hero.
    if (parent !== this.teamHeroList) {
      if (model.IsCanExchange(data.id, model.GetBattleTeamHeros().indexOf(hero), true))
        model.ExchangeBattleHero(data.id, hero);
    } else if (data.id) model.ChangeBattleHeroPos(data.id, hero);
  }
}
