/*
 * Tests four separate parts of the start: merging of remote parameters, splitting of long texts,
 * share cards and signed patches. The first two compare fixed input with fixed results. The share
 * test writes its lists into the shared AppInfo parameters, and the patch test creates a fresh key
 * pair for each run.
 */
import { describe, expect, test, vi } from 'vitest';
import { AppInfo } from '../launcher/app/AppInfo';
import { merge } from './boot/params';
import { verified } from './boot/patch';
import { genShareInfo } from './feed/shareCard';
import { PolicyTextSplitUtil } from './notice/PolicyTextSplitUtil';

test('remote parameters are converted to the type of their default, and invalid ones are ignored', () => {
  vi.spyOn(console, 'error').mockImplementation(() => {});
  const group = { titles: ['old'], from: 7, name: 'old', isOn: true };
  const params: Record<string, unknown> = { a: 0, b: 0, cleared: 5, word: 6, list: ['old'], bad: [1], group };
  const texts = {
    a: '3',
    b: '0.5',
    cleared: '',
    word: 'x',
    list: '["new",null]',
    bad: '{}',
    free: '7',
    __proto__: 'x',
  };
  merge(params, { ...texts, group: '{"titles":"new","more":[2]}' });
  // The empty text and "x" are no numbers, so 5 and 6 stay. The null drops out of the list, an
  // object cannot replace the list [1], and "free", which has no default, remains a string.
  expect(params).toMatchObject({ a: 3, b: 0.5, cleared: 5, word: 6, list: ['new'], bad: [1], free: '7' });
  // A group is replaced as a whole: missing members fall back to the empty value of their type
  // instead of the old one, and unknown members such as "more" are kept.
  expect(params.group).toEqual({ titles: [], from: 0, name: '', isOn: false, more: [2] });
});

describe('shortening long texts', () => {
  // Joins the runs of each piece again, so that only the visible characters count.
  const lengths = (text: string) =>
    PolicyTextSplitUtil.split(text).map((runs) => runs.map((r) => r.text).join('').length);

  // The limit of 500 ignores the line break about to be added: 300 + 200 fits and gives 501 with
  // the break, while 300 + 201 does not.
  test.each([
    ['lines are joined up to the maximum length', `${'a'.repeat(300)}\n${'b'.repeat(200)}`, [501]],
    [
      'a line that would exceed the maximum length starts a new part',
      `${'a'.repeat(300)}\n${'b'.repeat(201)}`,
      [300, 201],
    ],
    ['a single long line is not split', 'a'.repeat(700), [700]],
    ['empty lines are removed only at the start', '\n\na\r\n\r\nb', [4]],
  ])('%s', (_what, text, expected) => {
    expect(lengths(text)).toEqual(expected);
  });
});

test('a shared card combines its title with the matching picture', () => {
  Object.assign(AppInfo.params.shareCfg, {
    titleList: ['3#来一起#修行'],
    imgList: ['7.png', '8.png'],
    stablePairs: [[3, 7]],
  });
  expect(genShareInfo()).toMatchObject({ title: '来一起#修行', imageUrl: expect.stringMatching(/share\/7\.png$/) });
  // The end anchor also requires that no exGameAds parameter follows the picture id.
  expect(genShareInfo().query).toMatch(/titleID=3&imgID=7$/);
  Object.assign(AppInfo.params.shareCfg, { stablePairs: [[4, 7]] });
  expect(genShareInfo()).not.toHaveProperty('imageUrl');
});

test('a patch runs only with a valid signature of the operator', async () => {
  const algorithm = { name: 'ECDSA', namedCurve: 'P-256' };
  const keys = (await crypto.subtle.generateKey(algorithm, true, ['sign', 'verify'])) as CryptoKeyPair;
  const publicKey = await crypto.subtle.exportKey('jwk', keys.publicKey);
  const content = new TextEncoder().encode('correction');
  const signature = await crypto.subtle.sign({ ...algorithm, hash: 'SHA-256' }, keys.privateKey, content);
  // The signature comes first, directly followed by the signed content.
  const file = new Uint8Array([...new Uint8Array(signature), ...content]);
  expect(new TextDecoder().decode(await verified(file, publicKey))).toBe('correction');
  // Flips one bit of the content and leaves the signature as it was.
  file[file.length - 1] ^= 1;
  await expect(verified(file, publicKey)).rejects.toThrow();
  await expect(verified(file, undefined)).rejects.toThrow();
});
