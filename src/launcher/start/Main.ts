import { Event, type Group, resources, safeAreas, takesCompressed, theme } from '../../engine';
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

/** What the first screen is made of; the game brings the rest. */
const components: Record<string, new () => Group> = { ScreenAdapterLayer, ReverseScreenAdapterLayer };
theme.classes = (name) => components[name];

/** The program's root. It learns who plays on what, shows the first screen and brings in the game, which then takes over with `run`. */
export class Main extends ShowAllRootView {
  static Instance: Main;
  /** Present while the first screen is. */
  m_UIGroup: StartView | undefined;
  private readonly shippedFiles = new ShippedFiles();
  private pageHasSafe = false;

  constructor() {
    super();
    Main.Instance = this;
    const { minWidth, minHeight, maxWidth, maxHeight } = AppInfo;
    this.setScreenParam({ minWidth, minHeight, maxWidth, maxHeight });
  }

  static replaceDomain(address: string, text: string): string {
    return address.replace(settings.domainSuffix, text);
  }

  /** Everything from the page to the game's own first step. */
  async start(): Promise<void> {
    await this.initRuntime();
    await RuntimeUtil.callNativeCmd('check_permission', {});
    showLogOnDemand();
    console.log('getDevice');
    const facts = await learnDevice(this.stage!);
    logAppInfo();
    startAdSdk();
    platform.setKeepScreenOn(true);
    this.keepSafeAreas(facts);
    AppInfo.RES_URL_PREFIX ||= updateEndpoint();
    AppInfo.showZFBFirstRecharge = [19000001, 19000002].includes(AppInfo.AgentID);
    TouchOptimizeHelper.init();
    countTextures();
    useHostPictures();
    // A host without WebAssembly is too old for compressed pictures.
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
    await platform.init();
    if (!RuntimeUtil.isRuntime) return;
    externalInterface.addCallback('onLoginChangedFromSDK', () => platform.reload());
    logTexts();
  }

  private keepSafeAreas({ topSafe = 0, bottomSafe = 0, pageKnowsSafe }: DeviceFacts): void {
    if (topSafe || bottomSafe)
      this.setScreenParam({ screenTopSafe: Math.max(topSafe, 0), screenBottomSafe: Math.max(bottomSafe, 0) });
    if (!pageKnowsSafe) return;
    this.followSafeAreas();
    this.stage!.addEventListener(Event.RESIZE, this.followSafeAreas, this);
  }

  /** They change when the browser's bars fold away. A browser that has never named any leaves what was guessed. */
  private followSafeAreas(): void {
    const { top, bottom } = safeAreas();
    this.pageHasSafe ||= top + bottom > 0;
    if (this.pageHasSafe) this.setScreenParam({ screenTopSafe: top, screenBottomSafe: bottom });
  }

  // ---- lists of resources and themes

  getDefaultResJson(name: string): string {
    if (AppInfo.LOCAL_DEBUG) return name === 'start' ? 'default.res.json' : `default.res_${name}.json`;
    return page.hashed_default_json?.[name] ?? `default.res_${name}.json`;
  }

  replaceDefaultResJson(name: string, file: string): void {
    if (AppInfo.LOCAL_DEBUG) return;
    page.hashed_default_json ??= {};
    page.hashed_default_json[name] = file;
  }

  private async loadStartResources(): Promise<void> {
    await this.loadResConfig('start');
    if (AppInfo.LOCAL_DEBUG) await Promise.all([this.loadMainResConfig(), this.loadMainTheme()]);
    else await this.loadStartTheme();
  }

  private loadResConfig(name: string): Promise<void> {
    const file = this.getDefaultResJson(name);
    const packed = !file.endsWith('.json');
    return resources.loadConfig(
      file,
      `${AppInfo.RES_URL_PREFIX}resource/`,
      packed ? 'resourceConfig' : 'legacyResourceConfig',
    );
  }

  async loadMainResConfig(): Promise<void> {
    const language = `${AppInfo.lang}_main`;
    const named = AppInfo.params.resJson;
    for (const name of ['main', language]) if (named[name]) this.replaceDefaultResJson(name, named[name]);
    await Promise.all([this.loadResConfig('main'), this.loadResConfig(language)]);
  }

  loadStartTheme = (): Promise<void> => this.loadTheme('default.thm.start.json');
  loadMainTheme = (): Promise<void> => this.loadTheme('default.thm.json');

  private async loadTheme(file: string): Promise<void> {
    theme.add(await resources.loadByUrl(`${AppInfo.RES_URL_PREFIX}resource/${file}`, 'json'));
  }

  // ---- the game's script and the host's packages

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

  /** Whether the host's app brought this file. */
  isShipped(url: string): boolean | undefined {
    return this.shippedFiles.has(url);
  }

  /** What interrupted downloads have left behind. */
  async clearDownloadTmp(): Promise<void> {
    await qgAdapter?.clearDownloadTmp();
  }

  /** Everything that was ever downloaded. */
  async clearAllDownlod(): Promise<void> {
    if (qgAdapter) await qgAdapter.clearAllDownlod();
    else console.log('qgAdapter is null');
  }
}
