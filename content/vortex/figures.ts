import { KINGS } from './kings';

/** The code composes these names at run time. */
export const figures = KINGS.map(({ id }) => `sp_ui_yuwangzhengba_${id}`);
