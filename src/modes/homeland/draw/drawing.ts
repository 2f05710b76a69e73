import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import type { XY } from '../../../core/random/MathUtils';
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { text, tip } from '../../../core/text/words';
import { getUserSerialInfo } from '../../../core/util/userSettings';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { Component, type DisplayObject, Ease, Event, frame, storage, type TouchEvent, Tween } from '../../../engine';
import type { Stack } from '../../../ui/rows';
import { openWindow } from '../../../ui/windows';
import { DRAW_ADVERT, DrawButtonType, DrawRewardType, HomelandConst } from '../HomelandConst';
import type { DrawReply } from '../messages';

const TITLE = 30107105; // 画境
const POOLS = 30107070; // 绘制概率
const TIMES = 30107021; // 绘制{0}次
const NONE_FREE = 30107098; // 今日免费次数已用完
const LUCKY = 30107600; // 一笔画成，好运临门！
const ITEMS = 30107077; // 道具
const FROM_LEVEL = 30107078; // 洞府{0}级
const PIECE = 36;
const EXTRA = 3;
const [PEN, INK] = [15, 0xe85850];
const FADE = 500;
const SEEN = 'HomelandDraw';
const play = (name: string) => GameModules.SoundManager?.PlayEffect(name);
const model = () => GameModules.HomelandModel;
const base = () => GameModules.Config.HomelandBaseConfig;
const tickets = (): number => GameModules.ItemModel.GetItemCount(base()?.drawPay ?? 0);
const many = (): number => Math.max(2, Math.min(tickets(), base()?.drawContinuous ?? 2));

// ---- the board

export interface HomelandDrawView extends HomelandDrawViewSkin {}
/** Paper on which the player may draw the figure of the month with one stroke, for luck. */
export class HomelandDrawView extends Component {
  private callback: ((lucky: boolean) => void) | null = null;
  private luckyDraw: XY[] | null = null;
  private isTouched = false;
  private canDraw = false;
  isCloseAnim = false;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.paper.SetTouchEvent(
      (event) => this.begin(event),
      (event) => this.move(event),
      (event) => this.end(event),
      0,
      1,
    );
  }

  startDraw(callback: (lucky: boolean) => void, anchors: readonly (readonly [number, number])[] | null): void {
    this.callback = callback;
    this.luckyDraw = anchors?.map(([x, y]) => ({ x, y })) ?? null;
    this.stroke.graphics.clear();
    this.stroke.alpha = 1;
    this.dots.graphics.clear();
    for (const { x, y } of this.luckyDraw ?? [])
      this.dots.graphics.beginFill(0xd9b26a, 0.5).drawCircle(x, y, 9).endFill();
    this.visible = true;
    this.isCloseAnim = this.isTouched = false;
    Tween.get(Object.assign(this, { alpha: 0 }), { override: true }).to({ alpha: 1 }, FADE, Ease.backOut);
    this.canDraw = true;
  }

  private pointOf({ stageX, stageY }: TouchEvent): XY {
    const { x, y } = this.paper.globalToLocal(stageX, stageY);
    const near = base()?.drawLuckOffset ?? 0;
    this.luckyDraw = this.luckyDraw?.filter((dot) => Math.abs(dot.x - x) > near || Math.abs(dot.y - y) > near) ?? null;
    return { x, y };
  }

  private begin(event: TouchEvent): void {
    if (!this.canDraw) return;
    this.isTouched = true;
    const { x, y } = this.pointOf(event);
    this.stroke.graphics.lineStyle(PEN, INK).moveTo(x, y);
  }

  private move(event: TouchEvent): void {
    if (!this.canDraw || !this.isTouched) return;
    const { x, y } = this.pointOf(event);
    this.stroke.graphics.lineTo(x, y);
  }

  private end(event: TouchEvent): void {
    if (!this.canDraw || !this.isTouched) return;
    this.pointOf(event);
    this.canDraw = this.isTouched = false;
    const lucky = this.luckyDraw?.length === 0;
    const { callback } = this;
    this.callback = null;
    Tween.get(this.stroke, { override: true })
      .to({ alpha: 0 }, 600)
      .call(() => callback?.(lucky));
  }

  closeView(): void {
    this.canDraw = false;
    this.callback = null;
    this.isCloseAnim = true;
    Tween.removeTweens(this.stroke);
    Tween.get(this, { override: true })
      .to({ alpha: 0 }, FADE, Ease.backOut)
      .call(() => Object.assign(this, { visible: false, isCloseAnim: false }));
  }
}

