import { GameModules } from '../../../core/modules/GameModules';
import { say } from '../../../core/text/say';
import { text } from '../../../core/text/words';
import { AppInfo } from '../../../launcher/app/AppInfo';
import { Outcome, RoundState } from '../messages';
import type { Life } from '../RebornSimRoundData';
import { EventSort, type Gain, GainKind } from '../tables';
import { genderNames, raceNames, YEAR } from '../texts';

/** A row in the list of events. */
export interface StoryRow {
  id: number;
  isFinish: boolean;
  roundState?: RoundState;
  race: number;
  gender: number;
  /** Year of the life in which the event happened; 0 if it took no time. */
  year: number;
  result: Outcome;
  /** Id of the chosen option. */
  option?: number;
}

export interface GainGroup {
  type: GainKind;
  gains: { type: GainKind; id: number; value: number }[];
}

const eventRow = (id: number) => GameModules.Config.RebornSimEventConfig?.[id];

/** All past events of a life, followed by the current or last one. */
export function storyOf({ eventList, currentEvent, roundState, race, gender, eventButtonMap }: Life): StoryRow[] {
  let years = 0;
  const yearOf = (id: number): number => ((eventRow(id)?.year ?? 0) > 0 ? ++years : 0);
  const known = eventList.filter(({ eventId }) => eventRow(eventId));
  const rows: StoryRow[] = known.map(({ eventId: id, success: result }) => ({
    id,
    isFinish: true,
    race,
    gender,
    year: yearOf(id),
    result,
    option: eventButtonMap?.[id],
  }));
  if (eventRow(currentEvent))
    rows.push({
      id: currentEvent,
      isFinish: roundState !== RoundState.Living,
      roundState,
      race,
      gender,
      year: yearOf(currentEvent),
      result: Outcome.Failed,
    });
  return rows;
}

/** Text of a row. Builds for other regions have their own column; if it is empty, they show the same text. */
export function told<Name extends string>(
  row: { [column in Name | `${Name}Tw`]?: number | string },
  name: Name,
): string {
  const abroad = AppInfo.inChina ? undefined : row[`${name}Tw`];
  const id = abroad || row[name];
  return id ? text(id) : '';
}

export function parseDesc({ id, isFinish, race, gender, year, result }: StoryRow): string {
  const row = eventRow(id);
  if (!row) return '';
  const event = told(row, 'eventText')
    .replace('race', text(raceNames[race] ?? 0))
    .replace('gender', text(genderNames[gender] ?? 0));
  const story = year > 0 ? `${text(YEAR, year)}，${event}` : event;
  if (!isFinish) return story;
  const canFail = row.eventSort === EventSort.Trial || row.eventSort === EventSort.Breakthrough;
  const end = told(row, canFail && result === Outcome.Failed ? 'uncompletedDesc' : 'completeDesc');
  return end ? `${story}\n${end}` : story;
}

/** The gains of a past event: entries first, then attributes. */
export function parseReward({ id, isFinish, result }: StoryRow): GainGroup[] {
  if (!isFinish || result !== Outcome.Passed) return [];
  const rewards: readonly Gain[] = eventRow(id)?.rewards ?? [];
  return [GainKind.Entry, GainKind.Attribute]
    .map((type) => ({
      type,
      gains: rewards.filter(([kind]) => kind === type).map(([, gained, value]) => ({ type, id: gained, value })),
    }))
    .filter(({ gains }) => gains.length);
}

/** The text of the event that ended the life. */
export function endOf(life: Life): string {
  if (life.roundState === RoundState.Living) return say('尘缘未尽，你却放下了这一世，转身走进轮回。');
  const last = storyOf(life).at(-1);
  if (!last) return '';
  return (
    parseDesc({ ...last, year: 0 })
      .split('\n')
      .at(-1) ?? ''
  );
}
