/*
 * Switches test mode on for the board editor's sample, which needs it to open, and off afterwards.
 */
import type { Samples } from '../../../core/view/samples';
import { AppInfo } from '../../../launcher/app/AppInfo';

export const samples: Samples = {
  ValhallaEditorTactical: {
    with() {
      AppInfo.testMode = true;
      return [];
    },
    end() {
      AppInfo.testMode = false;
    },
  },
};
