/*
 * Expands five animal lines into a table of pet looks, keyed by figure name, next to a small table
 * of food pets. Each line is crossed with QUALITIES, and the position in that list picks the
 * colours, decides when the tail and eyes change, and sets the number of extras and the size. The
 * helpers at the end do not use these tables: they take a finished effect figure and add stretched
 * copies of its a_1 clip under new names.
 */
import type { BeastLooks } from './beast';
import type { Clip, Figure } from './figure';
import type { FloaterLooks } from './floater';

/**
 * Taken from BeastLooks itself, so grows accepts exactly the features that the looks of a beast
 * allow. The list is optional there, hence NonNullable before the element type is read.
 */
type Extra = NonNullable<BeastLooks['extras']>[number];

/**
 * The fur and mark inherited from BeastLooks are replaced for each pet by an entry of furs and
 * marks, so these two lists decide the colours.
 */
interface Line extends BeastLooks {
  /** Fur from the plainest to the noblest. */
  furs: readonly string[];
  /**
   * Read with the same index as furs. Both lists need one entry for each entry of QUALITIES,
   * otherwise the last pets get undefined as a colour.
   */
  marks: readonly string[];
  /** Features that are added with each quality. */
  grows: readonly Extra[];
}

/** The pets of metal, wood, water, fire and earth. Each line is one kind of animal that becomes more impressive with its quality. */
const lines: readonly Line[] = [
  {
    fur: '',
    mark: '',
    belly: '#fff8e8',
    ears: 'round',
    tail: 'thin',
    face: 'muzzle',
    coat: 'stripes',
    iris: '#c98a1e',
    furs: ['#d9a36a', '#cfd4da', '#f0b84c', '#b9a58c', '#f4f1ea', '#eef3f8', '#fff6df', '#ffe08a'],
    marks: ['#7a4f35', '#69727e', '#8a4a2a', '#5a4636', '#c5523f', '#4c6a9a', '#dba544', '#c5523f'],
    grows: ['cheeks', 'scarf', 'tusks', 'mane', 'horn'],
  },
  {
    fur: '',
    mark: '',
    belly: '#fbf8e4',
    ears: 'drooping',
    tail: 'round',
    face: 'muzzle',
    coat: 'spots',
    iris: '#3e7a4e',
    furs: ['#c9b084', '#b8c98a', '#9cc48a', '#7fb07a', '#8fd0a4', '#6fbfa0', '#5fae9e', '#a8e6b8'],
    marks: ['#f6ecd0', '#eef6d0', '#f2e6a4', '#e4f2b8', '#fff3c4', '#f6da92', '#ffe9a8', '#f2c14e'],
    grows: ['cheeks', 'antlers', 'scarf', 'saddle', 'mane'],
  },
  {
    fur: '',
    mark: '',
    belly: '#eef8f6',
    ears: 'none',
    tail: 'none',
    face: 'flat',
    eyes: 'sleepy',
    iris: '#2f5677',
    furs: ['#a9d2b4', '#8fd0c8', '#86bfe0', '#6f9fc4', '#5f8fd0', '#566f9e', '#7f86d0', '#a4d8f2'],
    marks: ['#6f9a6a', '#3e8e8a', '#3f6fa8', '#33506e', '#2f4f8f', '#2c3350', '#5f4284', '#e2b04a'],
    grows: ['shell', 'cheeks', 'horn', 'scarf', 'horns'],
  },
  {
    fur: '',
    mark: '',
    belly: '#fff1dc',
    ears: 'pointed',
    tail: 'bushy',
    face: 'muzzle',
    iris: '#a8322a',
    furs: ['#e8a878', '#e8835a', '#e86a3c', '#d9523f', '#f09a6c', '#f6ece0', '#f2c14e', '#ff9a5c'],
    marks: ['#7a4f3a', '#5a3d33', '#f2b04c', '#f6da92', '#d9402f', '#e8583c', '#d9402f', '#ffe08a'],
    grows: ['cheeks', 'scarf', 'horn', 'mane', 'saddle'],
  },
  {
    fur: '',
    mark: '',
    belly: '#f6e8d0',
    ears: 'round',
    tail: 'round',
    face: 'muzzle',
    coat: 'mask',
    iris: '#5a3d2a',
    furs: ['#d8b48a', '#a8a090', '#f7f4ec', '#a87f5a', '#c99a5c', '#b4966a', '#e6cf9a', '#f6dc9c'],
    marks: ['#8a5f3f', '#5f5a52', '#4a464e', '#5a3d2a', '#7a3f2a', '#8a6a2a', '#9a5a2a', '#c5523f'],
    grows: ['cheeks', 'scarf', 'tusks', 'saddle', 'horns'],
  },
];

/**
 * There is no 8, so the position in the list and the quality differ at the end: quality 9 is step
 * 7. In the fifth line it gives 9 * 10 + 4 + 1 = 95, padded to 095, hence sp_pet_25095, with 1 +
 * ceil(7 / 2) = 5 extras and size 1.07.
 */
const QUALITIES = [1, 2, 3, 4, 5, 6, 7, 9];

/** By the names of their figures, which end with quality and element. */
export const pets: Record<string, BeastLooks> = Object.fromEntries(
  lines.flatMap(({ furs, marks, grows, ...line }, type) =>
    QUALITIES.map((quality, step): [string, BeastLooks] => [
      `sp_pet_25${`${quality * 10 + type + 1}`.padStart(3, '0')}`,
      {
        ...line,
        fur: furs[step],
        mark: marks[step],
        tail: step > 3 && line.tail !== 'none' ? 'flame' : line.tail,
        eyes: step > 4 ? 'fierce' : line.eyes,
        extras: grows.slice(0, 1 + Math.ceil(step / 2)),
        size: 0.86 + step * 0.03,
      },
    ]),
  ),
);

/** The food pets, which have a face too. */
export const foods: Record<string, FloaterLooks> = {
  sp_pet_25020: { color: '#cfe8a8', belly: '#fbfff0', hat: 'leaf', trim: '#7fb069', size: 0.8 },
  sp_pet_25040: { color: '#f6d7a4', belly: '#fffaf0', hat: 'lotus', trim: '#e2a05a', size: 0.9 },
  sp_pet_25060: { color: '#f6b8c0', belly: '#fff4f4', hat: 'flame', trim: '#e2607a', size: 1 },
};

/**
 * Returns a new clip and leaves the given one as it is. Events must be moved by the same factor as
 * the duration, or they would no longer fit the picture.
 */
const slower = ({ seconds, pose, events = [] }: Clip, times: number): Clip => ({
  seconds: seconds * times,
  // Maps the longer time back to the original one: with factor 2, second 1 shows the pose of
  // second 0.5.
  pose: (time) => pose(time / times),
  events: events.map(([at, name]) => [at * times, name]),
});

/** Adds slower versions of the same effect: name → factor for the duration. */
export const moments = (effect: Figure, longer: Record<string, number>): Figure => ({
  ...effect,
  clips: {
    ...effect.clips,
    ...Object.fromEntries(Object.entries(longer).map(([name, times]) => [name, slower(effect.clips.a_1, times)])),
  },
});
