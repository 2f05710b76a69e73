import { type Rows, records, type Tables } from '../../core/config/rows';
import { type Attributes, addAttributes } from '../../ui/values/attributes';

/** One of the talismans that a group can have. */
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
        /** By group: the talisman that it begins with, and its name. */
        activity15InitAttrs?: Record<number, number>;
        activity15GroupName?: Record<number, number>;
      };
    };
  }
}

export const BUFFS = 15;
/** What a player asks for: another talisman for a group, or help from one for a while. */
export enum BuffStep {
  Select = 1,
  Activate = 2,
}
/** Its owner has help from all groups, as long as the event lasts. */
export const MONTH_CARD = 11_000_002;
/** Seen for a group's help, and how long that lasts, in ms. */
export const BUFF_ADVERT = 10;
export const HELP_TIME = 2 * 3_600_000;

/** What both sides keep: the chosen talismans, and until when their groups help, in seconds. */
export interface BuffState {
  endTime: number;
  records: Record<number, number>;
  buyRecords: Record<number, number>;
}

export type BuffTables = Pick<Tables, 'Activity15Config' | 'ActivityBaseConfig'>;

export const chosenBuff = ({ ActivityBaseConfig }: BuffTables, { records }: BuffState, group: number): number =>
  records[group] ?? ActivityBaseConfig?.activity15InitAttrs?.[group] ?? 0;

/** Until when a group helps, in ms. Whoever has the month card has it to the end. */
export const helpEnd = ({ endTime, buyRecords }: BuffState, group: number, hasCard: boolean): number =>
  hasCard ? endTime : Math.min(endTime, 1000 * (buyRecords[group] ?? 0));

/** What the talismans give now. */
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
