/*
 * Opens and closes the map window and joins its controls to the models behind it. OnOpen undoes
 * what an earlier entrance may have left, subscribes to messages and starts the status bar; later
 * messages redraw the bar or the revival panel, or hide the controls. OnClose also ends a running
 * battle and the stay in the room, so closing does more than hide the window. For the entrance,
 * HideUI and setMapScale prepare the picture, and PlayUIAnim brings controls and figure back.
 */
import { GameMap } from '../../../battle/map/GameMap';
import { MessageDef } from '../../../core/bus/MessageDef';
import { chain, scale } from '../../../core/effects/chain';
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { setGray } from '../../../core/ui/looks';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import type { DisplayObject } from '../../../engine';
import type { TargetPlace } from '../../../shop/guide/GuideViewTable';
import { UserWarn } from '../../../ui/popups/warn/UserWarn';
import { openWindow } from '../../../ui/windows';
import { CHANNEL, openRivalChat } from './chat';
import { scene } from './scene';

const HELP = 131;
/** Window number of the guide, and duration of the zoom into the map in ms. */
const [GUIDE, ENTRANCE] = [4131, 2500];
/** Width of the border in px in which controls cover the map. */
const EDGE = 100;
/** Entry orders and jade. */
const CURRENCIES = [310, 1];
const CHAT_HEIGHT = 100;
/** Lower edge of the guide's hints in px: above the player's figure and the items. */
const HINT = 460;

enum Words {
  Leave = 30104043, // 离开本域？
  LeaveRivals = 30104042, // 留在敌域还能继续得分。暂时离开，还是撤回？
  ViewOnly = 30080125, // 暂时离开
  Retreat = 30080124, // 撤回
}

const event = () => GameModules.CrossRivalModel;
const room = () => GameModules.CrossRivalRoomModel;

export interface CrossRivalMainView extends CrossRivalMainViewSkin {}
/** The window with the map of a camp and all controls. */
export class CrossRivalMainView extends BaseEuiView {
  static override IS_FULL = true;
  static override VIEW_POP_ANIMATION_SHOW = false;

  protected override initUI(): void {
    const openShop = () => openWindow('CrossRivalExchangeShopPanel', 1);
    const buttons: [Parameters<CrossRivalMainView['_AddClick']>[0], () => void][] = [
      [this.chatGroup, openRivalChat],
      [this.rankBtn, () => openWindow('CrossRivalRankMainWin')],
      [this.rankBtn1, () => openWindow('CrossRivalRankMainWin')],
      [this.shopBtn, openShop],
      [this.shopBtn1, openShop],
      [this.taskBtn, () => openWindow('CrossRivalTaskMainWin')],
      [this.taskBtn1, () => openWindow('CrossRivalTaskMainWin')],
      [this.btnHelp, () => GameModules.UserTips.showHelpContent(HELP)],
      [this.closeBtn, () => this.onCloseBtn()],
      [this.transferBtn, () => this.onTransferBtn()],
    ];
    for (const [button, act] of buttons) this._AddClick(button, act);
    this.currencyItemList.updateData(CURRENCIES.map((itemId) => ({ itemId })));
    // The room model owns this setting: the box shows it as read here and writes its clicks back.
    this.autoQinxiCheckBox.selected = room().goesOn;
    this._AddClick(this.autoQinxiCheckBox, () => {
      room().goesOn = this.autoQinxiCheckBox.selected;
    });
  }

  protected override OnOpen(): void {
    this.observe(MessageDef.CROSS_RIVAL_MAP_UPDATE, () => this.updateViewUI());
    this.observe(MessageDef.CROSS_RIVAL_REBORN_TIME_UPDATE, () => this.updateRebornTime());
    this.observe(MessageDef.CROSS_RIVAL_MAIN_VIEW_PLAY_ANIM, () => this.PlayUIAnim());
    this.observe(MessageDef.DUNGEON_MAIN_UI_HIDE_SWITCH, (hides: boolean) => {
      this.UIGroup.visible = !hides;
    });
    // HideUI changes alpha and the hide message changes visible, so both are reset here, along
    // with the map's scale.
    this.UIGroup.visible = true;
    this.UIGroup.alpha = 1;
    this.setMapScale(1);
    this.chatGroup.setData(CHANNEL, 3);
    this.battleUIPanel.initViewUI();
    this.updateRebornTime();
    this.updateViewUI();
    // The guide begins when the map has its full size. Its last step waits until herbs are near.
    GameModules.GuideUtil?.setEntering(this, true);
    this.AddTimer(ENTRANCE, 1, () => GameModules.GuideUtil?.setEntering(this, false));
    this.AddTimer(1000, 0, () => this.nearHerbs && GameModules.GuideUtil?.continueGuide(GUIDE));
  }

  // ---- the first visit

  /** A patch of herbs on the screen that the player can collect. */
  private get nearHerbs(): DisplayObject | undefined {
    const { width, height } = this;
    const boxes = [...(scene()?.contest.boxes.values() ?? [])].filter(({ openBtn }) => openBtn.visible);
    // Takes the first box whose button centre lies inside the free area. In a window of 720 by
    // 1280, that is x between 100 and 620 and y between 200 and 980.
    return boxes.find(({ openBtn }) => {
      const { x, y } = openBtn.localToGlobal(openBtn.width / 2, openBtn.height / 2);
      return x > EDGE && x < width - EDGE && y > 2 * EDGE && y < height - 3 * EDGE;
    })?.openBtn;
  }

