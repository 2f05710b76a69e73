import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { text, type Wording } from '../../core/text/words';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { BaseView } from '../../core/view/BaseView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { forMembers } from './members';

interface Deed {
  name: string;
  isDone: boolean;
  /** Text id of the status label. */
  state: number;
}

export interface DeedItem extends DeedItemSkin {}
/** Row of a member, with his status. */
export class DeedItem extends ItemRenderer<Deed> {
  protected override dataChanged(): void {
    const { name, isDone, state } = this.data;
    this.nameLab.text = name;
    this.stateLab.text = text(state);
    this.currentState = isDone ? 'done' : 'open';
  }
}

export interface DeedLook {
  /** Numbers of texts. */
  title: Wording;
  says: number;
  /** Heading of the column with the status. */
  head: number;
  done: number;
  open: number;
  /** Ids of the members who have performed the action. */
  by(): readonly string[];
  /** Events after which the list is updated. */
  events: readonly string[];
}

export interface DeedPanel extends DeedPanelSkin {}
/** Lists which guild members have performed an action today. */
export abstract class DeedPanel extends BaseEuiView {
  static override NEEDS_GUILD = true;
  protected abstract readonly look: DeedLook;

  static override openCheck = forMembers;

  protected override OnOpen(): void {
    const { title, says, head, events } = this.look;
    this.popAniTarget = this.commonWin;
    this.commonWin.Title = BaseView.parseName(title);
    this.saysLab.text = text(says);
    this.headLab.text = text(head);
    for (const event of [...events, MessageDef.GUILD_VIEW_UPDATE]) this.observe(event, this.draw);
    this.draw();
    GameModules.AllianceModel.sendGetPlayerList(() => this.stage && this.draw());
  }

  private draw(): void {
    const { by, done, open } = this.look;
    const doers = by();
    const deeds = GameModules.AllianceModel.getMemberList().map(({ playerid, playername }): Deed => {
      const isDone = doers.includes(playerid);
      return { name: playername, isDone, state: isDone ? done : open };
    });
    this.list.updateData(deeds.sort((a, b) => Number(b.isDone) - Number(a.isDone)));
  }
}

/** Creates the class of such a panel. */
export const deedPanel = (look: DeedLook) =>
  class extends DeedPanel {
    protected override readonly look = look;
  };
