/*
 * Exercises SoundManager with the real music and effect players, while loading, the host's
 * unlocking of audio and the play method of sounds are spied on. Game time moves by hand through
 * `frame`, and promises settle on real timeouts, so a check typically makes a request, calls
 * `heard` and compares the collected strings. Tests about the choice of a track read `getCurrBg`
 * instead, which changes even while audio is still blocked. Each test gets a new manager, but
 * storage, the app parameters and the pause flag are shared and reset afterwards.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { frame, resources, Sound, type SoundChannel, storage } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { platform } from '../../launcher/host/platform';
import { GameModules } from '../modules/GameModules';
import { registry } from '../modules/registry';
import type { BaseEuiView } from '../view/BaseEuiView';
import { SoundManager } from './SoundManager';

/**
 * GetBgOn reads this flag through the registry, so a test pauses the app by changing it and then
 * calling UpdateBgOn.
 */
const main = { mIsPauseApp: false };
registry.add({
  MainEx: class {
    static Instance = main;
  },
});
/** Played sounds with their number of repetitions, and where they start if not at the beginning. */
let played: string[];
let channels: SoundChannel[];
let sounds: SoundManager;
/**
 * Answers the pending openAudio request. The first PlayBg of a manager reaches that request
 * synchronously, so a test can call this on the next line.
 */
let open: (answer: boolean) => void;

function soundOf(name: string): Sound {
  const sound = Sound.silent();
  // Taken before the spy replaces it, so that the mock can still start a real channel with a
  // position and an end instead of calling itself.
  const { play } = sound;
  vi.spyOn(sound, 'play').mockImplementation((from, loops, volume) => {
    played.push(`${name} ${loops}${from ? ` from ${from.toFixed(1)}` : ''}`);
    channels.push(play.call(sound, from, loops, volume));
    return channels.at(-1)!;
  });
  return sound;
}
/**
 * A timeout runs after the pending promise callbacks, so chains of loads that are already resolved
 * are finished by then.
 */
const settled = () => new Promise((done) => setTimeout(done));
/** Sounds played since the last call, after the previous music has faded out. */
const heard = async () => {
  // The first wait lets loads finish, the 400 ms cover the fade-out, and the second wait lets
  // music start that was held back by it. Music without a predecessor therefore starts in the
  // first wait and has already played 0.4 s on return, while music that had to wait is still at
  // its beginning.
  await settled();
  frame.advance(400, 100);
  await settled();
  return played.splice(0);
};

beforeEach(() => {
  [played, channels] = [[], []];
  vi.spyOn(console, 'log').mockImplementation(() => {});
  const loaded = new Map<string, Sound>();
  vi.spyOn(resources, 'tryLoad').mockImplementation(async (name) => {
    // Keeps a sound absent from `loaded` until the caller has returned, so a first PlayEffect
    // takes the path for effects that are still loading.
    await Promise.resolve();
    if (!loaded.has(name)) loaded.set(name, soundOf(name));
    return loaded.get(name);
  });
  vi.spyOn(resources, 'get').mockImplementation((name) => loaded.get(name));
  vi.spyOn(platform, 'openAudio').mockImplementation(() => new Promise((resolve) => (open = resolve)));
  sounds = new SoundManager();
  sounds.SetBgOn(true);
  sounds.SetEffectOn(true);
});
afterEach(() => {
  // Also removes the timer of the pause between repetitions, which would otherwise fire when a
  // later test advances the shared clock.
  sounds.StopBg();
  storage.clear();
  main.mIsPauseApp = false;
  AppInfo.params.hideRoleBg = 0;
  vi.restoreAllMocks();
});

test('music requested while sound is blocked starts later, and only the latest request counts', async () => {
  sounds.PlayBg('a', 1);
  open(false);
  expect(await heard()).toEqual([]);
  sounds.PlayBg('a', 1);
  sounds.PlayBg('b', 2);
  open(true);
  expect(await heard()).toEqual(['b 2']);
  sounds.PlayBg('b', 2);
  expect(await heard()).toEqual([]);
});

test('music repeats after five seconds of silence, unless other music was requested', async () => {
  sounds.PlayBg('a');
  open(true);
  await heard();
  // The track lasts about a second and the pause five, so the repetition is due near 6000 ms. The
  // steps reach 400 + 700 + 4400 + 400 = 5900 ms, still silent, and then 6100 ms.
  frame.advance(700, 100);
  frame.advance(4400, 100);
  expect(await heard()).toEqual([]);
  frame.advance(200, 100);
  expect(await heard()).toEqual(['a 1']);
  frame.advance(1100, 100);
  sounds.PlayBg('b');
  frame.advance(800, 100);
  expect(await heard()).toEqual(['b 1']);
});

