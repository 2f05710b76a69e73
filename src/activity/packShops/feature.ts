import { feature } from '../../core/modules/feature';
import { classOf } from '../../ui/entries/questions';
import { openWindow } from '../../ui/windows';
import { SpecialOfferPackagePanel } from './SpecialOfferPackagePanel';

/** Events that sell packs. */
export const packShops = feature({
  entries: { welfarePackageBtn: { rule: 'WelfarePackageIconRule' } },
  red: {
    SpecialOfferShop: SpecialOfferPackagePanel.checkShowRedPoint,
  },
  jumps: {
    20: ['WelfarePackagePanel'],
    901901: () => classOf('WelfarePackageIconRule')?.checkShowIcon() && openWindow('WelfarePackagePanel'),
  },
});
