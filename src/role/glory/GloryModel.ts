/*
 * Keeps the player's honours as the server pushes them and answers lookups by id. A complete push
 * replaces everything; the smaller pushes then change single entries in that same object. After
 * each applied change an event tells the windows to read again. New honours are not pushed but
 * requested, and open in a window of their own.
 */
import { dispatch } from '../../core/bus/MessageCenter';
import { type EventText, MessageDef } from '../../core/bus/MessageDef';
import { BaseSystem } from '../../core/modules/BaseSystem';
import { PushId, RequestId } from '../../net/protocol/messages';
import { whenFree } from '../../ui/interruptions';
import { openWindow } from '../../ui/windows';

/** A total or best result. */
export interface Glory {
  id: number;
  record: number;
}

/** A recorded event: values for its text, and its time. */
export interface GloryRecord {
  /**
   * The detail window looks records up by the number of a mode, so there is one per mode.
   */
  id: number;
  /**
   * The three arrays run in parallel: index i in each belongs to the same event.
   */
  record: number[];
  textId: number[];
  /**
   * In seconds; the row that shows it converts to milliseconds.
   */
  recordTime: number[];
}

export interface GloryInfo {
  gloryTotal: Glory[];
  gloryAch: Glory[];
  gloryRecords: GloryRecord[];
}

/**
 * Changes the list in place. Ids 1 and 2 updated with 2 and 3 become 1, new 2, 3: a known entry
 * keeps its position but is exchanged whole, not merged.
 */
function replace<Entry extends { id: number }>(list: Entry[], entries: readonly Entry[]): void {
  for (const entry of entries) {
    const at = list.findIndex(({ id }) => id === entry.id);
    if (at < 0) list.push(entry);
    else list[at] = entry;
  }
}

/** The player's honours in all modes. */
export class GloryModel extends BaseSystem {
  /**
   * Null until the first complete push, which makes the lookups return null too.
   */
  private _gloryInfo: GloryInfo | null = null;

  constructor() {
    super();
    this.regNetMsg(PushId.glory, this.onGloryInfo);
    this.regNetMsg(PushId.gloryTotal, ({ glories }) => this.change('gloryTotal', glories));
    this.regNetMsg(PushId.gloryAchievement, ({ glories }) => this.change('gloryAch', glories));
    // This push carries a single record, hence the array around it. Its own event lets a window
    // redraw just the list of events.
    this.regNetMsg(PushId.gloryRecord, ({ record }) =>
      this.change('gloryRecords', [record], MessageDef.GLORY_RECORD_UPDATE),
    );
  }

  private onGloryInfo(info: GloryInfo): void {
    this._gloryInfo = info;
    dispatch(MessageDef.GLORY_UPDATE);
  }

  /** Applies an update. Updates before the first complete data are ignored, because it will contain them. */
  private change(
    list: keyof GloryInfo,
    entries: readonly { id: number }[],
    event: EventText = MessageDef.GLORY_UPDATE,
  ): void {
    if (!this._gloryInfo) return;
    // The three lists hold different entry types; the explicit type argument reduces them to the
    // id, which is all that replace reads.
    replace<{ id: number }>(this._gloryInfo[list], entries);
    dispatch(event);
  }

  getTotalGloryById = (id: number): Glory | null => this._gloryInfo?.gloryTotal.find((each) => each.id === id) ?? null;
  getHistoryGloryById = (id: number): Glory | null => this._gloryInfo?.gloryAch.find((each) => each.id === id) ?? null;
  getGloryRecordById = (id: number): GloryRecord | null =>
    this._gloryInfo?.gloryRecords.find((each) => each.id === id) ?? null;

  /** Shows new honours above the window that asks for them. */
  sendNoticeInfo(): void {
    this.Rpc(RequestId.gloryNotices, {}, ({ noticeList }) => {
      // An empty reply opens nothing. Otherwise the window waits for whenFree and gets a copy of
      // the list.
      if (noticeList.length) whenFree(() => void openWindow('GloryRewardPop', [...noticeList]));
    });
  }
}
