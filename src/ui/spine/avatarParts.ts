/*
 * Turns the numbers that describe a player's look into a list of part types with the file that
 * each of them shows. The table at the end divides the figure into pieces; each piece names the
 * look keys that it depends on, the parts it may fill and a function that picks the files. These
 * functions look up the row of an id in the appearance table and check the name found there
 * against the resource list. Clothes, mounts and effects then fall back to a default file, whereas
 * an empty result means that the piece is not shown.
 */
import type { RowIn } from '../../core/config/rows';
import { GameModules } from '../../core/modules/GameModules';
import { resources } from '../../engine';

/** Keys of the data that describes a player's look. Missing values count as 0. */
export enum ShowDataKey {
  isCompleteSuit = -7,
  goldBand = -6,
  dyeing = -5,
  suitId = -4,
  gender = -3,
  shovel = -2,
  huoba = -1,
  lian = 0,
  wuqi = 1,
  toukui = 2,
  shenti = 3,
  tui = 4,
  sword = 5,
  wing = 6,
  spirit = 7,
  pet = 8,
  footPrint = 9,
}

export type ShowData = Partial<Record<ShowDataKey, number>>;

export enum ShowPartType {
  /**
   * These numbers are not those of ShowDataKey: wuqi is 6 here but 1 there. A look is indexed with
   * the other enum, a part file starts with this one.
   */
  toukui = 1,
  toukui_b = 2,
  shenti = 3,
  kuzi = 4,
  shou = 5,
  wuqi = 6,
  lian = 7,
  sword = 8,
  wing = 9,
  wuqiEff = 10,
  sword_f = 11,
  sword_m = 12,
  spirit = 13,
  shenti_b = 14,
  huoba = 15,
  shovel = 16,
  equipEff_f = 17,
  equipEff_b = 18,
  sword_b = 19,
  otherWuqi = 20,
  boneAction = 999,
}

/** A part and its file. */
export type PartFile = readonly [type: ShowPartType, file: string];

/** Parts that are loaded together. */
export interface Piece {
  /** Reloads the parts when one of these ids changes; if the list is empty, at every change of the look. */
  keys: readonly ShowDataKey[];
  parts: readonly ShowPartType[];
  /**
   * Names are returned without the _skel or _png ending that the existence checks add. The list
   * may cover fewer types than parts does.
   */
  files(look: ShowData): readonly PartFile[];
}

const Key = ShowDataKey;
const Part = ShowPartType;

/**
 * Without a table or a row the result is an empty object, so callers can destructure it and get
 * undefined for each column.
 */
export const appearanceOf = (id: number | string = 0): Partial<RowIn<'AppearanceConfig'>> =>
  GameModules.Config.AppearanceConfig?.[id] ?? {};

/**
 * A missing gender and 0 both count as male.
 */
export const isMale = (look: ShowData): boolean => !look[Key.gender];
export const isCompleteSuit = (look: ShowData): boolean => (look[Key.isCompleteSuit] ?? 0) > 0;

/** Returns the file, or the default one if it does not exist. */
function fileOr(standard: string, file: string | undefined, id: number | undefined, ending = '_skel'): string {
  // An undefined name, from an id without a row, also ends in the default. The default itself is
  // not looked up.
  if (file && resources.has(file + ending)) return file;
  console.warn(`缺少spine资源${file}${id === undefined ? '' : ` id ${id}`},用默认资源代替`);
  return standard;
}

/** File of a hand-held item. Unlike clothes, it has no fallback. */
function carried(type: ShowPartType, file: string, wanted = 0): PartFile[] {
  // The number from the look is only a switch, since the file is fixed: 1 and 5 give the same
  // item, 0 or a missing value none.
  if (wanted <= 0) return [];
  if (resources.has(`${file}_png`)) return [[type, file]];
  console.error(`缺少spine资源${file}`);
  return [];
}

function weapon(look: ShowData): PartFile[] {
  const id = look[Key.wuqi] ?? 0;
  const { appearance, extraRes = 0 } = appearanceOf(id);
  // An id of -1, or a row without appearance, means empty hands and is not reported as a missing
  // file.
  if (id === -1 || !appearance) return [];
  const file = fileOr('sp_equip_30401', appearance, id, '_png');
  // Bit 2 of extraRes shows the same file in a second part: 2 and 3 give two entries, 0 and 1 give
  // one.
  return extraRes & 2
    ? [
        [Part.wuqi, file],
        [Part.otherWuqi, file],
      ]
    : [[Part.wuqi, file]];
}

function helmet(look: ShowData): PartFile[] {
  const band = look[Key.goldBand] ?? 0;
  // A gold band replaces the helmet of the look; its id is then used for every lookup below.
  const id = band > 0 ? band : look[Key.toukui];
  const { appearance, extraRes } = appearanceOf(id);
  const worn = band > 0 && resources.has(`${appearance}_jingu_skel`) ? `${appearance}_jingu` : appearance;
  const file = fileOr('sp_equip_30402', worn, id);
  const back: PartFile = [Part.toukui_b, 'sp_equip_30402_b'];
  // A default helmet must not be combined with the back of another one, so it brings its own back,
  // whatever extraRes says.
  if (file !== worn) return [[Part.toukui, file], back];
  if (extraRes !== 1) return [[Part.toukui, file]];
  return [
    [Part.toukui, file],
    [Part.toukui_b, fileOr(back[1], `${appearance}_b`, id)],
  ];
}

