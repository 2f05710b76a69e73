/*
 * Announces the fishing event in one of three looks, chosen by the edition in the activity's
 * config. Opening hides the winner group, subscribes to the winners message and then requests the
 * names; updateShowGroup fills the list when they arrive. Pictures, description, rewards and the
 * shop button are set by draw from the config. The button handlers read the activity at the moment
 * of the click, so a change since opening is respected.
 */
import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { System } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { text } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { escapeMarkup, parseMarkup } from '../../engine';
import { AutoRollListController } from '../../ui/lists/AutoRollListController';
import { openWindow, showWayTo } from '../../ui/windows';
import { eventWindow } from '../base/eventWindow';
import type { ActivityVortexFishData } from './ActivityVortexFishData';
import { VortexFishActivityType as Edition, Step, VORTEX } from './rows';

const ENDS_IN = 30033945; // 剩余时间：{0}
const WON = 30033958; // 恭喜{0}获得{1}
const [SPEED, PAUSE] = [5, 33];
/**
 * One key for two records, the login record and the same-day record, both written on opening.
 */
const SEEN = 'VortexFishActivityPop';

/** By edition: skin state, pictures (background, slogan, title), text id of the description, help page. */
const LOOKS = {
  [Edition.Vortex]: {
    state: 'vortex',
    pictures: ['ui_ylwq_bg', 'ui_ylwq_txt_xiaozi', 'ui_ylwq_txt_ylwq'],
    says: 30033956, // {0}已开放！抛竿时会遇到各种奇遇，鱼儿还会衔来潮汐贝
    help: 72,
  },
  [Edition.FishKing]: {
    state: 'fishKing',
    pictures: ['ui_ywzb_bg', 'ui_ywzb_bm_zi', 'ui_ywzb_bm_biaoti'],
    says: 30035886, // {0}已开放！鱼儿会衔来潮汐贝，活动结束时按名次发放奖励
    help: 102,
  },
  [Edition.DriftBottle]: {
    state: 'driftBottle',
    pictures: ['ui_ptlq_bg', 'ui_ptlq_bm_zi', 'ui_ptlq_bm_biaoti'],
    says: 30035886, // {0}已开放！鱼儿会衔来潮汐贝，活动结束时按名次发放奖励
    help: 133,
  },
};

/** Picture name in a theme: themes above 1 append their two-digit number. */
export const themed = (picture: string, theme = 1): string =>
  theme > 1 ? `${picture}${String(theme).padStart(2, '0')}` : picture;

export interface VortexFishActivityPopPanelShowItem extends VortexFishActivityPopPanelShowItemSkin {}
/** A player who won the great reward. */
export class VortexFishActivityPopPanelShowItem extends ItemRenderer<{ id: number; name: string }> {
  protected override dataChanged(): void {
    const { id, name } = this.data;
    // The name ends up in a string that is parsed as markup, so it is escaped first. Otherwise
    // markup characters in a player's name would be read as formatting.
    this.showLabel.textFlow = parseMarkup(text(WON, escapeMarkup(name), ResDataPath.GetItemNameById(id)));
  }
}

