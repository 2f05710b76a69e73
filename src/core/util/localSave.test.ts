/*
 * Checks that encrypting and decrypting restores a text, and that damaged input or a different key
 * gives null instead of an exception.
 */
import { expect, test } from 'vitest';
import { decryptFromBase64, encryptToBase64 } from './localSave';

test('a saved text can be decrypted only with its key, and damaged data causes no error', () => {
  const key = 'a1b2c3d4-e5f6-g7';
  const text = JSON.stringify({ name: '云游🐉', map: [1, 2, 3] });
  const saved = encryptToBase64(text, key);
  expect(saved).not.toContain('map');
  expect(decryptFromBase64(saved, key)).toBe(text);
  expect(decryptFromBase64(encryptToBase64('', key), key)).toBe('');
  // 'AA' is too short for the four checksum bytes, so it cannot be read.
  const damaged = [saved.slice(0, -8), `A${saved.slice(1)}`, '', 'AA', '§§§', '{"map":[]}'];
  expect(damaged.map((one) => decryptFromBase64(one, key))).toEqual(damaged.map(() => null));
  expect(decryptFromBase64(saved, 'another-key-1234')).toBeNull();
});
