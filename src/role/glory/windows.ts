/*
 * Shows honours in four windows: the player's profile with collections, the details of one mode,
 * honours shared by another player, and an announcement of new ones. The own and the shared
 * details build their lines with the same functions and differ in where the numbers come from:
 * GloryModel or the shared message. The detail window follows the model's events while it is open.
 * Profile and details each create a figure of the player on opening and dispose of it on closing.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { records } from '../../core/config/rows';
import { GameConst } from '../../core/constants/GameConst';
import { GameModules } from '../../core/modules/GameModules';
import { UserInfo } from '../../core/session/UserInfo';
import { text } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import type { Container } from '../../engine';
import { showInColumns } from '../../ui/columns';
import { RoleShowSpine } from '../../ui/spine';
import { openWindow, showWayTo } from '../../ui/windows';
import { collected } from './collections';
import type { Glory, GloryRecord } from './GloryModel';
import { achievementsOf, type GloryLine, lineOf, totalLine, totalsOf } from './modes';

const TITLE = 101;
const LEVEL = 30020021; // {0}级
const SHARED_GLORY = 13;
const SHARED_TITLE = 30105204; // 荣耀战绩
const SHARE = 'ShareSelectionView';

/**
 * The callback is set before the data, so it is in place even if loading ends at once. The caller
 * owns the figure and must dispose of it.
 */
function showSelf(ground: Container): RoleShowSpine {
  const role = new RoleShowSpine();
  ground.addChild(role);
  role.setLoadCallBack(() => role.setAnimtion(0, 'm_stand_1', true));
  role.setData(GameModules.FashionModel.GetShowData());
  return role;
}

/**
 * Joins the parallel arrays into rows; the number of text ids sets the number of rows. Texts [5,
 * 6] with values [1, 2] give 5 with 1 and 6 with 2. No record gives an empty list.
 */
const deedsOf = (glory?: Partial<GloryRecord> | null) =>
  (glory?.textId ?? []).map((text, i) => ({ text, value: glory?.record?.[i], time: glory?.recordTime?.[i] }));

export interface GloryMainPanel extends GloryMainPanelSkin {}
/** Honours: the player's profile with the progress of all his collections. */
export class GloryMainPanel extends BaseEuiView {
  static override IS_FULL = true;
  static override WAITS_FOR_PICTURES = true;
  private figure: RoleShowSpine | undefined;

  protected override initUI(): void {
    this._AddClick(this.detailBtn, () => openWindow('GloryDetailInfoPanel'));
  }

  protected override OnOpen(): void {
    const { PlayerInfoModel: player, FashionModel: looks, GloryModel: glory } = GameModules;
    this.figure = showSelf(this.roleGroup);
    // An empty name falls back like a missing one, hence || and not ??.
    this.nameLab.text = `${player.playerInfo?.name || GameConst.NAMELESS} [${UserInfo.ServerName}]`;
    this.showLevel();
    this.titleItem.data = looks.GetCurFashionSkin(TITLE);
    this.updateInfoList();
    // Asks for new honours at each opening of the profile; they appear in their own window when
    // the reply has any.
    glory.sendNoticeInfo();
  }

  protected override playerChanged(): void {
    this.showLevel();
  }

  protected override OnClose(): void {
    this.figure?.Dispose();
  }

  private showLevel(): void {
    const { PlayerInfoModel: player, RoleModel: role } = GameModules;
    // Until the role's data exists, stage 1 and level 1 are shown.
    const stage = role.getNameByStage(role.roleInfo?.stage ?? 1);
    this.levelLab.text = `${text(LEVEL, player.playerInfo?.level ?? 1)} ${stage}`;
  }

  private updateInfoList(): void {
    const families = records(GameModules.Config.GloryArchiveConfig).sort((a, b) => a!.sort - b!.sort);
    this.list.updateData(
      families.map((row) => {
        // Counted when the window opens; nothing here recounts while it stays open.
        const [count, maxCount] = collected(row!.archiveID);
        return { name: row!.name, count, maxCount };
      }),
    );
  }
}

export interface GloryDetailInfoPanel extends GloryDetailInfoPanelSkin {}
/** Honours of a single mode. */
export class GloryDetailInfoPanel extends BaseEuiView {
  /**
   * The mode shown. The arrows, the update handlers and sharing all work from it.
   */
  private mode = 0;
  private figure: RoleShowSpine | undefined;

  protected override initUI(): void {
    this._AddClick(this.leftBtn, () => this.changeIdx(1));
    this._AddClick(this.rightBtn, () => this.changeIdx(-1));
    // The mode is read when a target has been chosen, not when the button is clicked.
    this._AddClick(this.shareBtn, () =>
      openWindow(SHARE, (target) => GameModules.ShareModel.sendShareData(SHARED_GLORY, [this.mode], target)),
    );
  }

