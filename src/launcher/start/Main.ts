import { Event, type Group, guard, ListRank, resources, safeAreas, takesCompressed, theme } from '../../engine';
import { AppInfo } from '../app/AppInfo';
import { qgAdapter } from '../cache/DownloadCache';
import { keepDownloads } from '../cache/qgProcessor';
import { startAdSdk } from '../host/adSdk';
import { platform } from '../host/platform';
import { externalInterface, RuntimeUtil } from '../host/RuntimeUtil';
import { installLoaders } from '../resources/loaders';
import { nameFrames } from '../resources/nameFrames';
import { ReverseScreenAdapterLayer, ScreenAdapterLayer } from '../screen/adapterLayers';
import { ShowAllRootView } from '../screen/ShowAllRootView';
import { TouchOptimizeHelper } from '../screen/TouchOptimizeHelper';
import { settings } from '../settings';
import { type DeviceFacts, learnDevice } from './device';
import { updateEntry } from './entryPage';
import { loadFastZlib } from './fastZlib';
import { useHostPictures } from './hostPictures';
import { logAppInfo, logTexts, showLogOnDemand } from './logging';
import { StartView } from './StartView';
import { ShippedFiles } from './shippedFiles';
import { loadSubpackageList, type Progress } from './subpackages';
import { countTextures } from './textureCounting';

interface Page {
  /** The names of the resource lists, and of other files that no list contains. They include a version, so they change with the content. */
  hashed_default_json?: Record<string, string>;
  __StartLoading?(done: () => void, progress: Progress): void;
}

const page = globalThis as Page;

function updateEndpoint(): string {
  const { mainland, overseas, mainlandTest, overseasTest } = settings.updateEndpoints;
  const [home, abroad] = AppInfo.testMode ? [mainlandTest, overseasTest] : [mainland, overseas];
  const address = AppInfo.inChina ? home : abroad;
  return address && `${address}/update/`;
}

/** Ranks of the resource lists that differ from `ListRank.Common`. */
const RANKS: Record<string, ListRank> = {
  features: ListRank.Features,
  cn_main: ListRank.Language,
  tw_main: ListRank.Language,
  own: ListRank.Own,
};

/** The components of the first screen. The others come with the game script. */
const components: Record<string, new () => Group> = { ScreenAdapterLayer, ReverseScreenAdapterLayer };
theme.classes = (name) => components[name];

/**
 * The root object of the program. Detects the device and the user, shows the first screen, and loads the game, which continues in `run`.
 */
export class Main extends ShowAllRootView {
  static Instance: Main;
  /** The first screen; undefined after it was closed. */
  m_UIGroup: StartView | undefined;
  private readonly shippedFiles = new ShippedFiles();
  private pageHasSafe = false;
  /** The page's own names of the files that the operator has replaced. */
  private readonly replaced: Record<string, string | undefined> = {};

  constructor() {
    super();
    Main.Instance = this;
    const { minWidth, minHeight, maxWidth, maxHeight } = AppInfo;
    this.setScreenParam({ minWidth, minHeight, maxWidth, maxHeight });
  }

  static replaceDomain(address: string, text: string): string {
    return address.replace(settings.domainSuffix, text);
  }

  /** Runs the whole start, until the game script takes over. */
  async start(): Promise<void> {
    await this.initRuntime();
    await RuntimeUtil.callNativeCmd('check_permission', {});
    showLogOnDemand();
    console.log('getDevice');
    const facts = await learnDevice(this.stage!);
    logAppInfo();
    guard(startAdSdk);
    platform.setKeepScreenOn(true);
    this.keepSafeAreas(facts);
    AppInfo.RES_URL_PREFIX ||= updateEndpoint();
    AppInfo.showZFBFirstRecharge = [19000001, 19000002].includes(AppInfo.AgentID);
    TouchOptimizeHelper.init();
    countTextures();
    useHostPictures();
    // Hosts without WebAssembly are too old for compressed pictures.
    installLoaders('loadWASM' in platform && takesCompressed(this.stage) ? /_astc_ktx$/ : undefined);
    if (AppInfo.LOCAL_DEBUG) nameFrames();
    this.hookLoadResource();
    if (qgAdapter) keepDownloads(qgAdapter);
    void this.clearDownloadTmp();
    await this.loadStartResources();
    this.m_UIGroup = new StartView(() => this.clearAllDownlod());
    this.addChild(this.m_UIGroup);
    this.m_UIGroup.loginBtn.visible = false;
    void loadFastZlib();
    await this.LoadDelayJS(() => {});
    await (this as unknown as { run(): Promise<void> }).run();
  }

  async initRuntime(): Promise<void> {
    await platform.init().catch(console.error);
    if (!RuntimeUtil.isRuntime) return;
    externalInterface.addCallback('onLoginChangedFromSDK', () => platform.reload());
    logTexts();
  }

