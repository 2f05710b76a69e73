/*
 * Holds the windows of the two alchemy events: the page where chests are opened, the window that
 * joins it with the brewing page, and a poster for each event that leads to its page. On the chest
 * page, open() checks the price, sends the request and leaves a callback on the activity data; the
 * reply starts the animation, and the rewards appear once the lid is up. The field reveal holds
 * rewards still waiting for that moment, so that a further reply or closing the page can show them
 * early. The posters are built by one factory and differ only in the values passed to it.
 */
import { eventView } from '../../../activity/base/eventWindow';
import { onBar } from '../../../activity/base/milestones';
import { PoolsView } from '../../../activity/base/PoolsView';
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { RedTrees } from '../../../core/red/trees';
import type { RedNode } from '../../../core/red/treeTexts';
import { say } from '../../../core/text/say';
import { text } from '../../../core/text/words';
import { UIUtils } from '../../../core/ui/UIUtils';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { Ease, Tween } from '../../../engine';
import { CostType } from '../../../ui/currency';
import type { Stack } from '../../../ui/rows';
import { type SystemPage, SystemWindow } from '../../../ui/window';
import { openWindow } from '../../../ui/windows';
import { AlchemyGetRewardView } from '../AlchemyGetRewardView';
import { EMBER } from '../rules';
import { AlchemyDrawPreviewPanel } from './AlchemyDrawPreviewPanel';
import { ABOUT } from './brewPage';
import type { ActivityAlchemyData, ActivityNewAlchemyData } from './data';
import { HerbalPage } from './links';
import { AlchemyActivityNewPanel, AlchemyActivityPanel } from './pages';
import { CHESTS, ChestStep, FESTIVAL } from './rows';

const CHESTS_TITLE = 30032442; // 宝匣
const CHANCES = 30036051; // 概率一览
const [ABOUT_FESTIVAL, ABOUT_CHESTS] = [83, 85];
/** Animations of the chest: waiting, hopping (before several are opened) and opening. */
const [WAITS, HOPS, OPENS] = ['a_1', 'a_10', 'a_2'];
/** Times in ms until the lid is open. */
const [LID_UP, LID_UP_LATER] = [600, 1100];
/** Height in px and period in ms of the floating animation. */
const [FLOATS, FLOAT_TIME] = [15, 1000];

export interface AlchemyActivityDrawBubbleItem extends AlchemyActivityDrawBubbleItemSkin {}
/** Rare possible content of the chests. */
export class AlchemyActivityDrawBubbleItem extends ItemRenderer<Stack> {
  protected override dataChanged(): void {
    // Only the id is passed on, so the count of the stack does not reach the icon.
    this.itemIcon.data = { id: this.data.id };
    this.itemIcon.frame.visible = this.itemIcon.stageLab.visible = false;
  }

  /** Neighbouring bubbles float in opposite directions. */
  float(isFirstUp: boolean): void {
    // Negative y is up. A full loop takes 2000 ms: 15 px away from the middle and back.
    const to = isFirstUp ? -FLOATS : FLOATS;
    this.showGr.y = 0;
    // The page calls this on each opening, so the loop from the last time has to end before a new
    // one starts on the same group.
    Tween.removeTweens(this.showGr);
    Tween.get(this.showGr, { loop: true })
      .to({ y: to }, FLOAT_TIME, Ease.sineInOut)
      .to({ y: 0 }, FLOAT_TIME, Ease.sineInOut);
  }
}

