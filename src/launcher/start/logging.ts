import { AppInfo } from '../app/AppInfo';
import { masked } from '../secrets';

/** Hides ordinary log messages unless `AppInfo.showLog` is set. Warnings and errors are always shown. */
export function showLogOnDemand(): void {
  const { log } = console;
  console.log = (...words: unknown[]) => {
    if (AppInfo.showLog) log(...words);
  };
}

/** Converts objects to text, because the log of the native app shows only texts. */
export function logTexts(): void {
  const { log } = console;
  const textOf = (word: unknown): unknown => {
    if (typeof word !== 'object') return word;
    try {
      return JSON.stringify(word, null, '\t');
    } catch {
      return '[object]';
    }
  };
  console.log = (...words: unknown[]) => log(...words.map(textOf));
}

/** Logs `AppInfo` to help with support requests. */
export function logAppInfo(): void {
  const { params: _, ...info } = AppInfo;
  console.log('####AppInfo: ', masked(info));
}
