/*
 * Handles throws at a summoned soul, identified by its position in the wood. `throwGourd` sends
 * the request, and the reply arrives as `PET_SOUL_SUMMON_CATCH_UPDATE` with fresh data that
 * replaces `petSoulInfo` before the animation. A soul that stays free keeps the window open for
 * another throw; a caught or fled one closes it. If the summon time runs out during an animation,
 * `isOver` postpones the closing until the result has been seen.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { FlyIconAnimHelper } from '../../../core/effects/FlyIconAnimHelper';
import { GameModules } from '../../../core/modules/GameModules';
import { tip } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import type { CatchReply, SummonedSoul } from '../../../growth/petSouls/messages';
import { CountDownLabel } from '../../../ui/progress';
import { openWindow } from '../../../ui/windows';
import { DungeonPetSoulBaseCatchPanel } from './DungeonPetSoulBaseCatchPanel';
import { FLED, showCaught, showUnseen } from './outcome';
import { escapeStatus, SoulState } from './rules';

/**
 * Pictures by the status that `escapeStatus` returns.
 */
const RISKS: Record<number, string> = {
  1: 'gcec_txt_putong',
  2: 'gcec_txt_jiaodi',
  3: 'gcec_txt_jiaogao',
  4: 'gcec_txt_weixian',
};

/** Window for a soul that the player has summoned with incense. */
export class DungeonPetSoulMultiCatchPanel extends DungeonPetSoulBaseCatchPanel {
  private petSoulInfo!: SummonedSoul;
  /** True if the souls have left during the attempt. */
  private isOver = false;

  protected override initUI(): void {
    super.initUI();
    // Giving up and the count of remaining throws belong to the dungeon window, which shares this
    // skin.
    for (const part of [this.giveupBtn, this.sulpCatchTipGr]) Util.setIncludeInLayoutVisible(part, false);
    this.bgImg.source = 'gcec_bg2';
  }

  protected override OnOpen(soul: SummonedSoul): void {
    this.petSoulInfo = soul;
    this.observe(MessageDef.PET_SOUL_SUMMON_UPDATE, this.onSummon);
    this.observe(MessageDef.PET_SOUL_SUMMON_CATCH_UPDATE, this.onCatchInfoUpdate);
    this.observe(MessageDef.PET_SOUL_SUMMON_TIME_OUT, this.onTimeOut);
    this.updateContent(true);
    this.initLeftModelSpine();
    this.initRightModel(soul.id);
  }

  /** Called when other souls were summoned. */
  private onSummon(): void {
    const soul = GameModules.PetSoulModel.getSummonPetSoulData(this.petSoulInfo.pos);
    // The position may now be empty or hold a different soul. With the same id, the window carries
    // on with the new record.
    if (soul?.id !== this.petSoulInfo.id) {
      this.CloseSelf();
      return;
    }
    this.petSoulInfo = soul;
    this.updateContent();
  }

  private onTimeOut(): void {
    this.isOver = true;
    // While a throw is showing, the callback in `onCatchInfoUpdate` closes the window instead.
    if (!this.isShowing) this.CloseSelf();
  }

  protected override throwGourd(item: number, jump: boolean): void {
    // Releases the flag when the request is turned down; otherwise the player could not throw
    // again.
    const refused = () => {
      this.isThrown = false;
    };
    GameModules.PetSoulModel.cs_pet_soul_catch(this.petSoulInfo.pos, item, jump, refused);
  }

  private updateContent(isFirst = false): void {
    const { petSoulInfo: soul } = this;
    const model = GameModules.PetSoulModel;
    const row = GameModules.Config.PetSoulConfig?.[soul.id];
    if (!row) return;
    this.showCards(row.quality, isFirst);
    // Loyalty is read from the model by soul id, while the maximum comes from the summoned soul
    // itself.
    this.updateBar(model.getLoyalty(soul.id), soul.maxLoyalty);
    this.updatePetSoulIcon(row);
    // The model gives milliseconds and the label takes whole seconds: 125 900 becomes 125.
    const end = Math.floor(model.getSummonEndTime() / 1000);
    this.refreshTimeLabel.SetEndTime(end, CountDownLabel.TIMETEXT_TYPE_DDHH_HHMMSS);
    this.rateImg.source = this.getTipRateIcon(soul, soul.round);
  }

  /** Picture for the probability that the soul flees after another failure. */
  getTipRateIcon({ quality }: Pick<SummonedSoul, 'quality'>, round: number): string {
    return RISKS[escapeStatus(GameModules.Config, quality, round)];
  }

  private onCatchInfoUpdate(reply: CatchReply): void {
    const { catchData, result, jump = false, rewards } = reply;
    // The player has left another soul before its reply.
    if (catchData.pos !== this.petSoulInfo.pos) {
      showUnseen(reply);
      return;
    }
    // Replaced before the animation, so that `refresh` already draws the new round and its risk.
    this.petSoulInfo = catchData;
    const { state, id } = catchData;
    const refresh = () => this.updateContent();
    this.playCatchAnim(state, this.rightMapentity, refresh, result + 1, jump, () => {
      // Redrawn before the outcome is handled, so the bar and the risk are up to date if the
      // window stays open.
      this.updateContent();
      if (state === SoulState.Caught) showCaught(rewards, id);
      if (state === SoulState.Fled) {
        tip(FLED);
        openWindow('DungeonPetSoulCatchFailedView');
        FlyIconAnimHelper.flyToBagAnim(rewards, this.rightRoleGr);
      }
      // Only a free soul in a summon that is still running can be thrown at again.
      if (state !== SoulState.Free || this.isOver) this.CloseSelf();
    });
  }
}
