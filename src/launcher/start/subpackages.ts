import { frame } from '../../engine';
import { AppInfo } from '../app/AppInfo';
import { platform } from '../host/platform';

export type Progress = (share: number) => void;

const SCRIPT = 'mainjs';

/** Loads the subpackages of the host one after another. Only the package with the game script is required. */
export async function loadSubpackageList(names: readonly string[], progress?: Progress): Promise<void> {
  for (const [i, name] of names.entries()) {
    console.log('加载分包', name);
    const started = frame.now();
    try {
      await platform.loadSubPackage(name, (share: number) => {
        console.log('加载分包', name, '...', 100 * share, '%');
        progress?.((i + share) / names.length);
      });
      console.log('加载分包', name, '完成，耗时', frame.now() - started, 'ms');
    } catch (error) {
      const message = `加载分包${name}失败：${JSON.stringify(error instanceof Error ? error.message : error)}`;
      platform.realtimeLog(name === SCRIPT ? 3 : 2, message);
      if (name === SCRIPT) throw new Error(message);
      AppInfo.failedSubPackges[name] = true;
      // Throws outside of the promise, so that the page's error report receives it.
      setTimeout(() => {
        throw new Error(message);
      });
    }
  }
}
