/** Sounds that the board and the table of clears name. */
export const sounds = [
  'wood_select_block',
  'wood_set_holder',
  'wood_set_block',
  'wood_block_misplacing',
  'wood_clear_1',
  'wood_clear_2',
  'wood_clear_3',
  'wood_praise',
];
