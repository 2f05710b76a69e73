import { chapters } from '../../content/relativeNetwork/people';

/**
 * Times in seconds of a player who sees a network for the first time: reading the text on a line, looking at a card,
 * and deciding on a person.
 */
const [READ, LOOK, THINK] = [1, 0.35, 2.2];
/** Time in seconds for dragging a card, and for the return of a wrong one. */
const [DRAG, RETURN] = [1.7, 0.45];
/** Probability that a careful player is right at the first attempt. */
const SURE = 0.85;

export type Guess = (people: number, lines: number, random: () => number) => number;

/** Tries one position after the other. */
export const tries: Guess = (people, _lines, random) => {
  let time = 0;
  for (let left = people; left; left--) {
    const wrong = Math.floor(random() * left);
    time += (wrong + 1) * DRAG + wrong * RETURN;
  }
  return time;
};

/** Reads the whole network first and then looks for a matching person. */
export const reads: Guess = (people, lines, random) => {
  let time = lines * READ;
  for (let left = people; left; left--) {
    time += random() * left * LOOK + THINK + DRAG;
    if (left > 1 && random() > SURE) time += RETURN + THINK + DRAG;
  }
  return time;
};

export function playRelatives(chapter: number, guess: Guess, random: () => number): { won: boolean; time: number } {
  const { seconds, people } = chapters[chapter - 1];
  const pairs = people.flatMap(([, , , , , links], i) =>
    Object.keys(links).map((other) => [i + 1, Number(other)].sort((a, b) => a - b).join()),
  );
  const time = guess(people.length, new Set(pairs).size, random);
  return { won: time <= seconds, time };
}
