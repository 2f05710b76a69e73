export { ActivityPassData } from './ActivityPassData';
export { allOf, type Offer, OfferCell, OfferWindow, offerWindow } from './OfferWindow';
export { PassBar, PassHead, PassTrack } from './PassTrack';
export { PassGain, PassLevelsWindow, PassTasksWindow, PassWindow, passWindows } from './passWindows';
