/*
 * Tests the way from the resource list to a finished skeleton: separate files, packs, costume
 * sheets, failed requests and pictures that are freed and fetched again. The network is replaced
 * by a table of file contents, and every request is recorded, so the tests can state exactly what
 * is loaded. The resource list and the loaded data are shared by all tests here. Their order
 * therefore matters: the first one registers the figure that the tests about freed pictures use.
 */
import { TextureSource } from 'pixi.js';
import { afterAll, beforeAll, describe, expect, it, vi } from 'vitest';
import { atlasPages, drawCostumes, packAtlases, packFiles, packResources, packSkeletons } from '../../../tools/pack';
import { buildRig, type Rig } from '../../../tools/rigs';
import { atlasOf, frame, resources, Stage, textureUse, transport } from '../../engine';
import { addResources, type ResourceFile, readBinaryConfig } from '../../launcher/resources';
import { countTextures } from '../../launcher/start/textureCounting';
import type { SkeletonAnimation } from './SkeletonAnimation';
import { imagesOf } from './SkeletonFiles';
import type { SkeletonVirtualRenderer } from './SkeletonVirtualRenderer';
import { SpineHelper } from './SpineHelper';

/**
 * Contents by address. An address without an entry fails like a missing file, and adding the entry
 * later makes the file available.
 */
const files: Record<string, Uint8Array> = {};
/**
 * Addresses in the order of the requests. Tests clear it by setting the length to 0, since the
 * functions below hold on to this array.
 */
const asked: string[] = [];
let rig: Rig;

beforeAll(async () => {
  rig = await buildRig('flash');
  transport.bytes = async (url) => {
    asked.push(url);
    if (!files[url]) throw new Error('404');
    return files[url].slice().buffer as ArrayBuffer;
  };
  // Any picture address succeeds with an empty texture of fixed size, because the tests look at
  // regions and requests, not at pixels.
  transport.image = async (url) => {
    asked.push(url);
    const { width, height } = { width: 512, height: 512 };
    return new TextureSource({ width, height }) as unknown as TexImageSource;
  };
  vi.spyOn(console, 'log').mockImplementation(() => {});
});

/**
 * Sorted, because a pack may list the regions in another order. Positions are left out.
 */
const regions = (figure: SkeletonAnimation): string[] =>
  atlasOf(figure.skeletonData)!
    .regions.map(({ name, width, height }) => `${name} ${width} ${height}`)
    .sort();

it('loads a file once for all its skeletons, packed or not', async () => {
  files['a.skel'] = rig.skel;
  files['figures/a.atlas'] = new TextEncoder().encode(rig.atlas);
  resources.config.fileSystem.addFile({ name: 'loose_skel', type: 'skel', url: 'a.skel' });
  resources.config.fileSystem.addFile({ name: 'loose_atlas', type: 'atlas', url: 'figures/a.atlas' });
  // The list of a language names a packed file that does not exist separately.
  resources.config.fileSystem.addFile({ name: 'packed_atlas', type: 'atlas', url: 'figures/tw.atlas', rank: 1 });
  // Both are created before either has loaded, so the second must join the request that is already
  // running.
  const [one, two] = [SpineHelper.createAsyncSpine('loose')!, SpineHelper.createAsyncSpine('loose')!];
  await Promise.all([one.loadEnsure(), two.loadEnsure()]);
  expect(one.skeletonData).toBe(two.skeletonData);
  // The picture's address comes from the page name in the atlas, taken relative to the folder of
  // the atlas.
  expect(asked.sort()).toEqual(['a.skel', 'figures/a.atlas', 'figures/flash.png']);
  const third = await SpineHelper.createAsyncSpine('loose')!.loadEnsure();
  expect(third.skeletonData).toBe(one.skeletonData);
  // The third figure came after loading had finished and caused no further request.
  expect(asked).toHaveLength(3);

  files['s.bin'] = packSkeletons({ packed: rig.skel, replaced: rig.skel });
  files['a.bin'] = packAtlases({ packed: atlasPages(rig.atlas), replaced: atlasPages(rig.atlas) });
  // The separate files have rank 2 here and win over the pack. The entry with rank 1 above does
  // not, although both figures are in the packs.
  resources.config.fileSystem.addFile({ name: 'replaced_skel', type: 'bin', url: 'a.skel', rank: 2 });
  resources.config.fileSystem.addFile({ name: 'replaced_atlas', type: 'atlas', url: 'figures/a.atlas', rank: 2 });
  resources.config.fileSystem.addFile({ name: 'skel_pack_bin', type: 'bin', url: 's.bin' });
  resources.config.fileSystem.addFile({ name: 'atlas_pack_bin', type: 'bin', url: 'a.bin' });
  await SpineHelper.loadAtlasPack();
  await SpineHelper.loadSkelPack();
  const packed = await SpineHelper.createAsyncSpine('packed')!.loadEnsure();
  expect(packed.skeletonData!.animations.map((a) => a.name)).toEqual(one.skeletonData!.animations.map((a) => a.name));
  expect(regions(packed)).toEqual(regions(one));
  // An entry leaves the pack data once its skeleton has been created.
  expect(SpineHelper.skelPackData.packed_skel).toBeUndefined();
  // The operator's own figures replace packed ones.
  asked.length = 0;
  await SpineHelper.createAsyncSpine('replaced')!.loadEnsure();
  // The picture is not requested again, as the same address was loaded for the first figures.
  expect(asked.sort()).toEqual(['a.skel', 'figures/a.atlas']);
});

