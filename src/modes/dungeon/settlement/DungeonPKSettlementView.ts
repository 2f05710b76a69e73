import { FightType } from '../../../battle/fight/fightKinds';
import type { DungeonSettlement } from '../../../battle/fight/windows/DungeonSettlementView';
import { MessageDef } from '../../../core/bus/MessageDef';
import { GameModules } from '../../../core/modules/GameModules';
import { text } from '../../../core/text/words';
import { Util } from '../../../core/util/Util';
import { Component, parseMarkup } from '../../../engine';
import { headOf, type TilePlayer } from '../../base/PlayerTile';
import { DetailedSettlementView } from './DetailedSettlementView';

export interface PkSettlement extends DungeonSettlement {
  battleType?: number;
  /** Whether the player was the attacker. */
  attacker?: boolean;
  /** Guilt added by the fight, and its new total. */
  addSin?: number;
  curSin?: number;
  LeftInfo?: TilePlayer;
  RightInfo?: TilePlayer;
}

/** Result (1 won, 0 lost, 2 draw) → text id, for duels, attacks and defences. */
const DUEL: Record<number, number> = { 0: 30036935, 1: 30036934, 2: 30036936 }; // 切磋落败，来日再战 / 切磋得胜，承让了 / 势均力敌，难分高下
const ATTACK: Record<number, number> = { 0: 30036893, 1: 30036892, 2: 30036896 }; // 你没能击败他 杀气没有增加 / 你击败了他 杀气增加{0} / 胜负未分 杀气没有增加
const DEFENCE: Record<number, number> = { 0: 30036895, 1: 30036894, 2: 30036897 }; // 你被人击败了 / 你击退了来犯的修士 / 胜负未分 他没有得逞

export interface DungeonPKSettlementPart extends DungeonPKSettlementPartSkin {}
/** Both fighters, and the effect on the player's guilt. */
export class DungeonPKSettlementPart extends Component {
  show(settlement: PkSettlement): void {
    const { battleType, win = 1, attacker, addSin = 0, curSin = 0, LeftInfo, RightInfo } = settlement;
    const isDuel = battleType === FightType.DungeonDuel;
    const words = isDuel ? DUEL : attacker ? ATTACK : DEFENCE;
    this.labSinDesc.textFlow = parseMarkup(text(words[win] ?? words[1], addSin));
    Util.setIncludeInLayoutVisible(this.PkGroup, !!LeftInfo);
    for (const [icon, name, fighter] of [
      [this.leftIcon, this.leftName, LeftInfo],
      [this.rightIcon, this.rightName, RightInfo],
    ] as const) {
      icon.visible = !!fighter;
      if (fighter) icon.data = headOf(fighter);
      name.text = fighter?.name ?? '';
    }
    const showsGuilt = !isDuel && !!attacker;
    Util.setIncludeInLayoutVisible(this.pkHatred, showsGuilt);
    if (showsGuilt) this.pkHatred.setHatredValue(curSin);
  }
}

/** Result of a fight or duel with another player. */
export class DungeonPKSettlementView extends DetailedSettlementView<PkSettlement> {
  protected readonly part = new DungeonPKSettlementPart();

  /** The player can reduce his guilt while the result is open. */
  protected override updateViewUI(settlement: PkSettlement): void {
    super.updateViewUI(settlement);
    const showGuilt = () => this.part.pkHatred.setHatredValue(GameModules.DungeonRaidModel.getPkVal());
    this.observe(MessageDef.DUNGEON_PK_UPDATE, showGuilt);
  }
}
