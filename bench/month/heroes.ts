import type { Gamer } from './Gamer';

const ALL = -1;
const [COMMON, RARE] = [1, 2];
const LINE_UP = 5;
/** With more heroes than this, new weak ones are melted. */
const MANY = 60;
const WEAK = 4;

/** Summons heroes and raises the best ones. */
export function growHeroes(me: Gamer): void {
  const all = () => me.player.valhalla.valhalla;
  me.repeat(10, () =>
    me.ask('valhallaSummon', { pool: COMMON, count: 1, decomposeQuality: all().length > MANY ? WEAK : 0 }),
  );
  me.repeat(10, () => me.ask('valhallaSummon', { pool: RARE, count: 1, decomposeQuality: 0 }));
  // One copy of each hero, the strongest last.
  const ordered = all().toSorted((a, b) => a.id - b.id || a.level - b.level);
  const best = [...new Map(ordered.map((hero) => [hero.id, hero])).values()].slice(-LINE_UP);
  for (const [slot, { uid }] of best.entries()) me.ask('valhallaEquip', { plan: 0, uids: [uid], slots: [slot] }, 0);
  for (const { uid, id } of best) {
    me.repeat(10, () => me.ask('valhallaLevelUp', { uid }));
    const costs = all().flatMap((one) => (one.id === id && one.uid !== uid && !one.lock ? [one.uid] : []));
    if (costs.length) me.ask('valhallaStarUp', { targetUid: uid, costs: costs.slice(0, 5), equipped: [] });
  }
  me.ask('valhallaBook', { id: ALL });
}
