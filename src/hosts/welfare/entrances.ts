import { type RuntimeKind, system } from '../../engine';
import { platform } from '../../launcher/host/platform';

/** How the game was opened: the scene code of the host and the launch options. */
interface Launch {
  scene: number | string | undefined;
  // biome-ignore lint/suspicious/noExplicitAny: each host has its own options
  options: any;
}

type Entrances = Partial<Record<RuntimeKind, (launch: Launch) => boolean>>;

const SIDE_BAR = ['sidebar_card', 'homepage_expand'];

/** Some hosts return scene codes as numbers, others as texts. */
const is = (code: unknown, wanted: string): boolean => String(code) === wanted;

/** Whether this host offers its game centre as an entrance. Its options are texts or numbers. */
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

/** Entrance through the player's own list of mini programs. */
const ownList: Entrances = { wechat: ({ scene }) => is(scene, '1104') };

/** Entrance through the side bar or a similar place. */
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
