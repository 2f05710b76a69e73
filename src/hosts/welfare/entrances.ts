import { type RuntimeKind, system } from '../../engine';
import { platform } from '../../launcher/host/platform';

/** How the player came in: what the host says of the launch, and the options that it passed on. */
interface Launch {
  scene: number | string | undefined;
  // biome-ignore lint/suspicious/noExplicitAny: each host has its own options
  options: any;
}

type Entrances = Partial<Record<RuntimeKind, (launch: Launch) => boolean>>;

const SIDE_BAR = ['sidebar_card', 'homepage_expand'];

/** Hosts give the same code as a number or as a text. */
const is = (code: unknown, wanted: string): boolean => String(code) === wanted;

/** Whether this host leads players back through its game centre; its options come as texts or numbers. */
export function leadsBack(): boolean {
  const { query } = platform.launchOptions ?? {};
  return !!query && !is(query.gameCenterBackflow, '0');
}

const desktop: Entrances = {
  wechat: ({ scene }) => is(scene, '1023'),
  douyin: ({ scene }) => String(scene ?? '').endsWith('020'),
  alipay: ({ options }) => is(options.scene, '1023'),
  jd: ({ options }) => is(options.scene, 'a7bd'),
};

/** The player's own list of small programs. */
const ownList: Entrances = { wechat: ({ scene }) => is(scene, '1104') };

/** The side bar, or what the host has in its place. */
const side: Entrances = {
  douyin: ({ options }) => options.launch_from === 'homepage' && SIDE_BAR.includes(options.location),
  alipay: ({ options }) => options.query?.sourceChannel === 'gamecenter',
  meituan: ({ scene }) => String(scene ?? '').includes('syxlel'),
};

const through =
  (entrances: Entrances) =>
  (scene: Launch['scene']): boolean =>
    !!entrances[system.runtime]?.({ scene, options: platform.launchOptions ?? {} });

export const cameFromDesktop = through(desktop);
export const cameFromOwnList = through(ownList);
export const cameFromSide = through(side);