it('loads a costume as one sheet and one file, and parts shared by costumes as another', async () => {
  // The first three digits of the number form the costume: 30403 and 30409 belong to 304, the
  // other two to 305.
  const parts = {
    sp_equip_30403: 'hero_body',
    sp_equip_30409: 'hero_legs',
    sp_equip_30503: 'heroine_body',
    sp_equip_30509: 'heroine_legs',
  };
  const rigs = new Map<string, Buffer>();
  const list: ResourceFile = { groups: [], resources: [] };
  for (const [name, figure] of Object.entries(parts)) {
    const { skel, atlas, pages } = await buildRig(figure);
    const own = { skel: Buffer.from(skel), atlas: Buffer.from(atlas), png: pages[0].png };
    for (const [ending, content] of Object.entries(own)) {
      const url = `figures/${figure}.${ending}`;
      rigs.set(url, content);
      const type = { skel: 'bin', atlas: 'atlas', png: 'image' }[ending]!;
      list.resources.push({ name: `${name}_${ending}`, type, url });
    }
  }
  const read = (url: string): Buffer => rigs.get(url)!;
  // The places tell where each separate picture went on its sheet; the packed atlases need them to
  // shift their regions.
  const { sheets, places } = await drawCostumes(list, read);
  expect(Object.keys(sheets)).toEqual(['figures/costume_304.png', 'figures/costume_305.png']);
  for (const [url, content] of Object.entries(packFiles(list, read, places))) files[url] = content;
  // The list passes through its binary form, as it does in the running program, instead of being
  // added directly.
  addResources(readBinaryConfig(packResources(list), ''), resources.config);
  // The packs of this list differ from the previous ones.
  for (const name of ['atlas_pack_bin', 'skel_pack_bin']) resources.destroy(name);
  await SpineHelper.loadAtlasPack();
  // Cleared after the packs have loaded, so that only the requests of the figures count.
  asked.length = 0;
  const figures = await Promise.all(Object.keys(parts).map((name) => SpineHelper.createAsyncSpine(name)!.loadEnsure()));
  // Four figures need five files: one for the shared parts, and a data file and a sheet for each
  // of the two costumes.
  expect(asked.sort()).toEqual(
    ['clothes.bin', ...['304', '305'].flatMap((set) => [`costume_${set}.bin`, `costume_${set}.png`])].map(
      (file) => `figures/${file}`,
    ),
  );
  for (const [i, figure] of Object.values(parts).entries()) {
    const loose = atlasPages(String(rigs.get(`figures/${figure}.atlas`)))[0].regions;
    const { x, y } = places.get(`figures/${figure}.png`)!;
    // Subtracting the place of the picture on the sheet must give back the region's position in
    // the separate atlas.
    const placed = atlasOf(figures[i].skeletonData)!.regions.map((region) => [region.name, region.x - x, region.y - y]);
    expect(placed.sort()).toEqual(loose.map((region) => [region.name, region.x, region.y]).sort());
    expect(figures[i].skeletonData!.animations.length).toBeGreaterThan(20);
  }
});