  private keepSafeAreas({ topSafe, bottomSafe, pageKnowsSafe }: DeviceFacts): void {
    // Hosts also answer with texts. A height that is no number would make the whole game invisible.
    const [top, bottom] = [topSafe, bottomSafe].map((height) => Math.max(Number.parseFloat(String(height)) || 0, 0));
    if (top || bottom) this.setScreenParam({ screenTopSafe: top, screenBottomSafe: bottom });
    if (!pageKnowsSafe) return;
    this.followSafeAreas();
    this.stage!.addEventListener(Event.RESIZE, this.followSafeAreas, this);
  }

  /** The safe areas change when the browser hides its bars. If the browser has never reported any, the estimated values are kept. */
  private followSafeAreas(): void {
    const { top, bottom } = safeAreas();
    this.pageHasSafe ||= top + bottom > 0;
    if (this.pageHasSafe) this.setScreenParam({ screenTopSafe: top, screenBottomSafe: bottom });
  }

  // ---- resource lists and themes

  getDefaultResJson(name: string): string {
    if (AppInfo.LOCAL_DEBUG) return name === 'start' ? 'default.res.json' : `default.res_${name}.json`;
    return page.hashed_default_json?.[name] ?? `default.res_${name}.json`;
  }

  replaceDefaultResJson(name: string, file: string): void {
    if (AppInfo.LOCAL_DEBUG) return;
    page.hashed_default_json ??= {};
    this.replaced[name] ??= page.hashed_default_json[name];
    page.hashed_default_json[name] = file;
  }

  /** Loads a list or a layout. If the operator has replaced it with a damaged or missing file, the page's own is loaded. */
  private async loadNamed<T>(name: string, url: string, load: (url: string) => Promise<T>): Promise<T> {
    try {
      return await load(url);
    } catch (error) {
      const own = this.replaced[name];
      if (!own || own === url) throw error;
      console.error(`${url} cannot be used:`, error);
      const loaded = await load(own);
      page.hashed_default_json![name] = own;
      return loaded;
    }
  }

  private async loadStartResources(): Promise<void> {
    const hasOwn = !AppInfo.LOCAL_DEBUG && page.hashed_default_json?.own;
    const names = ['start', !AppInfo.inChina && `${AppInfo.lang}_main`, hasOwn && 'own'];
    await Promise.all(names.map((name) => name && this.loadResConfig(name)));
    if (AppInfo.LOCAL_DEBUG) await Promise.all([this.loadMainResConfig(), this.loadMainTheme()]);
    else await this.loadStartTheme();
  }

  /** The list `own` contains the operator's own files, which replace those of all other lists. Those of a language come next. */
  private async loadResConfig(name: string): Promise<void> {
    const root = `${AppInfo.RES_URL_PREFIX}resource/`;
    await this.loadNamed(name, this.getDefaultResJson(name), (url) => {
      const type = url.endsWith('.json') ? 'legacyResourceConfig' : 'resourceConfig';
      return resources.loadEntry({ name: url, url, root, type, rank: RANKS[name] });
    });
  }

  async loadMainResConfig(): Promise<void> {
    for (const [name, file] of Object.entries(AppInfo.params.resJson))
      if (file) this.replaceDefaultResJson(name, String(file));
    await Promise.all([this.loadResConfig('main'), this.loadResConfig(`${AppInfo.lang}_main`)]);
  }

  /** Loads the list of the pictures, figures and maps of all features. */
  loadFeatureResConfig = (): Promise<void> => this.loadResConfig('features');

  loadStartTheme = (): Promise<void> => this.loadTheme('default.thm.start.json');
  loadMainTheme = (): Promise<void> => this.loadTheme('default.thm.json');

  private async loadTheme(name: string): Promise<void> {
    const load = (url: string) => {
      const file = { name: url, url, root: `${AppInfo.RES_URL_PREFIX}resource/`, type: 'json' };
      resources.config.fileSystem.addFile(file);
      return resources.loadEntry(file);
    };
    theme.add(await this.loadNamed(name, page.hashed_default_json?.[name] ?? name, load));
  }

  // ---- game script and subpackages

  async LoadDelayJS(progress: Progress): Promise<void> {
    if (page.__StartLoading) await new Promise<void>((done) => page.__StartLoading!(done, progress));
    else if (platform.loadSubPackage) await loadSubpackageList(['mainjs'], progress);
  }

  loadSubpackageList = loadSubpackageList;
  updateEntry = updateEntry;

  // ---- files on the device

  hookLoadResource(): void {
    try {
      this.shippedFiles.install();
    } catch (error) {
      console.error(error);
    }
  }

  /** Whether the installed app includes this file. */
  isShipped(url: string): boolean | undefined {
    return this.shippedFiles.has(url);
  }

  /** Deletes the remains of interrupted downloads. */
  async clearDownloadTmp(): Promise<void> {
    await qgAdapter?.clearDownloadTmp();
  }

  /** Deletes all downloaded files. */
  async clearAllDownlod(): Promise<void> {
    if (qgAdapter) await qgAdapter.clearAllDownlod();
    else console.log('qgAdapter is null');
  }
}
