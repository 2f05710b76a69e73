/*
 * Turns an event's option rows into a list of choices, checks each against the current life and
 * the player's items, and hands the chosen one to the manager. The event id passed at opening is
 * the only state kept; the option rows are looked up from it in the config each time the list is
 * built. Whether an option is enabled is worked out when its row is built, so the list must be
 * rebuilt whenever items change. The cells only draw what they are given, and a tap is judged by
 * the row's stored result.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { say } from '../../../core/text/say';
import { text, tip } from '../../../core/text/words';
import { UIUtils } from '../../../core/ui/UIUtils';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import type { ItemTapEvent } from '../../../engine';
import { CostType } from '../../../ui/currency/CostItem';
import type { Stack } from '../../../ui/rows';
import { attrName } from '../parts/attributes';
import { canChoose } from '../rules';
import type { ButtonRow, Condition } from '../tables';
import { AND, NOT_ALLOWED, OR, WHICH_WAY } from '../texts';
import { parseDesc, storyOf, told } from './story';

/**
 * The number is also part of the cell's state name, such as 'type2' for a paid option, so the
 * values must match the states of the skin.
 */
enum OptionType {
  Free = 1,
  Paid = 2,
  Conditional = 3,
}

interface Option {
  id: number;
  type: OptionType;
  enabled: boolean;
  name: string;
  tip: string;
  cost?: Stack[];
}

/**
 * Comparison 0 asks for at least the value, while any other comparison is worded as a maximum:
 * [id, 50, 0] reads "达到50" and [id, 50, 1] reads "不超过50".
 */
const said = ([id, value, comparison]: Condition): string =>
  comparison === 0 ? say('{0}达到{1}', attrName(id), value) : say('{0}不超过{1}', attrName(id), value);

/**
 * A cost decides the type before conditions do. A row with both becomes a paid option with an
 * empty tip, although its conditions still count towards being enabled.
 */
function optionOf(row: ButtonRow): Option {
  const { id, consume, requirePropAnd, requirePropOr } = row;
  const name = told(row, 'name');
  const life = GameModules.RebornSimModel.RebornSimManager.getRoundData();
  // The AND list wins when both lists are filled; the OR list is read only if the AND list is
  // missing or empty.
  const conditions = requirePropAnd?.length ? requirePropAnd : (requirePropOr ?? []);
  if (consume?.length) {
    // Without a life the conditions are tested against no attributes. The items are checked here
    // with false, unlike at a tap, because this runs for every redraw of the list.
    const enabled = canChoose(life?.attr ?? {}, row) && GameModules.ItemModel.checkItemsEnough(consume, false);
    return { id, type: OptionType.Paid, enabled, name, tip: '', cost: [...consume] };
  }
  if (!conditions.length) return { id, type: OptionType.Free, enabled: true, name, tip: '' };
  const word = text(requirePropAnd?.length ? AND : OR);
  return {
    id,
    type: OptionType.Conditional,
    enabled: canChoose(life?.attr ?? {}, row),
    name,
    tip: conditions.map(said).join(word),
  };
}

export interface RebornEventChoice extends RebornEventChoiceSkin {}
/** Window for an event with several options. */
export class RebornEventChoice extends BaseEuiView {
  private event = 0;

  protected override initUI(): void {
    this._AddItemClick(this.list, ({ item }: ItemTapEvent) => this.choose(item));
  }

  /**
   * An event without a group of options closes the window again before any text is set.
   */
  protected override OnOpen(event = 0): void {
    this.event = event;
    this.commonWin.Title = text(WHICH_WAY);
    this.commonWin.notClickMask = true;
    this.commonWin.closeTipLayer.visible = false;
    const { group } = this;
    if (!group) {
      this.CloseSelf();
      return;
    }
    const life = GameModules.RebornSimModel.RebornSimManager.getRoundData();
    // The newest entry of the story is the text the player is now deciding about.
    const now = life && storyOf(life).at(-1);
    this.storyLab.text = now ? parseDesc(now) : '';
    this.descLab.text = told(group, 'text');
    this.showOptions();
  }

  /** The player may have bought what an option costs. */
  protected override playerChanged(): void {
    this.showOptions();
  }

  private get group(): ButtonRow | undefined {
    const { RebornSimEventConfig: events, RebornSimEventButtonConfig: buttons } = GameModules.Config;
    return buttons?.[events?.[this.event]?.relateButton ?? 0];
  }

  private showOptions(): void {
    const buttons = GameModules.Config.RebornSimEventButtonConfig;
    // Ids without a row in the config are dropped, so the list can be shorter than typeValue.
    const rows = (this.group?.typeValue ?? []).map((id) => buttons?.[id]).filter((row) => !!row);
    this.list.updateData(rows.map(optionOf));
  }

  private choose({ id, enabled, cost }: Option): void {
    if (!enabled) {
      // Also shows the player where to get missing items.
      if (cost && !GameModules.ItemModel.checkItemsEnough(cost)) return;
      tip(NOT_ALLOWED);
      return;
    }
    // The window closes at once and does not wait for the outcome of the choice.
    GameModules.RebornSimModel.RebornSimManager.handleEvent(this.event, id);
    this.CloseSelf();
  }
}

export interface RebornEventChoiceCell extends RebornEventChoiceCellSkin {}
export class RebornEventChoiceCell extends ItemRenderer<Option> {
  protected override dataChanged(): void {
    if (!this.data) return;
    const { type, name, tip: condition, enabled, cost } = this.data;
    this.currentState = `type${type}`;
    this.nameLab.text = name;
    // The cell has room for one price, so only the first stack of the cost is shown, though the
    // check covers them all.
    const [price] = cost ?? [];
    this.costItem.visible = !!price;
    if (price) this.costItem.data = { costType: CostType.Prop, costId: price.id, costCount: price.count };
    // An empty condition stays an empty string, which keeps the brackets from appearing on free
    // and paid options.
    this.tipLab.text = condition && say('（需{0}）', condition);
    UIUtils.setGray(this, !enabled, false);
  }
}
