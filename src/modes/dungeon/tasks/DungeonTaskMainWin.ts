/*
 * Combines the two task lists as tabs of one popup and adds a button that opens the star reels.
 * The base class gets the tabs from pages, while the button is created here and placed on the
 * window itself, so it doesn't belong to either tab. A tracking message closes the whole window.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { RedTrees } from '../../../core/red/trees';
import { say } from '../../../core/text/say';
import { Button } from '../../../engine';
import { type SystemPage, TabPopup } from '../../../ui/window/SystemWindow';
import { openWindow } from '../../../ui/windows';
import { Find } from '../things';
import { DungeonRewardTaskPanel } from './DungeonRewardTaskPanel';
import { DungeonWantedTaskPanel } from './DungeonWantedTaskPanel';

/** The button above the right corner of the window. */
const REEL_BUTTON = { skinName: 'EntryButtonSkin', icon: 'item_dungeon_star_png', right: 24, verticalCenter: -566 };
const [BOUNTY_HELP, WANTED_HELP] = [41, 42];

/** Dungeon tasks: monsters and wanted players. */
export class DungeonTaskMainWin extends TabPopup {
  private readonly btnReward = new Button();

  protected override initUI(): void {
    super.initUI();
    Object.assign(this.btnReward, REEL_BUTTON, { label: say('星盘') });
    this.addChild(this.btnReward);
    this._AddClick(this.btnReward, () => openWindow('DungeonStarRewardView'));
  }

  protected override initRedTarget(): void {
    super.initRedTarget();
    // The button is created with the instance, so it can be bound whether or not initUI has
    // already run.
    this.bindRedNode(RedTrees.RaidRedTree, 'DungeonStarReward', this.btnReward);
  }

  protected override pages(): SystemPage[] {
    return [
      { page: DungeonRewardTaskPanel, help: BOUNTY_HELP, items: [Find.Order] },
      { page: DungeonWantedTaskPanel, help: WANTED_HELP },
    ];
  }

  protected override OnOpen(...args: Parameters<TabPopup['OnOpen']>): void {
    super.OnOpen(...args);
    // The tracking button of a bounty row sends this message; the row needs no reference to the
    // window.
    this.observe(MessageDef.DUNGEON_TRACK_TASK, this.CloseSelf);
  }
}
