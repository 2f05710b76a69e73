/*
 * Builds the tabs of a tournament season and draws one of them on the bar. arenaTabs reads the
 * match row from the config and the progress from the arena model, then lists the audition first,
 * the rounds in the order of RACES and the show last. The helpers dateOf and stateOf turn times
 * and round numbers into labels and results. TopArenaMainTabItem receives a finished phase in its
 * data and only copies it to the skin. The list is a snapshot, so a change in the model shows up
 * only after arenaTabs has run again.
 */
import { DAY } from '../../core/dates/days';
import { GameModules } from '../../core/modules/GameModules';
import { type ClassName, registry } from '../../core/modules/registry';
import { text } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import type { TabRecord } from '../../ui/window/TabView';
import { Stage } from './messages';

/** The player's result in a past phase. */
enum TabState {
  Open = 0,
  Advanced = 1,
  Out = 2,
}

/** A phase of the season, with the page that shows it. */
export interface ArenaTab {
  page: ClassName;
  /** Round of the tournament; undefined for the audition and the champions' day. */
  round?: number;
  name: string;
  date: string;
  lock: boolean;
  state: TabState;
  redPoint: boolean;
}

const AUDITION = 30098036; // 海选
const SHOW = 30098042; // 庆典
const ROUND = 30098017; // {0}强
const ZONE = 8 * 3_600_000;
export const AUDITION_PAGE = 'TopArenaStairsView';
export const SHOW_PAGE = 'TopArenaCelebrateShow';
const RACES = [
  [512, 'TopArenaRaceMain1'],
  [64, 'TopArenaRaceMain2'],
  [8, 'TopArenaRaceMain3'],
] as const;

/** Month and day in UTC+8: "3.10". */
export function dateOf(ms: number): string {
  // Shifting the time and then reading the UTC fields gives the same day on every device, whatever
  // its own time zone. For example, 20:00 UTC on 9 March becomes 04:00 on 10 March and yields
  // "3.10".
  const date = new Date(ms + ZONE);
  return `${date.getUTCMonth() + 1}.${date.getUTCDate()}`;
}

/** `reached` is the last round that the player reached. */
export function stateOf(round: number, current: number, reached: number): TabState {
  // Rounds that are not over yet and rounds that the player never got to have no result. With
  // `current` 3 and `reached` 2, round 1 gives Advanced, round 2 gives Out and round 3 gives Open.
  if (round >= current || reached < round) return TabState.Open;
  return reached > round ? TabState.Advanced : TabState.Out;
}

/** Phases of this season whose pages exist. */
export function arenaTabs(): ArenaTab[] {
  const { TopArenaModel: arena, Config } = GameModules;
  const match = Config.TopArenaOpenConfig?.[arena.getCurMatchId()];
  // Without a row for the current match there are no tabs at all, not even the audition.
  if (!match) return [];
  // Round 0 falls on promotionStartTime itself, and each further round one DAY later.
  const dayOf = (round: number): string => dateOf(match.promotionStartTime + round * DAY);
  const isQualified = arena.getSelfRound() > -1;
  const auditionState = isQualified ? TabState.Advanced : TabState.Out;
  // A season with matchMode 64 keeps the pages for 64 and 8 and drops the one for 512.
  const races = RACES.filter(([size]) => match.matchMode >= size).map(([size, page]): ArenaTab => {
    const round = arena.getRoundByMatchType(size);
    return {
      page,
      round,
      name: text(ROUND, size),
      date: dayOf(round),
      lock: !arena.checkRoundOpenByRound(round),
      state: stateOf(round, arena.getCurRound(), arena.getSelfRound()),
      redPoint: size < 512 && !!registry.get('TopArenaGuessPanel')?.checkShowRedPoint(round),
    };
  });
  // If this is undefined, the optional calls below give a locked tab without a red point.
  const show = registry.get(SHOW_PAGE);
  const tabs: ArenaTab[] = [
    {
      page: AUDITION_PAGE,
      name: text(AUDITION),
      date: dateOf(arena.GetTopArenaStartTime()),
      lock: false,
      state: arena.getCurStage() <= Stage.Audition ? TabState.Open : auditionState,
      redPoint: false,
    },
    ...races,
    {
      page: SHOW_PAGE,
      name: text(SHOW),
      date: dayOf(arena.getMaxRound()),
      lock: !show?.openCheck(false),
      state: TabState.Open,
      redPoint: !!show?.checkShowRedPoint(),
    },
  ];
  // Filtering at the end applies the check to the audition and the show as well as to the rounds.
  return tabs.filter(({ page }) => registry.has(page));
}

const MARKS = { [TabState.Open]: '', [TabState.Advanced]: 'txdy_txt_jinji', [TabState.Out]: 'txdy_txt_taotai' };
const [GREY, PLAIN] = [0x7f7f7f, 0xffffff];

export interface TopArenaMainTabItem extends TopArenaMainTabItemSkin {}
/** A phase on the bar: its name, its day, and how the player has fared. */
export class TopArenaMainTabItem extends ItemRenderer<TabRecord & { phase: ArenaTab }> {
  protected override dataChanged(): void {
    const { name, date, lock, state, redPoint } = this.data.phase;
    this.labelDisplay!.text = name;
    this.labelDate.text = date;
    UIUtils.setIncludeInLayoutVisible(this.labelDate, !!date);
    this.groupLock.visible = lock;
    // White leaves the colours as they are. It has to be set again because the same cell may have
    // shown a locked phase before.
    this.groupContent.tint = lock ? GREY : PLAIN;
    this.redPoint.visible = redPoint;
    this.imgState.source = MARKS[state];
  }
}
