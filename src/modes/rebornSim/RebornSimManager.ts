/*
 * Holds the state of the rebirth simulation and turns the player's actions into requests.
 * `initData` describes a life that is still being prepared and `roundData` one that is running;
 * the model replaces them as replies arrive. `handleEvent` picks the request by the event's sort,
 * and `endRound` shows the result and clears both. The queries fall back to empty values, so
 * windows can call them without a life.
 */
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { CommonUtils } from '../../core/util/CommonUtils';
import { isOpen, openWindow, windowOf } from '../../ui/windows';
import type { AttrMap, LifeEnd, LifeRecord, RebornSimInitData } from './messages';
import { RebornSimRoundData } from './RebornSimRoundData';
import { levelOf } from './rules';
import { EventSort } from './tables';

/**
 * Looked up on each call, because the model creates this manager while it is itself being
 * constructed.
 */
const model = () => GameModules.RebornSimModel;

/** The character's current life, or the one being prepared, and the player's actions in it. */
export class RebornSimManager {
  private initData: RebornSimInitData | null = null;
  private roundData: RebornSimRoundData | null = null;

  getInitData = (): RebornSimInitData | null => this.initData;
  getRoundData = (): RebornSimRoundData | null => this.roundData;

  setInitData(data: RebornSimInitData | null): void {
    this.initData = data;
  }

  setRoundData(data: RebornSimRoundData | null): void {
    // Goes through the model, which adds the score and the name that the server's data may lack.
    this.roundData = model().parseRoundDataData(data);
  }

  /**
   * Restores a saved state. Score and name are not added here, so the caller has to run
   * `parseRoundDataData` afterwards.
   */
  readSaveData(init: RebornSimInitData | null, life: LifeRecord | null): void {
    this.initData = init;
    this.roundData = life && new RebornSimRoundData(life);
  }

  // ---- actions

  /** `extra` is the chosen option, or whether a pill helps the breakthrough. */
  handleEvent(eventId: number, extra?: number | boolean): void {
    const row = GameModules.Config.RebornSimEventConfig?.[eventId];
    switch (row?.eventSort) {
      case EventSort.Plain:
      case EventSort.Trial:
      case EventSort.Story:
        model().sendHandleEvent(eventId);
        break;
      case EventSort.Choice:
        // An option is sent only if it belongs to this event. Otherwise the click has no effect.
        if (typeof extra === 'number' && this.isOption(row.relateButton, extra))
          model().sendHandleEvent(eventId, extra);
        break;
      case EventSort.Breakthrough:
        // Anything but `true` counts as no pill, even a number.
        model().sendHandleEvent(eventId, undefined, extra === true);
        break;
      default:
        // An event without a row, or of another sort, ends the life.
        model().sendRoundEnd();
    }
  }

  /**
   * Groups and buttons share one table. The group's `typeValue` lists its buttons, and the button
   * needs a row of its own as well.
   */
  private isOption(group: number, button: number): boolean {
    const rows = GameModules.Config.RebornSimEventButtonConfig;
    return group > 0 && !!rows?.[group]?.typeValue?.includes(button) && !!rows[button];
  }

  /** Opens the window that an event needs. */
  eventStart(eventId: number): void {
    const sort = GameModules.Config.RebornSimEventConfig?.[eventId]?.eventSort;
    // The window gets the life's current event, not `eventId`, which only decides which window
    // opens.
    if (sort === EventSort.Choice) openWindow('RebornEventChoice', this.roundData?.currentEvent ?? 0);
    if (sort === EventSort.Breakthrough) openWindow('RebornSimRealmMain', this.roundData?.currentEvent ?? 0);
  }

  endRound(reply: LifeEnd): void {
    const journey = windowOf('RebornSimTourPanel');
    if (journey && isOpen('RebornSimTourPanel')) GameModules.ViewManager.close(journey);
    if (this.roundData) {
      // The settlement window gets a copy, since the manager lets go of the life right afterwards.
      const life = CommonUtils.copyDataHandler(this.roundData);
      openWindow('RebornSimSettlementView', life, reply, () => {});
    }
    // Cleared before the dispatch, so that listeners already see that no life is running.
    this.roundData = null;
    this.initData = null;
    dispatch(MessageDef.INVEST_GAME_INFO_UPDATE);
  }

  // ---- queries

  GetCurAttr = (): AttrMap => this.initData?.attrMap ?? this.roundData?.attr ?? {};
  GetCurrentTalentChoose = (): number[] => this.initData?.entryPoolList ?? [];
  GetTalentChooseList = (): number[] => this.initData?.selectedEntries ?? [];
  GetTalentPointTotal = (): number => this.initData?.totalTalent ?? 0;
  /**
   * An advert is available until the reply marks it as used. This also yields true when no life is
   * being prepared.
   */
  CanTalentPointAd = (): boolean => !this.initData?.adTalent;
  CanTalentChooseAd = (): boolean => !this.initData?.adRefresh;
  AttrValToLv = (id: number, value: number): number => levelOf(GameModules.Config, id, value);

  /**
   * Tells whether talents are still to be chosen: with 2 of 3 chosen it is true. Without a chapter
   * row the limit is 0 and the result is false.
   */
  HasTalentChoose(): boolean {
    const chapter = GameModules.Config.RebornSimChapterConfig?.[this.initData?.chapter ?? 0];
    return this.GetTalentChooseList().length < (chapter?.initialEntryChooseTime ?? 0);
  }
}
