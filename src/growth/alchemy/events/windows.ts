import { eventPage, eventView } from '../../../activity/base/eventWindow';
import { onBar } from '../../../activity/base/milestones';
import { PoolsView } from '../../../activity/base/PoolsView';
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import type { RedTrees } from '../../../core/red/trees';
import { say } from '../../../core/text/say';
import { text } from '../../../core/text/words';
import { UIUtils } from '../../../core/ui/UIUtils';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ArrayCollection } from '../../../engine';
import { CostType } from '../../../ui/currency';
import type { Stack } from '../../../ui/rows';
import { type SystemPage, SystemWindow } from '../../../ui/window';
import { openWindow } from '../../../ui/windows';
import { AlchemyGetRewardView } from '../AlchemyGetRewardView';
import { EMBER } from '../rules';
import { AlchemyDrawPreviewPanel } from './AlchemyDrawPreviewPanel';
import type { ActivityAlchemyData, ActivityNewAlchemyData } from './data';
import { AlchemyActivityNewPanel, AlchemyActivityPanel } from './pages';
import { CHESTS, ChestStep, FESTIVAL } from './rows';

const [CHESTS_TITLE, FESTIVAL_SAYS] = [30032442, 30032437];
const [ABOUT_FESTIVAL, ABOUT_CHESTS] = [83, 85];
/** The chest hops, springs open, and waits again. */
const [WAITS, HOPS, OPENS] = ['a_1', 'a_10', 'a_2'];

export interface AlchemyActivityDrawPanel extends AlchemyActivityDrawPanelSkin {}
/** Chests, and what their points bring. */
export class AlchemyActivityDrawPanel extends eventPage<ActivityNewAlchemyData>({
  type: CHESTS,
  events: [`${MessageDef.ITEM_UPDATE}${EMBER}`],
}) {
  static override NAME = CHESTS_TITLE;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.boxSp.setAnimation(0, WAITS, true);
    this._AddClick(this.oneDrawBtn, () => this.open(false));
    this._AddClick(this.tenDrawBtn, () => this.open(true));
    this._AddClick(this.previewBtn, () => GameModules.ViewManager.open(AlchemyDrawPreviewPanel));
    this._AddClick(this.chanceBtn, () => {
      const pools = this.activity?.getShowConfig().map(({ name, rate, rewards }) => ({ name, weight: rate, rewards }));
      GameModules.ViewManager.open(PoolsView, pools);
    });
  }

  private get costs(): readonly Stack[] {
    return this.activity?.getBaseConfig()?.costs ?? [];
  }

  protected draw(data: ActivityNewAlchemyData): void {
    for (const [i, item] of [this.oneDrawCost, this.tenDrawCost].entries()) {
      const { id, count } = this.costs[i];
      item.data = { costType: CostType.Prop, costId: id, costCount: count };
      UIUtils.ShowRedPoint([this.oneDrawBtn, this.tenDrawBtn][i], GameModules.ItemModel.GetItemCount(id) >= count);
    }
    this.scoreLab.text = String(data.score);
    this.boxes.show(data.score, onBar(data.getScoreShowDataList()), {
      isEven: true,
      claim: ({ score }) => {
        data.opened = undefined;
        this.operate(ChestStep.Reward, score);
      },
    });
  }

  private open(isMany: boolean): void {
    const { activity, costs } = this;
    const { id, count } = costs[Number(isMany)] ?? {};
    if (!this.m_IsOpen || !activity || !id || !GameModules.ItemModel.checkItemEnough(id, count!)) return;
    if (!this.operate(ChestStep.Open, 0, Number(isMany))) return;
    activity.opened = (rewards) => {
      this.boxSp.play(isMany ? HOPS : OPENS, 1).add(WAITS, 0);
      AlchemyGetRewardView.show(rewards, { again: { costs, open: (many) => this.open(many) } });
    };
  }
}

/** Brewing, and the chests that its embers open. */
export class AlchemyActivityNewMainWin extends SystemWindow {
  static override RED_TREE: keyof typeof RedTrees = 'BtnGroupShowRedTree';

  static override openCheck(showTip: unknown = true): boolean {
    return AlchemyActivityNewPanel.openCheck(showTip);
  }

  protected override pages(): SystemPage[] {
    return [
      { page: AlchemyActivityNewPanel, items: [EMBER], help: ABOUT_CHESTS, red: 'ActivityNewAlchemyTab' },
      { page: AlchemyActivityDrawPanel, items: [EMBER], help: ABOUT_CHESTS, red: 'ActivityNewAlchemyDrawTab' },
    ];
  }
}

interface Invitation {
  title: string;
  says: string;
  help: number;
  go(): void;
}

export interface InvitationParts extends AlchemyActivityShowPanelSkin {}
export abstract class InvitationParts extends BaseEuiView {
  constructor() {
    super();
    this.skinName = 'AlchemyActivityShowPanelSkin';
  }
}

/** What an event is about, and the way there. */
function invitation<Data extends ActivityAlchemyData | ActivityNewAlchemyData>(type: number, about: () => Invitation) {
  return class extends eventView<Data>()(InvitationParts, { type }) {
    protected override initUI(): void {
      this.popAniTarget = this.commonWin;
      this.fireSp.setAnimation(0, 'a_1', true);
      this._AddClick(this.helpBtn, () => GameModules.UserTips.showHelpContent(about().help));
      this._AddClick(this.goBtn, () => {
        this.CloseSelf();
        about().go();
      });
    }

    protected draw(data: Data): void {
      const { title, says } = about();
      this.commonWin.Title = title;
      this.tipLab.text = says;
      this.showList.dataProvider = new ArrayCollection([...(data.getBaseConfig()?.show ?? [])]);
    }
  };
}

export class AlchemyActivityShowPanel extends invitation<ActivityAlchemyData>(FESTIVAL, () => ({
  title: say('炼丹盛会'),
  says: text(FESTIVAL_SAYS),
  help: ABOUT_FESTIVAL,
  go: () => openWindow('AlchemyMainWin', AlchemyActivityPanel),
})) {}

export class AlchemyActivityNewShowPanel extends invitation<ActivityNewAlchemyData>(CHESTS, () => ({
  title: say('炉火丹心'),
  says: say('开炉炼丹，用炉底余烬打开丹心宝匣'),
  help: ABOUT_CHESTS,
  go: () => openWindow('AlchemyActivityNewMainWin'),
})) {}
