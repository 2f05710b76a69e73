import { TextureSource } from 'pixi.js';
import { beforeAll, expect, it, vi } from 'vitest';
import { atlasPages, packAtlases, packSkeletons } from '../../../tools/pack';
import { buildRig, type Rig } from '../../../tools/rigs';
import { atlasOf, frame, resources, Stage, transport } from '../../engine';
import type { SkeletonAnimation } from './SkeletonAnimation';
import { imagesOf } from './SkeletonFiles';
import { SpineHelper } from './SpineHelper';

const files: Record<string, Uint8Array> = {};
const asked: string[] = [];
let rig: Rig;

beforeAll(async () => {
  rig = await buildRig('flash');
  transport.bytes = async (url) => {
    asked.push(url);
    if (!files[url]) throw new Error('404');
    return files[url].slice().buffer as ArrayBuffer;
  };
  transport.image = async (url) => {
    asked.push(url);
    const { width, height } = { width: 512, height: 512 };
    return new TextureSource({ width, height }) as unknown as TexImageSource;
  };
  vi.spyOn(console, 'log').mockImplementation(() => {});
});

const regions = (figure: SkeletonAnimation): string[] =>
  atlasOf(figure.skeletonData)!
    .regions.map(({ name, width, height }) => `${name} ${width} ${height}`)
    .sort();

it('loads a file once for all its figures, loose or packed', async () => {
  files['a.skel'] = rig.skel;
  files['figures/a.atlas'] = new TextEncoder().encode(rig.atlas);
  resources.config.fileSystem.addFile({ name: 'loose_skel', type: 'skel', url: 'a.skel' });
  resources.config.fileSystem.addFile({ name: 'loose_atlas', type: 'atlas', url: 'figures/a.atlas' });
  const [one, two] = [SpineHelper.createAsyncSpine('loose')!, SpineHelper.createAsyncSpine('loose')!];
  await Promise.all([one.loadEnsure(), two.loadEnsure()]);
  expect(one.skeletonData).toBe(two.skeletonData);
  expect(asked.sort()).toEqual(['a.skel', 'figures/a.atlas', 'figures/flash.png']);
  const third = await SpineHelper.createAsyncSpine('loose')!.loadEnsure();
  expect(third.skeletonData).toBe(one.skeletonData);
  expect(asked).toHaveLength(3);

  files['s.bin'] = packSkeletons({ packed: rig.skel });
  files['a.bin'] = packAtlases({ packed: atlasPages(rig.atlas) });
  resources.config.fileSystem.addFile({ name: 'skel_pack_bin', type: 'bin', url: 's.bin' });
  resources.config.fileSystem.addFile({ name: 'atlas_pack_bin', type: 'bin', url: 'a.bin' });
  await SpineHelper.loadAtlasPack();
  await SpineHelper.loadSkelPack();
  const packed = await SpineHelper.createAsyncSpine('packed')!.loadEnsure();
  expect(packed.skeletonData!.animations.map((a) => a.name)).toEqual(one.skeletonData!.animations.map((a) => a.name));
  expect(regions(packed)).toEqual(regions(one));
  expect(SpineHelper.skelPackData.packed_skel).toBeUndefined();
});

it('answers nothing for an unknown file; a failed one plays to its end unseen, and is tried again', async () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  expect(SpineHelper.createAsyncSpine('nobody')).toBeNull();
  expect(warn).toHaveBeenCalledWith('########spine文件缺失： nobody');

  resources.config.fileSystem.addFile({ name: 'late_skel', type: 'skel', url: 'late.skel' });
  const stage = new Stage();
  const failed = stage.addChild(SpineHelper.createAsyncSpine('late')!);
  const ended = vi.fn();
  failed.setSkinName('red');
  void failed.setAnimation(0, 'a_1').waitPlayEnd().then(ended);
  await failed.loadEnsure();
  expect(ended).not.toHaveBeenCalled();
  frame.advance(1000);
  await vi.waitFor(() => expect(ended).toHaveBeenCalledOnce());
  stage.destroy();

  files['late.skel'] = rig.skel;
  const late = await SpineHelper.createAsyncSpine('late')!.loadEnsure();
  expect(late.hasAnimation('a_1')).toBe(true);
  warn.mockRestore();
});

it('finds the pictures of an atlas', () => {
  expect(imagesOf('\r\n  a.png\r\nsize: 1, 1\r\nr\r\n\r\n\r\nb.png\r\nr2')).toEqual(['a.png', 'b.png']);
});
