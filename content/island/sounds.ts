import { tables as ways } from '../kungfu/tables';

/** The signal at the start of a player's march, by kung-fu type and gender. */
export const sounds = Object.keys(ways.RoleKungFuConfig).flatMap((way) =>
  [0, 1].map((sex) => `bgm_role_${way}${sex}_wdbh`),
);
