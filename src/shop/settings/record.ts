import { fromBase64, toBase64 } from '../../engine';

/** The slot in which the server stores these settings. */
export const SLOT = 1;

/** Settings stored on the server, one byte each. */
export interface SettingRecord {
  powerSaving: boolean;
  criShake: boolean;
  silence: boolean;
  newMainPanel: boolean;
}

const ORDER = ['powerSaving', 'criShake', 'silence', 'newMainPanel'] as const;

export const encodeRecord = (record: SettingRecord): string =>
  toBase64(Uint8Array.from(ORDER, (name) => Number(record[name])));

/** Decodes the stored text. Returns {} for invalid data. */
export function decodeRecord(text: string | undefined): Partial<SettingRecord> {
  try {
    const bytes = fromBase64(text ?? '');
    return Object.fromEntries([...bytes.subarray(0, ORDER.length)].map((byte, i) => [ORDER[i], byte === 1]));
  } catch {
    return {};
  }
}
