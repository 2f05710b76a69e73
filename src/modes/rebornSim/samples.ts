/*
 * Puts made-up lives into the models and supplies sample values for the windows of this mode,
 * keyed by window name. Entries whose window needs a game in progress first call live or prepare,
 * which write to the shared RebornSimModel, and then return a list; the others just return a list.
 * The lives are composed from the rows of the config tables, so the tables must be loaded before
 * an entry runs.
 */
import { GameModules } from '../../core/modules/GameModules';
import type { Samples } from '../../core/view/samples';
import { type LifeRecord, RoundState } from './messages';
import { EventSort } from './tables';

/** A life with the maximum number of talents and many events. */
const life = (change: Partial<LifeRecord> = {}): LifeRecord => {
  // Attribute values stay within 6 to 45: the first attribute gets 6, the second 13 and the
  // seventh 6 + 42 % 40 = 8. Every third event, starting with the first, is a success.
  const { Config } = GameModules;
  const ids = (table: object | undefined): number[] => Object.keys(table ?? {}).map(Number);
  const rows = Object.values(Config.RebornSimEventConfig ?? {}).filter((row) => !!row);
  return {
    chapter: 1,
    name: ids(Config.RebornSimNameConfig).at(-1) ?? 1,
    firstName: 1,
    gender: 1,
    race: 4,
    bag: 0,
    branch: 0,
    year: 38,
    stage: 3,
    attr: Object.fromEntries(ids(Config.RebornSimAttrConfig).map((id, i) => [id, 6 + ((i * 7) % 40)])),
    entryList: [...ids(Config.RebornSimBornEntryConfig).slice(0, 3), ...ids(Config.RebornSimAdvEntryConfig)],
    eventList: rows.slice(0, 30).map(({ id }, i) => ({ eventId: id, success: i % 3 ? 0 : 1 })),
    eventButtonMap: {},
    adRevive: false,
    currentEvent: rows.find(({ eventSort }) => eventSort === EventSort.Trial)?.id ?? 0,
    roundState: RoundState.Dead,
    ...change,
  };
};

/**
 * Id of the first event of this sort, or 0 if the table has none.
 */
const sort = (wanted: EventSort): number =>
  Object.values(GameModules.Config.RebornSimEventConfig ?? {}).find((row) => row?.eventSort === wanted)?.id ?? 0;

/** Sets the state of the current life in the model. */
function live(change: Partial<LifeRecord> = {}): void {
  // The past lives occupy bags 0 and 1 of 5. With these chapter numbers, the reward list shows
  // chapter 1 as claimed and chapter 2 as ready to claim.
  GameModules.RebornSimModel.onRebornInfo({
    open: 1,
    bagMax: 5,
    currentData: life(change),
    oldData: [life(), life({ bag: 1, stage: 5, chapter: 2, gender: 0 })],
    clearChapter: 2,
    rewardChapter: 1,
    dailyChapterReward: { 1: 1 },
  });
}

/**
 * Either three entries are on offer and none is chosen, or three are chosen and none is on offer.
 */
function prepare(isChosen: boolean): void {
  const { Config, RebornSimModel: model } = GameModules;
  const born = Object.keys(Config.RebornSimBornEntryConfig ?? {}).map(Number);
  model.RebornSimManager.setInitData({
    chapter: 1,
    entryPoolList: isChosen ? [] : born.slice(-3),
    selectedEntries: isChosen ? born.slice(0, 3) : [],
    attrMap: life().attr,
    totalTalent: 28,
    adTalent: false,
    adRefresh: false,
  });
}

const completed = (): LifeRecord => GameModules.RebornSimModel.parseRoundDataData(life());

export const samples: Samples = {
  RebornSimTourPanel: () => {
    live();
    return [];
  },
  RebornSimTalentPanel: () => {
    prepare(false);
    return [];
  },
  RebornSimTalentPointPanel: () => {
    prepare(true);
    return [];
  },
  RebornSimBagPanel: () => {
    live();
    return [];
  },
  RebornEventChoice: () => {
    const { RebornSimEventConfig: events, RebornSimEventButtonConfig: buttons } = GameModules.Config;
    const isPaid = (option: number): boolean => !!buttons?.[option]?.consume?.length;
    // An event qualifies if at least one option of its group has a cost.
    const event = Object.values(events ?? {}).find((row) => buttons?.[row!.relateButton]?.typeValue?.some(isPaid))?.id;
    live({ currentEvent: event, roundState: RoundState.Living });
    return [event];
  },
  RebornSimRealmMain: () => {
    const event = sort(EventSort.Breakthrough);
    live({ currentEvent: event, roundState: RoundState.Living });
    return [event];
  },
  RebornSimBreakthroughView: () => [true, 2, sort(EventSort.Breakthrough)],
  RebornSimTalentDetailView: () => [213],
  RebornSimHeroPanel: () => [completed()],
  RebornSimSettleChapterView: () => [1],
  RebornSimSettlementView: () => [
    completed(),
    { dailyChapterReward: { 1: 1 }, rewardInfo: { items: [{ id: 1, count: 100 }] } },
  ],
};
