/*
 * Supplies a dismantling panel for heroes with its cards, its sparing rule, the preview of
 * returned parts and the sending step. The callbacks in decompose() read the model anew when
 * called, so after a change of heroes or line-ups a refresh of the box is enough. Sending goes
 * through askAndSend, which hands askInTurn up to two questions and the request as the step to run
 * afterwards.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { type Decompose, DecomposePanel } from '../../../growth/base/DecomposePanel';
import { recordOf } from '../../../growth/base/records';
import { askInTurn } from '../../../ui/popups/warn/questions';
import { canTakeApart, partsOf } from '../heroes/growing';
import { type Hero, PROMOTED_FROM, qualityOf } from '../heroes/rules';
import { SPARED, UP_TO } from '../summon/pools';
import { materialLook } from './cells';
import { type Material, spares } from './materials';

const TITLE = 30035012; // 分解
const NOTICE = 30032726; // 提示
const NOTHING = 30032756; // 请先选择英灵
const USES_EQUIPPED = 30036058; // 选中的英灵中有正在阵容中的，确定要分解吗？
const USES_PRECIOUS = 30036059; // 选中的英灵中有珍贵的英灵，确定要分解吗？
const USES_BEST = 30036077; // 选中的英灵中有至尊英灵，确定要分解吗？
const SELECT = 30035013; // 快速选择
const PRECIOUS = 5;

const model = () => GameModules.ValhallaModel;
const qualityOfCard = ({ id }: Material): number => qualityOf(GameModules.Config, id);
/**
 * A uid without a record becomes an empty array, which flatMap drops, so the preview counts just
 * the heroes still in the list.
 */
const heroesOf = (cards: readonly Material[]): Hero[] =>
  cards.flatMap(({ uid }) => recordOf(model().getValhallaList(), uid) ?? []);

/** Asks a question for each reason not to dismiss the selected heroes. */
function askAndSend(cards: readonly Material[]): void {
  const equipped = cards.filter(({ isEquip }) => isEquip).map(({ uid }) => uid);
  // The single highest quality picks the question: 5 or less asks nothing, more than 5 asks about
  // precious heroes, and from PROMOTED_FROM the stronger wording replaces it. An empty selection
  // gives -Infinity and so no question.
  const best = Math.max(...cards.map(qualityOfCard));
  const options = { title: text(NOTICE) };
  askInTurn(
    [
      equipped.length > 0 && { text: text(USES_EQUIPPED), key: 'ValhallaDecompose1', options },
      best > PRECIOUS && {
        text: text(best >= PROMOTED_FROM ? USES_BEST : USES_PRECIOUS),
        ...{ key: 'ValhallaDecompose2', options },
      },
    ],
    () =>
      model().sendValhallaDecompose(
        cards.map(({ uid }) => uid),
        equipped,
      ),
  );
}

/** Dismantles unneeded heroes into materials. Keeps the selection until the next visit. */
export class ValhallaDecompose extends DecomposePanel<Material> {
  override mRemoveNotDestroyView = true;

  protected override initUI(): void {
    this.popAniTarget = this.commonWin;
    this.commonWin.Title = text(TITLE);
    this.box.open(this.decompose());
  }

  protected override OnOpen(): void {
    this.observe(MessageDef.VALHALLA_INFO_UPDATE, () => this.box.refresh());
    this.observe(MessageDef.VALHALLA_SLOT_UPDATE, () => this.box.refresh());
    this.box.refresh();
  }

  protected override decompose(): Decompose<Material> {
    const { Config: tables } = GameModules;
    return {
      items: () =>
        spares(
          tables,
          model()
            .getValhallaList()
            .filter((hero) => canTakeApart(tables, hero)),
          model().getEquippedUids(),
        ),
      // The sign of the key changes when a hero joins a line-up, which deselects him.
      keyOf: ({ uid, isEquip }) => (isEquip ? -uid : uid),
      look: materialLook,
      qualityOf: qualityOfCard,
      upTo: SPARED.map((quality) => ({ quality, text: UP_TO[quality] ?? SELECT })),
      // One reason is enough: a card in use, with 1 star or at level 2 is spared, while an idle
      // card with 0 stars at level 1 is not.
      isSpared: ({ isEquip, star, level }) => isEquip || star > 0 || level > 1,
      returns: (cards) => partsOf(tables, heroesOf(cards)),
      send: askAndSend,
      nothing: NOTHING,
    };
  }
}
