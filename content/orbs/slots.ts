/** Artifact levels that unlock the slots of orbs. The server sends them to the client. */
export const slotLevels = [1, 1, 10, 20, 30, 45];
