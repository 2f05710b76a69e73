/*
 * Registers the presets with the feature system: the button's rule, which follows whether
 * PresetMainView opens, and the window paths 17 to 19, which are the same for jumps and guides.
 */
import { feature } from '../../core/modules/feature';
import { entry, opens, Type } from '../../ui/entries';

export const PresetIconRule = Type()(
  entry({
    window: 'PresetMainView',
    shown: () => opens('PresetMainView'),
  }),
);

export const presets = feature({
  entries: { btnPreset: { rule: 'PresetIconRule' } },
  jumps: {
    17: ['PresetMainView'],
    18: ['PresetMainView', 'PresetSwitchPanel'],
    19: ['PresetMainView', 'PresetBattlePanel'],
  },
  guides: {
    17: ['PresetMainView'],
    18: ['PresetMainView', 'PresetSwitchPanel'],
    19: ['PresetMainView', 'PresetBattlePanel'],
  },
});
