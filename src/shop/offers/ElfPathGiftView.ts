/*
 * Shows chains of gifts as pages, each a winding path on which only the current step can be taken.
 * updateUI does the drawing: it corrects the page, reads the chain from ShopModel, derives a state
 * for each step and hands the arranged steps to the list. The cells pass payments, adverts and
 * claims to the models without changing the steps themselves. Update messages then lead through
 * follow back to updateUI.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';
import { text, tip } from '../../core/text/words';
import { UIUtils } from '../../core/ui/UIUtils';
import { BaseEuiView } from '../../core/view/BaseEuiView';
import { ItemRenderer } from '../../core/view/ItemRenderer';
import { frame, type ItemTapEvent } from '../../engine';
import { CountDownLabel } from '../../ui/progress';
import { ChainStep } from '../shop/rows';
import { shopRow } from '../shop/tables';
import { showArrows, showDots } from './dots';

enum StepState {
  Locked = 1,
  Recieve = 2,
  Finished = 3,
}

interface Step {
  /** Chain id. */
  id: number;
  /**
   * Counts from 1, both as a key of the gift table and when compared with the chain's current
   * index.
   */
  idx: number;
  state: StepState;
  isLast: boolean;
}

const ADVERT = 7;
const NOT_YET = 30095052; // 请先领取前面的礼包

const stepRow = ({ id, idx }: Step) => GameModules.Config.ShopGiftConfig![id]![idx]!;

export interface ElfPathGiftItem extends ElfPathGiftItemSkin {}
/** A step with an arrow to the next one. The skin has a state for each of the four directions. */
export class ElfPathGiftItem extends ItemRenderer<Step | null> {
  protected override childrenCreated(): void {
    super.childrenCreated();
    this.buyBtn.addClickEvent(() => this.take(this.pay));
    this.adBtn.addClickEvent(() => this.take(this.watch));
  }

  protected override dataChanged(): void {
    const { data: step } = this;
    // A null is an empty place made by snake. The cell is hidden rather than left out of the list,
    // so the step after it keeps its column.
    this.visible = !!step;
    if (!step) return;
    const { type, shopId = 0, rewards } = stepRow(step);
    const [isOpen, isDone] = [step.state === StepState.Recieve, step.state === StepState.Finished];
    // The skin states repeat every four steps, so step 4 gets type4 and step 5 gets type1 again.
    this.currentState = `type${((step.idx - 1) % COUNT) + 1}`;
    this.bgImg.source = isOpen ? 'ylfz_bm_di01' : 'ylfz_bm_di02';
    this.arrowImg.source = isOpen ? 'ylfz_bm_jt01' : 'ylfz_bm_jt02';
    this.arrowImg.visible = !step.isLast;
    const state = isOpen ? 'receive' : isDone ? 'get' : 'normal';
    this.rewardList.updateData(rewards.map((reward) => ({ ...reward, state })));
    this.lockGroup.visible = step.state === StepState.Locked;
    this.doneImg.visible = isDone;
    // A locked step keeps its button, so that a tap can tell the player through take to claim the
    // earlier gifts first.
    this.buyBtn.visible = !isDone && type !== ChainStep.Advert;
    this.adBtn.visible = !isDone && type === ChainStep.Advert;
    if (type === ChainStep.Payment) this.buyBtn.setPriceById(shopRow(shopId)?.payId ?? 0);
    else this.buyBtn.setFree();
    this.adBtn.setAd();
    UIUtils.ShowRedPoint(this.buyBtn, isOpen && type === ChainStep.Free);
  }

  /**
   * Runs the given way for the open step only; a finished one does nothing. The methods arrive
   * unbound, so call has to supply this.
   */
  private take(way: (step: Step) => void): void {
    const step = this.data!;
    if (step.state === StepState.Locked) tip(NOT_YET);
    else if (step.state === StepState.Recieve) way.call(this, step);
  }

  private pay(step: Step): void {
    const { type, shopId } = stepRow(step);
    if (type === ChainStep.Payment) GameModules.RechargeModel.sendRecharge(shopId!);
    else this.claim(step);
  }

  private watch(step: Step): void {
    const { AdModel: adverts } = GameModules;
    // The claim is handed over as the callback of the advert, and counting the advert as the
    // callback of the claim.
    adverts.showRewardAd(ADVERT, () => this.claim(step, () => adverts.countAd(ADVERT)), null, false, false);
  }

  private claim({ id, idx }: Step, done?: () => void): void {
    GameModules.ShopModel.SendChainPackageReward(id, idx, done);
  }
}

/** Steps per pattern: two to the right, then two to the left below. */
const COUNT = 4;
const QUALITY_BG_RES: Record<number, string> = { 6: 'ylfz_bg_01', 7: 'ylfz_bg_02' };
const FINEST = 7;
const ABOUT = 30034114; // 一步一礼，步步有惊喜。领取上一份，即可开启下一份
const ABOUT_FINEST = 30034115; // 绝世连环礼，步步皆珍品。领取上一份，即可开启下一份

