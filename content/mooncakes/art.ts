import { cakeArt } from './cakes';
import { skies, tableArt } from './scenes';

/** The common pictures, and a separate sky for each festival. */
export const festivalArt = { festival: [...cakeArt, ...tableArt], ...skies };
