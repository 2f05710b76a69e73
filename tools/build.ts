/*
 * Turns skins, sample content, maps, fonts and sounds into the files of resource/ and the lists
 * that name them. The writing functions return an entry for each resource, and config puts the
 * entries into the lists. Files written through write are recorded in a shared set, and tidy
 * deletes what is missing from it, so tidy has to run last. A second pass writes pictures, figures
 * and documents in traditional Chinese, with tw_ in the file names.
 */
import { rmSync } from 'node:fs';
import { join } from 'node:path';
import type { Picture } from '../content/art/draw';
import { drawFont } from './art/glyphs';
import { fewAtOnce, rasterise } from './art/rasterise';
import { packSheets } from './art/sheet';
import { gather, inTraditional, type World } from './build/gather';
import { letteredFigures } from './build/letteredFigures';
import { lettered } from './build/lettering';
import { namedInCode } from './build/named';
import { menuIcons, pictureGroups, twinPictures } from './build/sheets';
import { startTables } from './build/start';
import { missingInCode, missingInTables, nameless } from './build/texts';
import { missingDrawing, picturesIn, undrawn } from './build/undrawn';
import { filesBelow, root, writeChanged } from './files';
import { writeForms } from './forms';
import { tableFiles } from './pack/tables';
import { prepare } from './processes';
import { figuresIn, writeFigures } from './rigs/write';
import { compileSkins } from './skins';
import { writeThemes } from './skins/live';
import { fileOf, isMade, mp3Of } from './sounds/sounds';

interface Entry {
  name: string;
  type: string;
  url: string;
  [more: string]: unknown;
}

const OUT = join(root, 'resource');
/** Larger pictures are saved as separate files. */
const LARGE = 330;
/** Maps are cut into tiles of this size in px. `PREVIEW` is the scale of the overview picture. */
const TILE = 512;
const PREVIEW = 0.25;
/** Number of processes that make sounds. */
const SOUND_MAKERS = 2;

/**
 * Paths from the project root with forward slashes, such as resource/art/a.png, in the form that
 * filesBelow is expected to return in tidy.
 */
const written = new Set<string>();

function write(url: string, content: string | Uint8Array): void {
  // Recorded even if the content is unchanged, otherwise tidy would delete files that are still in
  // use.
  written.add(`resource/${url}`);
  writeChanged(join(OUT, url), content);
}

/** Deletes files of earlier builds that this one has not written. */
function tidy(): void {
  // Spares default.thm and temporary files even if they were not recorded.
  const isOld = (file: string): boolean => !written.has(file) && !/\/default\.thm|\.tmp$/.test(file);
  for (const file of filesBelow('resource', isOld)) rmSync(join(root, file), { force: true });
}

/** Writes small pictures on sheets and large ones as separate files, whose names begin with `prefix`. */
async function writePictures([set, pictures]: [string, Picture[]], prefix = ''): Promise<Entry[]> {
  const entries: Entry[] = [];
  // A picture of 330 by 330 still goes on a sheet, while one of 331 by 20 becomes a file. Pictures
  // marked with isFile become files at any size.
  const small = pictures.filter((p) => !p.isFile && p.width <= LARGE && p.height <= LARGE);
  for (const [i, sheet] of (await packSheets(set, small)).entries()) {
    write(`art/${sheet.json.file}`, sheet.png);
    write(`art/${set}_${i}.json`, JSON.stringify(sheet.json));
    const subkeys = Object.keys(sheet.json.frames).join(',');
    entries.push({ name: `${set}_${i}_json`, type: 'sheet', url: `art/${set}_${i}.json`, subkeys });
  }
  const large = pictures.filter((picture) => !small.includes(picture));
  const files = await fewAtOnce(large, async (picture) => {
    // The prefix goes into the address but not into the name below, so that a list for another
    // language can offer a different file under the same name.
    const url = `art/${prefix}${picture.name}.png`;
    write(url, await rasterise(picture));
    const grid = picture.scale9grid && { scale9grid: picture.scale9grid.join(',') };
    return { name: `${picture.name}_png`, type: 'image', url, ...grid };
  });
  return [...entries, ...files];
}

/** Returns a section of a drawing at any scale. */
const part = (picture: Picture, [x, y, width, height]: readonly number[], scale = 1): Picture => ({
  ...picture,
  width: width * scale,
  height: height * scale,
  svg: picture.svg.replace(
    /width="\d+" height="\d+" viewBox="[^"]+"/,
    `width="${width * scale}" height="${height * scale}" viewBox="${x} ${y} ${width} ${height}"`,
  ),
});

