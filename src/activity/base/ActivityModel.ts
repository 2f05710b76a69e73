import { dispatch, MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { BaseSystem } from '../../core/modules/BaseSystem';
import { PushId, RequestId } from '../../net/protocol/messages';
import { type ActivityRecord, BaseActivityData } from './BaseActivityData';
import { activityRow } from './tables';

interface Update {
  data: ActivityRecord;
  rewardInfo?: object;
}

/** Marks the tasks of an activity among all tasks. */
const ACTIVITY_TASK_MARK = 1 << 30;
// biome-ignore lint/suspicious/noExplicitAny: each kind of activity has data of its own
type Data = any;

/** The activities that the server runs, as far as the game knows their kinds. */
export class ActivityModel extends BaseSystem {
  private readonly activityDataMap = new Map<number, BaseActivityData>();

  static getActivityTaskType = (id: number): number => id | ACTIVITY_TASK_MARK;

  constructor() {
    super();
    this.regNetMsg(PushId.activities, this.OnActivityData);
    this.regNetMsg(PushId.activity, this.OnActivityDataUpdate);
    this.regNetMsg(PushId.activityEnds, this.onActivityClose);
    MessageCenter.ins().addListener(MessageDef.PLAYER_DAY_UPDATE, this.onPlayerDayUpdate, this);
  }

  // ---- questions

  getActivityDataById(id: number): Data {
    return this.activityDataMap.get(id);
  }

  getActivityDataByType(type: number): Data[] {
    return [...this.activityDataMap.values()].filter(({ activityType }) => activityType === type);
  }

  /** The one with the lowest id, when several run. */
  getFirstAvailableActivityByType(type: number): Data {
    const running = this.getActivityDataByType(type).filter((data) => data.checkActivityAvailable());
    return running.sort((a, b) => a.id - b.id)[0] ?? null;
  }

  // ---- news

  CreateActivityData(record: ActivityRecord): BaseActivityData | undefined {
    const row = activityRow(record.id);
    if (!row) {
      console.error('该活动配置不存在！活动id:', record.id);
      return undefined;
    }
    const data = this.activityDataMap.get(record.id) ?? BaseActivityData.createDataByType(row.activityType);
    if (!data) {
      console.log('未定义的活动数据结构', row.activityType);
      return undefined;
    }
    data.updateActvityData(record, null);
    data.initActvityData();
    this.activityDataMap.set(record.id, data);
    return data;
  }

  private OnActivityData({ list }: { list: ActivityRecord[] }): void {
    for (const record of list) this.CreateActivityData(record);
    dispatch(MessageDef.ACTIVITY_INIT_DATA);
  }

  private OnActivityDataUpdate(message: Update): void {
    const { data: record } = message;
    const known = this.activityDataMap.get(record.id);
    if (known) known.updateActvityData(record, message);
    else this.CreateActivityData(record);
    this.tell(record.id);
  }

  private onActivityClose({ id }: { id: number }): void {
    const data = this.activityDataMap.get(id);
    if (data) data.isClose = true;
    this.tell(id);
  }

  private tell(id: number): void {
    const row = activityRow(id);
    if (!row) return;
    dispatch(MessageDef.ACTIVITY_INFO_UPDATE_TYPE + row.activityType);
    dispatch(MessageDef.ACTIVITY_INFO_UPDATE + id);
  }

  private onPlayerDayUpdate(): void {
    for (const data of this.activityDataMap.values()) data.dayUpdate();
  }

  // ---- requests

  /** What module, index and parameter mean is up to the kind. What changes comes as news. */
  sendActivityOperate(
    id: number,
    module: number,
    index: number,
    param: number | null,
    done?: (() => void) | null,
  ): void {
    this.Rpc(RequestId.activityOperate, { id, module, index, param }, () => done?.());
  }
}
