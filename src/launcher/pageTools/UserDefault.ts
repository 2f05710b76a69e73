import { storage } from '../../engine';

const nameOf = (key: string, prefix = ''): string => `${prefix}@${key}`;

/** Stores values of any type on the device. */
export const UserDefault = {
  /** Returns null if the key is missing, and `fallback` only if the stored text is damaged. */
  read<T>(key: string, prefix?: string, fallback?: T): T | null | undefined {
    try {
      return JSON.parse(storage.getItem(nameOf(key, prefix)) ?? 'null');
    } catch (error) {
      console.error(error);
      return fallback;
    }
  },

  write(key: string, value: unknown, prefix?: string): void {
    try {
      if (value === null || value === undefined) storage.removeItem(nameOf(key, prefix));
      else storage.setItem(nameOf(key, prefix), JSON.stringify(value));
    } catch (error) {
      console.error(error);
    }
  },

  /** Deletes all stored data on the device, not only that of this class. */
  clear: (): void => storage.clear(),
};
