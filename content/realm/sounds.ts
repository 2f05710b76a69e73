import { tables as ways } from '../kungfu/tables';

/** What a player of each way of fighting calls when he has reached the next realm: the man, and the woman. */
export const sounds = Object.keys(ways.RoleKungFuConfig).flatMap((way) =>
  [0, 1].map((sex) => `stage_role_${way}${sex}_mp3`),
);
