/** The elf shown on all pages of its window; 0 while the window is closed. */
export const shown = { elfId: 0 };
