/*
 * Declares the main screen as a feature whose numbered guides name views.
 */
import { feature } from '../../core/modules/feature';

export const mainScreen = feature({
  guides: {
    1: ['MainPanel'],
    400: ['MainPopupMenuView'],
    500: ['MainPanelNewEntrancePop'],
    1000000: ['MainPanelNew'],
  },
});
