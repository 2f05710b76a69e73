/** Versions of the figure builder that create the same files as an older version, so that cached figures stay valid. */
export const sameFiles: Readonly<Record<string, string>> = {
  c20fe867af464f2e0e8e168a841bd3261a7b233a: '611904245bd22d2c4fe7fc68785fe967d453f23a',
};
