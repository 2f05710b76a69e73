/*
 * Shows other players' snowmen in a list, with likes and an enlarged view. The panel requests the
 * designs through the activity data, and draw turns the cached list into exhibits for the items.
 * An item sends a like or opens the large view, but doesn't change its own count; it shows what
 * the next data brings.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { text } from '../../core/text/words';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { escapeMarkup } from '../../engine';
import { openWindow } from '../../ui/windows';
import { eventWindow } from '../base/eventWindow';
import { ActivitySnowmanMakeData } from './ActivitySnowmanMakeData';
import { LOOKED } from './dots';
import type { Design } from './messages';
import { shrinkWhilePressed } from './press';
import { SNOWMEN } from './rows';

const TITLE = 30034249; // 雪人展
const LIKES_BRING = 30034244; // 每天前{0}次点赞可得
/**
 * Scales of the like button. 0.65 is about 0.9 of 0.72, so it shrinks in nearly the same
 * proportion as the default in shrinkWhilePressed.
 */
const [PRESSED, AT_REST] = [0.65, 0.72];

type Pictures = Readonly<Record<number, string>>;

/**
 * A design prepared for display: part ids have become pictures, and the like count is renamed to
 * keep it apart from the player's own like.
 */
interface Exhibit extends Omit<Design, 'design' | 'like'> {
  partResMap: Pictures;
  isLike: boolean;
  likeCnt: number;
}

export interface SnowmanMakingGalleryPop extends SnowmanMakingGalleryPopSkin {}
/** Large view of a player's snowman. */
export class SnowmanMakingGalleryPop extends BaseEuiView {
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddClick(this.bodyItem, () => this.bodyItem.hop());
  }

  protected override OnOpen(pictures: Pictures, name = ''): void {
    // The name is another player's text, so its markup characters must appear literally in the
    // title.
    this.commonWin.Title = escapeMarkup(name);
    this.bodyItem.init(pictures);
  }
}

export interface SnowmanMakingGalleryItem extends SnowmanMakingGalleryItemSkin {}
export class SnowmanMakingGalleryItem extends ItemRenderer<Exhibit> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    const { likeGr } = this;
    // Listeners are added once per renderer and read the data at the time of the click, so they
    // follow the renderer when it gets another exhibit.
    likeGr.addClickEvent(() => ActivitySnowmanMakeData.getActivityData()?.sendLike(this.data.dbid));
    shrinkWhilePressed(likeGr, PRESSED, AT_REST);
    this.showGr.addClickEvent(() => openWindow(SnowmanMakingGalleryPop, this.data.partResMap, this.data.name));
  }

  protected override dataChanged(): void {
    const { partResMap, isLike, likeCnt, avatar, avatarFrame, name, dbid } = this.data;
    this.headItem.data = { avatar, frame: avatarFrame, playerId: dbid };
    this.nameLab.text = name;
    this.bodyItem.init(partResMap);
    const picture = `ui_ptlq_bm_dianzan0${isLike ? 2 : 1}`;
    this.likeBg.source = picture;
    this.likeImg.source = `${picture}_2`;
    this.likeCntLab.text = String(likeCnt);
  }
}

export interface SnowmanMakingGalleryPanel extends SnowmanMakingGalleryPanelSkin {}
/** Snowmen of other players. */
export class SnowmanMakingGalleryPanel extends eventWindow<ActivitySnowmanMakeData>({
  type: SNOWMEN,
  events: [MessageDef.SNOWMAN_DESIGN_LIST_UPDATE],
}) {
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddClick(this.refreshBtn, () => this.activity?.sendDesignList());
  }

  protected override OnOpen(): void {
    this.commonWin.Title = text(TITLE);
    super.OnOpen();
    const { activity } = this;
    if (!activity) return;
    const { times = 0, likeReward } = activity.getConfig() ?? {};
    this.tipLab.text = text(LIKES_BRING, times);
    this.rewardImg.source = likeReward ? ResDataPath.GetImgByID(likeReward.id) : '';
    this.rewardCntLab.text = `x${likeReward?.count ?? 0}`;
    // Only a missing cache triggers a request. An empty list counts as loaded, and the refresh
    // button asks again in either case.
    if (!activity.cacheDesignList) activity.sendDesignList();
  }

  /** A look is enough for today's reminder. */
  protected override OnClose(): void {
    // Set on closing, so likesWait can still be true while the gallery is open and turns false
    // afterwards.
    GameModules.TemporaryRecordsModel.setLoginRecord(LOOKED, true);
  }

  protected draw(data: ActivitySnowmanMakeData): void {
    const list = data.cacheDesignList ?? [];
    // A list that has not arrived is treated like an empty one, so the notice also shows while
    // waiting.
    this.emptyGr.visible = !list.length;
    this.list.updateData(
      list.map(({ design, like, ...maker }) => ({
        ...maker,
        partResMap: data.getPartResMapByParts(design),
        isLike: data.checkIsLike(maker.dbid),
        likeCnt: like,
      })),
    );
  }
}
