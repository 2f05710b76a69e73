/** Only code puts their names together. */
export const pictures = [1, 2, 3, 4, 5].map((number) => `ui_apchy_bm_box${number}`);