  /** In the player's own camp, there is nothing to collect. */
  GetGuideTarget(): Record<number, TargetPlace | undefined> {
    if (!room().roomInfo || room().checkIsInMyCamp()) return {};
    const { btnFind, findPlayer } = this.battleUIPanel;
    const place = (target?: DisplayObject) => target && { target, fixdY: HINT };
    // An undefined place means that the step has no target now: step 1 while the player list is
    // already open, step 3 while no herbs are in the free area.
    return { 1: place(findPlayer.visible ? undefined : btnFind), 2: place(this.taskBtn), 3: place(this.nearHerbs) };
  }

  /** The scene ends with its window. */
  protected override OnClose(): void {
    const { RaidMgr } = GameModules;
    // The window may close before the 2500 ms are over, so the guide is released here too.
    GameModules.GuideUtil?.setEntering(this, false);
    this.chatGroup.clearData();
    this.battleUIPanel.close();
    this.rebornPanel.onClose();
    this.miniMap.clear();
    // With a raid in the room model, a running battle is ended before the room is left. Otherwise
    // only the map's raid is cleared.
    if (room().m_Raid) {
      if (RaidMgr.mBattleRaid) GameMap.onExitBattle();
      room().exitRoom();
    } else RaidMgr.CrossRivalMapRaidClear();
    event().sendCrossRivalCampInfo();
  }

  updateViewUI(): void {
    this.battleUIPanel.updateViewUI();
    Util.setIncludeInLayoutVisible(this.autoGroup, !!room().roomInfo && !room().checkIsInMyCamp());
  }

  // ---- leaving and transfers

  private onCloseBtn(): void {
    // The leave action is the first choice of the dialogue in the player's own camp but the second
    // in a rival camp, where the first calls exitRoom. The button names follow the same order, so
    // names and actions must be moved together.
    const leave = { func: () => event().sendMapLeave(), thisObj: this };
    if (room().checkIsInMyCamp() || !room().roomInfo) {
      const stay = { func: () => {}, thisObj: this };
      UserWarn.ins().showWarnLabel(text(Words.Leave), leave, stay, 'normal');
      return;
    }
    const close = { func: () => room().exitRoom(), thisObj: this };
    UserWarn.ins().showWarnLabel(text(Words.LeaveRivals), close, leave, 'normal', {
      btnName: text(Words.ViewOnly),
      btnName2: text(Words.Retreat),
      btnColor2Skin: 'BtnRed0Skin',
      closeExecuteCallFun2: false,
    });
  }

  private onTransferBtn(): void {
    // Passing false and null asks for a plain transfer: CrossRivalRebornPanel opens the same
    // window with true and a callback that receives the chosen position.
    openWindow('CrossRivalTransferView', event().getCrossRivalMapId(), event().getCrossRivalLine(), false, null, true);
  }

  // ---- revival

  private updateRebornTime(): void {
    const end = room().getRebornTime();
    if (end > 0) this.rebornPanel.onOpen(end);
    else this.rebornPanel.onClose();
    this.updateRebornUI();
  }

  private updateRebornUI(): void {
    // An end time above 0 counts as defeated. At 0, the grey look is taken away again.
    const isDead = room().getRebornTime() > 0;
    const { battleUIPanel: hud } = this;
    this.leftBtnGroup1.visible = isDead;
    for (const part of [this.transferBtn, hud.btnFind, hud.bagGroup]) setGray(part, isDead);
    if (!isDead) return;
    // The items stay closed after the revival, until the player opens them again.
    hud.onOpenBag(false);
    hud.onOpenBattleList(false);
  }

  // ---- entrance animation

  /** Scale of the map during the zoom from the transfer map. */
  setMapScale(size: number): void {
    // Scaling starts from the upper left corner, so the map is moved to keep its centre in place:
    // at half size and a width of 720, x is 720 * 0.5 / 2 = 180.
    const { mapLootGr: map } = this;
    map.scaleX = map.scaleY = size;
    map.x = (this.width * (1 - size)) / 2;
    map.y = (this.height * (1 - size)) / 2;
  }

  /**
   * Leaves controls and figure invisible until PlayUIAnim runs; the next OnOpen would restore the
   * controls only.
   */
  HideUI(): void {
    this.UIGroup.alpha = 0;
    const role = scene()?.getMainRole();
    if (role) role.scaleX = role.scaleY = 0;
  }

  PlayUIAnim(): void {
    chain(this.UIGroup, [
      [0, { alpha: 0 }],
      [5, { alpha: 1 }],
    ]).call(() => {
      // The figure is looked up once the controls have appeared. Its last scale of 1 undoes the 0
      // from HideUI.
      const role = scene()?.getMainRole();
      if (!role) return;
      GameModules.SoundManager?.PlayEffect('effect_crossRival_transfer');
      role.addEnterMapEff();
      chain(role, [
        [0, scale(0)],
        [2, scale(1.1)],
        [2, scale(1.2)],
        [3, scale(0.9)],
        [3, scale(1)],
      ]);
    });
    // This chain does not wait for the first one, so the chat grows while the controls appear.
    chain(this.chatGroup, [
      [0, { height: 0 }],
      [10, { height: CHAT_HEIGHT }],
    ]);
  }
}
