/*
 * Lists the four pages of the system window and matches the currencies on display to the summoning
 * pool in view. The chosen pool arrives by message and is kept in `pool`, which is read again at
 * every page change.
 */
import { dispatch } from '../../../core/bus/MessageCenter';
import { MessageDef } from '../../../core/bus/MessageDef';
import { Item, System } from '../../../core/ids';
import { GameModules } from '../../../core/modules/GameModules';
import { registry } from '../../../core/modules/registry';
import { type SystemPage, SystemWindow } from '../../../ui/window';
import { ValhallaPickPanel } from '../lineup/ValhallaPickPanel';
import { poolRow } from '../summon/pools';
import { ValhallaSummonPanel } from '../summon/ValhallaSummonPanel';

const SOUNDS = 511;
const SUMMONING = 1;

/** Main window of Valhalla: line-up, summons and fight skills. */
export class ValhallaIMainWin extends SystemWindow {
  static override SYSTEM = System.Valhalla;
  private pool = 1;

  protected override initUI(): void {
    super.initUI();
    GameModules.SoundManager?.LoadEffectAsyncWithSceneId?.(SOUNDS);
  }

  protected override pages(): SystemPage[] {
    return [
      { page: ValhallaPickPanel, type: 0, help: 24, red: 'ValhallaPickTab', guide: 97 },
      { page: ValhallaSummonPanel, type: SUMMONING, help: 26, red: 'ValhallaSummon', guide: 99 },
      { page: 'ValhallaSkillSelectPanel', type: 2, help: 25, red: 'ValhallaSkill', guide: 98 },
      {
        page: 'ValhallaFormationMainView',
        type: 3,
        red: 'ValhallaFormation',
        guide: 96,
        // While the formation model is not there, the optional call gives undefined and the page
        // stays hidden.
        isShown: () => !!GameModules.ValhallaFormationModel?.isUnlockFormation(false),
      },
    ];
  }

  protected override OnOpen(...args: Parameters<SystemWindow['OnOpen']>): void {
    // Subscribed before the base class opens, so that a pool announced during the opening already
    // finds its handler.
    this.observe(MessageDef.VALHALLA_SUMMON_TAG_CHANGE, this.poolChanged);
    super.OnOpen(...args);
    if (registry.get('ValhallaFormationMainView')) dispatch(MessageDef.VALHALLA_FORMATION_PRELOAD_NODE);
  }

  private poolChanged(pool: number): void {
    this.pool = pool;
    // A new pool does not switch the page, so the page update is run by hand to exchange the
    // currencies.
    this.pageChanged();
  }

  /** Shows the currencies of the summoning pools above their page. */
  protected override pageChanged(): void {
    super.pageChanged();
    const row = poolRow(GameModules.Config, this.pool);
    // SUMMONING is the type of the page above and is compared with the selected index here, so
    // both must change together.
    if (row && this.commonWin.GetSelectedIndex() === SUMMONING) this.showItems([row.cost.id, Item.Jade]);
  }
}
