/*
 * Develops pets and the souls they carry, by requests that are mostly tried until one is accepted.
 * A negative slot marks a fighting pet: `growPets` fills and upgrades such slots, and `growSouls`
 * gives their pets souls before it sends out idle souls and improves them. The hunt for new souls
 * runs last, and only when its system is unlocked.
 */
import { Item, System } from '../../src/core/ids';
import { bestMaterials } from '../../src/growth/petSouls/rules';
import { nextJoin } from '../../src/growth/pets/rules';
import type { Gamer } from './Gamer';

const ALL = -1;
const EGGS = [24, Item.PetEgg, Item.RarePetEgg];
const GOURDS = [27_021, 27_022, 27_023, 27_024];
const RACES = [1, 2, 3, 4, 5];
/** Pets up to this quality are merged. */
const MERGED = 7;

/** Hatches and merges pets, and lets the best one fight. */
export function growPets(me: Gamer): void {
  for (const id of EGGS) me.repeat(30, () => me.count(id) > 0 && me.ask('petHatch', { id }));
  me.repeat(60, () => {
    // Looks for the next pair anew each time, since the previous merge or feeding has changed the
    // pets.
    const join = nextJoin(me.tables, me.player.pets.pets, MERGED, () => false);
    return join && me.ask(join.kind === 'merge' ? 'petMerge' : 'petFeed', { ...join, matUid: join.uid });
  });
  const { pets } = me.player.pets;
  // A missing pet counts as quality 0. Without pets, the comparison below is 0 > 0, so `best.uid`
  // is not read.
  const qualityOf = (pet?: { id: number }) => me.tables.PetConfig?.[pet?.id ?? 0]?.quality ?? 0;
  const best = pets.toSorted((a, b) => qualityOf(b) - qualityOf(a))[0];
  const fighter = pets.find(({ slot }) => slot < 0);
  // The better pet takes the fighter's own slot, or -1 if nobody fights. Equal quality changes
  // nothing.
  if (qualityOf(best) > qualityOf(fighter)) me.ask('petMove', { uid: best.uid, slot: fighter?.slot ?? -1 });
  for (const { uid, slot } of pets) if (slot < 0) me.ask('petUpgrade', { uid, levels: 100 });
  me.ask('petBook', { id: ALL });
}

/** Lets pets carry souls, sends out the others and hunts for new ones. */
export function growSouls(me: Gamer): void {
  me.ask('petSoulDaily');
  me.ask('petSoulGathered');
  const { souls } = me.player.petSouls;
  const fighters = me.player.pets.pets.filter(({ slot }) => slot < 0);
  // For a fighter without a soul, offers the souls in turn and stops at the first accepted
  // request.
  for (const { uid } of fighters)
    if (!souls.some(({ petUid }) => petUid === uid)) souls.some(({ id }) => me.ask('petSoulSet', { id, uid }));
  // Iterates over a copy, so that requests in the loop cannot disturb it.
  for (const soul of [...souls]) {
    const isOut = Object.values(me.player.petSouls.dispatch).includes(soul.id);
    // Tries one race after the other until the soul may leave.
    if (!isOut) RACES.some((type) => me.ask('petSoulSend', { types: [type], ids: [soul.id] }));
    const items = bestMaterials(me.tables, soul, (id) => me.count(id));
    if (Object.keys(items).length) me.ask('petSoulStarUp', { id: soul.id, items });
  }
  if (souls[0]) me.repeat(10, () => me.ask('petSoulWash', { id: souls[0].id, item: ALL }));
  me.ask('petSoulBook', { id: ALL });
  if (me.has(System.SecondDungeon)) huntSouls(me);
}

function huntSouls(me: Gamer): void {
  me.ask('petSoulWood', { x: 500, y: 500 });
  for (const id of Object.keys(me.tables.PetSoulCallRateConfig ?? {}).map(Number))
    me.repeat(3, () => {
      // Without the item there is no summons, and the undefined result leaves the loop below
      // nothing to catch.
      const called = me.count(id) > 0 ? me.ask('petSoulSummon', { id, trans: 0 }) : undefined;
      // For each summoned position, the gourds are used in list order, up to four of a kind while
      // they last.
      for (const { pos } of called?.summon ?? [])
        for (const gourd of GOURDS)
          me.repeat(4, () => me.count(gourd) > 0 && me.ask('petSoulCatch', { pos, id: gourd }));
      return called;
    });
}
