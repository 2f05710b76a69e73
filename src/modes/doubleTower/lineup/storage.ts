import { LocalStorageUtil } from '../../../launcher/app/LocalStorageUtil';
import { ownKey } from '../../../ui/entries/questions';

const key = (): string => ownKey('dtMainHeroDict');

const isSeat = ([seat, hero]: [string, unknown]): boolean => Number(seat) > 0 && Number.isInteger(hero);

/** Stores on the device which heroes the main window shows on the chariot. */
export const DoubleTowerLocalStorageUtils = {
  /** Seat → hero. Invalid data counts as empty. */
  getMainHeroIdDict(): Record<number, number> {
    try {
      const stored: unknown = JSON.parse(LocalStorageUtil.getItem(key()) || '{}');
      if (typeof stored !== 'object' || !stored || Array.isArray(stored)) return {};
      return Object.fromEntries(Object.entries(stored).filter(isSeat));
    } catch {
      return {};
    }
  },

  saveMainHeroIdDict(seat: number, hero: number): void {
    const seats = { ...DoubleTowerLocalStorageUtils.getMainHeroIdDict(), [seat]: hero };
    LocalStorageUtil.setItem(key(), JSON.stringify(seats));
  },
};
