import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { tip } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { BaseView } from '../../core/view/BaseView';
import { Component, type DisplayObject, Ease, frame, Tween } from '../../engine';
import { openWindow } from '../../ui/windows';
import { CuriosTaoBaoHelp } from './StreetPeople';
import { shopName } from './shops';

const TITLE = 30038338; // 淘宝街
const NOT_READY = 30038348; // 宝匣还没有攒满
const FULL = 30038336; // 聚宝砂已满，先去铺子里逛逛吧
const MUSIC = 'bgm_curios_market_mp3';
/** The best shop, high up in the street. */
const TOP_SHOP = 4;
/** The places in front of the shops, from top to bottom. */
const DOORS = [
  { x: 344, y: 490 },
  { x: 172, y: 810 },
  { x: 520, y: 1050 },
  { x: 172, y: 1330 },
];
/** Place of the last box: at the lower end of the street, and at the upper end as soon as the street opens there. */
const LAST_BOX = { low: { x: 500, y: 1170 }, high: { x: 408, y: 496 } };
const LOCKED = 0x8a8a94;
const PLAIN = 0xffffff;

export interface CuriosHouse extends CuriosHouseSkin {}
/** A shop in the street. */
export class CuriosHouse extends Component {
  shop = 0;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.addClickEvent(() => {
      if (GameModules.CuriosModel.checkShopIsUnlock(this.shop, true)) openWindow('CuriosShopPanel', this.shop);
    });
  }

  refresh(): void {
    this.picture.source = `curio_house_${this.shop}_png`;
    this.picture.tint = GameModules.CuriosModel.checkShopIsUnlock(this.shop) ? PLAIN : LOCKED;
  }
}

export interface CuriosHouseSign extends CuriosHouseSignSkin {}
/** Name of a shop. Always drawn above the people. */
export class CuriosHouseSign extends Component {
  show(shop: number): void {
    this.nameLab.text = shopName(shop);
    Util.setIncludeInLayoutVisible(this.lockImg, !GameModules.CuriosModel.checkShopIsUnlock(shop));
  }
}

export interface CuriosStreetBox extends CuriosStreetBoxSkin {}
/** A free box that fills with time. */
export class CuriosStreetBox extends Component {
  place = 0;
  /** Time in seconds at which the stock is full; 0 if it already is. */
  time = 0;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.addClickEvent(() => {
      const { CuriosModel: model } = GameModules;
      if (this.time) tip(NOT_READY);
      else if (!model.openableBoxes) tip(FULL);
      else model.sendBoxReward(this.place);
    });
  }

  showReward(): void {
    if (!this.time && Tween.hasTweens(this.icon)) return;
    this.setTime(0);
    Tween.get(this.icon, { loop: true })
      .set({ anchorOffsetY: 0 })
      .to({ anchorOffsetY: 12 }, 260, Ease.quadOut)
      .to({ anchorOffsetY: 0 }, 260, Ease.quadIn)
      .wait(900);
  }

  setTime(time: number): void {
    this.time = time;
    Tween.removeTweens(this.icon);
    this.icon.anchorOffsetY = 0;
    this.icon.alpha = time ? 0.75 : 1;
    this.timeGroup.visible = time > 0;
    this.getGroup.visible = !time;
    if (time) this.timeLab.SetEndTime(time);
    else this.timeLab.Stop();
  }
}

export interface CuriosTaoBaoView extends CuriosTaoBaoViewSkin {}
/** Market street with four shops, people and free boxes. */
export class CuriosTaoBaoView extends BaseView {
  static override NAME = TITLE;
  private people: CuriosTaoBaoHelp | undefined;

  static checkRedPoint = (): boolean => GameModules.CuriosModel.openableBoxes > 0;

  private get houses(): CuriosHouse[] {
    return [this.house1, this.house2, this.house3, this.house4];
  }

  private get signs(): CuriosHouseSign[] {
    return [this.sign1, this.sign2, this.sign3, this.sign4];
  }

  private get boxes(): CuriosStreetBox[] {
    return [this.box0, this.box1, this.box2];
  }

  protected override OnOpen(): void {
    for (const event of [MessageDef.CURIOS_BOX_UPDATE, MessageDef.CURIOS_INFO_UPDATE])
      this.observe(event, () => this.refresh());
    GameModules.SoundManager?.playWindowBgm(this, MUSIC);
    this.people ??= new CuriosTaoBaoHelp([this.row0, this.row1, this.row2, this.row3], DOORS);
    this.people.onEnter();
    this.refresh();
    // Initially shows the lower end of the street, unless all shops are unlocked.
    const isAllOpen = GameModules.CuriosModel.checkShopIsUnlock(TOP_SHOP);
    frame.afterRender(() => {
      const { street } = this;
      street.scrollV = isAllOpen ? 0 : Math.max(0, street.contentHeight - street.height);
    }, this);
  }

  protected override playerChanged(): void {
    this.refresh();
  }

  protected override OnClose(): void {
    this.people?.onExit();
    frame.cancelAfterRender(this);
    GameModules.SoundManager?.endWindowBgm(this);
  }

  private refresh(): void {
    const { CuriosModel: model } = GameModules;
    for (const [i, house] of this.houses.entries()) {
      house.shop = i + 1;
      house.refresh();
      this.signs[i].show(house.shop);
    }
    Object.assign(this.box2, model.checkShopIsUnlock(TOP_SHOP) ? LAST_BOX.high : LAST_BOX.low);
    const { ready, next } = model.boxes;
    // The street has fewer places than some stocks.
    const order = model.getBoxIndexList().filter((place) => place < this.boxes.length);
    for (const [place, box] of this.boxes.entries()) {
      const turn = order.indexOf(place);
      box.place = place;
      box.visible = turn >= 0 && (turn < ready || (turn === ready && next > 0));
      if (turn < ready) box.showReward();
      else box.setTime(next);
    }
  }

  GetGuideTarget(): Record<number, DisplayObject | undefined> {
    const isAllOpen = GameModules.CuriosModel.checkShopIsUnlock(TOP_SHOP);
    return { 1: isAllOpen ? this.house2 : this.house1, 99: this.boxes.findLast(({ visible }) => visible) };
  }
}
