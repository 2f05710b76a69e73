/*
 * Builds the menu of challenges and the icon that opens it. A fixed list of rows names each
 * challenge's icon class, and raidMenu() turns it into entries by asking those classes whether
 * they want to be shown. The result is computed afresh for each tap and each preload, so it
 * follows the player's unlocks. Classes are looked up by name at that moment, not when this module
 * loads.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { DateUtils } from '../../core/dates/DateUtils';
import { System } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import type { ClassName } from '../../core/modules/registry';
import { type RedTreeNodeData, RedTrees } from '../../core/red/trees';
import { text } from '../../core/text/words';
import { resources } from '../../engine';
import { type EntryClass, entry } from '../../ui/entries/entry';
import { classOf, eventOf, table, unlocked } from '../../ui/entries/questions';
import { stillToCome, system } from '../../ui/entries/system';
import { openWindow } from '../../ui/windows';

/** A row of the menu of challenges. */
export interface RaidMenuEntry {
  system?: number;
  icon: string;
  ruleIcon: EntryClass;
  tree?: RedTreeNodeData;
  id?: string;
  /**
   * func gives the current number, and msg names the event that goes with a change of it. Rows
   * without a countable thing leave this out.
   */
  count?: { func: () => number; msg: string };
  desc?: string;
  isCross?: boolean;
}

/**
 * Returns a function, so the number is read whenever it is asked for and not once when the rows
 * are built.
 */
const itemCount = (id: number) => () => GameModules.ItemModel.GetItemCount(id);
const MONDAY = 1;

/** When the dungeon is open today. */
function dungeonHours(): string {
  const { dungeonMondayOpenTime = [], dungeonDailyOpenTime = [] } = table('DungeonBaseConfig');
  const monday = DateUtils.GetDay(GameModules.GameServer.serverTimeMilli) === MONDAY;
  const hours: number[] = monday ? dungeonMondayOpenTime : dungeonDailyOpenTime;
  // Table values are seconds and the formatter gets milliseconds. Two times become one range
  // joined by a dash, and an empty list gives an empty string.
  return hours.map((seconds) => DateUtils.format_25(seconds * 1000)).join(' - ');
}

/** All challenges in the order of the menu. */
const rows: (Omit<RaidMenuEntry, 'ruleIcon'> & { rule: ClassName; text?: number })[] = [
  {
    system: System.Arena,
    icon: 'fbmenu_banner_wdh',
    rule: 'ArenaIconRule',
    id: 'RAID_3',
    count: { func: itemCount(10), msg: eventOf('ITEM_UPDATE 10') },
    text: 30020155, // 令牌 {0}
  },
  {
    system: System.CrossArena,
    icon: 'fbmenu_banner_dfwdh2',
    rule: 'CrossArenaIconRule',
    id: 'RAID_8',
    count: { func: itemCount(110), msg: eventOf('ITEM_UPDATE 110') },
    text: 30020155, // 令牌 {0}
    isCross: true,
  },
  {
    system: System.BoxTower,
    icon: 'fbmenu_banner_ywsl',
    rule: 'BoxTowerIconRule',
    id: 'RAID_2',
    count: {
      // Looked up on each call. Until the class can be found the count is 0.
      func: () => classOf('BoxTowerIconRule')?.getBoxTowerLeftCount() ?? 0,
      msg: MessageDef.DEMON_BOSS_UPDATE,
    },
    text: 30020156, // 可扫荡 {0} 次
  },
  {
    system: System.SwordParadise,
    icon: 'fbmenu_banner_mlrq',
    rule: 'SwordParadiseIconRule',
    id: 'RAID_1',
    count: {
      func: () => classOf('SwordParadiseIconRule')?.getSwordParadiseLeftCount() ?? 0,
      msg: MessageDef.SWORD_BOSS_UPDATE,
    },
    text: 30020157, // 可挑战 {0} 次
  },
  {
    system: System.TopCombat,
    icon: 'fbmenu_banner_dytt',
    rule: 'TopCombatIconRule',
    count: { func: itemCount(88), msg: eventOf('ITEM_UPDATE 88') },
    text: 30020155, // 令牌 {0}
  },
  {
    system: System.Temple,
    icon: 'fbmenu_banner_lxdh',
    rule: 'TempleIconRule',
    id: 'RAID_9',
    count: { func: () => classOf('TempleIconRule')?.getTaskLeftCount() ?? 0, msg: MessageDef.TEMPLE_TASK_UPRATE },
    text: 30080139, // 任务 {0} 件
    isCross: true,
  },
  {
    system: System.ClimbingTower,
    icon: 'fbmenu_banner_xtbd',
    rule: 'ClimbingTowerIconRule',
    id: 'RAID_4',
    count: {
      func: () => GameModules.ClimbingTowerModel.getCurTowerLevel(),
      msg: MessageDef.CLIMBING_TOWER_INFO_UPDATE,
    },
    text: 30020182, // 第 {0} 层
  },
  {
    system: System.DoubleTower,
    icon: 'fbmenu_banner_lzzd',
    rule: 'DoubleTowerIconRule',
    id: 'RAID_5',
    count: { func: itemCount(83), msg: eventOf('ITEM_UPDATE 83') },
    text: 30036330, // 令牌 {0}
    isCross: true,
  },
  {
    system: System.Dungeon,
    icon: 'fbmenu_banner_jjgc',
    rule: 'DungeonIconRule',
    id: 'RAID_7',
    isCross: true,
  },
  {
    system: System.TeamFight,
    icon: 'fbmenu_banner_dffs',
    rule: 'TeamFightIconRule',
    id: 'RAID_10',
    count: { func: itemCount(172), msg: eventOf('ITEM_UPDATE 172') },
    text: 30036330, // 令牌 {0}
    isCross: true,
  },
];

