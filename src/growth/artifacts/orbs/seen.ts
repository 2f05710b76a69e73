/** Keys that hide red dots after a visit until the next day. */
export const [SUMMONED, FOSTERED, DECOMPOSED] = ['ArtfactOrdSummon', 'ArtfactOrdFosterLevel', 'ArtfactOrdDecompose'];
/** Key that hides a red dot until the next login. */
export const EXCHANGED = 'ArtifactOrbExchange';