export interface AlchemyActivityDrawPanel extends AlchemyActivityDrawPanelSkin {}
/** Page with chests and their score rewards. */
export class AlchemyActivityDrawPanel extends eventView<ActivityNewAlchemyData>()(HerbalPage, {
  type: CHESTS,
  events: [`${MessageDef.ITEM_UPDATE}${EMBER}`],
  end: 'stay',
}) {
  static override NAME = CHESTS_TITLE;
  /** Shows the contents of the chests whose lids are not up yet. */
  private reveal: (() => void) | undefined;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.boxSp.setAnimation(0, WAITS, true);
    this._AddClick(this.oneDrawBtn, () => this.open(false));
    this._AddClick(this.tenDrawBtn, () => this.open(true));
    this._AddClick(this.previewBtn, () => openWindow(AlchemyDrawPreviewPanel));
    this._AddClick(this.chanceBtn, () => {
      // PoolsView gets the rate of each content as its weight. Without activity data there is no
      // list, and the window stays closed.
      const pools = this.activity?.getShowConfig().map(({ name, rate, rewards }) => ({ name, weight: rate, rewards }));
      if (pools) openWindow(PoolsView, pools, text(CHANCES));
    });
  }

  protected override OnOpen(...args: unknown[]): void {
    super.OnOpen(...args);
    const shown = this.activity?.getBaseConfig()?.curiosShow ?? [];
    for (const [i, bubble] of (this.bubbleGr.children as AlchemyActivityDrawBubbleItem[]).entries()) {
      // Bubbles without an item are hidden: with 3 items and 5 bubbles, the last two disappear.
      // Items beyond the number of bubbles are not shown.
      bubble.visible = !!shown[i];
      if (!shown[i]) continue;
      bubble.data = shown[i];
      // Bubble 0 starts downwards, bubble 1 upwards, and so on in turn.
      bubble.float(i % 2 > 0);
    }
  }

  private get costs(): readonly Stack[] {
    return this.activity?.getBaseConfig()?.costs ?? [];
  }

  protected draw(data: ActivityNewAlchemyData): void {
    // Position 0 is the price of one chest and 1 that of several, matching Number(isMany) in
    // open().
    for (const [i, item] of [this.oneDrawCost, this.tenDrawCost].entries()) {
      const { id, count } = this.costs[i];
      item.data = { costType: CostType.Prop, costId: id, costCount: count };
      // The dot appears as soon as the price is covered: for a price of 10, owning 10 shows it and
      // 9 does not.
      UIUtils.ShowRedPoint([this.oneDrawBtn, this.tenDrawBtn][i], GameModules.ItemModel.GetItemCount(id) >= count);
    }
    this.scoreLab.text = String(data.score);
    this.boxes.show(data.score, onBar(data.getScoreShowDataList()), {
      isEven: true,
      // A score reward is claimed by its score, not by its position on the bar.
      claim: ({ score }) => this.claimOne(ChestStep.Reward, score),
    });
  }

  /** `isNext`: started from the result of the last chests. */
  private open(isMany: boolean, isNext = false): void {
    const { activity, costs } = this;
    const { id, count } = costs[Number(isMany)] ?? {};
    // A missing price leaves id undefined and ends here, before anything is sent.
    if (!activity || !id || !GameModules.ItemModel.checkItemEnough(id, count!)) return;
    if (!this.operate(ChestStep.Open, 0, Number(isMany))) return;
    // Set only after operate has accepted the request, so a refused one leaves the callback of an
    // earlier request in place.
    activity.opened = (rewards) => {
      // The player may open the next chests before the lids of these are up.
      this.reveal?.();
      const reveal = () => {
        // The timer of rewards that were shown early still fires. By then the field is empty or
        // holds a newer function, so the same rewards are not shown twice.
        if (this.reveal !== reveal) return;
        // Cleared before the reward window opens, so that closing this page afterwards finds
        // nothing left to show.
        this.reveal = undefined;
        AlchemyGetRewardView.show(rewards, { again: { costs, open: (many) => this.open(many, true) } });
      };
      this.reveal = reveal;
      // If the page was closed before the reply came, there is no chest to watch and the rewards
      // appear at once.
      if (!this.m_IsOpen) {
        reveal();
        return;
      }
      this.springOpen(isMany, isNext);
      // Several chests take longer because the hop comes before the opening: 1100 ms instead of
      // 600.
      this.AddTimer(isMany ? LID_UP_LATER : LID_UP, 1, reveal);
    };
  }

  protected override OnClose(): void {
    // Rewards still waiting for the lid are shown now instead of being dropped with the page.
    this.reveal?.();
  }

  private springOpen(isMany: boolean, isNext: boolean): void {
    const { SoundManager: sounds } = GameModules;
    sounds?.PlayEffect(isMany ? 'activity37_open_2_mp3' : 'activity37_open_1_mp3');
    // The extra sound belongs to the first round only; opening several again from the result
    // window skips it.
    if (isMany && !isNext) sounds?.PlayEffect('effect_valhalla_25summon_mp3');
    const steps = isMany ? [HOPS, OPENS] : [OPENS];
    const [first, ...others] = steps;
    // The animations are queued: several chests play a_10, a_2 and then a_1, a single one a_2 and
    // then a_1. Ending on the waiting animation brings the chest back to rest.
    let played = this.boxSp.play(first, 1);
    for (const step of others) played = played.add(step, 1);
    played.add(WAITS, 0);
  }
}

