/*
 * Shows another player's profile from one PlayerDetail object and offers actions on that player.
 * Click handlers are registered in initUI and read the stored player when clicked; OnOpen stores
 * it and then fills figure, guild, equipment, attributes and buttons. OnResume runs OnClose before
 * OnOpen so that a single figure exists at a time. Actions that lead elsewhere, such as visiting a
 * homeland or blocking, close the panel.
 */
import { dispatch } from '../../core/bus/MessageCenter';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { text, tip } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { UserWarn } from '../../ui/popups/warn/UserWarn';
import type { RoleShowSpine } from '../../ui/spine';
import { openWindow, showWayTo } from '../../ui/windows';
import { keyAttributes } from '../attributes/keyAttributes';
import type { EquipListItem } from '../equip/EquipListItem';
import type { ShowInfo } from '../looks/showInfo';
import { EQUIP_ORDER, showBlessing, showFacts, showFigure } from './card';
import type { PlayerDetail } from './detail';
import { openSystem, showSystems, systemButtons } from './systems';

declare module '../../core/config/rows' {
  interface TableColumns {
    'role/others/OtherPlayerInfoPanel': {
      GuildConfig?: Record<number, { menberNum: number }>;
    };
  }
}

interface Options {
  isShowToparenaTip?: boolean;
}

const TITLE = 30020097; // 玩家信息
const SERVER = 30031507; // 服务器：
const BLOCK = 30031334; // 屏蔽后将不再看到对方的发言，确定要屏蔽吗？
const BLOCKED_TOO_MANY = 888114010070;
const NO_HOMELAND = 30107129; // 对方还没有家园
const DUEL = 100;
const HOMELAND = 230;
const TALENT_SKILL = 2;

export interface OtherPlayerInfoPanel extends OtherPlayerInfoPanelSkin {}
/** Profile of another player: appearance, equipment and power. */
export class OtherPlayerInfoPanel extends BaseEuiView {
  /**
   * Assigned in OnOpen before anything else, because the getters and display methods read it
   * without a null check.
   */
  private player!: PlayerDetail;
  private isHideDuel = false;
  private isShowRoleBtn = false;
  private role: RoleShowSpine | undefined;

  protected override initUI(): void {
    for (const name of systemButtons())
      this._AddClick(this.buttons[name as 'petBtn'], () => openSystem(name, this.player));
    // Slots and equipment are matched by position: index i of the combined slot list belongs to
    // EQUIP_ORDER[i]. OnOpen uses the same pairing, so a change in the order of slots must keep
    // both in step.
    this.slots.forEach((slot, i) => {
      this._AddClick(slot, () => {
        const equip = this.player.equip[EQUIP_ORDER[i]];
        if (equip) openWindow('EquipDataPanel', equip);
      });
    });
    this._AddClick(this.buttons.arrowBtn, () => this.unfold(!this.isShowRoleBtn));
    this._AddClick(this.detailBtn, () => openWindow('ShowTotalAttrView', this.player.totalAttr));
    this._AddClick(this.talentBtn, this.showTalents);
    this._AddClick(this.alchemyBtn, () => openWindow('OtherPlayerAlchemyDetailPanel', this.player.otherAttr));
    // Close all windows, since a fight needs the whole screen.
    const giveWay = () => GameModules.ViewManager.closeAllPopUp();
    this._AddClick(this.duelBtn, () => GameModules.RaidInfoModel.sendStartFight(DUEL, this.player.dbid, 0, giveWay));
    this._AddClick(this.homelandBtn, this.visitHomeland);
    this._AddClick(this.guildGroup, this.showGuild);
    this._AddClick(this.reportBtn, () => openWindow('OtherPlayerReportPanel', this.player.dbid, 1));
    this._AddClick(this.compareBtn, this.compare);
    this._AddClick(this.blockBtn, this.block);
    this._AddClick(this.blessingBtn, () => showBlessing(this.player.homeland?.attrs ?? {}, this.blessingBtn));
  }

  protected override OnOpen(player: PlayerDetail, isHideDuel = false, options: Options = {}): void {
    this.player = player;
    this.isHideDuel = isHideDuel;
    this.commonWin.Title = text(TITLE);
    this.showFacts();
    this.role = showFigure(this, this.showInfo);
    // The companion floats above the shoulder, as the slots would cover it beside the figure.
    Object.assign(this.role.spiriteOffset, { x: -96, y: -212 });
    this.showGuildFacts();
    this.slots.forEach((slot, i) => {
      const equip = player.equip[EQUIP_ORDER[i]];
      if (equip) slot.setData(equip, true);
      else slot.SetEmpty(EQUIP_ORDER[i]);
    });
    this.attrList.updateData(keyAttributes(player.totalAttr));
    this.buttons.updateRoleBtn(!!player.petSoul);
    showSystems(this.buttons as unknown as Record<string, unknown>, player);
    // Starts folded on each opening, whatever the previous profile left behind.
    this.unfold(false);
    this.showDeeds();
    UIUtils.setIncludeInLayoutVisible(this.arenaTip, !!options.isShowToparenaTip);
  }

  protected override OnResume(...args: Parameters<OtherPlayerInfoPanel['OnOpen']>): void {
    // Removes the old figure first; otherwise OnOpen would overwrite the only reference to it and
    // it would stay on screen.
    this.OnClose();
    this.OnOpen(...args);
  }

  protected override OnClose(): void {
    // The figure is released and the field cleared, so a second call does nothing.
    this.role?.Dispose();
    this.role?.removeFromParent();
    this.role = undefined;
  }

  private get slots(): EquipListItem[] {
    // Left slots come first, then right ones; their order in the skin decides which equipment each
    // shows.
    return [...this.leftSlots.children, ...this.rightSlots.children] as EquipListItem[];
  }

