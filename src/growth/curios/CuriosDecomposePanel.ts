/*
 * Lists curio fragments beyond what their curios still need and fills in the base panel's settings
 * for choosing, previewing and sending them. CuriosModel.getSparePieces feeds both the list and
 * the red dot. Opening the page records the visit, after which the dot stays off even while spare
 * fragments exist.
 */
import { MessageDef } from '../../core/bus/MessageDef';
import { System } from '../../core/ids';
import { GameModules } from '../../core/modules/GameModules';
import { say } from '../../core/text/say';
import { text } from '../../core/text/words';
import { QualityUtil } from '../../ui/values/QualityUtil';
import { type Decompose, DecomposePanel } from '../base/DecomposePanel';
import { decomposed } from './rules';

const TITLE = 30035012; // 分解
const NOTHING = 30038333; // 请先选择要分解的碎片
const HELP = 30038355; // 只列出没有用处的碎片：秘宝合成与升到满星所需的碎片，都会替你留着。
const HINT = 'decompose';
const UP_TO = [3, 4, 5, 6, 7];

interface Spare {
  id: number;
  pieceId: number;
  count: number;
  quality: number;
}

/** Dismantles fragments that no curio needs. */
export class CuriosDecomposePanel extends DecomposePanel<Spare> {
  protected override events = [MessageDef.CURIOS_DECOMPOSE];

  static checkHaveCount = (): boolean => GameModules.CuriosModel.getSparePieces().length > 0;

  /** Red dot until the player has visited the page. */
  static checkRedPoint = (): boolean =>
    !GameModules.SystemTipsModel.isClickSystem(System.Curios, HINT) && CuriosDecomposePanel.checkHaveCount();

  protected override OnOpen(): void {
    super.OnOpen();
    this.commonWin.Title = text(TITLE);
    GameModules.SystemTipsModel.setClickSystem(System.Curios, HINT, true);
  }

  protected override decompose = (): Decompose<Spare> => ({
    // Puts the highest quality first and breaks ties by lower id. Sorting in place is harmless
    // because getSparePieces builds a new array on each call.
    items: () => GameModules.CuriosModel.getSparePieces().sort((a, b) => b.quality - a.quality || a.id - b.id),
    keyOf: ({ id }) => id,
    // The cell shows the fragment item, so its id is pieceId, while keyOf and send use the curio's
    // id.
    look: ({ pieceId, count }) => ({ id: pieceId, count, element: 'mark_piece_png' }),
    qualityOf: ({ quality }) => quality,
    upTo: UP_TO.map((quality) => ({ quality, text: say('{0}及以下', QualityUtil.getQualityName(quality)) })),
    first: 2,
    returns: (chosen) => decomposed(GameModules.Config, chosen),
    // No counts are sent, so a part of a stack cannot be requested here.
    send: (chosen) => GameModules.CuriosModel.sendDecompose(chosen.map(({ id }) => id)),
    nothing: NOTHING,
    rule: say('秘宝提升用不到的碎片，才可以分解'),
    help: HELP,
  });
}
