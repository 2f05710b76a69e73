import { GameConst } from '../../core/constants/GameConst';
import { GameModules } from '../../core/modules/GameModules';
import { ResDataPath } from '../../core/resources/ResDataPath';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import type { Stack } from '../../ui/rows';
import { RoleShowSpine } from '../../ui/spine';
import { QualityUtil } from '../../ui/values/QualityUtil';
import { lookIn } from './lookIn';

const BEST = 7;
/** Card figures by quality. */
export const FashionDrawSummonSpineName: Record<number, string> = { [BEST]: 'sp_ui_tianciliangyuan_turn_7' };
export const FashionDrawLineSpineName: Record<number, string> = { [BEST]: 'sp_ui_tianciliangyuan_redstand' };
const PLAIN_CARD = 'sp_ui_tianciliangyuan_turn_0';
/** Files of the card animations. */
export const CARDS = [PLAIN_CARD, FashionDrawSummonSpineName[BEST], FashionDrawLineSpineName[BEST]];
const TURNED = 'e_hit';
const [FASHION, HEAD_FRAME] = [10, 102];

export interface SummonCard {
  item: Stack;
  /** Main reward of the pool. */
  isHigherReward: boolean;
  /** Replacement, if the player already owned the item. */
  swapItem?: Stack;
}

export interface FashionDrawSummonItem extends FashionDrawSummonItemSkin {}
/** A card that appears face down and turns over. Rewards that the player already owns are then replaced by silk. */
export class FashionDrawSummonItem extends ItemRenderer<SummonCard> {
  private figure: RoleShowSpine | undefined;
  /** Incremented for each new card, so that callbacks of the previous one are ignored. */
  private turn = 0;

  protected override dataChanged(): void {
    const { item, isHigherReward } = this.data;
    this.close();
    this.showThing(item);
    this.faceGroup.visible = this.summonSp.visible = this.swapSp.visible = false;
    const quality = QualityUtil.getItemQualityById(item.id);
    this.faceImg.source = `ui_tcly_quality_${quality}`;
    this.lineSp.visible = false;
    this.lineSp.res = (isHigherReward && FashionDrawLineSpineName[quality]) || '';
    if (this.lineSp.res) this.lineSp.setAnimation(0, 'a_1', true);
  }

  private get isSuit(): boolean {
    return !!GameModules.Config.FashionDressConfig?.[this.data.item.id];
  }

  private showThing({ id, count }: Stack): void {
    const row = GameModules.Config.AssetsConfig?.[id];
    const isSuit = !!GameModules.Config.FashionDressConfig?.[id];
    this.iconImg.visible = !isSuit;
    this.figureGroup.visible = isSuit;
    this.frameImg.visible = !isSuit && row?.type === FASHION && row.subType === HEAD_FRAME;
    if (isSuit) this.dress(id);
    else this.iconImg.source = ResDataPath.GetImgByID(id);
    this.nameLab.text = ResDataPath.GetItemNameById(id);
    this.countLab.text = `x${count}`;
  }

  private dress(suit: number): void {
    const figure = new RoleShowSpine();
    this.figure = figure;
    this.figureGroup.addChild(figure);
    const stands = suit === GameConst.GOOSE_SP_SUIT_ID ? 'm_stand_back_1' : 'm_stand_1';
    figure.setLoadCallBack(() => figure.setAnimtion(0, stands, true));
    figure.setData(lookIn(suit));
  }

  /** Turns the card over. `onHit` is called when a rare one shows its face. Resolves at the end, but not if the animation is skipped. */
  async playSummonAnim(isOneOfMany: boolean, onHit: () => void): Promise<void> {
    const { isHigherReward, item } = this.data;
    const turn = ++this.turn;
    const quality = QualityUtil.getItemQualityById(item.id);
    const isBest = quality === BEST;
    this.faceGroup.visible = false;
    this.summonSp.visible = true;
    this.summonSp.res = FashionDrawSummonSpineName[quality] ?? PLAIN_CARD;
    const played = this.summonSp.setAnimation(
      0,
      isBest && !isHigherReward ? 'a_3' : isBest && isOneOfMany ? 'a_2' : 'a_1',
    );
    const ended = played.waitTrackDispose();
    await played.waitNamedEvent(TURNED);
    if (turn !== this.turn) return new Promise(() => {});
    this.showFace();
    if (isHigherReward) {
      GameModules.SoundManager?.PlayEffect('activity40_redCard_mp3');
      onHit();
    }
    await ended;
    if (turn !== this.turn) return new Promise(() => {});
    this.summonSp.visible = false;
  }

  showFace(): void {
    this.faceGroup.visible = true;
    this.lineSp.visible = !!this.lineSp.res;
  }

  /** Shows the face immediately. */
  skip(): void {
    this.turn++;
    this.summonSp.stop();
    this.summonSp.visible = false;
    this.showFace();
  }

  async playSwapAnim(): Promise<void> {
    this.showFace();
    const { swapItem } = this.data;
    if (!swapItem) return;
    const { turn } = this;
    this.lineSp.visible = false;
    this.swapSp.visible = true;
    const played = this.swapSp.setAnimation(0, 'a_1');
    const ended = played.waitTrackDispose();
    await played.waitNamedEvent(TURNED);
    if (turn !== this.turn) return;
    this.showThing(swapItem);
    await ended;
    if (turn === this.turn) this.swapSp.visible = false;
  }

  close(): void {
    this.turn++;
    this.figure?.Dispose();
    this.figure?.removeFromParent();
    this.figure = undefined;
  }

  /** The new suit on this card, if the player did not own it before; otherwise 0. */
  get newSuit(): number {
    return this.isSuit && !this.data.swapItem ? this.data.item.id : 0;
  }
}
