import { cakeArt } from './cakes';
import { skies, tableArt } from './scenes';

/** Pieces and fillings lie together; each sky comes when its festival does. */
export const festivalArt = { festival: [...cakeArt, ...tableArt], ...skies };