/** A challenge that is not available yet. */
export const MainPopupMenuLockItemIconRule = entry(stillToCome);

const ruleOf = (name: ClassName): EntryClass | undefined => classOf(name);

/** Entries of the menu: unlocked ones first, then locked ones, then those not available yet. */
export function raidMenu(): RaidMenuEntry[] {
  // Gives 0 to unlocked entries, 1 to locked ones and 2 to those without a system. Sorting is
  // stable, so entries of equal rank keep the order of the rows: a locked Arena comes after an
  // unlocked Dungeon, but before a locked BoxTower.
  const rank = ({ system }: RaidMenuEntry): number => (!system ? 2 : unlocked(system) ? 0 : 1);
  return rows
    .flatMap(({ rule, text: hours, ...row }) => {
      const ruleIcon = ruleOf(rule);
      // A class that is not found drops its row just like one that declines to be shown.
      if (!ruleIcon?.checkShowIcon()) return [];
      const closed = row.system === System.TeamFight && GameModules.UnlockSystem.isSysForceLock(System.TeamFight);
      // Leaves out system on purpose of the ranking: without it the entry gets rank 2 and moves to
      // the end. It also carries no tree, count or description.
      if (closed) return [{ icon: row.icon, ruleIcon: MainPopupMenuLockItemIconRule }];
      // Dungeon is the only row without a text number, so it alone shows opening hours. A new row
      // without one would show the dungeon's hours as well.
      const desc = hours ? text(hours) : dungeonHours();
      return [{ ...row, ruleIcon, tree: RedTrees.RaidRedTree, desc }];
    })
    .sort((a, b) => rank(a) - rank(b));
}

/** Loads the pictures of the menu, which contain the names of the challenges. */
export function preloadRaidMenu(): void {
  // RaidIconRule is declared further down, so this function may only be called once the module has
  // finished loading.
  if (!RaidIconRule.checkShowIcon()) return;
  for (const { icon } of raidMenu()) void resources.tryLoad(icon, -1);
}

export const RaidIconRule = system({
  system: [System.Arena, System.BoxTower, System.SwordParadise, System.ClimbingTower],
  window: 'MainPopupMenuView',
  // One visible challenge is enough, including those whose system is not in the list above.
  shown: () => rows.some(({ rule }) => ruleOf(rule)?.checkShowIcon()),
  tap: (rule) => openWindow('MainPopupMenuView', raidMenu(), rule?.tar),
});
