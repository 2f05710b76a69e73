/*
 * Shows who is watching the race: a collapsible list with heads and names, and two counters. The
 * list is drawn when the component joins the stage and again when a spectator comes or goes, from
 * the model's room unless a caller passes a list of its own. The listeners last only while the
 * component is on the stage.
 */
import { MessageCenter } from '../../../core/bus/MessageCenter';
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { Component } from '../../../engine';
import { HorseRaceMessageDef } from '../events';
import type { RoomPlayer } from '../messages';
import { isMe, nameOf } from '../riders';

const WATCHING = 20075300; // {0}人正在观战
const SPECTATORS = 20075296; // {0}/{1}

export interface HorseRaceSpectorRacingItem extends HorseRaceSpectorRacingItemSkin {}
export class HorseRaceSpectorRacingItem extends ItemRenderer<RoomPlayer> {
  static readonly NAME_COLOR_NORMAL = 0xffffff;
  static readonly NAME_COLOR_SELF = 0x87f021;

  protected override dataChanged(): void {
    const { data } = this;
    // Without data the row keeps its former content.
    if (!data) return;
    const { avatar, avatarUrl } = data;
    this.simpleHead.data = { index: -1, avatar, avatarUrl };
    this.nameLab.text = nameOf(data);
    const { NAME_COLOR_SELF, NAME_COLOR_NORMAL } = HorseRaceSpectorRacingItem;
    this.nameLab.textColor = isMe(data) ? NAME_COLOR_SELF : NAME_COLOR_NORMAL;
  }
}

export interface HorseRaceSpectorRacingView extends HorseRaceSpectorRacingViewSkin {}
/** List of the spectators. A tap on the button collapses it. */
export class HorseRaceSpectorRacingView extends Component {
  protected override childrenCreated(): void {
    super.childrenCreated();
    // Starts collapsed, so the first tap opens the list.
    this.groupContent.visible = false;
    this.showSpectatorBtn.addClickEvent(() => {
      this.groupContent.visible = !this.groupContent.visible;
    });
  }

  protected override attached(): void {
    super.attached();
    const { HORSE_RACE_ON_SPECTATOR_ADD, HORSE_RACE_ON_SPECTATOR_LEAVE } = HorseRaceMessageDef;
    // The wrapper drops the event's payload, which `updateUI` would otherwise take for its `list`.
    for (const event of [HORSE_RACE_ON_SPECTATOR_ADD, HORSE_RACE_ON_SPECTATOR_LEAVE])
      MessageCenter.ins().addListener(event, () => this.updateUI(), this);
    this.updateUI();
  }

  protected override detached(): void {
    super.detached();
    // Finds both wrappers by their context `this`. Without this, a return to the stage would add a
    // second pair.
    MessageCenter.ins().removeAll(this);
  }

  updateUI(list: readonly RoomPlayer[] = GameModules.HorseRaceModel.roomInfo?.spectators ?? []): void {
    const { spectatorLimitation = 0 } = GameModules.Config.HorseRaceBaseConfig ?? {};
    // Hands over a copy, so the room's own array is not the one the list works on.
    this.itemList.updateData([...list]);
    this.spectorRacingCntLab.text = text(WATCHING, list.length);
    this.spectorCntLab.text = text(SPECTATORS, list.length, spectatorLimitation);
  }
}
