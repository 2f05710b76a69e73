import { MessageDef } from '../../../core/bus/MessageDef';
import { records } from '../../../core/config/rows';
import { GameModules } from '../../../core/modules/GameModules';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { type DisplayObject, frame } from '../../../engine';
import { TaskStatus } from '../../../ui/tasks/rules';

declare module '../../../core/config/rows' {
  interface TableColumns {
    'main/panel/popups/MainPopupEmojiPanel': {
      EmojiConfig?: Record<number, { id: number; icon: string; group: number; isSceneUse: number }>;
      EmojiGroupConfig?: Record<number, { isLinkage: number }>;
    };
  }
}

/** Minimum distance in px from the edge of the screen. */
const MARGIN = 12;
/** Time in ms in which the server counts an emoji. A task that is completed later was about something else. */
const COUNTED = 2000;

export interface MainPopupEmojiItem extends MainPopupEmojiItemSkin {}
export class MainPopupEmojiItem extends ItemRenderer<number> {
  protected override dataChanged(): void {
    this.imgEmoji.source = GameModules.Config.EmojiConfig?.[this.data]?.icon ?? '';
  }
}

export interface MainPopupEmojiPanel extends MainPopupEmojiPanelSkin {}
/** Emojis that the player's figure can show on the map. Stays open for repeated use. */
export class MainPopupEmojiPanel extends BaseEuiView {
  static override IS_MENU = true;
  private static recScrollV = 0;
  private countedUntil = 0;

  protected override initUI(): void {
    this.popAniTarget = this.groupPanel;
    const { EmojiConfig, EmojiGroupConfig = {} } = GameModules.Config;
    const usable = records(EmojiConfig).filter(
      ({ id, group, isSceneUse }) =>
        isSceneUse && (!EmojiGroupConfig[group]?.isLinkage || GameModules.FashionModel.checkCanUseEmoji(id)),
    );
    this.listEmoji.updateData(usable.map(({ id }) => id));
    this._AddClick(this.groupBG, () => this.CloseSelf());
    this._AddItemClick(this.listEmoji, ({ item }: { item: number }) => this.send(item));
  }

  protected override OnOpen(button?: DisplayObject): void {
    if (button) this.atEachSize(() => this.placeAt(button));
    this.validateNow();
    this.listEmoji.scrollV = MainPopupEmojiPanel.recScrollV;
  }

  /** Places the lower right corner at the button, but keeps the panel inside the screen. */
  private placeAt(button: DisplayObject): void {
    const { groupPanel: panel, width, height } = this;
    const corner = button.localToGlobal(0, 0);
    const { x, y } = this.globalToLocal(corner.x, corner.y);
    panel.x = Math.min(Math.max(x - panel.width, MARGIN), width - panel.width - MARGIN);
    panel.y = Math.min(Math.max(y - panel.height, MARGIN), height - panel.height - MARGIN);
  }

  protected override OnClose(): void {
    MainPopupEmojiPanel.recScrollV = this.listEmoji.scrollV;
  }

  protected send(emoji: number): void {
    if (this.taskStatus === TaskStatus.Running) {
      this.countedUntil = frame.now() + COUNTED;
      this.observe(MessageDef.Game_Task_Update, this.leaveForReward);
    }
    GameModules.CommonRaidModel.SendMapEmoji(emoji);
  }

  /** If the emoji was the player's task, his next tap fetches the reward. */
  private leaveForReward(): void {
    if (this.taskStatus === TaskStatus.Done && frame.now() < this.countedUntil) this.CloseSelf();
  }

  private get taskStatus(): number | undefined {
    return GameModules.TaskModel?.getCurShowTask()?.status;
  }
}

/** Emoji panel for the fishing mode. */
export class FishMainPopupEmojiPanel extends MainPopupEmojiPanel {
  protected override send(emoji: number): void {
    GameModules.FishRoomModel.sendEmoji(emoji);
  }
}

/** Emoji panel for the horse race. Closes after one emoji. */
export class HorseRacePopupEmojiPanel extends MainPopupEmojiPanel {
  protected override send(emoji: number): void {
    GameModules.HorseRaceModel.sendEmoji(emoji);
    this.CloseSelf();
  }
}
