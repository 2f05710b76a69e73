import { fromBase64, toBase64 } from '../../engine';

/** What the settings window keeps on the server, as one byte each. */
export interface SettingRecord {
  powerSaving: boolean;
  criShake: boolean;
  silence: boolean;
  newMainPanel: boolean;
}

const ORDER = ['powerSaving', 'criShake', 'silence', 'newMainPanel'] as const;

export const encodeRecord = (record: SettingRecord): string =>
  toBase64(Uint8Array.from(ORDER, (name) => Number(record[name])));

/** What a text says; nothing of what it lacks, or when it is none of ours. */
export function decodeRecord(text: string | undefined): Partial<SettingRecord> {
  try {
    const bytes = fromBase64(text ?? '');
    return Object.fromEntries([...bytes.subarray(0, ORDER.length)].map((byte, i) => [ORDER[i], byte === 1]));
  } catch {
    return {};
  }
}
