import { System } from '../../core/ids';
import { feature } from '../../core/modules/feature';
import { DisguiseMainView } from './DisguiseMainView';

const after = () => DisguiseMainView.FashionActiveEvtList();

export const wardrobe = feature({
  red: {
    DisguiseBgTab: { when: () => DisguiseMainView.checkBgRed(), after },
    DisguiseAvatar: { when: () => DisguiseMainView.CheckAvatarRed(), after },
    DisguiseFrame: { when: () => DisguiseMainView.CheckFrameRed(), after },
    DisguiseBubble: { when: () => DisguiseMainView.CheckBubbleRed(), after },
    DisguiseMount: { when: () => DisguiseMainView.CheckFashionRed(), after },
    DisguiseFormation: { when: () => DisguiseMainView.CheckFormationRed(), after },
    DisguiseTitleTab: { when: () => DisguiseMainView.CheckTitleRed(), after },
  },
});

/** The looks of wings also show where wings are grown. */
export const wingLooks = feature({
  system: System.Formation,
  red: { FormationFashion: { when: () => DisguiseMainView.CheckFormationRed(), after } },
});