/**
 * Each row holds a bit of extraRes, the part it fills and the ending of its file. For example, 5
 * is 4 + 1 and gives the front layer with _f and the plain file.
 */
const MOUNT_LAYERS = [
  [8, Part.sword_b, '_b'],
  [4, Part.sword_f, '_f'],
  [2, Part.sword_m, '_m'],
  [1, Part.sword, ''],
] as const;

/** Files of a mount. The rider sits on the last layer. */
function mount(look: ShowData): PartFile[] {
  const id = look[Key.sword] ?? 0;
  if (id <= 0) return [];
  const { appearance, extraRes } = appearanceOf(id);
  // A value of 0 or none counts as 1, so that a mount has at least its plain layer.
  const layers = MOUNT_LAYERS.filter(([bit]) => (extraRes || 1) & bit);
  const files = layers.map(([, type, ending]): PartFile => [type, appearance + ending]);
  const missing = files.find(([, file]) => !resources.has(`${file}_png`));
  // One missing layer discards all of them, because the default mount is a single picture that
  // would not match the rest. The name passed on is known to be missing, so this call yields the
  // default and the warning.
  return missing ? [[Part.sword, fileOr('sp_sword_22101', missing[1], id, '_png')]] : files;
}

function body(look: ShowData): PartFile[] {
  const id = look[Key.shenti];
  const { appearance, wuqiEff } = appearanceOf(id);
  const file = fileOr('sp_equip_30403', appearance, id);
  const lights: PartFile[] = [
    [Part.equipEff_f, `${wuqiEff}_f`],
    [Part.equipEff_b, `${wuqiEff}_b`],
  ];
  // Hands and back are derived from the file chosen for the body, not from the row. If the body
  // falls back to its default, they follow it. Light effects have no default and are left out
  // silently.
  return [
    [Part.shenti, file],
    [Part.shou, fileOr('sp_equip_30403_h', `${file}_h`, id)],
    [Part.shenti_b, fileOr('sp_equip_30113_b', `${file}_b`, id)],
    ...lights.filter(([, light]) => resources.has(`${light}_skel`)),
  ];
}

/** Defines a part with a single file. */
const single = (key: ShowDataKey, type: ShowPartType, standard: string, always = false): Piece => ({
  keys: [key],
  parts: [type],
  files(look) {
    const id = look[key];
    // With always set, an id of 0 or none still gives a file, so the figure is not left without
    // that part.
    return always || (id ?? 0) > 0 ? [[type, fileOr(standard, appearanceOf(id).appearance, id)]] : [];
  },
});

/** All parts of a player's figure. */
export const pieces: readonly Piece[] = [
  {
    keys: [],
    parts: [Part.boneAction, Part.lian],
    // This piece depends on three values of the look, gender and suit included, so its empty key
    // list has it renewed at every change. A complete suit gets neither of the two parts.
    files(look) {
      if (isCompleteSuit(look)) return [];
      const id = look[Key.lian];
      return [
        [Part.boneAction, isMale(look) ? 'sp_bone_action' : 'sp_bone_action_nv'],
        [Part.lian, fileOr('sp_lian_3040', appearanceOf(id).appearance, id)],
      ];
    },
  },
  { keys: [Key.wuqi], parts: [Part.wuqi, Part.otherWuqi], files: weapon },
  {
    keys: [Key.huoba],
    parts: [Part.huoba],
    files: (look) => carried(Part.huoba, 'sp_equip_hand_001', look[Key.huoba]),
  },
  {
    keys: [Key.shovel],
    parts: [Part.shovel],
    files: (look) => carried(Part.shovel, 'sp_equip_shovel_001', look[Key.shovel]),
  },
  { keys: [Key.toukui, Key.goldBand], parts: [Part.toukui, Part.toukui_b], files: helmet },
  single(Key.tui, Part.kuzi, 'sp_equip_30409', true),
  { keys: [Key.sword], parts: [Part.sword_b, Part.sword_f, Part.sword_m, Part.sword], files: mount },
  single(Key.wing, Part.wing, 'sp_wing_21001'),
  {
    keys: [Key.shenti],
    parts: [Part.shenti, Part.shou, Part.shenti_b, Part.equipEff_f, Part.equipEff_b],
    files: body,
  },
  single(Key.spirit, Part.spirit, 'sp_spirit_24001'),
  {
    keys: [Key.wuqi],
    parts: [Part.wuqiEff],
    files(look) {
      // The effect is a piece of its own but has the same key as the weapon, so a change of wuqi
      // renews both. The id is not passed on, which leaves it out of the warning.
      const { wuqiEff } = appearanceOf(look[Key.wuqi]);
      return wuqiEff ? [[Part.wuqiEff, fileOr('sp_wuqi_eff_304', wuqiEff, undefined)]] : [];
    },
  },
];