it('returns null for an unknown file; a failed one plays invisibly to its end and is loaded again later', async () => {
  const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
  expect(SpineHelper.createAsyncSpine('nobody')).toBeNull();
  expect(warn).toHaveBeenCalledWith('########spine文件缺失： nobody');

  // The list knows this file, but there is no content for it yet, so the request fails.
  resources.config.fileSystem.addFile({ name: 'late_skel', type: 'skel', url: 'late.skel' });
  const stage = new Stage();
  const failed = stage.addChild(SpineHelper.createAsyncSpine('late')!);
  const ended = vi.fn();
  // Calls on a figure whose data never arrives must do no harm, and its animation must still come
  // to an end for those who wait.
  failed.setSkinName('red');
  void failed.setAnimation(0, 'a_1').waitPlayEnd().then(ended);
  await failed.loadEnsure();
  // Loading is over at this point, but the end is reported only when time passes on the stage.
  expect(ended).not.toHaveBeenCalled();
  frame.advance(1000);
  await vi.waitFor(() => expect(ended).toHaveBeenCalledOnce());
  stage.destroy();

  files['late.skel'] = rig.skel;
  // A failure must not be remembered: a new figure of the same name asks again and now finds the
  // file.
  const late = await SpineHelper.createAsyncSpine('late')!.loadEnsure();
  expect(late.hasAnimation('a_1')).toBe(true);
  warn.mockRestore();
});

describe('a picture that was freed because no figure showed it', () => {
  const stage = new Stage();
  beforeAll(() => countTextures());
  afterAll(() => {
    // Ends the counting, so that later tests do not have their pictures freed.
    textureUse.watcher = undefined;
    stage.destroy();
  });

  const add = async (): Promise<SkeletonAnimation> =>
    stage.addChild(await SpineHelper.createAsyncSpine('loose')!.loadEnsure());
  const meshes = ({ renderer }: SkeletonAnimation) =>
    (renderer as SkeletonVirtualRenderer).meshRenders.filter(({ visible }) => visible);
  /** Whether a figure shows something, and all of it with pixels. */
  const isSeen = (figure: SkeletonAnimation) =>
    meshes(figure).length > 0 && meshes(figure).every(({ texture }) => texture?.resourceInfo && !texture.released);

  /** Plays to the middle of a flash, where it stands still. */
  async function flash(figure: SkeletonAnimation): Promise<void> {
    figure.setAnimation(0, 'a_1');
    frame.advance(100);
    // From here on the pose no longer changes, so a picture that returns cannot rely on a new pose
    // to become visible.
    figure.setTimeScale(0);
    frame.advance(100);
  }

  /** Takes a figure off the stage until its picture is freed. */
  function rest(figure: SkeletonAnimation): void {
    // The timers must be replaced before the figure leaves the stage, because the waiting time
    // before the picture is freed starts then. Only these two functions are replaced; loading
    // afterwards runs in real time.
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] });
    figure.removeFromParent();
    vi.advanceTimersByTime(20_000);
    vi.useRealTimers();
  }

  it('returns with a figure that stands still, and for an effect that has waited on the stage', async () => {
    const [still, waiting] = [await add(), await add()];
    await flash(still);
    expect(isSeen(still)).toBe(true);
    // The picture is freed although the other figure of the same file is on the stage, since that
    // one has not shown anything yet.
    rest(still);
    expect(isSeen(still)).toBe(false);
    await flash(waiting);
    await vi.waitFor(() => expect(isSeen(waiting)).toBe(true));
    stage.addChild(still);
    await vi.waitFor(() => expect(isSeen(still)).toBe(true));
    // The stage is shared with the next test, where a figure left here would keep the picture in
    // use.
    for (const figure of [still, waiting]) figure.removeFromParent();
  });

  it('returns at the next opportunity if it could not be loaded', async () => {
    const figure = await add();
    await flash(figure);
    rest(figure);
    const warn = vi.spyOn(console, 'warn').mockImplementation(() => {});
    const { image } = transport;
    transport.image = () => Promise.reject(new Error('offline'));
    stage.addChild(figure);
    // The warning marks the failed attempt; only after it may the working transport come back.
    await vi.waitFor(() => expect(warn).toHaveBeenCalled());
    warn.mockRestore();
    transport.image = image;
    figure.removeFromParent();
    frame.advance(11_000, 1000);
    // Returning to the stage is the next opportunity. The figure still stands still, so nothing
    // but its return can trigger the loading.
    stage.addChild(figure);
    await vi.waitFor(() => expect(isSeen(figure)).toBe(true));
  });
});

it('finds the pictures of an atlas', () => {
  // A page name is the first line after blank ones, however many there are. Indentation and
  // Windows line ends are removed, and region names such as r and r2 are not taken for pictures.
  expect(imagesOf('\r\n  a.png\r\nsize: 1, 1\r\nr\r\n\r\n\r\nb.png\r\nr2')).toEqual(['a.png', 'b.png']);
});
