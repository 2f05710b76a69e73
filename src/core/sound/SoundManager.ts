import { resources, type SoundChannel } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { LocalStorageUtil } from '../../launcher/app/LocalStorageUtil';
import { OpenBoxConst } from '../../launcher/app/OpenBoxConst';
import { platform } from '../../launcher/host/platform';
import { BaseClass } from '../modules/BaseClass';
import { GameModules } from '../modules/GameModules';
import { registry } from '../modules/registry';
import { MathUtils } from '../random/MathUtils';
import { TimerManager } from '../timers/TimerManager';
import type { BaseEuiView } from '../view/BaseEuiView';
import type { BaseView } from '../view/BaseView';
import { EffectPlayer, MusicPlayer } from './players';

declare module '../config/rows' {
  interface TableColumns {
    'core/sound/SoundManager': {
      AudioConfig?: Record<string, { replace: string }>;
    };
  }
}

const KEYS = {
  music: 'sound_musicVolume',
  effect: 'sound_effectVolume',
  musicOn: 'sound_musicOn',
  effectOn: 'sound_effectOn',
};
const DEFAULT_VOLUME = 0.5;
/** Pause in ms between two repetitions of the music. */
const PAUSE = 5000;

const storedVolume = (key: string): number => {
  const volume = Number.parseFloat(LocalStorageUtil.getItem(key) ?? '');
  return Number.isNaN(volume) ? DEFAULT_VOLUME : volume;
};

interface Loop {
  /** Missing while the sound is loading. */
  channel?: SoundChannel | null;
  sceneId?: number;
}

enum Opened {
  no = 0,
  asking = 1,
  yes = 2,
}

/** Plays one music track and any number of sound effects, according to the player's settings. */
export class SoundManager extends BaseClass {
  static loopEffectStartUid = 0;
  static readonly CLEAR_TIME = 180000;
  private openstatus = Opened.no;
  private bgOn = false;
  private effectOn = false;
  private bgVolume = storedVolume(KEYS.music);
  private effectVolume = storedVolume(KEYS.effect);
  private mapLoop = false;
  /** The own track of the current map. */
  private mapBgm = '';
  /** The track at which the playlist stands, by the own track of the map. */
  private readonly mapTracks = new Map<string, string>();
  /** Music of the open windows that have their own, oldest first. An empty name stands for the music of the map. */
  private readonly windowBgms = new Map<object, string>();
  private mapBgmPlayList = [...OpenBoxConst.MapBgmList];
  private readonly soundEffectMuteDic = new Map<number, number>();
  /** Running sound loops by id. Those of a muted scene go on without being heard. */
  private readonly loopEffects = new Map<number, Loop>();
  private currBg: string | undefined;
  /** Number of repetitions of the music; 0 repeats forever with a pause between. */
  private count = 0;
  private readonly bg = new MusicPlayer(this.bgVolume);
  private readonly effect = new EffectPlayer(this.effectVolume);

  constructor() {
    super();
    platform.onAudioInterruptionBegin(() => this.StopBg());
    platform.onAudioInterruptionEnd(() => {
      if (this.currBg && this.bgOn) this.PlayBg(this.currBg, 0, false, this.mapLoop);
    });
  }

  // ---- music

  PlayBg(name?: string, count = 0, restart = false, mapLoop = false): void {
    TimerManager.ins().removeAll(this);
    this.mapLoop = mapLoop;
    const wanted = this.checkSoundName(name ?? '');
    console.log(`PlayBg: ${wanted}, ${mapLoop}`);
    this.currBg = wanted;
    this.count = count;
    if (!this.GetBgOn()) return;
    if (this.openstatus === Opened.yes) this.playNow(restart);
    else if (this.openstatus === Opened.no) void this.openAudio();
  }

  /** Browsers block audio until the player touches the page. The latest requested track is played then. */
  private async openAudio(): Promise<void> {
    this.openstatus = Opened.asking;
    let open = false;
    try {
      open = await platform.openAudio(() => this.bg.preloadSound(this.currBg ?? ''));
    } catch (error) {
      console.warn(error);
    }
    this.openstatus = open ? Opened.yes : Opened.no;
    if (open && this.GetBgOn()) this.playNow(true);
  }

