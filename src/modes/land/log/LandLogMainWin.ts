/*
 * Shows the farm's two histories as tabs of one popup: harvests and thefts on the first page,
 * fights on the second. Each panel reads its entries from LandModel when it opens and again on its
 * update event, sorts a copy with the newest first and hands it to its list, whose renderers fill
 * the rows. lineOf builds the sentence of a harvest or theft row. The first panel also decides
 * whether its red dot is due, and drawing it marks the log as seen.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { DateUtils } from '../../../core/dates/DateUtils';
import { System } from '../../../core/ids';
import { GameModules } from '../../../core/modules/GameModules';
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { text } from '../../../core/text/words';
import { CommonUtils } from '../../../core/util/CommonUtils';
import { BaseView } from '../../../core/view/BaseView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { type SystemPage, TabPopup } from '../../../ui/window';
import { type LandFightEntry, LandLog, type LandLogEntry } from '../messages';
import { now } from '../model/LandState';
import { cropOf, FarmItem, isMagic } from '../rules';

const ME = 30031929; // 我
const TAKEN = 30031927; // {0}偷走了{1}株{2}
const LOOT = 30031971; // 从{0}那里搬回{1}份{2}
const LOOT_MATERIAL = 30031928; // 从{0}那里搬回{1}株{2}，得灵材{3}
const HARVEST = 30031985; // 收获了{0}份{1}
const HARVEST_MAGIC = 30031970; // 收获了{0}份{1}
const HARVEST_MATERIAL = 30031926; // 收获了{0}株{1}，得灵材{2}
const HEAD = 102;

/** Text of a log entry. Empty if its crop is unknown. */
export function lineOf({ type, playerinfo, rewardId, blockId, count }: LandLogEntry): string {
  const crop = cropOf(GameModules.Config, { index: blockId, rewardId });
  if (!crop) return '';
  const item = ResDataPath.GetItemNameById(crop.item);
  const name = playerinfo?.name ?? '';
  const magic = isMagic(blockId);
  const [goods] = crop.goods;
  // True only if goods exists, which is why the loot text below can read goods.count without a
  // fallback.
  const isMaterial = !magic && goods?.id === FarmItem.Material;
  if (type === LandLog.Harvest) {
    if (magic) return text(HARVEST_MAGIC, crop.count, item);
    // A harvest entry counts goods, not plants: with 3 goods per plant, a count of 12 gives 4
    // units. Theft entries count plants, so a loot of 2 such plants shows 2 units and 2 * 3 = 6
    // material.
    const units = Math.floor(count / (goods?.count ?? 1));
    return isMaterial ? text(HARVEST_MATERIAL, units, item, count) : text(HARVEST, units, item);
  }
  const units = magic ? crop.count : count;
  if (type === LandLog.Stolen) return text(TAKEN, name, units, item);
  return isMaterial ? text(LOOT_MATERIAL, name, units, item, goods.count * count) : text(LOOT, name, units, item);
}

export interface LandLogItem extends LandLogItemSkin {}
export class LandLogItem extends ItemRenderer<LandLogEntry> {
  protected override dataChanged(): void {
    const { type, playerinfo, time } = this.data;
    const isOwn = type === LandLog.Harvest;
    this.head.data = isOwn
      ? { id: GameModules.FashionModel?.GetCurFashionSkin(HEAD) }
      : { id: playerinfo?.avatar, url: playerinfo?.avatarUrl };
    this.nameLab.text = isOwn ? text(ME) : (playerinfo?.name ?? '');
    // Entries carry seconds while now() is in ms. The lower bound of 0 keeps an entry stamped
    // slightly ahead of the local clock from showing a negative age.
    this.timeLab.text = DateUtils.format_4(Math.max(0, now() - time * 1000));
    this.textLab.text = lineOf(this.data);
  }
}

/**
 * Sorts a copy because sort works in place and the model appends new entries to its own array.
 * Times 5, 9, 7 become 9, 7, 5.
 */
const newest = <Entry extends { time: number }>(entries: readonly Entry[]): Entry[] =>
  [...entries].sort((a, b) => b.time - a.time);

export interface LandLogPanel extends LandLogPanelSkin {}
/** Log of harvests and thefts. */
export class LandLogPanel extends BaseView {
  static override NAME = 30031916; // 灵田日志
  static redPointEventList = [
    MessageDef.Land_Log_Update,
    MessageDef.Land_Info_Update,
    `${MessageDef.SYSTEM_CLICK_UPDATE}${System.Farm}`,
  ];

  static checkShowRedPoint(): boolean {
    const { UnlockSystem, SystemTipsModel, LandModel } = GameModules;
    return (
      UnlockSystem.isSystemUnlock(System.Farm) &&
      LandModel.getLogList().length > 0 &&
      !SystemTipsModel?.isClickSystem(System.Farm, 'log')
    );
  }

  protected override OnOpen(): void {
    this.observe(MessageDef.Land_Log_Update, this.draw);
    this.draw();
  }

  private draw(): void {
    const entries = newest(GameModules.LandModel.getLogList());
    this.list.updateData(entries);
    this.emptyGroup.visible = !entries.length;
    // Runs on each draw, so an entry that arrives while the panel is open is marked as seen at
    // once. The check avoids setting a flag that is already set.
    if (!GameModules.SystemTipsModel?.isClickSystem(System.Farm, 'log'))
      GameModules.SystemTipsModel?.setClickSystem(System.Farm, 'log', true);
  }
}

export interface LandBattleRecordItem extends LandBattleRecordItemSkin {}
export class LandBattleRecordItem extends ItemRenderer<LandFightEntry> {
  protected override dataChanged(): void {
    const { playerInfos, time, isWin } = this.data;
    // Fight entries are already in ms, so there is no factor of 1000 as in LandLogItem.
    this.timeLab.text = DateUtils.format_2(time);
    for (const i of [0, 1] as const) {
      const { avatar, avatarUrl, lv, name, power } = playerInfos[i];
      this[`head_${i}`].data = { id: avatar, url: avatarUrl };
      this[`level_${i}`].text = String(lv);
      this[`name_${i}`].text = name;
      this[`power_${i}`].text = CommonUtils.overLength(power);
      // The player is at index 0. With isWin true, side 0 gets the win image and side 1 the other;
      // with false, both comparisons flip.
      this[`result_${i}`].source = !!isWin === (i === 0) ? 'chat_bm_win' : 'chat_bm_lose';
    }
  }
}

export interface LandBattleRecordPanel extends LandBattleRecordPanelSkin {}
/** Log of fights against thieves. */
export class LandBattleRecordPanel extends BaseView {
  static override NAME = 30031915; // 斗法记录

  protected override OnOpen(): void {
    this.observe(MessageDef.Land_Fight_Log_Update, this.draw);
    this.draw();
  }

  private draw(): void {
    const entries = newest(GameModules.LandModel.getFightLogList());
    this.list.updateData(entries);
    this.emptyGroup.visible = !entries.length;
  }
}

/** Logs of the farm. */
export class LandLogMainWin extends TabPopup {
  protected override pages(): SystemPage[] {
    return [{ page: LandLogPanel, red: 'FarmLandLog' }, { page: LandBattleRecordPanel }];
  }
}