// ---- cards

export interface DrawCard {
  id: number;
  count?: number;
  quality: number;
  unlockLevel: number;
  lock: boolean;
  type: DrawRewardType;
  switchItem?: Stack | null;
  sourceType?: number;
}

export interface HomelandDrawRewardShowItem extends HomelandDrawRewardShowItemSkin {}
/** A find, or something that can be found. */
export class HomelandDrawRewardShowItem extends ItemRenderer<DrawCard> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.cardGr.touchEnabled = true;
    this.cardGr.addClickEvent(() => {
      const { id, type, switchItem, count = 1 } = this.data;
      const building = GameModules.Config.AssetsConfig?.[id]?.param ?? 0;
      if (type === DrawRewardType.PIECE && !switchItem) openWindow('HomelandBuildingDetailView', building, null, true);
      else openWindow('ItemTipsView', { ...(switchItem ?? { id, count }), isOwner: false } as never);
    });
  }

  protected override dataChanged(): void {
    const { id, count = 1, quality, lock, unlockLevel, sourceType, switchItem } = this.data;
    this.bgImg.source =
      HomelandConst.BUILDING_QUALITY_BG_RES[quality] ?? HomelandConst.BUILDING_QUALITY_BG_RES[0] ?? null;
    this.show(id, count);
    this.lockGr.visible = lock;
    this.lockLab.text = text(FROM_LEVEL, unlockLevel);
    this.luckyImg.visible = sourceType === EXTRA;
    // A piece that is not needed turns into one that fits others.
    if (switchItem)
      Tween.get(this.iconImg, { override: true })
        .wait(900)
        .to({ scaleX: 0 }, 120)
        .call(() => this.show(switchItem.id, switchItem.count))
        .to({ scaleX: 1 }, 160, Ease.backOut);
  }

  private show(id: number, count: number): void {
    this.iconImg.source = ResDataPath.GetImgByID(id);
    this.nameLab.text = ResDataPath.GetItemNameById(id);
    this.countLab.text = count > 1 ? String(count) : '';
  }
}

function cardsOf({ rewards, rewardInfo, extraRewards = [] }: DrawReply): DrawCard[] {
  const rows = GameModules.Config.AssetsConfig;
  const card = (found: Stack, kept: Stack | undefined, sourceType: number): DrawCard[] => {
    const row = rows?.[found.id];
    if (!row) return [];
    const isPiece = row.type === PIECE;
    const switchItem = isPiece && kept && kept.id !== found.id ? kept : null;
    const type = isPiece ? DrawRewardType.PIECE : DrawRewardType.ITEM;
    return [{ ...found, quality: row.quality, unlockLevel: 0, lock: false, type, switchItem, sourceType }];
  };
  return [
    ...rewards.flatMap((found, i) => card(found, rewardInfo.items?.[i], 0)),
    ...extraRewards.flatMap((found, i) => card(found, rewardInfo.extraReward?.[EXTRA]?.items[i], EXTRA)),
  ];
}

// ---- windows

/** Buttons of both windows: a free draw, one for an advert, one or several for tickets. */
function showButtons(view: {
  freeBtn: DisplayObject;
  adBtn: DisplayObject;
  onceBtn: DisplayObject & { label: string };
  tenBtn: DisplayObject & { label: string };
}): void {
  const isFree = model().getFreeRaffleCount() > 0;
  const hasAdvert = model().checkAdRaffleCount();
  const shown: [DisplayObject, boolean][] = [
    [view.freeBtn, isFree],
    [view.adBtn, !isFree && hasAdvert],
    [view.onceBtn, !isFree && !hasAdvert],
  ];
  for (const [button, isShown] of shown) button.visible = button.includeInLayout = isShown;
  view.onceBtn.label = text(TIMES, 1);
  view.tenBtn.label = text(TIMES, many());
}

export interface HomelandRaffleView extends HomelandRaffleViewSkin {}
/** Draws pieces of buildings. */
export class HomelandRaffleView extends BaseEuiView {
  private _skipDrawAnim = false;
  private _curDataList: DrawCard[] | null = null;

  static getLocalKey = (): string => `${getUserSerialInfo()}homelandRaffleSkipAnim`;

