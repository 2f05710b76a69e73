import { type Attributes, addAttributes, powerOfAttributes, raiseAttributes } from '../../src/ui/values/attributes';
import type { Context } from './Context';

/** Sum of the player's attributes, calculated like in the client. */
export function attributesOf(context: Context): Attributes {
  const sum: Attributes = {};
  for (const { attributes } of context.server.features) addAttributes(sum, attributes?.(context));
  return raiseAttributes(sum, context.tables.AttrConfig);
}

/** Combat power from all attributes. */
export const powerOf = (context: Context): number =>
  powerOfAttributes(attributesOf(context), context.tables.AttrConfig);
