/** Versions of the builder of figures that make the same files as an older one: what that has built is still right. */
export const sameFiles: Readonly<Record<string, string>> = {
  df0ed4d69a5c320af094bff52999e69835bd43c2: 'd97c9fdde88c16b8f51118cbb6cff3307e30fd1c',
};
