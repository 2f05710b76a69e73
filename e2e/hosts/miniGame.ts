/*
 * Runs the release's files in a bare browser page under the limits of a mini-game host. The Node
 * side reads the lists of allowed names and sends them, with the launch options, into the page,
 * where miniGame runs as a serialized function. There, one proxy serves as the global scope of the
 * game, and each file becomes a function inside `with` on that proxy. The objects of the host go
 * through `strict`, which must already exist in the page when its load event fires.
 */
import { readdirSync } from 'node:fs';
import type { ServerResponse } from 'node:http';
import { runInNewContext } from 'node:vm';
import type { Page } from 'playwright-core';
import { ADVERT_MEMBERS, PLATFORM, WEB_OBJECTS } from './documented';
import type { Strictness } from './strict';

/**
 * The function that `load` wraps around a file's code. The parameters match the names that
 * CommonJS code uses freely.
 */
type Module = (require: (path: string) => unknown, module: { exports: object }, exports: object) => void;

/** How the game is started. */
export interface Launch {
  kind: 'douyin' | 'wechat';
  /** The player's id at the host. */
  user: string;
  query?: object;
  /** Further global variables, and settings. */
  globals?: object;
  /**
   * Spread first into GAME_SETTINGS, so `updateEndpoints` and `messageService` given here are
   * replaced by those of the page's own origin.
   */
  settings?: object;
}

/**
 * Gathered in Node and passed as data, because a function given to `page.evaluate` cannot see the
 * variables of this module.
 */
const lists = {
  platformMembers: PLATFORM,
  advertMembers: ADVERT_MEMBERS,
  web: WEB_OBJECTS,
  /** Names of the language itself, such as `Array`. */
  language: [...runInNewContext('Object.getOwnPropertyNames(globalThis)')] as string[],
};

/** The page in which `miniGame` runs. Like the real hosts, it forbids `eval`. */
export const serveMiniGame = (response: ServerResponse): void => {
  response.setHeader('Content-Type', 'text/html');
  // Inline scripts stay allowed because `load` defines the modules through inline script elements.
  response.setHeader('Content-Security-Policy', "script-src 'unsafe-inline'");
  response.end(
    '<!doctype html><link rel="icon" href="data:,"><style>html, body { margin: 0; height: 100% }</style><canvas></canvas>',
  );
};

export function startMiniGame(page: Page, launch: Launch): void {
  // Takes only files directly in the folder. Those in `mainjs/` come later, through
  // `loadSubPackage`.
  const main = readdirSync(`${process.env.OPEN_RELEASE}/subpackages`).filter((file) => file.endsWith('.js'));
  // Call this before the page is opened. Each load event starts the game anew, so a reload works
  // too.
  page.on('load', () => void page.evaluate(miniGame, { ...lists, ...launch, main }));
}

/**
 * A mini-game app. It has no page: its start script creates the objects of a web page that the game needs, and loads the game's files as
 * CommonJS modules. The game sees no other global variables than these, those of the host and its own.
 */
