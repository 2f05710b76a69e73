import { feature } from '../../core/modules/feature';
import { openWindow } from '../../ui/windows';

export const land = feature({
  jumps: {
    201() {
      openWindow('LandEntrancePanel');
      openWindow('LandMainPanel');
    },
    2015: ['LandShopPanel'],
  },
  guides: {
    201: ['LandMainPanel'],
    2011: ['LandPlantSelectPanel'],
    2012: ['LandCropDetailPanel'],
    2013: ['LandSpeedUpPanel'],
    2014: ['LandStealPanel'],
  },
});
