import { type Attributes, addAttributes, powerOfAttributes, raiseAttributes } from '../../src/ui/values/attributes';
import type { Context } from './Context';

/** All that the player's growth gives him, reckoned as the client does it. */
export function attributesOf(context: Context): Attributes {
  const sum: Attributes = {};
  for (const { attributes } of context.server.features) addAttributes(sum, attributes?.(context));
  return raiseAttributes(sum, context.tables.AttrConfig);
}

/** The same as one number. */
export const powerOf = (context: Context): number =>
  powerOfAttributes(attributesOf(context), context.tables.AttrConfig);
