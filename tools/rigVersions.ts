/** Versions of the builder of figures that make the same files as an older one: what that has built is still right. */
export const sameFiles: Readonly<Record<string, string>> = {
  '633b72c0c4f24cb57926243eb886db604a688baa': 'd97c9fdde88c16b8f51118cbb6cff3307e30fd1c',
};
