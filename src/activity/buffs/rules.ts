import { type Rows, records, type Tables } from '../../core/config/rows';
import { type Attributes, addAttributes } from '../../ui/values/attributes';

/** A talisman that can be selected for a group. */
export interface BuffRow {
  id: number;
  group: number;
  attrs: Attributes;
  icon: string;
}

declare module '../../core/config/rows' {
  interface TableColumns {
    'activity/buffs': {
      /** By activity. */
      Activity15Config: Rows<Rows<BuffRow>>;
      ActivityBaseConfig: {
        /** By group: initial talisman and name. */
        activity15InitAttrs?: Record<number, number>;
        activity15GroupName?: Record<number, number>;
      };
    };
  }
}

export const BUFFS = 15;
/** Request codes: select a talisman, or activate it for some time. */
export enum BuffStep {
  Select = 1,
  Activate = 2,
}
/** Payment id of the monthly card, which activates all groups during the event. */
export const MONTH_CARD = 11_000_002;
/** The advert that activates a group, and the duration of the effect in ms. */
export const BUFF_ADVERT = 10;
export const HELP_TIME = 2 * 3_600_000;

/** Shared by client and server: selected talismans, and end of each group's bonus in seconds. */
export interface BuffState {
  endTime: number;
  records: Record<number, number>;
  buyRecords: Record<number, number>;
}

export type BuffTables = Pick<Tables, 'Activity15Config' | 'ActivityBaseConfig'>;

export const chosenBuff = ({ ActivityBaseConfig }: BuffTables, { records }: BuffState, group: number): number =>
  records[group] ?? ActivityBaseConfig?.activity15InitAttrs?.[group] ?? 0;

/** End of a group's bonus in ms. With the monthly card it lasts until the end of the event. */
export const helpEnd = ({ endTime, buyRecords }: BuffState, group: number, hasCard: boolean): number =>
  hasCard ? endTime : Math.min(endTime, 1000 * (buyRecords[group] ?? 0));

/** Current attribute bonus of the talismans. */
export function buffAttributes(
  tables: BuffTables,
  activity: number,
  state: BuffState,
  hasCard: boolean,
  now: number,
): Attributes {
  const works = ({ id, group }: BuffRow) =>
    chosenBuff(tables, state, group) === id && now < helpEnd(state, group, hasCard);
  const rows = records(tables.Activity15Config?.[activity]).filter(works);
  return rows.reduce<Attributes>((sum, { attrs }) => addAttributes(sum, attrs), {});
}
