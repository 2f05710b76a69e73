/*
 * Tracks which red packets the player has taken. updateInfo stores the server's list, and
 * sendRewardRequest adds a gift to it once the request has succeeded; messages announce both.
 */
import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { GetRewardView } from '../../../ui/popups/rewards/GetRewardView';
import { type PartStatus, TemplePart } from '../messages';
import { TempleBaseDataPart } from './TempleBaseDataPart';

/** Red packets that are hidden on the square at weekends. */
export class TempleFestivalGIftPartData extends TempleBaseDataPart {
  declare info: { gifts: number[] } | undefined;
  override readonly blank = { gifts: [] };

  override updateStatus(status: PartStatus): void {
    super.updateStatus(status);
    dispatch(MessageDef.TEMPLE_FRSTIVAL_GIFT_STATUS_UPDATE);
  }

  override updateInfo(info: { gifts: number[] }): void {
    this.info = info;
    dispatch(MessageDef.TEMPLE_FRSTIVAL_GIFT_STATUS_UPDATE);
  }

  /** Indexes of the gifts taken. */
  getGifts(): number[] {
    return this.info?.gifts ?? [];
  }

  /** Number of gifts left. */
  gethaveCount(): number {
    // With 10 gifts configured and 3 taken, 7 are left.
    return (GameModules.Config.TempleBaseConfig?.festivalGiftNum ?? 0) - this.getGifts().length;
  }

  sendRewardRequest(gift: number): void {
    GameModules.TempleModel.eventOperate(this.type, 0, gift, 0, null, ({ rewards }) => {
      // Builds a new list instead of pushing, because getGifts returns a temporary empty array
      // while there is no info, and a push to that would be lost. It runs before the dispatch, so
      // listeners already read the lowered count.
      this.info = { gifts: [...this.getGifts(), gift] };
      GetRewardView.Fly(rewards);
      dispatch(MessageDef.TEMPLE_FESTVIAL_GIFT_NUM_UPDATE, gift);
    });
  }
}

TempleBaseDataPart.Type(TemplePart.FestivalGift)(TempleFestivalGIftPartData);
