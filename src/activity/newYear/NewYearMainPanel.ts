/*
 * Shows the fair as six swinging lanterns, where a tap on one opens its window. The table `ways`,
 * the getter `lanterns` and the picture numbers share one order, and the index alone links a
 * lantern to its name, window and red dot, so a change in one place must be made in the others.
 * `initUI` sets up names, taps and swinging once, while `draw` sets what depends on the remaining
 * time: light, end label, tip and countdown.
 */
import { chain } from '../../core/effects/chain';
import { GameModules } from '../../core/modules/GameModules';
import { RedTrees } from '../../core/red/trees';
import type { RedNode } from '../../core/red/treeTexts';
import { text } from '../../core/text/words';
import { SetClickEffect } from '../../core/ui/feedback';
import { Component, Ease } from '../../engine';
import { playIn } from '../../ui/spine';
import { openWindow } from '../../ui/windows';
import { eventWindow, Guard } from '../base/eventWindow';
import type { ActivityNewYearData } from './ActivityNewYearData';
import { FESTIVAL, HELP, NOT_RUNNING } from './rows';

const SOUNDS = 10_040;
const ENDS_IN = 30033770; // 离散场还有
const ONLY_SHOP = 30034067; // 庙会散场了，年货铺再开一天
const [DARK, LIT] = [0x6d6d6d, 0xffffff];
/** Angle of a swinging lantern, and its period in frames of 1/30 s. */
const [SWING, TIME] = [2.2, 44];

interface Way {
  name: number;
  open(): void;
  red?: RedNode;
  /** Available one day longer than the event. */
  isShop?: true;
}

/** By the lantern's picture. */
const ways: Way[] = [
  { name: 30034042, open: () => openWindow('NewYearDailyTaskPanel'), red: 'NewYearTask' }, // 年味任务
  { name: 30034044, open: () => openWindow('NewYearDrawPanel'), red: 'NewYearDraw' }, // 迎春鼓
  { name: 30034041, open: () => openWindow('NewYearDriveAwayPanel'), red: 'NewYearMonster' }, // 驱赶年兽
  { name: 30034045, open: () => openWindow('NewYearPackagePanel'), red: 'NewYearPack' }, // 庙会礼包
  { name: 30034043, open: () => openWindow('NewYearRankMainWin') }, // 驱年榜
  { name: 30034046, open: () => openWindow('NewYearExchangeShopPanel'), red: 'NewYearShop', isShop: true }, // 年货铺
];

/**
 * Merges the parts of the skin into the type of the class below, so that `iconImg` and the others
 * can be used with types. It creates nothing at run time.
 */
export interface NewYeayMainEntranceItem extends NewYeayMainEntranceItemSkin {}
/** Lantern button of a part of the fair. Dark when that part has ended. */
export class NewYeayMainEntranceItem extends Component {
  init(kind: number): void {
    // `kind` starts at 1 and the table at 0: kind 6 reads `ways[5]`, the shop.
    const { name, open } = ways[kind - 1];
    this.iconImg.source = `new_year_icon_${kind}`;
    this.nameLab.text = text(name);
    // Puts the pivot at half the width and moves the lantern by the same amount, so that it turns
    // about its middle without shifting sideways.
    this.lanternGr.anchorOffsetX = this.lanternGr.x = this.lanternGr.width / 2;
    this.lanternGr.addClickEvent(open);
    SetClickEffect(this, this.lanternGr);
    // Odd kinds start at -2.2 and even ones at 2.2, so neighbours swing against each other. The
    // start equals the last step of the chain, which lets the loop repeat without a jump.
    const swing = kind % 2 ? SWING : -SWING;
    this.lanternGr.rotation = -swing;
    chain(
      this.lanternGr,
      [
        [TIME, { rotation: swing }, Ease.sineInOut],
        [TIME, { rotation: -swing }, Ease.sineInOut],
      ],
      true,
    );
  }

  /**
   * Changes the look only. The tap handler from `init` stays, so a dark lantern still calls
   * `open`.
   */
  show(isOpen: boolean): void {
    this.lanternGr.tint = isOpen ? LIT : DARK;
    this.endLab.visible = !isOpen;
  }
}

export interface NewYearMainPanel extends NewYearMainPanelSkin {}
/** Main window of the fair. On the day after the end only the shop is open. */
export class NewYearMainPanel extends eventWindow<ActivityNewYearData>({
  type: FESTIVAL,
  guard: Guard.Selling,
  tip: NOT_RUNNING,
  end: 'oneDayMore',
}) {
  static override IS_FULL = true;
  override mWindowHelpId = HELP;

  private get lanterns(): NewYeayMainEntranceItem[] {
    return [this.dailyTaskItem, this.drawItem, this.driveAwayItem, this.packItem, this.rankItem, this.shopItem];
  }

  protected override initUI(): void {
    for (const [i, lantern] of this.lanterns.entries()) lantern.init(i + 1);
  }

  protected override initRedTarget(): void {
    // The index has to count entries without a red dot too, such as the ranking, or the later dots
    // would land on the wrong lantern.
    for (const [i, { red }] of ways.entries())
      if (red) this.bindRedNode(RedTrees.BtnGroupShowRedTree, red, this.lanterns[i].redGr);
  }

  protected override OnOpen(): void {
    GameModules.SoundManager?.LoadEffectAsyncWithSceneId(SOUNDS);
    super.OnOpen();
    playIn(this.drumSp);
    playIn(this.beastSp);
  }

  protected draw(data: ActivityNewYearData): void {
    const isRunning = data.getActivityTimeRemaining() > 0;
    this.tipLab.text = text(isRunning ? ENDS_IN : ONLY_SHOP);
    // Leaving the layout as well keeps the hidden countdown from taking up room.
    this.countDown.visible = this.countDown.includeInLayout = isRunning;
    for (const [i, lantern] of this.lanterns.entries()) lantern.show(isRunning || !!ways[i].isShop);
  }
}
