import { System } from '../../core/ids';
import { feature } from '../../core/modules/feature';
import { GameModules } from '../../core/modules/GameModules';
import { type ClassName, registry } from '../../core/modules/registry';
import { tip } from '../../core/text/words';
import { entry } from '../../ui/entries/entry';
import { classOf, opens } from '../../ui/entries/questions';
import { openWindow } from '../../ui/windows';

const ISLAND = 'IslandMapPanel';

const [PREPARING, FIGHTING] = [0xffa08c, 0x9be38a];

const [FIGHT, OVER] = [2, 3];

const NO_CAMP = 2000012;

interface RedPage {
  checkShowRedPoint(): boolean;
}

const toIsland = (): void => {
  const { stage, camp } = GameModules.IslandModel ?? {};
  if (stage && camp) GameModules.IslandSceneModel.openIslandMapView();
  else tip(NO_CAMP);
};

declare module '../../core/modules/feature' {
  interface RedDots {
    IslandBarracks: 'new';
    IslandPack: 'new';
  }
}

export const IslandIconRule = entry(
  {
    window: ISLAND,
    shown: () => opens(ISLAND),
    red: () => false,
    draw(rule) {
      const { stage, endTime } = GameModules.IslandModel;
      if (stage === OVER) return;
      rule.countTo(endTime);
      if (rule.tar.timeLabel) rule.tar.timeLabel.textColor = stage === FIGHT ? FIGHTING : PREPARING;
    },
    tap: toIsland,
  },
  { TapExcute: toIsland },
);

/** Each window determines its own red dot. */
const asked = (window: ClassName) => () => (registry.get(window) as RedPage | undefined)?.checkShowRedPoint();

/** Whether the map can be opened. Tells the player why not. */
const mayEnter = (): boolean => !!classOf('IslandMapPanel')?.openCheck();

export const island = feature({
  system: System.IslandWar,
  red: {
    IslandCampWelfare: asked('IslandCampWelfarePanel'),
    IslandCampMine: asked('IslandCampMinePanel'),
    IslandScore: asked('IslandScoreTaskPanel'),
    IslandShop: asked('IslandShopView'),
    IslandFollowMyTeam: asked('IslandFollowMyTeamPanel'),
    IslandBarracks: { below: 'Island', when: () => GameModules.IslandModel.checkBarracksRed() },
    IslandPack: { below: 'IslandOpenBtn', when: asked('IslandPackPanel') },
  },
  jumps: {
    412: () => mayEnter() && GameModules.IslandSceneModel?.openIslandMapView(),
    4125: () => mayEnter() && openWindow('IslandTaskMainView', classOf('IslandPackPanel')),
    41212: () => mayEnter() && openWindow('IslandCampMainWin', classOf('IslandCampMinePanel')),
    4126: ['IslandGuideMapPanel'],
  },
  guides: {
    412: ['IslandMapPanel'],
    4126: ['IslandGuideMapPanel'],
    41260: ['IslandGuideBattleMainWin'],
    41261: ['IslandGuideBattleMainWin', 'IslandGuideAtkQueuePanel'],
  },
});
