import { AppInfo } from '../app/AppInfo';
import { masked } from '../secrets';

/** Ordinary log lines are for developers: they come only while somebody asks for them. Warnings and errors always do. */
export function showLogOnDemand(): void {
  const { log } = console;
  console.log = (...words: unknown[]) => {
    if (AppInfo.showLog) log(...words);
  };
}

/** The log of a native shell shows texts alone. */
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

/** Who plays on what, for whoever looks into a player's trouble. */
export function logAppInfo(): void {
  const { params: _, ...info } = AppInfo;
  console.log('####AppInfo: ', masked(info));
}
