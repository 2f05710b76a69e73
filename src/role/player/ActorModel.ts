import { BaseClass } from '../../core/modules/BaseClass';

/** Who the player is on this server. The account check fills it. */
export class ActorModel extends BaseClass {
  /** Compared with the ids in records of other players. */
  actorID = '';
  newCreated = false;
  mCreateTime = 0;
}
