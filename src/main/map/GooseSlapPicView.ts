/*
 * Announces the map of a timed event and takes the player there. The poster may pop up only while
 * isLinkage() holds, it is due, and the player is not to be returned to that map anyway. A tap on
 * its button covers the screen with clouds before gotoScene() asks to enter.
 */
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { say } from '../../core/text/say';
import { text } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { type Announcement, isDue, OpeningPoster } from '../../ui/popups';

/**
 * If the model is not registered, the event counts as closed.
 */
const isLinkage = (): boolean => !!registry.get('ActivityModel')?.isLinkage();

/** Poster of the crossover event's map. */
export class GooseSlapPicView extends OpeningPoster {
  protected readonly poster = 5;
  protected readonly modePicture = 'poster_island_png';
  protected readonly modeName = say('异界来客');

  static checkCanPopUp = (): boolean => isLinkage() && isDue(5) && !GooseSlapPicView.checkNeedAutoJoinGooseMap();

  /** Whether the player was last on this map, so that he returns there without a question. */
  static checkNeedAutoJoinGooseMap = (): boolean => isLinkage() && !!GameModules.CommonRaidModel?.isLastMapSceneInGoose;

  static gotoScene(): void {
    const map = GameModules.Config.ActivityBaseConfig?.mapId;
    if (map) GameModules.CommonRaidModel?.sendEnterDungeonMap(map);
  }

  protected override initUI(): void {
    super.initUI();
    UIUtils.SetClickEffect(this.btnJumpTo, this.btnJumpTo);
  }

  protected advertise(): Announcement {
    return { text: text(30020260), jump: true }; // 限时地图已开启，与好友一起前往探索，收集掉落可兑换绝版外观！
  }

  protected override onClickJunpTo(): void {
    const { ViewManager } = GameModules;
    ViewManager.showCloud(() => {
      const map = GameModules.Config.ActivityBaseConfig?.mapId;
      // Without a map, or when the player is already on it, no entry follows that could lift the
      // clouds, so they are hidden here.
      if (!map || GameModules.RaidMgr?.mMapRaid?.mMapId === map) ViewManager.hideCloud();
      else GooseSlapPicView.gotoScene();
    });
    super.onClickJunpTo();
  }
}