  static checkShowRedPoint(): boolean {
    if (!model().getHomelandLv()) return false;
    const isNew = tickets() > 0 && !GameModules.TemporaryRecordsModel?.checkLoginRecord(SEEN);
    return model().getFreeRaffleCount() > 0 || model().checkAdRaffleCount() || isNew;
  }

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddClick(this.freeBtn, () => this.draw(DrawButtonType.FREE));
    this._AddClick(this.onceBtn, () => this.draw(DrawButtonType.ONCE));
    this._AddClick(this.tenBtn, () => this.draw(DrawButtonType.TEN));
    this._AddClick(this.adBtn, () =>
      GameModules.AdModel?.showRewardAd(DRAW_ADVERT, () => this.send(1, 1, 0), undefined, false, false),
    );
    this._AddClick(this.poolBtn, () => openWindow('HomelandDrawRewardShow'));
    this.skipBox.addEventListener(
      Event.CHANGE,
      () => {
        this._skipDrawAnim = this.skipBox.selected;
        void storage.setItem(HomelandRaffleView.getLocalKey(), this._skipDrawAnim ? '1' : '0');
      },
      this,
    );
    this.observe(MessageDef.HOMELAND_DRAW_CALLBACK, this.reveal);
    this.observe(MessageDef.HOMELAND_DRAW_BUTTON_CLICK, (type: DrawButtonType) => this.draw(type));
    this.observe(`${MessageDef.ITEM_CHANGE}${base()?.drawPay}`, () => showButtons(this));
  }

  protected override OnOpen(): void {
    this.commonWin.Title = text(TITLE);
    if (tickets()) GameModules.TemporaryRecordsModel?.setLoginRecord(SEEN, true);
    this._skipDrawAnim = storage.getItem(HomelandRaffleView.getLocalKey()) === '1';
    this.skipBox.selected = this._skipDrawAnim;
    this.ticketItem.data = { itemId: base()?.drawPay ?? 0 };
    this.drawView.visible = false;
    showButtons(this);
    play('effect_homeland_drawOpen_mp3');
  }

  GetGuideTarget(): Record<number, DisplayObject> {
    return { 1: this.freeBtn };
  }

  private draw(type: DrawButtonType): void {
    const count = type === DrawButtonType.TEN ? many() : 1;
    const free = type === DrawButtonType.FREE ? 1 : 0;
    if (free && model().getFreeRaffleCount() <= 0) tip(NONE_FREE);
    else if (free || GameModules.ItemModel.checkItemEnough(base()?.drawPay ?? 0, count)) {
      if (this._skipDrawAnim) this.send(count, free, 0);
      else if (!this.drawView.visible) {
        this.buttonGr.visible = false;
        this.drawView.startDraw((lucky) => this.send(count, free, lucky ? 1 : 0), model().getHomelandLuckyDrawData());
      }
    }
  }

  /** Without an answer the buttons come back. */
  private send(count: number, free: number, luck: number): void {
    model().sendDraw(count, free, luck, () => this.endDrawing());
  }

  private endDrawing(): void {
    this.buttonGr.visible = true;
    if (this.drawView.visible) this.drawView.closeView();
    showButtons(this);
  }

  /** The better the best find, the stronger the light. */
  private reveal(reply: DrawReply): void {
    const cards = cardsOf(reply);
    const isLucky = !!reply.extraRewards?.length;
    this._curDataList = cards;
    const show = (): void => {
      if (!this._curDataList) return;
      this._curDataList = null;
      this.lightImg.visible = false;
      this.endDrawing();
      if (cards.length) openWindow('HomelandDrawResultView', cards);
      if (isLucky) openWindow('HomelandDrawLuckyView');
    };
    if (this._skipDrawAnim || !cards.length) {
      show();
      return;
    }
    const best = Math.max(...cards.map(({ quality }) => quality));
    Object.assign(this.lightImg, { visible: true, alpha: 0, scaleX: 0.3, scaleY: 0.3 });
    this.lightImg.tint = best >= 7 ? 0xff6a5a : best >= 6 ? 0xffa640 : 0xffe9a0;
    play('effect_homeland_drawShow_mp3');
    if (best >= 6) this.shake(best >= 7 ? 9 : 5);
    Tween.get(this.lightImg, { override: true })
      .to({ alpha: 1, scaleX: 1.4, scaleY: 1.4, rotation: 90 }, 800, Ease.quadOut)
      .call(show);
  }

  private shake(far: number): void {
    const tween = Tween.get(this.contentGr, { override: true });
    for (let i = 0; i < 14; i++)
      tween.to({ x: (i % 2 ? 1 : -1) * far * (1 - i / 14), y: ((i % 3) - 1) * far * 0.6 }, 60);
    tween.to({ x: 0, y: 0 }, 60);
  }

  /** Finds that were not shown yet are shown all the same. */
  protected override OnClose(): void {
    Tween.removeTweens(this.lightImg);
    Tween.removeTweens(this.contentGr);
    if (this._curDataList?.length) openWindow('HomelandDrawResultView', this._curDataList);
    this._curDataList = null;
  }
}

