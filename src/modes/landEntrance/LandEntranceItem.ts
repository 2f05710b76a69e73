/*
 * Turns a number from 1 to 7 into the button of one place: its picture, its lock and the action
 * that opens it. All three come from the `places` table, and `init` also listens for the unlock
 * message of the place's system to redraw the lock. A button set up by `initLock` keeps type 0,
 * which has no entry, so it stays locked and answers a tap with the tip only.
 */
import { MessageCenter } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { System } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { registry } from '../../core/modules/registry';
import { tip } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { Component, type DisplayObject, Event, TouchEvent } from '../../engine';
import { AppInfo } from '../../launcher/app/AppInfo';
import { openBehindClouds } from '../../ui/entries/questions';
import { openWindow, windowOf } from '../../ui/windows';

const NOT_OPEN = 30032617; // 暂未开放，敬请期待

/** A place in the landscape. */
interface Place {
  system: System;
  /** Picture with its name. */
  title: string;
  /** Opens the place. Returns false if its feature has been removed. */
  enter(item: DisplayObject): boolean;
}

function enterHomeland(): boolean {
  const home = windowOf('HomelandMapPanel');
  if (home?.openCheck(true)) openBehindClouds('HomelandMapPanel');
  // The result tells only whether the window exists. A refusal by `openCheck` still returns true,
  // so the caller doesn't add its own tip.
  return !!home;
}

function enterMine(item: DisplayObject): boolean {
  const { MineModel: mine, SettingModel: settings } = GameModules;
  if (!mine) return false;
  // The host may ask the player to allow a notification for full energy of the mine.
  settings?.onSubscribeRequest([4]);
  mine.tryStartLevel(item);
  return true;
}

const places: Record<number, Place | undefined> = {
  1: { system: System.Farm, title: 'ltrk_bm_lt', enter: () => openWindow('LandMainPanel') },
  2: {
    system: System.Alchemy,
    title: 'ltrk_bm_ld',
    // The lookup runs at the tap and not while the table is being built.
    enter: () => openWindow('AlchemyMainWin', registry.get('AlchemyFormulaSelectPanel')),
  },
  3: { system: System.Wardrobe, title: 'ltrk_bm_yr', enter: () => openWindow('DisguiseMainView') },
  4: { system: System.Mine, title: 'ltrk_bm_tgsd', enter: enterMine },
  5: { system: System.GamesGlory, title: 'ltrk_bm_ryfb', enter: () => openWindow('GloryMainPanel') },
  6: { system: System.Homeland, title: 'ltrk_bm_hzg', enter: enterHomeland },
  7: { system: System.PetSouls, title: 'ltrk_bm_sh', enter: () => openWindow('PetSoulMainPanel') },
};

export interface LandEntranceItem extends LandEntranceItemSkin {}
/** Button of a place, with its name board. */
export class LandEntranceItem extends Component {
  private _entranceType = 0;

  constructor() {
    super();
    // Sounds when the finger goes down, so it is also heard if the touch becomes a swipe of the
    // landscape.
    this.addEventListener(TouchEvent.BEGIN, () => GameModules.SoundManager?.PlayEffect('effect_btn_click_1_mp3'));
    this.addClickEvent(this.enter, this);
    // Undoes the listener added in `init`. An item that returns to the stage needs `init` again to
    // follow its system.
    this.addEventListener(Event.REMOVED_FROM_STAGE, () => MessageCenter.ins().removeAll(this), this);
  }

  /**
   * An unknown type borrows the picture of place 1, but its `place` stays undefined and it remains
   * locked.
   */
  static getResName = (type: number): string => (places[type] ?? places[1]!).title;

  private get place(): Place | undefined {
    return places[this._entranceType];
  }

  /** Shows one of the places above. */
  init(type: number): void {
    this._entranceType = type;
    this.titleImg.source = LandEntranceItem.getResName(type);
    this.update();
    if (this.place)
      MessageCenter.ins().addListener(`${MessageDef.SYSTEM_UNLOCK_UPDATE}${this.place.system}`, this.update, this);
  }

  /** A place that is not available yet. */
  initLock(title: string): void {
    this.titleImg.source = title;
    this.showLock(true);
  }

  private isOpen(): boolean {
    const { system } = this.place ?? {};
    // While `ckState` is set, the wardrobe counts as closed even if its system is unlocked.
    const isHidden = system === System.Wardrobe && AppInfo.ckState;
    return system !== undefined && !isHidden && GameModules.UnlockSystem.isSystemUnlock(system);
  }

  update(): void {
    this.showLock(!this.isOpen());
  }

  private showLock(isLocked: boolean): void {
    Util.setGray(this.titleImg, isLocked);
    this.lockGroup.visible = isLocked;
  }

  private enter(): void {
    const { place } = this;
    // A locked system ends here without NOT_OPEN. That tip is left for a button without a place,
    // for the hidden wardrobe and for an `enter` that returns false. The order below matters, as
    // the place is entered only after the first two tests have passed.
    if (place && !GameModules.UnlockSystem.isSystemUnlockTip(place.system)) return;
    if (!place || !this.isOpen() || !place.enter(this)) tip(NOT_OPEN);
  }
}
