import { storage } from '../../engine';

const KEY = 'noticePopTime';
const day = (ms: number): string => new Date(ms).toDateString();

/** The notices may open by themselves, unless the player has had enough of them for today. */
export const noticeMayPop = (): boolean => day(Number(storage.getItem(KEY) ?? 0)) !== day(Date.now());

/** The time at which the player has had enough; 0 takes it back. */
export const setNoticePop = (time: number): void => void storage.setItem(KEY, String(time));