/** Event window with alchemy and chests. */
export class AlchemyActivityNewMainWin extends eventView<ActivityNewAlchemyData>()(SystemWindow, { type: CHESTS }) {
  protected override pages(): SystemPage[] {
    return [
      { page: AlchemyActivityNewPanel, items: [EMBER], help: ABOUT_CHESTS, red: 'ActivityNewAlchemyTab' },
      { page: AlchemyActivityDrawPanel, items: [EMBER], help: ABOUT_CHESTS, red: 'ActivityNewAlchemyDrawTab' },
    ];
  }

  /**
   * The window has nothing of its own to update; its two pages draw the event data themselves.
   */
  protected draw(): void {}
}

interface Invitation {
  title: string;
  help: number;
  /** Red dot of the target. */
  red?: RedNode;
  go(): void;
}

export interface InvitationParts extends AlchemyActivityShowPanelSkin {}
export abstract class InvitationParts extends BaseEuiView {
  constructor() {
    super();
    this.skinName = 'AlchemyActivityShowPanelSkin';
  }
}

/** Creates a poster of an event with a button to it. */
function invitation<Data extends ActivityAlchemyData | ActivityNewAlchemyData>(type: number, about: () => Invitation) {
  // about is a function so that its texts and targets are read when the poster needs them, not
  // while the module loads.
  return class extends eventView<Data>()(InvitationParts, { type }) {
    protected override initUI(): void {
      this.popAniTarget = this.commonWin;
      this.fireSp.setAnimation(0, 'a_1', true);
      this._AddClick(this.helpBtn, () => GameModules.UserTips.showHelpContent(about().help));
      this._AddClick(this.goBtn, () => {
        // The poster closes before its target opens, so the two do not overlap.
        this.CloseSelf();
        about().go();
      });
    }

    protected override initRedTarget(): void {
      // Red dots are optional: the festival poster names none, and its button is then left
      // unbound.
      const { red } = about();
      if (red) this.bindRedNode(RedTrees.BtnGroupShowRedTree, red, this.goBtn);
    }

    protected draw(data: Data): void {
      this.commonWin.Title = about().title;
      this.note.says = text(ABOUT);
      this.showList.updateData(data.getBaseConfig()?.show ?? []);
    }
  };
}

export class AlchemyActivityShowPanel extends invitation<ActivityAlchemyData>(FESTIVAL, () => ({
  title: say('炼丹盛会'),
  help: ABOUT_FESTIVAL,
  // The festival is a page within the general alchemy window, whereas the chest event has a window
  // of its own.
  go: () => openWindow('AlchemyMainWin', AlchemyActivityPanel),
})) {}

export class AlchemyActivityNewShowPanel extends invitation<ActivityNewAlchemyData>(CHESTS, () => ({
  title: say('炉火丹心'),
  help: ABOUT_CHESTS,
  red: 'ActivityNewAlchemyGoBtn',
  go: () => openWindow('AlchemyActivityNewMainWin'),
})) {}
