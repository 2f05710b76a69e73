/*
 * Defines small sample versions of shared windows and a page that opens them. The openers table
 * maps each button label to a function that opens a window or asks a question with fixed data. The
 * page builds its buttons from that table once, then on each opening plays a ten-item draw and
 * runs the opener named by its argument, if there is one. The window classes take their sample
 * content from the arguments given in the table.
 */
import { say } from '../../core/text/say';
import { tip } from '../../core/text/words';
import { BaseView } from '../../core/view/BaseView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { Button } from '../../engine';
import { ItemIcon } from '../items';
import { listWindow } from '../lists';
import {
  askCostOnceADay,
  askInTurn,
  playResults,
  Showcase,
  type ShowcaseData,
  TableView,
  TextDialog,
  type TextRequest,
} from '../popups';
import { SkillDetailType } from '../skills';
import { percent } from '../values/percent';
import { type SystemPage, TabPopup } from '../window';
import { openWindow } from '../windows';
import { GalleryBars, GalleryCharts } from './pages';

const FIRST = 990001;

export class GalleryShowcase extends Showcase<[ShowcaseData]> {
  /**
   * Returns its argument unchanged, so the caller of openWindow supplies the whole content.
   */
  protected override describe(data: ShowcaseData): ShowcaseData {
    return data;
  }
}

export class GalleryTabs extends TabPopup {
  static override NAME = '排行奖励';

  protected override pages(): SystemPage[] {
    return [
      { page: GalleryBars, name: '每日' },
      { page: GalleryCharts, name: '每周', red: 'Pet' },
    ];
  }
}

export class GalleryTextDialog extends TextDialog<[boolean]> {
  /**
   * The flag selects the whole form. True gives a limit of 50 characters with no cost and no
   * message for empty text; false gives a limit of 6, a message for empty text and a cost of 100
   * of item 1.
   */
  protected override ask(multiline: boolean): TextRequest {
    return {
      title: multiline ? '修改公告' : '创建仙盟',
      prompt: multiline ? '最多五十个字' : '最多六个字',
      multiline,
      empty: multiline ? undefined : 30032777, // 名字不能为空
      longest: multiline ? 50 : 6,
      tooLong: 30031520, // 名字最多六个字
      cost: multiline ? undefined : { id: 1, count: 100 },
      // The callback asks for the dialog to close itself, through the function it is handed.
      done: (text, close) => {
        tip(text);
        close();
      },
    };
  }
}

export interface GalleryLogItem extends GalleryLogItemSkin {}
export class GalleryLogItem extends ItemRenderer<{ name: string; time: string }> {
  protected override dataChanged(): void {
    this.nameLab.text = this.data.name;
    this.timeLab.text = this.data.time;
  }
}

/**
 * The cell is given by name, so the string must change along with GalleryLogItem, and each row
 * must have the name and time which that class reads.
 */
export const GalleryLogWin = listWindow({
  title: '战斗记录',
  cell: 'GalleryLogItem',
  // The count is the argument given to openWindow: 12 makes rows from 1 to 12 minutes ago, and 0
  // makes an empty list, the case the empty text is for.
  rows: (count: number) =>
    Array.from({ length: count }, (_, i) => ({ name: `听雨挑战了云岫仙人`, time: `${i + 1}分钟前` })),
  // A function, so the text is not looked up while the module loads.
  empty: () => say('还没有记录'),
});

/**
 * All four share one skill id and differ in quality; only quality 4 is marked new.
 */
const skills = [1, 2, 3, 4].map((quality) => ({
  id: FIRST,
  skillType: SkillDetailType.Skill,
  quality,
  isNew: quality > 3,
}));

/** Windows that features fill with their own data, with samples. */
const openers: Record<string, () => void> = {
  获得: () =>
    void openWindow(GalleryShowcase, {
      title: '获得灵伴',
      picture: 'item_flag',
      scale: 2,
      name: '流光',
      quality: 6,
      note: '1级',
      desc: '每次攻击有机会恢复少量生命。',
      skills,
      lines: [
        { id: 1, val: 1200 },
        { id: 2, val: 340 },
      ],
    } satisfies ShowcaseData),
  // The first line carries its own name and texts in place of numbers; the other two give a value
  // before and after.
  成长: () =>
    void openWindow(GalleryShowcase, {
      title: '升星成功',
      lines: [
        { id: 0, val: 0, name: '星级', strVal: '3', strVal2: '4' },
        { id: 1, val: 1200, val2: 1500 },
        { id: 2, val: 340, val2: 420 },
      ],
    } satisfies ShowcaseData),
  // The false entry is what `condition && question` yields when the condition fails, so the sample
  // covers a list with a gap.
  连续询问: () =>
    askInTurn(
      [{ text: '灵伴已有等级，确定要放生吗？' }, false, { key: 'gallery', text: '它带着一个稀有技能，真的放生？' }],
      () => tip('已放生'),
    ),
  当日询问: () => askCostOnceADay('gallery', '继续将会消耗以下道具', [{ id: 1, count: 50 }], () => tip('已消耗')),
  一行文字: () => void openWindow(GalleryTextDialog, false),
  多行文字: () => void openWindow(GalleryTextDialog, true),
  两栏表格: () =>
    void openWindow(TableView, {
      title: '概率公示',
      heads: ['品质', '概率'],
      rows: [5, 4, 3, 2, 1].map((quality) => ({ cells: [`${quality}品`, percent(1234 * quality, 2)], quality })),
      note: '每十次必得四品以上',
    }),
  // Each row scales with its level: the third is level 3 with 300 and 3000.
  三栏表格: () =>
    void openWindow(TableView, {
      title: '等级收益',
      heads: ['等级', '产量', '上限'],
      rows: Array.from({ length: 20 }, (_, i) => ({ cells: [`${i + 1}级`, 100 * (i + 1), 1000 * (i + 1)] })),
    }),
  记录: () => void openWindow(GalleryLogWin, 12),
  分解: () => void openWindow('GalleryDecompose'),
  许愿: () => void openWindow('GalleryWish', 5),
  小窗分页: () => void openWindow(GalleryTabs),
  没有记录: () => void openWindow(GalleryLogWin, 0),
};

export interface GalleryShared extends GallerySharedSkin {}
export class GalleryShared extends BaseView {
  static override NAME = '共用';

  protected override OnOpen(opener = ''): void {
    // Buttons are built on the first opening only, while the draw and the named opener below run
    // on every opening.
    if (!this.openers.numChildren)
      for (const [label, show] of Object.entries(openers)) {
        const button = new Button();
        button.skinName = 'PlainButtonSkin';
        button.width = 156;
        button.label = label;
        this.openers.addChild(button);
        this._AddClick(button, show);
      }
    // The method is passed unbound, so AddClick has to call it with the page as this.
    this.AddClick(this.drawBtn, this.draw);
    this.draw();
    // The optional call lets an argument that matches no key pass without effect.
    openers[opener]?.();
  }

  private draw(): void {
    // Removes the previous ten icons, so results do not pile up.
    this.results.removeChildren();
    for (let i = 0; i < 10; i++) this.results.addChild(new ItemIcon()).data = { id: FIRST + i, count: 1 };
    // Stays disabled until playback reports its end, so a tap cannot replace the icons while they
    // are still being played.
    this.drawBtn.enabled = false;
    // Marks the icons at index 3 and 8 as rare.
    playResults(this.results, { rare: (_cell, i) => i % 5 === 3 }, () => {
      this.drawBtn.enabled = true;
    });
  }
}
