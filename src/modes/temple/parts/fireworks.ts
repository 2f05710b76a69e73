/*
 * Counts the fireworks that the player has lit and sends new ones to the server. FireworkPartData
 * holds the whole procedure, and its two subclasses only name the window, the messages and the
 * config key. updateInfo sets the count from the server, and each successful sendFireWork raises
 * it by one until the next info arrives.
 */
import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { System } from '../../../core/ids';
import { GameModules } from '../../../core/modules/GameModules';
import type { ClassName } from '../../../core/modules/registry';
import { closeWindow } from '../../../ui/entries/questions';
import { GetRewardView } from '../../../ui/popups/rewards/GetRewardView';
import { type PartStatus, TemplePart } from '../messages';
import { TempleBaseDataPart } from './TempleBaseDataPart';

/** Fireworks with wishes. Some of them are free each day. */
export abstract class FireworkPartData extends TempleBaseDataPart {
  declare info: { fireworkCount: number } | undefined;
  override readonly blank = { fireworkCount: 0 };
  protected abstract readonly window: ClassName;
  /**
   * Sent after each status or info update, whereas `fired` follows the player's own firework and
   * carries its stand.
   */
  protected abstract readonly updated: string;
  protected abstract readonly fired: string;
  /**
   * Key in TempleBaseConfig for the number of free fireworks. It is public because the window
   * reads the same number for its label.
   */
  abstract readonly free: 'freeFireworkNum' | 'festivalFreeFireworkNum';

  override updateStatus(status: PartStatus): void {
    super.updateStatus(status);
    // Only a state of 0 or a missing one closes the window; other states leave it open.
    if (!status.state) closeWindow(this.window);
    dispatch(this.updated);
  }

  override updateInfo(info: { fireworkCount: number }): void {
    this.info = info;
    dispatch(this.updated);
  }

  getFireworkCount(): number {
    return this.info?.fireworkCount ?? 0;
  }

  /** Number of free fireworks left; below 0 after paid ones. */
  getFireworkLastCount(): number {
    return (GameModules.Config.TempleBaseConfig?.[this.free] ?? 0) - this.getFireworkCount();
  }

  /** Lights the firework on a stand. The wish (see `writeWish`) appears in the chat of all servers, if the player knows it. */
  sendFireWork(content: string, stand: number, sent?: () => void, failed?: () => void): void {
    // 1 if the chat across servers is unlocked for the player, otherwise 0.
    const channel = Number(GameModules.UnlockSystem.isSystemUnlock(System.CrossServerChat));
    const lit = ({ rewards }: { rewards?: Parameters<typeof GetRewardView.Open>[0] }) => {
      // Raised before the messages and `sent`, so that whoever reacts to them reads the new count.
      // With 3 free and 3 lit before, getFireworkLastCount goes from 0 to -1.
      this.info = { fireworkCount: this.getFireworkCount() + 1 };
      GetRewardView.Fly(rewards);
      dispatch(this.fired, stand);
      sent?.();
    };
    // The wish travels as JSON in the text parameter. `failed` lets the window accept another
    // attempt.
    GameModules.TempleModel.eventOperate(this.type, 0, channel, stand, JSON.stringify({ content }), lit, failed);
  }
}

export class TempleFireWorkPartData extends FireworkPartData {
  protected override readonly window = 'TempleFireworkPanel';
  protected override readonly updated = MessageDef.TEMPLE_FIRE_WORKS_STATUS_UPDATE;
  protected override readonly fired = MessageDef.TEMPLE_SELF_FIRE_WORKS;
  override readonly free = 'freeFireworkNum';
}

export class TempleFestivalFireWorkPartData extends FireworkPartData {
  protected override readonly window = 'TempleFireworkFestivalCelebratePanel';
  protected override readonly updated = MessageDef.TEMPLE_Festival_Status_UPDATE;
  protected override readonly fired = MessageDef.TEMPLE_FRSTIVAL_FIRE_WORKS;
  override readonly free = 'festivalFreeFireworkNum';
}

// Takes effect when this module is loaded. Until then createClsDataByType returns undefined for
// both parts, and registering a type twice throws.
TempleBaseDataPart.Type(TemplePart.Firework)(TempleFireWorkPartData);
TempleBaseDataPart.Type(TemplePart.FestivalFirework)(TempleFestivalFireWorkPartData);
