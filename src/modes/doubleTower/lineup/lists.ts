import { GameModules } from '../../../core/modules/GameModules';
import { type BagHero, DoubleTowerBagHeroCellStateType } from './cells';
import { PLACES } from './rules';

const { lock, inBattle, normal } = DoubleTowerBagHeroCellStateType;
/** Heroes of this quality are only listed when this system is unlocked. */
const [LEGEND, ASCENT] = [8, 227];

const rowOf = (id: number) => GameModules.Config.ValhallaConfig?.[id] && GameModules.Config.DoubleTowerHeroConfig?.[id];

/** The cards of a line-up. */
export const teamCards = (heroes: readonly number[], more: Partial<BagHero> = {}): BagHero[] =>
  heroes.flatMap((id) => {
    const row = rowOf(id);
    return row ? { id, quality: row.quality, state: normal, ...more } : [];
  });

/** The cards of a line-up for editing, including empty places. */
export function lineupCards(heroes: readonly number[]): BagHero[] {
  const cards = teamCards(heroes, { canDrag: true });
  return [...cards, ...Array.from({ length: Math.max(0, PLACES - cards.length) }, () => ({ id: 0, state: normal }))];
}

/** All heroes of an occupation (0: all): available ones first, then those in the line-up, then those that the player does not own. */
export function bagCards(occupation: number): { cards: BagHero[]; owned: number; all: number } {
  const { DoubleTowerModel: model, ValhallaModel, UnlockSystem, Config } = GameModules;
  const cardsOf = (ids: readonly number[], stateOf: (id: number) => number): BagHero[] =>
    ids
      .flatMap((id) => {
        const row = rowOf(id);
        if (!row || (occupation && row.occupation !== occupation)) return [];
        const state = stateOf(id);
        return { id, quality: row.quality, state, canDrag: state === normal, haveList: true };
      })
      .sort((a, b) => b.state - a.state || b.quality - a.quality);
  const owned = cardsOf(model.GetHaveHeroIds(), (id) => (model.CheckHeroInBattleById(id) ? inBattle : normal));
  const locked = cardsOf(model.GetLockHeroIds(), () => lock);
  const valid = new Set(ValhallaModel.GetValidListId());
  const hasLegends = UnlockSystem.isSystemUnlock(ASCENT);
  const all = Object.values(Config.DoubleTowerHeroConfig ?? {}).filter(
    (row) => row && (!occupation || row.occupation === occupation) && (hasLegends || row.quality < LEGEND),
  );
  return { cards: [...owned, ...locked].filter(({ id }) => valid.has(id)), owned: owned.length, all: all.length };
}
