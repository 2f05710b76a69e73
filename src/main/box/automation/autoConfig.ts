import { ByteArray, fromBase64, toBase64 } from '../../../engine';
import { STOLEN_CROPS } from '../../../modes/land/rules';

/** Default settings of all automatic actions, including fishing, farming and mining. */
export const defaults = () => ({
  /** The minimum quality to keep. */
  quality: 0,
  filterAttrs1: { isSelected: false, select1: 0, select2: 0 },
  filterAttrs2: { isSelected: false, select1: 0, select2: 0 },
  arenaTicket: false,
  /** Keeps only equipment that makes the player stronger. */
  enoughPower: true,
  /** Stops automatic opening at equipment of this quality. */
  maxQualitySelect: { isSelected: false, quality: 1 },
  isDisassemble: false,
  multipleSelect: 0,
  isFastMode: false,
  isSilentMode: false,
  fishing_quality: 2,
  fishing_type: { isSelected: false, type: 0 },
  fishing_newFish: false,
  fishing_enoughPower: true,
  fishing_isFastMode: false,
  fishing_autoOrder: true,
  fishing_mutl: false,
  fishing_unusual: true,
  fishMaxQualitySelect: { isSelected: false, quality: 6 },
  fishing_silentMode: false,
  land_steal_filter: [...STOLEN_CROPS],
  land_auto_steal: true,
  land_auto_cook: true,
  mine_auto_battle_event: true,
  mine_auto_battle_round: 3,
  mine_auto_reward_box: true,
  mine_auto_reward_box_1: true,
  mine_auto_reward_box_2: true,
  mine_auto_reward_box_3: true,
  mine_auto_reward_box_use_1: 1,
  mine_auto_reward_box_use_2: 1,
  mine_auto_reward_box_use_3: 1,
  mine_auto_use_item_59: false,
  mine_auto_use_item_58: false,
  /** True: all rules must match. False: one is enough. */
  isBoth: true,
  isSummonBoss: true,
  valhalla_formation_wash_quality: 0,
  valhalla_formation_wash_match_attr: false,
  valhalla_formation_wash_special_attr: false,
  valhalla_formation_wash_base_attr_value: { isSelected: false, value: 0 },
  land_not_steal_guild_member: false,
});

export type AutoConfig = ReturnType<typeof defaults>;
type Field = keyof AutoConfig;

/** Records of older versions may end before this field. */
const FIRST_OPTIONAL: Field = 'isBoth';
/** Fields for which a stored 0 means the default. */
const NEVER_ZERO: readonly Field[] = [
  'fishing_quality',
  'mine_auto_battle_round',
  'mine_auto_reward_box_use_1',
  'mine_auto_reward_box_use_2',
  'mine_auto_reward_box_use_3',
];

function write(bytes: ByteArray, value: unknown): void {
  if (typeof value === 'boolean') bytes.writeBoolean(value);
  else if (typeof value === 'number') bytes.writeInt16(value);
  else if (Array.isArray(value)) {
    bytes.writeInt16(value.length);
    for (const id of value) bytes.writeInt32(id);
  } else for (const part of Object.values(value as object)) write(bytes, part);
}

/** Reads a value of the same type as `like`. */
function read(bytes: ByteArray, like: unknown): unknown {
  if (typeof like === 'boolean') return bytes.readBoolean();
  if (typeof like === 'number') return bytes.readInt16();
  if (Array.isArray(like)) return Array.from({ length: bytes.readInt16() }, () => bytes.readInt32());
  return Object.fromEntries(Object.entries(like as object).map(([name, part]) => [name, read(bytes, part)]));
}

/** Stores the values in a fixed order without names. */
export function encodeConfig(config: AutoConfig): string {
  const bytes = new ByteArray();
  for (const name of Object.keys(defaults()) as Field[]) write(bytes, config[name]);
  return toBase64(bytes.bytes);
}

export function decodeConfig(text: string): Partial<AutoConfig> {
  const bytes = new ByteArray(fromBase64(text));
  const config: Record<string, unknown> = {};
  let optional = false;
  for (const [name, like] of Object.entries(defaults())) {
    optional ||= name === FIRST_OPTIONAL;
    if (optional && !bytes.bytesLeft) break;
    config[name] = read(bytes, like);
  }
  return config as Partial<AutoConfig>;
}

const sameKind = (value: unknown, like: unknown): boolean =>
  typeof value === typeof like && Array.isArray(value) === Array.isArray(like) && value !== null;

/** Adds fields that are missing or invalid in stored settings. */
export function complete(stored: Partial<Record<Field, unknown>>): AutoConfig {
  const config: Record<string, unknown> = defaults();
  for (const name of Object.keys(config) as Field[]) {
    const value = stored[name];
    if (!sameKind(value, config[name]) || (!value && NEVER_ZERO.includes(name))) continue;
    if (Array.isArray(value) && !value.length) continue;
    config[name] = value;
  }
  return config as AutoConfig;
}
