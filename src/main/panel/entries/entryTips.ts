import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import { say } from '../../../core/text/say';
import { Util } from '../../../core/util/Util';
import { Component, type DisplayObject, frame, type Group, Tween } from '../../../engine';
import { MainPanelHelper } from '../MainPanelHelper';

/** The system id of the Valhalla boards. */
const BOARDS = 5116;

/** News in place of the caption of an icon. */
export interface EntryTip {
  entry: string;
  events: readonly string[];
  /** Text of the hint; false or undefined hides it. */
  text(): string | false | undefined;
  /** Reaction to a tap. */
  tap?(): void;
}

/** Tells what happened in the places of the cave dwelling while the player was away. */
export const farmTip: EntryTip = {
  entry: 'farmBtn',
  events: [
    MessageDef.Land_Block_Update,
    MessageDef.Land_Info_Update,
    MessageDef.Land_Rob_Update,
    MessageDef.Mine_AutoDig_Tip_State_Update,
    MessageDef.FISH_DEAK_TIP_UPDATE,
    MessageDef.FISH_DEAL_UPDATE,
  ],
  text() {
    const { LandModel: land, MineModel: mine, FishingModel: fishing } = GameModules;
    if (land?.hasRobberOnMyLand()) return say('有贼！');
    if (land?.loot.length) return say('灵鼠归来');
    if (mine?.isAutoFinish) return say('挖掘完成');
    return fishing?.isNeedOutSideFishTip() && say('钓到鱼了');
  },
};

export const guildTip: EntryTip = {
  entry: 'guildBtn',
  events: [MessageDef.Guild_Add_Record, MessageDef.Guild_Assist_Update, MessageDef.GUILD_VIEW_UPDATE],
  text() {
    const { length = 0 } = GameModules.AllianceModel?.getEffectiveRecordDataList?.(true) ?? [];
    return length > 0 && say('求助{0}', length);
  },
  tap: () => GameModules.AllianceModel.sendOneKeyAssistOther?.(),
};

export const valhallaTip: EntryTip = {
  entry: 'valhallaBtn',
  events: [MessageDef.VALHALLA_FORMATION_WASH_TIP_UPDATE],
  text: () =>
    MainPanelHelper.isShowRoleBtn() &&
    GameModules.ValhallaFormationModel?.isUnlockFormation(false) &&
    registry.get('ValhallaFormationModel')?.IsHasAutoWash &&
    say('洗练完成'),
  tap: () => GameModules.JumpSystem.jumpToView(BOARDS),
};

/** Distance in px from the top of a button to its caption. */
const CAPTION = 62;

type Bubble = Component & EntryNewsSkin;
const bubbles = new WeakMap<DisplayObject, Bubble>();

function bubbleOn(button: DisplayObject, { tap }: EntryTip): Bubble {
  const bubble = new Component() as Bubble;
  bubble.skinName = 'EntryNewsSkin';
  bubble.includeInLayout = false;
  if (tap) bubble.addClickEvent(tap);
  // Only its content takes taps.
  bubble.touchEnabled = false;
  (button.parent as Group).addChild(bubble);
  bubbles.set(button, bubble);
  return bubble;
}

export function showTip(button: DisplayObject | undefined, tip: EntryTip): void {
  const text = button?.parent && button.visible && tip.text();
  const known = button && bubbles.get(button);
  if (!text) {
    if (!known) return;
    known.visible = false;
    Tween.removeTweens(known);
    return;
  }
  const bubble = known ?? bubbleOn(button, tip);
  bubble.label.text = text;
  // The position of the button is known after the layout.
  frame.afterRender(() => Object.assign(bubble, { x: button.x + button.width / 2, y: button.y + CAPTION }), bubble);
  if (known?.visible) return;
  bubble.visible = true;
  Util.playBubbleTipAnim(bubble);
}
