/*
 * Keeps the line-ups of the team fight filled and valid. Both exported functions work on
 * `player.teamFight.decks`: one completes the line-ups from the elves that the player owns, after
 * adding guests if these are too few, and the other stores a line-up chosen by the client. An elf
 * counts as a fighter only if the hero table gives it a cost above zero.
 */
import { DECK, DECKS, keepsLimits } from '../../src/modes/teamfight/run/rules';
import type { Context } from '../core/Context';
import { Refusal } from '../core/Feature';
import { ids, whole } from '../core/fields';
import { give } from '../items/counts';
import { sendLetter } from '../mail';
import { isOpen } from './state';

const costOf = (context: Context, id: number): number => context.tables.TeamFightHeroConfig?.[id]?.[1]?.cost ?? 0;

const owned = ({ player }: Context): number[] => player.elves.owned.map(({ id }) => id);
const fighters = (context: Context): number[] => owned(context).filter((id) => costOf(context, id) > 0);

/** Returns the line-up, with free places filled by the best possible heroes. */
function filled(context: Context, deck: readonly number[], ids: readonly number[]): number[] {
  const full = deck.filter((id) => ids.includes(id));
  // Takes candidates in the order of `ids`, so the caller's sorting decides who is preferred. One
  // that breaks a limit is skipped and the next one is tried.
  for (const id of ids)
    if (full.length < DECK && !full.includes(id) && keepsLimits(context.tables, [...full, id])) full.push(id);
  return full;
}

/** Gives elves to a player who has too few for a line-up, lowest quality first. */
function invite(context: Context, best: readonly number[]): void {
  const others = Object.keys(context.tables.TeamFightHeroConfig ?? {})
    .map(Number)
    .filter((id) => !best.includes(id) && context.row('ElfConfig', id))
    .sort((a, b) => costOf(context, a) - costOf(context, b));
  const known = filled(context, [], best);
  // Own heroes stay in front, so everything after them is new. If the own ones fill the line-up,
  // nothing is left and no letter is sent.
  const guests = filled(context, known, [...known, ...others]).slice(known.length);
  if (!guests.length) return;
  const goods = guests.map((id) => ({ id, count: 1 }));
  give(context, goods);
  sendLetter(context, {
    title: '妖灵结伴而来',
    text: `听说你要参加妖灵大战，${guests.length}只妖灵结伴来投。去「阵容」里看看它们吧。`,
    goods: [],
  });
}

/** Fills empty places in all line-ups. Returns whether anything changed. */
export function fillDecks(context: Context): boolean {
  if (!isOpen(context)) return false;
  const { decks } = context.player.teamFight;
  const byCost = (): number[] => fighters(context).sort((a, b) => costOf(context, b) - costOf(context, a));
  invite(context, byCost());
  // Read again, because `invite` may have added elves.
  const best = byCost();
  let hasChanged = false;
  for (let deck = 0; deck < DECKS; deck++) {
    const before = (decks[deck] ?? []).filter((id) => best.includes(id));
    if (before.length >= DECK) continue;
    decks[deck] = filled(context, before, best);
    hasChanged ||= decks[deck].length > before.length;
  }
  return hasChanged;
}

export function setDeck(context: Context, deck: unknown, heroes: unknown): { deck: number; ids: number[] } {
  const { decks } = context.player.teamFight;
  const place = whole(deck, 0, DECKS - 1);
  const wanted = ids(heroes, DECK);
  const known = fighters(context);
  // A line-up may be exchanged but not shortened: with four heroes in place, three are refused.
  // Both checks come before the assignment, so a refusal leaves the old line-up.
  if (!wanted.length || wanted.length < (decks[place]?.length ?? 0) || wanted.some((id) => !known.includes(id)))
    throw new Refusal('阵容中有不能出战的妖灵');
  if (!keepsLimits(context.tables, wanted, decks[place])) throw new Refusal('同一费用的妖灵太多了');
  decks[place] = wanted;
  return { deck: place, ids: wanted };
}