/** Writes the files of each map: the ground, an overview picture, and the tiles that are shown around the player. */
async function writeMaps(maps: World['maps']): Promise<Entry[]> {
  const entries: Entry[] = [];
  const images: [name: string, image: Picture][] = [];
  for (const { file, picture, data } of maps) {
    const { width, height } = picture;
    write(`map/${file}.json`, JSON.stringify(data));
    entries.push({ name: `${file}/mdata`, type: 'text', url: `map/${file}.json` });
    images.push([`${file}/pk_preview`, part(picture, [0, 0, width, height], PREVIEW)]);
    // Starts a tile wherever some of the map is left. A width of 1300 gives tiles at 0, 512 and
    // 1024, and the last one keeps its full 512 px although the map ends inside it.
    for (let y = 0; y * TILE < height; y++)
      for (let x = 0; x * TILE < width; x++)
        images.push([`${file}/image/${x}_${y}`, part(picture, [x * TILE, y * TILE, TILE, TILE])]);
  }
  // Hides the set of the same name within this function. write still records in the set.
  const written = await fewAtOnce(images, async ([name, image]) => {
    const url = `map/${name}.png`;
    write(url, await rasterise(image));
    return { name, type: 'image', url };
  });
  return [...entries, ...written];
}

async function writeFonts(fonts: World['fonts'], traditional: (text: string) => string): Promise<Entry[]> {
  const entries: Entry[] = [];
  for (const [name, look] of Object.entries(fonts)) {
    // The row holds the usual and the traditional characters, so one font file serves both
    // languages.
    const { png, frames } = await drawFont(look, traditional);
    write(`fonts/${name}.png`, png);
    write(`fonts/${name}.json`, JSON.stringify({ file: `${name}.png`, frames }));
    entries.push({ name, type: 'font', url: `fonts/${name}.json` });
  }
  return entries;
}

async function writeSounds(names: readonly string[]): Promise<Entry[]> {
  // Several names can share a file. It is made and written once, but each name gets its own entry
  // below.
  const files = [...new Set(names.map(fileOf))];
  // Makes the absent files in other processes first, so that the loop below finds them ready.
  await prepare(
    'tools/sounds/make.ts',
    files.filter((file) => !isMade(file)),
    SOUND_MAKERS,
  );
  for (const file of files) write(`sounds/${file}.mp3`, await mp3Of(file));
  return names.map((name) => ({ name, type: 'sound', url: `sounds/${fileOf(name)}.mp3` }));
}

/**
 * The keys of a group are joined with commas, so a resource name must not contain one.
 */
const config = (resources: Entry[], groups: Record<string, string[]> = {}): string =>
  JSON.stringify({ groups: Object.entries(groups).map(([name, keys]) => ({ name, keys: keys.join(',') })), resources });

/**
 * Builds `resource/` from the skins and the sample content. Unchanged files are not written. Returns all problems: faulty skins, which are
 * left out, pictures with the same name or without a drawing, missing texts and unused texts.
 */