test('after a fight, the music of the map continues where it stopped, or with the next track if the last one had ended', async () => {
  const fight = async () => {
    sounds.PlayBg('fight', 0, true);
    expect(await heard()).toEqual(['fight 1']);
    sounds.playMapBgm();
    return heard();
  };
  sounds.playMapBgm();
  open(true);
  expect(await heard()).toEqual(['mapBgm001_mp3 1']);
  frame.advance(200, 100);
  // Interrupts the map track after 400 + 200 ms, which is the 0.6 s expected below. The fight then
  // replaces this request before the fade ends, so 'window' is never played.
  sounds.PlayBg('window');
  await settled();
  expect(played, 'the next music waits until the last one has faded out').toEqual([]);
  expect(await fight()).toEqual(['mapBgm001_mp3 1 from 0.6']);
  // Lets the remaining 0.4 s run out. The end handler stores the next track for this map, so the
  // following fight returns to that one.
  frame.advance(1100, 100);
  expect(await fight()).toEqual(['mapBgm002_mp3 1']);
  sounds.PlayBg('once', 1);
  await heard();
  sounds.playMapBgm();
  await heard();
  sounds.PlayBg('once', 1);
  expect(await heard(), 'music that does not repeat starts again').toEqual(['once 1']);
});

test('the next track of the map is loaded during the pause, so that it begins on time', async () => {
  sounds.playMapBgm();
  open(true);
  await heard();
  frame.advance(700, 100);
  expect(resources.tryLoad).toHaveBeenLastCalledWith('mapBgm002_mp3');
  expect(played).toEqual([]);
});

test('music pauses with the app, and the map has its own playlist', async () => {
  sounds.playMapBgm();
  open(true);
  const [first] = await heard();
  main.mIsPauseApp = true;
  sounds.UpdateBgOn();
  expect(channels[0].playing).toBe(false);
  // While the app is paused, this only records the track, and UpdateBgOn starts it later.
  sounds.PlayBg('other', 0, false, true);
  main.mIsPauseApp = false;
  sounds.UpdateBgOn();
  expect(await heard()).toEqual(['other 1']);
  // 'other' is not in the playlist, so its index is -1 and the next track is number (-1 + 1) = 0,
  // the first. That one was stopped after 0.4 s and continues there.
  frame.advance(5900, 100);
  expect(await heard()).toEqual([`${first} from 0.4`]);
});

test('a map that loads below a full-screen mode leaves the music of the mode', () => {
  const covered = vi.fn(() => 1);
  Object.assign(GameModules, { ViewManager: { haveFullScreenDialog: covered } });
  sounds.PlayBg('race_mp3');
  sounds.mapLoaded();
  expect(sounds.getCurrBg()).toBe('race_mp3');
  covered.mockReturnValue(0);
  sounds.mapLoaded();
  expect(sounds.getCurrBg()).not.toBe('race_mp3');
});

test('the sounds of a scene are muted while a window covers it; loops start after loading if they are still wanted', async () => {
  await sounds.LoadEffectAsync('hit');
  expect(sounds.PlayEffect('hit'), 'two at the same moment are one').toBe(sounds.PlayEffect('hit'));
  // Passes the 50 ms within which a repeated effect returns the channel of the previous one.
  frame.advance(60);
  // The counter goes 0, 1, 2, 1: it does not fall below zero, and one of the two requests to mute
  // remains.
  for (const mute of [false, true, true, false]) sounds.setSoundEffectMute(1, mute);
  expect([sounds.PlayEffect('hit', 1), sounds.PlayEffect('hit', 2)?.playing]).toEqual([null, true]);
  sounds.clearSoundMute();
  expect(sounds.PlayEffect('hit', 1)?.playing).toBe(true);
  played.length = 0;

  const [rain, wind] = ['rain', 'wind'].map((name) => sounds.PlayLoopEffect(name));
  // The loop is still loading, so removing its id is enough: startLoop finds no entry and plays
  // nothing.
  sounds.StopLoopEffect(wind);
  expect(await heard()).toEqual(['rain 0']);
  sounds.StopLoopEffect(rain);
  sounds.StopLoopEffect(-1);
  expect(channels.at(-1)?.playing).toBe(false);

  const volumes = () => channels.slice(-2).map(({ volume }) => volume);
  sounds.PlayLoopEffect('steps', 1);
  await heard();
  sounds.setSoundEffectMute(1, true);
  // 'steps' is muted while running, whereas 'river' starts in a scene that is already muted. The
  // new volume must reach neither until the scene is unmuted.
  sounds.PlayLoopEffect('river', 1);
  await heard();
  sounds.setEffectVolume(0.8);
  expect(volumes(), 'loops of a covered scene').toEqual([0, 0]);
  sounds.setSoundEffectMute(1, false);
  expect(volumes()).toEqual([0.8, 0.8]);
  sounds.SetEffectOn(false);
  expect(sounds.PlayEffect('hit')).toBeNull();
});