  private playNow(restart: boolean): void {
    if (!this.currBg) return;
    const { count } = this;
    void this.bg.play(this.currBg, restart, count || 1, count ? null : this.onBgmPlayEnd, this);
  }

  private onBgmPlayEnd(): void {
    if (this.mapLoop) {
      // If a fight begins during the pause, the next track follows it.
      this.currBg = this.getNextMapBgm();
      this.mapTracks.set(this.mapBgm, this.currBg);
      void this.bg.preloadSound(this.checkSoundName(this.currBg));
    }
    TimerManager.ins().doTimer(PAUSE, 1, () => this.PlayBg(this.currBg, 0, false, this.mapLoop), this);
  }

  /** Starts the music of a map that has loaded. A mode that covers the map, such as a race after a reconnection, keeps its own music. */
  mapLoaded(): void {
    if (this.mapLoop || !GameModules.ViewManager.haveFullScreenDialog()) this.playMapBgm();
  }

  /**
   * Plays the music of a window until it closes. Then the music of the window below continues, or that of the map. Without a name, the
   * window has the music of the map.
   */
  playWindowBgm(window: BaseView & Partial<Pick<BaseEuiView, 'onceClosed'>>, name = ''): void {
    if (!this.windowBgms.has(window)) window.onceClosed?.(() => this.endWindowBgm(window));
    this.windowBgms.set(window, name);
    if ([...this.windowBgms.keys()].at(-1) === window) this.playMapBgm();
  }

  /** Ends the music of a page when it closes. For a window this happens by itself. */
  endWindowBgm(window: object): void {
    const isHeard = [...this.windowBgms.keys()].at(-1) === window;
    this.windowBgms.delete(window);
    if (isHeard) this.playMapBgm();
  }

  /**
   * Plays the music of the topmost window with its own, or that of the map: first the map's track, then the others of the list. A track
   * that already plays is not interrupted, and one that a fight has interrupted continues.
   */
  playMapBgm(): void {
    const ofWindow = [...this.windowBgms.values()].at(-1);
    if (ofWindow) {
      this.PlayBg(ofWindow);
      return;
    }
    this.mapBgm = registry.get('GameMap')?.mapBgm ?? '';
    const track = this.mapTracks.get(this.mapBgm) ?? (this.mapBgm || this.mapBgmPlayList[0]);
    this.PlayBg(track, 0, false, true);
  }

  private getNextMapBgm(): string {
    const at = this.mapBgmPlayList.indexOf(this.currBg ?? '');
    return this.mapBgmPlayList[(at + 1) % this.mapBgmPlayList.length];
  }

  StopBg(): void {
    TimerManager.ins().removeAll(this);
    this.bg.stop();
  }

  GetBgOn(): boolean {
    return this.bgOn && !registry.get('MainEx')?.Instance?.mIsPauseApp;
  }

  SetBgOn(on: boolean): void {
    this.bgOn = on;
    if (!this.GetBgOn()) this.StopBg();
    else if (this.currBg) this.PlayBg(this.currBg, 0, false, this.mapLoop);
  }

  UpdateBgOn(): void {
    this.SetBgOn(this.bgOn);
  }

  changeMusicState(on: boolean): void {
    this.SetBgOn(on);
  }

  SetBgVolume(volume: number): void {
    this.bgVolume = MathUtils.Clamp(volume, 0, 1);
    this.bg.setVolume(this.bgVolume);
  }

  changeMusicVolume(volume: number): void {
    this.SetBgVolume(volume);
  }

  getBgVolume = (): number => this.bgVolume;
  getCurrBg = (): string | undefined => this.currBg;
  getMusicState = (): boolean => LocalStorageUtil.getItem(KEYS.musicOn) !== 'false';
  saveMusicVolume = (): boolean => LocalStorageUtil.setItem(KEYS.music, String(this.bgVolume));
  saveMuseicState = (): boolean => LocalStorageUtil.setItem(KEYS.musicOn, String(this.bgOn));

