/*
 * Passes texts to the engine's storage, either under a key that the caller chooses or, for the
 * language, under one fixed key.
 */
import { storage } from '../../engine';

const LANGUAGE = '_LangSwitch';

/** Texts that the game stores on the device. */
export const LocalStorageUtil = {
  MEssageKey: { GUILD_BATTLE_SMOTH_STATU: 'GUILD_BATTLE_SMOTH_STATU' },
  getItem: (key: string): string | null => storage.getItem(key),
  setItem: (key: string, text: string): boolean => storage.setItem(key, text),
  getLangSwitch: (): string | null => storage.getItem(LANGUAGE),
  saveLangSwitch: (text: string): boolean => storage.setItem(LANGUAGE, text),
};
