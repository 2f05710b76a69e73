/**
 * Settings that the operator makes before release. The defaults use the local server. A page can override single settings, also within a
 * group, with the global variable `GAME_SETTINGS`.
 */
export const settings = {
  /** Addresses of resources and updates, by region and test mode. Empty: the folder of the page. */
  updateEndpoints: { mainland: '', overseas: '', mainlandTest: '', overseasTest: '' },
  /** Hosts of the page that the native app opens. */
  entryHosts: { mainland: '', overseas: '', mainlandTest: '', overseasTest: '' },
  /** The address of the account server. Empty: the server of the page. */
  messageService: { mainland: '', overseas: '', mainlandTest: '', overseasTest: '' },
  /** The part of an address that `replaceDomain` replaces. */
  domainSuffix: '.example.test',
  /** Two letters that identify the company in reports. */
  company: 'gc',
  wecareOpenLink: '',
  weWanyouFestivalOpenLink: '',
  /** The ad-attribution service. The key comes from the operator. */
  adSdk: { appId: '', dataSourceId: 0, secretKey: '', wechatAppId: '', endpoint: '', alipayEndpoint: '' },
  /**
   * Links for the icons of some hosts: ids of mini programs, a shop, the game's social media page and group, the computer version and the
   * review page.
   */
  hostPages: {
    survey: '',
    gameStation: '',
    huaweiShop: '',
    huaweiAppId: '',
    socialPage: '',
    socialGroup: '',
    appStore: '',
    playStore: '',
    portal: 'https://portal.example.test',
  },
  /** The ids of the playable cards in the host's feed. */
  feedContents: {
    ascension: '',
    survivor: '',
    boxLevel: '',
    petEggs: '',
    arena: '',
    fishing: '',
    mine: '',
    farm: ['', '', ''],
  },
  /** The id of the host's reward for the winner of a race among friends. Without it, there is none. */
  raceReward: '',
  /** The campaign code that Meituan requires for this game. */
  meituanCampaign: '',
  /** The id of the mini game whose players are sent to this app. */
  sourceAppId: '',
  /** The encryption key for saved mini games: any 16 characters, the same for all players. */
  localSaveKey: 'a1b2c3d4-e5f6-g7',
  /** The public key (JSON Web Key) for the signatures of downloaded patches. Without it, no patch is applied. */
  patchKey: undefined as JsonWebKey | undefined,
  /** The SHA-256 of the zlib module in hex. Without it, the portable code is used. */
  zlibModuleHash: '',
};

const isGroup = (value: unknown): value is object =>
  typeof value === 'object' && value !== null && !Array.isArray(value);

/** Replaces the given settings. The other members of a group keep their values. */
function override(group: object, given: object): void {
  for (const [name, value] of Object.entries(given)) {
    const before = (group as Record<string, unknown>)[name];
    if (isGroup(before) && isGroup(value)) override(before, value);
    else if (value !== undefined && value !== null) Object.assign(group, { [name]: value });
  }
}

override(settings, (globalThis as { GAME_SETTINGS?: object }).GAME_SETTINGS ?? {});
