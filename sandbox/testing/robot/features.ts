import type { Feature } from './Robot';

// Everything that players do for a while. The features of a group are played one after the other, by level, with the same player.

type Features = Record<string, Feature>;

/** The character, boxes, shops, mail and tasks. */
const role: Features = {
  story: { level: 1, path: [], likes: /^MainTaskLayer|touchGroup1/, spares: /InvestGame/ },
  realm: { level: 5, path: ['境界'] },
  wings: { level: 6, path: ['羽翼'] },
  companions: { level: 9, path: ['灵伴'] },
  bag: { level: 10, path: ['行囊'] },
};

const growth: Features = {
  pets: { level: 12, path: ['灵宠'], supplies: ['give 23 5000', 'give 24 20'] },
  artifacts: { level: 16, path: ['法宝'], supplies: ['give 53 20'] },
  curios: { level: 22, path: ['秘宝'] },
  mounts: { level: 24, path: ['坐骑'] },
  elves: { level: 26, path: ['妖灵'] },
  bloodlines: { level: 30, path: ['血脉'] },
};

const guild: Features = {};

/** Dungeon, towers, arenas and ladders. */
const arenas: Features = {
  chapters: { level: 3, path: ['闯关'], supplies: ['story 7'] },
  demonTower: { level: 5, path: ['秘境', 'fbmenu_banner_ywsl'] },
  swordParadise: { level: 14, path: ['秘境', 'fbmenu_banner_mlrq'] },
  arena: { level: 15, path: ['秘境', 'fbmenu_banner_wdh'] },
  dungeon: { level: 18, path: ['秘境', 'fbmenu_banner_jjgc'] },
  climbingTower: { level: 20, path: ['秘境', 'fbmenu_banner_xtbd'] },
  ladder: { level: 25, path: ['秘境', 'fbmenu_banner_dytt'] },
  crossArena: { level: 32, path: ['秘境', 'fbmenu_banner_dfwdh2'] },
};

/** Valhalla, team fight and double tower. */
const heroes: Features = {};

/** The rivals' land and the island war. */
const wars: Features = {};

/** Homeland, farm, mine and fishing. */
const home: Features = {};

/** Horse race, temple square and mini games. */
const games: Features = {};

/** Events of the calendar. */
const events: Features = {};

/** Further events, in a group of their own because there are many. */
const moreEvents: Features = {};

export const features = { role, growth, guild, arenas, heroes, wars, home, games, events, moreEvents };
