/*
 * Binds red-dot names to the checks of DisguiseMainView, once for the wardrobe and once for the
 * formation system. The arrow functions delay the access: DisguiseMainView is read when a check is
 * called, not while this module loads.
 */
import { System } from '../../core/ids';
import { feature } from '../../core/modules/feature';
import { DisguiseMainView } from './DisguiseMainView';

export const wardrobe = feature({
  red: {
    DisguiseBgTab: () => DisguiseMainView.checkBgRed(),
    DisguiseAvatar: () => DisguiseMainView.CheckAvatarRed(),
    DisguiseFrame: () => DisguiseMainView.CheckFrameRed(),
    DisguiseBubble: () => DisguiseMainView.CheckBubbleRed(),
    DisguiseMount: () => DisguiseMainView.CheckFashionRed(),
    DisguiseFormation: () => DisguiseMainView.CheckFormationRed(),
    DisguiseTitleTab: () => DisguiseMainView.CheckTitleRed(),
  },
});

/** The looks of wings also show where wings are grown. */
export const wingLooks = feature({
  system: System.Formation,
  red: { FormationFashion: () => DisguiseMainView.CheckFormationRed() },
});
