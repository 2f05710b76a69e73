import { SoundManager } from '../../core/sound/SoundManager';
import { resources } from '../../engine';
import { OpenBoxConst } from '../../launcher/app/OpenBoxConst';
import { festive } from '../festive';

/** Loads the sounds one at a time, so that more important downloads are not delayed. */
async function loadAll(names: readonly string[]): Promise<void> {
  for (const name of names) if (resources.has(name)) await SoundManager.ins().LoadEffectAsync(name);
}

export const PreLoadSound = (): Promise<void> => loadAll(OpenBoxConst.ProLoadSoundNew);
export const PreLoadLoadingSound = (): Promise<void> => loadAll(OpenBoxConst.LoadingSound);
export const LoadSound = (): void => void loadAll(OpenBoxConst.LoadSound);

/** Applies the player's sound settings and starts the music of the start screen. */
export function initSoundSetting(): void {
  const sound = SoundManager.ins();
  sound.SetBgOn(sound.getMusicState());
  sound.SetEffectOn(sound.getEffectState());
  if (!festive()) sound.PlayBg('bgm_loading_1_mp3');
  else if (resources.get('bgm_loading_ethereal_mp3')) sound.PlayBg('bgm_loading_ethereal_mp3', 1);
}
