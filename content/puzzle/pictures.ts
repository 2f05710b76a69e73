/** These names are only put together in code, so the build cannot find them. */
export const pictures = [1, 2, 3, 4, 5].map((number) => `ui_apchy_bm_box${number}`);
