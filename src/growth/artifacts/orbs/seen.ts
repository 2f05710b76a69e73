/** What the player has looked at today, so that its red dot is gone until tomorrow. */
export const [SUMMONED, FOSTERED, DECOMPOSED] = ['ArtfactOrdSummon', 'ArtfactOrdFosterLevel', 'ArtfactOrdDecompose'];
/** Since he came. */
export const EXCHANGED = 'ArtifactOrbExchange';