  private get isSelf(): boolean {
    return this.player.dbid === GameModules.ActorModel.actorID;
  }

  private get showInfo(): ShowInfo {
    return GameModules.FashionModel.DetailInfoToShowInfo(this.player as never);
  }

  private showFacts(): void {
    const { level, stage, avatar, avatarUrl, avatarFrame, serverName, userId } = this.player;
    // The stage comes straight from the player detail and replaces any stage in the converted
    // look.
    showFacts(this, { ...this.showInfo, stage });
    this.headIcon.data = { avatar, avatarurl: avatarUrl, lv: level, title: 0, frame: avatarFrame };
    this.serverLab.text = text(SERVER) + serverName;
    this.userLab.text = userId ? `UID:${userId}` : '';
  }

  private showGuildFacts(): void {
    const { guildSummary: guild, guildName = '' } = this.player;
    this.guildGroup.visible = !!guild;
    if (!guild) return;
    const rows = GameModules.Config.GuildConfig;
    this.guildLab.text = guildName;
    this.guildImg.source = GameModules.AllianceModel?.getGuildIconById(guild.icon) ?? '';
    // If the guild's level has no row, the member count also serves as the limit, for example
    // 18/18.
    this.membersLab.text = `${guild.playercount}/${rows?.[guild.level]?.menberNum ?? guild.playercount}`;
  }

  private unfold(shown: boolean): void {
    this.isShowRoleBtn = shown;
    this.buttons.setShowState(shown, !!this.player.petSoul);
  }

  // ---- actions

  setDuelVis(shown: boolean): void {
    UIUtils.setIncludeInLayoutVisible(this.duelBtn, shown);
  }

  /**
   * 1 means blocked and 0 not blocked. -1 stands for the own profile or an unavailable chat, and
   * hides the button.
   */
  private get blockState(): number {
    const { dbid, serverId } = this.player;
    return this.isSelf ? -1 : (GameModules.ChatModel?.getPlayerBlockType(dbid, serverId) ?? -1);
  }

  private showDeeds(): void {
    const map = registry.nameOf(GameModules.RaidMgr?.mMapRaid ?? null);
    const inDungeon = /^Dungeon/.test(map) || !!GameModules.RaidMgr?.mCrossRivalRaid;
    // A duel is offered only for another player, when the opener did not hide it, and outside
    // dungeon maps and cross-rival raids.
    this.setDuelVis(!this.isSelf && !this.isHideDuel && !inDungeon);
    UIUtils.setIncludeInLayoutVisible(this.reportBtn, !this.isSelf);
    showWayTo(this.homelandBtn, 'HomelandModel');
    UIUtils.setIncludeInLayoutVisible(this.compareBtn, !this.isSelf && registry.has('TempleAttrPkPanel'));
    UIUtils.setIncludeInLayoutVisible(this.blockBtn, this.blockState !== -1);
    this.blockBtn.icon = this.blockState === 1 ? 'qtwjxx_btn_quxiaopingbi' : 'qtwjxx_btn_pingbi';
    UIUtils.setIncludeInLayoutVisible(this.blessingBtn, !!this.player.homeland?.attrs);
  }

  private showTalents(): void {
    const { fateSkillInfos, kungfuId } = this.player;
    // The attributes are computed from all fate skills, while the list passed to the window holds
    // only those of the talent type.
    const attributes = registry.get('FateModel')?.getAttrsBySkillInfos(fateSkillInfos, kungfuId) ?? {};
    const skills = fateSkillInfos.filter((id) => GameModules.Config.FateSkillConfig?.[id]?.skillType === TALENT_SKILL);
    openWindow('OtherPlayerNewFateDetailPanel', skills, { ...attributes }, kungfuId);
  }

  private visitHomeland(): void {
    if (!GameModules.UnlockSystem.isSystemUnlockTip(HOMELAND)) return;
    // A missing homeland counts as level 0 and ends with a tip, before any request is sent.
    if (!((this.player.homeland?.lv ?? 0) > 0)) {
      tip(NO_HOMELAND);
      return;
    }
    GameModules.HomelandModel?.sendPlayerHomelandLayout(this.player.dbid);
    dispatch('HOMELAND_VISIT_OTHER_PLAYER');
    this.CloseSelf();
  }

  private showGuild(): void {
    const { guildId } = this.player;
    if (!guildId) return;
    GameModules.AllianceModel?.sendGuildDetail(guildId, (guild) => {
      // The reply arrives later; if the panel was closed meanwhile, no guild window should appear.
      if (!this.m_IsOpen) return;
      openWindow('AllianceOtherGuildInfo', guild);
      this.CloseSelf();
    });
  }

  private compare(): void {
    // Both sides have the same shape, a look and an attribute map, so that the window can set them
    // against each other.
    const mine = {
      showInfo: GameModules.FashionModel.GetShowServerData(),
      attrMap: GameModules.RoleModel.getAllAttr(),
    };
    openWindow('TempleAttrPkPanel', mine, { showInfo: this.showInfo, attrMap: this.player.totalAttr });
  }

  private block(): void {
    const { ChatModel: chat } = GameModules;
    // Closes the profile after either change, so the button's icon need not be refreshed.
    const set = (blocked: boolean) => {
      chat.sendBlockPlayer(this.player.dbid, blocked);
      this.CloseSelf();
    };
    // The state is read again at the click. Unblocking happens at once; blocking first checks the
    // limit and then asks for confirmation. A state other than 0 or 1 does nothing.
    if (this.blockState === 1) set(false);
    else if (this.blockState !== 0) return;
    else if (chat.isReachBlockLimit()) tip(BLOCKED_TOO_MANY);
    else UserWarn.ins().showCheckBox('BlockPlayer', text(BLOCK), { func: () => set(true) });
  }
}
