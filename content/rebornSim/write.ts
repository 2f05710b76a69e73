import type { ButtonRow, Condition, EventRow, Gain } from '../../src/modes/rebornSim/tables';
import { Item, stacks, words } from '../kit';

/** Attribute ids by the names used in the events. */
export const attributeIds = {
  body: 21,
  insight: 22,
  mana: 23,
  agility: 24,
  charm: 25,
  luck: 26,
  potential: 27,
  karma: 28,
  demon: 29,
  wealth: 30,
  metal: 71,
  wood: 72,
  water: 73,
  fire: 74,
  earth: 75,
} as const;
type Attribute = keyof typeof attributeIds;

/** Effects of an event: changes of attributes, and a trait from `entries.ts`. */
export type Brings = Partial<Record<Attribute, number>> & { entry?: number };
export type Needs = Partial<Record<Attribute, number>>;

const PLAIN = 1;
const CHOICE = 2;
const TRIAL = 3;
export const BREAKTHROUGH = 5;
const ATTRIBUTE = 1;
const ENTRY = 3;

export const gains = ({ entry, ...values }: Brings = {}): Gain[] => [
  ...(entry ? [[ENTRY, entry, 1] as const] : []),
  ...Object.entries(values).map(([name, value]) => [ATTRIBUTE, attributeIds[name as Attribute], value] as const),
];

/** Conditions for attributes: at least this value or, for negative ones, at most its absolute value. */
export const needs = (values: Needs = {}): Condition[] =>
  Object.entries(values).map(([name, value]) => [attributeIds[name as Attribute], Math.abs(value), value < 0 ? 1 : 0]);

export const events: EventRow[] = [];
export const buttons: ButtonRow[] = [];

type Row = Partial<Omit<EventRow, 'id' | 'needs'>> & { needs?: Needs };
export function row(id: number, text: string, { needs: wanted, ...more }: Row): void {
  events.push({
    id,
    eventSort: PLAIN,
    relateButton: 0,
    rewards: [],
    year: 1,
    eventText: words(text),
    completeDesc: 0,
    uncompletedDesc: 0,
    needs: needs(wanted),
    ...more,
  });
}

/** Conditions of an event: realm stages and others. `after` and `memory` are [event, option]. */
export interface When {
  at: readonly [from: number, to: number];
  weight?: number;
  races?: readonly number[];
  isBirth?: boolean;
  /** `chapter`: first chapter with the event. `world`: its only chapter. */
  chapter?: number;
  world?: number;
  after?: readonly [event: number, option: number];
  memory?: readonly [event: number, option: number];
  needs?: Needs;
}
const idOf = (event: number, option = 0): number => event * 100 + option;
const whenOf = ({ at, after, memory, ...more }: When): Row => {
  if (memory) remembered.add(idOf(...memory));
  return { ...more, stages: at, after: after && idOf(...after), memory: memory && idOf(...memory) };
};
const remembered = new Set<number>();
export const withMemories = (): ButtonRow[] =>
  buttons.map((button) => (remembered.has(button.id) ? { ...button, isRemembered: true } : button));

/** Adds an event without a choice. Saved lives refer to event numbers, so never reuse one. */
export const story = (number: number, when: When, text: string, brings: Brings): void =>
  row(idOf(number), text, { ...whenOf(when), rewards: gains(brings) });

/** A test of an attribute: the value with a probability of 50 %, and its outcomes. */
export interface Trial {
  test: readonly [attribute: Attribute, value: number];
  /** Probability in percent at this value, if it is not 50. */
  chance?: number;
  good: string;
  brings: Brings;
  bad: string;
  costs?: Brings;
  /** A failure ends the life. */
  fatal?: boolean;
}
const trialOf = ({ test: [name, value], chance = 50, good, brings, bad, costs, fatal }: Trial): Row => ({
  eventSort: TRIAL,
  test: [attributeIds[name], value],
  rate: chance * 100,
  completeDesc: words(good),
  uncompletedDesc: words(bad),
  rewards: gains(brings),
  losses: gains(costs),
  fatal,
});

export const trial = (number: number, when: When, text: string, how: Trial): void =>
  row(idOf(number), text, { ...whenOf(when), ...trialOf(how) });

type Option = readonly [label: string, text: string, outcome: Brings | Trial, needs?: Needs, jade?: number];
const isTrial = (outcome: Brings | Trial): outcome is Trial => 'test' in outcome;

/** Adds a question with two to four options. Each has its own outcome. */
export function choice(number: number, when: When, text: string, question: string, options: readonly Option[]): void {
  const id = idOf(number);
  row(id, text, { ...whenOf(when), eventSort: CHOICE, relateButton: id });
  buttons.push({ id, text: words(question), typeValue: options.map((_, i) => idOf(number, i + 1)) });
  for (const [i, [label, result, outcome, wanted, jade]] of options.entries()) {
    const option = idOf(number, i + 1);
    buttons.push({
      id: option,
      name: words(label),
      requirePropAnd: wanted && needs(wanted),
      ...(jade && { consume: stacks({ [Item.Jade]: jade }) }),
      next: [option],
    });
    row(option, result, { year: 0, ...(isTrial(outcome) ? trialOf(outcome) : { rewards: gains(outcome) }) });
  }
}

/** Adds an ending for a life that was not ended by an event. */
export const ending = (
  number: number,
  at: readonly [from: number, to: number],
  wanted: Needs,
  text: string,
  world?: number,
): void => row(idOf(number), text, { stages: at, needs: wanted, year: 0, ending: true, eventSort: 8, world });
