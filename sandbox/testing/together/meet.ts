import { builtTables } from '../../../tools/build/tables';
import { PERSON_FILE } from '../../../tools/tests/people';
import { chanceFrom } from '../../chance';
import { Server } from '../../core/Server';
import { features } from '../../features';
import { DELAY, fixTime, passTime } from '../playing';
import type { Meeting, Person } from './Person';

/** Starts a server, and for each name a player of this level with a client of his own. All run in this program, on one simulated clock. */
export async function meet(level: number, ...names: string[]) {
  fixTime();
  const server = new Server({
    features,
    address: '127.0.0.1:1',
    tables: builtTables(),
    now: () => Date.now(),
    random: chanceFrom(1),
  });
  const meeting: Meeting = {
    server,
    clients: [],
    pass: (seconds, pictures) => passTime(server, meeting.clients, seconds, pictures),
  };
  /** Another player enters, or one of them on a second device. */
  const join = async (name: string): Promise<Person> => {
    // With its own query, each client gets its own modules.
    const modules: typeof import('./Person') = await import(
      /* @vite-ignore */ `${PERSON_FILE}?${meeting.clients.length}`
    );
    server.delay = 0;
    const person = await modules.Person.enter(meeting, name, level);
    server.delay = DELAY;
    return person;
  };
  const people: Person[] = [];
  for (const name of names) people.push(await join(name));
  return { ...meeting, people, join };
}
