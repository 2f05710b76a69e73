/*
 * Builds and shows the cards of the homeland draw, both the drawn rewards and the possible ones.
 * cardsOf turns a reply into card records; the card renderer shows them, flies them in and can
 * swap a surplus piece for its substitute. For the possible rewards, drawPools makes the groups,
 * cardsIn fills a group, and poolRows flattens all of them into title and card rows for one list.
 * The last renderers show such a row or a whole group.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { ResDataPath } from '../../../core/resources/ResDataPath';
import { text } from '../../../core/text/words';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { Ease, Tween } from '../../../engine';
import type { Stack } from '../../../ui/rows';
import { QualityUtil } from '../../../ui/values/QualityUtil';
import { openWindow } from '../../../ui/windows';
import { DrawRewardType, HomelandConst } from '../HomelandConst';
import type { DrawReply } from '../messages';

const ITEMS = 30107077; // 道具
const FROM_LEVEL = 30107078; // 家园{0}级
/**
 * Value of type in AssetsConfig that marks a piece. The param of such a row is the id of its
 * building.
 */
const PIECE = 36;
/**
 * Serves both as the source type of extra rewards and as their key in rewardInfo.extraReward.
 */
const EXTRA = 3;
const ROW = 5;
const [STEP, FLIGHT] = [100, 266.7];
/**
 * Glow by quality; a card of a quality without an entry, such as 5, gets none.
 */
const GLOWS: Readonly<Record<number, string>> = {
  6: 'sp_ui_huazhongge_yellowstand',
  7: 'sp_ui_huazhongge_redstand',
};

/** A drawn reward, or a possible one. */
export interface DrawCard {
  id: number;
  count?: number;
  quality: number;
  unlockLevel: number;
  lock: boolean;
  type: DrawRewardType;
  showBgSpine?: boolean;
  /** The item that the player has received instead. */
  switchItem?: Stack | null;
  sourceType?: number;
  blockClick?: boolean;
}

export interface HomelandDrawRewardShowItem extends HomelandDrawRewardShowItemSkin {}
export class HomelandDrawRewardShowItem extends ItemRenderer<DrawCard> {
  private isSwitched = false;

  protected override childrenCreated(): void {
    super.childrenCreated();
    this.cardGr.touchEnabled = true;
    this.cardGr.addClickEvent(this.onTap, this);
  }

  private get isPiece(): boolean {
    return this.data.type === DrawRewardType.PIECE && !this.isSwitched;
  }

  private onTap(): void {
    const { id, switchItem, count = 1, blockClick } = this.data;
    if (blockClick) return;
    const building = GameModules.Config.AssetsConfig?.[id]?.param ?? 0;
    // A piece leads to its building. After the swap the same card opens the tips of the
    // substitute.
    if (this.isPiece) openWindow('HomelandBuildingDetailView', building);
    else openWindow('ItemTipsView', { ...(switchItem ?? { id, count }), isOwner: false } as never);
  }

  protected override dataChanged(): void {
    const { id, count = 1, quality, lock, unlockLevel, sourceType, showBgSpine } = this.data;
    // The flag belongs to the renderer and outlives its data. It must be reset before show, which
    // reads isPiece to choose the name.
    this.isSwitched = false;
    this.bgImg.source =
      HomelandConst.BUILDING_QUALITY_BG_RES[quality] ?? HomelandConst.BUILDING_QUALITY_BG_RES[0] ?? null;
    this.glowSp.res = (showBgSpine && GLOWS[quality]) || '';
    if (this.glowSp.res) this.glowSp.setAnimation(0, 'a_1', true);
    this.swapSp.visible = false;
    this.show(id, count);
    this.lockGr.visible = lock;
    this.lockLab.text = text(FROM_LEVEL, unlockLevel);
    this.luckyImg.visible = sourceType === EXTRA;
  }

