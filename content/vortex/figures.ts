import { KINGS } from './kings';

/** Code puts their names together. */
export const figures = KINGS.map(({ id }) => `sp_ui_yuwangzhengba_${id}`);