export interface VortexFishActivityPopPanel extends VortexFishActivityPopPanelSkin {}
/** Announces the fishing event, with its rewards, winners and a button to the event scene. */
export class VortexFishActivityPopPanel extends eventWindow<ActivityVortexFishData>({ type: VORTEX }) {
  /**
   * Created on the first list with at least two names, then kept for later updates.
   */
  private roller: AutoRollListController | undefined;

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this.countDown.SetTextFormat(text(ENDS_IN));
    this._AddClick(this.goBtn, this.go);
    this._AddClick(this.packageBtn, () => openWindow('VortexFishShopPanel'));
    this._AddClick(this.rankBtn, () => {
      if (this.activity && this.activity.getConfig()?.type !== Edition.Vortex) openWindow('FishKingRankMainWin');
    });
    this._AddClick(this.helpBtn, () => {
      const type = this.activity?.getConfig()?.type;
      // Without a config there is no type and so no entry of LOOKS to read; the click is then
      // ignored.
      if (type) GameModules.UserTips.showHelpContent(LOOKS[type].help);
    });
    this._AddClick(this.cardBtn, () => openWindow('SuperGiftMainView', registry.get('FishingCard')));
    showWayTo(this.cardBtn, 'SuperGiftMainView');
  }

  protected override OnOpen(): void {
    // The group keeps its space, because the names of the winners arrive later.
    this.showGroup.visible = false;
    super.OnOpen();
    this.observe(MessageDef.VORTEX_ACTIVITY_POP_UPDATE, this.updateShowGroup);
    // Requested after the observer is registered, so the answer cannot come too early to be
    // noticed.
    this.operate(Step.Winners);
    GameModules.TemporaryRecordsModel?.setLoginRecord(SEEN, true);
    // The fishing place opens it once a day.
    GameModules.TemporaryRecordsModel?.setSameDayRecord(SEEN);
    // Sent after both records are written, so that listeners reading them find the window already
    // marked as seen.
    dispatch(MessageDef.RED_POINT_UPDATE);
  }

  protected draw(data: ActivityVortexFishData): void {
    const row = data.getConfig();
    if (!row) return;
    // The type must be a key of LOOKS, so a new edition needs an entry there.
    const { state, pictures, says } = LOOKS[row.type];
    this.currentState = state;
    // With theme 3, 'ui_ylwq_bg' becomes 'ui_ylwq_bg03'; with theme 1 or none it stays as it is.
    // The order of the three names is fixed by LOOKS.
    const [ground, words, title] = pictures.map((picture) => themed(picture, row.theme));
    this.bgImg.source = ground;
    this.descImg.source = words;
    this.titleImg.source = title;
    const scene = GameModules.Config.FishSceneConfig?.[row.sceneId];
    // If the scene has no config row, its name is left blank in the sentence.
    this.descLabel.textFlow = parseMarkup(text(says, scene ? text(scene.name) : ''));
    this.itemList.updateData(row.showRewards);
    this.showItemIcon.data = { id: row.showGreatReward, count: 1 };
    // The shop button depends on whether the shop config has at least one entry under this
    // activity's id.
    const isSold = Object.keys(GameModules.Config.ActivityShopConfig?.[data.id] ?? {}).length > 0;
    Util.setIncludeInLayoutVisible(this.packageBtn, isSold);
  }

  updateShowGroup(names: string[] = []): void {
    // The message carries only names, so each row gets the same item, the great reward of the
    // config.
    const id = this.activity?.getConfig()?.showGreatReward ?? 0;
    this.showGroup.visible = names.length > 0;
    this.nameList.updateData(names.map((name) => ({ id, name })));
    // A single name needs no rolling. The assignment keeps an existing controller, so repeated
    // messages do not stack several on one scroller.
    if (names.length > 1) this.roller ??= new AutoRollListController(this.scroller, SPEED, PAUSE);
  }

  /** Enters the event scene, or reopens its screen if the player is already there. */
  private go(): void {
    const scene = this.activity?.getSceneMapId();
    // In both cases the window stays open.
    if (!scene || !GameModules.UnlockSystem.isSystemUnlockTip(System.Fishing)) return;
    const raid = GameModules.RaidMgr?.mFishRaid;
    // No running raid also counts as a different scene and leads to entering. If the raid of this
    // scene is already in the foreground, neither branch acts and the window just closes.
    if (raid?.mMapId !== scene) {
      // Automatic fishing is ended before the request to change the scene goes out.
      if (GameModules.FishingModel.isAutoFish) GameModules.FishingModel.stopAutoFish();
      GameModules.FishingModel.sendEnterVortexFish();
    } else if (raid.IsBackground())
      raid.show(GameModules.ViewManager.open(GameModules.FishRoomModel.getFishWin(scene)) as never);
    this.CloseSelf();
  }
}
