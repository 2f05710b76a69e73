/**
 * What an operator sets before the game goes out. The defaults play against the local server; a page can replace any of
 * them with a global `GAME_SETTINGS`.
 */
export const settings = {
  /** Where resources and updates lie, by region and test mode; empty takes the page's own folder. */
  updateEndpoints: { mainland: '', overseas: '', mainlandTest: '', overseasTest: '' },
  /** The pages that the native shell opens. */
  entryHosts: { mainland: '', overseas: '', mainlandTest: '', overseasTest: '' },
  /** The HTTP message service; empty is the page's own server. */
  messageService: { mainland: '', overseas: '', mainlandTest: '', overseasTest: '' },
  /** The part of an address that `replaceDomain` exchanges. */
  domainSuffix: '.example.test',
  /** Two letters that name the company in reports. */
  company: 'gc',
  wecareOpenLink: '',
  weWanyouFestivalOpenLink: '',
  /** The ad-attribution service. Its key belongs to the operator. */
  adSdk: { appId: '', dataSourceId: 0, secretKey: '', wechatAppId: '', endpoint: '', alipayEndpoint: '' },
  /** Where icons lead on some hosts: ids of their small programs, a shop of theirs, the game's social page and group, where it is played on a computer, and where it is reviewed. */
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
  /** What the cards of the host's feed are called that can be played at once. */
  feedContents: { ascension: '', survivor: '', boxLevel: '', petEggs: '', arena: '' },
  /** What one host appends to its codes for the offers of this game. */
  meituanCampaign: '',
  /** The small game whose players move on to this app, as its host knows it. */
  sourceAppId: '',
  /** Enciphers the saved runs of mini games; any 16 characters, the same for all players. */
  localSaveKey: 'a1b2c3d4-e5f6-g7',
  /** The public key (JSON Web Key) that signs downloaded patches; without one no patch runs. */
  patchKey: undefined as JsonWebKey | undefined,
  /** SHA-256 of the zlib module, in hex; without one the portable form serves. */
  zlibModuleHash: '',
};

Object.assign(settings, (globalThis as { GAME_SETTINGS?: Partial<typeof settings> }).GAME_SETTINGS);
