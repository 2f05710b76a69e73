/** Test identities accepted by the local server. Region code 91 does not exist, so none of them belongs to a real person. */
export const identities = [
  { name: '云成年', number: '910000199001010012', born: '1990-01-01' },
  { name: '云少年', number: '910000202001010017', born: '2020-01-01' },
];
