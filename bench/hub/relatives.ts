import { chapters } from '../../content/relativeNetwork/people';

// Times in seconds of somebody who sees a net for the first time.
/** Reading the words on a line, looking at a card of the row, and deciding where a person belongs. */
const [READ, LOOK, THINK] = [1, 0.35, 2.2];
/** Dragging a card to a place, and waiting until a wrong one is back in the row. */
const [DRAG, RETURN] = [1.7, 0.45];
/** How often a careful person is right at once. */
const SURE = 0.85;

export type Guess = (people: number, lines: number, random: () => number) => number;

/** Tries one place after the other. */
export const tries: Guess = (people, _lines, random) => {
  let time = 0;
  for (let left = people; left; left--) {
    const wrong = Math.floor(random() * left);
    time += (wrong + 1) * DRAG + wrong * RETURN;
  }
  return time;
};

/** Reads the net, then looks for a person who fits. */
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
