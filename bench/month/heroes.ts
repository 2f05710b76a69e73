/*
 * Turns a player's heroes into a stronger line-up through requests on `me`: summon, choose, equip,
 * raise, then take apart the surplus. The choice comes after summoning so that new heroes compete
 * too. `all` reads the player's list anew at each call, so later steps see what earlier requests
 * changed.
 */
import { canTakeApart } from '../../src/modes/valhalla/heroes/growing';
import type { Gamer } from './Gamer';

const ALL = -1;
const [COMMON, RARE] = [1, 2];
const LINE_UP = 5;
/** The player takes heroes apart when he has more than this. */
const MANY = 60;

/** Summons heroes and raises the best ones. */
export function growHeroes(me: Gamer): void {
  const all = () => me.player.valhalla.valhalla;
  for (const pool of [COMMON, RARE])
    me.repeat(10, () => me.ask('valhallaSummon', { pool, count: 1, decomposeQuality: 0 }));
  // One copy of each hero, the strongest last.
  const ordered = all().toSorted((a, b) => a.id - b.id || a.level - b.level);
  // A Map keeps the last value of a repeated key, hence the copy with the highest level: levels 1
  // and 4 of id 3 leave level 4. The order stays by id, so the slice takes the five highest ids.
  const best = [...new Map(ordered.map((hero) => [hero.id, hero])).values()].slice(-LINE_UP);
  for (const [slot, { uid }] of best.entries()) me.ask('valhallaEquip', { plan: 0, uids: [uid], slots: [slot] }, 0);
  for (const { uid, id } of best) {
    me.repeat(10, () => me.ask('valhallaLevelUp', { uid }));
    // Only unlocked copies of the same hero serve as material, never the raised one itself.
    const costs = all().flatMap((one) => (one.id === id && one.uid !== uid && !one.lock ? [one.uid] : []));
    if (costs.length) me.ask('valhallaStarUp', { targetUid: uid, costs: costs.slice(0, 5), equipped: [] });
  }
  const isWeak = (uid: number) => !best.some((hero) => hero.uid === uid);
  const others = all().filter((hero) => isWeak(hero.uid) && canTakeApart(me.tables, hero));
  // 64 heroes allow 4 to go. With 58, a bare -2 would make `slice` drop just the last two, so the
  // limit is held at 0.
  const costs = others.map(({ uid }) => uid).slice(0, Math.max(0, all().length - MANY));
  if (costs.length) me.ask('valhallaDecompose', { costs, equipped: [] });
  me.ask('valhallaBook', { id: ALL });
}
