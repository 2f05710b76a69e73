/** Versions of the figure builder that create the same files as an older version, so that cached figures stay valid. */
export const sameFiles: Readonly<Record<string, string>> = {
  '95948ab3bb1b0757f98c82834c238706f2ad1288': 'd97c9fdde88c16b8f51118cbb6cff3307e30fd1c',
};
