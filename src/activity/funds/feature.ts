import { feature } from '../../core/modules/feature';
import { SuperGiftFundPanel } from './SuperGiftFundPanel';

export const funds = feature({
  red: { SuperGiftFund: SuperGiftFundPanel.checkFundRed },
});
