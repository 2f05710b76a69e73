import { frame, resources } from '../../engine';
import { BaseClass } from '../modules/BaseClass';
import { TimerManager } from '../timers/TimerManager';

/** Counts the users of each resource. Destroys a resource some time after its last user released it. */
export class ResRefManager extends BaseClass {
  static readonly LIFE_TIME = 30000;
  static readonly LOOP_TIME = 1000;
  /** Maximum number of resources destroyed per clean-up. */
  static readonly MAX_OP_COUNT = 5;
  static LOG = false;
  private static readonly m_Ref = new Map<string, number>();
  private static readonly m_Wait = new Map<string, number>();
  private static m_IsUpdate = false;

  static Ref(name: string): void {
    if (!name) return;
    ResRefManager.m_Wait.delete(name);
    ResRefManager.m_Ref.set(name, (ResRefManager.m_Ref.get(name) ?? 0) + 1);
  }

  /** Returns true if the resource has no users left. */
  static Unref(name: string, delay = 0): boolean {
    const count = ResRefManager.m_Ref.get(name);
    if (!count) return false;
    if (count > 1) {
      ResRefManager.m_Ref.set(name, count - 1);
      return false;
    }
    ResRefManager.m_Ref.delete(name);
    ResRefManager.m_Wait.set(name, frame.now() + (delay || ResRefManager.LIFE_TIME));
    if (!ResRefManager.m_IsUpdate) {
      ResRefManager.m_IsUpdate = true;
      TimerManager.ins().doTimer(ResRefManager.LOOP_TIME, 0, ResRefManager._DoUpdate, ResRefManager);
    }
    return true;
  }

  /** Sets the number of users to 0, so that the next clean-up destroys the resource. */
  static ForceUnref(name: string): void {
    ResRefManager.m_Ref.delete(name);
    ResRefManager.m_Wait.set(name, frame.now() + 5);
  }

  /** Skins are never destroyed, so these do nothing. Views call them anyway. */
  static RefSkin(_name: string): void {}
  static UnrefSkin(_name: string): void {}

  static DestroyRes = (name: string): boolean => resources.destroy(name);

  static GetName = (key: string): string => resources.config.fileSystem.getFile(key)?.name ?? key;

  private static _DoUpdate(): void {
    const now = frame.now();
    let destroyed = 0;
    for (const [name, due] of [...ResRefManager.m_Wait]) {
      if (destroyed >= ResRefManager.MAX_OP_COUNT) break;
      if (now < due) continue;
      ResRefManager.m_Wait.delete(name);
      if (!ResRefManager.DestroyRes(name)) continue;
      destroyed++;
      if (ResRefManager.LOG) console.log('destroy name => ', name);
    }
    if (ResRefManager.m_Wait.size) return;
    TimerManager.ins().remove(ResRefManager._DoUpdate, ResRefManager);
    ResRefManager.m_IsUpdate = false;
  }

  static DebugPrint(): void {
    const now = frame.now();
    console.log('ref ======================');
    console.log([...ResRefManager.m_Ref].map(([name, count]) => `key => ${name} => ${count}`).join('\n'));
    console.log('wait ======================', now);
    const line = ([name, due]: [string, number]) => `key => ${name}; time => ${due}; left => ${due - now}`;
    console.log([...ResRefManager.m_Wait].map(line).join('\n'));
  }
}
