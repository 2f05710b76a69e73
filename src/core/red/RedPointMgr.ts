import { guard } from '../../engine';
import { MessageCenter } from '../bus/MessageCenter';

/** A check that runs again after certain events. */
export interface RedPointEntry {
  /** Returns false if it could not be set up. */
  Init(): boolean;
  GetMessageDef(): readonly string[];
  /** Runs the check again. */
  Check?(): void;
}

/** The checks that depend on one event. */
export class RedPointMessage {
  readonly mList: RedPointEntry[] = [];
  m_Length = 0;

  constructor(readonly mType: string) {}

  AddListener(): void {
    MessageCenter.ins().addListener(this.mType, this.check, this);
  }

  Add(entry: RedPointEntry): void {
    this.mList.push(entry);
    this.m_Length = this.mList.length;
  }

  private check(): void {
    for (const entry of this.mList) guard(() => entry.Check?.());
  }
}

/** Red dots outside the trees. */
export class RedPointMgr {
  private static m_Init = false;
  static readonly m_RolePoints: RedPointEntry[] = [];
  static readonly m_MessageDefs = new Map<string, RedPointMessage>();

  static Init(): void {
    if (RedPointMgr.m_Init) return;
    RedPointMgr.m_Init = true;
    let fine = 0;
    for (const entry of RedPointMgr.m_RolePoints) {
      if (!entry.Init()) {
        console.log('RedPoint初始化失败', entry);
        continue;
      }
      fine++;
      for (const name of entry.GetMessageDef()) {
        let message = RedPointMgr.m_MessageDefs.get(name);
        if (!message) {
          message = new RedPointMessage(name);
          message.AddListener();
          RedPointMgr.m_MessageDefs.set(name, message);
        }
        message.Add(entry);
      }
    }
    console.log('RedPointMgr:Init', fine, 'fail', RedPointMgr.m_RolePoints.length - fine);
  }
}
