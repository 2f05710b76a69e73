/** Versions of the builder of figures that make the same files as an older one: what that has built is still right. */
export const sameFiles: Readonly<Record<string, string>> = {
  '95948ab3bb1b0757f98c82834c238706f2ad1288': 'd97c9fdde88c16b8f51118cbb6cff3307e30fd1c',
};