  /** Replaces the role-specific music in builds that lack it. */
  checkSoundName(name: string): string {
    const table = GameModules.Config.AudioConfig;
    const row = AppInfo.params.hideRoleBg ? table?.[name.replace('_mp3', '')] : undefined;
    return row ? `${row.replace}_mp3` : name;
  }

  // ---- effects

  /** Plays nothing while effects are off or the scene is muted. */
  PlayEffect(name: string, sceneId?: number): SoundChannel | null {
    return this.mayPlay(sceneId) ? this.effect.play(name, 1, () => this.mayPlay(sceneId)) : null;
  }

  /** Returns an id for stopping the loop. */
  PlayLoopEffect(name: string, sceneId?: number): number {
    const id = ++SoundManager.loopEffectStartUid;
    if (this.effectOn) {
      this.loopEffects.set(id, { sceneId });
      void this.startLoop(id, name);
    }
    return id;
  }

  private async startLoop(id: number, name: string): Promise<void> {
    await this.effect.loadSoundAsync(name);
    const loop = this.loopEffects.get(id);
    if (!loop) return;
    loop.channel = this.effect.play(name, 0);
    this.muteLoop(loop);
  }

  private muteLoop({ channel, sceneId }: Loop): void {
    if (channel && sceneId !== undefined) this.effect.mute(channel, this.checkSceneIsMute(sceneId));
  }

  private mayPlay(sceneId: number | undefined): boolean {
    return this.effectOn && !(sceneId !== undefined && this.checkSceneIsMute(sceneId));
  }

  StopLoopEffect(id: number): void {
    this.loopEffects.get(id)?.channel?.stop();
    this.loopEffects.delete(id);
  }

  SetEffectOn(on: boolean): void {
    this.effectOn = on;
    if (on) return;
    this.effect.stopAll();
    this.loopEffects.clear();
  }

  changeEffectState(on: boolean): void {
    this.SetEffectOn(on);
  }

  setEffectVolume(volume: number): void {
    this.effectVolume = MathUtils.Clamp(volume, 0, 1);
    this.effect.setVolume(this.effectVolume);
  }

  changeEffectVolume(volume: number): void {
    this.setEffectVolume(volume);
  }

  getEffectVolume = (): number => this.effectVolume;
  getEffectState = (): boolean => LocalStorageUtil.getItem(KEYS.effectOn) !== 'false';
  saveEffectVolume = (): boolean => LocalStorageUtil.setItem(KEYS.effect, String(this.effectVolume));
  saveEffectState = (): boolean => LocalStorageUtil.setItem(KEYS.effectOn, String(this.effectOn));

  loadEffect(name: string): void {
    this.effect.loadSound(name);
  }

  LoadEffectAsync = (name: string): Promise<void> => this.effect.loadSoundAsync(name);
  preloadEffectAsync = (name: string): Promise<void> => this.effect.preloadSound(name);

  LoadEffectAsyncWithSceneId(sceneId: number): void {
    for (const name of OpenBoxConst.LoadSoundNew[sceneId] ?? [])
      if (resources.has(name)) void this.LoadEffectAsync(name);
  }

  /** Counts the requests, since several windows can cover a scene. */
  setSoundEffectMute(sceneId: number, mute: boolean): void {
    const count = this.soundEffectMuteDic.get(sceneId) ?? 0;
    this.soundEffectMuteDic.set(sceneId, Math.max(0, count + (mute ? 1 : -1)));
    for (const loop of this.loopEffects.values()) this.muteLoop(loop);
  }

  checkSceneIsMute(sceneId: number): boolean {
    return (this.soundEffectMuteDic.get(sceneId) ?? 0) > 0;
  }

  clearSoundMute(): void {
    this.soundEffectMuteDic.clear();
    for (const loop of this.loopEffects.values()) this.muteLoop(loop);
  }
}
