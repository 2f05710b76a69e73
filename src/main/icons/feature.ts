import { feature } from '../../core/modules/feature';

export const entryMenus = feature({
  entries: {
    raidBtn: { rule: 'RaidIconRule', dot: 'Raid' },
    activityBtn: { rule: 'ActivityPopLayerIconRule', dot: 'BtnGroupShow' },
  },
  guides: { 4: ['MainActivityPopLayer'] },
});