  private show(id: number, count: number): void {
    this.iconImg.source = ResDataPath.GetImgByID(id);
    // Pieces show the short name of their building, because the full name would be too small.
    const building = this.isPiece && GameModules.Config.AssetsConfig?.[id]?.param;
    this.nameLab.text = ResDataPath.GetItemNameById(building || id);
    this.countLab.text = count > 1 ? String(count) : '';
  }

  /** Moves the card from a point to its place. `done` is called at the end. */
  enter(place: number, fromX: number, fromY: number, done: () => void): void {
    const { cardGr: card } = this;
    const { x, y } = card;
    // The resting place was read just before, so the card must be at rest when enter is called.
    // The start point is given as an offset from that place.
    Object.assign(card, { visible: false, x: x + fromX, y: y + fromY, scaleX: 0, scaleY: 0 });
    // Cards start 100 ms apart. The card at place 3 waits 300 ms, scales for 466.6 ms and calls
    // done after about 767 ms.
    Tween.get(card, { override: true })
      .wait(place * STEP)
      .set({ visible: true })
      .to({ scaleX: 1.3, scaleY: 1.3 }, 200, Ease.sineIn)
      .to({ scaleX: 0.9, scaleY: 0.9 }, 133.3, Ease.sineInOut)
      .to({ scaleX: 1, scaleY: 1 }, 133.3, Ease.sineInOut)
      .call(done);
    // Runs beside the scaling tween on the same target and so must not override it. The flight is
    // shorter, so the card has landed before done is called.
    Tween.get(card)
      .wait(place * STEP)
      .to({ x, y }, FLIGHT, Ease.sineIn);
  }

  /** Turns a surplus piece into the item that the player has received instead. */
  startSpineAni(): void {
    const { switchItem } = this.data ?? {};
    if (!switchItem || this.isSwitched) return;
    this.swapSp.visible = true;
    const turn = (): void => {
      // The swap comes with the hit event or at the end of the track, whichever is first, and
      // happens once. The comparison also stops it if the renderer has got another card in the
      // meantime.
      if (this.isSwitched || this.data?.switchItem !== switchItem) return;
      // Set before show, so that the name comes from the new item and not from a building.
      this.isSwitched = true;
      this.show(switchItem.id, switchItem.count);
    };
    const track = this.swapSp.setAnimation(0, 'a_1');
    track.waitNamedEvent('e_hit').then(turn, () => {});
    void track.waitTrackDispose().then(() => {
      turn();
      this.swapSp.visible = false;
    });
  }

  protected override detached(): void {
    super.detached();
    Tween.removeTweens(this.cardGr);
  }
}

/** Creates the cards for a reply of the server. */
export function cardsOf({ rewards, rewardInfo, extraRewards }: DrawReply): DrawCard[] {
  const rows = GameModules.Config.AssetsConfig;
  // Returns an array so that flatMap drops ids without a row. The callers' index still counts
  // dropped entries and so stays in step with the list of kept items.
  const card = (found: Stack, kept: Stack | undefined, sourceType: number): DrawCard[] => {
    const row = rows?.[found.id];
    if (!row) return [];
    const isPiece = row.type === PIECE;
    // If piece 501 was drawn and item 900 was kept, the card can turn into 900. With equal ids
    // there is nothing to swap.
    const switchItem = isPiece && kept && kept.id !== found.id ? kept : null;
    const type = isPiece ? DrawRewardType.PIECE : DrawRewardType.ITEM;
    const known = { quality: row.quality, unlockLevel: 0, lock: false, showBgSpine: true };
    return [{ ...found, ...known, type, switchItem, sourceType }];
  };
  return [
    ...(rewards ?? []).flatMap((found, i) => card(found, rewardInfo?.items?.[i], 0)),
    ...(extraRewards ?? []).flatMap((found, i) => card(found, rewardInfo?.extraReward?.[EXTRA]?.items[i], EXTRA)),
  ];
}

// ---- possible rewards

/** A group of possible rewards, with its probability. */
export interface DrawPool {
  name: string;
  weight: number;
  quality: number;
  type: DrawRewardType;
}
/** A row of the list: the title of a group, or some of its cards. */
export type PoolRow = DrawPool | readonly DrawCard[];

