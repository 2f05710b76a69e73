/*
 * Lets the player write a wish, choose its colour and light a firework with it. Opening stores the
 * stand and fills the window with colours, price and a random wish; each change of text or colour
 * then refreshes the sample. Sending checks the free count or the cost, has the words checked by
 * GameUtil.secCheck, and only then hands the coloured wish to FireworkPartData, which makes the
 * request. The two subclasses supply the part, the colours and the costs, and the base class does
 * everything else.
 */
import { GameModules } from '../../../core/modules/GameModules';
import { MathUtils } from '../../../core/random/MathUtils';
import { text } from '../../../core/text/words';
import { TimerManager } from '../../../core/timers/TimerManager';
import { Util } from '../../../core/util/Util';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { ItemRenderer } from '../../../core/view/ItemRenderer';
import { writeWish } from '../../../social/chat/rules';
import type { Stack } from '../../../ui/rows';
import { GameUtil } from '../../../ui/values/GameUtil';
import { TemplePart } from '../messages';
import type { FireworkPartData } from '../parts/fireworks';
import { partOf } from '../parts/lookup';
import { FESTIVAL_COLORS, MOST_SIGNS, WEEKLY_COLORS } from '../wishes';

const [TITLE, LONGEST] = [30080100, 30080102]; // 点燃烟花 / 最多{0}个字
const [GREEN, RED] = [0x0ca53b, 0xd64e4e];
/** Delay in ms before the text field gets the focus. */
const FOCUS = 2000;

export interface TempleFireworkColorItem extends TempleFireworkColorItemSkin {}
/** A colour for the wish. */
export class TempleFireworkColorItem extends ItemRenderer<number> {
  protected override dataChanged(): void {
    this.colorImg.tint = this.data;
  }
}

export interface FireworkWindow extends TempleFireworkPanelSkin {}
/** Window for writing a wish and lighting a firework. */
export abstract class FireworkWindow extends BaseEuiView {
  /**
   * Decides which FireworkPartData the window works with, and through it the config key for the
   * number of free fireworks.
   */
  protected abstract readonly part: TemplePart;
  protected abstract readonly Firework_Color_List: readonly number[];
  protected abstract costs(): readonly Stack[];
  private _fireworkId = 0;
  /**
   * Set while a wish is being checked or sent, so that a second click cannot light another
   * firework. A failure of either step resets it.
   */
  private _isWait = false;

  constructor() {
    super();
    this.skinName = 'TempleFireworkPanelSkin';
  }

  private get partData(): FireworkPartData | undefined {
    return partOf<FireworkPartData>(this.part);
  }

  protected override initUI(): void {
    this.popAniTarget = this.dialog;
    this._AddClick(this.fireBtn, () => this.send());
    this._AddClick(this.cancelBtn, () => this.CloseSelf());
    this._AddItemClick(this.colorList, () => this.updateColorIdx());
    this._AddChange(this.inputLab, () => this.updateColorIdx());
  }

  /**
   * `firework` is the stand that sendFireWork receives later; without an argument it is stand 1.
   */
  protected override OnOpen(firework = 1): void {
    this._fireworkId = firework;
    this.dialog.Title = text(TITLE);
    this.UpdateContent();
  }

  private get mostSigns(): number {
    // With `||`, a configured limit of 0 falls back to MOST_SIGNS as well, not just a missing one.
    return GameModules.Config.TempleBaseConfig?.fireworkMaxCharNum || MOST_SIGNS;
  }

  private UpdateContent(): void {
    const { partData, mostSigns } = this;
    // Without the part's data there is neither a free count nor anything to send with, so the
    // window closes at once.
    if (!partData) {
      this.CloseSelf();
      return;
    }
    this.inputLab.maxChars = mostSigns;
    this.inputNumTipLab.text = text(LONGEST, mostSigns);
    this.colorList.updateData([...this.Firework_Color_List]);
    this.showPrice(partData);
    this.colorList.selectedIndex = 0;
    this.inputLab.text = this.getRandomFireworkText();
    // Comes last, because the sample is built from the selected colour and the text set just
    // above.
    this.updateColorIdx();
  }

