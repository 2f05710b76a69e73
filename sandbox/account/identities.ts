/** The only identities that the local server knows. Nobody is born in region 91, so none of them is a person's. */
export const identities = [
  { name: '云成年', number: '910000199001010012', born: '1990-01-01' },
  { name: '云少年', number: '910000202001010017', born: '2020-01-01' },
];
