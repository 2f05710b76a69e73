/*
 * Defines five posters that announce game modes on top of OpeningPoster. A static checkCanPopUp
 * decides beforehand whether a poster is due, and advertise() then supplies what the open window
 * shows: days left, opening hours, text and whether there is a link. Four posters derive this from
 * the server's open day, while GooseSlapPicView depends on the linkage event. Overridden click
 * handlers go to the mode first and then run the base handler. The number passed to isDue has to
 * equal the poster field, because a static check cannot read an instance field.
 */
import { DateUtils } from '../../../core/dates/DateUtils';
import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import { UserInfo } from '../../../core/session/UserInfo';
import { text } from '../../../core/text/words';
import { UIUtils } from '../../../core/ui/UIUtils';
import { AppInfo } from '../../../launcher/app/AppInfo';
import { openWindow } from '../../windows';
import { type Announcement, boundaryDay, hoursText, isDue, OpeningPoster } from './OpeningPoster';

/**
 * A function rather than a constant, so that each call reads the current day instead of the one at
 * module load.
 */
const openDay = (): number => GameModules.GameServer.serverOpenDay;
const DUNGEON = 316;
const MONDAY = 1;
const isLinkage = (): boolean => !!registry.get('ActivityModel')?.isLinkage();

/** Poster of the dungeon. */
export class SlapPicView extends OpeningPoster {
  protected readonly poster = 1;
  protected readonly mode = 'dungeon';

  static checkCanPopUp = (): boolean => isDue(1);

  protected advertise(): Announcement {
    // Without a row the first day is 0, so the dungeon counts as open. With openDay 5 on server
    // day 3, days is 2 and the link is off.
    const first = GameModules.Config.SystemConfig?.[DUNGEON]?.openDay ?? 0;
    const opened = openDay() >= first;
    const hours = GameModules.Config.DungeonBaseConfig;
    // The weekday comes from server time, not from the device clock. getDay() counts from Sunday
    // as 0.
    const monday = DateUtils.getGMT8Date(GameModules.GameServer.serverTimeMilli).getDay() === MONDAY;
    return {
      days: opened ? undefined : first - openDay(),
      opened,
      times: hours && hoursText(monday ? hours.dungeonMondayOpenTime : hours.dungeonDailyOpenTime),
      jump: opened,
    };
  }

  protected override onClickJunpTo(): void {
    // A missing row or jumpWay falls back to id 0. If ItemWayConfig has no such row, the jump is
    // skipped but the base handler still runs.
    const way = GameModules.Config.ItemWayConfig?.[GameModules.Config.SlapPicConfig?.[this.poster]?.jumpWay ?? 0];
    if (way) GameModules.JumpSystem.jumpToView(way.sceneId, way.value);
    super.onClickJunpTo();
  }
}

export class TempleSlapPicView extends OpeningPoster {
  protected readonly poster = 2;
  protected readonly mode = 'temple';

  static checkCanPopUp = (): boolean => isDue(2);

  /**
   * The key contains user and server, so accounts sharing a device keep separate records. As a
   * getter it follows a later change of either.
   */
  static get TempleSlapPicViewOpenTimeKey(): string {
    return `TempleSlapPicViewOpenTime_${UserInfo.UserID}_${UserInfo.ServerID}`;
  }

  protected advertise(): Announcement {
    const first = boundaryDay(this.poster, 2);
    const opened = openDay() >= first;
    const hours = GameModules.Config.TempleBaseConfig?.celebrateTime;
    // A missing table leaves times undefined instead of passing undefined to hoursText.
    return { days: opened ? undefined : first - openDay(), opened, times: hours && hoursText(hours), jump: opened };
  }

  protected override onClickJunpTo(): void {
    openWindow('TempleMainPanel');
    super.onClickJunpTo();
  }
}

export class ValhallaSlapPicView extends OpeningPoster {
  protected readonly poster = 3;
  protected readonly mode = 'valhalla';

  static checkCanPopUp = (): boolean => isDue(3);

  protected advertise(): Announcement {
    // Clamped because the day keeps growing: with a boundary of 7, day 6 gives 1 and day 9 gives
    // 0, not -2.
    return { days: Math.max(0, boundaryDay(this.poster, 1) - openDay()) };
  }
}

export class AuctionSlapPicView extends OpeningPoster {
  protected readonly poster = 4;
  protected readonly mode = 'auction';

  static checkCanPopUp = (): boolean => !AppInfo.ckState && !!AppInfo.params.auctionOpen && isDue(4);

  protected advertise(): Announcement {
    const first = boundaryDay(this.poster, 2);
    const opened = openDay() >= first;
    return { days: opened ? undefined : first - openDay(), jump: opened };
  }

  protected override onClickJunpTo(): void {
    openWindow('AuctionMainWin');
    super.onClickJunpTo();
  }
}

/** Poster of the crossover event's map. */
export class GooseSlapPicView extends OpeningPoster {
  protected readonly poster = 5;
  protected readonly mode = 'goose';

  /**
   * A player who is due to return to the map automatically gets no poster. The check is declared
   * further down, which works because this body runs only when called.
   */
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
      // Without a map, or when already on it, no request to enter is sent, so the cloud has to be
      // removed here.
      if (!map || GameModules.RaidMgr?.mMapRaid?.mMapId === map) ViewManager.hideCloud();
      else GooseSlapPicView.gotoScene();
    });
    super.onClickJunpTo();
  }
}
