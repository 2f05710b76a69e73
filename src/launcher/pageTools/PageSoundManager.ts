/*
 * Keeps one music track and any number of effect tracks, and applies volume and mute settings to
 * those playing and those started later. Both kinds go through playAsync, which loads the sound
 * and then checks again whether it is still wanted, because the state can change during loading.
 * Music has to be requested with playBG, which notes the name that startMusic compares. When the
 * app pauses, the music position is saved and effects are dropped; on resume the music alone
 * starts again.
 */
import { APP_PAUSE, APP_RESUME, app, Event, resources, type Sound, type SoundChannel } from '../../engine';

/** A sound channel with its volume, which is kept while the channel is muted. */
class Track {
  private muted = false;

  constructor(
    readonly channel: SoundChannel,
    private level: number,
  ) {
    channel.volume = level;
  }

  set volume(value: number) {
    // The level is noted even while muted, so that unmuting brings back the latest value, not the
    // one from before the mute.
    this.level = value;
    if (!this.muted) this.channel.volume = value;
  }

  mute(on: boolean): void {
    this.muted = on;
    this.channel.volume = on ? 0 : this.level;
  }
}

/** Plays background music and sound effects by their resource names. */
export class PageSoundManager {
  private static soundBG: Track | undefined;
  /** The name of the requested music; undefined after a stop. */
  private static curBgFile: string | undefined;
  /**
   * Tracks by resource name. Finished ones are removed on COMPLETE or at the next start of the
   * same effect.
   */
  private static readonly allEffect = new Map<string, Track[]>();
  // biome-ignore lint/correctness/noUnusedPrivateClassMembers: resumeBG reads it
  private static bgPausePosition = 0;
  private static _inited = false;
  private static _bgVolume = 1;
  private static _effVolume = 1;
  private static _muteMusic = false;
  private static _muteEffect = false;

  /**
   * A new flat list on each call, so changes to the map do not affect a loop over it.
   */
  private static get effects(): Track[] {
    return [...PageSoundManager.allEffect.values()].flat();
  }

  static get bgVolume(): number {
    return PageSoundManager._bgVolume;
  }

  static set bgVolume(value: number) {
    PageSoundManager._bgVolume = value;
    if (PageSoundManager.soundBG) PageSoundManager.soundBG.volume = value;
  }

  static get effVolume(): number {
    return PageSoundManager._effVolume;
  }

  static set effVolume(value: number) {
    PageSoundManager._effVolume = value;
    for (const track of PageSoundManager.effects) track.volume = value;
  }

  static get muteMusic(): boolean {
    return PageSoundManager._muteMusic;
  }

  static set muteMusic(on: boolean) {
    PageSoundManager._muteMusic = on;
    // Reaches the current track; startMusic applies the flag to later ones.
    PageSoundManager.soundBG?.mute(on);
  }

  static get muteEffect(): boolean {
    return PageSoundManager._muteEffect;
  }

  static set muteEffect(on: boolean) {
    PageSoundManager._muteEffect = on;
    for (const track of PageSoundManager.effects) track.mute(on);
  }

  // ---- music

  static async playBG(name: string, startTime = 0): Promise<void> {
    PageSoundManager.bgPausePosition = 0;
    // The requested music is already playing and goes on without a restart.
    if (PageSoundManager.soundBG && PageSoundManager.curBgFile === name) return;
    // Has to come before the name is set, since stopBG clears it.
    PageSoundManager.stopBG();
    PageSoundManager.curBgFile = name;
    await PageSoundManager.playAsync(name, startTime, 0, true);
  }

  static stopBG(): void {
    PageSoundManager.silence();
    // Without a name resumeBG does nothing, and music that is still loading is rejected in
    // startMusic.
    PageSoundManager.curBgFile = '';
  }

  static pauseBG(): void {
    // The position must be read before `silence` discards the track. The name stays, so resumeBG
    // knows what to play.
    PageSoundManager.bgPausePosition = PageSoundManager.soundBG?.channel.position ?? 0;
    PageSoundManager.silence();
  }

  static resumeBG(): void {
    const { soundBG, curBgFile, bgPausePosition } = PageSoundManager;
    if (!soundBG && curBgFile) void PageSoundManager.playAsync(curBgFile, bgPausePosition, 0, true);
  }

  private static silence(): void {
    PageSoundManager.soundBG?.channel.stop();
    // The empty slot is what allows startMusic and resumeBG to start a new track.
    PageSoundManager.soundBG = undefined;
  }

  // ---- effects

  /** Plays an effect. `limit` is the maximum number of times that it plays simultaneously; 0 means no limit. */
  static playEffect(name: string, loops = 1, limit = 0): Promise<SoundChannel | undefined> {
    return PageSoundManager.playAsync(name, 0, loops, false, limit);
  }

  static clearEffect(name: string): void {
    for (const track of PageSoundManager.allEffect.get(name) ?? []) track.channel.stop();
    PageSoundManager.allEffect.delete(name);
  }

  static clearAllEffect(): void {
    for (const name of [...PageSoundManager.allEffect.keys()]) PageSoundManager.clearEffect(name);
  }

  // ---- music and effects

  static async playAsync(
    name: string,
    startTime = 0,
    loops = 1,
    music = false,
    limit = 0,
  ): Promise<SoundChannel | undefined> {
    PageSoundManager.listenToApp();
    if (!name) return undefined;
    const sound: Sound | undefined = await resources.tryLoad(name);
    // Checked after loading, as the app may have paused meanwhile. Music keeps its name and can
    // start on resume; an effect is lost.
    if (!sound || app.paused) return undefined;
    return music
      ? PageSoundManager.startMusic(name, sound, startTime, loops)
      : PageSoundManager.startEffect(name, sound, startTime, loops, limit);
  }

  private static startMusic(name: string, sound: Sound, from: number, loops: number): SoundChannel | undefined {
    // Other music may have been requested during loading, or a second request for the same name
    // may have finished first. Either way this one must not play over it.
    if (PageSoundManager.curBgFile !== name || PageSoundManager.soundBG) return undefined;
    const track = new Track(sound.play(from, loops), PageSoundManager._bgVolume);
    track.mute(PageSoundManager._muteMusic);
    PageSoundManager.soundBG = track;
    return track.channel;
  }

  private static startEffect(
    name: string,
    sound: Sound,
    from: number,
    loops: number,
    limit: number,
  ): SoundChannel | undefined {
    const playing = (PageSoundManager.allEffect.get(name) ?? []).filter((track) => track.channel.playing);
    // Counted after loading and without a further wait, so simultaneous requests see each other:
    // with a limit of 2 and two playing, the third returns undefined.
    if (limit && playing.length >= limit) return undefined;
    const track = new Track(sound.play(from, loops), PageSoundManager._effVolume);
    track.mute(PageSoundManager._muteEffect);
    PageSoundManager.allEffect.set(name, [...playing, track]);
    track.channel.once(Event.COMPLETE, () => {
      // After clearEffect there is no entry, and none must be created again.
      const rest = PageSoundManager.allEffect.get(name)?.filter((other) => other !== track);
      if (rest) PageSoundManager.allEffect.set(name, rest);
    });
    return track.channel;
  }

  private static listenToApp(): void {
    // Called on each play, but a second pair of listeners must not be added.
    if (PageSoundManager._inited) return;
    PageSoundManager._inited = true;
    app.addEventListener(APP_PAUSE, () => {
      PageSoundManager.pauseBG();
      PageSoundManager.clearAllEffect();
    });
    app.addEventListener(APP_RESUME, () => PageSoundManager.resumeBG());
  }
}
