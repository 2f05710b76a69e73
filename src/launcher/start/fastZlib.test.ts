/*
 * Tests the conditions under which `loadFastZlib` hands the zlib resource to the host. The spies
 * are not reset between the calls, so the expected pairs are running totals of loads and warnings.
 */
import { createHash } from 'node:crypto';
import { afterEach, expect, test, vi } from 'vitest';
import { resources } from '../../engine';
import { platform } from '../host/platform';
import { settings } from '../settings';
import { loadFastZlib } from './fastZlib';

afterEach(() => vi.restoreAllMocks());

test('only a compiled zlib with the expected hash is used', async () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  const load = vi.spyOn(platform, 'loadWASM').mockResolvedValue(undefined);
  const module = Uint8Array.of(0, 97, 115, 109);
  resources.save({ name: 'zlib_wasm', type: 'bin', url: '', root: '' }, module.buffer);
  const calls = async (hash: string): Promise<number[]> => {
    settings.zlibModuleHash = hash;
    await loadFastZlib();
    return [load.mock.calls.length, warn.mock.calls.length];
  };
  expect(await calls('')).toEqual([0, 0]);
  expect(await calls('00')).toEqual([0, 1]);
  // The hash matches, so the host is asked once. Its mocked answer is empty, which causes the
  // second warning.
  expect(await calls(createHash('sha256').update(module).digest('hex'))).toEqual([1, 2]);
});
