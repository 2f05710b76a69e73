/*
 * Shows the player's own profile card and opens the windows behind its buttons. `initUI` attaches
 * the tap handlers; `OnOpen` fills the sections and then subscribes to the messages that refresh
 * some of them. Account and guild are read once per opening. Looks and progress come from
 * `FashionModel`, attributes from `RoleModel` as a copy. The figure is kept in a field, because
 * `showLook` must replace it and `OnClose` must dispose of it.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { treeWith } from '../../core/red/trees';
import { UserInfo } from '../../core/session/UserInfo';
import { text } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { Util } from '../../core/util/Util';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { type DisplayObject, type ItemTapEvent, system } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { platform } from '../../launcher/host/platform';
import type { RoleShowSpine } from '../../ui/spine';
import { openWindow, showWayTo } from '../../ui/windows';
import { keyAttributes } from '../attributes/keyAttributes';
import type { EquipListItem } from '../equip/EquipListItem';
import { HELMET, hasHelmetNews, showTypeOfPiece } from '../equip/pieceLook';
import { EQUIP_ORDER, showBlessing, showFacts, showFigure, showProgress } from '../others/card';
import { openService, systemWayList } from './services';

declare module '../../core/config/rows' {
  interface TableColumns {
    'role/card/PlayerInfoPanel': {
      GuildConfig?: Record<number, { menberNum: number }>;
    };
  }
}

const TITLE = 30020224; // 我的名片
const SERVER = 30031507; // 服务器：
const USER = 30031508; // 编号：
/**
 * Suffix of the two message names that refresh the list of services.
 */
const BIRTHDAY = 128;
const COPY = 'ui_tx_bm_fuzhi';

const show = Util.setIncludeInLayoutVisible;

/**
 * `callBack` is reached through the icon, so a fact without `icon` is plain text even if it has a
 * callback.
 */
interface Fact {
  name: string;
  dec: string;
  icon?: string;
  callBack?(fact: Fact): void;
}

export interface AccountInfoCell extends AccountInfoCellSkin {}
/** A piece of account information with its action. */
export class AccountInfoCell extends ItemRenderer<Fact> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    // Reads `this.data` at the tap, so the one listener stays right when the cell gets another
    // fact.
    this.icon.addClickEvent(() => this.data.callBack?.(this.data));
  }

  protected override dataChanged(): void {
    const { name, dec, icon } = this.data;
    this.nameLabel.text = name;
    this.valueLabel.text = dec;
    this.icon.source = icon ?? null;
    show(this.icon, !!icon);
  }
}