test('a sound effect requested during its loading is played once afterwards, unless it is too late or muted', async () => {
  sounds.PlayEffect('first');
  sounds.PlayEffect('first');
  expect(await heard()).toEqual(['first 1']);
  sounds.PlayEffect('late');
  frame.advance(1000);
  sounds.PlayEffect('muted', 1);
  sounds.setSoundEffectMute(1, true);
  sounds.PlayEffect('off');
  // Empties the set of requests that are still loading, so switching effects on again does not
  // revive them.
  sounds.SetEffectOn(false);
  sounds.SetEffectOn(true);
  expect(await heard()).toEqual([]);
});

test('an effect that was loaded under its name with the ending plays at once without it, too', async () => {
  vi.spyOn(resources, 'has').mockImplementation((name) => name === 'rain_mp3');
  await sounds.LoadEffectAsync('rain_mp3');
  expect([sounds.PlayEffect('rain')?.playing, ...played]).toEqual([true, 'rain_mp3 1']);
});

test('sound settings are stored, and invalid values fall back to the defaults', () => {
  expect([sounds.getBgVolume(), sounds.getMusicState()]).toEqual([0.5, true]);
  sounds.changeMusicVolume(1.7);
  sounds.changeMusicState(false);
  sounds.saveMusicVolume();
  sounds.saveMuseicState();
  storage.setItem('sound_effectVolume', 'loud');
  // Only the exact text 'false' means off, so this value counts as on.
  storage.setItem('sound_effectOn', 'False');
  const next = new SoundManager();
  expect([next.getBgVolume(), next.getMusicState(), next.getEffectVolume(), next.getEffectState()]).toEqual([
    1,
    false,
    0.5,
    true,
  ]);
});

test('some builds use different music', () => {
  Object.assign(GameModules.Config, { AudioConfig: { bgm_role: { replace: 'bgm_plain' } } });
  expect(sounds.checkSoundName('bgm_role_mp3')).toBe('bgm_role_mp3');
  AppInfo.params.hideRoleBg = 1;
  expect(['bgm_role_mp3', 'bgm_map_mp3'].map((name) => sounds.checkSoundName(name))).toEqual([
    'bgm_plain_mp3',
    'bgm_map_mp3',
  ]);
});

test('when a window closes, the music of the window below continues, and finally that of the map', () => {
  const windows = Array.from({ length: 3 }, () => {
    let end = (): void => {};
    return { onceClosed: (ends: () => void) => (end = ends), close: () => end() };
  });
  const [fishing, dungeon, mine] = windows as unknown as (BaseEuiView & { close(): void })[];
  const music = () => sounds.getCurrBg();
  sounds.playMapBgm();
  const home = music();
  sounds.playWindowBgm(fishing, 'calm_mp3');
  sounds.playWindowBgm(dungeon);
  expect(music(), 'a window that shows a map has its music').toBe(home);
  sounds.playWindowBgm(mine, 'mine_mp3');
  // Setting an existing key of a Map keeps its place, so this window stays below and its new track
  // waits until it is topmost.
  sounds.playWindowBgm(fishing, 'tide_mp3');
  expect(music(), 'a covered window does not interrupt').toBe('mine_mp3');
  sounds.PlayBg('fight_mp3');
  sounds.playMapBgm();
  expect(music()).toBe('mine_mp3');
  dungeon.close();
  expect(music()).toBe('mine_mp3');
  mine.close();
  expect(music()).toBe('tide_mp3');
  fishing.close();
  expect(music()).toBe(home);
});
