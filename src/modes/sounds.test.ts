/*
 * Compares the sound names found in the code and tables with the lists of sounds that are loaded
 * in advance. For the modes, it reads the source text of each folder, derives the sounds it may
 * play and the scenes it loads, and reports the sounds that no list covers. For weapons and
 * attacks, it takes the names from the effect tables instead. Both tests use the tables gathered
 * once at the top and the same base list of early sounds.
 */
import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import { expect, test } from 'vitest';
import { gather } from '../../tools/build/gather';
import { namedInCode } from '../../tools/build/named';
import { filesBelow, root } from '../../tools/files';
import type { AttackRow, WeaponRow } from '../battle/idle/attackRows';
import { OpenBoxConst } from '../launcher/app/OpenBoxConst';

const world = await gather();
const [MAIN, FIGHT] = [1, 2];
/** The main window of the hub loads the sounds of all its games. */
const HUB = ['investGame', 'exorcise', 'heroRoad', 'relativeNetwork', 'rotateKnife', 'soldierDefense', 'survive'];
const { LoadSoundNew, ProLoadSoundNew, LoadSound } = OpenBoxConst;
/** Sounds that are loaded before the player can enter a mode. */
const always = [...ProLoadSoundNew, ...LoadSound, ...LoadSoundNew[MAIN]];
/**
 * Names occur with and without the suffix, so both sides are stripped before they are compared.
 */
const plain = (name: string): string => name.replace(/_mp3$/, '');

const codeOf = (folder: string): string =>
  filesBelow(`src/modes/${folder}`, (file) => /(?<!\.test|samples)\.ts$/.test(file))
    .map((file) => readFileSync(join(root, file), 'utf8'))
    .join('\n');

/** The sounds whose names are in the code, also with a variable part: `horseRace_${name}_mp3`. */
function playedIn(code: string, sounds: readonly string[]): string[] {
  // The back reference requires the same quote at both ends, and the name may hold only word
  // characters and `${...}` parts.
  const names = Array.from(code.matchAll(/(['`])(\w*(?:\$\{[^}`]*\}\w*)*)\1/g), ([, , name]) => plain(name));
  // The fixed part needs four letters in a row; otherwise a bare `${name}` would match nearly any
  // sound. A variable part stands for letters and digits but no underscore: `horseRace_${name}`
  // matches horseRace_win, not horseRace_win_big.
  const patterns = names
    .filter((name) => /[a-z]{4}/i.test(name.replace(/\$\{[^}]*\}/g, '')))
    .map((name) => new RegExp(`^${name.replace(/\$\{[^}]*\}/g, '[a-zA-Z0-9]+')}$`));
  return sounds.filter((sound) => patterns.some((pattern) => pattern.test(sound)));
}

/** The sound scenes that the code loads. Their ids are constants. */
const scenesIn = (code: string): number[] =>
  /LoadEffectAsyncWithSceneId/.test(code)
    ? Object.keys(OpenBoxConst.LoadSoundNew).flatMap((id) =>
        new RegExp(`\\b${id}\\b`).test(code.replaceAll('_', '')) ? Number(id) : [],
      )
    : [];

test('each mode loads its sounds when it opens, because a sound that arrives late is not played', () => {
  const sounds = [...new Set([...world.sounds, ...namedInCode().sounds].map(plain))].filter(
    (name) => !/bgm/i.test(name),
  );
  const folders = readdirSync(join(root, 'src/modes'), { withFileTypes: true }).filter((entry) => entry.isDirectory());
  const late = folders.flatMap(({ name }) => {
    // A game of the hub is judged by the scenes in the code of HUB[0], since that window does the
    // loading for it.
    const scenes = scenesIn(codeOf(HUB.includes(name) ? HUB[0] : name));
    const loaded = [...always, ...scenes.flatMap((id) => LoadSoundNew[id])].map(plain);
    // This mode also names sounds to preload in its own table, which the scene lists do not show.
    if (name === 'doubleTower')
      loaded.push(...(world.tables.DoubleTowerBaseConfig as { preloadSound: string[] }).preloadSound);
    // The mode's name is put before the sound, so a failure tells where to add the loading.
    return playedIn(codeOf(name), sounds).flatMap((sound) => (loaded.includes(sound) ? [] : `${name}: ${sound}`));
  });
  expect(late).toEqual([]);
});

test('the home map loads the sounds of all weapons, and a fight those of all attacks', () => {
  const { AppearanceConfig, EffectConfig } = world.tables as unknown as {
    AppearanceConfig: Record<number, WeaponRow>;
    EffectConfig: Record<number, Record<number, Record<number, AttackRow>>>;
  };
  const soundsOf = (effects: Iterable<number | string>) => {
    // The table is nested two levels below the effect id; both are flattened to plain attack rows.
    const rows = [...effects].flatMap((id) =>
      Object.values(EffectConfig[Number(id)]).flatMap(Object.values<AttackRow>),
    );
    return new Set(rows.flatMap(({ soundEff, critSoundEff }) => [soundEff, critSoundEff]));
  };
  const weapons = new Set(Object.values(AppearanceConfig).flatMap(({ wuqiEffectId }) => wuqiEffectId ?? []));
  const held = soundsOf(weapons);
  // This also fails if no weapons are found, in which case the next check would pass on an empty
  // set.
  expect(held.size, 'different weapons sound different').toBeGreaterThan(weapons.size);
  // A row without a sound name fails here too, because undefined is not in the list.
  expect([...held].filter((name) => !always.includes(name!))).toEqual([]);
  const inFights = [...always, ...LoadSoundNew[FIGHT]];
  expect([...soundsOf(Object.keys(EffectConfig))].filter((name) => !inFights.includes(name!))).toEqual([]);
});