export interface HomelandDrawResultView extends HomelandDrawResultViewSkin {}
/** What was drawn. */
export class HomelandDrawResultView extends BaseEuiView {
  protected override initUI(): void {
    this.popAniTarget = this.contentGr;
    this._AddClick(this.bgRect, this.CloseSelf);
    const again = (type: DrawButtonType) => () => {
      this.CloseSelf();
      dispatch(MessageDef.HOMELAND_DRAW_BUTTON_CLICK, type);
    };
    this._AddClick(this.freeBtn, again(DrawButtonType.FREE));
    this._AddClick(this.onceBtn, again(DrawButtonType.ONCE));
    this._AddClick(this.tenBtn, again(DrawButtonType.TEN));
  }

  protected override OnOpen(cards: readonly DrawCard[] = []): void {
    this.OnResume(cards);
  }

  protected override OnResume(cards: readonly DrawCard[] = []): void {
    this.list.updateData(cards, true);
    showButtons({ ...this.buttons(), adBtn: this.adGr });
    this.adGr.visible = this.adGr.includeInLayout = false;
    dispatch(MessageDef.HOMELAND_DRAW_RESULT_ANIM_END);
    frame.afterRender(() => {
      for (let i = 0; i < cards.length; i++) {
        const card = this.list.getElementAt(i) as HomelandDrawRewardShowItem | undefined;
        if (card)
          Tween.get(Object.assign(card.cardGr, { alpha: 0 }), { override: true })
            .wait(90 * i)
            .to({ alpha: 1 }, 200);
      }
    }, this);
  }

  private buttons = () => ({ freeBtn: this.freeBtn, onceBtn: this.onceBtn, tenBtn: this.tenBtn });
}

export interface HomelandDrawLuckyView extends HomelandDrawLuckyViewSkin {}
/** The stroke has brought something more. */
export class HomelandDrawLuckyView extends BaseEuiView {
  protected override initUI(): void {
    this.popAniTarget = this.contentGr;
    this._AddClick(this.bgRect, this.CloseSelf);
    this.wordsLab.text = text(LUCKY);
  }
}

interface Pool {
  name: string;
  odds: string;
  cards: DrawCard[];
}

export interface HomelandDrawRewardShowItemGroup extends HomelandDrawRewardShowItemGroupSkin {}
/** A pool with its chance. */
export class HomelandDrawRewardShowItemGroup extends ItemRenderer<Pool> {
  protected override dataChanged(): void {
    this.nameLab.text = this.data.name;
    this.oddsLab.text = this.data.odds;
    this.list.updateData(this.data.cards, true);
  }
}

export interface HomelandDrawRewardShow extends HomelandDrawRewardShowSkin {}
/** All that can be drawn, and how likely it is. */
export class HomelandDrawRewardShow extends BaseEuiView {
  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
  }

  protected override OnOpen(): void {
    this.commonWin.Title = text(POOLS);
    const { drawPieceShow = {}, drawItemShow = 0, drawItem = [] } = base() ?? {};
    const { HomelandDrawRewardConfig, AssetsConfig } = GameModules.Config;
    const level = model().getHomelandLv();
    const odds = (weight: number): string => `${weight / 100}%`;
    const pools = Object.entries(drawPieceShow)
      .reverse()
      .flatMap(([key, weight]): Pool[] => {
        const row = HomelandDrawRewardConfig?.[key];
        if (!row) return [];
        const cards = model()
          .getBuildingListByQuality(row.quality)
          .map(({ levelUpPiece: id, homelandLevel: unlockLevel }) => ({
            ...{ id, quality: row.quality, unlockLevel, lock: level < unlockLevel },
            type: DrawRewardType.PIECE,
          }))
          .sort((a, b) => Number(a.lock) - Number(b.lock) || a.unlockLevel - b.unlockLevel);
        return [{ name: text(row.name), odds: odds(weight), cards }];
      });
    const items = drawItem.map(({ id }) => ({
      ...{ id, quality: AssetsConfig?.[id]?.quality ?? 1, unlockLevel: 0, lock: false },
      type: DrawRewardType.ITEM,
    }));
    this.list.updateData([...pools, { name: text(ITEMS), odds: odds(drawItemShow), cards: items }], true);
  }
}
