import type { AttrMap, LifeRecord, PastEvent, RoundState } from './messages';

/** A life on the client, completed with its score and the character's name. */
export class RebornSimRoundData implements LifeRecord {
  chapter: number;
  name: number;
  firstName: number;
  gender: number;
  race: number;
  bag: number;
  branch: number;
  year: number;
  stage: number;
  attr: AttrMap;
  entryList: number[];
  eventList: PastEvent[];
  eventButtonMap: Record<number, number>;
  adRevive: boolean;
  currentEvent: number;
  roundState: RoundState;
  score = 0;
  nameStr = '';

  constructor(from: LifeRecord) {
    this.chapter = from.chapter;
    this.name = from.name;
    this.firstName = from.firstName;
    this.gender = from.gender;
    this.race = from.race;
    this.bag = from.bag;
    this.branch = from.branch;
    this.year = from.year;
    this.stage = from.stage;
    this.attr = from.attr;
    this.entryList = from.entryList;
    this.eventList = from.eventList;
    this.eventButtonMap = from.eventButtonMap;
    this.adRevive = from.adRevive;
    this.currentEvent = from.currentEvent;
    this.roundState = from.roundState;
  }
}

/** A life as windows show it. */
export type Life = LifeRecord & { score?: number; nameStr?: string; isUsing?: boolean };
