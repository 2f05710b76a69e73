import { AppInfo } from '../app/AppInfo';

/** Ordinary log lines are for developers: they come only while somebody asks for them. Warnings and errors always do. */
export function showLogOnDemand(): void {
  const { log } = console;
  console.log = (...words: unknown[]) => {
    if (AppInfo.showLog) log(...words);
  };
}