function miniGame(options: typeof lists & Launch & { main: string[] }): void {
  const { kind, user, query, globals, settings, main, language, web, platformMembers, advertMembers } = options;
  const { strict } = globalThis as unknown as { strict: Strictness };
  // The global variables of the game. What it assigns to an undeclared name or to `globalThis`
  // lands here, not on the real window.
  const own: Record<string | symbol, unknown> = {};

  // ---- the objects of a web page
  const hiding = new Set<() => void>();
  const page = {
    hidden: false,
    body: document.body,
    get activeElement() {
      return document.activeElement;
    },
    createElement: (name: string) => document.createElement(name),
    querySelector: (name: string) => document.querySelector(name),
    addEventListener(type: string, listener: () => void, options?: boolean) {
      // Kept apart from the real document, so that only `show` triggers these listeners, in step
      // with `page.hidden`.
      if (type === 'visibilitychange') hiding.add(listener);
      else document.addEventListener(type, listener, options);
    },
    removeEventListener(type: string, listener: () => void, options?: boolean) {
      hiding.delete(listener);
      document.removeEventListener(type, listener, options);
    },
  };
  /** A member of the real page. */
  const real = (object: object, name: string): unknown => {
    const value = Reflect.get(object, name);
    // Browser methods such as `fetch` fail without their object, so functions without a prototype
    // are bound. Constructors such as `Array` have one and pass unchanged, which keeps
    // `instanceof` and static members working.
    return typeof value === 'function' && !value.prototype ? value.bind(object) : value;
  };
  // Getters read the real member at each access, so changing values stay current. A member that is
  // not listed reads as undefined.
  const part = (whole: object, members: string[]): object =>
    Object.defineProperties({}, Object.fromEntries(members.map((name) => [name, { get: () => real(whole, name) }])));
  const wholes: Record<string, object> = { document: page, navigator: { userAgent: '', appVersion: '', vendor: '' } };
  const given = new Set([...language, ...Object.keys(web)]);
  for (const [name, members] of Object.entries(web))
    if (members.length) own[name] = part(wholes[name] ?? Reflect.get(globalThis, name), members);
  const scope: object = new Proxy(own, {
    // Claiming every name keeps a lookup inside `with` from falling through to the real window: an
    // unknown name reads as undefined. `files` is the exception, because the wrapper in `load`
    // must reach the real global of that name.
    has: (_, key) => typeof key === 'string' && key !== 'files',
    get: (_, key) => (key in own ? own[key] : given.has(key as string) ? real(globalThis, key as string) : undefined),
  });

  // ---- modules
  const files: Record<string, Module> = {};
  const modules: Record<string, { exports: object }> = {};
  async function load(names: string[]): Promise<void> {
    for (const name of names) {
      const code = await (await fetch(`/subpackages/${name}`)).text();
      const script = document.createElement('script');
      // Appending the element runs it at once, but this only defines the function. The line break
      // before the closing brace keeps a final line comment in the code from swallowing it.
      script.textContent = `with (inScope) files[${JSON.stringify(name)}] = function (require, module, exports) {${code}\n}`;
      document.head.append(script);
    }
  }
  const requireFrom =
    (place: string) =>
    (path: string): unknown => {
      // Resolves a path against the requiring file: './b.js' from 'mainjs/game.js' gives
      // 'mainjs/b.js'.
      const name = new URL(path, `http://host/${place}`).pathname.slice(1);
      if (!modules[name]) {
        // Stored before the file runs, so files that require each other get the exports filled so
        // far instead of recursing forever.
        modules[name] = { exports: {} };
        files[name](requireFrom(name), modules[name], modules[name].exports);
      }
      return modules[name].exports;
    };

  // ---- the host
  const packages: Record<string, string[]> = { mainjs: ['mainjs/game.js', 'mainjs/features.js'], cfg: [] };
  let scene = '991000';
  const host = {
    launchOptions: { query },
    getDevice: async () => ({ os: 'Android', firstName: 'tt_', appId: 'tt1', infullType: 4, supportAd: true }),
    login: async () => ({ uid: user, token: `proof of ${user}`, extend: {} }),
    getLaunchScene: async () => scene,
    getPrepayParam: async () => ({ appId: 'tt1', platformId: 9 }),
    pay: async () => ({ iResult: 0 }),
    finishOrder() {},
    showRewardAd: async () => ({ result: 1 }),
    getNativeUserInfo: async () => ({ name: '云中客人从远方来' }),
    // 'mainjs' loads two files and then runs 'mainjs/game.js'. 'cfg' is known but empty, so it
    // only reports progress 1. Another name records a fault and rejects.
    async loadSubPackage(name: string, progress: (share: number) => void) {
      await load(packages[name] ?? strict.fault(`the host has no package ${name}`));
      progress(1);
      if (packages[name].length) requireFrom('')(`./${name}/game.js`);
    },
  };
  /** The player leaves the game, and returns through its icon on the desktop. */
  const show = (isShown: boolean): void => {
    page.hidden = !isShown;
    // Set before the listeners run, so one that asks for the launch scene on return gets the new
    // value.
    if (isShown) scene = '991020';
    for (const listener of hiding) listener();
  };
  // Later entries win: `globals` may replace an object of the host, but not GAME_SETTINGS.
  Object.assign(own, {
    globalThis: scope,
    HOST_KIND: kind,
    platform: strict.object('platform', host, platformMembers),
    adSdkAdapter: strict.object('adSdkAdapter', { report() {} }, advertMembers),
    ...(kind === 'douyin' && {
      tt: strict.object('tt', { reportScene() {} }, ['navigateToScene', 'receiveCoupon', 'downloadGame']),
    }),
    // WeChat on a PC.
    ...(kind === 'wechat' && {
      wx: strict.object('wx', { onWheel: (listener: object) => Object.assign(globalThis, { turnWheel: listener }) }, [
        'createPageManager',
      ]),
    }),
    ...globals,
    GAME_SETTINGS: { ...settings, updateEndpoints: { mainland: origin }, messageService: { mainland: origin } },
  });
  // The inline scripts run in the real global scope and find `inScope` and `files` there, so this
  // must precede `load`.
  Object.assign(globalThis, { inScope: scope, files, show });
  // The tests look into the game through the real global object.
  for (const name of ['GameModules', 'registry', 'Platform2GameUtil', 'Main', 'AppInfo'])
    Object.defineProperty(globalThis, name, { get: () => own[name] });
  // `require` is synchronous and cannot fetch, so all main files are defined before the launcher
  // runs.
  void load(main).then(() => requireFrom('')('./launcher.js'));
}
