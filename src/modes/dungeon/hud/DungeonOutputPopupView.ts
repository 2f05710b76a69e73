/*
 * Lists today's progress in three dungeon activities inside a group that can be folded away. The
 * view creates one data object per activity, and each row uses its type to look up title, icon,
 * counts and tap action in the rows table. Counts are read from the dungeon model when a row
 * receives data, so refreshing means handing the list new data. The folded state is static, hence
 * shared by all instances and kept after a view is gone. Each initEvent needs a matching
 * removeEvent, or the message listener stays registered.
 */
import { MessageCenter } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { text, tip } from '../../../core/text/words';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { Component } from '../../../engine';
import { foldOut } from '../../../ui/effects/foldOut';
import { limitText } from '../../../ui/values/limitText';
import { openWindow } from '../../../ui/windows';
import { Daily, TaskState } from '../messages';

/** Activities with daily rewards. */
enum Output {
  Boxes = 2,
  Tasks = 3,
  Bounties = 4,
}

const BOX_HINT = 30036958; // 宝箱散落在地宫各处，走近即可挖开
const [DONE, OPEN] = [0x4aff46, 0xffffff];

interface Row {
  title: number;
  icon: string;
  count(): readonly [done: number, limit: number];
  tap(): void;
}

/**
 * Returns a function, so the model is looked up at each count and not while this module is
 * loading.
 */
const daily = (kind: Daily) => () => {
  const { DungeonRaidModel: model } = GameModules;
  return [model.getDailyRecords(kind), model.getDailyRecordsLimit(kind)] as const;
};

const rows: Record<Output, Row> = {
  [Output.Boxes]: { title: 30036920, icon: 'syt_icon_jjmz', count: daily(Daily.Boxes), tap: () => tip(BOX_HINT) }, // 宝箱
  [Output.Tasks]: {
    title: 30036818, // 悬赏
    icon: 'syt_icon_xsrw',
    count: () => {
      const tasks = GameModules.DungeonRaidModel.getAllTask();
      return [tasks.filter(({ status }) => status === TaskState.Done).length, tasks.length];
    },
    tap: () => openWindow('DungeonTaskMainWin', 0),
  },
  [Output.Bounties]: {
    title: 30036819, // 追捕
    icon: 'syt_icon_sjtj',
    count: daily(Daily.Bounties),
    tap: () => openWindow('DungeonTaskMainWin', 1),
  },
};

export interface DungeonOutputPopupItem extends DungeonOutputPopupItemSkin {}
/** Row with the remaining rewards of an activity today. A tap leads there. */
export class DungeonOutputPopupItem extends ItemRenderer<{ type: Output; isLast: boolean }> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    // Reads the type at the moment of the tap, so a row that has since been given other data acts
    // for its present activity.
    this.addClickEvent(() => rows[this.data.type].tap());
  }

  protected override dataChanged(): void {
    const { title, icon, count } = rows[this.data.type];
    const [done, limit] = count();
    this.imgIcon.source = icon;
    this.labTitle.text = text(title);
    this.labProcess.text = `(${done}/${limitText(limit)})`;
    // Reaching the limit counts as done: 3 of 5 stays white, 5 of 5 turns green. An empty task
    // list gives 0 of 0 and is also drawn as done.
    this.labProcess.textColor = done >= limit ? DONE : OPEN;
    this.imgLine.visible = !this.data.isLast;
  }
}

export interface DungeonOutputPopupView extends DungeonOutputPopupViewSkin {}
/** Today's rewards in the dungeon. */
export class DungeonOutputPopupView extends Component {
  static isOpen = true;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.groupSwitch.addClickEvent(() => {
      DungeonOutputPopupView.isOpen = !DungeonOutputPopupView.isOpen;
      this.draw();
    });
    // Applies the remembered state at once; only later taps on the switch animate the folding.
    this.draw(false);
  }

  initEvent(): void {
    MessageCenter.ins().addListener(MessageDef.DUNGEON_OUTPUT_UPRATE, this.showRows, this);
    this.showRows();
  }

  removeEvent(): void {
    MessageCenter.ins().removeAll(this);
  }

  private draw(isAnimated = true): void {
    const { isOpen } = DungeonOutputPopupView;
    this.imgBtnState.scaleX = isOpen ? 1 : -1;
    foldOut(this.groupContent, isOpen, isAnimated);
    this.showRows();
  }

  private showRows(): void {
    const types = [Output.Boxes, Output.Tasks, Output.Bounties];
    this.list.updateData(types.map((type, i) => ({ type, isLast: i === types.length - 1 })));
  }
}