export interface PlayerInfoPanel extends PlayerInfoPanelSkin {}
/** The player's profile, with buttons for his settings. */
export class PlayerInfoPanel extends BaseEuiView {
  private role: RoleShowSpine | undefined;

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    const wardrobe = (page: string) => () => openWindow('DisguiseMainView', registry.get(page));
    this._AddClick(this.changeBtn, wardrobe('DisguiseAvatarPanel'));
    this._AddClick(this.headIcon, wardrobe('DisguiseAvatarPanel'));
    this._AddClick(this.bgBtn, wardrobe('DisguiseBgPanel'));
    this._AddClick(this.renameBtn, () => openWindow('RenameView'));
    this._AddClick(this.detailBtn, () => openWindow('ShowTotalAttrView', GameModules.RoleModel.getAllAttr()));
    this._AddClick(this.talentBtn, () => openWindow('FateNewTalentPanel'));
    this._AddClick(this.kungfuBtn, () => openWindow('RoleMainWin'));
    this._AddClick(this.settingBtn, () => openWindow('SettingView'));
    this._AddClick(this.noticeBtn, () => openWindow('NoticePushView'));
    this._AddClick(this.serverBtn, () => platform.logout());
    this._AddClick(this.blessingBtn, () => showBlessing(GameModules.HomelandModel.getPrayAttrs(), this.blessingBtn));
    this._AddItemClick(this.serviceList, ({ item }: ItemTapEvent) => openService(item.type));
    this._AddItemClick(this.gameList, ({ item }: ItemTapEvent) => openWindow('InvestGameEntranceView', item.type));
    // Handlers go by position: the index in `slots` selects the entry of `EQUIP_ORDER`, here as in
    // `showEquipment`. Reordering the slots in the skin alone would show and open the wrong
    // pieces.
    this.slots.forEach((slot, i) => {
      this._AddClick(slot, () => this.openPiece(EQUIP_ORDER[i]));
    });
  }

  protected override OnOpen(): void {
    this.commonWin.Title = text(TITLE);
    this.showAccount();
    this.showServices();
    this.showLook();
    this.showGuild();
    this.showEquipment();
    this.showGames();
    this.showAttributes();
    // Without the homeland model this compares undefined with 0, which is false, so the button
    // hides.
    show(this.blessingBtn, GameModules.HomelandModel?.getPrayId() > 0);
    showWayTo(this.talentBtn, 'FateNewTalentPanel');
    show(this.noticeBtn, !!platform.subscribe && !!registry.get('SettingModel')?.isWxPushShow);
    show(this.serverBtn, !AppInfo.ckState && !GameModules.IMModel?.checkIsIM());
    for (const button of [this.changeBtn, this.bgBtn]) show(button, !AppInfo.ckState);
    this.observe(`${MessageDef.SYSTEM_UNLOCK_UPDATE}${BIRTHDAY}`, this.showServices);
    this.observe(`${MessageDef.RED_POINT_UPDATE}${BIRTHDAY}`, this.showServices);
    this.observe(MessageDef.EQUIP_FASHION_CHANGE, this.showLook);
    this.observe(MessageDef.CHANGE_IDLE_MAP_ROLE_SHOW, this.showLook);
    this.observe(MessageDef.PLAYER_RENAME, this.showLook);
    this.observe(MessageDef.ROLE_ATTR_UPDATE, this.playerChanged);
    this.observe(MessageDef.INVEST_GAME_RED_UPDATE, this.showGames);
    this.observe(MessageDef.EQUIP_FASHION_CHANGE, this.showEquipment);
    this.observe(MessageDef.EQUIP_INFO_UPDATE, this.showEquipment);
  }

  /**
   * Refreshes progress, head and attributes without `showLook`, so a change of attributes does not
   * rebuild the figure.
   */
  protected override playerChanged(): void {
    showProgress(this, GameModules.FashionModel.GetShowServerData());
    this.showHead();
    this.showAttributes();
  }

  protected override initRedTarget(): void {
    this.bindRedNode(treeWith('Kungfu'), 'Kungfu', this.kungfuBtn);
  }

  /**
   * `showLook` calls this too while the window stays open, so whatever is added here also runs at
   * each change of looks. The optional calls allow for a card that has no figure yet.
   */
  protected override OnClose(): void {
    this.role?.Dispose();
    this.role?.removeFromParent();
    this.role = undefined;
  }

  /** Components that tutorials point to. */
  GetGuideTarget(): Record<number, DisplayObject> {
    return { 10: this.detailBtn };
  }

  // ---- personal data

  private showAccount(): void {
    const id = String(UserInfo.UserID);
    // In WeChat the fact gets no icon, so the number cannot be copied by a tap although the
    // callback is set.
    const copy = system.runtime === 'wechat' ? undefined : COPY;
    this.serverCell.data = { name: text(SERVER), dec: UserInfo.ServerName };
    this.userCell.data = { name: text(USER), dec: id, icon: copy, callBack: () => void Util.copyToClipboard(id) };
  }

  private showServices(): void {
    this.serviceList.updateData(systemWayList());
    this.serviceList.selectedIndex = 0;
  }

  private showLook(): void {
    const info = GameModules.FashionModel.GetShowServerData();
    showFacts(this, info);
    this.showHead();
    // The old figure must go before the field is assigned again; otherwise its reference would be
    // lost and it would never be disposed of.
    this.OnClose();
    this.role = showFigure(this, info);
  }

  private showHead(): void {
    // `title` comes after the spread, so 0 replaces any title in the icon data.
    this.headIcon.data = { ...GameModules.PlayerInfoModel.getPlayerIconData(), title: 0 };
  }

  private showAttributes(): void {
    // Twelve entries: ids 1 to 6, then 101 to 106. With 102 at 300 and the other chances at 200,
    // 102 is marked as the best.
    this.attrList.updateData(keyAttributes(GameModules.RoleModel.getAllAttr()));
  }

  private showGuild(): void {
    const guild = GameModules.AllianceModel?.allianceInfo?.summary;
    this.guildGroup.visible = !!guild;
    if (!guild) return;
    const rows = GameModules.Config.GuildConfig;
    this.guildLab.text = guild.name;
    this.guildImg.source = GameModules.AllianceModel.getGuildIconById(guild.icon);
    // The limit comes from the row of the guild's level. Without a row the present number stands
    // in: 12 members read `12/12`.
    this.membersLab.text = `${guild.playercount}/${rows?.[guild.level]?.menberNum ?? guild.playercount}`;
  }

  private showGames(): void {
    const cell = registry.get('InvestGameIconItem');
    // Without a registered cell nothing could draw a game, so the list counts as empty and is
    // hidden.
    const games = (cell && GameModules.InvestGameModel?.getGameList()) ?? [];
    show(this.gameList, games.length > 0);
    if (cell) this.gameList.itemRenderer = cell as never;
    this.gameList.updateData(games);
  }

  // ---- equipment, which the new main screen lacks

  private get slots(): EquipListItem[] {
    // Left column first, then the right: with five slots on the left, index 5 is the first on the
    // right. The cast is unchecked, so both groups may contain nothing but equipment slots.
    return [...this.leftSlots.children, ...this.rightSlots.children] as EquipListItem[];
  }

  private showEquipment(): void {
    const isShown = !!registry.get('MainPanelHelper')?.isNewMainPanel();
    this.leftSlots.visible = this.rightSlots.visible = isShown;
    if (!isShown) return;
    this.slots.forEach((slot, i) => {
      const equip = GameModules.EquipModel.getMapEquipInfo(EQUIP_ORDER[i]);
      if (equip) slot.data = { equip, showUnderBg: true, showSkin: true };
      else slot.SetEmpty(EQUIP_ORDER[i]);
      UIUtils.ShowRedPoint(slot, EQUIP_ORDER[i] === HELMET && hasHelmetNews());
    });
  }

  /**
   * Looks the piece up at the tap, so a piece changed since the last refresh still opens
   * correctly. An empty slot does nothing.
   */
  private openPiece(position: number): void {
    const equip = GameModules.EquipModel.getMapEquipInfo(position);
    if (equip) openWindow('EquipDataPanel', equip, showTypeOfPiece(equip));
  }
}