/** All groups of possible rewards, the best first. */
function drawPools(): DrawPool[] {
  const { HomelandDrawRewardConfig, HomelandBaseConfig } = GameModules.Config;
  const { drawPieceShow = {}, drawItemShow = 0 } = HomelandBaseConfig ?? {};
  // Compares the keys as numbers, so 10 comes before 9.
  const pieces = Object.entries(drawPieceShow)
    .sort(([a], [b]) => Number(b) - Number(a))
    .flatMap(([key, weight]): DrawPool[] => {
      const row = HomelandDrawRewardConfig?.[key];
      return row ? [{ name: text(row.name), weight, quality: row.quality, type: DrawRewardType.PIECE }] : [];
    });
  return [...pieces, { name: text(ITEMS), weight: drawItemShow, quality: 1, type: DrawRewardType.ITEM }];
}

export function cardsIn({ type, quality }: DrawPool): DrawCard[] {
  const model = GameModules.HomelandModel;
  // Items come from a fixed list and are not locked. Each has its own quality, independent of the
  // group's.
  if (type === DrawRewardType.ITEM)
    return (GameModules.Config.HomelandBaseConfig?.drawItem ?? []).map(({ id }) => ({
      ...{ id, type, unlockLevel: 0, lock: false },
      quality: GameModules.Config.AssetsConfig?.[id]?.quality ?? 1,
    }));
  const level = model.getHomelandLv();
  // Open buildings come first, then the lower required level. At home level 5, the required levels
  // 8, 3, 6 and 1 become 1, 3, 6, 8, with the last two locked.
  return model
    .getBuildingListByQuality(quality)
    .map(({ levelUpPiece: id, homelandLevel: unlockLevel }) => ({
      id,
      quality,
      unlockLevel,
      lock: level < unlockLevel,
      type,
    }))
    .sort((a, b) => Number(a.lock) - Number(b.lock) || a.unlockLevel - b.unlockLevel);
}

export const poolRows = (): PoolRow[] =>
  drawPools().flatMap((pool) => {
    const cards = cardsIn(pool);
    // Twelve cards give rows of 5, 5 and 2. An empty group leaves just its title.
    const rows = Array.from({ length: Math.ceil(cards.length / ROW) }, (_, i) => cards.slice(ROW * i, ROW * (i + 1)));
    return [pool, ...rows];
  });

export interface HomelandDrawRewardShowItemGroup extends HomelandDrawRewardShowItemGroupSkin {}
/** A row in the list of possible rewards. */
export class HomelandDrawRewardShowItemGroup extends ItemRenderer<PoolRow> {
  protected override dataChanged(): void {
    const { data } = this;
    // A title is a plain object and a row of cards is an array, which is how one renderer tells
    // them apart and picks its height.
    const isTitle = !Array.isArray(data);
    this.titleGr.visible = isTitle;
    this.list.visible = !isTitle;
    this.height = isTitle ? 46 : 154;
    if (isTitle) showTitle(this, data as DrawPool);
    else this.list.updateData(data as readonly DrawCard[]);
  }
}

export interface HomelandDrawRewardShowGroup extends HomelandDrawRewardShowGroupSkin {}
/** A group with all its rewards. */
export class HomelandDrawRewardShowGroup extends ItemRenderer<DrawPool> {
  protected override dataChanged(): void {
    showTitle(this, this.data);
    this.list.updateData(cardsIn(this.data));
  }
}

function showTitle(
  { nameLab, oddsLab, oddsImg }: Pick<HomelandDrawRewardShowGroupSkin, 'nameLab' | 'oddsLab' | 'oddsImg'>,
  { name, weight, quality }: DrawPool,
): void {
  nameLab.text = name;
  QualityUtil.setLabelQualityStyle(nameLab, quality);
  // Weights are hundredths of a percent: 1250 is shown as 12.5%.
  oddsLab.text = `${weight / 100}%`;
  oddsImg.tint = QualityUtil.getQualityColor(quality);
}
