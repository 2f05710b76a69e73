/*
 * Plays one piece of music at a time next to any number of effects, with separate volume and mute
 * settings for each group. playBG notes the wanted name and playEffect passes its limit; both then
 * wait in playAsync for the sound to load. What happens after loading depends on the state at that
 * moment, not at the time of the call. The first play also registers for app pause and resume,
 * which stop everything and later restart the music from its saved position.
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
    // Stored even when muted, because `mute(false)` restores the channel from this value.
    this.level = value;
    if (!this.muted) this.channel.volume = value;
  }

  mute(on: boolean): void {
    this.muted = on;
    this.channel.volume = on ? 0 : this.level;
  }
}

/** Plays background music and sound effects by their resource names. */
export class SoundManager {
  private static soundBG: Track | undefined;
  /** The name of the requested music; undefined after a stop. */
  private static curBgFile: string | undefined;
  /**
   * Lists of tracks by resource name. An entry can be an empty list after its last track has
   * completed.
   */
  private static readonly allEffect = new Map<string, Track[]>();
  // biome-ignore lint/correctness/noUnusedPrivateClassMembers: resumeBG reads it
  private static bgPausePosition = 0;
  private static _inited = false;
  private static _bgVolume = 1;
  private static _effVolume = 1;
  private static _muteMusic = false;
  private static _muteEffect = false;

  private static get effects(): Track[] {
    return [...SoundManager.allEffect.values()].flat();
  }

  static get bgVolume(): number {
    return SoundManager._bgVolume;
  }

  static set bgVolume(value: number) {
    SoundManager._bgVolume = value;
    if (SoundManager.soundBG) SoundManager.soundBG.volume = value;
  }

  static get effVolume(): number {
    return SoundManager._effVolume;
  }

  static set effVolume(value: number) {
    SoundManager._effVolume = value;
    // Effects started later get the volume in startEffect.
    for (const track of SoundManager.effects) track.volume = value;
  }

  static get muteMusic(): boolean {
    return SoundManager._muteMusic;
  }

  static set muteMusic(on: boolean) {
    SoundManager._muteMusic = on;
    SoundManager.soundBG?.mute(on);
  }

  static get muteEffect(): boolean {
    return SoundManager._muteEffect;
  }

  static set muteEffect(on: boolean) {
    SoundManager._muteEffect = on;
    for (const track of SoundManager.effects) track.mute(on);
  }

  // ---- music

  static async playBG(name: string, startTime = 0): Promise<void> {
    SoundManager.bgPausePosition = 0;
    // A repeated request for the music that is playing leaves it alone, whatever `startTime` says.
    if (SoundManager.soundBG && SoundManager.curBgFile === name) return;
    SoundManager.stopBG();
    // Set after stopBG, which clears the name, and before the wait, since startMusic compares it
    // after loading.
    SoundManager.curBgFile = name;
    await SoundManager.playAsync(name, startTime, 0, true);
  }

  static stopBG(): void {
    SoundManager.silence();
    // Cancels music that is still loading too: its name no longer matches in startMusic.
    SoundManager.curBgFile = '';
  }

  static pauseBG(): void {
    // Read first, because `silence` drops the track. Unlike stopBG, this keeps the name for
    // resumeBG.
    SoundManager.bgPausePosition = SoundManager.soundBG?.channel.position ?? 0;
    SoundManager.silence();
  }

  static resumeBG(): void {
    const { soundBG, curBgFile, bgPausePosition } = SoundManager;
    // Music that was stopped has no name, and music that is playing has a track; neither is
    // started here.
    if (!soundBG && curBgFile) void SoundManager.playAsync(curBgFile, bgPausePosition, 0, true);
  }

  private static silence(): void {
    SoundManager.soundBG?.channel.stop();
    SoundManager.soundBG = undefined;
  }

  // ---- effects

  /** Plays an effect. `limit` is the maximum number of times that it plays simultaneously; 0 means no limit. */
  static playEffect(name: string, loops = 1, limit = 0): Promise<SoundChannel | undefined> {
    return SoundManager.playAsync(name, 0, loops, false, limit);
  }

  static clearEffect(name: string): void {
    for (const track of SoundManager.allEffect.get(name) ?? []) track.channel.stop();
    // Removing the entry also tells the COMPLETE handlers of these tracks that there is nothing
    // left to update.
    SoundManager.allEffect.delete(name);
  }

  static clearAllEffect(): void {
    for (const name of [...SoundManager.allEffect.keys()]) SoundManager.clearEffect(name);
  }

  // ---- music and effects

  static async playAsync(
    name: string,
    startTime = 0,
    loops = 1,
    music = false,
    limit = 0,
  ): Promise<SoundChannel | undefined> {
    SoundManager.listenToApp();
    if (!name) return undefined;
    const sound: Sound | undefined = await resources.tryLoad(name);
    // The pause may have come during loading. An effect is then dropped, while music can be
    // started by resumeBG because its name is still noted.
    if (!sound || app.paused) return undefined;
    return music
      ? SoundManager.startMusic(name, sound, startTime, loops)
      : SoundManager.startEffect(name, sound, startTime, loops, limit);
  }

  private static startMusic(name: string, sound: Sound, from: number, loops: number): SoundChannel | undefined {
    // When two requests for the same name overlap, the first to finish loading takes the slot and
    // the other ends here. Music passed straight to playAsync without playBG is refused as well,
    // unless its name is the noted one.
    if (SoundManager.curBgFile !== name || SoundManager.soundBG) return undefined;
    const track = new Track(sound.play(from, loops), SoundManager._bgVolume);
    // Mutes the new channel if needed, while the track keeps its level for later.
    track.mute(SoundManager._muteMusic);
    SoundManager.soundBG = track;
    return track.channel;
  }

  private static startEffect(
    name: string,
    sound: Sound,
    from: number,
    loops: number,
    limit: number,
  ): SoundChannel | undefined {
    // Tracks that no longer play are left out, so they neither count towards the limit nor stay in
    // the map.
    const playing = (SoundManager.allEffect.get(name) ?? []).filter((track) => track.channel.playing);
    if (limit && playing.length >= limit) return undefined;
    const track = new Track(sound.play(from, loops), SoundManager._effVolume);
    track.mute(SoundManager._muteEffect);
    SoundManager.allEffect.set(name, [...playing, track]);
    track.channel.once(Event.COMPLETE, () => {
      // Filters the current list, not `playing`, because other tracks may have started or ended
      // since.
      const rest = SoundManager.allEffect.get(name)?.filter((other) => other !== track);
      if (rest) SoundManager.allEffect.set(name, rest);
    });
    return track.channel;
  }

  private static listenToApp(): void {
    if (SoundManager._inited) return;
    // Set once and not reset, so the app gets a single pair of listeners however many sounds are
    // played.
    SoundManager._inited = true;
    app.addEventListener(APP_PAUSE, () => {
      SoundManager.pauseBG();
      SoundManager.clearAllEffect();
    });
    app.addEventListener(APP_RESUME, () => SoundManager.resumeBG());
  }
}