/** Arranges the steps in a winding path with two columns. Unused places stay empty. */
function snake(steps: readonly Step[]): (Step | null)[] {
  const places: (Step | null)[] = [];
  for (let i = 0; i < steps.length; i += COUNT) {
    // The second row of each group runs backwards, giving 1, 2, 4, 3. Seven steps end in 5, 6,
    // null, 7, where the null keeps step 7 in the right column below step 6.
    const [first, second, third, fourth = null] = steps.slice(i, i + COUNT);
    places.push(first, ...(second ? [second] : []), ...(third ? [fourth, third] : []));
  }
  return places;
}

export interface ElfPathGiftView extends ElfPathGiftViewSkin {}
/** Chains of gifts. Each step unlocks the next one. */
export class ElfPathGiftView extends BaseEuiView {
  private pageIdx = 0;
  /** The shown chain. Another one may end before it, and changes its page. */
  private chain = 0;

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this._AddClick(this.leftBtn, () => this.turn(-1));
    this._AddClick(this.rightBtn, () => this.turn(1));
    this._AddItemClick(this.dotList, ({ itemIndex }: ItemTapEvent) => this.turn(itemIndex - this.pageIdx));
  }

  protected override OnOpen(chain?: number): void {
    this.observe(MessageDef.Recharge_Info_Update, this.follow);
    this.observe(MessageDef.SHOP_CHAIN_PACK_UPDATE, this.follow);
    this.OnResume(chain);
  }

  /** Keeps the shown chain. After its end, another one takes its place. */
  private follow(): void {
    const { chain } = this;
    const page = GameModules.ShopModel.GetChainPackList().indexOf(chain);
    // If the chain is gone, the old page number stays and updateUI corrects it: when the second of
    // three chains ends, the third takes its page.
    if (page >= 0) this.pageIdx = page;
    this.updateUI();
    if (this.chain !== chain) this.stage?.touches.changedByItself(this.list);
  }

  protected override OnResume(chain = 0): void {
    // An unknown chain gives -1, which updateUI raises to the first page.
    this.pageIdx = GameModules.ShopModel.GetChainPackList().indexOf(chain);
    this.updateUI();
  }

  private turn(step: number): void {
    this.pageIdx += step;
    this.updateUI();
  }

  updateUI(): void {
    const { ShopModel: shop } = GameModules;
    const chains = shop.GetChainPackList();
    if (!chains.length) {
      this.CloseSelf();
      return;
    }
    this.pageIdx = Math.max(0, Math.min(this.pageIdx, chains.length - 1));
    showDots(this.dotList, chains.length, this.pageIdx);
    showArrows(this.leftBtn, this.rightBtn, this.pageIdx > 0, this.pageIdx < chains.length - 1);
    const id = chains[this.pageIdx];
    this.chain = id;
    const { index, expireTime } = shop.GetChainPack(id)!;
    const { qualityShow = 0, showMultiple = 0 } = GameModules.Config.ShopGiftCondConfig?.[id] ?? {};
    this.bgImg.source = QUALITY_BG_RES[qualityShow] ?? '';
    this.multipleLab.text = `${showMultiple}%`;
    this.descLab.text = text(qualityShow === FINEST ? ABOUT_FINEST : ABOUT);
    this.timeLab.SetCallbackFunc(this.CloseSelf, this);
    this.timeLab.SetEndMilliTime(expireTime, CountDownLabel.TIMETEXT_TYPE_DDHH_HHMMSS);
    const last = shop.GetChainPackLastIdx(id);
    const steps = Array.from({ length: last }, (_, i): Step => {
      // With index 3 of 5, steps 1 and 2 are finished, 3 is open, and 4 and 5 are locked. An index
      // past the last step leaves all of them finished.
      const state = i + 1 < index ? StepState.Finished : i + 1 > index ? StepState.Locked : StepState.Recieve;
      return { id, idx: i + 1, state, isLast: i + 1 === last };
    });
    this.list.updateData(snake(steps));
    // The key changes with the chain or its step, but not on other refreshes. Scrolling waits
    // until after rendering, since it needs the height of the new content.
    this.scrollOnce(this.list, `${id} ${index}`, () => frame.afterRender(() => this.scrollTo(index, last), this));
  }

  /** Scrolls in proportion to the current step. */
  private scrollTo(index: number, last: number): void {
    const hidden = Math.max(0, this.list.contentHeight - this.list.height);
    // Two steps share a row, so step 5 of 8 lies in the third of four rows and gives 2/3; with 300
    // hidden, the list scrolls to 200. The divisor of at least 1 covers a chain with a single row.
    const share = (Math.ceil(index / 2) - 1) / Math.max(1, Math.ceil(last / 2) - 1);
    this.list.scrollV = hidden * Math.min(1, share);
  }
}