  private get modes(): number[] {
    // Object keys are strings, but the other methods compare and look up modes as numbers. Number
    // keys come in ascending order, which is the order of the arrows.
    return Object.keys(GameModules.Config.GloryBaseConfig?.funcInfo ?? {}).map(Number);
  }

  protected override OnOpen(mode?: number): void {
    this.figure = showSelf(this.roleGroup);
    this.observe(MessageDef.GLORY_UPDATE, this.updateTotals);
    // Wrapped so that nothing from the event can arrive as isNew.
    this.observe(MessageDef.GLORY_RECORD_UPDATE, () => this.updateDesc());
    showWayTo(this.shareBtn, SHARE);
    this.updateUI(mode);
  }

  protected override OnClose(): void {
    this.figure?.Dispose();
  }

  /**
   * Opened without a mode, the window starts with the first one.
   */
  private updateUI(mode = this.modes[0]): void {
    this.mode = mode;
    this.commonWin.Title = text(GameModules.Config.GloryBaseConfig?.funcInfo[mode]?.name ?? 0);
    this.updateTotals();
    this.updateDesc(true);
  }

  private changeIdx(step: number): void {
    const { modes } = this;
    // Wraps around at both ends. With 5 modes, a step of −1 from index 0 gives (0 − 1 + 5) % 5 =
    // 4; without the added length the index would be −1.
    this.updateUI(modes[(modes.indexOf(this.mode) + step + modes.length) % modes.length]);
  }

  private updateTotals(): void {
    const achievements = achievementsOf(this.mode);
    this.totalList.updateData(totalsOf(this.mode));
    // Rows exist even for results not yet achieved, which show "--". The group is therefore hidden
    // only for modes that have no best results in the config.
    this.historyGroup.visible = this.historyGroup.includeInLayout = achievements.length > 0;
    this.historyList.updateData(achievements);
  }

  private updateDesc(isNew = false): void {
    const deeds = deedsOf(GameModules.GloryModel.getGloryRecordById(this.mode));
    // True only after the mode was set; an update to the same mode passes false.
    this.descList.updateData(deeds, isNew);
    this.emptyLab.visible = !deeds.length;
  }
}

/** Honours shared by another player. */
export interface SharedGlory {
  systemId: number;
  /**
   * The lists are optional; the window treats a missing one as empty.
   */
  gloryTotal?: Glory[];
  gloryAch?: Glory[];
  gloryRecord?: Partial<GloryRecord>;
}

export interface ChatGloryDetailPanel extends ChatGloryDetailPanelSkin {}
/** Window of another player's shared honours. */
export class ChatGloryDetailPanel extends BaseEuiView {
  protected override OnOpen({ systemId, gloryTotal = [], gloryAch = [], gloryRecord }: SharedGlory): void {
    // Turns a shared list into a lookup by id. An id that is not in it gives undefined, which
    // shows as 0 for a total and "--" for a best result.
    const recordIn = (list: readonly Glory[]) => (glory: number) => list.find(({ id }) => id === glory)?.record;
    const honours = { totalOf: recordIn(gloryTotal), bestOf: recordIn(gloryAch) };
    const best = achievementsOf(systemId, honours);
    const deeds = deedsOf(gloryRecord);
    this.commonWin.Title = text(SHARED_TITLE);
    this.totalList.updateData(totalsOf(systemId, honours));
    Util.setIncludeInLayoutVisible(this.historyGr, best.length > 0);
    this.historyList.updateData(best);
    this.descList.updateData(deeds, true);
    this.emptyGr.visible = !deeds.length;
  }

  protected override OnResume(...shared: Parameters<ChatGloryDetailPanel['OnOpen']>): void {
    // Fills the window again from the new arguments. OnOpen registers no observers and creates no
    // figure here, so it can run repeatedly.
    this.OnOpen(...shared);
  }
}

export interface GloryRewardPop extends GloryRewardPopSkin {}
/** Announces new honours. */
export class GloryRewardPop extends BaseEuiView {
  protected override OnOpen(notices: readonly Glory[]): void {
    const { GloryAchievementConfig: results, GloryTotalConfig: totals, GloryBaseConfig: base } = GameModules.Config;
    // A notice carries just an id and a number, so both tables are searched for its row. A best
    // result takes precedence over a total, and an id in neither adds no line.
    const shown = notices.flatMap(({ id, record }): GloryLine[] => {
      const result = records(results).find(({ gloryID }) => gloryID === id);
      const total = records(totals).find(({ gloryID }) => gloryID === id);
      const line = result ? lineOf(result, record) : total && totalLine(total, record);
      if (!line) return [];
      // Several modes have results of the same name.
      const mode = text(base?.funcInfo[(result ?? total)!.funcType]?.name ?? 0);
      // Copies the line with the mode in front of its name.
      return [{ ...line, name: `${mode}·${line.name}` }];
    });
    showInColumns(this.list, shown, 2);
  }
}
