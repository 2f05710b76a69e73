/*
 * Holds two separate tools for animation timing. One loads skeleton files one after another,
 * converts their durations and event times from seconds to frames, and logs them or writes them to
 * a spreadsheet. The other keeps a current track entry and a clock that the caller moves forward
 * with `runTrack`; it reports events, ends and changes of animation through a callback.
 */
import { type Rows, records } from '../../core/config/rows';
import { GameModules } from '../../core/modules/GameModules';
import { SheetExportUtil } from '../../core/text/SheetExportUtil';
import { classOf } from '../windows';

declare module '../../core/config/rows' {
  interface TableColumns {
    'ui/effects/AnimTimeline': {
      DoubleTowerSkillBuffConfig?: Rows<{ effectSpineList?: string[]; effectType: number }>;
    };
  }
}

interface Timed {
  name: string;
  /** Time of the event in frames. */
  frame: number;
}

export interface TimingRecord {
  res: string;
  animList: (Timed & { eventList: Timed[] })[];
}

/**
 * The few parts of a skeleton that are read here. The helper is looked up by name, so the compiler
 * cannot check this shape against the real class.
 */
interface Figure {
  loadEnsure(): Promise<unknown>;
  skeletonData: {
    animations: {
      name: string;
      duration: number;
      timelines: { events?: { time: number; data: { name: string } }[] }[];
    }[];
  };
}

/** Duration of a frame in seconds, at 60 and at 30 frames per second. */
export const FRAME_TIME = { SEC_60: 1 / 60, SEC_30: 1 / 30 };

/** Developer tool: exports the durations and event times of skeleton animations. */
export class AnimTimeline {
  static async getConfigData(file: string, frameTime = FRAME_TIME.SEC_60): Promise<TimingRecord | null> {
    const helper = classOf<{ createAsyncSpine(name: string): Figure | null }>('SpineHelper');
    // A missing helper and a missing figure both end in the warning and null below.
    const figure = helper?.createAsyncSpine(file);
    if (!figure) {
      console.warn(`骨骼资源${file}不存在`);
      return null;
    }
    // The skeleton data is read only after loading has completed.
    await figure.loadEnsure();
    // Rounds to the nearest frame: 0.49 s at 30 frames per second is 14.7, plus 0.5 is 15.2, which
    // gives 15.
    const frames = (seconds: number): number => Math.floor(seconds / frameTime + 0.5);
    // Events of all timelines are joined into one list per animation, in timeline order and not
    // sorted by time. Timelines without events add nothing.
    const animList = figure.skeletonData.animations.map(({ name, duration, timelines }) => ({
      name,
      frame: frames(duration),
      eventList: timelines.flatMap(({ events = [] }) =>
        events.map(({ time, data }) => ({ name: data.name, frame: frames(time) })),
      ),
    }));
    return { res: file, animList };
  }

  static async logSpineFileData(file: string, frameTime?: number): Promise<void> {
    const record = await AnimTimeline.getConfigData(file, frameTime);
    if (record) console.log(`骨骼资源${file}，动画数据${JSON.stringify(record.animList)}`);
  }

  static async downloadExcel(files: readonly string[], frameTime?: number): Promise<void> {
    const rows: TimingRecord[] = [];
    // A missing file is logged and skipped, so the others are still exported.
    for (const file of files) {
      const record = await AnimTimeline.getConfigData(file, frameTime);
      if (record) rows.push(record);
      else console.warn(file, '资源不存在');
    }
    const headInfo = ['res', 'animList'].map((key) => ({ key, label: key }));
    // biome-ignore lint/plugin: the name of a file for designers
    new SheetExportUtil().export({ headInfo, data: rows.map((row) => ({ ...row })), tableName: '骨骼资源配置' });
  }

  /** Exports each figure used by an effect of the double tower once. */
  static downloadDTBuffExcel(): Promise<void> {
    // Rows without a list must go first, because the non-null assertion below relies on it.
    // Filtering also gives a new array, so sorting does not reorder the records themselves.
    const buffs = records(GameModules.Config.DoubleTowerSkillBuffConfig).filter(({ effectSpineList }) =>
      Array.isArray(effectSpineList),
    );
    // The set keeps the first occurrence, so this order carries over to the table: a figure used
    // by types 1 and 3 appears among those of type 1.
    buffs.sort((a, b) => a.effectType - b.effectType);
    return AnimTimeline.downloadExcel([...new Set(buffs.flatMap((buff) => buff.effectSpineList!).filter(Boolean))]);
  }
}

export enum TrackEvent {
  Started = '1',
  /** Prefix of log lines; the event's name follows. */
  Fired = '2',
  Ended = '3',
  Finished = '4',
}

export interface TrackEntry {
  animation: { name: string; loop: boolean };
  events: { time: number; name: string }[];
  endTime: number;
  next?: TrackEntry;
}

/** Runs an animation without drawing it and reports its events. */
export class TrackRunner {
  private time = 0;
  private entry: TrackEntry | undefined;

  constructor(private readonly push: (track: TrackRunner, type: string, data?: object) => void) {}

  /**
   * Replaces any running entry and starts at time 0 without a report. `Started` is sent only when
   * `runTrack` moves on to another entry by itself.
   */
  playAnimation(entry: TrackEntry): void {
    this.time = 0;
    this.entry = entry;
  }

  get finished(): boolean {
    return !this.entry;
  }

  runTrack(seconds: number): void {
    const { entry, time: before } = this;
    if (!entry) return;
    this.time = before + seconds;
    const { name, loop } = entry.animation;
    // The range excludes its start and includes its end, so neighbouring steps do not report an
    // event twice. With steps of 0.5 s, an event at 0.5 belongs to the first step.
    for (const event of entry.events)
      if (event.time > before && event.time <= this.time)
        this.push(this, TrackEvent.Fired + event.name, { animation: name, event: event.name });
    if (this.time < entry.endTime) return;
    this.push(this, TrackEvent.Ended, { animation: name });
    // A looping animation repeats itself, and its `next` is ignored.
    const next = loop ? entry : entry.next;
    // Cleared before the last report, so `finished` is already true inside the `Finished`
    // callback, which can start a new entry.
    this.entry = undefined;
    if (next) {
      // The clock restarts at 0 and the rest of the step is not carried over: reaching 1.2 s in an
      // entry that ends at 1.0 begins the next one at 0. One call therefore ends at most one
      // entry.
      this.playAnimation(next);
      this.push(this, TrackEvent.Started, { animation: next.animation.name });
    } else this.push(this, TrackEvent.Finished);
  }
}
