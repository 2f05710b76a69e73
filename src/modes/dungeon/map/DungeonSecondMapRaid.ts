/*
 * Varies the inherited raid with its own panel, help page and soul names, while moving and leaving
 * work as on the other floor. It also reports no boxes being dug up, whatever the scene holds.
 */
import type { ClassName } from '../../../core/modules/registry';
import { UserInfo } from '../../../core/session/UserInfo';
import type { DungeonMonsterRecord } from '../scene';
import type { DungeonMapEntity } from './DungeonMapEntity';
import { DungeonMapRaid } from './DungeonMapRaid';
import { nameSoul } from './soulName';

const HELP = 150;

/** The second floor, with souls that can be caught. */
export class DungeonSecondMapRaid extends DungeonMapRaid {
  override readonly hud: ClassName = 'DungeonSecondMainPanel';
  protected override readonly help = HELP;

  protected override getGuideKey(): string {
    // The key differs from the inherited one, so having seen the other help page does not suppress
    // this one.
    return `DungeonSecondRaid_GuideOpen_${UserInfo.UserID}_${UserInfo.ServerID}`;
  }

  /** Do not offer yesterday's rewards here. */
  protected override greet(): void {}

  protected override createMapMonster(monster: DungeonMonsterRecord): DungeonMapEntity | undefined {
    const entity = super.createMapMonster(monster);
    if (entity) nameSoul(entity, monster.petSoulID);
    return entity;
  }

  override getBoxBarData(): Record<string, never> {
    return {};
  }
}
