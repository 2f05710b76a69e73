import { GlobalConfig } from '../../core/config/GlobalConfig';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { FntHelper, PlistHelper } from '../../core/resources/packs';
import { text } from '../../core/text/words';
import { frame, resources, theme } from '../../engine';
import { platform } from '../../launcher/host/platform';
import { retryOnNetworkError } from '../../launcher/resources/lostLine';
import { withLoadingIndicator } from '../busy';
import { MainEx } from '../MainEx';
import { deviceStep } from '../steps';
import { skinsOfLanguage } from './language';

/** Resources of the features, in the order in which they are needed. */
const NEEDED = ['atlas_pack_bin', 'skel_pack_bin', 'fnt_pack_bin', 'config_bin', 'config_lang_bin'];

/** Preloads the resources of the next steps in parallel. A step whose resource has failed loads it again. */
function loadAhead(): void {
  for (const name of NEEDED) if (resources.has(name)) resources.load(name).catch(() => {});
}

/** Loads code, skins and tables of all features, and starts the features. */
export async function loadFeatures(main: MainEx): Promise<void> {
  // First draw the window that opens now.
  await new Promise<void>((done) => frame.afterRender(done));
  const script = retryOnNetworkError(main.loadFeatureScript);
  const skins = loadSkins(main);
  // Both promises are awaited below. Without this handler, an early error would be reported as unhandled.
  for (const early of [script, skins]) early.catch(() => {});
  await main.loadFeatureResConfig();
  void main.minifyCache();
  loadAhead();
  await script;
  await loadPacks();
  deviceStep(4);
  await skins;
  deviceStep(5);
  await GlobalConfig.DecompressZip(() => {});
  deviceStep(6);
  await registry.get('GameMap')?.InitMapData();
  await registry.get('TileMapManager')?.loadTileMapConfig();
  GameModules.initModule();
  void main.PreLoadSound();
  GameModules.GuideUtil?.Init();
  GameModules.ViewManagerImpl?.Init();
  GameModules.InitConfig();
}

async function loadSkins(main: MainEx): Promise<void> {
  const ofLanguage = await skinsOfLanguage('skins_lang_json');
  await main.loadMainTheme();
  theme.add(ofLanguage);
}

async function loadPacks(): Promise<void> {
  const SpineHelper = registry.get('SpineHelper');
  await SpineHelper?.loadAtlasPack();
  await SpineHelper?.loadSkelPack();
  await PlistHelper.loadPlistPack();
  await FntHelper.loadFntPack();
}

/** Waits until the features have started. If they cannot be loaded, the player can restart the game. */
export async function featuresStarted(): Promise<void> {
  try {
    await withLoadingIndicator(MainEx.Instance.features);
  } catch (error) {
    console.error(error);
    await MainEx.Instance.showMsgBox(text(30030072)); // 网络连接失败，请稍后再试
    platform.reload();
    await new Promise(() => {});
  }
}
