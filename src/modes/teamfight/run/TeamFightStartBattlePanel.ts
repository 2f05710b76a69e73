/*
 * Lets the player look through the line-ups and start a run with one of them. Opening and tapping
 * a tab both go through `show`, which stores the choice in the tab bar, the model and the panel
 * together, so the window reopens on the line-up last viewed. Starting sends that choice and
 * closes the window.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { say } from '../../../core/text/say';
import { text } from '../../../core/text/words';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import type { DisplayObject, ItemTapEvent } from '../../../engine';
import { openWindow } from '../../../ui/windows';
import type { HeroCellData } from '../show/icons/TeamFightHeroCell';
import { DECKS, TeamFightEquipItemType } from './rules';

const TITLE = 30094079; // 选择阵容
const names = (): string[] => [say('阵容一'), say('阵容二'), say('阵容三')];

/** The card of a hero as line-ups show it. */
export const deckCard = (id: number): HeroCellData => ({
  id,
  type: TeamFightEquipItemType.hero,
  level: 1,
  isShowcostData: true,
  isNotShowCostStatus: true,
});

export interface TeamFightStartBattlePanel extends TeamFightStartBattlePanelSkin {}
/** Selects the line-up for a new run. */
export class TeamFightStartBattlePanel extends BaseEuiView {
  private deck = 0;

  GetGuideTarget(): Record<number, DisplayObject> {
    return { 1: this.battleBtn };
  }

  protected override initUI(): void {
    // There are three names, but only as many tabs as the game has line-ups.
    this.tabbar.updateData(names().slice(0, DECKS));
    this._AddItemClick(this.tabbar, ({ itemIndex }: ItemTapEvent) => this.show(itemIndex));
    this._AddItemClick(this.list, ({ item }: ItemTapEvent) => {
      const { id, level } = item as HeroCellData;
      // The tapped card's own level goes along; for cards made by `deckCard` this is 1.
      openWindow('TeamFightHeroInfoPanel', [id], 0, true, level);
    });
    this._AddClick(this.battleBtn, this.start);
  }

  protected override OnOpen(): void {
    this.commonWin.Title = text(TITLE);
    this.show(GameModules.TeamFightModel.nowDeckId);
  }

  private show(deck: number): void {
    const { TeamFightModel: model, Config } = GameModules;
    this.deck = this.tabbar.selectedIndex = model.nowDeckId = deck;
    // Ids without a hero in the config are left out, as no card could be drawn for them; a line-up
    // not yet set gives an empty list.
    const heroes = (model.getBattleTeamHeros(deck) ?? []).filter((id) => Config.TeamFightHeroConfig?.[id]);
    this.list.updateData(heroes.map(deckCard));
  }

  private start(): void {
    GameModules.TeamFightModel.sendOneRoundItem(this.deck);
    this.CloseSelf();
  }
}
