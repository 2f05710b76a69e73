import { tables as ways } from '../kungfu/tables';

/** The shout of a player who reaches the next realm, by kung-fu type and gender. */
export const sounds = Object.keys(ways.RoleKungFuConfig).flatMap((way) =>
  [0, 1].map((sex) => `stage_role_${way}${sex}_mp3`),
);
