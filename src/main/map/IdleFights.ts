import type { Script } from '../../battle/idle/script';
import { guard } from '../../engine';

/** The fights on a map, one for each attacker. */
export class IdleFights {
  private readonly fightActionList = new Map<string, { fight: Script; ended?: () => void }>();

  /** Starts a fight and replaces the attacker's previous one, whose `ended` does not run. Reserves the monster. */
  begin(attacker: string, fight: Script, ended?: () => void): void {
    this.breakOff(attacker);
    this.fightActionList.set(attacker, { fight, ended });
    guard(() => fight.next(0));
  }

  breakOff(attacker: string): void {
    this.fightActionList.get(attacker)?.fight.return();
    this.fightActionList.delete(attacker);
  }

  breakOffAll(): void {
    for (const attacker of [...this.fightActionList.keys()]) this.breakOff(attacker);
  }

  goOn(elapsed: number): void {
    for (const [attacker, { fight, ended }] of this.fightActionList) {
      let isOver = false;
      guard(() => {
        isOver = !!fight.next(elapsed).done;
      });
      if (!isOver) continue;
      this.fightActionList.delete(attacker);
      guard(() => ended?.());
    }
  }
}
