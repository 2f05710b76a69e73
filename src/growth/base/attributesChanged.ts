import { dispatch } from '../../core/bus/MessageCenter';
import { MessageDef } from '../../core/bus/MessageDef';
import { GameModules } from '../../core/modules/GameModules';

const CURIOS = 15;

/**
 * Updates the given sources of attributes. Some curios grow with other systems: they are updated together with these, so that the player
 * sees one change of combat power.
 */
export function attributesChanged(...slots: readonly number[]): void {
  const all = new Set(slots);
  if (GameModules.CuriosModel?.countAgain()) all.add(CURIOS);
  dispatch(MessageDef.ATTR_CHANGE, ...all);
}
