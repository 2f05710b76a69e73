import { join } from 'node:path';
import { CACHE } from '../cache';

/** A player with a whole client. */
export const PERSON = 'sandbox/testing/together/Person.ts';
/**
 * The client in one file. Each import of it with another query, such as "?2", runs all its modules again, so that several clients can meet in
 * one process.
 */
export const PERSON_FILE = join(CACHE, 'tests/together/sandbox.testing.together.Person.mjs');
