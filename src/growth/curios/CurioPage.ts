/*
 * Shows one curio with its effects and its next upgrade, and carries that upgrade out when the
 * button is pressed. The base class owns the layout, the payment check and the question about
 * substitutes. Its two subclasses decide through offer, send and muteFor what is bought, which
 * request goes out and how the question can be silenced. show must run first, since it stores the
 * curio that a later press acts on. Both show and the press ask offer for the costs, so an
 * undefined offer hides the price and also blocks the upgrade.
 */
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { text } from '../../core/text/words';
import { Util } from '../../core/util/Util';
import { BaseView } from '../../core/view/BaseView';
import type { DisplayObject } from '../../engine';
import { RequestId } from '../../net/protocol/messages';
import { askCostOnceADay } from '../../ui/popups/warn/questions';
import type { Stack } from '../../ui/rows';
import { baseLines, type Step, specialLines, starTexts } from './describe';
import { groupOf } from './echoes';
import type { CurioProp } from './props';
import { AWAKE, levelCost, starCost, substitutesIn } from './rules';

const AWAKEN = 30038332; // 觉醒
const RAISE_STAR = 30030603; // 升星
const REPLACED = 30020202; // 材料不足，将按下面的方式补足
const STAR_BONUS = 30038329; // 星级加成 {0}
const [WITH_GROUP, ALONE] = [520, 404];
const [WITH_COSTS, WITH_NOTE] = [212, 96];

interface Mute {
  /** Storage key of the choice. */
  key: string;
  /** Text id of the checkbox. */
  caption: number;
}

const MUTE_MATERIALS = 30036071; // 今天不再提醒
const MUTE_PIECES = 30038351; // 今日使用万用碎片时不再提示
const MUTE_BOTH = 30038352; // 今日使用万用碎片与兑换材料时不再提示

export interface CurioPage extends CurioPageSkin {}
/** Base class of the pages about a single curio, with its effects and the next upgrade. */
export abstract class CurioPage extends BaseView {
  protected abstract readonly step: Step;
  /** Id of the upgrade's request. */
  protected abstract readonly growing: number;
  /**
   * Undefined until the first show; a press before that does nothing.
   */
  protected prop: CurioProp | undefined;

  protected override childrenCreated(): void {
    super.childrenCreated();
    // Subclasses set `growing` in a field initializer, so this must not run before construction
    // has finished.
    this._AddStep(this.growBtn, this.growing, this.grow);
  }

  /** Caption and costs of the button; undefined if no upgrade is possible. */
  protected abstract offer(prop: CurioProp): { label: string; costs: Stack[]; red: boolean } | undefined;
  protected abstract send(prop: CurioProp): void;
  /** How the player can choose not to be asked about these substitutes again today. */
  protected abstract muteFor(substitutes: readonly Stack[]): Mute;

  show(prop: CurioProp): void {
    this.prop = prop;
    const offer = this.offer(prop);
    const shows = Util.setIncludeInLayoutVisible;
    this.baseList.updateData(baseLines(prop, this.step));
    this.specialList.updateData(specialLines(prop, this.step));
    const { now, more } = starTexts(prop);
    // A curio without stars gets an empty label. The text about further stars is added only on the
    // star page.
    this.starLab.text = prop.maxStar ? text(STAR_BONUS, now) + (this.step === 'star' ? more : '') : '';
    shows(this.costGroup, !!offer);
    // Adapt the layout to hidden parts.
    this.body.top = groupOf(prop.id) ? WITH_GROUP : ALONE;
    this.gainGroup.bottom = offer ? WITH_COSTS : WITH_NOTE;
    this.costList.updateData(offer?.costs ?? []);
    this.growBtn.label = offer?.label ?? '';
    this.redPoint.visible = !!offer?.red;
    // Price and note exclude each other: with an offer the note is empty and hidden, without one
    // it explains why.
    const note = offer ? '' : this.noteFor(prop);
    this.noteLab.text = note;
    shows(this.noteLab, !!note);
  }

  /** Explains why no upgrade is possible. */
  protected noteFor(prop: CurioProp): string {
    if (prop.isSpecial) return prop.isHave ? say('此物浑然天成，无需养护') : say('此物不在淘宝街出售');
    return prop.isHave ? say('已臻圆满') : say('合成之后才能升星');
  }

