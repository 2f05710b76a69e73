import { BaseClass } from '../../core/modules/BaseClass';

/** Ids of the player on this server. Set by the account check. */
export class ActorModel extends BaseClass {
  /** Player id, for comparison with other players. */
  actorID = '';
  newCreated = false;
  mCreateTime = 0;
}
