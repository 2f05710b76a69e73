import { storage } from '../../engine';

const nameOf = (key: string, prefix = ''): string => `${prefix}@${key}`;

/** Values of any kind on the device. */
export const UserDefault = {
  /** A missing key reads as null; only a damaged one gives the fallback. */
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

  /** Empties the device's whole storage, also what others keep there. */
  clear: (): void => storage.clear(),
};