  private grow(): void {
    const { prop } = this;
    // The costs are worked out again instead of being taken from the last show, because the offer
    // may have changed since then.
    const costs = prop && this.offer(prop)?.costs;
    if (!prop || !costs) return;
    const { CuriosModel: model, ItemModel: items } = GameModules;
    // Substitutes are considered only for a curio the player has. Composing leaves this undefined,
    // and the plain item check below decides.
    const payment = prop.isHave ? model.payFor(prop, costs) : undefined;
    if (payment ? !payment.enough : !items.checkItemsEnough(costs, false)) {
      // Compares each cost with the held amount alone, without substitutes. Suppose two materials
      // each lack 3 and share 4 substitutes that replace one unit each: either could be covered
      // alone, but not both. The search below then finds nothing, and the first lacking one is
      // reported.
      const lacking = costs.filter(({ id, count }) => model.held(id) < count);
      // First material that is missing even after substitution. Several can be missing because they share a substitute.
      const short = lacking.find((cost) => !payment || !model.payFor(prop, [cost]).enough) ?? lacking[0];
      if (short) items.checkItemEnough(short.id, short.count);
      return;
    }
    // Empty when composing, as there is no payment to compare with the listed costs.
    const substitutes = payment ? substitutesIn(costs, payment.costs) : [];
    const { key, caption } = this.muteFor(substitutes);
    // The callback keeps the curio that was just checked, so a show of another one while the
    // question is open does not change what is sent.
    askCostOnceADay(key, text(REPLACED), substitutes, () => this.send(prop), text(caption));
  }

  GetGuideTarget(): Record<number, DisplayObject> {
    return { 1: this.growBtn };
  }
}

/** Made of its pieces, and raised level by level. */
export class CuriosLevelUpView extends CurioPage {
  protected override readonly step = 'level';
  protected override readonly growing = RequestId.curioLevelUp;

  protected override offer(prop: CurioProp) {
    const { CuriosModel: model, Config } = GameModules;
    if (!prop.isHave) {
      // A piece count that is not finite means the curio cannot be composed, so the page shows a
      // note instead of a price.
      if (!Number.isFinite(prop.composeNum)) return undefined;
      const costs = [{ id: prop.config.pieceID, count: prop.composeNum }];
      return { label: say('合成'), costs, red: model.checkCanCompose(prop) };
    }
    // No cost for the current level means no offer, which leads to the note as well.
    const costs = levelCost(Config, prop.config, prop.level);
    return costs && { label: say('升级'), costs, red: model.checkCanLevelUp(prop) };
  }

  /**
   * Follows the same distinction as offer: a curio the player lacks is composed, an owned one is
   * levelled.
   */
  protected override send({ id, isHave }: CurioProp): void {
    if (isHave) GameModules.CuriosModel.sendUpgraph(id);
    else GameModules.CuriosModel.sendCompose(id);
  }

  protected override muteFor = (): Mute => ({ key: 'CuriosLevelUpRead', caption: MUTE_MATERIALS });
}

/** Raises the stars of a curio. The last one awakens it. */
export class CuriosLevelStarView extends CurioPage {
  protected override readonly step = 'star';
  protected override readonly growing = RequestId.curioStarUp;

  protected override offer(prop: CurioProp) {
    // Stars need an owned curio; otherwise there is no offer, and the note asks the player to
    // compose it first.
    const costs = prop.isHave ? starCost(GameModules.Config, prop.config, prop.star) : undefined;
    // The caption changes one star before AWAKE, because the next step is the one that awakens.
    const label = prop.star === AWAKE - 1 ? text(AWAKEN) : text(RAISE_STAR);
    return costs && { label, costs, red: GameModules.CuriosModel.checkCanLevelUpStar(prop) };
  }

  protected override send({ id }: CurioProp): void {
    GameModules.CuriosModel.sendStarUpgraph(id);
  }

  /**
   * Picks one of three keys by the kinds of substitutes, so a choice made for one kind is stored
   * apart from the others. An empty list counts no general pieces and falls into the materials
   * case.
   */
  protected override muteFor(substitutes: readonly Stack[]): Mute {
    const general = Object.values(GameModules.Config.CuriosBaseConfig?.generalPiece ?? {});
    const pieces = substitutes.filter(({ id }) => general.includes(id)).length;
    if (!pieces) return { key: 'CuriosLevelUpStarCaiLiaoRead', caption: MUTE_MATERIALS };
    // With 2 substitutes, 2 general pieces give the key for pieces only, while 1 gives the mixed
    // key.
    return pieces === substitutes.length
      ? { key: 'CuriosLevelUpStarRead', caption: MUTE_PIECES }
      : { key: 'CuriosLevelUpStarPieceCaiLiaoRead', caption: MUTE_BOTH };
  }
}
