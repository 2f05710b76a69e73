import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { askInTurn } from '../../../ui/popups/warn/questions';
import type { Stack } from '../../../ui/rows';
import { cover } from '../../../ui/values/costs';
import { substitutes } from '../rules';

const TAKES_GENERAL = 30095038;

/** Asks before general pieces are used for an elf; `key` is what the player can mute. What is short is named, with the ways to it. */
export function payForElf(id: number, costs: readonly Stack[], key: string, then: () => void): void {
  const { ItemModel: items, Config: tables } = GameModules;
  const { missing, replaced } = cover(costs, (item) => items.GetItemCount(item), substitutes(tables, id));
  const [short] = missing;
  if (short) items.checkItemEnough(short.id, short.count + items.GetItemCount(short.id));
  else askInTurn([replaced > 0 && { text: text(TAKES_GENERAL), key }], then);
}
