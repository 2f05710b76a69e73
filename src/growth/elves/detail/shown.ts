/** The elf that the window of one elf shows, on all its pages; 0 while that is closed. */
export const shown = { elfId: 0 };
