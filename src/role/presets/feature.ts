import { System } from '../../core/ids';
import { feature } from '../../core/modules/feature';
import { entry, opens, Type } from '../../ui/entries';

export const PresetIconRule = Type()(
  entry({
    window: 'PresetMainView',
    shown: () => opens('PresetMainView'),
    events: [`SYSTEM_UNLOCK_UPDATE ${System.Presets}`, 'PLAYER_LEVEL_UPDATE', 'STAGE_UPDATE'],
  }),
);

export const presets = feature({
  entries: { btnPreset: { rule: 'PresetIconRule' } },
  guides: {
    17: ['PresetMainView'],
    18: ['PresetMainView', 'PresetSwitchPanel'],
    19: ['PresetMainView', 'PresetBattlePanel'],
  },
});