export async function build(): Promise<string[]> {
  const started = Date.now();
  // The set outlives a build. Without this, a second build in the same process would spare files
  // that only the first one wrote.
  written.clear();
  const world = await gather();
  // Extends the list in place, and must come before the groups are formed and before the preload
  // list is made from it.
  world.next.push(...menuIcons());
  const themes = compileSkins();
  writeThemes(themes);
  await writeForms();

  const named = namedInCode();
  const missing = undrawn([...themes.pictures, ...named.pictures, ...world.pictures, ...picturesIn(world.tables)]);
  // The order of the groups matters: the first one is taken as the login group below, and another
  // is looked up by its position.
  const groups = pictureGroups(missing, world.preload, world.next, themes.start);
  // Other processes build the figures and sounds while this one draws the pictures.
  const [figures, sounds, art] = await Promise.all([
    writeFigures([...world.figures, ...named.figures, ...figuresIn(themes.all)], write),
    writeSounds([...new Set([...world.sounds, ...named.sounds])]),
    fewAtOnce(Object.entries(groups), (group) => writePictures(group), 3),
  ]);
  const traditional = inTraditional();
  // fewAtOnce returns results in the order of the groups, so a position here belongs to the same
  // group as in art.
  const otherArt = await fewAtOnce(
    Object.entries(groups),
    ([set, pictures]) => writePictures([`tw_${set}`, lettered(pictures, traditional)], 'tw_'),
    3,
  );
  const otherFigures = (await letteredFigures(traditional)).map(([name, png]): Entry => {
    const url = `figures/tw_${name}.png`;
    write(url, png);
    return { name: `${name}_png`, type: 'image', url };
  });
  const documentsIn = (prefix: string, translate = (text: string) => text): Entry[] =>
    Object.entries(world.documents).map(([name, text]) => {
      const url = `documents/${prefix}${name.replace(/_txt$/, '')}.txt`;
      write(url, translate(text));
      return { name, type: 'text', url };
    });
  for (const [file, content] of Object.entries(tableFiles(world))) write(file, content);
  const tables = ['config', 'config_lang'].map((name) => ({ name: `${name}_bin`, type: 'bin', url: `${name}.bin` }));
  write('start_tables.json', JSON.stringify(startTables(world)));
  const atStart = { name: 'start_tables_json', type: 'json', url: 'start_tables.json' };
  // The pictures of the first group go into default.res.json, the others into the list of
  // features.
  const [login, ...others] = art;
  // Leads from a picture to the sheet that contains it. Large pictures have no subkeys and add
  // nothing but an empty key.
  const sheets = new Map(
    others.flat().flatMap(({ name, subkeys }) =>
      String(subkeys ?? '')
        .split(',')
        .map((picture) => [picture, name] as const),
    ),
  );
  const inLogin = new Set(login.flatMap(({ name, subkeys }) => [name, ...String(subkeys ?? '').split(',')]));
  // Turns picture names into what has to be loaded: those of the login group are dropped, and
  // pictures on a sheet are replaced by the sheet. Two pictures on the same sheet give one key. A
  // name without a sheet stays as it is.
  const files = (names: string[]): string[] => [
    ...new Set(names.filter((name) => !inLogin.has(name)).map((name) => sheets.get(name) ?? name)),
  ];
  write('default.res.json', config([...login, ...documentsIn('')]));
  write(
    'default.res_features.json',
    config([...others.flat(), ...figures, ...(await writeMaps(world.maps))], {
      preload_main: files(world.preload),
      preload_next: files(world.next),
    }),
  );
  write(
    'default.res_main.json',
    config([atStart, ...tables, ...sounds, ...(await writeFonts(world.fonts, traditional))]),
  );
  write('start_skins_tw.json', traditional(JSON.stringify(themes.start)));
  write('skins_tw.json', traditional(JSON.stringify(themes.all)));
  // Maps each text in the code to its traditional form, with the usual text as the key.
  write('texts_tw.json', JSON.stringify(Object.fromEntries(named.texts.map((text) => [text, traditional(text)]))));
  // This list has no resources, but the file is written all the same.
  write('default.res_cn_main.json', config([]));
  const ofLanguage = ['start_skins', 'skins', 'texts'].map((what) => ({
    name: `${what}_lang_json`,
    type: 'json',
    url: `${what}_tw.json`,
  }));
  // Needs a group called first. Its large pictures are left out of the preload group, but stay in
  // the list of resources.
  const early = otherArt[Object.keys(groups).indexOf('first')].filter(({ type }) => type === 'sheet');
  write(
    'default.res_tw_main.json',
    config([...ofLanguage, ...documentsIn('tw_', traditional), ...otherArt.flat(), ...otherFigures], {
      preload_main_lang: early.map(({ name }) => name),
    }),
  );
  // Must follow the last write, because files that are not recorded by now are deleted.
  tidy();
  console.log(`Built in ${((Date.now() - started) / 1000).toFixed(1)} s`);
  const { tables: rows, texts } = world;
  // The files are already written at this point, so a problem is reported but does not prevent the
  // output.
  return [
    ...themes.faults,
    ...twinPictures(),
    ...missing.map(missingDrawing),
    ...missingInTables(rows, texts),
    ...missingInCode(texts),
    ...nameless(texts),
  ];
}

// Builds only if this module is the program that was started. Importing it for the build function
// has no such effect.
if (process.argv[1]?.endsWith('build.ts')) {
  const faults = await build();
  for (const fault of faults) console.error(fault);
  // Any problem gives exit code 1, so that a calling script can stop, although the resources have
  // been written.
  process.exit(faults.length ? 1 : 0);
}