  /** On a new day the free fireworks return. */
  protected override playerChanged(): void {
    if (this.partData) this.showPrice(this.partData);
  }

  private showPrice(partData: FireworkPartData): void {
    // Paid fireworks push this below 0. With 3 free and 5 lit it is -2: the label shows 0/3 in
    // red, and the cost appears if there is one.
    const left = partData.getFireworkLastCount();
    const free = GameModules.Config.TempleBaseConfig?.[partData.free] ?? 0;
    this.fireNumTipLab.text = `（${Math.max(left, 0)}/${free}）`;
    this.fireNumTipLab.textColor = left > 0 ? GREEN : RED;
    const [cost] = this.costs();
    Util.setIncludeInLayoutVisible(this.costItem, left <= 0 && !!cost);
    if (cost) this.costItem.setPropData(cost);
  }

  private getRandomFireworkText(): string {
    return text(MathUtils.randomArray(GameModules.Config.TempleBaseConfig?.fireworkTexts ?? []) ?? 0);
  }

  private get color(): number {
    // An index below 0, as when nothing is selected, counts as the first colour.
    return this.Firework_Color_List[Math.max(0, this.colorList.selectedIndex)];
  }

  /** Previews the wish as other players will see it. */
  private updateColorIdx(): void {
    this.sampleLab.textColor = this.color;
    this.sampleLab.text = this.inputLab.text.trim() || text(TITLE);
  }

  private getFireworkStr(words: string): string {
    return writeWish(words, this.color);
  }

  private send(): void {
    const { partData } = this;
    if (!partData || this._isWait) return;
    const isPaid = partData.getFireworkLastCount() <= 0;
    // While free fireworks are left the costs are not looked at. Otherwise each stack must be
    // available; if one is short, the method ends before _isWait is set, so the player can try
    // again.
    if (isPaid && !this.costs().every(({ id, count }) => GameModules.ItemModel.checkItemEnough(id, count))) return;
    this._isWait = true;
    const again = () => {
      this._isWait = false;
    };
    // Blank input is replaced by a random configured wish. The words are fixed here and checked
    // without their colour, which is read only when `passed` runs.
    const words = this.inputLab.text.trim() || this.getRandomFireworkText();
    const passed = () =>
      partData.sendFireWork(this.getFireworkStr(words), this._fireworkId, () => this.CloseSelf(), again);
    void GameUtil.secCheck(words, 'public_chat', passed, again);
  }
}

/** The weekly fireworks. */
export class TempleFireworkPanel extends FireworkWindow {
  protected override readonly part = TemplePart.Firework;
  protected override readonly Firework_Color_List = WEEKLY_COLORS;

  protected override costs(): readonly Stack[] {
    const { extraFireworkCost: cost } = GameModules.Config.TempleBaseConfig ?? {};
    // An empty list means that there is nothing to pay: no cost item is shown, and `every` in send
    // is true for it.
    return cost ? [cost] : [];
  }

  protected override OnOpen(firework?: number): void {
    super.OnOpen(firework);
    // Runs once per opening. The festival window does not override OnOpen and so leaves the focus
    // alone.
    TimerManager.ins().doTimer(FOCUS, 1, () => this.inputLab.setFocus(), this);
  }
}

/** The golden fireworks of the weekend. */
export class TempleFireworkFestivalCelebratePanel extends FireworkWindow {
  protected override readonly part = TemplePart.FestivalFirework;
  protected override readonly Firework_Color_List = FESTIVAL_COLORS;
  /**
   * The config already holds a list here, unlike the single stack of the weekly fireworks. As a
   * field it is assigned only after the base constructor has finished, so that constructor must
   * not call it.
   */
  protected override costs = (): readonly Stack[] => GameModules.Config.TempleBaseConfig?.festivalFireworkCost ?? [];
}
