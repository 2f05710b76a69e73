/*
 * Shows one defender's picture, texts and attack values in a window. Opening it reads the table
 * row through the game manager and highlights matching defenders on the board, and closing it
 * removes the highlight. Without a defender it closes at once.
 */
import { MessageDef } from '../../../core/bus/MessageDef';
import { text } from '../../../core/text/words';
import { BaseEuiView } from '../../../core/view/BaseEuiView';
import { parseMarkup } from '../../../engine';
import type { Defender } from '../board';
import { SeekType } from '../consts';
import { SynthTowerGameMgr } from '../run/SynthTowerGameMgr';
import { attackOf } from '../tables';

const [ATTACK, INTERVAL, SECONDS] = [30080116, 30080117, 30080118]; // 攻击 / 攻击间隔 / 秒
const value = (said: string, amount: string | number) => parseMarkup(`${said}:<font color="#C9BA93">${amount}</font>`);

export interface SynthTowerDefenderDetailPanel extends SynthTowerDefenderDetailPanelSkin {}
/** Shows the abilities of a defender. All defenders of the same kind and level are highlighted while it is open. */
export class SynthTowerDefenderDetailPanel extends BaseEuiView {
  protected override initUI(): void {
    this._AddClick(this.maskGroup, this.CloseSelf);
  }

  protected override OnOpen(defender?: Defender): void {
    if (!defender) {
      this.CloseSelf();
      return;
    }
    // The window must not outlast the run whose board it highlights.
    this.observe(MessageDef.SYNTH_TOWER_EXIT_GAME, this.CloseSelf);
    const game = SynthTowerGameMgr.ins();
    const row = game.rowFor(defender);
    const { res, name, desc, atkInterval, atkType } = row;
    const atk = attackOf(row);
    this.defenderAnim.res = res;
    this.defenderAnim.setAnimation(0, 'idel', true);
    // Level 0 is left out, so such a defender shows its name alone.
    this.nameLabel.text = text(name) + (defender.lv ? `  lv.${defender.lv}` : '');
    this.descLabel.textFlow = parseMarkup(text(desc));
    // Needs both a way to seek targets and an attack above 0. The labels below are filled in
    // either case, and the skin state is what differs.
    const canAttack = atkType !== SeekType.None && atk > 0;
    this.currentState = canAttack ? 'canAtk' : 'cantAtk';
    this.atkLabel.textFlow = value(text(ATTACK), atk);
    this.speedLabel.textFlow = value(text(INTERVAL), `${atkInterval}${text(SECONDS)}`);
    game.gameView?.LightDefender(defender);
  }

  protected override OnClose(): void {
    // Called without a defender, this ends the highlight. The view may already be gone by then.
    SynthTowerGameMgr.ins().gameView?.LightDefender();
  }
}
