// Runs inside the game's page.
import { GameModules } from '../../src/core/modules/GameModules';
import { Container, frame } from '../../src/engine';
import type { MapPlayer } from '../../src/modes/rivals/messages';
import { HeadItem } from '../../src/ui/people';

const [PEOPLE, ROUNDS, FRAMES, STEP] = [60, 40, 8, 1000 / 60];
const [X, Y] = [2048, 700];

const pause = (ms: number): Promise<void> => new Promise((done) => setTimeout(done, ms));
/**
 * Sorts the given array in place. With 40 rounds it takes index 20, the upper of the two middle
 * values.
 */
const median = (numbers: number[]): number => numbers.sort((a, b) => a - b)[numbers.length >> 1];
/** Positions distributed evenly over the screen. */
const place = (i: number) => ({ x: X - 300 + 120 * (i % 6), y: Y - 500 + 110 * Math.floor(i / 6) });

/** Median time of a frame in ms while all characters move. */
function time(move: (i: number, shift: number) => void): number {
  // Each round repeats the same movements and yields its average for a frame. The median over the
  // rounds then keeps a single slow round, such as one with a garbage collection, from distorting
  // the result.
  const rounds = Array.from({ length: ROUNDS }, () => {
    const start = performance.now();
    for (let step = 0; step < FRAMES; step++) {
      // The shift stays between -20 and 20 px, and `i` moves the phase, so neighbours are at
      // different points of their swing.
      for (let i = 0; i < PEOPLE; i++) move(i, 20 * Math.sin((step + i) / 9));
      frame.advance(STEP);
    }
    return (performance.now() - start) / FRAMES;
  });
  return median(rounds);
}

/** Frame time of the map: empty, with avatars, and with players. */
export async function measure(): Promise<Record<string, number>> {
  const { CrossRivalModel: event, RaidMgr } = GameModules;
  event.sendMapEnter(event.getCrossRivalCamp(), 0, 0, X, Y);
  await pause(6000);
  const raid = RaidMgr.mCrossRivalRaid!;
  // The keys are copied first because the loop removes entities while it runs. The player's own
  // entity stays, as its data is the pattern for the people below.
  for (const id of [...raid.mEntityList.keys()])
    if (id !== GameModules.ActorModel.actorID) raid.RemoveTeamAndEntity(id);
  await pause(1000);
  const empty = time(() => {});

  const layer = raid.mapViewPart!.mMapEntityView.entityLayer;
  // These use the same places and the same eight avatars as the people below, so the two times
  // differ by what a full character adds to a bare head.
  const heads = Array.from({ length: PEOPLE }, (_, i) => {
    const box = Object.assign(new Container(), place(i));
    const head = Object.assign(new HeadItem(), { data: { id: 11_301 + (i % 8) } });
    box.addChild(head);
    layer.addChild(box);
    return box;
  });
  await pause(3000);
  const bare = time((i, shift) => {
    heads[i].x = place(i).x + shift;
  });
  // The heads must go before the people come, or the last measurement would include both.
  for (const head of heads) head.removeFromParent();

  const own = raid.getMainRole()!.m_Info;
  const people = Array.from({ length: PEOPLE }, (_, i) => {
    const id = `bench${i}`;
    // The spread of the player's own data fills all fields, and the later ones replace what must
    // differ. Camps cycle through 1, 2 and 3, and every third person gets the lower `bloodPer`.
    const person = { ...own, ...place(i), id, name: `修士${i}`, avatar: 11_301 + (i % 8), camp: 1 + (i % 3) };
    raid.CreateRoleMoveTeam({
      ...person,
      bloodPer: i % 3 ? 10_000 : 6000,
      speedUp: 0,
      notHide: true,
    } as unknown as MapPlayer);
    return raid.GetEntity(id)!;
  });
  await pause(3000);
  // Moves them through the entity's own method, by the same shifts as the heads.
  const full = time((i, shift) => people[i].SetPos(place(i).x + shift, place(i).y));
  return { empty, heads: bare, people: full };
}
