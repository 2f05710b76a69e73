/*
 * Plays a whole life without a server. It collects entries, spreads the talent points, lets `bear`
 * create the life and then calls `act` until the life stops. The caller's memory array links the
 * lives: events take answered options out of it, and the options to remember are added at the end.
 */
import { type AttrMap, type LifeRecord, RoundState } from '../../src/modes/rebornSim/messages';
import { canChoose, mainAttributes, type SomeTables, scoreOf, spread } from '../../src/modes/rebornSim/rules';
import { pick } from '../core/pick';
import { act, addEntry, bear, firstAttributes, type HiddenLife, type Memory, offerEntries, talentPoints } from './life';

interface Start {
  chapter: number;
  /** Lives since the last victory. */
  lost: number;
  memory: Memory;
  past?: readonly LifeRecord[];
}

/** Lives a life as a simple player does: the rarest talent, points by chance, and any option that is allowed. */
export function playLife(
  tables: SomeTables,
  { chapter, lost, memory, past }: Start,
  random: () => number,
): HiddenLife & { score: number; isWon: boolean } {
  const entries: number[] = [];
  const attr: AttrMap = firstAttributes(tables);
  const rows = tables.RebornSimBornEntryConfig;
  const { initialEntryChooseTime = 0, victoryScore = 0 } = tables.RebornSimChapterConfig?.[chapter] ?? {};
  while (entries.length < initialEntryChooseTime) {
    const offered = offerEntries(tables, entries, random);
    // The sort is stable, so among equal qualities the one offered first is taken.
    const [best] = offered.toSorted((a, b) => (rows?.[b]?.quality ?? 0) - (rows?.[a]?.quality ?? 0));
    entries.push(best);
    addEntry(attr, rows?.[best]);
  }
  const main = mainAttributes(tables);
  const cap = tables.RebornSimBaseConfig?.maxTalentPointPerType ?? 0;
  // Both ends are included: for 2 to 4, a draw of 0.99 gives 2 + floor(2.97) = 4.
  const between = (low: number, high: number): number => low + Math.floor(random() * (high - low + 1));
  for (const [i, points] of spread(talentPoints(tables, lost), main.length, cap, between).entries())
    attr[main[i]] = (attr[main[i]] ?? 0) + points;
  const life = bear(tables, { chapter, bag: 0, attr, entries, memory, past }, random);
  const { data } = life;
  while (data.roundState === RoundState.Living) {
    const buttons = tables.RebornSimEventButtonConfig;
    const group = buttons?.[tables.RebornSimEventConfig?.[data.currentEvent]?.relateButton ?? 0];
    const isFree = (id: number): boolean => !buttons?.[id]?.consume?.length;
    // Options that consume something are left out, because `act` leaves the cost to its caller and
    // nobody pays here.
    const options = group?.typeValue?.filter((id) => isFree(id) && canChoose(data.attr, buttons?.[id] ?? {})) ?? [];
    // Events without a choice need no option. A choice with no usable option is refused by `act`,
    // and the break prevents an endless loop.
    if (!act(tables, life, { option: options.length ? pick(random, options) : undefined }, memory, random)) break;
  }
  // Done after the life, so that a choice is answered in a later life and not in this one.
  for (const id of Object.values(data.eventButtonMap))
    if (tables.RebornSimEventButtonConfig?.[id]?.isRemembered && !memory.includes(id)) memory.push(id);
  const score = scoreOf(tables, data.attr);
  // Only the score decides: a character who died can still have won.
  return { ...life, score, isWon: score >= victoryScore };
}
