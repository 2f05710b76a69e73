/*
 * Shows the champion of the arena with his buff and the rewards, and lets the player challenge
 * him. Everything shown about him comes from the arena's part data, which is looked up again on
 * each access. Two events and the end of the champion's rest lead to updateOwnerInfo, while the
 * end of the arena closes the window. The conditions for a fight are checked again at the tap,
 * because the display may be out of date by then.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { text, tip } from '../../../core/text/words';
import { setGray } from '../../../core/ui/looks';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { parseMarkup } from '../../../engine';
import { CountDownLabel } from '../../../ui/progress/CountDownLabel';
import { openWindow } from '../../../ui/windows';
import { TemplePart } from '../messages';
import { partOf } from '../parts/lookup';
import type { TempleArenaPartData } from '../parts/TempleArenaPartData';

const [RESTS, HELP] = [30080121, 77]; // 擂主正在歇息 {0}

export interface TempleArenaPanel extends TempleArenaPanelSkin {}
/** The champion of the arena with his rewards. */
export class TempleArenaPanel extends BaseEuiView {
  private closeHandler: (() => void) | undefined;

  /**
   * The part can be missing, so each user of this getter has to handle undefined.
   */
  private get partData(): TempleArenaPartData | undefined {
    return partOf<TempleArenaPartData>(TemplePart.Arena);
  }

  protected override initUI(): void {
    this._AddClick(this.closeBtn, () => this.CloseSelf());
    this._AddClick(this.helpBtn, () => GameModules.UserTips.showHelpContent(HELP));
    this._AddClick(this.ownerDetailBtn, () => this.showOwner());
    this._AddClick(this.battleBtn, () => this.fight());
    this.cdTimeLab.mType = CountDownLabel.TIMETEXT_TYPE_ONLYSS;
  }

  protected override OnOpen(closed?: () => void): void {
    // Kept until OnClose, so the caller is told about the closing whether it came from the button,
    // the countdown or a fight.
    this.closeHandler = closed;
    this.observe(MessageDef.TEMPLE_ARENA_STATUS_UPDATE, this.updateOwnerInfo);
    this.observe(MessageDef.TEMPLE_ARENA_LEIZHU_UPDATE, this.updateOwnerInfo);
    this.UpdateContent();
  }

  protected override OnClose(): void {
    this.closeHandler?.();
  }

  private UpdateContent(): void {
    const { partData } = this;
    if (!partData) {
      this.CloseSelf();
      return;
    }
    this.rewardList.updateData([...(GameModules.Config.TempleBaseConfig?.fightMasterReward ?? [])]);
    // The part data hold milliseconds, while the label takes seconds.
    this.endTimeLab.SetEndTime(partData.endTime / 1000);
    this.endTimeLab.SetCallbackFunc(this.CloseSelf, this);
    this.updateOwnerInfo();
  }

  private updateOwnerInfo(): void {
    const { partData } = this;
    const owner = partData?.getArenaShowInfo();
    // Without a champion, the labels and buttons keep their previous state.
    if (!partData || !owner) return;
    const { TempleFightGuildBuffConfig, SkillConfig } = GameModules.Config;
    // The text is found in two steps, from the buff to its skill and from there to the
    // description. A gap on the way leads to id 0 instead of an exception.
    const buff = TempleFightGuildBuffConfig?.[partData.extra?.buffId ?? 0];
    this.buffDescLab.textFlow = parseMarkup(text(SkillConfig?.[buff?.skill ?? 0]?.desc ?? 0));
    const isOwn = owner.dbid === GameModules.ActorModel.actorID;
    this.ownerNameLab.text = owner.name;
    this.powerLab.setValue(owner.power);
    // The champion can't challenge himself: he sees the image in place of the button.
    Util.setIncludeInLayoutVisible(this.battleBtn, !isOwn);
    Util.setIncludeInLayoutVisible(this.tipImg, isOwn);
    Util.setIncludeInLayoutVisible(this.ownerDetailBtn, !partData.checkArenaIsRobot());
    const isResting = partData.checkArenaIsInCd();
    Util.setIncludeInLayoutVisible(this.cdTimeLab, isResting);
    setGray(this.battleBtn, isResting);
    // The lines below set up the countdown, which is needed during a rest only.
    if (!isResting) return;
    this.cdTimeLab.SetTextFormat(text(RESTS));
    this.cdTimeLab.SetEndTime(partData.getArenaNextFightTime() / 1000);
    // At the end of the rest, the whole display is worked out again, so that the countdown
    // disappears and the button loses its gray look without an event from the server.
    this.cdTimeLab.SetCallbackFunc(this.updateOwnerInfo, this);
  }

  private showOwner(): void {
    const owner = this.partData?.getArenaShowInfo();
    // The window opens when the player's details have arrived, not at the tap.
    if (owner)
      GameModules.PlayerInfoModel.sendGetPlayerDetail(owner.dbid, (player) =>
        openWindow('OtherPlayerInfoPanel', player, true),
      );
  }

  private fight(): void {
    const { partData } = this;
    const owner = partData?.getArenaShowInfo();
    // The arena may have closed, or lost its champion, since the last update of the window.
    if (!partData?.checkIsOpenArena() || !owner) return;
    if (partData.checkArenaIsInCd()) {
      // Both times are in milliseconds. With 4,700 left, the tip says "4s".
      const left = partData.getArenaNextFightTime() - GameModules.GameServer.serverTimeMilli;
      tip(() => text(RESTS, `${Math.floor(left / 1000)}s`));
      return;
    }
    partData.sendFight(owner.dbid);
    this.CloseSelf();
  }
}
