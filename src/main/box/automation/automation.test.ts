/*
 * Checks how the settings of automatic opening are encoded, loaded and saved, what a stop does to
 * the opening mode, and which equipment the filter rules give up. The tests share the saved
 * settings, the worn equipment and the automation model itself. The setup before a test clears the
 * first two and puts small replacements into GameModules, but the model keeps its values, so tests
 * that read its settings call Init first.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { GameModules } from '../../../core/modules/GameModules';
import { setSwitch } from '../../../core/util/userSettings';
import { storage } from '../../../engine';
import { complete, decodeConfig, defaults, encodeConfig } from './autoConfig';
import { EquipCheckModel } from './EquipCheckModel';
import { OpenBoxAutoSettingModel as automation } from './OpenBoxAutoSettingModel';

const settings = new Map<number, string>();
/**
 * Power of the worn piece by equipment type. A missing type is an empty slot, for which
 * isHaveEquip returns undefined.
 */
let worn: Record<number, number> = {};

beforeEach(() => {
  settings.clear();
  storage.removeItem(automation.getPlayerKey());
  worn = {};
  Object.assign(GameModules, {
    Config: { BoxTierConfig: { 1: { count: 1 }, 2: { count: 3 }, 3: { count: 5 } } },
    BoxLayerModel: { getAutoNum: () => 3, isFastMode: false },
    UserTips: { showTipsByLangId: vi.fn(), showTips: vi.fn() },
    UnlockSystem: {
      getSetting: (slot: number) => settings.get(slot),
      setSetting: (slot: number, text: string) => settings.set(slot, text),
    },
    EquipModel: {
      isHaveEquip: (type: number) => worn[type],
      gainOf: ({ type, power }: { type: number; power: number }) => power - worn[type],
    },
  });
});

test("the encoded settings equal the server's format byte for byte", () => {
  const config = {
    ...defaults(),
    quality: 4,
    filterAttrs1: { isSelected: true, select1: 1, select2: 0 },
    arenaTicket: true,
    enoughPower: true,
    isSilentMode: true,
    maxQualitySelect: { isSelected: true, quality: 9 },
    multipleSelect: 2,
    land_steal_filter: [38, 39],
    isBoth: false,
  };
  // A fixed text is needed here: a round trip alone would also pass if encoder and decoder shared
  // the same wrong layout.
  const text = 'AAQBAAEAAAAAAAAAAQEBAAkAAAIAAQACAAAAAAEAAQABAAAGAAACAAAAJgAAACcBAQEAAwEBAQEAAQABAAEAAAABAAAAAAAAAAA=';
  expect(encodeConfig(config)).toBe(text);
  expect(decodeConfig(text)).toEqual(config);
});

// The cut keeps 56 bytes, which still include the quality. What is lost comes from the defaults,
// so isBoth and the list must not show the values encoded here.
test('a shorter record of an older version keeps its values, and the rest has defaults', () => {
  const short = btoa(
    atob(encodeConfig({ ...defaults(), quality: 5, isBoth: false, land_steal_filter: [] })).slice(0, 56),
  );
  expect(complete(decodeConfig(short))).toEqual({ ...defaults(), quality: 5 });
  // Zeros in these two fields and text in place of a number lead to the defaults too.
  expect(complete({ mine_auto_battle_round: 0, fishing_quality: 0, quality: 'many' })).toEqual(defaults());
});

test.each([
  ['a missing record', undefined, undefined, 0],
  ['a damaged record and a damaged copy', 'AAQB', '{"qual', 0],
  ['a copy on the device without a record', undefined, '{"quality":3}', 3],
])('%s does not prevent the login', (_name, record, copy, quality) => {
  if (record) settings.set(2, record);
  if (copy) storage.setItem(automation.getPlayerKey(), copy);
  automation.Init();
  // The number of boxes opened at once is limited to the player's maximum.
  expect(automation.autoConfig).toEqual({ ...defaults(), quality, multipleSelect: 1 });
});

test('changed settings apply only after saving', () => {
  automation.Init();
  automation.autoConfig.quality = 6;
  automation.updateTemporaryConfig();
  expect(automation.autoConfig.quality).toBe(0);
  automation.autoConfig.quality = 6;
  automation.updateRecord();
  // Loading again proves that the 6 comes from the saved record and not from the edited object.
  automation.Init();
  expect(automation.autoConfig.quality).toBe(6);
});

test.each(['isOpen', 'pause'] as const)(
  'a stop returns to the mode that the player has set for opening by hand: %s',
  (way) => {
    for (const isFast of [true, false]) {
      setSwitch('isFastMode', isFast);
      automation.isOpen = true;
      // Starts in the opposite mode, so the expectation holds only if the stop really sets it.
      GameModules.BoxLayerModel.isFastMode = !isFast;
      if (way === 'pause') automation.pause();
      else automation.isOpen = false;
      expect(GameModules.BoxLayerModel.isFastMode).toBe(isFast);
    }
  },
);

test('the filter rules keep matching equipment, combined or separately', () => {
  automation.Init();
  const piece = (name: string, quailty: number, power: number, attrs = {}, type = 1) => ({
    name,
    quailty,
    power,
    attrs,
    type,
  });
  const pieces = () => [
    piece('stronger, fitting', 5, 20, { 101: 1 }),
    piece('stronger', 5, 20),
    piece('too plain', 3, 20, { 101: 1 }),
    piece('splendid', 9, 1),
    piece('for an empty slot', 2, 1, {}, 2),
  ];
  const sold = (rules: object): string[] => {
    // Starts from the defaults again, so that rules of an earlier call do not leak into this one.
    Object.assign(automation.autoConfig, defaults(), { quality: 4 }, rules);
    return (EquipCheckModel.CheckAutoStop(pieces() as never) as never as { name: string }[]).map(({ name }) => name);
  };
  worn = { 1: 10 };
  const rules = {
    enoughPower: true,
    filterAttrs1: { isSelected: true, select1: 1, select2: 0 },
    maxQualitySelect: { isSelected: true, quality: 9 },
  };
  // With 10 worn, power 20 is a gain and power 1 a loss. Combined rules demand the gain and
  // attribute 101, so 'stronger' goes. 'splendid' stays for its quality 9 despite the loss, and
  // the empty slot takes even quality 2.
  expect(sold({ ...rules, isBoth: true })).toEqual(['stronger', 'too plain']);
  // Separately, the gain alone is enough to keep 'stronger'.
  expect(sold({ ...rules, isBoth: false })).toEqual(['too plain']);
  expect(sold({ enoughPower: false })).toEqual(['too plain']);
  // Without the rule for quality 9, the loss of power costs 'splendid' its place.
  expect(sold({})).toEqual(['too plain', 'splendid']);
});
